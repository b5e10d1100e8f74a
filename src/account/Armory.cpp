// Armour, turrets and supporters: bought, worn and upgraded alike.
#include "account/Common.h"
#include "config/model/Armor.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/rules/Prices.h"
#include "config/rules/Quests.h"
#include "services/StonepikeAnalytics.h"

namespace game {

// Looks the piece up in the account's records through the two member pointers. The result is null
// when there is no such record, so callers test it before they read Level or ArmorState.
static Ref<ArmorInfo> ownedArmor(int id) {
    return owned(&GetAccountResponseData::ArmorInfos, &ArmorInfo::ArmorID, id);
}
static Ref<TurretInfo> ownedTurret(int id) {
    return owned(&GetAccountResponseData::TurretInfos, &TurretInfo::TurretID, id);
}
static Ref<SupporterInfo> ownedSupporter(int id) {
    return owned(&GetAccountResponseData::SupporterInfos, &SupporterInfo::Id, id);
}

// The price of the level after `level`, which must be worked out before the record is replaced. 0 at the last
// one.
template <class Item, class Step>
static int nextPrice(const Ref<Item>& item, List<Ref<Step>> Item::* steps, int level, bool cash) {
    // Steps are counted from 0, so the step to pay for stands at `level + 1`. With five steps, a
    // piece at level 3 is priced as step 4 out of a count of 5; at level 4 there is no step 5 and
    // the price is 0. The same 0 comes for an item that the configuration does not know and while
    // there is no price system, so a caller can book the result without a test.
    if (!item || !config().GunPriceSystem || !at((*item).*steps, level + 1)) return 0;
    return orElse(0, [&] {
        return upgradePrice(*config().GunPriceSystem, cash ? item->UpgradeCashPrice : item->UpgradeGoldPrice,
                            level + 1, count((*item).*steps), 1);
    });
}

// The two flags are looked at separately: a request that carries both logs both events, and one
// with neither logs nothing.
static void logUnlock(bool byAdvert, bool byCash) {
    if (byAdvert) StonepikeAnalytics::LogEvent(EventName::ArsenalUpgradeByAds);
    if (byCash) StonepikeAnalytics::LogEvent(EventName::ArsenalUpgradeByMoney);
}

// ---- armour

// Without records in the answer the piece was taken off.
void C_DataManager::UpdateArmorInfo(int id, const List<Ref<ArmorInfo>>& armors) {
    // Takes the records of an answer into the account. A null list and an empty one differ here:
    // only null makes it look at `id`, while with any list the records alone decide and `id` goes
    // unused.
    auto account = GetAccountData();
    if (!account) return;
    merge(account->ArmorInfos, armors, &ArmorInfo::ArmorID);
    // Only a piece that is on record as Equipped is changed, so a null list for one that is not
    // worn leaves its state as it was. This runs before the listeners are told, so that they are
    // handed the list with the piece already taken off.
    if (auto worn = armors ? nullptr : ownedArmor(id); worn && worn->ArmorState == ArmorState::Equipped)
        worn->ArmorState = ArmorState::None;
    tell(SocketO->OnArmorChanged, account->ArmorInfos);
}
// The form for answers that bring a single record. A null record ends it before anyone is told, so
// callers pass on the field of the answer without testing it.
void C_DataManager::UpdateArmorInfo(const Ref<ArmorInfo>& armor) {
    if (!armor || !GetAccountData()) return;
    replace(GetAccountData()->ArmorInfos, armor, &ArmorInfo::ArmorID);
    tell(SocketO->OnArmorChanged, GetAccountData()->ArmorInfos);
}

Response<BuyArmorResponseData> C_DataManager::BuyArmor(int armorId, bool cashBy) {
    auto answer = change([&] { return ask(SocketI->BuyArmor, armorId, cashBy); });
    // The renewed account is fetched whole and holds the piece along with the balance after its
    // purchase, so this way out skips the price and the quest below; booking them as well would
    // count them twice. If the renewal fails, the next line returns the refusal unchanged, since
    // AlreadyExisted is not OK.
    if (answer.is(ReturnCode::AlreadyExisted) && api::renewAccount()) return answer.handedOver();
    if (!answer) return answer;
    UpdateArmorInfo(armorId, answer->ArmorInfos);
    auto armor = find(config().Armors, &Armor::Id, armorId);
    // The answer is not asked for the cost: the price is read from the configuration, CashPrice
    // when `cashBy` is set and GoldPrice otherwise. A piece that the configuration lacks is still
    // recorded and still counts for the quests, but no price is booked and no event is logged.
    if (armor) UpdateCurrency(cashBy, cashBy ? armor->CashPrice : armor->GoldPrice);
    UpdateMainQuest(questsOfCollecting(CollectItemType::Armor, armorId, 1));
    if (armor)
        StonepikeAnalytics::LogEvent(EventName::ArsenalArmorPurchased,
                                     {{ParameterName::ArmorName, armor->Name}});
    return answer;
}

// Serves for putting on and for taking off: which of the two has happened is read from the
// answer's list by UpdateArmorInfo.
Response<EquipArmorResponseData> C_DataManager::EquipArmor(int armorId) {
    auto answer = change([&] { return ask(SocketI->EquipArmor, armorId); });
    if (answer) UpdateArmorInfo(armorId, answer->ArmorInfos);
    return answer;
}

Response<AdUpgradeRateArmorResponseData>
C_DataManager::AdUpgradeRateArmor(Ref<AdUpgradeRateArmorRequestData> request) {
    auto answer = change([&] { return ask(SocketI->AdUpgradeRateArmor, request); });
    // No price is booked here, only the record is exchanged.
    if (answer) UpdateArmorInfo(answer->ArmorInfo);
    return answer;
}

Response<UpgradeArmorResponseData> C_DataManager::UpgradeArmor(Ref<UpgradeArmorRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UpgradeArmor, request); });
    if (!answer) return answer;
    // The step that is paid for depends on the Level still on record. At level 2 this prices step
    // 3; were the answer's record put in first, with level 3, it would price step 4. Without an
    // owned record nothing is booked.
    if (auto owned = ownedArmor(request->ArmorID))
        UpdateCurrency(request->CashBy, nextPrice(find(config().Armors, &Armor::Id, request->ArmorID),
                                                  &Armor::ArmorUpgradeInfos, owned->Level, request->CashBy));
    UpdateArmorInfo(answer->ArmorInfo);
    // One request is one level, so the quests move by 1 here, while UpgradeAllArmor passes on the
    // number of levels from its answer.
    UpdateMainQuest(questsOfUpgrading(UpgradeType::Armor, request->ArmorID, -1, 1));
    StonepikeAnalytics::LogEvent(EventName::ArsenalArmorUpgrade);
    return answer;
}

