/*
 * Runs what the gear screens share: it wires buttons, pointers and adverts once, and draws
 * everything anew whenever isStale is set. Refresh asks for the account, has the subclass fill the
 * panel in ShowPanel and puts the model on the stage; when that is ready, OnModelReady brings out
 * the pointers and Choose settles which levels are shown. Clicks pass through OnUpgrade or
 * OnUnlockUpgrade to the subclass, and a success comes back in Upgraded or Unlocked. Link must
 * have run before, since it stores the messages used here.
 */
#include "screens/arsenal/gear/GearScreen.h"
#include "config/model/api/Account.h"
#include "engine/scene/World.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/widgets/UiHelper.h"
#include "services/AdmobManager.h"
#include "state/queries/Times.h"
#include "state/queries/Upgrades.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(GearScreen);

using TMK_Helper::SetActive;

void GearScreen::OnComponentCreate() {
    auto& p = panel();
    p.OnPurchase = {this, &GearScreen::Buy};
    p.OnEquipment = {this, &GearScreen::Equip};
    p.OnUpgrade = {this, &GearScreen::OnUpgrade};
    // The panel's second argument is ignored, since upgrading all levels has only one way to pay.
    p.OnUpgradeAll = [this](int id, bool) {
        if (upgradeAllClick_.CheckTimeClick()) UpgradeAll(id);
    };
    p.OnUnlockUpgrade = {this, &GearScreen::OnUnlockUpgrade};
    p.OnLock = [this](int) { showPopupConfirm_->Publish(PopupConfirmEnum::ItemLocked); };

    stage->onTap.add([this] { Choose(ways().atRest); });
    for (auto [pointer, view] :
         {std::pair{targetIndicator, View::Max}, {targetIndicatorStepByStep, View::Next}})
        pointer->button->onClick.add([this, view] { Choose(view); });
    headText->setText(ways().title);
    SetActive(viewButton, ways().hasViewMode);
    for (auto& button : {viewButton, backButton}) button->onClick.add({this, &GearScreen::ViewWeapon});
    hearAdverts(this)
        ->loaded({this, &GearScreen::OnVideoLoaded})
        ->failed({this, &GearScreen::OnVideoFailedToLoad})
        ->then({this, &GearScreen::OnVideoRewarded});
}

void GearScreen::OnComponentUpdate() {
    // Changes only set the flag, so several of them between two updates cost one refresh.
    if (isStale) Refresh();
    auto path = stage->Path();
    if (!path) return;
    // Aimed again on each update, because the place where a point of the model is seen can change.
    // A pointer that is hidden or has no point is skipped.
    for (auto [pointer, point] :
         {std::pair{targetIndicator, path->Full}, {targetIndicatorStepByStep, path->StepByStep}})
        if (point && pointer->isRunning()) pointer->PointAt(stage->SeenAt(point->position()));
}

// ---- what it shows

void GearScreen::Refresh() {
    // Cleared before the work begins, so that a change told meanwhile sets it again and is not
    // lost.
    isStale = false;
    auto answer = getAccount_->Call();
    // A missing answer is passed on as a null account. An id of 0 means there is no item, and the
    // rest of the screen is left as it was.
    int id = ShowPanel(answer ? answer->Data : nullptr);
    if (id == 0) return;
    auto& p = panel();
    accessoryLevel->SetMaxLevel(p.GetLastLevel());
    accessoryLevel->EnableLevel(p.GetLevel(), true, false);
    accessoryLevel->EnableEffect(p.GetPurchase() && !isOtherProfileView);
    ShowChoice(View::None);
    CountDown();
    // Hidden until the new model is ready. Show comes after this, so that OnModelReady can bring
    // them back even if it is called at once.
    for (auto& pointer : {targetIndicator, targetIndicatorStepByStep}) SetActive(pointer, false);
    stage->Show(ways().kind, id);
}

// The subclass gets the model first, even for an item that cannot be upgraded now; only the
// pointers depend on that.
void GearScreen::OnModelReady() {
    OnModel(stage->Model());
    if (isOtherProfileView || panel().GetMaxUpgrade() || panel().CheckLocked()) return;
    SetActive(targetIndicator, true);
    SetActive(targetIndicatorStepByStep, ways().hasStepPointer);
    Choose(ways().atRest);
}

// Tests the same conditions as OnModelReady, because a tap on the stage can arrive at any time.
void GearScreen::Choose(View view) {
    auto& p = panel();
    if (isOtherProfileView || p.GetMaxUpgrade() || p.CheckLocked()) return;
    if (p.ShowUpgradeALl(view) && ways().hasStepPointer) p.ShowRows(view);
    ShowChoice(view);
}

// At level 4 of 10, Max tells 4 and 10, Next tells 4 and 5, and no choice gives the plain level of
// 4 and 10. The last level comes first in the chain, since it overrides any choice.
void GearScreen::ShowChoice(View view) {
    auto& p = panel();
    int level = p.GetLevel(), last = p.GetLastLevel();
    targetIndicator->levels->EnableEffect(view == View::Max);
    targetIndicatorStepByStep->levels->EnableEffect(view == View::Next);
    levelText->setText(p.GetMaxUpgrade()    ? Format(WeaponScreen::LastLevel(), level)
                       : view == View::Max  ? Format(WeaponScreen::NextLevel(), level, last)
                       : view == View::Next ? Format(WeaponScreen::NextLevel(), level, level + 1)
                                            : Format(GearScreenTexts::LevelOf(), level, last));
}

