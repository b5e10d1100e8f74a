/*
 * Finds map-dependent places for the player's turret and for helicopters, and runs a pooled effect
 * that keeps turning to the player. Both lookups go by the player's current MapName, and a missing
 * entry falls back or changes nothing. The effect's Init starts a routine that ends in GiveBack,
 * and being hidden along with a parent leads there too.
 */
#include "battle/weapon/BaseTurret.h"
#include "battle/session/PlayerManager.h"
#include "core/RecordTables.h"
#include "engine/scene/World.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Maps.h"

namespace game {

RECORDS(turretOffsetRecords, OffsetInfo);
REGISTER_COMPONENT(BaseTurret);
REGISTER_COMPONENT(TurretSpawnPointObject);
REGISTER_COMPONENT(TurretMeshObject);
REGISTER_COMPONENT(TurretBrokenObject);
REGISTER_COMPONENT(TurretRotationOffset);
REGISTER_COMPONENT(DunecrestBulletTrail);

// The third map gives entry 2. A name outside the seven keeps entry 0, so such a map shares the
// first one's point.
Ref<SceneObject> BaseTurret::GetRandomPointForHelicopter() const {
    constexpr int MapsWithPoints = 7;
    if (!RandomPointForHelicopter) return RandomPointForBooster;
    int entry = 0;
    for (int map = 1; map <= MapsWithPoints; ++map)
        if (player().MapName == Text("scene_Dunecrest" + std::to_string(map))) entry = map - 1;
    return entry < RandomPointForHelicopter.size() ? RandomPointForHelicopter[entry] : RandomPointForBooster;
}

// Of several matching entries the first wins, since it returns at once.
void BaseTurret::SetTurretOffset() {
    if (!offsetInfos) return;
    for (auto& offset : offsetInfos)
        if (offset.mapName == player().MapName && offset.TurretIndex == ConfigDataHelper::TurretIndex)
            return object()->setLocalPosition(offset.position);
}

// ---- the trail

void DunecrestBulletTrail::Init() { startRoutine(FacePlayer()); }

Routine DunecrestBulletTrail::FacePlayer() {
    for (float left = 1; left >= 0; left -= world().frameTime()) {
        if (PlayerManager::myPlayer) object()->lookAt(PlayerManager::myPlayer->position());
        co_await nextFrame();
    }
    GiveBack();
}

// Hidden with what it hangs on, it would never come back by itself.
void DunecrestBulletTrail::onDeactivated() {
    if (object()->isSelfActive()) world().post({this, &DunecrestBulletTrail::GiveBack});
}

// The active state is checked again here, because it can change between the post and this call.
void DunecrestBulletTrail::GiveBack() {
    auto pool = ObjectPool::Instance();
    if (pool && object()->isSelfActive()) pool->PushToPool(Ref<SceneObject>(object()));
}

}
