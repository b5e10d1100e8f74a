/*
 * Keeps the ranking of a mission and draws it as five table rows plus the player's own row. A
 * local spawn empties the ranking; each leaderboard update rebuilds and sorts players, fills the
 * table from it and then finishes the own row. In ranked battles the own score comes from
 * UIBattleMedalManager instead, through ShowRankKill. Ranked and other battles share the same
 * fields with different meanings, so isRanked decides the order, the place shown and the form of
 * the score.
 */
#include "battle/score/UILeaderboard.h"
#include "assets/AssetsManager.h"
#include "battle/score/GameElo.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Modes.h"
#include "config/model/Weapons.h"
#include "config/model/api/Battle.h"
#include "config/rules/Find.h"
#include "core/Numbers.h"
#include "framework/util/TMK_Helper.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"
#include "state/queries/Times.h"
#include "state/queries/Weapons.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(UILeaderboard);
REGISTER_COMPONENT(UILeaderboardPlayer);

Ref<GameElo> UILeaderboard::GameEloRank;

// Label lists have the own row at 0, so a place from 1 to 5 is also its index there, while players
// counts from 0.
constexpr int OwnRow = 0, TableRows = 5;
constexpr Color Green{0, 1, 0, 1};

static bool isRanked() { return player().IsDunecrestRankMode(); }

static Ref<Sprite> flagOf(const Text& region) {
    auto assets = AssetsManager::Instance();
    return assets ? assets->GetSpriteFlagByName(region) : nullptr;
}

void UILeaderboard::onCreated() {
    if (auto medals = UIBattleMedalManager::Instance())
        medals->SocketO_UpdateLeaderboard->AddListener({this, &UILeaderboard::ShowRankKill});
    SocketO_LocalSpawn->Register({this, &UILeaderboard::GetLeaderBoard});
    SocketO_UpdateLeaderboard->Register({this, &UILeaderboard::OnDunecrestLeaderboard});
}

void UILeaderboard::onFirstFrame() {
    GameEloRank = make<GameElo>(InfoExtensions::GetLocalPlayerID(), true, player().RankPoint);
    // The own row shows no place in a ranked battle; UpdateMyRank still sets the text, but does
    // not enable the label.
    if (isRanked()) playerIndexs[OwnRow]->setEnabled(false);
}

// The reference is static and would otherwise keep the object beyond the scoreboard's life.
void UILeaderboard::onDestroyed() { GameEloRank = nullptr; }

int UILeaderboard::GetPlayerRank(int id, bool isPlayer) {
    auto found = std::ranges::find_if(players, [&](auto& row) {
        // Id and kind must both match, and a value of 0 counts as not ranked yet.
        return row.PlayerID == id && row.IsPlayer == isPlayer && row.WantedValue > 0;
    });
    return found == players.end() ? -1 : int(found - players.begin());
}

// Nobody but the player takes part in a battle, so its own ranking starts empty and stays so.
void UILeaderboard::GetLeaderBoard(Ref<SceneObject>) { players.clear(); }

// More rounds first, then the faster; a ranked mission's rows bring their place.
static bool comesBefore(const D_PlayerLeaderboard& a, const D_PlayerLeaderboard& b) {
    // Elo is a place in ranked battles, so the smaller leads; elsewhere it is the round, so 12
    // rounds in 300 seconds beat 10 rounds in 200.
    if (a.Elo != b.Elo) return isRanked() ? a.Elo < b.Elo : a.Elo > b.Elo;
    if (a.WantedValue != b.WantedValue) return a.WantedValue < b.WantedValue;
    // The last resort is the shorter text. Both rows have the same Elo at this point, so both are
    // compared by the same field, which the sort needs for a consistent order.
    auto tieBreak = a.Elo ? &D_PlayerLeaderboard::Name : &D_PlayerLeaderboard::Region;
    return (a.*tieBreak).view().size() < (b.*tieBreak).view().size();
}

void UILeaderboard::OnDunecrestLeaderboard(Ref<UpdateLeaderBoardDunecrestRequestData> own,
                                           List<Ref<MDunecrestLeaderboard>> rows) {
    // Generic because the own run and the listed rows are different types with the same field
    // names.
    auto entryOf = [](auto& run) {
        return D_PlayerLeaderboard{.Region = TMK_Helper::ToSafeString(run->Region),
                                   .Name = TMK_Helper::ToSafeString(run->Name),
                                   .WantedValue = run->Time,
                                   .IsPlayer = true,
                                   .Elo = run->Round};
    };
    players.clear();
    for (auto& row : orEmpty(rows)) players.push_back(entryOf(row));
    // The own run is added only if no row bears its name, so the player does not appear twice.
    if (!find(rows, &MDunecrestLeaderboard::Name, own->Name)) players.push_back(entryOf(own));
    std::ranges::sort(players, comesBefore);
    if (heading) heading->setActive(true);
    // Must come before UpdateMyRankDunecrest: UpdateMyRank, called from here, writes a plain name
    // and a score of 0 into the own row, which the second call replaces outside ranked battles.
    UpdateRankDunecrest();
    UpdateMyRankDunecrest(entryOf(own));
}

