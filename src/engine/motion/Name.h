#pragma once
#include "core/Text.h"

namespace engine {

// States and parameters are spoken of by name or, quicker, by the number that stands for the name.
constexpr int idOf(std::string_view name) {
    uint32_t hash = 2166136261u;
    for (char c : name) hash = (hash ^ uint8_t(c)) * 16777619u;
    return int(hash);
}

struct Name {
    int id;
    constexpr Name(int id) : id(id) {}
    constexpr Name(const char* name) : id(idOf(name)) {}
    constexpr Name(std::string_view name) : id(idOf(name)) {}
    Name(const core::Text& name) : id(idOf(name.view())) {}
    friend constexpr bool operator==(Name, Name) = default;
};

}
