/*
 * Flies attack runs as a loop of four states. SetState decides: Run closes in, fires once and
 * breaks off, SwingRound heads out to one side, LineUp picks the next weapon and its starting
 * point, and StartRun turns in at the player again. StateAction flies the plane in the posture of
 * the current state. Both read life_ and des, while the rolls are tweens on bodyPreform, apart
 * from the banking of rotaBody.
 */
#include "battle/enemies/aircraft/A10Warthog.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "engine/motion/Tween.h"

namespace game {

REGISTER_COMPONENT(A10WarthogMove);
REGISTER_COMPONENT(A10WarthogEffect);

void A10WarthogMove::CheckInput() {
    Base::CheckInput();
    TUtilities::CheckInput(bombSource, object(), "bombSource");
    TUtilities::CheckInput(bulletHitEffect, object(), "bulletHitEffect");
}

// life_ starts in ToTarget with Rocket, so the first run goes straight in, without SwingRound or
// LineUp.
void A10WarthogMove::InitAirPlane() {
    FlyToTarget(5);
    FaceDestination();
    Show(runSignal);
}

void A10WarthogMove::SetState() {
    SetTempRotaSpeed(90, 10);
    // Run measures the way point with its own, longer reach, so the default Reached below must not
    // be asked first.
    if (life_->currentState == State::ToTarget) return Run();
    if (!Reached()) return;
    if (life_->currentState == State::ToBehindAfterAttack)
        SwingRound();
    else if (life_->currentState == State::AroundPos)
        LineUp();
    else
        StartRun();
}

void A10WarthogMove::StateAction() {
    bool guns = life_->attackType == AttackType::MaChineGun;
    switch (life_->currentState) {
    case State::ToBehindAfterAttack:
        return Fly({tiltSpeed, campRotaAngle, 0.3f, 0});
    case State::AroundPos:
        return Fly({tiltSpeed, campRotaAngle});
    case State::ToStartAttackPos:
        return Fly(guns ? Posture{0.2f, 25} : Posture{1.5f, 150});
    // With disStartGunAttack at 80, guns dip the nose by 15 degrees from 140 metres on; otherwise
    // a pitch speed of 0 leaves that axis alone.
    case State::ToTarget:
        return Fly({0.2f, campRotaAngle, guns && des.distance < disStartGunAttack + 60 ? 0.7f : 0, 15});
    }
}

void A10WarthogMove::SwingRound() {
    for (auto& rockets : {rocket2StartPos, rocket4StartPos})
        for (auto& rocket : rockets) Hide(rocket);
    Show(bombStartPos);
    FlyTo(AirPlanePosType::LeftRightPos, Side::Same);
    // At a moveSpeed of 30 the double roll lasts 40 / 30 * 7, about 9.3 seconds.
    SetPreformBodyRota720(des.destination);
    life_->currentState = State::AroundPos;
    // Counted up before LineUp reads it: a new plane makes its first run with the default Rocket
    // and its second with Cycle[1]. After 6 it wraps to 0.
    moveStep_ = (moveStep_ + 1) % 7;
}

void A10WarthogMove::LineUp() {
    using enum AttackType;
    static constexpr AttackType Cycle[7] = {Rocket,     MaChineGun, BombAndRocket, MaChineGun,
                                            MaChineGun, Rocket,     MaChineGun};
    AttackType attack = life_->attackType = Cycle[moveStep_];
    FlyTo(attack == MaChineGun ? AirPlanePosType::GunAttackPos
          : attack == Rocket   ? AirPlanePosType::BombAttackPos
                               : AirPlanePosType::AttackPos,
          Side::Same);
    // Leans the body towards the starting point; StartRun turns it back to 0.
    if (attack != MaChineGun) SetBodyPreformRota(des.destination, 60, 4);
    life_->currentState = State::ToStartAttackPos;
}

void A10WarthogMove::StartRun() {
    FlyToTarget(5);
    SetBodyPreformRota(des.destination, 0, 4);
    Show(runSignal);
    life_->currentState = State::ToTarget;
    life_->rota360 = false;
}

void A10WarthogMove::Run() {
    bool guns = life_->attackType == AttackType::MaChineGun;
    des.destination = target->position() + Up * (guns ? 15.f : 25.f);
    // Reached also renews des.distance, on which the checks below rest, so it comes first. With 80
    // a gun run breaks off within 60 metres and the others within 50. An overdue run breaks off
    // too, even if it has not fired.
    if (Reached(disStartGunAttack - (guns ? 20 : 30))) {
        FlyTo(AirPlanePosType::BehindAfterAttackPos, Side::Other);
        Hide(runSignal);
        life_->attackOnCurrentTurn = false;
        life_->currentState = State::ToBehindAfterAttack;
        return;
    }
    // The exchange lets this happen once a run: with 80, the roll starts below 120 metres and the
    // attack below 80.
    if (guns && des.distance < disStartGunAttack + 40 && !std::exchange(life_->rota360, true))
        SetPreformBodyRota360(des.destination);
    if (des.distance < disStartGunAttack && !std::exchange(life_->attackOnCurrentTurn, true)) Attack();
}

void A10WarthogMove::Attack() {
    auto fire = [this](const auto& attack) { startRoutine(attack.Fire(botNet)); };
    constexpr Vec3 Below{0, -0.5f, 0};
    switch (life_->attackType) {
    case AttackType::MaChineGun:
        return fire(Burst{.lead = 0.3f, .tail = 1, .muzzle = muzzle, .impact = bulletHitEffect});
    case AttackType::Rocket:
        return fire(Salvo{.rocket = rocketSource2,
                          .points = rocket2StartPos,
                          .turnSpeed = 40,
                          .offset = Below,
                          .hidesPoint = true});
    case AttackType::BombAndRocket:
        // Rockets and bomb are two routines that run side by side.
        fire(Salvo{.rocket = rocketSource4,
                   .points = rocket4StartPos,
                   .kind = RocketKind::SnakeRoket,
                   .speed = 35,
                   .offset = Below,
                   .hidesPoint = true});
        return fire(Salvo{.rocket = bombSource,
                          .points = {bombStartPos},
                          .kind = RocketKind::Bomb,
                          .speed = 40,
                          .turnSpeed = 50,
                          .hidesPoint = true});
    }
}

// Rolls to the given angle, not by it: from -60 to 0 it turns back 60 degrees. A point on the
// right makes the end angle negative. Earlier tweens are cancelled first, since two would both
// write the same angle.
void A10WarthogMove::SetBodyPreformRota(Vec3 point, float angle, float seconds, Action<void()> done) {
    SceneObject* body = bodyPreform.get();
    Tween::cancelAll(*body);
    float from = TUtilities::ConvertAngle180(body->localEulerAngles().z);
    auto roll = [body](float degrees) { body->setLocalEulerAngles({0, 0, degrees}); };
    Tween::number(*body, from, body->toLocal(point).x > 0 ? -angle : angle, seconds, roll)
        .ease(Ease::InOutQuadratic)
        .whenDone(std::move(done));
}

// The roll is stopped first, so that it doesn't go on turning the body while the base lets the
// plane dive.
void A10WarthogMove::OnDead(bool byGun) {
    Tween::cancelAll(*bodyPreform);
    Hide(runSignal);
    Base::OnDead(byGun);
}

}
