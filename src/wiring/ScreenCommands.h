#pragma once

// What screens tell the switchboard to open and close without saying more. Each name is a message, and the
// operation of C_UIManager that carries it out, defined beside the table of its screen.
#define SCREEN_COMMANDS                                                                                      \
    HideBgCenter, HideDownloadData, ShowVersionChecker, HideVersionChecker, ShowSelectAccount,               \
        HideSelectAccount, ShowSelectServer, HideSelectServer, ShowAutoLogin, HideAutoLogin,                 \
        ShowSelectCharacter, HideSelectCharacter, HideDownloadAssetBundle, ShowMainMenu,                     \
        ShowCreateNameRegion, HideCreateNameRegion, ShowUpdateNameRegion, HideUpdateNameRegion, ShowProfile, \
        HideProfile, ShowSetting, HideSetting, ShowCustomControl, HideCustomControl, HidePopupOk,            \
        HidePopupConfirm, HidePopupReward, HidePopupLevelUp, HidePopupFeature, HidePopupWatchAds,            \
        HidePopupChest, ShowDailyGift, HideDailyGift, ShowEnergy, ShowMoreEnergy, HideEnergy,                \
        ShowSlotMachine, HideSlotMachine, ShowQuest, HideQuest, ShowDailyQuest, HideDailyQuest,              \
        ShowPopupChangeQuest, HidePopupChangeQuest, ShowTutorial, HideTutorial, ShowCampaign, HideCampaign,  \
        ShowPVE, HidePVE, ShowSelectMode, ShowMatchMaking, HideMatchMaking, ShowSelectMap, HideSelectMap,    \
        HidePopupTrialMap, HideArsenal, HideArsenalAccessory, HideArsenalShield, HideArsenalTurret,          \
        HideArsenalSupporter, ShowBackpack, HideBackpack, HidePopupUpgrade, HidePopupRecommended,            \
        HideShopCash, ShowPopupOffer, HidePopupOffer, ShowPopupNewFeed, HidePopupNewFeed,                    \
        HidePromotionPackage, HidePopupBuyAmmo, HidePopupBuyBooster, ShowFriend, HideFriend, HideChat,       \
        ShowLobby, HideLobby, HidePopupListButton, HideMailBox, HideLeaderBoard, ShowInviteReward,           \
        HideInviteReward
