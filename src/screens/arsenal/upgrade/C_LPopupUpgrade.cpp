/*
 * Shows what the next upgrade of one item changes, costs and risks, and sends the attempt to the
 * server. OnSetItemInfo stores the item; Show then derives an offer from the account and fills in
 * the comparison, the price and the chance, in that order. HandleUpgrade holds isBusy_ from the
 * press until the effect is over or the request has failed, and after a win ShowNext shows the
 * following offer or asks to hide the popup. Adverts run beside this: a rewarded one asks the
 * server for a better chance, which Show(true) then animates.
 */
#include "screens/arsenal/upgrade/C_LPopupUpgrade.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Supplies.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Ui.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/widgets/UiHelper.h"
#include "services/AdmobManager.h"
#include "services/SoundManager.h"
#include "services/StonepikeAnalytics.h"
#include "state/queries/Times.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(C_LPopupUpgrade);

using TMK_Helper::SetActive;

void C_LPopupUpgrade::SocketLink() {
    SocketO->SetItemInfo->Register({this, &C_LPopupUpgrade::OnSetItemInfo});
}

void C_LPopupUpgrade::OnComponentCreate() {
    for (auto& button : closeButtons) button->onClick.add({SocketO->HideThis, &TED_VoidMessage<>::Publish});
    adButton->onClick.add({this, &C_LPopupUpgrade::AdsButtonClicked});
    hearAdverts(this)
        ->loaded({this, &C_LPopupUpgrade::OnVideoLoaded})
        ->failed({this, &C_LPopupUpgrade::OnVideoFailedToLoad})
        ->then({this, &C_LPopupUpgrade::OnVideoRewarded});
    // RequestAdvert uses the manager unchecked, so its callers make sure first that there is one.
    if (auto adverts = AdmobManager::Instance(); adverts && !adverts->RewardVideoIsLoaded()) RequestAdvert();
}

void C_LPopupUpgrade::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- what it shows

static Ref<Sprite> pictureOf(const UpgradeItem& item) {
    auto& assets = *AssetsManager::Instance();
    if (item.kind == CollectItemType::Weapon) return assets.GetImageWeaponById(item.id);
    if (item.kind == CollectItemType::Armor) return assets.GetSpriteArmorById(item.id);
    return item.kind == CollectItemType::Turret ? assets.GetSpriteTurretById(item.id)
                                                : assets.GetSpriteSupporterById(item.id);
}

void C_LPopupUpgrade::OnSetItemInfo(int id, AccessoryType slot, CollectItemType kind) {
    item_ = {kind, id, slot};
    Show(false);
}

// Reads the account anew each time, so that the result of an attempt or an advert is seen. If the
// call brings no data, the last account serves; if there never was one, there is no offer and Show
// leaves the display as it is.
std::optional<UpgradeOffer> C_LPopupUpgrade::Offer() {
    if (auto answer = SocketI->GetAccount->Call(); answer && answer->Data) account_ = answer->Data;
    return account_ ? UpgradeOffer::For(item_, *account_) : std::nullopt;
}

void C_LPopupUpgrade::Show(bool showEffect) {
    auto offer = Offer();
    if (!offer) return;
    ShowComparison(*offer);
    // This must come before ShowChance, which tells from the gold button whether gold is the
    // price.
    ShowPrice(*offer);
    ShowChance(*offer, showEffect);
}

void C_LPopupUpgrade::ShowComparison(const UpgradeOffer& offer) {
    // Kept so that HandleUpgrade can tell, after a failed request, whether the level has moved all
    // the same.
    level_ = offer.level;
    Text name = translate(offer.itemName);
    titleText->setText(toUpper(offer.title));
    itemText->setText(name.isEmpty() ? offer.itemName : name);
    itemImage->setPicture(pictureOf(item_));
    // The width stays and the height follows the picture: one of 200 by 100 in a frame 300 wide
    // becomes 300 by 150.
    if (auto picture = itemImage->picture()) {
        float width = itemImage->rectangle().size().x;
        itemImage->rectangle().setSize({width, width * picture->size().y / picture->size().x});
    }
    preTxt->setText(Format(WeaponAttribute::ui_upgrade_pre(), offer.from));
    nextTxt->setText(Format(WeaponAttribute::ui_upgrade_next(), offer.to));
    // At level 3 of 5, pips 0 to 2 are lit, 3 is marked as next, 4 is plain and the rest are
    // hidden.
    for (int i = 0; i < backgrounds.size(); ++i) {
        SetActive(backgrounds[i], i < offer.topLevel);
        backgrounds[i]->setStyle(i < offer.level ? "pip-on" : i == offer.level ? "pip-next" : "pip");
    }
    // Row i on both sides shows change i. Rows beyond the last change are hidden and skipped, as
    // there is no entry to read for them.
    for (int i = 0; i < preAttributeInfo.size(); ++i) {
        bool isUsed = i < int(offer.changes.size());
        for (auto& row : {preAttributeInfo[i], nextAttributeInfo[i]}) {
            row->EnableParent(isUsed);
            if (!isUsed) continue;
            auto& [look, now, gain, best] = offer.changes[size_t(i)];
            row->SetName(look.name);
            row->SetInfo(now, best, look.scale, false, look.lessIsBetter);
            // Only the row on the next side gets the gain; the other one gets 0.
            row->SetInfoUpgrade(row == nextAttributeInfo[i] ? gain : 0, look.lessIsBetter);
        }
    }
}

