/*
 * Fills values in memory from protocol-buffer bytes, guided by type descriptions and record
 * layouts. The entry functions copy the data into a buffer with zero bytes behind it and walk it
 * with a Reader, whose methods call one another from message to field to value and so down through
 * nested messages. Each takes a position and returns the one behind what it read; numbers are read
 * without a look at the end, so the position is compared afterwards. Failures are exceptions, to
 * which lists, maps and members add where they happened.
 */
#include "codec/Layout.h"
#include "codec/Protobuf.h"
#include "core/Erased.h"

namespace codec {
using namespace core;

namespace {

using Place = const char*;  // in the data

constexpr char Overflow[] = "Arithmetic operation resulted in an overflow.";
constexpr char EndsEarly[] = "The data ends within a value";
constexpr char WrongForm[] = "The data holds another kind of value";
constexpr int MostLevels = 100;

template <class T> T& as(void* p) { return *static_cast<T*>(p); }

// Headers and numbers are read without looking at the end of the data: zero bytes follow it, and whoever
// continues compares the position.
constexpr size_t Padding = 32;

// Copied because the data has no alignment; the machine has to be little-endian, as the format is.
template <class T> Place fixed(Place p, T& value) {
    std::memcpy(&value, p, sizeof value);
    return p + sizeof value;
}

// Each byte brings seven bits, the lowest first. Nine bytes make 63, so the tenth may add only
// one, and a tenth above 1 fails.
[[gnu::noinline]] Place longVarint(Place p, uint64_t& value) {
    value = 0;
    for (int shift = 0; shift < 70; shift += 7) {
        uint64_t byte = uint8_t(*p++);
        if (shift == 63 && byte > 1) break;
        value |= (byte & 127) << shift;
        if (byte < 128) return p;
    }
    fail(Overflow);
}

// Looks at a second byte even where the first is the whole number, so one more must be readable.
// AC 02 gives 44 | 2 << 7 = 300.
inline Place varint(Place p, uint64_t& value) {
    uint64_t first = uint8_t(p[0]), second = uint8_t(p[1]);
    if (first < 128) {
        value = first;
        return p + 1;
    }
    if (second < 128) {
        value = (first & 127) | second << 7;
        return p + 2;
    }
    return longVarint(p, value);
}

// Goes through the fields up to the end, or up to the header that closes their group. A zero byte also ends a
// message.
template <class F> inline Place eachField(Place p, Place end, uint32_t closing, F&& take) {
    while (p < end) {
        uint64_t header;
        p = varint(p, header);
        if (header < 8 || (header & 7) == EndGroup) [[unlikely]] {
            // Where closing is 0, a header of 0 matches it, and the position returned may lie
            // short of the end. nested() then refuses a message with a length, unless the zero
            // byte was its last; at the outermost level the rest stays unread.
            if (header == closing) return p;
            if (header < 8) fail("Invalid field in source data: 0");
            fail("Unexpected end-group in source data; this usually means the source data is corrupt");
        }
        if (header > UINT32_MAX) fail(Overflow);
        p = take(uint32_t(header), p);
    }
    if (p > end || closing) fail(EndsEarly);
    return p;
}

// Whole numbers also come in the two fixed forms.
inline Place integer(uint32_t header, Place p, int64_t& value) {
    int32_t half;
    switch (header & 7) {
    case Varint:
        return varint(p, reinterpret_cast<uint64_t&>(value));
    case Fixed32:
        p = fixed(p, half);
        value = half;
        return p;
    case Fixed64:
        return fixed(p, value);
    default:
        fail(WrongForm);
    }
}

inline Place int32(uint32_t header, Place p, int32_t& value) {
    int64_t wide;
    p = integer(header, p, wide);
    value = int32_t(wide);
    // A varint is cut to its low 32 bits, so a negative number written with 64 bits comes out
    // right and 4294967301 becomes 5. The same number as Fixed64 fails.
    if ((header & 7) == Fixed64 && value != wide) fail(Overflow);
    return p;
}

inline Place byte(uint32_t header, Place p, uint8_t& value, uint64_t most = 255,
                  const char* error = Overflow) {
    // Unsigned, so that a negative number turns into a huge one and the single comparison with
    // most refuses it too.
    uint64_t wide;
    p = integer(header, p, reinterpret_cast<int64_t&>(wide));
    if (wide > most) [[unlikely]]
        fail(error);
    value = uint8_t(wide);
    return p;
}

// An enumeration may come as a negative number, which wraps round.
inline Place smallEnum(uint32_t header, Place p, uint8_t& value) {
    int32_t wide;
    p = int32(header, p, wide);
    if (wide > 255) [[unlikely]]
        fail(Overflow);
    value = uint8_t(wide);
    return p;
}

inline Place real(uint32_t header, Place p, float& value) {
    if ((header & 7) == Fixed32) return fixed(p, value);
    if ((header & 7) != Fixed64) fail(WrongForm);
    double wide;
    p = fixed(p, wide);
    value = float(wide);
    // 1e39 would quietly become infinity; an infinity in the data itself passes.
    if (std::isinf(value) && !std::isinf(wide)) fail(Overflow);
    return p;
}

inline Place length(uint32_t header, Place p, Place end, size_t& length) {
    if ((header & 7) != Length) fail(WrongForm);
    p = varint(p, length);
    // p + length could wrap round for a huge size, so the size is compared with the room that is
    // left.
    if (p > end || length > size_t(end - p)) fail(EndsEarly);
    return p;
}

const RecordType& typeOfObject(const Object* object) {
    return static_cast<const Record*>(object)->recordType();
}

class Reader {
public:
    Place value(const Type& type, uint32_t header, void* at, Place p, Place end);
    Place fields(const Layout& layout, void* record, Place p, Place end, uint32_t closing);
    Place record(RecordType& type, Object*& slot, Place p, Place end, uint32_t closing);
    Place entry(const Type& map, void* key, void* value, Place p, Place end, uint32_t closing);
    void onlyField(const Type& type, void* value, Place p, Place end);

private:
    Place otherValue(const Type& type, uint32_t header, void* at, Place p, Place end);
    Place skip(uint32_t header, Place p, Place end);
    Place member(const Layout& layout, uint32_t header, void* record, Place p, Place end);
    template <class F> Place nested(uint32_t header, Place p, Place end, F&& read);
    Place time(uint32_t header, Place p, Place end, int64_t& ticks, int32_t& kind);
    Place date(uint32_t header, Place p, Place end, DateTime& date);
    Place list(const Type& type, uint32_t header, ListBody*& list, Place p, Place end);
    Place map(const Type& type, uint32_t header, MapBody*& map, Place p, Place end);
    Place addEntry(const Type& type, uint32_t header, MapBody& map, Place p, Place end);
    Place family(RecordType& base, Object*& slot, Place p, Place end, uint32_t closing);
    void become(RecordType& derived, Object*& slot);

