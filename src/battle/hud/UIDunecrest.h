#pragma once
#include "battle/gauges/Widgets.h"
#include "config/model/Enumerations.h"

namespace game {

class BoosterSound;
class NapalmStrike;
class UIItemLoading;
struct SupporterAttribute;

// What lies over a button while it cannot be used: a fill that drains, with the seconds that are left.
class CoolingCover : public Component {
    COMPONENT(CoolingCover, Component);
    FIELD(cover, Ref<Image>);
    OPTIONAL_FIELD(wait, Ref<Label>);
    OPTIONAL_FIELD(icon, Ref<SceneObject>);  // makes room for the seconds

public:
    bool IsClear() const;
    bool IsLocked() const;  // it will not clear by itself
    void CoolDown(float seconds);
    void Halve();
    void Set(bool filled, bool blocking);  // ends a cool-down

    void onFrame() override;

protected:
    // Otherwise nobody is told to wait for it.
    virtual bool IsWorthWaiting() const { return true; }

private:
    float seconds_ = 0;  // of the whole cool-down; 0: it does not drain
    int shownSeconds_ = 0;
};

// One button of the bar.
class SupporterButton : public CoolingCover {
    COMPONENT(SupporterButton, CoolingCover);
    FIELD(supporterId, int);
    FIELD(button, Ref<Button>);
    FIELD(countText, Ref<Label>);  // on a badge
    FIELD(nameText, Ref<Label>);
    FIELD(unlockLvText, Ref<Label>);  // on what covers a locked one

public:
    int Amount() const { return amount_; }
    void SetAmount(int amount);
    bool IsReady() const;
    bool IsAvailable() const;                   // now, or once it has cooled down
    Ref<SupporterAttribute> Attribute() const;  // at the account's level; may be null

protected:
    bool IsWorthWaiting() const override { return amount_ > 0; }

private:
    int amount_ = 0;
};

// The panel of the defence mode: round, clock, enemies left, ammunition, and the bar of the five supporters.
class UIDunecrest : public Component {
    COMPONENT(UIDunecrest, Component);
    FIELD(repairKit, Ref<SupporterButton>);
    FIELD(airDrop, Ref<SupporterButton>);
    FIELD(armySupport, Ref<SupporterButton>);
    FIELD(helicopterSupport, Ref<SupporterButton>);
    FIELD(napalmStrike, Ref<SupporterButton>);
    OPTIONAL_FIELD(BoosterSound, Ref<game::BoosterSound>);

    FIELD(timeText, Ref<Label>);
    FIELD(roundInfoText, Ref<Label>);
    FIELD(enemyRemaining, Ref<Label>);  // its parent is hidden in a ranked battle
    OPTIONAL_FIELD(mapNameTxt, Ref<Label>);
    // These belong to ranked battles; their parents show only then.
    OPTIONAL_FIELD(bestTimeText, Ref<Label>);
    OPTIONAL_FIELD(enemyKillTxt, Ref<Label>);
    OPTIONAL_FIELD(mapNameTxt2, Ref<Label>);

    // Among the other controls of the HUD, whose template names them.
    OPTIONAL_FIELD(loadedText, Ref<Label>);  // rounds in the gun
    OPTIONAL_FIELD(rocketText, Ref<Label>);
    OPTIONAL_FIELD(rocketLauncherFireImage, Ref<CoolingCover>);
    OPTIONAL_FIELD(weaponReloading, Ref<UIItemLoading>);
    OPTIONAL_FIELD(Dunecrest_Fire, Ref<SceneObject>);       // the controls of the launcher
    OPTIONAL_FIELD(notForGunners, List<Ref<SceneObject>>);  // those of a soldier on foot

public:
    // What it is told.
    MESSAGE_FIELD(SocketO_TimeChange, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_RoundChange, TED_CallMessage<Text>);
    MESSAGE_FIELD(SocketO_TownHealthChange, TED_CallMessage<int, bool>);
    MESSAGE_FIELD(SocketO_Mission, TED_CallMessage<Map<int, int>, bool>);  // quota; first of its round
    MESSAGE_FIELD(SocketO_UpdateRepairKit, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_MachineGunReload, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_RocketLauncherFire, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_HealthVal, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_UpdateAmmo,
                  TED_CallMessage<int, int, int, bool>);  // id, loaded, reserve, reloading
    MESSAGE_FIELD(SocketO_MoreSuppoter, TED_CallMessage<int, BoosterType>);
    MESSAGE_FIELD(SocketO_UnlockRepairKit, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_UnlockHelicopterSupport, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_UnlockInfantrySupport, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_UnlockNalpalm, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_HealthKitCoolDown, TED_ReturnMessage<bool>);
    // What it tells.
    MESSAGE_FIELD(SocketO_UseRepairKit, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_UseInfantrySupporter, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_UseNalpalm, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_Reload, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_ShowWarning, TED_VoidMessage<Text, int>);
    // What it asks.
    MESSAGE_FIELD(SocketI_GetRandomPoint, TED_ReturnMessage<bool, Vec3>);  // true: for the helicopter
    MESSAGE_FIELD(SocketO_ConditionUseRepairKit, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_ConditionAction, TED_ConditionMessage);

    void SetNapalmStrike(Ref<NapalmStrike> rig);
    bool GetNapalmStrike();                          // looks for a rig in the scene
    static bool TutorialLockSupporter(int minStep);  // whether the tutorial is past that step

    void RepairKitClicked();
    void AirDropClicked();
    void ArmySupportClicked();
    void HelicopterSupporClicked();
    void NapalmStrikeClicked();
    void ReloadClicked();

    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;

private:
    void InitSupporter(SupporterButton& supporter, int extraCalls, int blockedUntilStep);
    Ref<SupporterAttribute> Call(SupporterButton& supporter, const Text& event);
    void OnMoreSuppoter(int amount, BoosterType kind);
    void OnUpdateRepairKit(int count) { repairKit->SetAmount(count); }
    bool GetHealthKitCoolDown() { return !repairKit->IsClear(); }
    void OnUnlockRepairKit() { repairKit->Set(false, false); }
    void OnUnlockInfantrySupport() { armySupport->Set(false, false); }
    void OnUnlockNalpalm() { napalmStrike->Set(false, false); }
    void OnUnlockHelicopterSupport() { airDrop->Set(false, false); }  // nobody sends it

    void OnTimeChange(int seconds);
    void OnRoundChange(Text caption);
    void OnMission(Map<int, int> quota, bool first);
    void OnUpdateLeaderboard();
    void OnMachineGunReload(float seconds);
    void OnRocketLauncherFire(float seconds);
    void OnUpdateAmmo(int weaponId, int current, int reserve, bool reloading);
    void OnHealthVal(float health);

    Ref<NapalmStrike> rig_;
    bool outOfAmmo_ = false;
    std::array<bool, 4> hinted_{};  // while health stays below the hint's mark
};

// ---- not used by the game

// Lays the fills of the turret's health bar into their frame.
class UIDunecrestHealth : public Component {
    COMPONENT(UIDunecrestHealth, Component);
    FIELD(fills, List<Ref<Rectangle>>);
    FIELD(parent, Ref<SceneObject>);

public:
    void onFirstFrame() override;
};

}
