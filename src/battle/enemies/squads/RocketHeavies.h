#pragma once
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/enemies/infantry/Riders.h"
#include "battle/enemies/shared/AirPlaneEffectBase.h"
#include "engine/motion/Curve.h"

namespace game {

class BotSounds;

// Beside the animator: passes on what the clips of a salvo call.
class SoldierHeavyAtorEvent : public Component {
    COMPONENT(SoldierHeavyAtorEvent, Component);

public:
    Action<void()> StartLaunchAction, LaunchRocketAction, LaunchDoneAction;

    void StartLaunch() { StartLaunchAction(); }
    void LaunchRocket() { LaunchRocketAction(); }
    void LaunchDone() { LaunchDoneAction(); }
};

// An armoured soldier who fires his machine gun as he walks, and from each stop a salvo out of the tubes on
// his back. The rockets are his cargo, and can be shot down; his clips say when each one leaves.
class SoldierHeavyMove : public HumanMoveBase {
    COMPONENT(SoldierHeavyMove, HumanMoveBase);
    FIELD(gunRota, Ref<SceneObject>);   // looks at the player
    FIELD(gunSwing, Ref<SceneObject>);  // below it; he hits only while it is within a degree of its rest
    FIELD(SwingGunX, Curve);            // degrees over the seconds of firing
    FIELD(SwingGunY, Curve);
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(aimSignal, Ref<SceneObject>);  // shown during a salvo
    FIELD(atorEvent, Ref<SoldierHeavyAtorEvent>);
    FIELD(rocketStartPos, List<Ref<SceneObject>>);
    OPTIONAL_FIELD(botSounds, Ref<BotSounds>);        // the second is the rocket's
    FIELD_WITH(attackDis, 50, float);                 // metres
    FIELD_WITH(rocketLanchDelayTime, 0.3f, float);    // seconds between two rockets
    FIELD_WITH(gunDamageDelay, 0.3f, float);          // and two hits
    FIELD_WITH(rocketLandRadious, Vec2(3, 5), Vec2);  // metres from the player

public:
    void OnDead(bool isDead) override;

    void onActivated() override;

protected:
    void OnOutParentDone() override { callLater({this, &Self::CheckDistanceToTarget}, 1); }
    void OnCalculatePathSuccess() override;
    void OnStopMove() override { StartLanchRocket(); }
    virtual void WalkOn();
    void StartLanchRocket();
    void RaiseTubes();
    void CountRockets();

    float peakShare = 0.5f;  // of the way, where a rocket's curve is pulled up

private:
    void CheckDistanceToTarget();
    void StartGun();
    void ShowMuzzle();
    void RotaToTarget();
    void GetMoveDir();
    Routine MakePlayerDamage();
    void FireRocket();
    void LaunchRocketDone();

    struct Life {
        bool isLaunching = false, isHitPending = false;
        float countTime = 0, blendMoveValue = 0;
        int rocketStartPosIndex = 0;
    } life_;
};

// The same man out of a wreck: he launches from behind the first shield that still stands, after a pause, and
// fires his gun only on his first way.
class RamboSDHFZMove : public SoldierHeavyMove {
    COMPONENT(RamboSDHFZMove, SoldierHeavyMove);

public:
    RamboSDHFZMove() { peakShare = 0.3f; }
    void SetMovePos(std::vector<Rider> shields) { FragmentShields_ = std::move(shields); }
    void SetBotMove(Ref<Vector3D> inputDestination = nullptr) override;

    void onActivated() override;

protected:
    void OnStopMove() override { startRoutine(TurnAndLaunch()); }
    void WalkOn() override { SetBotMove(); }

private:
    std::optional<Vec3> FindCover() const;
    Routine TurnAndLaunch();

    std::vector<Rider> FragmentShields_;
    bool takesCover_ = false;
};

// Lets status effects reach him; his death is his clips' business.
class SoldierHeavyEffect : public AirPlaneEffectBase {
    COMPONENT(SoldierHeavyEffect, AirPlaneEffectBase);

public:
    void CheckHp() override {}

protected:
    void botDieByGun() override {}
    void botDieByRocket() override {}
};

}
