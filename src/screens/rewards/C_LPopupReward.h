#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/RewardHolders.h"

namespace game {

// Shows what the player has just received, one card after the other. On closing, the rewards go into the
// account on this device.
class C_LPopupReward : public TMK_UIComponent {
    COMPONENT(C_LPopupReward, TMK_UIComponent);
    INPUTS(SocketI_LPopupReward);
    OUTPUTS(SocketO_LPopupReward);
    OPTIONAL_FIELD(btn_Close, Ref<Button>);
    OPTIONAL_FIELD(btn_Ok, Ref<Button>);
    OPTIONAL_FIELD(contentText, Ref<Label>);
    FIELD(ItemRewardParent, Ref<SceneObject>);
    FIELD(ItemReward, Ref<SceneObject>);  // the template of a card
    FIELD(levelTxt, List<Ref<Label>>);    // the new level, then the one before
    FIELD_WITH(accountLevel, 1, int);
    FIELD(timeStart, float);  // seconds until the first card

public:
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

    void SetLevel(int level);
    void SetContent(Text content);
    void SetReward(List<Ref<RewardItem>> rewards);

protected:
    virtual Routine InitRewardAsync();
    virtual void HandOn();  // what was received, to whoever keeps or shows it next

    List<Ref<RewardItem>> Reward = List<Ref<RewardItem>>::empty();

private:
    void CancelButtonClicked();
};

}
