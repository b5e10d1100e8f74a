#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasPass.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Ui.h"

namespace engine {

REGISTER_COMPONENT(Canvas);

void Canvas::setSortingOrder(int order) {
    sortingOrder_ = order;
    hasOwnOrder_ = true;
}

Canvas& Canvas::topmost() {
    Canvas* top = this;
    for (auto* o = object()->parent(); o; o = o->parent())
        if (auto above = o->get<Canvas>()) top = above.get();
    return *top;
}

Vec2 Canvas::size() const {
    auto* rectangle = Rectangle::of(*object());
    return rectangle ? rectangle->size() : Vec2(0);
}

Vec2 Canvas::fillScreen() {
    Ui* ui = Ui::current();
    if (!ui || object()->isTemplate()) return Reference;
    float scale = ui->scale();
    object()->setPosition(Vec3(ui->screen() / 2.f, 0));
    object()->setLocalScale(Vec3(scale));
    return ui->screen() / scale;
}

Placement Canvas::placeOnScreen() const {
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
    if (!isRunning() || (hasOwnOrder_ && !pass.isFor(*this))) pass.skip();
}

}
