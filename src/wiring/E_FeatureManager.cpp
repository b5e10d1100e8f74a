/*
 * Describes as text which messages pass between the managers of the menu scene. UIManager stands
 * in the middle: its calls go out to each of the other five, while ApiManager, DataManager and
 * Purchaser send popups and changes back to it. Server requests take two steps, since DataManager
 * receives them from UIManager and has the same list of names towards ApiManager.
 */
#include "wiring/E_FeatureManager.h"
#include "core/RecordTables.h"
#include "framework/messaging/Connections.h"
#include "wiring/ServerOperations.h"

namespace game {

REGISTER_COMPONENT(E_FeatureManager);

// The account cache answers these from what it knows, or passes them on.
#define SERVER_REQUESTS CORE_EACH(NAME, SERVER_OPERATIONS, OPERATIONS_IN_TWO_FORMS) " "
// The space in front parts the names, because neighbouring string literals are joined without one:
// operations A and B give " A B". It is expanded only where SERVER_REQUESTS is used, so it must be
// defined before the table.
#define NAME(operation) " " #operation

// An entry names sender and receiver, then the messages. With > a message has another name at each
// end: SaveServer>SaveCurrentServer leaves UIManager as SaveServer and reaches UserInfo as
// SaveCurrentServer. GetPlayerInfo and the four event queries follow only the first list of server
// requests, so no entry takes them on from DataManager to ApiManager.
static const Connections managers("E_FeatureManager", R"(
    UIManager.SocketI -> LayerManager.SocketO: ShowLayer ShowTopbar>ShowTopBar ShowTopBarIndex GetLayer
        GetPreLayer GetCurrentLayer
    UIManager.SocketO -> LayerManager.SocketO: HideLayerT HideLayer HideAllLayer HideTopBar SetAsLastSibling
    UIManager.SocketO -> UserInfo.SocketO: SaveFileInfos SaveDataVersion SaveServer>SaveCurrentServer
    UIManager.SocketI -> UserInfo.SocketO: GetCurrentGameVersion>GetGameVersion
        GetCurrentDataVersion>GetDataVersion GetPreviousServer GetFileInfos
    UIManager.SocketO -> ApiManager.SocketO: SwitchServer GetAccessToken InitAPI LinkFacebook LinkGoogle
        LinkGameCenter RequestSwitchAccount>SwitchAccount LoadOldAccountFB>LoadOldAccount
        ChooseAnotherAccount RequestBuyItem BuyProduct
    UIManager.SocketI -> ApiManager.SocketO: CheckBan GetBotName UpdateCharacterType CheckNickname
    ApiManager.SocketO -> UIManager.SocketO: ShowPopupEnum>LoadOldAccount ShowPopupConfirmWithAction
        ShowPopupNotify ShowPopupResult
    ApiManager.SocketO -> DataManager.SocketO: UpdateFBID ClearAccountData LinkSocialSuccess
    UIManager.SocketO -> DataManager.SocketO: ClearAccountData AddItemProcess
    ApiManager.SocketO -> Purchaser.SocketO: BuyProduct
    Purchaser.SocketO -> UIManager.SocketO: ShowBuyProductNotify>ShowPopupResult ShowPopupConfirm
        ShowLoading HideLoading InitIAPComplete
    UIManager.SocketO -> Purchaser.SocketO: RestorePurchases InitIAPProduct
    UIManager.SocketI -> Purchaser.SocketO: GetProduct GetInitIAP GetProductByProductID
    Purchaser.SocketI -> UIManager.SocketI: GetLayer
    UIManager.SocketI -> DataManager.SocketO: )" SERVER_REQUESTS R"(
        GetPlayerInfo GetGoldEvents GetWeaponEvents GetSpecialEvents GetTryWeaponEvents
    DataManager.SocketI -> ApiManager.SocketO: )" SERVER_REQUESTS R"(
    DataManager.SocketO -> UIManager.SocketO: OnExpChanged OnCurrencyChanged OnAccountDataChange
        OnAccountsDataChange OnAccountLevelChange OnInviteClaimedChange ReShowWeapon OnWeaponEquippedChanged
        OnWeaponChanged>OnWeaponChange OnArmorChanged OnBoosterChanged OnTicketChanged OnTurretChanged
        OnSupporterChanged OnMainQuestChange OnDailyQuestChange OnBigQuestChange OnGoldEventDataChange
        OnWeaponEventDataChange OnSpecialEventDataChange OnFriendChange OnSearchFriendChange
        OnJackpotLeaderboardChanged OnMailNewsResponseDataChange OnMailRewardsResponseDataChange
        OnMailPurchasesResponseDataChange OnEnergyChanged OnDailyGiftChanged OnAccountRenewed
    DataManager.SocketO -> Purchaser.SocketO: ConfirmPendingPurchase
)");
// One static table serves every instance, so the caller must not delete it.
const Connections* E_FeatureManager::inside() const { return &managers; }

}
