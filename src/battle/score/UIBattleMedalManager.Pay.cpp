// The scores of a battle, and what it pays.
#include "battle/score/UIBattleMedalManager.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/GameClient.h"
#include "config/model/Battle.h"
#include "config/model/Modes.h"
#include "core/Numbers.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"

namespace game {

static bool isRanked() { return player().IsDunecrestRankMode(); }
static int times(float factor, int amount) { return truncated(factor * float(amount)); }

static Ref<ScaleFactor> factors() {
    auto config = ConfigDataHelper::GetPVEConfig();
    return config ? config->DunecrestScaleFactor : nullptr;
}

// Ranked battles may have a coefficient of their own.
static float coefficient(float ScaleFactor::* common, float ScaleFactor::* ranked) {
    auto all = factors();
    // Callers treat 0 in two ways: GetBattleScore and GetCashKill then leave the amount as it is,
    // while GetCashLevel and GetEXP pay nothing.
    if (!all) return 0;
    // A ranked coefficient of 0 counts as not set and falls back to the common one.
    return isRanked() && (*all).*ranked != 0 ? (*all).*ranked : (*all).*common;
}

void UIBattleMedalManager::TakeModeValues() {
    // Copied here, so a later change of the account's level does not alter what this battle pays.
    accountLevel_ = player().AccountLevel;
    if (isRanked())
        return SetDunecrestId(player().CurrentRankDunecrestScore, player().CurrentRankDunecrestScore);
    if (auto client = GameClient::Instance()) dunecrestId_ = client->GetDunecrestId();
    currentDCScore_ = player().CurrentDunecrestScore;
}

void UIBattleMedalManager::SetDunecrestId(int dunecrestId, int currentDCScore) {
    // Id 3 becomes 39, and GetBattleScore, which adds one, then multiplies by 40.
    dunecrestId_ = dunecrestId * 10 + 9;
    currentDCScore_ = currentDCScore;
}

void UIBattleMedalManager::Settle() {
    if (IsSettled()) return;
    int score;
    // Awards still waiting for their pop-up must be booked before the pay is fixed. The exchange
    // empties the queue first, so none is booked twice.
    for (auto& award : std::exchange(queueShowing_, {})) AddScore(award, score);
    // The three getters work out live values while settled_ is empty and return these from now on.
    // A retried report therefore finds the same stars, scale and rank pay.
    settled_ = Settled{GetStar(), GetScaleWithStar(), GetRankPay()};
}

// ---- scores

void UIBattleMedalManager::UpdateRankBattleScore(int value) {
    Book(RankBattleScore, value);
    SocketO_UpdateLeaderboard->Publish();
}

int UIBattleMedalManager::GetBattleScore() const {
    float won = player().PvEWin;
    // A loss has the factor 1 and a win 1 + 1.2 = 2.2. With a BattleScore of 100 and an id of 39,
    // that makes 4000 for a loss and 8800 for a win.
    int score = truncated((won + (2 * won / 10 + 1)) * float(BattleScore) * float(dunecrestId_ + 1));
    float factor = coefficient(&ScaleFactor::HeSoBS, &ScaleFactor::HeSoBSRank);
    return factor != 0 ? times(factor, score) : score;
}

static float bestTime(int mission) { return player().BestTimeEnd ? player().BestTimeEnd.get(mission) : 0; }
// Cut to whole seconds and never below 0; a mission without stored times gives 0.
int UIBattleMedalManager::GetBestTime() const { return std::max(truncated(bestTime(currentDCScore_)), 0); }

std::pair<int, List<int>> UIBattleMedalManager::GetStar() const {
    if (settled_) return settled_->stars;
    auto client = GameClient::Instance();
    return client ? client->GetStar() : std::pair{0, List<int>::empty()};
}

float UIBattleMedalManager::GetScaleWithStar() const {
    if (settled_) return settled_->scaleWithStar;
    auto client = GameClient::Instance();
    // The 0 for lessons, or without a client, also brings anything multiplied by this scale to 0.
    return client && !player().IsTutorialMode() ? client->GetScaleWithStar() : 0;
}

int UIBattleMedalManager::GetWaitingCash() const {
    int cash = 0;
    for (auto& award : queueShowing_) cash += award.BonusAppendCash;
    return cash;
}

// Only the first win of a lesson pays.
static int lessonPay(RewardType kind) {
    auto client = GameClient::Instance();
    // A replay pays nothing even when won. Without a client the win is taken as the first.
    const bool isFirstWin = player().PvEWin && !(client && client->rePlay);
    return isFirstWin ? ConfigDataHelper::GetLessonPay(player().CurrentDunecrestProgress, kind) : 0;
}

// What a subscription's scale adds to an amount.
static int surplus(float scale, int amount) {
    // Only the part above the amount itself: a scale of 1.5 on 200 gives 100. A scale of 1 or less
    // gives 0, so it never takes anything away.
    return std::max(0, truncated(scale * float(amount) - float(amount)));
}

// ---- cash

int UIBattleMedalManager::GetCashKill() const {
    if (!isRanked()) return 0;
    float factor = coefficient(&ScaleFactor::HeSoCashBonus, &ScaleFactor::HeSoCashBonusRank);
    return factor != 0 ? times(factor, GetBattleScore()) : GetBattleScore();
}

int UIBattleMedalManager::GetCashLevel() const {
    if (!isRanked()) return 0;
    return times(coefficient(&ScaleFactor::HeSoCashBonusLevel, &ScaleFactor::HeSoCashBonusLevelRank),
                 times(float(accountLevel_) / 10, GetBattleScore()));
}

int UIBattleMedalManager::GetSubCash() const { return surplus(player().CashKillScale, GetCashKill()); }

int UIBattleMedalManager::GetWinCash() {
    if (player().IsTutorialMode()) return lessonPay(RewardType::Currency);
    auto client = GameClient::Instance();
    // Depends on the stars through the scale, so it is final only after Settle.
    return client ? times(GetScaleWithStar(), client->GetDunecrestCashRewardByScore()) : 0;
}

// The server knows by itself what a lesson pays.
int UIBattleMedalManager::GetCash() {
    // Only the total is 0 for a lesson; GetWinCash still tells what it pays, for those who ask it
    // directly.
    if (player().IsTutorialMode() || player().IsSoloMode()) return 0;
    // The subscription's share is worked out from the cash for kills alone, not from the level or
    // win parts.
    return GetCashKill() + GetCashLevel() + GetSubCash() + GetWinCash();
}

// ---- experience

int UIBattleMedalManager::GetEXP() const {
    return isRanked() ? times(coefficient(&ScaleFactor::HeSoExp, &ScaleFactor::HeSoExpRank), GetBattleScore())
                      : 0;
}

int UIBattleMedalManager::GetSubExp() const { return surplus(player().ExpScale, GetEXP()); }

int UIBattleMedalManager::GetWinExp() {
    if (player().IsTutorialMode()) return lessonPay(RewardType::Exp);
    auto client = GameClient::Instance();
    return client ? times(GetScaleWithStar(), client->GetDunecrestExpRewardByScore()) : 0;
}

// The bonus experience is added unscaled and in every mode, while the first two parts are 0
// outside ranked battles.
int UIBattleMedalManager::GetTotalExp() { return GetEXP() + GetSubExp() + GetWinExp() + totalBonusExp_; }

// ---- rank points

RankPay UIBattleMedalManager::GetRankPay() const {
    if (settled_) return settled_->rank;
    if (!isRanked() || !factors()) return {};
    int seconds = Config::PlayerStats ? Config::PlayerStats->GetTimePlayed() : 0;
    // Measured against the best time stored before this battle. Settle must have fixed the result
    // before UpdateProgress stores the new time, or the record would be compared with itself.
    return rankPay(*factors(), currentDCScore_, RankBattleScore, seconds, bestTime(currentDCScore_));
}

int UIBattleMedalManager::GetRankKill() const { return GetRankPay().forKills; }
int UIBattleMedalManager::GetRankTimePlay() const { return GetRankPay().forTime; }
int UIBattleMedalManager::GetRankBestTime() const { return GetRankPay().forRecord; }
// The bonus points are not part of the settled pay and are added afresh at each call.
int UIBattleMedalManager::GetTotalRank() const { return GetRankPay().sum() + totalBonusRankPoint_; }

}
