/*
 * Puts the main menu together as one layer with nine component parts, among them the battle, chat
 * and campaign panels. It answers false to HasWayOut, and through inside it hands out the table
 * that connects its parts.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of the main menu and its panels.
namespace game {

class C_CharacterRender;
class C_ChatHelper;
class C_LBattle;
class C_LCampaign_RightPanel;
class C_LMainMenu;
class C_LPopupRecommended;
class C_LUIChat;
class C_TeamHelper;
class C_TurretRender;

class E_LMainMenu : public E_TMK_UI_Layer {
    COMPONENT(E_LMainMenu, E_TMK_UI_Layer);
    PART(C_LMainMenu);
    PART(C_CharacterRender);
    PART(C_TurretRender);
    PART(C_LBattle);
    PART(C_ChatHelper);
    PART(C_TeamHelper);
    PART(C_LCampaign_RightPanel);
    PART(C_LPopupRecommended);
    PART(C_LUIChat);

public:
    bool HasWayOut() const override { return false; }  // all others lead here

protected:
    const Connections* inside() const override;
};

}
