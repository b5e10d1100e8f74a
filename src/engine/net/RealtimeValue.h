#pragma once
#include "engine/Engine.h"

namespace engine {

// An argument of a call to or from a realtime server: anything that JSON can say.
class RealtimeValue {
public:
    using BytesMayMove = void;

    RealtimeValue() = default;  // null
    RealtimeValue(const Text& text);
    RealtimeValue(const char* text) : RealtimeValue(Text(text)) {}
    RealtimeValue(bool on) : json_(on ? "true" : "false") {}
    RealtimeValue(int number) : json_(std::to_string(number)) {}
    static RealtimeValue ofJson(Text json);  // of a record, for instance; throws Fault when it is none

    const Text& json() const { return json_; }
    // The characters of a text; of anything else its JSON; null for null.
    Text text() const;
    int whole(int otherwise = 0) const;  // also of a text with a number in it
    bool isTrue() const;                 // also of the text "true"
    List<RealtimeValue> list() const;    // null for anything but a list

private:
    Text json_ = "null";
};

}
