#include "screens/arsenal/weapon/C_LArsenalAccessory.h"
#include "config/model/Account.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Arsenal.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/widgets/UiHelper.h"
#include "services/AdmobManager.h"
#include "services/SoundManager.h"
#include "state/queries/Times.h"
#include "state/queries/Upgrades.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

using Screen = C_LArsenalAccessory;
using TMK_Helper::SetActive;

static constexpr int WeaponItself = 11;  // its place among the times and adverts of the slots

static const GunPriceSystem* prices() { return ConfigDataHelper::GetGunPriceSystem().get(); }

// Whether it has been bought, but not delivered yet.
bool Screen::CheckWeaponLocked() const {
    if (!owned_ || !weapon_->UnlockInfo || count(owned_->UpgradeTime) <= WeaponItself) return false;
    auto delivery = make<UpgradeInfo>();
    delivery->UnlockInfo = weapon_->UnlockInfo;
    return ConfigDataHelper::isWaiting(delivery, owned_->UpgradeTime, owned_->Ads, WeaponItself);
}

// The panel at the side, for the chosen slot or the whole weapon.
void Screen::ShowOffer() {
    stopRoutine(countDown_);
    stopRoutine(advertTime_);
    for (auto& button : {goldButton, cashButton, moneyButton}) button->Hide();
    for (auto& button : {equipButton, okButton, viewUpgradeButton, adsButton}) SetActive(button, false);
    for (auto& label : {offerText, countDownText, levelText}) label->setText("");

    if (slot_ == AccessoryType::Full) return ShowUpgradeFull2();
    if (slot_ != AccessoryType::Undefined) return ViewUpdate();
    headText->setText(toUpper(GetLayerName()));
    if (owned_) levelText->setText(WeaponScreen::ChoosePart());
    ShowStats({});
    if (isOtherProfileView_) return;
    CheckWeaponLocked() ? ShowUnlockUpgrade(weapon_->UnlockInfo, WeaponItself) : ShowPurchase();
}

void Screen::ViewUpdate() {
    int level = LevelOf(owned_, slot_);
    bool waits = IsWaiting(*weapon_, owned_, slot_);
    int from = level - waits;  // the level that counts
    auto step = StepTo(*weapon_, slot_, from + 1);
    headText->setText(toUpper(WeaponAttribute::GetNameByType(slot_)));
    levelText->setText(step ? Format(WeaponScreen::NextLevel(), from, from + 1)
                            : Format(WeaponScreen::LastLevel(), level));
    ShowStats(StatsOfSlot(*weapon_, slot_, from + bool(step)) - StatsOfSlot(*weapon_, slot_, from));
    if (isOtherProfileView_) return;
    if (!owned_) return ShowPurchase();
    if (CheckWeaponLocked()) return;
    if (waits) return ShowUnlockUpgrade(step->UnlockInfo, int(slot_) - 1);
    if (!step) return SetActive(viewUpgradeButton, true);

    auto lock = ConfigDataHelper::GetUpgradeLocked(step, owned_->AccessoryLevel);
    if (!lock.locked) return ShowUpgradeNow(*step);
    offerText->setText(
        Format(UITextContent::RequiresUpgrade(), WeaponAttribute::GetNameByType(lock.by), lock.level));
    SetActive(okButton, true);
    okButton->onClick.removeAll();
    okButton->onClick.add([this, first = lock.by] { Select(first); });
}

void Screen::ShowUpgradeNow(const UpgradeInfo& step) {
    int level = LevelOf(owned_, slot_), place = int(slot_) - 1;
    auto price = [&](bool cash) { return weaponUpgradePrice(prices(), *weapon_, int(slot_), level, cash); };
    float chance = upgradeChance(prices(), EntryAt(slot_, level + 1), EntriesOf(*weapon_, slot_)) +
                   (place < count(owned_->UpgradeRate) ? owned_->UpgradeRate[place] : 0);
    offerText->setText(WeaponScreen::UpgradeFor());
    goldButton->Offer(price(false), step.OldGoldPrice, [this] { HandleUpgradeWeapon(false); });
    // What can fail is tried in the popup, which tells the chance.
    cashButton->Offer(step.GoldOnly ? 0 : price(true), step.OldCashPrice, [this, isCertain = chance >= 100] {
        isCertain ? HandleUpgradeWeapon(true) : viewUpgradeButton->click();
    });
}

