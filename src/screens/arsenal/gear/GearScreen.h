#pragma once
#include "engine/sound/SoundClip.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/entity/Entity.h"
#include "screens/arsenal/ClickGuard.h"
#include "screens/arsenal/weapon/WeaponStage.h"
#include "screens/arsenal/weapon/WeaponWidgets.h"
#include "widgets/ServerRequest.h"
#include "widgets/items/GearPanel.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

// What the screens of a turret, a supporter and an armour share: the model on its stage, the panel of its
// kind on the same object, and two pointers on the model that choose between the next level and all of them.
class GearScreen : public TMK_UIComponent {
    COMPONENT(GearScreen, TMK_UIComponent);
    FIELD(ContentObj, Ref<SceneObject>);
    FIELD(stage, Ref<WeaponStage>);
    FIELD(details, Ref<OpacityGroup>);  // all that gives way in view mode
    FIELD(viewButton, Ref<Button>);
    FIELD(backButton, Ref<Button>);  // out of view mode
    FIELD(headText, Ref<Label>);
    FIELD(levelText, Ref<Label>);
    FIELD(accessoryLevel, Ref<AccessoryLevel>);
    FIELD(targetIndicator, Ref<SlotMarker>);  // all levels at once
    FIELD(targetIndicatorStepByStep, Ref<SlotMarker>);
    FIELD(upgradeText, Ref<Label>);  // on the advert button
    FIELD(loadingObj, Ref<SceneObject>);
    FIELD(effectUpgrade, Ref<SceneObject>);
    FIELD(cheerText, Ref<Label>);  // of the effect
    FIELD(upgradeSound, Ref<SoundClip>);

public:
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void OnCovered(bool isCovered) override;

protected:
    using View = GearPanel::View;
    // How the three differ.
    struct Ways {
        CollectItemType kind;
        Text title;
        View atRest;          // of the panel, while no pointer is chosen
        bool hasStepPointer;  // without it, the rows stay as they are whatever is chosen
        bool hasViewMode;
        bool skipsSureAttempt;  // an upgrade for cash that cannot fail needs no popup
        bool hidesEffect;
    };

    virtual Ways ways() const { return {}; }
    // Fills the panel, and answers the item's id; 0 while none is set. The account may be null.
    virtual int ShowPanel(const Ref<GetAccountResponseData>& account) { return 0; }
    virtual void OnModel(const Ref<SceneObject>& model) {}
    virtual float RaisedChance() const { return 0; }  // by adverts, in percent
    virtual void Buy(int id, bool byCash) {}
    virtual void Equip(int id) {}
    virtual void Upgrade(int id, bool byCash) {}
    virtual void UpgradeAll(int id) {}
    virtual void UnlockUpgrade(int id, bool byCash, bool byAdvert) {}

    template <class In, class Out> void Link(In& in, Out& out) {
        getAccount_ = in.GetAccount;
        hideThis_ = out.HideThis;
        showPopupConfirm_ = out.ShowPopupConfirm;
        showPopupUpgrade_ = out.ShowPopupUpgrade;
        stage->onReady.add({this, &GearScreen::OnModelReady});
        if constexpr (requires { out.OnBack; }) {
            viewWeapon_ = out.ViewWeapon;
            out.OnBack->Register({this, &GearScreen::OnBack});
        }
    }
    template <class Message, class Request>
    void AskUpgrade(const Ref<Message>& message, Ref<Request> request) {
        askServer(this, message, request)->then(Action<void()>(this, &GearScreen::Upgraded));
    }
    // Asks for the end of a wait, or for a shorter one.
    template <class Message, class Request>
    void AskUnlock(const Ref<Message>& message, Ref<Request> request) {
        askServer(this, message, request)->then(Action<void()>(this, &GearScreen::Unlocked));
    }
    void Refresh();

    bool isOtherProfileView = false;
    bool isStale = false;  // changes are told on any thread

private:
    GearPanel& panel() const { return *object()->get<GearPanel>(); }
    void OnModelReady();
    void Choose(View view);
    void ShowChoice(View view);
    void CountDown();

    void OnUpgrade(int id, bool byCash);
    void OnUnlockUpgrade(int id, bool byCash, bool byAdvert);
    bool IsMaxRate() const;
    void Upgraded();
    void Unlocked();
    void Cheer(const Text& words);

    void AdsButtonClicked();
    void OnVideoLoaded();
    void OnVideoFailedToLoad();
    void EndLoading(const Text& caption);
    void OnVideoRewarded();
    void ViewWeapon();
    void OnBack();

    Ref<TED_ReturnMessage<Response<GetAccountResponseData>>> getAccount_;
    Ref<TED_VoidMessage<>> hideThis_;
    Ref<TED_VoidMessage<PopupConfirmEnum>> showPopupConfirm_;
    Ref<TED_VoidMessage<int, AccessoryType, CollectItemType>> showPopupUpgrade_;
    Ref<TED_VoidMessage<bool>> viewWeapon_;

    RoutineHandle countDown_, advertTime_, effect_;
    int advertFor_ = 0;  // the item whose wait its last advert shortens
    ClickGuard upgradeClick_, upgradeAllClick_, unlockClick_;
    bool isView_ = false;
};

}
