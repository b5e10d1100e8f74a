// Items that the server has granted go into the account here too. Popups tell of theirs, battles do it
// quietly.
#include "config/rules/Grants.h"
#include "account/Common.h"
#include "config/model/Rewards.h"
#include "config/model/Weapons.h"
#include "config/rules/Items.h"
#include "core/Random.h"

namespace game {

// Battles hand out weapons without their lists of levels and waits.
static Ref<WeaponInfo> bareWeapon(int id) {
    auto weapon = make<WeaponInfo>();
    weapon->WeaponID = id;
    weapon->WeaponState = WeaponState::None;
    weapon->AccessoryLevel = List<int>::empty();
    weapon->Ads = List<int>::empty();
    weapon->UpgradeTime = List<DateTime>::empty();
    weapon->UpgradeRate = List<float>::empty();
    weapon->AmmoAmount = Map<int, int>::empty();
    return weapon;
}

// Uses accountInfo() unchecked: StaticAddItemProcess and AddItemProcess both return early when
// there is no account data. Currencies other than these two change nothing.
static void addMoney(const RewardItem& reward) {
    if (reward.ItemId == int(CurrencyId::Cash)) accountInfo()->Cash += reward.Quantity;
    if (reward.ItemId == int(CurrencyId::Gold)) accountInfo()->Gold += reward.Quantity;
}

// Calls make once for each item, so a quantity of 2 gives two separate records. At zero or below
// no item is made; instead the money that inPlaceOf names, if there is some, goes to the balance.
template <class T, class F> static void addItems(List<Ref<T>>& owned, const RewardItem& reward, F make) {
    if (!owned) owned = List<Ref<T>>::empty();
    for (int i = 0; i < reward.Quantity; ++i) owned.add(make());
    if (auto price = reward.Quantity <= 0 ? inPlaceOf(config(), reward) : nullptr) addMoney(*price);
}

static void addEnergy(int amount) {
    auto& energy = C_DataManager::GetEnergyResponseData;
    // The kept answer and the player must show the same amount, so both take the new sum in one
    // step. Without a kept answer neither changes.
    if (energy && energy->Data) player().Energy = energy->Data->Amount += amount;
}

// Whether another order came between the grant and this. Its answer may have held whole balances, and the
// reward in them: only the account itself can tell.
static bool haveWaited(const List<Ref<RewardItem>>& rewards) {
    return std::ranges::any_of(orEmpty(rewards).span(), [](auto& reward) {
        return reward && reward->Number <= api::Turn::rewardsBefore();
    });
}

// Whether the account was fetched between the grant and this: then the copy has it already.
bool C_DataManager::IsHeld(const RewardItem& reward) {
    // Energy and tickets are kept apart from the account data, so each has a mark of its own. With
    // latestHeld_.account at 7, a weapon numbered 7 is in the fetched copy already, while number 8
    // still has to be added.
    return reward.Number <= (reward.RewardType == RewardType::Energy   ? latestHeld_.energy
                             : reward.RewardType == RewardType::Ticket ? latestHeld_.tickets
                                                                       : latestHeld_.account);
}

void C_DataManager::StaticAddItemProcess(List<Ref<RewardItem>> rewards) {
    if (AccountDataNull()) return;
    for (auto& reward : orEmpty(rewards)) {
        if (!reward) continue;
        // The next battle may begin without reading the account, and each writes back what it leaves.
        auto kind = reward->RewardType == RewardType::Booster ? BoosterType(reward->ItemId) : BoosterType();
        // Raised even when IsHeld is true: that test speaks of the fetched account and not of this
        // count.
        if (int* kits = player().KitCount(kind)) *kits += reward->Quantity;
        if (!IsHeld(*reward)) AddQuietly(*reward);
    }
    if (haveWaited(rewards)) api::doubtAccount();
}

// Changes the account without raising events. AddGranted falls back on it and raises them itself.
// Kinds without a case here, such as Exp or Avatar, change nothing.
void C_DataManager::AddQuietly(const RewardItem& reward) {
    auto& account = *GetAccountData();
    int item = reward.ItemId;
    switch (reward.RewardType) {
    case RewardType::Weapon:
        return addItems(account.WeaponInfos, reward, [&] { return bareWeapon(item); });
    case RewardType::Turret:
        return addItems(account.TurretInfos, reward, [&] { return newTurret(item, DateTime::now()); });
    case RewardType::Booster:
        return addBooster(account, BoosterType(item), reward.Quantity);
    case RewardType::Currency:
    case RewardType::Scale:
        return addMoney(reward);
    case RewardType::Ammo:
        return addAmmo(account, item, reward.Quantity);
    case RewardType::Energy:
        return addEnergy(reward.Quantity);
    case RewardType::Ticket:
        return addTicket(ownedTickets(), item, reward.Quantity);
    default:
        return;
    }
}

void C_DataManager::AddItemProcess(List<Ref<RewardItem>> rewards) {
    if (AccountDataNull() || !count(rewards)) return;
    bool isGear = false;
    for (auto& reward : rewards) {
        // A held reward is skipped whole: it is not added twice, raises no event and does not
        // renew the quests.
        if (!reward || IsHeld(*reward)) continue;
        AddGranted(reward);
        isGear |= reward->RewardType == RewardType::Weapon || reward->RewardType == RewardType::Turret;
    }
    if (isGear) RenewMainQuestsSoon();  // some of them count what the player owns
    if (haveWaited(rewards)) api::doubtAccount();
}

void C_DataManager::AddGranted(const Ref<RewardItem>& reward) {
    auto& account = *GetAccountData();
    auto& info = *account.AccountInfo;
    int item = reward->ItemId;
    // Makes the same split as addItems: with a quantity of 0 the list of gear is as before, and it
    // is the balance that may have changed.
    auto tellOfGear = [&](auto& socket, auto& owned) {
        if (reward->Quantity > 0) return tell(socket, owned);
        AnnounceBalances();  // money came in its place
    };
    switch (reward->RewardType) {
    case RewardType::Weapon:
        addItems(account.WeaponInfos, *reward, [&] {
            // Built from the config entry, unlike the bare weapon that AddQuietly would add, which
            // is why weapons have a case of their own here.
            return newWeapon(item, find(config().Weapons, &Weapon::Id, item).get(), DateTime::utcNow());
        });
        tellOfGear(SocketO->OnWeaponChanged, account.WeaponInfos);
        break;
    case RewardType::Currency:
    case RewardType::Scale:
        addMoney(*reward);
        AnnounceBalances();
        break;
    case RewardType::Ammo: {
        auto targets = ammoTargets(config(), account, item);
        // One target, drawn at random, gets the whole quantity; it is not shared out among them.
        addAmmo(account, targets[core::random().range(0, targets.size())], reward->Quantity);
        break;
    }
    case RewardType::Exp:
        api::doubtAccount();  // the server has added it
        break;
    case RewardType::Level:
        // Granted levels are turned into experience. Level itself stays as it is here, and the
        // event carries the new Exp.
        info.Exp = experienceWith(config(), info.Level, info.Exp, reward->Quantity);
        tell(SocketO->OnExpChanged, info.Exp);
        break;
    case RewardType::Avatar:
        if (!info.AvatarAndBorder) info.AvatarAndBorder = List<int>::empty();
        // An avatar that is granted twice is listed once.
        if (!info.AvatarAndBorder.contains(item)) info.AvatarAndBorder.add(item);
        break;
    default:
        // The change comes first, so that the events below carry the new lists and amounts.
        AddQuietly(*reward);
        if (reward->RewardType == RewardType::Turret)
            tellOfGear(SocketO->OnTurretChanged, account.TurretInfos);
        if (reward->RewardType == RewardType::Booster) tell(SocketO->OnBoosterChanged, account.BoosterInfos);
        if (reward->RewardType == RewardType::Ticket) tell(SocketO->OnTicketChanged, ownedTickets());
        if (reward->RewardType == RewardType::Energy && GetEnergyResponseData)
            tell(SocketO->OnEnergyChanged, GetEnergyResponseData->Data);
    }
}

void C_DataManager::StaticUpdateExpAndLevel(int exp, int level) {
    auto* info = accountInfo();
    if (!info) return;
    // Must be read before the overwrite. Going from 4 to 5 keeps 4, and a second call with 5
    // leaves that 4 in place.
    if (level != info->Level) LevelBefore = info->Level;
    info->Level = player().AccountLevel = level;
    info->Exp = exp;
    if (!GetAccountsResponseData || !GetAccountsResponseData->Data) return;
    // The list of accounts holds a level of its own for this account, which would otherwise lag
    // behind.
    auto device = find(GetAccountsResponseData->Data->UserInfos, &UserInfo::AccountID, player().AccountID);
    if (device) device->Level = level;
}

}
