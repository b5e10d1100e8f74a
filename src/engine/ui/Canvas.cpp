/*
 * Decides where a canvas lies and how large it is in layout units. While active it stands in the
 * Ui's list, and its rectangle may fill the screen. fillScreen centres and scales the object, on
 * the screen itself or in the view of a camera, and returns the layout size; placeOnScreen gives
 * the transform from layout to screen.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasPass.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Ui.h"
#include "engine/view/Camera.h"

namespace engine {

REGISTER_COMPONENT(Canvas);

void Canvas::setSortingOrder(int order) {
    sortingOrder_ = order;
    hasOwnOrder_ = true;
}

Canvas& Canvas::topmost() {
    Canvas* top = this;
    // Climbs to the root and overwrites on the way, so the outermost canvas wins, not the nearest.
    for (auto* o = object()->parent(); o; o = o->parent())
        if (auto above = o->get<Canvas>()) top = above.get();
    return *top;
}

Vec2 Canvas::size() const {
    auto* rectangle = Rectangle::of(*object());
    return rectangle ? rectangle->size() : Vec2(0);
}

Ref<Camera> Canvas::camera() const {
    // An overlay has no camera even if camera_ is set; other modes fall back to the main one.
    return mode_ == CanvasMode::Overlay ? nullptr : camera_ ? camera_ : Camera::main();
}

Vec2 Canvas::fillScreen() {
    Ui* ui = Ui::current();
    if (!ui || object()->isTemplate()) return Reference;
    SceneObject& o = *object();
    float scale = ui->scale();
    Vec2 size = ui->screen() / scale;
    if (auto camera = this->camera()) {
        Vec3 low = camera->fromView({.5f, 0, distance_}), high = camera->fromView({.5f, 1, distance_});
        o.setPosition((low + high) / 2.f);
        o.setRotation(camera->object()->rotation());
        // Makes the layout height span the view at that distance: 10 units of world for a layout
        // height of 1000 give a scale of .01.
        o.setLocalScale(Vec3(distance(low, high) / size.y));
    } else {
        o.setPosition(Vec3(ui->screen() / 2.f, 0));
        o.setLocalScale(Vec3(scale));
    }
    return size;
}

Placement Canvas::placeOnScreen() const {
    if (mode_ == CanvasMode::Camera) {
        Ui& ui = *Ui::current();
        // Ignores where the object stands in the world: the layout is scaled about the middle of
        // the screen.
        return Placement::moved(ui.screen() / 2.f) * Placement::scaled(Vec2(ui.scale()));
    }
    SceneObject& o = *object();
    Vec3 at = o.position(), scale = o.scale();
    return {Vec2(o.rotation() * Vec3(scale.x, 0, 0)), Vec2(o.rotation() * Vec3(0, scale.y, 0)), Vec2(at)};
}

void Canvas::onActivated() {
    Ui* ui = Ui::current();
    if (!ui) return;
    ui->canvases_.push_back(this);
    auto rectangle = object()->getOrAdd<Rectangle>();
    rectangle->mayFillScreen_ = true;
    rectangle->parentChanged();
}

void Canvas::onDeactivated() {
    if (Ui* ui = Ui::current()) std::erase(ui->canvases_, this);
}

void Canvas::onCanvasPass(CanvasPass& pass) {
    // A canvas with an order of its own is skipped in passes that are not for it.
    if (!isRunning() || (hasOwnOrder_ && !pass.isFor(*this))) pass.skip();
}

}
