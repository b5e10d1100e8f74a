/*
 * Places the markers of the slots and plays the effect of a celebration. GetPosY gives a height by
 * slot, 0 where there is none, and SetPos takes 0 to mean the usual height.
 */
#include "screens/arsenal/weapon/WeaponWidgets.h"
#include "services/SoundManager.h"

namespace game {

REGISTER_COMPONENT(SlotMarker);
REGISTER_COMPONENT(C_TPSAccessoryInfo);

float C_TPSAccessoryInfo::GetPosY(AccessoryType slot) const {
    const float bySlot[] = {0,         Muzzle_Y,   Ammo_Y,   Body_Y,   Grip_Y, Scope_Y, Magazine_Y,
                            Thermal_Y, Silencer_Y, Rocket_Y, Poison_Y, Fire_Y, 0,       Full_Y};
    return size_t(slot) < std::size(bySlot) ? bySlot[size_t(slot)] : 0;
}

void SlotMarker::SetPos(float height) {
    auto& place = *Rectangle::of(*object());
    // Read only once, before the first change overwrites it.
    if (!usualHeight_) usualHeight_ = place.anchoredPosition().y;
    place.setAnchoredPosition({place.anchoredPosition().x, height != 0 ? height : *usualHeight_});
}

void SlotMarker::PointAt(Vec3 place) {
    Vec2 goal = Vec2(object()->toLocal(place));
    Vec2 half = Rectangle::of(*object())->size() * 0.5f;
    // The line starts within the marker, at a fifth of the goal's x, and spans what is left.
    Vec2 start = glm::clamp(goal * Vec2(0.2f, 1), -half, half), way = goal - start;
    line->setAnchoredPosition(start);
    line->setSize({glm::length(way), 2.5f});
    line->object()->setLocalEulerAngles({0, 0, glm::degrees(std::atan2(way.y, way.x))});
}

Routine Celebrate(Ref<SceneObject> effect, Ref<SoundClip> sound, Action<void()> over) {
    effect->setActive(true);
    SoundManager::PlaySound(sound, 1);
    co_await seconds(2);
    // The effect is still active here, since nothing above switches it off.
    over();
}

}
