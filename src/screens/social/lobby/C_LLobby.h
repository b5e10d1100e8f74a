/*
 * Declares the screen of a lobby for two and the component that stands for one of its seats. The
 * screen holds the seats as a list, and keeps friends, chat entries and the times of invitations
 * in members of its own, so they last as long as the screen does.
 */
#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/MessageList.h"
#include "framework/entity/Entity.h"
#include "net/SignalRManager.h"
#include "screens/social/chat/ChatElement.h"
#include "wiring/holders/SocialHolders.h"

namespace game {

// One of the lobby's two seats.
class PlayerInLobby : public Component {
    COMPONENT(PlayerInLobby, Component);
    FIELD(avatarImg, Ref<Image>);
    FIELD(regionImg, Ref<Image>);
    FIELD(nameTxt, Ref<Label>);
    FIELD(levelTxt, Ref<Label>);
    FIELD(rankTxt, Ref<Label>);
    FIELD(havePlayerObj, Ref<SceneObject>);
    FIELD(profileBtn, Ref<Button>);
    FIELD(friendListBtn, Ref<Button>);  // the empty seat

public:
    Ref<PlayerInfoLeaderboard> playerInfo;
    void SetInfo(const Ref<PlayerInfoLeaderboard>& player);
};

// The lobby of two as the hub's client mirrors it: seats, the host's settings, a chat, friends to invite.
class C_LLobby : public TMK_UIComponent {
    COMPONENT(C_LLobby, TMK_UIComponent);
    INPUTS(SocketI_LLobby);
    OUTPUTS(SocketO_LLobby);
    FIELD(PlayerInLobbys, List<Ref<PlayerInLobby>>);  // the host first
    FIELD(startButton, Ref<Button>);
    FIELD(startText, Ref<Label>);
    FIELD(arsenalButton, Ref<Button>);
    // May be null where the layout has no such button, so test it before use.
    OPTIONAL_FIELD(questButton, Ref<Button>);
    FIELD(friendReadyObj, Ref<SceneObject>);
    FIELD(listFriendObj, Ref<SceneObject>);
    FIELD(openButton, Ref<Button>);
    FIELD(closeButton, Ref<Button>);
    FIELD(ModeDropdown, Ref<Dropdown>);
    FIELD(BetDropdown, Ref<Dropdown>);
    FIELD(WeaponDropdown, Ref<Dropdown>);
    FIELD(scrollView, Ref<LeaderBoardScrollView>);
    FIELD(messages, Ref<MessageList>);
    FIELD(chatInput, Ref<InputField>);
    FIELD(sendButton, Ref<Button>);

public:
    // The handler's signature has to match what this message publishes: the list, one player and a
    // flag.
    void SocketLink() override { SocketO->OnFriendChange->Register({this, &C_LLobby::OnFriendChange}); }
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    using Player = Ref<PlayerInfoLeaderboard>;
    void HookControls();
    void OnLobbyInfoChange();
    void Seat(const Ref<PlayerInLobby>& seat, const Text& accountId);
    bool MayChoose() const;
    void ChooseBet(int index);
    void RoomReady();
    void StartButtonClicked();
    void StartAction();
    void OnFriendChange(List<Player> friends, Player, bool);
    void FetchFriends();
    void ShowAllFriend();
    void ShowFriend(bool isOpen);
    void HandleAddFriend(Ref<AddFriendRequestData> request);
    // Being const, it cannot write to invited_; the time of an invitation has to be recorded
    // elsewhere.
    bool MayInvite(const Text& guest) const;
    // A routine can go on after the call that started it, so the guest is taken by value and not
    // by reference.
    Routine WaitForAnswer(Text guest);
    void SendButtonClicked();
    void AddNewMessage(SignalRManager::Chat message);

    Ref<GetAccountResponseData> MyPlayerData;
    // A List made without a value is null, not empty. These three have no list until one is
    // assigned, while AllFriend and entries_ can be added to at once.
    List<Player> friends_, socialFriends_, Anonymous;
    List<Player> AllFriend = List<Player>::empty();
    Ref<LeaderBoardScrollViewContext> context = make<LeaderBoardScrollViewContext>();
    List<Ref<PlayerChatElementInfo>> entries_ = List<Ref<PlayerChatElementInfo>>::empty();
    // An account has one time at most: writing under the same key replaces the earlier one.
    std::map<Text, double> invited_;  // when, by account
    int ChatCount = 0;
    double ChatTime = 0;
};

}
