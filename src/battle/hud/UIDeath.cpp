/*
 * Runs the time between the player's death and either a respawn or a lost battle. A death message
 * starts Show, which uses up one of the battle's offers, or gives up after a second when none is
 * left. An advert or a payment leads through OnRespawnPVE or OnRespawnPVP to HideDeath, while the
 * skip button and the end of the count-down both lead to SkipViewShooterClicked. Both ways out
 * clear isShowing_ and isRespawning_, so a reward or mission result that comes late changes
 * nothing.
 */
#include "battle/hud/UIDeath.h"
#include "battle/gauges/UIItemLoading.h"
#include "battle/hud/KilledByLine.h"
#include "battle/hud/Panel.h"
#include "battle/results/BattlePopups.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Battle.h"
#include "config/model/Modes.h"
#include "engine/motion/Tween.h"
#include "framework/messaging/Join.h"
#include "services/AdmobManager.h"
#include "state/queries/Battle.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Modes.h"
#include "text/ArsenalTexts.h"
#include "text/BattleTexts.h"
#include "text/Casing.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(UIDeath);

// Used when the PvE or PvP config is missing.
static constexpr int DefaultCountDown = 15;   // seconds
static constexpr float SecondsForReward = 3;  // after an advert; who closed it early can still pay

void UIDeath::onCreated() {
    SetActive(deathAnim, false);
    // Must come before the buttons are bound, as it may make respawnWithGoldPVPBtn the same button
    // as respawnWithGoldPVPBtn2.
    CheckCash();
    respawnConfig_ = ConfigDataHelper::GetDunecrestReSpawnConfig();
    // Without a config this stays 0, so a death gets no offer and Show goes straight to giving up.
    if (respawnConfig_) maxPvERespawn_ = respawnConfig_->MaxRespawn;

    auto bind = [this](std::initializer_list<Ref<Button>> buttons, void (UIDeath::*click)()) {
        for (auto& button : buttons)
            if (button) button->onClick.add({this, click});
    };
    bind({skipViewShooterBtn, skipToEndGameBtn}, &UIDeath::SkipViewShooterClicked);
    bind({respawnWithAdPVEBtn}, &UIDeath::AdsButtonClicked);
    bind({respawnWithCashPVPBtn}, &UIDeath::CashRespawnButtonClicked);
    bind({respawnWithGoldPVEBtn, respawnWithGoldPVPBtn}, &UIDeath::GoldRespawnButtonClicked);
    // Bound only if it is another button: two handlers on one button would charge for two respawns
    // at a click.
    if (respawnWithGoldPVPBtn2 != respawnWithGoldPVPBtn)
        bind({respawnWithGoldPVPBtn2}, &UIDeath::GoldRespawnButtonClicked);
}

void UIDeath::onActivated() {
    Write(killedByTxt, "");
    SocketO_LocalPlayerDead->Register({this, &UIDeath::LocalPlayerDead});
    SocketO_BattleActivity2->Register({this, &UIDeath::GenerateBattleActivity2});
    SocketO_MissionResult->Register({this, &UIDeath::OnMissionResult});
    SocketO_Respawning->Register([this] { return isShowing_; });
    hearAdverts(this)
        ->whileActive()
        ->loaded({this, &UIDeath::OnVideoLoaded})
        ->failed({this, &UIDeath::OnVideoFailedToLoad})
        ->rewarded({this, &UIDeath::OnVideoRewarded});
}

void UIDeath::onDeactivated() {
    UnRegisterAll(SocketO_LocalPlayerDead, SocketO_BattleActivity2, SocketO_MissionResult,
                  SocketO_Respawning);
}

// ---- opening

bool UIDeath::IsBattleOver() {
    return SocketO_ConditionMoreTime->IsCan() || SocketO_ConditionMatchEnd->IsCan() ||
           SocketO_ConditionEndGame->IsCan();
}

void UIDeath::LocalPlayerDead(bool dead) {
    if (dead && !IsBattleOver() && !player().PvEWin) startRoutine(Show());
}

void UIDeath::GenerateBattleActivity2(BattleActivity kill) {
    if (kill.isDead && !IsBattleOver() && kill.victim == LocalPlayerLabel()) startRoutine(Show());
}

