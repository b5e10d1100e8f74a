#pragma once
#include "battle/enemies/infantry/HumanMoveBase.h"

// Soldiers who walk to a point of their house, turn to the player, attack, and walk on.
namespace game {

class BotSounds;

// What they share. Their animator has the number FrontBack, which is 0 while they stand, and the trigger
// Dead.
class StopAndFire : public HumanMoveBase {
    COMPONENT(StopAndFire, HumanMoveBase);
    FIELD_WITH(rotaSpeedOnAttack, 150, float);  // degrees a second

public:
    void OnDead(bool isDead) override;

protected:
    virtual Routine Attack() = 0;  // he faces the player
    virtual float TurnSpeed() const { return rotaSpeedOnAttack; }
    void OnCalculatePathSuccess() override;
    void OnStopMove() override;

private:
    Routine TurnAndAttack();

    RoutineHandle attack_;
};

// Where the bandit's two weapons are: in a hand, or on his back. Clips call the Change operations.
class BotBanditChangeParent : public Component {
    COMPONENT(BotBanditChangeParent, Component);
    FIELD(Gun, Ref<SceneObject>);
    FIELD(Bazoka, Ref<SceneObject>);
    // Empty objects on the right hand, the spine and the left hand; a weapon takes their parent and place.
    FIELD(GunBasePosR, Ref<SceneObject>);
    FIELD(GunBasePosS, Ref<SceneObject>);
    OPTIONAL_FIELD(GunBasePosL, Ref<SceneObject>);
    FIELD(BazokaBasePosR, Ref<SceneObject>);
    FIELD(BazokaBasePosS, Ref<SceneObject>);
    OPTIONAL_FIELD(BazokaBasePosL, Ref<SceneObject>);

public:
    void OnStartAttackGun();
    void OnStartAttackBazoka();

    // A clip that plays backwards takes each of these steps back.
    void ChangeGunToLeftHand() { Put(Gun, GunBasePosL, GunBasePosR); }
    void ChangeGunToRightHand() { Put(Gun, GunBasePosR, GunBasePosL); }
    void ChangeGunToSpine() { Put(Gun, GunBasePosS, GunBasePosL); }
    void ChangeBazokaToLeftHand() { Put(Bazoka, BazokaBasePosL, BazokaBasePosS); }
    void ChangeBazokaToRightHand() { Put(Bazoka, BazokaBasePosR, BazokaBasePosL); }
    void ChangeBazokaToRightHandSpine() { Put(Bazoka, BazokaBasePosS, nullptr); }

    void onActivated() override { OnStartAttackGun(); }

private:
    void Put(const Ref<SceneObject>& weapon, const Ref<SceneObject>& forwards,
             const Ref<SceneObject>& backwards);
};

// A burst of his rifle at one stop, a rocket at the next; he changes weapons on the way.
class BotBanditMove : public StopAndFire {
    COMPONENT(BotBanditMove, StopAndFire);
    OPTIONAL_FIELD(rocketSource, Ref<SceneObject>);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);
    FIELD(muzzleGun, Ref<SceneObject>);
    FIELD(muzzleBazoka, Ref<SceneObject>);
    OPTIONAL_FIELD(botBanditChangeWeaponParent, Ref<BotBanditChangeParent>);
    OPTIONAL_FIELD(botSounds, Ref<BotSounds>);  // the first is the rocket's
    FIELD_WITH(AttackTime, 1, float);           // seconds of a burst; it hits once in each 1.5

public:
    void OnDead(bool isDead) override;

    void onActivated() override;

protected:
    Routine Attack() override;
    void OnOutParentDone() override;
    void OnCalculatePathSuccess() override;
    void OnStopMove() override;

private:
    Routine GunAttackAction();
    Routine BazokaAttackAction();

    bool hasGunInHand_ = true;
    float changeEnds_ = 0;  // game time
};

// Holds a rifle on a moving point: the rifle and the head turn to it, and the hands stay on the rifle.
class BotIKControllerIK : public Component {
    COMPONENT(BotIKControllerIK, Component);
    FIELD_WITH(lookAtWeight, 1, float);
    FIELD(ator, Ref<Animator>);
    FIELD(LeftHand, Ref<SceneObject>);  // where the hands go, and the elbows point
    FIELD(LeftHandHint, Ref<SceneObject>);
    FIELD(RightHand, Ref<SceneObject>);
    FIELD(RightHandHint, Ref<SceneObject>);
    FIELD(LootAtPos, Ref<SceneObject>);
    FIELD(GunTrans, Ref<SceneObject>);

public:
    void SetLootAtWeight(float weight) { lookAtWeight = weight; }

    void onActivated() override;
    void onDeactivated() override;

private:
    void Reach(int layer);
};

// Sweeps his aim onto the player before each burst. His animator has the number MoveValue and the flag
// IsDead.
class BotIKMove : public StopAndFire {
    COMPONENT(BotIKMove, StopAndFire);
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);
    FIELD(LootAtObj, Ref<SceneObject>);         // the point that he aims at
    OPTIONAL_FIELD(aimBeam, Ref<SceneObject>);  // shown while it is on its way
    FIELD(GunRoot, Ref<SceneObject>);
    FIELD(RightHand, Ref<SceneObject>);  // keeps the rifle when he falls
    FIELD(controllerIK, Ref<BotIKControllerIK>);
    FIELD_WITH(AttackTime, 2, float);                    // seconds; the hit comes in their middle
    FIELD_WITH(movePos, Vec3(-0.5f, 0.8f, 1.5f), Vec3);  // where the point rests

public:
    void OnDead(bool isDead) override;

    void onActivated() override;

protected:
    Routine Attack() override;
    float TurnSpeed() const override { return 2 * rotaSpeed; }
    void OnCalculatePathSuccess() override;
};

// Rides a quad, and fires two rockets at each stop.
class RamboOnATVMove : public StopAndFire {
    COMPONENT(RamboOnATVMove, StopAndFire);
    OPTIONAL_FIELD(rocketSource, Ref<SceneObject>);
    FIELD(rocketLanchPos, Ref<SceneObject>);
    FIELD_WITH(fireDelay, 1.2f, float);  // seconds, and half a second more to aim

protected:
    Routine Attack() override;
};

}
