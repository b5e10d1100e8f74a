/*
 * Clears and copies values of which only a Type is known, by switching on its kind and going down
 * into members, elements and entries. clearValue and copyValue hand lists and maps to the helpers
 * above them, which call back for what those hold. Nested records go through copyRecord, which
 * creates an object and fills it with copyMembers. Bodies of lists and maps are counted, so their
 * contents are cleared and their storage is returned only when the last owner lets go.
 */
#include "core/Erased.h"

namespace core {

namespace {

template <class T> T& as(void* p) { return *static_cast<T*>(p); }
template <class T> const T& as(const void* p) { return *static_cast<const T*>(p); }

// Kinds whose values own nothing, so memcpy copies them and dropping them needs no work. The first
// test relies on the order of the enumerators: whatever stands up to Enum32 counts as bytes.
bool isBytes(Kind k) {
    return k <= Kind::Enum32 || k == Kind::DateTime || k == Kind::TimeSpan || k == Kind::Plain;
}
bool isList(Kind k) { return k == Kind::List || k == Kind::Array || k == Kind::Bytes; }
constexpr Type byteType{Kind::UInt8, 1};
// Bytes takes its element from here and not from the type's own element pointer.
const Type& elementOf(const Type& t) { return t.kind == Kind::Bytes ? byteType : *t.element; }

// A record type lists only its own members, so the walk goes up through its bases; all offsets
// count from the start of the same value.
void clearMembers(const RecordType& record, char* value) {
    for (auto* t = &record; t; t = t->base)
        for (auto& m : t->members) clearValue(*m.type, value + m.offset);
}

void dropList(const Type& element, ListBody* body) {
    // An owner that is not the last only lowers the count and leaves the elements to the others.
    if (!body || !body->owners.drop()) return;
    if (!isBytes(element.kind))
        for (uint32_t i = 0; i < body->size; ++i) clearValue(element, body->data + i * element.width);
    body->free(element.width);
}

void dropMap(const Type& type, MapBody* body) {
    if (!body || !body->owners.drop()) return;
    if (ListBody* entries = body->entries) {
        for (uint32_t i = 0; i < entries->size; ++i) {
            // An entry holds its key at offset 0 and its value at valueAt; both may own something,
            // so both are cleared before the storage goes.
            char* entry = entries->data + i * type.entryWidth;
            clearValue(*type.key, entry);
            clearValue(*type.element, entry + type.valueAt);
        }
        entries->free(type.entryWidth);
    }
    body->dropIndex();
    release(body, sizeof(MapBody));
}

ListBody* copyList(const Type& element, const ListBody* from, Remap remap) {
    if (!from) return nullptr;
    ListBody* to = ListBody::create(from->size, element.width);
    if (isBytes(element.kind))
        std::memcpy(to->data, from->data, size_t(from->size) * element.width);
    else {
        // copyValue lets go of what its target held, so the fresh room must first hold valid zero
        // values and not stray bytes.
        std::memset(to->data, 0, size_t(from->size) * element.width);
        for (uint32_t i = 0; i < from->size; ++i)
            copyValue(element, to->data + i * element.width, from->data + i * element.width, remap);
    }
    to->size = from->size;
    return to;
}

MapBody* copyMap(const Type& type, const MapBody* from, Remap remap) {
    if (!from) return nullptr;
    MapBody* to = MapBody::create();
    for (uint32_t i = 0; from->entries && i < from->entries->size; ++i) {
        const char* entry = from->entries->data + i * type.entryWidth;
        // Keys in the source are unique, so entries are appended without a search and keep their
        // order. The new value starts as zero bytes, which copyValue may overwrite.
        copyValue(*type.element, appendEntry(*to, type, entry) + type.valueAt, entry + type.valueAt, remap);
    }
    return to;
}

}

// Maps find their keys by the type that they were made with.
template <class F> static char* withKey(const Type& type, const void* key, F&& use) {
    if (type.kind == Kind::Text) return use(as<Text>(key));
    // Float must be tested before the widths: taken as a four-byte integer, a key would hash
    // differently from one that a Map with float keys had put in.
    if (type.kind == Kind::Float) return use(as<float>(key));
    if (type.width == 8) return use(as<int64_t>(key));
    if (type.width == 4) return use(as<int32_t>(key));
    if (type.width == 2) return use(as<int16_t>(key));
    return use(as<uint8_t>(key));
}
char* findEntry(const MapBody& map, const Type& type, const void* key) {
    return withKey(*type.key, key, [&](auto& k) { return map.find(k, type.entryWidth); });
}
char* appendEntry(MapBody& map, const Type& type, const void* key) {
    return withKey(*type.key, key, [&](auto& k) { return map.append(k, type.entryWidth); });
}

void clearValue(const Type& type, void* value) {
    switch (type.kind) {
    case Kind::Text:
        as<Text>(value).clear();
        break;
    case Kind::Record:
    case Kind::Scene:
    case Kind::Asset:
        as<Ref<Object>>(value) = nullptr;
        break;
    case Kind::Value:
        clearMembers(*type.record, static_cast<char*>(value));
        break;
    case Kind::List:
    case Kind::Array:
    case Kind::Bytes:
        // The slot becomes null before the body is dropped, so whatever runs while elements are
        // destroyed finds no half-dead list there.
        dropList(elementOf(type), std::exchange(as<ListBody*>(value), nullptr));
        break;
    case Kind::Map:
        dropMap(type, std::exchange(as<MapBody*>(value), nullptr));
        break;
    case Kind::Other:
        break;
    default:
        std::memset(value, 0, type.width);
    }
}

void copyValue(const Type& type, void* to, const void* from, Remap remap) {
    if (isBytes(type.kind)) {
        std::memcpy(to, from, type.width);
        return;
    }
    if (isList(type.kind)) {
        // The copy is complete before the old list is dropped, so a value may even be copied onto
        // itself.
        ListBody* copy = copyList(elementOf(type), as<ListBody*>(from), remap);
        dropList(elementOf(type), std::exchange(as<ListBody*>(to), copy));
        return;
    }
    switch (type.kind) {
    case Kind::Text:
        as<Text>(to) = as<Text>(from);
        break;
    case Kind::Scene: {
        Object* object = as<Ref<Object>>(from).identity();
        // Without a remap, or for an empty reference, the copy refers to the same object as the
        // source.
        as<Ref<Object>>(to) = object && remap ? Ref<Object>(remap(object)) : as<Ref<Object>>(from);
        break;
    }
    case Kind::Asset:
        as<Ref<Object>>(to) = as<Ref<Object>>(from);
        break;
    case Kind::Record: {
        auto* record = static_cast<const Record*>(as<Ref<Object>>(from).get());
        // Two references to one record get a copy each; a null one stays null.
        as<Ref<Object>>(to) = record ? Ref<Object>(copyRecord(*record)) : nullptr;
        break;
    }
    case Kind::Value:
        for (auto* t = type.record; t; t = t->base) copyMembers(t->members, to, from, remap);
        break;
    case Kind::Map: {
        MapBody* copy = copyMap(type, as<MapBody*>(from), remap);
        dropMap(type, std::exchange(as<MapBody*>(to), copy));
        break;
    }
    default:
        break;
    }
}

void copyMembers(std::span<const Member> members, void* to, const void* from, Remap remap) {
    for (auto& m : members)
        copyValue(*m.type, static_cast<char*>(to) + m.offset, static_cast<const char*>(from) + m.offset,
                  remap);
}

Ref<Record> copyRecord(const Record& record) {
    // The object's own type decides what is created, not the type declared where it is referred
    // to, so members of derived records are copied too.
    const RecordType& type = record.recordType();
    auto copy = Ref<Record>::adopt(type.create());
    for (auto* t = &type; t; t = t->base) copyMembers(t->members, copy.get(), &record);
    return copy;
}

}
