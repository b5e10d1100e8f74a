#pragma once
#include "framework/entity/Entity.h"

namespace game {

class C_ApiManager;
class C_DataManager;
class C_LayerManager;
class C_Purchaser;
class C_UIManager;
class C_UserInfo;

// The root of the menu scene: joins the managers. Requests go from the switchboard to the account cache and
// on to the API client or the server's other clients; changes and popups come back the same way.
class E_FeatureManager : public TMK_UIExtendEntity {
    COMPONENT(E_FeatureManager, TMK_UIExtendEntity);
    PART_AS(ApiManager, C_ApiManager);
    PART_AS(DataManager, C_DataManager);
    PART_AS(UIManager, C_UIManager);
    PART_AS(LayerManager, C_LayerManager);
    PART_AS(UserInfo, C_UserInfo);
    PART_AS(Purchaser, C_Purchaser);

protected:
    const Connections* inside() const override;
};

}
