// What battles and the start-up ask of the game server without the account cache.
#include "config/settings/ServiceSettings.h"
#include "net/api/C_ApiManager.h"
#include "net/api/ServerCall.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Dunecrest.h"

namespace game {

// ---- tutorial and energy

Response<SkipTutorialResponseData> C_ApiManager::PlayTime(int timeStep) {
    // The time step travels in Step of the request that SkipTutorial uses as well; only the
    // operation tells the two apart. A change to that request touches both.
    return api::with(api::PlayTime, &SkipTutorialRequestData::Step)(timeStep);
}

Response<SkipTutorialResponseData> C_ApiManager::SkipTutorial(int step) {
    return api::with(api::SkipTutorial, &SkipTutorialRequestData::Step)(step);
}

// Sent by api::note, which gives nothing back here, so the caller cannot learn whether the step
// arrived. The operations that use api::call or api::with return the server's reply instead.
void C_ApiManager::PlayTutorial(int step) {
    auto request = make<SkipTutorialRequestData>();
    request->Step = step;
    api::note(api::PlayTutorial, request);
}

// The device id is sent as the caller gives it, and is not taken from the settings.
void C_ApiManager::UpdateStatus(Text deviceId, int step) {
    auto request = make<UpdateStatusRequestData>();
    request->DeviceId = deviceId;
    request->Step = step;
    api::note(api::UpdateStatus, request);
}

Response<GetEnergyResponseData> C_ApiManager::GetStaticEnergy() { return api::call(api::GetEnergy); }

// The advert's unit id travels in the Nickname field, because this operation borrows the request
// of the nickname check. Renaming or checking that field affects adverts too.
Response<AdRewardFreeEnergyResponseData> C_ApiManager::StaticAdRewardFreeEnergy(Text adUnitId) {
    return api::with(api::AdRewardFreeEnergy, &CheckNicknameRequestData::Nickname)(adUnitId);
}

Response<BuyEnergyResponseData> C_ApiManager::StaticBuyEnergy(Ref<BuyEnergyRequestData> request) {
    return api::call(api::BuyEnergy, request);
}

// ---- what a battle uses up and finds

Response<UseAmmoResponseData> C_ApiManager::UseAmmo(int weaponId, int ammoType) {
    // Values are matched to fields by position: weaponId goes to WeaponID and ammoType to
    // AccessoryType. Both arguments are plain ints, so keep the two lists in the same order.
    return api::with(api::UseAmmo, &UseAmmoRequestData::WeaponID,
                     &UseAmmoRequestData::AccessoryType)(weaponId, ammoType);
}

Response<AddAmmoResponseData> C_ApiManager::AddAmmo(int weaponId, int ammoType, int amount, bool isPVE) {
    // AddAmmo(7, 2, 30, true) sends WeaponID 7, AccessoryType 2, Amount 30 and IsPVE true.
    return api::with(api::AddAmmo, &AddAmmoRequestData::WeaponID, &AddAmmoRequestData::AccessoryType,
                     &AddAmmoRequestData::Amount,
                     &AddAmmoRequestData::IsPVE)(weaponId, ammoType, amount, isPVE);
}

Response<UseBoosterResponseData> C_ApiManager::UseBooster(BoosterType kind) {
    return api::with(api::UseBooster, &UseBoosterRequestData::BoosterType)(kind);
}

Response<AddBoosterResponseData> C_ApiManager::AddBooster(Ref<AddBoosterRequestData> request) {
    // The caller fills the whole request; nothing is added or checked on the way.
    return api::call(api::AddBooster, request);
}

Response<AddTicketResponseData> C_ApiManager::AddTicket(int ticketId, int amount, bool isPVE) {
    return api::with(api::AddTicket, &AddTicketRequestData::TicketID, &AddTicketRequestData::Amount,
                     &AddTicketRequestData::IsPVE)(ticketId, amount, isPVE);
}

// DcScore is filled from GetDunecrestId() at the moment of the call, so the caller gives only the
// kind and the way of buying.
Response<MoreSupporterResponseData> C_ApiManager::MoreSupporter(BoosterType kind, int buyType) {
    auto request = make<MoreSupporterRequestData>();
    request->BoosterType = kind;
    request->BuyType = buyType;
    request->DcScore = ConfigDataHelper::GetDunecrestId();
    return api::call(api::MoreSupporter, request);
}

// ---- battle results

Response<BattleResultResponseData> C_ApiManager::BattleResult(Ref<BattleResultRequestData> result) {
    // Without a result nothing is sent, and the answer is null, which a caller must be ready for.
    return result ? api::call(api::BattleResult, result) : nullptr;
}

// The three reward operations share one request but differ in their reply, hence the template. The
// app's name is written into the caller's own object, which must not be null and keeps the name
// afterwards.
template <class Reply>
static Response<Reply> callForApp(const api::Operation<AdRewardEndGameRequestData, Reply>& operation,
                                  const Ref<AdRewardEndGameRequestData>& request) {
    request->AppName = C_ApiManager::productName;
    return api::call(operation, request);
}
Response<AdRewardEndGameResponseData> C_ApiManager::AdsDoubleReward(Ref<AdRewardEndGameRequestData> request) {
    return callForApp(api::AdsDoubleReward, request);
}
Response<AdRewardEndGameResponseData>
C_ApiManager::GoldDoubleReward(Ref<AdRewardEndGameRequestData> request) {
    return callForApp(api::GoldDoubleReward, request);
}
Response<Record> C_ApiManager::BoosterDoubleReward(Ref<AdRewardEndGameRequestData> request) {
    return callForApp(api::BoosterDoubleReward, request);
}

// Asks for one respawn at a time, and reads the mode from the player when called, not when the
// battle began.
Response<Record> C_ApiManager::Respawn() {
    return api::with(api::Respawn, &RespawnRequestData::PVE,
                     &RespawnRequestData::Amount)(player().IsPVEMode(), 1);
}

Response<ReportPlayOfflineModeResponseData> C_ApiManager::ReportPlayOfflineMode() {
    return api::call(api::ReportPlayOfflineMode);
}

Response<LevelUpRewardResponseData> C_ApiManager::StaticLevelUpReward() {
    // The product name is the only thing sent; the level is not part of the request.
    return api::with(api::LevelUpReward, &LevelUpRewardAsyncWithAppRequestData::AppName)(productName);
}

// ---- defence mode

Response<GetLeaderBoardDunecrestResponseData> C_ApiManager::GetLeaderboardDunecrest(int missionId) {
    // The mission id is what the request calls DunecrestId, here and in StartBattleAnalytics.
    return api::with(api::GetLeaderboardDunecrest,
                     &GetLeaderBoardDunecrestRequestData::DunecrestId)(missionId);
}

// Looks the board up by a score instead of a mission, but answers with the same kind of reply as
// GetLeaderboardDunecrest.
Response<GetLeaderBoardDunecrestResponseData> C_ApiManager::GetLeaderboardDunecrestRank(int score) {
    return api::with(api::GetLeaderboardDunecrestRank, &GetDCLeaderboardRankRequestData::Score)(score);
}

Response<UpdateLeaderBoardDunecrestResponseData>
C_ApiManager::UpdateLeaderBoardDunecrest(Ref<UpdateLeaderBoardDunecrestRequestData> run) {
    return api::call(api::UpdateLeaderBoardDunecrest, run);
}

// A note like PlayTutorial, so a battle can start without waiting for a reply.
void C_ApiManager::StartBattleAnalytics(int missionId) {
    auto request = make<StartBattleAnalyticsRequestData>();
    request->DunecrestId = missionId;
    api::note(api::StartBattleAnalytics, request);
}

// ---- data files and logs

template <class Request, class Reply>
static Response<Reply> callAsService(const api::Operation<Request, Reply>& operation) {
    // These calls carry the service's user and password from the settings in place of anything of
    // the player's. The request type is deduced from the operation and must have the fields User
    // and Pass, or this does not compile.
    auto& service = ServiceSettings::get();
    return api::with(operation, &Request::User, &Request::Pass)(service.user, service.password);
}
Response<GetSharedDataResponseData> C_ApiManager::GetSharedData() {
    return callAsService(api::GetSharedData);
}
Response<GetSharedDataResponseData> C_ApiManager::GetBattleData() {
    return callAsService(api::GetBattleData);
}
Response<GetMetaFileCollectionResponseData> C_ApiManager::GetMetaCollection() {
    return callAsService(api::GetMetaCollection);
}

// Adds the account id as it is at the moment of logging. The result is true whatever becomes of
// the note, so it must not be read as proof of delivery.
template <class Request>
static bool log(const api::Operation<Request, void>& operation, const Ref<Request>& request) {
    api::note(operation, request, player().AccountID);
    return true;
}
// The argument chooses the event: a product alone logs a purchase, the purchase's event arguments
// log its completion, and a product with a reason logs a failure.
bool C_ApiManager::LogIAP(Ref<OrvaneProduct> product) { return log(api::LogPurchase, product); }
bool C_ApiManager::LogIAP(Ref<OrvanePurchaseEventArgs> purchase) {
    return log(api::LogPurchaseDone, purchase);
}
// A note takes a single record, so the product and the reason are wrapped in one. The reason is
// passed on as a bare number.
bool C_ApiManager::LogIAP(Ref<OrvaneProduct> product, int failureReason) {
    auto failure = make<OrvanePurchaseFail>();
    failure->product = product;
    failure->failureReason = failureReason;
    return log(api::LogPurchaseFail, failure);
}
// Calls api::note itself, so the account id that log() adds is not passed along; LogPlayerVersion
// does the same.
bool C_ApiManager::LogPlayerInfo(Ref<UpdatePlayerInfoRequestData> info) {
    api::note(api::LogPlayerInfo, info);
    return true;
}
bool C_ApiManager::LogPlayerVersion(Ref<UpdatePlayerVersionRequestData> version) {
    api::note(api::LogPlayerVersion, version);
    return true;
}

// ---- invitations

Response<UpdateFirebaseInviteResponData>
C_ApiManager::CreateInviteFriendFirebaseAsync(Ref<UpdateFirebaseInviteRequestData> request) {
    // Returns the reply itself and not a future, in spite of the name. A caller that must not wait
    // has to run it through startFuture, as LinkDeviceToSocialAsync does with its call.
    return api::call(api::CreateInviteFriendFirebase, request);
}
Response<Record> C_ApiManager::UpdateInviteFriendFirebaseAsync(Ref<UpdateFirebaseInviteRequestData> request) {
    return api::call(api::UpdateInviteFriendFirebase, request);
}

}