void C_LPopupUpgrade::ShowPrice(const UpgradeOffer& offer) {
    // A cash price of 0 means that nothing is left to upgrade, even for an item sold for gold.
    // Both prices are then 0 and the OK button takes their place; otherwise goldOnly decides which
    // of the two is offered.
    bool done = offer.cash == 0;
    cashButton->Offer(offer.goldOnly ? 0 : offer.cash, 0, [this] { HandleUpgrade(true); });
    goldButton->Offer(!done && offer.goldOnly ? offer.gold : 0, 0, [this] { HandleUpgrade(false); });
    for (auto& button : {cashButton, goldButton}) button->ShowLock(offer.levelUnlock);
    SetActive(okButton, done);
    upgradeDone->setActive(done);
    chanceObj->setActive(!done);
}

// Rounds to two decimals: 33.333 becomes 3333 hundredths, then 33.33.
static Text percent(float value) {
    return Decimal(ToText(std::nearbyint(double(value) * 100) / 100).str()) + "%";
}

void C_LPopupUpgrade::ShowChance(const UpgradeOffer& offer, bool showEffect) {
    // Gold always counts as certain, whatever the offer's chance says. Armor bought for cash still
    // shows its own figure: a chance of 120 reads as 120 there, but as 100 for the other kinds.
    bool forGold = goldButton->object()->isSelfActive(), isCertain = forGold || offer.chance > 99.99f;
    bool showsExcess = item_.kind == CollectItemType::Armor && !forGold;
    float fill = forGold ? 1 : offer.chance / 100;
    rateText->setText(percent(isCertain && !showsExcess ? 100 : offer.chance));
    newRateImage->setFill(showEffect ? fill : 0);
    // A tween still running from an earlier call would go on writing over the fill set below.
    Tween::cancelAll(*rateImage->object());
    if (showEffect) {
        SoundManager::PlaySound(loopSound, 1);
        Tween::number(*rateImage->object(), rateImage->fill(), fill, 0.5f, {rateImage, &Image::setFill});
    } else {
        rateImage->setFill(fill);
    }
    // An advert is offered only while it can help: the chance is neither certain nor zero and lies
    // below the ceiling.
    SetActive(adButton, !isCertain && fill != 0 && offer.chance < offer.ceiling);
    // The cache lets ShowAdvertState bring this label back after a loading or reload text.
    upgradeText->setText(upgradeTextCache_ = "+" + percent(offer.advertGain));
}

// ---- an attempt

template <class Request> static Ref<Request> requestFor(const UpgradeItem& item, bool byCash = false) {
    // The fields of the request type decide at compile time how the item is named in it. A type
    // without CashBy compiles too, and byCash is then ignored.
    auto request = make<Request>();
    if constexpr (requires { request->WeaponID; }) {
        request->WeaponID = item.id;
        request->AccessoryType = int(item.slot);
    } else if constexpr (requires { request->ArmorID; }) {
        request->ArmorID = item.id;
    } else {
        request->ItemID = item.id;
    }
    if constexpr (requires { request->CashBy; }) request->CashBy = byCash;
    return request;
}

