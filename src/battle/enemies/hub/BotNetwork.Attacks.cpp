/*
 * Turns attack events into timed shots. The bursts run as routines that wait AttackShowTime before
 * a shot and look at Dead again after the wait, because the unit may fall in between. A unit
 * without a turret shoots at the player; one with a turret first searches for a target, which is
 * kept in state->chaseTarget. The last methods answer the start of an attack or a patrol for heavy
 * units and share maxAttack, which onActivated fills.
 */
#include "battle/session/BotNetwork.h"
#include "battle/enemies/hub/EnemyExplosion.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyParts.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/EnemyTurret.h"
#include "battle/session/PlayerManager.h"
#include "config/model/EnemyStats.h"

namespace game {

// ---- what clips call for. The dead fire no more.

void BotNetwork::FireBulletEvent() {
    if (!Stats() || !shooter) return;
    startRoutine(HaveTurretLookAt() ? FireBulletEventAsyncWithTurret() : FireBulletEventAsyncNoTurret());
}

Routine BotNetwork::FireBulletEventAsyncNoTurret() {
    auto stats = Stats();
    // The count is copied into left, so the length of the burst does not depend on what later
    // happens to shooter->bullets.
    for (int left = shooter->bullets = shotsOf(stats->attackDuration, stats->attackRate); left > 0; --left) {
        co_await seconds(stats->AttackShowTime);
        if (Dead) co_return;
        shooter->Fire_FireABullet(PlayerManager::myPlayer);
    }
}

void BotNetwork::LookForTarget() {
    // A search that finds nothing clears the old target; a unit without a Finder keeps the one it
    // has.
    if (state->Finder) state->chaseTarget = state->Finder->FindTarget(true);
}

Routine BotNetwork::FireBulletEventAsyncWithTurret() {
    constexpr int Searches = 10;
    auto stats = Stats();
    for (int cycles = shotsOf(stats->attackDuration, stats->attackRate); cycles > 0 && !Dead; --cycles) {
        // With a searchInterval of 0.5 a fruitless cycle lasts 5.5 seconds: ten waits here and one
        // after the loop.
        for (int tries = 0; tries < Searches; ++tries) {
            LookForTarget();
            if (state->chaseTarget) break;
            co_await seconds(stats->searchInterval);
        }
        if (auto target = state->chaseTarget ? state->chaseTarget->getAbove<BotNetwork>() : nullptr)
            co_await FireAtUnit(target);
        co_await seconds(stats->searchInterval);
    }
}

Routine BotNetwork::FireAtUnit(Ref<BotNetwork> target) {
    constexpr int MostShots = 100;
    auto stats = Stats();
    bool hasGun = stats->Is(EnemyType::GunHelicopter);
    shooter->bullets = MostShots;
    // The target is tested before each wait and the unit itself after it. DieNetwork clears
    // chaseTarget, which also ends the fire.
    for (int shot = 0; shot < MostShots && target && !target->Dead && target->isRunning(); ++shot) {
        co_await seconds(stats->AttackShowTime);
        if (Dead || !state->chaseTarget) break;
        if (hasGun) {
            turretLookAt->SetTarget(state->chaseTarget);
            shooter->Fire_FireABullet(state->chaseTarget);
        } else {
            shooter->Fire_FireOtherBullet(state->chaseTarget, false, true);
        }
    }
    if (!hasGun) co_return;
    // The last shot gets its full show time before the gun swings back.
    co_await seconds(stats->AttackShowTime);
    turretLookAt->TurnBack();
}

void BotNetwork::FireBzkEvent() {
    if (Stats() && shooter) startRoutine(FireBzkEventAsync());
}

Routine BotNetwork::FireBzkEventAsync() {
    auto stats = Stats();
    shooter->bullets = shotsOf(stats->attackDuration, stats->attackRate);
    // The limit is read anew on each pass, so a change to shooter->bullets during the burst moves
    // its end.
    for (int shot = 0; shot < shooter->bullets; ++shot) {
        co_await seconds(stats->AttackShowTime);
        if (Dead) co_return;
        if (HaveTurretLookAt()) LookForTarget();
        if (auto target = HaveTurretLookAt() ? state->chaseTarget : PlayerManager::myPlayer)
            shooter->Fire_FireOtherBullet(target, false, true);
    }
}

void BotNetwork::FireBombEvent(Ref<SceneObject> muzzle) {
    if (Stats() && shooter) shooter->Fire_Bomb(PlayerManager::myPlayer, muzzle);
}

float BotNetwork::AttackInaccuracy() const {
    return state->targetIsPlayer ? Stats()->attackInaccuracy : Stats()->attackOnBotInaccuracy;
}

// ---- heavy soldiers walk on while they attack, and the runner among them ends by charging the player

void BotNetwork::OnStartActtack() {
    auto stats = Stats();
    if (!stats || !stats->IsHeavy()) return;
    bool walksOn = stats->IsHeavySuicide() || (shooter && shooter->GetFireABullet());
    auto wayPoint = state->WayPoint();
    if (walksOn && wayPoint && Navigation()) {
        WalkTo(*wayPoint);
        // Picked after the walk has begun, so this choice serves the next attack and not the
        // present one.
        state->RandomWayPoint();
    }
    if (stats->IsHeavySuicide()) --maxAttack;
}

void BotNetwork::OnStartPatrol() {
    auto stats = Stats();
    // With a MaxAttack of 2 the count goes 2, 1, 0 over two attacks, and the patrol after them
    // becomes the charge. A unit that starts at 0 charges on its first patrol.
    if (!stats || !stats->IsHeavySuicide() || maxAttack != 0 || !explosion) return;
    state->aiActive = false;
    Suicide->Publish();
    if (shooter) shooter->HideWeapon();
    if (stats->moveSpeed != 0) Navigation()->SetMoveSpeed(stats->moveSpeed, false);
    WalkTo(Navigation()->GetClosesPoint(PlayerManager::myPlayer->position()));
}

void BotNetwork::WalkTo(Vec3 place) {
    auto navigation = Navigation();
    // The old path goes first, then the new goal is set, and last the agent is let go towards it.
    navigation->ResetPath();
    navigation->MovingTo(place, false);
    navigation->ResumeAgent(false);
}

}
