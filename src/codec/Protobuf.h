#pragma once
#include "codec/Failure.h"
#include "core/Members.h"

// The protocol-buffer form of records and of lists, maps and enumerations of them, read and written by their
// member tables. It is the form of the data files and of many answers of the server.
namespace codec {

// Reads a message into a value, which may already hold something: lists grow, nested records are filled in
// place, and a base may be replaced by the derived record that the data holds. After a failure the value
// keeps what was read so far.
void decode(const core::Type& type, void* value, std::string_view bytes);
template <class T> core::Held<T> decode(std::string_view bytes) {
    core::Held<T> value{};
    decode(core::typeOf<core::Held<T>>, &value, bytes);
    return value;
}

// A single entry of a map is a message too.
void decodeEntry(const core::Type& map, void* entry, std::string_view bytes);

// Bytes that grow towards the front: a message is written from its end, so that each length is known when its
// turn comes. Reused, it keeps its room.
class Output {
public:
    Output() = default;
    Output(const Output&) = delete;
    ~Output();
    std::string_view bytes() const { return {front, size_t(end - front)}; }
    // Moves what stands from `from` on into a larger room, with `more` bytes before it; returns its new
    // place.
    char* grow(char* from, size_t more);

    char *begin = nullptr, *front = nullptr, *end = nullptr;
};

// Zeros are left out. A few members start at -1, where such a 0 reads back as -1: authored data keeps it.
enum class Zeros { LeftOut, KeptWhereTheyCount };

// Writes a message; it replaces what the output held.
void encode(const core::Type& type, const void* value, Output& output, Zeros zeros = Zeros::LeftOut);
template <class T> std::string encode(const T& value) {
    Output output;
    encode(core::typeOf<T>, &value, output);
    return std::string(output.bytes());
}

void encodeEntry(const core::Type& map, const void* entry, Output& output);

}
