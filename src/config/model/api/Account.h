#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

// Requests and answers of the account, profile, energy, level and avatar calls.
namespace game {

struct AccountInfo;
struct ArmorInfo;
struct BoosterInfo;
struct Rank;
struct RewardItem;
struct SubscriptionStatus;
struct SupporterInfo;
struct TurretInfo;
struct UserInfo;
struct WeaponInfo;
struct WeaponProfile;

// Lists the accounts of a device.
struct GetAccountRequestData : Record {
    MESSAGE(GetAccountRequestData);
    MEMBER(1, DeviceId, Text);
};

// Switches the device to another of its accounts.
struct SelectAccountRequestData : Record {
    MESSAGE(SelectAccountRequestData);
    MEMBER(1, AccountId, Text);
    MEMBER(2, DeviceId, Text);
};

// Links the device's account to a social sign-in.
struct LinkDeviceToSocialRequestData : Record {
    RECORD(LinkDeviceToSocialRequestData);
    MEMBER(0, SocialID, Text);                              // user id at the social service
    MEMBER(0, Email, Text);                                 // as the sign-in returned it
    MEMBER(0, ConnectSocialType, game::ConnectSocialType);  // which service
    MEMBER(0, ProductName, Text);                           // as the platform reports it
};

// Asks whether a social id is already linked.
struct CheckSocialHasLinkToDeviceRequestData : Record {
    RECORD(CheckSocialHasLinkToDeviceRequestData);
    MEMBER(0, SocialID, Text);
    MEMBER(0, ConnectSocialType, game::ConnectSocialType);
};

// Asks whether a nickname is free; also requests free energy.
struct CheckNicknameRequestData : Record {
    RECORD(CheckNicknameRequestData);
    MEMBER(0, Nickname, Text);  // for free energy, the advert unit id
};

// Empty texts change nothing.
struct UpdateNicknameAndRegionRequestData : Record {
    RECORD(UpdateNicknameAndRegionRequestData);
    MEMBER(0, Nickname, Text);
    MEMBER(0, Region, Text);
    MEMBER(0, AvatarId, int32_t);
    MEMBER(0, BorderId, int32_t);  // -1 at the first start
};

// Sets the player's country.
struct UpdateCountryRequestData : Record {
    RECORD(UpdateCountryRequestData);
    MEMBER(0, Code, Text);  // country code
};

// Asks for the profile of another player.
struct GetOtherProfileRequestData : Record {
    RECORD(GetOtherProfileRequestData);
    MEMBER(0, AccountId, Text);
};

// Weapon that the profile shows as equipped.
struct UpdateWeaponEquippedRequestData : Record {
    RECORD(UpdateWeaponEquippedRequestData);
    MEMBER(0, ItemId, int32_t);  // weapon id
};

// Buys energy with gold.
struct BuyEnergyRequestData : Record {
    RECORD(BuyEnergyRequestData);
};

// Asks which level-up reward may be claimed.
struct CheckLevelUpWithNameRequestData : Record {
    RECORD(CheckLevelUpWithNameRequestData);
    MEMBER(0, AppName, Text);  // the application's product name
};

// Claims the level-up reward.
struct LevelUpRewardAsyncWithAppRequestData : Record {
    RECORD(LevelUpRewardAsyncWithAppRequestData);
    MEMBER(0, AppName, Text);  // the application's product name
};

// Reports a tutorial step or a play-time step.
struct SkipTutorialRequestData : Record {
    RECORD(SkipTutorialRequestData);
    MEMBER(0, Step, int32_t);
};

// Reports a status step; sent without access token.
struct UpdateStatusRequestData : Record {
    RECORD(UpdateStatusRequestData);
    MEMBER(0, DeviceId, Text);
    MEMBER(0, Step, int32_t);
};

// Refreshes the subscriptions and collects their rewards.
struct GetSubscriptionRequestData : Record {
    RECORD(GetSubscriptionRequestData);
    MEMBER(0, Subscriptions, Map<Text, List<Ref<SubscriptionStatus>>>);  // by store product id
    MEMBER(0, weaponId, int32_t);  // last rocket launcher owned, in configuration order; 0 none
};

// Buys an avatar or border.
struct BuyAvatarRequestData : Record {
    RECORD(BuyAvatarRequestData);
    MEMBER(0, AvatarId, int32_t);
};

// One summary per account of the device.
struct GetAccountsResponseData : Record {
    MESSAGE(GetAccountsResponseData);
    MEMBER(1, UserInfos, List<Ref<UserInfo>>);
};

// Answer of choosing one of the device's accounts.
struct SelectAccountResponseData : Record {
    MESSAGE(SelectAccountResponseData);
    MEMBER(1, AccessToken, Text);  // used for all later calls
};

// Everything that the player owns.
struct GetAccountResponseData : Record {
    MESSAGE(GetAccountResponseData);
    MEMBER(1, AccountInfo, Ref<game::AccountInfo>);
    MEMBER(2, WeaponInfos, List<Ref<WeaponInfo>>);
    MEMBER(3, ArmorInfos, List<Ref<ArmorInfo>>);
    MEMBER(4, BoosterInfos, List<Ref<BoosterInfo>>);
    MEMBER(5, TurretInfos, List<Ref<TurretInfo>>);
    MEMBER(6, SupporterInfos, List<Ref<SupporterInfo>>);
};

// The account that the social sign-in is now linked to.
struct LinkDeviceToSocialResponseData : Record {
    RECORD(LinkDeviceToSocialResponseData);
    MEMBER(0, AccessToken, Text);  // used for all later calls
    MEMBER(0, AccountId, Text);
};

// Name of the new country.
struct UpdateCountryResponseData : Record {
    RECORD(UpdateCountryResponseData);
    MEMBER(0, Name, Text);  // country name, also the name of its flag image
};

// What the player can spend.
struct GetInfoCurrencyResponseData : Record {
    RECORD(GetInfoCurrencyResponseData);
    MEMBER(0, Gold, int32_t);
    MEMBER(0, Cash, int32_t);
};

// Career statistics.
struct GetProfileResponseData : Record {
    MESSAGE(GetProfileResponseData);
    MEMBER(1, MostKill, int32_t);    // most kills in one battle
    MEMBER(2, TimePlayed, int32_t);  // seconds
    MEMBER(3, HighestBounty, int32_t);
    MEMBER(4, WeaponProfiles, List<Ref<WeaponProfile>>);
    MEMBER(5, LastTimePayment, DateTime);
    MEMBER(6, PaymentCount, int32_t);           // number of purchases
    MEMBER(7, TimePlayedLastPayment, int32_t);  // play time since the last purchase
    MEMBER(8, PVPWin, int32_t);                 // always 0: nobody fights another player
    MEMBER(9, ShowAd, bool);
    MEMBER(10, WeaponEquipped, int32_t);           // 0 none
    MEMBER(11, BestTimeEnd, Map<int32_t, float>);  // best end time by bet index
    MEMBER(12, MostKillR, int32_t);                // a second most-kills statistic
    MEMBER(13, HighestRankPoint, int32_t);
    MEMBER(14, LastActivity, DateTime);
};

// Profile of another player; JSON only.
struct GetOtherProfileResponseData : GetProfileResponseData {
    RECORD(GetOtherProfileResponseData, GetProfileResponseData);
    MEMBER(0, DisplayName, Text);  // nickname
    MEMBER(0, Level, int32_t);
    MEMBER(0, Exp, int32_t);
    MEMBER(0, Rank, Ref<game::Rank>);
    MEMBER(0, Region, Text);
    MEMBER(0, WeaponInfos, List<Ref<WeaponInfo>>);
    MEMBER(0, ArmorInfos, List<Ref<ArmorInfo>>);
    MEMBER(0, TurretInfos, List<Ref<TurretInfo>>);
    MEMBER(0, FacebookID, Text);  // for the profile picture
    MEMBER(0, AvatarId, int32_t);
    MEMBER(0, BorderId, int32_t);
    MEMBER(0, Star, Map<int32_t, int32_t>);  // stars by map id
};

// The player's energy, which battles cost and time refills.
struct GetEnergyResponseData : Record {
    RECORD(GetEnergyResponseData);
    MEMBER(0, Amount, int32_t);
    MEMBER(0, AdRemain, int32_t);            // refills by advert still allowed
    MEMBER(0, LastTimeGetEnergy, DateTime);  // from when the next regenerated point is counted
};

// Energy after buying some.
struct BuyEnergyResponseData : Record {
    RECORD(BuyEnergyResponseData);
    MEMBER(0, Amount, int32_t);           // energy after the purchase
    MEMBER(0, DateTime, core::DateTime);  // of the purchase
};

// Energy after watching an advert for it.
struct AdRewardFreeEnergyResponseData : Record {
    RECORD(AdRewardFreeEnergyResponseData);
    MEMBER(0, Amount, int32_t);           // energy after the refill
    MEMBER(0, DateTime, core::DateTime);  // of the refill
};

// Which level-up reward may be claimed.
struct IntResponseData : Record {
    RECORD(IntResponseData);
    MEMBER(0, value, int32_t);  // id of that reward
};

// The account level reached and its rewards, as whole items.
struct LevelUpRewardResponseData : Record {
    RECORD(LevelUpRewardResponseData);
    MEMBER(0, NewLevel, int32_t);
    MEMBER(0, NewExp, int32_t);
    MEMBER(0, QuantityReward, List<Ref<RewardItem>>);  // whole items, not quantities
};

// The player's weapons after the step.
struct SkipTutorialResponseData : Record {
    RECORD(SkipTutorialResponseData);
    MEMBER(0, WeaponInfos, List<Ref<WeaponInfo>>);
};

// Rewards of the running subscriptions, as whole items.
struct GetSubscriptionResponseData : Record {
    RECORD(GetSubscriptionResponseData);
    MEMBER(0, Rewards, List<Ref<RewardItem>>);                           // granted now
    MEMBER(0, Subscriptions, Map<Text, List<Ref<SubscriptionStatus>>>);  // updated, by store product id
};

// The avatar is bought.
struct BuyAvatarResponseData : Record {
    RECORD(BuyAvatarResponseData);
};

// Defence-leaderboard places that the player has reached.
struct GetTopDCLeaderboardResponseData : Record {
    RECORD(GetTopDCLeaderboardResponseData);
    MEMBER(0, Tops, List<int32_t>);
};

}
