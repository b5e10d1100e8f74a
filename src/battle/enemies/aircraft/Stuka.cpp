/*
 * Runs a dive bomber round a fixed circuit: a dive at the player, a pass behind him, a bombing
 * run, and back to a starting point for the next dive. SetState makes the decisions and changes
 * the state, while StateAction flies the posture that belongs to it. Each bombing run raises
 * statecount; once that reaches PlainDives, the dives gain a roll and gunfire and the bombing runs
 * drop only the first kind of cargo. The body's damage scale is changed along the way and put back
 * after each dive.
 */
#include "battle/enemies/aircraft/Stuka.h"
#include "battle/enemies/aircraft/CircuitPlanes.h"
#include "battle/enemies/aircraft/Evasion.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/Cargo.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/CargoRockets.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/Log.h"
#include "engine/motion/Tween.h"
#include "engine/view/LineRenderer.h"

namespace game {

REGISTER_COMPONENT(Stuka_Move_Script);
REGISTER_COMPONENT(Stuka_Effect_efffect);

void Stuka_Move_Script::onActivated() {
    Base::onActivated();
    GrowTrails(smokeTrails, -1);
}

void Stuka_Move_Script::InitAirPlane() {
    // The configured scale has to be saved before the next line overwrites it; DiveAtTarget
    // restores it from here.
    life_->bodyScaleDamge = Stats()->BodyScaleDamage;
    SetBodyScaleDamage(0.3f);
    FlyTo(AirPlanePosType::ForwardTargetPos, Side::Right);
    FaceDestination();
}

void Stuka_Move_Script::SetBodyScaleDamage(float scale) { Stats()->BodyScaleDamage = scale; }

void Stuka_Move_Script::SetState() {
    if (life_->currentState != State::OnBeginpos) SetTempRotaSpeed(90, 10);
    switch (life_->currentState) {
    case State::OnForwardTargetPos:
        if (Reached()) StartDive();
        return;
    case State::OnBeginpos:
        // It needs to come only within 50 of this point, so it can turn into the dive early.
        if (Reached(50)) StartDive();
        return;
    case State::ToTarget:
        return DiveAtTarget();
    case State::OnBehindPos:
        if (!Reached()) return;
        FlyTo(AirPlanePosType::BombAttackPos, Side::Other);
        Hide(Siren);
        life_->currentState = State::OnBombAttackPos;
        return;
    case State::OnBombAttackPos:
        // The smoke is taken back three times as fast over the last 40 metres.
        GrowTrails(smokeTrails, des.distance < 40 ? -0.03f : -0.01f);
        if (!Reached()) return;
        // The run is counted before the test. If PlainDives were 2, the second run would already
        // drop the first item only, and the dive after it would be the first with roll and gun.
        startRoutine(DropBomb(++life_->statecount >= PlainDives));
        FlyTo(AirPlanePosType::BeginPos, Side::Other);
        life_->currentState = State::OnBeginpos;
    }
}

void Stuka_Move_Script::StartDive() {
    FlyToTarget(5);
    Show(Siren);
    SetBodyScaleDamage(0.2f);
    life_->currentState = State::ToTarget;
}

Routine Stuka_Move_Script::FireGun() {
    co_await Burst{.lead = 0.3f, .impact = bulletHitEffect}.Fire(botNet);
    Log::info("Ban mg ne");
}

void Stuka_Move_Script::DiveAtTarget() {
    GrowTrails(smokeTrails, 0.01f);
    // It turns a third further than it would anyway: as much at each decision as Fly does in a frame.
    bool onTarget =
        TUtilities::RotaToTargetReturn(*object(), target->position(), tempRotaSpeed / framesPassed(), 3);
    bool showsOff = life_->statecount >= PlainDives;
    // The old distance is kept to catch the moment of crossing: from 203 to 198 it rolls, from 198
    // to 193 it doesn't.
    float before = des.distance;
    des.CalculatorDis(object()->position());
    // Three full turns, to the side given by where the destination lies from the body.
    if (showsOff && before >= 200 && des.distance < 200)
        RollBody(*bodyPreform, bodyPreform->toLocal(des.destination).x > 0 ? -1080 : 1080, rota720Time);
    if (des.distance >= 40) {
        // Farther out than 40 metres the guns speak only in a later dive and while the nose is on
        // the player. Nearer, the code below always releases the bomb.
        if (!showsOff || !onTarget) return;
        Show(muzzle);
        startRoutine(FireGun());
        return;
    }
    Hide(muzzle);
    Salvo{.rocket = bombSource,
          .points = {doorDropBombMain},
          .kind = RocketKind::Bomb,
          .speed = 40,
          .facesTarget = true,
          .hidesPoint = true}
        .Launch(botNet, 0);
    FlyTo(AirPlanePosType::BehindPos, Side::Same);
    des.ResetStartTime();
    SetBodyScaleDamage(life_->bodyScaleDamge);
    // Leaving ToTarget here is what limits a dive to one bomb.
    life_->currentState = State::OnBehindPos;
}

Routine Stuka_Move_Script::DropBomb(bool firstOnly) {
    auto bombs = Cargo::Of(botNet);
    // Later runs drop the first item five times. Earlier ones drop up to three different items, so
    // two in the cargo give two bombs and none gives none.
    int count = bombs.isEmpty() ? 0 : firstOnly ? 5 : std::min(bombs.size(), 3);
    co_await seconds(0.5f);
    // Death is tested before each bomb, so the rest stay aboard if it is shot down between two of
    // them.
    for (int index = 0; index < count && !IsDead(); ++index) {
        CargoRockets::Drop(bombs[firstOnly ? 0 : index], botNet, *doorDropBombMain, cargoBombSpeed);
        co_await seconds(dropBombRateTime);
    }
}

void Stuka_Move_Script::StateAction() {
    switch (life_->currentState) {
    case State::ToTarget:
        // The nose is pitched only near the gun's range, 30 metres before disStartGunAttack;
        // farther out the pitch speed is 0.
        return Fly({.pitchSpeed = des.distance < disStartGunAttack + 30 ? 0.8f : 0, .pitch = 10});
    case State::OnBombAttackPos:
        return Fly({0.8f, 60});
    case State::OnBeginpos:
        TUtilities::RotaToTarget(*object(), des.destination,
                                 2 * tempRotaSpeed);  // with Fly, three times as tight
        [[fallthrough]];
    default:
        return Fly({0.5f, 40, 0.8f});
    }
}

void Stuka_Move_Script::OnDead(bool byGun) {
    // Tweens on the body are stopped first, so that a roll begun in the dive doesn't go on turning
    // the wreck.
    Tween::cancelAll(*bodyPreform);
    Hide(Siren);
    // This effect depends on how it died: it is shown after a gun kill only.
    Show(effectSc->deadSteps[AirPlaneEffectBase::Damaged], byGun);
    Base::OnDead(byGun);
}

}
