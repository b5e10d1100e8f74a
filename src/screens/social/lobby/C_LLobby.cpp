/*
 * Runs the lobby: who sits in it, the mode, bet and weapon, the friends who can be invited, and
 * the chat. The hub holds the lobby's state; a choice made here is written to it, and
 * OnLobbyInfoChange draws seats and settings from it again. Friends come from two requests, which
 * ShowAllFriend merges into AllFriend for the seats, the invitations and the chat. Controls are
 * hooked before the chat is filled, because the entries copy the profile action set there.
 */
#include "screens/social/lobby/C_LLobby.h"
#include "config/model/Account.h"
#include "config/model/Leaderboards.h"
#include "config/model/Modes.h"
#include "config/model/api/Account.h"
#include "config/model/api/Friends.h"
#include "config/rules/Find.h"
#include "engine/scene/World.h"
#include "framework/dispatch/TimeManager.h"
#include "screens/social/PlayerName.h"
#include "screens/social/lobby/LobbyRules.h"
#include "services/StonepikeAnalytics.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Features.h"
#include "state/queries/Modes.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(PlayerInLobby);
REGISTER_COMPONENT(C_LLobby);

using Info = PlayerInfoLeaderboard;
// Takes for granted that the hub exists. OnComponentCreate hooks nothing without one, and
// OnComponentDestroy asks again before it uses it.
static SignalRManager& hub() { return *SignalRManager::Instance(); }
static const Text& me() { return player().AccountID; }

// A null player makes the seat empty and shows the button that opens the friend list instead.
void PlayerInLobby::SetInfo(const Ref<Info>& player) {
    playerInfo = player;
    friendListBtn->object()->setActive(!player);
    havePlayerObj->setActive(bool(player));
    if (!player) return;
    profileBtn->setInteractable(player->AccountId != me());
    ShowPlayer(avatarImg, player->AvatarId, nullptr, 0, regionImg, player->CountryName);
    ShowName(nameTxt, player->DisplayName);
    levelTxt->setText(ToText(player->Level));
    rankTxt->setText(ToText(player->RankPoint));
}

// ---- life

void C_LLobby::OnComponentCreate() {
    if (!SignalRManager::Instance()) return;
    if (auto account = SocketI->GetAccount->Call()) MyPlayerData = account->Data;
    ModeDropdown->setOptions({UITextContent::SoloWithFriend(), Phrase{"ui_lobby_team"}()});
    if (auto solo = ConfigDataHelper::GetSoloConfig()) {
        BetDropdown->setOptions(solo->BetRange);
        auto weapons = List<Text>::empty();
        // A term without a translation is shown as it is, so the options keep the order and number
        // of WeaponRange. SetWeapon is given the index, which relies on that.
        for (auto& term : orEmpty(solo->WeaponRange)) weapons.add(translate(term) ? translate(term) : term);
        WeaponDropdown->setOptions(weapons);
    }
    HookControls();
    // Messages that came before this screen are shown and then cleared, so that they don't appear
    // again when it is next opened.
    for (auto& message : hub().GetLobbyChatList()) AddNewMessage(message);
    hub().GetLobbyChatList().clear();
    hub().ChatLobbyReceiveInfo->AddListener({this, &C_LLobby::AddNewMessage});
    hub().LobbyInfoChange->AddListener({this, &C_LLobby::OnLobbyInfoChange});
    FetchFriends();
    OnLobbyInfoChange();
}

