/*
 * Turns text and outline lines into typed values inside an object, guided by its member table. The
 * two read() overloads find the member's place and turn a Fault from below into a complaint that
 * names the member. Beneath them, readText() handles one text, readLines() a group of lines and
 * readRecord() one line with its fields and nested lines. Records send each of their members back
 * through read(), so one bad member does not stop its neighbours from being read.
 */
#include "engine/content/ValueReader.h"
#include "core/Erased.h"
#include <charconv>

namespace engine {

namespace {

bool isListKind(Kind kind) { return kind == Kind::List || kind == Kind::Array || kind == Kind::Bytes; }
bool isRecordKind(const Type& type) {
    return (type.kind == Kind::Record || type.kind == Kind::Value) && !type.plain;
}

// The whole text must be the number: "12x" stops at the x and fails, as do an empty text and 300
// for a uint8_t. The target is written last, so a Fault leaves it untouched.
template <class T> void readNumber(void* to, std::string_view text) {
    T value{};
    auto end = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || end.ec != std::errc() || end.ptr != text.data() + text.size())
        throw Fault(std::is_integral_v<T> ? "is no whole number in its range" : "is no number");
    *static_cast<T*>(to) = value;
}

// Digits are accepted only for a type without names. Where there are names, the text must be one
// of them.
void readEnum(const Type& type, void* to, std::string_view text) {
    int value = 0;
    auto named = type.names ? type.names->valueOf(text) : std::nullopt;
    if (named)
        value = *named;
    else if (type.names)
        throw Fault(std::string("is no ") + type.names->name);
    else
        readNumber<int>(&value, text);
    // The value is worked out as an int, but the target may be narrower: with a width of 1, only
    // the lowest byte is copied.
    std::memcpy(to, &value, type.width);  // little-endian
}

// A list of valid, empty elements, which takes its place when all of them are read.
struct NewList {
    // The list type, not the element type; it is held by reference and must outlive this object.
    const Type& type;
    ListBody* body;

    NewList(const Type& type, size_t count) : type(type), body(ListBody::create(uint32_t(count), width())) {
        // Zeroed and counted in full before any element is read, so that the destructor can clear
        // a half-filled list when an element throws.
        std::memset(body->data, 0, count * width());
        body->size = uint32_t(count);
    }
    ~NewList() { clearValue(type, &body); }
    size_t width() const { return type.element->width; }
    void* at(size_t i) const { return body->data + i * width(); }
    // Swaps instead of copying: the old list of the target ends up in body, and the destructor
    // clears it.
    void moveTo(void* list) { std::swap(*static_cast<ListBody**>(list), body); }
};

// An element of a list on a line of its own: the parser took "1,2,3" for a name without a value.
std::string elementText(const Outline::Field& field) {
    // A quoted field keeps its value alone. Otherwise the text is put together again: key "1,2,3"
    // with value "true" gives "1,2,3", and key "a" with value "b" gives "a=b".
    if (field.key.empty() || field.quoted) return field.value;
    return field.value == "true" ? field.key : field.key + "=" + field.value;
}

}

void ValueReader::read(const Member& member, void* object, std::string_view text) {
    try {
        readText(*member.type, static_cast<char*>(object) + member.offset, text);
    } catch (const Fault& fault) {
        complain_(member.name, "\"" + std::string(text) + "\" " + fault.what());
    }
}

void ValueReader::read(const Member& member, void* object, std::span<const Outline> lines) {
    try {
        readLines(*member.type, static_cast<char*>(object) + member.offset, lines);
    } catch (const Fault& fault) {
        complain_(member.name, fault.what());
    }
}

