#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/support/HeliSupport.h"
#include "config/model/EnemyStats.h"
#include "config/model/Supporters.h"
#include "engine/scene/Pace.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(HeliSupportMove);
REGISTER_COMPONENT(HeliSupportEffect);

void HeliSupportMove::onActivated() {
    Base::onActivated();
    auto stats = Stats();
    life_->speed = stats && stats->moveSpeed != 0 ? stats->moveSpeed : moveSpeed;
    life_->turnSpeed = rotaSpeed;
    life_->tiltForce = ForwardTiltForce;
    life_->oldAnggle = random().range(minAngle, MaxAngle);
    if (auto attribute = player().GetHelicopterSupport(SupporterId)) life_->timeSupport = attribute->Time;
    heliSTurret->SettingAttack(true);
    GetNewDestination();
    callLater({this, &HeliSupportMove::SeparateHeights}, 0.3f);
    callLater({this, &HeliSupportMove::MoveOut}, life_->timeSupport - timeMoveOut);
}

// It flies towards the farther edge of the sector.
void HeliSupportMove::GetNewDestination() {
    float last = life_->oldAnggle, below = std::abs(last - minAngle), above = std::abs(last - MaxAngle);
    float side = below > above ? -1 : 1;
    float angle = random().range(last + minDistan * side, last + std::max(below, above) * side);
    float away = random().range(minDistance, maxDistance), height = random().range(minHight, maxHight);
    life_->destinationPos = TUtilities::GetPosAroundTarget(*TUtilities::Player(), angle, away, height);
    life_->oldAnggle = angle;
    life_->timeCount = 0;
}

void HeliSupportMove::onFrame() {
    if (IsDead()) return;
    SceneObject& heli = *object();
    bool onStation = heliSTurret->isRotaTurret;
    life_->timeCount += FrameTime();
    if (!onStation && life_->timeCount >= life_->timeSupport) return heli.setActive(false);
    if (!onStation) Accelerate();

    Vec3 oldPos = heli.position();
    float oldRotaY = heli.eulerAngles().y;
    Vec3 way = heli.forward() * life_->speed;
    float climb = TUtilities::ClimbOverLand(oldPos, way, clearance, groundMask);
    heli.setPosition(oldPos + (way + Up * std::min(climb, life_->speed)) * FrameTime());
    TUtilities::RotaToTarget(heli, life_->destinationPos, life_->turnSpeed);
    if (onStation &&
        (distance(heli.position(), life_->destinationPos) < 2 || life_->timeCount > maxTimeMoveToPos))
        GetNewDestination();
    Tilt(oldPos, oldRotaY);
}

void HeliSupportMove::Accelerate() {
    bool atTopSpeed = life_->speed >= maxMoveOutSpeed;
    life_->tiltForce = atTopSpeed ? 0 : outForwardTiltForce;
    if (!atTopSpeed) life_->speed += speedUpOnMoveOut * framesPassed();
    if (life_->turnSpeed < maxRotaOutSpeed) life_->turnSpeed += 0.5f * framesPassed();
}

void HeliSupportMove::Tilt(Vec3 oldPos, float oldRotaY) {
    float turned = deltaAngle(oldRotaY, object()->eulerAngles().y);
    float roll = std::abs(turned) < 0.001f ? 0 : turned > 0 ? -TurnTiltForce : TurnTiltForce;
    Vec2& tilt = life_->hTilt;
    tilt.x = lerp(tilt.x, roll, FrameTime());
    float pace = distance(object()->position(), oldPos) / std::max(framesPassed(), 0.01f);
    tilt.y = lerp(tilt.y, pace * life_->tiltForce, FrameTime());
    heliBody->setLocalEulerAngles({tilt.y, 0, tilt.x});
}

List<Ref<HeliSupportMove>> HeliSupportMove::GetHeliSupport() {
    auto found = List<Ref<HeliSupportMove>>::empty();
    auto bots = BotManager::Instance();
    auto player = TUtilities::Player();
    if (!bots || !player) return found;
    for (auto& bot : bots->Bots)
        if (bot && !bot->Dead && bot->object()->isActive() && bot->Stats()->IsFriend &&
            bot->Stats()->IsHelicopter() &&
            TUtilities::CheckDistance(bot->object()->position(), player->position(), 200))
            found.add(bot->object()->get<HeliSupportMove>());
    return found;
}

// Two of them share the sky. The bands stay with the units.
void HeliSupportMove::SeparateHeights() {
    auto both = GetHeliSupport();
    if (both.size() != 2 || !both[0] || !both[1]) return;
    float top = both[0]->maxHight + 10;
    both[0]->maxHight = (top + both[0]->minHight) / 2 - 5;
    both[1]->minHight = both[0]->maxHight + 10;
    both[1]->maxHight = top;
}

void HeliSupportMove::MoveOut() {
    life_->timeCount = 0;
    heliSTurret->SettingAttack(false);
    AirPlaneMapMove table;
    TUtilities::GetCurrentMapPos(table, ListMapMove);
    life_->destinationPos =
        table.GetAirPlaneMovePos(AirPlanePosType::SupportOutPos).Around(TUtilities::Player());
}

}
