/*
 * Fills the side panel with what can be done about the chosen slot or the whole weapon, and sends
 * the requests that follow from it. ShowOffer clears the panel and then takes at most one way:
 * purchase, wait, upgrade or full upgrade. slot_ decides both what is shown and what a request
 * asks for, and the routines in countDown_, advertTime_ and unlockPrice_ belong to the offer on
 * show. A request that succeeds ends in ShowUpgradeEffect, which redraws the screen and holds back
 * further orders until the celebration is over.
 */
#include "screens/arsenal/weapon/C_LArsenalAccessory.h"
#include "config/model/Account.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/widgets/UiHelper.h"
#include "services/AdmobManager.h"
#include "state/queries/Times.h"
#include "state/queries/Upgrades.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/offers/GearTerms.h"

namespace game {

using Screen = C_LArsenalAccessory;
using TMK_Helper::SetActive;

static constexpr int WeaponItself = 11;  // its place among the times and adverts of the slots

static const GunPriceSystem* prices() { return ConfigDataHelper::GetGunPriceSystem().get(); }

bool Screen::Waits() const {
    return weapon_ && (arsenalWeaponInfo->CheckWeaponLocked() || IsWaiting(*weapon_, owned_, slot_));
}

// The panel at the side, for the chosen slot or the whole weapon.
void Screen::ShowOffer() {
    auto& panel = *arsenalWeaponInfo;
    // Routines of the previous offer would otherwise go on writing into the texts and the skip
    // button of the new one.
    for (auto& routine : {countDown_, advertTime_, unlockPrice_}) stopRoutine(routine);
    for (auto& button : {okButton, viewUpgradeButton, adsButton}) SetActive(button, false);
    for (auto& label : {offerText, levelText}) label->setText("");
    SetActive(countDownText, false);
    skipButton->Hide();
    if (isOtherProfileView_ || slot_ != AccessoryType::Undefined) SetActive(panel.equipButton, false);

    ShowHeading();
    if (isOtherProfileView_) return;
    // Ownership is settled first, because the ways below read owned_ without testing it.
    if (!owned_) return ShowPurchase();
    if (slot_ == AccessoryType::Undefined && Waits()) return ShowUnlockUpgrade();
    // While the weapon itself is locked, its slots have nothing to offer.
    if (slot_ == AccessoryType::Undefined || panel.CheckWeaponLocked()) return;
    slot_ == AccessoryType::Full ? ShowUpgradeFull2() : ViewUpdate();
}

void Screen::CountDown(const Text& caption, DateTime end) {
    offerText->setText(caption);
    SetActive(countDownText, true);
    // The end only marks the screen as stale. A Refresh from inside the routine would reach
    // ShowOffer, which stops this very routine.
    countDown_ = startRoutine(ConfigDataHelper::CountDown(end, countDownText, [this] { isStale_ = true; }));
}

// What is chosen, and what it would add.
void Screen::ShowHeading() {
    if (slot_ == AccessoryType::Undefined) {
        headText->setText(toUpper(GetLayerName()));
        if (owned_ && !isOtherProfileView_)
            levelText->setText(IsComplete() ? WeaponScreen::FullyUpgraded() : WeaponScreen::ChoosePart());
    } else if (slot_ == AccessoryType::Full) {
        headText->setText(WeaponScreen::UpgradeAll());
        levelText->setText(WeaponScreen::AllAtOnce());
        arsenalWeaponInfo->ShowFullUpgrade();
    } else {
        // With 5 levels, level 2 gives 2 and 3. At level 5 both are 5, so the caption turns to
        // LastLevel and the difference in stats is nothing.
        int from = LevelInUse(*weapon_, owned_, slot_);
        int to = std::min(from + 1, TopLevelOf(*weapon_, slot_));
        headText->setText(toUpper(WeaponAttribute::GetNameByType(slot_)));
        levelText->setText(
            Format(to > from ? WeaponScreen::NextLevel() : WeaponScreen::LastLevel(), from, to));
        arsenalWeaponInfo->SetUpgradeInfo(StatsOfSlot(*weapon_, slot_, to) -
                                          StatsOfSlot(*weapon_, slot_, from));
    }
}

void Screen::ViewUpdate() {
    auto step = StepTo(*weapon_, slot_, LevelOf(owned_, slot_) + 1);
    // A lock by another slot goes before any wait, and the button then leads to the slot that has
    // to be raised first.
    if (auto lock = ConfigDataHelper::GetUpgradeLocked(step, owned_->AccessoryLevel); lock.locked) {
        offerText->setText(
            Format(UITextContent::RequiresUpgrade(), WeaponAttribute::GetNameByType(lock.by), lock.level));
        SetActive(okButton, true);
        // ViewUpdate runs on each refresh, so without this the handlers would pile up and one
        // click would select several slots.
        okButton->onClick.removeAll();
        okButton->onClick.add([this, first = lock.by] { Select(first); });
    } else if (Waits()) {
        ShowUnlockUpgrade();
    } else if (step) {
        ShowUpgradeNow(*step);
    } else {
        SetActive(viewUpgradeButton, true);
    }
}

void Screen::ShowUpgradeNow(const UpgradeInfo& step) {
    int level = LevelOf(owned_, slot_), place = int(slot_) - 1;
    auto price = [&](bool cash) { return weaponUpgradePrice(prices(), *weapon_, int(slot_), level, cash); };
    // The chance is that of the entry being bought, level + 1, plus what adverts have added for
    // this slot.
    float chance = upgradeChance(prices(), EntryAt(slot_, level + 1), EntriesOf(*weapon_, slot_)) +
                   (place < count(owned_->UpgradeRate) ? owned_->UpgradeRate[place] : 0);
    // At level 2 the offer is for 3 and this looks ahead to 4. A step that another slot locks is
    // passed to the caption as null.
    auto following = StepTo(*weapon_, slot_, level + 2);
    if (ConfigDataHelper::GetUpgradeLocked(following, owned_->AccessoryLevel).locked) following = nullptr;
    offerText->setText(CaptionOfUpgrade(step, following));
    // Gold is sent straight to the server without regard to the chance.
    goldButton->Offer(price(false), step.OldGoldPrice, [this] { HandleUpgradeWeapon(false); });
    // What can fail is tried in the popup, which tells the chance.
    cashButton->Offer(step.GoldOnly ? 0 : price(true), step.OldCashPrice, [this, isCertain = chance >= 100] {
        // A base of 90 with 10 from adverts is certain and is ordered at once; 85 goes through the
        // view button, whose handler opens the popup.
        isCertain ? HandleUpgradeWeapon(true) : viewUpgradeButton->click();
    });
    for (auto& button : {goldButton, cashButton}) button->ShowLock(step.LevelUnlock);
}

void Screen::ShowUnlockUpgrade() {
    bool isWeapon = slot_ == AccessoryType::Undefined;
    int level = LevelOf(owned_, slot_);
    // The wait belongs to the step already won, hence `level` and not level + 1. Both callers test
    // Waits() before they come here.
    auto wait = isWeapon ? weapon_->UnlockInfo : StepTo(*weapon_, slot_, level)->UnlockInfo;
    if (!wait) return;
    // Slots are stored from index 0 for the value 1, and the weapon's own time at WeaponItself. A
    // start at 10:00 with 90 minutes ends at 11:30.
    DateTime start = owned_->UpgradeTime[isWeapon ? WeaponItself : int(slot_) - 1];
    DateTime end = start.addMinutes(ConfigDataHelper::GetWeaponTimeUpgrade(wait));
    // The account is charged by the entry below the level, also for ammunition.
    auto charged = isWeapon ? nullptr : at(slotOf(*weapon_, int(slot_)).steps, level - 1);
    unlockPrice_ =
        startRoutine(ShowUnlockPrice(charged && charged->UnlockInfo ? charged->UnlockInfo : wait, start));
    SetActive(adsButton, true);
    // Has to come first, since AdsFirstUnlockUpgrade writes Loading over it when no advert is
    // ready.
    upgradeText->setText(ButtonContent::WatchAds());
    AdsFirstUnlockUpgrade();
    // Once the time is up the buttons stay, but there is nothing left to count down.
    if (end <= RequestResponeHandler::UtcNow()) return;
    CountDown(isWeapon ? WeaponScreen::ReadyIn() : PopupContent::ALock(), end);
    advertTime_ = startRoutine(ConfigDataHelper::CaculateTime(end, upgradeText));
}

// It falls while the player waits.
Routine Screen::ShowUnlockPrice(Ref<UnlockInfo> terms, DateTime start) {
    // Runs without end, offering a new price each second, until ShowOffer stops it.
    for (;; co_await seconds(1)) {
        int price = unlockPrice(prices(), *terms, false, start, RequestResponeHandler::UtcNow());
        skipButton->Offer(price, 0, [this] { HandleUnlockUpgradeWeapon(false); });
    }
}

// Walks the enum by number, so the slots that count must lie without gaps between Muzzle and Fire.
bool Screen::IsComplete() const {
    for (int type = int(AccessoryType::Muzzle); type <= int(AccessoryType::Fire); ++type)
        if (LevelOf(owned_, AccessoryType(type)) < TopLevelOf(*weapon_, AccessoryType(type))) return false;
    return true;
}

// HasSlot takes a price of 0 to mean that the slot Full does not exist, and Refresh then leaves
// it.
int Screen::FullUpgradePrice() const {
    return IsComplete() ? 0 : fullUpgradePrice(prices(), *weapon_, owned_ ? owned_->AccessoryLevel : nullptr);
}

void Screen::ShowUpgradeFull2() {
    offerText->setText(WeaponScreen::UpgradeFor());
    goldButton->Offer(FullUpgradePrice(), 0, [this] { HandleUnlockUpgradeWeapon(false); });
}

// ---- requests

void Screen::HandleUpgradeWeapon(bool byCash) {
    if (!upgradeClick_.CheckTimeClick()) return;
    auto request = make<UpgradeWeaponRequestData>();
    request->WeaponID = weapon_->Id;
    request->AccessoryType = int(slot_);
    request->CashBy = byCash;
    askServer(this, SocketI->UpgradeWeapon, request)->then(Action<void()>([this] {
        ShowUpgradeEffect(WeaponScreen::Upgraded());
    }));
}

// Ends a wait, or shortens it; for the slot Full it buys all that is missing.
void Screen::HandleUnlockUpgradeWeapon(bool ads) {
    if (!unlockClick_.CheckTimeClick()) return;
    auto request = make<UnlockUpgradeWeaponRequestData>();
    request->WeaponID = weapon_->Id;
    request->AccessoryType = int(slot_);
    // Both flags carry the same answer: true for an advert, false when the skip or gold button
    // pays.
    request->CashBy = request->AdmobBy = ads;
    askServer(this, SocketI->UnlockUpgradeWeapon, request)
        ->then(Action<void()>([this, request] {
            // Comes first because Waits() reads the owned_ that it renews. An advert that only
            // shortened the wait then ends here without a celebration.
            Refresh();
            if (request->AdmobBy && Waits()) return;
            SocketO->UnlockUpgradeWeaponSuccess->Publish(request);
            // Read from the request and not from slot_: once everything is bought, Refresh has
            // already moved slot_ from Full to Undefined.
            bool isUpgrade = request->AccessoryType == int(AccessoryType::Full);
            ShowUpgradeEffect(isUpgrade ? WeaponScreen::Upgraded() : WeaponScreen::Ready());
        }))
        ->otherwise([this] { isStale_ = true; });
}

void Screen::AdsFirstUnlockUpgrade() {
    auto adverts = AdmobManager::Instance();
    if (!adverts || adverts->RewardVideoIsLoaded()) return;
    ConfigDataHelper::IsCaculateTime = false;
    upgradeText->setText(ButtonContent::Loading());
    adverts->RequestRewardedVideo();
}

void Screen::AdsButtonClicked() {
    auto adverts = AdmobManager::Instance();
    // A click with no advert ready only asks for one, so the player has to click again to see it.
    adverts && adverts->RewardVideoIsLoaded() ? adverts->ShowRewardVideo() : AdsFirstUnlockUpgrade();
}

// Nothing else can be ordered meanwhile; what comes next can already be seen.
void Screen::ShowUpgradeEffect(const Text& words) {
    cheerText->setText(words);
    // Makes Select refuse and OnComponentUpdate put off stale refreshes. The callback below must
    // undo it, or the screen would stay blocked; the direct Refresh here is not held up.
    isEffectRunning_ = true;
    Refresh();
    details->setInteractable(false);
    startRoutine(Celebrate(effectUpgrade, upgradeSound, [this] {
        effectUpgrade->setActive(false);
        isEffectRunning_ = false;
        details->setInteractable(true);
        ShowParts();
    }));
}

}
