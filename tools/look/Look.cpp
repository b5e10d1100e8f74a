/*
 * Loads the styles, models and effects of the content folder once and offers the pages two ways to
 * draw with them, surface for a styled shape and write for text. What goes wrong is added to the
 * shared problems instead of being thrown, so a page still appears with what could be read.
 */
#include "tools/look/Look.h"

using namespace engine;

std::vector<core::Outline> readContent(const std::string& file, core::Problems& problems) {
    std::ifstream in(file);
    std::stringstream text;
    text << in.rdbuf();
    if (!in) problems.add(file, 0, "cannot be read");
    return core::parseOutline(text.str(), file, problems);
}

// The smaller scale wins, so at least 1920x1080 units always fit: 1280x720 gives a unit of 2/3
// pixel and exactly that space, 1000x1000 a space of 1920x1920.
Look::Look(glm::ivec2 size, bool window) :
    device({.title = "Look", .width = size.x, .height = size.y, .window = window, .waitForScreen = false}),
    fonts("content/fonts", problems), painter(fonts),
    unit(std::min(float(size.x) / 1920, float(size.y) / 1080)), space(glm::vec2(size) / unit) {
    auto each = [&](const char* folder, auto&& take) {
        for (auto& entry : std::filesystem::directory_iterator(folder))
            take(readContent(entry.path(), problems), entry.path().string());
    };
    each("content/styles", [&](auto nodes, auto file) { styles.add(nodes, file, problems); });
    each("content/models", [&](auto nodes, auto file) { models.add(std::move(nodes), file); });
    each("content/effects", [&](auto nodes, auto file) { effects.add(nodes, file, problems); });
}

void Look::surface(std::string_view name, Area area, WidgetState state, Fill fill) {
    auto* style = styles.find(name);
    if (!style) return problems.add("look", 0, "no style " + std::string(name));
    painter.fade(style->opacityIn(state));
    painter.shape(style->in(state), area, {}, fill);
    // The fade stays with the painter, so it is put back for whatever is drawn next.
    painter.fade(1);
}

void Look::write(std::string_view text, Area area, std::string_view font, float size, std::string_view color,
                 glm::vec2 align, float shadow) {
    TextStyle style{.family = fonts.family(font), .size = size, .smallest = 10};
    Ink ink{.color = readColor(color).value_or(Color{}), .shadow = shadow, .align = align};
    painter.text(*fonts.layout(text, style, {area.w, area.h}), area, ink);
}
