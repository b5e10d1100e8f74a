/*
 * Fits parts of a battle map to its region and sets up its light. LaterAir, LaterModel and
 * LaterSurroundings compare their region with that of the coming battle and switch an object, a
 * model or a sound. PrefabLightmapData adds its light maps to the world's LightMaps and tells its
 * renderers which picture and which area of it to use. Its components share a Registry, so a
 * picture that one has already added is not added again by the next.
 */
#include "battle/map/MapParts.h"
#include "battle/effects/SceneEffects.h"
#include "battle/session/GameClient.h"
#include "config/rules/Find.h"
#include "core/RecordTables.h"
#include "engine/math/Chance.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundSource.h"
#include "engine/view/LightMaps.h"
#include "engine/view/ModelRenderer.h"
#include "engine/view/Renderer.h"

namespace game {

RECORDS(mapPartRecords, RendererInfo);
REGISTER_COMPONENT(MapManager);
REGISTER_COMPONENT(LaterAir);
REGISTER_COMPONENT(LaterModel);
REGISTER_COMPONENT(LaterSurroundings);
REGISTER_COMPONENT(MapDeco);
REGISTER_COMPONENT(CampaignSpawnPointPosition);
REGISTER_COMPONENT(PrefabLightmapData);

void LaterAir::onActivated() {
    // A negative place stands for any place; the region has to match in either case.
    bool isThere = place < 0 || place == GameClient::PlaceToCome();
    air->setActive(isThere && GameClient::RegionToCome() == region);
}

void LaterModel::onCreated() {
    if (GameClient::RegionToCome() != region) return;
    if (auto renderer = object()->get<ModelRenderer>()) renderer->setModel(model);
    if (auto collider = object()->get<MeshCollider>()) collider->model = model;
}

void LaterSurroundings::onCreated() {
    if (GameClient::RegionToCome() == region) source->clip = clip;
}

// ---- not used by the game

void MapManager::onActivated() {
    // The scene is searched only when the list has no first house to offer, so houses that were
    // assigned beforehand are kept.
    if (!at(HouseLightnings, 0)) GetHouseLightning();
    SocketO_EnableLightningLevel->Register({this, &MapManager::EnableLightningLevel});
}

void MapManager::GetHouseLightning() { HouseLightnings = world().findAll<HouseLightning>(); }

void MapManager::EnableLightningLevel(int level) {
    for (auto& house : orEmpty(HouseLightnings)) {
        if (!house) continue;
        house->SetLevel(level);
        house->EnableLevel();
    }
}

Routine MapDeco::Play() {
    for (;;) {
        // The wait comes first, so nothing moves until the first interval is over.
        co_await seconds(time);
        animator->setTrigger(Text("trigger" + std::to_string(lookRandom().range(1, randomMax))));
    }
}

namespace {

// The light maps that were handed to the engine. The game lock guards it.
struct Registry {
    explicit Registry(World&) {}

    struct Entry {
        Ref<Sprite> lightmap;
        int users = 0;
    };
    std::vector<Entry> entries;

    Entry* find(const Ref<Sprite>& lightmap) {  // of null: one whose picture is gone
        auto found = std::ranges::find(entries, lightmap, &Entry::lightmap);
        return found == entries.end() ? nullptr : &*found;
    }
};

}

void PrefabLightmapData::onCreated() {
    auto& baked = world().part<LightMaps>();
    auto& registry = world().part<Registry>();
    // Set before the return below, so it also applies when this component brings no light maps.
    baked.directional = false;
    if (!count(m_Lightmaps)) return;
    for (auto& lightmap : m_Lightmaps) {
        if (!lightmap || registry.find(lightmap)) continue;
        // Say the registry and the engine's list both hold A and B, and A's picture is gone: C
        // takes over entry 0 with its users back at 0, yet lies at index 2 of baked.pictures.
        auto* free = registry.find(nullptr);
        (free ? *free : registry.entries.emplace_back()) = {lightmap};
        baked.pictures.push_back(lightmap);
    }
    for (auto& info : orEmpty(m_RendererInfo)) {
        auto& lightmap = m_Lightmaps[info->lightmapIndex];
        if (!lightmap) continue;
        // The loop above has registered every picture present in m_Lightmaps, so the entry exists.
        // Records are counted, not components: three that share a picture add 3.
        ++registry.find(lightmap)->users;
        // The engine's list may hold others too, and keeps places that the registry gives out again.
        ApplyLightmap(*info, int(std::ranges::find(baked.pictures, lightmap) - baked.pictures.begin()));
    }
}

void PrefabLightmapData::ApplyRendererInfo(const List<Ref<RendererInfo>>& infos, int indexOffset) {
    // Takes the index from the record and leaves the registry alone: a lightmapIndex of 1 with an
    // offset of 4 selects picture 5, and no user is counted.
    for (auto& info : orEmpty(infos)) ApplyLightmap(*info, info->lightmapIndex + indexOffset);
}

void PrefabLightmapData::ApplyLightmap(const RendererInfo& info, int index) {
    Vec4 area = info.lightmapOffsetScale;
    // A record may name a renderer, a terrain, both or neither; whichever is there gets the same
    // values.
    for (auto& lit : {info.renderer, info.terrain}) {
        if (!lit) continue;
        lit->setNumber("_LightMap", float(index));
        lit->setColor("_LightMapArea", {area.x, area.y, area.z, area.w});
    }
}

int PrefabLightmapData::UsersOf(const Ref<Sprite>& lightmap) {
    auto* entry = world().part<Registry>().find(lightmap);
    return entry ? entry->users : 0;
}

}
