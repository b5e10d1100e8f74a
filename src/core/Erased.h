#pragma once
#include "core/Members.h"

// Operations on values that are known only by their type's description.
namespace core {

// Ends a value and leaves the zero bytes that every type starts from.
void clearValue(const Type& type, void* value);

// The entry of a map with that key, or null; and a new entry, whose value is all zero bytes.
char* findEntry(const MapBody& map, const Type& type, const void* key);
char* appendEntry(MapBody& map, const Type& type, const void* key);

// Says which object stands for another in a copied tree; the object itself where it was not copied.
using Remap = Object* (*)(Object*);

// A deep copy: lists, maps and nested records are new, references inside a copied tree point into the copy,
// all other references stay shared. `to` holds a valid value.
void copyValue(const Type& type, void* to, const void* from, Remap remap = nullptr);
void copyMembers(std::span<const Member> members, void* to, const void* from, Remap remap = nullptr);

// A deep copy of a record of any type.
Ref<Record> copyRecord(const Record& record);
template <class T> Ref<T> deepCopy(const Ref<T>& record) {
    return record ? Ref<T>(static_cast<T*>(copyRecord(*record).get())) : nullptr;
}

}
