/*
 * Plays the visit of a transport as one routine: the body runs in along curves, Deliver unloads
 * it, it comes about and runs the same curves backwards, then the unit is put away. The derived
 * craft supply Deliver and may cut the run in short. Death is polled, not signalled: the routine's
 * own loops stop once the unit is dead, and GoDown moves the body from then on. For the rope
 * craft, load_ and the visible rope together mean that a load still hangs.
 */
#include "battle/enemies/shared/Transport.h"
#include "battle/enemies/shared/BotNetwork.h"
#include "battle/enemies/shared/EnemyCarry.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/shared/Troops.h"
#include "battle/enemies/vehicles/D_Car.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "framework/scene/Layers.h"
#include "framework/util/Extensions.h"

namespace game {

REGISTER_COMPONENT(Transport);
REGISTER_COMPONENT(BoeingCarryMove);
REGISTER_COMPONENT(Thuyen2BMove);
REGISTER_COMPONENT(BoeingRopeMove);
REGISTER_COMPONENT(TransportEffect);

// The search starts 5 above the place, so a body that already touches the surface still finds it.
// Where nothing is met, height 0 counts as ground.
static float GroundUnder(Vec3 place) {
    auto ground = TUtilities::GroundBelow(place + Up * 5.f, 300, 1 << Layers::Default | 1 << Layers::Water);
    return ground ? ground->y : 0;
}

void Transport::onActivated() {
    Base::onActivated();
    Hide(moveBody);
}

// The unit is turned to face away from the attack point, which puts the start on its negative z
// axis: a point 300 away and 40 higher gives {0, 40, -300}. Without an attack point the facing and
// the default start stay.
void Transport::InitVehical() {
    if (botNet->House && botNet->House->AttackPoint) {
        Vec3 from = ToVector3(botNet->House->AttackPoint), way = from - object()->position();
        object()->setEulerAngles({0, TUtilities::GetAngleOfTwoPoinY(from, object()->position()), 0});
        life_->start = {0, way.y, -length(TUtilities::SetPosY(way, 0))};
    }
    // Comes before Show, so that the body appears at the far end and not at the landing place.
    Place(0);
    Show(moveBody);
    startRoutine(Run());
}

void Transport::Place(float progress) {
    moveBody->setLocalPosition(
        stopsAt + Vec3(0, life_->start.y * moveInY.at(progress), life_->start.z * moveInZ.at(progress)));
    moveBody->setLocalEulerAngles({moveInRota.at(progress), life_->heading, 0});
}

Routine Transport::Run() {
    constexpr float Braking = 1.4f;  // the run takes so much longer than it would at full speed
    // A start 380 away at moveSpeed 19 takes 1.4 * 380 / 19 = 28 seconds. Both lower bounds keep
    // the divisors of this and of the progress from reaching zero.
    const float runTime = std::max(1.f, Braking * -life_->start.z / std::max(1.f, Stats()->moveSpeed));
    float progress = 0;
    Show(wake);
    while (progress < 1 && !TurnsBackEarly()) {
        Place(progress = std::min(1.f, progress + FrameTime() / runTime));
        co_await nextFrame();
        if (IsDead()) co_return;
    }
    Hide(wake);
    // Skipped after an early return; progress then stays below 1, and the way out begins from
    // where the body is.
    if (progress >= 1) OnAshore->Publish();
    co_await Deliver();
    for (float turned = 0; turned < turnTime && !IsDead(); turned += FrameTime()) {
        // Eases from 0 through 90 at half time towards 180. A turnTime of 0 never enters the loop,
        // so nothing is divided by it.
        life_->heading = 90 * (1 - std::cos(180 * DegreesToRadians * turned / turnTime));
        Place(progress);
        co_await nextFrame();
    }
    while (progress > 0 && !IsDead()) {
        Place(progress = std::max(0.f, progress - FrameTime() / runTime));
        co_await nextFrame();
    }
    if (!IsDead()) PutAway();
}

void Transport::OnDead(bool) {
    Hide(wake);
    vehicleAction.clear();
    vehicleAction.add({this, &Transport::GoDown});
}

void Transport::GoDown() {
    Vec3 place = moveBody->position();
    // Stops 1 above the ground; the max below keeps a long frame from carrying the body past it.
    float rest = GroundUnder(place) + 1;
    if (place.y <= rest) return;
    life_->fallSpeed += 12 * FrameTime();
    moveBody->setPosition(
        TUtilities::SetPosY(place, std::max(rest, place.y - life_->fallSpeed * FrameTime())));
    moveBody->rotate({6 * FrameTime(), 40 * FrameTime(), 0});
}

// ---- by the ramp

Routine BoeingCarryMove::Deliver() {
    // Set before the troops are asked for: without cargo the wait below ends at once, and
    // otherwise SpwamBotDone ends it.
    isEmpty_ = !enemyCarry->HaveCarryConfig();
    Listen(enemyCarry->SocketO_OutOfSpawn, {this, &BoeingCarryMove::SpwamBotDone});
    co_await SetDoor(true);
    if (IsDead()) co_return;
    enemyCarry->SpawnBot();
    while (!isEmpty_) co_await nextFrame();
    co_await SetDoor(false);
}

Routine BoeingCarryMove::SetDoor(bool isOpen) {
    for (float time = 0; time < doorCurve.length() && !IsDead();) {
        time += FrameTime();
        // Closing reads the curve from its end: with a curve of 2 seconds, 0.5 seconds in gives
        // the angle at 1.5.
        door->setLocalEulerAngles({doorCurve.at(isOpen ? time : doorCurve.length() - time), 0, 0});
        co_await nextFrame();
    }
}

void Thuyen2BMove::GoDown() { moveBody->setPosition(moveBody->position() - Up * 0.7f * FrameTime()); }

// ---- by the rope

void BoeingRopeMove::InitVehical() {
    Base::InitVehical();
    auto cargo = Cargo::Of(botNet);
    load_ = cargo.isEmpty() ? nullptr : Cargo::Spawn(cargo.first(), SpawmBotPos->position());
    // DropLoad takes a visible rope as the sign that the load is still to be dropped.
    Show(rope, bool(load_));
    if (!load_) return;
    load_->object()->setParent(SpawmBotPos.get());
    load_->object()->setLocalPosition(Vec3(0));
    load_->object()->setLocalRotation(NoRotation);
    load_->ShowShadow(false);
    if (auto car = load_->object()->get<D_Car>()) car->nonExplosion = true;
}

bool BoeingRopeMove::TurnsBackEarly() const { return load_ && load_->Dead; }

Routine BoeingRopeMove::Deliver() {
    co_await DropLoad();
    co_await seconds(1);
}

void BoeingRopeMove::OnDead(bool byGun) {
    Base::OnDead(byGun);
    if (!moveBody->isSelfActive()) Cargo::Credit(Cargo::Of(botNet));  // it never set out
    startRoutine(DropLoad());
}

Routine BoeingRopeMove::DropLoad() {
    // Both Deliver and OnDead start this. Whichever comes first hides the rope before it waits, so
    // a second call ends here.
    if (!load_ || !rope->isSelfActive()) co_return;
    Hide(rope);
    Ref load(load_->object());
    load->setParent(nullptr);
    const float ground = GroundUnder(load->position());
    // Judged before the fall, from its full height: at a limit of 20, a drop of 15 is survived and
    // one of exactly 20 is not.
    const bool survives = load->position().y - ground < dropHeightDead;
    while (load->position().y > ground) {
        float height = std::max(ground, load->position().y - dropSpeed * FrameTime());
        load->setPosition(TUtilities::SetPosY(load->position(), height));
        if (height <= ground) break;
        co_await nextFrame();
    }
    // Must precede ReleaseBot, which enables a car only if it is still alive.
    if (!survives && !load_->Dead) TUtilities::ForceKill(load_);
    ReleaseBot();
}

void BoeingRopeMove::ReleaseBot() {
    auto load = std::exchange(load_, nullptr);
    load->ShowShadow(true);
    if (auto car = load->object()->get<D_Car>(); car && !load->Dead) car->EnableBot();
}

void BoeingRopeMove::onDeactivated() {
    Base::onDeactivated();
    // Otherwise a death before the next InitVehical would find the load of the previous life.
    load_ = nullptr;
}

void TransportEffect::botDieByRocket() {
    moveScript->OnDead(false);
    // The blast belongs at the body, since the unit itself stays at the landing place.
    HeliExplosion(moveScript->moveBody->position());
}

}