Routine UIDeath::Show() {
    isShowing_ = true;
    co_await endOfFrame();
    if (Text line = KilledByLine(); !line.isEmpty()) Write(killedByTxt, line);
    // With MaxRespawn at 2, the first death shows 1 left and the second 0; the third finds no
    // offer and gives up after a second.
    if (maxPvERespawn_ < 1) {
        startRoutine(WaitAndShowEndGame(1));
    } else {
        OfferRespawn();
        co_await seconds(2);
    }
    SetActive(deathAnim, false);
    co_await seconds(4);
    Write(killedByTxt, "");
}

void UIDeath::OfferRespawn() {
    // The offer is used up by being made, not by being taken.
    respawnRemainTxt->setText(ToText(--maxPvERespawn_));
    const int price = ConfigDataHelper::GetGoldRespawn();
    const bool canPay = player().Gold >= price;
    goldRespawnPvETxt->setText(ToText(price));
    SetActive(skipToEndGameBtn, true);
    SetActive(respawnWithAdPVEBtn, true);
    SetActive(respawnWithGoldPVEBtn, canPay);
    if (respawnByPVE) respawnByPVE->setEnabled(!canPay);
    auto adverts = AdmobManager::Instance();
    ShowAdvertState(adverts && adverts->RewardVideoIsLoaded());
    startRoutine(EndGamePVE());
}

Routine UIDeath::EndGamePVE() {
    if (bg_dead) {
        SetActive(bg_dead, true);
        // A fade from an earlier death may still be running and would go on changing the opacity
        // set below.
        Tween::cancelAll(*bg_dead->object());
        bg_dead->setOpacity(0);
        Tween::opacity(*bg_dead->object(), 0.7f, 12);
    }
    auto rules = ConfigDataHelper::GetPVEConfig();
    co_await EndGameAfter(float(rules ? rules->TimeEnd : DefaultCountDown));
}

// Running out of time is the same as pressing the skip button: both end in SkipViewShooterClicked.
Routine UIDeath::EndGameAfter(float seconds) {
    return endGameLoading->CoolingDown(seconds, {this, &UIDeath::SkipViewShooterClicked}, "");
}

// ---- giving up

// Supporters may win while the turret lies broken: nobody is to pay for a battle that is over, nor to give it
// up.
void UIDeath::OnMissionResult(int result) {
    // Goes to HideDeath and not through OnRespawned, so this is not counted as a respawn.
    if (result == 1 && isShowing_) HideDeath();
}

void UIDeath::SkipViewShooterClicked() {
    if (Config::PlayerStats) Config::PlayerStats->KeepSoFar();
    isRespawning_ = isShowing_ = false;
    HideChoices();
    SocketO_SkipViewShooter->Publish();
    // Listeners to the message above may have switched this component off, hence the question
    // before a new routine starts.
    if (isRunning()) startRoutine(EndGameFail());
}

Routine UIDeath::WaitAndShowEndGame(float second) {
    SetActive(bg_dead, true);
    co_await seconds(second);
    SkipViewShooterClicked();
}

Routine UIDeath::EndGameFail() {
    SetActive(bg_dead, true);
    co_await seconds(5);
    SocketO_ShowEndGameFail->Publish();
}

// ---- going on for an advert

void UIDeath::AdsButtonClicked() {
    // Drops a second click within a second. The field starts at -1, so that a click at time 0
    // still counts: 0 - (-1) is not below 1.
    if (world().time() - timeAdsButtonClicked_ < 1) return;
    timeAdsButtonClicked_ = world().time();
    auto adverts = AdmobManager::Instance();
    // Returns before the routines are stopped, so the count-down goes on behind the popup.
    // OnVideoLoaded changes the button's text once an advert is there.
    if (!adverts || !adverts->RewardVideoIsLoaded()) {
        if (adverts) adverts->RequestRewardedVideo();
        return popups->ShowPopupOk(PopupContent::NoAds());
    }
    // Stops the long count-down, which could otherwise give the battle up around the advert. The
    // short one takes its place: if no reward comes before it ends, the battle is given up.
    stopRoutines();
    isRespawning_ = true;
    startRoutine(EndGameAfter(SecondsForReward));  // game time stands still while the advert shows
    adverts->ShowRewardVideo(RewardedVideoType::Respawn);
}

void UIDeath::ShowAdvertState(bool isLoaded) {
    Write(adStatusTxt, toUpper(isLoaded ? UITextContent::Respawn() : ButtonContent::Reload()));
}

void UIDeath::OnVideoRewarded() {
    // The same message comes for adverts shown for other purposes, so the type is compared as well
    // as the flag.
    if (isRespawning_ && AdmobManager::Instance()->rewardedVideoType == RewardedVideoType::Respawn)
        OnRespawnPVE(false);
}

