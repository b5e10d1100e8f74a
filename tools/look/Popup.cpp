/*
 * Composes a reward popup from back to front: the blurred and darkened screen, rays, a panel with
 * its title, three prizes and a button. Everything is placed in units from the centred box, so it
 * keeps its layout at any screen size.
 */
#include "tools/look/Look.h"

using namespace engine;

// A popup on a soft copy of whatever was drawn before.
void drawPopup(Look& look) {
    // Taken before the painter begins, so the popup is not in its own background.
    auto behind = look.finisher.softCopy(nullptr);
    auto& painter = look.painter;
    painter.begin(look.unit);
    Area all{0, 0, look.space.x, look.space.y};
    painter.picture(*behind, all, {.62f, .62f, .62f, 1});
    look.surface("corners", all);
    look.surface("rays", {all.w / 2 - 700, all.h / 2 - 600, 1400, 1200});
    Area box{all.w / 2 - 430, all.h / 2 - 260, 860, 520};
    look.surface("panel", box);
    look.write("BATTLE REWARD", {box.x, box.y + 420, box.w, 80}, "title", 54, "#fff0cf");
    struct Prize {
        const char *style, *model, *text;
    };
    // Three cards of 240 with gaps of 26 take 772, which leaves 44 on both sides of the 860 wide
    // box.
    float x = box.x + 44;
    for (auto& p : {Prize{"prize", "CashSmall", "24,000"},
                    {"prize-rare", "Medkit", "×5"},
                    {"prize-best", "GoldStacks", "500"}}) {
        look.surface(p.style, {x, box.y + 140, 240, 260});
        auto model = look.models.find(p.model);
        // A missing model leaves its card with the text alone.
        if (model)
            painter.picture(*look.portraits.of(*model, glm::ivec2(glm::vec2(200, 170) * look.unit),
                                               {.turn = {24, 14, 0}}),
                            {x + 20, box.y + 205, 200, 170});
        look.write(p.text, {x, box.y + 150, 240, 50}, "title", 38, "#ffe7b0");
        x += 266;
    }
    look.surface("attack", {box.x + 230, box.y + 28, 400, 92});
    look.write("<icon=check> CLAIM", {box.x + 230, box.y + 28, 400, 92}, "title", 46, "#fff6e0");
    painter.end();
}
