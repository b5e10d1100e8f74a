/*
 * Decides what the HUD shows as the player dies, returns and finishes. Death hides the controls at
 * once and the leaderboard three seconds later; a spawn or return runs WaitAndShowUI, which brings
 * them back after a short wait. The end goes through ShowUIGameOver, either straight to ShowResult
 * or by way of an advert. ConditionInit is true while the result screen is shown, and keeps a late
 * return or a second end from disturbing it.
 */
#include "battle/hud/UIManager.h"
#include "battle/hud/Panel.h"
#include "battle/hud/Panels.h"
#include "battle/session/BotManager.h"
#include "framework/dispatch/TimeManager.h"
#include "services/AdmobManager.h"

namespace game {

REGISTER_COMPONENT(UIManager, OPERATION(OnHealthKitClick), OPERATION(OnAddMoreTime));

// ---- death, and the return from it

void UIManager::OnLocalPlayerSpawn(Ref<SceneObject>) { startRoutine(WaitAndShowUI(true)); }

void UIManager::OnLocalPlayerDead(bool dead) {
    UIControl->SocketO_LocalPlayerDeadBool->Publish(dead);
    // Ends the wait left from an earlier death. Without this, a player who is back after one
    // second would lose the leaderboard two seconds later.
    stopRoutine(routineWaitAndHideLeaderboard_);
    if (!dead) return void(startRoutine(WaitAndShowUI(false)));

    UIControl->SocketO_LocalPlayerDead->Publish();
    if (canvasGroup_UIControl) {
        ShowGroup(canvasGroup_UIControl, false);
        // Must be read before the next line closes the panel. WaitAndShowUI opens it again and
        // clears the flag, so one death reopens it at most once.
        settingIsOn_ = UIControl->GetSetting();
        UIControl->ActiveSetting(false);
    }
    if (UILoading) UILoading->Disable();
    if (object()->isActive()) routineWaitAndHideLeaderboard_ = startRoutine(WaitAndHideLeaderboard());
}

Routine UIManager::WaitAndHideLeaderboard() {
    co_await seconds(3);
    SetActive(UILeaderboard, false);
}

Routine UIManager::WaitAndShowUI(bool delay) {
    co_await nextFrame();
    if (ConditionInit()) co_return;
    // Only a spawn passes true and may start the bots; initBot_ lets that happen once, however
    // many spawns follow.
    if (delay) InitBotOnPVE();
    co_await nextFrame();
    co_await seconds(delay ? 0.3f : 0);
    if (ConditionInit()) co_return;  // the battle has ended meanwhile
    ShowGroup(canvasGroup_UIControl, true);
    if (std::exchange(settingIsOn_, false)) UIControl->ActiveSetting(true);
    SetActive(UILeaderboard, true);
    SetActive(UIDunecrest, true);
    if (UILoading) UILoading->Disable();
    ArrangeForMode();
}

void UIManager::ArrangeForMode() {
    const bool isRanked = player().IsDunecrestRankMode();
    if (!isRanked && !player().IsTutorialMode() && !player().IsDunecrestMode()) return;
    // WaitAndShowUI has just switched the leaderboard on for every mode, so this has to run after
    // it to hide it again in these three.
    if (canvasGroup_UILeaderboard) {
        canvasGroup_UILeaderboard->setOpacity(0);
        SetActive(UILeaderboard, false);
    }
    SetActive(uiRankInfo, isRanked);
    if (isRanked) {
        SetActive(uiEnemyRemaining, false);
        SetActive(uiRoundTime, false);
    } else if (uiEnemyRemaining && uiRoundTime) {
        uiEnemyRemaining->setAnchoredPosition({0, 0});
        uiRoundTime->setAnchoredPosition({-2, -117});
    }
}

void UIManager::InitBotOnPVE() {
    if (std::exchange(initBot_, true)) return;
    if (auto bots = BotManager::Instance()) bots->OnJoinedBattle();
}

void UIManager::OnHealthKitClick() {
    auto& controls = canvasGroup_UIControl;
    if (controls && controls->opacity() == 0 && !controls->catchesPointer()) OnLocalPlayerDead(false);
}

// ---- the clock's count-down

void UIManager::OnShowCountDown() { ShowControls(false); }

void UIManager::OnAddMoreTime(int) { ShowControls(true); }

void UIManager::ShowControls(bool shown) {
    if (!canvasGroup_UIControl) return;
    ShowGroup(canvasGroup_UIControl, shown);
    UIControl->ActiveControllGroups(shown);
}

// ---- the end of the battle

void UIManager::ShowEndGameFail() {
    // Tested before the upload too, so that nothing is sent once the result is on screen.
    if (ConditionInit()) return;
    upload_.Send();
    ShowUIGameOver(true);
}

void UIManager::ShowUIGameOver(bool show) {
    if (ConditionInit()) return;
    // Whatever goes wrong on the way, the player gets the result.
    bool advertIsDue = orElse(false, [&] {
        OnLocalPlayerDead(true);
        return show && !player().IsTutorialMode() && IsEndGameAdvertDue();
    });
    if (!advertIsDue) return ShowResult(show);
    auto adverts = AdmobManager::Instance();
    if (!adverts || !adverts->InterstitialIsLoaded()) return ShowEndGame();
    // Takes the same path as the advert's own opened event: ShowEndGame is due three seconds
    // later, without waiting for the advert to be closed.
    OnInterstitialOpened();
    adverts->ShowInterstitial(InterstitialType::EndGame);
}

// Adverts tell of themselves on any thread, and to everybody.
void UIManager::AfterEndGameAdvert(Action<void()> action) {
    // The action holds a bare pointer to this object, so self is tested when the task runs, not
    // when it is queued. The type test drops events of other adverts.
    TimeManager::ExecuteOnMainThread([self = Ref<UIManager>(this), action] {
        auto adverts = AdmobManager::Instance();
        if (self && (!adverts || adverts->interstitialType == InterstitialType::EndGame)) action();
    });
}

void UIManager::OnInterstitialOpened() {
    AfterEndGameAdvert([this] { callLater({this, &UIManager::ShowEndGame}, 3); });
}

void UIManager::OnInterstitialClosed() {
    AfterEndGameAdvert([this] {
        // Set only when the advert closes; the three-second way to ShowEndGame leaves it alone.
        player().AdEndGameShowed = true;
        ShowEndGame();
    });
}

void UIManager::ShowEndGame() {
    if (UIMusic) UIMusic->StopEnviromentSource();
    ShowResult(true);
}

// The result screen takes the place of the HUD.
void UIManager::ShowResult(bool show) {
    // From here on ConditionInit answers true, before SocketO_EndGame is published. With show
    // false the same lines put the HUD back, and nothing is published.
    SetActive(UIEndGame, show);
    SetActive(UILeaderboard, !show);
    SetActive(UIDeath, !show);
    SetActive(UIMission, !show);
    SetActive(UIControl, !show);
    ShowGroup(canvasGroup_Play, !show);
    if (!show) return;
    SetActive(UIMusic, false);
    SocketO_EndGame->Publish();
}

// ---- questions of others

bool UIManager::ConditionRejoinRoom() { return UILoading && UILoading->object()->isSelfActive(); }

bool UIManager::ConditionInit() { return IsShown(UIEndGame); }

void UIManager::ShowPopupMoreSupporter() {
    if (!UIPopupSupporter) return;
    SetActive(UIPopupSupporter, true);
    ShowGroup(canvasGroup_UIControl, true);
}

bool UIManager::GetPopupMoreSupporter() { return IsShown(UIPopupSupporter); }

}