void Screen::ShowUnlockUpgrade(const Ref<UnlockInfo>& wait, int place) {
    if (!wait) return;
    DateTime start = owned_->UpgradeTime[place], now = RequestResponeHandler::UtcNow();
    DateTime end = start.addMinutes(ConfigDataHelper::GetWeaponTimeUpgrade(wait));
    goldButton->Offer(std::max(unlockPrice(prices(), *wait, false, start, now), 1), 0,
                      [this] { HandleUnlockUpgradeWeapon(false); });
    SetActive(adsButton, true);
    if (auto adverts = AdmobManager::Instance(); adverts && !adverts->RewardVideoIsLoaded())
        adverts->RequestRewardedVideo();
    if (end <= now) return;
    offerText->setText(PopupContent::ALock());
    countDown_ = startRoutine(ConfigDataHelper::CountDown(end, countDownText, [this] { isStale_ = true; }));
    advertTime_ = startRoutine(ConfigDataHelper::CaculateTime(end, upgradeText));
}

int Screen::FullUpgradePrice() const {
    int spent = 0;
    bool isComplete = true;
    for (int type = int(AccessoryType::Muzzle); type <= int(AccessoryType::Fire); ++type) {
        int level = LevelOf(owned_, AccessoryType(type));
        spent += weaponUpgradesWorth(prices(), *weapon_, type, level);
        isComplete = isComplete && level >= TopLevelOf(*weapon_, AccessoryType(type));
    }
    return isComplete ? 0 : int(weapon_->UnlockFullUpgradeScale * float(weapon_->UpgradeGoldPrice - spent));
}

void Screen::ShowUpgradeFull2() {
    headText->setText(WeaponScreen::UpgradeAll());
    levelText->setText(WeaponScreen::AllAtOnce());
    ShowStats(BestStats(*weapon_) - CurrentStats(*weapon_, owned_));
    if (CheckWeaponLocked()) return;
    offerText->setText(WeaponScreen::UpgradeFor());
    goldButton->Offer(FullUpgradePrice(), 0, [this] { HandleUnlockUpgradeWeapon(false); });
}

// ---- requests

void Screen::HandleUpgradeWeapon(bool byCash) {
    if (!CheckTimeClick()) return;
    auto request = make<UpgradeWeaponRequestData>();
    request->WeaponID = weapon_->Id;
    request->AccessoryType = int(slot_);
    request->CashBy = byCash;
    askServer(this, SocketI->UpgradeWeapon, request)->then(Action<void()>([this] {
        startRoutine(ShowUpgradeEffect());
    }));
}

// Ends a wait, or shortens it; for the slot Full it buys all that is missing.
void Screen::HandleUnlockUpgradeWeapon(bool ads) {
    if (!CheckTimeClick()) return;
    auto request = make<UnlockUpgradeWeaponRequestData>();
    request->WeaponID = weapon_->Id;
    request->AccessoryType = int(slot_);
    request->CashBy = request->AdmobBy = ads;
    askServer(this, SocketI->UnlockUpgradeWeapon, request)
        ->then(Action<void()>([this, request] {
            Refresh();
            if (CheckWeaponLocked() || IsWaiting(*weapon_, owned_, slot_)) return;
            SocketO->UnlockUpgradeWeaponSuccess->Publish(request);
            startRoutine(ShowUpgradeEffect());
        }))
        ->otherwise([this] { isStale_ = true; });
}

void Screen::AdsButtonClicked() {
    auto adverts = AdmobManager::Instance();
    if (!adverts) return;
    adverts->RewardVideoIsLoaded() ? adverts->ShowRewardVideo() : adverts->RequestRewardedVideo();
}

Routine Screen::ShowUpgradeEffect() {
    Refresh();
    isEffectRunning_ = true;
    details->setInteractable(false);
    effectUpgrade->setActive(true);
    SoundManager::PlaySound(upgradeSound, 1);
    co_await seconds(1.2f);
    effectUpgrade->setActive(false);
    details->setInteractable(true);
    isEffectRunning_ = false;
}

}
