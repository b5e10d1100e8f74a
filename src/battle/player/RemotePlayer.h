#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace engine {
class Animator;
class ClipSet;
class Renderer;
class SoundClip;
}

// How another shooter shows in a battle.
namespace game {

class UIRemotePlayerInfo;
struct HitBoxConfig;
struct WeaponData;

// A weapon in another's hands, or dropped.
class RemoteWeapon : public Component {
    COMPONENT(RemoteWeapon, Component);
    OPTIONAL_FIELD(FireSound, Ref<SoundClip>);

public:
    Ref<WeaponData> weaponData;
    int userId = 0;

    Ref<WeaponData> GetWeaponData() const;

    // ---- not used by the game
    void SetWeaponData(const Ref<WeaponData>& data);
    void SetUserId(int id) { userId = id; }
    int GetUserId() const { return userId; }
};

// Hit boxes, which grow for those near the top of the scoreboard.
class RemotePlayerCollider : public Component {
    COMPONENT(RemotePlayerCollider, Component);
    OPTIONAL_FIELD(allColliders, List<Ref<Collider>>);

public:
    bool isPass = false;
    MESSAGE_FIELD(SocketO_TopChanged, TED_CallMessage<int>);

    void onActivated() override;
    void onDeactivated() override;
    void OnTopChanged(int top);
    virtual Ref<HitBoxConfig> GetHitBoxConfig();
};

// ---- not used by the game

// Its motion, and whether it is seen at all.
class RemotePlayerAnimator : public Component {
    COMPONENT(RemotePlayerAnimator, Component);
    FIELD(animator, Ref<Animator>);
    FIELD(uiRemotePlayerInfo, Ref<SceneObject>);       // the tag above it
    OPTIONAL_FIELD(tertiaryController, Ref<ClipSet>);  // for other weapons than primary ones

public:
    bool IsShow = false;

    MESSAGE_FIELD(SocketI_AimVertical, TED_ValueMessage<float>);
    MESSAGE_FIELD(SocketO_TakeDamage, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_Dead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_DBNO, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_CrouchToggle, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_ChangeController, TED_CallMessage<int, int>);
    MESSAGE_FIELD(SocketO_InitWeaponSuccess, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_RemoteFire, TED_CallMessage<>);

    void onCreated() override;
    void onActivated() override;
    void onFrame() override { UpdateAnimation(); }
    void onDeactivated() override;

    // Whether the two weapons are of different classes; the new one's is 1, 2 or 3.
    static bool IsChangeController(int currentId, int newId, int& controllerType);
    void TakeDamage();
    void OnPlayerDead(bool isDead);
    void OnPlayerDBNO(bool isDBNO);
    void CrouchToggle(bool on);
    void ChangeController(int currentId, int newId);
    void OnInitWeaponSuccess();
    void ShowRemote();
    void OnShow(bool isShow);

private:
    void UpdateAnimation();
    Routine Death(bool isDead);

    Ref<ClipSet> primaryController_;
    List<Ref<Renderer>> allRenderers_;
    List<Ref<Collider>> allColliders_;
    Vec3 lastPosition_{0};
    float timeTakeDamage_ = 0;
    bool isDead_ = false, shownByItself_ = false;
    RoutineHandle death_;
};

class RemoteMuzzleFlash : public Component {
    COMPONENT(RemoteMuzzleFlash, Component);

public:
    void onCreated() override { object()->setActive(false); }
    void ShootInternal();

private:
    Routine ShowAndHideMuzzle();
};

// Switches the tag of a shooter on when the shooter comes into view.
class RendererEvent : public Component {
    COMPONENT(RendererEvent, Component);
    OPTIONAL_FIELD(UIRemotePlayerInfo, Ref<game::UIRemotePlayerInfo>);
    FIELD(IsDebug, bool);

public:
    void onCreated() override;
    void GetUIRemotePlayerInfo();

private:
    void OnBecameVisible();
};

}
