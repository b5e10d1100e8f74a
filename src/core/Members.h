#pragma once
#include "core/Map.h"
#include "core/Object.h"
#include "core/Time.h"
#include <array>
#include <atomic>
#include <cstddef>
#include <optional>
#include <span>
#include <vector>

// Member tables. A record or component states its members once, in its class body:
//
//     struct ChestConfig : core::Record {
//         MEMBERS(ChestConfig);
//         MEMBER(3, NextChest, core::List<int32_t>);
//         ...
//
// and the codec, JSON, templates, copies and access by name all read the table that comes of it.
namespace core {

struct RecordType;
struct Layout;  // the codec's own view of a record

enum class Kind : uint8_t {
    Int32,
    Int64,
    UInt8,
    Bool,
    Float,
    Double,
    Enum8,
    Enum16,
    Enum32,  // numbers
    Text,
    DateTime,
    TimeSpan,
    Bytes,
    Record,  // Ref to a record
    Value,   // a record held in place, never null
    List,
    Array,
    Map,
    Plain,  // engine values without a form in data files: vectors, colours
    Scene,  // Ref to a scene object or component
    Asset,  // Ref to something loaded: a template, picture, sound
    Other,  // kept out of templates: holders, actions
};

// An enumeration that data files or content know by name; ENUM declares both at once.
struct EnumType {
    const char* name;
    uint8_t width;     // bytes; values of one byte are unsigned
    const char* list;  // its members as they stand in the source: "Rifle = 1, Rocket, Machine = 5"

    std::vector<std::pair<std::string_view, int>> members() const;
    std::string_view nameOf(int value) const;  // empty for a number without a name
    std::optional<int> valueOf(std::string_view name) const;
};

// A value that content writes as one text, such as a vector or a curve.
struct PlainType {
    const char* name;
    bool (*parse)(void* value, std::string_view text);
};

struct Type {
    Kind kind;
    uint16_t width = 0;                        // bytes of a value
    const Type* element = nullptr;             // of a list, or the value of a map
    const Type* key = nullptr;                 // of a map
    uint16_t entryWidth = 0, valueAt = 0;      // of a map
    RecordType* record = nullptr;              // of a record or value
    const EnumType* names = nullptr;           // of an enumeration
    const PlainType* plain = nullptr;          // of all values that content writes as one text
    bool (*accepts)(const Object*) = nullptr;  // of a Scene or Asset: may a reference point to that object?
    const char* (*className)() = nullptr;      // of a Scene or Asset, for messages
    const char* assetKind = nullptr;           // of an Asset or template, as packages call it
};

struct Member {
    const char* name;
    uint16_t number;  // in the protocol-buffer form; 0 keeps it out of that
    uint32_t offset;
    const Type* type;
};
// Stands in place of the number for a component's member that may stay null.
constexpr uint16_t OptionalField = 1;
struct Subtype {
    uint16_t number;
    RecordType* record;
};

struct RecordType {
    const char* name;
    std::span<const Member> members;  // own ones only, in declaration order
    Object* (*create)();              // a new record, counted once; null for plain values
    uint32_t size = 0;
    bool message = false;  // also exists in the protocol-buffer form
    RecordType* base = nullptr;
    std::span<const Subtype> subtypes = {};
    std::atomic<const Layout*> layout = nullptr;

