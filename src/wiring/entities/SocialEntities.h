/*
 * Composes the lobby, chat, friend and invitation screens. Friends and chat each carry their own
 * C_FacebookManager and override inside to exchange ids with it; the other three have one part and
 * no table.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of lobby, chat, friends and invitations.
namespace game {

class C_FacebookManager;
class C_LFriend;
class C_LInviteReward;
class C_LLobby;
class C_LPopupListButton;
class C_LUIChat;

class E_LFriend : public E_TMK_UI_Layer {
    COMPONENT(E_LFriend, E_TMK_UI_Layer);
    PART(C_LFriend);
    PART(C_FacebookManager);

protected:
    const Connections* inside() const override;
};

class E_LUIChat : public E_TMK_UI_Layer {
    COMPONENT(E_LUIChat, E_TMK_UI_Layer);
    PART(C_LUIChat);
    // A part separate from the one on E_LFriend, connected only within this entity's table.
    PART(C_FacebookManager);

protected:
    const Connections* inside() const override;
};

class E_LLobby : public E_TMK_UI_Layer {
    COMPONENT(E_LLobby, E_TMK_UI_Layer);
    PART(C_LLobby);
};

class E_LInviteReward : public E_TMK_UI_Popup {
    COMPONENT(E_LInviteReward, E_TMK_UI_Popup);
    PART(C_LInviteReward);
};

class E_LPopupListButton : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupListButton, E_TMK_UI_Popup);
    PART(C_LPopupListButton);
};

}
