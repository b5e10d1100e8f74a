#pragma once
#include "engine/ui/Button.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/PlayHolders.h"

namespace game {

// The way from the main menu to the battles: the campaign map.
class C_LBattle : public TMK_UIComponent {
    COMPONENT(C_LBattle, TMK_UIComponent);
    INPUTS(SocketI_LBattle);
    OUTPUTS(SocketO_LBattle);
    OPTIONAL_FIELD(campaignButton, Ref<Button>);

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void HandleCampaignClick();
    void LeaveLobby();
};

}
