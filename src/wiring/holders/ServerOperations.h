#pragma once

// The operations that go through from a screen to the server: the switchboard hands them to the account
// cache, and that to the API client. Each of the three has these messages.
#define SERVER_OPERATIONS                                                                                    \
    GetAccounts, SelectAccount, GetAccount, GetInfoCurrency, GetProfile, GetOtherProfile,                    \
        UpdateWeaponEquipped, UpdateNickNameAndRegion, UpdateNickNameAndRegionWithGold, TutorialReward,      \
        LinkDeviceToSocial, GetMailNews, GetMailRewards, GetMailPurchases, ReadMailNews, ReadMailRewards,    \
        ReadMailPurchases, ClaimMailRewards, ClaimMailPurchases, AdRewardNewMap, AdRewardFreeCrate,          \
        AdRewardFreeGold, AdRewardEndGame, WinComboReward, CheckLevelUp, LevelUpReward, GetLeaderboardWorld, \
        GetLeaderboardCountry, GetLeaderboardFriend, GetTopDCLeaderBoard, UpdateCash, BuyAmmo, BuyWeapon,    \
        EquipWeapon, EquipScope, AdUpgradeRateWeapon, UpgradeWeapon, UnlockUpgradeWeapon, BuyArmor,          \
        EquipArmor, AdUpgradeRateArmor, UpgradeArmor, UpgradeAllArmor, UnlockUpgradeArmor, BuyBooster,       \
        EquipBooster, GetDailyQuest, ClaimMainQuest, ClaimDailyQuest, ClaimBigQuest, UnlockDailyQuest,       \
        ChangeDailyQuest, GetPlayerOffer, ClaimInviteCycle, ClaimSoloCycle, GetFriend, AddFriend, UnFriend,  \
        Spin, UpdateRegion, AdRewardFreeEnergy, BuyEnergy, GetSubscription, GetDailyGift, ClaimDailyGift,    \
        GetChest, OpenChest, GetTicket, BuyTicket, EquipTicket, BuyTurret, EquipTurret, AdUpgradeRateTurret, \
        UpgradeTurret, UpgradeAllTurret, UnlockUpgradeTurret, AdUpgradeRateSupporter, UpgradeSupporter,      \
        UpgradeAllSupporter, UpdateRemoveAd, GetDunecrestProcess, GetVersion, UpdateProcessAccount,          \
        BuyAvatar
