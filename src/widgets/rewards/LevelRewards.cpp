#include "widgets/rewards/LevelRewards.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "state/queries/Armory.h"
#include "state/queries/Rewards.h"
#include "state/queries/Weapons.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(LevelRewardScrollView);
REGISTER_COMPONENT(LevelRewardCell);

void LevelRewardScrollView::UpdateData(const List<Ref<LevelRewardCellDto>>& rows,
                                       Ref<LevelRewardScrollViewContext> context) {
    setContext(context);
    setRecords(rows);
}

void LevelRewardScrollView::UpdateSelection(int index) {
    scroller()->scrollTo(index, scrollToDuration);
    refresh();
}

// The guns and turrets that can be bought from this level on.
static std::string gearOf(int level) {
    std::string names;
    auto add = [&](int unlock, const Text& name) {
        if (unlock == level) names += (names.empty() ? "" : ", ") + UITextContent::GetI2(name).str();
    };
    for (auto& ids : {ConfigDataHelper::GetNormalMachineGuns(), ConfigDataHelper::GetNormalRocketLaunchers()})
        for (int id : orEmpty(ids))
            if (auto weapon = ConfigDataHelper::GetWeaponById(id)) add(weapon->LevelUnlock, weapon->Name);
    for (auto& turret : orEmpty(ConfigDataHelper::GetAllTurret())) add(turret->LevelUnlock, turret->Name);
    return names;
}

// What the player can call or buy from this level on. What is there from the first on, the lessons bring
// later.
static Text newsOf(int level) {
    if (level == 1) return "";
    auto supporter = find(ConfigDataHelper::GetAllSupporter(), &Supporter::LevelUnlock, level);
    auto gear = gearOf(level);
    Text support = supporter ? Format(UITextContent::NewSupport(), translate(supporter->Name)) : Text("");
    if (gear.empty()) return support;
    Text arsenal = Format(UITextContent::NewGear(), gear);
    return supporter ? Format("{0} - {1}", arsenal, support) : arsenal;
}

void LevelRewardCell::onRecord(const Ref<Object>& record) {
    auto row = record.as<LevelRewardCellDto>();
    object()->get<Image>()->setStyle(row->Level == row->AccountLevel ? "card-best" : "card");
    LevelTxt->setText(Format(UITextContent::LevelReawrd(), row->Level));
    NewsTxt->setText(newsOf(row->Level));
    auto rewards = ConfigDataHelper::GetListRewardLevelUp(row->Level);
    for (int i = 0; i < ItemRewards.size(); ++i) {
        bool isThere = rewards && i < rewards.size();
        ItemRewards[i]->SetActive(isThere);
        if (isThere) ItemRewards[i]->SetItem(rewards[i]);
    }
    BlockImg->object()->setActive(row->AccountLevel < row->Level);
}

}
