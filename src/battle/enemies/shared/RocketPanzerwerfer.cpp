/*
 * Flies an artillery rocket through phases kept in flight_: Launch starts the climb, Climb slows
 * it, NoseOver bends its way downward and Dive speeds it up. SetupRocket fixes the ground point to
 * fall on, which doesn't follow the target afterwards. onFrame runs the step of the current phase,
 * then moves the rocket. Falling below the aim force-kills the unit; the blast itself comes from
 * OnDead, which listens to the unit's IsDead.
 */
#include "battle/enemies/shared/RocketPanzerwerfer.h"
#include "battle/enemies/shared/Detonation.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Pace.h"
#include "engine/sound/SoundSource.h"

namespace game {

REGISTER_COMPONENT(RocketPanzerwerfer);

using namespace TUtilities;

void RocketPanzerwerfer::SetupRocket(float minDistance, float maxDistance,
                                     const Ref<SceneObject>& inputTarget,
                                     const Ref<AmmoAttribute>& ammoAttribute, float randomDamage,
                                     bool isPlayerShootIP, int shooterID) {
    auto angle = float(random().range(-45, 45));
    // The point lies up to 45 degrees to either side of the heading of the target's root. The ray
    // starts 5 m above the target and reaches 20 m down, so it finds ground from 5 m above to 15 m
    // below it; failing that, the target's own height serves.
    Vec3 above = GetPosAroundTarget(*inputTarget, angle, random().range(minDistance, maxDistance), 5);
    flight_->aim = GroundBelow(above, 20, hitLayer).value_or(above - Up * 5.f);
    flight_->ammunition = ammoAttribute;
    flight_->extraDamage = randomDamage;
    flight_->isPlayerShoot = isPlayerShootIP;
    flight_->shooterID = shooterID;
}

void RocketPanzerwerfer::onActivated() {
    UnitPart::onActivated();
    flight_->speed = flight_->launchSpeed = GetRandom(speed);
    Show(body);
    Hide(fireEf);
    rocketCollider->setEnabled(false);
    Listen(botNet->IsDead, {this, &RocketPanzerwerfer::OnDead});
    object()->setLocalScale(Vec3(0.5f));
    Tween::localScale(*object(), Vec3(1), 2);
    startRoutine(Launch());
}

void RocketPanzerwerfer::onDeactivated() {
    UnitPart::onDeactivated();
    // The growth to full size takes 2 seconds and may still be running if the rocket ends early.
    Tween::cancelAll(*object());
}

Routine RocketPanzerwerfer::Launch() {
    co_await endOfFrame();  // its launcher has turned it by then
    if (audioSource) audioSource->playOnce(startSound);
    Vec3 top = object()->position() + object()->forward() * (maxHeigh * random().range(0.8f, 1.f));
    flight_->climb.emplace(Ref(object()), top, flight_->speed, 0.1f, 1.f);
    // A rocket that died before the end of the frame must stay Dead, or onFrame would fly it on.
    if (flight_->phase == Phase::Launched) flight_->phase = Phase::Climbing;
    co_await seconds(timeStartCollier);
    // OnDead may have switched the collider off during the wait; a plain true would switch it on
    // again.
    rocketCollider->setEnabled(!IsDead());
}

void RocketPanzerwerfer::onFrame() {
    if (flight_->phase == Phase::Dead) return;
    if (flight_->phase >= Phase::NosingOver) RotaToTarget(*object(), flight_->aim, rotaSpeed);
    switch (flight_->phase) {
    case Phase::Climbing:
        Climb();
        break;
    case Phase::NosingOver:
        NoseOver();
        break;
    case Phase::Diving:
        Dive();
        break;
    default:
        break;
    }
    object()->translate(flight_->way * (flight_->speed * world().frameTime()));
    // An enabled collider also tells that timeStartCollier has passed, so a rocket launched from
    // below its aim isn't killed at the start.
    if (rocketCollider->isEnabled() && object()->position().y < flight_->aim.y) TUtilities::ForceKill(botNet);
}

void RocketPanzerwerfer::Climb() {
    flight_->speed = flight_->climb->GetMoveSpeedByDistance();
    if (flight_->speed >= startInscreatSpeed) return;
    flight_->phase = Phase::NosingOver;
    if (!audioSource) return;
    audioSource->clip = moveSound;
    audioSource->loop = true;
    audioSource->play();
}

void RocketPanzerwerfer::NoseOver() {
    Vec3& way = flight_->way;
    // With the default 0.01, the forward part falls from 1 to its floor of 0.5 in 50 frames, and
    // the downward part passes 0.85 after about 85, which starts the dive. The speed stays as the
    // climb left it.
    const Vec2 lost = dropSetting * framesPassed();
    way = {0, std::max(way.y - lost.x, -1.f), std::max(way.z - lost.y, 0.5f)};
    if (way.y >= -dropValue) return;
    Show(fireEf);
    flight_->diveHeight = object()->position().y;
    flight_->phase = Phase::Diving;
}

void RocketPanzerwerfer::Dive() {
    constexpr float Acceleration = 60;
    flight_->speed = std::min(2 * flight_->launchSpeed, flight_->speed + Acceleration * world().frameTime());
    Vec3& way = flight_->way;
    const Vec2 won = increatSpeedSetting * framesPassed();
    // Above half the height at which the dive began, the way flattens out step by step; below it
    // the rocket flies straight along its nose, which onFrame keeps turning to the aim.
    if (object()->position().y > flight_->diveHeight * 0.5f)
        way = {0, std::min(way.y + won.x, 0.f), std::min(way.z + won.y, 1.f)};
    else
        way = Forward;
}

void RocketPanzerwerfer::OnDead(bool isdead) {
    if (!isdead) return;
    flight_->phase = Phase::Dead;
    Hide(body);
    Hide(fireEf);
    rocketCollider->setEnabled(false);
    if (audioSource) audioSource->stop();
    Explosion();
}

void RocketPanzerwerfer::Explosion() {
    auto& ammunition = flight_->ammunition;
    Detonation blast{.effect = explosionObj,
                     .place = object()->position(),
                     .byPlayer = flight_->isPlayerShoot,
                     .shooter = flight_->shooterID};
    // Without a damage area the blast falls back to 300 damage within 10 m. Otherwise just the
    // first area counts, with damage and radius cut to whole numbers: a radius of 7.8 becomes 7.
    if (!ammunition || !ammunition->RadiusDamageAreas || ammunition->RadiusDamageAreas.isEmpty()) {
        blast.shake = Detonation::Shake();
        return blast.Explode(300, 10);
    }
    if (ammunition->ShakeCamera)
        blast.shake = {ammunition->CameraShakeViolence, ammunition->MaxDistanceShake};
    auto& ring = *ammunition->RadiusDamageAreas.first();
    blast.Explode(int(ring.PVEDamage + flight_->extraDamage), std::trunc(ring.Radius));
}

}
