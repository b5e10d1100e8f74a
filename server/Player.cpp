/*
 * Makes the record of a new player and brings an existing one up to the present. Both paths meet
 * in refresh: it fills what is missing, pulls back waits that start in the future, and begins a
 * new day if the date calls for one. newPlayer first copies the starting gear and money out of the
 * configuration and adds the welcome letters, then ends with refresh. The filling has to come
 * first, because the later steps follow references without checking them.
 */
#include "server/Player.h"
#include "config/model/Adverts.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Pickups.h"
#include "config/model/Store.h"
#include "config/rules/Rewards.h"
#include "config/rules/Tutorial.h"
#include "core/Erased.h"
#include "core/RecordTables.h"

namespace server {

RECORDS(playerRecords, Player);

// The three overloads touch only what is null, so a record that already holds something keeps it
// and filling twice does no harm.
template <class T> static void fill(Ref<T>& record) {
    if (!record) record = make<T>();
}
template <class T> static void fill(List<T>& list) {
    if (!list) list = List<T>::empty();
}
template <class K, class V> static void fill(Map<K, V>& map) {
    if (!map) map = Map<K, V>::empty();
}
template <class... T> static void fillAll(T&... parts) { (fill(parts), ...); }

// Works from the outside in: Account must exist before its AccountInfo can be filled, and that
// before its own parts.
static void complete(Player& p) {
    fillAll(p.Account, p.Profile, p.Energy, p.Tickets, p.News, p.Rewards, p.Purchases, p.MainQuests,
            p.ClaimedMainQuests, p.DailyQuests, p.ExchangedQuests, p.Gift, p.Chests, p.Defence, p.LastAdverts,
            p.UsedGoldOffers, p.InviteCycles, p.Transactions, p.EarlierBattles, p.EarlierDays);
    auto& a = *p.Account;
    fillAll(a.AccountInfo, a.WeaponInfos, a.ArmorInfos, a.BoosterInfos, a.TurretInfos, a.SupporterInfos);
    auto& i = *a.AccountInfo;
    fillAll(i.Rank, i.AmmoAmount, i.UpdateNameRegion, i.SubAmount, i.Progress, i.AvatarAndBorder,
            i.WeaponDCScores, i.BossDCScores, i.FarmCash, i.FarmHealthKit, i.FarmFinder, i.FarmBandage,
            i.FarmRocket, i.FarmGrenade);
    fillAll(p.Profile->WeaponProfiles, p.Profile->BestTimeEnd);
    fillAll(p.Defence->Process, p.Defence->Star, p.Defence->StarPos);
}

// Deep copies, so that what a player does to his gear never reaches the configuration that every
// new player starts from. A null list becomes an empty one, and null entries are dropped.
template <class T> static List<Ref<T>> copyOf(const List<Ref<T>>& records) {
    auto copies = List<Ref<T>>::empty();
    if (records)
        for (auto& record : records)
            if (record) copies.add(deepCopy(record));
    return copies;
}

// ---- the letters that wait for a recruit. Their words are terms of the game's texts.

template <class Mail> static Ref<Mail> letter(const char* term, DateTime sent) {
    auto mail = make<Mail>();
    mail->MailObjectID = mail->Title = term;
    mail->Message = std::string(term) + "_text";
    mail->TimeReceiveUTC = sent;
    return mail;
}

// All that they hold shows in the top bar or in the backpack, and is of use in the next battle.
static void greet(Player& player, DateTime now) {
    constexpr int RocketDelivery = 1, DoubleWalls = 5, SpareMechanic = 7;   // tickets
    // Moves the local clock on by a second per letter: the three go out at now+1, now+2 and now+3.
    // The supplies below then share now+3, and the parcel gets now+2.
    for (const char* term : {"mail_ranks", "mail_orders", "mail_welcome"})  // the newest is read first
        player.News.add(letter<MailNews>(term, now = now.addSeconds(1)));

    auto supplies = letter<MailReward>("mail_supplies", now);
    supplies->Reward = {make<RewardItem>(RewardType::Currency, int(CurrencyId::Cash), 1500, 1500),
                        make<RewardItem>(RewardType::Currency, int(CurrencyId::Gold), 20, 20),
                        make<RewardItem>(RewardType::Ticket, SpareMechanic, 2, 2)};
    auto parcel = letter<MailReward>("mail_parcel", now.addSeconds(-1));
    parcel->Reward = {make<RewardItem>(RewardType::Ticket, RocketDelivery, 1, 1),
                      make<RewardItem>(RewardType::Ticket, DoubleWalls, 1, 1)};
    player.Rewards = {supplies, parcel};
}

Text recruitName(const Text& id) { return "Recruit-" + id.str().substr(0, 6); }

Ref<Player> newPlayer(const GameConfig& config, Text id, Text device, DateTime now) {
    auto player = make<Player>();
    complete(*player);
    auto& info = player->info();
    info.AccountID = id;
    info.DeviceID = device;
    info.NickName = info.Region = "";
    info.Level = 1;
    info.BorderId = 32;                    // the plain one
    info.UpdateNameRegion = {1, 1, 1, 1};  // one free change each
    info.FreeEndGameAdRemain = info.FreeEndRoundAdRemain = 3;
    player->Profile->LastActivity = now;
    if (config.EnergyConfig) player->Energy->Amount = config.EnergyConfig->Max;
    player->Energy->LastTimeGetEnergy = now;
    const bool isTaught = usesTutorial(config);
    // Without a configuration for the tutorial a taught player starts from the ordinary one, still
    // at step 0. With neither, he keeps level 1 and the empty lists from complete.
    if (auto& start = isTaught && config.UseTutorialPlayerDefaultConfig
                          ? config.UseTutorialPlayerDefaultConfig
                          : config.PlayerDefaultConfig) {
        auto& account = *player->Account;
        account.WeaponInfos = copyOf(start->WeaponInfos);
        account.ArmorInfos = copyOf(start->ArmorInfos);
        account.BoosterInfos = copyOf(start->BoosterInfos);
        account.TurretInfos = copyOf(start->TurretInfos);
        account.SupporterInfos = copyOf(start->SupporterInfos);
        info.Level = std::max(start->Level, 1);
        info.TutStep = isTaught ? 0 : start->TutStep;
        // The tutorial asks for no name, and the nameless are on no list. The first change is free.
        if (isTaught) info.NickName = recruitName(id);
        // Amounts are set, not added, so the last entry for a currency counts; whatever is not
        // gold goes to cash.
        if (start->Currencies)
            for (auto& money : start->Currencies)
                (money->CurrencyId == CurrencyId::Gold ? info.Gold : info.Cash) = money->Quantity;
    }
    greet(*player, now);
    // Comes after the level is set, since the day's farming limits depend on it.
    refresh(*player, config, now);
    return player;
}

// How many pickups of each kind the day allows, by account level.
static void allowFarming(AccountInfo& info, const GameConfig& config) {
    if (!config.FarmerConfig) return;
    auto allow = [&](const List<Ref<FarmPerGameConfig>>& tiers, int FarmRemain::* side) {
        // The last tier that fits wins, so the list has to rise by level: with tiers for 1, 10 and
        // 20, level 15 gets that of 10. If none fits, the counts stay as they are.
        Ref<FarmPerGameConfig> tier;
        if (tiers)
            for (auto& t : tiers)
                if (t && t->PlayerLevel <= info.Level) tier = t;
        if (!tier) return;
        auto set = [side](const Ref<FarmRemain>& remain, const Ref<FarmConfig>& limits) {
            if (limits) (*remain).*side = limits->LimitPerDay;
        };
        set(info.FarmCash, tier->FarmCash);
        set(info.FarmHealthKit, tier->FarmHealthKit);
        set(info.FarmFinder, tier->FarmFinder);
        set(info.FarmBandage, tier->FarmBandage);
        set(info.FarmRocket, tier->FarmRocket);
        set(info.FarmGrenade, tier->FarmGrenade);
    };
    // Both lists go through the same steps and differ only in which side of each count they write.
    allow(config.FarmerConfig->FarmPerGameConfig, &FarmRemain::PVP);
    allow(config.FarmerConfig->FarmPerGameConfigDunecrest, &FarmRemain::PVE);
}

// Runs once for each day played, not for days missed. The allowances are set anew rather than
// added to, so unused ones don't pile up; where the configuration lacks a part, its old count
// stays.
static void beginDay(Player& player, const GameConfig& config) {
    auto& info = player.info();
    ++info.TotalDayPlay;
    allowFarming(info, config);
    if (config.EnergyConfig) player.Energy->AdRemain = config.EnergyConfig->AdMax;
    if (config.SlotConfig) info.FreeAdSpinRemain = config.SlotConfig->SpinAdmob;
    if (config.AdMobConfig && config.AdMobConfig->RewardNewMap)
        info.NewMapAdRemain = config.AdMobConfig->RewardNewMap->Amount;
    if (config.AdMobConfig && config.AdMobConfig->RewardFreeCrate)
        info.FreeAdCrateRemain = config.AdMobConfig->RewardFreeCrate->Amount;

    info.NumberOfTimesChangedQuest = 0;
    info.GetBigQuest = false;
    if (info.BigQuestCycleIndex >= count(config.BigQuestRewards)) info.BigQuestCycleIndex = 0;
    player.DailyQuests.clear();  // the next request for them draws new ones
    player.ExchangedQuests.clear();

    // A gift that was not taken waits; after a week the second choice of gifts follows.
    auto& gift = *player.Gift;
    if (info.TotalDayPlay == 1) gift.Max = -1;
    // Current moves only after a claim. After the seventh, claimed at Current 6, the next day
    // raises it to 7, which starts again from 0 and sets Max and Reset. Claim has to be read here
    // before it is cleared below.
    if (gift.Claim && ++gift.Current > 6) {
        gift.Current = 0;
        gift.Max = 6;
        gift.Reset = 1;
    }
    gift.Claim = false;
}

// Free gold comes back some hours after the last.
static void allowFreeGold(AccountInfo& info, const GameConfig& config, DateTime now) {
    auto gold = config.AdMobConfig ? config.AdMobConfig->RewardFreeGold : nullptr;
    // The full interval must have passed: with 4 hours and the last gold at 08:00, 12:00 sharp is
    // still too early.
    if (gold && now > info.LastTimeGetAdFreeGold.addHours(gold->IntervalReceiveHour))
        info.FreeAdGoldRemain = gold->Amount;
}

// Each is the start of a wait.
static void endWaitsForLater(Player& player, DateTime now) {
    // A start that lies ahead, as after the clock was set back, would stretch the wait: 15:00
    // becomes 12:00 if it is 12:00 now. Past starts stay untouched.
    auto check = [now](DateTime& start) { start = std::min(start, now); };
    auto& account = *player.Account;
    check(player.Energy->LastTimeGetEnergy);
    check(player.info().LastTimeGetAdFreeCrate);
    check(player.info().LastTimeGetAdFreeGold);
    for (auto& chest : player.Chests) check(chest->DateTime);
    for (auto& [unit, watched] : player.LastAdverts) check(watched);
    for (auto& armor : account.ArmorInfos) check(armor->UpgradeTime);
    for (auto& turret : account.TurretInfos) check(turret->UpgradeTime);
    for (auto& weapon : account.WeaponInfos)
        for (auto& start : orEmpty(weapon->UpgradeTime)) check(start);
}

// Drops the oldest from the front once there are 41; one removal is enough because each call adds
// one.
void remember(List<DateTime>& earlier, DateTime time) {
    constexpr int Most = 40;
    earlier.add(time);
    if (earlier.size() > Most) earlier.removeAt(0);
}

void refresh(Player& player, const GameConfig& config, DateTime now) {
    complete(player);
    endWaitsForLater(player, now);
    // Follows the clamping above, or a last time in the future would hold the gold back for longer
    // than its interval.
    allowFreeGold(player.info(), config, now);
    DateTime today = now.startOfDay();
    // A day that was already played does not begin again when the clock goes back: with Day on
    // Tuesday and Monday among the earlier days, a return to Monday changes nothing, and Day stays
    // Tuesday.
    if (player.Day != today && !player.EarlierDays.contains(today)) {
        // Must happen before Day is overwritten; zero ticks mean that there is no earlier day to
        // keep.
        if (player.Day.ticks()) remember(player.EarlierDays, player.Day);
        player.Day = today;
        beginDay(player, config);
    }
    for (auto& ticket : player.Tickets) ticket->IsNew = false;  // each device marks its own
}

}