    // Only nested() changes it. A failure skips the lowering, so decode() makes a new Reader for
    // each message.
    int depth_ = 0;
};

// A message inside another: after its length, or in the older form between two marks.
template <class F> inline Place Reader::nested(uint32_t header, Place p, Place end, F&& read) {
    if (++depth_ > MostLevels) fail("The data nests deeper than 100 levels");
    // The closing mark has the same number with the other form: a group opened by 11, field 1, is
    // closed by 12.
    if ((header & 7) == StartGroup)
        p = read(p, end, header - StartGroup + EndGroup);
    else {
        size_t size;
        // From here p stands behind the message, which begins at p - size. Its reader has to stop
        // exactly there, or the outer message would be out of step.
        p = length(header, p, end, size) + size;
        if (read(p - size, p, 0) != p) fail("Sub-message not read correctly");
    }
    --depth_;
    return p;
}

Place Reader::skip(uint32_t header, Place p, Place end) {
    uint64_t ignored;
    switch (header & 7) {
    case Varint:
        return varint(p, ignored);
    case Fixed64:
        return p + 8;
    case Fixed32:
        return p + 4;
    case Length:
        p = length(header, p, end, ignored);
        return p + ignored;
    case StartGroup:
        return nested(header, p, end, [this](Place from, Place to, uint32_t closing) {
            return eachField(from, to, closing, [&](uint32_t inner, Place q) { return skip(inner, q, to); });
        });
    default:
        fail(WrongForm);
    }
}

// A time is a number of units, which a scale names; a fixed number counts ticks.
Place Reader::time(uint32_t header, Place p, Place end, int64_t& ticks, int32_t& kind) {
    // Set first, since a fixed number returns before a kind could be read. In a message, fields 1,
    // 2 and 3 are count, scale and kind; those left out are 0, so an empty message means 0 days.
    kind = 0;
    if ((header & 7) == Fixed64) return fixed(p, ticks);
    int64_t count = 0;
    uint32_t scale = 0;
    p = nested(header, p, end, [&](Place from, Place to, uint32_t closing) {
        return eachField(from, to, closing, [&](uint32_t inner, Place q) {
            if (inner >> 3 == 2) return int32(inner, q, reinterpret_cast<int32_t&>(scale));
            if (inner >> 3 == 3) return int32(inner, q, kind);
            if (inner >> 3 != 1) return skip(inner, q, to);
            q = integer(inner, q, count);
            // For 3 this is 1 ^ -1 = -2, for 4 it is 2 ^ 0 = 2.
            count = int64_t(uint64_t(count) >> 1) ^ -(count & 1);  // signs alternate: 0, -1, 1, -2...
            return q;
        });
    });
    if (kind < 0 || kind > 2) fail("Invalid date/time kind: " + std::to_string(kind));
    if (scale == ExtremeTime) {
        if (count != 1 && count != -1) fail("Unknown min/max value: " + std::to_string(count));
        ticks = count == 1 ? INT64_MAX : INT64_MIN;
    } else {
        if (scale >= std::size(TimeUnits)) fail("Unknown timescale: " + std::to_string(int32_t(scale)));
        if (__builtin_mul_overflow(count, TimeUnits[scale], &ticks)) fail(Overflow);
    }
    return p;
}

Place Reader::date(uint32_t header, Place p, Place end, DateTime& date) {
    int64_t ticks;
    int32_t kind;
    p = time(header, p, end, ticks, kind);
    // The two extremes have to go first: adding the epoch to INT64_MAX would overflow and fail.
    // Other ticks count from the epoch, so 0 becomes DateTime::UnixEpoch.
    if (ticks == INT64_MIN || ticks == INT64_MAX)
        date = DateTime::of(ticks);  // the first or the last that there is
    else if (__builtin_add_overflow(ticks, DateTime::UnixEpoch, &ticks) || ticks < 0 ||
             ticks > DateTime::Last)
        fail("The date lies outside the years 1 to 9999");
    else
        date = DateTime::of(ticks, DateTime::Kind(kind));
    return p;
}

// The commonest types come first.
[[gnu::always_inline]] inline Place Reader::value(const Type& type, uint32_t header, void* at, Place p,
                                                  Place end) {
    if (type.kind == Kind::Float) return real(header, p, as<float>(at));
    if (type.kind == Kind::Int32 || type.kind == Kind::Enum32) return int32(header, p, as<int32_t>(at));
    return otherValue(type, header, at, p, end);
}

Place Reader::otherValue(const Type& type, uint32_t header, void* at, Place p, Place end) {
    switch (type.kind) {
    case Kind::Int64:
        return integer(header, p, as<int64_t>(at));
    case Kind::UInt8:
        return byte(header, p, as<uint8_t>(at));
    case Kind::Enum8:
        return smallEnum(header, p, as<uint8_t>(at));
    case Kind::Bool:
        return byte(header, p, as<uint8_t>(at), 1, "Unexpected boolean value");
    case Kind::Text: {
        size_t size;
        p = length(header, p, end, size);
        as<Text>(at).assign(p, size);
        return p + size;
    }
    case Kind::DateTime:
        return date(header, p, end, as<DateTime>(at));
    case Kind::TimeSpan: {
        int32_t kind;
        return time(header, p, end, as<TimeSpan>(at).ticks, kind);
    }
    case Kind::Record:
        return nested(header, p, end, [&](Place from, Place to, uint32_t closing) {
            return record(*type.record, as<Object*>(at), from, to, closing);
        });
    case Kind::Value:
        return nested(header, p, end, [&](Place from, Place to, uint32_t closing) {
            return fields(layoutOf(*type.record), at, from, to, closing);
        });
    case Kind::List:
    case Kind::Array:
        return list(type, header, as<ListBody*>(at), p, end);
    case Kind::Map:
        return map(type, header, as<MapBody*>(at), p, end);
    default:
        fail("A value of this type has no protocol-buffer form");
    }
}

[[gnu::always_inline]] inline Place Reader::member(const Layout& layout, uint32_t header, void* record,
                                                   Place p, Place end) {
    const Layout::Row* row = layout.find(header >> 3);
    if (!row) return skip(header, p, end);
    try {
        p = value(*row->type, header, static_cast<char*>(record) + row->offset, p, end);
        if (p > end) fail(EndsEarly);
        return p;
    } catch (Failure& failure) {
        // The innermost level adds its part first: a list has added its index before the member
        // adds its name.
        failure.within(std::string(".") + row->name);
        throw;
    }
}

Place Reader::fields(const Layout& layout, void* record, Place p, Place end, uint32_t closing) {
    return eachField(p, end, closing,
                     [&](uint32_t header, Place q) { return member(layout, header, record, q, end); });
}

Place Reader::record(RecordType& type, Object*& slot, Place p, Place end, uint32_t closing) {
    const Layout& layout = layoutOf(type);
    if (layout.family) {
        // Data of a family begins with the topmost base even where a derived type is wanted. Only
        // after reading does the slot show which type the data held, and the test below may refuse
        // it.
        p = family(*layout.top, slot, p, end, closing);
        if (!isA(&typeOfObject(slot), type))
            fail(std::string("A ") + typeOfObject(slot).name + " stands where a " + type.name + " belongs");
        return p;
    }
    if (!slot) slot = type.create();
    return fields(layout, slot, p, end, closing);
}

// A record that may turn out to be a derived one: the derived part travels as a field of its base.
Place Reader::family(RecordType& base, Object*& slot, Place p, Place end, uint32_t closing) {
    p = eachField(p, end, closing, [&](uint32_t header, Place q) {
        for (auto& subtype : base.subtypes)
            if (subtype.number == header >> 3) {
                // Done before the nested part is read, whose members need the derived record. The
                // slot is passed down, not the object, as a further level may replace the object
                // again.
                become(*subtype.record, slot);
                return nested(header, q, end, [&](Place from, Place to, uint32_t inner) {
                    return family(*subtype.record, slot, from, to, inner);
                });
            }
        // Created as late as this so that data which opens with its derived part does not first
        // make a base record to be copied and dropped.
        if (!slot) slot = base.create();
        return member(layoutOf(base), header, slot, q, end);
    });
    if (!slot) slot = base.create();
    return p;
}

// Puts a derived record, which takes over all members, in the place of its base.
void Reader::become(RecordType& derived, Object*& slot) {
    // A slot that holds this type or one derived from it stays as it is. Otherwise its type has to
    // be a base of the new one, or the old members would have no place there.
    if (slot && isA(&typeOfObject(slot), derived)) return;
    if (slot && !isA(&derived, typeOfObject(slot))) fail("The data holds a record of two derived types");
    auto old = Ref<Object>::adopt(std::exchange(slot, derived.create()));
    if (!old) return;
    // Goes from the old record's type up through its bases; the new record has the members of all
    // of them.
    for (auto* type = &typeOfObject(old.get()); type; type = type->base)
        copyMembers(type->members, slot, old.get());
}

// An array that others see too keeps its elements for them.
void ownArray(const Type& element, ListBody*& array) {
    if (array->owners.count == 1) return;
    ListBody* copy = ListBody::create(array->size, element.width);
    // copy->size is the loop's counter, so at any moment it covers just the elements that are
    // constructed.
    for (; copy->size < array->size; ++copy->size) {
        char *to = copy->data + copy->size * element.width, *from = array->data + copy->size * element.width;
        if (element.kind == Kind::Text)
            new (to) Text(as<Text>(from));
        else if (element.kind == Kind::Record)
            new (to) Ref<Object>(as<Ref<Object>>(from));
        else
            std::memcpy(to, from, element.width);
    }
    array->owners.drop();
    array = copy;
}

// How many elements follow one another from here on: the room that a new list needs. What is wrong with them
// shows when they are read.
uint32_t countElements(uint32_t header, Place p, Place end) {
    // A run of numbers without headers counts as 1, however many it holds, so the result is room
    // to begin with and not a limit.
    uint32_t count = 0;
    for (uint64_t next = header, size; next == header; p = varint(p, next)) {
        ++count;
        if ((header & 7) == Varint)
            while (uint8_t(*p++) >= 128) {
            }
        else if ((header & 7) == Fixed32)
            p += 4;
        else if ((header & 7) == Length && (p = varint(p, size)) < end && size < size_t(end - p))
            p += size;
        else
            break;
        // Behind the end of a nested message stands data of the outer one, whose next header may
        // happen to be the same.
        if (p >= end) break;
    }
    return count;
}

Place Reader::list(const Type& type, uint32_t header, ListBody*& list, Place p, Place end) {
    const Type& element = *type.element;
    if (!list) list = ListBody::create(countElements(header, p, end), element.width);
    if (type.kind == Kind::Array) ownArray(element, list);
    uint32_t usual = headerOf(0, element);
    // For whole numbers in field 4, 22 03 01 AC 02 is a run of 3 bytes with the elements 1 and
    // 300. Elements whose own form is Length come one to a header.
    bool isRun = (header & 7) == Length && usual != Length;  // of numbers without headers
    size_t size = 0;
    if (isRun) p = length(header, p, end, size);
    try {
        if (!isRun) return value(element, header, list->add(element.width), p, end);
        Place to = p + size;
        while (p < to) p = value(element, usual, list->add(element.width), p, to);
        if (p != to) fail(EndsEarly);
        return p;
    } catch (Failure& failure) {
        // An element joins the list before it is read, so a failure has to take it out again.
        // Lowering the size first gives the index of the one that failed; the whole elements
        // before it stay.
        failure.within("[" + std::to_string(--list->size) + "]");
        clearValue(element, list->data + list->size * element.width);
        throw;
    }
}

// A value that is being read and belongs to no record yet.
struct Loose {
    const Type& type;
    alignas(8) char bytes[16] = {};

