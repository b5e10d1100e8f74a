/*
 * Draws falling paper, coins in flight and the ends of a ribbon directly with the painter, without
 * an object for each piece. Confetti and FlyingCoins note the real time when activated, and each
 * draw works out the pieces afresh from the time passed and their index. Activating them again
 * therefore restarts the show. The ribbon does not move and follows from its rectangle, length and
 * drop.
 */
#include "screens/rewards/Celebration.h"
#include "engine/draw/Painter.h"
#include "engine/motion/Ease.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"

namespace game {

REGISTER_COMPONENT(Confetti);
REGISTER_COMPONENT(FlyingCoins);
REGISTER_COMPONENT(RibbonEnds);

// ---- paper

void Confetti::onActivated() { shownAt_ = world().realTime(); }

// Each snip falls once. Where it is follows from its number and the time alone.
void Confetti::draw(Painter& painter, const Showing&) {
    static constexpr Color colors[]{{1, .82f, .42f},    {.95f, .55f, .2f},  {.56f, .77f, .85f},
                                    {.86f, .33f, .22f}, {.55f, .74f, .48f}, {.95f, .9f, .78f}};
    constexpr float Slowest = 140, Fastest = 330, LastStart = 4;  // units a second; seconds
    Area area = rectangle().area();
    float time = float(world().realTime() - shownAt_);
    for (int i = 0; i < count; ++i) {
        // Gives a repeatable fraction from 0 to 1 for a snip. The factor 7 keeps the five choices
        // of one snip apart from the next: snip 1 uses seeds 7 to 11, snip 2 uses 14 to 18.
        auto chance = [i](int which) {
            float noise = std::sin(float(i * 7 + which) * 12.9898f) * 43758.547f;
            return noise - std::floor(noise);
        };
        float falling = time - chance(0) * LastStart;
        float way = falling * std::lerp(Slowest, Fastest, chance(1)), swing = falling * 2 + float(i);
        // A snip starts 30 units above the area and is dropped 30 below it. At a height of 600
        // that is 660 units, at most 4.7 seconds of falling after a delay of up to 4.
        if (falling < 0 || way > area.h + 60) continue;
        Vec2 at{area.x + chance(2) * area.w + 26 * std::sin(swing), area.y + area.h + 30 - way};
        float turn = falling * (chance(3) * 4 - 2) + float(i), size = 7 + 6 * chance(4);
        Vec2 along = Vec2(std::cos(turn), std::sin(turn)) * size;
        // The width swings between a quarter and three quarters of the length, which looks like
        // tumbling.
        Vec2 across = Vec2(-along.y, along.x) * (.25f + .5f * std::abs(std::sin(falling * 3 + float(i))));
        Vec2 corners[]{at - along - across, at + along - across, at + along + across, at - along + across};
        Color color = colors[size_t(i) % std::size(colors)] * this->color();
        painter.polygon(corners, color, mix(color, {0, 0, 0, color.a}, .2f));
    }
}

// ---- into the wallet

void FlyingCoins::onActivated() { shownAt_ = world().realTime(); }

void FlyingCoins::draw(Painter& painter, const Showing& look) {
    constexpr float Between = 0.045f, Spread = 150, Larger = 1.7f;  // seconds; units; at the start
    if (!picture()) return;
    Area own = rectangle().area();
    Vec2 from = rectangle().fromScreen(Ui::current()->screen() / 2.f);
    for (int i = 0; i < count; ++i) {
        // Each coin's own progress from 0 to 1. With the default 9 coins the last starts after
        // 0.36 seconds and lands at 0.91; outside its flight a coin is not drawn.
        float part = (float(world().realTime() - shownAt_) - float(i) * Between) / seconds;
        if (part <= 0 || part >= 1) continue;
        // The flight gathers speed. Steps of 2.4 radians, about 137.5 degrees, scatter the
        // starting points around the circle.
        float way = eased(Ease::InQuadratic, part), turn = float(i) * 2.4f;
        Vec2 start = from + Vec2(std::cos(turn), std::sin(turn)) * Spread;
        Vec2 at = mix(start, own.middle(), way), size = Vec2(own.w, own.h) * std::lerp(Larger, 1.f, way);
        picture()->draw(
            painter,
            {{at.x - size.x / 2, at.y - size.y / 2, size.x, size.y}, color(), {}, nullptr, look.pixels});
    }
}

// ---- a ribbon

void RibbonEnds::draw(Painter& painter, const Showing&) {
    constexpr Color Light{.63f, .28f, .07f}, Dark{.4f, .16f, .04f}, Fold{.22f, .08f, .02f};
    Area board = rectangle().area();
    float top = board.y + board.h * .66f, bottom = board.y - drop, middle = (top + bottom) / 2;
    for (float side : {-1.f, 1.f}) {
        float edge = board.middle().x + side * board.w / 2;
        // With a length of 62 the end lies 62 beyond the board, the notch cuts 22.32 back, and the
        // inner edge reaches 43.4 behind the board. The sign of side mirrors it all.
        float end = edge + side * length, notch = end - side * length * .36f,
              inner = edge - side * length * .7f;
        // The notch makes the whole outline concave; split at the middle, each half is convex.
        Vec2 upper[]{{end, top}, {inner, top}, {inner, middle}, {notch, middle}};
        Vec2 lower[]{{notch, middle}, {inner, middle}, {inner, bottom}, {end, bottom}};
        Vec2 fold[]{{edge, board.y}, {inner, board.y}, {inner, bottom}};
        painter.polygon(upper, Light, mix(Light, Dark, .5f));
        painter.polygon(lower, mix(Light, Dark, .5f), Dark);
        painter.polygon(fold, Fold, Fold);
    }
}

}
