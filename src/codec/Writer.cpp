#include "codec/Layout.h"
#include "codec/Protobuf.h"

namespace codec {
using namespace core;

Output::~Output() { std::free(begin); }

[[gnu::noinline]] char* Output::grow(char* from, size_t more) {
    size_t used = size_t(end - from), room = std::max(size_t(end - begin) * 2, used + more);
    auto* to = static_cast<char*>(std::malloc(room));
    if (!to) throw std::bad_alloc();
    if (used) std::memcpy(to + room - used, from, used);
    std::free(begin);
    begin = to;
    end = to + room;
    return end - used;
}

namespace {

using Place = char*;  // where the bytes written so far begin
using Row = Layout::Row;

[[noreturn, gnu::noinline]] void failOnType(const Record& record) {
    fail(std::string("Unexpected sub-type: ") + record.recordType().name);
}

[[gnu::noinline]] Place longVarint(Place p, uint64_t value) {
    int size = (70 - std::countl_zero(value)) / 7, unused = 64 - 8 * size;
    if (size > 8) {
        p -= size;
        for (Place q = p; size--; value >>= 7) *q++ = char(value | (size ? 128 : 0));
        return p;
    }
    // Spreads the bits, seven to a byte, and marks all bytes but the last. Always writes eight bytes: what is
    // too much lies before the place that counts.
    value = (value & 0x000000000fffffff) | (value & 0x00fffffff0000000) << 4;
    value = (value & 0x00003fff00003fff) | (value & 0x0fffc0000fffc000) << 2;
    value = (value & 0x007f007f007f007f) | (value & 0x3f803f803f803f80) << 1;
    value = (value | 0x0080808080808080 >> unused) << unused;
    std::memcpy(p - 8, &value, 8);
    return p - size;
}

inline Place varint(Place p, uint64_t value) {
    if (value >= 128) return longVarint(p, value);
    *--p = char(value);
    return p;
}

inline Place header(Place p, const Row& row) {
    std::memcpy(p - 2, row.headerBytes, 2);
    return p - row.headerSize;
}

// Writes a float and its header in any case, but moves the place on only if it is not 0. Most floats are
// coordinates: asking first would be slower, for nothing tells the processor which of them are 0.
inline Place floatMember(const Row& row, const char* record, Place p) {
    uint32_t value = as<uint32_t>(record + row.offset);
    std::memcpy(p - 4, &value, 4);
    Place written = header(p - 4, row);
    return value << 1 ? written : p;
}

// The halves of a map's entries. Pairs leave out only nulls, the others zeros and empty texts too.
struct EntryRows {
    explicit EntryRows(const Type& map) :
        key(1, *map.key, 0), value(2, *map.element, map.valueAt), isPair(isPairForm(map)) {}
    bool isSet(const Row& half, const char* entry) const {
        const void* at = entry + half.offset;
        if (isPair) return !isNull(*half.type, at);
        return half.type->kind == Kind::Text ? !as<Text>(at).isEmpty() : !isDefault(*half.type, at);
    }
    Row key, value;
    bool isPair;
};

// Most records are tiny, and there are very many. So what each of them needs is always inlined, and what only
// some need is kept out of the way; the benchmark shows what that is worth.
class Writer {
public:
    Writer(Output& output, Zeros zeros) : output_(output), keepZeros_(zeros == Zeros::KeptWhereTheyCount) {}

    Place record(const Layout& layout, const Record& record, Place p);
    Place fields(const Layout& layout, const char* record, Place p);
    Place member(const Row& row, const char* record, Place p);
    Place entry(const EntryRows& rows, const char* entry, Place p);

    // Makes room before a record and after a value. From there on, the floats of a record and of one in it,
    // lengths, headers and other numbers are written without looking.
    Place room(Place p, size_t more = 0) {
        constexpr size_t FloatSize = 6, Always = 2 * Layout::MostRows * FloatSize + 256;
        return size_t(p - output_.begin) < Always + more ? output_.grow(p, Always + more) : p;
    }

private:
    template <class F> Place measured(Place p, F&& write);
    Place value(const Type& type, const void* at, Place p);
    Place otherValue(const Type& type, const void* at, Place p);
    Place list(const Row& row, const ListBody& list, Place p);
    Place map(const Row& row, const MapBody& map, Place p);
    Place nested(const Layout& layout, const Record& record, Place p);
    Place family(RecordType& base, const Record& record, Place p);

