#pragma once
#include "engine/motion/Animator.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "screens/arsenal/upgrade/UpgradeOffer.h"
#include "widgets/WeaponAbility.h"
#include "widgets/items/PriceButton.h"
#include "wiring/holders/LoadoutHolders.h"

namespace game {

// Raises an item by one level: shows what that changes, what it costs and how likely it is to succeed, and
// offers adverts that make it likelier.
class C_LPopupUpgrade : public TMK_UIComponent {
    COMPONENT(C_LPopupUpgrade, TMK_UIComponent);
    INPUTS(SocketI_LPopupUpgrade);
    OUTPUTS(SocketO_LPopupUpgrade);
    FIELD(closeButtons, List<Ref<Button>>);
    FIELD(okButton, Ref<Button>);  // when nothing is left to buy
    FIELD(upgradeDone, Ref<SceneObject>);
    FIELD(cashButton, Ref<PriceButton>);
    FIELD(goldButton, Ref<PriceButton>);
    // ---- the comparison
    FIELD(titleText, Ref<Label>);
    FIELD(itemText, Ref<Label>);
    FIELD(itemImage, Ref<Image>);
    FIELD(preTxt, Ref<Label>);
    FIELD(nextTxt, Ref<Label>);
    FIELD(preAttributeInfo, List<Ref<WeaponAbility>>);
    FIELD(nextAttributeInfo, List<Ref<WeaponAbility>>);
    FIELD(backgrounds, List<Ref<Image>>);  // a pip for each level
    // ---- the chance
    FIELD(chanceObj, Ref<SceneObject>);
    FIELD(rateImage, Ref<Image>);
    FIELD(newRateImage, Ref<Image>);  // runs ahead when it rises
    FIELD(rateText, Ref<Label>);
    FIELD(adButton, Ref<Button>);
    FIELD(upgradeText, Ref<Label>);
    FIELD(loadingObj, Ref<SceneObject>);
    FIELD(loopSound, Ref<SoundClip>);
    // ---- the outcome
    FIELD(effectUpgrade, Ref<SceneObject>);
    FIELD(myAnimator, Ref<Animator>);  // "ss" won, "fl" lost
    FIELD(wonSound, Ref<SoundClip>);
    FIELD(lostSound, Ref<SoundClip>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override { SocketO->SetItemInfo->UnRegister(); }
    void OnComponentDestroy() override;

private:
    void OnSetItemInfo(int id, AccessoryType slot, CollectItemType kind);
    std::optional<UpgradeOffer> Offer();  // on the account as it is now
    void Show(bool showEffect);
    void ShowComparison(const UpgradeOffer& offer);
    void ShowPrice(const UpgradeOffer& offer);
    void ShowChance(const UpgradeOffer& offer, bool showEffect);

    void HandleUpgrade(bool byCash);
    Routine ShowEffect(bool won);
    void ShowNext();

    void AdsButtonClicked();
    void RequestAdvert();
    void ShowAdvertState(Text label, bool loading);
    void OnVideoLoaded();
    void OnVideoFailedToLoad();
    void OnVideoRewarded();

    UpgradeItem item_;
    int level_ = 0;  // of the item, as it shows
    Ref<GetAccountResponseData> account_;
    Text upgradeTextCache_;
    bool isBusy_ = false;  // with an attempt, until the player has seen what came of it
};

}
