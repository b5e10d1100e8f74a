/*
 * Fills the widgets of one mission. ShowHead sets the title, the cost and the icon, which serve an
 * open and a locked mission alike; ShowOpen and ShowLocked then each switch on their own group and
 * switch off the other. ShowOpen turns on the panels of the mission's kind and takes the goals,
 * rewards and lent weapon from the game client, so the client must have its level selected before.
 */
#include "screens/play/MissionPanel.h"
#include "assets/AssetsManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "config/model/Rewards.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "core/Numbers.h"
#include "state/queries/MaximumStats.h"
#include "state/queries/Weapons.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/Phrase.h"
#include "widgets/MissionTitle.h"
#include "widgets/StarGoals.h"

namespace game {

REGISTER_COMPONENT(MissionPanel);

void MissionPanel::ShowHead(const ModeDunecrestConfig& mission, int index, ModeType kind) {
    object()->setActive(true);
    nameText->setText(MissionTitle(mission, index, kind));
    energyTxt->setText(ToText(mission.Energy));
    // Only numbered kinds have a level for each index; the others keep theirs at place 0, whatever
    // index says.
    auto level =
        mission.FightConfig ? at(mission.FightConfig->FightLevels, IsNumbered(kind) ? index : 0) : nullptr;

    missionIconImg->object()->setActive(false);  // so that it comes in anew
    missionIconImg->setPicture(level ? AssetsManager::Instance()->GetSpriteIconBotById(level->IconId)
                                     : nullptr);
    // Without a level or a picture the icon stays off, so that no empty frame is seen.
    missionIconImg->object()->setActive(bool(missionIconImg->picture()));
}

void MissionPanel::ShowLocked(const Text& reason) {
    group1Obj->setActive(false);
    group2Obj->setActive(true);
    ui_campaign_lock2Txt->setText(reason);
}

// A guardian always falls with three stars. They raise the reward the first time.
static Ref<RewardItem> withStars(const RewardItem& reward) {
    constexpr int All = 3;
    float factor = GameClient::Instance()->ScaleOf(All, All);
    // The reward belongs to the client's list. Scaling it in place would raise it again at each
    // showing.
    auto paid = make<RewardItem>(reward);
    // Both ends get the same amount, so one number is shown and not a range. With a factor of 1.5,
    // a QuantityMin of 25 becomes 37.
    paid->QuantityMin = paid->QuantityMax = truncated(factor * float(reward.QuantityMin));
    return paid;
}

void MissionPanel::ShowOpen(const ModeDunecrestConfig& mission, ModeType kind) {
    auto client = GameClient::Instance();
    group1Obj->setActive(true);
    group2Obj->setActive(false);
    missionPanel->setActive(kind == ModeType::Dunecrest);
    rankPanel->setActive(kind == ModeType::RankDunecrestSolo);
    rewardPanel->setActive(kind == ModeType::BossDunecrest);
    tryweaponPanel->setActive(kind == ModeType::WeaponDunecrest);
    requireWeaponPanel->setActive(kind != ModeType::WeaponDunecrest);

    if (kind == ModeType::Dunecrest && client->myFightConfig) {
        auto goals = StarGoals(*client->myFightConfig);
        // A goal without text leaves its label as it is.
        for (int i = 0; i < 3; ++i)
            if (goals[size_t(i)]) questStarTxts[i]->setText(goals[size_t(i)]);
    }
    // A ranked mission must have a FightConfig, as its description is read straight from there.
    if (kind == ModeType::RankDunecrestSolo)
        desTxt->setText(ToTitle(translate(mission.FightConfig->Description)));
    // There are two places: fewer than two rewards fill neither, and of more the first two are
    // shown.
    if (auto rewards = client->GetListRewards(); kind == ModeType::BossDunecrest && count(rewards) >= 2)
        for (int i = 0; i < 2; ++i) itemRewards[i]->SetItem(withStars(*rewards[i]));
    if (kind == ModeType::WeaponDunecrest) ShowItemStats(client->GetTryWeaponId());
}

// A lent weapon has all its upgrades.
template <class T> static float upgraded(const Weapon& weapon, T GunAttribute::* stat) {
    auto value = float((*weapon.GunAttribute).*stat);
    // Counts through the enumeration, so the kinds from Muzzle to Silencer must stay next to each
    // other there.
    for (int type = int(AccessoryType::Muzzle); type <= int(AccessoryType::Silencer); ++type) {
        auto accessory = find(weapon.AccessoryInfos, &Accessory::AccessoryType, AccessoryType(type));
        auto steps = accessory ? accessory->AccessoryUpgradeInfos : nullptr;
        // A step holds the whole gain up to it, so only the last one counts. A base of 50 with
        // muzzle steps of 2, 5 and 9 gives 59, not 66. A kind that the weapon lacks adds nothing.
        if (auto last = at(steps, count(steps) - 1); last && last->GunAttribute)
            value += float((*last->GunAttribute).*stat);
    }
    return value;
}

void MissionPanel::ShowItemStats(int weaponId) {
    using namespace ConfigDataHelper;
    auto weapon = GetWeaponById(weaponId);
    if (!weapon) return;
    weaponNameTxt->setText(weapon->Name);
    weaponImg->setPicture(AssetsManager::Instance()->GetImageWeaponById(weaponId));
    auto show = [](const Ref<WeaponAbility>& row, float value, float best, bool lessIsBetter = false) {
        row->SetInfo(value, value, best, false, lessIsBetter);
        // With a best of 0 there is nothing to measure against, and the row goes away with its
        // parent.
        row->EnableParent(best != 0);
    };
    show(damageInfo, upgraded(*weapon, &GunAttribute::PVEDamage), float(GetMaxDamage(weapon)));
    show(fireRateInfo, upgraded(*weapon, &GunAttribute::FiringRate), GetMaxFiringRate(weapon));
    show(magazineInfo, upgraded(*weapon, &GunAttribute::MagazineSize), float(GetMaxMagazineSize(weapon)));
    // The only row where a smaller value is the better one.
    show(reloadInfo, upgraded(*weapon, &GunAttribute::ReloadTime), float(GetMaxReloadTime(weapon)), true);
}

}