Response<UpgradeAllArmorResponseData>
C_DataManager::UpgradeAllArmor(Ref<UpgradeAllArmorRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UpgradeAllArmor, request); });
    if (!answer) return answer;
    UpdateArmorInfo(answer->ArmorInfo);
    // The answer names the gold for all the levels together, so no step price is worked out, and
    // this may come after the record was replaced. The `false` books it as gold.
    if (ownedArmor(request->ArmorID)) UpdateCurrency(false, answer->Gold);
    // With an amount of 0 no level was gained, and the quests are left alone. With 3, one update
    // moves them by 3.
    if (answer->UnlockAmount)
        UpdateMainQuest(questsOfUpgrading(UpgradeType::Armor, request->ArmorID, -1, answer->UnlockAmount));
    StonepikeAnalytics::LogEvent(EventName::ArsenalArmorUpgrade);
    return answer;
}

// Ending a wait costs gold, even where cash was offered.
Response<UnlockUpgradeArmorResponseData>
C_DataManager::UnlockUpgradeArmor(Ref<UnlockUpgradeArmorRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UnlockUpgradeArmor, request); });
    if (!answer) return answer;
    UpdateArmorInfo(answer->ItemInfo);
    // An advert pays for the end of the wait, so then the gold in the answer is not booked.
    if (!request->AdmobBy && ownedArmor(request->ItemID)) UpdateCurrency(false, answer->Gold);
    logUnlock(request->AdmobBy, request->CashBy);
    return answer;
}

