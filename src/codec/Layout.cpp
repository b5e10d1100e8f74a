/*
 * Works out once for each record type what the protocol-buffer code needs to know about its
 * members: a table of rows, indexed by member number, with the header, the place and a mask for
 * the default. makeLayout builds it on first need and publishes it in the type, where threads may
 * race for it. The smaller functions answer questions about the form of a type.
 */
#include "codec/Layout.h"
#include "codec/Failure.h"

namespace codec {
using namespace core;

uint32_t headerOf(uint32_t number, const Type& type) {
    // A list has the header of its elements. Member 3 as a text, or as a list of texts, gives 3 *
    // 8 + 2 = 26.
    if (type.kind == Kind::List || type.kind == Kind::Array) return headerOf(number, *type.element);
    return number * 8 + (type.kind == Kind::Float ? Fixed32 : type.kind <= Kind::Enum32 ? Varint : Length);
}

bool isPairForm(const Type& map) {
    bool plainKey = map.key->kind == Kind::Int32 || map.key->kind == Kind::Text;
    return !plainKey || map.element->kind >= Kind::List;
}

void requireMessage(const Type& type) {
    if (type.record && !type.record->message)
        fail(std::string(type.record->name) + " has no protocol-buffer form");
    // Goes on into the elements, so a list of records without such a form fails as well.
    if (type.element) requireMessage(*type.element);
}

// A type counts as its own base; null is none.
bool isA(const RecordType* type, const RecordType& base) {
    while (type && type != &base) type = type->base;
    return type;
}

// `fresh` is a new record; null for a plain value.
static Layout::Row rowOf(const Member& member, const Object* fresh) {
    Layout::Row row(member.number, *member.type, member.offset);
    row.name = member.name;
    if (!fresh) return row;
    // Marks plain members that a new record does not start at their default, say at 5: there, zero
    // is a value of its own.
    row.keepsZero = row.type->kind < Kind::Text && !row.isDefault(reinterpret_cast<const char*>(fresh));
    row.isFloat = row.type->kind == Kind::Float && !row.keepsZero;
    if (row.type->kind == Kind::Text || row.type->kind == Kind::DateTime || row.type->kind == Kind::Value)
        return row;
    // Records are made of whole words, so even the one that holds the last byte lies in it.
    uint32_t shift = row.offset % 8 * 8;
    row.wordAt = row.offset / 8 * 8;
    // An Int32 at offset 12 lies in the word at 8, shifted by 32 bits, so the mask covers the
    // upper half. Widths must be from 1 to 8 bytes.
    row.bits = ~uint64_t() >> (64 - row.type->width * 8) << shift;
    if (row.type->kind == Kind::Float) row.bits &= ~(uint64_t(1) << (shift + 31));  // -0 is 0
    return row;
}

const Layout& makeLayout(RecordType& type) {
    auto made = std::make_unique<Layout>();
    made->type = made->top = &type;
    while (made->top->base && made->top->base->message) made->top = made->top->base;
    made->family = type.base || !type.subtypes.empty();
    // Row 0 belongs to no member, as number 0 means that a member has none. It must exist even so,
    // because the search below starts one behind it.
    made->rows.resize(1);
    auto fresh = Ref<Object>::adopt(type.create ? type.create() : nullptr);
    for (auto& member : type.members) {
        if (!member.number) continue;
        if (member.number >= Layout::MostRows) throw Fault(std::string(type.name) + " has too many members");
        if (made->rows.size() <= member.number) made->rows.resize(member.number + 1u);
        made->rows[member.number] = rowOf(member, fresh.get());
    }
    auto isFloat = [](auto& row) { return row.isFloat; };
    made->onlyFloats = !made->family && std::all_of(made->rows.begin() + 1, made->rows.end(), isFloat);
    const Layout* other = nullptr;  // another thread may have made it meanwhile
    // The winner gives up ownership, since the layout stays with the type. The loser's copy is
    // freed on return, and the exchange has put the winner's into `other`.
    if (type.layout.compare_exchange_strong(other, made.get())) return *made.release();
    return *other;
}

}

core::Layout::Row::Row(uint32_t number, const Type& type, uint32_t offset) :
    type(&type), offset(offset), header(codec::headerOf(number, type)) {
    // The last headerSize bytes are the header as a varint: 26 is the second byte alone, while 130
    // takes both, 130 and 1. Two bytes reach up to member 2047.
    headerSize = header < 128 ? 1 : 2;
    headerBytes[0] = uint8_t(header | 128);
    headerBytes[1] = uint8_t(header < 128 ? header : header >> 7);
}
