#pragma once
#include "config/model/api/Envelope.h"
#include "framework/entity/Entity.h"
#include "net/api/Orders.h"
#include "wiring/holders/AccountHolders.h"

namespace game {

struct AccountInfo;
struct AdRewardEndGameRequestData;
struct AdRewardEndGameResponseData;
struct AddAmmoResponseData;
struct AddBoosterRequestData;
struct AddBoosterResponseData;
struct AddTicketResponseData;
struct BattleResultRequestData;
struct BattleResultResponseData;
struct FarmRemain;
struct GetLeaderBoardDunecrestResponseData;
struct MDunecrestLeaderboard;
struct QuestStep;
struct SkipTutorialResponseData;
struct SubscriptionStatus;
struct UpdateLeaderBoardDunecrestRequestData;
struct UseAmmoResponseData;
struct UseBoosterResponseData;
namespace api {
template <class Request, class Reply> struct Operation;
}

// The player's account as the game knows it: what the server answered last, changed along with everything
// that the player does, and announced to the screens. Screens ask through its messages; most answers are kept
// and asked for only once. Battles run without messages and use the static operations, which announce
// nothing.
//
// Every operation that changes something asks the server first. Only when it agrees, the same change is made
// to the records here. Sources are split by subject.
class C_DataManager : public TMK_UIComponent {
    COMPONENT(C_DataManager, TMK_UIComponent);
    INPUTS(SocketI_DataManager);
    OUTPUTS(SocketO_DataManager);

public:
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

    // ---- answers kept for everybody, null until they were asked for
    static Response<game::GetAccountsResponseData> GetAccountsResponseData;  // accounts of this device
    static Response<game::GetAccountResponseData> GetAccountResponseData;    // the one that is played
    static Response<game::GetMailNewsResponseData> GetMailNewsResponseData;
    static Response<game::GetMailRewardResponseData> GetMailRewardsResponseData;
    static Response<game::GetMailPurchaseResponseData> GetMailPurchaseResponseData;
    static Response<game::GetEnergyResponseData> GetEnergyResponseData;
    static Response<game::GetDailyGiftResponseData> GetDailyGiftResponseData;
    static Response<game::GetChestResponseData> GetChestResponseData;
    static Response<game::GetTicketResponseData> GetTicketResponseData;
    static Response<game::GetDunecrestProcessResponseData> GetDunecrestProcessResponseData;
    static void ClearStaticData();  // for another account
    static int accounts;            // how often that was done
    static int LevelBefore;         // the last promotion

    // ---- the account (C_DataManager.cpp)
    Response<game::GetAccountsResponseData> GetAccounts(Ref<GetAccountRequestData> request);
    Response<SelectAccountResponseData> SelectAccount(Ref<SelectAccountRequestData> request);
    Response<game::GetAccountResponseData> GetAccount();
    Response<GetVersionResponseData> GetVersion(Ref<GetVersionRequestData> request);
    // Fetches the account anew past midnight, when the server has new gifts, quests, boards, offers and
    // limits, and when what is kept here may be wrong. The open menu does so by itself: screens need not call
    // it, and are told.
    void RenewIfDue();
    void ClearAccountData() { ClearStaticData(); }
    static bool CheckTutorialMode();  // the first steps are being played: lists are not asked for yet
    // Null while there is none.
    static Ref<game::GetAccountResponseData> GetAccountData();
    static bool AccountDataNull();
    static int GetCampaignProcess(int score);  // levels done of a mission of the defence mode
    static Map<int, int> GetAmmoAmount(int weaponId);
    static List<int> GetWeaponIds();
    static bool CheckExistWeapon(int id);

