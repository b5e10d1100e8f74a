/*
 * Flies a bomber in a repeating circuit and glides a parachuted bomb down near the player. The
 * bomber's SetState picks each leg: a start point, a run at the player, a point behind him, then a
 * draw between bombs and gun for the next round. StateAction moves it along the course that
 * SetState set. The parachute and its bomb are separate units bound by death signals, so whichever
 * ends first must take the other with it without ending it twice.
 */
#include "battle/enemies/aircraft/He111.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Tween.h"
#include "framework/util/TMK_Helper.h"

namespace game {

REGISTER_COMPONENT(He111Move);
REGISTER_COMPONENT(He111Effect);
REGISTER_COMPONENT(He111Parachute);

void He111Move::InitAirPlane() {
    hover.speedMovetitle = 0;
    FlyTo(AirPlanePosType::StartLoopPos, Side::Same);
    FaceDestination();
}

void He111Move::SetState() {
    SetTempRotaSpeed(90, 5);
    State& state = life_->currentState;
    if (state == State::ToTargetBomb) return Run(attackbombDis, 10);
    if (state == State::ToTargetGun) return Run(attackGunDis, attackGunFlyUpDis);
    if (!Reached()) return;
    if (state == State::ToStartLoop)
        return BeginRun(State::ToTargetBomb, TUtilities::GetRandom(attackBombHight));
    if (state == State::ToStartAttackGun) return BeginRun(State::ToTargetGun, attackGunHight);
    // Only ToBehind comes this far. With a share of 0.3, draws below 0.3 lead to a gun run and the
    // rest to another bomb run.
    state = random().range(0.f, 1.f) < GetAttackTypePecent(0) ? State::ToStartAttackGun : State::ToStartLoop;
    state == State::ToStartLoop ? FlyTo(AirPlanePosType::StartLoopPos, Side::Same)
                                : FlyTo(AirPlanePosType::StartAttackPos, Side::Left);
}

void He111Move::BeginRun(State run, float height) {
    FlyToTarget(height);
    Show(runSignal);
    hover.speedMovetitle = run == State::ToTargetGun ? 0.4f : 0;
    life_->currentState = run;
    life_->attacked = false;
}

// Both runs share this. With the default distances bombs start within 120 metres and the run ends
// at 10; the gun opens within 80 and pulls up at 70. The exchange is evaluated only once in range,
// so the flag lets one attack start per run until BeginRun clears it.
void He111Move::Run(float opensAt, float endsAt) {
    if (Reached(endsAt)) {
        FlyTo(AirPlanePosType::BehindPos, Side::Other);
        Hide(runSignal);
        hover.speedMovetitle = 0;
        life_->currentState = State::ToBehind;
    } else if (des.distance < opensAt && !std::exchange(life_->attacked, true)) {
        Burst burst{
            .lead = 0.5f, .tail = 0.3f, .muzzle = muzzle, .impact = bulletHitEffect, .impactHeight = 0};
        startRoutine(life_->currentState == State::ToTargetBomb ? DropBomb() : burst.Fire(botNet));
    }
}

// Goes on after Run has moved to the next leg, so death is checked before each drop.
Routine He111Move::DropBomb() {
    co_await seconds(0.5f);
    for (auto& entry : Cargo::Of(botNet)) {
        if (IsDead()) co_return;
        Cargo::Spawn(entry, TMK_Helper::PickRandom(bombStartPos)->position());
        co_await seconds(dropBombRateTime);
    }
}

void He111Move::StateAction() {
    if (life_->currentState == State::ToBehind) hover.HoverX(*rotaBody, 0.05f, 15);
    if (life_->currentState == State::ToTargetGun && des.distance < attackGunDis + 55)
        hover.HoverX(*rotaBody, 0.07f, 15);
    Fly(Posture{});
}

void He111Move::Dive() {
    // A curve without keys leaves the speed as it was.
    if (dropSpeed.count()) tempMoveSpeed = dropSpeed.at(diveTime);
    Base::Dive();
}

// ---- what it drops

static constexpr float FreeFall = 0.5f;  // seconds until the canopy is open

void He111Parachute::onActivated() {
    Base::onActivated();
    Listen(botNet->IsDead, {this, &He111Parachute::OnDead});
    life_->landPos = object()->position() - Up * 300.f;
    // Read before the shrink, or the canopy would only grow back to 0.01.
    Vec3 open = parachute->localScale();
    parachute->setLocalScale(Vec3(0.01f));
    Tween::localScale(*parachute, open, FreeFall).ease(Ease::InExponential);
    SetUpLate({this, &He111Parachute::InitBot});
}

void He111Parachute::InitBot() {
    if (IsDead()) return;
    float angle = TUtilities::GetRandom(angleLandRange), away = TUtilities::GetRandom(disLandRange);
    life_->landPos = TUtilities::GetPosAroundTarget(*TUtilities::Player(), angle, away, -1);
    // Aims at its own height so that it turns without pitching.
    object()->lookAt(TUtilities::SetPosY(life_->landPos, object()->position().y));
    if (Stats()->moveSpeed != 0) life_->moveSpeed = Stats()->moveSpeed;
    auto cargo = Cargo::Of(botNet);
    auto bomb = cargo.isEmpty() ? nullptr : Cargo::Spawn(cargo.first(), bombPos->position(), bombPos.get());
    if (!bomb) return;
    bomb->object()->setLocalPosition(Vec3(0));
    bomb->object()->setLocalRotation(NoRotation);
    life_->bomb.emplace(bomb);
    Listen(bomb->IsDead, {this, &He111Parachute::OnBombExpLosion});
}

void He111Parachute::onFrame() {
    if (life_->landed) return;
    SceneObject& payload = *object();
    float t = life_->countTime += FrameTime();
    if (IsDead()) {
        // At a speed of 8 the fall starts at 4 and reaches 25 after 1.5 seconds.
        float speed = lerp(life_->moveSpeed * 0.5f, 25, (life_->fallTime += FrameTime()) / 1.5f);
        payload.setPosition(payload.position() - Up * (speed * FrameTime()));
    } else {
        payload.translate((t < FreeFall ? life_->dropDir : Forward) * (life_->moveSpeed * FrameTime()));
        TUtilities::RotaToTarget(payload, life_->landPos, t < FreeFall ? 80 : 30);
    }
    // Takes only the heading from the payload, whose own tilt toward the landing spot must not
    // show.
    rotaBody->setEulerAngles({rotaBodyX.at(t), payload.eulerAngles().y, rotaBodyZ.at(t)});
    Ref<Collider> ground[1];
    bool arrived = distance(payload.position(), life_->landPos) < 1.5f || payload.position().y < 0;
    // The first second is exempt, so nothing near the release point can end the descent.
    if (t > 1 && (arrived || physics::overlapSphere(bombPos->position(), 0.57f, ground, groundMask))) Land();
}

void He111Parachute::Land() {
    life_->landed = true;
    // The bomb's death can end this unit through OnBombExpLosion, hence the second check below.
    if (life_->bomb && life_->bomb->IsAlive()) life_->bomb->Kill();
    if (!IsDead()) TUtilities::ForceKill(botNet);
    Hide(parachute);
}

void He111Parachute::OnDead(bool dead) {
    if (!dead) return;
    // Otherwise a canopy shot while still opening would be scaled up again.
    Tween::cancelAll(*parachute);
    parachute->setLocalScale(parachute->localScale() * Vec3(0.2f, 0.8f, 0.2f));
}

void He111Parachute::OnBombExpLosion(bool exploded) {
    if (!exploded || !life_->bomb->IsSameLife()) return;
    life_->bomb->Detach();
    if (!IsDead()) TUtilities::ForceKill(botNet);
}

}
