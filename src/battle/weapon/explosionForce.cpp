/*
 * Works out whom a blast reaches and how hard, and hands the hits to the local player's
 * PlayerShooter. The setters fill in shooter, ammunition and damage, then Init plays the sound,
 * runs Explosion and shakes the view. Explosion gathers colliders, reduces them to units or whole
 * objects and sends them through TryDamage, which asks the virtual GetDamage. The objects are
 * pooled, so what a setter does not replace stays from the previous use. ExplosionSetting takes
 * its size from an enemy's record and starts the same Explosion a frame later.
 */
#include "battle/weapon/explosionForce.h"
#include "battle/effects/RocketEffect.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerHealth.h"
#include "battle/player/PlayerShooter.h"
#include "battle/player/Vibration.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/KilledBy.h"
#include "battle/session/PlayerManager.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Skills.h"
#include "config/model/Supporters.h"
#include "config/model/Weapons.h"
#include "engine/Log.h"
#include "services/SoundManager.h"
#include "state/ExtendedPlayerData.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(explosionForce);
REGISTER_COMPONENT(ExplosionSetting);

void ShakePlayer(const Ref<AmmoAttribute>& data, Vec3 place) {
    auto player = PlayerManager::GetLocalPlayer();
    if (!data || !player || !data->ShakeCamera || data->CameraShakeViolence <= 0) return;
    auto view = player->object()->getBelow<Vibration>();
    if (!view || distance(place, player->object()->position()) >= data->MaxDistanceShake) return;
    // The greater the value, the weaker the shake: 4 gives 0.25 to either side. The check above
    // keeps 0 out of the division.
    float amount = 1 / data->CameraShakeViolence;
    view->StartShakingRandom(-amount, amount, -amount, amount);
}

SceneObject& WholeOf(const Collider& collider) {
    SceneObject* whole = nullptr;
    // Climbs to the top instead of stopping at the first unit, so a rider's collider leads to his
    // carrier.
    for (auto* part = collider.object(); part; part = part->parent())
        if (part->get<BotNetwork>()) whole = part;
    return whole ? *whole : *collider.object()->root();
}

// ---- set-up

void explosionForce::onActivated() {
    // A pooled object may still show the look of its last effect.
    if (ExplosionList)
        for (auto& look : ExplosionList)
            if (look) look->setActive(false);
    if (!StaticDamage) return;
    SetShooter(false, -1, 0, EffectType::None);
    auto napalm = player().GetNapalmStrike(NapalmSupporter);
    if (!napalm) return;
    SetShooter(true, 1, 0, EffectType::None);
    // Written directly, so the support gun bonus of SetWeaponDamage does not apply here.
    damage = napalm->Damage;
    SetData(napalm->AmmoAttribute, 1, nullptr, nullptr);
    Init();
}

// Call this once the object is active, since onActivated hides the look that is shown here, and
// before SetWeaponDamage, which asks who fired.
void explosionForce::SetShooter(bool shooterIsPlayer, int shooterID, int deathStyle, EffectType effectType) {
    shooterIsPlayer_ = shooterIsPlayer;
    shooterID_ = shooterID;
    DeadByExplosion = deathStyle;
    effectType_ = effectType;
    if (ExplosionList && int(effectType) < ExplosionList.size())
        ExplosionList[int(effectType)]->setActive(true);
}

void explosionForce::TakeAmmunition(const Ref<AmmoAttribute>& data, float scale) {
    // Wipes the style given to SetShooter, so a style that is to count must be set after the
    // ammunition.
    DeadByExplosion = 0;
    ammoAttribute = data;
    // The last ring is taken for the widest and sets how far Explosion searches. Without rings the
    // radius stays as it was.
    if (data && data->RadiusDamageAreas && !data->RadiusDamageAreas.isEmpty())
        radius = data->RadiusDamageAreas.last()->Radius * scale;
    // This is the weapon in the player's hands now, whoever fired; it picks the sound and goes
    // along with the score.
    if (auto player = PlayerManager::GetLocalPlayer(); player && player->PlayerInventory)
        if (auto inHand = player->PlayerInventory->SocketO_WeaponData->Get()) weaponId_ = inHand->WeaponId;
}

void explosionForce::SetData(const Ref<AmmoAttribute>& data, float scale, const Ref<Collider>& collider,
                             const Ref<SkillPoison>& flame) {
    // A null flame matters too: it clears the one from an earlier use.
    flame_ = flame;
    TakeAmmunition(data, scale);
}

