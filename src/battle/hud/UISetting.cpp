/*
 * Activating the panel opens the settings layer and starts the standstill; deactivating it ends
 * the standstill, so closing is simply hiding the object. The settings layer is opened once and
 * kept, while the editor of the controls is destroyed at each close. Leaving has two ways: early
 * in the scene the player is asked and taken to the menu, later the own player is killed so that
 * the battle ends through a death. endGame_ then tells those who ask that the end was chosen here.
 */
#include "battle/hud/UISetting.h"
#include "account/BattleReports.h"
#include "account/C_DataManager.h"
#include "battle/hud/Panel.h"
#include "battle/hud/Standstill.h"
#include "battle/report/ResultUpload.h"
#include "battle/results/BattlePopups.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/GameClient.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/KilledBy.h"
#include "battle/session/PlayerManager.h"
#include "engine/assets/Assets.h"
#include "engine/thread/Future.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "framework/messaging/Connections.h"
#include "state/queries/Dunecrest.h"
#include "text/ArsenalTexts.h"
#include "text/PopupTexts.h"
#include "text/TutorialTexts.h"
#include "wiring/E_TMK_UI_Layer.h"
#include "wiring/holders/ProfileHolders.h"

namespace game {

REGISTER_COMPONENT(UISetting, OPERATION(HandleCloseClick), OPERATION(HandleQuitGameClick),
                   OPERATION(SkipButtonClicked), OPERATION(LoadButtonState), OPERATION(LoadControlSetting),
                   OPERATION(HandleFPSChange), OPERATION(HandleFPSSettingChange),
                   OPERATION(HandleSensitivityChange), OPERATION(HandleSensitivityScopeChange),
                   OPERATION(HandleFrictionChange), OPERATION(HandleAccelerationMaxChange),
                   OPERATION(HandleBulletTrailSettingChange), OPERATION(HandleAdvanceSettingChange),
                   OPERATION(HandleAntiAlisingChange), OPERATION(HandleGyroscopeSettingChange),
                   OPERATION(HandleSensitivityGyroscopeChange), OPERATION(HandleAccelerationMinChange),
                   OPERATION(HandleMinAimSensChange), OPERATION(HandleMaxAimSensChange),
                   OPERATION(HandleMusicChange), OPERATION(HandleSoundChange),
                   OPERATION(HandleMoveableJoystickChange));

static constexpr const char* MenuScene = "scene_Feature";

// Registered for the whole life of the component and not just while it is active, because endGame_
// is asked for after the panel has closed.
void UISetting::onCreated() {
    SocketO_ConditionEndGame->Register([this] { return endGame_; });
    Config::OnEnableFPSChange.add({this, &UISetting::HandleEnableFPSChange});
}

void UISetting::onDestroyed() {
    SocketO_ConditionEndGame->UnRegister();
    Config::OnEnableFPSChange.remove({this, &UISetting::HandleEnableFPSChange});
}

void UISetting::onActivated() {
    ShowUISetting();
    SetStandstill(true, true);
}

// Time goes on also when the scene ends: the standstill would outlive it.
void UISetting::onDeactivated() { SetStandstill(false, true); }

// ---- the screens that it hosts

void UISetting::ShowUISetting() {
    // When the layer cannot be opened, settings_ stays null and the next activation tries again.
    if (!settings_) {
        settings_ = OpenLayer("E_LSetting", *object(), "closeButton");
        if (!settings_) return;
        auto screen = outputs<SocketO_LSetting>(*settings_);
        screen->HideThis->AddListener({this, &UISetting::HandleCloseClick});
        screen->ShowCustomControl->AddListener({this, &UISetting::ShowCustomControl});
        screen->QuitGame->AddListener({this, &UISetting::HandleQuitGameClick});
        // Both the screen and the layer around it can ask to be closed, and both lead to the same
        // handler.
        settings_->C_TMK_UI_Layer()->SocketO->HideThis->AddListener({this, &UISetting::HandleCloseClick});
    }
    // Sent at each activation, not just when the layer is new, since the screen is reused.
    outputs<SocketO_LSetting>(*settings_)->LoadButtonState->Call();
}

void UISetting::HandleCloseClick() { object()->setActive(false); }

void UISetting::ShowCustomControl() {
    // A second request while the editor is open is ignored; otherwise the first layer would lose
    // its reference.
    if (editor_) return;
    editor_ = OpenLayer("E_LCustomControl", *object(), "CloseBtn");
    if (!editor_) return;
    auto editor = outputs<SocketO_LCustomControll>(*editor_);
    editor->ShowLoading->AddListener({popups, &BattlePopups::ShowLoading});
    editor->HideLoading->AddListener({popups, &BattlePopups::HideLoading});
    editor->HideThis->AddListener({this, &UISetting::HideCustomControl});
    editor_->C_TMK_UI_Layer()->SocketO->HideThis->AddListener({this, &UISetting::HideCustomControl});
}

void UISetting::HideCustomControl() {
    if (editor_) destroy(Ref(editor_->object()));
    // Set to null so that ShowCustomControl opens a new editor next time.
    editor_ = nullptr;
}

// ---- leaving

static bool isEarly() { return world().timeSinceSceneLoad() < float(ConfigDataHelper::QuitTime()); }

// Without a GameClient there is nobody to show the question, and the action runs at once.
static void ask(Text question, Action<void()> yes) {
    if (auto client = GameClient::Instance())
        return client->ShowPopupConfirmWithAction->Publish(question, yes);
    yes();
}

void UISetting::HandleQuitGameClick() {
    // With a QuitTime of 60, a click at 59.9 seconds after the scene was loaded asks first, and
    // one at 60 ends the battle.
    if (isEarly()) return ask(PopupContent::QuitGameNew(), {this, &UISetting::QuitComfirmAction});
    LoadEndGameAdvert();
    // Set before the damage, so that a listener asking SocketO_ConditionEndGame while it is dealt
    // already gets true.
    endGame_ = true;
    // The killer carries the reason for the death: a battle already won is told apart from one
    // given up.
    int killer = player().PvEWin ? KilledBy::Win : KilledBy::EndGame;
    InfoExtensions::ForceTakeDamage(killer, 100000, DamageSlot::Head);
    // Hiding the panel ends the standstill, so time runs again for what follows the death.
    HandleCloseClick();
}

void UISetting::QuitComfirmAction() {
    player().TryWeaponEventId = -1;  // only who wins the trial of a gun is offered it for less
    if (Config::PlayerStats) BattleReports::Drop(Config::PlayerStats->StartTimeUTC);  // it may be won already
    popups->ShowLoading();
    // The panel stays active here, as the routine runs on it.
    startRoutine(DestroyAndLoadScene(MenuScene));
}

Routine UISetting::DestroyAndLoadScene(Text scene) {
    // The state of the battle is cleared a frame ahead of the load, so the next scene does not
    // start with the old player or weapon index.
    PlayerManager::myPlayer = nullptr;
    player().CurrentWeaponIndex = 0;
    co_await nextFrame();
    Assets::get().loadScene(scene);
}

// ---- not used by the game

void UISetting::LoadButtonState() {
    // Uses the same test as HandleQuitGameClick, so the caption fits what a click would do at this
    // moment.
    Write(quitGameText, isEarly() ? ButtonContent::QuitGame() : ButtonContent::EndGame());
}

void UISetting::SkipButtonClicked() { ask(Tutorial::Skip(), {this, &UISetting::TutorialSkip}); }

void UISetting::TutorialSkip() {
    constexpr int AllSteps = 100;
    auto leave = [] { Assets::get().loadScene(MenuScene); };
    startFuture([] { C_DataManager::SkipTutorial(AllSteps); })
        ->onSuccess([self = Ref<UISetting>(this), leave] {
            // The answer may come after the panel was hidden. It then cannot run a routine, so the
            // menu is loaded directly, as also happens on an error.
            if (!IsShown(self)) return leave();
            self->startRoutine(self->DestroyAndLoadScene(MenuScene));
        })
        ->onError(leave);
}

}
