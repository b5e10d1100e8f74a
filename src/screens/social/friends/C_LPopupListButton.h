#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/SocialHolders.h"

namespace game {

// Opens where a player was tapped, and offers what can be done with them.
class C_LPopupListButton : public TMK_UIComponent {
    COMPONENT(C_LPopupListButton, TMK_UIComponent);
    INPUTS(SocketI_LPopupListButton);
    OUTPUTS(SocketO_LPopupListButton);
    FIELD(ContentHolder, Ref<Rectangle>);  // the panel; it hangs on its upper right corner
    FIELD(playerName, Ref<Label>);
    FIELD(CloseButton, Ref<Button>);
    FIELD(CloseButton2, Ref<Button>);
    FIELD(ProfileButton, Ref<Button>);
    FIELD(ChatButton, Ref<Button>);
    FIELD(AddFriendButton, Ref<Button>);
    FIELD(UnFriendButton, Ref<Button>);
    FIELD(WaitingFriendConfirm, Ref<Button>);  // shows and hides the two answers
    FIELD(AceptButton, Ref<Button>);
    FIELD(CancelButton, Ref<Button>);
    // ---- of lobbies. Every kind of player hides them.
    OPTIONAL_FIELD(InviteToLobbyButton, Ref<Button>);
    OPTIONAL_FIELD(SoloWithFriendButton, Ref<Button>);
    OPTIONAL_FIELD(PlayWithFriendButton, Ref<Button>);
    OPTIONAL_FIELD(KickButton, Ref<Button>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

    void InviteToLobby();
    void SoloWithFriend();  // once its map is there
    void PlayWithFriend();
    void Kick();

private:
    void Init(Ref<PlayerInfoLeaderboard> player, Vec3 place);
    void ShowListButton();
    void Place();
    bool IsMe() const;
    bool IsOpen(const Ref<Button>& button);
    template <class F> void Answer(F ask, MessageType tells);
    void AddFriend(const Ref<Button>& button, FriendType state);
    void UnFriend();
    void ConfirmUnFriend();
    void OnSoloWithFriend();
    void SayComingSoon(const Ref<Button>& button);
    bool ConditionRejoinRoom() { return false; }
    void ShowProfile();
    void ShowChat();

    Ref<PlayerInfoLeaderboard> playerInfo;
    Ref<GetAccountResponseData> myPlayerInfo;
    Vec3 place_{0};  // on the screen, 0 to 1
};

}
