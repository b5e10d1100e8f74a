/*
 * Instantiates a scene behind a menu picture and fits both that picture and the figure cut out of
 * the scene to the screen. The scene is made on first activation, then only switched on and off
 * until the component is destroyed. Activation records the camera's turn and place at rest, and
 * the later drift and approach start from these. The figure's image follows in the late frame.
 */
#include "widgets/offers/Backstage.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include "engine/view/Camera.h"
#include "engine/view/Shot.h"

namespace game {

REGISTER_COMPONENT(Backstage);
REGISTER_COMPONENT(StageFigure);
REGISTER_COMPONENT(MovesWithFigure);

void Backstage::onActivated() {
    if (!stage_ && scene) {
        stage_ = instantiate(scene);
        auto camera = stage_->getBelow<Camera>();
        // With a StillShot camera_ stays null, so onFrame leaves the camera alone; place_ is still
        // recorded, because StepCloser works for both kinds.
        if (camera && !camera->object()->get<StillShot>()) camera_ = Ref(camera->object());
        if (camera_) turn_ = camera_->localRotation();
        if (camera) place_ = camera->object()->localPosition();
    }
    if (stage_) stage_->setActive(true);
    cover();
}
void Backstage::onDeactivated() {
    if (stage_) stage_->setActive(false);
}
void Backstage::onDestroyed() {
    if (stage_) destroy(stage_);
}

void Backstage::onFrame() {
    cover();
    if (!camera_) return;
    constexpr float Widest = 0.45f;  // degrees
    double now = world().exactTime();
    Vec3 drift{float(std::sin(now * 0.31)) * Widest * 0.5f, float(std::sin(now * 0.23)) * Widest, 0};
    // Turns from the rest rotation, not from the current one, so the drift never adds up.
    camera_->setLocalRotation(turn_ * euler(drift));
}

void Backstage::StepCloser(bool closer) {
    constexpr float Metres = 0.5f, Seconds = 0.3f;
    auto camera = stage_ ? stage_->getBelow<Camera>() : nullptr;
    if (!camera) return;
    // A tween still running would go on writing the same position.
    Tween::cancelAll(*camera->object());
    Tween::localPosition(*camera->object(), place_ + Vec3(0, 0, closer ? Metres : 0), Seconds);
}

void Backstage::cover() {
    auto picture = object()->get<Image>()->picture();
    auto* rectangle = Rectangle::of(*object());
    auto* around = object()->parent() ? Rectangle::of(*object()->parent()) : nullptr;
    if (!picture || !around) return;
    Vec2 room{around->area().w, around->area().h}, size = picture->size();
    // The larger factor fills both sides: a 500x500 picture in a 1000x500 room becomes 1000x1000,
    // then shifts by -75.
    size *= std::max(room.x / size.x, room.y / size.y);
    rectangle->setSizeDelta(size);
    constexpr float Lower =
        0.15f;  // of what does not fit: more is cut off below than above the soldier's head
    rectangle->setAnchoredPosition({0, (room.y - size.y) * Lower});
}

void MovesWithFigure::onFrame() {
    auto camera = Camera::named("FigureCamera");
    bool moves = !camera || !camera->rests();
    // Makes up for skipped frames: after two at speed 0 the next runs at 3.
    object()->get<Animator>()->speed = moves ? 1 + missed_ : 0;
    missed_ = moves ? 0 : missed_ + 1;
}

void StageFigure::onLateFrame() {
    auto camera = Camera::named("FigureCamera");
    auto subject = camera ? camera->object()->get<CutOut>()->subject : nullptr;
    auto image = object()->get<Image>();
    image->setEnabled(subject && subject->isActive());
    if (!image->isEnabled()) return;
    auto& area = *Rectangle::of(*object());
    Vec2 whole = Rectangle::of(*object()->parent())->size(), size{whole.y * slimness, whole.y};
    float scale = Ui::current()->scale();
    Vec2 pixels = glm::max(glm::round(size * scale), Vec2(1));
    // Sets a new target only when there is none or the pixel size has changed.
    if (!camera->picture() || camera->size() != pixels)
        camera->drawInto(Camera::Target{.width = int(pixels.x), .height = int(pixels.y), .samples = 4});
    image->setPicture(camera->picture());
    float middle = camera->object()->parent()->get<Camera>()->toView(subject->position()).x;
    area.setSizeDelta(pixels / scale);
    // Rounded in screen pixels, then scaled back, so the image lies on whole pixels.
    area.setAnchoredPosition({std::round((middle - 0.5f) * whole.x * scale) / scale, 0});
}

}
