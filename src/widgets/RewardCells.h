#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game.h"

// Cells that other screens place in their lists.
namespace game {

struct InviteCycle;

// A stage of inviting friends, with its reward.
class InviteScrollViewCell : public Component {
    COMPONENT(InviteScrollViewCell, Component);
    FIELD(RewardIconImg, Ref<Image>);
    FIELD(ProgressTxt, Ref<Label>);  // the template's text has {0} for the count
    FIELD(RewardTxt, Ref<Label>);
    OPTIONAL_FIELD(ClaimBtn, Ref<Button>);
    OPTIONAL_FIELD(DoneObj, Ref<SceneObject>);

public:
    ListenerList<int> onClaim;  // hears the id of the stage

    void Enable(bool visible) { object()->setActive(visible); }
    void SetData(const Ref<InviteCycle>& cycle, bool claim, bool done, int invited);

    void onFirstFrame() override;

private:
    void ClaimClicked();

    Ref<InviteCycle> inviteCycle;
    Text format_;
};

}
