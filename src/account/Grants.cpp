// Items that the server has granted go into the account here too. Popups tell of theirs, battles do it
// quietly.
#include "config/rules/Grants.h"
#include "account/Common.h"
#include "config/model/Rewards.h"
#include "config/model/Weapons.h"
#include "config/rules/Items.h"
#include "core/Random.h"
#include "engine/thread/Future.h"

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

static void addMoney(const RewardItem& reward) {
    if (reward.ItemId == int(CurrencyId::Cash)) accountInfo()->Cash += reward.Quantity;
    if (reward.ItemId == int(CurrencyId::Gold)) accountInfo()->Gold += reward.Quantity;
}

template <class T, class F> static void addItems(List<Ref<T>>& owned, const RewardItem& reward, F make) {
    if (!owned) owned = List<Ref<T>>::empty();
    for (int i = 0; i < reward.Quantity; ++i) owned.add(make());
    if (auto price = reward.Quantity <= 0 ? inPlaceOf(config(), reward) : nullptr) addMoney(*price);
}

static void addEnergy(int amount) {
    auto& energy = C_DataManager::GetEnergyResponseData;
    if (energy && energy->Data) player().Energy = energy->Data->Amount += amount;
}

// The account may have been fetched between the grant and this: then it counts twice here, until it is
// fetched once more.
static void countOnce() {
    if (std::exchange(C_DataManager::isFetchedSinceReward, false)) api::doubtAccount();
}

void C_DataManager::StaticAddItemProcess(List<Ref<RewardItem>> rewards) {
    if (AccountDataNull()) return;
    auto& account = *GetAccountData();
    for (auto& reward : orEmpty(rewards)) {
        if (!reward) continue;
        int item = reward->ItemId;
        switch (reward->RewardType) {
        case RewardType::Weapon:
            addItems(account.WeaponInfos, *reward, [&] { return bareWeapon(item); });
            break;
        case RewardType::Turret:
            addItems(account.TurretInfos, *reward, [&] { return newTurret(item, DateTime::now()); });
            break;
        case RewardType::Booster:
            addBooster(account, BoosterType(item), reward->Quantity);
            // The next battle may begin without reading the account, and each writes back what it leaves.
            if (int* kits = player().KitCount(BoosterType(item))) *kits += reward->Quantity;
            break;
        case RewardType::Currency:
        case RewardType::Scale:
            addMoney(*reward);
            break;
        case RewardType::Ammo:
            addAmmo(account, item, reward->Quantity);
            break;
        case RewardType::Energy:
            addEnergy(reward->Quantity);
            break;
        case RewardType::Ticket:
            addTicket(ownedTickets(), item, reward->Quantity);
            break;
        default:
            break;
        }
    }
    if (count(rewards)) countOnce();
}

void C_DataManager::AddItemProcess(List<Ref<RewardItem>> rewards) {
    if (AccountDataNull() || !count(rewards)) return;
    bool isGear = false;
    for (auto& reward : rewards) {
        if (!reward) continue;
        addGranted(reward);
        isGear |= reward->RewardType == RewardType::Weapon || reward->RewardType == RewardType::Turret;
    }
    if (isGear)  // some main quests count what the player owns
        startFuture([self = Ref(this)] {
            if (self) self->RenewMainQuests();
        });
    countOnce();
}

void C_DataManager::addGranted(const Ref<RewardItem>& reward) {
    auto& account = *GetAccountData();
    auto& info = *account.AccountInfo;
    int item = reward->ItemId;
    auto tellOfGear = [&](auto& socket, auto& owned) {
        if (reward->Quantity > 0) return tell(socket, owned);
        announceBalances();  // money came in its place
    };
    switch (reward->RewardType) {
    case RewardType::Weapon:
        addItems(account.WeaponInfos, *reward, [&] {
            return newWeapon(item, find(config().Weapons, &Weapon::Id, item).get(), DateTime::utcNow());
        });
        tellOfGear(SocketO->OnWeaponChanged, account.WeaponInfos);
        break;
    case RewardType::Currency:
    case RewardType::Scale:
        addMoney(*reward);
        announceBalances();
        break;
    case RewardType::Ammo: {
        auto targets = ammoTargets(config(), account, item);
        addAmmo(account, targets[core::random().range(0, targets.size())], reward->Quantity);
        break;
    }
    case RewardType::Exp:
        api::doubtAccount();  // the server has added it
        break;
    case RewardType::Level:
        info.Exp = experienceWith(config(), info.Level, info.Exp, reward->Quantity);
        tell(SocketO->OnExpChanged, info.Exp);
        break;
    case RewardType::Avatar:
        if (!info.AvatarAndBorder) info.AvatarAndBorder = List<int>::empty();
        if (!info.AvatarAndBorder.contains(item)) info.AvatarAndBorder.add(item);
        break;
    default:
        StaticAddItemProcess({reward});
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
    if (level != info->Level) LevelBefore = info->Level;
    info->Level = player().AccountLevel = level;
    info->Exp = exp;
    if (!GetAccountsResponseData || !GetAccountsResponseData->Data) return;
    auto device = find(GetAccountsResponseData->Data->UserInfos, &UserInfo::AccountID, player().AccountID);
    if (device) device->Level = level;
}

}
