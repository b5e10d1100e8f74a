#include "codec/Layout.h"
#include "codec/Protobuf.h"

namespace codec {
using namespace core;

Output::~Output() { std::free(begin); }

char* Output::grow(char* from, size_t more) {
    size_t used = size_t(end - from), room = std::max({size_t(end - begin) * 2, used + more, size_t(4096)});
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

[[noreturn]] void fail(const std::string& reason) { throw Failure(reason); }

template <class T> const T& as(const void* p) { return *static_cast<const T*>(p); }

// Numbers are written with up to 8 bytes at once: this much room before any number and its header lets them
// do so. What is written too much lies before the place that counts.
constexpr size_t NumberRoom = 24;

inline Place varint(Place p, uint64_t value) {
    if (value < 128) {
        *--p = char(value);
        return p;
    }
    if (value >> 56) [[unlikely]] {
        int count = (70 - std::countl_zero(value)) / 7;
        p -= count;
        for (Place q = p; count--; value >>= 7) *q++ = char(value | (count ? 128 : 0));
        return p;
    }
    // Spreads the bits, seven to a byte, and marks all bytes but the last.
    int size = (70 - std::countl_zero(value)) / 7, unused = 64 - 8 * size;
    value = (value & 0x000000000fffffff) | (value & 0x00fffffff0000000) << 4;
    value = (value & 0x00003fff00003fff) | (value & 0x0fffc0000fffc000) << 2;
    value = (value & 0x007f007f007f007f) | (value & 0x3f803f803f803f80) << 1;
    value = (value | 0x0080808080808080 >> unused) << unused;
    std::memcpy(p - 8, &value, 8);
    return p - size;
}

inline Place bytes(Place p, const void* from, size_t count) {
    p -= count;
    if (count) std::memcpy(p, from, count);
    return p;
}

bool isNull(const Type& type, const void* at) {
    if (type.kind == Kind::Text) return as<Text>(at).isNull();
    return (type.kind == Kind::Record || type.kind >= Kind::List) && !as<const void*>(at);
}

// What a member leaves out.
bool isDefault(const Type& type, const void* at) {
    switch (type.kind) {
    case Kind::DateTime:
    case Kind::Value:
        return false;
    case Kind::Float:
        return as<float>(at) == 0;
    case Kind::Bool:
    case Kind::UInt8:
    case Kind::Enum8:
        return !as<uint8_t>(at);
    case Kind::Int32:
    case Kind::Enum32:
        return !as<int32_t>(at);
    case Kind::Int64:
    case Kind::TimeSpan:
        return !as<int64_t>(at);
    default:
        return isNull(type, at);
    }
}

class Writer {
public:
    Writer(Output& output, Zeros zeros) : output_(output), zeros_(zeros) {}

    // All with their header; `p` is where the bytes written so far begin, the result where they begin then.
    Place member(const Type& type, uint32_t header, const void* at, Place p);
    Place entry(const Type& map, const void* key, const void* value, Place p);
    Place fields(const Layout& layout, const void* record, Place p);
    Place record(const Layout& layout, const Record& record, Place p);

private:
    Place room(Place p, size_t size) { return size_t(p - output_.begin) < size ? output_.grow(p, size) : p; }
    template <class F> Place measured(Place p, F&& write);
    Place value(const Type& type, const void* at, Place p);
    Place time(int64_t ticks, bool first, bool last, Place p);
    Place nested(const Layout& layout, const Record& record, Place p);
    Place family(RecordType& base, const Record& record, Place p);
    Place list(const Type& type, uint32_t header, const ListBody* list, Place p);
    Place map(const Type& type, uint32_t header, const MapBody* map, Place p);

    Output& output_;
    Zeros zeros_;
    int depth_ = 0;
    std::vector<const Record*> open_;  // records being written, from the 26th level on
};

// What `write` writes, with its length before it.
template <class F> inline Place Writer::measured(Place p, F&& write) {
    size_t after = size_t(output_.end - p);
    p = write(p);
    return varint(room(p, NumberRoom), size_t(output_.end - p) - after);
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

Place Writer::time(int64_t ticks, bool first, bool last, Place p) {
    auto [count, unit] = first || last ? ScaledTime{last ? 1 : -1, ExtremeTime} : scaled(ticks);
    return measured(room(p, 2 * NumberRoom), [count, unit](Place q) {
        if (unit) q = varint(varint(q, unit), 2 * 8 + Varint);
        if (count) q = varint(varint(q, uint64_t(count) << 1 ^ uint64_t(count >> 63)), 1 * 8 + Varint);
        return q;
    });
}

inline Place number(Kind kind, const void* at, Place p) {
    switch (kind) {
    case Kind::Int32:
    case Kind::Enum32:
        return varint(p, uint64_t(as<int32_t>(at)));
    case Kind::Int64:
        return varint(p, as<uint64_t>(at));
    case Kind::Float:
        return bytes(p, at, 4);
    case Kind::UInt8:
    case Kind::Enum8:
    case Kind::Bool:
        return varint(p, as<uint8_t>(at));
    default:
        fail("A value of this type has no protocol-buffer form");
    }
}

Place Writer::value(const Type& type, const void* at, Place p) {
    p = room(p, NumberRoom);
    if (type.kind < Kind::Text) return number(type.kind, at, p);
    switch (type.kind) {
    case Kind::Text: {
        auto text = as<Text>(at).view();
        return varint(bytes(room(p, text.size() + NumberRoom), text.data(), text.size()), text.size());
    }
    case Kind::DateTime: {
        int64_t ticks = as<DateTime>(at).ticks();
        return time(ticks - DateTime::UnixEpoch, ticks == 0, ticks == DateTime::Last, p);
    }
    case Kind::TimeSpan: {
        int64_t ticks = as<TimeSpan>(at).ticks;
        return time(ticks, ticks == INT64_MIN, ticks == INT64_MAX, p);
    }
    case Kind::Record:
        return nested(layoutOf(*type.record), *as<const Record*>(at), p);
    case Kind::Value:
        return measured(p, [&](Place q) { return fields(layoutOf(*type.record), at, q); });
    default:
        fail("A value of this type has no protocol-buffer form");
    }
}

Place Writer::member(const Type& type, uint32_t header, const void* at, Place p) {
    if (type.kind == Kind::List || type.kind == Kind::Array) return list(type, header, as<ListBody*>(at), p);
    if (type.kind == Kind::Map) return map(type, header, as<MapBody*>(at), p);
    return varint(room(value(type, at, p), NumberRoom), header);
}

Place Writer::list(const Type& type, uint32_t header, const ListBody* list, Place p) {
    const Type& element = *type.element;
    uint32_t i = list ? list->size : 0;
    if (element.kind < Kind::Text) {
        p = room(p, i * NumberRoom);
        while (i-- > 0) p = varint(number(element.kind, list->data + i * element.width, p), header);
        return p;
    }
    try {
        while (i-- > 0) {
            const char* at = list->data + i * element.width;
            if (!isNull(element, at))
                p = varint(room(value(element, at, p), NumberRoom), header);
            else if (type.kind == Kind::List)
                fail("A list cannot be written with a null in it");
        }
    } catch (Failure& failure) {
        failure.within("[" + std::to_string(i) + "]");
        throw;
    }
    return p;
}

Place Writer::map(const Type& type, uint32_t header, const MapBody* map, Place p) {
    for (uint32_t i = map && map->entries ? map->entries->size : 0; i-- > 0;) {
        const char* key = map->entries->data + i * type.entryWidth;
        p = measured(p, [&](Place q) { return entry(type, key, key + type.valueAt, q); });
        p = varint(p, header);
    }
    return p;
}

Place Writer::entry(const Type& map, const void* key, const void* value, Place p) {
    bool pair = isPairForm(map);
    auto part = [&](const Type& type, uint32_t number, const void* at) {
        bool empty = type.kind == Kind::Text && as<Text>(at).isEmpty();
        if (pair ? !isNull(type, at) : !isDefault(type, at) && !empty)
            p = member(type, headerOf(number, type), at, p);
    };
    part(*map.element, 2, value);
    part(*map.key, 1, key);
    return p;
}

Place Writer::fields(const Layout& layout, const void* record, Place p) {
    size_t number = layout.rows.size();
    bool keepZeros = zeros_ == Zeros::KeptWhereTheyCount;
    try {
        p = room(p, layout.room);
        while (number-- > 1) {
            const Layout::Row& row = layout.rows[number];
            const char* at = static_cast<const char*>(record) + row.offset;
            // A number is written in any case; only one that counts moves the place on.
            auto take = [&](Place written, bool counts) {
                std::memcpy(written - 2, row.headerBytes, 2);
                ptrdiff_t size = p - written + row.headerSize;
                p -= size & -ptrdiff_t(counts | (row.keepsZero & keepZeros));
            };
            switch (row.kind) {
            case Kind::Int32:
            case Kind::Enum32:
                take(varint(p, uint64_t(as<int32_t>(at))), as<int32_t>(at));
                break;
            case Kind::Float:
                take(bytes(p, at, 4), as<uint32_t>(at) << 1);  // neither 0 nor -0
                break;
            case Kind::Bool:
            case Kind::UInt8:
            case Kind::Enum8:
                take(varint(p, as<uint8_t>(at)), as<uint8_t>(at));
                break;
            case Kind::Other:
                break;
            default:
                if (!isDefault(*row.type, at)) p = room(member(*row.type, row.header, at, p), layout.room);
            }
        }
    } catch (Failure& failure) {
        failure.within(std::string(".") + layout.rows[number].name);
        throw;
    }
    return p;
}

// With its length.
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

Place Writer::record(const Layout& layout, const Record& record, Place p) {
    if (&record.recordType() == layout.type && !layout.family) return fields(layout, &record, p);
    return family(*layout.top, record, p);
}

// The derived part goes first, as a field of its base.
Place Writer::family(RecordType& base, const Record& record, Place p) {
    p = fields(layoutOf(base), &record, p);
    if (&record.recordType() == &base) return p;
    for (auto& subtype : base.subtypes) {
        if (!isA(&record.recordType(), *subtype.record)) continue;
        p = measured(p, [&](Place q) { return family(*subtype.record, record, q); });
        return varint(p, subtype.number * 8u + Length);
    }
    fail(std::string("Unexpected sub-type: ") + record.recordType().name);
}

}

void encode(const Type& type, const void* value, Output& output, Zeros zeros) {
    Writer writer(output, zeros);
    try {
        requireMessage(type);
        Place p = output.end;
        if (type.kind == Kind::Record && isNull(type, value)) fail("There is no record to write");
        if (type.kind == Kind::Record)
            p = writer.record(layoutOf(*type.record), *as<const Record*>(value), p);
        else if (type.kind == Kind::Value)
            p = writer.fields(layoutOf(*type.record), value, p);
        else
            p = writer.member(type, headerOf(1, type), value, p);
        output.front = p;
    } catch (Failure& failure) {
        if (type.record) failure.within(type.record->name);
        throw;
    }
}

void encodeEntry(const Type& map, const void* key, const void* value, Output& output) {
    requireMessage(map);
    output.front = Writer(output, Zeros::LeftOut).entry(map, key, value, output.end);
}

}