// The last minute is not counted down when the screen comes upon it, but its end is awaited all the same.
void GearScreen::CountDown() {
    auto& p = panel();
    // Stopped first, or an earlier countdown would go on writing to the same labels.
    stopRoutine(countDown_);
    stopRoutine(advertTime_);
    bool waits = p.CheckLocked() && p.upgradeNextTime > RequestResponeHandler::UtcNow();
    p.nextValueText->setText(waits ? GearScreenTexts::LastMinute() : "");
    if (!waits) return;
    // The end only marks the screen stale, and the next update draws it unlocked. With no label to
    // write to, the words set above remain.
    countDown_ = startRoutine(ConfigDataHelper::CountDown(
        p.upgradeNextTime, p.haveTimeUnlockUpgrade ? p.nextValueText : nullptr, [this] { isStale = true; }));
    advertTime_ = startRoutine(ConfigDataHelper::CaculateTime(p.upgradeNextTime, upgradeText));
}

// ---- upgrades

// What can fail is tried in the popup, which tells the chance.
void GearScreen::OnUpgrade(int id, bool byCash) {
    // An upgrade that is not for cash goes straight on. One for cash takes the popup, unless this
    // kind skips it and the chance is full.
    if (byCash && !(ways().skipsSureAttempt && IsMaxRate()))
        return showPopupUpgrade_->Publish(id, AccessoryType::Undefined, ways().kind);
    if (upgradeClick_.CheckTimeClick()) Upgrade(id, byCash);
}

bool GearScreen::IsMaxRate() const {
    auto& p = panel();
    // The chance is looked up for the level after the present one, with 0 to fall back on. A base
    // of 70 raised by 30 makes 100 and is sure; raised by 29.5 it is not.
    int base =
        orElse(0, [&] { return ConfigDataHelper::GetUpgradeBase(p.GetLevel() + 1, p.GetLastLevel() + 1); });
    return float(base) + RaisedChance() >= 100;
}

void GearScreen::OnUnlockUpgrade(int id, bool byCash, bool byAdvert) {
    if (byAdvert) {
        // Kept because the reward arrives later without an id.
        advertFor_ = id;
        return AdsButtonClicked();
    }
    if (unlockClick_.CheckTimeClick()) UnlockUpgrade(id, byCash, false);
}

void GearScreen::Upgraded() { Cheer(WeaponScreen::Upgraded()); }

// An advert that has only shortened the wait is nothing to cheer about.
void GearScreen::Unlocked() {
    // Refreshed first, so that the lock is read from the new state.
    Refresh();
    if (!panel().CheckLocked()) Cheer(WeaponScreen::Ready());
}

void GearScreen::Cheer(const Text& words) {
    Refresh();
    cheerText->setText(words);
    // Otherwise the end of an earlier celebration could hide the one that starts now.
    stopRoutine(effect_);
    effectUpgrade->setActive(false);  // it begins anew
    effect_ = startRoutine(Celebrate(effectUpgrade, upgradeSound, [this] {
        if (ways().hidesEffect) effectUpgrade->setActive(false);
    }));
}

// ---- adverts

void GearScreen::AdsButtonClicked() {
    auto adverts = AdmobManager::Instance();
    if (!adverts) return;
    if (adverts->RewardVideoIsLoaded()) return adverts->ShowFor(this);
    ConfigDataHelper::IsCaculateTime = false;
    upgradeText->setText(ButtonContent::Loading());
    loadingObj->setActive(true);
    adverts->RequestRewardedVideo();
}

void GearScreen::OnVideoLoaded() { EndLoading(ButtonContent::WatchAds()); }
void GearScreen::OnVideoFailedToLoad() { EndLoading(ButtonContent::Reload()); }

void GearScreen::EndLoading(const Text& caption) {
    // The loading sign also marks that this screen is waiting for an advert. Without it, the
    // caption is left alone.
    if (!loadingObj->isSelfActive()) return;
    loadingObj->setActive(false);
    upgradeText->setText(caption);
}

void GearScreen::OnVideoRewarded() { UnlockUpgrade(advertFor_, true, true); }

// ---- ways out

void GearScreen::ViewWeapon() {
    // Goes in and out alike, so both buttons use it. The details are made transparent and also
    // stop catching the pointer, or unseen buttons could still be pressed.
    isView_ = !isView_;
    details->setOpacity(!isView_);
    details->setCatchesPointer(!isView_);
    SetActive(backButton, isView_);
    stage->SetViewMode(isView_);
    viewWeapon_->Publish(isView_);
}

void GearScreen::OnBack() {
    // In view mode, back only leaves that mode; the next one closes the screen.
    if (!isView_) return hideThis_->Publish();
    ViewWeapon();
}

void GearScreen::OnCovered(bool isCovered) {
    ContentObj->setActive(!isCovered);
    // Stale when it comes back to sight; covering it keeps a mark that was already set.
    isStale |= !isCovered;
}

}
