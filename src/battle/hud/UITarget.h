#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

class UITargetIndicator;
struct SkillPoison;

// Owns the markers that point out units and crates, and runs the radar.
class UITarget : public Component {
    COMPONENT(UITarget, Component);
    FIELD(uiTargetPrefab, Ref<SceneObject>);
    FIELD(targetIndicatorPanelRoot, Ref<SceneObject>);  // shown by the radar
    FIELD(targetIndicatorBotPanelRoot, Ref<SceneObject>);
    FIELD(targetIndicatorSkillPanelRoot, Ref<SceneObject>);

public:
    MESSAGE_FIELD(SocketO_RemoteSpawn, TED_CallMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_BossSpawn, TED_CallMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_LocalSpawn, TED_CallMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_RemoteTakePoison, TED_CallMessage<Ref<SceneObject>, Ref<Sprite>, Ref<SkillPoison>>);
    // Marks a player with an icon, for so many seconds.
    MESSAGE_FIELD(SocketO_RemoteTakeSkill, TED_CallMessage<Ref<SceneObject>, Ref<Sprite>, int>);
    MESSAGE_FIELD(SocketO_BotActionWaring, TED_CallMessage<Ref<SceneObject>, Ref<Sprite>, float>);
    MESSAGE_FIELD(SocketO_AirDropSpawn, TED_CallMessage<Ref<SceneObject>, Ref<Sprite>>);
    MESSAGE_FIELD(SocketO_MarkRemoteKill, TED_CallMessage<Ref<SceneObject>, int>);  // seconds; -1: for good
    MESSAGE_FIELD(SocketO_Radar, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_HideTarget, TED_CallMessage<int>);  // those of a house

    void onCreated() override;

private:
    Ref<UITargetIndicator> TakeMarker(const Ref<SceneObject>& root);
    void GenerateTargetIndicator(Ref<SceneObject> unit);
    void OnRemoteTakePoison(Ref<SceneObject> unit, Ref<Sprite> icon, Ref<SkillPoison> poison);
    void OnBotAction(Ref<SceneObject> unit, Ref<Sprite> icon, float seconds);
    void OnAirDropSpawn(Ref<SceneObject> crate, Ref<Sprite> icon);
    void Revalidate();
    void MarkRemoteKill(Ref<SceneObject> unit, int time);
    void OnHideTarget(int house);
    void OnRadar();
    Routine DelayAim();

    std::vector<Ref<UITargetIndicator>> markers_;  // one that follows nothing is free
    RoutineHandle radar_;
};

}
