#pragma once
#include "screens/shop/store/ShopScrollViewCell.h"
#include "widgets/rewards/C_ItemReward.h"

namespace engine {
class Canvas;
}

namespace game {

// All there is to see of one special pack: its picture, what is inside, what it costs and cost before, and
// how long it is sold. The pages of the cash shop and the panel have it on their own object.
class SpecialPackView : public Component {
    COMPONENT(SpecialPackView, Component);
    FIELD(packIconImg, Ref<Image>);
    FIELD(nameTxt, Ref<Label>);
    FIELD(Time, Ref<Label>);
    FIELD(itemRewards, List<Ref<C_ItemReward>>);
    FIELD(itemRewardsWeapon, List<Ref<C_ItemReward>>);  // for a weapon among the first rewards
    FIELD(priceTxt, Ref<Label>);
    FIELD(priceOldTxt, Ref<Label>);
    OPTIONAL_FIELD(saleOffGO, Ref<SceneObject>);
    OPTIONAL_FIELD(bounusPercentAmountTxt, Ref<Label>);
    // A panel writes "USD 4.99" and not as the country does, has no badge and no tint, counts down only for
    // what is sold, and leaves the cells of weapons as they are.
    FIELD(isPanel, bool);
    OPTIONAL_FIELD(Img_bg, Ref<Image>);
    FIELD(Color_bg, List<Color>);  // of the ground, for the packs 10001, 10002 and 10004
    FIELD(myCanvas, List<Ref<Canvas>>);
    FIELD(fxConfigs, List<Ref<SpecialPackDetailConfig>>);

public:
    using FindProduct = Action<Ref<Product>(Text)>;
    // False when none of the row's offers is about its pack: then nothing changes.
    bool Show(const ShopCellDto& row, const FindProduct& findProduct);
    void HideRewards();
    void EventLifeTime();  // counts down to the end of the offer
    void SetSortingOrder(int order);

private:
    void ShowPack(const Ref<IAPProduct>& product, const ShopCellDto& row, const Ref<Product>& sold);
    void ShowPrice(const Product& sold, int packId);
    void ShowRewards(const List<Ref<RewardItem>>& rewards);

    Ref<EventData> currentEvenData;
};

}