    Output& output_;
    bool keepZeros_;
    int depth_ = 0;
    std::vector<const Record*> open_;  // records being written, from the 26th level on
};

// What `write` writes, with its length before it.
template <class F> inline Place Writer::measured(Place p, F&& write) {
    size_t behind = size_t(output_.end - p);
    p = write(p);
    return varint(p, size_t(output_.end - p) - behind);
}

// The largest unit that divides a time, and how many of it.
struct ScaledTime {
    int64_t count;
    uint32_t unit;
};
template <uint32_t Unit = 0> ScaledTime scaled(int64_t ticks) {  // a template, for constants divide fast
    if constexpr (TimeUnits[Unit] == 1)
        return {ticks, Unit};
    else
        return ticks % TimeUnits[Unit] ? scaled<Unit + 1>(ticks) : ScaledTime{ticks / TimeUnits[Unit], Unit};
}

Place time(int64_t ticks, bool first, bool last, Place p) {
    auto [count, unit] = first || last ? ScaledTime{last ? 1 : -1, ExtremeTime} : scaled(ticks);
    Place end = p;
    if (unit) p = varint(varint(p, unit), 2 * 8 + Varint);
    if (count) p = varint(varint(p, uint64_t(count) << 1 ^ uint64_t(count >> 63)), 1 * 8 + Varint);
    return varint(p, size_t(end - p));
}

// Most records of all are positions on maps: those that hold only floats have a short way of their own.
Place floatRecord(const Layout& layout, const Record& record, Place p) {
    if (&record.recordType() != layout.type) failOnType(record);
    Place end = p;
    const Row *first = layout.rows.data(), *row = first + layout.rows.size();
    while (--row != first) p = floatMember(*row, reinterpret_cast<const char*>(&record), p);
    return varint(p, size_t(end - p));
}

// Writes a value without a header. The commonest types come first.
[[gnu::always_inline]] inline Place Writer::value(const Type& type, const void* at, Place p) {
    if (type.kind == Kind::Record) [[likely]] {
        const Layout& layout = layoutOf(*type.record);
        const Record& record = *as<const Record*>(at);
        return layout.onlyFloats ? floatRecord(layout, record, p) : nested(layout, record, p);
    }
    if (type.kind == Kind::Int32 || type.kind == Kind::Enum32) return varint(p, uint64_t(as<int32_t>(at)));
    if (type.kind != Kind::Float) return otherValue(type, at, p);
    std::memcpy(p - 4, at, 4);
    return p - 4;
}

Place Writer::otherValue(const Type& type, const void* at, Place p) {
    switch (type.kind) {
    case Kind::Int64:
        return varint(p, as<uint64_t>(at));
    case Kind::UInt8:
    case Kind::Enum8:
    case Kind::Bool:
        return varint(p, as<uint8_t>(at));
    case Kind::Text: {
        auto text = as<Text>(at).view();
        p = room(p, text.size()) - text.size();
        std::copy(text.begin(), text.end(), p);
        return varint(p, text.size());
    }
    case Kind::DateTime: {
        int64_t ticks = as<DateTime>(at).ticks();
        return time(ticks - DateTime::UnixEpoch, ticks == 0, ticks == DateTime::Last, p);
    }
    case Kind::TimeSpan: {
        int64_t ticks = as<TimeSpan>(at).ticks;
        return time(ticks, ticks == INT64_MIN, ticks == INT64_MAX, p);
    }
    case Kind::Value:
        return measured(
            p, [&](Place q) { return fields(layoutOf(*type.record), static_cast<const char*>(at), q); });
    default:
        fail("A value of this type has no protocol-buffer form");
    }
}

// Writes a member with its header; a list has one before each element.
[[gnu::always_inline]] inline Place Writer::member(const Row& row, const char* record, Place p) {
    const char* at = record + row.offset;
    if (row.type->kind < Kind::List) return room(header(value(*row.type, at, p), row));
    return row.type->kind == Kind::Map ? map(row, *as<MapBody*>(at), p) : list(row, *as<ListBody*>(at), p);
}

[[gnu::noinline]] Place Writer::list(const Row& row, const ListBody& list, Place p) {
    const Type& element = *row.type->element;
    uint32_t i = list.size;
    try {
        while (i-- > 0) {
            const char* at = list.data + i * element.width;
            if (!isNull(element, at))
                p = room(header(value(element, at, p), row));
            else if (row.type->kind == Kind::List)
                fail("A list cannot be written with a null in it");
        }
    } catch (Failure& failure) {
        failure.within("[" + std::to_string(i) + "]");
        throw;
    }
    return p;
}

[[gnu::noinline]] Place Writer::map(const Row& row, const MapBody& map, Place p) {
    EntryRows rows(*row.type);
    uint32_t i = map.entries ? map.entries->size : 0;
    try {
        while (i-- > 0) {
            const char* at = map.entries->data + i * row.type->entryWidth;
            p = room(header(measured(p, [&](Place q) { return entry(rows, at, q); }), row));
        }
    } catch (Failure& failure) {
        failure.within("[" + std::to_string(i) + "]");
        throw;
    }
    return p;
}

Place Writer::entry(const EntryRows& rows, const char* entry, Place p) {
    if (rows.isSet(rows.value, entry)) p = member(rows.value, entry, p);
    if (rows.isSet(rows.key, entry)) p = member(rows.key, entry, p);
    return p;
}

[[gnu::always_inline]] inline Place Writer::fields(const Layout& layout, const char* record, Place p) {
    const Row *first = layout.rows.data(), *row = first + layout.rows.size();
    p = room(p);
    try {
        while (--row != first) {
            if (row->isFloat)
                p = floatMember(*row, record, p);
            else if (!row->isDefault(record) || (row->keepsZero && keepZeros_))
                p = member(*row, record, p);
        }
    } catch (Failure& failure) {
        failure.within(std::string(".") + row->name);
        throw;
    }
    return p;
}

// Writes a record inside another, with its length before it.
Place Writer::nested(const Layout& layout, const Record& record, Place p) {
    constexpr int Unwatched = 25;
    if (++depth_ > Unwatched) {
        if (std::ranges::count(open_, &record)) fail("The record contains itself");
        open_.push_back(&record);
    }
    p = measured(p, [&](Place q) { return this->record(layout, record, q); });
    if (depth_-- > Unwatched) open_.pop_back();
    return p;
}

[[gnu::always_inline]] inline Place Writer::record(const Layout& layout, const Record& record, Place p) {
    if (&record.recordType() == layout.type && layout.top == layout.type)
        return fields(layout, reinterpret_cast<const char*>(&record), p);
    return family(*layout.top, record, p);
}

// The derived part goes first, as a field of its base.
Place Writer::family(RecordType& base, const Record& record, Place p) {
    p = fields(layoutOf(base), reinterpret_cast<const char*>(&record), p);
    if (&record.recordType() == &base) return p;
    for (auto& subtype : base.subtypes) {
        if (!isA(&record.recordType(), *subtype.record)) continue;
        p = measured(p, [&](Place q) { return family(*subtype.record, record, q); });
        return varint(p, subtype.number * 8u + Length);
    }
    failOnType(record);
}

}

void encode(const Type& type, const void* value, Output& output, Zeros zeros) {
    Writer writer(output, zeros);
    try {
        requireMessage(type);
        Place p = writer.room(output.end);
        if (type.kind == Kind::Record && isNull(type, value)) fail("There is no record to write");
        if (type.kind == Kind::Record)
            p = writer.record(layoutOf(*type.record), *as<const Record*>(value), p);
        else if (type.kind == Kind::Value)
            p = writer.fields(layoutOf(*type.record), static_cast<const char*>(value), p);
        else if (!isNull(type, value))
            p = writer.member(Row(1, type, 0), static_cast<const char*>(value), p);
        output.front = p;
    } catch (Failure& failure) {
        if (type.record) failure.within(type.record->name);
        throw;
    }
}

void encodeEntry(const Type& map, const void* entry, Output& output) {
    requireMessage(map);
    Writer writer(output, Zeros::LeftOut);
    output.front = writer.entry(EntryRows(map), static_cast<const char*>(entry), writer.room(output.end));
}

}
