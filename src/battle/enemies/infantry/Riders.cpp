/*
 * Seats soldiers on a carrier and gets them off it again: by a jump, on foot, by a blast, or by
 * clearing the seats. A soldier with a HumanMoveBase follows his own script and is mostly just
 * told what happens; for the others the clips, agent and movement are switched from here. The
 * routines take their Rider by value, so they do not depend on the list while they wait, and they
 * check his state again before they go on. Seat fills the list that JumpOut and BlowOffNear use,
 * while KillOn and PutAwayFrom go by who hangs below the seats.
 */
#include "battle/enemies/infantry/Riders.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/ScriptedUnits.h"
#include "battle/enemies/infantry/BotAnimatorController.h"
#include "battle/enemies/infantry/EnemyDrop.h"
#include "battle/enemies/infantry/EnemyMove.h"
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Enumerations.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "framework/util/Extensions.h"
#include "framework/util/TMK_Helper.h"
#include "state/queries/Bots.h"

namespace game {

// ---- one rider

Rider::Rider(Ref<BotNetwork> soldier) :
    Carried(soldier), humanMove(soldier->object()->get<HumanMoveBase>()) {}

bool Rider::IsWithin(float metres, Vec3 of) const {
    return TUtilities::CheckDistance(botNet->object()->position(), of, metres);
}

void Rider::Detach() const { botNet->object()->setParent(nullptr); }

void Rider::Pose(const Ref<ClipSet>& clips, const char* state) const {
    SceneObject& soldier = *botNet->object();
    // The agent goes off first, or it could pull him from his seat; the clips are changed before
    // the state that is to play from them.
    if (auto agent = soldier.get<NavAgent>()) agent->setEnabled(false);
    if (auto moves = soldier.getBelow<BotAnimatorController>()) moves->ChangeBoadController(true, clips);
    if (auto animator = soldier.getBelow<Animator>()) animator->play(state);
}

void Rider::SitOnBoat(const Ref<ClipSet>& clips) const {
    if (humanMove) return humanMove->SetStartOnBoad();
    Pose(clips, "BoadIdle");
    botNet->object()->setLocalPosition(Vec3(0));
    // He sits with his back to the seat's forward direction.
    botNet->object()->setLocalEulerAngles({0, 180, 0});
}

Routine Rider::JumpOutOldBot(Rider rider) {
    // A random delay of up to half a second keeps the men from jumping in step.
    co_await seconds(random().range(0.f, 0.5f));
    if (!rider.IsAlive()) co_return;
    SceneObject& soldier = *rider.botNet->object();
    auto animator = soldier.getBelow<Animator>();
    if (animator) animator->setTrigger("JumpOutBoat");
    co_await seconds(0.5f);
    // The half second before this lets the jump clip begin, so that the length read is its own.
    // With a 2 s clip he leaves the boat after 0.5 + 1.25 = 1.75 s.
    if (animator) co_await seconds(animator->state().length - 0.75f);
    if (!rider.IsAlive()) co_return;
    rider.Detach();
    if (auto moves = soldier.getBelow<BotAnimatorController>()) moves->ChangeBoadController(false, nullptr);
    soldier.getOrAdd<EnemyMove>()->SetMoveImmediate(0);
}

Routine Rider::JumpDown(Rider rider, Ref<ClipSet> clips, float time) {
    rider.Detach();
    rider.Pose(clips, "BoadJump");
    co_await seconds(time);
    // He may have died and been used again during the wait; then this routine must leave him
    // alone. If he has only died, his clips still change back, but his agent stays off.
    if (!rider.IsSameLife()) co_return;
    if (auto moves = rider.botNet->object()->getBelow<BotAnimatorController>())
        moves->ChangeJumpController(false);
    auto navigation = rider.botNet->Navigation();
    if (!rider.IsAlive() || !navigation) co_return;
    navigation->IsSetAgentActive = true;
    navigation->EnableNavMeshAgent(true);
    navigation->SetMoveDestination();
}

Routine Rider::StepOut(Rider rider, Ref<BotNetwork> carrier, Ref<SceneObject> exit, int carType,
                       Ref<ClipSet> clips, float scripted, float posed) {
    SceneObject& soldier = *rider.botNet->object();
    // Placing him at the exit first matters, since JumpDown detaches him at once and he falls from
    // where he is.
    soldier.setParent(exit.get());
    soldier.setLocalPosition(Vec3(0));
    soldier.setLocalRotation(NoRotation);
    if (!rider.humanMove) {
        co_await JumpDown(rider, clips, posed);
        co_return;
    }
    rider.humanMove->SetStartOnCar(carrier, carType);
    // The wait gives the script time to bring him out; a rider without one takes `posed` seconds
    // in JumpDown instead.
    co_await seconds(scripted);
}

void Rider::Board(const Ref<ClipSet>& clips, void (HumanMoveBase::*pose)()) const {
    // The caller names the pose that fits its carrier, so one method serves several of them.
    if (humanMove) return (*humanMove.*pose)();
    Pose(clips, "BoadIdle");
    botNet->object()->getOrAdd<EnemyDrop>()->SetDropType(EnemyDrop::DropType::HeliBellUH);
}

void Rider::WalkOff() const {
    SceneObject& soldier = *botNet->object();
    Detach();
    // Ends the drop that Board gave him, before he is set on the ground.
    if (auto fall = soldier.get<EnemyDrop>()) fall->LandDone();
    Vec3 ground;
    // He needs a place on the mesh within 15 m to walk from; without one he dies.
    if (!navigation::nearest(soldier.position(), 15, ground)) return Kill();
    soldier.setPosition(ground);
    soldier.setEulerAngles({0, soldier.eulerAngles().y, 0});
    // From here a scripted soldier sees to his own way.
    if (humanMove) return;
    if (auto moves = soldier.getBelow<BotAnimatorController>()) moves->ChangeBoadController(false, nullptr);
    soldier.getOrAdd<EnemyMove>()->SetMoveImmediate(0);
}

void Rider::BlowOff() const {
    constexpr int Backwards = 5;  // of the deaths by explosion
    if (humanMove) {
        // The kind of death is chosen before Kill, in both branches, so that it is in place when
        // he dies.
        humanMove->SetAnimDead(HumanMoveBase::Thrown, Backwards);
        Kill();
        Detach();
        return;
    }
    Detach();
    botNet->DeadByExplosion = Backwards;
    Kill();
    if (auto fall = botNet->object()->getBelow<D_DeadByExplosion>()) fall->SwitchDead(Backwards);
}

// ---- all on the seats

void Riders::Seat(const Cargo::Entries& entries, const Seats& seats, const Ref<ClipSet>& clips) {
    list.clear();
    auto order = Shuffled(seats);
    for (int i = 0; i < entries.size() && !order.isEmpty(); ++i) {
        // With more soldiers than seats the count wraps round: on 4 seats the sixth man shares the
        // second of the shuffled order. Without seats the loop does not run, which also keeps this
        // from dividing by zero.
        auto seat = order[i % order.size()];
        if (auto soldier = Cargo::Spawn(entries[i], seat->position(), seat.get()))
            list.emplace_back(soldier).SitOnBoat(clips);
    }
}

void Riders::JumpOut(Component& carrier) {
    for (auto& rider : list) {
        // The dead stay on board.
        if (!rider.IsAlive()) continue;
        if (rider.humanMove)
            rider.humanMove->StartJumpOutBoad();
        else
            carrier.startRoutine(Rider::JumpOutOldBot(rider));
    }
}

bool Riders::AnyAlive() const { return std::ranges::any_of(list, &Rider::IsAlive); }

void Riders::BlowOffNear(Vec3 position) const {
    // The loop runs over a copy, since a death may change the list while it is being walked.
    for (auto rider : std::vector(list))
        if (rider.IsAlive() && rider.IsWithin(3, position)) rider.BlowOff();
}

static List<Ref<BotNetwork>> soldiersOn(const Riders::Seats& seats) {
    // All are gathered before anything is done to them, so KillOn can detach them without
    // disturbing the search.
    auto soldiers = List<Ref<BotNetwork>>::empty();
    for (auto& seat : seats) soldiers.addAll(seat->getAllBelow<BotNetwork>(true));
    return soldiers;
}

void Riders::KillOn(const Seats& seats) {
    for (auto& soldier : soldiersOn(seats)) {
        // One already dead is not killed twice, but is hidden and taken off the seat like the
        // rest.
        if (!soldier->Dead) TUtilities::ForceKill(soldier);
        soldier->object()->setActive(false);
        soldier->object()->setParent(nullptr);
    }
}

void Riders::PutAwayFrom(const Seats& seats) {
    auto bots = BotManager::Instance();
    for (auto& soldier : soldiersOn(seats))
        if (bots) bots->startRoutine(bots->WaitAndHide(soldier, false, true, 0));
}

}
