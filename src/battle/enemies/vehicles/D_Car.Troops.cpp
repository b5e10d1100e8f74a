/*
 * Covers what the car carries and what happens to it when hit. A jeep's soldiers are spawned into
 * their seats at activation and kept in listBot, while other carriers spawn theirs one by one at
 * the exit from listBotID. ArriveToUnload decides at each arrival whether to unload, drive on or
 * vanish; StopAndUnload then turns the car into an obstacle, and JumpOut or Unload ends that state
 * before it moves again. Death stops the pending calls and settles the cargo, and the status
 * effects run as timed routines that undo their own changes.
 */
#include "battle/enemies/vehicles/D_Car.h"
#include "battle/effects/RocketEffect.h"
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/AnimationManager.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/MotionClip.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/ui/Image.h"
#include "framework/util/TMK_Helper.h"

namespace game {

// ---- a jeep's soldiers: each item of its cargo is one seat

void D_Car::SeatSoldiers() {
    auto bots = BotManager::Instance();
    if (!bots || life_->DoneSpawn) return;
    auto cargo = TMK_Helper::Clone(Stats()->CarryAttributes);
    // Seats and cargo are matched by index and the shorter list sets the limit: four seats and
    // three items fill three seats. An item that yields no soldier leaves its seat empty.
    for (int i = 0; i < std::min(positions.size(), cargo.size()); ++i) {
        auto seat = positions[i];
        auto soldiers =
            bots->SpawnBot(cargo[i]->BotStatConfig, BotManager::NoPlace, 0, spawnType, seat.get(), nullptr);
        if (!soldiers || soldiers.isEmpty() || !soldiers.first()) continue;
        Rider rider(soldiers.first());
        SceneObject& soldier = *rider.botNet->object();
        soldier.setParent(seat.get());
        // A soldier with humanMove takes his place through SetStartJeep; one without is posed and
        // put on the seat by hand.
        if (rider.humanMove) {
            rider.humanMove->SetStartJeep(seat.get());
        } else {
            rider.Pose(OverrideType, "BoadIdle");
            soldier.setLocalPosition(Vec3(0));
            soldier.setLocalRotation(NoRotation);
        }
        life_->listBot.push_back(rider);
        Listen(rider.botNet->IsDead, {this, &D_Car::OnPassengerDead});
    }
}

void D_Car::OnPassengerDead(bool) {
    // The signal does not tell who died, so the whole list is searched. IsSameLife leaves out a
    // unit that has since begun another life.
    for (auto& rider : life_->listBot)
        if (rider.IsSameLife() && rider.botNet->Dead) rider.Detach();
}

Routine D_Car::JumpOut() {
    // The loop waits between riders, so it runs over a copy that changes to life_->listBot cannot
    // upset.
    for (auto rider : std::vector(life_->listBot)) {
        if (rider.IsAlive() && rider.humanMove)
            rider.humanMove->StartJumpOutJeep();
        else if (rider.IsAlive())
            startRoutine(Rider::JumpDown(rider, OverrideType2 ? OverrideType2 : OverrideType, 1.4f));
        co_await seconds(random().range(0.1f, 0.3f));
    }
    co_await seconds(3);
    if (IsDead()) co_return;
    // Once they are out they are no longer passengers, and a later explosion of the car does not
    // look for them here.
    life_->listBot.clear();
    startRoutine(EndObstacle());
    co_await seconds(0.2f);
    MoveBasic();
}

// ---- unloading

void D_Car::ArriveToUnload() {
    // The target tells which stop this is. A troop tank comes here twice, at the attack point to
    // unload and at its hiding point to disappear; a duck first reaches the hiding point, drops
    // its raised speed and goes on to the attack point.
    bool atAttackPoint = same(life_->PointTarget, AttackPoint());
    if (life_->kind == Kind::TroopTank) {
        if (!atAttackPoint) return object()->setActive(false);  // it has got away
        return FindDirectionMove(TUtilities::Player()->position(), AfterTurn::Unload);
    }
    if (life_->kind == Kind::Duck && !atAttackPoint) {
        navAgent->speed = navAgent->acceleration = Stats()->moveSpeed;
        Hide(BoatEfx);
        return FindDirectionMove(AttackPoint(), AfterTurn::Drive);
    }
    life_->DoneSpawn = atAttackPoint;
    StopAndUnload();
}

void D_Car::StopAndUnload() {
    // This switches the agent off, so the car cannot be given a destination until EndObstacle has
    // switched it on again.
    BecomeObstacle();
    Ani_Manager->StartRunAllWheel(false);
    Ani_Manager->StateDoor(1);
    if (life_->kind != Kind::Patrol) startRoutine(life_->kind == Kind::Jeep ? JumpOut() : Unload());
}

Routine D_Car::Unload() {
    auto inside = life_->listBotID;
    if (inside.isEmpty()) co_return;
    while (!inside.isEmpty()) {
        if (IsDead()) co_return;
        auto exit = positions.first();
        if (auto soldier = Cargo::Spawn(inside.first(), exit->position())) {
            inside.removeAt(0);
            // Waiting here lets them out one at a time; the next spawns half a second after this
            // one has finished.
            co_await Rider::StepOut(Rider(soldier), botNet, exit, TypeSpawnCar, OverrideType, 1.5f,
                                    timeOutJump);
        }
        co_await seconds(0.5f);
    }
    co_await seconds(0.5f);
    if (IsDead()) co_return;
    Ani_Manager->StateDoor(-1);
    // EndObstacle needs 0.1 seconds to bring the agent back, and the half second below leaves room
    // for that before the car gets a new destination.
    startRoutine(EndObstacle());
    // A troop tank leaves DoneSpawn unset, so its next arrival goes to ArriveToUnload again, where
    // it is taken off the field.
    bool leaves = life_->kind == Kind::TroopTank;
    if (leaves) {
        life_->PointTarget = HidePoint();
        WheelRotation();
    }
    co_await seconds(0.5f);
    if (leaves)
        FindDirectionMove(HidePoint(), AfterTurn::Drive);
    else if (!life_->wayPointList.isEmpty())
        FindDirectionMove(life_->wayPointList[life_->currentWP], AfterTurn::Drive);
}

void D_Car::StartSmoke() {
    if (IsDead() || !SmokeDount) return;
    // Detached, so the smoke stays where it was raised while the car drives on.
    SmokeDount->setParent(nullptr);
    Show(SmokeDount);
    callLater({this, &D_Car::HideSmoke}, 45);
}

// ---- death

void D_Car::OnDead(bool dead) {
    if (!dead) return;
    // Drops the pending timers, such as turning, arrival checks and the turret's return. Routines
    // are not timers and look at IsDead themselves.
    cancelCalls();
    Tween::cancelAll(*object());
    life_->turnback = false;
    Ani_Manager->StartRunAllWheel(false);
    BecomeObstacle();
    Hide(BoatEfx);
    Hide(canvas);
    startRoutine(LoseSoldiers());
}

Routine D_Car::LoseSoldiers() {
    co_await nextFrame();
    // A jeep's soldiers are already units in the battle and have to be dealt with one by one;
    // those of other carriers may still be entries, which are credited instead.
    if (life_->kind != Kind::Jeep) {
        if (life_->kind != Kind::Patrol) Cargo::Credit(life_->listBotID);
        co_return;
    }
    for (auto rider : std::vector(life_->listBot)) {
        // Soldiers who have got more than 6 away from the car survive.
        if (!rider.IsAlive() || !rider.IsWithin(6, object()->position())) continue;
        if (rider.humanMove) {
            rider.humanMove->SetDeadOnJeepExPlosion();
            co_await seconds(0.05f);
        }
        rider.Detach();
        rider.botNet->DeadByExplosion = 5;
        rider.Kill();
    }
}

// ---- status effects

void D_Car::OnGetEffect(EffectType type, Ref<Object>) {
    if (!RocketEffectData || type == EffectType::None || IsDead()) return;
    auto effect = RocketEffectData->FindEffectData(type);
    if (canvas) {
        Show(canvas);
        image->setPicture(effect.spriteImage);
        callLater({this, &D_Car::HideIcon}, 2);
    }
    if (type == EffectType::Electricity && electricity) startRoutine(Stun());
    if (type == EffectType::Frozen && frozen) startRoutine(Freeze());
    if (type == EffectType::Flame && flame) startRoutine(Burn(effect.sustainDamage));
}

Routine D_Car::Stun() {
    life_->electric = true;
    // While the car stands as an obstacle its agent is off, and then there is nothing to stop. The
    // electric flag works in any case: onFrame stops aiming and Firing holds its shots.
    if (navAgent->isEnabled() && navAgent->isOnMesh()) {
        navAgent->setStopped(true);
        Ani_Manager->Moving = false;
    }
    Show(electricity);
    co_await seconds(10);
    navAgent->setStopped(false);
    // A car that is halted to fire keeps its wheels still.
    if (navAgent->isEnabled() && !life_->StartsFiring) Ani_Manager->StartRunAllWheel(true);
    Hide(electricity);
    life_->electric = false;
}

Routine D_Car::Freeze() {
    Show(frozen);
    // Aim multiplies Q by this, so the turret swings more slowly for the same ten seconds as the
    // car drives at half speed.
    life_->slow_time = 0.5f;
    navAgent->speed = Stats()->moveSpeed * 0.5f;
    co_await seconds(10);
    navAgent->speed = Stats()->moveSpeed;
    life_->slow_time = 1;
    Hide(frozen);
}

Routine D_Car::Burn(int damage) {
    Show(flame);
    // Five hits 0.4 seconds apart: a damage of 20 adds up to 100 in two seconds. Death ends the
    // damage, but the flame burns on to the end.
    for (int tick = 0; tick < 5; ++tick) {
        co_await seconds(0.4f);
        if (!IsDead()) Hurt(damage, false);
    }
    co_await seconds(0.1f);
    Hide(flame);
}

}
