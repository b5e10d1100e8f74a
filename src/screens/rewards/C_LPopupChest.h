#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Portrait.h"
#include "framework/entity/Entity.h"
#include "widgets/items/Render3D.h"
#include "widgets/rewards/RewardPanels.h"
#include "wiring/holders/RewardHolders.h"

namespace game {

struct ChestItemResponse;

// Five chests, each of which can be opened for an advert and then has to be waited for. The animators of the
// slots show the lock; whether a chest can be opened only the server says.
class C_LPopupChest : public TMK_UIComponent {
    COMPONENT(C_LPopupChest, TMK_UIComponent);
    INPUTS(SocketI_LPopupReward);
    OUTPUTS(SocketO_LPopupReward);
    OPTIONAL_FIELD(btn_Close, Ref<Button>);
    FIELD(btn_Ok, Ref<Button>);
    // ---- the five slots
    FIELD(ChestImages, List<Ref<Render3DHelper>>);
    FIELD(chests, List<Ref<Animator>>);  // triggers: lock, unlock, adLock
    FIELD(countDownTxts, List<Ref<Label>>);
    FIELD(countDownImgs, List<Ref<Image>>);
    FIELD(PopupChestItems, List<Ref<PopupChestItem>>);
    // ---- the one that opens
    FIELD(myAnimator, Ref<Animator>);             // triggers: lv1 to lv5 by the kind of chest, off
    FIELD(ChestPopupChest, List<Ref<Portrait>>);  // closed, open
    FIELD(ItemRewardParent, Ref<SceneObject>);
    FIELD(ItemReward, Ref<SceneObject>);  // the template of a card
    // ---- by the kind of chest, Wood first
    FIELD(timeStarts, List<float>);  // seconds until the first card
    FIELD(models, List<Text>);       // of each kind; "Open" behind the name gives the open one

public:
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

    // For the buttons of the slots.
    void OpenIronChest() { OpenSlot(0); }
    void OpenBronzeChest() { OpenSlot(1); }
    void OpenSilverChest() { OpenSlot(2); }
    void OpenGoldChest() { OpenSlot(3); }
    void OpenPlatinumChest() { OpenSlot(4); }

private:
    void GetChest();
    void OnAccountRenewed();
    void OnGetChestSuccess(Response<GetChestResponseData> answer);
    void ShowSlot(int slot, const ChestItemResponse& chest);

    void OpenSlot(int slot);
    void OnVideoRewarded();
    void OnOpenChestSuccess(Ref<OpenChestResponseData> opened);
    void ShowOpening(ChestType kind);
    void HandOn();
    void CloseButtonClicked();
    void OnBack();
    void CancelButtonClicked();

    Ref<GetChestResponseData> held_;
    int chosen_ = 0;  // the id of the chest that an advert opens
    List<Ref<RewardItem>> Reward = List<Ref<RewardItem>>::empty();
    std::vector<RoutineHandle> countDowns_;
    RoutineHandle cards_;
};

}
