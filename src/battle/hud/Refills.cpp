/*
 * Grants ammunition or repair kits in return for an advert. An update of the stock shows or hides
 * the button, a tap shows an advert, and the reward comes later, when AdmobManager reports the
 * advert as closed or rewarded. The base class runs this path, while the two derived classes
 * supply the terms through TheOffer and pass their stock updates to ShowButtonFor.
 */
#include "battle/hud/Refills.h"
#include "battle/hud/Panel.h"
#include "battle/session/GameClient.h"
#include "config/model/Supporters.h"
#include "services/AdmobManager.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(AdvertRefill, OPERATION(WatchAdsBtnClicked));
REGISTER_COMPONENT(UIMoreBzk);
REGISTER_COMPONENT(UIMoreRepairKit);

// The pointers to members let one Amount read either booster's fields from the shared
// configuration.
struct AdvertRefill::Offer {
    BoosterType kind;
    int refills;  // in a battle
    InterstitialType interstitial;
    RewardedVideoType video;
    Map<int, int> BuyMoreSupporterConfig::* amountByMission;
    int BuyMoreSupporterConfig::* standardAmount;

    // None without a configuration.
    std::optional<int> Amount() const {
        auto config = ConfigDataHelper::GetBuyMoreSupporterConfig();
        auto client = GameClient::Instance();
        if (!config || !client || !((*config).*amountByMission)) return {};
        int amount = (*config).*standardAmount;
        // The last entry at or below the mission's id wins, so entries must run in ascending
        // order. With a standard of 2 and entries 5→3 and 10→4, mission 3 gets 2, mission 7 gets 3
        // and mission 12 gets 4.
        for (auto& [from, there] : (*config).*amountByMission)
            if (from <= client->GetDunecrestId()) amount = there;
        return amount;
    }
};

AdvertRefill::Offer UIMoreBzk::TheOffer() const {
    return {BoosterType::Bzk,
            2,
            InterstitialType::MoreBzk,
            RewardedVideoType::MoreBzk,
            &BuyMoreSupporterConfig::BzkAmountWithScore,
            &BuyMoreSupporterConfig::BzkAmount};
}

AdvertRefill::Offer UIMoreRepairKit::TheOffer() const {
    return {BoosterType::RepairKit,
            1,
            InterstitialType::MoreRepairkit,
            RewardedVideoType::MoreRepairkit,
            &BuyMoreSupporterConfig::RepairKitAmountWithScore,
            &BuyMoreSupporterConfig::RepairKitAmount};
}

void UIMoreBzk::onCreated() { SocketO_UpdateAmmo->Register({this, &UIMoreBzk::OnUpdateAmmo}); }

void UIMoreBzk::OnUpdateAmmo(int weaponId, int current, int, bool) {
    // Updates for a primary weapon are ignored, or they would switch this button by the wrong
    // magazine.
    if (!ConfigDataHelper::IsDunecrestPrimaryWeapon(weaponId)) ShowButtonFor(current);
}

void UIMoreRepairKit::onCreated() {
    SocketO_UpdateRepairKit->Register({this, &UIMoreRepairKit::ShowButtonFor});
}

void AdvertRefill::ShowButtonFor(int left) { SetActive(watchAdBtn, left == 0); }

void AdvertRefill::onActivated() {
    watchAdBtn->onClick.add({this, &AdvertRefill::WatchAdsBtnClicked});
    // The same flag must pick the event here, the advert in WatchAdsBtnClicked and the check in
    // OnVideoRewarded, or no reward arrives.
    hearAdverts(this)->whileActive()->on(IsInterstitialAd ? &AdmobManager::OnInterstitialClosed
                                                          : &AdmobManager::OnVideoRewarded,
                                         {this, &AdvertRefill::OnVideoRewarded});
    auto amount = TheOffer().Amount();
    // Without an amount there is nothing to promise, so the whole object goes, not just the
    // button.
    amount ? valueTxt->setText(Format("+{0}", *amount)) : object()->setActive(false);
}

void AdvertRefill::onDeactivated() {
    if (watchAdBtn) watchAdBtn->onClick.remove({this, &AdvertRefill::WatchAdsBtnClicked});
}

void AdvertRefill::WatchAdsBtnClicked() {
    auto adverts = AdmobManager::Instance();
    if (!adverts) return;
    if (IsInterstitialAd ? adverts->InterstitialIsLoaded() : adverts->RewardVideoIsLoaded()) {
        auto offer = TheOffer();
        return IsInterstitialAd ? adverts->ShowInterstitial(offer.interstitial)
                                : adverts->ShowRewardVideo(offer.video);
    }
    // With no advert loaded, the player is told so and one is requested for a later tap.
    GameClient::Instance()->ShowPopupOk->Publish(PopupContent::NoAds());
    IsInterstitialAd ? adverts->RequestInterstitial() : adverts->RequestRewardedVideo();
}

void AdvertRefill::OnVideoRewarded() {
    auto offer = TheOffer();
    auto adverts = AdmobManager::Instance();
    // Both refill widgets can hear the same event, so each compares the advert's type with its own
    // offer.
    bool isOwn = IsInterstitialAd ? adverts->interstitialType == offer.interstitial
                                  : adverts->rewardedVideoType == offer.video;
    auto amount = offer.Amount();
    if (!isOwn || !amount) return;
    SocketO_MoreSuppoter->Publish(*amount, offer.kind);
    Granted();
    // The object is switched off, not the button, so a later ShowButtonFor(0) cannot bring the
    // offer back.
    if (++refills_ >= offer.refills) object()->setActive(false);
}

}
