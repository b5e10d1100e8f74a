#pragma once
#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/StepList.h"
#include "framework/scene/Layers.h"
#include "game.h"

namespace engine {
class SoundClip;
class SoundSource;
}

namespace game {

class BotNetwork;

ENUM(RocketKind, int32_t, Rocket = 0, Bomb = 1, BombNapalm = 2, RocketCheckDis = 3, MiniRocket = 4,
     SnakeRoket = 5, DropRocket = 6, CurveRocket = 7);

// A rocket or bomb of an enemy. Its firer takes it from the pool, sets it up and places it, all in one frame;
// from the end of that frame on it flies by itself, explodes, and goes back. One that has a hub of its own is
// a unit, and can be shot down.
class RocketMove : public Component {
    COMPONENT(RocketMove, Component);
    using ObjectType = RocketKind;
    OPTIONAL_FIELD(myBotNet, Ref<BotNetwork>);
    OPTIONAL_FIELD(rocketBody, Ref<SceneObject>);
    FIELD(kind, ObjectType);                  // the flight rule; a set-up replaces it
    FIELD_WITH(timeStartChase, 0.3f, float);  // seconds before it turns and tests for hits
    FIELD_WITH(moveSpeed, 60, float);         // metres a second
    FIELD_WITH(autoExplosionTime, 3, float);  // seconds of life
    FIELD_WITH(rotaSpeed, 70, float);         // degrees a second
    FIELD_WITH(maxotaSpeed, 70, float);       // a mini rocket draws its own up to this
    FIELD(increaseRotaSpeedByTime, bool);
    FIELD_WITH(increaseRotaSpeedValue, 3, float);  // degrees a second, each second
    OPTIONAL_FIELD(explosionObj, Ref<SceneObject>);
    FIELD_WITH(hitLayer, 1 << Layers::Default | 1 << Layers::LocalPlayer, int);
    FIELD_WITH(isFollowRocket, true, bool);
    FIELD(snakeMoveRocket, List<Curve>);  // two: degrees over seconds
    FIELD_WITH(snakeMoveTime, 2, float);  // seconds in which the wiggle dies out
    FIELD_WITH(dropSpeed, 5, float);

public:
    Ref<SceneObject> target;
    Ref<BotNetwork> bot;  // who fired it

    // A timeAutoExplosion of -1 keeps the lifetime.
    void SetupRocket(const Ref<SceneObject>& target, const Ref<BotNetwork>& botNetwork, bool isPlayerShootIP,
                     bool followRocket, int rocketType, float moveSpeedInput, bool isOutRadiousDamage,
                     float timeAutoExplosion, float mutipleDamage);
    void SetupRocket(const Ref<SceneObject>& target, const Ref<BotNetwork>& botNetwork, float rotaSpeedInput,
                     bool isPlayerShootIP, bool followRocket, int rocketType, float moveSpeedInput,
                     bool isOutRadiousDamage, float timeAutoExplosion, float mutipleDamage);
    // Sets up a rocket that no unit has fired. For RocketCheckDis place it first: the fuse is measured from
    // there.
    void SetupRocket(const Ref<SceneObject>& target, int damage, int radious, bool isPlayerShootIP,
                     int ShootterID, bool followRocket, int rocketType, float moveSpeedInput,
                     bool isOutRadiousDamage, float timeAutoExplosion, float mutipleDamage);
    static int GetRocketType(int rocketType);  // 0 for one that is none
    void SetAddPosTarget(Vec3 offset) { aimOffset_ = offset; }
    void SetListPos(const List<Vec3>& points) { listPos_ = points; }  // of the curve; at least three
    bool IsFlying() const { return flight_; }

    void Explosion();
    void PushToPool();
    void OnDead(bool dead);

    void onActivated() override;
    void onFirstFrame() override;
    void onFrame() override;
    void onDeactivated() override;

private:
    Routine SetStartMove();
    Routine Init();
    void GetRocketMoveAction();
    void PlanCurve();

    bool IsHoming() const { return isFollowRocket || explosionTime_ == 0; }
    bool Survives();  // its lifetime or fuse; false also when it has nothing to fly at
    bool IsChasing() const { return IsHoming() && countTime_ > timeStartChase; }
    void Turn(Vec3 point);
    void MoveForward();
    bool ExplodesOnContact(float from, float to);
    bool ReachesAimPoint(float reach);

    void RocketMoveType();
    void BombMoveType();
    void BombNapalmType();
    void MiniRocketMoveType();
    void SnakeRocketMove();
    void StartDrop();
    void StartLanch();
    void CurveRocketMoveType();

    void (RocketMove::*flight_)() = nullptr;
    float countTime_ = 0, explosionTime_ = 0, extraTurn_ = 0;
    bool isPlayerShoot_ = true, isOutRadiousDamage_ = false;
    int shooterID_ = 1, damage_ = 0, radius_ = 0;
    float multiplier_ = 1;
    Vec3 aimOffset_{0};
    List<Vec3> listPos_;
    float curveSeconds_ = 0;
    float drop_ = 0, launch_ = 0;
    Vec3 wigglePhase_{0};
    float wiggle_ = 1;

public:
    // ---- not used by the game
    void SetAutoExplosion(float seconds) { autoExplosionTime = seconds; }
};

// The base of other rockets that are units of their own.
class HpRocketBase : public Component {
    COMPONENT(HpRocketBase, Component);
    FIELD(botNet, Ref<BotNetwork>);
    OPTIONAL_FIELD(explosionObj, Ref<SceneObject>);
    OPTIONAL_FIELD(audioSource, Ref<SoundSource>);
    FIELD(sourceSound, List<Ref<SoundClip>>);

public:
    StepList rocketAction;

    void onActivated() override;
    void onFrame() override { rocketAction.run(); }
    void onDeactivated() override;
    virtual void Explosion() {}
    virtual void OnDead(bool isDead);
};

}
