/*
 * Walks the objects below a canvas, parents before children, multiplying placements on the way and
 * handing what is shown to the virtual hooks of the pass. Components answer by changing the state
 * or calling show, clip or skip. visit puts the state back afterwards, so a change reaches an
 * object and those below it but not its siblings.
 */
#include "engine/ui/CanvasPass.h"
#include "engine/ui/Canvas.h"

namespace engine {

// The columns are where the object's x and y axes end up, then its offset; depth is dropped.
static Placement placementOf(const SceneObject& object) {
    Vec3 at = object.localPosition(), scale = object.localScale();
    Quat turn = object.localRotation();
    if (turn == NoRotation) return {{scale.x, 0}, {0, scale.y}, Vec2(at)};
    return {Vec2(turn * Vec3(scale.x, 0, 0)), Vec2(turn * Vec3(0, scale.y, 0)), Vec2(at)};
}

void CanvasPass::run(Canvas& canvas) {
    // While this is null, isFor accepts every canvas on the way down.
    canvas_ = nullptr;
    state = {};
    graphics_.clear();
    // What lies above a canvas with an order of its own still moves, fades and hides it.
    std::vector<SceneObject*> way;
    const Canvas& topmost = canvas.topmost();
    for (auto* o = canvas.object(); o != topmost.object()->parent(); o = o->parent()) way.push_back(o);
    state.place = topmost.placeOnScreen();
    // way[0] is the canvas's own object and is left to visitInside. A topmost canvas has no other
    // entry, so the loop does not run.
    for (size_t i = way.size(); i-- > 1;) {
        askComponents(*way[i]);
        if (skip_) return;
        graphics_.clear();
        state.place = state.place * placementOf(*way[i - 1]);
    }
    canvas_ = &canvas;
    visitInside(*canvas.object());
}

void CanvasPass::visit(SceneObject& object) {
    if (!object.isActive()) return;
    State outer = state;
    state.place = state.place * placementOf(object);
    visitInside(object);
    state = outer;
}

void CanvasPass::askComponents(SceneObject& object) {
    state.look = {};
    state.value = -1;
    skip_ = clips_ = false;
    for (auto& component : object.components())
        if (component && component->type().has(Hook::Canvas)) component->onCanvasPass(*this);
}

void CanvasPass::visitInside(SceneObject& object) {
    size_t first = graphics_.size();
    askComponents(object);
    // Kept in a local, since visiting the children overwrites clips_.
    bool clips = clips_;
    if (!skip_ && (!clips || beginClip(area_))) {
        for (size_t i = first; i < graphics_.size(); ++i) graphic(*graphics_[i]);
        for (auto& child : object.children())
            if (child) visit(*child);
        if (clips) endClip();
    }
    graphics_.resize(first);
}

}