// ---- going on for money. The server hears of it with the result.

void UIDeath::GoldRespawnButtonClicked() { Pay(true); }

void UIDeath::CashRespawnButtonClicked() {
    // Pay comes first: it hides the buttons that were on the screen, and only then may CheckCash
    // swap them. With 150 cash and a price of 100, 50 is left, so the next death uses the second
    // set.
    Pay(false);
    CheckCash();
}

void UIDeath::Pay(bool gold) {
    isRespawning_ = true;
    // A reference, so the subtraction below changes the player's own balance.
    int64_t& purse = gold ? player().Gold : player().Cash;
    // What has no price is free.
    auto price = orElse(std::optional<int>(), [gold] {
        return std::optional(gold ? ConfigDataHelper::GetGoldRespawn() : ConfigDataHelper::GetCashRespawn());
    });
    // A balance equal to the price is enough and leaves 0. On a refusal nothing is taken and the
    // count-down goes on.
    if (price && purse < *price)
        return popups->ShowPopupOk(gold ? InGameContent::NotEnoughtGold() : PopupContent::NotEnoughCash());
    purse -= price.value_or(0);
    // A respawn without a price is passed on as neither gold nor cash: it raises no paid counter,
    // and in PvE it earns the extra time as an advert does.
    player().IsPVEMode() ? OnRespawnPVE(price && gold) : OnRespawnPVP(price && gold, price && !gold);
}

// Swaps in one direction only; cash earned later does not bring the first set back. All three
// second widgets must be there, or the first set stays.
void UIDeath::CheckCash() {
    if (!respawnLoading2 || !respawnWithGoldPVPBtn2 || !goldRespawnPvPTxt2) return;
    if (player().Cash >= ConfigDataHelper::GetCashRespawn()) return;
    respawnLoading = respawnLoading2;
    respawnWithGoldPVPBtn = respawnWithGoldPVPBtn2;
}

// ---- back to life

void UIDeath::OnRespawnPVE(bool isGold) {
    // Needs respawnConfig_. Show makes an offer only if it was found, since maxPvERespawn_ is 0
    // without it.
    InfoExtensions::Respawn(respawnConfig_->Health);
    InfoExtensions::SetProtect(float(respawnConfig_->ProtectTime));
    OnRespawned();
    if (isGold)
        ++player().GoldReSpawn;
    else if (currentTimer != 0)
        SocketO_AddMoreTime->Publish(currentTimer);
}

void UIDeath::OnRespawnPVP(bool isGold, bool isCash) {
    InfoExtensions::Respawn(1);
    SocketO_NewRound->Publish(-1);
    OnRespawned();
    // Adding a bool counts 1 for true and 0 for false.
    player().GoldReSpawn += isGold;
    player().CashReSpawn += isCash;
}

Routine UIDeath::RespawnPVP() {
    SetActive(bg_dead, false);
    auto rules = ConfigDataHelper::GetPVPConfig();
    // Goes by what is on the screen at this moment, so the paid buttons must be shown or hidden
    // before this runs.
    bool canPay = IsShown(respawnWithCashPVPBtn) || IsShown(respawnWithGoldPVPBtn);
    auto widget = respawnLoading3 && !canPay ? respawnLoading3 : respawnLoading;
    co_await widget->CoolingDown(
        float(rules ? rules->TimeRespawn : DefaultCountDown), [this] { OnRespawnPVP(false, false); }, "");
}

void UIDeath::OnRespawned() {
    ++player().AmountReSpawn;
    HideDeath();
}

void UIDeath::HideDeath() {
    // Without this a count-down still running would give up the battle the player has just come
    // back to. It also stops Show before it clears the killer's line, so that is done below.
    stopRoutines();
    isRespawning_ = isShowing_ = false;
    HideChoices();
    SetActive(bg_dead, false);
    SetActive(deathAnim, false);
    Write(killedByTxt, "");
}

void UIDeath::HideChoices() {
    for (auto& button : {skipViewShooterBtn, skipToEndGameBtn, respawnWithAdPVEBtn, respawnWithGoldPVEBtn,
                         respawnWithCashPVPBtn, respawnWithGoldPVPBtn})
        SetActive(button, false);
    for (auto& countDown : {endGameLoading, respawnLoading, respawnLoading3})
        if (countDown) countDown->Disable();
    // A popup about missing gold or adverts may still be open when the time runs out.
    popups->HidePopupOk();
}

}