// ---- turrets

void C_DataManager::UpdateTurretInfo(int id, const List<Ref<TurretInfo>>& turrets) {
    // Follows the same rule as the armour: a null list means that turret `id` is no longer in use,
    // and a list, even an empty one, leaves that decision to its records.
    auto account = GetAccountData();
    if (!account) return;
    merge(account->TurretInfos, turrets, &TurretInfo::TurretID);
    if (auto used = turrets ? nullptr : ownedTurret(id); used && used->TurretState == TurretState::Equipped)
        used->TurretState = TurretState::None;
    tell(SocketO->OnTurretChanged, account->TurretInfos);
}
void C_DataManager::UpdateTurretInfo(const Ref<TurretInfo>& turret) {
    if (!turret || !GetAccountData()) return;
    // Replaces by TurretID, after the null tests, so that a missing record neither touches the
    // list nor tells the listeners.
    replace(GetAccountData()->TurretInfos, turret, &TurretInfo::TurretID);
    tell(SocketO->OnTurretChanged, GetAccountData()->TurretInfos);
}

Response<BuyTurretResponseData> C_DataManager::BuyTurret(int turretId, bool cashBy) {
    auto answer = change([&] { return ask(SocketI->BuyTurret, turretId, cashBy); });
    // As with armour, a renewed account already contains the turret and what it cost, so nothing
    // more is booked on this way out.
    if (answer.is(ReturnCode::AlreadyExisted) && api::renewAccount()) return answer.handedOver();
    if (!answer) return answer;
    tell(SocketO->ReShowWeapon);
    UpdateTurretInfo(turretId, answer->TurretInfos);
    auto turret = find(config().Turrets, &Turret::Id, turretId);
    if (turret) UpdateCurrency(cashBy, cashBy ? turret->CashPrice : turret->GoldPrice);
    // Stands outside the test for the configured turret, as the quests need only its id.
    UpdateMainQuest(questsOfCollecting(CollectItemType::Turret, turretId, 1));
    if (turret)
        StonepikeAnalytics::LogEvent(EventName::ArsenalTurretPurchased,
                                     {{ParameterName::TurretName, turret->Name}});
    return answer;
}

Response<EquipTurretResponseData> C_DataManager::EquipTurret(int turretId) {
    auto answer = change([&] { return ask(SocketI->EquipTurret, turretId); });
    if (answer) UpdateTurretInfo(turretId, answer->TurretInfos);
    return answer;
}

Response<AdUpgradeRateTurretResponseData>
C_DataManager::AdUpgradeRateTurret(Ref<AdUpgradeRateTurretRequestData> request) {
    auto answer = change([&] { return ask(SocketI->AdUpgradeRateTurret, request); });
    if (answer) UpdateTurretInfo(answer->TurretInfo);
    return answer;
}

Response<UpgradeTurretResponseData> C_DataManager::UpgradeTurret(Ref<UpgradeTurretRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UpgradeTurret, request); });
    if (!answer) return answer;
    // Must stay ahead of UpdateTurretInfo: the Level on record is still the one before the
    // upgrade, and the price belongs to the step after it.
    if (auto owned = ownedTurret(request->ItemID))
        UpdateCurrency(request->CashBy, nextPrice(find(config().Turrets, &Turret::Id, request->ItemID),
                                                  &Turret::UpgradeInfos, owned->Level, request->CashBy));
    UpdateTurretInfo(answer->TurretInfo);
    UpdateMainQuest(questsOfUpgrading(UpgradeType::Turret, request->ItemID, -1, 1));
    StonepikeAnalytics::LogEvent(EventName::ArsenalTurretUpgrade);
    return answer;
}

