#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/ShopHolders.h"

namespace game {

// A pack that the store sells for a while: what is inside, its price, and how long it can be had.
class C_LPromotionPackage : public TMK_UIComponent {
    COMPONENT(C_LPromotionPackage, TMK_UIComponent);
    INPUTS(SocketI_LPromotionPackage);
    OUTPUTS(SocketO_LPromotionPackage);
    FIELD(btn_Close, Ref<Button>);
    FIELD(btn_Action, Ref<Button>);
    FIELD(TitleTxt, Ref<Label>);
    FIELD(DescriptionTxt, Ref<Label>);
    FIELD(CountDownTxt, Ref<Label>);
    FIELD(ActionTxt, Ref<Label>);  // the price
    FIELD(ItemRewardParent, Ref<SceneObject>);
    FIELD(ItemReward, Ref<SceneObject>);  // the template of a reward

public:
    void SocketLink() override;
    void SocketUnlink() override { SocketO->SetIAPProduct->UnRegister(); }
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void SetIAPProduct(Ref<game::IAPProduct> product);
    void InitPrices();
    void ByClicked();

    Ref<game::IAPProduct> IAPProduct;
};

}
