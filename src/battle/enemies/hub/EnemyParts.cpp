/*
 * Gives units their small extra behaviours, most of which work without knowing of each other and
 * reach the unit through its BotNetwork, its StateController or a message. Those that listen to
 * messages do so only between activation and deactivation. The longest chain is that of the
 * acceleration: the navigation's start message begins the speeding up, its end sets a flag, and
 * the flag lets the frame check begin the braking near the goal.
 */
#include "battle/enemies/hub/EnemyParts.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/FlameThrow.h"
#include "battle/enemies/hub/StateGraph.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/player/RemotePlayer.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprite.h"
#include "framework/util/TMK_Helper.h"
#include "state/queries/Battle.h"

namespace game {

// Hit boxes that grow as those of other players do, by the numbers for battles against the computer.
class EnemyCollider : public RemotePlayerCollider {
    COMPONENT(EnemyCollider, RemotePlayerCollider);

public:
    Ref<HitBoxConfig> GetHitBoxConfig() override { return ConfigDataHelper::GetPVEHitBoxConfig(); }
};

REGISTER_COMPONENT(EnemyAcceleration);
REGISTER_COMPONENT(EnemyActionWaring);
REGISTER_COMPONENT(EnemyAnimal, OPERATION(Flee));
REGISTER_COMPONENT(EnemyCollider);
REGISTER_COMPONENT(EnemyDetect);
REGISTER_COMPONENT(EnemyDriver);
REGISTER_COMPONENT(EnemyEntity);
REGISTER_COMPONENT(EnemyFinder);
REGISTER_COMPONENT(EnemyFlame);
REGISTER_COMPONENT(EnemyFollow);
REGISTER_COMPONENT(EnemyHandleGoInAnimation);
REGISTER_COMPONENT(EnemyRotationOffset);

// ---- EnemyAcceleration

void EnemyAcceleration::onCreated() { navigation_ = bot->Navigation(); }

void EnemyAcceleration::onActivated() {
    // A unit switched off at full speed must not begin its next life by braking.
    isSpeedUp_ = false;
    if (navigation_) navigation_->SocketO_StartMove->AddListener({this, &EnemyAcceleration::OnStartMove});
}

void EnemyAcceleration::onDeactivated() {
    if (navigation_) navigation_->SocketO_StartMove->RemoveListener({this, &EnemyAcceleration::OnStartMove});
}

void EnemyAcceleration::OnStartMove() {
    stopRoutines();  // or a braking that is still under way has the last word
    startRoutine(SpeedUp());
}

void EnemyAcceleration::onFrame() {
    // SlowDown clears isSpeedUp_, so the braking is not started anew on every frame near the goal.
    auto agent = navigation_ && isSpeedUp_ ? navigation_->navMeshAgent : nullptr;
    if (agent && agent->isEnabled() && agent->isOnMesh() && agent->remainingDistance() < remainingDistance)
        startRoutine(SlowDown());
}

Routine EnemyAcceleration::SpeedUp() {
    float full = navigation_->currentSpeed;
    if (full == 0) co_return;
    // It starts at a third of full speed, not at zero: with full speed 3 and castTime 2 it goes
    // from 1 to 3 at 1.5 a second, in about 1.3 seconds. Braking from 3 to 1 at 0.5 a second takes
    // 4.
    co_await ChangeSpeed(full / 3, full, full / castTime);
    isSpeedUp_ = true;
}

Routine EnemyAcceleration::SlowDown() {
    isSpeedUp_ = false;
    float full = navigation_->currentSpeed;
    co_await ChangeSpeed(full, full / 3, full / 3 / castTime);
}

Routine EnemyAcceleration::ChangeSpeed(float from, float to, float eachSecond) {
    // The exact comparison relies on moveToward landing on its goal instead of stepping past it.
    for (float speed = from; speed != to;) {
        co_await endOfFrame();
        speed = moveToward(speed, to, eachSecond * world().frameTime());
        // Written straight to the agent, so that currentSpeed keeps the full speed from which both
        // routines reckon.
        navigation_->navMeshAgent->speed = speed;
    }
}

// ---- EnemyActionWaring

void EnemyActionWaring::onActivated() {
    SocketO_ActionWarning->Register({this, &EnemyActionWaring::OnActionWarning});
}

void EnemyActionWaring::onDeactivated() { SocketO_ActionWarning->UnRegister(); }

void EnemyActionWaring::OnActionWarning() {
    if (auto bots = BotManager::Instance())
        bots->SocketO_BotActionWarning->Publish(Ref(object()), warningSource, timeToShow);
}

// ---- EnemyAnimal, EnemyDetect, EnemyDriver

void EnemyAnimal::Setup(Ref<StateController> controller) { controller_ = controller; }

void EnemyAnimal::Flee() {
    if (controller_) controller_->TransitionToState(currentState);
}

void EnemyDetect::onTriggerEntered(Collider& other) { GoOff(); }

void EnemyDetect::onFrame() {
    auto player = TUtilities::Player();
    if (player && length(TUtilities::SetPosY(player->position() - object()->position(), 0)) < reach) GoOff();
}

void EnemyDetect::GoOff() {
    auto unit = object()->getAbove<BotNetwork>();
    // onFrame calls this on each frame while the player is near, and the trigger may do so too;
    // once the unit is dead, further calls end here.
    if (!unit || unit->Dead) return;
    // Comes before the damage, so that it is already set when the unit dies of it.
    unit->SetExplosion();
    unit->BotTakeDamage(false, unit->Id(), 1000, false);
}

void EnemyDriver::Turn(float turn) {
    // MaxTurnAngle works as a factor, not as a limit: at 0.5, a turn of 30 gives 15 degrees. The
    // driver's animation gets the turn itself.
    if (axleController) axleController->setLocalEulerAngles({xOffset, MaxTurnAngle * turn, 0});
    if (driver) driver->setNumber("angle", turn);
}

// ---- EnemyFinder

void EnemyFinder::Setup(Ref<StateController> state) {
    controller_ = state;
    cooldown_ = 0;
}

Ref<SceneObject> EnemyFinder::FindTarget(bool forceSearch) {
    auto stats = controller_ ? controller_->enemyStats : nullptr;
    // Time passes only through the calls themselves, one frame's worth for each, so the interval
    // is right when this is called once a frame. A forced search also starts the wait again.
    if (!stats || (!forceSearch && cooldown_ < stats->searchInterval)) {
        cooldown_ += world().frameTime();
        return nullptr;
    }
    cooldown_ = 0;
    controller_->targetIsPlayer = !stats->IsFriend;
    return stats->IsFriend ? FindHostile() : TUtilities::Player();
}

// Soldiers first, then vehicles, then fliers; where there are enough, one that no friend has taken.
Ref<SceneObject> EnemyFinder::FindHostile() const {
    auto bots = BotManager::Instance();
    auto hostiles = bots->GetBotNetNotFriend();
    if (!hostiles || hostiles.isEmpty()) return nullptr;
    auto taken = bots->GetFriendTargets();
    for (auto kind : {&BotManager::HeliSupportSoldierTarget, &BotManager::HeliSupportVehicleTarget,
                      &BotManager::HeliSupportFlyTarget}) {
        auto points = (bots.get()->*kind)(hostiles);
        // With 2 friends and 3 soldiers the taken ones are left out, and if each friend holds one
        // target, a soldier remains. With 3 friends and 3 soldiers none is left out, and friends
        // may share a target.
        if (taken && bots->GetFriendAmount() < points.size())
            for (auto& point : taken) points.remove(point);
        if (!points.isEmpty()) return TMK_Helper::PickRandom(points);
    }
    // No kind offered a point, so any hostile will do.
    return TMK_Helper::PickRandom(hostiles)->legal;
}

// ---- EnemyFlame

void EnemyFlame::ActiveFlameByBotType(int botType) {
    // A blank record, made only to put its type to the tests below.
    EnemyStats kind;
    kind.Type = botType;
    active_ = kind.IsFlamer() || kind.IsSpecialFlamer() ? flamethrowerCurve
              : kind.IsFlowFlamer()                     ? FlameFlow
              : kind.IsThrowerFlamer()                  ? flameSweep
                                                        : nullptr;
    // With no matching kind active_ is null, and all the flames go off.
    for (auto& flame : {flamethrowerCurve, flameSweep, FlameFlow})
        if (flame) flame->object()->setActive(flame == active_);
}

void EnemyFlame::StopFire() {
    if (active_) active_->StopFire();
}

float EnemyFlame::GetLifeTime() const { return active_ ? active_->GetLifeTime() : 2; }

// ---- EnemyFollow, EnemyRotationOffset

Routine EnemyFollow::SmoothLerp(Vec3 finalPos) {
    Vec3 start = object()->position();
    for (float elapsed = 0; elapsed < timeMoving;) {
        // Reckoned from the fixed start, which keeps the pace even: after a quarter of timeMoving
        // the unit has gone a quarter of the way.
        object()->setPosition(lerp(start, finalPos, elapsed / timeMoving));
        elapsed += world().frameTime();
        co_await nextFrame();
    }
}

void EnemyRotationOffset::Rotate(float turretOffset) {
    // Back to rest first, so that turns do not add up: a call with 30 and then one with 40 ends at
    // 40, not at 70. The turn itself is about the world's vertical, even when the parent is
    // tilted.
    object()->setLocalRotation(NoRotation);
    object()->setRotation(angleAxis(turretOffset, Up) * object()->rotation());
}

}
