/*
 * Offers extra support in mid-battle from a fixed table whose rows match the cards in offers by
 * index. The card whose toggle is on picks the row, and both ways of paying check that row's lock
 * before anything else. Gold is taken at the click, while an advert pays later through
 * OnVideoRewarded, with showsAdvert_ remembering that this popup asked for it. Every way out runs
 * through Finish, which reports to the server, passes a purchase on to the battle and hides the
 * popup.
 */
#include "battle/results/C_LPopupSupporter.h"
#include "battle/session/GameClient.h"
#include "config/model/Supporters.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Supplies.h"
#include "engine/thread/Future.h"
#include "net/api/C_ApiManager.h"
#include "services/AdmobManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(SupportOffer);
REGISTER_COMPONENT(C_LPopupSupporter);

namespace {

using Prices = BuyMoreSupporterConfig;

// One row of the table. The pointers to members let the same code read a different pair of columns
// of the price config for each kind of support.
struct Support {
    BoosterType kind;
    int supporter;  // 0: rockets, which need a launcher
    int Prices::* amount;
    Map<int, int> Prices::* amountByMission;
    Phrase description;

    bool IsAvailable() const {
        return supporter ? player().IsUnlockRepairKit(supporter) : player().HaveSecondDunecrestWeapon();
    }
    Text WhyNot() const {
        // The result is null for rockets and also for a supporter that the config lacks; both get
        // the rocket notice, so the lines below can rely on a supporter.
        auto locked = supporter ? ConfigDataHelper::GetSupporterById(supporter) : nullptr;
        if (!locked) return PopupContent::ui_bazoka_support_notification();
        Text name = translate(locked->Name);
        return Format(UITextContent::RequiresLevel(), name.isEmpty() ? locked->Name : name,
                      locked->LevelUnlock);
    }
    int Amount() const {
        auto prices = ConfigDataHelper::GetBuyMoreSupporterConfig();
        int mission = GameClient::Instance()->GetDunecrestId();
        return prices ? Prices::ClosestTo((*prices).*amountByMission, mission, (*prices).*amount) : 0;
    }
    int Price() const {
        return ConfigDataHelper::GetGoldBuyMoreSupporter(kind, GameClient::Instance()->GetDunecrestId());
    }
};

// The order has to be that of the cards in offers, because Selected() returns a card's index and
// it is used here unchanged. A sixth card would read past the end.
const Support supports[] = {
    {BoosterType::Bzk, 0, &Prices::BzkAmount, &Prices::BzkAmountWithScore,
     UITextContent::ui_bazoka_support_descryption},
    {BoosterType::RepairKit, 1, &Prices::RepairKitAmount, &Prices::RepairKitAmountWithScore,
     UITextContent::ui_repairkit_support_descryption},
    {BoosterType::ArmySupport, 2, &Prices::InfantryAmount, &Prices::InfantryAmountWithScore,
     UITextContent::ui_infantry_support_descryption},
    {BoosterType::HelicopterSupport, 3, &Prices::HelicopterAmount, &Prices::HelicopterAmountWithScore,
     UITextContent::ui_helicopter_support_descryption},
    {BoosterType::NapalmStrike, 4, &Prices::NapalmAmount, &Prices::NapalmAmountWithScore,
     UITextContent::ui_napalm_support_descryption},
};

}

void C_LPopupSupporter::SocketLink() {
    hearAdverts(this)
        ->loaded({this, &C_LPopupSupporter::OnVideoLoaded})
        ->failed({this, &C_LPopupSupporter::OnVideoFailedToLoad})
        ->rewarded({this, &C_LPopupSupporter::OnVideoRewarded});
}

