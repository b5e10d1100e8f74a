#include "widgets/items/GearPanel.h"
#include "config/model/Features.h"
#include "config/model/Upgrades.h"
#include "config/rules/Prices.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "state/queries/Features.h"
#include "state/queries/Upgrades.h"
#include "text/ArsenalTexts.h"
#include "text/PopupTexts.h"
#include "widgets/offers/GearTerms.h"

namespace game {

REGISTER_COMPONENT(GearPanel);

using namespace ConfigDataHelper;

void GearPanel::Show(Gear gear, bool isView, bool viewUpgrade) {
    gear_ = std::move(gear);
    gear_.level = std::clamp(gear_.level, 0, std::max(GetLastLevel(), 0));
    haveTimeUnlockUpgrade = haveUnlockUpgrade = false;
    stopRoutine(unlockPrice_);
    DeactiveAllButton();
    ShowName(gear_.name, gear_.description);
    if (gear_.steps.empty()) return;
    if (!gear_.isOwned && !isView) return ShowItemNotPurchase();
    ShowRows(viewUpgrade || isView ? View::Next : View::Current);
    ShowItemPurchase(gear_.isEquipped || isView);
    if (!isView) return;
    for (auto& group : {upgradeGroup, anvilObj}) SetActive(group, false);
}

void GearPanel::DeactiveAllButton() {
    Base::DeactiveAllButton();
    for (auto& button : {goldUpgradeButton, cashUpgradeButton, upgradeAllButton})
        if (button) button->Hide();
    SetButton(adsButton, nullptr);
    for (auto& group : {byGroup, upgradeGroup, upgradeAllGroup, anvilObj}) SetActive(group, false);
}

// ---- rows

void GearPanel::ShowRows(View view) {
    int last = GetLastLevel(), now = gear_.level;
    FillRows({now, last, view == View::Max ? last : view == View::Next ? std::min(now + 1, last) : now});
}

void GearPanel::FillRow(const Ref<WeaponAbility>& row, const StatLook& look, const Levels& levels,
                        const std::function<float(int)>& value, bool canEndAtNothing) const {
    if (!row) return;
    float now = value(levels.now), best = value(levels.last);
    row->EnableParent(now != 0);
    row->SetName(look.name);
    row->SetInfo(now, best != 0 || canEndAtNothing ? best : now, look.scale, true, look.lessIsBetter);
    row->SetInfoUpgrade(value(levels.compared) - now, look.lessIsBetter);
}

bool GearPanel::ShowUpgradeALl(View view) {
    SetActive(byGroup, !gear_.isOwned && view == View::Current);
    SetActive(upgradeGroup, gear_.isOwned && view != View::Max);
    SetActive(upgradeAllGroup, gear_.isOwned && view == View::Max);
    return std::exchange(view_, view) != view;
}

// ---- for sale

void GearPanel::ShowItemNotPurchase() {
    ShowRows(View::Current);
    ShowLevel(false, 0, GetLastLevel());
    SetText(byTxt, gear_.isLocked ? "" : WeaponScreen::BuyFor());
    if (gear_.isLocked) return;
    SetActive(byGroup, true);
    int level = gear_.steps[0] ? gear_.steps[0]->LevelUnlock : 0;
    OfferForCash(gear_.id, gear_.cash, 0, level, Purchase(gear_.id, true));
    Offer(goldButton, gear_.gold, gear_.oldGold, Purchase(gear_.id, false));
}

// ---- owned

void GearPanel::ShowItemPurchase(bool equipped) {
    ShowLevel(true, gear_.level, GetLastLevel());
    if (CheckLocked()) return ShowWait();
    if (gear_.isWorn) ShowEquip(gear_.id, equipped);
    if (GetMaxUpgrade()) return;
    ShowUpgrade();
    ShowUpgradeAll();
}

int GearPanel::PriceOfLevel(int level, bool byCash) const {
    return orElse(0, [&] {
        return upgradePrice(*GetGunPriceSystem(), byCash ? gear_.upgradeCash : gear_.upgradeGold, level,
                            int(gear_.steps.size()), 1);
    });
}

void GearPanel::ShowUpgrade() {
    int next = gear_.level + 1;
    auto step = gear_.steps[size_t(next)];
    if (!step) step = make<UpgradeInfo>();
    SetActive(upgradeGroup, true);
    SetText(upgradeTxt,
            CaptionOfUpgrade(*step, next < GetLastLevel() ? gear_.steps[size_t(next + 1)] : nullptr));
    Offer(goldUpgradeButton, PriceOfLevel(next, false), step->OldGoldPrice,
          [this] { OnUpgrade(gear_.id, false); });
    Offer(cashUpgradeButton, step->GoldOnly ? 0 : PriceOfLevel(next, true), step->OldCashPrice,
          [this] { OnUpgrade(gear_.id, true); });
    for (auto& button : {goldUpgradeButton, cashUpgradeButton})
        if (button) button->ShowLock(step->LevelUnlock);
}

void GearPanel::ShowUpgradeAll() {
    int price =
        fullUpgradePrice(GetGunPriceSystem().get(), gear_.upgradeGold, gear_.level, int(gear_.steps.size()));
    Offer(upgradeAllButton, price, 0, [this] { OnUpgradeAll(gear_.id, false); });
}

// ---- the wait after an upgrade. The new level counts at once; until it is over the item can neither be
// equipped nor upgraded further. The last level needs none, nor does one after which the player must first
// reach a higher level himself: to end that wait would bring him nothing.

Ref<UnlockInfo> GearPanel::WaitOfLevel() const {
    auto step = gear_.steps.empty() ? nullptr : gear_.steps[size_t(gear_.level)];
    return step ? step->UnlockInfo : nullptr;
}

bool GearPanel::CheckLocked(const Ref<UnlockInfo>& wait) const {
    return wait && gear_.isOwned && gear_.isWorn &&
           (gear_.ads > 0 || gear_.since.addMinutes(GetTimeUpgrade(wait)) > RequestResponeHandler::UtcNow());
}

bool GearPanel::CheckLocked() const {
    return (gear_.level == 0 && CheckLocked(gear_.firstWait)) ||
           (!GetMaxUpgrade() && !IsLocked(gear_.steps[size_t(gear_.level + 1)]) &&
            CheckLocked(WaitOfLevel()));
}

void GearPanel::ShowWait() {
    auto wait = gear_.level == 0 && gear_.firstWait ? gear_.firstWait : WaitOfLevel();
    upgradeNextTime = gear_.since.addMinutes(GetTimeUpgrade(wait));
    TimeSpan left = upgradeNextTime - RequestResponeHandler::UtcNow();
    haveTimeUnlockUpgrade = left.ticks >= TimeSpan::Minute;
    haveUnlockUpgrade = haveTimeUnlockUpgrade || gear_.ads > 0;
    SetActive(anvilObj, true);
    SetText(waitTxt, gear_.isEquipped ? PopupContent::ALock() : WeaponScreen::ReadyIn());
    if (skipButton) unlockPrice_ = startRoutine(ShowUnlockPrice(wait));
    SetButton(adsButton, [this] { OnUnlockUpgrade(gear_.id, true, true); });
}

// It falls while the player waits.
Routine GearPanel::ShowUnlockPrice(Ref<UnlockInfo> wait) {
    for (;; co_await seconds(1)) {
        TimeSpan left = upgradeNextTime - RequestResponeHandler::UtcNow();
        skipButton->Offer(unlockPriceInAdverts(*GetFeatureConfig(), *wait, left), 0,
                          [this] { OnUnlockUpgrade(gear_.id, false, false); });
    }
}

}
