/*
 * Flies rockets and bombs from launch to explosion. Activation clears the last flight, SetupRocket
 * then stores the orders, and at the end of the frame the kind picks the method that onFrame calls
 * from then on. So SetupRocket must come after activation and before that frame ends. Each flight
 * first asks Survives, then looks for its target or a contact, and moves last. Explosion sets off
 * the blast and gives the rocket back, which ends the flight.
 */
#include "battle/enemies/shared/RocketMove.h"
#include "battle/enemies/shared/Detonation.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "engine/math/RandomPoint.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundSource.h"
#include "framework/pool/ObjectPool.h"
#include "framework/steering/Bezier.h"

namespace game {

REGISTER_COMPONENT(RocketMove);
REGISTER_COMPONENT(HpRocketBase);

using namespace TUtilities;

// ---- set-up

int RocketMove::GetRocketType(int rocketType) {
    // A number outside the known kinds falls back to 0.
    return rocketType < 0 || rocketType > int(ObjectType::CurveRocket) ? 0 : rocketType;
}

void RocketMove::SetupRocket(const Ref<SceneObject>& goal, const Ref<BotNetwork>& botNetwork,
                             bool isPlayerShootIP, bool followRocket, int rocketType, float moveSpeedInput,
                             bool isOutRadiousDamage, float timeAutoExplosion, float mutipleDamage) {
    target = goal;
    bot = botNetwork;
    isPlayerShoot_ = isPlayerShootIP;
    isFollowRocket = followRocket;
    kind = ObjectType(GetRocketType(rocketType));
    moveSpeed = moveSpeedInput;
    isOutRadiousDamage_ = isOutRadiousDamage;
    multiplier_ = mutipleDamage;
    // The value -1 keeps the time that the rocket already has.
    if (timeAutoExplosion != -1) autoExplosionTime = timeAutoExplosion;
}

void RocketMove::SetupRocket(const Ref<SceneObject>& goal, const Ref<BotNetwork>& botNetwork,
                             float rotaSpeedInput, bool isPlayerShootIP, bool followRocket, int rocketType,
                             float moveSpeedInput, bool isOutRadiousDamage, float timeAutoExplosion,
                             float mutipleDamage) {
    SetupRocket(goal, botNetwork, isPlayerShootIP, followRocket, rocketType, moveSpeedInput,
                isOutRadiousDamage, timeAutoExplosion, mutipleDamage);
    if (rotaSpeedInput > 0) rotaSpeed = rotaSpeedInput;
}

void RocketMove::SetupRocket(const Ref<SceneObject>& goal, int damage, int radious, bool isPlayerShootIP,
                             int ShootterID, bool followRocket, int rocketType, float moveSpeedInput,
                             bool isOutRadiousDamage, float timeAutoExplosion, float mutipleDamage) {
    // Without a unit behind it, the blast uses the damage, radius and shooter given here.
    SetupRocket(goal, Ref<BotNetwork>(), isPlayerShootIP, followRocket, rocketType, moveSpeedInput,
                isOutRadiousDamage, timeAutoExplosion, mutipleDamage);
    damage_ = damage;
    radius_ = radious;
    shooterID_ = ShootterID;
    if (kind == ObjectType::RocketCheckDis)
        explosionTime_ = distance(object()->position(), target->position()) / moveSpeed;
}

// ---- life

void RocketMove::onActivated() {
    // OnDead hides the body, so a rocket used again has to show it.
    if (rocketBody) rocketBody->setActive(true);
    explosionTime_ = extraTurn_ = countTime_ = 0;
    aimOffset_ = Vec3(0);
    listPos_ = nullptr;
    // The unit of the last flight is forgotten, or Explosion would take it for the shooter.
    bot = nullptr;
    startRoutine(SetStartMove());
    if (myBotNet) startRoutine(Init());
}

Routine RocketMove::SetStartMove() {
    // The wait lets the launcher call SetupRocket after activating the rocket, so the kind, target
    // and speed are known when the flight is chosen.
    co_await endOfFrame();
    GetRocketMoveAction();
}

Routine RocketMove::Init() {
    co_await seconds(0.1f);
    myBotNet->IsDead->AddListener({this, &RocketMove::OnDead});
    if (myBotNet->Dead) OnDead(true);  // shot down before it listened
}

void RocketMove::onFirstFrame() {
    // What lies straight ahead sets the time limit for flights that do not home: 200 metres at 50
    // a second give 4 seconds. With nothing in the way the limit stays as it was.
    if (auto hit = physics::ray({object()->position(), object()->forward()}, 1000, hitLayer))
        explosionTime_ = hit.distance / moveSpeed;
}

void RocketMove::onFrame() {
    countTime_ += world().frameTime();
    if (flight_) (this->*flight_)();
}

void RocketMove::onDeactivated() {
    if (myBotNet) myBotNet->IsDead->RemoveListener({this, &RocketMove::OnDead});
    // A rocket used again must not go on with its old flight before a new one is chosen.
    flight_ = nullptr;
}

void RocketMove::Explosion() {
    const Detonation blast{.effect = explosionObj,
                           .place = object()->position(),
                           .byPlayer = isPlayerShoot_,
                           .shooter = bot ? bot->Id() : shooterID_,
                           .multiplier = multiplier_,
                           .unitsOwn = isOutRadiousDamage_};
    // With a unit the blast is made in its name; otherwise the numbers from SetupRocket count.
    if (bot)
        blast.ExplodeAs(bot);
    else
        blast.Explode(damage_, float(radius_));
    PushToPool();
    countTime_ = 0;
    listPos_ = nullptr;
}

void RocketMove::PushToPool() {
    // This must come before the kill. The death can call OnDead, which explodes a rocket that
    // still has a flight, so the blast would come twice.
    flight_ = nullptr;
    // A rocket that is a unit itself leaves by dying; the others go straight to the pool.
    if (myBotNet)
        ForceKill(myBotNet);
    else if (auto pool = ObjectPool::Instance())
        pool->PushToPool(Ref<SceneObject>(object()));
}

void RocketMove::OnDead(bool dead) {
    if (!dead) return;
    // A rocket shot down on its way still explodes. One that dies from its own explosion has no
    // flight any more and only loses its body.
    if (flight_) Explosion();
    if (rocketBody) rocketBody->setActive(false);
}

// ---- the choice of a flight

void RocketMove::GetRocketMoveAction() {
    switch (kind) {
    case ObjectType::Rocket:
        flight_ = &RocketMove::RocketMoveType;
        break;
    case ObjectType::Bomb:
        flight_ = &RocketMove::BombMoveType;
        break;
    case ObjectType::BombNapalm:
    case ObjectType::RocketCheckDis:
        flight_ = &RocketMove::BombNapalmType;
        break;
    case ObjectType::MiniRocket:
        rotaSpeed = random().range(rotaSpeed, maxotaSpeed);
        // Each rocket aims at its own point up to 5 metres off, so a salvo spreads out.
        aimOffset_ = randomInBall() * 5.f;
        flight_ = &RocketMove::MiniRocketMoveType;
        break;
    case ObjectType::SnakeRoket:
        // Random phases keep rockets launched together from wriggling in step.
        for (int axis = 0; axis < 3; ++axis) wigglePhase_[axis] = random().range(0.f, 3.f);
        wiggle_ = 1;
        flight_ = &RocketMove::SnakeRocketMove;
        break;
    case ObjectType::DropRocket:
        drop_ = launch_ = 0;
        flight_ = &RocketMove::StartDrop;
        break;
    case ObjectType::CurveRocket:
        PlanCurve();
        flight_ = &RocketMove::CurveRocketMoveType;
        break;
    }
}

void RocketMove::PlanCurve() {
    Vec3 from = object()->position();
    float away = distance(from, target->position());
    // The curve gets the time of a half circle over the same distance: 100 metres at 50 a second
    // take 3.14 seconds instead of 2.
    curveSeconds_ = away * 3.1415927f * 0.5f / moveSpeed;
    // A path of more than two points that was set beforehand is kept.
    if (listPos_ && listPos_.size() > 2) return;
    Vec3 peak =
        GetPosBetween2Point(from, target->position(), away * 0.5f, away * random().range(0.1f, 0.15f), 0);
    listPos_ = {from, peak, GetPosAroundTarget(*target, float(random().range(-30, 30)), 4, -1)};
}

// ---- what flights share

bool RocketMove::Survives() {
    // Homing rockets use autoExplosionTime, the others explosionTime_. A homing one without a
    // target gets false without a blast, so it waits where it is until its time is up. On false
    // the caller must leave at once, as the rocket may already be back in the pool.
    if (countTime_ < (IsHoming() ? autoExplosionTime : explosionTime_)) return target || !IsHoming();
    Explosion();
    return false;
}

void RocketMove::Turn(Vec3 point) {
    // The extra turning speed grows as long as the rocket flies, so one that circles its target
    // gets tighter and reaches it in the end.
    if (increaseRotaSpeedByTime) extraTurn_ += world().frameTime() * increaseRotaSpeedValue;
    RotaToTarget(*object(), point, rotaSpeed + extraTurn_);
}

void RocketMove::MoveForward() { object()->translate(Forward * (moveSpeed * world().frameTime())); }

// Looks for what it touches between two distances along its axis.
bool RocketMove::ExplodesOnContact(float from, float to) {
    // Room for one is enough, since any contact sets the rocket off.
    Ref<Collider> touched[1];
    Vec3 place = object()->position(), ahead = object()->forward();
    // In a slow frame it looks back over all the way that it came, or it would pass through its target.
    from = std::min(from, to - moveSpeed * world().frameTime());
    // From -0.8 to 1.2 at 50 metres a second, a frame of 0.1 seconds moves 5 metres, so the search
    // starts at -3.8. In one of 0.02 seconds it stays at -0.8.
    if (!physics::overlapCapsule(place + ahead * from, place + ahead * to, 0.3f, touched, hitLayer))
        return false;
    Explosion();
    return true;
}

bool RocketMove::ReachesAimPoint(float reach) {
    Vec3 aim = target->position() + aimOffset_;
    if (isFollowRocket) Turn(aim);
    return lengthSquared(aim - object()->position()) <= reach * reach;
}

// ---- the flights, a frame each

void RocketMove::RocketMoveType() {
    if (!Survives()) return;
    if (IsChasing()) {
        if (isFollowRocket && target->isActive()) Turn(target->position());
        // The contact is looked for before the move, and after it the rocket must not be moved any
        // more.
        if (ExplodesOnContact(-0.8f, 1.2f)) return;
    }
    MoveForward();
}

void RocketMove::BombMoveType() {
    if (!Survives() || (IsChasing() && ExplodesOnContact(-2.5f, 0.5f))) return;
    // Turns at the plain speed, without the growth that Turn adds.
    if (target) RotaToTarget(*object(), target->position() + aimOffset_, rotaSpeed);
    MoveForward();
}

void RocketMove::BombNapalmType() {
    if (!Survives()) return;
    if (IsChasing()) {
        Turn(target->position());
        // Height alone decides: it goes off once it is no more than half a metre above the target,
        // even beside it.
        if (object()->position().y <= target->position().y + 0.5f) return Explosion();
    }
    MoveForward();
}

void RocketMove::MiniRocketMoveType() {
    if (!Survives()) return;
    if (!IsChasing() || !ReachesAimPoint(5)) return MoveForward();
    Explosion();
    // The target outlasts Explosion, which does not clear it. One that is no longer active,
    // perhaps met by another rocket of the salvo, gets no second explosion.
    if (!target->isActive()) return;
    target->setActive(false);
    SpawnHarmlessExplosion(explosionObj, target->position(), isPlayerShoot_);
}

void RocketMove::SnakeRocketMove() {
    if (!Survives()) return;
    if (IsChasing() && ReachesAimPoint(3)) return Explosion();
    // The wriggle fades from full to none within snakeMoveTime, so the end of the flight is
    // straight.
    wiggle_ = std::max(0.f, wiggle_ - world().frameTime() / snakeMoveTime);
    Vec3 at = wigglePhase_ + countTime_;
    rocketBody->setLocalEulerAngles(
        Vec3(snakeMoveRocket[0].at(at.x), snakeMoveRocket[1].at(at.y), snakeMoveRocket[0].at(at.z)) *
        wiggle_);
    // The way follows the wriggling body, while the object itself keeps turning to the aim point.
    object()->setPosition(object()->position() + rocketBody->forward() * (moveSpeed * world().frameTime()));
}

void RocketMove::StartDrop() {
    float step = world().frameTime();
    // The drop reaches 1 after half a second. With its speed growing evenly, a dropSpeed of 8
    // makes it 2 metres deep.
    drop_ += 2 * step;
    object()->translate(Vec3(0, -drop_ * dropSpeed, 0) * step);
    if (drop_ > 1) flight_ = &RocketMove::StartLanch;
}

void RocketMove::StartLanch() {
    float step = world().frameTime();
    launch_ += step;
    // The fall dies away over the same second in which the thrust builds up, so the path bends
    // smoothly from down to ahead.
    drop_ = std::max(0.f, drop_ - step);
    object()->translate(Vec3(0, -drop_ * dropSpeed, launch_ * moveSpeed) * step);
    if (launch_ < 1) return;
    // From here it flies as a plain rocket at full speed, and follows its target whatever
    // SetupRocket said.
    isFollowRocket = true;
    flight_ = &RocketMove::RocketMoveType;
}

void RocketMove::CurveRocketMoveType() {
    if (!listPos_ || !Survives() || (IsChasing() && ExplodesOnContact(-0.8f, 1.2f))) return;
    Vec3 before = object()->position();
    // The place comes from the time alone, so moveSpeed counts only through curveSeconds_.
    Vec3 place = BezierTrans::GetBezierPointFirstLast(countTime_ / curveSeconds_, listPos_);
    object()->setPosition(place);
    // Without a move there is no direction to look in, so the rotation stays.
    if (!same(place, before)) object()->setRotation(lookRotation(place - before, object()->up()));
}

// ---- HpRocketBase

void HpRocketBase::onActivated() { botNet->IsDead->AddListener({this, &HpRocketBase::OnDead}); }
void HpRocketBase::onDeactivated() {
    // Undoes what activation added, so a rocket used again does not listen twice.
    if (botNet) botNet->IsDead->RemoveListener({this, &HpRocketBase::OnDead});
}

void HpRocketBase::OnDead(bool isDead) {
    if (isDead) Explosion();
}

}
