#pragma once
#include "engine/ui/Button.h"
#include "screens/social/ranking/LeaderBoardScrollView.h"

namespace game {

// What the rows of the friends screen can be asked for depends on the tab.
enum class FriendTab : int { Others, All, Requests };

// A row of the friends screen: whether its player is there, and what can be done.
class FriendScrollViewCell : public LeaderBoardCell {
    COMPONENT(FriendScrollViewCell, LeaderBoardCell);
    FIELD(StatusImg, Ref<Image>);
    FIELD(StatusText, Ref<Label>);
    FIELD(RightButton, Ref<SceneObject>);  // holds the answers to a request
    FIELD(AceptButton, Ref<Button>);
    FIELD(CancelButton, Ref<Button>);
    FIELD(ChatButton, Ref<Button>);
    FIELD(AddFriendButton, Ref<Button>);
    FIELD(WaittingButton, Ref<SceneObject>);  // the player has been asked

public:
    void onFirstFrame() override;
    void onRecord(const Ref<Object>& record) override;

private:
    void Ask(FriendType state);
    void Refuse();
};

// A light that tells whether somebody is there.
void ShowOnline(const Ref<Image>& light, bool online);

}
