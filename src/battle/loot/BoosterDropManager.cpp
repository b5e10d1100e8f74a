// What enemies drop, and the book of bosses.
#include "battle/loot/BoosterDropManager.h"
#include "battle/loot/ObjectPool_Pickup.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/CameraManager.h"
#include "config/model/Bots.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "config/model/Pickups.h"
#include "config/model/Rewards.h"
#include "config/rules/Find.h"
#include "core/Numbers.h"
#include "engine/Log.h"
#include "engine/math/RandomPoint.h"
#include "engine/scene/World.h"
#include "framework/util/Extensions.h"
#include "services/StonepikeAnalytics.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(BoosterDropManager);

using Reward = Ref<game::RewardItem>;
using FarmType = BoosterDropManager::FarmType;

constexpr int CashId = int(CurrencyId::Cash);
constexpr float SecondsAfterKill = 2;
constexpr float ScatterRadius = 3;  // metres over which several items of one drop spread

// Set in onCreated and left null in the tutorial, so users of Instance have to expect null.
static Ref<BoosterDropManager> instance;

static bool isPlayedOut() { return player().PvPWin; }
static bool hasLauncher() { return player().HaveTertiaryWeapon() || player().HaveSecondDunecrestWeapon(); }
// The allowance is kept separately for PvE and for the other modes.
static bool mayFarmCash() {
    return (player().IsPVEMode() ? player().FarmCashRemainPVE : player().FarmCashRemain) > 0;
}
// Fractions are cut off: 7 at a scale of 0.5 gives 3, and 1 gives 0, which DropByItemReward treats
// as no reward.
static int scaled(int amount, float scale) { return truncated(float(amount) * scale); }
// The rate is a share from 0 to 1, unlike the drop chances of the packs, which run from 0 to 100.
// With 0.3 the weights are 0.3 and 0.7, and index 0 is the hit.
static bool rolls(float rate) { return RandomExtensions::Random(List<float>{rate, 1 - rate}) == 0; }
// Least and most are equal, so DropByItemReward takes this amount without rolling again.
static Reward exactly(RewardType kind, int id, int amount) {
    return make<game::RewardItem>(kind, id, amount, amount, amount);
}

// Each drop routine waits for this first, so that nothing appears while the camera manager is
// enabled. Having no manager counts as over.
static ConditionWait bulletCameraOver() {
    return until([] {
        auto cameras = CameraManager::Instance();
        return !cameras || !cameras->isEnabled();
    });
}

// The search needs an object to compare with, so a throwaway T is made that carries only the
// wanted level; the comparison reads no other field. An empty or null list gives null.
template <class T> static Ref<T> tierOf(const List<Ref<T>>& tiers, int T::* level, int wanted) {
    if (!count(tiers)) return nullptr;
    auto seed = make<T>();
    (*seed).*level = wanted;
    return FindTierOf(tiers, seed, [&](auto& a, auto& b) { return (*a).*level - (*b).*level; });
}

Ref<FarmItemPackConfig> BoosterDropManager::PackOf(const List<Ref<FarmItemPackConfig>>& packs, int level) {
    return tierOf(packs, &FarmItemPackConfig::BotLevel, level);
}

BoosterDropManager::BoosterDropManager() : bossItems_(Map<int, Ref<KillBossInfo>>::empty()) {}
BoosterDropManager::~BoosterDropManager() = default;
Ref<BoosterDropManager> BoosterDropManager::Instance() { return instance; }

void BoosterDropManager::onCreated() {
    // Leaves before the instance is set and before any configuration is read, so in the tutorial
    // there are neither map sets nor drops through Instance.
    if (player().IsTutorialMode()) return destroy(Ref<Component>(this));
    instance = Ref(this);
    GetDropConfig();
    // StartMapBoosters reads gameFarmConfig_ without a test, so the configuration must be loaded
    // and found first.
    if (gameFarmConfig_) StartMapBoosters();
}

