/*
 * Reads JSON text straight into a value that its Type describes. The parser calls Filler for each
 * key, value and bracket; Filler keeps a stack of the open objects and arrays, and asks next()
 * where a value belongs before one of the store functions checks and converts it. Keys that a
 * record does not know are read past, with all that lies in them. What does not fit throws a
 * Failure, to which fromJson adds the place, taken from the stack as it stood.
 */
#include "codec/Base64.h"
#include "codec/Json.h"
#include "codec/TimeText.h"
#include "core/Erased.h"
#include <charconv>
#include <nlohmann/json.hpp>

namespace codec {
using namespace core;

namespace {

// Nothing is checked here: the caller must have learned from the Kind what lies at the address.
template <class T> T& as(void* p) { return *static_cast<T*>(p); }

const char* nameOf(const Type& type) {
    switch (type.kind) {
    case Kind::Bool:
        return "true or false";
    case Kind::Float:
    case Kind::Double:
        return "a number";
    case Kind::Text:
        return "a text";
    case Kind::DateTime:
        return "a date such as 2024-02-29T23:59:59Z";
    case Kind::TimeSpan:
        return "a time span such as 1.23:59:59";
    case Kind::Bytes:
        return "Base64 text";
    case Kind::Record:
    case Kind::Value:
        return type.record->name;
    case Kind::List:
    case Kind::Array:
        return "a list";
    case Kind::Map:
        return "an object with a value for each key";
    default:
        return "a whole number";
    }
}

[[noreturn]] void expected(const Type& type) { fail(std::string("Expected ") + nameOf(type)); }

// The whole text must be used up, so "12a" and " 12" are no numbers.
template <class T> bool parse(std::string_view text, T& value) {
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size();
}

void storeWhole(const Type& type, void* at, int64_t value) {
    // The argument only names the type to store. For a UInt8, 255 fits, while 256 and -1 are
    // refused.
    auto store = [&]<class T>(T) {
        if (value < std::numeric_limits<T>::min() || value > std::numeric_limits<T>::max())
            fail("The number is too large");
        as<T>(at) = T(value);
    };
    switch (type.kind) {
    case Kind::Int32:
    case Kind::Enum32:
        return store(int32_t());
    case Kind::Enum16:
        return store(int16_t());
    case Kind::UInt8:
    case Kind::Enum8:
        return store(uint8_t());
    case Kind::Int64:
        as<int64_t>(at) = value;
        return;
    // A whole number is welcome where a real one is expected; the reverse fails, even for 2.0.
    case Kind::Float:
        as<float>(at) = float(value);
        return;
    case Kind::Double:
        as<double>(at) = double(value);
        return;
    default:
        expected(type);
    }
}

// Numbers of the float form, and those that only a text can name: NaN and the infinities.
void storeReal(const Type& type, void* at, std::string_view digits) {
    bool isFloat = type.kind == Kind::Float;
    if (isFloat && parse(digits, as<float>(at))) return;
    double value;  // beyond the range of a float it is still a number
    // Integer kinds end here too when their digits have a fraction or an exponent, and are told
    // that a whole number was expected.
    if ((!isFloat && type.kind != Kind::Double) || !parse(digits, value)) expected(type);
    if (isFloat)
        as<float>(at) = float(value);
    else
        as<double>(at) = value;
}

void storeText(const Type& type, void* at, const std::string& text) {
    // The text readers give null for a text that they cannot read, which becomes a failure naming
    // the expected form.
    auto store = [&]<class T>(std::optional<T> read) {
        if (!read) expected(type);
        as<T>(at) = *read;
    };
    switch (type.kind) {
    case Kind::Text:
        as<Text>(at) = text;
        return;
    case Kind::Float:
    case Kind::Double:
        // Checked by exact name because from_chars would also take "inf" or "1.5", and quoted
        // numbers are not accepted as values.
        if (text != "NaN" && text != "Infinity" && text != "-Infinity") expected(type);
        return storeReal(type, at, text);
    case Kind::DateTime:
        return store(dateFromText(text));
    case Kind::TimeSpan:
        return store(spanFromText(text));
    case Kind::Bytes:
        return store(fromBase64(text));
    default:
        expected(type);
    }
}

// When the first search fails, case is ignored, so "weapons" finds Weapons. The type's own members
// come before those of its bases.
const Member* findMember(const RecordType& type, const std::string& name) {
    if (auto* member = type.find(name)) return member;
    for (auto* t = &type; t; t = t->base)
        for (auto& member : t->members)
            if (!strcasecmp(member.name, name.c_str())) return &member;
    return nullptr;
}

// Searches depth first and counts the base itself, so a text may also name the declared type. Case
// matters here.
RecordType* findDerived(RecordType& base, std::string_view name) {
    if (base.name == name) return &base;
    for (auto& subtype : base.subtypes)
        if (auto* found = findDerived(*subtype.record, name)) return found;
    return nullptr;
}

// Stores what the JSON parser finds straight into the value, without a tree in between.
class Filler {
public:
    // The methods below are the parser's callbacks. They return true to go on and throw when
    // something is wrong, so the parser's own result need not be looked at.
    Filler(const Type& type, void* value, Derived derived) : root_{&type, value}, derived_(derived) {}
    std::string place() const;

