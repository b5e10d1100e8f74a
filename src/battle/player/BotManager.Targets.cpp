/*
 * Chooses enemies for the three aim helps by measuring how far they lie from the crosshair or the
 * line of sight. All three searches walk Bots and let foe() sort out whoever is not in play. Part
 * of each answer travels beside the return value: in the bots' fireAssistDatas, in nearestPoint of
 * the auto aim colliders, or in the legal argument. Callers should read these only for the bots
 * returned.
 */
#include "battle/session/BotManager.h"
#include "battle/player/FireAssistData.h"
#include "battle/player/PlayerShooter.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/physics/Collider.h"
#include "engine/view/Camera.h"

// Whom the aim assists may choose. None of these asks whether anything stands in the way.
namespace game {

namespace {

// The record of a foe that is in play; null for all others.
Ref<EnemyStats> foe(const Ref<BotNetwork>& bot) {
    bool isThere = bot && !bot->Dead && bot->object()->isSelfActive() && bot->CanBeFound();
    auto stats = isThere ? bot->Stats() : nullptr;
    return stats && !stats->IsFriend ? stats : nullptr;
}

// Depth is dropped here, so a point behind counts like one in front; PlayerAutoAim and
// PlayerAimAssist test the depth themselves before they turn the view.
Vec2 besideTheLine(const SceneObject& looker, Vec3 point) { return glm::abs(Vec2(looker.toLocal(point))); }

}

BotManager::Units BotManager::BestEnemyForFireAssist(const Ref<SceneObject>& looker, float radius) {
    auto found = Units::empty();
    const float reach = FireAssistRadius(CurentAimCam, radius);
    // Measuring by checkDistance works in space and needs no camera; the other way needs one for
    // its pixels.
    if (!checkDistance && !FindAimCamera(CurentAimCam)) return found;
    for (auto& bot : Bots) {
        auto stats = foe(bot);
        if (!stats || stats->Is(EnemyType::GunHelicopter) || stats->IsAirDrop()) continue;
        auto& points = bot->fireAssistDatas;
        // Emptied before each filling, or points of an earlier search would be offered again.
        points.clear();
        if (checkDistance) {
            const Vec2 off = besideTheLine(*looker, bot->legal->position());
            points.add(make<FireAssistData>(bot->legal, off.x + off.y));
            if (off.x < reach && off.y < reach) found.add(bot);
            continue;
        }
        for (auto& point : bot->fireAssistCheckPos) {
            // Points behind the looker are left out, since a projection could still put them near
            // the crosshair.
            if (!point || looker->toLocal(point->position()).z <= 0) continue;
            const float pixels = PixelsFromCrosshair(*CurentAimCam, point->position());
            if (pixels < reach) points.add(make<FireAssistData>(point, pixels));
        }
        if (!points.isEmpty()) found.add(bot);
    }
    return found;
}

Ref<BotNetwork> BotManager::GetBestEnemyForAutoAim(const Ref<SceneObject>& looker, float maxAngle) {
    if (!looker) return nullptr;
    Ref<BotNetwork> best;
    // Despite its name maxAngle is a length. The limit is the distance to the corner of the
    // caller's box: 2 gives about 2.83, so a point at (1.9, 1.9) can still be chosen.
    float limit = std::sqrt(2 * maxAngle * maxAngle);
    auto isNearer = [&](const Ref<BotNetwork>& bot, Vec3 point) {
        const float off = glm::length(besideTheLine(*looker, point));
        // Put this way round so that a NaN is refused too. Each success tightens the limit for all
        // that follow.
        if (!(off < limit)) return false;
        limit = off;
        best = bot;
        return true;
    };
    const Vec3 eye = looker->position(), forward = looker->forward();
    for (auto& bot : Bots) {
        auto stats = foe(bot);
        if (!stats || stats->IsStaticObject() || stats->IsStaticDropObject()) continue;
        if (!bot->colliderAutoAim) {
            if (bot->legal) isNearer(bot, bot->legal->position());
            continue;
        }
        for (auto& collider : bot->colliderAutoAim->colliders) {
            if (!collider) continue;
            // The spot on the line of sight level with the collider: from an eye at the origin
            // looking along z, one at (3, 1, 20) gives (0, 0, 20). The collider's closest point to
            // that spot is then measured.
            const Vec3 onLine = eye + forward * dot(collider->object()->position() - eye, forward);
            const Vec3 point = collider->closestPoint(onLine);
            if (isNearer(bot, point)) bot->colliderAutoAim->nearestPoint = point;
        }
    }
    return best;
}

Ref<BotNetwork> BotManager::GetBestEnemyForAimAssist(const Ref<SceneObject>& looker, float targetRadius,
                                                     Ref<SceneObject>& legal) {
    constexpr int LastSoldierId = 10;
    // Cleared first and later set together with best, so the two are either both null or both of
    // the same bot.
    legal = nullptr;
    if (!looker) return nullptr;
    Ref<BotNetwork> best;
    Vec2 limit(targetRadius);
    for (auto& bot : Bots) {
        auto stats = foe(bot);
        if (!stats) continue;
        if (stats->Id > LastSoldierId && !stats->IsHeliFireAnimator() && !stats->IsHe111() &&
            !stats->Is(EnemyType::TransportHelicopter))
            continue;
        for (auto& point : bot->legals) {
            const Vec2 off = besideTheLine(*looker, point->position());
            // A point must be nearer on both axes to replace the last: after (0.5, 1.0), one at
            // (0.2, 1.2) is refused although its x is smaller.
            if (off.x >= limit.x || off.y >= limit.y) continue;
            limit = off;
            legal = point;
            best = bot;
        }
    }
    return best;
}

// ---- what his rockets carry

EffectType BotManager::GetCurrentEffectType() const {
    return playerShooter ? playerShooter->GetCurrentEffect() : EffectType::None;
}

}