void BoosterDropManager::GetDropConfig() {
    farmConfig_ = ConfigDataHelper::GetFarmerConfig();
    // Chosen by account level. gameFarmConfig_ can only be set when farmConfig_ is, which lets
    // later code test the former and use both.
    gameFarmConfig_ = farmConfig_ ? tierOf(farmConfig_->FarmPerGameConfigDunecrest,
                                           &FarmPerGameConfig::PlayerLevel, player().AccountLevel)
                                  : nullptr;
}

// ---- making pickups

Ref<SceneObject> BoosterDropManager::DropBonusTemp(Vec3 position, const Ref<SceneObject>& prefab, int value) {
    auto pool = ObjectPool::Instance();
    auto item = pool && prefab ? pool->PopFromPool(prefab) : nullptr;
    if (!item) return nullptr;
    item->setPosition(position);
    // The prefab must carry an ObjectPool_Pickup; the result of get is used untested. The value is
    // set on every pop because a pooled object may still hold that of its last use.
    item->get<ObjectPool_Pickup>()->CustomValue = value;
    return item;
}

Ref<SceneObject> BoosterDropManager::DropRising(Vec3 position, const Ref<SceneObject>& prefab,
                                                const FarmItemPackConfig& pack, float lifetime) {
    auto item = DropBonusTemp(position, prefab, pack.Amount);
    if (!item) return nullptr;
    auto pickup = item->get<ObjectPool_Pickup>();
    pickup->SetAutoDestroy(lifetime);
    pickup->Speed = pack.ItemFlySpeed / 1000;
    return item;
}

// Rolls for one pickup and returns it with the chance for the next attempt, which the caller has
// to store. With a base of 10 and a step of 5, misses raise the chance to 15 and then 20, and a
// hit sets it back to 10. A null pack or canFarm being false returns the chance unchanged.
std::pair<Ref<SceneObject>, float>
BoosterDropManager::DropBonusTemp(Vec3 position, const Ref<FarmItemPackConfig>& pack, float chance,
                                  const Ref<SceneObject>& prefab, bool canFarm, bool autoPickup) {
    if (!pack || !canFarm) return {nullptr, chance};
    // BaseChance marks a chance that has not been used yet; the pack supplies the real starting
    // value.
    if (chance == BaseChance) chance = pack->DropRateBase;
    if (random().range(0.f, 100.f) > chance) return {nullptr, chance + pack->DropRateStep};
    if (!autoPickup) return {DropRising(position, prefab, *pack, pack->ItemLifetime), pack->DropRateBase};
    Log::info(Format("AutoPickup {0} {1}", prefab->tag(), pack->Amount).view());
    // Nothing is laid in this case: the pickup is announced by the prefab's tag. The returned
    // object is null although the roll succeeded, so null alone does not mean a miss.
    AutoPickup->Publish(prefab->tag(), nullptr, pack->Amount);
    return {nullptr, pack->DropRateBase};
}

// ---- the kinds that are limited by day and by battle

namespace {

// One row joins all that a limited kind needs: what the player has left, the limit per battle, the
// count so far in this battle, and the packs.
struct FarmKind {
    Ref<FarmRemain> PlayerData::* allowance;
    Ref<FarmConfig> FarmPerGameConfig::* limits;
    int (UIBattleMedalManager::*farmed)() const;
    List<Ref<FarmItemPackConfig>> FarmerConfig::* packs;
};

const FarmKind& farmKind(FarmType kind) {
    using P = PlayerData;
    using G = FarmPerGameConfig;
    using M = UIBattleMedalManager;
    using F = FarmerConfig;
    // The rows must stay in the order of FarmType, which is used as an index starting at 1.
    static const std::array<FarmKind, 6> kinds = {{
        {&P::FarmCash, &G::FarmCash, &M::GetFarmCash, &F::CashPack},
        {&P::FarmHealthKit, &G::FarmHealthKit, &M::GetFarmHealthKit, &F::HealthKitPack},
        {&P::FarmFinder, &G::FarmFinder, &M::GetFarmFinder, &F::FinderPack},
        {&P::FarmBandage, &G::FarmBandage, &M::GetFarmBadage, &F::BandagePack},
        {&P::FarmRocket, &G::FarmRocket, &M::GetFarmRocket, &F::RocketPack},
        {&P::FarmGrenade, &G::FarmGrenade, &M::GetFarmGrenade, &F::GrenadePack},
    }};
    // at checks the range: kind 0 would wrap round to a huge index and throw instead of reading
    // beside the table.
    return kinds.at(size_t(kind) - 1);
}

}

