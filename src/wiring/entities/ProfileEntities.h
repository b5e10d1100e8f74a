/*
 * Composes six screens, each entity stating its class, its base and the components it carries. The
 * two that create or update a name and region also override inside, because their parts exchange
 * messages with each other.
 */
#pragma once
#include "wiring/E_TMK_UI_Layer.h"

// The entities of the profile, name, settings and account screens.
namespace game {

class C_AvatarList;
class C_CreateNameRegion;
class C_LCustomControl;
class C_LProfile;
class C_LSelectAccount;
class C_LSetting;
class C_RegionList;
class C_UpdateNameRegion;

class E_LProfile : public E_TMK_UI_Layer {
    COMPONENT(E_LProfile, E_TMK_UI_Layer);
    PART(C_LProfile);
};

class E_LSetting : public E_TMK_UI_Layer {
    COMPONENT(E_LSetting, E_TMK_UI_Layer);
    PART(C_LSetting);
};

class E_LCustomControl : public E_TMK_UI_Layer {
    COMPONENT(E_LCustomControl, E_TMK_UI_Layer);
    PART(C_LCustomControl);
};

class E_LSelectAccount : public E_TMK_UI_Layer {
    COMPONENT(E_LSelectAccount, E_TMK_UI_Layer);
    PART(C_LSelectAccount);
};

class E_LCreateNameRegion : public E_TMK_UI_Layer {
    COMPONENT(E_LCreateNameRegion, E_TMK_UI_Layer);
    PART(C_CreateNameRegion);
    // The first name is the one the connection table uses, so the two must change together.
    PART_AS(RegionList, C_RegionList);

protected:
    const Connections* inside() const override;
};

class E_LUpdateNameRegion : public E_TMK_UI_Popup {
    COMPONENT(E_LUpdateNameRegion, E_TMK_UI_Popup);
    // The part name has an L that the class name lacks; the table uses the part name.
    PART_AS(C_LUpdateNameRegion, C_UpdateNameRegion);
    PART(C_RegionList);
    PART(C_AvatarList);
    // A second C_AvatarList, which needs its own name so that the table can tell the border list
    // from the avatar list.
    PART_AS(C_BorderList, C_AvatarList);

protected:
    const Connections* inside() const override;
};

}
