/*
 * Fills the one player object from the account's answer and the configuration, then answers what
 * menus and battles ask of it. InitLevel takes only the standing, while Convert rebuilds kits,
 * weapons, turret, supporters and ticket bonuses. Choices of mode and map are stored first and
 * published afterwards. Equipment is looked up by the class lists of the configuration, and levels
 * are capped to the steps configured there. Supporter attributes are looked up on first request
 * and kept until the next Convert, so Convert has to run before a battle relies on them.
 */
#include "state/ExtendedPlayerData.h"
#include "config/model/Account.h"
#include "config/model/Battle.h"
#include "config/model/Boosters.h"
#include "config/model/Dunecrest.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Pickups.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "framework/messaging/Messages.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/queries/Dunecrest.h"

namespace game {

// The flag serves only to run this lambda during static initialization. player() dereferences the
// pointer unchecked, so an object has to stand there before an account has been loaded.
[[maybe_unused]] static const bool exists = [] {
    Config::PlayerData = make<ExtendedPlayerData>();
    return true;
}();

ExtendedPlayerData& player() { return *Config::PlayerData; }

// Both ticket attributes start as real objects, because the bonus getters below read them without
// a null check.
ExtendedPlayerData::ExtendedPlayerData() :
    sniperTicketAttribute(make<TicketAttribute>()), dunecrestTicketAttribute(make<TicketAttribute>()),
    ModeChanged(make<TED_VoidMessage<>>()), MapChanged(make<TED_VoidMessage<>>()),
    OnEnergyChanged(make<TED_VoidMessage<Ref<GetEnergyResponseData>>>()) {}

// A missing list counts as holding nothing, so a configuration without weapon classes makes no
// weapon fit instead of failing.
static bool isIn(const List<int>& ids, int id) { return ids && ids.contains(id); }
static const WeaponTypeConfig& classes() {
    static const Ref<WeaponTypeConfig> none = make<WeaponTypeConfig>();
    return config().WeaponTypeConfig ? *config().WeaponTypeConfig : *none;
}

// ---- filling it from the account

void ExtendedPlayerData::InitLevel(const Ref<GetAccountResponseData>& account) {
    if (!account || !account->AccountInfo) return;
    TakeStanding(*account->AccountInfo);
    // Once IsPlayed is set, a later account answer no longer moves the player off the mission
    // chosen.
    if (!Config::IsPlayed) CurrentDunecrestScore = DunecrestScore;
}

void ExtendedPlayerData::TakeStanding(const AccountInfo& info) {
    AccountName = info.NickName;
    AccountLevel = info.Level;
    AvatarId = info.AvatartId;
    BorderId = info.BorderId;
    DunecrestScore = info.DunecrestScore;
    DunecrestStart = info.DunecrestStart;
    // Without a cash record both remainders keep their former values, although the fields above
    // have already been replaced.
    if (!info.FarmCash) return;
    FarmCashRemain = info.FarmCash->PVP;
    FarmCashRemainPVE = info.FarmCash->PVE;
}

// A kit that the account does not list counts as 0, so Convert also clears counts left from
// before.
static int kitsOf(const GetAccountResponseData& account, BoosterType kind) {
    auto kits = find(account.BoosterInfos, &BoosterInfo::BoosterType, kind);
    return kits ? kits->Amount : 0;
}

// Hands out the address of the counter, so one piece of code can read and write any kit. Convert
// dereferences the result unchecked: each kind that it loops over needs its branch here.
int* ExtendedPlayerData::KitCount(BoosterType kind) {
    using enum BoosterType;
    return kind == HealthKit  ? &HealthKitCount
           : kind == Finder   ? &FinderCount
           : kind == Bandage  ? &BandageKitCount
           : kind == Piercing ? &PiercingCount
                              : nullptr;
}

// Safe to repeat, since lists are rebuilt and counters set, not added to. A null account leaves
// everything as it was.
void ExtendedPlayerData::Convert(const Ref<GetAccountResponseData>& account) {
    if (!account) return;
    if (account->AccountInfo) takeProfile(*account->AccountInfo);
    using enum BoosterType;
    for (auto kind : {HealthKit, Finder, Bandage, Piercing}) *KitCount(kind) = kitsOf(*account, kind);
    GoldReSpawn = CashReSpawn = AmountReSpawn = ammoPickup = 0;
    // Emptied so that kept() looks them up again. Otherwise a supporter upgraded since the last
    // battle would go on with its old attributes.
    repairKitAttribute = armySupportAttribute = helicopterSupportAttribute = napalmStrikeAttribute =
        airDropAttribute = nullptr;
    takeWeapons(*account);
    takeTurret(*account);
    UpdateSuppoters(account->SupporterInfos);
    TakeTicketBonuses();
}

// Takes more than TakeStanding does, but likewise leaves CurrentDunecrestScore alone, so the
// chosen mission survives a Convert. RankPoint keeps its value when the account carries no rank.
void ExtendedPlayerData::takeProfile(const AccountInfo& info) {
    DunecrestScore = info.DunecrestScore;
    DunecrestStart = info.DunecrestStart;
    AccountLevel = info.Level;
    AccountName = info.NickName;
    AvatarId = info.AvatartId;
    BorderId = info.BorderId;
    Region = info.Region;
    if (info.Rank) RankPoint = info.Rank->RankPoint;
    TakeAllowances(info);
    FreeEndGameAdRemain = info.FreeEndGameAdRemain;
    FreeEndRoundAdRemain = info.FreeEndRoundAdRemain;
    Gold = info.Gold;
    Cash = info.Cash;
}

// A battle counts its cash down as it is picked up, the account when that is reported.
void ExtendedPlayerData::TakeAllowances(const AccountInfo& info) {
    // A record of its own: counting down in the account's would lower that one as well.
    FarmCash = info.FarmCash ? make<FarmRemain>(*info.FarmCash) : nullptr;
    FarmHealthKit = info.FarmHealthKit;
    FarmFinder = info.FarmFinder;
    FarmBandage = info.FarmBandage;
    FarmRocket = info.FarmRocket;
    FarmGrenade = info.FarmGrenade;
}

// These levels are fixed and do not pass through ValidateAccessoryLevel, so the configuration does
// not cap them. Position is accessory type minus 1: the single 0 belongs to type 8.
static Ref<WeaponData> lentWeapon(int id) {
    auto weapon = make<WeaponData>();
    weapon->WeaponId = id;
    weapon->AccessoryLevel = {5, 5, 5, 5, 5, 5, 5, 0, 5, 5, 5};
    weapon->ScopeLevel = 2;
    return weapon;
}

// Those of the defence mode, machine guns first. A mission that lends a weapon takes it instead of the
// player's own machine gun, a VIP one included: both would be in his hands, and fire together.
void ExtendedPlayerData::takeWeapons(const GetAccountResponseData& account) {
    // Both are needed: an id left over from an earlier trial must not lend the weapon in another
    // mode.
    bool isTrial = TryWeaponId > 0 && IsDunecrestTryWeaponMode();
    WeaponDatas = List<Ref<WeaponData>>::empty();
    if (isTrial) WeaponDatas.add(lentWeapon(TryWeaponId));
    for (auto& owned : orEmpty(account.WeaponInfos)) {
        int id = owned->WeaponID;
        bool fits = isIn(classes().DunecrestPrimaries, id) || isIn(classes().DunecrestSecondaries, id);
        // Equipped weapons of the other modes are left out here, because neither defence list
        // holds them.
        if (owned->WeaponState != WeaponState::Equipped || !fits) continue;
        if (isTrial && isIn(classes().DunecrestPrimaries, id)) continue;
        auto weapon = make<WeaponData>();
        weapon->WeaponId = id;
        weapon->AccessoryLevel = ValidateAccessoryLevel(owned);
        // Copied so that changes to the rounds in hand do not reach the account's own list.
        weapon->AmmoAmount = owned->AmmoAmount ? owned->AmmoAmount.copy() : nullptr;
        weapon->ScopeLevel = owned->ScopeLevel;
        WeaponDatas.add(weapon);
    }
    auto& guns = classes().DunecrestPrimaries;
    // Without both lists the order stays as it came, and contains() is not called on a missing
    // list.
    if (!guns || !classes().DunecrestSecondaries) return;
    auto ordered = List<Ref<WeaponData>>::empty();
    // Two passes put machine guns first and keep the account's order within each group. With guns
    // 3 and 4, the ids 9, 4, 3 become 4, 3, 9.
    for (bool isGun : {true, false})
        for (auto& weapon : WeaponDatas)
            if (guns.contains(weapon->WeaponId) == isGun) ordered.add(weapon);
    WeaponDatas = ordered;
}

int ExtendedPlayerData::CompareTo(const Ref<WeaponData>& a, const Ref<WeaponData>& b) {
    auto& guns = classes().DunecrestPrimaries;
    if (!guns || !classes().DunecrestSecondaries) return 0;
    return guns.contains(a->WeaponId) ? -1 : guns.contains(b->WeaponId) ? 1 : 0;
}

// Caps each accessory at the number of steps configured for its slot, working on a copy so that
// the account stays untouched. Where a slot has 5 steps, a level of 7 becomes 5 and a level of 3
// stays. A weapon missing from the configuration keeps its levels; one without levels or upgrade
// times gets an empty list.
List<int> ExtendedPlayerData::ValidateAccessoryLevel(const Ref<WeaponInfo>& weapon) {
    if (!weapon || !count(weapon->AccessoryLevel) || !count(weapon->UpgradeTime)) return List<int>::empty();
    auto levels = weapon->AccessoryLevel.copy();
    auto configured = find(config().Weapons, &Weapon::Id, weapon->WeaponID);
    constexpr int LastCapped = int(AccessoryType::Poison);
    // Types count from 1 and the list from 0, hence the minus 1 below. Types after Poison, and
    // slots without steps, keep the level they have.
    for (int type = 1; configured && type <= std::min(LastCapped, levels.size()); ++type)
        if (auto slot = slotOf(*configured, type); slot.steps)
            levels[type - 1] = std::min(levels[type - 1], slot.steps.size());
    return levels;
}

// Yields no turret when the account has no turret list, otherwise exactly one. That one is turret
// 1 unless the equipped turret is configured and has parameters at its level.
void ExtendedPlayerData::takeTurret(const GetAccountResponseData& account) {
    TurretDatas = List<Ref<TurretData>>::empty();
    if (!account.TurretInfos) return;
    auto turret = make<TurretData>();
    turret->TurretId = 1;
    auto owned = find(account.TurretInfos, &TurretInfo::TurretState, TurretState::Equipped);
    auto configured = owned ? find(config().Turrets, &Turret::Id, owned->TurretID) : nullptr;
    if (configured) {
        // The level is an index into the steps, so the highest is the count minus 1: with 4 steps,
        // level 6 becomes 3.
        int level = std::min(owned->Level, count(configured->UpgradeInfos) - 1);
        if (auto step = at(configured->UpgradeInfos, level); step && step->TurretParam) {
            turret->TurretId = owned->TurretID;
            turret->TurretLevel = level;
            turret->Reliability = step->TurretParam->Reliability;
        }
    }
    TurretDatas.add(turret);
}

// Makes an entry for each id from 1 to the number of configured supporters, which presumes that
// their ids run without gaps. Those not owned get level 0: of three, with only the second owned at
// level 4, the levels are 0, 4, 0.
void ExtendedPlayerData::UpdateSuppoters(const List<Ref<SupporterInfo>>& owned) {
    SupporterDatas = List<Ref<SupporterData>>::empty();
    for (int id = 1; id <= count(config().Supporters); ++id) {
        auto info = find(owned, &SupporterInfo::Id, id);
        auto data = make<SupporterData>();
        data->Id = id;
        data->Level = info ? info->Level : 0;
        SupporterDatas.add(data);
    }
}

void ExtendedPlayerData::UpdateNameAndReion(Text name, Text region, int avatarId, int borderId) {
    Region = region;
    AccountName = name;
    if (avatarId >= 0) AvatarId = avatarId;
    if (borderId >= 0) BorderId = borderId;
}

// Trials and lessons are free. Of ranked missions only the last one fought is known here: all cost the same.
static Ref<ModeDunecrestConfig> missionToPay(const ExtendedPlayerData& player) {
    using namespace ConfigDataHelper;
    if (player.IsDunecrestRankMode()) return GetDunecrestRankConfigByScore(player.CurrentRankDunecrestScore);
    if (player.IsDunecrestBossMode()) return GetDunecrestBossConfigByScore(player.CurrentDunecrestScore);
    return player.IsDunecrestMode() ? GetDunecrestConfigByScore(player.CurrentDunecrestScore) : nullptr;
}

// Whoever cannot tell lets the player start.
bool ExtendedPlayerData::CheckEnergy(int& energyRequire) const {
    energyRequire = 0;
    auto& features = config().FeatureConfig;
    if (IsUnlimitEnery || !features || !features->E_LPopupEnergy) return true;
    auto mission = missionToPay(*this);
    if (!mission || Energy >= mission->Energy) return true;
    energyRequire = mission->Energy;
    return false;
}

// ---- choosing mode and map

void ExtendedPlayerData::ChooseRegionAndPVM(int regionId, int pvmId) {
    RegionId = regionId;
    PvMId = pvmId;
}

// Only remembers the mode; ModeType changes when ChoosePVPMode is called. Without forceUpdate no
// listener is told.
void ExtendedPlayerData::SetPVPMode(game::ModeType mode, bool forceUpdate) {
    PvPModeType = mode;
    if (forceUpdate) ModeChanged->Publish();
}

// An empty name changes nothing and publishes nothing, unlike in SetMapName.
void ExtendedPlayerData::SetPvpMapName(Text map) {
    if (map.isEmpty()) return;
    MapName = PvpMapName = map;
    MapChanged->Publish();
}

// Makes the remembered mode and map the current ones. Nothing is published here, so listeners do
// not learn of the switch from this call.
void ExtendedPlayerData::ChoosePVPMode() {
    PvPWin = false;
    ModeType = PvPModeType;
    MapName = PvpMapName;
}

void ExtendedPlayerData::ChooseMode(game::ModeType mode, int modeIndex) {
    ModeIndex = modeIndex;
    ModeType = mode;
    PvPWin = false;
    // Published last, so that a listener who reads the player finds mode, index and cleared win
    // together.
    ModeChanged->Publish();
}

void ExtendedPlayerData::ChooseModeAndMap(game::ModeType mode, int modeIndex, Text map) {
    // Set before ChooseMode publishes, so that listeners of ModeChanged already see the new map.
    // An empty name keeps the old map, yet MapChanged is still published.
    if (!map.isEmpty()) MapName = map;
    ChooseMode(mode, modeIndex);
    MapChanged->Publish();
}

void ExtendedPlayerData::SetMapName(Text map) {
    if (!map.isEmpty()) MapName = map;
    MapChanged->Publish();
}

bool ExtendedPlayerData::IsPVEMode() const {
    return IsDeathMatchPVE() || IsDunecrestMode() || IsDunecrestRankMode() || IsDunecrestTryWeaponMode() ||
           IsDunecrestBossMode();
}

// Modes without a counter of their own, those outside the defence mode included, get
// CurrentDunecrestScore.
int ExtendedPlayerData::GetCurrentScoreByMode() const {
    return IsDunecrestBossMode()        ? CurrentDunecrestBossScore
           : IsDunecrestTryWeaponMode() ? CurrentDunecrestTryWeaponScore
           : IsDunecrestRankMode()      ? CurrentRankDunecrestScore
                                        : CurrentDunecrestScore;
}

// ---- weapons in hand

Ref<WeaponData> ExtendedPlayerData::GetWeaponData() const {
    auto current = at(WeaponDatas, CurrentWeaponIndex);
    return current ? make<WeaponData>(*current) : nullptr;
}

// Answers -1 when the index points at no weapon, as after ChangeWeapon with an id that is not
// held.
int ExtendedPlayerData::GetCurrentWeaponId() const {
    auto current = at(WeaponDatas, CurrentWeaponIndex);
    return current ? current->WeaponId : -1;
}

// Steps to the next weapon and wraps round: with two weapons 0, 1, 0. From -1 it goes to 0, and
// with no weapons it stays at 0.
int ExtendedPlayerData::ChangeWeaponAuto() {
    if (++CurrentWeaponIndex >= count(WeaponDatas)) CurrentWeaponIndex = 0;
    return CurrentWeaponIndex;
}

// An id that is not held sets the index to -1; the former weapon does not remain selected.
int ExtendedPlayerData::ChangeWeapon(int weaponId) {
    auto held = weapon(weaponId);
    return CurrentWeaponIndex = held ? WeaponDatas.indexOf(held) : -1;
}

Ref<WeaponData> ExtendedPlayerData::weapon(int weaponId) const {
    return find(WeaponDatas, &WeaponData::WeaponId, weaponId);
}

static bool holdsOne(const List<Ref<WeaponData>>& weapons, const List<int>& ids) {
    for (auto& weapon : orEmpty(weapons))
        if (isIn(ids, weapon->WeaponId)) return true;
    return false;
}
bool ExtendedPlayerData::HaveGrenadeLauncher() const { return holdsOne(WeaponDatas, classes().Secondaries); }
bool ExtendedPlayerData::HaveTertiaryWeapon() const { return holdsOne(WeaponDatas, classes().Tertiaries); }
bool ExtendedPlayerData::HaveSecondDunecrestWeapon() const {
    return holdsOne(WeaponDatas, classes().DunecrestSecondaries);
}

// ---- what an account has equipped

Ref<WeaponInfo> ExtendedPlayerData::GetEquippedDunecrestWeapon(const Ref<GetAccountResponseData>& account,
                                                               const List<int>& ids) {
    if (account)
        for (auto& weapon : orEmpty(account->WeaponInfos))
            if (weapon->WeaponState == WeaponState::Equipped && isIn(ids, weapon->WeaponID)) return weapon;
    return nullptr;
}
// Falls back to id 1, so a caller cannot tell an equipped weapon 1 from none;
// GetEquippedDunecrestWeapon tells them apart by null.
static int equippedOr1(const Ref<GetAccountResponseData>& account, const List<int>& ids) {
    auto weapon = ExtendedPlayerData::GetEquippedDunecrestWeapon(account, ids);
    return weapon ? weapon->WeaponID : 1;
}
int ExtendedPlayerData::GetEquippedSniperWeapon(const Ref<GetAccountResponseData>& account) {
    return equippedOr1(account, classes().Primaries);
}
int ExtendedPlayerData::GetEquippedDunecrestMachineWeapon(const Ref<GetAccountResponseData>& account) {
    return equippedOr1(account, classes().DunecrestPrimaries);
}
int ExtendedPlayerData::GetEquippedDunecrestRocketWeapon(const Ref<GetAccountResponseData>& account) {
    return equippedOr1(account, classes().DunecrestSecondaries);
}
Ref<TurretInfo> ExtendedPlayerData::GetEquippedDunecrestTurret2(const Ref<GetAccountResponseData>& account) {
    return account ? find(account->TurretInfos, &TurretInfo::TurretState, TurretState::Equipped) : nullptr;
}
int ExtendedPlayerData::GetEquippedDunecrestTurret(const Ref<GetAccountResponseData>& account) {
    auto turret = GetEquippedDunecrestTurret2(account);
    return turret ? turret->TurretID : 1;
}

// ---- bonuses of the equipped tickets

float ExtendedPlayerData::GetArmorScale() const { return 1 + dunecrestTicketAttribute->ArmorBonus; }
float ExtendedPlayerData::GetMachineGunDamageScale() const {
    return 1 + dunecrestTicketAttribute->MachineGunPowerup;
}
float ExtendedPlayerData::GetSupportGunDamageScale() const {
    return 1 + dunecrestTicketAttribute->SupportGunPowerup;
}
float ExtendedPlayerData::GetHealScale() const { return 1 + dunecrestTicketAttribute->DurabilityBonus; }
// Here the ticket's value lowers the result: 0.2 leaves 0.8 of the rate. The same holds for
// GetHealSpawnRate.
float ExtendedPlayerData::GetMissileSpawnRate() const {
    return 1 - dunecrestTicketAttribute->MissileSpawnRate;
}
float ExtendedPlayerData::GetHealSpawnRate() const { return 1 - dunecrestTicketAttribute->HealSpawnRate; }
// The conversion to int cuts off any fraction, here and in the amounts below: 1.9 counts as 1.
int ExtendedPlayerData::RepairKitAmount() const { return int(dunecrestTicketAttribute->RepairKit); }
int ExtendedPlayerData::InfantryCallAmount() const { return int(dunecrestTicketAttribute->InfantryCall); }
int ExtendedPlayerData::HelicopterCalllAmount() const {
    return int(dunecrestTicketAttribute->HelicopterCall);
}
int ExtendedPlayerData::NapalmCallAmount() const { return int(dunecrestTicketAttribute->NapalmCall); }
int ExtendedPlayerData::AirDropAmount() const { return int(dunecrestTicketAttribute->AirDrop); }
// Handed on as it stands, without the 1 that the damage and armour scales add.
float ExtendedPlayerData::ScaleSupportGunAmmo() const {
    return dunecrestTicketAttribute->ScaleAmmoSupportGun;
}

// ---- supporters

int ExtendedPlayerData::GetLevelSupporterById(int id) const {
    auto supporter = find(SupporterDatas, &SupporterData::Id, id);
    return supporter ? supporter->Level : 0;
}

// The level is the index of the step, capped at the last: with 3 steps, level 5 reads step 2.
// Level 0 reads the first step, so a supporter not owned also has attributes. The record belongs
// to the configuration and must not be changed.
Ref<SupporterAttribute> ExtendedPlayerData::GetSupporterAttributeById(int id) const {
    auto configured = find(config().Supporters, &Supporter::Id, id);
    if (!configured || !count(configured->UpgradeInfos)) return nullptr;
    int level = std::min(GetLevelSupporterById(id), configured->UpgradeInfos.size() - 1);
    auto step = at(configured->UpgradeInfos, level);
    return step ? step->SupporterAttribute : nullptr;
}

int ExtendedPlayerData::GetMaxSupporterById(int id) const {
    // Before the supporters are filled in the answer is 0. Without this test each would count as
    // level 0 and get the amount of its first step.
    auto attribute = SupporterDatas ? GetSupporterAttributeById(id) : nullptr;
    return attribute ? attribute->Amount : 0;
}

// Goes by the account's level, not the supporter's own. An id missing from the configuration stays
// locked.
bool ExtendedPlayerData::isUnlocked(int supporterId) const {
    auto configured = find(config().Supporters, &Supporter::Id, supporterId);
    return configured && AccountLevel >= configured->LevelUnlock;
}

// Fills the field behind the reference on first use. From then on the id is ignored, so each field
// must be asked for with one and the same id until Convert empties it. A lookup that found nothing
// is tried again next time.
Ref<SupporterAttribute> ExtendedPlayerData::kept(Ref<SupporterAttribute>& attribute, int id) const {
    if (!attribute) attribute = GetSupporterAttributeById(id);
    return attribute;
}

}
