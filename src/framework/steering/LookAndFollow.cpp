/*
 * Each component reads the position of another object once a frame and writes its own object's
 * place or rotation, or that of a widget. The references set in the scene are mostly used without
 * a test, so they must be filled before the first frame.
 */
#include "framework/steering/LookAndFollow.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(SmoothDampAngle);
REGISTER_COMPONENT(LookAtOnPlaneTest);
REGISTER_COMPONENT(LootAtObj);
REGISTER_COMPONENT(LootAtTarget);
REGISTER_COMPONENT(FollowWorldObj);
REGISTER_COMPONENT(UI_FollowObj);
REGISTER_COMPONENT(AimCube);

Ref<SceneObject> LootAtTarget::Player;

void LootAtObj::onFrame() {
    if (lootAtTarget) object()->lookAt(lootAtTarget->position(), object()->up());
}

// ---- not used by the game

// A step of a spring that comes to rest without swinging over.
static float springToward(float from, float to, float& velocity, float smooth) {
    float seconds = world().frameTime();
    if (seconds <= 0) return from;
    // The short way round: from 350 to 10 is -20. With smooth 0.3, a frame of 0.02 s and no speed
    // yet, the result is about -9.84, the same heading as 350.16.
    float way = deltaAngle(to, from), rate = 2 / std::max(smooth, 0.0001f), x = rate * seconds;
    // Close to e to the power of -x, which keeps the step stable in long frames.
    float fade = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    float push = (velocity + rate * way) * seconds;
    velocity = (velocity - rate * push) * fade;
    return to + (way + push) * fade;
}

void SmoothDampAngle::onFrame() {
    // The heading is read back from the object's own rotation, as lookAt left it the frame before;
    // just the turning speed is stored.
    float yaw = springToward(object()->eulerAngles().y, target->eulerAngles().y, yVelocity_, smooth);
    object()->setPosition(target->position() + euler(0, yaw, 0) * Vec3(0, 0, -distance));
    object()->lookAt(target->position());
}

void LookAtOnPlaneTest::onFrame() {
    Vec3 p = glm::abs(target->toLocal(point->position()));
    isColliderContainsPoint = p.x < 0.3f && p.y < 2 && p.z < 0.3f;
}

void LootAtTarget::onFrame() {
    if (!looks_) return;
    // Looking starts a frame after a player is found; until then this tries again each frame.
    if (!target) {
        target = Player;
        return;
    }
    object()->lookAt(target->position());
    looks_ = lootAtType != LootAtType::LootAtOneTime;
}

void FollowWorldObj::onFrame() {
    Vec3 pixel = Camera::main()->toScreen(worldPos->position());
    rectTrans->object()->setPosition({pixel.x + offset.x, pixel.y + offset.y, 0});
}

void UI_FollowObj::onFrame() {
    Vec3 pixel = Camera::main()->toScreen(obj->position());
    // A depth of 0 or less is behind the camera, where the projected point would be misleading.
    if (pixel.z > 0) image->setAnchoredPosition(Rectangle::of(*ui_Canvas->object())->fromScreen(pixel));
}

void AimCube::onFrame() {
    // Points the Z axis at the target. The turns below are applied first, in the object's own
    // axes, and bring Y or X to where Z was.
    Quat ahead = lookRotation(target->position() - object()->position());
    if (follow == FollowType::Up) ahead = ahead * euler(90, 0, 0);
    if (follow == FollowType::Right) ahead = ahead * euler(0, -90, 0);
    object()->setRotation(ahead);
}

}
