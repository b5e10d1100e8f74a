#include "screens/arsenal/gear/GearScreen.h"
#include "config/model/Account.h"
#include "config/model/Features.h"
#include "config/model/Upgrades.h"
#include "config/model/api/Account.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "engine/scene/World.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/widgets/UiHelper.h"
#include "screens/arsenal/Covers.h"
#include "services/AdmobManager.h"
#include "services/SoundManager.h"
#include "state/queries/Features.h"
#include "state/queries/Times.h"
#include "state/queries/Upgrades.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(GearWidgets);
REGISTER_COMPONENT(GearScreen);

using TMK_Helper::SetActive;

void GearScreen::OnComponentCreate() {
    auto& p = panel();
    for (auto& button : {p.viewButton, p.backButton}) button->onClick.add({this, &GearScreen::ViewWeapon});
    for (auto& button : {p.stepButton, p.fullButton})
        button->onClick.add([this, isFull = button == p.fullButton] {
            isFull_ = isFull;
            Refresh();
        });
    p.equipButton->onClick.add([this] { Equip(); });
    p.adsButton->onClick.add({this, &GearScreen::AdsButtonClicked});
    if (auto adverts = AdmobManager::Instance())
        adverts->OnVideoRewarded.add({this, &GearScreen::OnVideoRewarded});
}

void GearScreen::OnComponentUpdate() {
    if (isStale) Refresh();
}

void GearScreen::OnComponentDestroy() {
    if (auto adverts = AdmobManager::Instance())
        adverts->OnVideoRewarded.remove({this, &GearScreen::OnVideoRewarded});
}

// ---- what it shows

void GearScreen::ShowItem() {
    isFull_ = false;
    Refresh();
    ShowModel(nullptr);
    LoadModel();
}

void GearScreen::Refresh() {
    isStale = false;
    auto answer = getAccount_->Call();
    auto account = answer ? answer->Data : nullptr;
    auto gear = Read(account);
    auto offer = gear ? UpgradeOffer::AtLevel(gear->item, gear->level, gear->raised) : std::nullopt;
    if (!offer) return;
    gear_ = *gear;
    offer_ = *offer;

    auto& p = panel();
    Text name = translate(offer_.itemName);
    p.nameText->setText(toUpper(name.isEmpty() ? offer_.itemName : name));
    p.aboutText->setText(translate(gear_.description));
    p.stateText->setText(!gear_.canBeEquipped || !gear_.isOwned ? Text("")
                         : gear_.isEquipped                     ? WeaponScreen::Equipped()
                                                                : WeaponScreen::Owned());
    p.headText->setText(offer_.title);
    p.levelBar->setFill(offer_.topLevel > 0 ? float(gear_.level) / float(offer_.topLevel) : 1);

    stopRoutine(countDown_);
    stopRoutine(advertTime_);
    for (auto& button : {p.goldButton, p.cashButton}) button->Hide();
    for (auto& label : {p.offerText, p.countDownText}) label->setText("");
    SetActive(p.adsButton, false);

    bool isMine = gear_.isOwned && !isOtherProfileView;
    auto wait = isMine ? Wait() : nullptr;
    bool canRise = isMine && !wait && gear_.level < offer_.topLevel;
    bool hasChoice = canRise && FullUpgradePrice() > 0;
    isFull_ = isFull_ && hasChoice;
    for (auto& button : {p.stepButton, p.fullButton}) {
        SetActive(button, hasChoice);
        button->object()->find("Checkmark")->setActive(isFull_ == (button == p.fullButton));
    }
    SetActive(p.equipButton, isMine && gear_.canBeEquipped && !gear_.isEquipped);
    ShowStats(canRise);

    int accountLevel = account ? account->AccountInfo->Level : 0;
    if (wait) ShowWait(wait);
    if (canRise) ShowUpgrade(accountLevel);
    if (!gear_.isOwned) ShowPurchase(accountLevel);
}

void GearScreen::ShowStats(bool withGain) {
    auto& p = panel();
    bool isDone = gear_.level >= offer_.topLevel;
    p.levelText->setText(
        isDone     ? Format(WeaponScreen::LastLevel(), gear_.level)
        : withGain ? Format(WeaponScreen::NextLevel(), gear_.level, isFull_ ? offer_.topLevel : offer_.to)
                   : Format(GearScreenTexts::LevelOf(), gear_.level, offer_.topLevel));
    for (int i = 0; i < p.statRows.size(); ++i) {
        auto& row = *p.statRows[i];
        row.EnableParent(i < std::ssize(offer_.stats));
        if (i >= std::ssize(offer_.stats)) continue;
        auto& stat = offer_.stats[size_t(i)];
        row.SetName(stat.look.name);
        row.SetInfo(isDone ? stat.best : stat.now, stat.best, stat.look.scale, false, stat.look.lessIsBetter);
        row.SetInfoUpgrade(!withGain ? 0
                           : isFull_ ? stat.best - stat.now
                                     : stat.gain,
                           stat.look.lessIsBetter);
    }
}

void GearScreen::ShowPurchase(int accountLevel) {
    auto& p = panel();
    if (accountLevel < gear_.levelToBuy)
        return p.offerText->setText(Format(WeaponScreen::FromLevel(), gear_.levelToBuy));
    if (gear_.isLocked) return p.offerText->setText(GearScreenTexts::Locked());
    p.offerText->setText(WeaponScreen::BuyFor());
    for (bool byCash : {true, false})
        (byCash ? p.cashButton : p.goldButton)
            ->Offer(byCash ? gear_.cash : gear_.gold, byCash ? 0 : gear_.oldGold, [this, byCash] {
                if (CheckTimeClick()) Buy(byCash);
            });
}

