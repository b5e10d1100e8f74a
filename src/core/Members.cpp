/*
 * Serves the member tables at run time: it parses an enumeration's source text into names with
 * numbers, and looks up record members along the base chain.
 */
#include "core/Members.h"

namespace core {

std::vector<std::pair<std::string_view, int>> EnumType::members() const {
    std::vector<std::pair<std::string_view, int>> all;
    int value = 0;
    for (const char* p = list; *p; ++value) {
        const char* name = p;
        while (std::isalnum(uint8_t(*p)) || *p == '_') ++p;
        std::string_view text(name, size_t(p - name));
        const char* end = p + std::strcspn(p, ",");
        // Without a '=' the value stays one above the last: "Rifle = 1, Rocket, Machine = 5" gives
        // 1, 2, 5.
        if (auto* digits = std::find(p, end, '='); digits != end)
            value = int(std::strtol(digits + 1, nullptr, 0));
        if (!text.empty()) all.emplace_back(text, value);
        p = end + std::strspn(end, ", ");
    }
    return all;
}

std::string_view EnumType::nameOf(int value) const {
    // The name points into `list`, so it outlives this temporary vector.
    for (auto& [name, number] : members())
        if (number == value) return name;
    return {};
}

std::optional<int> EnumType::valueOf(std::string_view name) const {
    for (auto& [text, number] : members())
        if (text == name) return number;
    return {};
}

const Member* RecordType::find(std::string_view name) const {
    // Own members come first, so they hide inherited ones of the same name.
    for (auto* type = this; type; type = type->base)
        for (auto& m : type->members)
            if (m.name == name) return &m;
    return nullptr;
}

}
