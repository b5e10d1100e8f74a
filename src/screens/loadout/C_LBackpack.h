#pragma once
#include "engine/ui/Button.h"
#include "framework/entity/Entity.h"
#include "screens/loadout/BackpackItem.h"
#include "wiring/holders/LoadoutHolders.h"

namespace game {

// What goes into battle: tickets, supporters and boosters. A set belongs to a kind of battle, a page to a
// kind of item. Only the set of the defence mode has battles, so content shows no way to the other two.
class C_LBackpack : public TMK_UIComponent {
    COMPONENT(C_LBackpack, TMK_UIComponent);
    INPUTS(SocketI_LBackpack);
    OUTPUTS(SocketO_LBackpack);
    FIELD(DetailBackpackItem, Ref<game::DetailBackpackItem>);
    FIELD(BackpackItems, List<Ref<BackpackItem>>);  // of a page
    FIELD(BoosterItems, List<Ref<BackpackItem>>);   // the two bars, of five each
    FIELD(TicketItems, List<Ref<BackpackItem>>);
    FIELD(boosterTgl, Ref<Toggle>);
    FIELD(ticketTgl, Ref<Toggle>);
    FIELD(weaponTgl, Ref<Toggle>);
    FIELD(materialTgl, Ref<Toggle>);
    FIELD(sniperTgl, Ref<Toggle>);
    FIELD(dunecrestTgl, Ref<Toggle>);
    FIELD(huntingTgl, Ref<Toggle>);
    OPTIONAL_FIELD(CharacterImage, Ref<Image>);  // the scene of the main menu
    FIELD(bottomObj, Ref<SceneObject>);          // turns the pages
    FIELD(pageTxt, Ref<Label>);
    FIELD(ticketNtfImgs, List<Ref<SceneObject>>);
    OPTIONAL_FIELD(emptyObj, Ref<SceneObject>);  // on a page without items

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    void ValidateToggles();  // nothing is chosen any more
    void OnMore();
    void OnBuy();
    void OnEquip();
    void OnUnequip();
    void OnViewUpgrade();
    void TurnPage(int by);

private:
    void ChooseSet(BoosterShowType set);
    void OpenPage();
    template <class Info> void OnChanged(List<Ref<Info>>);
    void Refresh();
    void FetchTickets();
    template <class Info, class Fill> void ShowPage(const List<Ref<Info>>& items, Fill fill);
    void ReShowDetail();

    List<Ref<TicketInfo>> TicketsOf(BoosterShowType set) const;
    List<Ref<BoosterInfo>> Boosters() const;
    void ShowTicket();
    void ShowTicketMark();
    void ShowBooster();
    void ShowSupporters();
    void ShowWeapons();

    void AutoEquipTicket();
    void EquipTicket(int id);

    Ref<GetAccountResponseData> AccountResponseData;
    Ref<GetTicketResponseData> TicketResponseData;
    Ref<GetProfileResponseData> profile_;
    BoosterShowType showType = BoosterShowType::Dunecrest;
    int currentPage = 0, itemsOnPages_ = 0;
    float timeClick = 0;  // of the last request about a ticket
};

}