void ValueReader::readText(const Type& type, void* to, std::string_view text) {
    // Must come before the switch: a type with a parser of its own gets the whole text, whatever
    // its kind, so the commas in a place such as "1,2.5,3" are left to that parser.
    if (type.plain) {
        if (!type.plain->parse(to, text)) throw Fault(std::string("is not: ") + type.plain->name);
        return;
    }
    switch (type.kind) {
    case Kind::Int32:
        return readNumber<int32_t>(to, text);
    case Kind::Int64:
        return readNumber<int64_t>(to, text);
    case Kind::UInt8:
        return readNumber<uint8_t>(to, text);
    case Kind::Float:
        return readNumber<float>(to, text);
    case Kind::Double:
        return readNumber<double>(to, text);
    case Kind::Bool:
        if (text != "true" && text != "false") throw Fault("is neither true nor false");
        *static_cast<bool*>(to) = text == "true";
        return;
    case Kind::Enum8:
    case Kind::Enum16:
    case Kind::Enum32:
        return readEnum(type, to, text);
    case Kind::Text:
        *static_cast<Text*>(to) = text;
        return;
    case Kind::TimeSpan: {
        double seconds = 0;
        readNumber<double>(&seconds, text);
        *static_cast<TimeSpan*>(to) = TimeSpan::ofSeconds(seconds);
        return;
    }
    case Kind::List:
    case Kind::Array: {
        std::vector<std::string_view> parts;
        // Tests text, not rest: an empty text makes an empty list, while "1,2," makes three parts,
        // the last of them empty, which is a Fault in a list of numbers.
        for (auto rest = text; !text.empty();) {
            size_t comma = rest.find(',');
            parts.push_back(rest.substr(0, comma));
            if (comma == rest.npos) break;
            rest.remove_prefix(comma + 1);
        }
        NewList list(type, parts.size());
        // A Fault in one element drops the new list whole, and the target keeps its old one.
        for (size_t i = 0; i < parts.size(); ++i) readText(*type.element, list.at(i), parts[i]);
        list.moveTo(to);
        return;
    }
    // Kinds without a case above go to the special reader, which returns false for those it does
    // not know either.
    default:
        if (!special_(type, to, text)) throw Fault("cannot stand here: give it a line of its own");
    }
}

// Needs at least one line. For a single record or value the last line counts; for a list, all
// lines add elements.
void ValueReader::readLines(const Type& type, void* to, std::span<const Outline> lines) {
    if (isRecordKind(type)) return readRecord(type, to, lines.back());
    if (!isListKind(type.kind)) {
        if (lines.back().fields.size() != 1) throw Fault("needs one value");
        return readText(type, to, elementText(lines.back().fields[0]));
    }
    const Type& element = *type.element;
    size_t count = lines.size();
    // Elements that are no records are counted by field, not by line: "points 1,2,3 4,5,6" makes
    // two elements, and a second such line would make it four.
    if (!isRecordKind(element)) {
        count = 0;
        for (auto& line : lines) count += line.fields.size();
    }
    NewList list(type, count);
    size_t next = 0;
    for (auto& line : lines) {
        if (isRecordKind(element))
            readRecord(element, list.at(next++), line);
        else
            for (auto& field : line.fields) readText(element, list.at(next++), elementText(field));
    }
    list.moveTo(to);
}

void ValueReader::readRecord(const Type& type, void* to, const Outline& line) {
    void* record = to;
    // A Record is held by reference, so a new object replaces the old one before its members are
    // read; members that the line leaves out are as create() made them. A Value is filled in place
    // and keeps what the line does not name.
    if (type.kind == Kind::Record) {
        auto& reference = *static_cast<Ref<Object>*>(to);
        reference = Ref<Object>::adopt(type.record->create());
        record = reference.get();
    }
    auto memberOf = [&](const std::string& name) {
        auto* member = type.record->find(name);
        if (!member) complain_(name, std::string(type.record->name) + " has no such member");
        return member;
    };
    for (auto& field : line.fields)
        if (auto* member = memberOf(field.key)) read(*member, record, field.value);
    // Nodes named pages, pages, prices are read as two groups, of two and of one. The group has to
    // be passed whole, because each read of a list replaces the list.
    for (size_t i = 0; i < line.nodes.size();) {
        size_t first = i;  // neighbours of one name belong together
        while (i < line.nodes.size() && line.nodes[i].name == line.nodes[first].name) ++i;
        if (auto* member = memberOf(line.nodes[first].name))
            read(*member, record, std::span(line.nodes).subspan(first, i - first));
    }
}

}
