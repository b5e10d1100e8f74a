#include "engine/draw/Color.h"
#include "core/Members.h"

namespace engine {

namespace {

struct Named {
    std::string_view name;
    uint32_t rgb;
};
constexpr Named Names[] = {
    {"aqua", 0x00ffff},   {"black", 0x000000},     {"blue", 0x0000ff},   {"brown", 0xa52a2a},
    {"cyan", 0x00ffff},   {"gold", 0xffd700},      {"gray", 0x808080},   {"green", 0x008000},
    {"grey", 0x808080},   {"lightblue", 0xadd8e6}, {"lime", 0x00ff00},   {"magenta", 0xff00ff},
    {"maroon", 0x800000}, {"navy", 0x000080},      {"olive", 0x808000},  {"orange", 0xffa500},
    {"pink", 0xffc0cb},   {"purple", 0x800080},    {"red", 0xff0000},    {"silver", 0xc0c0c0},
    {"teal", 0x008080},   {"white", 0xffffff},     {"yellow", 0xffff00},
};

int digit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    c |= 32;
    return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

}

Color mix(Color p, Color q, float t) {
    return {p.r + (q.r - p.r) * t, p.g + (q.g - p.g) * t, p.b + (q.b - p.b) * t, p.a + (q.a - p.a) * t};
}

std::optional<Color> readColor(std::string_view text) {
    if (text.empty() || text[0] != '#') {
        for (auto& n : Names)
            if (n.name == text)
                return Color{(n.rgb >> 16) / 255.f, (n.rgb >> 8 & 255) / 255.f, (n.rgb & 255) / 255.f};
        return std::nullopt;
    }
    text.remove_prefix(1);
    bool shortForm = text.size() == 3;
    if (!shortForm && text.size() != 6 && text.size() != 8) return std::nullopt;
    float parts[4] = {0, 0, 0, 1};
    for (size_t i = 0; i < text.size(); i += shortForm ? 1 : 2) {
        int high = digit(text[i]), low = digit(text[shortForm ? i : i + 1]);
        if (high < 0 || low < 0) return std::nullopt;
        parts[shortForm ? i : i / 2] = (high * 16 + low) / 255.f;
    }
    return Color{parts[0], parts[1], parts[2], parts[3]};
}

uint32_t packed(Color c) {
    auto byte = [](float v) { return uint32_t((v > 0 ? v < 1 ? v : 1 : 0) * 255 + .5f); };
    return byte(c.r) | byte(c.g) << 8 | byte(c.b) << 16 | byte(c.a) << 24;
}

}

static bool readMember(void* value, std::string_view text) {
    auto color = engine::readColor(text);
    if (color) *static_cast<engine::Color*>(value) = *color;
    return color.has_value();
}
constexpr core::PlainType core::PlainNames<engine::Color>::type{"colour", readMember};
