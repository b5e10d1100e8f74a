// Buying, equipping and upgrading weapons.
#include "config/model/Weapons.h"
#include "account/Common.h"
#include "config/model/Ammunition.h"
#include "config/model/Upgrades.h"
#include "config/rules/Items.h"
#include "config/rules/Prices.h"
#include "config/rules/Quests.h"
#include "config/rules/Tutorial.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "services/StonepikeAnalytics.h"
#include "state/queries/Modes.h"

namespace game {

// Buys, equips and upgrades weapons on the server and carries the results into the cached account.
// Each request runs inside change(), and a failed one returns before anything cached is altered.
// Prices and names come from the configuration, levels and times from the owned record. After a
// purchase or upgrade the balance is settled first, then the weapon records are replaced, and
// quests, analytics and the tutorial follow. This order matters, because several prices are worked
// out from the record as it was before.
static Ref<Weapon> configured(int id) { return find(config().Weapons, &Weapon::Id, id); }
static Ref<WeaponInfo> ownedWeapon(int id) {
    // The result is null for a weapon that the account does not own, and callers have to test for
    // it.
    return owned(&GetAccountResponseData::WeaponInfos, &WeaponInfo::WeaponID, id);
}

// ---- records that the server has changed

void C_DataManager::UpdateWeaponInfo(const List<Ref<WeaponInfo>>& weapons) {
    if (!GetAccountData()) return;
    merge(GetAccountData()->WeaponInfos, weapons, &WeaponInfo::WeaponID);
    tell(SocketO->OnWeaponChanged, GetAccountData()->WeaponInfos);
}
void C_DataManager::UpdateWeaponInfo(const Ref<WeaponInfo>& weapon) {
    // A reply may come without a weapon record; then nothing changes and no message is sent.
    if (!weapon || !GetAccountData()) return;
    replace(GetAccountData()->WeaponInfos, weapon, &WeaponInfo::WeaponID);
    tell(SocketO->OnWeaponChanged, GetAccountData()->WeaponInfos);
}
void C_DataManager::StaticUpdateWeaponInfo(const List<Ref<WeaponInfo>>& weapons) {
    if (!GetAccountData()) return;
    // The same records are changed as above, but OnWeaponChanged is not sent, so screens do not
    // hear of it from here.
    for (auto& weapon : orEmpty(weapons)) put(GetAccountData()->WeaponInfos, weapon, &WeaponInfo::WeaponID);
}

// Events that name the class of the weapon, such as "btn_dc1_upgrade".
static void logForClass(const char* what, int weaponId) {
    auto weapon = configured(weaponId);
    auto& classes = config().WeaponTypeConfig;
    if (!weapon || !classes) return;
    // The table holds pointers to the lists because a list may be missing from the configuration,
    // which the loop tests before searching it.
    std::pair<const char*, const List<int>*> names[] = {{"sniper1", &classes->Primaries},
                                                        {"sniper2", &classes->Secondaries},
                                                        {"sniper3", &classes->Tertiaries},
                                                        {"dc1", &classes->DunecrestPrimaries},
                                                        {"dc2", &classes->DunecrestSecondaries}};
    // The first class that contains the weapon wins and ends the function. A weapon among the
    // Primaries with "upgrade" gives "btn_sniper1_upgrade"; one that is in no class is not logged.
    for (auto& [name, ids] : names)
        if (*ids && ids->contains(weaponId))
            return StonepikeAnalytics::LogEvent("btn_" + std::string(name) + "_" + what,
                                                {{ParameterName::GunName, weapon->Name}});
}

// ---- buying and equipping

// The server's own figures count: what the balance loses is what quests of spending gain.
Response<BuyWeaponResponseData> C_DataManager::BuyWeapon(Ref<BuyWeaponRequestData> request) {
    auto answer = change([&] { return ask(SocketI->BuyWeapon, request); });
    if (!answer || AccountDataNull()) return answer;
    auto weapon = configured(request->WeaponID);
    tell(SocketO->ReShowWeapon);
    // The price is the cached balance less the one the server reports: 5000 before and 3800 after
    // make 1200. It has to be taken while the cache still holds the old balance. A weapon that is
    // not configured leaves the balance alone.
    if (weapon)
        UpdateCurrency(request->CashBy, request->CashBy ? accountInfo()->Cash - answer->CurrentCash
                                                        : accountInfo()->Gold - answer->CurrentGold);
    UpdateWeaponInfo(answer->WeaponInfos);
    // The fraction is cut off, so 12.7 counts as 12, and a weapon without attributes counts as 0.
    int damage = weapon && weapon->GunAttribute ? int(weapon->GunAttribute->PVEDamage) : 0;
    UpdateMainQuest(questsOfCollecting(CollectItemType::Weapon, request->WeaponID, 1, damage));
    // Quests that would give this weapon as their reward are dropped, now that the player owns it.
    if (mainQuests_ && mainQuests_->Data)
        dropQuestsRewarding(config(), mainQuests_->Data->Quests, request->WeaponID);
    UpdateWeaponEvent(request->WeaponID);
    UpdateTryWeaponEvent(request->WeaponID);
    if (weapon)
        StonepikeAnalytics::LogEvent(EventName::ArsenalGunPurchased,
                                     {{ParameterName::GunName, weapon->Name}});
    logForClass("purchased", request->WeaponID);
    return answer;
}

Response<BuyAmmoResponseData> C_DataManager::BuyAmmo(Ref<BuyAmmoRequestData> request) {
    auto answer = change([&] { return ask(SocketI->BuyAmmo, request); });
    if (!answer) return answer;
    auto weapon = configured(request->WeaponID);
    auto kind = weapon ? find(weapon->AmmoInfos, &Ammo::AmmoType, AmmoType(request->AccessoryType)) : nullptr;
    if (kind && kind->BuyInfo) {
        auto& pack = *kind->BuyInfo;
        int64_t price = request->CashBy ? pack.CashPrice : pack.GoldPrice;
        // Multiplying before dividing keeps the fraction: with a pack of 30 for 100, a Scale of 45
        // costs 100 * 45 / 30 = 150, while dividing first would give 3 * 45 = 135. The lower bound
        // of 1 prevents a division by zero for a pack without an amount.
        UpdateCurrency(request->CashBy, price * request->Scale / std::max(pack.Amount, 1));
    }
    UpdateWeaponInfo(answer->WeaponInfos);
    return answer;
}

Response<EquipWeaponResponseData> C_DataManager::EquipWeapon(int weaponId) {
    auto answer = change([&] { return ask(SocketI->EquipWeapon, weaponId); });
    // The server returns the records of the weapons concerned, so no state is switched by hand as
    // it is for boosters and tickets.
    if (answer) UpdateWeaponInfo(answer->WeaponInfos);
    return answer;
}

Response<EquipScopeResponseData> C_DataManager::EquipScope(int weaponId, int scopeLevel) {
    auto answer = change([&] { return ask(SocketI->EquipScope, weaponId, scopeLevel); });
    if (!answer.isOk() || !GetAccountData()) return answer;
    // Nothing is taken from the answer beyond its OK, so the level asked for is written into the
    // cached record. Listeners are told even if the weapon was not found there.
    if (auto weapon = ownedWeapon(weaponId)) weapon->ScopeLevel = scopeLevel;
    tell(SocketO->OnWeaponChanged, GetAccountData()->WeaponInfos);
    return answer;
}

// ---- upgrading

Response<AdUpgradeRateWeaponResponseData>
C_DataManager::AdUpgradeRateWeapon(Ref<AdUpgradeRateWeaponRequestData> request) {
    auto answer = change([&] { return ask(SocketI->AdUpgradeRateWeapon, request); });
    if (answer) UpdateWeaponInfo(answer->WeaponInfo);
    return answer;
}

// Prices follow from the levels before the upgrade.
static int priceOf(const UpgradeWeaponRequestData& request) {
    auto weapon = configured(request.WeaponID);
    auto info = ownedWeapon(request.WeaponID);
    if (!weapon || !info) return 0;
    // Accessory types count from 1 but the list of levels from 0, so type 3 is read at index 2.
    int level = at(info->AccessoryLevel, request.AccessoryType - 1);
    return weaponUpgradePrice(config().GunPriceSystem.get(), *weapon, request.AccessoryType, level,
                              request.CashBy);
}

static QuestSteps questsOfWeapon(int weaponId, const Ref<WeaponInfo>& info) {
    auto weapon = configured(weaponId);
    if (!weapon || !info) return {};
    // The damage is worked out from the record passed in, which is the one from the server's
    // answer, so quests see the weapon as it is after the upgrade.
    return questsOfUpgrading(UpgradeType::Weapon, weaponId, damageOf(*weapon, *info), 1);
}

Response<UpgradeWeaponResponseData> C_DataManager::UpgradeWeapon(Ref<UpgradeWeaponRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UpgradeWeapon, request); });
    if (!answer) return answer;
    // This must stay before UpdateWeaponInfo. For an upgrade from level 4 to 5 priceOf has to find
    // 4 in the cached record; afterwards it would find 5 and charge the price of the next upgrade.
    UpdateCurrency(request->CashBy, priceOf(*request));
    UpdateWeaponInfo(answer->WeaponInfo);
    UpdateMainQuest(questsOfWeapon(request->WeaponID, answer->WeaponInfo));
    StonepikeAnalytics::LogEvent(
        EventName::ArsenalGunUpgrade,
        {{ParameterName::GunAttribute, AccessoryTypeNames.nameOf(request->AccessoryType)}});
    logForClass("upgrade", request->WeaponID);
    return answer;
}

