/*
 * Turns the supply aircraft's load into pickups near it. SpawnBot decides which kinds fall, the
 * two spawn methods work out their amounts, and Drop takes each from the pool, opens its parachute
 * and enters it in the list of supplies lying about. Without a load nothing happens.
 */
#include "battle/enemies/aircraft/FriendAirDrop.h"
#include "battle/enemies/infantry/EnemyDrop.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/loot/ObjectPool_Pickup.h"
#include "battle/session/BotManager.h"
#include "config/model/Supporters.h"
#include "config/rules/Find.h"
#include "core/Numbers.h"
#include "framework/util/TMK_Helper.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(FriendAirDrop, OPERATION(SpawnBot));

constexpr int AirDropSupporter = 5;
constexpr float DropRadius = 8;  // metres around the aircraft

// A quantity below 0 means: either of the two.
void FriendAirDrop::SpawnBot() {
    auto load = player().GetAirDrop(AirDropSupporter);
    if (!load) return;
    bool both = load->Quantity >= 0;
    // With -3 a draw picks health or three rockets; with 3 both fall; with 0 health alone can.
    bool health = both || random().range(0, 2) == 0;
    if (health) SpawnHealth(load);
    if (both || !health) SpawnBzk(load);
}

void FriendAirDrop::SpawnHealth(const Ref<SupporterAttribute>& attribute) {
    if (attribute->HealthRegen > 0) Drop(healthPrefab, truncated(attribute->HealthRegen), 0);
}

void FriendAirDrop::SpawnBzk(const Ref<SupporterAttribute>& attribute) {
    // The sign has done its work in SpawnBot, so just the amount counts here.
    if (attribute->Quantity != 0) Drop(rocketPrefab, std::abs(attribute->Quantity), 1);
}

void FriendAirDrop::Drop(const Ref<SceneObject>& prefab, int value, int icon) {
    auto item = prefab ? ObjectPool::Instance()->PopFromPool(prefab) : nullptr;
    if (!item) return;
    item->setPosition(TMK_Helper::GetPositionAroundObject(object()->position(), DropRadius));
    // Set on each drop, since a pooled item may still hold its last value. The prefab must carry
    // an ObjectPool_Pickup.
    item->get<ObjectPool_Pickup>()->CustomValue = value;
    if (auto parachute = item->get<EnemyAirDrop>()) {
        parachute->Jump();
        if (auto bots = BotManager::Instance())
            bots->SocketO_AirDropSpawn->Publish(parachute->model, at(srouces, icon));
    }
    SetAirdropOnListBoosterDropManager(item);
}

// There the fire assist finds it.
void FriendAirDrop::SetAirdropOnListBoosterDropManager(const Ref<SceneObject>& item) {
    auto loot = BoosterDropManager::Instance();
    if (!loot) return;
    if (loot->SupportDrops.isEmpty()) loot->SupportDrops.add(make<BoosterDropManager::BoosterDropDefine>());
    auto& dropped = loot->SupportDrops.first()->dropInstances;
    auto lying = List<Ref<SceneObject>>::empty();
    // Rebuilds the list without items that are gone or back in the pool. The new one is skipped
    // too: reused from the pool, it may be listed already and would appear twice.
    for (auto& earlier : dropped)
        if (earlier && earlier->isActive() && earlier != item) lying.add(earlier);
    lying.add(item);
    dropped = lying;
}

}
