/*
 * Empties a vehicle of its soldiers in two ways: from inside, one after the other through an exit,
 * or from open seats. Both take their cargo in a late set-up and then check whether the vehicle
 * has died already, so that such a death is handled too. Soldiers still inside at a death can be
 * credited, for which the entries begun are counted.
 */
#include "battle/enemies/vehicles/TroopSpawners.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/MotionClip.h"

namespace game {

REGISTER_COMPONENT(SpawmBotBase);
REGISTER_COMPONENT(SpawmBotIdleOnVehicle);

void SpawmBotBase::onActivated() {
    Base::onActivated();
    botSpawmed = false;
    countBotSpawm = 0;
    currentBot = nullptr;
    SetUpLate({this, &SpawmBotBase::SetUp});
}

void SpawmBotBase::SetUp() {
    Listen(botNet->IsDead, {this, &SpawmBotBase::OnDead});
    Init();
    if (IsDead()) OnDead(true);  // in its first moment: the round waits for its cargo all the same
}

void SpawmBotBase::Init() { listBotID = cargoItem < 0 ? Cargo::Of(botNet) : Cargo::Of(botNet, cargoItem); }

Routine SpawmBotBase::SpawmBotCoroutine(Action<void()> done) {
    for (auto& entry : listBotID)
        if (!IsDead()) co_await LetOut(entry);
    // Also set when the vehicle died on the way, but not for an empty list.
    if (!listBotID.isEmpty()) botSpawmed = true;
    if (!IsDead()) done();
}

Ref<BotNetwork> SpawmBotBase::SpawnNext(const Ref<BotSpawnConfig>& entry) {
    // Counted before the spawn, so an entry that yields no soldier still counts as begun.
    ++countBotSpawm;
    auto soldier = Cargo::Spawn(entry, spawmPos->position());
    if (soldier && changeType) soldier->Stats()->Type = int(EnemyType::Uncounted);
    return soldier;
}

Routine SpawmBotBase::LetOut(Ref<BotSpawnConfig> entry, int carType) {
    auto soldier = SpawnNext(entry);
    if (!soldier) co_return;
    co_await Rider::StepOut(Rider(soldier), botNet, spawmPos, carType, OverrideAnim, 1, 1);
    co_await seconds(0.5f);
}

void SpawmBotBase::OnDead(bool dead) {
    if (!dead) return;
    if (currentBot) {
        currentBot->object()->setParent(nullptr);
        TUtilities::ForceKill(currentBot, true);
    }
    if (killBotNotSpawm) KillBotNotSpawm();
}

void SpawmBotBase::KillBotNotSpawm() {
    // With five entries and two begun, Credit() gets 2 and the count becomes 5, so a second call
    // does not credit the same entries again.
    Cargo::Credit(listBotID, std::exchange(countBotSpawm, listBotID.size()));
}

void SpawmBotIdleOnVehicle::onActivated() {
    Base::onActivated();
    CleanListBot();
    Riders::PutAwayFrom(BotStartPos);
    SetUpLate({this, &SpawmBotIdleOnVehicle::Init});
}

void SpawmBotIdleOnVehicle::Init() {
    Listen(botNet->IsDead, {this, &SpawmBotIdleOnVehicle::OnDead});
    SpawmBot();
    if (IsDead()) OnDead(true);
}

void SpawmBotIdleOnVehicle::SpawmBot() { riders.Seat(Cargo::Of(botNet, 1), BotStartPos, overrideController); }

void SpawmBotIdleOnVehicle::BotJumpOut(Action<void()> done) {
    riders.JumpOut(*this);
    // The caller goes on as soon as the jump has been started; the list is cleared later.
    done();
    callLater({this, &SpawmBotIdleOnVehicle::CleanListBot}, 2);
}

void SpawmBotIdleOnVehicle::OnDead(bool dead) {
    if (dead) riders.BlowOffNear(object()->position());
}

}