    // ---- profile, name and sign-ins (Profile.cpp)
    Response<GetInfoCurrencyResponseData> GetInfoCurrency();
    Response<GetProfileResponseData> GetProfile();
    Response<GetOtherProfileResponseData> GetOtherProfile(Ref<GetOtherProfileRequestData> request);
    Response<Record> UpdateWeaponEquipped(Ref<UpdateWeaponEquippedRequestData> request);
    Response<ClaimRewardsResponseData> TutorialReward();
    Response<Record> UpdateNickNameAndRegion(Text name, Text region, int avatarId);
    Response<Record> UpdateNickNameAndRegionWithGold(Ref<UpdateNicknameAndRegionRequestData> request);
    Response<UpdateCountryResponseData> UpdateRegion();
    Response<BuyAvatarResponseData> BuyAvatar(int avatarId);
    void UpdateFBID(Text id);
    Response<LinkDeviceToSocialResponseData> LinkDeviceToSocial(Text socialID, Text email,
                                                                ConnectSocialType type);
    void LinkSocialSuccess(ConnectSocialType type, Text socialID);
    void UpdateLastTimePaymentAsync();  // a store purchase has been delivered
    Response<Record> UpdateProcessAccount(Ref<UpdateProcessAccountRequestData> request);
    Response<Record> UpdateRemoveAd();

    // ---- money, subscriptions and offers (Money.cpp, Offers.cpp)
    Response<ShopCashResponseData> UpdateCash(int cashId);
    static void StaticUpdateCurrency(bool byWithCash, int64_t amount);
    Response<GetSubscriptionResponseData> GetSubscription(Ref<GetSubscriptionRequestData> request);
    // A store purchase brought these subscriptions, by store product.
    void AddSubscription(const Map<Text, List<Ref<SubscriptionStatus>>>& subscriptions, Text productId);
    void UpdateSub();
    Response<GetEventsResponseData> GetPlayerOffer();
    void UpdateGameEvent();
    void RenewOffers();  // which are for him depends on what he has paid, and on the day
    static bool IsExpired(DateTime start, float lifeTimeHour);
    List<Ref<EventData>> GetGoldEvents() { return Current(goldEvents_); }
    List<Ref<EventData>> GetWeaponEvents() { return Current(weaponEvents_); }
    List<Ref<EventData>> GetSpecialEvents() { return Current(specialEvents_); }
    List<Ref<EventData>> GetTryWeaponEvents() { return trialEvents_; }
    // What was bought is offered no longer.
    void UpdateGoldEvent(int goldId);
    void UpdateStartPack(int packId);
    void UpdateWeaponEvent(int weaponId);
    void UpdateTryWeaponEvent(int weaponId);
    Response<ClaimInviteCycleResponseData> ClaimInviteCycle(Ref<ClaimInviteCycleRequestData> request);
    Response<ClaimInviteCycleResponseData> ClaimSoloCycle(Ref<ClaimInviteCycleRequestData> request);

    // ---- weapons (Weapons.cpp)
    Response<BuyAmmoResponseData> BuyAmmo(Ref<BuyAmmoRequestData> request);
    Response<BuyWeaponResponseData> BuyWeapon(Ref<BuyWeaponRequestData> request);
    Response<EquipWeaponResponseData> EquipWeapon(int weaponId);
    Response<EquipScopeResponseData> EquipScope(int weaponId, int scopeLevel);
    Response<AdUpgradeRateWeaponResponseData>
    AdUpgradeRateWeapon(Ref<AdUpgradeRateWeaponRequestData> request);
    Response<UpgradeWeaponResponseData> UpgradeWeapon(Ref<UpgradeWeaponRequestData> request);
    Response<UnlockUpgradeWeaponResponseData>
    UnlockUpgradeWeapon(Ref<UnlockUpgradeWeaponRequestData> request);

