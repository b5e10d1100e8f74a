/*
 * Walks a value by the description of its type and hands the objects it refers to over to the
 * callback. Records, lists and maps are entered recursively; scene objects, components and assets
 * are visited but not entered, so their own members need another call.
 */
#include "core/References.h"

namespace core {

using Visit = std::function<void(Object&)>;

static void visitElements(const Type& type, const ListBody* list, size_t width, size_t at,
                          const Visit& visit) {
    // A null list counts as empty. `width` is the step between elements and `at` the place of the
    // value in each, so the entries of a map pass through here too.
    for (uint32_t i = 0; list && i < list->size; ++i)
        visitReferences(type, list->data + i * width + at, visit);
}

static void visitRecord(const RecordType* type, const void* record, const Visit& visit) {
    for (; type; type = type->base) visitReferences(type->members, record, visit);
}

void visitReferences(const Type& type, const void* value, const Visit& visit) {
    auto* object = static_cast<const Ref<Object>*>(value);
    switch (type.kind) {
    case Kind::Scene:
    case Kind::Asset:
        if (object->identity()) visit(*object->identity());
        break;
    case Kind::Record:
        if (auto* record = static_cast<const Record*>(object->get()))
            visitRecord(&record->recordType(), record, visit);
        break;
    case Kind::Value:
        visitRecord(type.record, value, visit);
        break;
    case Kind::List:
    case Kind::Array:
        visitElements(*type.element, *static_cast<ListBody* const*>(value), type.element->width, 0, visit);
        break;
    case Kind::Map:
        // Keys are not visited, just the values at `valueAt`.
        if (auto* map = *static_cast<MapBody* const*>(value))
            visitElements(*type.element, map->entries, type.entryWidth, type.valueAt, visit);
        break;
    default:
        break;
    }
}

void visitReferences(std::span<const Member> members, const void* from, const Visit& visit) {
    for (auto& m : members) visitReferences(*m.type, static_cast<const char*>(from) + m.offset, visit);
}

}
