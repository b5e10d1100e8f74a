#include "battle/enemies/vehicles/TurretCarMove.h"
#include "battle/enemies/shared/TUtilities.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Turrets.h"
#include "config/rules/Find.h"
#include "engine/motion/Tween.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(TurretCarMove);
REGISTER_COMPONENT(UnstunnedCarEffect);

void TurretCarMove::InitVehical() {
    Base::InitVehical();
    if (auto turret = Stats()->TurretAttribute) {
        if (turret->DelayAttack != 0) attackDelay = turret->DelayAttack;
        if (turret->DelayTime != 0) attackTime = turret->DelayTime;
    }
}

void TurretCarMove::OnDead(bool byGun) {
    Base::OnDead(byGun);
    Disarm();
}

void TurretCarMove::StopVehical() {
    Base::StopVehical();
    Disarm();
}

void TurretCarMove::Disarm() {
    Hide(GunMuzzle);
    Hide(aimSignal);
}

// ---- a stop

void TurretCarMove::OnBotStoped() {
    Base::OnBotStoped();
    StartTurret();
}

void TurretCarMove::StartTurret() {
    vehicleAction.remove({this, &Self::RotaTurretToForward});
    stopRoutine(attackCoroutine);
    attackCoroutine = startRoutine(Fight());
}

Routine TurretCarMove::Fight() {
    co_await seconds(0.5f);
    if (IsDead()) co_return;
    if (rotaRocketLanch) Tween::cancelAll(*rotaRocketLanch);
    Show(aimSignal);
    co_await Aim();
    if (!IsDead()) co_await StartAttack();
    Disarm();
    if (!IsDead()) SetBotAffterAttack();
}

Routine TurretCarMove::Aim() {
    while (!IsDead() && !RotaToTargetReturn(*rotaTurret, GetPosRotaY(*rotaTurret, target->position()),
                                            turretRotaSpeed, turretTolerance))
        co_await nextFrame();
    while (rotaRocketLanch && !IsDead() &&
           !RotaToTargetReturn(*rotaRocketLanch, target->position(), turretRotaSpeed * launcherPace,
                               launcherTolerance))
        co_await nextFrame();
}

Routine TurretCarMove::AimWithLauncherAt(float angle, float step) {
    for (bool turned = false, raised = false; !(turned && raised) && !IsDead();) {
        if (!turned)
            turned = RotaToTargetReturn(*rotaTurret, SetPosY(target->position(), rotaTurret->position().y),
                                        turretRotaSpeed, Up, 2);
        if (!raised) {
            const float pitch = ConvertAngle180(rotaRocketLanch->localEulerAngles().x);
            rotaRocketLanch->setLocalEulerAngles({lerp(pitch, -angle, step), 0, 0});
            raised = pitch < 1 - angle;
        }
        co_await nextFrame();
    }
}

float TurretCarMove::LauncherAngleToTarget() const {
    const Vec3 way = target->position() - rotaRocketLanch->position();
    return angleBetween(way, SetPosY(way, 0)) * (way.y > 0 ? -1.f : 1.f);
}

void TurretCarMove::FlashCannon() {
    Hide(EffectFire);
    Show(EffectFire);
}

// ---- going on

void TurretCarMove::SetBotAffterAttack() {
    ReturnTurret();
    SetBotMove();
}

void TurretCarMove::ReturnTurret() {
    if (rotaRocketLanch) Tween::localRotation(*rotaRocketLanch, Vec3(0), 0.5f);
    if (Action<void()> step{this, &Self::RotaTurretToForward}; !vehicleAction.has(step))
        vehicleAction.add(step);
}

void TurretCarMove::RotaTurretToForward() {
    rotaTurret->setLocalRotation(lerp(rotaTurret->localRotation(), NoRotation, returnPace * FrameTime()));
}

void TurretCarMove::RotaWheelY(Quat wanted) {
    Base::RotaWheelY(wanted);
    if (!ListWheelRotaYBack || !wheelLeftRotaY) return;
    for (auto& wheel : ListWheelRotaYBack)
        wheel->setLocalRotation(lerp(NoRotation, wheelLeftRotaY->localRotation(), 0.7f));
}

void TurretCarMove::SetWheelRota() {
    Base::SetWheelRota();
    if (ListWheelRotaX)
        for (auto& wheel : ListWheelRotaX) wheel->rotate({moveBack ? -wheelStep : wheelStep, 0, 0});
}

}
