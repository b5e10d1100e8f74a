#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/support/HeliSupport.h"
#include "config/model/Ammunition.h"
#include "config/model/EnemyStats.h"
#include "config/model/Supporters.h"
#include "engine/physics/Physics.h"
#include "engine/sound/SoundSource.h"
#include "engine/view/ParticleSystem.h"
#include "framework/util/TMK_Helper.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(HeliSTurret);

void HeliSTurret::onCreated() { object()->setPosition(object()->position() + Up * 15.f); }

void HeliSTurret::onFirstFrame() {
    for (auto& particles : {shootParticle, flashParticle}) {
        if (!particles) continue;
        particles->duration = gunAttackTime;
        particles->setRate(1 / gunAttackRate);
    }
}

void HeliSTurret::SettingAttack(bool isActive) {
    isRotaTurret = isActive;
    if (!isActive) Hide(muzzle);
}

void HeliSTurret::onFrame() {
    if (IsDead() || !isRotaTurret || !Stats()) return;  // without a unit of its own it is only carried
    if (life_->gun.point && life_->aimPos && gunCountTime_ > gunattackDelay - gunattackDelay / 3) {
        Vec3 aim = life_->aimPos->position();
        TUtilities::RotaToTarget(*leftRightGear, TUtilities::SetPosY(aim, leftRightGear->position().y),
                                 rotaSpeedLR);
        TUtilities::RotaToTarget(*upDownGear, aim, rotaSpeedUD);
    }
    if (GunStep() && Stats()->AmmoAttribute) RocketStep();
}

// ---- targets

bool HeliSTurret::Target::IsValid() const {
    return point && point->isActive() && bot && bot->Id() == life && !bot->Dead;
}

HeliSTurret::Target HeliSTurret::Acquire(FindTargetType type) {
    auto point = FindTarget(type);
    auto bot = point ? point->getAbove<BotNetwork>() : nullptr;
    if (!bot) return {};
    if (bot->Stats()->IsBoat()) {
        Action<void()> unloaded{this, &HeliSTurret::OnBoatUnloaded};
        bot->SocketO_OutOfSpawn->RemoveListener(unloaded);
        bot->SocketO_OutOfSpawn->AddListener(unloaded);
    }
    return {point, bot, bot->Id()};
}

void HeliSTurret::OnBoatUnloaded() {
    for (Target* target : {&life_->gun, &life_->rocket})
        if (target->bot && target->bot->Stats()->IsBoat()) *target = {};
}

Ref<SceneObject> HeliSTurret::FindTarget(FindTargetType type) const {
    auto bots = BotManager::Instance();
    if (!bots) return nullptr;
    bool gun = type == FindTargetType::Gun;
    auto any = [](const BotManager::Nodes& points) {
        return points.isEmpty() ? nullptr : TMK_Helper::PickRandom(points);
    };
    Ref<SceneObject> lastCandidate;
    auto found = FindSoldier(type, lastCandidate);
    if (!found) found = any(bots->HeliSupportVehicleTarget(nullptr));
    if (!found && !gun) found = any(bots->HeliSupportFlyTarget(nullptr));
    if (!found) found = lastCandidate;
    return found ? found : FindBoat(gun ? life_->rocket.point : life_->gun.point);
}

Ref<SceneObject> HeliSTurret::FindSoldier(FindTargetType type, Ref<SceneObject>& lastCandidate) const {
    float attackRange = heliSupportMove->GetMaxHight() * 1.4f;  // nearer ones are too steep below it
    auto soldiers = BotManager::Instance()->HeliSupportSoldierTarget(nullptr);
    Ref<SceneObject> inGroup;
    for (auto& soldier : soldiers) {
        if (!soldier || distance(soldier->position(), object()->position()) <= attackRange) continue;
        lastCandidate = soldier;
        Vec3 place = soldier->position();
        if (type == FindTargetType::Bazoka) {
            bool offTheNose = IsWellAbove(place) && GetAngleOfHeliAndPoint(place) >= angleScanStraightRocket;
            if (!offTheNose && soldier != life_->gun.point) return soldier;
        } else if (soldier != life_->rocket.point && IsWellAbove(place)) {
            inGroup = soldier;
            auto isBeside = [&](auto& other) {
                return other && other != soldier && TUtilities::CheckDistance(other->position(), place, 5);
            };
            if (std::ranges::none_of(soldiers.span(), isBeside)) return soldier;
        }
    }
    return inGroup;
}

