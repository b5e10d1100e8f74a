/*
 * Builds a table of constants at compile time; nothing here sends or receives. A row starts from
 * get or post with the defaults of Row, and each chained modifier returns a copy with its own
 * settings changed. CALL stores the result as an Operation, whose template arguments tie the
 * request and reply types to the row. GET and POST are short forms that derive those types from
 * the operation's name. So whoever uses an operation gets its path, its behaviour and its types
 * from one constant.
 */
#pragma once
#include "config/model/Connection.h"
#include "config/model/Telemetry.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Friends.h"
#include "config/model/api/Rewards.h"
#include "config/model/api/Supplies.h"
#include "config/model/api/Versions.h"

// Every operation of the game server, one row each: its path, its records, and in what it differs from the
// common call. The client sends by these rows and the local game server answers by them.
namespace game::api {

enum class Verb : uint8_t { Get, Post };
// When a new access token is fetched before the call, though there is one. With None it goes out without any.
enum class Token : uint8_t { None, Kept, Stale, Always };

// What buys, upgrades, claims or switches must happen just once, also when no answer comes. An order that is
// given again is then still the same one. An event, such as a watched advert or a find, is another each time.
// Any other change may be made twice, also a battle's report, which the server knows again by what it holds.
enum class Deal : uint8_t { None, Change, Order, Event };

// Stays an aggregate without constructors: get and post fill it by position, so path and verb must
// remain the first two members. An Operation is initialised from a finished Row as its base, which
// also relies on this.
struct Row {
    const char* path;  // behind the server's address
    Verb verb = Verb::Post;
    bool isShared = false;  // sent to the shared service, which may have an address of its own
    Token renewal = Token::Stale;
    bool resends = true;  // after an empty reply, once more with a new token
    Deal deal = Deal::None;
    bool isOfBattle = false;                        // it means the latest battle, and does not name it
    bool packsRequest = false, packsReply = false;  // protocol-buffer bytes as the envelope's data
    bool isRaw = false;                             // such bytes alone
    bool zipsRequest = true, zipsReply = true;
    bool dataMayLack = false;  // of a packed reply: the code then still counts
    bool raises = false;       // a reply that does not decode is a failure, not a missing reply

