#pragma once
#include "core/Members.h"

// Makes the tables of records. Included by the sources that hold them, not by headers.
namespace core {

using RecordList = std::span<RecordType* const>;

template <class T> inline constexpr auto memberRows = rows<T>();

template <class T> constexpr RecordType recordTable(const char* name) {
    Object* (*create)() = nullptr;
    if constexpr (std::is_base_of_v<Record, T>) create = [] { return make<T>().release(); };
    std::span<const Subtype> subtypes;
    if constexpr (requires { requires std::is_same_v<typename T::HasSubtypes, T>; }) subtypes = T::subtypes;
    for (const char* p = name; *p; ++p)
        if (*p == ':') name = p + 1;  // data knows a nested class by its own name
    return {name, memberRows<T>, create, sizeof(T), T::isMessage, T::baseTable, subtypes};
}

}

// Defines the tables of the records of a theme, and the list of them:
//     RECORDS(chestRecords, ChestConfig, ChestItem, ChestLevel);
#define RECORDS(list, ...)                                                                                   \
    CORE_EACH(CORE_TABLE, __VA_ARGS__)                                                                       \
    static constexpr core::RecordType* list##Tables[] = {CORE_EACH(CORE_ADDRESS, __VA_ARGS__)};              \
    extern const core::RecordList list;                                                                      \
    constinit const core::RecordList list = list##Tables
#define CORE_TABLE(type) constinit core::RecordType type::table = core::recordTable<type>(#type);
#define CORE_ADDRESS(type) &type::table,

// Applies a macro to each argument, up to 344 of them: each of 86 rounds takes four. What a longer list
// leaves over begins with a name that the compiler then complains of.
#define CORE_EACH(macro, ...) __VA_OPT__(CORE_MORE(CORE_FIRST(macro, __VA_ARGS__)))
#define CORE_FIRST(macro, item, ...) macro(item) __VA_OPT__(CORE_SECOND(macro, __VA_ARGS__))
#define CORE_SECOND(macro, item, ...) macro(item) __VA_OPT__(CORE_THIRD(macro, __VA_ARGS__))
#define CORE_THIRD(macro, item, ...) macro(item) __VA_OPT__(CORE_FOURTH(macro, __VA_ARGS__))
#define CORE_FOURTH(macro, item, ...)                                                                        \
    macro(item) __VA_OPT__(                                                                                  \
        CORE_EACH_TAKES_NO_MORE_ARGUMENTS CORE_PARENTHESES CORE_AGAIN CORE_PARENTHESES(macro, __VA_ARGS__))
#define CORE_EACH_TAKES_NO_MORE_ARGUMENTS()
#define CORE_AGAIN() CORE_FIRST
#define CORE_PARENTHESES ()
#define CORE_MORE(...) CORE_MORE3(CORE_MORE3(CORE_MORE3(CORE_MORE3(__VA_ARGS__))))
#define CORE_MORE3(...) CORE_MORE2(CORE_MORE2(CORE_MORE2(CORE_MORE2(__VA_ARGS__))))
#define CORE_MORE2(...) CORE_MORE1(CORE_MORE1(CORE_MORE1(CORE_MORE1(__VA_ARGS__))))
#define CORE_MORE1(...) __VA_ARGS__
