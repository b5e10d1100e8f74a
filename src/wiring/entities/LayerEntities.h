#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The busy overlay, and the local user record in a battle scene.
namespace game {

class C_LLoading;
class C_UserInfo;

class E_LLoading : public E_TMK_UI_Popup {
    COMPONENT(E_LLoading, E_TMK_UI_Popup);
    PART(C_LLoading);
};

class E_UserInfo : public TMK_UIExtendEntity {
    COMPONENT(E_UserInfo, TMK_UIExtendEntity);
    PART(C_UserInfo);
};

}
