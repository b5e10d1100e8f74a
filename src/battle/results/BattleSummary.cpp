/*
 * Fills the result screen from the finished battle, once on the first frame, and from then on
 * moves only the level display. The figures come from the medal manager, the player's statistics,
 * the mode manager, the game client and the player's data; nothing is written back to them here
 * except by settling the medal manager, which comes first. Facts and marks need
 * Config::PlayerStats and are left out without it. The level bar reads the account anew each
 * frame, so it catches up whenever the account changes.
 */
#include "battle/results/BattleSummary.h"
#include "account/C_DataManager.h"
#include "assets/AssetsManager.h"
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/results/AttackerKinds.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Missions.h"
#include "config/model/Rewards.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/rules/Find.h"
#include "engine/scene/World.h"
#include "framework/util/TMK_Helper.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"
#include "state/queries/Bots.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Rewards.h"
#include "state/queries/Weapons.h"
#include "text/Casing.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/ResultTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/MissionTitle.h"

namespace game {

REGISTER_COMPONENT(BattleSummary);

// Dereferenced without a test: the medal manager must exist before this component's first frame.
static UIBattleMedalManager& book() { return *UIBattleMedalManager::Instance(); }
static Ref<Label> countIn(const SceneObject& row) {
    return row.findAnywhereBelow("Count")->getBelow<Label>(true);
}

void BattleSummary::onFirstFrame() {
    // Must stay ahead of the Show methods, which read stars, points and cash from the same
    // manager.
    book().Settle();
    ShowNames();
    ShowChallenge();
    ShowKills();
    ShowPayLines();
    if (!Config::PlayerStats) return;
    ShowFacts();
    ShowMarks();
}

void BattleSummary::ShowNames() {
    Text region = ConfigDataHelper::GetDunecrestNameByScore(player().GetCurrentScoreByMode());
    int index = player().CurrentDunecrestProgress;
    // Null stands for an ordinary mission, and then the battle is named by its mission title
    // instead of kind and region.
    Text kind = player().IsDunecrestRankMode()        ? ResultContent::Ranked()
                : player().IsDunecrestBossMode()      ? ResultContent::Guardian()
                : player().IsDunecrestTryWeaponMode() ? ResultContent::Trial()
                                                      : nullptr;
    challengeTxt->setText(kind);
    Text names = kind ? Format("{0}  ·  {1}", kind, region) : MissionTitle(region, index);
    if (auto mode = ModeDunecrestManager::Instance()) {
        auto [round, rounds] = mode->GetRound();
        // GetRound counts from zero. In a battle of 3 rounds, round 1 shows as 2 of 3; a counter
        // that has moved on to 3 after the last round is held at 3 of 3.
        names = Format("{0}  ·  <color=#ffcf6a>{1}</color>", names,
                       Format(ResultContent::Round(), std::min(round + 1, rounds), rounds));
    }
    battleTxt->setText(names);
    nextTxt->setText(MissionTitle(region, index + 1));
}

// The weapon that was tried, or the guardian.
void BattleSummary::ShowChallenge() {
    auto assets = AssetsManager::Instance();
    auto client = GameClient::Instance();
    auto level = client->myFightConfig;
    if (!assets || !level) return;
    // Null outside the trial mode, and also when the id finds nothing; name and picture then both
    // come from the mission.
    auto weapon =
        player().IsDunecrestTryWeaponMode() ? ConfigDataHelper::GetWeaponById(level->TryWeaonId) : nullptr;
    challengeNameTxt->setText(weapon ? weapon->Name : translate(client->missionName));
    auto picture =
        weapon ? assets->GetImageWeaponById(weapon->Id) : assets->GetSpriteIconBotById(level->IconId);
    challengeImg->setPicture(picture);
    challengeImg->setEnabled(bool(picture));
    // Without a picture the image is disabled and its box keeps its size, since there is nothing
    // to scale it by.
    if (!picture) return;
    auto& box = *Rectangle::of(*challengeImg->object());
    // The smaller factor keeps the proportions inside the box. A 400 by 100 picture in a box of
    // 200 by 100 gives factors 0.5 and 1, so the box becomes 200 by 50.
    Vec2 fit = box.size() / picture->size();
    box.setSize(picture->size() * std::min(fit.x, fit.y));
}

void BattleSummary::ShowKills() {
    auto mode = ModeDunecrestManager::Instance();
    // Adds up the kills by enemy id into kinds. Soldiers that KindOf puts among the others are
    // counted as infantry instead.
    KillsByKind kills = SumByKind(mode ? mode->GetTotalBotKilled() : nullptr, [](int id) {
        auto enemy = ConfigDataHelper::GetBotStatById(id);
        bool isSoldier = KindOf(id) == AttackerKind::Others && enemy && enemy->IsSoldier();
        return isSoldier ? AttackerKind::Infantry : KindOf(id);
    });
    // The others must be the last kind: the loop below moves counts into them and has to reach
    // their row after that.
    int& others = kills.back();

    int rows = 0, sum = 0;
    // With mostKillRows at 8, the first seven kinds with kills keep their rows and any further
    // ones are emptied into the others, so no more than eight rows show. The sum stays right,
    // because a moved count is zero in its own row and is added with the others. The children of
    // killRows must stand in the order of the kinds.
    for (int& count : kills) {
        // What finds no row of its own counts among the others.
        if (count && &count != &others && ++rows >= mostKillRows) others += std::exchange(count, 0);
        auto row = killRows->child(int(&count - kills.data()));
        row->setActive(count > 0);
        countIn(*row)->setText(ToText(count));
        sum += count;
    }
    killSumTxt->setText(ToText(sum));
    noKillsObj->setActive(sum == 0);

    // A few kinds spread over more of the panel.
    constexpr float TallestRow = 68;
    // At least 1, so that a battle without kills does not divide by zero.
    auto shown = std::max<ptrdiff_t>(std::ranges::count_if(kills, [](int count) { return count > 0; }), 1);
    // In a panel 480 high, eight rows get 60 each; three would get 160 and are held at 68.
    float height = std::min(Rectangle::of(*killRows)->size().y / float(shown), TallestRow);
    for (auto& row : killRows->children()) {
        auto& box = *Rectangle::of(*row);
        box.setSize({box.size().x, height});
    }
}

void BattleSummary::ShowFacts() {
    auto& stats = *Config::PlayerStats;
    starSumTxt->setText(Format("{0}/3", book().GetStar().first));
    clockTxt->setText(TMK_Helper::UpdateLevelTimer(stats.GetTimePlayed()));
    // Multiplies before the integer division: 7 hits of 9 give 700 / 9 = 77, while 7 / 9 would be
    // 0. A dash stands for no shots, where there is nothing to divide by.
    accuracyTxt->setText(stats.BulletsFired ? Format("{0}%", 100 * stats.BulletsOnTarget / stats.BulletsFired)
                                            : "–");
    damageTxt->setText(Grouped(stats.EffectiveDamage));
    scoreTxt->setText(Grouped(book().GetBattleScore()));
}

void BattleSummary::ShowPayLines() {
    int line = 0;
    // The order is that of the labels in rankLines, which must hold at least these four.
    for (int points : {book().GetRankKill(), book().GetRankTimePlay(), book().GetRankBestTime(),
                       book().GetFarmRankPoint()})
        rankLines[line++]->setText("+" + Grouped(points));
    cashLines[0]->setText(Grouped(GameClient::Instance()->GetDunecrestCashRewardByScore()));
    cashLines[1]->setText(Format("×{0}", book().GetScaleWithStar()));
    cashLines[2]->setText("+" + Grouped(book().GetFarmCash()));

    // Only what the advert adds, rounded up. At a factor of 1.5, cash of 101 gives 50.5 and so 51.
    // The two sums below are rounded separately, so 101 and 101 add 102, not 101.
    auto extra = [](int cash) {
        return int(std::ceil((ConfigDataHelper::GetPVEAdScaleReward() - 1) * float(cash)));
    };
    advertGainTxt->setText(
        Format(ResultContent::MoreCash(), Grouped(extra(book().GetCash()) + extra(book().GetFarmCash()))));
}

void BattleSummary::ShowMarks() {
    auto& marks = Config::PlayerStats->OtherInfo->AchievementType;
    // The grades' numbers fall as the cards rise: the first card is Goodjob, the next the grade
    // numbered one less. The order of the cards in the scene therefore decides which count each
    // one gets.
    int grade = int(MedalType::Goodjob);
    for (auto& card : markCards->children()) {
        int count = marks ? marks.get(grade) : 0;
        --grade;
        // Marks that were not won stay visible but faint, and without their count.
        for (auto part : {"Picture", "Name"}) card->find(part)->get<Graphic>()->setOpacity(count ? 1 : 0.25f);
        card->find("Count")->setActive(count > 0);
        countIn(*card)->setText(Format("×{0}", count));
    }
}

// The bar follows the account, which gets the experience when the server has answered.
void BattleSummary::onFrame() {
    auto account = C_DataManager::GetAccountData();
    if (!account || !account->AccountInfo) return;
    auto& info = *account->AccountInfo;
    auto next = ConfigDataHelper::GetLevelUpRewardByLevel(info.Level + 1);
    // shownLevel_ starts at -1, so the labels are also set the first time an account is there. A
    // new level empties the bar, which then fills again towards the level after it.
    if (std::exchange(shownLevel_, info.Level) != info.Level) {
        levelTxt->setText(Format(UITextContent::LEVEL(), info.Level));
        nextLevelTxt->setText(next ? Format(UITextContent::LEVEL(), info.Level + 1) : "");
        levelBar->setFill(0);
    }
    constexpr float FillsPerSecond = 1.2f;
    // 300 of 1200 points give 0.25. Without a next level, or with one that asks for no points, the
    // bar goes to full.
    float reached = next && next->Exp > 0 ? float(info.Exp) / float(next->Exp) : 1;
    // An empty bar takes about 0.8 seconds to fill, whatever the frame rate; a frame of 0.02
    // seconds adds 0.024. The minimum stops it at the share reached.
    if (levelBar->isRunning())
        levelBar->setFill(std::min(reached, levelBar->fill() + FillsPerSecond * world().frameTime()));
}

}
