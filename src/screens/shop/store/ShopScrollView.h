#pragma once
#include "config/model/Enumerations.h"
#include "engine/device/Store.h"
#include "engine/ui/Carousel.h"
#include "game.h"

// Lists of things that are sold for real money, as the shop and the offers show them.
namespace game {

struct EventData;
struct IAPProduct;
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

    // The first portions of gold and cash cost an advert.
    bool IsPaidByAdvert() const { return id == 1 && (type == ShopType::Gold || type == ShopType::Cash); }

    // What the running offers add to a portion of gold: an amount, or a share of it.
    int ExtraGold() const;

    // Null when the game does not know the product by a number.
    static Ref<ShopCellDto> of(const IAPProduct& product, const Product& sold, ShopType type);
};

// What all cells of a list share. Through it, they tell what the player does.
struct ShopScrollViewContext : Object {
    int selectedIndex = -1;
    Action<void(Ref<CarouselCell>)> OnPressedCell;
    Action<void(int)> OnSelectedIndexChanged, OnPurchase, OnViewIndex;
    Action<void(Ref<ShopCellDto>)> OnViewDetail;
    Action<Ref<Product>(Text)> GetProductByProductID;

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
    void onDestroyed() override;

private:
    void Select(int index);
    void OnPressedCell(Ref<CarouselCell> cell);
};

}
