#pragma once
#include "battle/gauges/Widgets.h"
#include "engine/ui/Button.h"

namespace game {

class BotNetwork;

// Leads a new player through the first battles; the account's TutStep says which lesson it is. It starts
// their enemies itself. In every other mode it removes itself.
class UITutorial : public Component {
    COMPONENT(UITutorial, Component);
    FIELD(skipButton, Ref<Button>);
    FIELD(tutObjs, List<Ref<SceneObject>>);                  // by Hint
    OPTIONAL_FIELD(tutContentObjs, List<Ref<SceneObject>>);  // the first praises the first win
    OPTIONAL_FIELD(fireRocketObj, Ref<SceneObject>);
    OPTIONAL_FIELD(fireRocketBehaviour, Ref<Control>);  // rests while the battle stands still
    OPTIONAL_FIELD(aimObj, Ref<SceneObject>);

public:
    enum Hint { None = -1, Fire, Aim, Rocket = 3, Repair = 5, End, Barrels, NewLauncher, HoldOut };

    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;

    void EditorFindProperties();  // finds the controls that lessons hide, for a template that names none
    bool CheckTutActive(Hint hint) const;

    MESSAGE_FIELD(SocketO_LocalPlayerSpawn, TED_CallMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_LocalPlayerDead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_MissionResult, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_BotReSpawn, TED_CallMessage<Ref<BotNetwork>>);
    MESSAGE_FIELD(SocketO_Aim, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_TimeChange, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_DefaultHealth, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_UpdateHealth, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_UseRepairKit, TED_CallMessage<>);

    MESSAGE_FIELD(SocketO_LockFire, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_HideTarget, TED_VoidMessage<int>);  // the markers of a house
    MESSAGE_FIELD(SocketO_UnlockRepairKit, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_RotationXValue, TED_VoidMessage<float>);
    MESSAGE_FIELD(SocketO_RotationYValue, TED_VoidMessage<float>);
    MESSAGE_FIELD(SocketO_RotateTowards, TED_VoidMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_EnableAim, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_DisableAim, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_SetOtherItem, TED_VoidMessage<List<Ref<SceneObject>>>);

private:
    void Show(Hint hint);
    Routine CallShowTutAsync(Hint hint, float delay);
    void IsPause(bool isPause);

    void OnLocalPlayerSpawn(Ref<SceneObject>);
    void OnAim(bool isAiming) { currentAim = isAiming; }
    void OnTimeChange(int seconds);
    void OnDefaultHealth(int health) { maxHealth = health; }
    void OnUpdateHealth(int health);
    void OnUseRepairKit();
    void OnPickupItemInTut(int);
    void OnMissionResult(int result);
    void OnLocalPlayerDead(bool isDead);
    Routine LockFire(float timeLock);  // and start the enemies
    Routine HandleSpawnBot();
    Routine HandleSpawnBot2();
    Routine HandleSpawnBot3();
    Routine HandleJeepSpawn();
    Routine OnUpdateHealthAsync();
    void HandleUnlockStaticObject();

    void SkipButtonClicked();
    void TutorialSkip();

    bool IsShowGameOver = false, currentAim = false, isHandleUseRepairKit = false;
    bool isFrozen_ = false;  // a lesson waits for the player
    int maxHealth = 100, pickupAmount = 0;
    float amount = 1;  // of the full health

public:
    // ---- not used by the game
    Routine RotationToTarget(Ref<BotNetwork> enemy, float time);
    Routine LockBoss(Ref<BotNetwork> enemy);
};

}
