/*
 * Reads style lines into named sets and picks the look for a widget's state. The lines are read
 * first and linked afterwards, so a variant may stand before its base or come with another call of
 * `add`. A variant is a style of its own, to which the base's set merely points. The sets are held
 * by pointer, so these links survive when the map grows.
 */
#include "engine/draw/Style.h"
#include "engine/draw/FieldReader.h"

namespace engine {

namespace {

Style readStyle(FieldReader& in) {
    Style s;
    using Form = Style::Form;
    // The form's word carries its number: cut2=12 gives two cuts with a corner of 12. With several
    // such words the last in this list wins, whatever their order in the line.
    for (auto [word, form] : {std::pair{"round", Form::Round},
                              {"cut", Form::Cut},
                              {"cut2", Form::TwoCuts},
                              {"rays", Form::Rays},
                              {"bands", Form::Bands},
                              {"ring", Form::Ring}})
        if (in.number(word, s.corner)) s.form = form;
    if (in.has("light")) s.form = Form::Light;
    if (in.has("corners")) s.form = Form::Corners;
    glm::vec2 reach{0};
    if (in.pair("ticks", reach)) s.form = Form::Ticks;
    // Fills `from` alone: hole=200 gives from 200, to 0.
    if (in.number("hole", reach.x)) s.form = Form::Hole;
    s.from = reach.x, s.to = reach.y;
    // Shares `corner` with the forms above, so ring=6 width=9 ends with 9.
    in.number("width", s.corner);
    in.number("arc", s.arc);
    in.number("soft", s.soft);
    // Sets both ends; `top` and `bottom` come after it so that they can still change one of them.
    if (in.color("color", s.top)) s.bottom = s.top;
    in.color("top", s.top);
    in.color("bottom", s.bottom);
    in.number("edge", s.edge);
    in.color("line", s.line);
    in.number("shadow", s.shadow);
    in.color("glow", s.glow);
    in.color("stripes", s.stripes);
    in.number("knob", s.knob);
    return s;
}

}

// Off goes before down, down before on, on before over. A state without a variant falls through to
// the next: a pressed widget with no down look can still show its over look.
const Style& StyleSet::in(WidgetState state) const {
    if (state.off && off) return *off;
    if (state.down && down) return *down;
    if (state.on && on) return *on;
    if (state.over && over) return *over;
    return plain;
}

void StyleSheet::add(const std::vector<core::Outline>& nodes, std::string_view file,
                     core::Problems& problems) {
    for (auto& node : nodes)
        if (node.name == "style" && !node.object) addOne(node, file, problems);
    linkVariants();
}

void StyleSheet::addOne(const core::Outline& node, std::string_view file, core::Problems& problems) {
    if (node.fields.empty() || node.fields[0].quoted || node.fields[0].value != "true")
        return problems.add(file, node.line, "a style begins with its name");
    core::Outline rest = node;
    std::string name = node.fields[0].key;
    rest.name = "style " + name;
    rest.fields.erase(rest.fields.begin());
    FieldReader in(rest, file, problems);
    Style style = readStyle(in);
    in.finish();

    // The first style of a name stays, and another is reported and dropped. A new entry is null
    // just until the lines below fill it.
    auto& set = sets_[name];
    if (set) return problems.add(file, node.line, "there is a style " + name + " already");
    set = std::make_unique<StyleSet>();
    set->plain = style;
}

void StyleSheet::linkVariants() {
    constexpr std::pair<std::string_view, const Style * StyleSet::*> States[] = {{"-over", &StyleSet::over},
                                                                                 {"-down", &StyleSet::down},
                                                                                 {"-on", &StyleSet::on},
                                                                                 {"-off", &StyleSet::off}};
    // Goes over the whole sheet after each `add`; setting a link again does no harm. "button-over"
    // less its 5 letters finds "button"; without such a base it stays a plain style.
    for (auto& [name, set] : sets_)
        for (auto [ending, variant] : States)
            if (name.ends_with(ending))
                if (auto base = sets_.find(name.substr(0, name.size() - ending.size())); base != sets_.end())
                    (*base->second).*variant = &set->plain;
}

const StyleSet* StyleSheet::find(std::string_view name) const {
    auto found = sets_.find(std::string(name));
    return found == sets_.end() ? nullptr : found->second.get();
}

}