void C_LLobby::HookControls() {
    startButton->onClick.add({this, &C_LLobby::StartButtonClicked});
    sendButton->onClick.add({this, &C_LLobby::SendButtonClicked});
    chatInput->onSubmit.add([this] {
        SendButtonClicked();
        chatInput->startEditing();
    });
    openButton->onClick.add([this] { ShowFriend(true); });
    closeButton->onClick.add([this] { ShowFriend(false); });
    if (questButton) questButton->onClick.add({SocketO->ShowSoloReward, &TED_VoidMessage<>::Publish});
    arsenalButton->onClick.add([this] {
        SocketO->ShowArsenal->Publish(ExtendedPlayerData::GetEquippedSniperWeapon(MyPlayerData));
        StonepikeAnalytics::LogEvent(EventName::LobbyToArsenal);
    });
    ModeDropdown->onChange.add([this](int option) {
        // A member's choice is not sent on. Option 0 is the solo mode, 1 the team mode.
        if (MayChoose()) hub().SetMode(option == 0 ? ModeType::SoloWithFriend : ModeType::TeamDeathMatchPVP);
        RoomReady();
    });
    BetDropdown->onChange.add({this, &C_LLobby::ChooseBet});
    WeaponDropdown->onChange.add([this](int option) {
        if (MayChoose()) hub().SetWeapon(option);
        RoomReady();
    });
    context->OnViewProfile = {SocketO->ShowPopupListButton, &TED_VoidMessage<Player, Vec3>::Publish};
    context->SelectedIndex = -1;
    context->OnAddFriend = {this, &C_LLobby::HandleAddFriend};
    for (auto& seat : PlayerInLobbys) {
        seat->friendListBtn->onClick.add([this] { ShowFriend(true); });
        seat->profileBtn->onClick.add(
            [this, seat] { context->OnViewProfile(seat->playerInfo, PointerInView()); });
    }
}

