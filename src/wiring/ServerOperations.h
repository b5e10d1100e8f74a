#pragma once

// The operations that go through from a screen to the server: the switchboard hands them to the account
// cache, and that to the API client. Each of the three has these messages.

// BuyAmmo carries a BuyAmmoRequestData and is answered with a BuyAmmoResponseData. The API client sends it as
// it comes, by its row in config/model/api/Operations.h.
#define OPERATIONS_WITH_REQUEST                                                                              \
    GetOtherProfile, BuyAmmo, BuyWeapon, AdUpgradeRateWeapon, UpgradeWeapon, UnlockUpgradeWeapon,            \
        AdUpgradeRateArmor, UpgradeArmor, UpgradeAllArmor, UnlockUpgradeArmor, AdUpgradeRateTurret,          \
        UpgradeTurret, UpgradeAllTurret, UnlockUpgradeTurret, AdUpgradeRateSupporter, UpgradeSupporter,      \
        UpgradeAllSupporter, BuyBooster, EquipBooster, BuyTicket, EquipTicket, BuyEnergy, GetSubscription,   \
        OpenChest, ChangeDailyQuest, ClaimInviteCycle, AddFriend, UnFriend, Spin, GetVersion

// The same without a request: GetChest is answered with a GetChestResponseData.
#define OPERATIONS_WITHOUT_REQUEST                                                                           \
    GetInfoCurrency, GetProfile, GetMailNews, GetDailyGift, ClaimDailyGift, GetChest, GetTicket,             \
        GetDunecrestProcess

// The others carry something else (Messages.h), or more is done than to send them. How the server is asked
// stands in account/ServedOperations.cpp.
#define SERVER_OPERATIONS                                                                                    \
    OPERATIONS_WITH_REQUEST, OPERATIONS_WITHOUT_REQUEST, GetAccounts, SelectAccount, GetAccount,             \
        UpdateWeaponEquipped, UpdateNickNameAndRegion, UpdateNickNameAndRegionWithGold, UpdateRegion,        \
        UpdateProcessAccount, BuyAvatar, LinkDeviceToSocial, TutorialReward, CheckLevelUp, LevelUpReward,    \
        GetMailRewards, GetMailPurchases, ReadMailNews, ReadMailRewards, ReadMailPurchases,                  \
        ClaimMailRewards, ClaimMailPurchases, AdRewardNewMap, AdRewardFreeCrate, AdRewardFreeGold,           \
        AdRewardFreeEnergy, AdRewardEndGame, WinComboReward, GetLeaderboardWorld, GetLeaderboardCountry,     \
        GetLeaderboardFriend, GetTopDCLeaderBoard, UpdateCash, EquipWeapon, EquipScope, BuyArmor,            \
        EquipArmor, BuyTurret, EquipTurret, GetDailyQuest, ClaimMainQuest, ClaimDailyQuest, ClaimBigQuest,   \
        UnlockDailyQuest, GetPlayerOffer, ClaimSoloCycle, GetFriend, UpdateRemoveAd

// Screens ask the account cache for these with other arguments than it asks the server (AccountHolders.h).
#define OPERATIONS_IN_TWO_FORMS GetMainQuest, SearchFriend, FindAnonymous, SpinLeaderBoard, GetEnergy
