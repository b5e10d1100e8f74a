/*
 * Keeps the soldiers aboard a carrier and lets them out in waves. Init takes a copy of the cargo
 * and may show its first soldiers on their seats; SpawnBot then works through the entries one by
 * one, announcing each wave, handing it to BotManager and counting it off. Soldiers shot on their
 * seats are taken from the same copy, so later waves shrink. When nothing is left,
 * SocketO_OutOfSpawn is published; if the carrier dies first, the waves still to come are reported
 * as killed. Init must come before SpawnBot, which does nothing without cargo.
 */
#include "battle/enemies/hub/EnemyCarry.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/rules/Find.h"
#include "core/RecordTables.h"
#include "engine/Log.h"
#include "engine/motion/Animator.h"
#include "framework/util/Extensions.h"
#include "framework/util/TMK_Helper.h"
#include "state/queries/Bots.h"

namespace game {

RECORDS(carryRecords, ListBotModelWrapper);
REGISTER_COMPONENT(EnemyCarryModel);
REGISTER_COMPONENT(EnemyCarry);

// ---- the seats

void ListBotModelWrapper::ActiveModel(const Text& modelName) const {
    for (auto& model : models)
        if (model) model->setActive(model->name() == modelName);
}

Ref<Animator> ListBotModelWrapper::GetAnimator() const {
    for (auto& model : models)
        if (model && model->isActive()) return model->get<Animator>();
    return nullptr;
}

void EnemyCarryModel::ActiveModel(const List<Text>& names) {
    // A fault at one seat is logged, and the seats after it stay as they were. Seats beyond the
    // end of names are not touched.
    try {
        for (int seat = 0; seat < names.size(); ++seat) botModels[seat].ActiveModel(names[seat]);
    } catch (const Fault& failure) {
        Log::error(std::string("ActiveModel error ") + failure.what());
    }
}

List<Ref<Animator>> EnemyCarryModel::GetBotAnimator() const {
    // The leading entry shifts the seats by one, so seat 0 is found at index 1. This matches
    // OnTurnOffWeakPoint, which takes 1 from its index.
    auto animators = List<Ref<Animator>>::of(1);
    for (auto& seat : botModels) animators.add(seat.GetAnimator());
    return animators;
}

// ---- the cargo

void EnemyCarry::onActivated() {
    SocketO_TurnOffWeakPoint->Register({this, &EnemyCarry::OnTurnOffWeakPoint});
    SocketO_GetBotAnimator->Register({this, &EnemyCarry::OnGetBotAnimator});
}

void EnemyCarry::onDeactivated() {
    SocketO_TurnOffWeakPoint->UnRegister();
    SocketO_GetBotAnimator->UnRegister();
}

void EnemyCarry::Init(List<Ref<CarryAttribute>> cargo) {
    if (!cargo) return;
    // Amount and WeightCount are lowered during play, so the work is done on a clone of what the
    // caller passed in.
    carryAttributes = TMK_Helper::Clone(cargo);
    isNotCarry_ = true;
    // Seats are removed from this copy as their soldiers are shot. positions itself stays whole,
    // because the number of a weak point is looked up in it.
    if (HasSeats()) tempPositions = positions.copy();
    if (!enemyCarryModel) return;
    try {
        // The seated figures are for show. The cargo is already in place here, so a fault among
        // the models does not keep the soldiers from being unloaded.
        ShowSeatedSoldiers();
    } catch (const Fault& failure) {
        Log::error(std::string("EnemyCarry Init error ") + failure.what());
    }
}

void EnemyCarry::ShowSeatedSoldiers() {
    auto soldiers = BotManager::Instance()->GetAllStat(carryAttributes.first()->BotStatConfig);
    if (!soldiers) return;
    auto models = List<Text>::empty();
    // Filled in step with models, so the same number means the same seat in both. It holds the
    // very entries of the cargo, which is how KindOnSeat can look for them there.
    seated_ = List<Ref<BotSpawnConfig>>::empty();
    for (auto& soldier : soldiers) {
        models.add(soldier->Model);
        seated_.add(carryAttributes.first()->BotStatConfig[soldier->spawnConfigIndex]);
    }
    enemyCarryModel->ActiveModel(models);
}

List<Ref<Animator>> EnemyCarry::OnGetBotAnimator() {
    return enemyCarryModel ? enemyCarryModel->GetBotAnimator() : nullptr;
}

void EnemyCarry::DeBugCarryAttributes() {
    Log::info("EnemyCarry Init " + Text(codec::toJson(carryAttributes)).str());
}

// ---- unloading

void EnemyCarry::SpawnBot() { startRoutine(SpawnBotAsync()); }

Routine EnemyCarry::SpawnBotAsync() {
    if (!HaveCarryConfig()) co_return;
    isOutOfSpawn_ = false;
    // The list is copied but its entries are shared, so what SpawnLoop counts down is seen by
    // WavesLeft.
    for (auto entry : carryAttributes.copy()) co_await SpawnLoop(entry);
    co_await seconds(hideTime);
    // If two runs overlap, both get here; the flag lets the first one publish and turns the second
    // away.
    if (isOutOfSpawn_ || !WavesLeft().isEmpty()) co_return;
    isOutOfSpawn_ = true;
    SocketO_OutOfSpawn->Publish();
}

Routine EnemyCarry::SpawnLoop(Ref<CarryAttribute> entry) {
    // Read once, because Amount falls inside the loop. Compared with the live value, an Amount of
    // 4 would end after two waves.
    const int waves = entry->Amount;
    for (int wave = 0; wave < waves; ++wave) {
        // With Time 5, waitTime 1 and timeSpawnBot 3.1, the first wave is announced at 5 s and
        // comes at 6 s; the next comes at 15.1 s.
        if (entry->Time != 0) co_await seconds(entry->Time);
        int soldiers = 0;
        for (auto& kind : entry->BotStatConfig) soldiers += kind->WeightCount;
        SocketO_BotSpawn->Publish(soldiers);
        isNotCarry_ = false;
        if (waitTime != 0) co_await seconds(waitTime);

        SpawnWave(*entry);
        // Counted off after the wave has come, so a carrier destroyed between the announcement and
        // the landing still has this wave in WavesLeft.
        --entry->Amount;
        co_await seconds(timeSpawnBot);

        if (spawnPoint && waves == 1 && spawnType != SpawnType::Car) {
            for (auto& child : spawnPoint->children()) child->setLocalPosition(Vec3(0));
            spawnPoint->setActive(false);
        }
    }
}

void EnemyCarry::SpawnWave(const CarryAttribute& entry) {
    if (actionAnimator) actionAnimator->restart();
    if (thuyen2B) MotionEvent{.operation = "DoorInAction", .argument = ""}.call(*thuyen2B->object());

    // Stays null, not empty, for a carrier without seats, and the wave is then placed at the
    // carrier plus spawnOffset. A car passes all its seats in local coordinates; others pass world
    // positions of the seats whose soldiers still live.
    List<Vec3> places;
    if (HasSeats()) {
        places = List<Vec3>::empty();
        for (auto& seat : spawnType == SpawnType::Car ? positions : tempPositions)
            if (seat) places.add(spawnType == SpawnType::Car ? seat->localPosition() : seat->position());
    }
    BotManager::Instance()->SpawnBot(entry.BotStatConfig,
                                     places ? BotManager::NoPlace : object()->position() + spawnOffset,
                                     spawnRadius, spawnType, spawnPoint.get(), places);
    if (!spawnPoint) return;
    spawnPoint->setActive(false);  // so that its animation, and the soldiers on it, begin anew
    spawnPoint->setActive(true);
}

// Entries that are used up stay in carryAttributes with Amount 0, so HaveCarryConfig remains true
// after the last wave; this is the test for soldiers still to come.
List<Ref<CarryAttribute>> EnemyCarry::WavesLeft() const {
    auto left = List<Ref<CarryAttribute>>::empty();
    if (carryAttributes)
        for (auto& entry : carryAttributes)
            if (entry->Amount > 0) left.add(entry);
    return left;
}

// ---- losses

// Who is seen there, or else the first who is left.
Ref<BotSpawnConfig> EnemyCarry::KindOnSeat(int seat) const {
    auto left = WavesLeft();
    if (left.isEmpty()) return nullptr;
    auto& kinds = left.first()->BotStatConfig;
    auto seen = at(seated_, seat);
    // The seats were filled from the first entry, so the kind seen there may be used up or belong
    // to an entry already unloaded. If it has 0 left and another kind of the current entry has 2,
    // that other one is taken.
    if (seen && seen->WeightCount > 0 && kinds.contains(seen)) return seen;
    for (auto& kind : kinds)
        if (kind->WeightCount > 0) return kind;
    return nullptr;
}

void EnemyCarry::OnTurnOffWeakPoint(int index) {
    if (!HaveCarryConfig()) return;
    if (auto kind = KindOnSeat(index - 1)) {
        // Lowered on the shared entry, so SpawnLoop adds up one soldier fewer for the next wave.
        --kind->WeightCount;
        if (auto stats = kind->GetEnemyStats(kind->StatId, ConfigDataHelper::GetBotStats()))
            BotManager::Instance()->KillBot(stats->Type, stats->Id, stats->Point, true, false, false, true);
    }
    // The seat is removed by itself and not by its number: the list of those who live gets shorter with each
    // who is shot.
    if (tempPositions && TMK_Helper::InBounds(index - 1, positions.size()))
        tempPositions.remove(positions[index - 1]);
}

void EnemyCarry::SetIsDead(bool isDead) {
    if (!isDead) return;
    if (HaveCarryConfig()) {
        // Stopped first, so that no wave lands from a dead carrier. It must also come before
        // KillBotOnEnemyPos, whose hiding routines run on this same component and would be stopped
        // too.
        stopRoutines();
        BotManager::Instance()->KillBot(WavesLeft());  // each item once, however many waves it has left
    }
    KillBotOnEnemyPos();
}

void EnemyCarry::KillBotOnEnemyPos() {
    if (!spawnPoint) return;
    for (auto& child : GetChildren(*spawnPoint)) {
        auto soldier = child->get<BotNetwork>();
        // Passes over children that are empty, are not units or have died already.
        if (child->childCount() == 0 || !soldier || soldier->Dead) continue;
        soldier->BotTakeDamage(true, 1, 10000, false);
        // Detached, so that the body no longer moves or disappears with spawnPoint while it waits
        // to be hidden.
        child->setParent(nullptr);
        startRoutine(BotManager::Instance()->WaitAndHide(soldier, false, false, thuyen2B ? 9 : 0));
    }
}

}