int GearScreen::FullUpgradePrice() const {
    int price = gear_.wholePrice;
    for (int level = 0; level < gear_.level; ++level)
        price -= UpgradeOffer::AtLevel(gear_.item, level, 0)->gold;
    return price;
}

void GearScreen::ShowUpgrade(int accountLevel) {
    auto& p = panel();
    p.offerText->setText(WeaponScreen::UpgradeFor());
    if (isFull_) return p.goldButton->Offer(FullUpgradePrice(), 0, [this] { UpgradeAll(); });
    auto step = gear_.steps[size_t(offer_.to)];
    if (!step) return;
    if (accountLevel < step->LevelUnlock)
        return p.offerText->setText(Format(WeaponScreen::FromLevel(), step->LevelUnlock));
    p.goldButton->Offer(offer_.gold, step->OldGoldPrice, [this] { Upgrade(false); });
    // What can fail is tried in the popup, which tells the chance.
    p.cashButton->Offer(offer_.goldOnly ? 0 : offer_.cash, step->OldCashPrice, [this] {
        if (offer_.chance >= 100) return Upgrade(true);
        showPopupUpgrade_->Publish(gear_.item.id, AccessoryType::Undefined, gear_.item.kind);
    });
}

// ---- the wait after an upgrade

DateTime GearScreen::EndOf(const Ref<UnlockInfo>& wait) const {
    return gear_.since.addMinutes(ConfigDataHelper::GetTimeUpgrade(wait));
}

Ref<UnlockInfo> GearScreen::Wait() const {
    if (!gear_.canBeEquipped) return nullptr;
    auto step = gear_.steps[size_t(std::clamp(gear_.level, 0, offer_.topLevel))];
    auto wait = gear_.level == 0 && gear_.firstWait ? gear_.firstWait : step ? step->UnlockInfo : nullptr;
    return wait && RequestResponeHandler::UtcNow() < EndOf(wait) ? wait : nullptr;
}

void GearScreen::ShowWait(const Ref<UnlockInfo>& wait) {
    auto& p = panel();
    DateTime end = EndOf(wait);
    TimeSpan left = end - RequestResponeHandler::UtcNow();
    p.offerText->setText(PopupContent::ALock());
    p.goldButton->Offer(unlockPriceInAdverts(*ConfigDataHelper::GetFeatureConfig(), *wait, left), 0,
                        [this] { UnlockUpgrade(false); });
    SetActive(p.adsButton, true);
    if (auto adverts = AdmobManager::Instance(); adverts && !adverts->RewardVideoIsLoaded())
        adverts->RequestRewardedVideo();
    countDown_ = startRoutine(ConfigDataHelper::CountDown(end, p.countDownText, [this] { isStale = true; }));
    advertTime_ = startRoutine(ConfigDataHelper::CaculateTime(end, p.upgradeText));
}

void GearScreen::AdsButtonClicked() {
    auto adverts = AdmobManager::Instance();
    if (!adverts) return;
    showsAdvert_ = adverts->RewardVideoIsLoaded();
    showsAdvert_ ? adverts->ShowRewardVideo() : adverts->RequestRewardedVideo();
}

void GearScreen::OnVideoRewarded() {
    if (std::exchange(showsAdvert_, false)) callLater([this] { UnlockUpgrade(true); }, 0);
}

// ---- answers

// A click that follows another too closely was not meant.
bool GearScreen::CheckTimeClick() {
    double now = world().exactTime();
    return now - std::exchange(lastClick_, now) >= 0.5;
}

void GearScreen::Upgraded() {
    int before = offer_.level;
    Refresh();
    if (!Wait() || offer_.level > before) startRoutine(ShowEffect());
}

Routine GearScreen::ShowEffect() {
    panel().effectUpgrade->setActive(true);
    SoundManager::PlaySound(panel().upgradeSound, 1);
    co_await seconds(1.2f);
    panel().effectUpgrade->setActive(false);
}

// ---- ways out

void GearScreen::ViewWeapon() {
    auto& p = panel();
    isView_ = !isView_;
    p.details->setOpacity(!isView_);
    p.details->setCatchesPointer(!isView_);
    SetActive(p.backButton, isView_);
    p.stage->SetViewMode(isView_);
    if (viewWeapon_) viewWeapon_->Publish(isView_);
}

void GearScreen::OnBack() {
    if (!isView_) return hideThis_->Publish();
    ViewWeapon();
    topbarHideLayerName_->Publish(object()->get<E_TMK_UI_Layer>()->type().name, {this, &GearScreen::OnBack});
}

void GearScreen::OnLayerCreate(Ref<E_TMK_UI_Layer> layer) {
    if (!CoversGear(layer) || layer->object() == object()) return;
    showsAdvert_ = false;  // whatever is watched there is not for this screen
    ++layerStack_;
    panel().ContentObj->setActive(false);
}

void GearScreen::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    if (!CoversGear(layer) || layerStack_ == 0) return;
    panel().ContentObj->setActive(--layerStack_ == 0);
    isStale = true;
}

void GearScreen::OnLayerReCreate(Ref<E_TMK_UI_Layer> layer) {
    if (!layer || layer->object() != object()) return;
    layerStack_ = 0;
    panel().ContentObj->setActive(true);
}

}
