#include "codec/Layout.h"
#include "codec/Failure.h"

namespace codec {
using namespace core;

uint32_t headerOf(uint32_t number, const Type& type) {
    if (type.kind == Kind::List || type.kind == Kind::Array) return headerOf(number, *type.element);
    return number * 8 + (type.kind == Kind::Float ? Fixed32 : type.kind <= Kind::Enum32 ? Varint : Length);
}

bool isPairForm(const Type& map) {
    bool plainKey = map.key->kind == Kind::Int32 || map.key->kind == Kind::Text;
    return !plainKey || map.element->kind >= Kind::List;
}

void requireMessage(const Type& type) {
    if (type.record && !type.record->message)
        throw Failure(std::string(type.record->name) + " has no protocol-buffer form");
    if (type.element) requireMessage(*type.element);
}

bool isA(const RecordType* type, const RecordType& base) {
    while (type && type != &base) type = type->base;
    return type;
}

static Layout::Row rowOf(const Member& member, const Object* fresh) {
    Layout::Row row{member.type, member.name, member.offset, headerOf(member.number, *member.type)};
    row.kind = member.type->kind;
    row.headerSize = row.header < 128 ? 1 : 2;
    row.headerBytes[0] = uint8_t(row.header | 128);
    row.headerBytes[1] = uint8_t(row.header < 128 ? row.header : row.header >> 7);
    if (fresh && row.kind < Kind::Text) {
        const char* start = reinterpret_cast<const char*>(fresh) + member.offset;
        row.keepsZero = std::any_of(start, start + member.type->width, [](char byte) { return byte; });
    }
    return row;
}

const Layout& makeLayout(RecordType& type) {
    constexpr size_t MostOfNumber = 12, Spare = 24;  // header and ten bytes
    auto made = std::make_unique<Layout>();
    made->type = made->top = &type;
    made->room = Spare;
    while (made->top->base && made->top->base->message) made->top = made->top->base;
    made->family = type.base || !type.subtypes.empty();
    auto fresh = Ref<Object>::adopt(type.create ? type.create() : nullptr);
    for (auto& member : type.members) {
        if (!member.number) continue;
        if (made->rows.size() <= member.number) made->rows.resize(member.number + 1u);
        made->rows[member.number] = rowOf(member, fresh.get());
        made->room += MostOfNumber;
    }
    const Layout* other = nullptr;  // another thread may have made it meanwhile
    if (type.layout.compare_exchange_strong(other, made.get())) return *made.release();
    return *other;
}

}
