/*
 * Runs the lessons of the tutorial battles as routines that show hints, lock the fire, freeze the
 * battle and spawn enemies. onActivated registers what the current step needs, and the spawn of
 * the local player then picks the routines for it. Later messages, such as health, time or aiming,
 * move a lesson on or start a further hint. Two flags tie the parts together: IsShowGameOver marks
 * a battle that is won or lost and holds back further teaching, and isFrozen_ remembers that a
 * lesson has stopped the battle, so that the skip dialog can restore that state.
 */
#include "battle/hud/UITutorial.h"
#include "account/C_DataManager.h"
#include "battle/hud/Standstill.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/GameClient.h"
#include "config/model/Bots.h"
#include "config/model/EnemyType.h"
#include "config/model/Modes.h"
#include "config/rules/Find.h"
#include "engine/assets/Assets.h"
#include "engine/input/Axes.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/messaging/Join.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"
#include "text/TutorialTexts.h"

namespace game {

REGISTER_COMPONENT(UITutorial);

// The values are compared with TutStep. Step 1 has no name here: it gets the enemies and the hint
// of HandleSpawnBot3, but no skip button.
enum Lesson { Aiming = 0, Rockets = 2, RepairKit = 3 };

static int lesson() { return player().TutStep; }

void UITutorial::onCreated() {
    if (player().IsTutorialMode()) return;
    object()->setActive(false);
    destroy(Ref(object()));
}

void UITutorial::EditorFindProperties() {
    fireRocketObj = object()->root()->findAnywhereBelow("fireRocketControls");
    aimObj = object()->root()->findAnywhereBelow("zooms");
}

void UITutorial::onActivated() {
    using T = UITutorial;
    // Health matters to this lesson alone; in the others these handlers would freeze the battle at
    // half health.
    if (lesson() == RepairKit) {
        SocketO_DefaultHealth->Register({this, &T::OnDefaultHealth});
        SocketO_UpdateHealth->Register({this, &T::OnUpdateHealth});
        SocketO_UseRepairKit->Register({this, &T::OnUseRepairKit});
    }
    if (lesson() == Rockets) SocketO_TimeChange->Register({this, &T::OnTimeChange});
    SocketO_MissionResult->Register({this, &T::OnMissionResult});
    SocketO_LocalPlayerSpawn->Register({this, &T::OnLocalPlayerSpawn});
    SocketO_LocalPlayerDead->Register({this, &T::OnLocalPlayerDead});
    SocketO_Aim->Register({this, &T::OnAim});
    skipButton->object()->setActive(lesson() > 1);
    skipButton->onClick.add({this, &T::SkipButtonClicked});
    if (auto medals = UIBattleMedalManager::Instance())
        medals->SOcketO_PickupItemInTut->AddListener({this, &T::OnPickupItemInTut});
}

void UITutorial::onDeactivated() {
    UnRegisterAll(SocketO_DefaultHealth, SocketO_UpdateHealth, SocketO_UseRepairKit, SocketO_TimeChange,
                  SocketO_MissionResult, SocketO_LocalPlayerSpawn, SocketO_LocalPlayerDead, SocketO_Aim);
    skipButton->onClick.remove({this, &UITutorial::SkipButtonClicked});
    if (auto medals = UIBattleMedalManager::Instance())
        medals->SOcketO_PickupItemInTut->RemoveListener({this, &UITutorial::OnPickupItemInTut});
    IsPause(false);  // time and volumes outlive the battle
}

// ---- hints

void UITutorial::Show(Hint hint) {
    // The position in tutObjs is the value of the Hint, so at most one panel stays on. None is -1,
    // matches no position and so hides them all.
    for (int i = 0; i < tutObjs.size(); ++i) tutObjs[i]->setActive(i == hint);
}

Routine UITutorial::CallShowTutAsync(Hint hint, float delay) {
    // Nothing checks afterwards which hint is up: a delayed None also hides one that was shown in
    // the meantime.
    co_await seconds(delay);
    Show(hint);
}

bool UITutorial::CheckTutActive(Hint hint) const {
    auto panel = at(tutObjs, hint);
    // This asks for the panel's own switch, the one Show sets, and a position without a panel
    // counts as off.
    return panel && panel->isSelfActive();
}

void UITutorial::IsPause(bool isPause) {
    // isFrozen_ is left alone here. Callers that freeze for a lesson set it themselves; the skip
    // dialog does not, and can therefore return to the earlier state.
    SetStandstill(isPause);
    if (fireRocketBehaviour) fireRocketBehaviour->setEnabled(!isPause);
}

void UITutorial::OnMissionResult(int result) {
    if (result != 1) return;
    // OnLocalPlayerDead returns early once this is set, so a player felled after the win does not
    // stop the routine that brings up the End hint eight seconds later.
    IsShowGameOver = true;
    Show(None);
    startRoutine(CallShowTutAsync(End, 8));
    if (auto praise = at(tutContentObjs, 0)) praise->setActive(lesson() < Rockets);
    skipButton->object()->setActive(false);
}

// A lesson is lost only by giving it up. Nothing more is taught then, and nothing may hold up its end.
void UITutorial::OnLocalPlayerDead(bool isDead) {
    // The exchange tests and sets in one step: the first death closes the lesson, and a later one,
    // or one after a win, changes nothing.
    if (!isDead || std::exchange(IsShowGameOver, true)) return;
    stopRoutines();
    Show(None);
}

// ---- the lessons

void UITutorial::OnLocalPlayerSpawn(Ref<SceneObject>) {
    if (lesson() == Aiming) {
        constexpr float Aside = 3;  // degrees to the right, and down
        SocketO_RotationXValue->Publish(Aside);
        SocketO_RotationYValue->Publish(-Aside);
        // The aim control stays hidden until HandleSpawnBot shows it together with its hint.
        if (aimObj) aimObj->setActive(false);
        startRoutine(HandleSpawnBot());
        return;
    }
    // Enemies come also at a step that has no lesson: without them the battle could never end.
    startRoutine(LockFire(3));
    startRoutine(lesson() == Rockets ? HandleSpawnBot2() : HandleSpawnBot3());
    if (lesson() == Rockets) startRoutine(HandleJeepSpawn());
}

Routine UITutorial::LockFire(float timeLock) {
    co_await nextFrame();
    // The lock goes out a frame before the enemies are started, so they appear when it is already
    // in force.
    SocketO_LockFire->Publish(true);
    co_await nextFrame();
    BotManager::Instance()->SpawnBotOnStart();
    co_await seconds(timeLock);
    SocketO_LockFire->Publish(false);
}

Routine UITutorial::HandleSpawnBot() {
    co_await nextFrame();
    SocketO_LockFire->Publish(true);
    BotManager::Instance()->SpawnBotOnStart();
    co_await nextFrame();
    if (aimObj) aimObj->setActive(true);
    Show(Aim);
    co_await seconds(1);
    // The battle stands still until the player aims. SocketO_Aim keeps currentAim up to date, so
    // somebody who is aiming already goes straight on.
    IsPause(isFrozen_ = true);
    co_await until([this] { return currentAim; });
    IsPause(isFrozen_ = false);
    Show(Fire);
    co_await seconds(1);
    // Counted from the Fire hint, the lock opens after 1 second, the hint goes after 6 and the
    // markers of house 1 are hidden after 9.
    SocketO_LockFire->Publish(false);
    co_await CallShowTutAsync(None, 5);
    co_await seconds(3);
    SocketO_HideTarget->Publish(1);
}

void UITutorial::OnPickupItemInTut(int) {
    // Just the second pickup starts the routine; the count goes on, so a third does not start it
    // again.
    if (++pickupAmount == 2) startRoutine(HandleSpawnBot());
}

Routine UITutorial::HandleSpawnBot2() {
    // The rocket control is away while the new launcher is introduced and returns after 3 seconds,
    // with the end of that hint.
    if (fireRocketObj) fireRocketObj->setActive(false);
    Show(NewLauncher);
    co_await CallShowTutAsync(None, 3);
    if (fireRocketObj) fireRocketObj->setActive(true);
    co_await seconds(6);
    SocketO_HideTarget->Publish(4);
    co_await seconds(4);
    SocketO_HideTarget->Publish(11);
}

Routine UITutorial::HandleJeepSpawn() {
    // HandleSpawnBot2 runs alongside and clears its hint after 3 seconds; half a second more keeps
    // that from wiping out the Rocket hint.
    co_await seconds(3.5f);
    Show(IsShowGameOver ? None : Rocket);
    co_await until([] { return axes().isHeld("Fire2") || axes().wentDown("Fire2"); });
    // Another hint, such as Barrels, may have taken the place of this one by the time the player
    // fires, and must stay.
    if (CheckTutActive(Rocket)) Show(None);
}

Routine UITutorial::HandleSpawnBot3() {
    Show(HoldOut);
    co_await CallShowTutAsync(None, 3);
}

void UITutorial::OnTimeChange(int seconds) {
    auto tutorial = ConfigDataHelper::GetTutorialConfig();
    if (tutorial && seconds == tutorial->TimeUnlockStaticObject && !IsShowGameOver)
        HandleUnlockStaticObject();
}

// Something to blow up, beside the infantry and beside the cars.
void UITutorial::HandleUnlockStaticObject() {
    constexpr int Explosive = 110;
    using enum EnemyType;
    auto bots = BotManager::Instance();
    auto entries = BotManager::Entries::empty();
    for (auto [house, enemies] : {std::pair{1, bots->EnemyAmount(Rifleman) + bots->EnemyAmount(Rocketeer)},
                                  {2, bots->EnemyAmount(GunCar)}}) {
        // A house without enemies of these types gets no entry. With two riflemen and no gun car,
        // one object is spawned, for house 1.
        if (!enemies) continue;
        entries.add(make<BotSpawnConfig>());
        entries.last()->StatId = Explosive;
        entries.last()->WeightCount = 1;
        entries.last()->HouseIndex = house;
    }
    // With no entry there is nothing to blow up, so the Barrels hint must not appear either.
    if (entries.isEmpty()) return;
    bots->SpawnBot(entries, BotManager::NoPlace, 0, SpawnType::None, nullptr, nullptr);
    Show(Barrels);
    startRoutine(CallShowTutAsync(None, 4));
}

void UITutorial::OnUpdateHealth(int health) {
    if (IsShowGameOver) return;
    // Without the conversion the integer division would give 0 for anything below full health.
    amount = float(health) / float(maxHealth);
    if (amount > 0.5f && isHandleUseRepairKit) return OnUseRepairKit();
    // With a maxHealth of 100, a health of 50 starts the lesson and 51 ends one under way. The
    // flag keeps further hits from starting a second routine.
    if (amount <= 0.5f && !std::exchange(isHandleUseRepairKit, true)) startRoutine(OnUpdateHealthAsync());
}

Routine UITutorial::OnUpdateHealthAsync() {
    co_await seconds(0.5f);
    // In the half second before this the match may have ended or the player been healed; freezing
    // then would leave nobody to end the standstill.
    if (IsShowGameOver || !isHandleUseRepairKit) co_return;
    Show(Repair);
    SocketO_UnlockRepairKit->Publish();
    IsPause(isFrozen_ = true);
}

void UITutorial::OnUseRepairKit() {
    // Clearing the flag calls off a routine still in its half second, and lets the lesson start
    // anew when health falls to half again.
    isHandleUseRepairKit = false;
    IsPause(isFrozen_ = false);
    Show(None);
}

static bool isThere(const Ref<BotNetwork>& enemy) { return enemy && !enemy->Dead && enemy->isRunning(); }

Routine UITutorial::RotationToTarget(Ref<BotNetwork> enemy, float time) {
    co_await nextFrame();
    // The turning ends with the time or with the enemy, whichever goes first; isThere is asked
    // again each frame because the enemy can die during the wait.
    for (float passed = 0; passed < time && isThere(enemy); passed += world().frameTime()) {
        SocketO_RotateTowards->Publish(enemy->tutorialLook);
        co_await nextFrame();
    }
}

Routine UITutorial::LockBoss(Ref<BotNetwork> enemy) {
    // Unlike RotationToTarget this has no time limit and holds the view until the enemy is gone.
    for (co_await nextFrame(); isThere(enemy); co_await nextFrame())
        SocketO_RotateTowards->Publish(enemy->legal);
}

// ---- skipping

void UITutorial::SkipButtonClicked() {
    IsPause(true);
    GameClient::Instance()->ShowPopupConfirmWithAction2->Publish(
        Tutorial::Skip(), {this, &UITutorial::TutorialSkip}, [self = Ref(this)] {
            // Declining does not simply resume: if a lesson was waiting for the player, the battle
            // stays frozen. The reference is tested because the dialog can outlast this component.
            if (self) self->IsPause(self->isFrozen_);
        });
}

void UITutorial::TutorialSkip() {
    constexpr int AllSteps = 100;
    // The standstill is lifted before the request goes out, so the battle runs on while the answer
    // is awaited.
    IsPause(isFrozen_ = false);
    startFuture([] { C_DataManager::SkipTutorial(AllSteps); })
        ->onSuccess([] {
            // Weapon and mode change only after the skip has succeeded; a failure loads the same
            // scene and leaves both as they were.
            player().CurrentWeaponIndex = 0;
            player().ChooseMode(ModeType::Dunecrest, 0);
            Assets::get().loadScene("scene_Feature");
        })
        ->onError([] { Assets::get().loadScene("scene_Feature"); });
}

}
