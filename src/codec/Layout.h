#pragma once
#include "core/Members.h"

namespace codec {

// The forms in which a value stands behind its header, and the two marks of the older group form.
enum Wire : uint32_t { Varint = 0, Fixed64 = 1, Length = 2, StartGroup = 3, EndGroup = 4, Fixed32 = 5 };

// What stands before a value of that type: the member's number and the form. Each element of a list has one.
uint32_t headerOf(uint32_t number, const core::Type& type);

// Times count units, from a day down to a tick, and name the unit by its place here. One more place tells the
// first and the last time that there is.
constexpr int64_t TimeUnits[] = {core::TimeSpan::Day,    core::TimeSpan::Hour,        core::TimeSpan::Minute,
                                 core::TimeSpan::Second, core::TimeSpan::Millisecond, 1};
constexpr uint32_t ExtremeTime = 15;

// Maps with other keys or with lists and maps as values travel as pairs, which write zeros too and may not
// repeat a key.
bool isPairForm(const core::Type& map);

// Fails for a type that only JSON knows.
void requireMessage(const core::Type& type);

template <class T> const T& as(const void* p) { return *static_cast<const T*>(p); }

inline bool isNull(const core::Type& type, const void* value) {
    if (type.kind == core::Kind::Text) return as<core::Text>(value).isNull();
    return (type.kind == core::Kind::Record || type.kind >= core::Kind::List) && !as<const void*>(value);
}

// What a member leaves out.
inline bool isDefault(const core::Type& type, const void* value) {
    switch (type.kind) {
    case core::Kind::DateTime:
    case core::Kind::Value:
        return false;
    case core::Kind::Float:
        return as<float>(value) == 0;
    case core::Kind::Int64:
    case core::Kind::TimeSpan:
        return !as<int64_t>(value);
    case core::Kind::Int32:
    case core::Kind::Enum32:
        return !as<int32_t>(value);
    case core::Kind::UInt8:
    case core::Kind::Enum8:
    case core::Kind::Bool:
        return !as<uint8_t>(value);
    default:
        return isNull(type, value);
    }
}

bool isA(const core::RecordType* type, const core::RecordType& base);

}

// What the codec needs to know of a record, made from its member table at the first use.
struct core::Layout {
    // A member, or the key or value in an entry of a map.
    struct Row {
        const Type* type = nullptr;  // null where no member has this number
        const char* name = nullptr;
        uint32_t offset = 0;
        uint32_t header = 0;
        uint8_t headerBytes[2] = {};  // as written; a single byte stands in the second place
        uint8_t headerSize = 0;
        bool keepsZero = false;  // it starts as something else, so a 0 that is left out would change
        bool isFloat = false;    // one that leaves a 0 out

        // Whether these bits of a word of the record are all 0 tells most zeros and nulls at one look; where
        // there are no bits, it takes a closer one.
        uint32_t wordAt = 0;
        uint64_t bits = 0;
        bool isDefault(const char* record) const {
            if (!bits) return !type || codec::isDefault(*type, record + offset);
            uint64_t word;
            std::memcpy(&word, record + wordAt, sizeof word);
            return !(word & bits);
        }

        Row() = default;
        Row(uint32_t number, const Type& type, uint32_t offset);
    };
    static constexpr size_t MostRows = 128;  // the writer keeps room for so many

    RecordType* type = nullptr;
    RecordType* top = nullptr;  // the base through which the whole family travels
    bool family = false;        // may be, or may turn out to be, a derived record
    bool onlyFloats = false;
    std::vector<Row> rows;  // by number; the first stands for none

    const Row* find(uint32_t number) const {
        return number < rows.size() && rows[number].type ? &rows[number] : nullptr;
    }
};

namespace codec {

const core::Layout& makeLayout(core::RecordType& type);
inline const core::Layout& layoutOf(core::RecordType& type) {
    if (auto* layout = type.layout.load(std::memory_order_acquire)) [[likely]]
        return *layout;
    return makeLayout(type);
}

}