// Two limits have to leave room, the player's remaining allowance for the mode and the count for
// this battle. With LimitPerGame at 5, the fifth farmed item closes the kind. Rockets and grenades
// also need their weapon.
bool BoosterDropManager::CanFarm(FarmType kind) const {
    auto medals = UIBattleMedalManager::Instance();
    if (!gameFarmConfig_ || !medals) return false;
    if (kind == FarmType::Rocket && !hasLauncher()) return false;
    if (kind == FarmType::Grenade && !player().HaveGrenadeLauncher()) return false;
    auto& row = farmKind(kind);
    auto& left = player().*row.allowance;
    auto& limits = (*gameFarmConfig_).*row.limits;
    return left && (player().IsPVEMode() ? left->PVE : left->PVP) > 0 && limits &&
           ((*medals).*row.farmed)() < limits->LimitPerGame;
}

void BoosterDropManager::DropTemp(int botLevel, Vec3 position, float& chance, const Ref<SceneObject>& prefab,
                                  FarmType kind, Ref<FarmItemPackConfig> pack) {
    if (!CanFarm(kind)) return;
    // CanFarm has made sure of gameFarmConfig_, and with it of farmConfig_, which is used here
    // untested.
    if (!pack) pack = PackOf((*farmConfig_).*farmKind(kind).packs, botLevel);
    // The chance is a reference to the caller's running value, so misses add up from kill to kill.
    // Only the new chance is needed; the pickup itself is already placed.
    chance = DropBonusTemp(position, pack, chance, prefab, true, false).second;
}

void BoosterDropManager::DropCash(int botLevel, Vec3 position, BossType) {
    DropTemp(botLevel, position, currentCashChance, CashPrefab, FarmType::Cash);
}

void BoosterDropManager::DropRocket(int botLevel, Vec3 position, BossType) {
    DropTemp(botLevel, position, currentRocketChance, RocketPrefab, FarmType::Rocket);
}

void BoosterDropManager::DropBonusCash(int botLevel, Vec3 position) {
    // Loaded again so that the tier fits the account level of this moment.
    GetDropConfig();
    auto pack = CanFarm(FarmType::Cash) ? PackOf(farmConfig_->CashPack, botLevel) : nullptr;
    if (!pack) return;
    // This is the same running chance that DropCash uses: a miss in one raises the odds in the
    // other, and a hit in either starts both again from the base.
    if (currentCashChance == BaseChance) currentCashChance = pack->DropRateBase;
    if (random().range(0.f, 100.f) >= currentCashChance) {
        currentCashChance += pack->DropRateStep;
        return;
    }
    // The lifetime varies between half and the whole, so a value of 20 gives 10 to 20 and pickups
    // dropped together do not vanish together.
    DropRising(position, CashPrefab, *pack, random().range(pack->ItemLifetime / 2, pack->ItemLifetime));
    StonepikeAnalytics::LogEvent(EventName::CashDrop);
    currentCashChance = pack->DropRateBase;
}