    const Member* find(std::string_view name) const;  // own or inherited
};

// Base of all shared records.
class Record : public Object {
public:
    virtual const RecordType& recordType() const = 0;
};

// Specialised beside each plain value of the engine.
template <class T> struct PlainNames;

template <class T> constexpr Type describe();
template <class T> inline constexpr Type typeOf = describe<T>();

// Shared records are named by their class and held by reference; anything else is its own value.
template <class T> struct HeldAs {
    using Type = T;
};
template <class T>
    requires std::is_base_of_v<Object, T>
struct HeldAs<T> {
    using Type = Ref<T>;
};
template <class T> using Held = typename HeldAs<T>::Type;

template <class T> struct Shape {};
template <class T> struct Shape<List<T>> {
    static constexpr Kind kind = Kind::List;
    using Element = T;
};
template <class T> struct Shape<Array<T>> {
    static constexpr Kind kind = Kind::Array;
    using Element = T;
};

template <class T> bool accepts(const Object* o) { return dynamic_cast<const T*>(o); }

template <class T> constexpr Type describeRef() {
    static_assert(sizeof(T), "the table of a record needs the headers of all that its members refer to");
    constexpr uint16_t width = sizeof(Ref<T>);
    if constexpr (requires { T::refKind; }) {
        Type t{T::refKind, width};
        t.accepts = accepts<T>;
        t.className = [] { return T::refName(); };
        if constexpr (requires { T::assetKind; }) t.assetKind = T::assetKind;
        return t;
    } else if constexpr (requires { T::table; }) {
        Type t{Kind::Record, width};
        t.record = &T::table;
        return t;
    } else
        return {Kind::Other, width};
}

template <class T> constexpr Type describe() {
    constexpr uint16_t width = sizeof(T);
    if constexpr (std::is_same_v<T, int32_t>)
        return {Kind::Int32, width};
    else if constexpr (std::is_same_v<T, int64_t>)
        return {Kind::Int64, width};
    else if constexpr (std::is_same_v<T, uint8_t>)
        return {Kind::UInt8, width};
    else if constexpr (std::is_same_v<T, bool>)
        return {Kind::Bool, width};
    else if constexpr (std::is_same_v<T, float>)
        return {Kind::Float, width};
    else if constexpr (std::is_same_v<T, double>)
        return {Kind::Double, width};
    else if constexpr (std::is_same_v<T, Text>)
        return {Kind::Text, width};
    else if constexpr (std::is_same_v<T, DateTime>)
        return {Kind::DateTime, width};
    else if constexpr (std::is_same_v<T, TimeSpan>)
        return {Kind::TimeSpan, width};
    else if constexpr (std::is_same_v<T, Bytes>)
        return {Kind::Bytes, width};
    else if constexpr (std::is_enum_v<T>) {
        Type t{width == 1 ? Kind::Enum8 : width == 2 ? Kind::Enum16 : Kind::Enum32, width};
        if constexpr (requires { namesOf(T{}); }) t.names = namesOf(T{});
        return t;
    } else if constexpr (requires { typename T::Target; })
        return describeRef<typename T::Target>();
    else if constexpr (requires { typename T::Entry; }) {
        using Entry = typename T::Entry;
        Type t{Kind::Map, width, &typeOf<decltype(Entry::value)>, &typeOf<decltype(Entry::key)>};
        t.entryWidth = sizeof(Entry);
        t.valueAt = offsetof(Entry, value);
        return t;
    } else if constexpr (requires { Shape<T>::kind; })
        return {Shape<T>::kind, width, &typeOf<typename Shape<T>::Element>};
    else if constexpr (requires { T::table; }) {
        Type t{Kind::Value, width};
        t.record = &T::table;
        if constexpr (requires { PlainNames<T>::type; }) t.plain = &PlainNames<T>::type;
        return t;
    } else if constexpr (requires { PlainNames<T>::type; }) {
        Type t{Kind::Plain, width};
        t.plain = &PlainNames<T>::type;
        return t;
    } else
        return {Kind::Other, width};
}

// The rows of a class body: MEMBER numbers itself with __COUNTER__, `rows` collects from the first on.
template <int N> struct MemberRow {};
template <class T, int N = 0> consteval int countRows() {
    if constexpr (requires { T::row(MemberRow<T::firstRow + 1 + N>{}, static_cast<T*>(nullptr)); })
        return countRows<T, N + 1>();
    else
        return N;
}
template <class T, int... N> constexpr auto rows(std::integer_sequence<int, N...>) {
    return std::array<Member, sizeof...(N)>{
        T::row(MemberRow<T::firstRow + 1 + N>{}, static_cast<T*>(nullptr))...};
}
template <class T> constexpr auto rows() {
    return rows<T>(std::make_integer_sequence<int, countRows<T>()>{});
}

template <class... Base> constexpr RecordType* tableOfBase() {
    RecordType* table = nullptr;
    ((table = &Base::table), ...);
    return table;
}

// Access by name, for overrides from the server and for tests. Null when there is no such member.
template <class T> T* memberOf(Record& record, std::string_view name) {
    const Member* m = record.recordType().find(name);
    return m && m->type == &typeOf<T> ? reinterpret_cast<T*>(reinterpret_cast<char*>(&record) + m->offset)
                                      : nullptr;
}

}

