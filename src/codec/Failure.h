#pragma once
#include "core/Fault.h"

namespace codec {

// Why data cannot be read, or a value cannot be written, and where:
// "GameConfig.Weapons[3].Lock: Unexpected boolean value".
class Failure : public core::Fault {
public:
    explicit Failure(const std::string& reason) : Fault(reason), reason_(reason), text_(reason) {}
    const char* what() const noexcept override { return text_.c_str(); }
    const std::string& reason() const { return reason_; }

    // Adds where it happened, from the inside out.
    void within(std::string_view outer) {
        place_.insert(0, outer);
        text_ = place_ + ": " + reason_;
    }

private:
    std::string reason_, place_, text_;
};

// Kept out of the code that calls them, which must be fast.
[[noreturn, gnu::noinline]] inline void fail(const std::string& reason) { throw Failure(reason); }
[[noreturn, gnu::noinline]] inline void fail(const char* reason) { throw Failure(reason); }

}
