/*
 * Runs the screen shown at the end of a battle. Activation starts the music, the popups' listeners
 * and the advert offer; deactivation takes the hub listeners off again. Every frame follows the
 * state of the report in Config::PlayerStats, which decides on the unsent notice, the advert
 * button and the next attempt. The figures come from the medals and the loot, and a coroutine
 * counts them up. UIBattleMedalManager has to exist before activation, as Medals returns a
 * reference to it.
 */
#include "battle/results/BattleEndScreen.h"
#include "account/C_DataManager.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/score/UIKillmarkManager.h"
#include "battle/session/CameraManager.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "core/Numbers.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "net/SignalRManager.h"
#include "services/SoundManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "text/Culture.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(BattleEndScreen, OPERATION(NextMatchClick), OPERATION(RematchClick),
                   OPERATION(MainMenuClick), OPERATION(AdsButtonClicked));

constexpr int WinMusic = 3, LossMusic = 4;  // among the music of battles
constexpr float SecondsBetweenReports = 5;

UIBattleMedalManager& BattleEndScreen::Medals() { return *UIBattleMedalManager::Instance(); }
bool BattleEndScreen::IsWon() { return player().PvEWin; }

// The amounts are unscaled, and without a loot manager the drops count as 0.
BattleEndScreen::CashLines BattleEndScreen::Cash() {
    auto& book = Medals();
    auto loot = BoosterDropManager::Instance();
    return {book.GetCashKill(), book.GetCashLevel(),
            book.GetFarmCash() + (loot ? loot->GetTotalCashReward() : 0), book.GetSubCash(),
            book.GetWinCash()};
}

void BattleEndScreen::onActivated() {
    // HasNextMatch and the ways to the next match look up the mission by this score.
    CurrentDCScore = Medals().GetCurrentDCScore();
    PlayMusic();
    if (auto marks = UIKillmarkManager::Instance()) marks->ShowAlpha(0);
    popups->LoadingTimedOut->AddListener(LeaveForMenu);
    ListenToHub(true);
    OfferAdvert();
}

void BattleEndScreen::onDeactivated() { ListenToHub(false); }

// A report that failed is sent again for as long as the player stays.
void BattleEndScreen::onFrame() {
    auto& report = Config::PlayerStats;
    if (!report) return;
    // During an attempt the notice keeps its last state, so it doesn't blink with each retry.
    if (unsentObj && !report->IsSending()) unsentObj->setActive(report->sendError);
    if (admobButton) admobButton->setInteractable(report->sendSuccess);  // it doubles what has been paid
    // Counts real time since the failure; in any other state it stays at 0.
    secondsUnsent_ = report->sendError ? secondsUnsent_ + world().realFrameTime() : 0;
    if (secondsUnsent_ < SecondsBetweenReports) return;
    // PlayerDead sends through the dispatcher, so sendError may still be set on the next frame.
    // Without this reset that frame would ask again.
    secondsUnsent_ = 0;
    report->PlayerDead(nullptr, nullptr);
}

void BattleEndScreen::PlayMusic() {
    if (auto sounds = SoundManager::Instance(); sounds && winLoseAudioSource) {
        winLoseAudioSource->group = sounds->musicMixerMaster;
        winLoseAudioSource->clip = sounds->GetBattleMusicByIndex(IsWon() ? WinMusic : LossMusic);
        if (winLoseAudioSource->clip) winLoseAudioSource->play();
    }
    if (auto cameras = CameraManager::Instance()) cameras->MuteBotSound(true);
}

void BattleEndScreen::ListenToHub(bool listen) {
    auto* hub = SignalRManager::Instance();
    if (!hub) return;
    // Adding and removing go through the same pairs of object and operation, so each listener
    // joined on activation can be found again on deactivation.
    auto join = [&](auto& message, auto operation) {
        listen ? message->AddListener({popups, operation}) : message->RemoveListener({popups, operation});
    };
    join(hub->ShowDownloadAssetBundle, &BattlePopups::ShowDownloadAssetBundle);
    join(hub->ShowPopupOk, &BattlePopups::ShowPopupOk);
    join(hub->ShowLoading, &BattlePopups::ShowLoading);
    listen ? hub->GetFileInfos->Register({popups, &BattlePopups::GetFileInfos})
           : hub->GetFileInfos->UnRegister();
}

// ---- figures

void BattleEndScreen::ShowPoint(int value, const Ref<Label>& text) {
    if (text) text->setText(Grouped(value, 2));
}

Routine BattleEndScreen::EffectShowPoint(int from, int to, Ref<Label> text) {
    if (!text) co_return;
    // If TimeShow held 20 steps, counting from 0 to 1000 would add 50 a step. From 0 to 5 the
    // division gives 0, so the minimum of 1 keeps the count moving.
    int step = std::max(truncated(float(to - from) / (TimeShow / TimeStep)), 1);
    auto sound = text->object()->get<SoundSource>();
    if (sound) sound->play();
    int shown = from;
    // The label is checked in each round, as it may go during the wait. If from isn't below to,
    // the loop is skipped and the final value appears at once.
    for (float elapsed = 0; elapsed < TimeShow && shown < to && text; elapsed += TimeStep) {
        shown = std::min(shown + step, to);
        text->setText(ToText(shown));
        co_await seconds(TimeStep);
    }
    if (sound) sound->stop();
    ShowPoint(to, text);
}

// ---- a new level

void BattleEndScreen::LevelUpReward() {
    if (!player().LevelNtf || player().IsTutorialMode()) return;
    startFuture(C_DataManager::StaticLevelUpReward)
        ->onSuccess([popups = popups](Response<LevelUpRewardResponseData> answer) {
            if (!answer || !answer->Data) return;  // the menus ask again
            auto& granted = *answer->Data;
            if (popups) return popups->ShowPopupLevelUp(granted.QuantityReward, granted.NewLevel);
            // The player has left meanwhile.
            C_DataManager::StaticAddItemProcess(granted.QuantityReward);
            player().LevelNtf = false;
        });
}

}
