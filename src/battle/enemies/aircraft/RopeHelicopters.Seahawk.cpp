/*
 * Flies a helicopter that lowers soldiers by rope, covers them from the hover and bombs the player
 * on its way out. Load splits the cargo into a bomb, a door gunner and those for the rope. The
 * base class goes through the stages of the delivery and calls the hooks here on arrival, when the
 * soldiers are out and after the climb. Bomb, gunner and the time it has hovered are kept for one
 * life.
 */
#include "battle/enemies/aircraft/RopeHelicopters.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/CargoRockets.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Tween.h"
#include "framework/util/TMK_Helper.h"

namespace game {

REGISTER_COMPONENT(SH60SeahawkMove);
REGISTER_COMPONENT(SH60SeahawkEffect);

// ---- the way in

void SH60SeahawkMove::InitAirPlane() { ropeDrop->Load(Load()) ? MoveIn() : KillBot(); }

// The first group's first entry is the bomb and its second the door gunner; of four entries, the
// last two go down the rope. If no soldiers are left, InitAirPlane kills the helicopter.
Cargo::Entries SH60SeahawkMove::Load() {
    auto cargo = Stats()->CarryAttributes;
    if (!cargo || cargo.isEmpty()) return Cargo::Entries::empty();
    // Entries are removed below, and the record in Stats() must keep its own.
    cargo = TMK_Helper::Clone(cargo);
    auto first = cargo.first()->BotStatConfig;
    for (auto* special : {&life_->bombID, &life_->botDoor}) {
        if (!first || first.isEmpty()) break;
        *special = first.first();
        first.removeAt(0);
    }
    // An entry without weight means no bomb, yet it has used up the first place.
    if (life_->bombID && life_->bombID->WeightCount <= 0) life_->bombID = nullptr;
    Show(BombDropPos, bool(life_->bombID));
    return TUtilities::GetListBotSpawnConfigCarryAttributes(cargo);
}

// Its landing begins beyond its goal, so that it comes in facing the player.
Vec3 SH60SeahawkMove::StartLandPos() const {
    // Mirrors the player in the drop position: with him at 0 and the drop at 100, this is 200.
    Vec3 beyond = 2.f * delivery->DropSoldierPos - target->position();
    return BeforeDropPos(beyond, TUtilities::IsRight(*target, *object()) ? 15 : -15);
}

// ---- the hover

void SH60SeahawkMove::OnArrived() {
    SetDoors(true);
    startRoutine(StartSpawnBot(0.2f));
}

void SH60SeahawkMove::SetDoors(bool open) {
    Tween::localPosition(*RightDoor, {Axis::Z, open ? -1.2f : 0}, 0.5f);
    Tween::localPosition(*LeftDoor, {Axis::Z, open ? -0.8f : 0}, 0.5f);
}

void SH60SeahawkMove::StateAction() {
    Base::StateAction();
    if (Hovers()) FaceTarget();
}

void SH60SeahawkMove::FaceTarget() {
    constexpr float CoverAfter = 4;  // seconds
    // Taken at its own height, so that it turns towards him without tipping its nose.
    Vec3 player = TUtilities::SetPosY(target->position(), object()->position().y);
    bool faces = TUtilities::RotaToTargetReturn(*object(), player, tempRotaSpeed / 2, Up, 7);
    life_->timeCount += FrameTime();
    // The flag comes last in the test, so it is set only once it faces him and 4 seconds have
    // passed; gunner and rockets then start once in a life.
    if (!faces || life_->timeCount <= CoverAfter || std::exchange(life_->AttackRocketed, true)) return;
    startRoutine(SpawmBotDoor());
    Salvo salvo = StraightRockets();
    salvo.count = 0;
    salvo.kind = RocketKind::DropRocket;
    salvo.hidesPoint = true;
    startRoutine(salvo.Fire(botNet));
}

// A gunner who is killed is replaced for as long as it hovers.
Routine SH60SeahawkMove::SpawmBotDoor() {
    while (life_->botDoor) {
        co_await seconds(2);
        auto soldier =
            Hovers() ? Cargo::Spawn(life_->botDoor, BotDoorPos->position(), BotDoorPos.get()) : nullptr;
        // Ends the replacing when the hover is over or no soldier could be made.
        if (!soldier) co_return;
        Rider gunner = life_->gunner.emplace(soldier);
        // He appears a metre to the side and moves into his place in half a second.
        soldier->object()->setLocalPosition({1, 0, 0});
        Tween::localPosition(*soldier->object(), {Axis::X, 0}, 0.5f);
        startRoutine(OpenFire(gunner));
        while (gunner.IsAlive()) co_await nextFrame();
    }
}

Routine SH60SeahawkMove::OpenFire(Rider gunner) {
    co_await seconds(1);
    // The hover may have ended in that second, and OnSpawmBotDone has then already told him to
    // cease fire.
    if (Hovers()) SetRiderFire(gunner, true);
}

// ---- the way out

void SH60SeahawkMove::OnSpawmBotDone() {
    constexpr float OverHisHead = 12;  // metres at least: he may stand higher than it hovers
    SetDoors(false);
    if (life_->gunner) SetRiderFire(*life_->gunner, false);
    Vec3 place = object()->position(), player = target->position();
    // Heads for the point opposite its own, which takes it over the player. From a height of 20 it
    // climbs to 25 if he stands at 0, but to 30 if he stands at 18.
    FlyTo(TUtilities::SetPosY(2.f * player - place, std::max(place.y + 5, player.y + OverHisHead)));
}

void SH60SeahawkMove::SetState() {
    // Read first, since the base may move on to the next stage in this very call.
    bool climbs = delivery->stage == Stage::ToAffterFlyUp;
    Base::SetState();
    if (climbs && life_->bombID && des.distance <= dropBombDistance) DropBomb();
}

void SH60SeahawkMove::DropBomb() {
    constexpr float Speed = 40;  // metres a second
    // The bomb is given up before the drop, so there is one try only; its model stays visible if
    // that fails.
    if (CargoRockets::Drop(std::exchange(life_->bombID, nullptr), botNet, *BombDropPos, Speed))
        Hide(BombDropPos);
}

void SH60SeahawkMove::OnClimbedOut() {
    constexpr float Far = 500, Rise = 80;  // metres, wherever its nose points
    Vec3 place = object()->position();
    // Only the direction comes from the nose; the height is set apart, so a lowered nose cannot
    // lead it into the ground.
    FlyTo(TUtilities::SetPosY(place + object()->forward() * Far, place.y + Rise));
    des.maxTimeToReachPos = 60;
    delivery->stage = Stage::ToMoveOutPos;
}

void SH60SeahawkMove::OnDead(bool byGun) {
    // The gunner is cleared away by a routine of the manager, which does not depend on this
    // helicopter's own.
    if (auto bots = BotManager::Instance(); bots && life_->gunner && life_->gunner->IsAlive())
        bots->startRoutine(bots->WaitAndHide(life_->gunner->botNet, false, true, 0));
    Base::OnDead(byGun);
}

}
