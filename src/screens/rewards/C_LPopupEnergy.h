#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/RewardHolders.h"

namespace game {

// Battles cost energy. Here the player sees how much there is, and gets more: for gold, for an advert, or for
// good with a subscription.
class C_LPopupEnergy : public TMK_UIComponent {
    COMPONENT(C_LPopupEnergy, TMK_UIComponent);
    INPUTS(SocketI_LPopupEnergy);
    OUTPUTS(SocketO_LPopupEnergy);
    FIELD(closeButton, Ref<Button>);
    OPTIONAL_FIELD(hideButton, Ref<Button>);
    FIELD(watchAdButton, Ref<Button>);
    FIELD(buyEnergyButton, Ref<Button>);
    FIELD(goVIPbutton, Ref<Button>);
    // ---- what there is
    FIELD(bars, Ref<SceneObject>);                                // one for each point
    FIELD(bar, Ref<SceneObject>);                                 // the template of one
    FIELD_WITH(colorEnergy, (Color{.3f, .33f, .34f, 1}), Color);  // of a bar without its point
    FIELD(energyHave, Ref<Label>);
    FIELD(countDownTxt, Ref<Label>);
    // ---- what can be had
    FIELD(goldPriceTxt, Ref<Label>);
    FIELD(energyGoldTxt, Ref<Label>);
    FIELD(energyAdTxt, Ref<Label>);
    FIELD(actionTxt, Ref<Label>);  // on the button for the advert
    OPTIONAL_FIELD(loadingObj, Ref<SceneObject>);
    // ---- the panel, to look at one's energy, and when there is not enough for a battle
    FIELD(EnergyPopup, Ref<Rectangle>);
    FIELD(EnergyRefill, Ref<Label>);
    FIELD(energyTab, Ref<SceneObject>);
    FIELD(getEnergy, Ref<Label>);
    FIELD(moreEnergy2, Ref<Label>);

public:
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void Init();
    void OnShowMoreEnergy();
    void OnDisableGoVip();
    void OnCountDownChange(Text text) { countDownTxt->setText(text); }
    void CloseClicked() { SocketO->HideThis->Publish(); }

    void OnEnergyChanged(Ref<GetEnergyResponseData> energy);
    void ShowEnergy();
    void ShowBars(int capacity, int have);
    bool IsFull() const;

    void WatchAdButtonClicked();
    void ShowAdvertState(const Text& caption, bool isLoading);
    void OnVideoRequest();
    void OnVideoLoaded();
    void OnVideoFailedToLoad();
    void OnVideoRewarded();
    void SayFull();

    void BuyEnergyButtonClicked();
    void Tovipchange();

    Ref<GetEnergyResponseData> energy_;  // as last heard
};

}
