#pragma once
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "widgets/items/ArsenalScrollView.h"
#include "widgets/items/ItemCells.h"
#include "wiring/holders/ArsenalHolders.h"

namespace game {

// All gear of the defence mode, a tab with a carousel for each kind. Weapons and turrets are bought and
// equipped here; their own screens, and that of a supporter, upgrade them.
//
// The sources: this name for tabs and refreshing, .Lists for what each tab offers on which terms, .Purchases.
class C_LArsenal : public TMK_UIComponent {
    COMPONENT(C_LArsenal, TMK_UIComponent);
    INPUTS(SocketI_LArsenal);
    OUTPUTS(SocketO_LArsenal);
    FIELD(toggles, List<Ref<Toggle>>);  // these two in the order of Tabs
    FIELD(scrollViews, List<Ref<ArsenalScrollView>>);
    FIELD(ntfObjs, List<Ref<SceneObject>>);  // of the first four: something is on sale
    FIELD(ContentObj, Ref<SceneObject>);     // hidden below the screen of one item

public:
    static constexpr ArsenalTab Tabs[] = {ArsenalTab::VipItems,       ArsenalTab::Machine,
                                          ArsenalTab::RocketLauncher, ArsenalTab::Turret,
                                          ArsenalTab::Supporter,      ArsenalTab::DunecrestTicket};

    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;
    void OnCovered(bool isCovered) override;
    void Turn(int by);

private:
    struct TabState {
        Ref<ArsenalScrollViewContext> context;
        List<int> ids;  // that it lists
        int index = 0;  // where it opens; 0: at what is equipped
    };

    static int PlaceOf(ArsenalTab tab);  // -1: it is none of ours
    TabState& StateOf(ArsenalTab tab) { return tabs_[size_t(PlaceOf(tab))]; }
    ArsenalScrollView& ViewOf(ArsenalTab tab) const { return *scrollViews[PlaceOf(tab)]; }

    void SetTab(ArsenalTab tab);
    void SetWeaponId(int id);
    void SetTurretId(int id);
    void Bind(ArsenalTab tab);
    void OnTabChanged(ArsenalTab tab, bool on);
    void Build(ArsenalTab tab);
    void HandleView(ArsenalTab tab, int position);
    void Refresh();
    void RefreshLater();
    void ReadAccount();
    void GetTicket();
    void OnInitIAPComplete();
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);
    template <class T> void Fetch(const Ref<TED_ReturnMessage<Response<T>>>& request, Ref<T>& data);

    // ---- lists
    List<int> ListOf(ArsenalTab tab);  // settles prices and locks on the way
    Ref<Object> CellOf(ArsenalTab tab, int id) const;
    Ref<WeaponCellDto> GetWeaponItem(const Weapon& weapon) const;
    int EquippedIn(ArsenalTab tab) const;
    void ShowMarks();
    void Settle(Weapon& weapon) const;
    void Settle(Turret& turret) const;
    bool IsOfferOver(bool isOwned, const List<int>& required) const;
    bool IsSaleOff(ArsenalTab tab, int id) const;
    Ref<WeaponInfo> OwnedWeapon(int id) const;
    Ref<TurretInfo> OwnedTurret(int id) const;

    // ---- purchases
    void HandlePurchaseWeapon(int id, bool byCash);
    void HandleEquipWeapon(int id);
    void HandlePurchaseTurret(int id, bool byCash);
    void HandleEquipTurret(int id);
    void HandlePurchaseTicket(int id);

    Ref<GetAccountResponseData> AccountInfo;  // the cache's own, which follows every purchase
    Ref<GetProfileResponseData> ProfileInfo;
    Ref<GetTicketResponseData> TicketInfo;
    Ref<GetMailPurchaseResponseData> MailPurchases;
    List<Ref<EventData>> events;
    List<Ref<Product>> InitProduct;

    std::array<TabState, std::size(Tabs)> tabs_;
    std::array<bool, std::size(Tabs)> isMarked_{};  // once marked, a tab stays so while there are offers
    ArsenalTab tabType = ArsenalTab::Machine;       // that is shown
    bool isOpen_ = false;                           // from the first frame on
};

}