void UILeaderboard::UpdateRankDunecrest() {
    for (int place = 1; place <= TableRows; ++place) {
        bool isTaken = place <= int(players.size());
        SetActiveItem(place, isTaken);
        if (!isTaken) continue;
        auto& row = players[size_t(place - 1)];
        // A ranked row brings its own place: with three rows from the server and the player at 37,
        // the fourth line reads #37, not #4.
        int rank = isRanked() ? row.Elo : place;
        bool isOwn = row.Name == InfoExtensions::GetNickName();
        // Reached only when the player is among the first five; otherwise myRank and the place in
        // the own row keep their last values.
        if (isOwn) UpdateMyRank(rank, row);
        playerIndexs[place]->setText(Format("#{0}", rank));
        Paint(place, row, isOwn);
    }
}

void UILeaderboard::UpdateMyRank(int index, const D_PlayerLeaderboard& row) {
    myRank = index;
    Paint(OwnRow, row, true);
    playerIndexs[OwnRow]->setText(Format("#{0}", index));
    playerNames[OwnRow]->setText(row.Name);
    // Stands in ranked battles until ShowRankKill writes the points for kills.
    playerScores[OwnRow]->setText("0");
}

void UILeaderboard::UpdateMyRankDunecrest(const D_PlayerLeaderboard& row) {
    if (!isRanked()) Paint(OwnRow, row, true);
}

void UILeaderboard::Paint(int index, const D_PlayerLeaderboard& row, bool isOwn) {
    playerNames[index]->object()->parent()->setActive(true);  // with its plate
    for (auto* texts : {&playerIndexs, &playerNames, &playerScores})
        (*texts)[index]->setColor(isOwn ? Green : Color());
    // Outside ranked battles the round follows the name, as in "Name- Round 12"; a round of 0 is
    // left out.
    playerNames[index]->setText(isRanked() || !row.Elo ? row.Name
                                                       : Format("{0}- Round {1}", row.Name, row.Elo));
    // A plain number in ranked battles, otherwise the seconds written as a time.
    playerScores[index]->setText(isRanked() ? ToText(row.WantedValue)
                                            : TMK_Helper::UpdateLevelTimer(row.WantedValue));
    playerRegions[index]->setPicture(flagOf(row.Region));
}

void UILeaderboard::SetActiveItem(int index, bool active) {
    for (auto* texts : {&playerIndexs, &playerNames, &playerScores}) (*texts)[index]->setEnabled(active);
    playerRegions[index]->setEnabled(active);
    playerNames[index]->object()->parent()->setActive(active);
}

void UILeaderboard::ShowRankKill() {
    // Runs at each change of the ranked score and touches nothing but the own row; the table waits
    // for the next leaderboard update.
    playerScores[OwnRow]->setText(ToText(UIBattleMedalManager::Instance()->GetRankKill()));
}

// ---- the detailed row

void UILeaderboardPlayer::UpdateInfoMyRank(int index, const D_PlayerLeaderboard& row) {
    // The bonus is first written unscaled, so it remains as the text when no factor is found
    // below.
    for (auto& [text, number] : {std::pair{playerIndexs, index},
                                 {playerKills, row.Kill},
                                 {playerDeaths, row.Death},
                                 {playerHeadShots, row.HeadShot},
                                 {playerHeartShots, row.HeartShot},
                                 {playerEyeShots, row.EyeShot},
                                 {playerScores, row.WantedValue},
                                 {cashBonus, row.CashBonus}})
        text->setText(ToText(number));
    playerNames->setText(row.Name);
    playerRegions->setPicture(flagOf(row.Region));
    playerRegions->object()->setActive(true);
    if (auto assets = AssetsManager::Instance())
        weaponIcon->setPicture(assets->GetImageSymbolWeaponById(row.weaponId));
    weaponIcon->object()->setActive(true);
    if (auto weapon = ConfigDataHelper::GetWeaponById(row.weaponId)) weaponName->setText(weapon->Name);

    auto rules = ConfigDataHelper::GetPVPConfig();
    // The factor is looked up by the place given as index; places without an entry end the method
    // here, leaving scaleFactor as it was.
    float* factor = rules && rules->BonusScaleFactor ? rules->BonusScaleFactor.find(index) : nullptr;
    if (!factor) return;
    scaleFactor->setText(Format("(x{0})", *factor));
    // Overwrites the plain bonus from the loop: a factor of 1.5 on 75 gives 112, with the fraction
    // cut off.
    cashBonus->setText(ConfigDataHelper::GetCurrencyFormat(truncated(*factor * float(row.CashBonus))));
}

}
