/*
 * Sets off blasts that hurt what stands around, and burns a badly damaged unit down until it dies.
 * A blast gets its damage rings from Init and is fired by SetIsDead; it gathers the colliders in
 * reach, hurts units directly and passes other hits to the local player's shooter.
 * EnemyDeathEffect listens to the health of its unit and switches between the intact, burning and
 * wrecked looks. While burning, its routine damages the unit each second, which comes back to it
 * as further changes of health.
 */
#include "battle/enemies/hub/EnemyExplosion.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerShooter.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/PlayerManager.h"
#include "battle/weapon/explosionForce.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Animator.h"

namespace game {

REGISTER_COMPONENT(EnemyExplosion);
REGISTER_COMPONENT(EnemyDeathEffect);

static bool IsPlayer(const Collider& collider) { return collider.object()->tag() == "Player"; }

void EnemyExplosion::Init(List<Ref<RadiusDamageArea>> rings, bool isExplosion, Ref<AmmoAttribute> ammunition,
                          int baseDamage) {
    IsExplosion = isExplosion;
    damage = baseDamage;
    ammoAttribute = ammunition;
    // Without rings the earlier ones and their radii stay in force, though the values above are
    // already replaced.
    if (!rings) return;
    RadiusDamageAreas = rings;
    if (rings.isEmpty()) return;
    // The last ring sets how far the blast searches, so the rings must run from the innermost to
    // the widest.
    playerRadius = rings.last()->DCRadius;
    botRadius = rings.last()->Radius;
}

void EnemyExplosion::SetIsDead(bool v) {
    if (v && IsExplosion && RadiusDamageAreas && isRunning()) startRoutine(SetIsDeadAsync());
}

Routine EnemyExplosion::SetIsDeadAsync() {
    // The blast comes a frame later, after the caller of SetIsDead has finished its own work on
    // the death.
    co_await nextFrame();
    Explode();
    TryShake(ammoAttribute);
    CheckWallsForExplosion();
    auto player = TUtilities::Player();
    // The margin of 1 lets in a player just outside the last ring. With playerRadius 5 and a
    // distance of 5.5 no ring reaches him, so the damage is 0 and is dropped, unless
    // IsRandomDamageMinMax makes it the flat value.
    if (SuicideAttack && player && distance(Centre(), player->position()) <= playerRadius + 1)
        TryDamageWall(Centre(), *player->get<Collider>());
}

Vec3 EnemyExplosion::Centre() const {
    return explosionPoint ? explosionPoint->position() : object()->position();
}

void EnemyExplosion::Explode() { TUtilities::ShowEffect(explosion, Centre()); }

void EnemyExplosion::TryShake(const Ref<AmmoAttribute>& data) { ShakePlayer(data, object()->position()); }

void EnemyExplosion::CheckWallsForExplosion() {
    // At most this many colliders are taken into account in one blast.
    Ref<Collider> found[200];
    int count = physics::overlapSphere(Centre(), botRadius, found, maskBody);
    alreadyHit_.clear();
    for (auto& collider : std::span(found, count)) {
        if (!collider || collider->object()->isStatic()) continue;
        // The exploding object is spared its own blast unless RootAttack is set.
        if (&WholeOf(*collider) == object() && !RootAttack) continue;
        // With AllowMultiDamage every collider counts, so a body made of several is hurt several
        // times; otherwise alreadyHit_ limits it to once per blast.
        if (AllowMultiDamage)
            TryDamageWall(Centre(), *collider);
        else
            HurtOnce(*collider);
    }
}

void EnemyExplosion::HurtOnce(Collider& collider) {
    SceneObject& whole = WholeOf(collider);
    if (!whole.get<BotNetwork>()) {
        // The first collider found stands for the whole object, and the damage follows from that
        // collider's place.
        if (alreadyHit_.insert(&whole).second) TryDamage(collider, false);
        return;
    }
    // Units below the object, such as riders, are hurt one by one, each by its own distance. Each
    // is remembered by its own object, so finding it again through another collider does nothing.
    for (auto& unit : whole.getAllBelow<BotNetwork>()) {
        if (!unit || unit->Dead || !alreadyHit_.insert(unit->object()).second) continue;
        // Done before the damage, since that may kill at once. A unit that survives has
        // DeadByExplosion cleared again, so that it does not carry over to a later death.
        unit->GetDeadByExplosionType(object()->position(), 0);
        unit->BotTakeDamage(true, 1, GetDamage(unit->object()->position(), IsPlayer(collider)), false);
        if (!unit->Dead) unit->DeadByExplosion = 0;
    }
}

int EnemyExplosion::GetDamage(Vec3 victimPosition, bool isPlayer) const {
    float away = distance(Centre(), victimPosition);
    // The first ring that reaches the victim decides. With rings of radius 2 and 6 dealing 100 and
    // 60, a victim at 1.5 takes the full 100, while one at 4.5 takes 60 * (1 - 4.5 / 6) = 15. The
    // inner ring does not fade; the outer ones fall to nothing at their edge.
    for (int i = 0; RadiusDamageAreas && i < RadiusDamageAreas.size(); ++i) {
        auto& ring = *RadiusDamageAreas[i];
        float reach = isPlayer ? ring.DCRadius : ring.Radius;
        if (reach >= away) return int(i == 0 ? ring.PVEDamage : ring.PVEDamage * (1 - away / reach));
    }
    return IsRandomDamageMinMax ? damage : 0;
}

void EnemyExplosion::TryDamageWall(Vec3 explosionPosition, Collider& collider) {
    // A wall between the centre and the collider does not stop the hit here; it marks it as
    // piercing.
    TryDamage(collider, bool(physics::line(explosionPosition, collider.object()->position(), maskWall)));
}

void EnemyExplosion::TryDamage(Collider& collider, bool isPiercingDamage) {
    auto player = PlayerManager::GetLocalPlayer();
    Vec3 place = collider.object()->position();
    ShotHit hit{.dam = GetDamage(place, IsPlayer(collider)),
                .m_TargetCollider = Ref(&collider),
                .bulletEnd = place,
                .isPiercingDamage = isPiercingDamage,
                .killLocal = true,
                .shooterID = 1};
    // These hits go through the local player, so without one they are dropped, as are those with
    // no damage.
    if (player && hit.dam != 0) player->PlayerShooter->HandleHit(hit);
}

// ---- EnemyDeathEffect

void EnemyDeathEffect::onActivated() {
    bot->SocketO_HealthChanged->AddListener({this, &EnemyDeathEffect::OnHealthChanged});
    ReadRecord();
}

// Reads again in case the record was not there at activation, when ReadRecord would have left the
// old values.
void EnemyDeathEffect::onFirstFrame() { ReadRecord(); }

// This is done for each life: the same model comes back with other health.
void EnemyDeathEffect::ReadRecord() {
    auto stats = bot->Stats();
    if (!stats) return;
    timeToExplosion = stats->timeToExplosion;
    lowHealth = int((stats->lowHealthPercent != 0 ? stats->lowHealthPercent : lowHealthPercent) *
                    float(stats->health));
}

void EnemyDeathEffect::onDeactivated() {
    if (!bot) return;
    bot->SocketO_HealthChanged->RemoveListener({this, &EnemyDeathEffect::OnHealthChanged});
    // One above the threshold brings back the intact look and the animators, ready for the next
    // life.
    HandleHealthChanged(lowHealth + 1);
}

void EnemyDeathEffect::HandleHealthChanged(int health) {
    auto &burning = steps[0], &wreck = steps[1], &intact = steps[2];
    if (health > 0 && health <= lowHealth) {
        // Asked before the step is switched on below, so that one countdown runs however many hits
        // follow.
        if (!burning->isSelfActive()) burnDown_ = startRoutine(DelayExplosion());
        burning->setActive(true);
        wreck->setActive(false);
        return;
    }
    bool lives = health > 0;
    // A unit killed by other means must not go on taking ticks.
    if (!lives) stopRoutine(burnDown_);
    burning->setActive(false);
    wreck->setActive(!lives);
    intact->setActive(lives);
    EnableAnimator(lives);
}

void EnemyDeathEffect::EnableAnimator(bool isEnable) {
    if (!myAnimator) return;
    for (auto& animator : myAnimator)
        if (animator) animator->setEnabled(isEnable);
}

Routine EnemyDeathEffect::DelayExplosion() {
    if (timeToExplosion == 0) co_return;
    // 50 health over 2.5 seconds gives a tick of 21. The loop runs for i = 0, 1 and 2, so three
    // ticks make 63.
    int tick = int(float(bot->Health) / timeToExplosion) + 1;
    for (int i = 0; float(i) < timeToExplosion; ++i) {
        co_await seconds(1);
        bot->BotTakeDamage(true, bot->Id(), tick, false);
    }
    // Finishes a unit that has outlasted the ticks, for instance because its health rose
    // meanwhile.
    bot->BotTakeDamage(true, bot->Id(), 10000, false);
}

}
