#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"
#include "game.h"

namespace engine {
class Animator;
class Renderer;
class SoundClip;
class SoundSource;
class Sprite;
}

// Components that act only where a map's scene holds them.
namespace game {

class HouseLightning;

// Another air of the map: that of a region which comes back to it, or another hour at one of the turret's
// places. Content hides it; the battles there show it.
class LaterAir : public Component {
    COMPONENT(LaterAir, Component);
    FIELD(region, int);          // counted from 0
    FIELD_WITH(place, -1, int);  // of the turret, counted from 0; -1: all
    FIELD(air, Ref<SceneObject>);

public:
    void onActivated() override;
};

// What stands on the map when this region comes back to it: another model for the renderer beside it, for the
// collider, or for both.
class LaterModel : public Component {
    COMPONENT(LaterModel, Component);
    FIELD(region, int);
    FIELD(model, Text);

public:
    void onCreated() override;  // before the collider takes its shape
};

// What is heard on the map then.
class LaterSurroundings : public Component {
    COMPONENT(LaterSurroundings, Component);
    FIELD(region, int);
    FIELD(source, Ref<SoundSource>);
    FIELD(clip, Ref<SoundClip>);

public:
    void onCreated() override;  // before any source plays
};

// ---- not used by the game

// Sets the level of all lit houses.
class MapManager : public Component {
    COMPONENT(MapManager, Component);
    OPTIONAL_FIELD(HouseLightnings, List<Ref<HouseLightning>>);  // none: all of the scene

public:
    MESSAGE_FIELD(SocketO_EnableLightningLevel, TED_CallMessage<int>);

    void EnableLightningLevel(int level);
    void GetHouseLightning();

    void onActivated() override;
    void onDeactivated() override { SocketO_EnableLightningLevel->UnRegister(); }
};

// Plays one of its animations now and then.
class MapDeco : public Component {
    COMPONENT(MapDeco, Component);
    FIELD(animator, Ref<Animator>);
    FIELD_WITH(time, 5, float);     // seconds between two
    FIELD_WITH(randomMax, 5, int);  // the triggers are "trigger1" and on, below this number

public:
    void onFirstFrame() override { startRoutine(Play()); }

private:
    Routine Play();
};

class CampaignSpawnPointPosition : public Component {
    COMPONENT(CampaignSpawnPointPosition, Component);
    FIELD(Type, uint8_t);
};

struct RendererInfo : Record {
    RECORD(RendererInfo);
    FIELD(renderer, Ref<Renderer>);
    FIELD(terrain, Ref<Renderer>);
    FIELD(lightmapIndex, int);
    FIELD(lightmapOffsetScale, Vec4);
};

// Brings the light maps of a piece of a map along. Pieces that share one hand it to the engine once.
class PrefabLightmapData : public Component {
    COMPONENT(PrefabLightmapData, Component);
    OPTIONAL_FIELD(m_RendererInfo, List<Ref<RendererInfo>>);  // their indices count in m_Lightmaps
    OPTIONAL_FIELD(m_Lightmaps, List<Ref<Sprite>>);
    FIELD(m_lightmapIndexOffset, int);

public:
    void ApplyRendererInfo() { ApplyRendererInfo(m_RendererInfo, m_lightmapIndexOffset); }
    static void ApplyRendererInfo(const List<Ref<RendererInfo>>& infos, int indexOffset);
    static void ApplyLightmap(const RendererInfo& info, int index);
    static int UsersOf(const Ref<Sprite>& lightmap);  // renderers that were ever given it

    void onCreated() override;
};

}
