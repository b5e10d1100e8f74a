/*
 * Runs a tank as separate parts that speak through messages. TankMove switches between living tank
 * and wreck and drives to a single point. TankTurret turns to a fixed mark near the player, counts
 * its aiming time and publishes TankAttack; TankShoot answers with a ray that settles at once what
 * is struck, while the damage waits as long as the shell would fly. TankBullet only shows that
 * flight. Each strike is reported back to the turret, whose error shrinks with it.
 */
#include "battle/enemies/tanks/PlainTank.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Maps.h"
#include "config/rules/Find.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "framework/util/Extensions.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(TankMove);
REGISTER_COMPONENT(TankTurret);
REGISTER_COMPONENT(TankShoot);
REGISTER_COMPONENT(TankBullet);

void TankMove::onActivated() {
    Base::onActivated();
    Listen(botNet->IsDead, {this, &Self::DeadStep2});
    Listen(botNet->SocketO_HealthChanged, [this](int) { CheckHp(); });
    // Sets up the living state by hand, since a new life must not wait for a message to start its
    // routine.
    DeadStep2(false);
}

void TankMove::DeadStep2(bool deadState) {
    Show(tankBody, !deadState);
    Hide(Step1Obj);
    Show(Step2Obj, deadState);
    // Off for the living too: TankUpdate turns it on when the tank is ready to drive.
    navMesh->setEnabled(false);
    stopRoutine(tankUpdate_);
    if (!deadState) tankUpdate_ = startRoutine(TankUpdate());
}

void TankMove::CheckHp() {
    // Healing above half does not hide this again; only DeadStep2 does.
    if (!IsDead() && HealthShare() <= 0.5f) Show(Step1Obj);
}

Vec3 TankMove::Destination() {
    const auto points = botNet->House ? botNet->House->BotDestinations : nullptr;
    if (count(points) == 0) return object()->position();
    if (!destinationPosIndex_) destinationPosIndex_ = random().range(0, points.size());
    // The index outlives the first life and may meet a house with fewer points: 5 among 4 points
    // gives 1.
    return ToVector3(points[*destinationPosIndex_ % points.size()]);
}

Routine TankMove::TankUpdate() {
    co_await seconds(SetUpDelay);
    while (object()->parent()) co_await seconds(updateRate);
    navMesh->setEnabled(true);
    const Vec3 destination = Destination();
    for (bool hadPath = false;;) {
        TankUpdateAction->Publish();
        // The exchange yields the old value and stores the new one, so this is true just when a
        // path that was there a round ago has gone.
        if (std::exchange(hadPath, navMesh->hasPath()) && !hadPath) OnArriveDestination->Publish();
        navMesh->setDestination(destination);
        co_await seconds(updateRate);
    }
}

void TankTurret::onActivated() {
    Base::onActivated();
    SetErrorAim();
}

void TankTurret::SetErrorAim() {
    Vec3 error(random().range(-rangeErrorValueHorizontal, rangeErrorValueHorizontal), 0,
               random().range(-rangeErrorValueVetical, rangeErrorValueVetical));
    // After two strikes the divisor is 3, and an error of up to 3 metres on an axis becomes at
    // most 1. Without a player the old mark stays; the first one is infinitely far, which keeps
    // the turret idle.
    if (auto player = Player()) life_->realTargetPos = player->position() + error / life_->hitToTargetTime;
}

void TankTurret::onFrame() {
    Vec3 mark = life_->realTargetPos;
    if (IsDead() || !CheckDistance(object()->position(), mark, distanceRotaTurret)) return;
    // Rotations that are nearly equal are at an angle of exactly 0.
    if (angleBetween(TankUpperPart->rotation(), lookRotation(mark - TankUpperPart->position())) != 0)
        return RotaToTarget(*TankUpperPart, mark, rotaSpeed);
    RotaToTarget(*tankGunBarrel, mark, rotaSpeed);
    // Runs only while the upper part bears on the mark. Having to turn again pauses the count but
    // does not clear it.
    life_->countTimeAttack += FrameTime();
    Show(aimSignal, life_->countTimeAttack > attackDuration - 1);
    if (life_->countTimeAttack < attackDuration) return;
    life_->countTimeAttack = 0;
    TankAttack->Publish();
    // The shell leaves half a second after the message, so the old mark has to hold until then.
    callLater({this, &Self::SetErrorAim}, 1.5f);
}

void TankShoot::onActivated() {
    Base::onActivated();
    Listen(tankTurret->TankAttack, {this, &Self::OnShootAction});
}

void TankShoot::OnShootAction() {
    stopRoutine(shot_);
    shot_ = startRoutine(OnShoot());
}

Routine TankShoot::OnShoot() {
    co_await seconds(0.5f);
    // Hidden first, so that a flash still shown from the last shot starts afresh.
    Hide(Flash);
    Show(Flash);
    if (recoil) recoil->Kick();
    Vec3 from = shootMuzzle->position();
    RayShot ray;
    bool strikes = ray.Cast(from, shootMuzzle->forward());
    // A strike 40 metres away takes half a second at 80 metres a second. A miss flies for 5
    // seconds, 400 metres, and does no damage.
    float flight = strikes ? distance(from, ray.end) / bulletSpeed : 5;
    if (auto shell = ShowEffect(tankBulletSource, from, shootMuzzle->rotation()))
        shell->get<TankBullet>()->SetupBullet(bulletSpeed, flight);
    if (!strikes) co_return;
    // Counted when the shot is fired, and for whatever the ray meets, not just the player.
    tankTurret->CountStrike();
    stopRoutine(damage_);
    damage_ = startRoutine(MakeDamage(flight, Ref(ray.hit.collider->object())));
}

Routine TankShoot::MakeDamage(float delayTime, Ref<SceneObject> struck) {
    co_await seconds(delayTime);
    Fire_FireABullet(struck);
}

void TankShoot::Fire_FireABullet(Ref<SceneObject> Target) {
    if (!Target) return;
    // A second ray, sent when the shell arrives, towards where the struck object is by then.
    RayShot{.sparesBosses = true}.Fire(botNet, shootMuzzle->position(), Target->position());
    botNet->Fire->Publish();
}

void TankBullet::SetupBullet(float inPutBulletSpeed, float inPutTimeExplosion) {
    bulletSpeed_ = inPutBulletSpeed;
    timeLeft_ = inPutTimeExplosion;
    // Shells come from a pool, so one that has burst before must get its body back.
    Show(Body);
    Hide(BulletExplosion);
}

void TankBullet::onFrame() {
    if (timeLeft_ <= 0) return;
    // The last step is cut to the time left, so the shell bursts at the point struck: with 0.01
    // seconds left of a 0.02 frame it moves 0.8 metres, not 1.6.
    object()->setPosition(object()->position() +
                          object()->forward() * (bulletSpeed_ * std::min(FrameTime(), timeLeft_)));
    timeLeft_ -= FrameTime();
    if (timeLeft_ > 0) return;
    Hide(Body);
    Show(BulletExplosion);
}

}
