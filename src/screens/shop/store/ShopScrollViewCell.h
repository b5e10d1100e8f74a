#pragma once
#include "screens/shop/store/ShopScrollView.h"
#include "widgets/rewards/C_ItemReward.h"

namespace engine {
class Button;
}

namespace game {

struct IAPProduct;

// What belongs to one pack alone. It lies on any object of a cell's template, hidden for all other packs.
class SpecialPackDetailConfig : public Component {
    COMPONENT(SpecialPackDetailConfig, Component);
    FIELD_WITH(packageId, -1, int);
    OPTIONAL_FIELD(FxGroup, Ref<SceneObject>);

public:
    virtual void Show(bool isOnShow);
};

class ShopGoldShaderConfig : public SpecialPackDetailConfig {
    COMPONENT(ShopGoldShaderConfig, SpecialPackDetailConfig);
    OPTIONAL_FIELD(SaleGroup, Ref<SceneObject>);

public:
    void Show(bool isOnShow) override;
};

// The packs that look special in a list.
class ShopScrollViewStarterPack : public Component {
    COMPONENT(ShopScrollViewStarterPack, Component);
    FIELD(shaderConfigs, List<Ref<ShopGoldShaderConfig>>);

public:
    Ref<ShopGoldShaderConfig> GetConfigById(int packId) const;  // the first one; null for none
    void Show(int packId) const;
};

// A row of a shop list: what it is, what is inside, and a button with the price. Templates have the widgets
// that their kind of goods needs.
class ShopScrollViewCell : public CarouselCell {
    COMPONENT(ShopScrollViewCell, CarouselCell);
    FIELD(nameTxt, Ref<Label>);
    FIELD(priceTxt, Ref<Label>);
    FIELD(itemRewards, List<Ref<C_ItemReward>>);
    FIELD(buyBtn, Ref<Button>);
    OPTIONAL_FIELD(priceOldTxt, Ref<Label>);  // of a pack that costs less now
    OPTIONAL_FIELD(iconImg, Ref<Image>);
    OPTIONAL_FIELD(amountTxt, Ref<Label>);
    OPTIONAL_FIELD(detailTxt, Ref<Label>);  // of a subscription
    OPTIONAL_FIELD(bonusTxt, Ref<Label>);   // hidden with its ground without a bonus
    OPTIONAL_FIELD(bestPrice, List<Ref<SceneObject>>);
    OPTIONAL_FIELD(byAdvert, Ref<SceneObject>);  // in place of a price
    OPTIONAL_FIELD(untilTxt, Ref<Label>);        // how long a subscription runs; hidden with its ground
    OPTIONAL_FIELD(viewBtn, Ref<Button>);

public:
    void onContext(const Ref<Object>& context) override;
    void onRecord(const Ref<Object>& record) override;
    void onActivated() override;
    void onFirstFrame() override;

private:
    void ShowContents(const Ref<IAPProduct>& product);
    void ShowSubscription(const Ref<IAPProduct>& product);
    Text Amount(const Ref<IAPProduct>& product) const;
    Ref<Sprite> Picture() const;

    Ref<ShopScrollViewContext> context_;
    Ref<ShopCellDto> dto_;
};

}
