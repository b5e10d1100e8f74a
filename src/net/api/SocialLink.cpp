// Ties the account to the player's sign-in with the maker of the phone, so that another device finds it
// again.
#include "config/model/Telemetry.h"
#include "config/settings/ServiceSettings.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/device/Phone.h"
#include "engine/device/SignIn.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/Steps.h"
#include "net/SignalRManager.h"
#include "net/api/C_ApiManager.h"
#include "net/api/ServerCall.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Connection.h"
#include "text/PopupTexts.h"

namespace game {

// What the settings keep of one kind of sign-in.
struct Social {
    // The code here passes only 1, after a failed sign-in as well as after a link, so 1 tells that
    // an attempt was made and not that a link exists.
    void (*setLinked)(int);
    void (*setId)(const Text& id, const Text& email);
    PopupConfirmEnum oldAccount;  // asks whether to move to the account that the sign-in belongs to
};
// Picks the setters by kind, and whatever is neither Facebook nor Google falls to Game Center. The
// three are static, so the reference stays valid however long a callback keeps using it.
static const Social& of(ConnectSocialType type) {
    static const Social facebook{&Config::SetLinkedFB, &Config::SetFacebookID,
                                 PopupConfirmEnum::LoadOldAccount},
        google{&Config::SetLinkedGG, &Config::SetGoogleID, PopupConfirmEnum::LoadOldAccountGG},
        gameCenter{&Config::SetLinkedGC, &Config::SetGameCenterID, PopupConfirmEnum::LoadOldAccountGC};
    return type == ConnectSocialType::Facebook ? facebook
           : type == ConnectSocialType::Google ? google
                                               : gameCenter;
}

// True means that the player has already been shown the network popup, so a caller only has to
// return. Asking has that side effect, which is why it should be asked once and late.
bool C_ApiManager::isOffline() {
    if (!ConfigDataHelper::NoInternet()) return false;
    SocketO->ShowPopupResult->Publish(PopupContent::NetworkError());
    return true;
}

// ---- signing in. An attempt that fails counts as made, and is not repeated by itself.

void C_ApiManager::LinkGoogle(bool autoLink) { link(ConnectSocialType::Google, autoLink); }
void C_ApiManager::LinkGameCenter(bool autoLink) { link(ConnectSocialType::GameCenter, autoLink); }

// Fetches a token in the background. Nobody waits for the result here, and the call that led to it
// is not made again.
static void renewToken() {
    startFuture([] { return C_ApiManager::GetAccessToken(false); });
}

// An id kept from an earlier link goes straight to the server; otherwise the player signs in first
// and signedIn carries on. Whatever is not Google is treated as Game Center here.
void C_ApiManager::link(ConnectSocialType type, bool autoLink) {
    bool google = type == ConnectSocialType::Google;
    bool offline = isOffline();
    // Recorded before the return, so that an attempt made offline is counted too, as a failed
    // step.
    recordStep(google ? "C_ApiManager_LinkGoogle" : "C_ApiManager_LinkGameCenter", !offline);
    if (offline) return;
    Text known = google ? Config::GoogleID : Config::GameCenterID;
    if (!known.isEmpty()) {
        LinkDeviceToSocialAsync(known, google ? Config::GoogleEmail : Config::GameCenterEmail, type,
                                autoLink);
        return;
    }
    if (google && !playerSignIn().isSupported()) return;
    if (playerSignIn().isSignedIn()) return signedIn(true, type, autoLink);
    // The sign-in answers later, so the callback posts the rest to the world instead of doing it
    // on the spot, and tests the manager before using it.
    playerSignIn().signIn([self = Ref<C_ApiManager>(this), type, autoLink](bool success) {
        World::get().post([=] {
            if (self) self->signedIn(success, type, autoLink);
        });
    });
}

// A failure is marked in the settings, but a success without a user id changes nothing. With an
// id, the link is asked for with an empty e-mail, and that is what the settings keep if the server
// agrees.
void C_ApiManager::signedIn(bool success, ConnectSocialType type, bool autoLink) {
    if (!success) {
        of(type).setLinked(1);
        if (type == ConnectSocialType::GameCenter) renewToken();
    } else if (Text id = playerSignIn().userId(); !id.isEmpty())
        LinkDeviceToSocialAsync(id, "", type, autoLink);
}

// ---- linking on the server

Response<LinkDeviceToSocialResponseData> C_ApiManager::LinkDeviceToSocial(Text socialID, Text email,
                                                                          ConnectSocialType type) {
    // Waits for the server, so it is run inside startFuture. A token is fetched first only if none
    // is held.
    if (accessToken.isEmpty()) accessToken = GetAccessToken(Config::DeviceID, "", "", "", "", false);
    auto request = make<LinkDeviceToSocialRequestData>();
    request->SocialID = socialID;
    request->Email = email;
    request->ConnectSocialType = type;
    request->ProductName = productName;
    auto response = api::call(api::LinkDeviceToSocial, request);
    // A reply can be missing, carry another code or lack its data; only when all three are in
    // order is the token replaced. The reply is returned as it came, so the caller can tell these
    // cases apart.
    bool isLinked = response && response->ReturnCode == ReturnCode::OK && response->Data;
    if (isLinked) accessToken = response->Data->AccessToken;
    recordStep("C_ApiManager_LinkDeviceToSocial", isLinked);
    return response;
}

void C_ApiManager::LinkDeviceToSocialAsync(Text socialID, Text email, ConnectSocialType type, bool autoLink) {
    auto take = [=, self = Ref(this)](Response<LinkDeviceToSocialResponseData> response) {
        // Without a reply nothing is marked, and the settings stay as they were.
        if (!response) return;
        switch (response->ReturnCode) {
        case ReturnCode::OK:
            // The settings below are written even if the manager is gone; only the popup and the
            // message need it.
            if (self && self->SocketO->LinkSocialSuccess) self->linked(type, socialID, autoLink);
            of(type).setLinked(1);
            of(type).setId(socialID, email);
            break;
        // Both codes keep the present account id, but only AlreadyLinked with data names another
        // account to offer. Neither marks the link as made; that waits for the player's answer.
        case ReturnCode::AlreadyLinked:
        case ReturnCode::ReNewSocial:
            Config::SetAccountID(player().AccountID);
            if (self && response->ReturnCode == ReturnCode::AlreadyLinked && response->Data)
                self->offerOldAccount(type, socialID, email, response->Data->AccountId);
            break;
        case ReturnCode::TokenExpired:
        case ReturnCode::NotFound:
        case ReturnCode::TooManyRequests:
            renewToken();
            break;
        default:
            break;
        }
    };
    startFuture([=, self = Ref(this)] {
        return self->LinkDeviceToSocial(socialID, email, type);
    })->onSuccess(take);
}

// The success popup is left out for an automatic link, which the player did not ask for. The
// account id is saved before the message goes out, so its listeners find it in the settings.
void C_ApiManager::linked(ConnectSocialType type, Text socialID, bool autoLink) {
    if (!autoLink) SocketO->ShowPopupNotify->Publish("LINK DEVICE TO SOCIAL SUCCESSFULLY !!!");
    Config::SetAccountID(player().AccountID);
    SocketO->LinkSocialSuccess->Publish(type, socialID);
}

// The action works on copies of its values and does not touch the manager. If there is no hub, the
// other device is not told, but the settings still move to the old account.
void C_ApiManager::offerOldAccount(ConnectSocialType type, Text socialID, Text email, Text accountID) {
    SocketO->ShowPopupConfirmWithAction->Publish(of(type).oldAccount, [=] {
        if (auto* hub = SignalRManager::Instance())
            hub->SendPrivateMessage(accountID, MessageType::LoginOnOtherDevice, "");
        of(type).setLinked(1);
        of(type).setId(socialID, email);
        Config::SetAccountID(accountID);
    });
}

Response<Record> C_ApiManager::CheckSocialHasLinkToDevice(Text socialID, ConnectSocialType type) {
    return api::with(api::CheckSocialHasLinkToDevice, &CheckSocialHasLinkToDeviceRequestData::SocialID,
                     &CheckSocialHasLinkToDeviceRequestData::ConnectSocialType)(socialID, type);
}

// ---- changing accounts

// The menus start again from scratch, with the other account.
void C_ApiManager::HandleLoadOldAccount() {
    // Tested before anything is cleared, so that offline the present account stays whole. The
    // scene is loaded last, when the old player data has been replaced by an empty record.
    if (isOffline()) return;
    SocketO->ClearAccountData->Publish();
    Config::PlayerData = make<ExtendedPlayerData>();
    Config::IsPlayed = false;
    Config::SetLinkedFB(1);
    Assets::get().loadScene("scene_Feature");
}

void C_ApiManager::HandleChooseAnotherAccount() {
    if (isOffline()) return;
    Log::info("Choose Another Account");
    phone().open(ServiceSettings::get().logoutAddress);
}

void C_ApiManager::RequestBuyItem(Ref<ShopItemInfo> item) {
    // Types above Cash up to and including Pack pass, and others are dropped without a word. The
    // connection is tested last, so the network popup appears only for an item that could be
    // bought. The item must not be null.
    if (item->Type <= ShopType::Cash || item->Type > ShopType::Pack || isOffline()) return;
    SocketO->BuyProduct->Publish(item->ProductID);
}

}
