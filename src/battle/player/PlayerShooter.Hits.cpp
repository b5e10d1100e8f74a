/*
 * Works out the damage of a hit, deals it and draws the impact. HandleHit settles the piercing
 * powers, lets HitPlayer deal with the local player, then looks for a bot above the collider and
 * passes a living one to HitBot. There the damage goes through armor and scales before it is
 * dealt. The ShotHit is passed by reference and gathers the results, such as damage, armor and
 * killed, for the steps that follow.
 */
#include "battle/player/PlayerShooter.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerHealth.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UILeaderboard.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Skills.h"
#include "config/model/Weapons.h"
#include "framework/pool/ObjectPool.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"

// What a hit does. Damage is a whole number: each factor is truncated at once, only that of a body rounds up.
namespace game {

namespace {

// The cast drops the fraction: 0.75 of 33 is 24.75 and gives 24.
int scaled(float factor, int damage) { return int(factor * float(damage)); }

int percentOf(int percent, int amount) { return scaled(float(percent) / 100, amount); }

void meetArmor(ShotHit& hit, int armor, int piercing) {
    // Piercing gives back its share of the armor: 40 damage on armor 20 with piercing 50 is 40 -
    // 20 + 10 = 30. At 100 the armor has no effect. The result is at least 1, so 10 damage on
    // armor 50 without piercing still gives 1.
    hit.dam = std::max(1, hit.dam - armor + percentOf(piercing, armor));
    hit.armor = armor > 0;
}

// Answers the weak point that was hit, if any.
Ref<WeakPointAttribute> applyArmor(ShotHit& hit, const EnemyStats& stats, int piercing) {
    static constexpr std::pair<const char*, int EnemyStats::*> plates[] = {
        {"Head", &EnemyStats::armorHead},
        {"Eye", &EnemyStats::armorEye},
        {"Heart", &EnemyStats::armorHeart},
        {"Bird", &EnemyStats::armorBird},
        {"AutoPodium", &EnemyStats::armorAutopodium}};
    SceneObject* part = hit.m_TargetCollider->object();
    const Text& tag = part->tag();
    for (auto [zone, armor] : plates)
        if (tag == zone) meetArmor(hit, stats.*armor, piercing);
    if (tag == "Body" || tag == "chicken") {
        meetArmor(hit, stats.armorBody, piercing);
        // Scales what the armor left, and rounds up: 25 at 0.5 is 12.5 and gives 13. A scale of 0
        // or less leaves the damage as it is.
        if (stats.BodyScaleDamage > 0) hit.dam = int(std::ceil(float(hit.dam) * stats.BodyScaleDamage));
    }
    if (tag != "WeakPoint" && tag != "Enemy") return nullptr;
    // An enemy without a list of weak points takes the hit on its body armor, and without the
    // body's scale.
    if (!stats.Weaknesses) {
        meetArmor(hit, stats.armorBody, piercing);
        return nullptr;
    }
    // The part's name selects the weak point, and the first match wins. If none matches, the
    // damage stays unchanged and no armor is applied.
    for (auto& point : stats.Weaknesses)
        if (point && point->Name && point->Name != "" && point->Name == part->name()) {
            // Scales before armor, unlike the body. With 30 damage, scale 2 and armor 15 without
            // piercing, this gives 60 - 15 = 45; the other order would give 30.
            hit.dam = scaled(point->DamageScale, hit.dam);
            meetArmor(hit, point->Armor, piercing);
            return point;
        }
    return nullptr;
}

Ref<SceneObject> showAt(const Ref<SceneObject>& effect, Vec3 place) {
    auto pool = ObjectPool::Instance();
    auto shown = pool && effect ? pool->PopFromPool(effect) : nullptr;
    if (shown) shown->setPosition(place);
    return shown;
}

}

// Answers true only when a living bot took the hit. A hit on the player alone, on a friend or on a
// dead bot answers false, though the fields of the hit may have changed.
bool PlayerShooter::HandleHit(ShotHit& hit) {
    hit.isKillMySelf = false;
    if (!hit.m_TargetCollider) return false;
    int wall = hit.weapon ? hit.weapon->PiercingWallPower : 100;
    // A power set on the hit itself comes first, then the weapon's; without either, 100 ignores
    // armor altogether. A sniper shot then takes the larger of this and what the sockets answer.
    int armor = hit.PiercingArmorPower != 0 ? hit.PiercingArmorPower
                : hit.weapon                ? hit.weapon->PiercingArmorPower
                                            : 100;
    if (hit.isSniper) {
        wall = std::max(wall, SocketI_GetWallPiercing->Call());
        armor = std::max(armor, SocketI_GetArmorPiercing->Call());
    }
    if (wall != 0 && hit.isPiercingDamage) hit.dam = percentOf(wall, hit.dam);
    if (hit.killLocal) HitPlayer(hit);

    auto bot = hit.m_TargetCollider->object()->getAbove<BotNetwork>();
    auto stats = bot ? bot->Stats() : nullptr;
    if (!stats) return false;
    // A bot cannot wound itself with its own shot. Shots of the player and sniper shots are not
    // tested by id here.
    const bool ownShot = !hit.shooterIsPlayer && !hit.isSniper && hit.shooterID == bot->Id();
    if (ownShot || (stats->IsFriend && !hit.killLocal)) return false;
    if (bot->Health >= 1 && !bot->Dead) {
        HitBot(hit, bot, armor);
        return true;
    }
    if (hit.weapon) DrawImpactBlood(hit.bulletEnd, *stats, false);
    return false;
}

void PlayerShooter::HitPlayer(ShotHit& hit) {
    auto victim = hit.m_TargetCollider->object()->root()->getBelow<LocalPlayer>();
    if (!victim || victim->PlayerHealth->SocketO_HealthValue->Get() < 0) return;
    // In the tutorial a hit that would use up the remaining health is withheld: at 30 health, 29
    // damage is dealt and 30 is not.
    if (!player().IsTutorialMode() || InfoExtensions::GetHealth() > hit.dam)
        InfoExtensions::TakeDamage(hit.shooterIsPlayer ? InfoExtensions::GetLocalPlayerID() : hit.shooterID,
                                   hit.dam, hit.slot);
    const int left = victim->PlayerHealth->SocketO_HealthValue->Get();
    // Adding the damage back shows whether this hit did it. With -10 left after 30, health was 20
    // before, so it counts; with -50 left it was -20, and the player was already down.
    if (left < 1 && left + hit.dam >= 0) hit.killed = true;
    hit.isKillMySelf = hit.shooterIsPlayer;
    hit.victimLevel = InfoExtensions::GetLevel();
    hit.armor = true;
}

void PlayerShooter::HitBot(ShotHit& hit, const Ref<BotNetwork>& bot, int armorPiercing) {
    const auto stats = bot->Stats();
    const int healthBefore = bot->Health, botId = bot->Id(), playerId = InfoExtensions::GetLocalPlayerID();
    auto weakPoint = applyArmor(hit, *stats, armorPiercing);
    if (hit.shooterIsPlayer && stats->BazookaScaleDamage != 0 && hit.weapon &&
        ConfigDataHelper::IsDunecrestSecondaryWeapon(hit.weapon->Id))
        hit.dam = scaled(stats->BazookaScaleDamage, hit.dam);
    // Comes after the minimum of 1 from the armor, so a small factor can still bring the damage to
    // 0: 0.5 of 1 is truncated.
    hit.dam = scaled(bot->totalDamageScale, hit.dam);
    // A forecast, made before the damage is dealt, because the bullet camera or the skills must be
    // chosen first. A weak point leaves the answer to IsBossDead; otherwise the whole health
    // counts.
    hit.killed = weakPoint ? bot->IsBossDead(weakPoint, hit.dam) : hit.dam >= bot->Health;

    // Read before the damage, so that it is the victim's rank while still alive; AfterOwnHit takes
    // rank 0 for the top place.
    const int rank = hit.shooterIsPlayer ? UILeaderboard::GetPlayerRank(botId, false) : -1;
    const bool followed = hit.shooterIsPlayer && OfferBulletCamOrApplySkills(hit, *bot);
    if (weakPoint)
        bot->BotTakeDamage(weakPoint, playerId, hit.dam, hit.bulletEnd, true);
    else
        bot->BotTakeDamage(hit.shooterIsPlayer, hit.shooterIsPlayer ? playerId : hit.shooterID, hit.dam,
                           true);

    bool isRevenger = false;
    // Checks the forecast against the health really left: a bot at 20 that takes 35 has -15, and
    // adding 35 gives 20 again, so this hit killed it. It can only set killed, never clear it.
    if (bot->Health < 1 && bot->Health + hit.dam >= 0) {
        hit.killed = true;
        isRevenger = botId == PlayerManager::KillerId;
        // Cleared so that revenge on the same killer counts once.
        if (isRevenger) PlayerManager::KillerId = -1;
    }
    hit.victimLevel = stats->Level;
    if (!followed && hit.weapon) DrawImpactBlood(hit.bulletEnd, *stats, false);
    if (!hit.shooterIsPlayer) return;
    AfterOwnHit(hit, *bot, rank, isRevenger);
    // Damage beyond the victim's health is not credited: 35 on a bot that had 20 adds 20.
    if (Config::PlayerStats) Config::PlayerStats->AddDamage(std::min(hit.dam, healthBefore), int(damage));
}

// True when the bullet camera follows this shot.
bool PlayerShooter::OfferBulletCamOrApplySkills(const ShotHit& hit, BotNetwork& bot) {
    auto slow = SocketI_GetSkillSlow->Call();
    auto poison = SocketI_GetSkillPoison->Call();
    if (hit.killed) {
        auto stats = bot.Stats();
        return stats->IsABoss()
                   ? ShowBulletCam(hit.bulletEnd, stats->Id, hit.isSilense, hit.isMoreDamage, hit.weapon)
                   : ShowBulletCam(hit.slot, hit.bulletEnd, true, hit.isSilense, hit.isMoreDamage,
                                   hit.weapon);
    }
    // Reached only by a shot that is not expected to kill. A later death by poison comes back
    // through BotDeadCallBack, which awards the medal.
    if (slow) bot.BotTakeSlow(slow);
    if (poison) bot.BotTakePoison(poison, {this, &Self::BotDeadCallBack});
    return false;
}

// ---- impacts

void PlayerShooter::DrawDecal(const physics::Hit& hit, Vec3 bulletEnd) {
    static constexpr std::pair<const char*, Template PlayerShooter::*> surfaces[] = {
        {"Untagged", &Self::impactDunecrest}, {"WeakPoint", &Self::impactDunecrest},
        {"Enemy", &Self::impactDunecrest},    {"concrete", &Self::impactconcrete},
        {"nodecal", &Self::impactnodecal},    {"metal", &Self::impactmetal},
        {"wood", &Self::impactwood},          {"water", &Self::impactwater},
        {"glass", &Self::impactglass},        {"flesh", &Self::impactblood},
        {"chicken", &Self::impactChicken}};
    constexpr float SeenWithoutScope = 300;
    // Without the scope, impacts farther than 300 are not drawn. A tag outside the table draws
    // nothing at any distance.
    if (!hit || (!aimClick && hit.distance > SeenWithoutScope)) return;
    const Text& own = hit.object()->tag();
    const Text tag = own && own != "" ? own : Text("Untagged");
    for (auto [surface, effect] : surfaces)
        if (tag == surface)
            if (auto shown = showAt(this->*effect, bulletEnd)) shown->lookAt(object()->position());
}

void PlayerShooter::DrawImpactBlood(Vec3 hit, const EnemyStats& struck, bool IsWeekPoint) {
    if (auto shown = showAt(struck.Bleeds() && !IsWeekPoint ? impactblood : impactDunecrest, hit))
        shown->setRotation(NoRotation);
}

}
