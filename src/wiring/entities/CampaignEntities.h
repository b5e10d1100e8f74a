/*
 * Builds one entity from three parts, whose message links come from the table that inside()
 * returns.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entity of the mission map.
namespace game {

class C_LCampaign_RightPanel;
class C_LDunecrest;
class C_LPopupRecommended;

class E_LCampaign : public E_TMK_UI_Layer {
    COMPONENT(E_LCampaign, E_TMK_UI_Layer);
    PART(C_LCampaign_RightPanel);
    PART(C_LDunecrest);
    PART(C_LPopupRecommended);

protected:
    const Connections* inside() const override;
};

}
