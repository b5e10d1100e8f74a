/*
 * Turns a quest record into a row with its task, progress, reward and one button. UpdateContent
 * copies the record, looks up its configuration and calls the virtual ShowQuest, which fills the
 * parts in a fixed order: the progress step sets isDone and isClaim, and the reward and button
 * steps read them. The button either claims through the context or asks there to lead the player
 * to a fitting screen, with the values that the last drawing left behind.
 */
#include "screens/quests/MainQuestScrollViewCell.h"
#include "assets/AssetsManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Dunecrest.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/rules/Find.h"
#include "framework/util/TMK_Helper.h"
#include "screens/quests/MainQuestScrollView.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Rewards.h"
#include "state/queries/Times.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(MainQuestScrollViewCell);

void MainQuestScrollViewCell::onContext(const Ref<Object>& context) {
    SetContext(context.as<MainQuestScrollViewContext>());
}
void MainQuestScrollViewCell::onRecord(const Ref<Object>& record) { UpdateContent(record.as<QuestPlayer>()); }
void MainQuestScrollViewCell::onFirstFrame() {
    ClaimBtn->onClick.add({this, &MainQuestScrollViewCell::ClaimClicked});
}

void MainQuestScrollViewCell::UpdateContent(const Ref<QuestPlayer>& newer) {
    // An equal record is skipped, which also keeps the bar from filling again at each refresh.
    // Without a configuration the record isn't remembered, so the same one can still be drawn
    // later.
    if (!newer || !ConfigDataHelper::data || TMK_Helper::JSONEquals(quest, newer)) return;
    // A copy, because the account may change its own record in place, and the comparison above
    // would then find no difference.
    quest = TMK_Helper::Clone(newer);
    auto facts = factsOf(*ConfigDataHelper::data, Book(), quest);
    if (facts && facts.attribute->Parameters && !facts.attribute->Parameters.isEmpty()) ShowQuest(facts);
}

// ---- kinds of quests

static int parameter(const QuestFacts& facts, int i) {
    // A missing parameter counts as 0, so callers may ask for the second one without checking the
    // size.
    auto& all = facts.attribute->Parameters;
    return i < all.size() ? all[i] : 0;
}
// The kind numbers have a meaning only within their family, so both must match.
static bool is(const QuestFacts& facts, QuestType type, std::initializer_list<int> kinds) {
    return facts.family->Type == type && std::ranges::count(kinds, facts.info->Type);
}
static bool isPurchase(const QuestFacts& facts) {
    return is(facts, QuestType::SpentMoney, {int(SpentMoneyType::Money)});
}
static bool isMission(const QuestFacts& facts) {
    return is(facts, QuestType::ReachPoint, {int(ReachPointType::PveScore), int(ReachPointType::DcScore)});
}
static bool isRank(const QuestFacts& facts) {
    return is(facts, QuestType::ReachPoint, {int(ReachPointType::Rank)});
}
// Some quests ask the player to be among the first so many, so many times: there the second number is the
// target.
static int targetOf(const QuestFacts& facts) {
    // The condition serves as the index, 0 or 1. With parameters 3 and 10, a quest to be among the
    // first 3 ten times has the target 10, while other quests would take the 3.
    return parameter(facts,
                     is(facts, QuestType::PlayTime,
                        {int(PlayTimeType::TopInManyBattle), int(PlayTimeType::TopInManyBattleContinuous)}));
}

// ---- what to do

