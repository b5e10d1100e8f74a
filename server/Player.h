#pragma once
#include "config/model/Account.h"
#include "config/model/Chests.h"
#include "config/model/Mail.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "game.h"

namespace game {
struct GameConfig;
}

namespace server {
using namespace game;

// All that the server keeps of one player. It is stored under the names of its members, so that an older
// server's accounts still open: what they lack gets its start value.
struct Player : Record {
    RECORD(Player);
    MEMBER(0, Account, Ref<GetAccountResponseData>);
    MEMBER(0, Profile, Ref<GetProfileResponseData>);
    MEMBER(0, Energy, Ref<GetEnergyResponseData>);
    MEMBER(0, Tickets, List<Ref<TicketInfo>>);
    MEMBER(0, News, List<Ref<MailNews>>);
    MEMBER(0, Rewards, List<Ref<MailReward>>);
    MEMBER(0, Purchases, List<Ref<MailRewardIAP>>);
    MEMBER(0, MainQuests, List<Ref<QuestPlayer>>);
    MEMBER(0, ClaimedMainQuests, Map<int32_t, int32_t>);  // how often, by quest
    MEMBER(0, DailyQuests, List<Ref<QuestPlayer>>);
    MEMBER(0, ExchangedQuests, List<int32_t>);  // today
    MEMBER(0, Gift, Ref<GetDailyGiftResponseData>);
    MEMBER(0, Chests, List<Ref<ChestItemResponse>>);
    MEMBER(0, Defence, Ref<GetDunecrestProcessResponseData>);
    MEMBER(0, LastBattle, DateTime);  // start of the battle reported last, its answer and what it earned
    MEMBER(0, EarlierBattles, List<DateTime>);  // the starts of those reported before it, the latest last
    MEMBER(0, LastResult, Ref<BattleResultResponseData>);
    MEMBER(0, LastCash, int32_t);
    MEMBER(0, LastExp, int32_t);
    MEMBER(0, DoubledByAdvert, bool);
    MEMBER(0, DoubledByGold, bool);
    MEMBER(0, LastAdverts, Map<Text, DateTime>);     // last reward by advert unit
    MEMBER(0, InviteCycles, List<int32_t>);          // claimed
    MEMBER(0, Transactions, List<Text>);             // store purchases already delivered
    MEMBER(0, UsedGoldOffers, Map<Text, DateTime>);  // their start, by group
    MEMBER(0, FirstPayment, DateTime);
    MEMBER(0, BeginnerUntil, DateTime);  // when he rose above LastLevelOfBeginners
    MEMBER(0, HasStarterPack, bool);
    MEMBER(0, Day, DateTime);                // that began last
    MEMBER(0, EarlierDays, List<DateTime>);  // that began before it, the latest last

    AccountInfo& info() const { return *Account->AccountInfo; }
};

// Who has not chosen a name yet is called so.
Text recruitName(const Text& id);
// A new account, with what the configuration gives it.
Ref<Player> newPlayer(const GameConfig& config, Text id, Text device, DateTime now);
// Hands out the main quests of the player's level that are not there yet.
void dealMainQuests(Player& player, const GameConfig& config);
// Keeps a time among those that came before, and forgets the oldest of many.
void remember(List<DateTime>& earlier, DateTime time);
// Fills in what is missing, and begins a new day where one has come. The clock may have been put back: times
// that lie ahead of it count as now, and no day begins twice.
void refresh(Player& player, const GameConfig& config, DateTime now);

}