    // ---- armour, turrets and supporters (Armory.cpp)
    Response<BuyArmorResponseData> BuyArmor(int armorId, bool cashBy);
    Response<EquipArmorResponseData> EquipArmor(int armorId);
    Response<AdUpgradeRateArmorResponseData> AdUpgradeRateArmor(Ref<AdUpgradeRateArmorRequestData> request);
    Response<UpgradeArmorResponseData> UpgradeArmor(Ref<UpgradeArmorRequestData> request);
    Response<UpgradeAllArmorResponseData> UpgradeAllArmor(Ref<UpgradeAllArmorRequestData> request);
    Response<UnlockUpgradeArmorResponseData> UnlockUpgradeArmor(Ref<UnlockUpgradeArmorRequestData> request);
    Response<BuyTurretResponseData> BuyTurret(int turretId, bool cashBy);
    Response<EquipTurretResponseData> EquipTurret(int turretId);
    Response<AdUpgradeRateTurretResponseData>
    AdUpgradeRateTurret(Ref<AdUpgradeRateTurretRequestData> request);
    Response<UpgradeTurretResponseData> UpgradeTurret(Ref<UpgradeTurretRequestData> request);
    Response<UpgradeAllTurretResponseData> UpgradeAllTurret(Ref<UpgradeAllTurretRequestData> request);
    Response<UnlockUpgradeTurretResponseData>
    UnlockUpgradeTurret(Ref<UnlockUpgradeTurretRequestData> request);
    Response<AdUpgradeRateSupporterResponseData>
    AdUpgradeRateSupporter(Ref<AdUpgradeRateSupporterRequestData> request);
    Response<UpgradeSupporterResponseData> UpgradeSupporter(Ref<UpgradeSupporterRequestData> request);
    Response<UpgradeAllSupporterResponseData>
    UpgradeAllSupporter(Ref<UpgradeAllSupporterRequestData> request);

    // ---- boosters, tickets, energy, gifts and chests (Supplies.cpp)
    Response<BuyBoosterResponseData> BuyBooster(Ref<BuyBoosterRequestData> request);
    Response<EquipBoosterResponseData> EquipBooster(Ref<EquipBoosterRequestData> request);
    Response<game::GetTicketResponseData> GetTicket();
    Response<BuyTicketResponseData> BuyTicket(Ref<BuyTicketRequestData> request);
    Response<EquipTicketResponseData> EquipTicket(Ref<EquipTicketRequestData> request);
    Response<game::GetEnergyResponseData> GetEnergy(bool forceCall);
    Response<AdRewardFreeEnergyResponseData> AdRewardFreeEnergy(Text adUnitId);
    Response<BuyEnergyResponseData> BuyEnergy(Ref<BuyEnergyRequestData> request);
    Response<game::GetDailyGiftResponseData> GetDailyGift();
    Response<ClaimDailyGiftResponseData> ClaimDailyGift();
    void UpdateDailyQuest();  // the gift of the day has been taken
    Response<game::GetChestResponseData> GetChest();
    Response<OpenChestResponseData> OpenChest(Ref<OpenChestRequestData> request);
    static bool HavePlatitumChest();
    // The same from battle screens: changes of energy are announced by the player model.
    static Response<game::GetEnergyResponseData> GetStaticEnergy(bool forceCall);
    static Response<AdRewardFreeEnergyResponseData> StaticAdRewardFreeEnergy(Text adUnitId);
    static Response<BuyEnergyResponseData> StaticBuyEnergy(Ref<BuyEnergyRequestData> request);

    // ---- mail (Mail.cpp)
    Response<game::GetMailNewsResponseData> GetMailNews();
    Response<game::GetMailRewardResponseData> GetMailRewards();
    Response<game::GetMailPurchaseResponseData> GetMailPurchases();
    Response<Record> ReadMailNews(Text mailId);
    Response<Record> ReadMailRewards(Text mailId);
    Response<Record> ReadMailPurchases(Text mailId);
    Response<ClaimRewardsResponseData> ClaimMailRewards(Text mailId);
    Response<ClaimRewardsResponseData> ClaimMailPurchases(Text mailId);
    void AddNewMailRewardIAP(Ref<MailRewardIAP> mail);
    static void KeepMailPurchases(const Response<game::GetMailPurchaseResponseData>& mailbox);

