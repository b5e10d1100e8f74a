/*
 * Declares the popup with the invitation rows and the crate that pays gold for an advert. The
 * click handlers are hooked in OnComponentCreate, which also subscribes to the advert events that
 * drive CrateLoading.
 */
#pragma once
#include "framework/entity/Entity.h"
#include "widgets/RewardCells.h"
#include "wiring/holders/SocialHolders.h"

namespace game {

// What inviting friends would bring, and gold for an advert.
class C_LInviteReward : public TMK_UIComponent {
    COMPONENT(C_LInviteReward, TMK_UIComponent);
    INPUTS(SocketI_LInviteReward);
    OUTPUTS(SocketO_LInviteReward);
    FIELD(InviteScrollViewCells, List<Ref<InviteScrollViewCell>>);
    FIELD(CloseButton, Ref<Button>);
    FIELD(CrateBtn, Ref<Button>);
    FIELD(CrateLoading, Ref<SceneObject>);

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override;
    void HandleClaimInvite(int inviteCycleId);

private:
    void ShowQuestInvite();
    void CrateClicked();
    void OnVideoRequest() { CrateLoading->setActive(true); }
    // Stands for both loaded and failed, so the loading sign goes away however the request ends.
    void OnVideoSettled() { CrateLoading->setActive(false); }
    void OnVideoRewarded();
    void OfferNextAdvert();
};

}
