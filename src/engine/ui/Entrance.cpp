/*
 * Fades an object in after it is activated, while it grows or slides into place; once the time is
 * over, the pass is left as it was.
 */
#include "engine/ui/Entrance.h"
#include "engine/motion/Ease.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasPass.h"
#include "engine/ui/Rectangle.h"

namespace engine {

REGISTER_COMPONENT(Entrance);

void Entrance::onActivated() { shownAt_ = world().realTime(); }

void Entrance::onCanvasPass(CanvasPass& pass) {
    // Below 0 during the delay, which the clamp turns into an opacity of 0.
    float part = float(world().realTime() - shownAt_ - delay_) / std::max(seconds_, .001f);
    auto* rectangle = Rectangle::of(*object());
    if (part >= 1 || !isRunning() || !rectangle) return;
    part = clamp01(part);
    pass.state.opacity *= part;
    auto& place = pass.state.place;
    if (way_ == EntranceWay::Grow) {
        Vec2 middle = rectangle->area().middle();
        float size = .94f + .06f * eased(Ease::OutBack, part);
        place = place * Placement::moved(middle) * Placement::scaled(Vec2(size)) * Placement::moved(-middle);
        return;
    }
    // Indexed by the value of way_, so the order must match EntranceWay. Halfway through, a
    // quarter of the distance is left.
    static constexpr Vec2 from[] = {{0, 0}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}, {0, 0}};
    place = place * Placement::moved(from[int(way_)] * distance_ * (1 - eased(Ease::OutQuadratic, part)));
}

}
