#pragma once
#include "framework/entity/Entity.h"
#include "wiring/holders/AccountHolders.h"

namespace game {

struct APIGetBotNameRequestData;
struct AddAmmoResponseData;
struct AddBoosterRequestData;
struct AddBoosterResponseData;
struct AddTicketResponseData;
struct AdRewardEndGameRequestData;
struct AdRewardEndGameResponseData;
struct BattleResultRequestData;
struct BattleResultResponseData;
struct GetLeaderBoardDunecrestResponseData;
struct GetMetaFileCollectionResponseData;
struct GetSharedDataResponseData;
struct MoreSupporterResponseData;
struct OrvaneProduct;
struct OrvanePurchaseEventArgs;
struct ReportPlayOfflineModeResponseData;
struct SkipTutorialResponseData;
struct UpdateLeaderBoardDunecrestRequestData;
struct UpdateLeaderBoardDunecrestResponseData;
struct UpdatePlayerInfoRequestData;
struct UpdatePlayerVersionRequestData;
struct UseAmmoResponseData;
struct UseBoosterResponseData;

// The client of the game server, one for the whole run. The account cache asks through its messages; battles
// and the start-up call its static operations. All of them wait for the answer (see api::call).
class C_ApiManager : public TMK_UIComponent {
    COMPONENT(C_ApiManager, TMK_UIComponent);
    INPUTS(SocketI_ApiManager);
    OUTPUTS(SocketO_ApiManager);
    FIELD_WITH(rank, 150, int);  // of the developer's test of bot names
    FIELD_WITH(count, 20, int);
    FIELD(Wait, Ref<SceneObject>);  // shown while that test runs

public:
    static std::string baseAddress, sharedAddress;  // before each path; they end with "/"
    static Text accessToken, sharedToken;
    static const std::string authourName;  // with a blank at its end, to which the header adds another
    static Text productName;
    static Text region;  // country code of the device's connection, once it was asked for

    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    // ---- addresses and access token
    void InitAPI();
    void SwitchServer(Text serverUrl);
    static Text GetAccessToken(bool isShared);
    static Text GetAccessToken(Text deviceID, Text facebookID, Text googleID, Text gameCenterID,
                               Text accountID, bool isShared);
    static Text GetRegionFromWeb();

    // ---- tutorial and energy
    static Response<SkipTutorialResponseData> PlayTime(int timeStep);
    static Response<SkipTutorialResponseData> SkipTutorial(int step);
    static void PlayTutorial(int step);
    static void UpdateStatus(Text deviceId, int step);
    static Response<GetEnergyResponseData> GetStaticEnergy();
    static Response<AdRewardFreeEnergyResponseData> StaticAdRewardFreeEnergy(Text adUnitId);
    static Response<BuyEnergyResponseData> StaticBuyEnergy(Ref<BuyEnergyRequestData> request);

    // ---- what a battle uses up and finds
    static Response<UseAmmoResponseData> UseAmmo(int weaponId, int ammoType);
    static Response<AddAmmoResponseData> AddAmmo(int weaponId, int ammoType, int amount, bool isPVE);
    static Response<UseBoosterResponseData> UseBooster(BoosterType kind);
    static Response<AddBoosterResponseData> AddBooster(Ref<AddBoosterRequestData> request);
    static Response<AddTicketResponseData> AddTicket(int ticketId, int amount, bool isPVE);
    static Response<MoreSupporterResponseData> MoreSupporter(BoosterType kind, int buyType);

    // ---- battle results
    static Response<BattleResultResponseData> BattleResult(Ref<BattleResultRequestData> result);
    static Response<AdRewardEndGameResponseData> AdsDoubleReward(Ref<AdRewardEndGameRequestData> request);
    static Response<AdRewardEndGameResponseData> GoldDoubleReward(Ref<AdRewardEndGameRequestData> request);
    static Response<Record> BoosterDoubleReward(Ref<AdRewardEndGameRequestData> request);
    static Response<Record> Respawn();
    static Response<ReportPlayOfflineModeResponseData> ReportPlayOfflineMode();
    static Response<LevelUpRewardResponseData> StaticLevelUpReward();

    // ---- defence mode
    static Response<GetLeaderBoardDunecrestResponseData> GetLeaderboardDunecrest(int missionId);
    static Response<GetLeaderBoardDunecrestResponseData> GetLeaderboardDunecrestRank(int score);
    static Response<UpdateLeaderBoardDunecrestResponseData>
    UpdateLeaderBoardDunecrest(Ref<UpdateLeaderBoardDunecrestRequestData> run);
    static void StartBattleAnalytics(int missionId);

    // ---- data files and logs
    static Response<GetSharedDataResponseData> GetSharedData();
    static Response<GetSharedDataResponseData> GetBattleData();
    static Response<GetMetaFileCollectionResponseData> GetMetaCollection();
    static bool LogIAP(Ref<OrvaneProduct> product);
    static bool LogIAP(Ref<OrvanePurchaseEventArgs> purchase);
    static bool LogIAP(Ref<OrvaneProduct> product, int failureReason);
    static bool LogPlayerInfo(Ref<UpdatePlayerInfoRequestData> info);
    static bool LogPlayerVersion(Ref<UpdatePlayerVersionRequestData> version);

    // ---- the accounts of this device
    Response<GetAccountsResponseData> GetAccounts(Ref<GetAccountRequestData> request);
    Response<SelectAccountResponseData> SelectAccount(Ref<SelectAccountRequestData> request);
    Response<GetAccountResponseData> GetAccount();

    // ---- bans and bot names: one of the two actions is called later, on the main thread
    using Failed = Action<void(std::exception_ptr)>;
    void CheckBan(Action<void(Ref<APICheckBanResponseData>)> success, Failed failure);
    void GetBotName(Ref<APIGetBotNameRequestData> request,
                    Action<void(Ref<APIGetBotNameResponseData>)> success, Failed failure);

    // ---- sign-in with the maker of the phone, and what becomes of the account
    void LinkGoogle(bool autoLink);
    void LinkGameCenter(bool autoLink);
    Response<LinkDeviceToSocialResponseData> LinkDeviceToSocial(Text socialID, Text email,
                                                                ConnectSocialType type);
    void LinkDeviceToSocialAsync(Text socialID, Text email, ConnectSocialType type, bool autoLink);
    Response<Record> CheckSocialHasLinkToDevice(Text socialID, ConnectSocialType type);
    void HandleLoadOldAccount();
    void HandleChooseAnotherAccount();
    void RequestBuyItem(Ref<ShopItemInfo> item);

private:
    // ---- in account/ServedOperations.cpp
    void serveAsCarried();
    void serveAccount();
    void serveArsenal();
    void serveMailAndQuests();
    void serveRewards();
    void serveSocial();

    bool isOffline();  // and tells the player
    void link(ConnectSocialType type, bool autoLink);
    void signedIn(bool success, ConnectSocialType type, bool autoLink);
    void linked(ConnectSocialType type, Text socialID, bool autoLink);
    void offerOldAccount(ConnectSocialType type, Text socialID, Text email, Text accountID);

public:
    // ---- not used by the game
    static Response<UpdateFirebaseInviteResponData>
    CreateInviteFriendFirebaseAsync(Ref<UpdateFirebaseInviteRequestData> request);
    static Response<Record> UpdateInviteFriendFirebaseAsync(Ref<UpdateFirebaseInviteRequestData> request);
    void ButtonMockupAPI();
};

}
