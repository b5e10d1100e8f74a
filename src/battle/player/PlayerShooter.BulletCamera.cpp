/*
 * Decides whether a shot gets the bullet camera, and starts it. Both ShowBulletCam forms first ask
 * MayShowBulletCam; the one with a damage slot adds a waiting time and rules on distance, while
 * the one with a bot id goes straight on. DrawBulletTrail has the last word: it picks the prefab,
 * enables CameraManager and sends a pooled trail to the target.
 */
#include "battle/player/PlayerShooter.h"
#include "battle/player/LocalBulletTrail.h"
#include "battle/session/CameraManager.h"
#include "config/model/Damage.h"
#include "config/model/Weapons.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"
#include "framework/pool/ObjectPool.h"
#include "state/Config.h"
#include "state/queries/Weapons.h"

// Which shots the bullet camera follows to their target.
namespace game {

// Call it only after MayShowBulletCam has agreed, since that rules out a missing config and a
// missing weapon. A result of 0 matches no prefab, so such a weapon shows no trail unless a damage
// bonus chooses one.
static int flyTypeOf(const Weapon& weapon) {
    auto kinds = ConfigDataHelper::GetBulletTrailConfig()->WeaponBulletFlys;
    return kinds ? kinds.get(weapon.Id) : 0;
}

bool PlayerShooter::MayShowBulletCam(Vec3 endPoint, const Ref<Weapon>& weapon) const {
    using namespace ConfigDataHelper;
    auto config = GetBulletTrailConfig();
    if (!weapon || endPoint == Vec3(0) || thermal_.isOn) return false;
    if (!config || !config->Enable || !Config::ToggleBulletTrailSetting) return false;
    if (IsSniperSecondaryWeapon(weapon->Id) || IsSniperTertiaryWeapon(weapon->Id)) return false;
    return distance(cameraTransform->position(), endPoint) >= float(config->BaseShow);
}

bool PlayerShooter::ShowBulletCam(DamageSlot slot, Vec3 endPoint, bool isBot, bool isSilence,
                                  bool isMoreDamage, const Ref<Weapon>& weapon) {
    if (!MayShowBulletCam(endPoint, weapon)) return false;
    auto& config = *ConfigDataHelper::GetBulletTrailConfig();
    // A TimeShow of 0 means there is nothing to wait for. With a ShowTime of 10 and a last showing
    // at 30, shots are refused up to and including 40.
    if (TimeShow != 0 && world().time() - TimeShow <= float(config.ShowTime)) return false;
    const float away = distance(cameraTransform->position(), endPoint);
    // From DistanceShow on, any shot passes. Nearer, it must strike a bot in a slot that has a
    // preset. When DistanceShow is 0, the preset's number also counts as the least distance: with
    // 50, a shot at 40 is refused and one at 60 passes.
    if (config.DistanceShow == 0 || away < float(config.DistanceShow)) {
        const int* least = config.BulletFollowPreset ? config.BulletFollowPreset.find(slot) : nullptr;
        if (!isBot || !least || (config.DistanceShow == 0 && away < float(*least))) return false;
    }
    TimeShow = world().time();
    return DrawBulletTrail(endPoint, isSilence, isMoreDamage, -1, flyTypeOf(*weapon));
}

bool PlayerShooter::ShowBulletCam(Vec3 endPoint, int botId, bool isSilence, bool isMoreDamage,
                                  const Ref<Weapon>& weapon) {
    // The order matters: flyTypeOf reads the weapon and the config, which the first test has found
    // to exist.
    return MayShowBulletCam(endPoint, weapon) &&
           DrawBulletTrail(endPoint, isSilence, isMoreDamage, botId, flyTypeOf(*weapon));
}

void PlayerShooter::OnShowBulletCam(DamageSlot slot, Ref<Collider> collider) {
    if (!collider) return;
    TimeShow = 0;
    ShowBulletCam(slot, collider->object()->position(), true, false, false, nullptr);
}

Ref<SceneObject> PlayerShooter::GetPrefabByType(int bonus, int flyType, bool isMoreDamage) const {
    // A bonus outranks the fly type: 10 and 5 have prefabs of their own, and another nonzero bonus
    // gives no trail.
    if (bonus != 0) return bonus == 10 ? line10prefab : bonus == 5 ? line5prefab : nullptr;
    switch (flyType) {
    case 1:
        return isMoreDamage ? lineprefab2 : lineprefab;
    case 2:
        return isMoreDamage ? line2prefab2 : line2prefab;
    case 3:
        return isMoreDamage ? line3prefab2 : line3prefab;
    default:
        return nullptr;
    }
}

// The trail does not hang on the muzzle: the weapon may be hidden while it flies. One bullet is followed at a
// time.
bool PlayerShooter::DrawBulletTrail(Vec3 target, bool silence, bool isMoreDamage, int botId, int flyType) {
    auto prefab = GetPrefabByType(moreDamage, flyType, isMoreDamage);
    auto manager = CameraManager::Instance();
    // Every refusal comes before the pool is touched, so no trail is taken out and left unused.
    if (!prefab || !manager || manager->isEnabled()) return false;
    const Vec3 from = currentmuzzle ? currentmuzzle->toWorld(silence ? silenceOffset : Vec3(0))
                                    : MainCamera->object()->position();
    auto trail = ObjectPool::Instance()->PopFromPool(prefab);
    manager->Enable(true);
    // The position is set before lookAt, because the direction to the target depends on where the
    // trail stands.
    trail->setPosition(from);
    trail->lookAt(target);
    trail->get<LocalBulletTrail>()->Init(target, silence, botId);
    return true;
}

}
