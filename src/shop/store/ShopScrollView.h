#pragma once
#include "config/model/Enumerations.h"
#include "engine/ui/Carousel.h"
#include "engine/ui/Label.h"
#include "menu/rewards/C_ItemReward.h"

namespace engine {
class Button;
}

// Lists of things that are sold for real money, as the shop and the offers show them.
namespace game {

struct EventData;
struct SubscriptionStatus;

struct ShopCellDto : Object {
    int id = 0;  // of the configuration
    int RewardAmount = 0;
    int BonusPrice = 0;  // percent more for the money
    Text Name;
    bool IsBestPrice = false;
    Text localizedPriceString, isoCurrencyCode;  // as the store says
    double localizedPrice = 0;
    ShopType type{};
    int currentLayer = 0;  // the sorting order of the screen
    IAPProductType productType{};
    List<Ref<game::EventData>> EventData;
    Map<Text, List<Ref<SubscriptionStatus>>> SubAmount;  // by the store's product id
};

class ShopScrollViewCell;

// What all cells of a list share. Through it, they tell what the player does.
struct ShopScrollViewContext : Object {
    int selectedIndex = -1;
    Action<void(Ref<ShopScrollViewCell>)> OnPressedCell;
    Action<void(int)> OnSelectedIndexChanged, OnPurchase, OnViewIndex;
    Action<void(Ref<ShopCellDto>)> OnViewDetail;

    void SetSelectedIndex(int index);  // telling it only when it is another one
};

class ShopScrollView : public Carousel {
    COMPONENT(ShopScrollView, Carousel);
    FIELD_WITH(scrollToDuration, 0.4f, float);  // seconds

public:
    void UpdateData(const List<Ref<ShopCellDto>>& rows, Ref<ShopScrollViewContext> context);
    void UpdateSelection(int index);       // scrolls there
    void ForceUpdateSelection(int index);  // is there at once
    void UpdateCurrentPosition(int index) { setPosition(float(index)); }

private:
    void Select(int index);
    void OnPressedCell(Ref<ShopScrollViewCell> cell);
};

// A row: what it is called, what is inside, and a button with the price.
class ShopScrollViewCell : public CarouselCell {
    COMPONENT(ShopScrollViewCell, CarouselCell);
    FIELD(nameTxt, Ref<Label>);
    FIELD(priceTxt, Ref<Label>);
    FIELD(itemRewards, List<Ref<C_ItemReward>>);
    FIELD(buyBtn, Ref<Button>);

public:
    void onContext(const Ref<Object>& context) override;
    void onRecord(const Ref<Object>& record) override;
    void onFirstFrame() override;

private:
    Ref<ShopScrollViewContext> context_;
    Ref<ShopCellDto> dto_;
};

}
