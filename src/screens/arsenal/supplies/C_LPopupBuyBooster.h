#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "framework/entity/Entity.h"
#include "screens/arsenal/supplies/BuyButton.h"
#include "wiring/holders/RewardHolders.h"

namespace game {

struct BuyInfo;

// Sells packs of one booster or of one ticket.
class C_LPopupBuyBooster : public TMK_UIComponent {
    COMPONENT(C_LPopupBuyBooster, TMK_UIComponent);
    INPUTS(SocketI_PopupBuyBooster);
    OUTPUTS(SocketO_PopupBuyBooster);
    FIELD(Ef_Lighting, Ref<Animator>);  // answers each step
    FIELD(closeBtn, Ref<Button>);
    FIELD(nameTxt, Ref<Label>);
    FIELD(desTxt, Ref<Label>);
    FIELD(quanlityTxt, Ref<Label>);         // what is owned
    FIELD(iconImg, Ref<Image>);             // of a booster
    FIELD(ticketParent, Ref<SceneObject>);  // where a ticket's model hangs
    FIELD(offerObj, Ref<SceneObject>);      // hidden while there is no price for the player's level
    FIELD(subBtn, Ref<Button>);
    FIELD(addBtn, Ref<Button>);
    FIELD(ammoValueTxt, Ref<Label>);
    FIELD(goldBtn, Ref<BuyButton>);
    FIELD(cashBtn, Ref<BuyButton>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

private:
    void SetBooster(Ref<Booster> booster);
    void SetTicket(Ref<Ticket> ticket);
    void TakeTickets(Response<GetTicketResponseData> answer);
    void ShowStock(int owned);
    void ShowItem(const Text& name, const Text& description, Ref<BuyInfo> pack);
    void Step(int packs);
    void ShowUp(int packs);
    void HandlePurchase(bool byCash);
    Ref<GetAccountResponseData> Account() const;
    int SupporterLevel() const;  // of the one that the ticket calls

    Ref<Booster> booster_;
    Ref<Ticket> ticket_;
    Ref<BuyInfo> pack_;
    int packs_ = 1;
    bool isStale_ = false;  // changes are told on any thread
};

}