    // ---- quests (Quests.cpp)
    Response<GetQuestsResponseData> GetMainQuest();
    Response<GetQuestsResponseData> GetDailyQuest();
    Response<ClaimQuestResponseData> ClaimMainQuest(Ref<ClaimQuestRequestData> request);
    Response<ClaimQuestResponseData> ClaimDailyQuest(Ref<ClaimQuestRequestData> request);
    Response<ClaimQuestResponseData> ClaimBigQuest(Ref<ClaimQuestRequestData> request);
    Response<Record> UnlockDailyQuest(Ref<UnlockDailyQuestRequestData> request);
    Response<ChangeDailyQuestResponseData> ChangeDailyQuest(Ref<ChangeDailyQuestRequestData> request);
    // Something that main quests count has been done.
    void UpdateMainQuest(const std::vector<QuestStep>& steps);
    static Ref<RewardItem> GetItemReward(Ref<RewardItem> reward, Ref<RewardItem> ifOwned);

    // ---- rewards and leaderboards (Rewards.cpp, Leaderboards.cpp)
    Response<Record> AdRewardNewMap(Text adUnitId);
    Response<AdRewardFreeCrateResponseData> AdRewardFreeCrate(Text adUnitId);
    Response<ClaimRewardsResponseData> AdRewardFreeGold(Text adUnitId);
    Response<ClaimRewardsResponseData> AdRewardEndGame(Text adUnitId);
    Response<IntResponseData> CheckLevelUp();
    Response<LevelUpRewardResponseData> LevelUpReward();
    Response<GetLeaderboardResponseData> GetLeaderboardWorld(int score);
    Response<GetLeaderboardResponseData> GetLeaderboardCountry(int score, Text region);
    Response<GetLeaderboardResponseData> GetLeaderboardFriend(List<Text> friendIds);
    Ref<PlayerInfoLeaderboard> GetPlayerInfo(Text accountId);
    // The server is not asked for these.
    Response<GetTopDCLeaderboardResponseData> GetTopDCLeaderBoard() { return nullptr; }
    Response<ClaimRewardsResponseData> WinComboReward() { return nullptr; }

    // ---- friends and slot machine (Friends.cpp, SlotMachine.cpp)
    Response<GetFriendResponseData> GetFriend(Ref<GetFriendRequestData> request);
    Response<AddFriendResponseData> AddFriend(Ref<AddFriendRequestData> request);
    Response<UnFriendResponseData> UnFriend(Ref<UnFriendRequestData> request);
    Response<SearchFriendResponseData> SearchFriend(Ref<SearchFriendRequestData> request, int tab);
    List<Ref<PlayerInfoLeaderboard>> FindAnonymous(Ref<FindAnonymousRequestData> request);
    Response<SpinResponseData> Spin(Ref<SpinRequestData> request);
    Response<SpinLeadearboardResponseData> SpinLeaderBoard();
    // The realtime hub tells these.
    void OnGetFriend();
    void FetchFriends();
    void OnUpdateUserStatus(int status, Text accountId);
    void OnSpinJackpotNtf(int amount);
    void OnSpinRewardNtf(Text nickname, int gold);

    // ---- items that the server has granted (Grants.cpp)
    void AddItemProcess(List<Ref<RewardItem>> rewards);
    static void StaticAddItemProcess(List<Ref<RewardItem>> rewards);
    static void StaticUpdateExpAndLevel(int exp, int level);
    static void StaticUpdateWeaponInfo(const List<Ref<WeaponInfo>>& weapons);