void C_LPopupSupporter::OnComponentCreate() {
    // If rockets are locked, the repair kit is preselected, whether or not it is unlocked. The
    // listeners are added only further down, so this change does not reach OnSupporterChanged.
    offers[supports[0].IsAvailable() ? 0 : 1]->toggle->setOn(true);
    for (int i = 0; i < offers.size(); ++i) {
        auto& card = *offers[i];
        auto& support = supports[i];
        card.amountTxt->setText(Format("x{0}", support.Amount()));
        if (card.lockObj) card.lockObj->setActive(!support.IsAvailable());
        if (auto supporter = ConfigDataHelper::GetSupporterById(support.supporter);
            supporter && card.unlockLevelTxt)
            card.unlockLevelTxt->setText(Format(UITextContent::LevelUnlock(), supporter->LevelUnlock));
        card.toggle->onChange.add({this, &C_LPopupSupporter::OnSupporterChanged});
    }
    // Fills in the price and description for the card preselected above.
    OnSupporterChanged(true);
    CloseBtn1->onClick.add({this, &C_LPopupSupporter::CancelButtonClicked});
    CloseBtn2->onClick.add({this, &C_LPopupSupporter::CancelButtonClicked});
    GoldPurchaseBtn->onClick.add({this, &C_LPopupSupporter::GoldPurchaseBtnClicked});
    WatchAdsBtn->onClick.add({this, &C_LPopupSupporter::WatchAdsBtnClicked});
}

int C_LPopupSupporter::Selected() const {
    for (int i = 0; i < offers.size(); ++i)
        if (offers[i]->toggle->isOn()) return i;
    return -1;
}

void C_LPopupSupporter::OnSupporterChanged(bool on) {
    // A toggle going off is ignored; the one going on refreshes the texts.
    if (!on || Selected() < 0) return;
    auto& support = supports[Selected()];
    GoldPurchaseTxt->setText(ToText(support.Price()));
    descriptionTxt->setColor(support.IsAvailable() ? "white" : "red");
    descriptionTxt->setText(support.IsAvailable() ? support.description() : support.WhyNot());
}

bool C_LPopupSupporter::CheckAvailable() {
    // With no card chosen the purchase stops without a message; a locked card explains itself in a
    // popup.
    if (Selected() < 0) return false;
    auto& support = supports[Selected()];
    if (!support.IsAvailable()) popups->ShowPopupOk(support.WhyNot());
    return support.IsAvailable();
}

void C_LPopupSupporter::GoldPurchaseBtnClicked() {
    if (!CheckAvailable()) return;
    // Kept in a local, so that the sum compared with the player's gold is the sum taken.
    int price = supports[Selected()].Price();
    if (player().Gold < price) return popups->ShowPopupOk(PopupContent::NotEnoughGold());
    player().Gold -= price;
    Finish(Payment::Gold);
}

void C_LPopupSupporter::Finish(Payment payment) {
    int selected = Selected();
    // Piercing only fills the request when no card is chosen; in that case nothing is published to
    // the battle.
    auto kind = selected < 0 ? BoosterType::Piercing : supports[selected].kind;
    // The lambda copies both values and so does not depend on the popup, which is hidden below.
    // The payment travels as its position in the enum: 0 gold, 1 advert, 2 declined, so reordering
    // Payment changes what is sent.
    startFuture([kind, payment] { C_ApiManager::MoreSupporter(kind, int(payment)); });
    if (selected >= 0 && payment != Payment::Declined)
        SocketO_MoreSuppoter->Publish(supports[selected].Amount(), kind);
    object()->setActive(false);
}

// ---- for an advert

void C_LPopupSupporter::WatchAdsBtnClicked() {
    if (!CheckAvailable()) return;
    auto adverts = AdmobManager::Instance();
    // Set before the video starts, so that the reward finds it. If no video is ready, it stays
    // false, a new one is requested and the player is told.
    showsAdvert_ = adverts && adverts->RewardVideoIsLoaded();
    if (showsAdvert_) return adverts->ShowRewardVideo(RewardedVideoType::Monetization);
    if (adverts) adverts->RequestRewardedVideo();
    popups->ShowPopupOk(PopupContent::NoAds());
}

void C_LPopupSupporter::OnVideoRewarded() {
    // The exchange clears the flag at the first reward, so a second event for the same video
    // grants nothing. Rewards meant for another screen fail one of the two tests.
    if (std::exchange(showsAdvert_, false) &&
        AdmobManager::Instance()->rewardedVideoType == RewardedVideoType::Monetization)
        Finish(Payment::Advert);
}

void C_LPopupSupporter::OnVideoLoaded() { adStatusTxt->setText(ButtonContent::WatchAds()); }
void C_LPopupSupporter::OnVideoFailedToLoad() { adStatusTxt->setText(ButtonContent::Reload()); }

}
