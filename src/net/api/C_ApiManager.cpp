/*
 * Answers the game's API messages by calling the server, and holds the addresses and tokens that
 * these calls and the realtime connection use. SocketLink registers the methods as handlers on
 * SocketO, and SocketUnlink removes them. InitAPI chooses the addresses first and then fetches the
 * access token from the chosen server. Addresses and tokens are static, so they outlast the
 * component. The account calls return their response directly, while CheckBan and GetBotName work
 * in the background and report through callbacks.
 */
#include "net/api/C_ApiManager.h"
#include "config/model/Connection.h"
#include "config/rules/Find.h"
#include "config/settings/ServiceSettings.h"
#include "engine/device/Phone.h"
#include "engine/net/Http.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/Steps.h"
#include "net/api/ServerCall.h"
#include "state/Config.h"
#include "state/queries/Connection.h"

namespace game {

REGISTER_COMPONENT(C_ApiManager, OPERATION(ButtonMockupAPI));

std::string C_ApiManager::baseAddress, C_ApiManager::sharedAddress;
Text C_ApiManager::accessToken = "", C_ApiManager::sharedToken = "";
const std::string C_ApiManager::authourName = "Bearer ";
Text C_ApiManager::productName, C_ApiManager::region;

// ---- lifecycle

void C_ApiManager::OnComponentAwake() {
    productName = phone().programName;
    // Only fills an empty address. One chosen earlier by InitAPI or SwitchServer survives when the
    // component awakes again.
    if (baseAddress.empty()) baseAddress = sharedAddress = ServiceSettings::get().address;
}

// A method can be reached through SocketO only once it is registered, here or in one of the serve
// functions. SocketUnlink needs no matching line, as it removes all handlers together.
void C_ApiManager::SocketLink() {
    auto& out = *SocketO;
    out.InitAPI->Register({this, &C_ApiManager::InitAPI});
    out.SwitchServer->Register({this, &C_ApiManager::SwitchServer});
    out.GetAccounts->Register({this, &C_ApiManager::GetAccounts});
    out.SelectAccount->Register({this, &C_ApiManager::SelectAccount});
    out.GetAccount->Register({this, &C_ApiManager::GetAccount});
    out.CheckBan->Register({this, &C_ApiManager::CheckBan});
    out.GetBotName->Register({this, &C_ApiManager::GetBotName});
    out.LinkGoogle->Register({this, &C_ApiManager::LinkGoogle});
    out.LinkGameCenter->Register({this, &C_ApiManager::LinkGameCenter});
    out.LinkDeviceToSocial->Register({this, &C_ApiManager::LinkDeviceToSocial});
    out.LoadOldAccount->Register({this, &C_ApiManager::HandleLoadOldAccount});
    out.ChooseAnotherAccount->Register({this, &C_ApiManager::HandleChooseAnotherAccount});
    out.RequestBuyItem->Register({this, &C_ApiManager::RequestBuyItem});
    serveAsCarried();
    serveAccount();
    serveArsenal();
    serveMailAndQuests();
    serveRewards();
    serveSocial();
}

void C_ApiManager::OnComponentCreate() { Config::InitAllSetting(); }

// Every message with a handler got it from this component.
void C_ApiManager::SocketUnlink() { SocketO->UnRegisterHandlers(); }

void C_ApiManager::OnComponentDestroy() { SocketO->Dispose(); }

// ---- addresses and access token

void C_ApiManager::InitAPI() {
    auto connection = ConfigDataHelper::GetAPIConnectionConfig();
    auto& settings = ServiceSettings::get();
    // Addresses are settled in layers: the settings' own address, then the connection config, then
    // the server that the player selected. Those from the config or the server list pass through
    // settings.moved; the settings' own is taken as it is.
    baseAddress =
        connection->APIAddress.isEmpty() ? settings.address : settings.moved(connection->APIAddress.str());
    // This default is taken before a selected server is looked up. If the config names only A, and
    // the selected server has Url B but no SharedUrl, the base ends as B and the shared address
    // stays A.
    sharedAddress = connection->SharedAPIAddress.isEmpty()
                        ? baseAddress
                        : settings.moved(connection->SharedAPIAddress.str());
    if (!connection->ListServer) recordStep("C_ApiManager_InitAPI", false);
    if (auto chosen = find(connection->ListServer, &ServerItem::Name, Config::ServerSelected)) {
        if (!chosen->Url.isEmpty()) baseAddress = settings.moved(chosen->Url.str());
        if (!chosen->SharedUrl.isEmpty()) sharedAddress = settings.moved(chosen->SharedUrl.str());
    }
    // Must follow the choice of address, since the token is requested from baseAddress.
    GetAccessToken(false);
    recordStep("C_ApiManager_InitAPI", true);
}

void C_ApiManager::SwitchServer(Text serverUrl) {
    // An empty address is ignored. Only the base moves; sharedAddress, which the realtime
    // connection uses, stays.
    if (!serverUrl.isEmpty()) baseAddress = serverUrl.str();
}

Text C_ApiManager::GetAccessToken(bool isShared) {
    // One social id is sent at most, and Facebook goes before Google. With both linked, the Google
    // id is left empty in the request.
    bool byFacebook = !Config::FacebookID.isEmpty();
    Text facebook = byFacebook ? Config::FacebookID : "", google = byFacebook ? "" : Config::GoogleID;
    Text token;
    // A second attempt is made only if the first brought no token, so a brief failure does not
    // cost the player the session.
    for (int attempt = 0; attempt < 2 && token.isEmpty(); ++attempt)
        token = GetAccessToken(Config::DeviceID, facebook, google, "", Config::AccountID, isShared);
    recordStep("C_ApiManager_GetAccessToken", !token.isEmpty());
    // The result is stored even when it is empty, so after two failures the former token is gone
    // and callers must test for an empty one. The flag decides which of the two tokens is
    // replaced.
    return (isShared ? sharedToken : accessToken) = token;
}

Text C_ApiManager::GetAccessToken(Text deviceID, Text facebookID, Text googleID, Text gameCenterID,
                                  Text accountID, bool isShared) {
    // Each value is escaped by itself, so that a character such as & inside an id cannot begin a
    // new parameter. The build's id comes from Config, the other values from the caller.
    auto text = api::getText((isShared ? sharedAddress : baseAddress) + "api/token/get" +
                             "?deviceID=" + escapedForAddress(deviceID.view()) +
                             "&facebookID=" + escapedForAddress(facebookID.view()) +
                             "&googleID=" + escapedForAddress(googleID.view()) +
                             "&gameCenterID=" + escapedForAddress(gameCenterID.view()) +
                             "&buildID=" + escapedForAddress(Config::BuildID.view()) +
                             "&accountID=" + escapedForAddress(accountID.view()));
    // The body is a JSON string, so decoding it removes the quotes. An empty body and a JSON null
    // both end as "", which lets callers test with isEmpty alone.
    Text token = text.empty() ? nullptr : codec::fromJson<Text>(text);
    return token.isNull() ? "" : token;
}

// The address of the service is a setting; it answers the two letters of the country as a line.
Text C_ApiManager::GetRegionFromWeb() {
    std::string text = api::getText(ServiceSettings::get().countryAddress);
    // Strips the line's end and any tabs, so that "US" followed by a line break compares equal to
    // "US". Spaces are kept.
    std::erase_if(text, [](char c) { return c == '\t' || c == '\n' || c == '\r'; });
    return text;
}

// ---- the account of this device

template <class T> static Response<T> recorded(const Text& step, const Response<T>& response) {
    // Records whether a response came at all, not whether its ReturnCode is OK, and hands the
    // response through so that a call can be wrapped in place.
    recordStep(step, bool(response));
    return response;
}

Response<GetAccountsResponseData> C_ApiManager::GetAccounts(Ref<GetAccountRequestData> request) {
    return recorded("C_ApiManager_GetAccounts", api::call(api::GetAccounts, request));
}
Response<GetAccountResponseData> C_ApiManager::GetAccount() {
    // The response goes back to the caller even for a restricted or invalid account. Only the
    // stored account id is emptied, and that is posted to the world instead of being done within
    // the call.
    auto response = recorded("C_ApiManager_GetAccount", api::call(api::GetAccount));
    // Once it is banned or damaged, the player may choose another at the next start.
    if (response && (response->ReturnCode == ReturnCode::AccountRestricted ||
                     response->ReturnCode == ReturnCode::AccountIsInvalid))
        World::get().post([] { Config::SetAccountID(""); });
    return response;
}

Response<SelectAccountResponseData> C_ApiManager::SelectAccount(Ref<SelectAccountRequestData> request) {
    auto response = api::call(api::SelectAccount, request);
    // Three outcomes are told apart. No response is recorded as a failed step, OK as a successful
    // one, and a refusal by the server is not recorded; it goes back to the caller with its
    // ReturnCode.
    bool isRefused = response && response->ReturnCode != ReturnCode::OK;
    if (!isRefused) recorded("C_ApiManager_SelectAccount", response);
    if (!response || isRefused) return response;
    // From here on requests that read accessToken act for the selected account. The id is stored
    // only on this path, so a refused choice leaves the former account selected.
    accessToken = response->Data->AccessToken;
    // The id is copied into the lambda, as the caller may change or release the request before it
    // runs.
    World::get().post([account = request->AccountId] { Config::SetAccountID(account); });
    return response;
}

// Calls a raw operation on a worker; one of the actions hears of it on the main thread.
template <class Request, class Reply>
static void callInBackground(const api::Operation<Request, Reply>& operation, Ref<Request> request,
                             Action<void(Ref<Reply>)> success, C_ApiManager::Failed failure) {
    // The operation and the request are captured by value, because this function returns before
    // the worker is done. An error arrives as text and is wrapped in a Fault, since Failed takes
    // an exception pointer.
    startFuture([operation, request] { return api::callRaw(operation, request); })
        ->onSuccess(success)
        ->onError([failure](Text reason) { failure(std::make_exception_ptr(core::Fault(reason.str()))); });
}

void C_ApiManager::CheckBan(Action<void(Ref<APICheckBanResponseData>)> success, Failed failure) {
    // The ids are copied from Config at the moment of the call, so a later change of account does
    // not alter a check under way. Unlike GetAccessToken, this sends the Google and Facebook ids
    // side by side.
    auto request = make<APICheckBanRequestData>();
    request->DeviceID = Config::DeviceID;
    request->IP = "";
    request->GoogleID = Config::GoogleID;
    request->GameCenterID = Config::GameCenterID;
    request->FacebookID = Config::FacebookID;
    callInBackground(api::CheckBan, request, success, failure);
}

void C_ApiManager::GetBotName(Ref<APIGetBotNameRequestData> request,
                              Action<void(Ref<APIGetBotNameResponseData>)> success, Failed failure) {
    callInBackground(api::GetBotName, request, success, failure);
}

void C_ApiManager::ButtonMockupAPI() {
    // Shown before the request starts, and hidden by both callbacks, so that a failure does not
    // leave it on screen. They capture Wait itself and not the component, which may be gone when
    // the answer comes.
    Wait->setActive(true);
    auto request = make<APIGetBotNameRequestData>();
    request->Rank = rank;
    request->Count = count;
    GetBotName(
        request, [wait = Wait](Ref<APIGetBotNameResponseData>) { wait->setActive(false); },
        [wait = Wait](std::exception_ptr) { wait->setActive(false); });
}

}