static int unlockPriceOf(const UnlockUpgradeWeaponRequestData& request, int fullPrice) {
    auto weapon = configured(request.WeaponID);
    auto info = ownedWeapon(request.WeaponID);
    if (!weapon || !info) return 0;
    int slot = request.AccessoryType - 1;
    // Full stands for no single slot, so the amount that the server reported is used as it is.
    if (request.AccessoryType == int(AccessoryType::Full)) return fullPrice;
    // What gets unlocked is the step already bought: with a level of 3 the entry at index 2 is
    // read.
    auto step = at(slotOf(*weapon, request.AccessoryType).steps, at(info->AccessoryLevel, slot) - 1);
    // Unlocking by advert is free. The last test also protects the access to UpgradeTime below,
    // whose list may be shorter than the slot requires.
    if (request.AdmobBy || !step || !step->UnlockInfo || slot >= count(info->UpgradeTime)) return 0;
    // The price depends on how much time has passed since the upgrade, so it can differ from the
    // one the server worked out a moment earlier.
    return unlockPrice(config().GunPriceSystem.get(), *step->UnlockInfo, request.CashBy,
                       info->UpgradeTime[slot], RequestResponeHandler::UtcNow());
}

Response<UnlockUpgradeWeaponResponseData>
C_DataManager::UnlockUpgradeWeapon(Ref<UnlockUpgradeWeaponRequestData> request) {
    request->NoUpdateStep = ConfigDataHelper::IsMaxTutorialStep();
    auto answer = change([&] { return ask(SocketI->UnlockUpgradeWeapon, request); });
    if (!answer) return answer;
    bool isFull = request->AccessoryType == int(AccessoryType::Full);
    // Taken before UpdateWeaponInfo replaces the level and the upgrade time that the price is
    // derived from.
    int price = unlockPriceOf(*request, answer->Gold);
    if (price != answer->Gold) api::doubtAccount();  // a minute has passed on its way
    // A full unlock is charged in gold even if the request says cash, because its price is the
    // answer's Gold.
    UpdateCurrency(request->CashBy && !isFull, price);
    UpdateWeaponInfo(answer->WeaponInfo);
    // An unlock passes -1 where questsOfWeapon passes the damage. With an amount of 0 no quest
    // moves.
    if (answer->UnlockAmount)
        UpdateMainQuest(questsOfUpgrading(UpgradeType::Weapon, request->WeaponID, -1, answer->UnlockAmount));
    // A full unlock also counts as an upgrade, with the damage of the new record.
    if (isFull) UpdateMainQuest(questsOfWeapon(request->WeaponID, answer->WeaponInfo));
    if (request->AdmobBy) StonepikeAnalytics::LogEvent(EventName::ArsenalUpgradeByAds);
    if (request->CashBy) StonepikeAnalytics::LogEvent(EventName::ArsenalUpgradeByMoney);
    // The tutorial advances only for this one weapon, and only if it was unfinished when the
    // request was sent.
    if (!request->NoUpdateStep && request->WeaponID == FirstMachineGun)
        player().TutStep = stepAfterUpgrades(config());
    return answer;
}

}
