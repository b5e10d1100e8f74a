#pragma once
#include "engine/ui/Carousel.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "screens/arsenal/list/ArsenalCard.h"
#include "wiring/holders/ArsenalHolders.h"

namespace game {

// All gear of the defence mode, a tab for each kind. Weapons and turrets are bought and equipped here; their
// own screens, and that of a supporter, upgrade them.
class C_LArsenal : public TMK_UIComponent {
    COMPONENT(C_LArsenal, TMK_UIComponent);
    INPUTS(SocketI_LArsenal);
    OUTPUTS(SocketO_LArsenal);
    FIELD(toggles, List<Ref<Toggle>>);     // in the order of Tabs
    FIELD(marks, List<Ref<SceneObject>>);  // of the first four: something is on sale
    FIELD(cards, Ref<Carousel>);
    FIELD(placeTxt, Ref<Label>);
    FIELD(ContentObj, Ref<SceneObject>);  // hidden below the screen of one item

public:
    static constexpr ArsenalTab Tabs[] = {ArsenalTab::VipItems,       ArsenalTab::Machine,
                                          ArsenalTab::RocketLauncher, ArsenalTab::Turret,
                                          ArsenalTab::Supporter,      ArsenalTab::DunecrestTicket};

    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;
    void Turn(int by);

private:
    using Items = List<Ref<ArsenalItem>>;

    void SetTab(ArsenalTab tab) { tabType = tab; }
    void SetItemId(int id) { firstItem_ = id; }
    void ChooseFirstTab();
    void OpenTab(ArsenalTab tab);
    void Refresh();
    void RefreshLater();
    void GetTicket();
    void OnInitIAPComplete();
    void OnLayerCreate(Ref<E_TMK_UI_Layer> layer);
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);
    template <class T> void Fetch(const Ref<TED_ReturnMessage<Response<T>>>& request, Ref<T>& data);

    Items ItemsOf(ArsenalTab tab);
    int EquippedIn(ArsenalTab tab) const;
    Ref<ArsenalItem> GetWeaponItem(const Ref<Weapon>& weapon);
    Ref<ArsenalItem> GetTurretItem(const Ref<Turret>& turret);
    Ref<ArsenalItem> GetSupporterItem(const Ref<Supporter>& supporter);
    Ref<ArsenalItem> GetDunecrestTicketItem(const Ref<Ticket>& ticket);
    bool WaitsInMailbox(const Weapon& weapon) const;

    GearDealer dealer_;
    Ref<GetTicketResponseData> TicketInfo;
    Ref<GetMailPurchaseResponseData> MailPurchases;
    ArsenalTab tabType = ArsenalTab::Machine;
    int firstItem_ = 0;  // that the screen was opened for
};

}
