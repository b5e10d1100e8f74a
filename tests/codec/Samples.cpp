/*
 * Random values are built by walking run-time type descriptions. fill switches on a type's kind
 * and writes through an untyped address, while members goes through a record's base types and
 * offsets, and the two call each other until plain kinds are reached. Draws come from the one
 * random_, so their order decides what a seed yields. `levels` falls by one where a Record is
 * entered, which ends the recursion in types that contain themselves.
 */
#include "tests/codec/Samples.h"
#include "core/Erased.h"

using namespace core;

template <class T> static T& as(void* p) { return *static_cast<T*>(p); }

// Zero comes from 40 of 100 draws and a negative number from 5 of 100 of the rest; what remains is
// mostly small.
int Samples::whole() {
    if (chance(40)) return 0;
    if (chance(5)) return -random_.range(1, 1000);
    return random_.range(0, chance(80) ? 100 : 1'000'000);
}

Text Samples::text() {
    std::string letters;
    for (int i = random_.range(0, 20); i > 0; --i) letters += char(random_.range('a', 'z' + 1));
    return chance(10) ? letters + "ệ" : letters;
}

void Samples::members(const RecordType& type, void* record, int levels) {
    if (type.base) members(*type.base, record, levels);
    // In a message type, members numbered 0 are left as they were.
    for (auto& member : type.members)
        if (member.number || !type.message)
            fill(*member.type, static_cast<char*>(record) + member.offset, levels);
}

void Samples::fill(const Type& type, void* at, int levels) {
    bool reference = type.kind == Kind::Record || type.kind >= Kind::List;
    // With no levels left a reference keeps its present state, null in a fresh record.
    if (reference && levels <= 0) return;
    switch (type.kind) {
    case Kind::Int32:
    case Kind::Enum32:
        as<int32_t>(at) = whole();
        break;
    case Kind::Int64:
        // Widened before the multiplication: 5000 already gives 5'000'015'000, past 32 bits.
        as<int64_t>(at) = int64_t(whole()) * 1'000'003;
        break;
    case Kind::Bool:
        as<bool>(at) = chance(50);
        break;
    case Kind::UInt8:
    case Kind::Enum8:
        as<uint8_t>(at) = uint8_t(whole());
        break;
    case Kind::Float:
        as<float>(at) = float(whole()) / 4;
        break;
    case Kind::Enum16:
        as<int16_t>(at) = int16_t(whole());
        break;
    case Kind::Double:
        as<double>(at) = whole() / 4.;
        break;
    case Kind::Bytes:
        as<Bytes>(at) = toBytes(text().view());
        break;
    case Kind::Text:
        if (chance(80)) as<Text>(at) = text();
        break;
    case Kind::DateTime:
        as<DateTime>(at) = DateTime::of(2024, 1, 1).addSeconds(whole());
        break;
    case Kind::TimeSpan:
        as<TimeSpan>(at) = {int64_t(whole()) * TimeSpan::Millisecond};
        break;
    case Kind::Record: {
        auto*& object = as<Object*>(at);
        auto& subtypes = type.record->subtypes;
        if (!object) object = (subtypes.empty() || chance(40) ? type.record : subtypes[0].record)->create();
        // The object is asked for its type, since it may be a subtype or have existed before.
        members(static_cast<Record*>(object)->recordType(), object, levels - 1);
        break;
    }
    case Kind::Value:
        members(*type.record, at, levels);
        break;
    case Kind::List:
    case Kind::Array: {
        auto*& list = as<ListBody*>(at);
        if (!list) list = ListBody::create(0, type.element->width);
        for (int i = random_.range(1, longestList_ + 1); i > 0; --i) {
            char* element = list->add(type.element->width);
            fill(*type.element, element, levels);
            if (type.element->kind == Kind::Text && as<Text>(element).isNull()) as<Text>(element) = "";
        }
        break;
    }
    case Kind::Map: {
        auto*& map = as<MapBody*>(at);
        if (!map) map = MapBody::create();
        for (int i = random_.range(1, longestList_ + 1); i > 0; --i) {
            // Zeroed because fill may leave a key untouched; clearValue ends its use below.
            alignas(8) char key[16] = {};
            fill(*type.key, key, levels);
            if (type.key->kind == Kind::Text && as<Text>(key).isNull()) as<Text>(key) = "";
            // A key drawn twice is dropped, so the map may be shorter than the count drawn.
            if (!findEntry(*map, type, key))
                fill(*type.element, appendEntry(*map, type, key) + type.valueAt, levels);
            clearValue(*type.key, key);
        }
        break;
    }
    default:
        throw Fault("no sample for a value of this type");
    }
}