// It is won when the answer holds the item's record.
void C_LPopupUpgrade::HandleUpgrade(bool byCash) {
    // Tests and sets the flag in one step, so a second press during an attempt sends nothing.
    if (std::exchange(isBusy_, true)) return;
    auto attempt = [&]<class Data, class Record>(auto message, auto request, Record Data::* record) {
        // The answer comes after HandleUpgrade has returned, so the inner callback copies record
        // instead of referring to it.
        askServer(this, message, request)
            ->then(Action<void(Ref<Data>)>(
                [=, this](Ref<Data> data) { startRoutine(ShowEffect(bool((*data).*record))); }))
            ->otherwise([this] {
                // No effect is played after a failed request, so the flag must be cleared here or
                // the buttons would stay dead.
                isBusy_ = false;
                if (auto offer = Offer(); offer && offer->level != level_) ShowNext();  // he has it already
            });
    };
    if (item_.kind == CollectItemType::Weapon)
        attempt(SocketI->UpgradeWeapon, requestFor<UpgradeWeaponRequestData>(item_, byCash),
                &UpgradeWeaponResponseData::WeaponInfo);
    else if (item_.kind == CollectItemType::Armor)
        attempt(SocketI->UpgradeArmor, requestFor<UpgradeArmorRequestData>(item_, byCash),
                &UpgradeArmorResponseData::ArmorInfo);
    else if (item_.kind == CollectItemType::Turret)
        attempt(SocketI->UpgradeTurret, requestFor<UpgradeTurretRequestData>(item_, byCash),
                &UpgradeTurretResponseData::TurretInfo);
    else
        attempt(SocketI->UpgradeSupporter, requestFor<UpgradeSupporterRequestData>(item_, byCash),
                &UpgradeSupporterResponseData::SupporterInfo);
}

// Until it is over no other attempt counts: the player would pay again before he has read how this one went.
// A lost one changes nothing.
Routine C_LPopupUpgrade::ShowEffect(bool won) {
    effectUpgrade->setActive(true);
    myAnimator->restart();
    // Both flags are written each time, or the one from the attempt before would still be set.
    myAnimator->setFlag("ss", won);
    myAnimator->setFlag("fl", !won);
    SoundManager::PlaySound(won ? wonSound : lostSound, 1);
    co_await seconds(won ? 3 : 1.5f);
    effectUpgrade->setActive(false);
    if (won) {
        if (item_.kind == CollectItemType::Weapon) SocketO->OnWeaponChange2->Publish(nullptr, false);
        ShowNext();
        co_await seconds(TimeToSee);  // who presses the celebration away has not seen the next price
    }
    isBusy_ = false;
}

// Nothing is for sale here while the next upgrade must wait.
void C_LPopupUpgrade::ShowNext() {
    // After a win this reads the raised level. Without an offer Show returns early and the display
    // stays.
    auto offer = Offer();
    offer && offer->mustWait ? SocketO->HideThis->Publish() : Show(false);
}

// ---- adverts

void C_LPopupUpgrade::AdsButtonClicked() {
    StonepikeAnalytics::LogEvent("btn_upgrade_by_ads ");
    auto adverts = AdmobManager::Instance();
    if (!adverts) return;
    // With no video ready the press asks for one, which is also how the reload label works.
    adverts->RewardVideoIsLoaded() ? adverts->ShowFor(this) : RequestAdvert();
}

void C_LPopupUpgrade::RequestAdvert() {
    ShowAdvertState(ButtonContent::Loading(), true);
    AdmobManager::Instance()->RequestRewardedVideo();
}

// Without a label the button names the advert's gain. It does so in the next frame: a popup that has just
// opened is only then told of its item.
void C_LPopupUpgrade::ShowAdvertState(Text label, bool loading) {
    // Holding a Ref rather than this lets the callback notice that the popup has gone in the
    // meantime. The cached label is read only when the callback runs, so it is the one that
    // ShowChance set last.
    TimeManager::ExecuteOnMainThread([self = Ref<C_LPopupUpgrade>(this), label, loading] {
        if (!self) return;
        self->upgradeText->setText(label.isEmpty() ? self->upgradeTextCache_ : label);
        self->loadingObj->setActive(loading);
    });
}

void C_LPopupUpgrade::OnVideoLoaded() { ShowAdvertState("", false); }

void C_LPopupUpgrade::OnVideoFailedToLoad() { ShowAdvertState(ButtonContent::Reload(), false); }

void C_LPopupUpgrade::OnVideoRewarded() {
    // An advert can end after the last upgrade was won; there is no chance left to raise then.
    if (upgradeDone->isActive()) return;
    auto raise = [this](auto message, auto request) {
        // The new chance is not taken from the answer: Show reads it from the account and slides
        // the bar up from its present fill.
        askServer(this, message, request)->then(Action<void()>([this] {
            callLater([this] { Show(true); }, 1);
        }));
    };
    if (item_.kind == CollectItemType::Weapon)
        raise(SocketI->AdUpgradeRateWeapon, requestFor<AdUpgradeRateWeaponRequestData>(item_));
    else if (item_.kind == CollectItemType::Armor)
        raise(SocketI->AdUpgradeRateArmor, requestFor<AdUpgradeRateArmorRequestData>(item_));
    else if (item_.kind == CollectItemType::Turret)
        raise(SocketI->AdUpgradeRateTurret, requestFor<AdUpgradeRateTurretRequestData>(item_));
    else
        raise(SocketI->AdUpgradeRateSupporter, requestFor<AdUpgradeRateSupporterRequestData>(item_));
}

}
