/*
 * Connects the messages of the match's end and carries that end out. The registered endings lead
 * to OnMatchEnd, which does nothing more once isPlayedOut_ is set; it starts a routine that sends
 * the result, waits two seconds and calls OnLocalDead. The skip button takes the place of that
 * routine and does the same without the wait.
 */
#include "battle/hud/UITime.h"
#include "battle/hud/Panel.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerHealth.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/KilledBy.h"
#include "battle/session/PlayerManager.h"
#include "framework/dispatch/TimeManager.h"
#include "services/SoundManager.h"

namespace game {

REGISTER_COMPONENT(UITime);

void UITime::onCreated() {
    SocketO_NewRound->Register({this, &UITime::OnNewRound});
    SocketO_AddMoreTime->Register({this, &UITime::OnAddMoreTime});
    for (auto& end : {SocketO_MatchEnd, SocketO_ShowEndGameFail, SocketO_OutOfMoreTime})
        end->Register({this, &UITime::OnMatchEnd});
    SocketO_MissionResult->Register(
        [this](int) { SharedRunner().startRoutine(After(4, {this, &UITime::OnMatchEnd})); });
    SocketO_ShowCountDown->Register([this] { ShowSlot(CountDownPanel, true); });
    SocketO_ConditionMatchEnd->Register([this] { return isPlayedOut_; });
    SocketO_GetLifeTime->Register([this] { return timer_; });
    if (skip5sButton) skip5sButton->onClick.add({this, &UITime::Skip5sButtonClick});
    // The registrations above stay in force while the object is hidden, and the routines they
    // start run on the shared runner instead of on it.
    object()->setActive(false);
}

void UITime::onDeactivated() { StopClock(); }

void UITime::onDestroyed() {
    StopClock();
    // The shared runner does not belong to this object, so an ending still waiting would call into
    // a destroyed component.
    if (ending_) SharedRunner().stopRoutine(ending_);
    SoundManager::StopSound();
}

void UITime::ShowSlot(Slot slot, bool shown) {
    // A template may list fewer objects than Slot has names; the missing ones are passed over.
    if (slot < others.size()) SetActive(others[slot], shown);
}

// ---- the end of the match

void UITime::OnMatchEnd() {
    if (isPlayedOut_) return;
    SocketO_GameEnd->Publish();
    // SocketO_ConditionMatchEnd answers with this flag, so it must not be set before
    // SocketO_GameEnd has gone out.
    player().PvPWin = isPlayedOut_ = true;
    ShowSlot(UntilTheEnd, false);
    ending_ = SharedRunner().startRoutine(SrartShowCountDown());
}

Routine UITime::SrartShowCountDown() {
    SendBattleResult();
    co_await seconds(2);
    OnLocalDead();
}

void UITime::Skip5sButtonClick() {
    ShowSlot(CountDownPanel, false);
    // Without this the waiting routine would reach OnLocalDead a second time.
    SharedRunner().stopRoutine(ending_);
    SendBattleResult();
    OnLocalDead();
}

void UITime::SendBattleResult() {
    LoadEndGameAdvert();
    upload_.Send();
}

// The killer tells everybody that this is no real death.
void UITime::OnLocalDead() {
    constexpr int Deadly = 1000;
    int killer = isPlayedOut_ || player().PvEWin ? KilledBy::Win : KilledBy::Wins;
    InfoExtensions::ForceTakeDamage(killer, Deadly, DamageSlot::Head);
    if (auto player = PlayerManager::GetLocalPlayer()) player->PlayerHealth->UpdateHealth(killer, -Deadly);
    SocketO_ShowUIGameOver->Publish(true);
}

}
