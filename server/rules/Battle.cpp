// What a battle earned and cost, and doubling it.
#include "config/model/Battle.h"
#include "config/model/Boosters.h"
#include "config/model/Damage.h"
#include "config/model/Dunecrest.h"
#include "config/model/Features.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Pickups.h"
#include "config/model/Thresholds.h"
#include "config/model/Weapons.h"
#include "config/rules/Grants.h"
#include "config/rules/Items.h"
#include "config/rules/Prices.h"
#include "config/rules/RankPay.h"
#include "config/rules/Tutorial.h"
#include "server/Rules.h"

namespace server {

// Null when the configuration lacks either part; each caller tests for it.
static Ref<PVEConfig> environment(Call& call) {
    return call.config.BattleConfig ? call.config.BattleConfig->PVEConfig : nullptr;
}

// ---- the mission that was played

static Ref<ModeDunecrestConfig> missionOf(Call& call, const BattleResultRequestData& battle) {
    // The mode picks the list and BetIndex picks the mission whose score equals it. A mode not
    // named here, the tutorial among them, is looked up in DunecrestConfigs. Without a match the
    // result is null, and the battle then costs no energy and opens no level.
    auto modes = environment(call);
    if (!modes) return nullptr;
    auto& missions = battle.ModeType == ModeType::RankDunecrestSolo ? modes->RankDunecrestConfigs
                     : battle.ModeType == ModeType::WeaponDunecrest ? modes->WeaponDunecrestConfigs
                     : battle.ModeType == ModeType::BossDunecrest   ? modes->BossDunecrestConfigs
                                                                    : modes->DunecrestConfigs;
    if (missions)
        for (auto& mission : missions)
            if (mission && mission->FightConfig && mission->FightConfig->Score == battle.BetIndex)
                return mission;
    return nullptr;
}

// Levels count from 0 and Progress holds how many are won. With a progress of 3, level 2 was won
// before and level 3 was not. Ask before advance() raises the progress, or a first win looks like
// a repeated one.
static bool wasWonBefore(Call& call, const BattleResultRequestData& battle) {
    return battle.CurrentProgress < call.info().Progress.get(battle.BetIndex);
}

// The last of the lessons brings the ticket that the guide then teaches to pack.
static void finishLesson(Call& call, const BattleResultRequestData& battle) {
    const int lesson = battle.CurrentProgress;
    // The guide's step is worked out even for a repeated lesson; the check below holds back the
    // reward alone.
    call.info().TutStep = stepAfterLesson(call.info().TutStep, lesson);
    if (wasWonBefore(call, battle)) return;
    // Other rewards of the lesson are passed over here; its cash is added to the battle by
    // addOwnShare().
    for (auto& reward : lessonRewards(call.config, lesson))
        if (reward->RewardType == RewardType::Ticket) call.grant({reward});
}

// Winning a mission's next level opens the one after it, and the last level the next mission.
static void advance(Call& call, const BattleResultRequestData& battle, const ModeDunecrestConfig* mission) {
    auto& info = call.info();
    // This must come before the progress is raised below, because finishLesson() asks whether the
    // lesson was won before. It also runs without a mission.
    if (battle.ModeType == ModeType::Tutorial) finishLesson(call, battle);
    if (!mission) return;
    auto addOnce = [](List<int>& list, int score) {
        if (!list.contains(score)) list.add(score);
    };
    // In these two modes a mission has no progress by level: its score is noted once, and winning
    // it again adds nothing.
    if (battle.ModeType == ModeType::WeaponDunecrest) return addOnce(info.WeaponDCScores, battle.BetIndex);
    if (battle.ModeType == ModeType::BossDunecrest) return addOnce(info.BossDCScores, battle.BetIndex);
    if (battle.ModeType != ModeType::Dunecrest && battle.ModeType != ModeType::Tutorial) return;

    int done = info.Progress.get(battle.BetIndex);
    // The progress grows by one at most. With 3 levels won, winning level 3 makes it 4, while
    // winning level 1 again leaves it at 3.
    if (battle.CurrentProgress >= done) info.Progress.set(battle.BetIndex, ++done);
    auto& levels = mission->FightConfig->FightLevels;
    bool complete = levels && done >= levels.size();
    // The next mission opens only from the newest one. Winning the last level of an earlier
    // mission again finds DunecrestScore already past it and changes nothing.
    if (complete && info.DunecrestScore == battle.BetIndex) ++info.DunecrestScore;
}

// ---- statistics and quests

static void addToProfile(Call& call, const BattleResultRequestData& battle,
                         const ModeDunecrestConfig* mission, int seconds) {
    auto& player = call.player();
    auto& profile = *player.Profile;
    int kills = 0;
    // The kills are summed before the test for a known weapon, so records without one still count
    // towards the most kills in a battle.
    for (auto& weapon : battle.KillInfos) {
        kills += weapon->Kill;
        // One record belongs to no weapon: it counts medals and supporters.
        if (!find(call.config.Weapons, &Weapon::Id, weapon->WeaponID)) continue;
        auto entry = find(profile.WeaponProfiles, &WeaponProfile::WeaponID, weapon->WeaponID);
        // The entry is created with the first battle in which the weapon is reported.
        if (!entry) {
            entry = make<WeaponProfile>();
            entry->WeaponID = weapon->WeaponID;
            profile.WeaponProfiles.add(entry);
        }
        ++entry->Battle;
        addTo(entry->Shot, weapon->Shot);
        addTo(entry->OnTarget, weapon->ShotOnTarget);
        addTo(entry->HeadShot, weapon->HeadShot);
        addTo(entry->Kill, weapon->Kill);
        addTo(entry->KillFriend, weapon->KillFriend);
        // TotalDamage covers one battle, so this is the weapon's best battle and not its hardest
        // hit.
        entry->MaxDamage = std::max(entry->MaxDamage, weapon->TotalDamage);
    }
    profile.MostKill = std::max(profile.MostKill, kills);
    // playGain() expects a total that already holds this battle, so this has to happen before
    // countQuests().
    addTo(profile.TimePlayed, seconds);
    addTo(profile.TimePlayedLastPayment, seconds);
    profile.LastActivity = call.now;
    if (mission && battle.ModeType == ModeType::RankDunecrestSolo) {
        // The longer time is the better one: a best of 300 seconds stays after a battle of 240 and
        // becomes 360 after one of 360. addOwnShare() needs the earlier best and so has to run
        // before this.
        float best = std::max(profile.BestTimeEnd.get(battle.BetIndex), float(seconds));
        profile.BestTimeEnd.set(battle.BetIndex, best);
        profile.MostKillR = std::max(profile.MostKillR, kills);
    }
    // settle() has already added this battle's rank points, so the new rank can be the highest.
    profile.HighestRankPoint = std::max(profile.HighestRankPoint, player.info().Rank->RankPoint);
}

// Quests count streaks by kind, once over all battles and once within one; battles report them as the medal
// of the same name, from KillingSpree (Goodjob, the last) to GodLike (Perfect).
static MedalType medalOf(int streak) { return MedalType(int(MedalType::Goodjob) - (streak - 1) / 2); }
// Odd kinds run over all battles and even ones within one. medalOf() gives both of a pair the same
// medal: for 3 and 4 the division yields 1, which is one place before Goodjob.
static bool isWithinBattle(int streak) { return streak % 2 == 0; }

// What a battle adds to a quest. Some count only what happened within one battle.
struct Gain {
    int value = 0;
    // Makes countQuests() drop the earlier progress before it adds the value.
    bool withinBattle = false;
};

// `total` is the player's time with this battle; the seconds that fill none of its minutes wait for the next.
static Gain playGain(const BattleResultRequestData& battle, PlayTimeType kind, int seconds, int total) {
    const int minutes = seconds / 60;
    bool ranked = battle.ModeType == ModeType::RankDunecrestSolo;
    switch (kind) {
    case PlayTimeType::Survive:
    case PlayTimeType::TimePlayed:
        // The difference of whole minutes carries the leftover seconds along. A battle of 50
        // seconds that brings the total to 130 gives 130 / 60 - 80 / 60 = 2 - 1 = 1, although it
        // lasted less than a minute itself.
        return {total / 60 - (total - seconds) / 60};
    case PlayTimeType::SurviveInABattle:
        return {minutes, true};
    case PlayTimeType::BattlePlayed:
        return {1};
    case PlayTimeType::DCCampaignPlayed:
        return {battle.ModeType == ModeType::Dunecrest};
    case PlayTimeType::DCRankPlayed:
        return {ranked};
    case PlayTimeType::DCSurviveInARankMatch:
        // Another mode gives 0 but is still marked as within one battle, so it sets an open quest
        // of this kind back to 0.
        return {ranked ? minutes : 0, true};
    default:
        return {};
    }
}

// All takes each record, even without configured weapon types; the other kinds then find nothing.
// MachineGun reads the primaries, and each remaining kind reads the secondaries.
static Gain damageGain(Call& call, const BattleResultRequestData& battle, DealDamageType kind) {
    auto& types = call.config.WeaponTypeConfig;
    int damage = 0;
    for (auto& weapon : battle.KillInfos) {
        auto isIn = [&](const List<int>& ids) { return ids && ids.contains(weapon->WeaponID); };
        if (kind == DealDamageType::All ||
            (types && isIn(kind == DealDamageType::MachineGun ? types->DunecrestPrimaries
                                                              : types->DunecrestSecondaries)))
            damage += weapon->TotalDamage;
    }
    return {damage};
}

static Gain gainOf(Call& call, const BattleResultRequestData& battle, const QuestFacts& quest, int seconds) {
    int kind = quest.info->Type;
    auto& parameters = quest.attribute->Parameters;
    // Sums the uses of the supporters that the given test accepts, over all the weapon records.
    // The table of uses may be missing from a record.
    auto used = [&](auto fits) {
        int uses = 0;
        for (auto& weapon : battle.KillInfos)
            if (weapon->UsingSuppoterType)
                for (auto& [supporter, times] : weapon->UsingSuppoterType)
                    if (fits(supporter)) uses += times;
        return uses;
    };
    switch (quest.family->Type) {
    case QuestType::Kill: {
        int kills = 0;
        for (auto& weapon : battle.KillInfos) kills += killGain(*weapon, KillsType(kind), parameters);
        return {kills, kind == int(KillsType::KillPeopleInABattle) ||
                           kind == int(KillsType::KillWithWeaponInABattle)};
    }
    case QuestType::PlayTime:
        return playGain(battle, PlayTimeType(kind), seconds, call.player().Profile->TimePlayed);
    case QuestType::EarnCash: {
        int cash = battle.Cash + battle.FarmCashEarnt;
        // AchieveCash adds up the amount, while the other kinds count the battle as 1 if it
        // brought enough. With the parameters 3 and 500, such a quest needs three battles of at
        // least 500 each.
        return {kind == int(EarnCashType::AchieveCash) ? cash : cash >= at(parameters, 1)};
    }
    case QuestType::DealDamage:
        return damageGain(call, battle, DealDamageType(kind));
    case QuestType::UsingSupporter:
        // For this family the quest's kind is itself the number of the supporter that has to be
        // used.
        return {used([kind](int supporter) { return supporter == kind; })};
    case QuestType::UsingSupporterInABattle:
        return {used([](int) { return true; }), true};
    case QuestType::Achievement: {
        int medals = 0;
        for (auto& weapon : battle.KillInfos)
            if (weapon->AchievementType) medals += weapon->AchievementType.get(int(medalOf(kind)));
        return {medals, isWithinBattle(kind)};
    }
    default:
        return {};
    }
}

static void countQuests(Call& call, const BattleResultRequestData& battle, int seconds) {
    for (auto book : {QuestBook::Main, QuestBook::Daily})
        for (auto& quest : book == QuestBook::Main ? call.player().MainQuests : call.player().DailyQuests) {
            auto facts = factsOf(call.config, book, quest);
            // The first parameter is the target, so a quest without parameters cannot be counted.
            // Finished and locked quests keep their progress.
            if (!facts || quest->Done || quest->Locked || !count(facts.attribute->Parameters)) continue;
            Gain gain = gainOf(call, battle, facts, seconds);
            int target = facts.attribute->Parameters[0];
            // With a target of 5, battles of 3 and then 4 kills leave the progress at 4 and not at
            // 7.
            if (gain.withinBattle) quest->Progress = 0;
            addTo(quest->Progress, gain.value);
            quest->Progress = std::min(quest->Progress, target);
            // The gain must be positive, so that a battle which adds nothing cannot finish a
            // quest, even one with a target of 0.
            quest->Done = gain.value > 0 && quest->Progress >= target;
        }
    call.countReached();
}

// ---- the report

// Equipped tickets are used up, but those that raise the rewards of the defence mode only when they are
// named.
static void useTickets(Call& call, const List<int>& spent) {
    int used = 0;
    for (auto& owned : call.player().Tickets) {
        auto ticket = find(call.config.Tickets, &Ticket::Id, owned->Id);
        // Tickets that are not equipped, are used up or are no longer in the configuration stay
        // untouched.
        if (owned->State != TicketState::Equipped || owned->Amount < 1 || !ticket) continue;
        bool isKept = ticket->IsRewardTicket() && ticket->IsDunecrestTicket();
        if (isKept && !(spent && spent.contains(owned->Id))) continue;
        --owned->Amount;
        ++used;
    }
    // Tickets are counted here because gainOf() gives nothing for this type of quest. It is one
    // count for all the tickets of the battle.
    call.count({{.type = QuestType::UsingTicket, .kind = 0, .value = used}});
}

static void payRespawns(Call& call, const BattleResultRequestData& battle) {
    constexpr int Most = 100;  // in one battle
    auto modes = environment(call);
    if (!modes) return;
    auto& info = call.info();
    // The numbers of respawns are not covered by isPlausible(), so they are limited here: a
    // negative one counts as 0 and a huge one as 100. The sums are kept in 64 bits because a price
    // times 100 may not fit an int.
    int64_t cash =
        int64_t(lastUpTo(modes->CashRespawn, info.Level, 0)) * std::clamp(battle.CashRepawn, 0, Most);
    int64_t gold = 0;
    // Each respawn for gold is priced by its place in the battle, so the prices are added one by
    // one instead of multiplied. A negative count runs the loop not at all.
    for (int i = 0; i < std::min(battle.GoldRepawn, Most); ++i)
        gold += respawnPrice(modes->DunecrestReSpawnConfig.get(), i);
    // The battle is over, so a balance that is too small is emptied instead of refused: 50 in cash
    // against a cost of 80 leaves 0.
    info.Cash = std::max<int64_t>(info.Cash - cash, 0);
    info.Gold = std::max<int64_t>(info.Gold - gold, 0);
}

static void payEnergy(Call& call, const ModeDunecrestConfig* mission) {
    auto& features = call.config.FeatureConfig;
    // Energy is taken only with a known mission, the feature switched on and an energy
    // configuration present.
    if (!mission || !features || !features->E_LPopupEnergy || !call.config.EnergyConfig) return;
    if (bonusOf(call.config, call.info().SubAmount, call.now).unlimitedEnergy) return;
    int& energy = call.energy()->Amount;
    energy = std::max(energy - mission->Energy, 0);
}

// More than this in one battle is no battle; and what is less can be summed up without an overflow.
constexpr int MostRecords = 100, MostOfAKind = 10'000;
// With 100 records of at most 10,000,000 each, a sum stays at 1,000,000,000 and fits an int, whose
// limit is 2,147,483,647. Raising either limit means working this out again. Negative amounts fail
// too, so a report cannot take anything away through them.
static bool isPlausible(int amount, int most = 10'000'000) { return amount >= 0 && amount <= most; }

static bool isPlausible(const Ref<KillInfo>& kills) {
    using K = KillInfo;
    if (!kills) return false;
    // Each plain counter is tested through its member pointer. A new counter that quests or the
    // profile add up belongs in this list.
    for (auto count :
         {&K::Shot, &K::ShotOnTarget, &K::HeadShot, &K::Kill, &K::KillTwo, &K::KillThree, &K::KillFive,
          &K::WallBuster, &K::Kingslayer, &K::Survival, &K::Longshot, &K::TotalDamage, &K::KillFriend})
        if (!isPlausible((*kills).*count)) return false;
    // A table may be missing, but one that is there is limited in both its entries and its counts.
    // At most 100 entries of 10,000 in 100 records make 100,000,000.
    for (auto table : {&K::KillLevelHeadshot, &K::KillLevelBodyshot, &K::KillLevelWallbuster,
                       &K::KillLevelWallBusterWithHeadshot, &K::KillBotType, &K::KillBotNotCarry,
                       &K::AchievementType, &K::UsingSuppoterType})
        if (auto& counts = (*kills).*table) {
            if (counts.size() > MostRecords) return false;
            for (auto& [kind, count] : counts)
                if (!isPlausible(count, MostOfAKind)) return false;
        }
    return true;
}

// This judges the amounts as reported, before addOwnShare() adds to them. The list of kills must
// not be null here; battleResult() sees to that first.
static bool isPlausible(const BattleResultRequestData& battle) {
    for (int amount : {battle.Cash, battle.Exp, battle.FarmCashEarnt, battle.RankPoint, battle.Score})
        if (!isPlausible(amount)) return false;
    return battle.KillInfos.size() <= MostRecords &&
           std::ranges::all_of(battle.KillInfos.span(), [](auto& kills) { return isPlausible(kills); });
}

// The game leaves two things to the server: the cash of a lesson, and the rank points for kills and time. A
// lesson pays for its first win only.
static void addOwnShare(Call& call, BattleResultRequestData& battle, int seconds) {
    auto modes = environment(call);
    if (battle.ModeType == ModeType::RankDunecrestSolo && modes && modes->DunecrestScaleFactor) {
        // This is the best time before the battle, as addToProfile() has not stored the new one
        // yet.
        float best = call.player().Profile->BestTimeEnd.get(battle.BetIndex);
        // The share is added to the report itself, so the balance, the rank and the reply all work
        // with the same number.
        battle.RankPoint +=
            rankPay(*modes->DunecrestScaleFactor, battle.BetIndex, battle.Score, seconds, best).sum();
    }
    if (battle.ModeType != ModeType::Tutorial || !battle.IsLastManStanding) return;
    auto pay = [&](RewardType kind) { return lessonPay(call.config, battle.CurrentProgress, kind); };
    // A first win adds the lesson's cash. A repeated one takes the lesson's experience out again,
    // unless that would go below 0: with a pay of 100, a reported 120 becomes 20, while 80 stays
    // 80.
    if (!wasWonBefore(call, battle))
        battle.Cash += pay(RewardType::Currency);
    else if (battle.Exp >= pay(RewardType::Exp))
        battle.Exp -= pay(RewardType::Exp);  // the game did not know of the first win
}

// What the battle brought and took, but for what follows from winning it.
static void settle(Call& call, const BattleResultRequestData& battle, const ModeDunecrestConfig* mission) {
    auto& info = call.info();
    // Respawns are paid from the balance before the earnings come in. With 50 in cash, a cost of
    // 80 and 100 earned, the player ends with 100; the other way round it would be 70.
    payRespawns(call, battle);
    addTo(info.Cash, battle.Cash + battle.FarmCashEarnt);
    addTo(info.Exp, battle.Exp);
    addTo(info.Rank->RankPoint, battle.RankPoint);
    // What was earned by farming comes out of the stock for this mode, which stops at 0.
    info.FarmCash->PVE = std::max(info.FarmCash->PVE - battle.FarmCashEarnt, 0);
    --info.FreeEndGameAdRemain;
    // The tutorial can have a mission too, so it needs its own exception to cost no energy.
    if (battle.ModeType != ModeType::Tutorial) payEnergy(call, mission);
    useTickets(call, battle.Tickets);
}

// The game takes over what this answer holds, whatever its code.
static Ref<BattleResultResponseData> withBalances(Call& call, Ref<BattleResultResponseData> reply) {
    // The balances are filled in at the time of answering. A stored reply that is sent again thus
    // shows the present state and not that of the first answer.
    reply->NewCash = call.info().Cash;
    reply->NewGold = call.info().Gold;
    reply->Energy = call.player().Energy->Amount;
    reply->LastTimeGetEnergy = call.player().Energy->LastTimeGetEnergy;
    reply->LevelNtf = bool(call.levelDue());
    return reply;
}

static Ref<BattleResultResponseData> battleResult(Call& call, BattleResultRequestData& battle) {
    auto& player = call.player();
    // The game reports again when no answer came; a battle counts once.
    if (player.LastResult && player.LastBattle == battle.StartTimeUTC)
        return withBalances(call, player.LastResult);
    // A report without kills is valid. The empty list lets the check and the loops below run
    // without testing for null.
    if (!battle.KillInfos) battle.KillInfos = List<Ref<KillInfo>>::empty();
    if (bool isOld = player.EarlierBattles.contains(battle.StartTimeUTC); isOld || !isPlausible(battle)) {
        // The code is set instead of thrown, so that the refused report still gets an answer with
        // the true balances.
        call.code = isOld ? ReturnCode::RecentGameWasRewarded : ReturnCode::AmountOutOfBounds;
        return withBalances(call, make<BattleResultResponseData>());
    }

    // Taken before settle(), because using tickets can already finish a quest.
    int questsDone = call.questsDone();
    auto mission = missionOf(call, battle);
    constexpr double Day = 24 * 3600;
    // The times come from the report: an end before the start counts as 0 seconds, and a battle of
    // more than a day as 86,400.
    int seconds = int(std::clamp((battle.EndTimeUTC - battle.StartTimeUTC).totalSeconds(), 0., Day));
    // The order matters from here on. The own share has to be in the report before settle() pays
    // it, and the profile needs its new time before the quests are counted.
    addOwnShare(call, battle, seconds);
    settle(call, battle, mission.get());
    if (battle.IsLastManStanding) advance(call, battle, mission.get());
    addToProfile(call, battle, mission.get(), seconds);
    countQuests(call, battle, seconds);

    auto reply = make<BattleResultResponseData>();
    reply->QuestNtf = call.questsDone() > questsDone;
    reply->EXP = battle.Exp;
    reply->CashFarm = battle.FarmCashEarnt;
    reply->RankPoint = battle.RankPoint;
    // The battle that was last until now joins the earlier ones, where a late repeat is refused.
    // Without a stored result there was no battle to move.
    if (player.LastResult) remember(player.EarlierBattles, player.LastBattle);
    player.LastBattle = battle.StartTimeUTC;
    player.LastResult = reply;
    // These two amounts are the measure for doubling. They hold what was earned, lesson pay
    // included, without the cost of respawns.
    player.LastCash = battle.Cash + battle.FarmCashEarnt;
    player.LastExp = battle.Exp;
    // The new battle can be doubled afresh, and the one before it no longer.
    player.DoubledByAdvert = player.DoubledByGold = false;
    return withBalances(call, reply);
}

// ---- doubling. Each battle can be doubled once for an advert and once for gold.

static Ref<AdRewardEndGameResponseData> doubled(Call& call, int cash, int exp) {
    // Called with zeros it changes nothing and simply reports the totals, which is how a refused
    // request is answered.
    auto& info = call.info();
    addTo(info.Cash, cash);
    addTo(info.Exp, exp);
    auto reply = make<AdRewardEndGameResponseData>();
    reply->Cash = info.Cash;
    reply->Gold = info.Gold;
    reply->MoreCash = cash;
    reply->LevelNtf = bool(call.levelDue());
    return reply;
}

static void requireDoubling(Call& call, const AdRewardEndGameRequestData& request) {
    auto& player = call.player();
    float scale = need(call.config.BattleConfig).PVEAdScaleReward;
    require(!player.DoubledByAdvert, ReturnCode::RecentGameWasRewarded);
    require(request.Cash >= 0 && request.Cash <= player.LastCash, ReturnCode::RecentGameNotFound);
    // The dropped cash arrives with the factor already applied, so its limit is scaled as well.
    // With 101 earned and a factor of 1.5 the limit is 151.5, rounded up to 152.
    require(request.CashDrop >= 0 && float(request.CashDrop) <= std::ceil(float(player.LastCash) * scale),
            ReturnCode::RecentGameNotFound);
    // The advert comes last, so a request with wrong amounts is refused before it is looked at.
    call.watched(request.AdUnitID);
}

// The game takes over the totals of this answer even when it is refused.
static Ref<AdRewardEndGameResponseData> doubleForAdvert(Call& call, AdRewardEndGameRequestData& request) {
    // Only the checks stand inside the try block. Each refusal there becomes a code and unchanged
    // totals.
    try {
        requireDoubling(call, request);
    } catch (const Refusal& refusal) {
        call.code = refusal.code;
        return doubled(call, 0, 0);
    }
    // Set after the checks have passed, so a refused request does not use up the battle's one
    // doubling by advert.
    call.player().DoubledByAdvert = true;
    // The game has worked out the extra for what was picked up, but not for the rest.
    float extra = need(call.config.BattleConfig).PVEAdScaleReward - 1;
    // For the rest the player already has the single amount, so one less than the factor is paid,
    // rounded up. With a factor of 1.5 and 101 in cash this adds 51. Experience is not doubled for
    // an advert.
    return doubled(call, request.CashDrop + int(std::ceil(extra * float(request.Cash))), 0);
}

static Ref<AdRewardEndGameResponseData> doubleForGold(Call& call, AdRewardEndGameRequestData& request) {
    auto& player = call.player();
    auto& rules = need(call.config.BattleConfig);
    require(!player.DoubledByGold, ReturnCode::RecentGameWasRewarded);
    // Without a stored result no battle was played, and this is found out before the gold is
    // taken.
    require(bool(player.LastResult), ReturnCode::RecentGameNotFound);
    call.pay(false, rules.GoldDoubleReward);
    player.DoubledByGold = true;
    // The battle has paid once already, hence one less than the factor; the fraction is cut off. A
    // factor of 3 adds the amount twice, and 2.5 adds it once.
    int times = int(rules.PVEGoldScaleReward - 1);
    // The cash comes from the stored battle and not from the request. The experience is the
    // request's, held between 0 and what the battle brought.
    return doubled(call, player.LastCash * times, std::clamp(request.Exp, 0, player.LastExp) * times);
}

void addBattleRules(Rules& rules) {
    rules.add(api::BattleResult, battleResult);
    rules.add(api::AdsDoubleReward, doubleForAdvert);
    rules.add(api::GoldDoubleReward, doubleForGold);
    rules.accept(
        {api::BoosterDoubleReward, api::Respawn, api::ReportPlayOfflineMode, api::StartBattleAnalytics});
}

}
