#pragma once
#include "config/model/Enumerations.h"
#include "core/RecordTables.h"
#include "engine/math/Vector.h"
#include "game.h"
#include "wiring/ServerOperations.h"
#include <exception>

// What messages between screens and managers carry. Records are only declared here: include the header of
// their theme where you look into them.
namespace engine {

class SceneObject;
class Sprite;
struct ComponentClass;
class Product;

}

namespace game {

class E_TMK_UI_Layer;
class E_TMK_UI_TopBar;

// The server's answer; null when none came. Response<Record> where only code and message count.
template <class T> struct HttpResponse;
template <class T> using Response = Ref<HttpResponse<T>>;

// What a screen wants confirmed, or which error it reports.
ENUM(PopupConfirmEnum, int32_t, None = 0, SignOut = 1, MoreGold = 2, UpdateGameVersion = 3,
     LogginFacebook = 4, SwithAccount = 5, LoadOldAccount = 6, QuitGame = 7, JoinBattle = 8,
     SwitchAnotherAccount = 9, GearShop_Sniper = 10, ChangeQuest = 11, MoreCash = 12, ItemLocked = 13,
     WeaponShop = 14, ArmorShop = 15, UpgradeWeapon = 16, UpgradeArmor = 17, DownloadMetaData = 18,
     NetworkError = 19, CashShop = 20, ChangeLanguage = 21, GearShop_Grenade = 22, GearShop_Rocket = 23,
     GearShop_Armor = 24, GearShop_Booster = 25, SomeError = 26, LogginGoogle = 27, LogginGameCenter = 28,
     LoadOldAccountGG = 29, LoadOldAccountGC = 30, ResetPve = 31, MoreLevel = 32, GoToMail = 33);

ENUM(ArsenalTab, int32_t, Sniper = 1, Grenade = 2, Rocket = 3, Armor = 4, Booster = 5, Ticket = 6, Turret = 7,
     Machine = 8, RocketLauncher = 9, Supporter = 10, DunecrestTicket = 11, SniperHunt = 12, Shotgun = 13,
     Bow = 14, HuntingBooster = 15, VipItems = 16);

namespace ShopTab {
ENUM(Tabs, uint8_t, Gold = 0, Cash = 1, Sub = 2, Exp = 3, Event = 4, None = 5);
}

// While a new player is led, the main menu hides more and more of what he does not need yet (HideFeature)...
namespace MenuHides {
enum Features : int { Nothing = -1, SidePanels, AlsoBackpack, AlsoArsenal };
}
// ... and it and the map of missions let stand out what he shall press (TutEvent).
namespace GuideRaises {
enum Steps : int {
    BattleButton = 1,
    ArsenalButton,
    BackpackButton,
    NoLesson,  // all is over
    NoShade,
    Note2 = 22,
    Note3 = 33,
    Note4 = 44
};
}

#define REQUEST_OF(name) struct name##RequestData;
CORE_EACH(REQUEST_OF, OPERATIONS_WITH_REQUEST)
#define RESPONSE_OF(name) struct name##ResponseData;
CORE_EACH(RESPONSE_OF, OPERATIONS_WITH_REQUEST, OPERATIONS_WITHOUT_REQUEST)
struct APICheckBanResponseData;
struct APIGetBotNameRequestData;
struct APIGetBotNameResponseData;
struct AdRewardFreeCrateResponseData;
struct AdRewardFreeEnergyResponseData;
struct Armor;
struct ArmorInfo;
struct Booster;
struct BoosterInfo;
struct BuyArmorResponseData;
struct BuyAvatarResponseData;
struct BuyTurretResponseData;
struct CampaignConfig;
struct ClaimQuestRequestData;
struct ClaimQuestResponseData;
struct ClaimRewardsResponseData;
struct EquipArmorResponseData;
struct EquipScopeResponseData;
struct EquipTurretResponseData;
struct EquipWeaponResponseData;
struct EventData;
struct FindAnonymousRequestData;
struct FindAnonymousResponseData;
struct GetAccountRequestData;
struct GetAccountResponseData;
struct GetAccountsResponseData;
struct GetEnergyResponseData;
struct GetEventsResponseData;
struct GetFriendRequestData;
struct GetFriendResponseData;
struct GetLeaderboardResponseData;
struct GetMailPurchaseResponseData;
struct GetMailRewardResponseData;
struct GetQuestsResponseData;
struct GetTopDCLeaderboardResponseData;
struct IAPProduct;
struct IntResponseData;
struct LevelUpRewardResponseData;
struct LinkDeviceToSocialResponseData;
struct MLeaderboardAttribute;
struct MailNews;
struct MailReward;
struct MailRewardIAP;
struct MapConfig;
struct MetaFileInfo;
struct ModeDunecrestConfig;
struct ModeHuntingConfig;
struct PlayerInfoLeaderboard;
struct RewardItem;
struct SearchFriendRequestData;
struct SearchFriendResponseData;
struct SelectAccountRequestData;
struct SelectAccountResponseData;
struct ShopCashResponseData;
struct ShopCellDto;
struct ShopItemInfo;
struct ShopItemResponeData;
struct SpinLeadearboardResponseData;
struct SpinLeaderBoardRequestData;
struct Supporter;
struct SupporterInfo;
struct Ticket;
struct TicketInfo;
struct Turret;
struct TurretInfo;
struct UnlockDailyQuestRequestData;
struct UpdateCountryResponseData;
struct UpdateFirebaseInviteRequestData;
struct UpdateFirebaseInviteResponData;
struct UpdateNicknameAndRegionRequestData;
struct UpdateProcessAccountRequestData;
struct UpdateWeaponEquippedRequestData;
struct Weapon;
struct WeaponInfo;

}
