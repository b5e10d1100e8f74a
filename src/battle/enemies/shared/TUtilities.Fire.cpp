/*
 * Applies enemy shots to the player's health, and launches rockets and blasts on behalf of units.
 * The hit functions form a chain: a ray hit becomes a damage multiplier, then a random amount from
 * the unit's stats, then a loss of health after scaling and armour. The rocket functions place a
 * pooled object first and set up its RocketMove afterwards. The blast functions don't deal damage
 * themselves; they fill in a Detonation and let it explode.
 */
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/shared/Detonation.h"
#include "battle/enemies/shared/RocketMove.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Turrets.h"
#include "engine/Log.h"
#include "engine/physics/Physics.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Battle.h"

namespace game::TUtilities {

// ---- hits on the player

Ref<SceneObject> Player() { return PlayerManager::myPlayer; }

// Uses the first turret the player owns, with its level as an index into the upgrade list. Without
// a turret or a matching level there is no reduction. The product is cut to a whole number: an
// armour scale of 0.5 and a Reduce of 25 give 12.
int GetDamageReduce() {
    if (!player().TurretDatas || player().TurretDatas.isEmpty()) return 0;
    auto& owned = *player().TurretDatas.first();
    auto turret = ConfigDataHelper::GetTurretById(owned.TurretId);
    if (!turret || !turret->UpgradeInfos || owned.TurretLevel < 0 ||
        owned.TurretLevel >= turret->UpgradeInfos.size())
        return 0;
    auto& level = turret->UpgradeInfos[owned.TurretLevel];
    return level ? int(player().GetArmorScale() * float(level->TurretParam->Reduce)) : 0;
}

void ProcessBulletsHitNonRaycast(int dmg, int shooterId) {
    int scaled = int(ConfigDataHelper::GetDamageScale(DamageSlot::Body) * float(dmg));
    // The body scale applies before the armour is subtracted, and at least 1 point gets through.
    // With a scale of 1.5 and a reduction of 30, a hit of 100 costs 120; with a reduction of 200
    // it costs 1.
    int amount = std::max(1, scaled - GetDamageReduce()), health = InfoExtensions::GetHealth();
    // A player without health isn't hit again. In the tutorial a deadly hit is dropped altogether,
    // not lowered: at 40 health a hit of 40 does nothing, while one of 39 counts.
    if (health < 1 || (player().IsTutorialMode() && amount >= health)) return;
    InfoExtensions::TakeDamage(shooterId, amount, DamageSlot::Body);
}

void ProcessBulletsHitNonRaycast(const Ref<BotNetwork>& botNet, float minDamage, float maxDamage) {
    // Without stats the call ends before Fire is published. Past this point Fire is published even
    // when the hit took no health.
    if (!botNet || !botNet->Stats()) return;
    ProcessBulletsHitNonRaycast(int(random().range(minDamage, maxDamage)), botNet->Id());
    botNet->Fire->Publish();
}

void ProcessBulletsHitNonRaycast(const Ref<BotNetwork>& botNet, float mutilDamage) {
    // The multiplier scales both ends of the range before the draw: stats of 80 to 120 with 0.5
    // give a hit between 40 and 60.
    if (auto stats = botNet ? botNet->Stats() : nullptr)
        ProcessBulletsHitNonRaycast(botNet, stats->damageMinPercent * mutilDamage,
                                    stats->damageMaxPercent * mutilDamage);
}

void ProcessBulletsHit(const physics::Hit& bulletHit, const Ref<BotNetwork>& botNet) {
    if (!botNet) return;
    // A shot that misses or strikes something else still counts as fired. The player's branch
    // leaves publishing to the function it calls, so Fire isn't published twice for one shot.
    if (bulletHit && bulletHit.object()->tag() == "Player")
        ProcessBulletsHitNonRaycast(botNet, 1);
    else
        botNet->Fire->Publish();
}

// ---- checks of a template

Text stringColor(const Text& conten, Color color) {
    // Clamping first keeps a channel within two hex digits, so six digits and the closing zero
    // just fill the buffer. A channel of 0.5 becomes 128, written 80.
    auto channel = [](float value) { return int(std::lround(clamp01(value) * 255)); };
    char code[7];
    std::snprintf(code, sizeof code, "%02X%02X%02X", channel(color.r) & 255, channel(color.g) & 255,
                  channel(color.b) & 255);
    return "<color=#" + std::string(code) + ">" + conten.str() + "</color>";
}

// ---- pooled effects, rockets and blasts

Ref<SceneObject> SpwamRocket(const Ref<SceneObject>& rocketSource, const Ref<SceneObject>& target, int damage,
                             int radious, Vec3 startPos, Quat startRota, bool isPlayerShoot, int shooterID,
                             bool isFollowRocket, int rocketType, float moveSpeedInput,
                             float timeAutoExplosion, float mutipleDamage) {
    // Placed first: a distance fuse is measured from where the rocket stands.
    auto rocket = ShowEffect(rocketSource, startPos, startRota);
    // ShowEffect may give nothing; the caller then gets null and must check for it.
    if (rocket)
        rocket->get<RocketMove>()->SetupRocket(target, damage, radious, isPlayerShoot, shooterID,
                                               isFollowRocket, rocketType, moveSpeedInput, false,
                                               timeAutoExplosion, mutipleDamage);
    return rocket;
}

Ref<SceneObject> SpwamRocket(const Ref<SceneObject>& rocketSource, const Ref<SceneObject>& target,
                             const Ref<BotNetwork>& botNet, Vec3 startPos, Quat startRota,
                             float rotaSpeedInput, bool isPlayerShoot, bool isFollowRocket, int rocketType,
                             float moveSpeedInput, float timeAutoExplosion, float mutipleDamage) {
    // Names just the first thing that is missing, in this order: with both the target and the unit
    // null, the log speaks of the target. The unit may be the missing one, so its name is read
    // only after a check.
    if (const char* missing = !rocketSource ? "rocketSource"
                              : !target     ? "target"
                              : !botNet     ? "BotNetwork"
                                            : nullptr) {
        // The text says: WHAT is null on this object: look again.
        Log::error(std::string(missing) + " Null ở Obj: " +
                   stringColor(botNet ? botNet->object()->name() : Text("")).str() + " Kiểm tra lại đi kìa.");
        return nullptr;
    }
    auto rocket = ShowEffect(rocketSource, startPos, startRota);
    if (rocket)
        rocket->get<RocketMove>()->SetupRocket(target, botNet, rotaSpeedInput, isPlayerShoot, isFollowRocket,
                                               rocketType, moveSpeedInput, false, timeAutoExplosion,
                                               mutipleDamage);
    return rocket;
}

Ref<SceneObject> SpwamRocket(const Ref<SceneObject>& rocketSource, const Ref<SceneObject>& target,
                             const Ref<BotNetwork>& botNet, Vec3 startPos, Quat startRota, bool isPlayerShoot,
                             bool isFollowRocket, int rocketType, float moveSpeedInput,
                             float timeAutoExplosion, float mutipleDamage) {
    // Goes through the overload above to share its null checks and log, with -1 in place of a
    // turning speed.
    return SpwamRocket(rocketSource, target, botNet, startPos, startRota, -1.f, isPlayerShoot, isFollowRocket,
                       rocketType, moveSpeedInput, timeAutoExplosion, mutipleDamage);
}

void SpawmExplosion(const Ref<SceneObject>& explosionObject, const Ref<BotNetwork>& botNet, Vec3 spawmPot,
                    int RadiusDamageAreasIndex, bool isOutRadiusDamage, bool shooterIsPlayer, int shootrtId,
                    int DeadByExplosion, float mutipleDamage) {
    // No damage is given here: ExplodeAs gets the unit and the index of a damage area instead.
    // Fields left out keep the defaults of Detonation.
    Detonation{.effect = explosionObject,
               .place = spawmPot,
               .byPlayer = shooterIsPlayer,
               .shooter = shootrtId,
               .deathStyle = DeadByExplosion,
               .multiplier = mutipleDamage,
               .unitsOwn = isOutRadiusDamage}
        .ExplodeAs(botNet, RadiusDamageAreasIndex);
}

void SpawmExplosion(const Ref<SceneObject>& explosionObject, int damage, float radious, Vec3 spawmPot,
                    bool shooterIsPlayer, int shootrtId, bool isShakeCamera, float shakeViolence,
                    float maxDistanShake, float mutipleDamage) {
    Detonation blast{.effect = explosionObject,
                     .place = spawmPot,
                     .byPlayer = shooterIsPlayer,
                     .shooter = shootrtId,
                     .multiplier = mutipleDamage};
    // Without isShakeCamera the violence and distance passed in are ignored, and the shake keeps
    // its default.
    if (isShakeCamera) blast.shake = {shakeViolence, maxDistanShake};
    blast.Explode(damage, radious);
}

void SpawmExplosion(const Ref<SceneObject>& explosionObject, const Ref<AmmoAttribute>& ammoAttribute,
                    Vec3 spawmPot, bool shooterIsPlayer, int shootrtId, float mutipleDamage) {
    // The ammunition is handed on whole and unchecked, so damage, radius and shake aren't chosen
    // here.
    Detonation{.effect = explosionObject,
               .place = spawmPot,
               .byPlayer = shooterIsPlayer,
               .shooter = shootrtId,
               .multiplier = mutipleDamage}
        .Explode(ammoAttribute);
}

void SpawnHarmlessExplosion(const Ref<SceneObject>& explosionObject, Vec3 place, bool shooterIsPlayer) {
    // Zero damage over a zero radius leaves a blast for show. No shooter is named, so that field
    // keeps its default.
    Detonation{.effect = explosionObject, .place = place, .byPlayer = shooterIsPlayer}.Explode(0, 0);
}

}
