#pragma once
#include "engine/draw/Color.h"
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace core {
struct Outline;
class Problems;
}

namespace engine {

// How a widget's surface looks. Lengths are units of the design (1920 × 1080).
struct Style {
    enum class Form : uint8_t {
        Round,    // corners of radius `corner`; 0: a plain rectangle
        Cut,      // four cut corners
        TwoCuts,  // top left and bottom right corner cut
        Light,    // soft light from the middle
        Rays,     // rays from the middle, `corner` of them
        Bands,    // slanting bands, `corner` wide
        Corners,  // dark corners of a screen
        Ring,     // a ring `corner` wide, or a piece of it
        Ticks,    // four marks around the middle: cross hairs
        Hole      // all but a round hole: a scope
    };
    Form form = Form::Round;
    float corner = 0;
    Color top{0, 0, 0, 0}, bottom{0, 0, 0, 0};
    float edge = 0;  // width of the line around it
    Color line;
    float shadow = 0;           // how far its shadow reaches
    Color glow{0, 0, 0, 0};     // light around it
    Color stripes{0, 0, 0, 0};  // slanting stripes upon it
    float knob = 0;             // size of the knob that a switch or slider with this style has
    float from = 0, to = 0;     // ticks: distance from the middle; hole: radius in `from`
    float arc = 360;            // ring: degrees that are drawn, half to each side of the top
    float soft = 0;             // ring: how much its ends fade, 0 to 1
};

struct WidgetState {
    bool over = false, down = false, on = false, off = false;
};

// A style with the variants that content gives for its states: button, button-over, button-down...
struct StyleSet {
    Style plain;
    const Style *over = nullptr, *down = nullptr, *on = nullptr, *off = nullptr;

    const Style& in(WidgetState) const;
    // Below 1 for a widget that is switched off without a look of its own for that.
    float opacityIn(WidgetState state) const { return state.off && !off ? .45f : 1; }
};

// All styles, read from lines such as
//     style button       cut2=12 top=#3a4340f2 bottom=#232a28f2 edge=1.5 line=#b9a97c88 shadow=12
//     style button-over  cut2=12 top=#55604f bottom=#333c33
// A later one of the same name replaces an earlier one.
class StyleSheet {
public:
    // Takes the `style` lines among the nodes; others are somebody else's.
    void add(const std::vector<core::Outline>& nodes, std::string_view file, core::Problems& problems);
    // Null if there is none. Stays where it is as long as the sheet.
    const StyleSet* find(std::string_view name) const;

private:
    void addOne(const core::Outline& node, std::string_view file, core::Problems& problems);
    void linkVariants();
    std::unordered_map<std::string, std::unique_ptr<StyleSet>> sets_;
};

}
