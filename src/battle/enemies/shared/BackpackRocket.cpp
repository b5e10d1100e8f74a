/*
 * Flies a rocket unit along a Bezier curve and blows it up at the end. Launch spawns the unit and
 * hands over to Setup, which stores the curve and puts MoveAction into rocketAction. MoveAction
 * advances by frame time until the flight time has passed, then explodes and hides the unit. Being
 * shot down clears rocketAction, which ends the flight early.
 */
#include "battle/enemies/shared/BackpackRocket.h"
#include "battle/enemies/shared/Cargo.h"
#include "battle/enemies/shared/Detonation.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Ammunition.h"
#include "config/model/EnemyStats.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundSource.h"
#include "framework/steering/Bezier.h"

namespace game {

REGISTER_COMPONENT(BackpackRocket);

void BackpackRocket::onActivated() {
    HpRocketBase::onActivated();
    rocketAction.clear();
    rocketBody->setActive(true);
    flown_ = 0;
}

// The curve needs at least two points, as the second gives the first heading. The unit is placed
// before Setup, which measures the flight from where it stands.
void BackpackRocket::Launch(const Ref<BotSpawnConfig>& entry, const List<Vec3>& curve,
                            const BotNetwork& launcher, float speed) {
    auto unit = Cargo::Spawn(entry, curve.first());
    if (!unit) return;
    unit->object()->setPosition(curve.first());
    unit->object()->lookAt(curve[1]);
    if (auto rocket = unit->object()->get<BackpackRocket>())
        rocket->Setup(curve, launcher.Stats()->AmmoAttribute, speed, launcher.Id());
}

void BackpackRocket::Setup(const List<Vec3>& listPos, const Ref<AmmoAttribute>& ammoAttribute,
                           float inPutMoveSpeed, int shooterID) {
    curve_ = listPos;
    ammunition_ = ammoAttribute;
    shooterID_ = shooterID;
    float speed = inPutMoveSpeed > 0 ? inPutMoveSpeed : moveSpeed;
    // The path is reckoned as a half circle over the straight distance: 44 metres at speed 22 take
    // 44 * 3.14 / 2 / 22, about 3.14 seconds.
    flightTime_ = distance(object()->position(), listPos.last()) * 3.1415927f / 2 / speed;
    rocketAction.clear();
    rocketAction.add({this, &BackpackRocket::MoveAction});
}

void BackpackRocket::MoveAction() {
    flown_ += world().frameTime();
    bool arrived = flown_ > flightTime_;
    Vec3 before = object()->position();
    Vec3 place = arrived ? curve_.last() : BezierTrans::GetBezierPointFirstLast(flown_ / flightTime_, curve_);
    object()->setPosition(place);
    // Without any movement there is no direction to look in, so the old rotation stays.
    if (!same(place, before)) bodyRota->setRotation(lookRotation(place - before));
    if (!arrived) return;
    rocketAction.clear();
    Explosion();
    BotManager::Instance()->HideBot(botNet, false, 0);
}

void BackpackRocket::Explosion() {
    // The body's visibility marks a rocket that has not yet exploded, so a second call does
    // nothing until the next activation shows it again.
    if (!rocketBody->isSelfActive()) return;
    Detonation{.effect = explosionObj, .place = object()->position(), .shooter = shooterID_}.Explode(
        ammunition_);
    rocketBody->setActive(false);
}

void BackpackRocket::OnDead(bool isDead) {
    HpRocketBase::OnDead(isDead);
    if (isDead) rocketAction.clear();
}

}
