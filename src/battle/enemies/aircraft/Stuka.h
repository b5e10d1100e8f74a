#pragma once
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"

namespace engine {
class TrailRenderer;
}

namespace game {

// Dives with its siren on, hard to hurt meanwhile, and lets a bomb go at the bottom. Far out it then drops
// the bombs of its cargo, which can be shot down. From the fourth dive on it also strafes, and shows off.
class Stuka_Move_Script : public AirPlaneMoveBase {
    COMPONENT(Stuka_Move_Script, AirPlaneMoveBase);
    FIELD(bodyPreform, Ref<SceneObject>);  // below rotaBody; does the rolls
    FIELD(muzzle, Ref<SceneObject>);
    FIELD(Siren, Ref<SceneObject>);
    FIELD(doorDropBombMain, Ref<SceneObject>);     // also the bomb that the player sees hanging there
    OPTIONAL_FIELD(bombSource, Ref<SceneObject>);  // pooled templates
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);
    FIELD_WITH(smokeTrails, List<Ref<TrailRenderer>>::empty(), List<Ref<TrailRenderer>>);
    FIELD_WITH(disStartGunAttack, 80, float);
    FIELD_WITH(rota720Time, 8, float);  // seconds
    FIELD_WITH(dropBombRateTime, 0.3f, float);
    FIELD_WITH(cargoBombSpeed, 30, float);  // metres a second

public:
    void onActivated() override;
    void OnDead(bool byGun) override;

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

private:
    enum class State { OnForwardTargetPos, ToTarget, OnBehindPos, OnBombAttackPos, OnBeginpos };
    static constexpr int PlainDives = 3;

    void StartDive();
    Routine FireGun();
    void DiveAtTarget();
    Routine DropBomb(bool firstOnly);
    void SetBodyScaleDamage(float scale);

    struct Life {
        State currentState = State::OnForwardTargetPos;
        int statecount = 0;  // dives flown
        float bodyScaleDamge = 1;
    };
    PerLife<Life> life_{this};
};

class Stuka_Effect_efffect : public AircraftEffect {
    COMPONENT(Stuka_Effect_efffect, AircraftEffect);
};

}