    bool null();
    bool boolean(bool value);
    bool number_integer(int64_t value);
    bool number_unsigned(uint64_t value);
    bool number_float(double, const std::string& digits);
    bool string(std::string& value);
    bool binary(nlohmann::json::binary_t&) { return false; }  // not in texts
    bool start_object(size_t);
    bool key(std::string& key);
    bool end_object() { return leave(); }
    bool start_array(size_t);
    bool end_array() { return leave(); }
    bool parse_error(size_t, const std::string&, const nlohmann::json::exception& error) {
        std::string_view text = error.what();
        fail(std::string(text.substr(text.find("] ") + 2)));  // behind the parser's own error code
    }

private:
    // Where a value goes; nowhere when the text holds something that the record does not know.
    struct Slot {
        const Type* type = nullptr;
        void* at = nullptr;
    };
    // An object or array that is open.
    struct Level {
        Slot slot;
        // The type that the object really has, which may derive from the slot's; null for lists,
        // maps and unknown content.
        const RecordType* record = nullptr;
        void* members = nullptr;
        // The key read last; the next value belongs to it.
        std::string key;
    };

    Slot next();
    Slot nextEntry(const Type& map, MapBody& body, const std::string& key);
    void changeType(Level& level, const std::string& name);
    bool enter(Level level);
    bool leave() {
        levels_.pop_back();
        return true;
    }

