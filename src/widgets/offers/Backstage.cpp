#include "widgets/offers/Backstage.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/view/Camera.h"

namespace game {

REGISTER_COMPONENT(Backstage);

void Backstage::onActivated() {
    if (!stage_ && scene) {
        stage_ = instantiate(scene);
        if (auto camera = stage_->getBelow<Camera>()) camera_ = Ref(camera->object());
        if (camera_) turn_ = camera_->localRotation();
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
    camera_->setLocalRotation(turn_ * euler(drift));
}

void Backstage::cover() {
    auto picture = object()->get<Image>()->picture();
    auto* rectangle = Rectangle::of(*object());
    auto* around = object()->parent() ? Rectangle::of(*object()->parent()) : nullptr;
    if (!picture || !around) return;
    Vec2 room{around->area().w, around->area().h}, size = picture->size();
    size *= std::max(room.x / size.x, room.y / size.y);
    rectangle->setSizeDelta(size);
    constexpr float Lower =
        0.15f;  // of what does not fit: more is cut off below than above the soldier's head
    rectangle->setAnchoredPosition({0, (room.y - size.y) * Lower});
}

}