void C_LLobby::OnComponentDestroy() {
    if (SignalRManager::Instance()) {
        hub().ChatLobbyReceiveInfo->RemoveListener({this, &C_LLobby::AddNewMessage});
        hub().LobbyInfoChange->RemoveListener({this, &C_LLobby::OnLobbyInfoChange});
    }
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- seats and settings

void C_LLobby::OnLobbyInfoChange() {
    // An empty lobby closes the screen. If others are in it but this player is not, nothing is
    // redrawn.
    if (!hub().CountUserInLobby()) return SocketO->HideThis->Publish();
    if (!hub().IsInLobby(me())) return;
    for (int i = 0; i < PlayerInLobbys.size(); ++i) Seat(PlayerInLobbys[i], at(hub().GetUserInLobby(), i));
    startText->setText(StartCaption());
    for (auto& dropdown : {ModeDropdown, BetDropdown, WeaponDropdown})
        dropdown->setInteractable(!hub().IsMember(me()));
    // The reverse of the choice in HookControls: false becomes option 0, true option 1. It is set
    // silently because the value comes from the hub and need not be sent back.
    ModeDropdown->setValueSilently(hub().modeType != ModeType::SoloWithFriend);
    RoomReady();
    // Who may be invited depends on who is in the lobby, so an open list is drawn again.
    ShowFriend(listFriendObj->isSelfActive());
}

void C_LLobby::RoomReady() { friendReadyObj->setActive(hub().roomReady); }

// Looks for the player in three places: the own account, the friends, and at last the server.
// Until the server answers, the seat of an unknown player looks empty.
void C_LLobby::Seat(const Ref<PlayerInLobby>& seat, const Text& accountId) {
    if (accountId == me() && MyPlayerData) {
        auto& account = *MyPlayerData->AccountInfo;
        auto own = make<Info>();
        own->AccountId = accountId;
        own->DisplayName = account.NickName;
        own->CountryName = account.Region;
        own->AvatarId = account.AvatartId;
        own->RankPoint = account.Rank->RankPoint;
        own->Level = account.Level;
        return seat->SetInfo(own);
    }
    seat->SetInfo(find(AllFriend, &Info::AccountId, accountId));
    if (seat->playerInfo || accountId.isEmpty()) return;
    auto request = make<FindAnonymousRequestData>();
    request->AnonymousIds = {accountId};
    startFuture([lookUp = SocketI->FindAnonymous, request] {
        return ask(lookUp, request);
    })->onSuccess([self = Ref(this), seat, accountId](List<Player> found) {
        if (!self) return;
        // Kept beyond this seat, since HandleAddFriend looks among them for a solo opponent who is
        // no friend.
        self->Anonymous = found;
        // The player may have left while the question was under way; then the answer is not shown.
        if (hub().IsInLobby(accountId)) seat->SetInfo(find(found, &Info::AccountId, accountId));
    });
}

bool C_LLobby::MayChoose() const { return MyPlayerData && !hub().IsMember(me()); }

void C_LLobby::ChooseBet(int index) {
    if (!MayChoose()) return;
    // The bet is read from the option's text. With "500", a player who has 500 may choose it, one
    // who has 499 is sent back to the first option.
    if (MyPlayerData->AccountInfo->Cash >= std::atoll(BetDropdown->options()[index].str().c_str())) {
        hub().SetBet(index);
        return RoomReady();
    }
    SocketO->ShowPopupConfirm->Publish(PopupConfirmEnum::MoreCash);
    BetDropdown->setValue(0);
}

// ---- starting

void C_LLobby::StartButtonClicked() {
    // With no one else expected, the team mode can still start after a confirmation, but the solo
    // mode cannot.
    if (hub().GetExpectedUsers().isEmpty()) {
        if (hub().modeType == ModeType::TeamDeathMatchPVP)
            SocketO->ShowPopupConfirmWithContentAction->Publish(PopupContent::ConfirmDuo(),
                                                                {this, &C_LLobby::StartAction}, nullptr);
        else if (hub().modeType == ModeType::SoloWithFriend)
            SocketO->ShowPopupOk->Publish(PopupContent::SoloWarning());
    } else if (!hub().IsMember(me()) && !hub().roomReady) {
        // Only who is no member is held back by this; a member goes on to AskForMatch, which
        // returns a text if it refuses.
        SocketO->ShowPopupOk->Publish(PopupContent::NotReady());
    } else if (Text refusal = AskForMatch(MyPlayerData ? MyPlayerData->AccountInfo->Level : 0)) {
        SocketO->ShowPopupOk->Publish(refusal);
    }
}

void C_LLobby::StartAction() {
    player().ChooseMode(ModeType::TeamDeathMatchPVP, 0);
    player().Convert(MyPlayerData);
    for (auto& step :
         {SocketO->HideMainMenu, SocketO->ShowMatchMaking, SocketO->HideTopBar, SocketO->HideThis})
        step->Publish();
    StonepikeAnalytics::LogEvent(EventName::LobbyToPlay);
}

// ---- friends

void C_LLobby::FetchFriends() {
    startFuture([request = SocketI->GetFriend] {
        return ask(request, nullptr);
    })->onSuccess([self = Ref(this)](Response<GetFriendResponseData> answer) {
        if (self && answer && answer->Data) self->OnFriendChange(answer->Data->Friends, nullptr, false);
    });
    startFuture([request = SocketI->GetLeaderboardFriend] {
        return ask(request, nullptr);
    })->onSuccess([self = Ref(this)](Response<GetLeaderboardResponseData> answer) {
        if (!self || !answer || !answer->Data) return;
        self->socialFriends_ = answer->Data->Leaderboards;
        self->ShowAllFriend();
    });
}

// May be told by another thread.
void C_LLobby::OnFriendChange(List<Player> friends, Player, bool) {
    // The list is stored at once, but drawing is left to the main thread.
    friends_ = friends;
    TimeManager::ExecuteOnMainThread({this, &C_LLobby::ShowAllFriend});
}

// Runs after each of the two answers, in whatever order they come. The panel's present state is
// passed on, so a closed list stays closed.
void C_LLobby::ShowAllFriend() {
    AllFriend = FriendsAmong(friends_, socialFriends_);
    ShowFriend(listFriendObj->isSelfActive());
}

void C_LLobby::ShowFriend(bool isOpen) {
    openButton->object()->setActive(!isOpen);
    listFriendObj->setActive(isOpen);
    if (!isOpen) return;
    SortByPresence(AllFriend);
    auto rows = List<Ref<LeaderBoardCellDto>>::empty();
    for (auto& player : AllFriend)
        if (player->Online) {
            // Only players who are online get a row, and they are numbered without gaps: if the
            // second of three is away, the rows are 1 and 2.
            auto row = RowOf(*player, rows.size() + 1);
            row->CanBeInvited = MayInvite(player->AccountId);
            rows.add(row);
        }
    scrollView->UpdateData(rows, context);
}

// Invites a guest to the mode the lobby is set to. It does nothing if that mode is disabled or the
// guest is unknown.
void C_LLobby::HandleAddFriend(Ref<AddFriendRequestData> request) {
    auto guest = find(AllFriend, &Info::AccountId, request->FriendID);
    auto duo = ConfigDataHelper::GetDuoConfig();
    auto solo = ConfigDataHelper::GetSoloConfig();
    bool isDuo = hub().modeType == ModeType::TeamDeathMatchPVP && duo && duo->Enable;
    bool isSolo =
        hub().modeType == ModeType::SoloWithFriend && solo && solo->ModeConfig && solo->ModeConfig->Enable;
    if (!guest && isSolo) guest = find(Anonymous, &Info::AccountId, request->FriendID);
    if (!guest || !MyPlayerData || (!isDuo && !isSolo)) return;
    auto& account = *MyPlayerData->AccountInfo;
    // The level is checked first, then, for the team mode alone, the distance in rank. With a
    // range of 200, players at 1000 and 1250 are too far apart; a range of 0 turns this check off.
    if (int level = isDuo ? duo->LevelRequire : solo->ModeConfig->LevelRequire; guest->Level < level)
        SocketO->ShowPopupOk->Publish(
            Format(UITextContent::RequiresLevel(), NameInText(guest->DisplayName), level));
    else if (isDuo && duo->RankpointRange &&
             std::abs(account.Rank->RankPoint - guest->RankPoint) > duo->RankpointRange)
        SocketO->ShowPopupOk->Publish(Format(UITextContent::WarningRankDiff(), duo->RankpointRange));
    else {
        hub().SendPrivateMessage(
            guest->AccountId, isDuo ? MessageType::InviteLobby : MessageType::RequestSolo, account.NickName);
        startRoutine(WaitForAnswer(guest->AccountId));
    }
}

static constexpr float PauseOfInvitations = 15;  // seconds

// Somebody invited at second 100 can be invited again from second 115, and nobody while they are
// in the lobby.
bool C_LLobby::MayInvite(const Text& guest) const {
    auto last = invited_.find(guest);
    return !hub().IsInLobby(guest) &&
           (last == invited_.end() || world().time() >= last->second + PauseOfInvitations);
}

// Draws the list twice: now, to close the guest's row, and after the pause, to open it again. The
// ID is taken by value because the routine outlives the call that started it.
Routine C_LLobby::WaitForAnswer(Text guest) {
    invited_[guest] = world().time();
    ShowFriend(listFriendObj->isSelfActive());
    co_await engine::seconds(PauseOfInvitations);
    ShowFriend(listFriendObj->isSelfActive());
}

// ---- chat

void C_LLobby::SendButtonClicked() {
    constexpr double Pause = 60;  // seconds
    // With a limit of 5, five messages pass freely. The sixth is refused if the last reset was
    // under 60 seconds ago; otherwise it is sent and the count starts again from 0.
    if (int limit = ConfigDataHelper::GetMessageLimit(); ++ChatCount > limit) {
        if (world().time() - ChatTime < Pause)
            return SocketO->ShowPopupOk->Publish(Format(UITextContent::WarningChat(), limit));
        ChatCount = 0;
        ChatTime = world().time();
    }
    hub().SendChatLobby(player().AccountName, chatInput->text());
    chatInput->setText("");
}

void C_LLobby::AddNewMessage(SignalRManager::Chat message) {
    auto entry = EntryOf(*message, AllFriend);
    // The avatar stands only at the start of a run from one side: after left, left, right it is on
    // the first and the third.
    entry->showAvatar = entries_.isEmpty() || entries_.last()->left != entry->left;
    entry->ShowPopupListButton = context->OnViewProfile;
    entries_.add(entry);
    messages->setEntries(entries_);
    messages->fillFromEnd();
}

}
