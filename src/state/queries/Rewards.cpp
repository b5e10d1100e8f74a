/*
 * Finds what an account level grants and turns reward items into the texts that screens show. A
 * reward's type decides how its ItemId is read: as a weapon, a currency, a kind of bonus and so
 * on. Names, offer captions and amounts are built by separate functions that each switch on that
 * type, so a new reward type has to be considered in each of them. Types without a text of their
 * own mostly end in an empty one.
 */
#include "state/queries/Rewards.h"
#include "config/model/Boosters.h"
#include "config/model/Connection.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "state/queries/Armory.h"
#include "state/queries/Features.h"
#include "state/queries/Search.h"
#include "state/queries/Weapons.h"
#include "text/Culture.h"
#include "text/ScreenTexts.h"

namespace game::ConfigDataHelper {

List<Ref<LevelUpReward>> GetLevelUpRewards() { return follow(data, &GameConfig::LevelUpRewards); }
Ref<LevelUpReward> GetLevelUpRewardByLevel(int level) {
    return find(GetLevelUpRewards(), &LevelUpReward::Level, level);
}
List<Ref<RewardItem>> GetListRewardLevelUp(int level) {
    return follow(GetLevelUpRewardByLevel(level), &LevelUpReward::Rewards);
}

// Plain numbers, because ItemId is compared with them directly.
static constexpr int Gold = int(CurrencyId::Gold), Cash = int(CurrencyId::Cash);

// ---- names

template <class T> static Text nameOf(const Ref<T>& item) { return item ? item->Name : Text(""); }
// For records whose Name is a key for translate; nameOf shows the Name as it is stored.
template <class T> static Text translatedName(const Ref<T>& item) {
    return item ? translate(item->Name) : Text("");
}

// Kinds without a case, such as ScaleType::Gold, have no name here.
static Text bonusName(int kind) {
    switch (ScaleType(kind)) {
    case ScaleType::CashKill:
        return UITextContent::Cashbonuskill();
    case ScaleType::Exp:
        return UITextContent::Exp();
    case ScaleType::Energy:
        return UITextContent::MaxEnergy();
    default:
        return "";
    }
}

// Rounds for all weapons of a class have a negative id.
static Text ammoName(int id) {
    // From 0 upwards the id is that of the weapon itself, so its rounds carry the weapon's name.
    if (id >= 0) return nameOf(GetWeaponById(id));
    if (id == -1) return UITextContent::BulletGrenadeLauncher();
    // Here -2, -3 and -4 share one name; -5 and below have none.
    return id >= -4 ? UITextContent::BulletBazooka() : Text("");
}

Text GetNameItemByRewardItem(const Ref<RewardItem>& reward) {
    int id = reward ? reward->ItemId : 0;
    // A missing reward is read as id 0 and the zero value of RewardType. That value must not be
    // Energy, whose case reads the reward itself.
    switch (reward ? reward->RewardType : RewardType()) {
    case RewardType::Weapon:
        return nameOf(GetWeaponById(id));
    case RewardType::Booster:
        return translatedName(GetBoosterById(id));
    case RewardType::Currency:
        return id == Cash ? UITextContent::CASH() : id == Gold ? UITextContent::GOLD() : Text("");
    case RewardType::Scale:
        return bonusName(id);
    case RewardType::Ammo:
        return ammoName(id);
    case RewardType::Energy:
        // A negative QuantityMin marks energy without limit.
        return reward->QuantityMin < 0 ? UITextContent::UnlimitedEnergy() : UITextContent::Energy();
    case RewardType::Ticket:
        return translatedName(GetTicketById(id));
    case RewardType::Turret:
        return nameOf(GetTurretById(id));
    case RewardType::RemoveAds:
        return translate("shared_MoneyConfig_10");
    case RewardType::Avatar:
        return translatedName(GetAvatarItemById(id));
    default:
        return "";
    }
}

Text GetNameItemByRewardItem2(const Ref<RewardItem>& reward) {
    bool ticket = reward && reward->RewardType == RewardType::Ticket;
    return ticket ? UITextContent::Ticket() : GetNameItemByRewardItem(reward);
}

// Weapons and turrets are offered by name, the rest by amount. Only QuantityMin is read, so a
// range shows its lower end.
Text GetNameItemOfferByRewardItem(const Ref<RewardItem>& reward) {
    if (!reward) return "";
    std::string amount = std::to_string(reward->QuantityMin);
    switch (reward->RewardType) {
    case RewardType::Weapon:
    case RewardType::Turret:
        return GetNameItemByRewardItem(reward);
    case RewardType::Currency:
        return reward->ItemId == Gold || reward->ItemId == Cash ? amount : "";
    case RewardType::Scale:
        // A QuantityMin of 20 gives 20% for the gold bonus and +20% for the others.
        return (reward->ItemId == int(ScaleType::Gold) ? "" : "+") + amount + "%";
    default:
        return "";
    }
}

Text GetTypeByRewardItem(const Ref<RewardItem>& reward) {
    if (!reward) return "";
    std::string amount = "+" + std::to_string(reward->QuantityMin);
    if (reward->RewardType == RewardType::Scale) return amount + "%";
    // Past this line the reward is a currency, and one that is neither gold nor cash gets no text.
    if (reward->RewardType != RewardType::Currency) return "";
    return reward->ItemId == Gold ? amount + " Gold" : reward->ItemId == Cash ? amount + " Cash" : "";
}

// ---- amounts

static Text span(const Text& least, const Text& most) { return least + " - " + most; }

Text GetQuanlityItemByRewardItem(const Ref<RewardItem>& reward) {
    if (!reward) return "";
    int least = reward->QuantityMin, most = reward->QuantityMax;
    switch (reward->RewardType) {
    case RewardType::Scale:
        // An energy bonus is written as a bare number, the other bonuses as percentages.
        return std::to_string(least) + (reward->ItemId == int(ScaleType::Energy) ? "" : "%");
    case RewardType::Level:
        return std::to_string(least);
    case RewardType::Currency:
        if (reward->Quantity == 0 && least == 0 && most == 0) return "";
        // A fixed amount may stand in QuantityMin alone. With 500 there and zeros elsewhere, the
        // currency function would see two different ends and write 500 - 0, so this case is
        // written here.
        return reward->Quantity == 0 && most == 0 ? Grouped(least, 2)
                                                  : GetQuanlityCurrencyByRewardItem(reward);
    case RewardType::Energy:
        if (least < 0) return "";  // without limit
        break;
    default:
        break;
    }
    // A positive Quantity wins over the range. Without it, 1 and 3 give 1 - 3, while 5 and 0 give
    // just 5, because the upper end must be the greater one.
    if (reward->Quantity > 0) return std::to_string(reward->Quantity);
    return least < most ? span(std::to_string(least), std::to_string(most)) : std::to_string(least);
}

Text GetQuanlityCurrencyByRewardItem(const Ref<RewardItem>& reward) {
    if (!reward) return "";
    // Any Quantity other than 0 replaces the range. Amounts have at least two digits, so 7 becomes
    // 07.
    if (reward->Quantity != 0) return Grouped(reward->Quantity, 2);
    Text least = Grouped(reward->QuantityMin, 2);
    return reward->QuantityMin == reward->QuantityMax ? least : span(least, Grouped(reward->QuantityMax, 2));
}

}
