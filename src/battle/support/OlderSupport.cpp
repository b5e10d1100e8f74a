#include "battle/support/OlderSupport.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/support/HeliSupport.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Pace.h"

namespace game {

REGISTER_COMPONENT(HeliSMove);
REGISTER_COMPONENT(FighterDropBombGroup);
REGISTER_COMPONENT(FighterDropBomb);

void HeliSMove::ChooseTargetAndPoint() {
    Vec3 place = object()->position();
    if (auto hit = physics::ray({place, euler(30, 0, 0) * Forward}, INFINITY, layerGround))
        attackRange_ = hit.distance;
    target_ = nullptr;
    for (auto& enemy : BotManager::Instance()->HeliSupportTarget())
        if (!target_ && enemy && distance(enemy->position(), place) > attackRange_ &&
            place.y - enemy->position().y > 10)
            target_ = enemy;
    targetNet_ = target_ ? target_->getAbove<BotNetwork>() : nullptr;
    for (int tries = 0; tries == 0 || (tries < 20 && distance(randomPos_, place) < 60); ++tries) {
        float angle = random().range(minAngle, maxAngle), away = float(random().range(20, 80));
        randomPos_ =
            TUtilities::GetPosAroundTarget(*TUtilities::Player(), angle, away, float(random().range(8, 15)));
    }
    moveSpeed_ = angleSpeed_ = 0;
}

void HeliSMove::onFrame() {
    if (distance(object()->position(), randomPos_) < 3) ChooseTargetAndPoint();
    Wander();
    if (heliSTurret) heliSTurret->SettingAttack(bool(targetNet_));
    if (targetNet_) GunStep();
}

void HeliSMove::Wander() {
    SceneObject& heli = *object();
    Vec3 from = heli.position();
    float left = distance(from, randomPos_), limit = std::max(left, minMoveSpeed);
    if (left < 35 && moveSpeed_ > limit / 3)
        moveSpeed_ -= 7 * stepMoveSpeed * framesPassed();
    else if (limit > moveSpeed_)
        moveSpeed_ += stepMoveSpeed * framesPassed();
    heli.setPosition(moveToward(from, randomPos_, moveSpeed_ * FrameTime()));
    if (angleSpeed_ < maxAngleSpeed) angleSpeed_ += stepAngleSpeed * framesPassed();
    TUtilities::RotaToTargetSlerp(heli, TUtilities::SetPosY(randomPos_, heli.position().y),
                                  angleSpeed_ * FrameTime());

    Vec3 way = normalized(heli.position() - from);
    hTilt_ = {lerp(hTilt_.x, way.x * TurnTiltForce, FrameTime()),
              lerp(hTilt_.y, way.z * ForwardTiltForce, FrameTime())};
    heliBody->setLocalEulerAngles({std::abs(hTilt_.y), heliBody->localEulerAngles().y, -hTilt_.x});
}

void HeliSMove::GunStep() {
    attackCountTime_ += FrameTime();
    TUtilities::RotaToTarget(*object(), TUtilities::SetPosY(target_->position(), object()->position().y),
                             10 + FrameTime());
    float firing = attackCountTime_ - timeWaitToAttack - attackDelay;
    Show(muzzle, firing > 0 && firing <= attackTime);
    if (firing > 0 && attackCountTime_ - oldTimeAttack_ >= attackRate && target_->isActive()) Shoot();
    if (firing > attackTime) attackCountTime_ = oldTimeAttack_ = timeWaitToAttack;
    if (targetNet_->Health <= 0 && !muzzle->isSelfActive()) ChooseTargetAndPoint();
}

void HeliSMove::Shoot() {
    constexpr int Damage = 20;
    oldTimeAttack_ = attackCountTime_;
    muzzle->lookAt(target_->position());
    auto off = [this] { return random().range(-attackAccuracy, attackAccuracy) / 100; };
    auto hit =
        physics::ray({muzzle->position(), muzzle->forward() + Vec3{off(), off(), off()}}, INFINITY, layerHit);
    if (!hit) return;
    bool onUnit = hit.object()->layer() == Layers::RemotePlayer;
    TUtilities::ShowEffect(onUnit ? soldierHitEffectSource : hitEffectSource, hit.point);
    if (onUnit) targetNet_->BotTakeDamage(false, 1, Damage, false);
}

// ---- the row of bombs

void FighterDropBombGroup::onActivated() {
    SceneObject& player = *TUtilities::Player()->root();
    numberBombDrop = std::max(numberBombDrop, 3);
    distanceFighterDropBomb = std::max(distanceFighterDropBomb, HeightFighterFly + 20);
    countTime_ = 0;
    countBombDrop_ = 0;
    playerHeight_ = player.position().y;
    object()->setPosition(player.position() + (player.forward() + Up) * HeightFighterFly);
    object()->setRotation(player.rotation());
    moveObj->setLocalPosition({500, 0, 0});
    float half = distanceOfBombOnLand * float(numberBombDrop) / 2;
    for (int i = 0; i < bombLandPos.size(); ++i) {
        float right = i + 1 == numberBombDrop ? -half : half - distanceOfBombOnLand * float(i);
        bombLandPos[i]->setPosition(object()->toWorld(Right * right));
        bombLandPos[i]->setActive(i < numberBombDrop);
    }
}

void FighterDropBombGroup::onFrame() {
    if (countBombDrop_ < std::min(numberBombDrop, bombLandPos.size()))
        if (auto& marker = *bombLandPos[countBombDrop_];
            marker.isSelfActive() &&
            distance(marker.position(), moveObj->position()) <= distanceFighterDropBomb)
            Drop(marker);
    countTime_ += FrameTime();
    for (auto& body : rotaBodys) body->setLocalEulerAngles({0, 0, rotaCurve.at(countTime_)});
    moveObj->setLocalPosition(moveObj->localPosition() - Right * (moveSpeed * FrameTime()));
    if (moveObj->localPosition().x < -1000) object()->setActive(false);
}

void FighterDropBombGroup::Drop(SceneObject& marker) {
    Vec3 place = marker.position();
    marker.setPosition(
        TUtilities::GroundBelow(place, 100, layerMask).value_or(TUtilities::SetPosY(place, playerHeight_)));
    Salvo{.rocket = bombSource,
          .points = startBombPos,
          .kind = RocketKind::Bomb,
          .speed = 90,
          .target = Ref(&marker),
          .byPlayer = true,
          .blast = Salvo::Blast{300, 5}}
        .Launch(nullptr, countBombDrop_++);
}

void FighterDropBomb::onFrame() {
    rotaBody->setLocalEulerAngles({0, 0, rotaCurve.at(float(World::get().realTime()))});
}

}