Response<UpgradeAllTurretResponseData>
C_DataManager::UpgradeAllTurret(Ref<UpgradeAllTurretRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UpgradeAllTurret, request); });
    if (!answer) return answer;
    UpdateTurretInfo(answer->TurretInfo);
    // Takes the total from the answer, not from the price steps, and so does not depend on the old
    // level.
    if (ownedTurret(request->ItemID)) UpdateCurrency(false, answer->Gold);
    if (answer->UnlockAmount)
        UpdateMainQuest(questsOfUpgrading(UpgradeType::Turret, request->ItemID, -1, answer->UnlockAmount));
    StonepikeAnalytics::LogEvent(EventName::ArsenalTurretUpgrade);
    return answer;
}

Response<UnlockUpgradeTurretResponseData>
C_DataManager::UnlockUpgradeTurret(Ref<UnlockUpgradeTurretRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UnlockUpgradeTurret, request); });
    if (!answer) return answer;
    UpdateTurretInfo(answer->ItemInfo);
    // The same rule as for armour: gold is booked only where no advert has paid.
    if (!request->AdmobBy && ownedTurret(request->ItemID)) UpdateCurrency(false, answer->Gold);
    logUnlock(request->AdmobBy, request->CashBy);
    return answer;
}

// ---- supporters. One that was never upgraded has no record yet.

void C_DataManager::UpdateSupporterInfo(const Ref<SupporterInfo>& supporter) {
    auto account = GetAccountData();
    if (!supporter || !account) return;
    // Uses `put` where armour and turrets use `replace`, because the first upgrade brings a record
    // that the list does not have yet.
    put(account->SupporterInfos, supporter, &SupporterInfo::Id);
    tell(SocketO->OnSupporterChanged, account->SupporterInfos);
    // The player model is given the new list as well, after the listeners. Each change of a
    // supporter has to come through here, or the model would keep the old one.
    player().UpdateSuppoters(account->SupporterInfos);
}

Response<AdUpgradeRateSupporterResponseData>
C_DataManager::AdUpgradeRateSupporter(Ref<AdUpgradeRateSupporterRequestData> request) {
    auto answer = change([&] { return ask(SocketI->AdUpgradeRateSupporter, request); });
    if (answer) UpdateSupporterInfo(answer->SupporterInfo);
    return answer;
}

Response<UpgradeSupporterResponseData>
C_DataManager::UpgradeSupporter(Ref<UpgradeSupporterRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UpgradeSupporter, request); });
    if (!answer) return answer;
    // Read before the record is updated, for the price. No record means level 0, so the first
    // upgrade is priced as step 1 and is booked too, unlike armour and turrets, where a missing
    // record books nothing.
    auto owned = ownedSupporter(request->ItemID);
    UpdateCurrency(request->CashBy,
                   nextPrice(find(config().Supporters, &Supporter::Id, request->ItemID),
                             &Supporter::UpgradeInfos, owned ? owned->Level : 0, request->CashBy));
    UpdateSupporterInfo(answer->SupporterInfo);
    StonepikeAnalytics::LogEvent(EventName::ArsenalSupporterUpgrade);
    return answer;
}

Response<UpgradeAllSupporterResponseData>
C_DataManager::UpgradeAllSupporter(Ref<UpgradeAllSupporterRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UpgradeAllSupporter, request); });
    if (!answer) return answer;
    UpdateSupporterInfo(answer->SupporterInfo);
    // Has to follow UpdateSupporterInfo: on a first upgrade the record exists only from there on,
    // and asked earlier this test would fail and leave the gold unbooked.
    if (ownedSupporter(request->ItemID)) UpdateCurrency(false, answer->Gold);
    StonepikeAnalytics::LogEvent(EventName::ArsenalSupporterUpgrade);
    return answer;
}

}
