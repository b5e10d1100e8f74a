#pragma once
#include "battle/weapon/LocalWeapon.h"

namespace game {

// The rocket launcher, which fires beside the gun on a button of its own. Its rockets are the account's.
class LocalRPG : public LocalWeapon {
    COMPONENT(LocalRPG, LocalWeapon);

public:
    int backupAmmo = 0;  // rockets held back; they come into the reserve a magazine at a time

    bool ConditionFire() override;
    void OnTutorialFire2(bool isFire2) override { tutorialFire2_ = isFire2; }
    void RefillAmmo() override;
    int Reserve() const override { return ammo + backupAmmo; }

    void onActivated() override { Prepare(); }
    void onFrame() override;

protected:
    void OnStart() override;
    Routine SetFire() override;
    void HandleProjectile() override;
    void ThrowGrenade(const Ref<Grenade>& grenade) override;
    Routine SetReload() override;
    void InitAmmo() override;

    Action<void()> StopFireSound();  // for the explosion to call

private:
    bool TakeRockets(const Ammo& rockets);
    void ReleaseHeldBack();
    void ShowRocket(bool shown);
    Quat ViewRotation() const;

    bool tutorialFire2_ = false;
    int projectileFireCount_ = 1;  // left in the salvo
};

// The player's switch between guided and straight rockets.
class ChangePlayerRocketType : public Component {
    COMPONENT(ChangePlayerRocketType, Component);
    FIELD_WITH(isFollowRocket, true, bool);

public:
    static Ref<ChangePlayerRocketType> Instance();  // null in a scene without one
    static bool AreRocketsGuided();

    void onFrame() override;

    // ---- not used by the game
    bool GetFollowSetting() const { return isFollowRocket; }
};

// Shows on a rocket which booster the player has picked up for it.
class EffectOnRocket : public Component {
    COMPONENT(EffectOnRocket, Component);
    FIELD(EffectList, List<Ref<SceneObject>>);  // fire, frost, lightning

public:
    void SetOnEffect(int index);  // that one alone; -1: none
    void OnStartEffectExplosions(int) { SetOnEffect(0); }
    void OnStartEffectSlows(int) { SetOnEffect(1); }
    void OnStartEffectElectrics(int) { SetOnEffect(2); }
    void OnEndRocketBuster() { SetOnEffect(-1); }

    void onActivated() override;
    void onDeactivated() override;

private:
    Routine FindShooter();
    void Listen(bool on);

    Ref<PlayerShooter> playerShooter_;
};

// ---- not used by the game

// Clips call these two operations: between them no widget can be used.
class LockDuringEffect : public Component {
    COMPONENT(LockDuringEffect, Component);

public:
    void StartLocking() { Lock(true); }
    void StopLocking() { Lock(false); }

    void onDeactivated() override { StopLocking(); }  // its clip will not get to the end

private:
    void Lock(bool on);

    bool isLocking_ = false;
};

}
