/*
 * Draws one fixed page of samples, with names or uses written beside many of them. drawStyles
 * opens the painter, lays the board over the whole space and then runs the sections of Sheet in
 * turn. Each section sets its own coordinates and hands none on, so a section that grows can run
 * into its neighbour. They share the Look and its painter, so a fade or placement set for one
 * sample has to be put back before the next.
 */
#include "tools/look/Look.h"

// All styles on one sheet: type, colours, bars, marks, buttons with their states, surfaces, aiming.
using namespace engine;

namespace {

// The first number places text across its area, 0 at the left edge and .5 in the centre; the
// second centres it in height.
constexpr glm::vec2 Left{0, .5f}, Middle{.5f, .5f};

struct Sheet {
    // Held by reference, so the Look must outlive the Sheet. Its space.y turns a distance from the
    // top into one from the bottom: in a space 1080 high, a box 40 high at y 24 starts at 1080 -
    // 24 - 40 = 1016.
    Look& look;
    // From the top left corner.
    Area at(float x, float y, float w, float h) const { return {x, look.space.y - y - h, w, h}; }
    void title(std::string_view text, float x, float y) {
        look.write(text, at(x, y, 700, 40), "title", 28, "#ffdf92", Left);
    }
    void type();
    void colours();
    void bars();
    void marks();
    void buttons();
    void surfaces();
    void aiming();
};

void Sheet::type() {
    title("TYPE", 40, 24);
    struct Row {
        const char *text, *font;
        float size, y;
    };
    // The first entry names its type, and the bare braces after it take that type. A box is 1.25
    // times as high as its text, so size 84 gets 105.
    for (auto& r : {Row{"Title 84  gift, win", "title", 84, 66},
                    {"Title 50  screen, popup", "title", 50, 174},
                    {"Title 34  panel, card", "title", 34, 241},
                    {"Bold 28  button, amount", "bold", 28, 288},
                    {"Bold 24  tab, list row", "bold", 24, 328},
                    {"Normal 22  explanation", "normal", 22, 363},
                    {"مرحبا بالقائد IronMagpie · Đại úy Nguyễn", "normal", 24, 398}})
        look.write(r.text, at(40, r.y, 760, r.size * 1.25f), r.font, r.size,
                   r.size > 23 ? "#fff6e0" : "#b9b49f", Left);
}

void Sheet::colours() {
    title("COLOUR BY MEANING", 40, 470);
    float x = 40;
    for (auto [style, name] : {std::pair{"go", "ACT"},
                               {"gold", "GOLD PRICE"},
                               {"cash", "CASH PRICE"},
                               {"tab-on", "CHOSEN"},
                               {"well-gain", "GAIN, DONE"},
                               {"ribbon", "ATTENTION"},
                               {"node-side", "SIDE PATH"}}) {
        look.surface(style, at(x, 512, 98, 60));
        // The caption is 10 wider than its swatch and starts 5 further left, so both have the same
        // centre.
        look.write(name, at(x - 5, 578, 108, 28), "bold", 20, "#cfc7ac", Middle, 0);
        x += 110;
    }
}

void Sheet::bars() {
    title("BARS AND LEVELS", 40, 632);
    // Draws the empty bar and then its fill over the same area, cut to the given part from 0 to 1.
    // A style used here needs a partner whose name ends in "-fill".
    auto bar = [&](std::string name, float y, float part) {
        look.surface(name, at(40, y, 338, 12));
        look.surface(name + "-fill", at(40, y, 338, 12), {}, {Fill::Way::Right, part});
    };
    bar("track", 684, .6f);
    look.write("track: where it stands", at(400, 674, 400, 30), "normal", 22, "#b9b49f", Left);
    // The longer bar has to come first: now is drawn over it in the same place, and the fills
    // differ by .2 of 338, about 68.
    bar("next", 724, .8f);
    bar("now", 724, .6f);
    look.write("next under now: what an upgrade adds", at(400, 714, 400, 30), "normal", 22, "#b9b49f", Left);
    float x = 40;
    // Five pips of 62 in steps of 69 end at 40 + 4 * 69 + 62 = 378, level with the right end of
    // the bars above.
    for (auto* pip : {"pip-on", "pip-on", "pip-on", "pip-next", "pip"})
        look.surface(pip, at(x, 762, 62, 20)), x += 69;
    look.write("pips: levels, mint is the next one", at(400, 757, 400, 30), "normal", 22, "#b9b49f", Left);
}

void Sheet::marks() {
    title("MARKS", 40, 822);
    struct Mark {
        const char* name;
        float size;
    };
    float x = 90;
    // Here x is the centre of a mark, not its left edge, so marks of different sizes line up on
    // one axis at 930.
    for (auto& m : {Mark{"badge", 30},
                    {"tick", 76},
                    {"node-done", 74},
                    {"node-now", 90},
                    {"node-lock", 74},
                    {"node-boss", 100},
                    {"online", 18}}) {
        look.surface(m.name, at(x - m.size / 2, 930 - m.size / 2, m.size, m.size));
        look.write(m.name, at(x - 55, 990, 110, 28), "bold", 20, "#cfc7ac", Middle, 0);
        x += 110;
    }
}

void Sheet::buttons() {
    title("BUTTONS: REST, OVER, DOWN, OFF", 860, 24);
    struct Row {
        const char *style, *text, *color, *use;
        float height;
    };
    float y = 70;
    for (auto& r : {Row{"attack", "PLAY", "#fff6e0", "attack: once a screen", 80},
                    {"go", "CLAIM", "#fff6e0", "go: claim, send, real money", 66},
                    {"gold", "2,400", "#2a1a04", "gold: pays gold", 66},
                    {"cash", "24,000", "#0f2008", "cash: pays cash", 66},
                    {"button", "VIEW", "#f2ead2", "button: everything else", 66},
                    {"tab", "SCOPE", "#f2ead2", "tab: one of several", 66}}) {
        float x = 860;
        // The columns are rest, over, down and off. A style that begins with "t", here just the
        // tab, is also on while down.
        for (WidgetState state :
             {WidgetState{}, {.over = true}, {.down = true, .on = r.style[0] == 't'}, {.off = true}}) {
            Area area = at(x, y, 170, r.height);
            look.surface(r.style, area, state);
            // Set after the surface, so it dims just the text of the off button; the surface gets
            // the off state itself.
            look.painter.fade(state.off ? .45f : 1);
            bool big = r.height > 70;
            // The second character of the colour picks the font: light colours begin with f and
            // get the title font, the dark ones on gold and cash get bold.
            look.write(r.text, area, r.color[1] == 'f' ? "title" : "bold", big ? 40 : 30, r.color, Middle,
                       r.color[1] == 'f' ? 2.f : 0.f);
            look.painter.fade(1);
            x += 182;
        }
        look.write(r.use, at(1596, y, 300, r.height), "normal", 22, "#b9b49f", Left);
        y += r.height + 18;
    }
}

void Sheet::surfaces() {
    title("SURFACES", 860, 600);
    float x = 860, y = 644;
    for (auto* name : {"panel", "card", "card-best", "card-dim", "well", "prize", "prize-rare", "prize-best",
                       "chip", "field", "theirs", "mine"}) {
        look.surface(name, at(x, y, 240, 80));
        look.write(name, at(x, y + 84, 240, 28), "bold", 20, "#cfc7ac", Middle, 0);
        x += 258;
        // Columns start at 860, 1118, 1376 and 1634; the next would be 1892, so a row holds four
        // and twelve names fill three rows.
        if (x > 1800) x = 860, y += 126;
    }
}

void Sheet::aiming() {
    float x = 860;
    for (auto* name : {"cross", "hit", "aim-dot", "hurt", "rays", "light", "bands"}) {
        look.surface(name, at(x, 1022, 50, 50));
        x += 90;
    }
    look.surface("cover", at(x, 1022, 50, 50), {}, {Fill::Way::Clockwise, .3f});
    // These points go straight to the painter, not through at, so their y counts from the bottom.
    std::vector<glm::vec2> path{{x + 80, 20}, {x + 140, 50}, {x + 200, 15}, {x + 260, 40}};
    look.painter.line(path, 4, {1, .9f, .7f, .9f});
    look.painter.polygon(std::vector<glm::vec2>{{x + 300, 10}, {x + 330, 55}, {x + 360, 10}},
                         {1, .8f, .4f, 1}, {.7f, .3f, .1f, 1});
    // The button's area is centred on the origin, so it turns about its own middle before it is
    // moved into place.
    look.painter.place(Placement::moved({x + 450, 32}) * Placement::turned(12));
    look.surface("go", {-50, -20, 100, 40});
    look.write("TURNED", {-50, -20, 100, 40}, "title", 24, "#fff6e0");
    look.painter.place({});
}

}

void drawStyles(Look& look) {
    look.painter.begin(look.unit);
    // Comes first because everything after it is drawn on top.
    look.surface("board", {0, 0, look.space.x, look.space.y});
    Sheet sheet{look};
    sheet.type();
    sheet.colours();
    sheet.bars();
    sheet.marks();
    sheet.buttons();
    sheet.surfaces();
    sheet.aiming();
    look.painter.end();
    std::printf("styles: %d draw calls\n", look.painter.drawCalls());
}
