// What battles did to the account. They change the records here quietly.
#include "account/Common.h"
#include "config/model/Battle.h"
#include "config/model/Boosters.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "config/model/Pickups.h"
#include "config/rules/Grants.h"
#include "config/rules/Items.h"
#include "net/api/C_ApiManager.h"
#include "state/queries/Dunecrest.h"

namespace game {

// ---- results

static void bookProgress(const BattleResultRequestData& battle, int seconds) {
    const bool won = battle.IsLastManStanding;
    // Only a win moves the missions forward, and the tutorial counts as one of them. A lost try of
    // a weapon clears the event id to -1 instead. Modes without a case of their own note a time,
    // won or lost.
    switch (battle.ModeType) {
    case ModeType::Dunecrest:
    case ModeType::Tutorial:
        if (won)
            C_DataManager::UpdateDunecrestScore(player().DunecrestScore, battle.BetIndex,
                                                battle.CurrentProgress);
        return;
    case ModeType::WeaponDunecrest:
        if (won)
            C_DataManager::UpdateDunecrestTryWeaponScore(battle.BetIndex);
        else
            player().TryWeaponEventId = -1;
        return;
    case ModeType::BossDunecrest:
        if (won) C_DataManager::UpdateDunecrestBossScore(battle.BetIndex);
        return;
    default:
        auto& best = player().BestTimeEnd;
        if (!best) best = Map<int, float>::empty();
        // Keeps the longest time for each BetIndex: with 120 seconds noted, a battle of 95 changes
        // nothing and one of 150 replaces it.
        best.set(battle.BetIndex, std::max(best.get(battle.BetIndex), float(seconds)));
    }
}

void C_DataManager::BookBattle(const BattleResultRequestData& battle,
                               const BattleResultResponseData& answer) {
    // Books in two passes: first the differences that the battle made, then the balances from the
    // answer over them. The kit counts come from the player model and are written to the account
    // as they stand.
    auto& p = player();
    UpdateBattleResult(battle.Exp, battle.FarmCashEarnt, 0, 0, p.HealthKitCount, p.FinderCount,
                       p.BandageKitCount, answer.RankPoint, p.IsSoloMode() && battle.IsLastManStanding);
    // Must follow UpdateBattleResult, which has added the cash found in the battle. From 1000 with
    // 50 found it made 1050; NewCash now takes its place, so the 50 is not counted twice.
    UpdatCashAndGold(answer.NewCash, answer.NewGold);
    UpdatEnergy(answer.Energy, answer.LastTimeGetEnergy);
    if (auto* info = accountInfo()) p.TakeAllowances(*info);  // which a new day may have renewed
    // Comes after the allowances were taken from the account, or they would overwrite the
    // deduction, and before UpdateFamer, which copies the result back. Of 300 left, a battle that
    // earned 120 leaves 180, and one that earned 400 leaves 0.
    if (p.FarmCash) p.FarmCash->PVE = std::max(p.FarmCash->PVE - battle.FarmCashEarnt, 0);
    UpdateFamer(p.FarmCash, p.FarmHealthKit, p.FarmFinder, p.FarmBandage, p.FarmRocket, p.FarmGrenade);
    UpdateTicket(battle.Tickets);

    // This is the player model's count; UpdateFamer has lowered the one in the account record.
    --p.FreeEndGameAdRemain;
    --p.FreeEndRoundAdRemain;
    // Joined to what is there, so that an answer without a notice does not wipe out one that is
    // still waiting.
    p.LevelNtf |= answer.LevelNtf;
    p.QuestDone |= answer.QuestNtf;
    // Whole seconds, with the fraction cut off: 90.8 counts as 90, both for the time played and
    // for the best time.
    const int seconds = int((battle.EndTimeUTC - battle.StartTimeUTC).totalSeconds());
    p.TimePlayed += seconds;
    bookProgress(battle, seconds);
    RenewMainQuestsInGame();
    // This comes last, since it waits for the server, and the player may change accounts meanwhile.
    if (battle.IsLastManStanding && battle.ModeType == ModeType::Tutorial)
        RenewTickets();  // it may have brought one
}

void C_DataManager::UpdateBattleResult(int exp, int cashDrop, int cash, int gold, int healthKits, int finders,
                                       int bandages, int rankPoint, int soloWin) {
    // The amounts have different signs: `exp`, `cash`, `cashDrop` and `rankPoint` are added,
    // `gold` is what was spent and is taken off. The kit counts are not differences but what is
    // left. Without an account nothing is changed at all.
    auto* info = accountInfo();
    if (!info) return;
    info->Exp += exp;
    // Cash stops at 0: 100 with a `cash` of -150 and 20 found gives 0, not -30.
    info->Cash = std::max<int64_t>(info->Cash + cash + cashDrop, 0);
    info->Gold -= gold;
    if (info->Rank) info->Rank->RankPoint += rankPoint;
    (player().IsPVEMode() ? player().FarmCashRemainPVE : player().FarmCashRemain) -= cashDrop;
    // Sets the amount outright, so repeating it does no harm. A kind without a record is passed
    // over and gets none.
    auto left = [](BoosterType kind, int amount) {
        if (auto kits = find(GetAccountData()->BoosterInfos, &BoosterInfo::BoosterType, kind))
            kits->Amount = amount;
    };
    left(BoosterType::HealthKit, healthKits);
    left(BoosterType::Finder, finders);
    left(BoosterType::Bandage, bandages);
}

// Takes whole balances and overwrites, where UpdateBattleResult adds. When both are called, this
// one has to be the last.
void C_DataManager::UpdatCashAndGold(int64_t cash, int64_t gold) {
    auto* info = accountInfo();
    if (!info) return;
    info->Cash = cash;
    info->Gold = gold;
}

void C_DataManager::UpdatEnergy(int energy, DateTime lastGain) {
    // An energy of -1 stands for no news and leaves the amount and the time alone. The same
    // happens while no energy answer is held, and then the player model is not changed either.
    if (energy == -1 || !GetEnergyResponseData || !GetEnergyResponseData->Data) return;
    // Sets the held answer and the player model in one go, so that the two cannot differ.
    GetEnergyResponseData->Data->Amount = player().Energy = energy;
    GetEnergyResponseData->Data->LastTimeGetEnergy = lastGain;
}

void C_DataManager::UpdateFamer(Ref<FarmRemain> cash, Ref<FarmRemain> healthKit, Ref<FarmRemain> finder,
                                Ref<FarmRemain> bandage, Ref<FarmRemain> rocket, Ref<FarmRemain> grenade) {
    auto* info = accountInfo();
    if (!info) return;
    info->FarmCash = cash ? make<FarmRemain>(*cash) : nullptr;  // the next battle counts down the other
    info->FarmHealthKit = healthKit;
    info->FarmFinder = finder;
    info->FarmBandage = bandage;
    info->FarmRocket = rocket;
    info->FarmGrenade = grenade;
    // Lowers the count by one at each call, so this belongs to a finished battle and must run once
    // for it.
    --info->FreeEndGameAdRemain;
}

// Every equipped ticket is used up, but those that raise the rewards of the defence mode only when they are
// named.
void C_DataManager::UpdateTicket(List<int> spent) {
    // Until the tickets were fetched there is nothing to count down, and the bonuses are left as
    // they are too.
    if (!GetTicketResponseData || !GetTicketResponseData->Data) return;
    for (auto& owned : orEmpty(GetTicketResponseData->Data->TicketInfos)) {
        auto ticket = owned ? find(config().Tickets, &Ticket::Id, owned->Id) : nullptr;
        // Passes over empty entries, tickets unknown to the configuration, those not equipped and
        // those already at 0, so an amount never goes negative.
        if (!ticket || owned->State != TicketState::Equipped || owned->Amount < 1) continue;
        if (ticket->IsRewardTicket() && ticket->IsDunecrestTicket() && !orEmpty(spent).contains(owned->Id))
            continue;
        // One battle takes one, even if `spent` names the id twice. A ticket that reaches 0 stays
        // in the list.
        --owned->Amount;
    }
    // A battle that follows at once must not have those of a ticket that is gone.
    player().TakeTicketBonuses();
}

// ---- progress in the defence mode

bool C_DataManager::CheckEndMap(const Ref<ModeDunecrestConfig>& mission) {
    // A mission is finished when the progress on record has reached the number of its levels: with
    // 5 levels, a progress of 5. A mission or fight that is not configured counts as unfinished.
    auto fight = mission ? mission->FightConfig : nullptr;
    return fight && fight->FightLevels && GetCampaignProcess(fight->Score) >= fight->FightLevels.size();
}

bool C_DataManager::UpdateDunecrestScore(int score, int mission, int level) {
    auto* info = accountInfo();
    if (!info) return false;
    info->DunecrestScore = score;
    if (!info->Progress) info->Progress = Map<int, int>::empty();
    // The record holds how many levels are done, while `level` counts from 0. With 3 done, a win
    // in level 3 makes it 4, and a repeat of level 2 adds nothing. A mission without a record
    // starts at 1.
    if (int* done = info->Progress.find(mission))
        *done += level >= *done;
    else
        info->Progress.set(mission, 1);
    // Asks about the mission at `score`, the furthest one reached, not about the one just played.
    if (!CheckEndMap(ConfigDataHelper::GetDunecrestConfigByScore(score))) return false;
    // Moves on only if the battle was in that furthest mission: at score 4, finishing mission 4
    // makes it 5 in the account and in the player model, while a win in mission 2 leaves both at
    // 4.
    if (score == mission) player().DunecrestScore = ++info->DunecrestScore;
    return true;
}

bool C_DataManager::IsRePlay() {
    auto* info = accountInfo();
    int* done = info && info->Progress ? info->Progress.find(player().CurrentDunecrestScore) : nullptr;
    // Compares a level counted from 0 with a number of levels done: with 3 done, levels 0 to 2 are
    // replays and level 3 is new. A mission without a record is never a replay.
    return done && player().CurrentDunecrestProgress < *done;
}

bool C_DataManager::IsRePlayBossMode() {
    constexpr int Thousand = 1000;  // stars of boss stages stand under whole thousands
    // Score 4 looks under (4 + 1) * 1000 = 5000. A single star there makes it a replay.
    return GetCurrentDunecrestStar((player().CurrentDunecrestScore + 1) * Thousand) > 0;
}

// The member pointer chooses which list of the account is meant. The list is made at the first
// win, and a score that it has already is not added again.
static void addOnce(List<int> AccountInfo::* missions, int score) {
    auto* info = accountInfo();
    if (!info) return;
    auto& list = info->*missions;
    if (!list) list = List<int>::empty();
    if (!list.contains(score)) list.add(score);
}
void C_DataManager::UpdateDunecrestBossScore(int score) { addOnce(&AccountInfo::BossDCScores, score); }
void C_DataManager::UpdateDunecrestTryWeaponScore(int score) { addOnce(&AccountInfo::WeaponDCScores, score); }

bool C_DataManager::HavePlayCampaign() {
    auto* info = accountInfo();
    // One mission with a count other than 0 is enough; records that stand at 0 do not count as
    // played.
    if (info && info->Progress)
        for (auto& mission : info->Progress)
            if (mission.value) return true;
    return false;
}

// ---- what follows a battle

// The answer holds whole balances, and the extra cash for what was picked up is counted against the day's.
static Response<AdRewardEndGameResponseData> takeDoubling(const Answer<AdRewardEndGameResponseData>& answer,
                                                          int exp, int cashDrop) {
    // Goes in the order of BookBattle: the differences first, then the balances, which replace the
    // cash that was just added. The kits are passed with their present counts, so they stay as
    // they are.
    if (answer) {
        C_DataManager::UpdateBattleResult(exp, cashDrop, 0, 0, player().HealthKitCount, player().FinderCount,
                                          player().BandageKitCount, 0, false);
        C_DataManager::UpdatCashAndGold(answer->Cash, answer->Gold);
    }
    return answer;
}
Response<AdRewardEndGameResponseData>
C_DataManager::DoubleForAdvert(Ref<AdRewardEndGameRequestData> request) {
    // The answer is a temporary that lives until takeDoubling has returned, so the turn is held
    // during the booking as well. An advert doubles the cash found and gives no experience.
    return takeDoubling(change([&] { return C_ApiManager::AdsDoubleReward(request); }), 0, request->CashDrop);
}
Response<AdRewardEndGameResponseData> C_DataManager::DoubleForGold(Ref<AdRewardEndGameRequestData> request,
                                                                   int moreExp) {
    // Paid with gold, it gives experience and counts no cash as found; what it cost is already in
    // the gold balance of the answer.
    return takeDoubling(change([&] { return C_ApiManager::GoldDoubleReward(request); }), moreExp, 0);
}

Response<LevelUpRewardResponseData> C_DataManager::StaticLevelUpReward() {
    auto answer = change([] { return C_ApiManager::StaticLevelUpReward(); });
    if (answer) {
        StaticUpdateExpAndLevel(answer->NewExp, answer->NewLevel);
        RenewMainQuestsInGame();  // the new level has more
    }
    return answer;
}

// ---- kits, rounds and tickets, as the player model reports them

Response<UseBoosterResponseData> C_DataManager::UseBooster(BoosterType kind) {
    // These reports do not go through `change`, so no turn is taken here. The account is altered
    // only after an OK, and a refusal or silence leaves its count as it was.
    auto response = C_ApiManager::UseBooster(kind);
    if (isOk(response) && GetAccountData()) addBooster(*GetAccountData(), kind, -1);
    return response;
}

Response<AddBoosterResponseData> C_DataManager::AddBooster(Ref<AddBoosterRequestData> request) {
    auto response = C_ApiManager::AddBooster(request);
    if (isOk(response) && GetAccountData())
        addBooster(*GetAccountData(), request->BoosterType, request->Amount);
    return response;
}

Response<AddTicketResponseData> C_DataManager::AddTicket(int ticketId, int amount, bool isPve) {
    auto response = C_ApiManager::AddTicket(ticketId, amount, isPve);
    // The whole list comes when it is asked for first.
    if (isOk(response) && GetTicketResponseData) addTicket(ownedTickets(), ticketId, amount);
    return response;
}

// A use never takes a count of 0 below it.
static void changeAmmo(int weaponId, int ammoType, int amount) {
    auto rounds = C_DataManager::GetAmmoAmount(weaponId);
    int* held = rounds ? rounds.find(ammoType) : nullptr;
    // A weapon or a kind of rounds without a count is passed over, and none is created. With 1
    // held, a first use leaves 0 and a second changes nothing, while adding works from 0 too.
    if (held && (amount >= 0 || *held > 0)) *held += amount;
}
Response<UseAmmoResponseData> C_DataManager::UseAmmo(int weaponId, int ammoType) {
    auto response = C_ApiManager::UseAmmo(weaponId, ammoType);
    if (isOk(response)) changeAmmo(weaponId, ammoType, -1);
    return response;
}
Response<AddAmmoResponseData> C_DataManager::AddAmmo(int weaponId, int ammoType, int amount, bool isPve) {
    auto response = C_ApiManager::AddAmmo(weaponId, ammoType, amount, isPve);
    if (isOk(response)) changeAmmo(weaponId, ammoType, amount);
    return response;
}

Response<SkipTutorialResponseData> C_DataManager::SkipTutorial(int step) {
    auto response = C_ApiManager::SkipTutorial(step);
    if (!isOk(response)) return response;
    // The step is taken over on any OK, even without data; the weapon records are updated only
    // when the answer brings them.
    player().TutStep = step;
    if (response->Data) StaticUpdateWeaponInfo(response->Data->WeaponInfos);
    return response;
}

}
