#pragma once
#include "config/model/Enumerations.h"
#include "engine/scene/Routine.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "widgets/AccessoryLevel.h"
#include <optional>

namespace game {

// The button of a slot, with its levels and a line to its place on the weapon.
class SlotMarker : public Component {
    COMPONENT(SlotMarker, Component);
    FIELD(slot, AccessoryType);
    FIELD(button, Ref<Button>);
    FIELD(levels, Ref<AccessoryLevel>);
    FIELD(line, Ref<Rectangle>);  // with its pivot at its left end
    FIELD(lockObj, Ref<SceneObject>);
    FIELD(hintObj, Ref<SceneObject>);  // its next level frees another slot
    FIELD(waitObj, Ref<SceneObject>);

public:
    void PointAt(Vec3 place);   // of the world, as widgets have it
    void SetPos(float height);  // 0: that of its template

private:
    std::optional<float> usualHeight_;
};

// On a weapon's model: the heights of markers that would lie on it, or far from it. 0 keeps the usual one.
class C_TPSAccessoryInfo : public Component {
    COMPONENT(C_TPSAccessoryInfo, Component);
    FIELD(Muzzle_Y, float);
    FIELD(Ammo_Y, float);
    FIELD(Body_Y, float);
    FIELD(Grip_Y, float);
    FIELD(Scope_Y, float);
    FIELD(Magazine_Y, float);
    FIELD(Thermal_Y, float);
    FIELD(Silencer_Y, float);
    FIELD(Rocket_Y, float);
    FIELD(Poison_Y, float);
    FIELD(Fire_Y, float);
    FIELD(Full_Y, float);

public:
    float GetPosY(AccessoryType slot) const;
};

// Celebrates an upgrade, and tells when the effect has had its time.
Routine Celebrate(Ref<SceneObject> effect, Ref<SoundClip> sound, Action<void()> over);

}
