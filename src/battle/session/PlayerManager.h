#pragma once
#include "battle/session/BattleActivity.h"
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace game {

class LocalPlayer;
class ModeDunecrestManager;
class UIManager;
struct HealthChangeEvent;

// Brings the local player into the battle, joins its parts to the HUD and the mode, and hands the session's
// health events to it.
class PlayerManager : public Component {
    COMPONENT(PlayerManager, Component);
    OPTIONAL_FIELD(ModeDunecrestManager, Ref<game::ModeDunecrestManager>);  // only in turret defence

public:
    // Null until the battle has been joined.
    static Ref<SceneObject> myPlayer;
    static Ref<LocalPlayer> _localPlayer;
    // The last kill of the local player: name and id of the weapon, and the shooter.
    static inline Text LocalPlayerKilledBy = "";
    static inline int WeaponId = 0, KillerId = -1;

    static Ref<LocalPlayer> GetLocalPlayer();

    Ref<game::UIManager> UIManager;
    Ref<SceneObject> localPlayer;  // the template

    MESSAGE_FIELD(SocketO_LocalSpawn, TED_VoidMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_BattleActivity2, TED_VoidMessage<BattleActivity>);
    // The player and who hurt it; that may be null.
    MESSAGE_FIELD(SocketO_PlayerBeShot, TED_VoidMessage<Ref<SceneObject>, Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_MarkRemoteKill, TED_VoidMessage<Ref<SceneObject>, int>);
    MESSAGE_FIELD(SocketO_DamageRender, TED_VoidMessage<Ref<SceneObject>, int, bool>);
    MESSAGE_FIELD(SocketO_RemoteSpawn, TED_VoidMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_GetRemotePlayerById, TED_ReturnMessage<int, Ref<SceneObject>>);

    void onCreated() override;
    void onDestroyed() override;

    bool GetTutorialManager() const { return false; }
    Ref<SceneObject> GetLocalPlayerPrefab() const;
    void OnJoinedBattle(bool) { SpawnOnNetwork(); }
    void SpawnOnNetwork();
    void LocalAddListener(const Ref<LocalPlayer>& player);
    void OnHealthChanged(HealthChangeEvent event);

private:
    void ReportKill(const HealthChangeEvent& event, bool dead);
    void ReportHit(int shooterId);

    // In battle/modes/PlayerManager.Mode.cpp.
    void OnAddListener();
    void OnRemoveListener();
    void JoinToMode(LocalPlayer& player);

    // In battle/hud/PlayerManager.Panels.cpp. A scene without a HUD gets none of these connections.
    void JoinPanels();
    void JoinToPanels(LocalPlayer& player);

    AnyAction modeJoins_;  // among the listeners of the session, which outlives the mode

public:
    // ---- not used by the game
    static List<Ref<SceneObject>> GetPlayerByTransform();
    void SpawnLocalPlayer(int) { SpawnOnNetwork(); }
    void SpawnPlayerEverywhere() { SpawnOnNetwork(); }
};

}
