/*
 * Declares seven single-part entities on two bases: four popups and three plain layers. The base
 * stands twice in each, in the class head and in COMPONENT, so change both together.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of message and confirm popups, quests and the tutorial.
namespace game {

class C_LPopupChangeQuest;
class C_LPopupConfirm;
class C_LPopupDailyQuest;
class C_LPopupOk;
class C_LPopupRating;
class C_LQuest;
class C_LTutorial;

class E_LQuest : public E_TMK_UI_Layer {
    COMPONENT(E_LQuest, E_TMK_UI_Layer);
    PART(C_LQuest);
};

class E_LTutorial : public E_TMK_UI_Popup {
    COMPONENT(E_LTutorial, E_TMK_UI_Popup);
    PART(C_LTutorial);
};

class E_LPopupOk : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupOk, E_TMK_UI_Popup);
    PART(C_LPopupOk);
};

class E_LPopupConfirm : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupConfirm, E_TMK_UI_Popup);
    PART(C_LPopupConfirm);
};

class E_LPopupChangeQuest : public E_TMK_UI_Popup {
    COMPONENT(E_LPopupChangeQuest, E_TMK_UI_Popup);
    PART(C_LPopupChangeQuest);
};

// The base is E_TMK_UI_Layer, not E_TMK_UI_Popup as for E_LPopupChangeQuest, so go by the class
// head and not by the name.
class E_LPopupDailyQuest : public E_TMK_UI_Layer {
    COMPONENT(E_LPopupDailyQuest, E_TMK_UI_Layer);
    PART(C_LPopupDailyQuest);
};

class E_LPopupRating : public E_TMK_UI_Layer {
    COMPONENT(E_LPopupRating, E_TMK_UI_Layer);
    PART(C_LPopupRating);
};

}