// Declares an enumeration together with its names: ENUM(TurretState, uint8_t, None = 1, Equipped = 2);
#define ENUM(type, integer, ...)                                                                             \
    enum class type : integer { __VA_ARGS__ };                                                               \
    inline constexpr core::EnumType type##Names{#type, sizeof(integer), #__VA_ARGS__};                       \
    constexpr const core::EnumType* namesOf(type) { return &type##Names; }                                   \
    static_assert(true)

// Opens the class of a shared record, before its first member; a derived record names its base behind itself.
// A MESSAGE exists in the protocol-buffer form and in JSON, a RECORD in JSON only, a VALUE is a message that
// lies inside others and is never null. The table itself stands in the source: RECORDS in
// core/RecordTables.h.
#define MESSAGE(...) CORE_RECORD(true, __VA_ARGS__)
#define RECORD(...) CORE_RECORD(false, __VA_ARGS__)
#define VALUE(type)                                                                                          \
    using BytesMayMove = void;                                                                               \
    static core::RecordType table;                                                                           \
    static constexpr bool isMessage = true;                                                                  \
    static constexpr core::RecordType* baseTable = nullptr;                                                  \
    MEMBERS(type)
#define CORE_RECORD(message, type, ...)                                                                      \
    static core::RecordType table;                                                                           \
    const core::RecordType& recordType() const override { return table; }                                    \
    static constexpr bool isMessage = message;                                                               \
    static constexpr core::RecordType* baseTable = core::tableOfBase<__VA_ARGS__>();                         \
    MEMBERS(type)
// In the class of a base whose derived records travel inside its own form; the source lists them with their
// wire numbers: constinit const std::array<core::Subtype, 1> MailNews::subtypes{{{1000,
// &MailReward::table}}};
#define SUBTYPES(count)                                                                                      \
    using HasSubtypes = Self;                                                                                \
    static const std::array<core::Subtype, count> subtypes

#define MEMBERS(type)                                                                                        \
    using Self = type;                                                                                       \
    [[maybe_unused]] static constexpr int firstRow = __COUNTER__

// A member with its wire number, name and type (which may hold commas). It starts as 0, false or null;
// MEMBER_WITH gives it another start value.
#define MEMBER(number, name, ...)                                                                            \
    CORE_MEMBER_ROW(number, name)                                                                            \
    __VA_ARGS__ name {}
#define MEMBER_WITH(number, name, start, ...)                                                                \
    CORE_MEMBER_ROW(number, name)                                                                            \
    __VA_ARGS__ name { start }
#define CORE_MEMBER_ROW(number, name)                                                                        \
    template <class S> static constexpr core::Member row(core::MemberRow<__COUNTER__>, S*) {                 \
        return {#name, number, offsetof(S, name), &core::typeOf<decltype(S::name)>};                         \
    }

// Members of scene components, which templates fill but no data file holds.
#define FIELD(name, ...) MEMBER(0, name, __VA_ARGS__)
#define FIELD_WITH(name, start, ...) MEMBER_WITH(0, name, start, __VA_ARGS__)
// One that code tests for null: it stays so when a template does not name it.
#define OPTIONAL_FIELD(name, ...) MEMBER(core::OptionalField, name, __VA_ARGS__)
// One that only the class itself touches; its name ends in "_", which content leaves out. Private members
// follow it.
#define PRIVATE_FIELD(name, ...)                                                                             \
public:                                                                                                      \
    CORE_MEMBER_ROW(core::OptionalField, name)                                                               \
private:                                                                                                     \
    __VA_ARGS__ name {}
#define PRIVATE_FIELD_WITH(name, start, ...)                                                                 \
public:                                                                                                      \
    CORE_MEMBER_ROW(core::OptionalField, name)                                                               \
private:                                                                                                     \
    __VA_ARGS__ name { start }
