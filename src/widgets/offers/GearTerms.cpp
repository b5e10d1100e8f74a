/*
 * Answers what stands between this player and a piece of gear, and what it costs him. The IsLocked
 * functions test levels, mission score and ownership, and the RequirementOf functions put the same
 * conditions into words. DiscountEvent finds the event that GoldPriceOf then applies, so the two
 * are used in that order. Most answers read the current player, so they can change between calls;
 * the configuration's records are left unchanged.
 */
#include "widgets/offers/GearTerms.h"
#include "account/C_DataManager.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/rules/Find.h"
#include "config/rules/Grants.h"
#include "config/rules/Prices.h"
#include "config/rules/Rewards.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Events.h"
#include "state/queries/Times.h"
#include "state/queries/Upgrades.h"
#include "state/queries/Weapons.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"
#include "widgets/WeaponStats.h"

namespace game {

ArsenalTab TabOfWeapon(int weaponId) {
    using namespace ConfigDataHelper;
    // The VIP test comes first and wins over the others; a weapon that passes none of the three
    // lands under Sniper.
    if (IsDunecrestVipWeapon(weaponId)) return ArsenalTab::VipItems;
    if (IsDunecrestNormalPrimaryWeapon(weaponId)) return ArsenalTab::Machine;
    return IsDunecrestNormalSecondaryWeapon(weaponId) ? ArsenalTab::RocketLauncher : ArsenalTab::Sniper;
}

// ---- locks

static bool hasLevel(int level) { return player().AccountLevel >= level; }

// Only the first of the weapons that unlock it counts, and none while it is cheaper.
bool IsLocked(const Weapon& weapon, const Ref<GetAccountResponseData>& account,
              const List<Ref<EventData>>& events) {
    if (player().DunecrestScore < weapon.UnlockByDunecrestScore || !hasLevel(weapon.LevelUnlock)) return true;
    // An account not yet loaded hides nothing: past score and level, the weapon counts as
    // unlocked.
    if (!account || !account->WeaponInfos) return false;
    auto owns = [&](int id) { return bool(find(account->WeaponInfos, &WeaponInfo::WeaponID, id)); };
    // The count is tested before element 0 is read, since the list may be empty.
    return !owns(weapon.Id) && count(weapon.UnlockByOtherWeapons) && !owns(weapon.UnlockByOtherWeapons[0]) &&
           !weapon.OldGoldPrice && !weapon.OldCashPrice && !DiscountEvent(events, weapon.Id);
}

bool IsLocked(const Turret& turret, const Ref<GetAccountResponseData>& account) {
    if (!hasLevel(turret.LevelUnlock)) return true;
    if (!turret.UnlockByOtherTurrets) return player().DunecrestScore < turret.UnlockByDunecrestScore;
    if (!account || !account->TurretInfos) return false;
    auto owns = [&](int id) { return bool(find(account->TurretInfos, &TurretInfo::TurretID, id)); };
    // All the listed turrets are needed, whereas for a weapon the first alone decides.
    return !owns(turret.Id) && !std::ranges::all_of(turret.UnlockByOtherTurrets.span(), owns);
}

bool IsLocked(const Supporter& supporter) { return !hasLevel(supporter.LevelUnlock); }
bool IsLocked(const Ref<UpgradeInfo>& step) { return step && !hasLevel(step->LevelUnlock); }

static Text missionToWin(int score) {
    return Format("{0} {1}", UITextContent::Unlock(), ConfigDataHelper::GetDunecrestNameByScore(score));
}

Text RequirementOf(const Weapon& weapon) {
    // Tested in the same order as in IsLocked, so the text names the first condition that fails.
    // When score and level are met and no weapons are listed, the text is empty.
    if (player().DunecrestScore < weapon.UnlockByDunecrestScore)
        return missionToWin(weapon.UnlockByDunecrestScore);
    if (!hasLevel(weapon.LevelUnlock)) return Format(UITextContent::LevelUnlock(), weapon.LevelUnlock);
    if (count(weapon.UnlockByOtherWeapons) == 0) return "";
    Text text = UITextContent::Collect();
    for (int id : weapon.UnlockByOtherWeapons) {
        auto other = ConfigDataHelper::GetWeaponById(id);
        // An id without a weapon acts as a separator: the ids of A, an unknown one and B read as
        // "A Or B" after the opening word.
        text = Format("{0} {1}", text, other ? other->Name : "Or");
    }
    return text;
}

Text RequirementOf(const Turret& turret) {
    if (!hasLevel(turret.LevelUnlock)) return Format(UITextContent::LevelUnlock(), turret.LevelUnlock);
    Text lines = "";
    for (int id : orEmpty(turret.UnlockByOtherTurrets))
        if (auto other = ConfigDataHelper::GetTurretById(id))
            lines = Format("{0}{1}{2} {3}", lines, lines.isEmpty() ? "" : "\n", UITextContent::Collect(),
                           other->Name);
    // Unknown turrets are skipped. If that leaves no line, or there was no list, the mission is
    // named instead.
    return lines.isEmpty() ? missionToWin(turret.UnlockByDunecrestScore) : lines;
}

Text RequirementOf(const Supporter& supporter) {
    return Format(UITextContent::RequiresLevel(), UITextContent::GetI2(supporter.Name),
                  supporter.LevelUnlock);
}

Text CaptionOfUpgrade(const UpgradeInfo& step, const Ref<UpgradeInfo>& following) {
    if (!hasLevel(step.LevelUnlock)) return Format(WeaponScreen::NeedsLevel(), step.LevelUnlock);
    TimeSpan wait{ConfigDataHelper::GetTimeUpgrade(step.UnlockInfo) * TimeSpan::Minute};
    // The wait is mentioned only if it leads somewhere: there must be a next step, and the player
    // must have its level.
    if (wait.ticks <= 0 || !following || IsLocked(following)) return WeaponScreen::UpgradeFor();
    return Format(WeaponScreen::UpgradeThenWait(), ConfigDataHelper::GetDateTimeFormat(wait));
}

List<Ref<RewardItem>> ContentsOf(const List<Ref<RewardItem>>& rewards) {
    // Works on a copy, because the loop overwrites entries and the list passed in belongs to the
    // pack or letter. An owned item for which no price is found stays as it is.
    auto contents = orEmpty(rewards).copy();
    auto account = C_DataManager::GetAccountData();
    for (auto& reward : contents)
        if (account && owns(*account, *reward))
            if (auto price = inPlaceOf(*ConfigDataHelper::data, *reward)) reward = price;
    return contents;
}
List<Ref<RewardItem>> ContentsOf(const Ref<IAPProduct>& pack) {
    return ContentsOf(pack ? pack->Rewards : nullptr);
}

// ---- prices

Ref<EventData> DiscountEvent(const List<Ref<EventData>>& events, int weaponId,
                             std::optional<RewardType> kind) {
    for (auto& event : orEmpty(events))
        if (event && event->EventType == EventType::NotByWeapons && at(event->Parameters, 1) == weaponId &&
            count(event->ItemEffects) && (!kind || event->ItemEffects[0]->RewardType == kind) &&
            !ConfigDataHelper::IsExpired(event->TimeStart, event->LifeTimeHour))
            return event;
    return nullptr;
}

// An offer that would take all of it takes nothing.
int GoldPriceOf(const Weapon& weapon, const Ref<EventData>& event) {
    if (!event || weapon.OldGoldPrice || weapon.OldCashPrice) return weapon.GoldPrice;
    int percent = event->ItemEffects[0]->QuantityMin;
    // The percentage goes on as a fraction: 30 becomes 0.3. At 100 or more the full price stays,
    // so a discount can't make the weapon free.
    return percent < 100 ? discounted(weapon.GoldPrice, float(percent) / 100) : weapon.GoldPrice;
}

}