    explicit Loose(const Type& type) : type(type) {
        if (type.width > sizeof bytes) fail("A map holds a value without a protocol-buffer form");
    }
    ~Loose() { clearValue(type, bytes); }
};

// Reads all entries that follow one another: a new map in which one of them fails is dropped whole.
Place Reader::map(const Type& type, uint32_t header, MapBody*& map, Place p, Place end) {
    bool isNew = !map;
    if (isNew) map = MapBody::create();
    try {
        for (uint64_t next;;) {
            p = addEntry(type, header, *map, p, end);
            // A look ahead: p moves behind this header only if another entry follows, otherwise
            // eachField() reads it again as the next field. Past the end it does not count, as it
            // may belong to an outer message.
            Place behind = varint(p, next);
            if (p >= end || next != header) return p;
            p = behind;
        }
    } catch (Failure& failure) {
        failure.within("[" + std::to_string(map->entries ? map->entries->size : 0) + "]");
        // A map that was there before keeps the entries already read.
        if (isNew) clearValue(type, &map);
        throw;
    }
}

Place Reader::addEntry(const Type& type, uint32_t header, MapBody& map, Place p, Place end) {
    Loose key(*type.key), value(*type.element);
    p = nested(header, p, end, [&](Place from, Place to, uint32_t closing) {
        return entry(type, key.bytes, value.bytes, from, to, closing);
    });
    // In pair form a text key that the data leaves out gets no start value from entry() and can
    // still be null.
    if (isNull(*type.key, key.bytes)) fail("An entry of the map has no key");
    char* place = findEntry(map, type, key.bytes);
    // Two entries with key 5 fail in pair form; in the other form the second one's value replaces
    // the first.
    if (place && isPairForm(type)) fail("An item with the same key has already been added.");
    if (!place) place = appendEntry(map, type, key.bytes);
    // The two values change places as bytes, so no ownership is counted: the map gets the new one
    // and the destructor of value clears the old.
    std::swap_ranges(value.bytes, value.bytes + type.element->width, place + type.valueAt);
    return p;
}

Place Reader::entry(const Type& map, void* key, void* value, Place p, Place end, uint32_t closing) {
    bool pair = isPairForm(map);
    // A text left out of an entry gets a start value here, except in pair form, where it stays as
    // it was. Through decodeEntry() this replaces what the caller's entry held.
    auto startText = [&](const Type& type, void* at) {
        if (!pair && type.kind == Kind::Text) as<Text>(at) = "";
    };
    startText(*map.key, key);
    startText(*map.element, value);
    return eachField(p, end, closing, [&](uint32_t header, Place q) {
        if (header >> 3 == 1) return this->value(*map.key, header, key, q, end);
        if (header >> 3 == 2) return this->value(*map.element, header, value, q, end);
        return skip(header, q, end);
    });
}

// A list, map or enumeration is field 1 of a message of its own. An empty one is not null.
void Reader::onlyField(const Type& type, void* value, Place p, Place end) {
    eachField(p, end, 0, [&](uint32_t header, Place q) {
        if (header >> 3 != 1) return skip(header, q, end);
        if (type.kind == Kind::Enum8) return byte(header, q, as<uint8_t>(value));  // none below 0
        return this->value(type, header, value, q, end);
    });
    if (type.kind == Kind::Map && !as<MapBody*>(value)) as<MapBody*>(value) = MapBody::create();
    if ((type.kind == Kind::List || type.kind == Kind::Array) && !as<ListBody*>(value))
        as<ListBody*>(value) = ListBody::create(0, type.element->width);
}

}

// The data with zero bytes behind it.
class Input {
public:
    explicit Input(std::string_view data) : size_(data.size()) {
        // The bytes behind a string_view cannot be counted on, hence the copy; room for both parts
        // at once spares a second allocation.
        padded_.reserve(size_ + Padding);
        padded_.append(data).append(Padding, '\0');
    }
    Place begin() const { return padded_.data(); }
    Place end() const { return begin() + size_; }

private:
    size_t size_;
    std::string padded_;
};

void decode(const Type& type, void* value, std::string_view bytes) {
    Input input(bytes);
    Reader reader;
    Place p = input.begin(), end = input.end();
    try {
        requireMessage(type);
        // For a record the value is a pointer, which may be null or change; for Kind::Value it is
        // the record itself; the others come as field 1 of a message.
        if (type.kind == Kind::Record)
            reader.record(*type.record, as<Object*>(value), p, end, 0);
        else if (type.kind == Kind::Value)
            reader.fields(layoutOf(*type.record), value, p, end, 0);
        else
            reader.onlyField(type, value, p, end);
    } catch (Failure& failure) {
        if (type.record) failure.within(type.record->name);
        throw;
    }
}

void decodeEntry(const Type& map, void* entry, std::string_view bytes) {
    requireMessage(map);
    Input input(bytes);
    // The entry is laid out as in the map, with the key at the front and the value at valueAt.
    // Null and repeated keys are not looked for here, as that is the work of addEntry().
    void* value = static_cast<char*>(entry) + map.valueAt;
    Reader().entry(map, entry, value, input.begin(), input.end(), 0);
}

}
