#pragma once

#include "battle/enemies/shared/AirPlaneEffectBase.h"
#include "battle/enemies/shared/VehicleMoveBase.h"

namespace game {

// An emplacement: a gun that fires from one place. Without a gun or a rocket it is a mere target.
class Battery : public VehicleMoveBase {
    COMPONENT(Battery, VehicleMoveBase);
    FIELD(turrets, List<Ref<SceneObject>>);     // they follow the player
    OPTIONAL_FIELD(signal, Ref<SceneObject>);   // shown before each attack
    OPTIONAL_FIELD(gunFire, Ref<SceneObject>);  // of its machine gun
    OPTIONAL_FIELD(rocket, Ref<SceneObject>);   // pooled
    FIELD(tubes, List<Ref<SceneObject>>);       // a rocket from each
    FIELD_WITH(pause, 4, float);                // seconds between attacks

public:
    void OnDead(bool byGun) override;

protected:
    void InitVehical() override;

private:
    void Aim();
    Routine Attack();
};

class BatteryEffect : public AirPlaneEffectBase {
    COMPONENT(BatteryEffect, AirPlaneEffectBase);
    FIELD(battery, Ref<Battery>);

protected:
    void botDieByGun() override { botDieByRocket(); }
    void botDieByRocket() override;
};

}
