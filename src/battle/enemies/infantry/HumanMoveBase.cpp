/*
 * Walks a soldier along navigation paths and settles his body when he dies. CheckParent waits
 * until he has no parent; then SetBotMove picks a goal on the mesh, CalculatePath plans the way,
 * and BotMoveAction follows it corner by corner, with pathIter as the corner he is heading for.
 * Walking and falling are both entries in botAction, so OnDead clears it before a fall can be
 * added. How the body leaves depends on the animator's DeadType, which has to be set before the
 * death.
 */
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/enemies/hub/ScriptedUnits.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/Log.h"
#include "engine/math/RandomPoint.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/scene/World.h"
#include "framework/util/Extensions.h"

namespace game {

REGISTER_COMPONENT(HumanBase);
REGISTER_COMPONENT(HumanMoveBase);

using namespace TUtilities;

// ---- life

void HumanMoveBase::onActivated() {
    // Comes first, since it fills in botNet, botAgent and ator, which the rest uses.
    CheckInput();
    target = Player();
    botNet->IsDead->AddListener({this, &HumanMoveBase::OnDead});
    for (auto& hit : {botNet->IsHit1, botNet->IsHit2, botNet->IsHit3})
        hit->AddListener({this, &HumanMoveBase::OnGetHit});
    botAction.clear();
    edgesUntil_ = 0;
    endDestination = destination = Nowhere;
    tempMoveSpeed = 4;
    if (auto stats = botNet->Stats()) moveSpeed = tempMoveSpeed = stats->moveSpeed;
    if (rotaBody) rotaBody->setLocalRotation(NoRotation);
    // He may be sitting on a carrier. CheckParent switches the agent on once he is free.
    botAgent->setEnabled(false);
    if (ator) {
        ator->speed = 1;
        ator->restart();
    }
    callLater({this, &HumanMoveBase::CheckParent}, 0.3f);
}

void HumanMoveBase::onDeactivated() {
    // A CheckParent still pending would otherwise set him walking after he has been switched off.
    cancelCalls();
    stopRoutines();
    LeaveCar();
    Tween::cancelAll(*object());
    if (!botNet) return;
    botNet->IsDead->RemoveListener({this, &HumanMoveBase::OnDead});
    for (auto& hit : {botNet->IsHit1, botNet->IsHit2, botNet->IsHit3})
        hit->RemoveListener({this, &HumanMoveBase::OnGetHit});
}

void HumanMoveBase::CheckInput() {
    TUtilities::CheckInput(botNet, object(), "BotNetwork");
    TUtilities::CheckInput(botAgent, object(), "NavAgent");
    if (!ator) ator = object()->getBelow<Animator>();
    if (!ator) Log::error("Không tìm thấy Ator trong Bot");  // the unit has none
}

bool HumanMoveBase::IsAlive() const { return botNet && !botNet->Dead; }

// The kind of death is kept in the animator itself, so the code and the clips go by one value.
int HumanMoveBase::DeadType() const { return int(ator->number("DeadType")); }

void HumanMoveBase::CheckParent() {
    if (!IsAlive()) return;
    // Nobody tells him that he has been let go, so he looks every 0.1 s.
    if (object()->parent()) return callLater({this, &HumanMoveBase::CheckParent}, 0.1f);
    botAgent->setEnabled(true);
    SetBotMove();
    startRoutine(ReCalculatorPath());
    OnOutParentDone();
}

// ---- walking

void HumanMoveBase::SetBotMove(Ref<Vector3D> inputDestination) {
    if (!IsAlive() || !BotManager::Instance()) return;
    // An agent that is on but stands off the mesh cannot walk anywhere, so he is killed rather
    // than left standing.
    if (botAgent->isEnabled() && !botAgent->isOnMesh()) return ForceKill(botNet);
    Vec3 wanted = inputDestination ? ToVector3(inputDestination) : GetBotDestinations(botNet), onMesh;
    // A goal less than 1 m away, an agent that is off, or no mesh within 3 m of the goal all lead
    // to another try in a second. That try passes null, so it asks for a fresh goal even if this
    // one was given.
    if (distance(wanted, object()->position()) < 1 || !botAgent->isEnabled() ||
        !FindPosOnNav(wanted, 3, onMesh)) {
        botAction.remove({this, &HumanMoveBase::BotMoveAction});  // it would ask again in every frame
        startRoutine(SetBotMoveDelay(1, nullptr));
        return;
    }
    endDestination = onMesh;
    // Has to come before CalculatePath, which does nothing while the agent is stopped.
    botAgent->setStopped(false);
    CalculatePath();
    // CalculatePath may have killed him, and a second entry would move him twice a frame.
    if (IsAlive() && !botAction.has({this, &HumanMoveBase::BotMoveAction}))
        botAction.add({this, &HumanMoveBase::BotMoveAction});
}

Routine HumanMoveBase::SetBotMoveDelay(float delayTime, Ref<Vector3D> destinations) {
    co_await seconds(delayTime);
    SetBotMove(destinations);
}

bool HumanMoveBase::PlanPath() {
    NavPath path;
    // A failed plan leaves the present path and pathIter as they are.
    if (!botAgent->calculatePath(endDestination, path)) return false;
    m_Path = std::move(path);
    // Corner 0 is the start of the path, where he already stands.
    pathIter = 1;
    return true;
}

// A goal that cannot be reached wanders off a few metres at a time.
void HumanMoveBase::CalculatePath() {
    if (!IsAlive() || !botAgent->isOnMesh() || botAgent->isStopped()) return;
    m_Path = {};
    for (int tries = 0; tries < 100; ++tries) {
        if (PlanPath()) return OnCalculatePathSuccess();
        Vec3 aside = normalized(SetPosY(randomInBall(), 0)) * float(random().range(3, 5)), found;
        // The shifted goal is kept, so each further try starts from it and may drift far from the
        // first one. After 100 failures he is killed.
        if (FindPosOnNav(endDestination + aside, 6, found)) endDestination = found;
    }
    ForceKill(botNet);
}

Routine HumanMoveBase::ReCalculatorPath() {
    while (reCalcuratorPath) {
        co_await seconds(1.5f);
        // Uses PlanPath, not CalculatePath: a failure here neither shifts the goal nor kills him,
        // and he walks on along the old path.
        if (IsAlive() && botAgent->isEnabled() && !botAgent->isStopped() && botAgent->isOnMesh() &&
            isFinite(endDestination) && !object()->parent())
            PlanPath();
    }
}

void HumanMoveBase::BotMoveAction() {
    Vec3 place = object()->position();
    int corners = int(m_Path.corners.size());
    // The path is empty or used up. With a radius of 0.5 he has arrived if the goal is within 1.5
    // m; otherwise he asks for a new one.
    if (pathIter >= corners) {
        if (distance(place, endDestination) <= botAgent->radius + 1) return OnBotStopMove();
        return SetBotMove();
    }
    destination = m_Path.corners[pathIter];
    // The corner is taken at his own height, so he turns without tilting.
    RotaToTarget(*object(), SetPosY(destination, place.y), rotaSpeed);
    if (distance(place, destination) <= botAgent->radius + 0.1f) {
        if (++pathIter == corners) OnBotStopMove();
    } else if (botAgent->isEnabled() && botAgent->isOnMesh())
        Walk(world().frameTime() * tempMoveSpeed);
}

// He turns in a bow, and may end up behind a wall that his path led round.
void HumanMoveBase::Walk(float metres) {
    constexpr float TimeToGetRound = 1;  // seconds
    if (world().time() < edgesUntil_) return EdgeTowards(*botAgent, endDestination, metres);
    const Vec3 before = object()->position();
    botAgent->move(object()->forward() * metres);
    // Less than a quarter of the step means he is blocked. At 4 metres a second and 0.02 s a frame
    // the step is 0.08 m, so under 0.02 m sends him edging straight for the goal for the next
    // second.
    if (distance(before, object()->position()) < metres / 4) edgesUntil_ = world().time() + TimeToGetRound;
}

void HumanMoveBase::OnBotStopMove() {
    destination = Nowhere;
    // A stopped agent also keeps ReCalculatorPath from planning, until SetBotMove starts it again.
    if (botAgent->isEnabled()) botAgent->setStopped(true);
    botAction.remove({this, &HumanMoveBase::BotMoveAction});
    OnStopMove();
}

void HumanMoveBase::StopMove(float stopTime) {
    if (object()->isActive()) startRoutine(HumanStopMove(stopTime));
}

Routine HumanMoveBase::HumanStopMove(float stopTime) {
    moveSpeed = 0;
    co_await seconds(stopTime);
    moveSpeed = tempMoveSpeed;
}

// ---- hits and death

void HumanMoveBase::OnGetHit() { ator->setTrigger("GetHit"); }

void HumanMoveBase::OnDead(bool isDead) {
    if (!isDead) return;
    // StartOnCarIE may have halted the animator, and the death has to play.
    ator->speed = 1;
    botAction.clear();
    switch (DeadType()) {
    case Skid:
        return callLater({this, &HumanMoveBase::SetNullParent}, 0.5f);
    case Chute:
        return;
    case Rope:
        return SetNullParent();
    case JeepBlast:
        // Only the height of the ground 6 m ahead is used. The blast then shares the jeep's course
        // and leaves the parent after 0.3 s.
        SettleAt(object()->position() + object()->forward() * 6.f);
        [[fallthrough]];
    case Jeep:
    case Thrown:
        startRoutine(SetNullParentAffterTime(0.3f));
        return;
    default:
        startRoutine(CheckDeadByExPlosion());
    }
}

Routine HumanMoveBase::CheckDeadByExPlosion() {
    botAgent->setEnabled(false);
    co_await seconds(0.05f);
    // Both values are read after the wait, so ones set just after the death still count. Kinds
    // from Boat upwards are not turned into a throw.
    if (botNet->DeadByExplosion == 0 || DeadType() >= Boat) co_return;
    SettleAt(ThrowPoint(*object(), botNet->DeadByExplosion));
    ator->setNumber("ExplosionDead", botNet->DeadByExplosion);
    ator->setNumber("DeadType", Thrown);
}

// His clip carries him there; only the height is the code's.
void HumanMoveBase::SettleAt(Vec3 throwPoint) {
    auto ground = GroundBelow(throwPoint + Up * 5.f, 50, groundLayer);
    // Without ground from 5 m above the point to 45 m below it, he keeps his height and tilt.
    if (!ground) return;
    object()->setEulerAngles({0, object()->eulerAngles().y, 0});
    Tween::position(*object(), {Axis::Y, ground->y}, 0.5f);
}

void HumanMoveBase::SetNullParent() {
    object()->setParent(nullptr);
    // The landing place is fixed at the start of the fall. With no ground within 100 m he falls
    // that far and lands there.
    landPos_ =
        GroundBelow(object()->position(), 100, groundLayer).value_or(object()->position() - Up * 100.f);
    dropSpeed_ = 15;
    Tween::localRotation(*object(), {0, object()->localEulerAngles().y, 0}, 0.5f);
    botAction.add({this, &HumanMoveBase::DropOnMh6});
}

void HumanMoveBase::DropOnMh6() {
    dropSpeed_ += world().frameTime() * 4;
    object()->setPosition(moveToward(object()->position(), landPos_, dropSpeed_ * world().frameTime()));
    // The height alone counts, and moveToward cannot overshoot it. The entry then removes itself,
    // which ends the fall.
    if (object()->position().y > landPos_.y) return;
    if (DeadType() != Jeep) ator->setTrigger("Landed");
    botAction.remove({this, &HumanMoveBase::DropOnMh6});
}

Routine HumanMoveBase::SetNullParentAffterTime(float delayTime) {
    co_await seconds(delayTime);
    object()->setParent(nullptr);
}

void HumanMoveBase::SetBotDropDie() {
    // Set before the trigger, so that the landing it starts finds the right type.
    SetLandType(1);
    ator->setTrigger("Landed");
}

void HumanMoveBase::SetLandType(float landType) { ator->setNumber("LandType", landType); }

void HumanMoveBase::SetAnimDead(int deadType, int ExplosionType) {
    ator->setNumber("DeadType", float(deadType));
    // A negative type means "leave it": ExplosionDead keeps its last value.
    if (ExplosionType >= 0) ator->setNumber("ExplosionDead", float(ExplosionType));
}

void HumanMoveBase::SetbotDeadAroundCar() {
    SetAnimDead(Thrown, -1);
    ator->setTrigger("Dead");
}

}
