#pragma once
#include "codec/Failure.h"
#include "core/Members.h"

// The JSON form of records, as the game server speaks it. Its keys are the names of the members.
namespace codec {

// Whether a record that stands for its base names its own type: {"$type":"HuntingConfig",...}. The server's
// form has no such key; content and tools need it.
enum class Derived { Unnamed, Named };

std::string toJson(const core::Type& type, const void* value, Derived derived = Derived::Unnamed);
template <class T> std::string toJson(const T& value, Derived derived = Derived::Unnamed) {
    return toJson(core::typeOf<T>, &value, derived);
}

// Fills the members that the text names; the others keep what they hold.
void fromJson(const core::Type& type, void* value, std::string_view text, Derived derived = Derived::Unnamed);
template <class T> core::Held<T> fromJson(std::string_view text, Derived derived = Derived::Unnamed) {
    core::Held<T> value{};
    fromJson(core::typeOf<core::Held<T>>, &value, text, derived);
    return value;
}

}
