/*
 * Takes health from a unit and carries out what follows: broken weak points, flinching, slow
 * healing, poison and death. Hits on weak points and plain hits have separate overloads of
 * BotTakeDamage, but both lower the same Health and hand a fatal hit to Fall, which asks the
 * BotManager. DieNetwork then marks the unit dead and quiets its state. Routines that wait in
 * between look at Dead or Health again when they wake, since the unit may have died meanwhile.
 */
#include "battle/session/BotNetwork.h"
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/gauges/UIRemotePlayerInfo.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/session/BotManager.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Skills.h"
#include "engine/Log.h"
#include "engine/navigation/NavAgent.h"

namespace game {

void BotNetwork::ShowHealth() {
    if (UIPlayerInfo) UIPlayerInfo->SocketO_HealthChange->Call(Health);
}

void BotNetwork::ShowDamage(int dmg) {
    auto place = HaveFollow() ? legal : Ref(object());  // a follower's root stands at the turret
    if (auto bots = BotManager::Instance()) bots->SocketO_DamageRender->Publish(place, dmg, false);
}

void BotNetwork::Fall(int shooterID, bool shooterIsPlayer) {
    // Dead takes the manager's answer, so Health below 1 does not by itself mean Dead. That is why
    // the plain hits test both before they ignore a hit.
    if (auto bots = BotManager::Instance())
        Dead = bots->BotDieLocal(Ref(this), shooterID, shooterIsPlayer, timeAutoHiden);
}

// ---- weak points

// False for a unit that has none of the kind.
bool BotNetwork::AreAllBroken(bool WeakPointAttribute::* kind) const {
    // The kind is a pointer to a flag of the weak point, so one loop serves Move, Fire and
    // Explosion. With two Move points at 0 and 40 health the answer is false; once both are at 0
    // or less it is true.
    auto stats = Stats();
    if (!stats || !stats->Weaknesses) return false;
    bool any = false;
    for (auto& point : stats->Weaknesses) {
        if (!point || !((*point).*kind)) continue;
        if (point->CurrentHealth > 0) return false;
        any = true;
    }
    return any;
}

bool BotNetwork::CanMove() const { return !AreAllBroken(&WeakPointAttribute::Move); }
bool BotNetwork::CanFire() const { return !AreAllBroken(&WeakPointAttribute::Fire); }

void BotNetwork::HoldAgent() {
    // Worked out afresh on each call, so the same method holds the agent after a break and frees
    // it after a respawn.
    if (auto agent = object()->get<NavAgent>()) agent->setHeld(!CanMove());
}

// What the unit loses by it: no more than the weak point had left.
int BotNetwork::DamageWeakPoint(const Ref<WeakPointAttribute>& weakPoint, int dmg, Vec3 bulletEnd) {
    // CurrentHealth may go below zero: a point with 30 left that is hit for 50 ends at -20, and
    // the unit loses 30.
    int before = std::exchange(weakPoint->CurrentHealth, weakPoint->CurrentHealth - dmg);
    SocketO_WeakpointChanged->Publish(weakPoint);
    if (health && weakPoint->CurrentHealth < 1)
        health->TurnOffWeakPoint(weakPoint, bulletEnd);
    else if (health)
        health->HitWeakPoint(weakPoint);
    return std::min(before, dmg);
}

void BotNetwork::BotTakeDamage(const Ref<WeakPointAttribute>& weakPoint, int shooterID, int dmg,
                               Vec3 bulletEnd, bool showDamage) {
    // A weak point without Hide does not use up its own health here; the hit goes to the unit in
    // full.
    bool breaks = weakPoint && weakPoint->Hide;
    // A point that is already broken swallows further hits: no damage, no messages.
    if (breaks && weakPoint->CurrentHealth < 1) return;
    int applied = breaks ? DamageWeakPoint(weakPoint, dmg, bulletEnd) : dmg;
    Health -= applied;
    ShowHealth();
    HoldAgent();
    // Both flags stay off until a respawning point of the same kind turns them on again in
    // RespawnWeakpointAsync.
    if (auto navigation = Navigation(); navigation && !CanMove()) navigation->IsMove = false;
    if (state && state->Shooter && !CanFire()) state->Shooter->IsFire = false;

    if (Health < 1 || AreAllBroken(&WeakPointAttribute::Explosion)) {
        if (ShowDebug)
            Log::info("<color=red> Bot " + object()->name().str() + " Die! " + std::to_string(Id()) +
                      " </color>");
        if (!Dead) Fall(shooterID, true);  // whoever fired; what broke may have killed it already
    } else if (weakPoint && weakPoint->CurrentHealth < 1 && weakPoint->Respawn &&
               weakPoint->TimeRespawn != 0) {
        // Reached while the unit survives the hit. Broken points swallow hits, so a point with
        // Hide starts one respawn for each time it breaks.
        startRoutine(RespawnWeakpointAsync(weakPoint));
    }
    SocketO_HealthChanged->Publish(Health);
    // The number shown is the whole hit, even where the weak point had less left to lose.
    if (showDamage) ShowDamage(dmg);
}

bool BotNetwork::IsBossDead(const Ref<WeakPointAttribute>& weakPoint, int dmg) const {
    // Foretells a hit without applying it. At 40 Health, a hit of 50 on a point with 30 left gives
    // 30 and does not kill, while the same hit on the body does.
    return (weakPoint && weakPoint->Hide ? std::min(dmg, weakPoint->CurrentHealth) : dmg) >= Health;
}

Routine BotNetwork::RespawnWeakpointAsync(Ref<WeakPointAttribute> weakPoint) {
    co_await seconds(weakPoint->TimeRespawn);
    if (Dead) co_return;
    // The health must be back before HoldAgent, which reads it through CanMove. One restored Move
    // point is enough to free the agent, as AreAllBroken wants all of them broken.
    weakPoint->CurrentHealth = weakPoint->MaxHealth;
    HoldAgent();
    if (auto navigation = Navigation(); navigation && !navigation->IsMove && weakPoint->Move) {
        navigation->IsMove = true;
        // Outside the patrol state no new goal is set here.
        if (state->IsPatrolState()) navigation->SetMoveDestination();
    }
    if (state->Shooter && weakPoint->Fire) state->Shooter->IsFire = true;
    if (health) health->TurnOnWeakPoint(weakPoint);
    SocketO_WeakpointChanged->Publish(weakPoint);
}

// ---- plain hits

void BotNetwork::BotTakeDamage(bool shooterIsPlayer, int shooterID, int dmg, bool showDamageRender) {
    if (Health <= 0 && Dead) return;
    DamageGet->Publish(dmg);
    BotChangeHealthData data;
    data.ShooterIsPlayer = shooterIsPlayer;
    data.ShooterID = shooterID;
    data.TargetID = Id();
    data.Damage = dmg;
    // Applied here directly, through the same method that takes a ready BotChangeHealthData.
    BotTakeDamageNetwork(data);
    if (shooterIsPlayer && showDamageRender) ShowDamage(dmg);
}

void BotNetwork::BotTakeDamageNetwork(const BotChangeHealthData& data) {
    if (Health <= 0 && Dead) return;
    Health -= data.Damage;
    ShowHealth();
    // Death is settled before the new Health is published, so listeners that look at Dead see the
    // outcome of this hit.
    if (Health < 1) Fall(data.ShooterID, data.ShooterIsPlayer);
    SocketO_HealthChanged->Publish(Health);
    auto stats = Stats();
    if (!stats) return;
    if (!Dead) Flinch(data);
    // The reward is worked out for the killing hit as well, not just for those the unit survives.
    if (auto loot = BoosterDropManager::Instance(); loot && stats->HitRewardType)
        loot->CalculateReawrd(stats->HitRewardType, object()->position() + Up, false, float(data.Damage),
                              stats->GetBossType());
}

void BotNetwork::Flinch(const BotChangeHealthData& data) {
    int way = random().range(1, 3);
    // A roll of 2 gives IsHit2, any other IsHit1; units with a suicide attack show neither.
    if (!Stats()->IsSuicideAttack()) (way == 2 ? IsHit2 : IsHit1)->Publish();
    if (ShowDebug)
        Log::info("<color=red> Bot " + object()->name().str() + " with " + std::to_string(Health) +
                  " HP takes " + std::to_string(data.Damage) + " damage, " + std::to_string(way) +
                  " randomHit</color>");
    if (!data.ShooterIsPlayer) return;
    // A hit during the healing adds to the pool of the running routine instead of starting a
    // second one, which would heal at double speed.
    if (isRestoringHP)
        hpToRestoring += Stats()->HPRestoreTotal;
    else if (isRunning())
        startRoutine(RestoreHP());
}

// Only the unit's tag shows what it gets back: the bars keep what the last hit left.
Routine BotNetwork::RestoreHP() {
    auto stats = Stats();
    isRestoringHP = true;
    hpToRestoring = stats->HPRestoreTotal;
    co_await seconds(stats->HPRestoreDelay);
    // With a pool of 30 and 10 per tick this makes three ticks. The pool drains even at full
    // health, so the loop ends; HPRestorePerTick has to be above zero for that.
    while (hpToRestoring > 0 && !Dead) {
        // Capped at the stats' health but never lowered by it: with a cap of 100 and 10 per tick,
        // 95 becomes 100, while 120 stays 120.
        Health = std::max(std::min(Health + stats->HPRestorePerTick, stats->health), Health);
        hpToRestoring -= stats->HPRestorePerTick;
        ShowHealth();
        co_await seconds(stats->HPRestoreInterval);
    }
    isRestoringHP = false;
}

// ---- skills

void BotNetwork::BotTakeSlow(const Ref<SkillSlow>& skillSlow) {
    if (auto navigation = Navigation()) navigation->TakeSlow(skillSlow);
    auto icon = SocketO_GetSourceByType->Call(EffectSkillType::Slow, skillSlow->Down);
    if (auto bots = BotManager::Instance(); bots && icon)
        bots->SocketO_BotTakeSkill->Publish(Ref(object()), icon, int(skillSlow->Time));
}

void BotNetwork::BotTakePoison(const Ref<SkillPoison>& skillPoison,
                               Action<void(Ref<BotNetwork>)> deadCallBack) {
    startRoutine(TakePoison(skillPoison, std::move(deadCallBack)));
    auto icon = SocketO_GetSourceByType->Call(EffectSkillType::Poison, float(skillPoison->Health));
    if (auto bots = BotManager::Instance(); bots && icon)
        bots->SocketO_BotTakePoison->Publish(Ref(object()), icon, skillPoison);
}

Routine BotNetwork::TakePoison(Ref<SkillPoison> poison, Action<void(Ref<BotNetwork>)> deadCallBack) {
    // A started second counts whole: a Time of 2.5 gives three ticks, after 1, 2 and 3 seconds.
    for (int tick = 0; float(tick) < poison->Time; ++tick) {
        co_await seconds(1);
        if (Health < 0) co_return;
        // Poison counts as the local player's hit, so it can set off RestoreHP, but it shows no
        // damage number.
        BotTakeDamage(true, InfoExtensions::GetLocalPlayerID(), poison->Health, false);
        if (!Dead) continue;
        // The routine ends right after this call, so the callback runs at most once for each
        // poisoning.
        deadCallBack(Ref(this));
        co_return;
    }
}

// ---- death

void BotNetwork::DieNetwork(int, bool, int, const Text& nextName) {
    if (ShowDebug && Profile && Profile->Name && nextName)
        Log::info("<color=red> Bot " + Profile->Name.str() + " Die! " + nextName.str() + " </color>");
    // Set before IsDead is published, so listeners already find the unit dead.
    Dead = true;
    IsDead->Publish(true);
    Health = 0;
    if (!state) return;
    state->setEnabled(false);
    state->aiActive = false;
    if (auto navigation = Navigation()) navigation->SetAgentActive(false);
    state->isSurprising = state->isCounter = state->isThreatened = state->targetIsPlayer = false;
    // Routines still under way lose their target here.
    state->threatenBy = state->chaseTarget = nullptr;
}

// The number runs from 3, for a blast straight ahead, once round the unit to just under 7.
void BotNetwork::GetDeadByExplosionType(Vec3 explosionPoint, int defaultValue) {
    Vec3 toBlast = explosionPoint - object()->position(), forward = object()->forward();
    float angle = angleBetween(toBlast, forward);
    // The sign of the cross product tells the sides apart: 90 degrees off gives about 4 on one
    // side and, as 270, about 6 on the other. Without the test for angle > 0 a blast straight
    // ahead would count as 360 and give nearly 7 instead of 3.
    float round = cross(toBlast, forward).y >= 0 && angle > 0 ? 360 - angle : angle;
    DeadByExplosion = defaultValue != 0 ? float(defaultValue) : 3 + round * 0.0111f;
}

}
