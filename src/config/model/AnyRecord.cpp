/*
 * Makes a record of a type chosen at run time and clears it again at the end; a name is first
 * looked up among allRecords(), and an unknown one throws.
 */
#include "config/model/AnyRecord.h"
#include "config/model/AllRecords.h"
#include "core/Erased.h"

namespace game {

static core::RecordType& find(std::string_view name) {
    for (auto* type : allRecords())
        if (type->name == name) return *type;
    throw core::Fault("no record is named " + std::string(name));
}

AnyRecord::AnyRecord(std::string_view type) : AnyRecord(find(type)) {}

AnyRecord::AnyRecord(core::RecordType& type) :
    type_{}, room_(type.create ? sizeof(core::Object*) : type.size) {
    // A type with a create function is held through one pointer; without one the record lies in
    // the zeroed room itself.
    type_.kind = type.create ? core::Kind::Record : core::Kind::Value;
    type_.width = uint16_t(room_.size());
    type_.record = &type;
    if (type.create) *static_cast<core::Object**>(value()) = type.create();
}

AnyRecord::~AnyRecord() { core::clearValue(type_, value()); }

char* AnyRecord::members() {
    if (type_.kind == core::Kind::Value) return room_.data();
    return reinterpret_cast<char*>(*static_cast<core::Object**>(value()));
}

}
