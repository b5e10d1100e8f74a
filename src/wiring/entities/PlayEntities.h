#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of the screens that choose a mode and a map.
namespace game {

class C_LBattle;
class C_LBattleResult;
class C_LPVE;
class C_LPopupTrialMap;
class C_LSelectMap;

class E_LBattle : public E_TMK_UI_Layer {
    COMPONENT(E_LBattle, E_TMK_UI_Layer);
    PART(C_LBattle);
};

class E_LSelectMap : public E_TMK_UI_Popup {
    COMPONENT(E_LSelectMap, E_TMK_UI_Popup);
    PART(C_LSelectMap);
};

class E_LPopupTrialMap : public E_TMK_UI_Layer {
    COMPONENT(E_LPopupTrialMap, E_TMK_UI_Layer);
    PART(C_LPopupTrialMap);
};

// ---- not used by the game

class E_LPVE : public E_TMK_UI_Layer {
    COMPONENT(E_LPVE, E_TMK_UI_Layer);
    PART(C_LPVE);
};

class E_LBattleResult : public E_TMK_UI_Layer {
    COMPONENT(E_LBattleResult, E_TMK_UI_Layer);
    PART_AS(LBattleResult, C_LBattleResult);
};

}
