#pragma once
#include "battle/results/BattlePopups.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"

namespace game {

// One card of that popup.
class SupportOffer : public Component {
    COMPONENT(SupportOffer, Component);
    FIELD(toggle, Ref<Toggle>);
    FIELD(amountTxt, Ref<Label>);
    OPTIONAL_FIELD(lockObj, Ref<SceneObject>);
    OPTIONAL_FIELD(unlockLevelTxt, Ref<Label>);
};

// Sells one more batch of rockets or of a supporter's calls in the middle of a battle, for gold or for an
// advert. The battle gets it at once; the server is only told.
class C_LPopupSupporter : public TMK_UIComponent {
    COMPONENT(C_LPopupSupporter, TMK_UIComponent);
    FIELD(offers, List<Ref<SupportOffer>>);  // rockets, repair kit, infantry, helicopter, napalm
    FIELD(GoldPurchaseTxt, Ref<Label>);
    FIELD(adStatusTxt, Ref<Label>);
    FIELD(descriptionTxt, Ref<Label>);
    FIELD(CloseBtn1, Ref<Button>);
    FIELD(CloseBtn2, Ref<Button>);
    FIELD(GoldPurchaseBtn, Ref<Button>);
    FIELD(WatchAdsBtn, Ref<Button>);
    FIELD(popups, Ref<BattlePopups>);

public:
    MESSAGE_FIELD(SocketO_MoreSuppoter, TED_VoidMessage<int, BoosterType>);  // so many were bought

    void SocketLink() override;
    void OnComponentCreate() override;

private:
    enum class Payment { Gold, Advert, Declined };

    int Selected() const;  // -1: none
    void OnSupporterChanged(bool on);
    bool CheckAvailable();
    void GoldPurchaseBtnClicked();
    void WatchAdsBtnClicked();
    void CancelButtonClicked() { Finish(Payment::Declined); }
    void Finish(Payment payment);
    void OnVideoLoaded();
    void OnVideoFailedToLoad();
    void OnVideoRewarded();

    bool showsAdvert_ = false;
};

}
