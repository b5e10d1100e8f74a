/*
 * Flies two kinds of helicopter and fires their guns, whose bullets are ray casts. Both guns share
 * one burst, a routine that shows the muzzle, casts a ray at each interval and stops early at
 * death. Each mover is a state machine kept in its PerLife data: SetState decides when to change
 * state, StateAction flies the current one. The rammer's state waits on its gun's routine, and a
 * fall in health can switch it to the ram meanwhile. The circling one goes by the clock and only
 * starts its gun.
 */
#include "battle/enemies/aircraft/RayGunships.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"

namespace game {

REGISTER_COMPONENT(RayGun);
REGISTER_COMPONENT(HeliShoot);
REGISTER_COMPONENT(HeliMove);
REGISTER_COMPONENT(HeliMoveEffect);
REGISTER_COMPONENT(HeliSHShoot);
REGISTER_COMPONENT(HeliSHMove);

// The interval must be above zero, or time would stand still and only death would end the loop. A
// burst of 3 seconds at 0.2 casts about 15 rays.
Routine RayGun::BulletsHit(Ref<SceneObject> muzzle, float burstTime, float attackRate, bool aims) {
    RayShot shot{.layers = layerHit, .sparesBosses = true};
    bool isHitedTarget = false;
    const double begin = world().exactTime();
    for (float time = 0; time < burstTime && !IsDead(); time += attackRate) {
        if (aims) muzzle->lookAt(RayShot::AimPoint(*botNet, TUtilities::Player()->position()));
        Show(muzzle);
        // The ray starts 2 metres in front of the muzzle.
        if (shot.Cast(muzzle->position() + muzzle->forward() * 2.f, muzzle->forward())) {
            TUtilities::ShowEffect(bulletHitEffect, shot.end, lookRotation(shot.hit.normal));
            // Until the player is hit, each ray that meets something strikes it; after that, the
            // rest of the burst only shows its impacts.
            if (!isHitedTarget) {
                shot.Strike(botNet);
                isHitedTarget = shot.victim == RayShot::Victim::Player;
                botNet->Fire->Publish();
            }
        }
        // Counted from the first ray: a wait ends up to a frame late, and on a slow machine the aim, which
        // sweeps across the player, would skip him.
        co_await seconds(float(begin + time + attackRate - world().exactTime()));
    }
    Hide(muzzle);
}

// ---- the rammer

Routine HeliShoot::AttackProcess(float attackRate) {
    // CheckHp reads this flag: hurt badly during these 1.5 seconds of signal, the helicopter goes
    // straight for the ram instead of drawing off first.
    isReadySuicide = true;
    Show(runSignal);
    co_await seconds(1.5f);
    isReadySuicide = false;
    co_await BulletsHit(muzzle, 1.5f, attackRate, false);
    Hide(runSignal);
    co_await seconds(0.5f);
}

void HeliMove::onActivated() {
    Base::onActivated();
    // The flag is a plain field of the gun and not in a PerLife, so each activation clears it by
    // hand.
    heliShoot->isReadySuicide = false;
    Listen(botNet->SocketO_HealthChanged, {this, &HeliMove::CheckHp});
}

void HeliMove::SetState() {
    float toPlayer = distance(object()->position(), target->position());
    HeliState& state = life_->heliState;
    des.destination = life_->startPos;
    if (state == HeliState::MoveToPlayer && toPlayer <= attackDistance) {
        // Attack leaves MoveToPlayer before its first wait, so that the next call here does not
        // start a second run.
        startRoutine(Attack());
    } else if (state == HeliState::MoveBackStartPos && Reached(3)) {
        // Turns an angle from the x axis into a heading from the z axis: 45 becomes 45, 90 becomes
        // 0 and 135 becomes -45.
        float heading = 90 - random().range(minAngle, maxAngle);
        // The next retreat goes to a new place, chosen now around where the player is at this
        // moment.
        life_->startPos = AboveLand(TUtilities::GetPosWithAngleAnDistanceGolbal(
            target->position(), heading, startPosDistance, startPosHight));
        state = HeliState::MoveToPlayer;
    } else if (state == HeliState::StretchDistance && toPlayer >= distanceSuicide) {
        state = HeliState::OnSuicide;
    }
}

Routine HeliMove::Attack() {
    life_->heliState = HeliState::AttackTarget;
    life_->HightAddOnAttack = -0.2f;
    LevelOut();
    // The record's rate is in hundredths of a second, with a floor: 20 gives 0.2, while 3 would
    // give 0.03 and is raised to 0.05.
    co_await heliShoot->AttackProcess(std::max(Stats()->attackRate / 100, 0.05f));
    // CheckHp may have begun the ram during the burst, and that state must not be overwritten.
    if (life_->heliState != HeliState::AttackTarget) co_return;
    life_->heliState = HeliState::MoveBackStartPos;
    des.ResetStartTime();
}

// Sets the goal and moves towards it, while the body alone pitches, by at most veticalAngleSpeed
// degrees a second.
void HeliMove::Steer(Vec3 to, float climb, float pitch) {
    des.destination = to;
    Fly(climb);
    rotaBody->setLocalRotation(
        turnToward(rotaBody->localRotation(), euler(pitch, 0, 0), veticalAngleSpeed * FrameTime()));
}

void HeliMove::StateAction() {
    HeliState state = life_->heliState;
    bool rams = state == HeliState::StretchDistance || state == HeliState::OnSuicide;
    // In a run the speed builds up from frame to frame, by 10 after 200 frames at 0.05; in the
    // other states it is set back to moveSpeed.
    tempMoveSpeed =
        state == HeliState::AttackTarget ? tempMoveSpeed + attackSpeedUp * framesPassed() : moveSpeed;
    // With no turning in a run, the unaimed rays sweep along the line on which it came in.
    tempRotaSpeed =
        state == HeliState::AttackTarget ? 0 : horizonAngleSpeed + (rams ? horizonAngleSpeedAddOnSuicide : 0);
    // A moveSpeed of 45 leans the body 15 degrees at the default angle. `climb` is a reference, so
    // the cases below change the value kept for this life.
    float lean = moveSpeed / 60 * angleBodyOnMove, &climb = life_->HightAddOnAttack;
    switch (state) {
    case HeliState::MoveToPlayer:
        return Steer(target->position() + Up * attackHight, 0, lean);
    case HeliState::AttackTarget:
        // From -0.2 the climb rises by 0.001 a frame, so it sinks for the first 200 frames of a
        // run and then starts to rise.
        return Steer(target->position(), climb += attackHightUp * framesPassed(), attackAngle);
    case HeliState::MoveBackStartPos:
        // The stored climb goes on falling below zero here, but what is flown stops at level.
        return Steer(life_->startPos, std::max(climb -= attackHightUp * framesPassed(), 0.f), lean);
    case HeliState::StretchDistance:
        return Steer(life_->startPos, 0.01f, lean);
    case HeliState::OnSuicide:
        fliesLow = true;
        Steer(target->position(), 0, lean);
        if (distance(object()->position(), target->position()) > 3) return;
        // Set before the damage, since the explosion that follows asks HasRammed whether it may do
        // harm.
        life_->deadBecauseSuicide = true;
        // At least its whole health, so the hit kills it.
        Hurt(std::max(botNet->Health, 1000), false);
    }
}

// Runs at each change of health and begins the ram once at most, as both ram states return early.
// Closer than distanceSuicide, in a run or on its way back, it first flies off to gain distance;
// on its way in, or while the signal shows, it rams at once.
void HeliMove::CheckHp(int) {
    HeliState& state = life_->heliState;
    bool rams = state == HeliState::StretchDistance || state == HeliState::OnSuicide;
    if (!onSuicide || rams || IsDead() || HealthShare() > Stats()->lowHealthPercent) return;
    bool tooNear = distance(object()->position(), target->position()) < distanceSuicide;
    state = tooNear && state != HeliState::MoveToPlayer && !heliShoot->isReadySuicide
                ? HeliState::StretchDistance
                : HeliState::OnSuicide;
    Show(ramSignal);
}

void HeliMove::Dive() {
    object()->setPosition(object()->position() - Up * (30 * FrameTime()));
    rotaBody->rotate({0, 500 * FrameTime(), 0});
}

void HeliMoveEffect::OnDead(bool dead) {
    currentDamage = 0;  // as one that is shot down
    Base::OnDead(dead);
}

void HeliMoveEffect::HeliExplosion(Vec3 position) {
    object()->get<HeliMove>()->HasRammed() ? Base::HeliExplosion(position) : HeliExplosionNoDamage();
}

// ---- the circle

Routine HeliSHShoot::OnAttackAction(bool isLeft, float attackRate) {
    // With the second's wait the gun is done after 4 seconds, so a circle of the default 6 ends
    // with 2 quiet ones.
    co_await seconds(1);
    co_await BulletsHit(isLeft ? muzzleLeft : muzzleRight, 3, attackRate, true);
}

void HeliSHMove::FlyToFlank() {
    float side = random().range(0.f, 1.f) > 0.5f ? 90 : -90;
    FlyTo(AboveLand(TUtilities::GetPosBetween2Point(target->position(), object()->position(), attackDistance,
                                                    attackHight, side)));
    life_->heliSHState = HeliSHState::MoveToPlayer;
}

// A feint: on its way in it chooses its flank again.
void HeliSHMove::ChangeToAttackDestination() {
    // This is called by a timer, and by then it may have arrived or died.
    if (life_->heliSHState != HeliSHState::MoveToPlayer || IsDead()) return;
    FlyToFlank();
    des.nearestDistance = Destination().nearestDistance;
}

void HeliSHMove::SetState() {
    HeliSHState& state = life_->heliSHState;
    if (state == HeliSHState::Attack) {
        // Only the clock ends the circle; the gun's routine is not waited for.
        if (world().time() < life_->attackEnds) return;
        FlyTo(AboveLand(TUtilities::GetPosWithAngleAnDistanceGolbal(
            target->position(), object()->eulerAngles().y, startPosDistance, startPosHight)));
        des.ResetStartTime();
        state = HeliSHState::MoveToStartPos;
    } else if (!Reached()) {
        return;
    } else if (state == HeliSHState::MoveToStartPos) {
        FlyToFlank();
        // At 150 metres the feint comes after about 5.4 seconds. The first approach, from
        // InitAirPlane, has none.
        callLater({this, &HeliSHMove::ChangeToAttackDestination}, startPosDistance / 28);
    } else {
        life_->way = TUtilities::IsRight(*object(), *target) ? 1 : -1;
        // The roll starts 10 degrees to one side, and Circle brings it through level after 200
        // frames and on to the other.
        life_->addZrota = -10 * life_->way;
        life_->attackEnds = world().time() + attackDuration;
        gun->startRoutine(gun->OnAttackAction(life_->way < 0, attackRate));
        state = HeliSHState::Attack;
    }
}

void HeliSHMove::StateAction() {
    if (life_->heliSHState == HeliSHState::Attack) return Circle();
    tempRotaSpeed = horizonAngleSpeed;
    Fly(Posture{});
}

// Turns the offset from the player about the vertical axis and adds it to where he is now, so the
// circle moves along with him. moveSpeed counts as degrees a second here: 45 gives 270 degrees in
// 6 seconds.
void HeliSHMove::Circle() {
    SceneObject& heli = *object();
    Vec3 middle = target->position(), out = heli.position() - middle;
    life_->addZrota += 0.05f * framesPassed() * life_->way;
    // Looks at the player, then turns a quarter away from him: with `way` at 1 he is on its right,
    // where the right gun fires.
    Quat flankOn = lookRotation(-out) * euler(0, -90 * life_->way, life_->addZrota);
    Quat round = angleAxis(moveSpeed * FrameTime() * life_->way, Up);
    heli.setRotation(round * turnToward(heli.rotation(), flankOn, horizonAngleSpeed * FrameTime()));
    heli.setPosition(middle + round * out);
    Move(Vec3(0));  // only up, where the ground rises
    Level();
}

}
