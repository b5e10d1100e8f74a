// Loot that does not come from enemies: sets of pickups on the map, and supply packages.
#include "battle/loot/BoosterDropManager.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/score/UILeaderboard.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Battle.h"
#include "config/model/Maps.h"
#include "config/model/Pickups.h"
#include "config/rules/Find.h"
#include "engine/math/RandomPoint.h"
#include "engine/scene/World.h"
#include "framework/pool/ObjectPool.h"
#include "framework/util/Extensions.h"
#include "framework/util/TMK_Helper.h"
#include "services/SoundManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"
#include "state/queries/Maps.h"
#include "text/BattleTexts.h"

namespace game {

using Set = BoosterDropManager::BoosterDropDefine;

constexpr float ScatterRadius = 5;  // metres around a drop point

// ---- what the names of the configuration stand for

Ref<SceneObject> BoosterDropManager::GetPrefabByName(const Text& name) const {
    // The table is shared, but it holds pointers to members, so each lookup reads the prefab set
    // on this very object. An unknown or null name gives null, and the callers then skip the item.
    static const std::map<std::string_view, Ref<SceneObject> Self::*> prefabs = {
        {"CashBonus", &Self::CashPrefab},
        {"CashMapBonus", &Self::CashMapPrefab},
        {"RocketBonus", &Self::RocketPrefab},
        {"RocketMapBonus", &Self::RocketMapPrefab},
        {"RocketExplosionMapBonus", &Self::RocketExplosionMapPrefab},
        {"RocketSlowMapBonus", &Self::RocketSlowMapPrefab},
        {"RocketElectricMapBonus", &Self::RocketElectricMapPrefab},
        {"HP", &Self::HPPrefab}};
    auto found = name ? prefabs.find(name.view()) : prefabs.end();
    return found == prefabs.end() ? nullptr : this->*found->second;
}

Ref<FarmItemPackConfig> BoosterDropManager::GetFarmItemPackConfigByName(const Text& name) const {
    using F = FarmerConfig;
    // Numbered armor names lead to the same list as the plain one; the account level, not the
    // number in the name, decides which tier PackOf looks for.
    static const std::map<std::string_view, List<Ref<FarmItemPackConfig>> F::*> packs = {
        {"5DamageMapBouns", &F::Damage5Pack},
        {"10DamageMapBouns", &F::Damage10Pack},
        {"HeadArmorMapBouns", &F::HeadArmorPack},
        {"HeadArmor1MapBouns", &F::HeadArmorPack},
        {"HeadArmor2MapBouns", &F::HeadArmorPack},
        {"HeadArmor3MapBouns", &F::HeadArmorPack},
        {"BodyArmorMapBouns", &F::BodyArmorPack},
        {"BodyArmor1MapBouns", &F::BodyArmorPack},
        {"BodyArmor2MapBouns", &F::BodyArmorPack},
        {"BodyArmor3MapBouns", &F::BodyArmorPack},
        {"RHArmorMapBouns", &F::RHArmorPack},
        {"RBArmorMapBouns", &F::RBArmorPack},
        {"ArmorPiercingMapBouns", &F::ArmorPiercingPack},
        {"WallPiercingMapBouns", &F::WallPiercingPack}};
    auto found = name && farmConfig_ ? packs.find(name.view()) : packs.end();
    return found == packs.end() ? nullptr : PackOf((*farmConfig_).*found->second, player().AccountLevel);
}

// Rockets and grenades are of use only to a player who has something to fire them with. Names that
// are not listed here pass.
bool BoosterDropManager::CanDrop(const Text& name) {
    if (name == "RocketBonus" || name == "RocketMapBonus")
        return player().HaveTertiaryWeapon() || player().HaveSecondDunecrestWeapon();
    if (name == "GrenadeBonus" || name == "GrenadeMapBonus") return player().HaveGrenadeLauncher();
    return true;
}

List<Vec3> BoosterDropManager::itemDropPositions() {
    // The positions are converted once and kept. As long as the map configuration has none, the
    // result is null and the next call tries again.
    if (count(itemDropPositions_)) return itemDropPositions_;
    auto map = ConfigDataHelper::GetMapHouseConfig();
    if (!map || !count(map->DropPositions)) return nullptr;
    itemDropPositions_ = List<Vec3>::empty();
    for (auto& point : map->DropPositions) itemDropPositions_.add(ToVector3(point));
    return itemDropPositions_;
}

// ---- sets on the map

void BoosterDropManager::StartMapBoosters() {
    if (!gameFarmConfig_->MapBoosterDrops) return;
    for (auto& rule : gameFarmConfig_->MapBoosterDrops) {
        auto set = make<Set>();
        // Start reads the rule for its items and cooldown, so it must be in place first.
        set->MapBoosterDrop = rule;
        set->Start();
        Drops.add(set);
    }
    MapPickup = gameFarmConfig_->MapPickup;
}

void BoosterDropManager::onFrame() {
    // Two frames in three are skipped, as the cooldowns do not need a finer check.
    if (world().frameCount() % 3 != 0 || !MapPickup || !PlayerManager::myPlayer) return;
    // CanRefresh comes first, so positions are fetched only for a set that is due. If there are
    // none, Refresh does not run, its time stays as it was, and the set is tried again at the next
    // check.
    for (auto& set : Drops)
        if (set->CanRefresh() && (set->LegalPositions = itemDropPositions())) set->Refresh();
}

Set::BoosterDropDefine() = default;
Set::~BoosterDropDefine() = default;

// The ticket for missiles hastens health, that for healing rockets.
void Set::Start() {
    auto holds = [&](const char* name) {
        return bool(find(MapBoosterDrop->DropItems, &game::DropItem::Name, name));
    };
    // Counting from now means that the first items appear after one full cooldown, not at the
    // start of the battle.
    lastTimeRefresh = world().time();
    // The rate multiplies the cooldown, so a rate of 0.5 would turn 60 s into 30 s. HP is tested
    // first and decides for a set that holds both kinds.
    RefreshCooldown =
        MapBoosterDrop->RefreshCooldown * (holds("HP")               ? player().GetMissileSpawnRate()
                                           : holds("RocketMapBonus") ? player().GetHealSpawnRate()
                                                                     : 1);
}

bool Set::CanRefresh() const { return world().time() > lastTimeRefresh + RefreshCooldown; }

void Set::Refresh() {
    // What was collected is in the pool already, and must not be there twice.
    for (auto& item : dropInstances)
        if (item && item->isSelfActive()) ObjectPool::Instance()->PushToPool(item);
    // Must follow the clean-up above, because SpawnByCount replaces dropInstances and the old
    // pickups could no longer be found.
    Spawn();
    lastTimeRefresh = world().time();
}

void Set::Spawn() {
    if (MapBoosterDrop->WeightRandom) {
        auto items = orEmpty(MapBoosterDrop->DropItems);
        int weights = 0;
        for (auto& item : items) weights += item->Weight;
        // The total is taken out and summed up again from the rounded shares. With 10 items and
        // weights 1, 1 and 1, each share is 10 * 1 / 3 = 3, so ItemCount becomes 9. The results
        // are written into the rule itself, not into a copy.
        const int total =
            std::exchange(MapBoosterDrop->ItemCount, 0);  // what the rounding leaves is the next one
        for (auto& item : items) {
            // Weights that add up to 0 give a count of 0 instead of a division by zero.
            item->Count = weights ? total * item->Weight / weights : 0;
            MapBoosterDrop->ItemCount += item->Count;
        }
    }
    SpawnByCount();
}

void Set::SpawnByCount() {
    auto loot = Instance();
    // Taking places in order from a shuffled list gives random places without using one twice in
    // the same spawn.
    Shuffle(LegalPositions);
    dropInstances = List<Ref<SceneObject>>::empty();
    int place = 0;
    for (auto& item : orEmpty(MapBoosterDrop->DropItems)) {
        auto prefab = loot && CanDrop(item->Name) ? loot->GetPrefabByName(item->Name) : nullptr;
        // Lay returns whether something was laid, and this adds 1 or 0 to the place: a failed
        // attempt leaves its place to the next one. When the places run out, the remaining items
        // are left out.
        for (int i = 0; prefab && i < item->Count && !item->NoDrop && place < count(LegalPositions); ++i)
            place += Lay(*item, prefab, GetPosition(place));
    }
}

// Things with a pack come by chance, a few times only, and go by themselves.
bool Set::Lay(game::DropItem& item, const Ref<SceneObject>& prefab, Vec3 position) {
    auto loot = Instance();
    Ref<SceneObject> laid;
    if (auto pack = loot->GetFarmItemPackConfigByName(item.Name)) {
        pack->Amount = item.Amount;
        std::tie(laid, item.Chance) = loot->DropBonusTemp(position, pack, item.Chance, prefab, true, false);
        if (laid && ++item.Weight >= item.Max) item.NoDrop = true;
    } else if ((laid = loot->DropBonusTemp(position, prefab, item.Amount))) {
        // Remembered so that Refresh can take it back to the pool if it is still lying there.
        dropInstances.add(laid);
    }
    return bool(laid);
}

Vec3 Set::GetPosition(int index) const {
    Vec3 point = index < LegalPositions.size()
                     ? LegalPositions[index]
                     : (LegalPositions[0] + TMK_Helper::PickRandom(LegalPositions)) / 2.f;
    // The shift is horizontal only; the height of the drop point is kept.
    Vec2 aside = randomInDisc() * ScatterRadius;
    return point + Vec3(aside.x, 0, aside.y);
}

// ---- supply packages, for players who are behind

bool BoosterDropManager::IsDue(const PackageDropConfig& package) const {
    // In PvE a score below the package's own is enough. In PvP all three conditions must hold:
    // with TopPvP at 3 only rank 4 and worse can get one, then the roll must succeed, and the
    // player must have died often enough.
    if (player().IsPVEMode()) return UIBattleMedalManager::Instance()->GetBattleScore() < package.Score;
    return UILeaderboard::myRank > ConfigDataHelper::GetBalanceConfig()->TopPvP &&
           random().range(0.f, 100.f) <= package.DropRate && InfoExtensions::LocalDeath() >= package.Death;
}

void BoosterDropManager::DropPackage(int secondsElapsed) {
    auto places = itemDropPositions();
    // IsDue reads the balance configuration without a test of its own, so it is checked here.
    if (!places || !ConfigDataHelper::GetBalanceConfig()) return;
    for (auto& package : orEmpty(ConfigDataHelper::GetPackageDropConfig())) {
        // The second must match exactly. A package whose second is never passed in does not drop
        // later.
        if (package->StartTime != secondsElapsed || !IsDue(*package)) continue;
        startRoutine(PlayAudio());
        for (auto& item : orEmpty(package->DropItems)) {
            auto prefab = GetPrefabByName(item->Name);
            if (!prefab) continue;
            if (auto pack = GetFarmItemPackConfigByName(item->Name)) {
                pack->Amount = item->Amount;
                pack->ItemLifetime = float(package->HideTime);
                DropBonusTemp(TMK_Helper::PickRandom(places), pack, Certain, prefab, true, false);
            } else {
                // Each item picks its place on its own, so two items of one package may share a
                // drop point.
                DropBonusTemp(TMK_Helper::PickRandom(places), prefab, item->Amount);
            }
        }
    }
}

Routine BoosterDropManager::PlayAudio() {
    SoundManager::PlaySound(at(SoundDrop, 0), 0.5f);
    co_await seconds(2.5f);
    SoundManager::PlaySound(at(SoundDrop, 1), 0.5f);
}

}
