#pragma once
#include "core/Members.h"
#include "game.h"

// Requests and answers about mail, quests, events, daily gifts, chests and the slot machine.
// QuantityReward holds the granted quantity of each item of a configured reward list, in its order.
namespace game {

struct ChestItemResponse;
struct EventDetail;
struct MLeaderboardAttribute;
struct MailNews;
struct MailReward;
struct MailRewardIAP;
struct QuestPlayer;
struct RewardItem;

// Asks for the free crate or the free gold.
struct AdRewardFreeCrateRequestData : Record {
    RECORD(AdRewardFreeCrateRequestData);
    MEMBER(0, AdUnitID, Text);  // advert unit that was watched
};

// Claims a reward mail or a purchase mail.
struct ClaimMailRewardRequestData : Record {
    RECORD(ClaimMailRewardRequestData);
    MEMBER(0, MailObjectID, Text);
};

// A mail of any kind was opened.
struct ReadMailNewsRequestData : Record {
    RECORD(ReadMailNewsRequestData);
    MEMBER(0, MailObjectID, Text);
};

// Main or daily quests.
struct GetQuestRequestData : Record {
    RECORD(GetQuestRequestData);
    MEMBER(0, AccountLevel, int32_t);
};

// Also names a day of the daily gift.
struct ClaimQuestRequestData : Record {
    RECORD(ClaimQuestRequestData);
    MEMBER(0, ID, int32_t);
    MEMBER(0, InfoID, int32_t);       // quest info
    MEMBER(0, AttributeID, int32_t);  // quest attribute
};

// Claims the reward of the big quest.
struct ClaimRewardsBigQuestRequestData : Record {
    RECORD(ClaimRewardsBigQuestRequestData);
    MEMBER(0, WeaponIds, List<int32_t>);  // every weapon owned
};

// Opens a locked daily quest.
struct UnlockDailyQuestRequestData : Record {
    RECORD(UnlockDailyQuestRequestData);
    MEMBER(0, ID, int32_t);
    MEMBER(0, InfoID, int32_t);
    MEMBER(0, AttributeID, int32_t);
};

// Replaces a daily quest by another.
struct ChangeDailyQuestRequestData : Record {
    RECORD(ChangeDailyQuestRequestData);
    MEMBER(0, ID, int32_t);
    MEMBER(0, InfoID, int32_t);
    MEMBER(0, AttributeID, int32_t);
    MEMBER(0, AdUnitID, Text);  // advert unit that pays for the change
};

// Claims an invite or a solo cycle.
struct ClaimInviteCycleRequestData : Record {
    RECORD(ClaimInviteCycleRequestData);
    MEMBER(0, ID, int32_t);
};

struct OpenChestRequestData : Record {
    RECORD(OpenChestRequestData);
    MEMBER(0, Id, int32_t);
    MEMBER(0, Level, int32_t);  // always 0
};

// Spins the slot machine.
struct SpinRequestData : Record {
    RECORD(SpinRequestData);
    MEMBER(0, BetIndex, int32_t);  // which bet of the slot configuration
    MEMBER(0, Admob, bool);        // paid by an advert
};

// Asks for the jackpot and its winners.
struct SpinLeaderBoardRequestData : Record {
    RECORD(SpinLeaderBoardRequestData);
    MEMBER(0, Get, bool);  // true while no jackpot board is known
};

// Exchanges gold for cash.
struct UpdateCashRequestData : Record {
    RECORD(UpdateCashRequestData);
    MEMBER(0, cashID, int32_t);  // id of the exchange offer
};

// Quantities of the granted reward list, in its order.
struct ClaimRewardsResponseData : Record {
    RECORD(ClaimRewardsResponseData);
    MEMBER(0, QuantityReward, List<int32_t>);
};

// Content of a free crate.
struct AdRewardFreeCrateResponseData : Record {
    RECORD(AdRewardFreeCrateResponseData);
    MEMBER(0, QuantityReward, List<int32_t>);
    MEMBER(0, Index, int32_t);  // which free-crate reward list
};

// The player's news.
struct GetMailNewsResponseData : Record {
    MESSAGE(GetMailNewsResponseData);
    MEMBER(1, Mails, List<Ref<MailNews>>);
};

// The player's reward mail.
struct GetMailRewardResponseData : Record {
    MESSAGE(GetMailRewardResponseData);
    MEMBER(1, Mails, List<Ref<MailReward>>);
};

// The player's purchase mail.
struct GetMailPurchaseResponseData : Record {
    MESSAGE(GetMailPurchaseResponseData);
    MEMBER(1, Mails, List<Ref<MailRewardIAP>>);
};

// The player's main or daily quests.
struct GetQuestsResponseData : Record {
    MESSAGE(GetQuestsResponseData);
    MEMBER(1, Quests, List<Ref<QuestPlayer>>);
};

// Reward of a quest.
struct ClaimQuestResponseData : Record {
    RECORD(ClaimQuestResponseData);
    MEMBER(0, QuantityReward, List<int32_t>);
    MEMBER(0, Rewards, List<Ref<RewardItem>>);  // whole items; big quest only
};

// The quest that replaces the old one.
struct ChangeDailyQuestResponseData : Record {
    RECORD(ChangeDailyQuestResponseData);
    MEMBER(0, ID, int32_t);
    MEMBER(0, InfoID, int32_t);
    MEMBER(0, AttributeID, int32_t);
};

// Running events by kind.
struct GetEventsResponseData : Record {
    MESSAGE(GetEventsResponseData);
    MEMBER(1, DailyEvent, List<Ref<EventDetail>>);
    MEMBER(2, GoldEvent, List<Ref<EventDetail>>);
    MEMBER(3, WeaponEvent, List<Ref<EventDetail>>);
    MEMBER(4, SpecialEvent, List<Ref<EventDetail>>);
    MEMBER(5, TryWeaponEvent, List<Ref<EventDetail>>);
};

// One running event.
struct EventDetail : Record {
    MESSAGE(EventDetail);
    MEMBER(1, ID, int32_t);     // event group
    MEMBER(2, SubID, int32_t);  // event within the group
    MEMBER(3, TimeStart, DateTime);
};

// Reward of an invite or solo cycle.
struct ClaimInviteCycleResponseData : Record {
    RECORD(ClaimInviteCycleResponseData);
    MEMBER(0, QuantityReward, List<int32_t>);
};

// The daily gifts of this week.
struct GetDailyGiftResponseData : Record {
    RECORD(GetDailyGiftResponseData);
    MEMBER(0, Current, int32_t);               // today's place in the row of seven, from 0
    MEMBER(0, Max, int32_t);                   // quest info id of each day's cell
    MEMBER(0, Claim, bool);                    // today's gift is claimed
    MEMBER(0, QuantityReward, List<int32_t>);  // present: the call itself granted a reward list
    MEMBER(0, Index, int32_t);                 // which list of NotificationConfig.Rewards
    MEMBER(0, Reset, int32_t);                 // progress of each day's cell
};

// Today's gift.
struct ClaimDailyGiftResponseData : Record {
    RECORD(ClaimDailyGiftResponseData);
    MEMBER(0, QuantityReward, List<int32_t>);
};

// The player's chests.
struct GetChestResponseData : Record {
    RECORD(GetChestResponseData);
    MEMBER(0, Chests, List<Ref<ChestItemResponse>>);
};

// Chests of one kind that the player holds.
struct ChestItemResponse : Record {
    RECORD(ChestItemResponse);
    MEMBER(0, Id, int32_t);
    MEMBER(0, Amount, int32_t);
    MEMBER(0, DateTime, core::DateTime);  // start of the waiting time
};

// Content of the opened chest.
struct OpenChestResponseData : Record {
    RECORD(OpenChestResponseData);
    MEMBER(0, QuantityReward, List<int32_t>);
    MEMBER(0, Index, int32_t);  // which reward list of the chest
    MEMBER(0, Id, int32_t);
};

// Outcome of a spin.
struct SpinResponseData : Record {
    RECORD(SpinResponseData);
    MEMBER(0, Result, int32_t);  // index of the outcome; 8 wins the avatar
    MEMBER(0, Gold, int32_t);    // won
    MEMBER(0, WinRates, Array<float>);
};

// Jackpot and its latest winners.
struct SpinLeadearboardResponseData : Record {
    RECORD(SpinLeadearboardResponseData);
    MEMBER(0, Jackpot, float);
    MEMBER(0, Leaderboards, List<Ref<MLeaderboardAttribute>>);
};

// One jackpot win.
struct MLeaderboardAttribute : Record {
    RECORD(MLeaderboardAttribute);
    MEMBER(0, Id, int32_t);  // amount won
    MEMBER(0, Name, Text);   // winner's nickname
    MEMBER(0, DateTime, core::DateTime);
};

// Cash bought with gold.
struct ShopCashResponseData : Record {
    RECORD(ShopCashResponseData);
    MEMBER(0, CashReward, int32_t);  // cash granted by the exchange
};

}