    // Copies the row and sets one member through a pointer to member, so rows can be chained in
    // constant expressions and the original stays as it was. For example, post(p).once().change()
    // starts with resends true and deal None, then gets resends false, then deal Change, and keeps
    // all other defaults. T is deduced from both arguments, so the value must have exactly the
    // member's type.
    template <class T> constexpr Row with(T Row::* member, T value) const {
        Row r = *this;
        r.*member = value;
        return r;
    }
    constexpr Row shared() const { return with(&Row::isShared, true); }
    constexpr Row token(Token t) const { return with(&Row::renewal, t); }
    // Turns off only the automatic second attempt after an empty reply. It says nothing of the
    // deal: a row can be both once and order, and the same order may then still be given again by
    // the caller.
    constexpr Row once() const { return with(&Row::resends, false); }
    // This, order and event write the same member, so a row has one deal and the last call in the
    // chain wins.
    constexpr Row change() const { return with(&Row::deal, Deal::Change); }
    constexpr Row order() const { return with(&Row::deal, Deal::Order); }
    constexpr Row event() const { return with(&Row::deal, Deal::Event); }
    constexpr Row ofBattle() const { return with(&Row::isOfBattle, true); }
    constexpr Row packedRequest() const { return with(&Row::packsRequest, true); }
    constexpr Row packedReply() const { return with(&Row::packsReply, true); }
    constexpr Row packed() const { return packedRequest().packedReply(); }
    // Also turns off zipping of the reply, but leaves zipsRequest at true. The packing flags stay
    // false, as those speak of data inside an envelope.
    constexpr Row raw() const { return with(&Row::isRaw, true).plainReply(); }
    constexpr Row plainRequest() const { return with(&Row::zipsRequest, false); }
    constexpr Row plainReply() const { return with(&Row::zipsReply, false); }
    // Belongs with packedReply; on a row whose reply is not packed it has no meaning.
    constexpr Row orNoData() const { return with(&Row::dataMayLack, true); }
    constexpr Row raising() const { return with(&Row::raises, true); }
};
constexpr Row get(const char* path) { return {path, Verb::Get}; }
// Leaves every setting at its default: the verb is Post, the token is Stale, an empty reply leads
// to one resend, both directions are zipped and there is no deal.
constexpr Row post(const char* path) { return {path}; }

// A request of void has no body, a reply of void is not read; of a Record only code and message count.
template <class Request, class Reply> struct Operation : Row {};

// The row comes last as variadic arguments, so a comma in it would not break the macro. Being
// inline, the constant is one and the same object in every source file that includes the header.
#define CALL(name, request, reply, ...)                                                                      \
    inline constexpr Operation<request, reply> name { __VA_ARGS__ }
// Most operations name their records.
#define GET(name, path, ...) CALL(name, void, name##ResponseData, get(path) __VA_ARGS__)
// Pastes the record names from the operation's name, so renaming an operation here also changes
// which types it needs. The modifiers start with a dot and attach to post(path): SelectAccount
// becomes post("api/account/SelectAccount/").once().packed() with SelectAccountRequestData and
// SelectAccountResponseData. Operations whose records are named otherwise must use CALL.
#define POST(name, path, ...) CALL(name, name##RequestData, name##ResponseData, post(path) __VA_ARGS__)

// ---- the account of this device
CALL(GetAccounts, GetAccountRequestData, GetAccountsResponseData,
     post("api/account/GetAccounts/").once().packed());
POST(SelectAccount, "api/account/SelectAccount/", .once().packed());
GET(GetAccount, "api/account/GetAccount/", .once().packedReply().orNoData());
CALL(CheckBan, APICheckBanRequestData, APICheckBanResponseData, post("api/account/CheckBan/").once().raw());
// Kept goes with once wherever it is used in this table, since a resend would fetch a new token
// after all.
CALL(GetBotName, APIGetBotNameRequestData, APIGetBotNameResponseData,
     post("api/battle/GetBotName/").token(Token::Kept).once().raw());

// ---- social sign-in, money and invitations
POST(LinkDeviceToSocial, "api/facebook/LinkDeviceToSocial/", .token(Token::Kept).once().change().raising());
CALL(CheckSocialHasLinkToDevice, CheckSocialHasLinkToDeviceRequestData, Record,
     post("api/facebook/CheckSocialHasLinkToDevice/").token(Token::Kept).once().raising());
// An order that is not resent by itself: after an empty reply the exchange may have happened, and
// giving the order again still means the same exchange.
CALL(UpdateCash, UpdateCashRequestData, ShopCashResponseData,
     post("api/pay/UpdateCash/").once().order().raising());
CALL(CreateInviteFriendFirebase, UpdateFirebaseInviteRequestData, UpdateFirebaseInviteResponData,
     post("api/firebase/CreateInviteFriendFirebase/").token(Token::Kept).once().raising());
CALL(UpdateInviteFriendFirebase, UpdateFirebaseInviteRequestData, Record,
     post("api/firebase/UpdateInviteFriendFirebase/").token(Token::Kept).once().raising());

// ---- profile, name, energy and progress
GET(GetInfoCurrency, "api/account/GetInfoCurrency/");
GET(GetProfile, "api/account/GetProfile/", .packedReply());
POST(GetOtherProfile, "api/account/GetOtherProfile/");
CALL(UpdateWeaponEquipped, UpdateWeaponEquippedRequestData, Record,
     post("api/account/UpdateWeaponEquipped/").order());
CALL(UpdateNicknameAndRegion, UpdateNicknameAndRegionRequestData, Record,
     post("api/account/UpdateNicknameAndRegion/").once().change());
// Takes the same request record as UpdateNicknameAndRegion, but as an order, because a repeated
// change must not cost gold twice.
CALL(UpdateNickNameAndRegionWithGold, UpdateNicknameAndRegionRequestData, Record,
     post("api/account/UpdateNicknameAndRegionWithGold/").order().shared());
CALL(CheckNickname, CheckNicknameRequestData, Record, post("api/account/CheckNickname/").once());
// The verb does not tell whether a call changes anything. This is a get without a body and still
// an order, so go by the deal.
CALL(TutorialReward, void, ClaimRewardsResponseData, get("api/account/RewardTutorial/").order());
GET(GetEnergy, "api/account/GetEnergy/");
// Borrows the request record of CheckNickname, so a change to that record alters this call too.
CALL(AdRewardFreeEnergy, CheckNicknameRequestData, AdRewardFreeEnergyResponseData,
     post("api/reward/AdRewardFreeEnergy/").event());
POST(BuyEnergy, "api/account/BuyEnergy/", .order());
// An order in spite of its name, so it must not be treated as a plain query.
POST(GetSubscription, "api/account/GetSubscription/", .order());
CALL(UpdateRegion, UpdateCountryRequestData, UpdateCountryResponseData,
     post("api/account/UpdateCountry/").once().change());
CALL(PlayTime, SkipTutorialRequestData, SkipTutorialResponseData, post("api/account/PlayTime/").once());
// Shares its request record with PlayTime and SkipTutorial, but its reply is void, so even a
// refusal by the server goes unread.
CALL(PlayTutorial, SkipTutorialRequestData, void, post("api/account/PlayTutorial/").once());
POST(SkipTutorial, "api/account/SkipTutorial/", .once().change());
// Each row with Token::None is also once, because the second attempt would bring a new token to a
// call that goes out without any.
CALL(UpdateStatus, UpdateStatusRequestData, void,
     post("api/account/UpdateStatus/").token(Token::None).once());

// ---- arsenal
POST(BuyWeapon, "api/weapon/BuyWeapon/", .order());
POST(EquipWeapon, "api/weapon/EquipWeapon/", .change());
POST(UpgradeWeapon, "api/weapon/UpgradeWeapon/", .order());
POST(UnlockUpgradeWeapon, "api/weapon/UnlockUpgradeWeapon/", .order());
// Keeps the resend, unlike the matching armour, turret and supporter calls, which are once.
POST(AdUpgradeRateWeapon, "api/weapon/AdUpgradeRateWeapon/", .event());
POST(EquipScope, "api/weapon/EquipScope/", .once().change());
POST(BuyAmmo, "api/weapon/BuyAmmo/", .order());
POST(UseAmmo, "api/weapon/UseAmmo/", .change());
POST(AddAmmo, "api/weapon/AddAmmo/", .event());
POST(BuyArmor, "api/armor/BuyArmor/", .once().order());
POST(EquipArmor, "api/armor/EquipArmor/", .once().order());
POST(UpgradeArmor, "api/armor/UpgradeArmor/", .once().order());
POST(UpgradeAllArmor, "api/armor/UpgradeAllArmor/", .once().order());
POST(UnlockUpgradeArmor, "api/armor/UnlockUpgradeArmor/", .once().order());
POST(AdUpgradeRateArmor, "api/armor/AdUpgradeRateArmor/", .once().event());
POST(BuyTurret, "api/armor/BuyTurret/", .order());
POST(EquipTurret, "api/armor/EquipTurret/", .change());
POST(UpgradeTurret, "api/armor/UpgradeTurret/", .order());
POST(UpgradeAllTurret, "api/armor/UpgradeAllTurret/", .order());
POST(UnlockUpgradeTurret, "api/armor/UnlockUpgradeTurret/", .once().order());
POST(AdUpgradeRateTurret, "api/armor/AdUpgradeRateTurret/", .once().event());
POST(MoreSupporter, "api/supporter/MoreSupporter/", .event());
POST(UpgradeSupporter, "api/supporter/UpgradeSupporter/", .once().order());
POST(UpgradeAllSupporter, "api/supporter/UpgradeAllSupporter/", .once().order());
POST(AdUpgradeRateSupporter, "api/supporter/AdUpgradeRateSupporter/", .once().event());
POST(BuyBooster, "api/booster/BuyBooster/", .once().order());
// The request names only the booster type and not whether it should be on or off, yet the call
// both equips and unequips. Made twice it could undo itself, hence an order and not a change.
POST(EquipBooster, "api/booster/EquipBooster/", .once().order());
POST(UseBooster, "api/booster/UseBooster/", .once().change());
// Two pickups of the same type and amount have equal requests, yet both must count. As an order
// the second could pass for the first.
POST(AddBooster, "api/booster/AddBooster/", .once().event());
GET(GetTicket, "api/ticket/GetTicket/", .once());
POST(BuyTicket, "api/ticket/BuyTicket/", .once().order());
POST(EquipTicket, "api/ticket/EquipTicket/", .once().order());
POST(AddTicket, "api/ticket/AddTicket/", .once().event());
POST(BuyAvatar, "api/account/BuyAvatar/", .order());

// ---- mail, quests and offers
GET(GetMailNews, "api/mailbox/GetMailNews/", .once().packedReply());
// Needs CALL, because GET would paste GetMailRewardsResponseData, while the record is named in the
// singular.
CALL(GetMailRewards, void, GetMailRewardResponseData, get("api/mailbox/GetMailReward/").once().packedReply());
CALL(GetMailPurchases, void, GetMailPurchaseResponseData, get("api/mailbox/GetMailPurchase/").packedReply());
// The three read calls share one request record holding only a mail id, so the path alone tells
// the kind of mail.
CALL(ReadMailNews, ReadMailNewsRequestData, Record, post("api/mailbox/ReadMailNews/").once().change());
CALL(ReadMailRewards, ReadMailNewsRequestData, Record, post("api/mailbox/ReadMailReward/").once().change());
CALL(ReadMailPurchases, ReadMailNewsRequestData, Record,
     post("api/mailbox/ReadMailPurchase/").once().change());
CALL(ClaimMailRewards, ClaimMailRewardRequestData, ClaimRewardsResponseData,
     post("api/mailbox/ClaimMailReward/").order());
CALL(ClaimMailPurchase, ClaimMailRewardRequestData, ClaimRewardsResponseData,
     post("api/mailbox/ClaimMailPurchase/").order());
// Only reads, but posts because the account level has to travel in a body; therefore it has no
// deal.
CALL(GetMainQuest, GetQuestRequestData, GetQuestsResponseData,
     post("api/quest/GetMainQuests/").once().packedReply());
CALL(GetDailyQuest, GetQuestRequestData, GetQuestsResponseData,
     post("api/quest/GetDailyQuests/").once().packedReply());
POST(ChangeDailyQuest, "api/quest/ChangeDailyQuest/", .once().order());
CALL(UnlockDailyQuest, UnlockDailyQuestRequestData, Record,
     post("api/quest/UnlockDailyQuest/").once().order());
CALL(ClaimMainQuest, ClaimQuestRequestData, ClaimQuestResponseData,
     post("api/quest/ClaimRewardsMainQuest/").once().order());
CALL(ClaimDailyQuest, ClaimQuestRequestData, ClaimQuestResponseData,
     post("api/quest/ClaimRewardsDailyQuest/").once().order());
// The only quest claim that sends the owned weapons. Its reply record is shared with the other
// claims, but fills Rewards here alone.
CALL(ClaimBigQuest, ClaimRewardsBigQuestRequestData, ClaimQuestResponseData,
     post("api/quest/ClaimRewardsBigQuest/").once().order());
CALL(GetPlayerOffer, void, GetEventsResponseData, get("api/event/GetEvents/").packedReply());

// ---- battle results
POST(BattleResult, "api/battle/reward/SendBattleResult/", .change().shared().packed());
// Has the same path and request record as AdRewardEndGame below, but is packed, shared and an
// order. An equal request after the next battle means another battle, which is what ofBattle
// marks.
CALL(AdsDoubleReward, AdRewardEndGameRequestData, AdRewardEndGameResponseData,
     post("api/reward/AdRewardEndGame/").order().ofBattle().shared().packed());
// Unlike the advert row it goes to the main service, and its reply may come without data.
CALL(GoldDoubleReward, AdRewardEndGameRequestData, AdRewardEndGameResponseData,
     post("api/reward/GoldRewardEndGame/").order().ofBattle().packed().orNoData());
// Packs only the request; of the reply, code and message count are enough.
CALL(BoosterDoubleReward, AdRewardEndGameRequestData, Record,
     post("api/reward/BoosterRewardEndGame/").once().packedRequest());
CALL(Respawn, RespawnRequestData, Record, post("api/battle/Respawn/").once());
GET(ReportPlayOfflineMode, "api/report/PlayOfflineMode/", .shared().once());

// ---- friends, leaderboards and the defence mode
GET(GetFriend, "api/friend/GetFriend/", .shared());
POST(AddFriend, "api/friend/AddFriend/", .change().shared());
POST(UnFriend, "api/friend/UnFriend/", .change());
POST(SearchFriend, "api/friend/SearchFriend/", .shared().once());
POST(FindAnonymous, "api/friend/FindAnonymous/", .shared().once());
CALL(GetLeaderboardWorld, GetDCLeaderboardWorldRequestData, GetLeaderboardResponseData,
     post("api/leaderboard/GetDCLeaderboardWorld/").shared().once().packedReply());
CALL(GetLeaderboardCountry, GetDCLeaderboardCountryRequestData, GetLeaderboardResponseData,
     post("api/leaderboard/GetDCLeaderboardCountry/").shared().once().packedReply());
// Answers with the same record as the world and country boards but unpacked, so
// GetLeaderboardResponseData has to decode in both forms.
CALL(GetLeaderboardFriend, GetLeaderboardFriendRequestData, GetLeaderboardResponseData,
     post("api/leaderboard/GetLeaderboardFriend/").shared().once());
CALL(GetTopDCLeaderBoard, void, GetTopDCLeaderboardResponseData,
     get("api/account/GetTopDCLeaderBoard/").shared().once());
GET(GetDunecrestProcess, "api/dunecrest/GetDunecrestProcess/", .once());
// Only the reply goes unzipped; the request is zipped as usual.
CALL(UpdateProcessAccount, UpdateProcessAccountRequestData, Record,
     post("api/data/UpdateDCProcessAccount/").change().plainReply());
CALL(GetLeaderboardDunecrest, GetLeaderBoardDunecrestRequestData, GetLeaderBoardDunecrestResponseData,
     post("api/dunecrest/GetLeaderBoardDunecrest/"));
CALL(GetLeaderboardDunecrestRank, GetDCLeaderboardRankRequestData, GetLeaderBoardDunecrestResponseData,
     post("api/leaderboard/GetDCLeaderboardRank/"));
POST(UpdateLeaderBoardDunecrest, "api/dunecrest/UpdateLeaderBoardDunecrest/");
CALL(StartBattleAnalytics, StartBattleAnalyticsRequestData, void,
     post("api/dunecrest/StartBattleAnalytics/").once());

// ---- versions, data files, and what is noted of the player
POST(GetVersion, "api/data/GetVersion/", .token(Token::None).once());
POST(GetSharedData, "api/data/GetSharedData/", .token(Token::None).once());
// Has the same records as GetSharedData and differs only in its path, so the compiler does not
// notice when the two are mixed up.
CALL(GetBattleData, GetSharedDataRequestData, GetSharedDataResponseData,
     post("api/data/GetBattleData/").token(Token::None).once());
CALL(GetMetaCollection, GetMetaFileCollectionRequestData, GetMetaFileCollectionResponseData,
     post("api/data/GetMetaFileCollection/").token(Token::None).once());
// The purchase logs send their event records as the body directly and do not read the reply.
CALL(LogPurchase, OrvaneProduct, void, post("api/pay/LogPurchase/").token(Token::Kept).once());
CALL(LogPurchaseDone, OrvanePurchaseEventArgs, void, post("api/pay/LogIAP/").token(Token::Kept).once());
CALL(LogPurchaseFail, OrvanePurchaseFail, void, post("api/pay/LogIAPFail/").token(Token::Kept).once());
CALL(LogPlayerInfo, UpdatePlayerInfoRequestData, void,
     post("api/account/UpdatePlayerInfo/").token(Token::Kept).once());
CALL(LogPlayerVersion, UpdatePlayerVersionRequestData, void,
     post("api/account/UpdatePlayerVersion/").token(Token::Kept).once());

// ---- rewards
CALL(AdRewardNewMap, void, Record, get("api/reward/AdRewardNewMap/").once().event());
POST(AdRewardFreeCrate, "api/reward/AdRewardFreeCrate/", .once().event());
CALL(AdRewardFreeGold, AdRewardFreeCrateRequestData, ClaimRewardsResponseData,
     post("api/reward/AdRewardFreeGold/").once().event());
// Because AdsDoubleReward uses this path too, a path is not a unique key of the table. The two
// differ in reply record, packing, service and deal.
CALL(AdRewardEndGame, AdRewardEndGameRequestData, ClaimRewardsResponseData,
     post("api/reward/AdRewardEndGame/").once().event());
// The one post without a body, which is why it is written with CALL and void.
CALL(WinComboReward, void, ClaimRewardsResponseData, post("api/reward/WinComboReward/").once().event());
// The only row that fetches a new token before each call, even when the present one would still
// do. An empty reply still leads to one more attempt.
CALL(CheckLevelUp, CheckLevelUpWithNameRequestData, IntResponseData,
     post("api/account/CheckLevelUpWithApp/").shared().token(Token::Always));
CALL(LevelUpReward, LevelUpRewardAsyncWithAppRequestData, LevelUpRewardResponseData,
     post("api/account/LevelUpRewardWithApp/").order().shared());
POST(ClaimInviteCycle, "api/invite/ClaimInviteCycle/", .once().order());
CALL(ClaimSoloCycle, ClaimInviteCycleRequestData, ClaimInviteCycleResponseData,
     post("api/account/ClaimSoloCycle/").once().order());
// As an order, a resent spin stays the same spin and does not place a second bet.
POST(Spin, "api/slot/Spin/", .order().shared());
// Needs CALL, since the reply record is spelled differently from what POST would paste.
CALL(SpinLeaderBoard, SpinLeaderBoardRequestData, SpinLeadearboardResponseData,
     post("api/slot/SpinLeaderBoard/"));
// Not a pure query: the reply can carry a reward list that the call itself granted.
GET(GetDailyGift, "api/gift/GetDailyGift/", .once());
GET(ClaimDailyGift, "api/gift/ClaimDailyGift/", .order());
GET(GetChest, "api/chest/GetChest/", .once());
POST(OpenChest, "api/chest/OpenChest/", .order());
// A get that changes the account; repeating it is harmless, hence change and not order.
CALL(UpdateRemoveAd, void, Record, get("api/account/UpdateShowAd/").once().change());

// ---- telemetry
CALL(GetTrackingSystem, GetTrackingConfigRequestData, GetTrackingConfigResponseData,
     post("api/tracking/GetTrackingSystem/").token(Token::None).once());
// The only row that sends its request unzipped. The reply flag keeps its default, which has no
// effect as the reply is not read.
CALL(LogSessionInfo, SessionInfoRequestData, void,
     post("api/analytic/LogSessionInfo/").token(Token::None).once().plainRequest());

#undef CALL
#undef GET
#undef POST

}
