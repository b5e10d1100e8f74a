/*
 * Holds the helpers that panels share for visibility, names, delayed work and angles.
 */
#include "battle/hud/Panel.h"
#include "battle/session/CameraManager.h"
#include "framework/dispatch/TimeManager.h"
#include "text/Phrase.h"

namespace game {

void ShowGroup(const Ref<OpacityGroup>& group, bool shown) {
    if (!group) return;
    group->setOpacity(shown);
    group->setCatchesPointer(shown);
}

Text Translated(const Text& name) {
    // An empty name is not looked up, and an empty translation gives back the name itself.
    Text translated = name.isEmpty() ? name : translate(name);
    return translated.isEmpty() ? name : translated;
}

Component& SharedRunner() { return *TimeManager::Instance(); }

Routine AfterBulletCamera() {
    co_await until([] { return !CameraManager::IsShowing(); });
}

Routine After(float seconds, Action<void()> action) {
    co_await engine::seconds(seconds);
    action();
}

float Bearing(Vec3 forward, Vec3 way) {
    // Looking along +z at something along -x gives 180 - 90 = 90. The result is not wrapped, so it
    // can lie beyond 180 degrees either way.
    return glm::degrees(std::atan2(way.z, way.x) - std::atan2(forward.z, forward.x));
}

}
