/*
 * Writes a value as JSON by walking its Type description, appending to a single text.
 * Writer::value picks the form by Kind and goes through records, lists and maps, which call it
 * again for what they hold. Each of these puts a comma behind every item and leaves it to close()
 * to remove the last one. JsonReader.cpp reads the same forms back.
 */
#include "codec/Base64.h"
#include "codec/Json.h"
#include "codec/TimeText.h"
#include <charconv>

namespace codec {
using namespace core;

namespace {

template <class T> const T& as(const void* p) { return *static_cast<const T*>(p); }

class Writer {
public:
    explicit Writer(Derived derived) : derived_(derived) {}
    void value(const Type& type, const void* at);
    std::string text;

private:
    template <class T> void number(T value) {
        char digits[32];
        // Gives the shortest digits that read back as the same number; 32 characters hold the
        // longest double. A uint8_t is written as a number, not as a character.
        text.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
    }
    template <class T> void real(T value);
    void quoted(std::string_view s);
    void record(const RecordType& type, const void* record, bool named);
    void members(const RecordType& type, const void* record);
    void list(const Type& element, const ListBody& list);
    void map(const Type& type, const MapBody& map);
    void close(char bracket) {
        // An empty list ends in its opening bracket, so nothing is removed there. A record with a
        // type name but no members loses the comma behind the name.
        if (text.back() == ',') text.pop_back();
        text += bracket;
    }

    Derived derived_;
};

// JSON has no numbers for NaN and the infinities, so they become the three texts that the reader
// accepts for a Float or Double.
template <class T> void Writer::real(T value) {
    if (std::isfinite(value))
        number(value);
    else
        quoted(std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity");
}

void Writer::quoted(std::string_view s) {
    // The two strings match by position: a line break is at index 2 in the first, and so is its
    // letter n in the second.
    constexpr std::string_view Special = "\"\\\n\r\t\b\f", Letters = "\"\\nrtbf";
    text += '"';
    for (char c : s) {
        if (size_t i = Special.find(c); i != Special.npos) {
            text += '\\';
            // Must follow the backslash added just before.
            text += Letters[i];
        } else if (uint8_t(c) >= 32)
            text += c;
        else {
            char code[8];
            text.append(code, size_t(std::snprintf(code, sizeof code, "\\u%04x", c)));
        }
    }
    text += '"';
}

void Writer::value(const Type& type, const void* at) {
    switch (type.kind) {
    case Kind::Int32:
    case Kind::Enum32:
        return number(as<int32_t>(at));
    case Kind::Enum16:
        return number(as<int16_t>(at));
    case Kind::Int64:
        return number(as<int64_t>(at));
    case Kind::UInt8:
    case Kind::Enum8:
        return number(as<uint8_t>(at));
    case Kind::Bool:
        text += as<bool>(at) ? "true" : "false";
        return;
    case Kind::Float:
        return real(as<float>(at));
    case Kind::Double:
        return real(as<double>(at));
    case Kind::DateTime:
        return quoted(toText(as<DateTime>(at)));
    case Kind::TimeSpan:
        return quoted(toText(as<TimeSpan>(at)));
    case Kind::Value:
        // A Value has exactly its declared type, so it never needs a name.
        return record(*type.record, at, false);
    default:
        break;
    }
    // Only kinds that can be null get this far. A Text is asked itself; the others are a pointer.
    if (type.kind == Kind::Text ? as<Text>(at).isNull() : !as<const void*>(at)) {
        text += "null";
        return;
    }
    switch (type.kind) {
    case Kind::Text:
        return quoted(as<Text>(at).view());
    case Kind::Bytes: {
        auto& bytes = *as<const ListBody*>(at);
        text.append("\"").append(toBase64({bytes.data, bytes.size})).append("\"");  // nothing to escape
        return;
    }
    case Kind::Record: {
        auto* object = as<const Record*>(at);
        // The object's own type is written, so members of a derived type are not lost. It is named
        // only where it differs from the declared one, since a reader can tell it otherwise.
        return record(object->recordType(), object, &object->recordType() != type.record);
    }
    case Kind::List:
    case Kind::Array:
        return list(*type.element, *as<const ListBody*>(at));
    case Kind::Map:
        return map(type, *as<const MapBody*>(at));
    default:
        fail("A value of this type has no JSON form");
    }
}

void Writer::record(const RecordType& type, const void* record, bool named) {
    text += '{';
    if (named && derived_ == Derived::Named) {
        text += "\"$type\":";
        quoted(type.name);
        text += ',';
    }
    members(type, record);
    close('}');
}

void Writer::members(const RecordType& type, const void* record) {
    // Members of the base come first. All offsets count from the start of the whole record, so the
    // same pointer serves every level.
    if (type.base) members(*type.base, record);
    for (auto& member : type.members) {
        quoted(member.name);
        text += ':';
        value(*member.type, static_cast<const char*>(record) + member.offset);
        text += ',';
    }
}

void Writer::list(const Type& element, const ListBody& list) {
    text += '[';
    for (uint32_t i = 0; i < list.size; ++i) {
        value(element, list.data + i * element.width);
        text += ',';
    }
    close(']');
}

void Writer::map(const Type& type, const MapBody& map) {
    text += '{';
    // An empty map may have no entries at all. Each entry holds its key at the start and its value
    // valueAt bytes further on.
    for (uint32_t i = 0; map.entries && i < map.entries->size; ++i) {
        const char* key = map.entries->data + i * type.entryWidth;
        if (type.key->kind == Kind::Text)
            quoted(as<Text>(key).view());  // a null key, too, is a text: JSON knows no other
        else {
            // Keys must be texts in JSON, so the number 5 becomes "5".
            text += '"';
            value(*type.key, key);
            text += '"';
        }
        text += ':';
        value(*type.element, key + type.valueAt);
        text += ',';
    }
    close('}');
}

}

std::string toJson(const Type& type, const void* value, Derived derived) {
    Writer writer(derived);
    writer.value(type, value);
    // A member is not moved by itself on return; without the move the whole text would be copied.
    return std::move(writer.text);
}

}
