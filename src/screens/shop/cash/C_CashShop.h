#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "screens/shop/store/ShopScrollViewCell.h"
#include "services/AdmobManager.h"
#include "wiring/holders/ShopHolders.h"

namespace engine {
class Canvas;
}

namespace game {

struct Money;

// Where gold is bought with money and cash with gold, and where adverts pay a little of both. The energy
// popup has a second copy that shows the subscriptions alone, so that any widget may be missing.
//
// The sources: this name for the tabs and what happens meanwhile, .Lists for the goods, .Buying.
class C_CashShop : public TMK_UIComponent {
    COMPONENT(C_CashShop, TMK_UIComponent);
    INPUTS(SocketI_LShopCash);
    OUTPUTS(SocketO_LShopCash);
    // ---- the tabs, and what each of them shows
    OPTIONAL_FIELD(goldToggle, Ref<Toggle>);
    OPTIONAL_FIELD(cashToggle, Ref<Toggle>);
    OPTIONAL_FIELD(subToggle, Ref<Toggle>);
    OPTIONAL_FIELD(expToggle, Ref<Toggle>);
    OPTIONAL_FIELD(eventToggle, Ref<Toggle>);
    OPTIONAL_FIELD(scrollViewGold, Ref<SceneObject>);
    OPTIONAL_FIELD(scrollViewCash, Ref<SceneObject>);
    OPTIONAL_FIELD(scrollViewSub, Ref<ShopScrollView>);
    OPTIONAL_FIELD(scrollViewExp, Ref<ShopScrollView>);
    OPTIONAL_FIELD(scrollViewEvent, Ref<ShopScrollView>);
    OPTIONAL_FIELD(ShopGold_scroll, List<Ref<ShopScrollViewCell>>);  // further rows are not shown
    OPTIONAL_FIELD(ShopCash_scroll, List<Ref<ShopScrollViewCell>>);
    OPTIONAL_FIELD(goldNtfObject, Ref<SceneObject>);
    OPTIONAL_FIELD(cashNtfObject, Ref<SceneObject>);
    // ---- special packs, a page for each
    OPTIONAL_FIELD(ShopEventScrollStarterPackDetailObj, Ref<SceneObject>);
    OPTIONAL_FIELD(scrollViewEventDetail, Ref<ShopScrollView>);
    OPTIONAL_FIELD(eventTimeTxt, Ref<Label>);
    // ---- the rest
    OPTIONAL_FIELD(ContentObj, Ref<SceneObject>);     // hidden while the lobby lies over it
    OPTIONAL_FIELD(InfomationObj, Ref<SceneObject>);  // about subscriptions
    OPTIONAL_FIELD(PrivacyPolicyBtn, Ref<Button>);
    OPTIONAL_FIELD(TermsofServiceBtn, Ref<Button>);
    OPTIONAL_FIELD(RestoreBtn, Ref<Button>);
    FIELD(E_LPopupEnergy, bool);  // this is the copy in the energy popup

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;
    void OnCovered(bool isCovered) override;

private:
    using Tabs = ShopTab::Tabs;
    using Rows = List<Ref<ShopCellDto>>;
    using Events = List<Ref<EventData>>;
    static constexpr std::array AllTabs{Tabs::Gold, Tabs::Cash, Tabs::Sub, Tabs::Exp, Tabs::Event};

    // ---- tabs
    Ref<Toggle> ToggleOf(Tabs tab) const;
    Ref<ShopScrollView> ScrollViewOf(Tabs tab) const;
    Ref<SceneObject> ContainerOf(Tabs tab) const;
    bool IsOn(Tabs tab) const;
    void EnableTab(Tabs tab, int itemId);
    void SwitchTo(Tabs tab, int itemId);
    void OnTabChanged(Tabs tab, bool on);

    // ---- special packs
    void HandleViewEvent(int index);
    void HideDetails();
    bool ShowsDetails() const;
    void HandleEnableEvent();
    void OnBack();

    // ---- what happens meanwhile
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);
    void ReadLayer();
    void RefreshLayer();
    void OnGoldEventDataChange(Events events);
    void OnSpecialEventDataChange(Events events);
    void ShowSpecialEvents();
    void OnAccountDataChange(Response<GetAccountResponseData> answer);
    void OnInitIAPComplete();
    void RefreshGoldEvents();
    void HandleEventExpired();

    // ---- goods
    void GetAccount();
    void Display(Tabs tab);
    void CashDisplay();
    void StoreDisplay(Tabs tab);
    bool IsStoreReady();
    Ref<ShopCellDto> RowOf(Tabs tab, const IAPProduct& product);
    bool Describe(Tabs tab, const IAPProduct& product, ShopCellDto& row) const;
    bool IsOver(const Money& money) const;
    bool IsAtHighestLevel() const;
    void ShowRows(Tabs tab, const Rows& rows);
    void ShowEventRows(const Rows& rows);
    void ShowNtf(Tabs tab);

    // ---- buying
    void HandlePurchase(Tabs tab, int id);
    void HandlePurchaseCash(int id);
    void HandlePurchaseStore(Tabs tab, int id);
    void RequestBuyItem(const Ref<ShopItemInfo>& order);
    void UpdateCash(int exchangeId);
    void AdsButtonClicked(AdmobRequestType purpose);
    void OnVideoRewarded();
    void OnFreeReward(Tabs tab, const List<int>& quantities);

    Ref<Canvas> myCanvas;
    int currentLayer = 2;  // the sorting order of the canvas, as last seen
    Tabs currentTab = Tabs::None;
    int viewItemId = 0;  // the special pack that the next list of them opens
    AdmobRequestType admobRequestType = AdmobRequestType::None;
    List<Ref<Product>> InitProduct;  // what the store sells
    Ref<GetAccountResponseData> PlayerData;
    Events goldEvents, specialEvents;
    std::array<Rows, AllTabs.size()> cellData;
    std::array<Ref<ShopScrollViewContext>, AllTabs.size()> contexts;
};

}
