/*
 * Kills reported by Config::OnKillInfoAdd are counted towards the player's quests and shown with a
 * sound, a medal and a banner. The first frame copies the quests into quests_, and counting,
 * medals and banner then work on that list through openQuests, so a quest drops out once its
 * record is done. Quest texts, hints and warnings share one banner and reach it through
 * ShowWarningWithPanel, while mission success has its own label. Most of the work runs in routines
 * that wait for seconds, so several can be under way at once and the records can change between
 * their steps.
 */
#include "battle/hud/UIQuest.h"
#include "battle/hud/Panel.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/BotManager.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/rules/Quests.h"
#include "core/Erased.h"
#include "framework/util/TMK_Helper.h"
#include "services/SoundManager.h"
#include "state/queries/Features.h"
#include "state/queries/Modes.h"
#include "state/queries/Quests.h"
#include "state/queries/Rewards.h"
#include "text/BattleTexts.h"
#include "text/Casing.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(UIQuest);

namespace {

// The values index SoundQuest, so their order has to match the order of that list.
enum Sound { Progressed, Completed, Succeeded };

// target() reads Parameters[0] unchecked. That holds because openQuests builds these and leaves
// out quests without parameters.
struct OpenQuest : QuestFacts {
    Ref<QuestPlayer> record;
    int target() const { return attribute->Parameters[0]; }
    bool countsKills() const { return family->Type == QuestType::Kill; }
    KillsType kills() const { return KillsType(info->Type); }
    Text progress() const { return Format(" ({0}/{1})", record->Progress, target()); }
};

// The result shares its records with the given list, so a change made through OpenQuest::record is
// seen by the next call.
std::vector<OpenQuest> openQuests(const List<Ref<QuestPlayer>>& quests) {
    using namespace ConfigDataHelper;
    std::vector<OpenQuest> open;
    for (auto& record : quests) {
        QuestFacts facts{GetMainQuestById(record->ID), GetQuestInfoById(record->QuestInfoID),
                         GetMainQuestAttributeById(record->QuestAttributeID)};
        if (!record->Done && facts && facts.attribute->Parameters && !facts.attribute->Parameters.isEmpty())
            open.push_back({facts, record});
    }
    return open;
}

// The first campaign whose room has this score gives the name; without one the text is null.
Text campaignName(int score) {
    for (auto& campaign : ConfigDataHelper::GetPVEConfig()->CampaignConfigs)
        if (campaign->RoomConfig->Score == score) return ToTitle(translate(campaign->RoomConfig->Name));
    return nullptr;
}

Text GetQuestContent(const OpenQuest& quest) {
    auto& numbers = quest.attribute->Parameters;
    Text task = translate(quest.info->Title);
    // A task with a single parameter gets 0 as its second number.
    auto plain = [&] { return Format(task, numbers[0], numbers.size() > 1 ? numbers[1] : 0); };
    // info->Type is read as a different enum for each family, so the same number can mean
    // different things. The family has to match too.
    auto is = [&](QuestType type, auto kind) {
        return quest.family->Type == type && quest.info->Type == int(kind);
    };
    const bool isPurchase = is(QuestType::SpentMoney, SpentMoneyType::Money);
    const bool isMission = is(QuestType::ReachPoint, ReachPointType::PveScore) ||
                           is(QuestType::ReachPoint, ReachPointType::DcScore);
    if (isPurchase) {
        auto& rewards = quest.attribute->Rewards;
        if (!rewards || rewards.isEmpty()) return "";
        return Format(task, ConfigDataHelper::GetNameItemOfferByRewardItem(rewards[0]));
    }
    if (!isMission) return plain();
    return orElse(plain(), [&] {
        // The parameter is one above the score of the room: 5 looks for the campaign with score 4.
        Text campaign = campaignName(numbers[0] - 1);
        return campaign.isEmpty() ? Text("") : Format(task, campaign);
    });
}

// A time of the configuration, where 0 means the usual one.
float configured(int QuestConfig::* time, float usual) {
    // A missing configuration counts like 0: TimeShowQuest then gives the 120 seconds that
    // ShowQuest passes in.
    auto config = ConfigDataHelper::GetQuestConfig();
    return config && (*config).*time != 0 ? float((*config).*time) : usual;
}

}

void UIQuest::onActivated() {
    Config::OnKillInfoAdd.add({this, &UIQuest::UpdateQuestInBattle});
    SocketO_ShowWarning->Register({this, &UIQuest::OnShowWarning});
    SocketO_HideWarning->Register({this, &UIQuest::OnHideWarning});
    SocketO_MissionResult->Register([this](int) { startRoutine(ShowMissionSuccess()); });
    if (auto bots = BotManager::Instance()) bots->SocketO_BossDie->AddListener({this, &UIQuest::OnBossDie});
}

void UIQuest::onDeactivated() {
    Config::OnKillInfoAdd.remove({this, &UIQuest::UpdateQuestInBattle});
    if (auto bots = BotManager::Instance())
        bots->SocketO_BossDie->RemoveListener({this, &UIQuest::OnBossDie});
}

void UIQuest::onFirstFrame() {
    // Cleared before the early return, so the label is blank also when quests are off or there are
    // none.
    questTxt->setText("");
    auto& quests = player().MainQuestInGame;
    if (!ConfigDataHelper::UseQuest() || !quests || quests.isEmpty()) return;
    waitHide_ = configured(&QuestConfig::TimeHideQuest, waitHide_);
    quests_ = TMK_Helper::Clone(quests);
    for (auto& quest : openQuests(quests_)) {
        // These kinds count within a single battle, so progress brought along is dropped: 3 of 5
        // starts again at 0. countsKills is needed as well, because kills() casts the type of
        // other families too.
        bool inOneBattle = quest.kills() == KillsType::KillPeopleInABattle ||
                           quest.kills() == KillsType::KillWithWeaponInABattle;
        if (quest.countsKills() && inOneBattle) quest.record->Progress = 0;
    }
    startRoutine(ShowQuest());
}

