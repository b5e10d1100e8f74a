/*
 * Moves scripted units and their parts: the fall of dead soldiers, the rocking of a vehicle's
 * body, and free helpers for aiming, driving and firing. A soldier's death runs from the message
 * through a short wait to the choice of a throw point; that gives the height of his resting place,
 * to which onFrame then glides him. A shot starts two routines, one for each axis of the body. The
 * helpers keep nothing between calls, so the aiming ones must be called frame after frame by their
 * user.
 */
#include "battle/enemies/hub/ScriptedUnits.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/Detonation.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/scene/Pace.h"
#include "engine/view/Renderer.h"
#include "framework/util/Extensions.h"

namespace game {

REGISTER_COMPONENT(D_DeadByExplosion);
REGISTER_COMPONENT(D_Tank_Shot);
REGISTER_COMPONENT(D_INPUT_Head);

// ---- D_DeadByExplosion

Vec3 ThrowPoint(const SceneObject& soldier, float deathStyle) {
    // Dividing by 0.01111 makes about 90 degrees of each whole step: style 3 is straight behind
    // the soldier, 4 a quarter turn from there, 5 in front.
    return soldier.position() + angleAxis((deathStyle - 3) / 0.01111f, Up) * (soldier.forward() * -6.f);
}

void D_DeadByExplosion::onActivated() {
    // Stops a glide left over from an earlier life.
    settling_ = false;
    Bot->IsDead->AddListener({this, &D_DeadByExplosion::SetOnDead});
    Bot->DamageGet->AddListener({this, &D_DeadByExplosion::GetCurrentDamageGet});
}

void D_DeadByExplosion::onDeactivated() {
    if (!Bot) return;
    Bot->IsDead->RemoveListener({this, &D_DeadByExplosion::SetOnDead});
    Bot->DamageGet->RemoveListener({this, &D_DeadByExplosion::GetCurrentDamageGet});
}

void D_DeadByExplosion::SetOnDead(bool isDead) {
    if (!isDead) return;
    // A heavy hit is the end of the jeep too: he stays in the wreck.
    auto carrier = object()->parent() ? object()->parent()->getAbove<BotNetwork>() : nullptr;
    // The damage is the last one heard, so DamageGet has to arrive before IsDead for the fatal hit
    // to count. At 499 he leaves the jeep, at 500 he stays.
    if (currentDamage_ < 500 && carrier && carrier->Stats() && carrier->Stats()->IsJeepCar())
        object()->setParent(nullptr);
    // A component that is switched off does not begin the fall.
    if (isRunning()) startRoutine(delayOnDead());
}

Routine D_DeadByExplosion::delayOnDead() {
    co_await seconds(0.3f);
    // Whoever still has a parent after the wait stays with it, so only a detached soldier is laid
    // down.
    if (!object()->parent()) SwitchDead(Bot->SocketI_GetDeathStyle->Call());
}

// Styles from 3 on fall by side, 1 falls a metre back, and 0 falls 2.3 m back or 6 for a suicide
// attacker. Other values, such as 2, leave him where he is.
void D_DeadByExplosion::SwitchDead(float deathStyle) {
    Vec3 place = object()->position(), ahead = object()->forward();
    if (deathStyle >= 3)
        PointDead(ThrowPoint(*object(), deathStyle));
    else if (deathStyle == 1)
        PointDead(place - ahead);
    else if (deathStyle == 0)
        PointDead(place - ahead * (Bot->Stats()->IsSuicideAttack() ? 6 : 2.3f));
}

// Only the height comes from the throw point; x and z stay his own. A soldier at height 4 over
// ground at 1 ends at 1, and at 2.5 if no ground is found.
void D_DeadByExplosion::PointDead(Vec3 throwPoint) {
    restingPlace_ = object()->position();
    // Starting five metres up also finds ground that lies higher than the throw point.
    auto ground = TUtilities::GroundBelow(throwPoint + Up * 5.f, 50, groundMask);
    restingPlace_.y = ground ? ground->y : restingPlace_.y - 1.5f;
    // Pitch and roll go to zero while the yaw is left alone, so he keeps his heading.
    Tween::rotation(*object(), {Axis::X, 0}, 0.5f);
    Tween::rotation(*object(), {Axis::Z, 0}, 0.5f);
    settling_ = true;
    progress_ = 0;
}

void D_DeadByExplosion::onFrame() {
    if (!settling_ || progress_ > 1 || object()->parent()) return;
    // The glide lasts about a hundred counted frames, and stops for good once progress exceeds 1.
    progress_ += 0.01f * framesPassed();
    // Starts from the present position, not the first one, so each step covers a share of what is
    // left.
    object()->setPosition(lerp(object()->position(), restingPlace_, eased(progress_)));
}

// ---- D_Tank_Shot

constexpr float TiltForEachDegree = 0.05f;

void D_Tank_Shot::TankShot() {
    // A signed angle is needed, since both routines take its size and its sign apart.
    float yaw = TUtilities::ConvertAngle180(Yaw->localEulerAngles().y);
    startRoutine(MoveBodyX(yaw));
    startRoutine(MoveBodyZ(yaw));
}

Routine D_Tank_Shot::MoveBodyX(float turretYaw) {
    float backwards = std::abs(turretYaw) - 90;
    if (backwards != 0) {
        Tween::localRotation(*body, {backwards * TiltForEachDegree, 0, 0}, 0.15f);
        // Just longer than the tween of 0.15 seconds, so the swing back starts after that has
        // ended.
        co_await seconds(0.16f);
        Tween::localRotation(*body, {backwards < 0 ? 2.f : -2.f, 0, 0}, 0.2f);
    }
    co_await seconds(0.27f);
    Tween::localRotation(*body, Vec3(0), 0.3f);
}

Routine D_Tank_Shot::MoveBodyZ(float turretYaw) {
    // Measures the distance from the vehicle's long axis: yaw 90 tilts by 4.5 degrees, 120 counts
    // as 60 and tilts by 3, and -120 tilts by -3.
    float sideways = std::abs(turretYaw) <= 90 ? turretYaw : std::copysign(180.f, turretYaw) - turretYaw;
    Tween::localRotation(*body, {0, 0, sideways * TiltForEachDegree}, 0.15f);
    co_await seconds(0.2f);
    Tween::localRotation(*body, Vec3(0), 0.3f);
}

// ---- D_Synthetic

namespace D_Synthetic {

// Points are added to what the lists already hold, so a second call doubles them. A missing house
// or list is passed over.
void ListPoint(const List<Vec3>& listMove, const List<Vec3>& listSpawnBot, const Ref<BotNetwork>& Bot) {
    auto house = Bot ? Bot->House : nullptr;
    if (!house) return;
    if (listMove && house->BotDestinations)
        for (auto& point : house->BotDestinations) listMove.add(ToVector3(point));
    if (listSpawnBot && house->HouseHidePositions)
        for (auto& cover : house->HouseHidePositions) listSpawnBot.add(ToVector3(cover->Hide));
}

void BackTurret(SceneObject& Yaw, SceneObject& Pitch, float timebackYaw, float timebackPitch) {
    // Running tweens are ended first, or they would go on turning the parts against the way back.
    Tween::cancelAll(Yaw);
    Tween::cancelAll(Pitch);
    Tween::localRotation(Yaw, Vec3(0), timebackYaw);
    Tween::localRotation(Pitch, Vec3(0), timebackPitch);
}

// The local angles of Check become the goal, so Check must share the frame in which Yaw and Pitch
// are measured. At speed 5 and a frame of 0.02 seconds a tenth of the remaining angle is covered,
// so the turn slows near its end. The result ignores the pitch.
bool Yaw_Pitch(const SceneObject& target, SceneObject& Check, SceneObject& Yaw, SceneObject& Pitch,
               float speedYaw, float SpeedPitch) {
    Check.lookAt(target.position());
    Vec3 goal = Check.localEulerAngles();
    float step = world().frameTime();
    Yaw.setLocalEulerAngles({0, lerpAngle(Yaw.localEulerAngles().y, goal.y, step * speedYaw), 0});
    Pitch.setLocalEulerAngles({lerpAngle(Pitch.localEulerAngles().x, goal.x, step * SpeedPitch), 0, 0});
    return std::abs(Yaw.localEulerAngles().y - goal.y) < 1;
}

bool Yaw_Pitch1(const SceneObject& target, SceneObject& Check, SceneObject& Yaw, SceneObject& Pitch,
                float speedYaw, float SpeedPitch) {
    // Aiming from the gun's own pivot matters for near targets, where an offset changes the angle
    // most.
    Check.setPosition(Pitch.position());
    return Yaw_Pitch(target, Check, Yaw, Pitch, speedYaw, SpeedPitch);
}

void YawPitch_LookAt(const SceneObject& target, SceneObject& Yaw, SceneObject& auxiliary, float speed_Yaw,
                     float Q) {
    auxiliary.setPosition(target.position());
    // Both positions are local, so auxiliary and Yaw need the same parent. Dropping the height
    // keeps the turn level.
    Vec3 way = TUtilities::SetPosY(auxiliary.localPosition() - Yaw.localPosition(), 0);
    Yaw.setLocalRotation(slerp(Yaw.localRotation(), lookRotation(way), speed_Yaw * Q));
}

// Only turns the unit, by 30 degrees over 1.5 seconds, and only when the way is blocked; the agent
// gets no order.
bool MovingBack(NavAgent& agent, Vec3 position, bool turnRight, SceneObject& unit) {
    bool blocked = navigation::isBlocked(agent.object()->position(), position);
    if (blocked) Tween::rotation(unit, {Axis::Y, unit.eulerAngles().y + (turnRight ? 30.f : -30.f)}, 1.5f);
    return blocked;
}

void MovingNAV(NavAgent& agent, Vec3 position) {
    agent.setStopped(false);
    agent.setDestination(position);
}

// Uses the straight line, so a detour takes longer than this says. 30 m at speed 5 gives 6
// seconds; the speed must not be zero.
float TimeToMoving(Vec3 from, Vec3 to, const NavAgent& agent) { return distance(from, to) / agent.speed; }

bool Findirection(Vec3 target, SceneObject& direction) {
    // The object stays turned to the target after the call.
    direction.lookAt(target);
    return ConvertAngle180(direction.localEulerAngles().y) < 0;
}

void Turn(Vec3 target, SceneObject& direction, float YRotation) {
    if (YRotation > 20) direction.lookAt(target);
}

bool DistanceTarget(Vec3 position, const SceneObject& unit) {
    return distance(unit.position(), position) < 2;
}

void SpawmExplosion(const Ref<SceneObject>& explosion, const Ref<BotNetwork>& bot, Vec3 position,
                    int areaIndex, bool isOutRadius) {
    Detonation{.effect = explosion, .place = position, .unitsOwn = isOutRadius}.ExplodeAs(bot, areaIndex);
}

// Three shots take 3 * 1.5 + 0.1 = 4.6 seconds. A unit that dies midway fires no more, yet the
// routine runs its full time.
Routine Firing(int count, Ref<EnemyShooter> shooter, Ref<BotNetwork> bot, Ref<SceneObject> player) {
    for (int i = 0; i < count; ++i) {
        // Refilled before each shot, so the shooter does not run dry within the series.
        shooter->bullets = count;
        if (!bot->Dead) {
            bot->state->isAttacking = true;
            shooter->Fire_Case(player);
        }
        co_await seconds(1.5f);
    }
    co_await seconds(0.1f);
}

Routine BulletLine(Ref<BotNetwork> bot, Ref<SceneObject> muzzle, Ref<SceneObject> hitEffect) {
    return Burst{.lead = 0.3f, .tail = 1, .muzzle = muzzle, .impact = hitEffect}.Fire(bot);
}

// The fill shrinks at once and the trail follows a second later: a fill of 1 less 0.2 shows 0.8,
// with the trail still at its old width meanwhile. The width is read after the wait, so it
// includes hits that came during it.
Routine hpBar(Ref<SceneObject> fill, Ref<SceneObject> trail, Ref<SceneObject> back, float amount) {
    if (fill->localScale().x > 0) {
        fill->get<Renderer>()->setColor({0, 1, 0, 1});
        fill->setLocalScale(fill->localScale() - Right * amount);
    }
    co_await seconds(1);
    trail->get<Renderer>()->setColor({0.5f, 0.5f, 0.5f, 1});
    trail->setLocalScale({fill->localScale().x, trail->localScale().y, trail->localScale().z});
    back->get<Renderer>()->setColor({0, 0, 0, 1});
}

}

}