    Slot root_;
    Derived derived_;
    std::vector<Level> levels_;
};

// Lists give an index and everything else a key. next() has already added the element being read,
// so with three elements in the list the place is [2].
std::string Filler::place() const {
    std::string text = root_.type->record ? root_.type->record->name : "";
    for (auto& level : levels_) {
        bool isList = level.slot.type && !level.record && level.slot.type->kind != Kind::Map;
        if (!isList)
            text += "." + level.key;
        else if (auto* list = as<ListBody*>(level.slot.at))
            text += "[" + std::to_string(int64_t(list->size) - 1) + "]";
    }
    return text;
}

bool Filler::enter(Level level) {
    constexpr size_t MostLevels = 200;
    // Unknown content counts as well; 200 levels may be open, and the 201st fails.
    if (levels_.size() == MostLevels) fail("The text nests deeper than 200 levels");
    levels_.push_back(std::move(level));
    return true;
}

// Must be called exactly once for each value, because in a list every call adds an element.
Filler::Slot Filler::next() {
    if (levels_.empty()) return root_;
    Level& level = levels_.back();
    // Inside unknown content everything is unknown, so an empty slot is passed on down.
    if (!level.slot.type) return {};
    if (level.record) {
        auto* member = findMember(*level.record, level.key);
        return member ? Slot{member->type, static_cast<char*>(level.members) + member->offset} : Slot{};
    }
    if (level.slot.type->kind == Kind::Map)
        return nextEntry(*level.slot.type, *as<MapBody*>(level.slot.at), level.key);
    const Type& element = *level.slot.type->element;
    // The list grows only at its next element, when whatever was opened at this address has been
    // closed again.
    return {&element, as<ListBody*>(level.slot.at)->add(element.width)};
}

// JSON keys are texts, so the key is first turned into the map's own key type: "7" becomes the
// number 7 for an Int32 key, while "x" fails there.
Filler::Slot Filler::nextEntry(const Type& map, MapBody& body, const std::string& key) {
    // Room for a plain key of up to 8 bytes, aligned for each of them.
    alignas(8) char number[8] = {};
    Text text(key);
    void* at = number;
    if (map.key->kind == Kind::Text)
        at = &text;
    else if (int64_t whole; parse(key, whole))
        storeWhole(*map.key, at, whole);
    else
        storeReal(*map.key, at, key);
    char* entry = findEntry(body, map, at);
    // A repeated key replaces the earlier value. Without the clearing, a second object would be
    // merged into the first.
    if (entry)
        clearValue(*map.element, entry + map.valueAt);
    else
        entry = appendEntry(body, map, at);
    return {map.element, entry + map.valueAt};
}

bool Filler::null() {
    Slot slot = next();
    if (!slot.type) return true;
    // Relies on the order of Kind: what stands before Text is a plain value and has no null.
    if (slot.type->kind < Kind::Text || slot.type->kind == Kind::DateTime ||
        slot.type->kind == Kind::TimeSpan || slot.type->kind == Kind::Value)
        expected(*slot.type);
    clearValue(*slot.type, slot.at);
    return true;
}

bool Filler::boolean(bool value) {
    Slot slot = next();
    if (slot.type && slot.type->kind != Kind::Bool) expected(*slot.type);
    if (slot.type) as<bool>(slot.at) = value;
    return true;
}

bool Filler::number_integer(int64_t value) {
    if (Slot slot = next(); slot.type) storeWhole(*slot.type, slot.at, value);
    return true;
}

// The parser reports whole numbers without a minus sign here. Those above INT64_MAX fit only a
// Float or Double, so they take the way of the real numbers.
bool Filler::number_unsigned(uint64_t value) {
    Slot slot = next();
    if (!slot.type) return true;
    if (value <= INT64_MAX)
        storeWhole(*slot.type, slot.at, int64_t(value));
    else
        storeReal(*slot.type, slot.at, std::to_string(value));
    return true;
}

// Uses the digits instead of the parser's double, so that a float is rounded once and not twice.
bool Filler::number_float(double, const std::string& digits) {
    if (Slot slot = next(); slot.type) storeReal(*slot.type, slot.at, digits);
    return true;
}

bool Filler::string(std::string& value) {
    // Only records treat this key specially; in a map it is an ordinary entry.
    if (derived_ == Derived::Named && !levels_.empty() && levels_.back().record &&
        levels_.back().key == "$type") {
        changeType(levels_.back(), value);
        return true;
    }
    if (Slot slot = next(); slot.type) storeText(*slot.type, slot.at, value);
    return true;
}

bool Filler::key(std::string& key) {
    // Naming a type replaces the object, so members read before it would be lost.
    if (derived_ == Derived::Named && key == "$type" && !levels_.back().key.empty())
        fail("\"$type\" must be the first key");
    levels_.back().key = std::move(key);
    return true;
}

bool Filler::start_object(size_t) {
    Slot slot = next();
    // Unknown objects get a level too, or their closing bracket would remove the level of their
    // parent.
    if (!slot.type) return enter({});
    switch (slot.type->kind) {
    case Kind::Record: {
        auto*& object = as<Object*>(slot.at);
        // An object that is already there is kept and filled, so members that the text does not
        // name hold their values. Its own type decides which members are known, not the declared
        // one.
        if (!object) object = slot.type->record->create();
        return enter({slot, &static_cast<Record*>(object)->recordType(), object, {}});
    }
    case Kind::Value:
        return enter({slot, slot.type->record, slot.at, {}});
    case Kind::Map:
        if (!as<MapBody*>(slot.at)) as<MapBody*>(slot.at) = MapBody::create();
        return enter({slot, nullptr, nullptr, {}});
    default:
        expected(*slot.type);
    }
}

bool Filler::start_array(size_t) {
    Slot slot = next();
    if (!slot.type) return enter({});
    if (slot.type->kind != Kind::List && slot.type->kind != Kind::Array) expected(*slot.type);
    // An empty array thus turns a null list into an empty one, whereas null in the text clears it.
    if (!as<ListBody*>(slot.at)) as<ListBody*>(slot.at) = ListBody::create(0, slot.type->element->width);
    return enter({slot, nullptr, nullptr, {}});
}

void Filler::changeType(Level& level, const std::string& name) {
    // A Value lies within its owner and cannot change its type, so only a Record is searched for.
    RecordType* derived =
        level.slot.type->kind == Kind::Record ? findDerived(*level.slot.type->record, name) : nullptr;
    if (!derived) fail(name + " does not derive from " + level.record->name);
    // Releases the object that start_object found or made. The level must then point to the new
    // one, as the keys that follow are stored through it.
    clearValue(*level.slot.type, level.slot.at);
    level.members = as<Object*>(level.slot.at) = derived->create();
    level.record = derived;
}

}

void fromJson(const Type& type, void* value, std::string_view text, Derived derived) {
    // Declared outside the try block so that its stack is still there to name the place. What was
    // stored before a failure stays in the value.
    Filler filler(type, value, derived);
    try {
        nlohmann::json::sax_parse(text, &filler);
    } catch (Failure& failure) {
        failure.within(filler.place());
        throw;
    }
}

}
