/*
 * Supplies the manoeuvres of a troop carrier as small steps for a derived class to call from its
 * own state code. StartClimb sets the height that HasClimbed tests, and ClimbForward then tips the
 * flight over from vertical to level. StartHeadOn clears both braking flags, so it has to come
 * before the Brake calls of each approach; FireAhead ends the approach by hiding the signal.
 */
#include "battle/enemies/aircraft/TroopHelicopter.h"
#include "battle/enemies/shared/Approach.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"

namespace game {

REGISTER_COMPONENT(TroopHelicopter);

std::optional<Vec3> TroopHelicopter::HouseGoal() const { return AttackPointOf(botNet->House); }

Vec3 TroopHelicopter::BesideTarget(float height) const {
    float away = 0.7f * CurrentMap.GetAirPlaneMovePos(AirPlanePosType::LeftRightPos).PosDistance();
    return TUtilities::GetPosAroundTarget(*target, IsOnRight() ? -50 : 50, away, height);
}

void TroopHelicopter::StartClimb(float metres) {
    climb_->flyUpHight = object()->position().y + metres;
    speedCurve.SetCurveKeys({{0, 0}, {3, 0.2f * moveSpeed}}, true);
}

void TroopHelicopter::ClimbForward() {
    float& up = climb_->flyUpValue;
    fliesLow = false;
    // The upward share loses 0.5 a second and stops at 0: after one second it moves by {0, 0.5,
    // 0.5}, after two straight ahead.
    up = std::max(up - 0.5f * FrameTime(), 0.f);
    Move({0, up, 1 - up});
    TUtilities::RotaToTarget(*object(), des.destination, tempRotaSpeed);
}

bool TroopHelicopter::SpawmBotOnly() const { return Stats()->damageMinPercent == 0; }

Vec2 TroopHelicopter::AttackRates() const {
    if (auto styles = Stats()->FireStyle; !styles || styles.size() <= 2) return AttackTypeRate;
    return {GetAttackTypePecent(0), GetAttackTypePecent(0) + GetAttackTypePecent(1)};
}

void TroopHelicopter::StartHeadOn() {
    FlyToTarget(15);
    Show(runSignal);
    headOn_->isSlowed = headOn_->isBraked = false;
}

bool TroopHelicopter::Brake(const Braking& braking) {
    float away = DistanceLeft();
    if (away >= braking.slowsWithin) return false;
    // The flags let each easing start only once, although this runs at each decision. Coming
    // straight inside brakesWithin skips the first step.
    bool wasSlowed = std::exchange(headOn_->isSlowed, true);
    if (away >= braking.brakesWithin) {
        if (!wasSlowed) EaseSpeedTo(0.5f * moveSpeed);
        return false;
    }
    if (!std::exchange(headOn_->isBraked, true)) EaseSpeedTo(0.2f * moveSpeed, braking.seconds);
    return tempMoveSpeed < braking.firesBelow * moveSpeed;
}

Routine TroopHelicopter::FireAhead(float currentAttackType, float flashStays) {
    if (currentAttackType <= AttackRates().y) {
        startRoutine(Gunfire(muzzle, attackIdleTime / 2, attackIdleTime / 2 + flashStays).Fire(botNet));
        co_await seconds(attackIdleTime);
    } else {
        co_await StraightRockets().Fire(botNet);
    }
    Hide(runSignal);
}

Routine TroopHelicopter::FireDoorGun(Ref<SceneObject> flash) {
    co_await seconds(1);
    hover.speedMovetitle = 0;
    co_await Gunfire(flash, random().range(1.f, 2.f), 2).Fire(botNet);
    EaseSpeedTo(moveSpeed, 3);
    hover.speedMovetitle = 0.4f;
}

}
