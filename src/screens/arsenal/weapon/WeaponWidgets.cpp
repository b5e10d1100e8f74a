#include "screens/arsenal/weapon/WeaponWidgets.h"

namespace game {

REGISTER_COMPONENT(SlotMarker);

void SlotMarker::PointAt(Vec3 place) {
    Vec2 goal = Vec2(object()->toLocal(place));
    Vec2 half = Rectangle::of(*object())->size() * 0.5f;
    Vec2 start = glm::clamp(goal * Vec2(0.2f, 1), -half, half), way = goal - start;
    line->setAnchoredPosition(start);
    line->setSize({glm::length(way), 2.5f});
    line->object()->setLocalEulerAngles({0, 0, glm::degrees(std::atan2(way.y, way.x))});
}

}