void MainQuestScrollViewCell::ShowTask(const QuestFacts& facts) {
    Text task = translate(facts.info->Description);
    // Cleared first, since the cell may have shown another quest whose battle must not be chosen
    // for this one.
    okAction = nullptr;
    if (isPurchase(facts)) {
        auto& rewards = facts.attribute->Rewards;
        auto reward = rewards && !rewards.isEmpty() ? rewards[0] : nullptr;
        task = Format(task, ConfigDataHelper::GetNameItemOfferByRewardItem(reward));
    } else if (isMission(facts)) {
        // The parameter is one above the score that stands for the mission: 5 looks up the mission
        // at score 4, and ShowProgress subtracts the same 1.
        int score = parameter(facts, 0) - 1;
        auto mission = ConfigDataHelper::GetDunecrestConfigByScore(score);
        if (!mission || !mission->FightConfig) return;
        task = Format(task, ToTitle(translate(mission->FightConfig->Name)));
        okAction = [score] { GameClient::ChooseMission(score); };
    } else {
        task = Format(task, parameter(facts, 0), parameter(facts, 1));
        if (isRank(facts)) okAction = &GameClient::ChooseRankedBattle;
    }
    ContenTxt->setText(task);
}

// ---- how far the player is

void MainQuestScrollViewCell::ShowProgress(const QuestFacts& facts) {
    constexpr int FirstPurchase = 136;
    int target = targetOf(facts), progress = quest->Progress;
    isDone = quest->Done;
    // For this one quest, any purchase the player has made counts, even if the quest's own record
    // isn't done.
    if (isPurchase(facts) && facts.attribute->Id == FirstPurchase) isDone = isDone || player().HavePurchase;
    if (isMission(facts) && !isDone) {  // the number names the mission
        // With parameter 5 the mission is done from score 4 on and shows 1/1; at score 3 it shows
        // 0/1. Both progress and target are replaced, as the comparison for isClaim would
        // otherwise set quest progress against a mission number.
        isDone = parameter(facts, 0) - 1 <= player().DunecrestScore;
        progress = isDone;
        target = 1;
    }
    // Reaching the target is enough to claim, even before the record says done.
    isClaim = isDone || progress >= target;
    // Never shows more than the target: progress 7 of 5 reads 5/5. A target of 0 gives no text and
    // a full bar, and avoids the division by zero below.
    int shown = isDone ? target : std::min(progress, target);
    StatusTxt->setText(target ? Format("{0}/{1}", shown, target) : Text(""));

    constexpr float Seconds = 0.4f;
    float part = target ? float(shown) / float(target) : 1;
    // Stops the tween of an earlier showing, or two of them would write to the same bar.
    bar_.cancel();
    ProgressBarImg->setFill(0);
    bar_ = Tween::number(*object(), 0, part, Seconds, [bar = ProgressBarImg](float now) {
               bar->setFill(now);
           }).ease(Ease::OutQuadratic);
}

// ---- what it brings

void MainQuestScrollViewCell::ShowReward(const Ref<RewardItem>& reward) {
    auto assets = AssetsManager::Instance();
    if (assets) RewardIconImg->setPicture(assets->GetSpriteItemByRewardItem(reward));
    bool isThing = reward->RewardType == RewardType::Weapon || reward->RewardType == RewardType::Equipment;
    using ConfigDataHelper::GetCurrencyFormat;
    // The amount is known only when the quest is done, and then it stands in the quest's progress.
    // ShowProgress must therefore have set isDone before.
    if (reward->RewardType == RewardType::Scale)  // a share of what the player is going to pay
        RewardTxt->setText(isDone ? GetCurrencyFormat(quest->Progress) : Text("?"));
    else
        RewardTxt->setText(isThing || !reward->QuantityMin ? Text("")
                                                           : GetCurrencyFormat(reward->QuantityMin));
}

// ---- where to do it

struct Way {
    PopupConfirmEnum question{};
    const Phrase* label = nullptr;  // none: no screen helps with it
    bool hasItem = false;           // the second parameter is what the shop is to show
};