List<float> BoosterDropManager::ValidateProbabilities(List<float> weights, bool haveCash, bool haveGrenade,
                                                      bool haveRocket) {
    auto possible = [&] { return std::ranges::count_if(weights.span(), [](float w) { return w > 0; }); };
    // Takes a kind out and spreads its weight over the others. It is set to 0 before the loop, so
    // it gets nothing back, and kinds that the configuration has at 0 stay out as well.
    auto shareOut = [&](FarmType kind, ptrdiff_t shares) {
        int index = int(kind) - 1;
        if (at(weights, index) <= 0) return;
        float share = std::exchange(weights[index], 0) / float(shares);
        for (float& weight : weights.span())
            if (weight > 0) weight += share;
    };
    auto atFirst = possible();
    if (!haveCash) shareOut(FarmType::Cash, atFirst);
    if (!haveGrenade) shareOut(FarmType::Grenade, atFirst);
    if (!haveRocket) shareOut(FarmType::Rocket, possible());
    return weights;
}

void BoosterDropManager::DropRandom(int botLevel, Vec3 position, BossType boss) {
    if (!isPlayedOut()) startRoutine(DropOneKind(botLevel, {position, false, 1, boss}));
}

Routine BoosterDropManager::DropOneKind(int botLevel, Source from) {
    co_await bulletCameraOver();
    co_await seconds(SecondsAfterKill);
    // Tested after the waits, since DropBonusCash may have replaced the configuration in the
    // meantime.
    if (!gameFarmConfig_) co_return;
    auto& weights = gameFarmConfig_->Probabilities;
    int index = count(weights) ? RandomExtensions::Random(ValidateProbabilities(
                                     weights, mayFarmCash(), player().HaveGrenadeLauncher(), hasLauncher()))
                               : random().range(0, 6);
    // Indexes start at 0 and kinds at 1. Only cash and rockets are laid here; another index drops
    // nothing, but CountKill is still called.
    if (FarmType(index + 1) == FarmType::Cash) DropCash(botLevel, from.position, from.boss);
    if (FarmType(index + 1) == FarmType::Rocket) DropRocket(botLevel, from.position, from.boss);
    CountKill(from.boss);
}

// ---- loot tables

void BoosterDropManager::CalculateReawrd(Ref<game::HitRewardType> table, Vec3 position, bool autoPickup,
                                         float damage, BossType boss) {
    if (table && !isPlayedOut()) startRoutine(DropForHit(table, {position, autoPickup, 1, boss}, damage));
}

Routine BoosterDropManager::DropForHit(Ref<game::HitRewardType> table, Source from, float damage) {
    co_await bulletCameraOver();
    // With damage steps, the damage picks a single entry; without them every entry is granted.
    // This is loot for a hit, so there is no wait after a kill and no kill is counted.
    if (count(table->Damages))
        co_return RandomRewardType(table->RandomRewards, RandomExtensions::Random(table->Damages, damage),
                                   from);
    for (int i = 0; i < count(table->RandomRewards); ++i) RandomRewardType(table->RandomRewards, i, from);
}

void BoosterDropManager::CalculateReawrd(Ref<game::RandomRewardType> table, Vec3 position, bool autoPickup,
                                         float scale, BossType boss) {
    if (table && !isPlayedOut()) startRoutine(DropForKill(table, {position, autoPickup, scale, boss}));
}

Routine BoosterDropManager::DropForKill(Ref<game::RandomRewardType> table, Source from) {
    co_await bulletCameraOver();
    co_await seconds(SecondsAfterKill);
    // Probabilities choose one entry by weight; without them every entry has its turn.
    if (count(table->Probabilities))
        RandomRewardType(table->RandomRewards, RandomExtensions::Random(table->Probabilities), from);
    else
        for (int i = 0; i < count(table->RandomRewards); ++i) RandomRewardType(table->RandomRewards, i, from);
    // Has to come after the rewards: CountKill adds only to a page that exists, and booking the
    // rewards is what creates it. Done earlier, the first kill of a boss would be lost.
    CountKill(from.boss);
}