    // ---- battles (Battles.cpp)
    // What the server has answered to a battle's report, by the mission that the report names.
    static void BookBattle(const BattleResultRequestData& battle, const BattleResultResponseData& answer);
    static void UpdateBattleResult(int exp, int cashDrop, int cash, int gold, int healthKits, int finders,
                                   int bandages, int rankPoint, int soloWin);
    static void UpdatCashAndGold(int64_t cash, int64_t gold);
    static void UpdatEnergy(int energy, DateTime lastGain);
    static void UpdateFamer(Ref<FarmRemain> cash, Ref<FarmRemain> healthKit, Ref<FarmRemain> finder,
                            Ref<FarmRemain> bandage, Ref<FarmRemain> rocket, Ref<FarmRemain> grenade);
    // A level of a mission was won; says whether the mission that the player has come to is now complete.
    static bool UpdateDunecrestScore(int score, int mission, int level);
    static bool CheckEndMap(const Ref<ModeDunecrestConfig>& mission);
    static bool IsRePlay();
    static bool IsRePlayBossMode();
    static void UpdateDunecrestBossScore(int score);
    static void UpdateDunecrestTryWeaponScore(int score);
    static Response<game::GetTicketResponseData> GetTicketData() { return GetTicketResponseData; }
    static void UpdateTicket(List<int> spent);
    // The result screens ask this.
    static Response<AdRewardEndGameResponseData> DoubleForAdvert(Ref<AdRewardEndGameRequestData> request);
    static Response<AdRewardEndGameResponseData> DoubleForGold(Ref<AdRewardEndGameRequestData> request,
                                                               int moreExp);
    static Response<LevelUpRewardResponseData> StaticLevelUpReward();
    // What the player model reports from a battle.
    static Response<UseBoosterResponseData> UseBooster(BoosterType kind);
    static Response<AddBoosterResponseData> AddBooster(Ref<AddBoosterRequestData> request);
    static Response<AddTicketResponseData> AddTicket(int ticketId, int amount, bool isPve);
    static Response<UseAmmoResponseData> UseAmmo(int weaponId, int ammoType);
    static Response<AddAmmoResponseData> AddAmmo(int weaponId, int ammoType, int amount, bool isPve);
    static Response<SkipTutorialResponseData> SkipTutorial(int step);
    static Response<SkipTutorialResponseData> PlayTutorial(int step) { return nullptr; }

    // ---- defence mode (Leaderboards.cpp)
    Response<game::GetDunecrestProcessResponseData> GetDunecrestProcess();
    static int GetCurrentDunecrestStar(int missionId);
    // Null when the server does not answer.
    static List<Ref<MDunecrestLeaderboard>>
    UpdateLeaderBoardDunecrest(Ref<UpdateLeaderBoardDunecrestRequestData> run);
    static List<Ref<MDunecrestLeaderboard>> GetBestRuns(int missionId);  // as far as they are known

private:
    // ---- what operations do to the account, and announce
    Response<game::GetAccountResponseData> AskAccount();
    // What orders change: the account itself, then energy and tickets. Says whether the first has come.
    static bool RenewAccountData();
    static void RenewSupplies();
    bool RenewWhatOrdersChange();
    void RenewRest(DateTime day);  // all else that is kept, after the account of that day
    static bool IsOfToday();       // all of it
    void FillPlayer(const game::GetAccountResponseData& account);
    void AnnounceBalances();
    void UpdateCurrency(bool byWithCash, int64_t amount);
    void UpdateNameAndRegion(const UpdateNicknameAndRegionRequestData& request);
    void TakeProfile();       // into the player model
    void UpdatePlayerInfo();  // of the account, in the player model and on leaderboards
    void UpdateAccountInfo(ConnectSocialType type, Text id);
    void UpdateWeaponInfo(const List<Ref<WeaponInfo>>& weapons);
    void UpdateWeaponInfo(const Ref<WeaponInfo>& weapon);
    void UpdateArmorInfo(int id, const List<Ref<ArmorInfo>>& armors);
    void UpdateArmorInfo(const Ref<ArmorInfo>& armor);
    void UpdateTurretInfo(int id, const List<Ref<TurretInfo>>& turrets);
    void UpdateTurretInfo(const Ref<TurretInfo>& turret);
    void UpdateSupporterInfo(const Ref<SupporterInfo>& supporter);
    static List<Ref<TicketInfo>>& ownedTickets();  // made where none are known yet
    void RenewDailyGift();
    template <class F> static void FetchEnergy(F ask);
    static void RenewTickets();
    // Which of them are new only the game knows: those that were, and what has come to a whole list since.
    static void KeepMarks(const List<Ref<TicketInfo>>& known, bool isWhole,
                          const List<Ref<TicketInfo>>& fetched);
    void AddGranted(const Ref<RewardItem>& reward);
    static void AddQuietly(const RewardItem& reward);
    static bool IsHeld(const RewardItem& reward);
    static void RenewMainQuestsInGame();
    static void UpdateMainQuestInGame(const Response<GetQuestsResponseData>& answer);  // in the player model
    Response<GetQuestsResponseData> AskMainQuest();
    void RenewMainQuests();
    void RenewMainQuestsSoon();  // in the background, so that no order waits for it
    void RenewDailyQuests();
    void RenewFriends();
    // After a notice of the hub, screens mark that there is something new.
    void TakeFriends(const Response<GetFriendResponseData>& response, bool isNoticed);
    template <class T>
    static bool FetchAnew(const Response<T>& kept, const api::Operation<void, T>& operation);
    template <class T, class M>
    void RenewLetters(const Response<T>& kept, const api::Operation<void, T>& operation,
                      const Ref<M>& message);
    // What is known is asked for anew. Null without an answer: the old stays, and is asked for again. Null
    // also for who has changed accounts meanwhile.
    template <class T, class F> static Response<T> AskAgain(F ask) {
        const int account = accounts;
        auto answer = orElse(Response<T>(), [&] { return api::betweenOrders(ask); });
        if (account != accounts) return nullptr;
        if (isOk(answer) && answer->Data) return answer;
        api::doubtAccount();
        return nullptr;
    }
    void UpdateListFriend(const Ref<PlayerInfoLeaderboard>& one,
                          const List<Ref<PlayerInfoLeaderboard>>& several);
    void UpdateListSearchFriend(const Ref<PlayerInfoLeaderboard>& one,
                                const List<Ref<PlayerInfoLeaderboard>>& several);
    static bool IsDue();  // the account is to be fetched anew
    Routine WatchAccount();
    List<Ref<EventData>> Current(const List<Ref<EventData>>& events);