// Picks the question to ask and the button's label by the family of the quest, and within some
// families by its kind. A family that isn't listed gets no label, so its button appears only for
// claiming.
static Way wayTo(const QuestFacts& facts) {
    using enum PopupConfirmEnum;
    constexpr auto* Shop = &ButtonContent::Shop;
    int kind = facts.info->Type;
    switch (facts.family->Type) {
    case QuestType::SpentMoney:
        return {isPurchase(facts) ? CashShop : GearShop_Sniper, Shop};
    case QuestType::CollectItem:
        switch (CollectItemType(kind)) {
        // For the quests marked true, ShowButton takes the item to show from the second parameter.
        case CollectItemType::ArmorX:
            return {UpgradeArmor, Shop, true};
        case CollectItemType::WeaponX:
        case CollectItemType::WeaponXorY:
            return {UpgradeWeapon, Shop, true};
        case CollectItemType::Armor:
            return {GearShop_Armor, Shop};
        case CollectItemType::Booster:
            return {GearShop_Booster, Shop};
        default:
            return {GearShop_Sniper, Shop};
        }
    case QuestType::Upgrade:
        switch (UpgradeType(kind)) {
        case UpgradeType::WeaponXMaxDamage:
        case UpgradeType::WeaponXorYMaxDamage:
            return {UpgradeWeapon, Shop, true};
        case UpgradeType::Armor:
            return {GearShop_Armor, Shop};
        default:
            return {GearShop_Sniper, Shop};
        }
    case QuestType::ConnectSocial:
        return {ConnectSocialType(kind) == ConnectSocialType::Google ? LogginGoogle : LogginFacebook,
                &ButtonContent::Sign};
    case QuestType::Kill:
    case QuestType::PlayTime:
    case QuestType::EarnCash:
    case QuestType::DealDamage:
    case QuestType::ReachPoint:
    case QuestType::UsingBooster:
        return {JoinBattle, &ButtonContent::Battle};
    default:
        return {};
    }
}

void MainQuestScrollViewCell::ShowButton(const QuestFacts& facts) {
    Way way = wayTo(facts);
    popupConfirmEnum = way.question;
    // -1 stands for no particular item, and replaces the item of a quest shown here before.
    currentItemId = way.hasItem ? parameter(facts, 1) : -1;
    // Claiming goes before leading away. With neither, the label stays empty and the button is
    // hidden.
    Text label = isClaim ? ButtonContent::Claim() : way.label ? (*way.label)() : Text("");
    ClaimTxt->setText(label);
    ClaimBtn->object()->setActive(!label.isEmpty());
    ClaimBtn->object()->get<Image>()->setStyle(isClaim ? "go" : "button");
}

void MainQuestScrollViewCell::ShowQuest(const QuestFacts& facts) {
    ShowTask(facts);
    NameTxt->setText(translate(facts.info->Title));
    // Comes after ShowTask and the title, because it overwrites both texts to keep a locked quest
    // unknown.
    if (quest->Locked) {
        NameTxt->setText("???");
        ContenTxt->setText(UITextContent::ui_daily_quest_ad());
    }
    if (auto assets = AssetsManager::Instance(); assets && IconImg)
        IconImg->setPicture(assets->GetSpriteItemByName(facts.info->Icon));
    ShowProgress(facts);
    if (auto& rewards = facts.attribute->Rewards; rewards && !rewards.isEmpty()) ShowReward(rewards[0]);
    ShowButton(facts);
    // Narrower than isClaim, which stays true for a quest already claimed or still locked; neither
    // may be highlighted.
    bool waits = isClaim && !quest->AlreadyClaimRewards && !quest->Locked;
    CompleteObj->setActive(waits);
    Card->object()->get<Image>()->setStyle(waits ? "card-best" : "card");
}

void MainQuestScrollViewCell::ClaimClicked() {
    if (!quest || quest->AlreadyClaimRewards || !context) return;
    // Hands on the cell's copy, not the account's record, so a receiver has to find the quest by
    // its ids.
    if (isClaim) return context->OnClaim(quest);
    // Set before the popup is asked for, so that the item is in place when the player agrees. It
    // is written even when it is -1, which clears an earlier quest's item.
    Config::ItemID = currentItemId;
    context->OnShowPopupConfirm(popupConfirmEnum, okAction);
}

}
