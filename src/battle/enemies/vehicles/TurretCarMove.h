#pragma once
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/vehicles/CarMoveBase.h"

namespace game {

// A car that fights from its stops: it swings its turret to the player, lays the launcher or gun on it,
// attacks, and drives on while both go back. A kind says how it attacks.
class TurretCarMove : public CarMoveBase {
    COMPONENT(TurretCarMove, CarMoveBase);
    FIELD(rotaTurret, Ref<SceneObject>);
    OPTIONAL_FIELD(rotaRocketLanch, Ref<SceneObject>);  // on the turret; pitches
    OPTIONAL_FIELD(GunMuzzle, Ref<SceneObject>);        // the flash of its machine gun
    OPTIONAL_FIELD(aimSignal, Ref<SceneObject>);        // shown from when it aims until it drives on
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);  // pooled templates
    OPTIONAL_FIELD(rocketSource, Ref<SceneObject>);
    OPTIONAL_FIELD(rocketLanchsPos, List<Ref<SceneObject>>);     // launch points
    OPTIONAL_FIELD(ListWheelRotaX, List<Ref<SceneObject>>);      // further wheels that roll
    OPTIONAL_FIELD(ListWheelRotaYBack, List<Ref<SceneObject>>);  // and that steer, a little less
    FIELD_WITH(turretRotaSpeed, 30, float);                      // degrees a second
    FIELD_WITH(launcherPace, 0.3f, float);                       // of that speed
    FIELD_WITH(turretTolerance, 0.2f, float);                    // degrees
    FIELD_WITH(launcherTolerance, 0.2f, float);
    FIELD_WITH(launcherReturnTime, 0.5f, float);  // seconds
    // Seconds; the TurretAttribute of its record replaces them.
    FIELD_WITH(attackTime, 10, float);     // of a burst, or before a salvo
    FIELD_WITH(attackDelay, 0.5f, float);  // between two shots

public:
    void onCreated() override;
    void OnDead(bool byGun) override;
    void StopVehical() override;

protected:
    void InitVehical() override;
    void OnBotStoped() override;
    void RotaWheelY(Quat wanted) override;
    void SetWheelRota() override;

    void StartTurret();
    virtual Routine Aim();      // the turret first, then the launcher
    bool YawTurret(Vec3 mark);  // one frame's turn; true when it is there
    // The other way: both at once, the launcher up to an angle by a part of the way each frame.
    Routine AimWithLauncherAt(float angle, float step);
    float LauncherAngleToTarget() const;
    virtual Routine StartAttack() = 0;
    virtual void SetBotAffterAttack();
    virtual void ReturnTurret() { EaseTurretBack(2); }
    void ReturnLauncher();

    // ---- the ways back to the front
    void EaseTurretBack(float pace);  // by that part of the way in a second
    void TurnTurretBack(float seconds);
    void HastenTurretBack();  // by a part that grows

    // One heavy rocket after the other, straight, each with the blast of the unit itself.
    Salvo HeavyRockets(int count, float gap, int damageFactor = 1);
    Salvo::Blast OwnBlast() const;

    int HitsOfBurst() const { return int(std::ceil(attackTime / attackDelay)); }
    void FlashAt(const SceneObject& tube);
    bool IsAttacking() const { return life_->isAttacking; }

    bool stunEndsAttack = true;  // else only its aiming

private:
    Routine Fight();
    Routine Attack();
    void RotaTurretToForward();
    void Disarm();

    struct Life {
        bool isAttacking = false;
        float returnPace = 0;  // 0 while it hastens
        float rotaCountTime = 0;
    };
    PerLife<Life> life_{this};
    float ownTime_ = 0, ownDelay_ = 0;  // of its template
};

}