    // ---- answers kept for the screens, null until they were asked for
    Response<GetProfileResponseData> profile_;
    Response<GetQuestsResponseData> mainQuests_, dailyQuests_;
    Response<GetEventsResponseData> offers_;
    Response<ClaimDailyGiftResponseData> claimedGift_;
    Response<GetFriendResponseData> friends_;
    bool fetchesFriends_ = false, friendsAreStale_ = false;
    Response<SearchFriendResponseData> foundPlayers_;
    Response<SpinLeadearboardResponseData> winners_;
    Response<GetLeaderboardResponseData> worldBoard_, countryBoard_, friendBoard_;
    using Pages = Map<int, Ref<GetLeaderboardResponseData>>;  // by mission
    Pages worldPages_ = Pages::empty(), countryPages_ = Pages::empty();
    List<Ref<PlayerInfoLeaderboard>> anonymous_ = List<Ref<PlayerInfoLeaderboard>>::empty();
    // The events that run for the player. They are the configuration's own records.
    List<Ref<EventData>> goldEvents_, weaponEvents_, specialEvents_, trialEvents_;
    float lastMainQuest_ = -1;  // when main quests were asked for last; a game may start within a second

    // Number of the latest reward that was made before each part was fetched: the part holds it already.
    struct Latest {
        int64_t account, energy, tickets;
    };
    static inline Latest latestHeld_{};
    static inline bool isProfileNew_ = false;  // and screens have not been told

public:
    // ---- not used by the game
    static bool CheckExistArmor(int id);
    static bool CheckExistTurret(int id);
    static bool HavePlayCampaign();
    static Response<GetLeaderBoardDunecrestResponseData> GetLeaderBoardDunecrest(int missionId);
    static Response<GetLeaderBoardDunecrestResponseData> GetLeaderBoardDunecrestRank(int score);
};

}