void explosionForce::SetWeaponDamage(float value) {
    // The player's bonus is his own: it does not make the enemy's grenades stronger.
    damage = int(shooterIsPlayer_ ? value * player().GetSupportGunDamageScale() : value);
}

void explosionForce::SetWeapon(const Ref<Weapon>& weapon) { weapon_ = weapon; }

// ---- the blast

void explosionForce::Init() {
    object()->setEulerAngles(myrotation);
    RemotePlaySound(weaponId_);
    Explosion();
    TryShake(ammoAttribute);
}

Ref<SoundClip> explosionForce::GetSoundIndexByWeaponId(int weaponId) const {
    auto isAmong = [&](std::initializer_list<int> ids) { return std::ranges::count(ids, weaponId) > 0; };
    // Ids in none of the lists get clip 0. A list of clips too short for the index gives null, and
    // RemotePlaySound then stays silent.
    int index = isAmong({3, 21, 23, 29, 31, 32}) ? 2
                : isAmong({8, 24, 27})           ? 1
                : isAmong({22, 25, 28})          ? 6
                                                 : 0;
    return explodeSounds && index < explodeSounds.size() ? explodeSounds[index] : nullptr;
}

void explosionForce::RemotePlaySound(int weaponId) {
    if (!myaudio) myaudio = object()->get<SoundSource>();
    auto clip = GetSoundIndexByWeaponId(weaponId);
    if (!myaudio || !myaudio->isRunning() || !clip) return;
    // A mixer group set on the source beforehand is kept.
    if (auto sounds = SoundManager::Instance(); sounds && !myaudio->group)
        myaudio->group = sounds->soundMixerMaster;
    myaudio->playOnce(clip);
}

void explosionForce::Explosion() {
    // No more than 100 colliders are looked at in one blast.
    Ref<Collider> found[100];
    int count = physics::overlapSphere(object()->position(), radius, found, maskBody);
    alreadyHit_.clear();
    for (auto& collider : std::span(found, count)) {
        if (!collider || collider->object()->isStatic()) continue;
        SceneObject& whole = WholeOf(*collider);
        if (!whole.get<BotNetwork>()) {
            // A body may have several colliders; the set lets the first one through and drops the
            // rest.
            if (alreadyHit_.insert(&whole).second) TryDamage(collider, false, nullptr);
            continue;
        }
        // Units are marked one by one, so carrier and riders are each hurt once, and riders are
        // reached even if their own colliders were not found.
        for (auto& unit : whole.getAllBelow<BotNetwork>())
            if (unit && !unit->Dead && alreadyHit_.insert(unit->object()).second) HurtUnit(unit);
    }
}

void explosionForce::HurtUnit(const Ref<BotNetwork>& unit) {
    constexpr int ThrownForward = 5;  // off his carrier
    // The style must be on the unit before the damage, because the hit may kill it at once.
    unit->GetDeadByExplosionType(object()->position(),
                                 unit->object()->parent() ? ThrownForward : DeadByExplosion);
    TryDamage(unit->object()->getBelow<Collider>(), false, unit);
    unit->SocketO_OnGetEffect->Publish(effectType_, nullptr);
    // A survivor must not keep the style, or a later death from another cause would look like this
    // blast.
    if (!unit->Dead) unit->DeadByExplosion = 0;
}

void explosionForce::TryDamage(const Ref<Collider>& m_TargetCollider, bool isPiercingDamage,
                               const Ref<BotNetwork>& botNet) {
    auto player = PlayerManager::GetLocalPlayer();
    // Hits of enemies go through the local player's shooter as well, so without him nobody is
    // hurt.
    if (!m_TargetCollider || !player || !player->PlayerShooter) return;
    Vec3 place = m_TargetCollider->object()->position();
    int dam = GetDamage(place, damage);
    // For this one model a freezing blast keeps its plain damage; the effect does not change it.
    bool shrugsOffFrost = effectType_ == EffectType::Frozen && botNet && botNet->Stats() &&
                          botNet->Stats()->Model == "Tank_Panzer-IB";
    if (rocketEffectData && !shrugsOffFrost) dam = rocketEffectData->SetDamageByEffect(effectType_, dam);
    // Nothing left after distance and effect means no hit, no flame and no score.
    if (dam == 0) return;

    ShotHit hit{.dam = dam,
                .m_TargetCollider = m_TargetCollider,
                .weapon = weapon_,
                .bulletEnd = place,
                .isPiercingDamage = isPiercingDamage,
                .killLocal = !StaticDamage && KillLocal && !shooterIsPlayer_,
                .shooterIsPlayer = shooterIsPlayer_,
                .shooterID = shooterID_};
    player->PlayerShooter->HandleHit(hit);
    if (flame_ && m_TargetCollider->object()->tag() == "Player")
        player->PlayerHealth->OnTakeDamageFlame(KilledBy::Flame, flame_->Health, flame_->Time);
    // Must follow HandleHit: killed is not set here, so it holds what that call left in the hit.
    player->PlayerShooter->HandleScore(shooterIsPlayer_, true, hit.killed, dam, weaponId_);
}

