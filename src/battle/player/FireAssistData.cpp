/*
 * Helps to judge how near a target is to the crosshair in screen pixels.
 */
#include "battle/player/FireAssistData.h"
#include "engine/view/Camera.h"
#include "engine/view/Scenery.h"

namespace game {

bool FindAimCamera(Ref<Camera>& known) {
    // An inactive camera is kept when the search finds no other.
    if (!known || !known->object()->isActive())
        if (auto found = Camera::named("Anim")) known = found;
    return bool(known);
}

float FireAssistRadius(const Ref<Camera>& camera, float radius) {
    // At 960 wide, 100 becomes 50, or 100 through the scope.
    const float pixels = float(Scenery::get().screen.x) / 1920 * radius;
    return camera && camera->fieldOfView < 50 ? 2 * pixels : pixels;
}

float PixelsFromCrosshair(const Camera& camera, Vec3 point) {
    // View coordinates have their centre at 0.5.
    const Vec3 seen = camera.toView(point);
    return seen.z > 0 ? glm::length((Vec2(seen) - 0.5f) * camera.size()) : INFINITY;
}

}