// One entry of a table: one of its items by weight, or all of them.
void BoosterDropManager::RandomRewardType(const List<Ref<RandomReward>>& entries, int index,
                                          const Source& from) {
    auto entry = at(entries, index);
    if (!entry || !(count(entry->Probabilities) || entry->RewardItems)) return;
    auto granted = List<Reward>::empty();
    // Items that came to nothing are left out, so the list holds only what was really granted.
    auto grant = [&](int item, bool scatter) {
        if (auto reward = RewardItem(entry, item, from, scatter)) granted.add(reward);
    };
    if (count(entry->Probabilities))
        grant(RandomExtensions::Random(entry->Probabilities), false);
    else
        for (int i = 0; i < entry->RewardItems.size(); ++i) grant(i, true);
    // Sent once for the entry, after all its items, so that they arrive together; the list may be
    // empty.
    if (from.IsGrantedByBoss()) KillBossReward->Publish(from.position, granted, from.scale);
}

Reward BoosterDropManager::RewardItem(const Ref<RandomReward>& entry, int index, Source from, bool scatter) {
    auto item = at(entry->RewardItems, index);
    if (!item) return nullptr;
    if (scatter) {
        // The source is a copy, so each item is shifted from the original point and the shifts do
        // not add up.
        Vec2 aside = randomInDisc() * ScatterRadius;
        from.position += Vec3(aside.x, 0, aside.y);
    }
    int amount = DropByItemReward(from.position, item, from.autoPickup, from.scale, from.boss);
    // Reports the amount that was rolled, not the range from the table.
    return amount ? exactly(item->RewardType, item->ItemId, amount) : nullptr;
}

int BoosterDropManager::DropByItemReward(Vec3 position, const Reward& item, bool autoPickup, float scale,
                                         BossType boss) {
    // Both ends are scaled before the roll: 10 to 20 at a scale of 1.5 becomes 15 to 30. If the
    // ends meet or are reversed, the lower bound is taken as it is.
    int least = scaled(item->QuantityMin, scale), most = scaled(item->QuantityMax, scale);
    int amount = least < most ? RandomExtensions::Random(least, most) : least;
    // Leaves before booking and publishing, so an empty reward has no trace in the book.
    if (amount == 0) return 0;

    RewardType kind = item->RewardType;
    int id = item->ItemId;
    // Both are needed. An automatic pickup without a boss goes on to the lower part, where
    // DropBonusTemp announces it instead of laying it.
    bool fromBoss = autoPickup && boss != BossType::None;
    if (fromBoss) HandleBossItems(boss, item, amount);
    if (kind == RewardType::Ticket) PickupTicket->Publish(id, amount);
    // Boss rewards go straight to the player by message and return here, so no pickup is laid for
    // them as well.
    if (fromBoss) {
        if (kind == RewardType::Ammo) PickupAmmo->Publish(id, amount);
        if (kind == RewardType::Booster) PickupBooster->Publish(id, amount);
        return amount;
    }

    bool isRocket = kind == RewardType::Ammo && IsRocketAmmo(id);
    bool isCash = kind == RewardType::Currency && id == CashId;
    // Only rocket ammo and cash have a pickup here. For other kinds nothing is laid, yet the
    // amount is still returned.
    if (auto prefab = isRocket ? RocketPrefab : isCash ? CashPrefab : nullptr) {
        auto pack = make<FarmItemPackConfig>();
        pack->Amount = amount;
        pack->ItemFlySpeed = 30;
        pack->ItemLifetime = 20;
        // The amount is already decided, so the pack is made on the spot and dropped with Certain
        // instead of a running chance.
        DropBonusTemp(position, pack, Certain, prefab, true, autoPickup);
    }
    return amount;
}

// ---- cash and experience for kills

void BoosterDropManager::DropItem(Ref<EnemyStats> enemy, Vec3 position, bool autoPickup, BossType boss,
                                  float scale) {
    // Automatic pickup does not depend on the remaining cash allowance. Without it an exhausted
    // allowance stops the whole routine, experience included.
    if (!isPlayedOut() && (autoPickup || mayFarmCash()))
        startRoutine(GrantKillPay(enemy, {position, autoPickup, scale, boss}));
}

