#pragma once
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/enemies/shared/Troops.h"

namespace game {

// An armoured soldier who fires his machine gun as he walks, and from each stop a salvo out of the tubes on
// his back. The rockets are his cargo, and can be shot down.
class SoldierHeavyMove : public HumanMoveBase {
    COMPONENT(SoldierHeavyMove, HumanMoveBase);
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(aimSignal, Ref<SceneObject>);  // shown before a salvo
    FIELD(rocketStartPos, List<Ref<SceneObject>>);
    FIELD_WITH(attackDis, 50, float);                 // metres
    FIELD_WITH(rocketLanchDelayTime, 0.3f, float);    // seconds between two rockets
    FIELD_WITH(gunDamageDelay, 0.3f, float);          // and two hits
    FIELD_WITH(rocketLandRadious, Vec2(3, 5), Vec2);  // metres from the player

public:
    void OnDead(bool isDead) override;

    void onActivated() override;

protected:
    void OnOutParentDone() override { callLater({this, &Self::CheckDistanceToTarget}, 1); }
    void OnStopMove() override { startRoutine(LaunchRockets(0)); }
    void OnCalculatePathSuccess() override;
    virtual void LaunchRocketDone();
    Routine LaunchRockets(float pause);

    float peakShare = 0.5f;  // of the way, where a rocket's curve is pulled up

private:
    void CheckDistanceToTarget();
    void FireGun();
    void FireRocket(const Ref<BotSpawnConfig>& entry);

    bool isLaunching_ = false;
    float sinceHit_ = 0;
    int rocketStartPosIndex_ = 0;
};

// The same man out of a wreck: he launches from behind the first shield that still stands, and fires his gun
// only on his first way.
class RamboSDHFZMove : public SoldierHeavyMove {
    COMPONENT(RamboSDHFZMove, SoldierHeavyMove);

public:
    RamboSDHFZMove() { peakShare = 0.3f; }
    void SetMovePos(std::vector<Rider> shields) { FragmentShields_ = std::move(shields); }
    void SetBotMove(Ref<Vector3D> inputDestination = nullptr) override;

    void onActivated() override;

protected:
    void OnStopMove() override;
    void LaunchRocketDone() override { SetBotMove(); }

private:
    std::optional<Vec3> FindCover() const;

    std::vector<Rider> FragmentShields_;
};

}
