/*
 * Carries out gunfire, single rays and rocket salvos for a unit. Burst and Salvo are routines that
 * wait between shots and ask again after the waits whether the unit can still fire. RayShot works
 * at once and in two steps: Cast looks and stores what it met, then Strike deals damage from that
 * stored hit, so a Strike belongs to the Cast before it.
 */
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "engine/math/RandomPoint.h"

namespace game {

using namespace TUtilities;

static bool CanFire(const Ref<BotNetwork>& unit) { return unit && !unit->Dead && unit->CanFire(); }

// ---- Burst

void Burst::Hit(const Ref<BotNetwork>& unit) const {
    // Without a player there is just no impact to show; the damage below is still processed.
    if (auto player = Player()) {
        Vec3 from = unit->object()->position();
        ShowEffect(impact, GetPosBetween2Point(player->position(), from, 3, impactHeight, 0),
                   lookRotation(from - player->position()));
    }
    ProcessBulletsHitNonRaycast(unit, multiplier);
}

// Static, with its arguments by value, because they then live in the coroutine's own frame. A
// member routine would hold on to a Burst that is often a temporary, gone by the first wait.
Routine Burst::Run(Burst burst, Ref<BotNetwork> unit) {
    if (!CanFire(unit)) co_return;
    if (burst.muzzle) burst.muzzle->setActive(true);
    if (burst.lead > 0) co_await seconds(burst.lead);
    for (int i = 0; i < burst.hits && CanFire(unit); ++i) {
        if (burst.gap > 0) co_await seconds(burst.gap);
        // Asked again because the unit may have died during the gap. A hit that mayHit refuses
        // still uses up its turn. With lead 0.3, gap 0.2 and 3 hits, they fall at 0.5, 0.7 and 0.9
        // seconds.
        if (CanFire(unit) && (!burst.mayHit || burst.mayHit())) burst.Hit(unit);
    }
    if (burst.tail > 0 && CanFire(unit)) co_await seconds(burst.tail);
    if (burst.muzzle) burst.muzzle->setActive(false);
}

// ---- RayShot

Vec3 RayShot::AimPoint(const BotNetwork& unit, Vec3 target) {
    if (unit.Stats()->IsFriend) target.y += random().range(0.f, 1.5f);
    return target + randomInBall() * unit.AttackInaccuracy();
}

bool RayShot::Cast(Vec3 from, Vec3 direction) {
    constexpr float Range = 1000;
    hit = physics::ray({from, direction}, Range, layers);
    end = hit ? hit.point : from + normalized(direction) * Range;
    // Wiped at each cast, so that a miss does not leave the victim of the shot before.
    victim = Victim::None;
    struckUnit = nullptr;
    return bool(hit);
}

void RayShot::Fire(const Ref<BotNetwork>& unit, Vec3 from, Vec3 target) {
    if (Cast(from, AimPoint(*unit, target) - from)) Strike(unit);
}

void RayShot::Strike(const Ref<BotNetwork>& unit) {
    if (!hit) return;
    if (hit.object()->tag() != "Player") return StrikeUnit(unit);
    auto stats = unit->Stats();
    victim = Victim::Player;
    ProcessBulletsHitNonRaycast(int(random().range(stats->damageMinPercent, stats->damageMaxPercent)),
                                unit->Id());
}

void RayShot::StrikeUnit(const Ref<BotNetwork>& unit) {
    auto mine = unit->Stats();
    auto struck = hit && !mine->findPlayerOnly ? hit.object()->getAbove<BotNetwork>() : nullptr;
    auto theirs = struck ? struck->Stats() : nullptr;
    // Passes over scenery, the shooter itself, the dead, friends and, if asked, bosses. A unit at
    // zero health that is not yet marked Dead can still be struck.
    if (!theirs || struck == unit || (struck->Health <= 0 && struck->Dead) ||
        mine->IsMyFriend(*theirs, true) || (sparesBosses && theirs->IsABoss()))
        return;
    victim = Victim::Unit;
    struckUnit = struck;
    if (hit.object()->tag() != "WeakPoint" || !theirs->Weaknesses || theirs->Weaknesses.isEmpty())
        return struck->BotTakeDamage(false, unit->Id(), mine->damageOnBot, true);
    for (auto& point : theirs->Weaknesses)
        if (point->Name == hit.object()->name()) {
            // Armor comes off after scaling and cannot turn damage into healing: 40 damage at
            // scale 2.5 against armor 30 leaves 70, and against armor 120 leaves 0.
            int damage = std::max(0, int(point->DamageScale * float(mine->damageOnBot)) - point->Armor);
            return struck->BotTakeDamage(point, unit->Id(), damage, hit.point, true);
        }
}

// ---- Salvo

Ref<SceneObject> Salvo::Launch(const Ref<BotNetwork>& unit, int index) const {
    auto goal = target ? target : Player();
    if (!goal) return nullptr;
    // The points go round, so with four of them index 4 uses the first again. There must be at
    // least one, or the remainder would divide by zero.
    auto point = points[index % points.size()];
    Vec3 from = point->position() + offset;
    Quat turn = point->rotation() * euler(tilt, 0, 0);
    const int shooter = unit ? unit->Id() : InfoExtensions::GetLocalPlayerID();
    auto flying = blast ? SpwamRocket(rocket, goal, blast->damage, blast->radius, from, turn, byPlayer,
                                      shooter, homing, int(kind), speed, lifetime, multiplier)
                        : SpwamRocket(rocket, goal, unit, from, turn, turnSpeed, byPlayer, homing, int(kind),
                                      speed, lifetime, multiplier);
    // A rocket that did not come leaves its point visible, and `launched` is not told.
    if (!flying) return nullptr;
    if (facesTarget) flying->lookAt(goal->position());
    if (hidesPoint) point->setActive(false);
    launched(index, flying);
    return flying;
}

Routine Salvo::Run(Salvo salvo, Ref<BotNetwork> unit) {
    if (salvo.lead > 0) co_await seconds(salvo.lead);
    int count = salvo.count > 0 ? salvo.count : salvo.points.size();
    // With neither a count nor points the loop does not run, so Launch is not reached with an
    // empty list.
    for (int i = 0; i < count && CanFire(unit); ++i) {
        salvo.Launch(unit, i);
        if (salvo.gap > 0) co_await seconds(salvo.gap);
    }
}

}
