#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of the top bar, the model previews and small layers.
namespace game {

class C_CharacterRender;
class C_Currency;
class C_LBgCenter;
class C_LFeature;
class C_ModelCamera;
class C_Topbar;

class E_LBgCenter : public E_TMK_UI_Layer {
    COMPONENT(E_LBgCenter, E_TMK_UI_Layer);
    PART(C_LBgCenter);
};

class E_LFeature : public E_TMK_UI_Popup {
    COMPONENT(E_LFeature, E_TMK_UI_Popup);
    PART(C_LFeature);
};

class E_Topbar : public E_TMK_UI_TopBar {
    COMPONENT(E_Topbar, E_TMK_UI_TopBar);
    PART(C_Topbar);
    PART(C_Currency);
};

// ---- not used by the game

class E_CharacterRender : public TMK_UIExtendEntity {
    COMPONENT(E_CharacterRender, TMK_UIExtendEntity);
    PART(C_CharacterRender);
};

class E_ModelCamera : public TMK_ExtendEntity {
    COMPONENT(E_ModelCamera, TMK_ExtendEntity);
    PART_AS(ModelCamera, C_ModelCamera);
};

}