int explosionForce::GetDamage(Vec3 victimPosition, int currentDamage) {
    auto rings = ammoAttribute ? ammoAttribute->RadiusDamageAreas : nullptr;
    float away = distance(object()->position(), victimPosition);
    // The first ring that reaches the victim decides, so rings must run from the smallest to the
    // widest. With radii 2 and 4, a PVEDamage of 60 and a currentDamage of 100, a victim at 1
    // takes the full 160, while one at 3 takes 160 * (1 - 3/4) = 40. Only the innermost ring is
    // without falloff.
    for (int i = 0; rings && i < rings.size(); ++i) {
        if (rings[i]->Radius < away) continue;
        float full = rings[i]->PVEDamage + float(currentDamage);
        return int(i == 0 ? full : full * (1 - away / rings[i]->Radius));
    }
    return currentDamage;
}

void explosionForce::TryShake(const Ref<AmmoAttribute>& data) { ShakePlayer(data, object()->position()); }

// ---- ExplosionSetting

void ExplosionSetting::SetBotNet(const Ref<BotNetwork>& unit) { bot = unit; }

static Text MissingRing(const EnemyStats& stats, int index, bool ofUnit) {
    auto green = [](const std::string& text) { return "<color=#54fc1c>" + text + "</color>"; };
    std::string what = green("RadiusDamageAreas");
    if (!ofUnit && !stats.AmmoAttribute)
        what = green("AmmoAttribute");
    else if (ofUnit && !stats.RadiusDamageAreas)
        what += " Trong enemyStats";
    else
        what += " " + green("index[{0}]") + (ofUnit ? " Trong enemyStats" : " Trong AmmoAttribute");
    // The text says: WHAT of the unit with this id is not configured.
    return Format("Chưa config " + what + " Của Bot có ID là <color=#fc1c41>{1}</color>", index, stats.Id);
}

void ExplosionSetting::StartExplosion(int RadiusDamageAreasIndex, bool isRadiusDamageOut,
                                      float mutipleDamage) {
    // The text says that it is null, and to find out why.
    if (!bot) return Log::error("<color=#54fc1c>BotNetwork</color> null rùi tìm xem tại sao kìa");
    auto& stats = *bot->Stats();
    // Either the unit's own rings or those of its ammunition; null falls through to the defaults
    // below.
    auto rings = isRadiusDamageOut     ? stats.RadiusDamageAreas
                 : stats.AmmoAttribute ? stats.AmmoAttribute->RadiusDamageAreas
                                       : nullptr;
    if (rings && RadiusDamageAreasIndex >= 0 && RadiusDamageAreasIndex < rings.size()) {
        // Fractions are cut off: a PVEDamage of 45 times 1.5 gives 67, and a radius of 3.7 becomes
        // 3. A ring narrower than 1 becomes 0 and hurts nobody.
        damage = int(rings[RadiusDamageAreasIndex]->PVEDamage * mutipleDamage);
        radius = std::trunc(rings[RadiusDamageAreasIndex]->Radius);
    } else {
        Log::error(MissingRing(stats, RadiusDamageAreasIndex, isRadiusDamageOut).view());
        // A gap in the config is logged, yet the blast still goes off with stand-by values.
        damage = 100;
        radius = isRadiusDamageOut ? 20 : 5;
    }
    startRoutine(DelayExplosion());
}

void ExplosionSetting::StartExplosion(int wantedDamage, float wantedRadius) {
    // At least 1, as TryDamage drops a hit of 0.
    damage = std::max(wantedDamage, 1);
    radius = std::max(wantedRadius, 0.f);
    startRoutine(DelayExplosion());
}

Routine ExplosionSetting::DelayExplosion() {
    // Damage and radius wait in fields until the next frame. A second start before then overrides
    // the first, and AddData with rings replaces the radius, so it belongs before StartExplosion.
    co_await nextFrame();
    if (radius > 0) Explosion();  // else it is only a show, also for the unit in whose midst it goes off
    TryShake(ammoAttribute);
}

}
