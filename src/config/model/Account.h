#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct Currency;
struct FarmRemain;
struct Rank;
struct SubscriptionStatus;

// The account as the server keeps it.
struct AccountInfo : Record {
    MESSAGE(AccountInfo);
    MEMBER(1, AccountID, Text);   // id at the game server
    MEMBER(2, FacebookID, Text);  // linked social-network id
    MEMBER(3, FirebaseID, Text);  // id at the analytics service
    MEMBER(4, NickName, Text);
    MEMBER(5, DeviceID, Text);  // device that owns the account
    MEMBER(6, Region, Text);    // region code
    MEMBER(7, Cash, int64_t);   // soft currency; gold buys it
    MEMBER(8, Gold, int64_t);   // premium currency, sold for real money
    MEMBER(9, AvatarUrl, Text);
    MEMBER(10, Level, int32_t);
    MEMBER(11, Exp, int32_t);
    MEMBER(12, Rank, Ref<game::Rank>);  // rating and leaderboard places
    MEMBER(13, LastTimeGetAdFreeCrate, DateTime);
    MEMBER(14, LastTimeGetAdFreeGold, DateTime);     // the allowance refills some hours after it
    MEMBER(15, FreeAdCrateRemain, int32_t);          // advert-paid free crates left
    MEMBER(16, FreeAdGoldRemain, int32_t);           // advert-paid free gold rewards left
    MEMBER(17, NumberOfTimesChangedQuest, int32_t);  // daily quests already replaced
    MEMBER(18, BigQuestCycleIndex, int32_t);         // current step of the big quest
    MEMBER(19, GetBigQuest, bool);                   // the current big quest's reward is claimed
    MEMBER(20, GoogleID, Text);
    MEMBER(21, GameCenterID, Text);
    MEMBER(22, FarmCash, Ref<FarmRemain>);       // how many more such pickups may be collected
    MEMBER(23, FarmHealthKit, Ref<FarmRemain>);  // how many more such pickups may be collected
    MEMBER(24, FarmFinder, Ref<FarmRemain>);     // how many more such pickups may be collected
    MEMBER(25, FarmBandage, Ref<FarmRemain>);    // how many more such pickups may be collected
    MEMBER(26, FarmRocket, Ref<FarmRemain>);     // how many more such pickups may be collected
    MEMBER(27, FarmGrenade, Ref<FarmRemain>);    // how many more such pickups may be collected
    MEMBER(28, FreeEndGameAdRemain, int32_t);    // adverts that the game-over screens may still offer
    MEMBER(29, AmmoAmount,
           Map<int32_t, int32_t>);          // ammunition owned outside any weapon, by ammunition item id
    MEMBER(30, FreeAdSpinRemain, int32_t);  // advert-paid slot-machine spins left
    MEMBER(31, TotalDayPlay, int32_t);      // number of days played
    MEMBER(32, TutStep, int32_t);           // tutorial step reached
    MEMBER(33, UpdateNameRegion, List<int32_t>);  // free changes left: nickname, region, avatar
    MEMBER(34, PveScore, int32_t);
    MEMBER(35, SubAmount,
           Map<Text, List<Ref<SubscriptionStatus>>>);  // subscription periods by store product id
    MEMBER(36, DunecrestScore, int32_t);               // defence-mode stage reached
    MEMBER(37, Progress, Map<int32_t, int32_t>);       // furthest step reached in each defence-mode stage
    MEMBER(38, NewMapAdRemain, int32_t);               // adverts left that open a trial map
    MEMBER(39, FreeEndRoundAdRemain, int32_t);         // adverts left at the end of a defence round
    MEMBER(40, DunecrestStart, int32_t);         // opens the defence maps that require at most this value
    MEMBER(41, AvatartId, int32_t);              // chosen avatar
    MEMBER(42, BorderId, int32_t);               // chosen avatar border
    MEMBER(43, AvatarAndBorder, List<int32_t>);  // avatars and borders owned
    MEMBER(44, WeaponDCScores, List<int32_t>);   // stages whose weapon-trial reward was taken
    MEMBER(45, BossDCScores, List<int32_t>);     // stages whose boss reward was taken
};

// Rating and leaderboard places of a player.
struct Rank : Record {
    MESSAGE(Rank);
    MEMBER(1, RankWorld, int32_t);    // place in that leaderboard
    MEMBER(2, RankCountry, int32_t);  // place in that leaderboard
    MEMBER(3, RankFriend, int32_t);   // place in that leaderboard
    MEMBER(4, RankPoint, int32_t);    // rating points
};

// One paid period of a subscription.
struct SubscriptionStatus : Record {
    MESSAGE(SubscriptionStatus);
    MEMBER(1, Time, int64_t);        // milliseconds since 1970
    MEMBER(2, Get, bool);            // the period's reward is claimed
    MEMBER(0, TransactionID, Text);  // store transaction; JSON only
};

