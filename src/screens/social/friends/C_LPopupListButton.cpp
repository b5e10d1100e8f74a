/*
 * Offers, for one tapped player, the buttons that fit the friendship with them, and carries out
 * what is chosen. Init takes the player and the place of the tap, then ShowListButton picks the
 * buttons and Place puts the panel on the screen. The friendship buttons pass IsOpen and end in
 * Answer, which asks the server, tells the other player and closes the popup. These steps share
 * playerInfo, which has no value before Init, so the actions test it first.
 */
#include "screens/social/friends/C_LPopupListButton.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Features.h"
#include "config/model/Leaderboards.h"
#include "config/model/Modes.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Friends.h"
#include "engine/scene/World.h"
#include "engine/ui/Rectangle.h"
#include "net/SignalRManager.h"
#include "screens/social/PlayerName.h"
#include "screens/social/friends/Outdated.h"
#include "screens/social/lobby/Invitations.h"
#include "state/ExtendedPlayerData.h"
#include "state/PackageCheck.h"
#include "state/queries/Features.h"
#include "state/queries/Modes.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/Caption.h"
#include "widgets/ServerRequest.h"
#include "widgets/offers/Backstage.h"

namespace game {

REGISTER_COMPONENT(C_LPopupListButton);

void C_LPopupListButton::SocketLink() {
    SocketO->Init->Register({this, &C_LPopupListButton::Init});
    // Only news of this player is taken: the buttons must not turn to somebody else.
    auto take = [this](const Ref<PlayerInfoLeaderboard>& changed) {
        // Swaps the record that later clicks read, for instance its State in ShowChat. The buttons
        // themselves are chosen again only by the next Init.
        if (changed && playerInfo && changed->AccountId == playerInfo->AccountId) playerInfo = changed;
    };
    SocketO->OnFriendChange->Register(
        [take](auto, Ref<PlayerInfoLeaderboard> changed, bool) { take(changed); });
    SocketO->OnSearchFriendChange->Register(
        [take](auto, Ref<PlayerInfoLeaderboard> changed) { take(changed); });
}

void C_LPopupListButton::OnComponentCreate() {
    for (auto& close : {CloseButton, CloseButton2})
        close->onClick.add({SocketO->HideThis, &TED_VoidMessage<>::Publish});
    ProfileButton->onClick.add({this, &C_LPopupListButton::ShowProfile});
    ChatButton->onClick.add({this, &C_LPopupListButton::ShowChat});
    AddFriendButton->onClick.add([this] { AddFriend(AddFriendButton, FriendType::Pending); });
    AceptButton->onClick.add([this] { AddFriend(AceptButton, FriendType::Acept); });
    CancelButton->onClick.add([this] {
        if (IsOpen(CancelButton)) UnFriend();
    });
    UnFriendButton->onClick.add({this, &C_LPopupListButton::ConfirmUnFriend});
    WaitingFriendConfirm->onClick.add([this] {
        // AceptButton alone decides for both, so the two answers appear and vanish together. The
        // panel is then placed anew, as its size may have changed with them.
        bool shows = !AceptButton->object()->isSelfActive();
        AceptButton->object()->setActive(shows);
        CancelButton->object()->setActive(shows);
        Place();
    });
    using C = C_LPopupListButton;
    for (auto [button, act] : {std::pair{InviteToLobbyButton, &C::InviteToLobby},
                               {SoloWithFriendButton, &C::SoloWithFriend},
                               {PlayWithFriendButton, &C::PlayWithFriend},
                               {KickButton, &C::Kick}})
        if (button) button->onClick.add({this, act});
    if (auto battle = GameClient::Instance())
        battle->ConditionRejoinRoom->AddListener({this, &C::ConditionRejoinRoom});
}

void C_LPopupListButton::OnComponentDestroy() {
    if (auto battle = GameClient::Instance())
        battle->ConditionRejoinRoom->RemoveListener({this, &C_LPopupListButton::ConditionRejoinRoom});
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- whom it is about

void C_LPopupListButton::Init(Ref<PlayerInfoLeaderboard> player, Vec3 place) {
    if (player) {
        auto known = SocketI->GetPlayerInfo->Call(player->AccountId);
        // A record the inputs already know is preferred to the one that was handed in. With a null
        // player the previous one stays.
        playerInfo = known ? known : player;
    }
    if (auto answer = SocketI->GetAccount->Call()) myPlayerInfo = answer->Data;
    place_ = place;
    ShowListButton();
    Place();
}

// Reads playerInfo without a test, so callers must have made sure that there is one.
bool C_LPopupListButton::IsMe() const {
    return myPlayerInfo && myPlayerInfo->AccountInfo &&
           myPlayerInfo->AccountInfo->AccountID == playerInfo->AccountId;
}

void C_LPopupListButton::ShowListButton() {
    if (!playerInfo) return;
    ShowName(playerName, playerInfo->DisplayName);
    auto state = playerInfo->State;
    bool isMe = IsMe(), isFriend = state == FriendType::Acept || state == FriendType::Facebook;
    // Leans on the order of FriendType, from None to Facebook. A state outside it leaves the
    // buttons as they were, except for oneself, where everything handled below is hidden.
    if (!isMe && (state < FriendType::None || state > FriendType::Facebook)) return;
    // Only an accepted friend can count as online here. A friend of state Facebook is a friend
    // too, but gets no chat button, while somebody who is no friend does.
    bool isOnline = state == FriendType::Acept && playerInfo->Online;
    // Each button goes through here, so none of them is offered on one's own entry.
    auto show = [&](const Ref<Button>& button, bool shows) { button->object()->setActive(shows && !isMe); };
    show(AddFriendButton, state == FriendType::None);
    show(ChatButton, !isFriend || isOnline);
    show(UnFriendButton, isFriend);
    show(WaitingFriendConfirm, state == FriendType::Request);
    // The two answers start hidden; WaitingFriendConfirm unfolds them.
    show(AceptButton, false);
    show(CancelButton, false);
    for (auto& button : {InviteToLobbyButton, SoloWithFriendButton, PlayWithFriendButton, KickButton})
        if (button) show(button, false);
}

// The list lies where the player has tapped, but wholly on the screen.
void C_LPopupListButton::Place() {
    auto& area = *ContentHolder->parent();
    // Laid out first, because the sizes read below depend on which buttons are shown.
    area.layOut();
    Vec2 screen = area.size();
    // Turns 0 to 1 into an offset from the middle: on a screen 1000 wide, a tap at .1 gives -400.
    Vec2 at = (Vec2(place_) - .5f) * screen;
    // The panel reaches left and down from its corner, so only a lower bound is needed. If it is
    // 300 wide on that screen, the bound is 300 - 500 = -200. The tap at -400 is moved to -200,
    // and the left edge lands at -500, just on the border.
    ContentHolder->setAnchoredPosition(glm::max(at, ContentHolder->size() - screen * .5f));
}

// ---- friendship

bool C_LPopupListButton::IsOpen(const Ref<Button>& button) {
    auto features = ConfigDataHelper::GetFeatureConfig();
    if (features && features->E_LFriend) return true;
    SayComingSoon(button);
    return false;
}

void C_LPopupListButton::SayComingSoon(const Ref<Button>& button) {
    SocketO->ShowPopupOk->Publish(Format(UITextContent::ComingSoon(), CaptionOf(button)));
}

// The other player hears of it, and the popup is done.
template <class F> void C_LPopupListButton::Answer(F ask, MessageType tells) {
    // There are three ends: the list was outdated, no answer came, or the request was granted.
    // Each closes the popup, and only the last sends the other player a message.
    auto request = askServer(this, std::move(ask));
    auto giveUp = [this](const Phrase& reason) {
        return [this, &reason] {
            SocketO->ShowPopupOk->Publish(reason());
            SocketO->HideThis->Publish();
        };
    };
    OnOutdated(request, giveUp(FriendContent::Outdated));
    request->unanswered(giveUp(PopupContent::NotConnect));
    // The ID is copied now, since playerInfo may point to somebody else by the time the answer
    // arrives.
    request->then([this, tells, id = playerInfo->AccountId] {
        if (auto* hub = SignalRManager::Instance()) hub->SendPrivateMessage(id, tells, "");
        SocketO->HideThis->Publish();
    });
}

// Serves both asking and accepting: Pending starts a friendship, Acept agrees to one the other
// player has asked for.
void C_LPopupListButton::AddFriend(const Ref<Button>& button, FriendType state) {
    if (!IsOpen(button) || !playerInfo) return;
    auto request = make<AddFriendRequestData>();
    request->FriendID = playerInfo->AccountId;
    request->State = state;
    Answer([ask = SocketI->AddFriend, request] { return ask->Call(request); }, MessageType::AddFriend);
}

// Also withdraws from a request that was not accepted yet, since CancelButton calls it directly.
// UnFriendButton comes here by way of a confirmation.
void C_LPopupListButton::UnFriend() {
    if (!playerInfo) return;
    auto request = make<UnFriendRequestData>();
    request->FriendID = playerInfo->AccountId;
    Answer([ask = SocketI->UnFriend, request] { return ask->Call(request); }, MessageType::UnFriend);
}

void C_LPopupListButton::ConfirmUnFriend() {
    if (!IsOpen(UnFriendButton) || !playerInfo) return;
    SocketO->ShowPopupConfirmContentAction->Publish(
        Format(UITextContent::UnfriendConfirm(), NameInText(playerInfo->DisplayName)),
        {this, &C_LPopupListButton::UnFriend}, nullptr);
}

// ---- lobbies

void C_LPopupListButton::InviteToLobby() {
    // InviteToDuo returns the reason if it refuses, and that is shown; an empty text means there
    // is nothing to report. The popup closes either way.
    if (!IsDuoOpen())
        SayComingSoon(InviteToLobbyButton);
    else if (playerInfo && myPlayerInfo)
        if (Text refusal =
                InviteToDuo(*playerInfo, *myPlayerInfo->AccountInfo, CaptionOf(InviteToLobbyButton)))
            SocketO->ShowPopupOk->Publish(refusal);
    SocketO->HideThis->Publish();
}

void C_LPopupListButton::SoloWithFriend() {
    auto solo = ConfigDataHelper::GetSoloConfig();
    Text map = solo ? solo->MapName : Text("scene_Solo");
    if (map.isEmpty()) return;
    // The name is put in lower case before both the look-up and the download, so that the two use
    // the same spelling.
    map = toLower(map);
    // If the map is there, the request goes out at once. Otherwise the download popup gets the
    // same step as its action.
    if (!NeedsDownload(map, SocketI->GetFileInfos->Call())) return OnSoloWithFriend();
    SocketO->ShowDownloadAssetBundle->Publish(map, {this, &C_LPopupListButton::OnSoloWithFriend});
}

void C_LPopupListButton::OnSoloWithFriend() {
    auto solo = ConfigDataHelper::GetSoloConfig();
    // The mode is checked here and not before the download, so SoloWithFriend can get this far
    // without a config, by its default map name.
    if (!solo || !solo->ModeConfig || !solo->ModeConfig->Enable)
        SayComingSoon(SoloWithFriendButton);
    else if (auto* hub = SignalRManager::Instance(); hub && playerInfo && myPlayerInfo)
        hub->SendPrivateMessage(playerInfo->AccountId, MessageType::RequestSolo,
                                myPlayerInfo->AccountInfo->NickName);
    SocketO->HideThis->Publish();
}

void C_LPopupListButton::PlayWithFriend() { player().Convert(myPlayerInfo); }

// The popup closes at once, while the question is still open. The action therefore holds a copy of
// the ID and needs nothing of this popup.
void C_LPopupListButton::Kick() {
    if (playerInfo)
        SocketO->ShowPopupConfirmContentAction->Publish(
            Format(PopupContent::ConfirmKick(), NameInText(playerInfo->DisplayName)),
            [id = playerInfo->AccountId] {
                if (auto* hub = SignalRManager::Instance()) hub->KickPlayer(id);
            },
            nullptr);
    SocketO->HideThis->Publish();
}

// ---- other screens

void C_LPopupListButton::ShowProfile() {
    // An empty ID stands for the player's own profile.
    if (playerInfo) SocketO->ShowOtherProfile->Publish(IsMe() ? Text("") : playerInfo->AccountId);
    for (auto& stage : world().findAll<Backstage>(true))
        if (stage->find("CharacterCamera")) stage->StepCloser(true);
    SocketO->HideThis->Publish();
}

void C_LPopupListButton::ShowChat() {
    if (!playerInfo) return;
    constexpr int FriendChannel = 3, StrangerChannel = 4;
    bool isFriend = playerInfo->State == FriendType::Acept || playerInfo->State == FriendType::Facebook;
    // A stranger is added to the hub's anonymous list before the chat is opened on them; a friend
    // is not.
    if (auto* hub = SignalRManager::Instance(); hub && !isFriend)
        hub->AddAnonymousList(playerInfo->AccountId);
    SocketO->ShowChat->Publish(playerInfo->AccountId, isFriend ? FriendChannel : StrangerChannel);
    SocketO->HideThis->Publish();
}

}