Ref<SceneObject> HeliSTurret::FindBoat(const Ref<SceneObject>& taken) const {
    auto player = TUtilities::Player();
    Ref<SceneObject> found;
    for (auto& bot : BotManager::Instance()->Bots) {
        if (!player || !bot || bot->Dead || !bot->legal || !bot->object()->isActive()) continue;
        if (bot->Stats()->IsFriend || !bot->Stats()->IsBoat()) continue;
        if (!TUtilities::CheckDistance(bot->object()->position(), player->position(), 200)) continue;
        auto collider = bot->legal->getBelow<Collider>();
        found = collider ? Ref(collider->object()) : bot->legal;
        if (found != taken) break;
    }
    return found;
}

float HeliSTurret::GetAngleOfHeliAndPoint(Vec3 point) const {
    return angleBetween(object()->forward(), TUtilities::SetPosY(point - object()->position(), 0));
}

bool HeliSTurret::ColliderIsSoldier(const BotNetwork& bot) {
    return bot.Stats()->Bleeds() && !bot.Stats()->Is(EnemyType::Rifleman);
}

// ---- the gun

bool HeliSTurret::GunStep() {
    Target& target = life_->gun;
    if (!target.IsValid() && !muzzle->isSelfActive()) {
        target = Acquire(FindTargetType::Gun);
        GetAinPos();
    }
    if (!target.point) return true;
    Vec3 place = target.point->position();
    if (distance(place, object()->position()) > maxAttackRange) return false;
    if (!IsWellAbove(place)) {
        target = {};
        return false;
    }
    gunCountTime_ += FrameTime();
    if (gunCountTime_ > gunattackDelay && angleBetween(muzzle->forward(), place - muzzle->position()) < 3) {
        gunCountTime_ = 0;
        startRoutine(FireBurst());
    }
    return true;
}

void HeliSTurret::GetAinPos() {
    auto& point = life_->aimPos = life_->gun.point;
    if (!point) return;
    if (auto colliders = point->getAllBelow<Collider>(); !colliders.isEmpty())
        point = Ref(TMK_Helper::PickRandom(colliders)->object());
}

Routine HeliSTurret::FireBurst() {
    Show(muzzle);
    if (audioSource && FireRocketSpeed) audioSource->playOnce(FireRocketSpeed);
    for (int shots = int(std::ceil(gunAttackTime / gunAttackRate)); shots > 0; --shots) {
        co_await seconds(gunAttackRate);
        if (!IsDead() && isRotaTurret) Shoot();
    }
    GetAinPos();
    Hide(muzzle);
}

void HeliSTurret::Shoot() {
    if (life_->aimPos) {
        Vec3 aim = life_->aimPos->position();
        leftRightGear->lookAt(TUtilities::SetPosY(aim, leftRightGear->position().y));
        Quat onTarget = lookRotation(aim - upDownGear->position());
        upDownGear->setRotation(slerp(upDownGear->rotation(), onTarget, random().range(0.5f, 1.f)));
    }
    auto hit = physics::ray({muzzle->position(), muzzle->forward()}, maxAttackRange, layerHit);
    if (!hit) return;
    if (shootParticle) shootParticle->setLifetime(hit.distance / shootParticle->startSpeed());
    auto victim = hit.object()->layer() == Layers::RemotePlayer ? life_->gun.bot : nullptr;
    bool flesh = victim && ColliderIsSoldier(*victim);
    TUtilities::ShowEffect(flesh ? soldierHitEffectSource : hitEffectSource, hit.point,
                           lookRotation(hit.normal));
    auto attribute = player().GetHelicopterSupport(HeliSupportMove::SupporterId);
    if (victim && attribute && life_->gun.IsValid())
        victim->BotTakeDamage(false, 1, attribute->Damage, false);
}

// ---- the rockets

void HeliSTurret::RocketStep() {
    float coolDown = Stats()->AmmoAttribute->Cooldown;
    rocketCountTime_ += FrameTime();
    if (rocketCountTime_ <= coolDown) return;
    Target& target = life_->rocket;
    if (!target.IsValid()) target = Acquire(FindTargetType::Bazoka);
    if (!target.point || distance(target.point->position(), object()->position()) > maxAttackRange) return;

    Vec3 place = target.point->position();
    bool straight = IsWellAbove(place);
    if (straight && GetAngleOfHeliAndPoint(place) >= angleScanStraightRocket) {
        target = {};
        rocketCountTime_ = coolDown - 0.5f;
        return;
    }
    auto& tube = random().range(0.f, 1.f) > 0.5f ? rocketStartPosLeft : rocketStartPosRight;
    Salvo{.rocket = rocketSource,
          .points = {tube},
          .homing = !straight,
          .facesTarget = straight,
          .target = target.point,
          .byPlayer = true}
        .Launch(botNet, 0);
    rocketCountTime_ = 0;
}

}