Routine BoosterDropManager::GrantKillPay(Ref<EnemyStats> enemy, Source from) {
    co_await bulletCameraOver();
    co_await seconds(SecondsAfterKill);
    auto pay = List<Reward>::empty();
    // Cash and experience are rolled separately, so a kill can pay both, one or neither.
    if (rolls(enemy->CashDropRate))
        pay.add(exactly(RewardType::Currency, CashId, scaled(enemy->CashDrop, from.scale)));
    if (rolls(enemy->ExpDropRate))
        pay.add(exactly(RewardType::Exp, CashId, scaled(enemy->ExpDrop, from.scale)));
    if (pay.isEmpty()) co_return;
    // PageOf creates a missing page, so unlike CountKill this counts the kill even when nothing
    // has been booked yet.
    ++PageOf(from.boss).Amount;
    if (!from.autoPickup) co_return;
    KillBossReward->Publish(from.position, pay, from.scale);
    // The amounts were made by exactly, so QuantityMin is the full amount and already scaled.
    for (auto& item : pay) HandleBossItems(from.boss, item, item->QuantityMin);
}

void BoosterDropManager::DropItem(float rate, int amount, Vec3 position, bool autoPickup, BossType boss,
                                  float scale, RewardType kind) {
    // The roll is made at once and comes last; only a hit starts the routine with its waits.
    if (isPlayedOut() || rate == 0 || amount < 1 || (!autoPickup && !mayFarmCash()) || !rolls(rate)) return;
    startRoutine(
        DropRolled(exactly(kind, CashId, scaled(amount, scale)), {position, autoPickup, scale, boss}));
}

Routine BoosterDropManager::DropRolled(Reward item, Source from) {
    co_await bulletCameraOver();
    co_await seconds(SecondsAfterKill);
    // The scale is 1 because the amount was scaled when the item was made. An amount of 10 at 1.5
    // is 15 by now; passing the scale again would make it 22.
    DropByItemReward(from.position, item, from.autoPickup, 1, from.boss);
    CountKill(from.boss);
    if (from.autoPickup) KillBossReward->Publish(from.position, List<Reward>{item}, from.scale);
}

// ---- the book of bosses

KillBossInfo& BoosterDropManager::PageOf(BossType boss) {
    // Makes the page on first use, with an empty list so that HandleBossItems can add to it
    // directly.
    if (!bossItems_.has(int(boss))) {
        auto page = make<KillBossInfo>();
        page->Rewards = List<Reward>::empty();
        bossItems_.set(int(boss), page);
    }
    return *bossItems_[int(boss)];
}

void BoosterDropManager::CountKill(BossType boss) {
    // Tests first because PageOf would create a page; a boss for whom nothing was booked stays out
    // of the book.
    if (bossItems_.has(int(boss))) ++PageOf(boss).Amount;
}

void BoosterDropManager::HandleBossItems(BossType boss, const Reward& item, int amount) {
    if (boss == BossType::None) return;
    auto& rewards = PageOf(boss).Rewards;
    for (auto& booked : rewards)
        if (booked->RewardType == item->RewardType && booked->ItemId == item->ItemId) {
            // Runs from right to left: Quantity grows first and the sum is copied to both bounds.
            // With 10 booked and 5 more, all three become 15, so the entry stays an exact amount.
            booked->QuantityMin = booked->QuantityMax = booked->Quantity += amount;
            return;
        }
    // A new item is booked instead of the one passed in, so later additions do not change the
    // reward table it came from.
    rewards.add(exactly(item->RewardType, item->ItemId, amount));
}

int BoosterDropManager::GetTotalCashReward() const {
    int cash = 0;
    for (auto& page : bossItems_) cash += page.value->GetCashReward();
    return cash;
}

int BoosterDropManager::GetTotalExpReward() const {
    int exp = 0;
    for (auto& page : bossItems_) exp += page.value->GetExpReward();
    return exp;
}

}
