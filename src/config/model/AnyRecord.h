#pragma once
#include "core/Members.h"

namespace game {

// A record whose type is known only by name, with its start values: for tools and tests.
class AnyRecord {
public:
    explicit AnyRecord(std::string_view type);
    explicit AnyRecord(core::RecordType& type);
    AnyRecord(const AnyRecord&) = delete;
    ~AnyRecord();

    // What codec and JSON take.
    const core::Type& type() const { return type_; }
    void* value() { return room_.data(); }
    // Where its members lie.
    char* members();

private:
    core::Type type_;
    std::vector<char> room_;  // the record itself if it is a plain value, else a reference to it
};

}
