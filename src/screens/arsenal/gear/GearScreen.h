#pragma once
#include "core/Time.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/entity/Entity.h"
#include "screens/arsenal/upgrade/UpgradeOffer.h"
#include "screens/arsenal/weapon/WeaponStage.h"
#include "screens/arsenal/weapon/WeaponWidgets.h"
#include "widgets/ServerRequest.h"
#include "widgets/WeaponAbility.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

struct UnlockInfo;
struct UpgradeInfo;

// The widgets of a screen for gear that is upgraded as a whole.
class GearWidgets : public Component {
    COMPONENT(GearWidgets, Component);
    FIELD(ContentObj, Ref<SceneObject>);
    FIELD(stage, Ref<WeaponStage>);
    FIELD(details, Ref<OpacityGroup>);  // all that gives way in view mode
    FIELD(viewButton, Ref<Button>);
    FIELD(backButton, Ref<Button>);  // out of view mode
    FIELD(nameText, Ref<Label>);
    FIELD(stateText, Ref<Label>);
    FIELD(aboutText, Ref<Label>);
    FIELD(headText, Ref<Label>);
    FIELD(levelText, Ref<Label>);
    FIELD(levelBar, Ref<Image>);
    FIELD(statRows, List<Ref<WeaponAbility>>);
    FIELD(stepButton, Ref<Button>);  // these two choose what is offered; each has a Checkmark below it
    FIELD(fullButton, Ref<Button>);
    FIELD(offerText, Ref<Label>);
    FIELD(countDownText, Ref<Label>);
    FIELD(goldButton, Ref<PriceButton>);
    FIELD(cashButton, Ref<PriceButton>);
    FIELD(equipButton, Ref<Button>);
    FIELD(adsButton, Ref<Button>);
    FIELD(upgradeText, Ref<Label>);
    FIELD(effectUpgrade, Ref<SceneObject>);
    FIELD(upgradeSound, Ref<SoundClip>);
};

// What the screens of a turret, a supporter and an armour share: the model, its values now and after an
// upgrade, and the offers to buy, equip, upgrade and end a wait. Another player's gear is only looked at.
class GearScreen : public TMK_UIComponent {
    COMPONENT(GearScreen, TMK_UIComponent);

public:
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void OnComponentDestroy() override;

protected:
    // An item of the configuration, as its owner has it.
    struct Gear {
        UpgradeItem item;
        Text description;
        std::vector<Ref<UpgradeInfo>> steps;  // by level
        int wholePrice = 0;                   // of all upgrades, in gold
        int cash = 0, gold = 0, oldGold = 0, levelToBuy = 0;
        bool isLocked = false, isOwned = false, isEquipped = false, canBeEquipped = false;
        int level = 0;
        float raised = 0;
        Ref<UnlockInfo> firstWait;  // after the purchase
        DateTime since;             // the last upgrade
    };

    // None while no item is set. The account is null where it is not known.
    virtual std::optional<Gear> Read(const Ref<GetAccountResponseData>& account) { return {}; }
    virtual void LoadModel() {}  // calls ShowModel, now or when it has arrived
    virtual void Buy(bool byCash) {}
    virtual void Equip() {}
    virtual void Upgrade(bool byCash) {}
    virtual void UpgradeAll() {}
    virtual void UnlockUpgrade(bool byAdvert) {}

    template <class In, class Out> void Link(In& in, Out& out) {
        getAccount_ = in.GetAccount;
        hideThis_ = out.HideThis;
        showPopupUpgrade_ = out.ShowPopupUpgrade;
        out.LayerCreate->Register({this, &GearScreen::OnLayerCreate});
        out.LayerDestroy->Register({this, &GearScreen::OnLayerDestroy});
        out.LayerReCreate->Register({this, &GearScreen::OnLayerReCreate});
        if constexpr (requires { out.OnBack; }) {
            viewWeapon_ = out.ViewWeapon;
            topbarHideLayerName_ = out.TopbarHideLayerName;
            out.OnBack->Register({this, &GearScreen::OnBack});
        }
    }
    // Asks for something that ends in a higher level, or the end of a wait.
    template <class Message, class Request>
    void AskUpgrade(const Ref<Message>& message, Ref<Request> request) {
        if (!CheckTimeClick()) return;
        askServer(this, message, request)->then(Action<void()>(this, &GearScreen::Upgraded));
    }

    void ShowItem();
    void Refresh();
    void ShowModel(const Ref<SceneObject>& model) { panel().stage->Show(model); }

    bool isOtherProfileView = false;
    bool isStale = false;  // changes are told on any thread

private:
    GearWidgets& panel() const { return *object()->get<GearWidgets>(); }
    Ref<UnlockInfo> Wait() const;  // null when there is none
    DateTime EndOf(const Ref<UnlockInfo>& wait) const;
    int FullUpgradePrice() const;

    void ShowStats(bool withGain);
    void ShowPurchase(int accountLevel);
    void ShowUpgrade(int accountLevel);
    void ShowWait(const Ref<UnlockInfo>& wait);
    void Upgraded();
    Routine ShowEffect();
    bool CheckTimeClick();

    void AdsButtonClicked();
    void OnVideoRewarded();
    void ViewWeapon();
    void OnBack();
    void OnLayerCreate(Ref<E_TMK_UI_Layer> layer);
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);
    void OnLayerReCreate(Ref<E_TMK_UI_Layer> layer);

    Ref<TED_ReturnMessage<Response<GetAccountResponseData>>> getAccount_;
    Ref<TED_VoidMessage<>> hideThis_;
    Ref<TED_VoidMessage<int, AccessoryType, CollectItemType>> showPopupUpgrade_;
    Ref<TED_VoidMessage<bool>> viewWeapon_;
    Ref<TED_VoidMessage<Text, Action<void()>>> topbarHideLayerName_;

    Gear gear_;
    UpgradeOffer offer_;
    RoutineHandle countDown_, advertTime_;
    int layerStack_ = 0;  // screens that cover this one
    double lastClick_ = -1;
    bool isFull_ = false;  // all levels at once are on offer
    bool isView_ = false, showsAdvert_ = false;
};

}
