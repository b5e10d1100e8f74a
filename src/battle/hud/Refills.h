/*
 * Declares a shared base for refills paid for with an advert, and its two kinds. The base handles
 * the button, the advert and the count of grants; a derived class reports its stock through
 * ShowButtonFor and describes its terms in TheOffer.
 */
#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

enum class BoosterType : uint8_t;

// Offers more of something that has run out, for watching an advert.
class AdvertRefill : public Component {
    COMPONENT(AdvertRefill, Component);
    FIELD(watchAdBtn, Ref<Button>);
    FIELD(valueTxt, Ref<Label>);
    // True rewards the closing of an interstitial, false the completion of a rewarded video.
    FIELD(IsInterstitialAd, bool);

public:
    MESSAGE_FIELD(SocketO_MoreSuppoter, TED_VoidMessage<int, BoosterType>);  // grants so many

    void WatchAdsBtnClicked();

    void onActivated() override;
    void onDeactivated() override;

protected:
    // Defined in the source file, so TheOffer can be implemented or called only where that
    // definition is visible.
    struct Offer;
    virtual Offer TheOffer() const = 0;
    // Runs after the amount has been published and before the grant is counted.
    virtual void Granted() {}
    void ShowButtonFor(int left);

private:
    void OnVideoRewarded();

    int refills_ = 0;  // granted in this battle
};

class UIMoreBzk : public AdvertRefill {
    COMPONENT(UIMoreBzk, AdvertRefill);

public:
    // Weapon, in the magazine, in reserve, reloading.
    MESSAGE_FIELD(SocketO_UpdateAmmo, TED_CallMessage<int, int, int, bool>);

    void onCreated() override;

private:
    Offer TheOffer() const override;
    void OnUpdateAmmo(int weaponId, int current, int total, bool reloading);
};

class UIMoreRepairKit : public AdvertRefill {
    COMPONENT(UIMoreRepairKit, AdvertRefill);

public:
    MESSAGE_FIELD(SocketO_UpdateRepairKit, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_UnlockRepairKit, TED_VoidMessage<>);

    void onCreated() override;

private:
    Offer TheOffer() const override;
    void Granted() override { SocketO_UnlockRepairKit->Publish(); }
};

}
