#pragma once
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"
#include "battle/enemies/shared/Attacks.h"

namespace game {

class Rider;

// An aircraft with what helicopters have in common: a nose gun, rocket pods, a body that sways when it
// hovers, and a way of whirling down. A kind uses those of them that it needs.
class HelicopterMoveBase : public AirPlaneMoveBase {
    COMPONENT(HelicopterMoveBase, AirPlaneMoveBase);
    OPTIONAL_FIELD(muzzle, Ref<SceneObject>);     // the flash of its nose gun
    OPTIONAL_FIELD(runSignal, Ref<SceneObject>);  // shown while it comes at the player
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);
    OPTIONAL_FIELD(rocketSource, Ref<SceneObject>);
    FIELD(rocketStartPos, List<Ref<SceneObject>>);
    FIELD_WITH(numberRockerFireOnceTime, 2, int);
    FIELD_WITH(RockerFireRate, 0.5f, float);  // seconds between them
    OPTIONAL_FIELD(floatBody, Ref<BellUHFloatBody>);

    // Over the seconds of its fall: metres a second, or metres up for each half metre forward.
    FIELD(dropSpeed, Curve);
    FIELD(dropSpeedOnTime, Curve);

public:
    void onActivated() override;
    void OnDead(bool byGun) override;

protected:
    // A run's lead is the seconds before its one hit, its tail those after it.
    Burst Gunfire(Ref<SceneObject> flash, float lead, float tail, float impactHeight = 0) const;
    Salvo StraightRockets() const;
    static void SetRiderFire(const Rider& rider, bool fires);  // if he lives, and is a DoorRider

    float DistanceLeft();                  // to the way point
    void StretchDestination(float times);  // away from the player
    void PitchBySpeed(float times, float speed,
                      float limit);  // nose down by the speed that it has yet to gain
    void LevelOut();                 // its pitch passes to its body

    void Dive() override;
    void Whirl(float pitch, float pitchSpeed);
};

}
