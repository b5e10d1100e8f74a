/*
 * Sets off a pooled explosion with damage from one of three sources: plain numbers, an ammunition
 * record, or a unit. Each way goes through Arm, which places the effect and gives it ammunition
 * and shooter, and then starts it. The order matters, as Arm's data has to be in place before the
 * start.
 */
#include "battle/enemies/shared/Detonation.h"
#include "battle/effects/PooledObjects.h"
#include "battle/session/BotNetwork.h"
#include "battle/weapon/explosionForce.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"

namespace game {

// Placed, with its ammunition and shooter, but not started.
static Ref<ExplosionSetting> Arm(const Detonation& blast, Quat rotation,
                                 const Ref<AmmoAttribute>& ammunition) {
    // No effect object means no blast, so callers must check for null.
    auto object = ShowEffect(blast.effect, blast.place, rotation);
    if (!object) return nullptr;
    auto armed = object->get<ExplosionSetting>();
    armed->AddData(ammunition, 1);
    armed->SetShooter(blast.byPlayer, blast.shooter, blast.deathStyle, EffectType::None);
    return armed;
}

void Detonation::Explode(int damage, float radius) const {
    // The explosion takes its data as ammunition, so a record with a single damage area is made up
    // for this one blast.
    auto area = make<RadiusDamageArea>();
    area->PVEDamage = float(damage) * multiplier;
    area->Radius = radius;
    auto ammunition = make<AmmoAttribute>();
    ammunition->RadiusDamageAreas = {area};
    ammunition->ShakeCamera = shake.has_value();
    ammunition->CameraShakeViolence = shake.value_or(Shake()).violence;
    ammunition->MaxDistanceShake = shake.value_or(Shake()).reach;
    if (auto armed = Arm(*this, NoRotation, ammunition)) armed->StartExplosion(damage, radius);
}

void Detonation::Explode(const Ref<AmmoAttribute>& ammunition) const {
    // Null ammunition, a null list and an empty list all end here, with the effect shown but no
    // explosion started.
    if (!ammunition || !ammunition->RadiusDamageAreas || ammunition->RadiusDamageAreas.isEmpty()) {
        ShowEffect(effect, place);
        return;
    }
    auto& area = *ammunition->RadiusDamageAreas.first();
    // The first area alone sets the size; its 300 damage at multiplier 1.5 starts as 450.
    if (auto armed = Arm(*this, NoRotation, ammunition))
        armed->StartExplosion(int(area.PVEDamage * multiplier), area.Radius);
}

void Detonation::ExplodeAs(const Ref<BotNetwork>& unit, int area) const {
    if (!unit || !unit->Stats()) return;
    auto armed = Arm(*this, unit->object()->rotation(), unit->Stats()->AmmoAttribute);
    if (!armed) return;
    // The unit is handed over before the start, which is given just an area index and no damage of
    // its own.
    armed->SetBotNet(unit);
    armed->StartExplosion(area, unitsOwn, multiplier);
}

}