// ---- progress

// The record is copied: the statistics add later kills to it.
void UIQuest::UpdateQuestInBattle(Ref<KillInfo> kill) {
    if (kill && ConfigDataHelper::UseQuest()) startRoutine(Progress(deepCopy(kill)));
}

Routine UIQuest::Progress(Ref<KillInfo> kill) {
    co_await seconds(1.2f);
    std::vector<Text> gains;
    int done = 0;
    // The open quests are gathered after the wait, so one that an earlier kill has completed
    // meanwhile is not counted again.
    for (auto& quest : openQuests(quests_)) {
        int gain = quest.countsKills() ? killGain(*kill, quest.kills(), quest.attribute->Parameters) : 0;
        if (gain < 1) continue;
        auto& record = *quest.record;
        // Progress stops at the target, which makes the equality test below reliable. With 4 of 5
        // and a gain of 2, the record becomes 5 and done, and the text reads "2 (5/5)".
        record.Progress = std::min(record.Progress + gain, quest.target());
        record.Done = record.Progress == quest.target();
        done += record.Done;
        // The text is made now, since progress() reads the live record and another kill may move
        // it during the pauses below.
        gains.push_back(ToText(gain) + quest.progress());
    }
    for (auto& gain : gains) {
        co_await seconds(0.5f);
        Celebrate(Progressed, MedalType::QuestPoint, gain);
    }
    // Without a completed quest the banner stays away; the medals have told of the gain.
    if (done == 0) co_return;
    co_await seconds(5);
    for (; done > 0; --done) {
        co_await seconds(0.5f);
        Celebrate(Completed, MedalType::QuestComplete, "");
    }
    co_await seconds(5);
    // The completed quests are filtered out by now, so the banner tells of the next open one.
    co_await GetQuest();
}

// The sound plays even when there is no medal manager to show the medal.
void UIQuest::Celebrate(int sound, MedalType medal, Text content) {
    SoundManager::PlaySound(SoundQuest[sound], 1);
    if (auto medals = UIBattleMedalManager::Instance()) medals->ShowMedal(medal, content, parentMedal);
}

// ---- the banner

Routine UIQuest::ShowQuest() {
    co_await seconds(configured(&QuestConfig::TimeShowQuest, 120));
    co_await GetQuest();
}

Routine UIQuest::GetQuest() {
    auto quests = openQuests(quests_);
    if (quests.empty()) co_return;
    // Just the first open quest is told of, in the order of quests_.
    Text content = orElse(Text(""), [&] { return GetQuestContent(quests[0]); });
    co_await ShowWarningWithPanel(content + quests[0].progress(), 0);
}

Routine UIQuest::ShowWarningWithPanel(Text content, float delay) {
    constexpr float Quiet = 5;  // seconds after it was hidden on request
    // After a hide at second 60, requests up to and including second 65 are dropped. As
    // timeHideWarning_ starts at 0, the same goes for the first five seconds of world time.
    if (world().time() - timeHideWarning_ <= Quiet) co_return;
    // Empty content keeps the text and the width that the banner had before.
    if (!content.isEmpty()) {
        questTxt->setText(content);
        // The background grows with the text: a text 400 wide gets 600.
        questBackgroundImg->rectangle().setSize({questTxt->preferredWidth() + 200, 98});
    }
    if (delay != 0) co_await seconds(delay);
    uiQuestObj->setActive(true);
    co_await seconds(waitHide_);
    uiQuestObj->setActive(false);
}

void UIQuest::OnShowWarning(Text content, int delay) {
    // A message that arrives while the component is not running is dropped.
    if (isRunning()) startRoutine(ShowWarningWithPanel(content, float(delay)));
}

void UIQuest::OnHideWarning() {
    uiQuestObj->setActive(false);
    // ShowWarningWithPanel measures its quiet time from here.
    timeHideWarning_ = world().time();
}

void UIQuest::OnBossDie(Ref<EnemyStats>) { OnHideWarning(); }

// TimeHideWarning serves here as a switch, not as a time: 0, or no configuration, means a single
// reminder.
Routine UIQuest::ShowWarning() {
    do {
        co_await seconds(configured(&QuestConfig::TimeShowWarning, 30));
        // Waits for the banner to be free, so the reminder does not replace a text that is still
        // being read.
        co_await until([this] { return !uiQuestObj->isSelfActive(); });
        co_await ShowWarningWithPanel(PopupLabel::PveWarning(), 2);
    } while (configured(&QuestConfig::TimeHideWarning, 0) != 0);
}

Routine UIQuest::ShowMissionSuccess() {
    co_await AfterBulletCamera();
    co_await seconds(3);
    warningTxt->setText(InGameContent::MissionSuccess());
    SetActive(warningTxt, true);
    // Hidden by a timer, so the routine can go on to the sound and the medal while the label is
    // up.
    callLater([this] { SetActive(warningTxt, false); }, waitHide_);
    SoundManager::PlaySound(SoundQuest[Succeeded], 1);
    co_await endOfFrame();
    Celebrate(Completed, MedalType::QuestComplete, "");
}

}