// A weapon that the player owns.
struct WeaponInfo : Record {
    MESSAGE(WeaponInfo);
    MEMBER(1, WeaponID, int32_t);
    MEMBER(2, WeaponState, game::WeaponState);
    MEMBER(3, AccessoryLevel, List<int32_t>);      // level per feature; index is AccessoryType minus 1
    MEMBER(4, UpgradeTime, List<DateTime>);        // per feature, when its running upgrade started
    MEMBER(5, AmmoAmount, Map<int32_t, int32_t>);  // rounds loaded, by ammunition id
    MEMBER(6, ScopeLevel, int32_t);                // scope level in use
    MEMBER(7, Ads, List<int32_t>);                 // per feature, advert counter; above 0 counts as waiting
    MEMBER(8, UpgradeRate, List<float>);           // per feature, bonus to the upgrade's success chance
};

// An armour item that the player owns.
struct ArmorInfo : Record {
    MESSAGE(ArmorInfo);
    MEMBER(1, ArmorID, int32_t);
    MEMBER(2, Level, int32_t);
    MEMBER(3, ArmorState, game::ArmorState);
    MEMBER(4, UpgradeTime, DateTime);  // when the running upgrade started
    MEMBER(5, Ad, int32_t);            // advert counter of the running upgrade
    MEMBER(6, Rate, float);            // bonus to the upgrade's success chance
};

// A turret that the player owns.
struct TurretInfo : Record {
    MESSAGE(TurretInfo);
    MEMBER(1, TurretID, int32_t);
    MEMBER(2, Level, int32_t);
    MEMBER(3, TurretState, game::TurretState);
    MEMBER(4, UpgradeTime, DateTime);  // when the running upgrade started
    MEMBER(5, Ad, int32_t);            // advert counter of the running upgrade
    MEMBER(6, Rate, float);            // bonus to the upgrade's success chance
};

// A supporter and its level.
struct SupporterInfo : Record {
    MESSAGE(SupporterInfo);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Level, int32_t);
    MEMBER(3, Rate, float);  // bonus to the upgrade's success chance
};

// Boosters of one type that the player owns.
struct BoosterInfo : Record {
    MESSAGE(BoosterInfo);
    MEMBER(1, BoosterType, game::BoosterType);
    MEMBER(2, Amount, int32_t);
    MEMBER(3, BoosterState, game::BoosterState);
};

// Tickets of one kind that the player owns.
struct TicketInfo : Record {
    MESSAGE(TicketInfo);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Amount, int32_t);
    MEMBER(3, State, TicketState);
    MEMBER(0, IsNew, bool);  // still shows its new-item mark; JSON only
};

// One account of the device, for account selection.
struct UserInfo : Record {
    MESSAGE(UserInfo);
    MEMBER(1, Name, Text);
    MEMBER(2, Level, int32_t);
    MEMBER(3, AccountID, Text);
    MEMBER(4, FacebookID, Text);
    MEMBER(5, GoogleID, Text);
    MEMBER(6, GameCenterID, Text);
    MEMBER(7, Region, Text);
    MEMBER(8, AvatarId, int32_t);
    MEMBER(9, BorderId, int32_t);
};

// Career statistics of one weapon.
struct WeaponProfile : Record {
    MESSAGE(WeaponProfile);
    MEMBER(1, WeaponID, int32_t);
    MEMBER(2, Battle, int32_t);    // battles fought with it
    MEMBER(3, Shot, int32_t);      // shots fired
    MEMBER(4, OnTarget, int32_t);  // shots that hit
    MEMBER(5, HeadShot, int32_t);
    MEMBER(6, Kill, int32_t);
    MEMBER(7, KillFriend, int32_t);
    MEMBER(8, MaxDamage, int32_t);
};

// Daily statistics of a player.
struct StatPlayerDaily : Record {
    RECORD(StatPlayerDaily);
    MEMBER_WITH(0, LastUpdate, core::DateTime::utcNow(), DateTime);
    MEMBER(0, Win, int32_t);
    MEMBER(0, WinRewardReceived, int32_t);
};

// One store purchase.
struct Transaction : Record {
    RECORD(Transaction);
    MEMBER(0, Platform, PlatformType);
    MEMBER(0, Status, TransactionStatus);
    MEMBER(0, TransactionID, Text);
    MEMBER(0, ProductID, Text);
    MEMBER(0, ExpiryTime, int64_t);
    MEMBER(0, PurchaseTimeMillis, int64_t);
};

// Starting state of a new account.
struct PlayerDefaultConfig : Record {
    MESSAGE(PlayerDefaultConfig);
    MEMBER(1, WeaponInfos, List<Ref<WeaponInfo>>);
    MEMBER(2, Currencies, List<Ref<Currency>>);
    MEMBER(3, ArmorInfos, List<Ref<ArmorInfo>>);
    MEMBER(4, BoosterInfos, List<Ref<BoosterInfo>>);
    MEMBER(5, Level, int32_t);
    MEMBER(6, TutStep, int32_t);  // last step of the tutorial
    MEMBER(7, TurretInfos, List<Ref<TurretInfo>>);
    MEMBER(8, SupporterInfos, List<Ref<SupporterInfo>>);
};

}
