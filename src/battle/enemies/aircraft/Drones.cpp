/*
 * Runs a lone drone and a swarm with its leader, and the bomber that the swarm calls. The lone
 * drone's Patrol routine decides and StateAction moves it; the two meet in life_->destination and
 * life_->dis. A swarm drone trails a point that the leader moves in its own space, fires when told
 * and reports back through CheckAllChilAttackDone. The leader alternates between flying and firing
 * until the first loss, and then sends the drones round a figure of eight. When its timer is due,
 * it halts to mark the player with lasers, and a bomber follows unless a drone is lost meanwhile.
 */
#include "battle/enemies/aircraft/Drones.h"
#include "battle/enemies/hub/EnemyFly.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/LaserBeamSetting.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Pace.h"

namespace game {

REGISTER_COMPONENT(DroneMove);
REGISTER_COMPONENT(PBRDroneMove);
REGISTER_COMPONENT(DroneEffect);
REGISTER_COMPONENT(DroneAnimatorController);
REGISTER_COMPONENT(DroneScifiMove);
REGISTER_COMPONENT(DroneScifiEFfect);
REGISTER_COMPONENT(CallFighterDropBomb);
REGISTER_COMPONENT(PBRDroneGroup);

namespace {

Burst DroneBurst(float seconds, const Ref<SceneObject>& muzzle, const Ref<SceneObject>& impact) {
    // The attack time is split evenly around the burst: with 2 seconds, one passes before it and
    // one after.
    return {.lead = seconds / 2, .tail = seconds / 2, .muzzle = muzzle, .impact = impact, .impactHeight = 0};
}

Vec3 LevelWith(const SceneObject& part, const SceneObject& target) {
    // Looking at a point on its own height turns the part in heading alone, without tipping it.
    return TUtilities::SetPosY(target.position(), part.position().y);
}

}

// ---- the lone drone

void DroneMove::InitAirPlane() {
    object()->lookAt(LevelWith(*object(), *target));
    startRoutine(Patrol());
}

Routine DroneMove::Patrol() {
    co_await seconds(0.4f);
    // The destination is chosen here and at the end of a round, so the continue below keeps the
    // lowered one.
    for (SetDestination(); !IsDead();) {
        while (life_->dis >= 0.5f && !IsDead()) co_await nextFrame();
        life_->movesIn = false;
        while (!IsDead() &&
               !TUtilities::RotaToTargetReturn(*rotaBody, LevelWith(*rotaBody, *target), rotaSpeed, 5))
            co_await nextFrame();
        // Too steep an angle from above: it sinks 2 metres and tries again. Once it is below the
        // target it stops sinking and goes on to another place without firing.
        if (!GunReaches() && object()->position().y >= target->position().y) {
            life_->destination->y -= 2;
            // StateAction measures the distance later; without this the wait above would end at
            // once on the old, small value.
            life_->dis = INFINITY;
            life_->CountTime = 0;
            continue;
        }
        if (GunReaches() && !IsDead()) {
            Show(aimSignal);
            while (!TUtilities::RotaToTargetReturn(*gunRota, target->position() + Up, rotaSpeed, 3))
                co_await nextFrame();
            // The signal stays on until the burst and its tail are over.
            co_await DroneBurst(attackTime, muzzle, bulletHitEffect).Fire(botNet);
            Hide(aimSignal);
        }
        SetDestination();
    }
}

bool DroneMove::GunReaches() const {
    // With a level gun, a target 10 metres off and 5 lower lies at about 27 degrees, out of reach;
    // after sinking 2 metres it is at about 17.
    return angleBetween(gunRota->forward(), target->position() - gunRota->position()) < 25;
}

void DroneMove::SetDestination() {
    if (IsDead()) return;
    life_->destination = TUtilities::GetBotDestinations(botNet, true);
    life_->CountTime = 0;
    life_->dis = INFINITY;
    // The object turns towards its way and would take the body along; putting the rotation back
    // leaves the body facing where it did.
    Quat body = rotaBody->rotation();
    object()->lookAt(TUtilities::SetPosY(*life_->destination, object()->position().y));
    rotaBody->setRotation(body);
}

void DroneMove::StateAction() {
    if (!life_->destination) return;
    Vec3 place = object()->position();
    life_->CountTime += 2 * FrameTime();
    life_->dis = distance(place, *life_->destination);
    // The speed limit grows by 2 metres a second each second and shrinks with the distance left.
    // With a moveSpeed of 10 it does 2 one second after the start, and 4 when 4 metres remain. It
    // gets ever slower near the end, so Patrol counts half a metre as arrived.
    life_->currentSpeed = std::min({moveSpeed, life_->CountTime, life_->dis});
    object()->setPosition(moveToward(place, *life_->destination, life_->currentSpeed * FrameTime()));
    PitchBySpeed();
}

// On the way in it rears up as it brakes.
void DroneMove::PitchBySpeed() {
    Vec3 angles = object()->eulerAngles();
    // While it gains speed, the top speed equals the current one and the nose is down. After a top
    // speed of 14, braking to 6 gives 2 * 6 - 14 = -2, nose up. In the last 5 metres it levels out
    // by 0.2 degrees a frame.
    life_->maxSpeed = std::max(life_->maxSpeed, life_->currentSpeed);
    if (!life_->movesIn)
        angles.x = std::min(5 * life_->currentSpeed, moveSpeed);
    else if (life_->dis >= 5)
        angles.x = std::min(2 * life_->currentSpeed - life_->maxSpeed, moveSpeed);
    else
        angles.x = moveToward(TUtilities::ConvertAngle180(angles.x), 0, 0.2f * framesPassed());
    object()->setRotation(euler(angles.x, angles.y, 0));
}

void PBRDroneMove::RotaOnMoveDrone(Vec3 destination) {
    Vec3 place = object()->position();
    // The curve tells how far below its own height it looks, by the distance still to go.
    float height = place.y - moveCurve.at(distance(place, destination));
    TUtilities::RotaToTarget(*object(), TUtilities::SetPosY(destination, height), 40);
    // Cancels the object's turn so that the body keeps the heading saveAngleY: with 90 saved and
    // the object at 350, the local angle is 100.
    rotaBody->setLocalEulerAngles(
        {0, TUtilities::ConvertAngle180(saveAngleY - object()->eulerAngles().y), 0});
}

void DroneEffect::InitiBot() {
    Base::InitiBot();
    if (floatBody) floatBody->setEnabled(true);
}

void DroneEffect::botDieByRocket() {
    moveScript->OnDead(false);
    if (floatBody) floatBody->setEnabled(false);
    TUtilities::SpawnHarmlessExplosion(explosionObject, object()->position());
    HeliExplosionNoDamage();
}

void DroneEffect::OnGetEffect(EffectType type, Ref<Object>) {
    if (type != EffectType::Electricity) return;
    Show(iconEffect);
    Show(StageObject(Electric));
    TUtilities::ForceKill(botNet, true);
}

void DroneAnimatorController::onFrame() {
    if (flight) animator->setFlag("IsMoving", !flight->CanStopByDistance());
}

// ---- the drone of a swarm

void DroneScifiMove::InitAirPlane() {
    Listen(botNet->SocketO_OnIsTargetOfRocket, {this, &DroneScifiMove::IsTargetOfRocket});
    object()->lookAt(LevelWith(*object(), *target));
}

void DroneScifiMove::StateAction() {
    if (!orders->group) return;
    TUtilities::RotaToTarget(*object(), LevelWith(*object(), *target), 60);
    // followPos is in the leader's space, so the formation moves and turns with it.
    Vec3 point = orders->group->object()->toWorld(orders->followPos);
    // Tilts by the way still to go, so it comes before the step that shortens it.
    SetWingRota(point);
    ToFollowPos(point);
    WatchRocket();
}

// A critically damped spring.
void DroneScifiMove::ToFollowPos(Vec3 point) {
    // This is the exact solution for the time of the frame, so a long frame can't make it burst
    // apart. From rest, 1 metre off and with a followPathValue of 0.5, about 0.41 metres are left
    // after half a second. The value must stay above zero.
    float stiffness = 2 / life_->followPathValue, fade = std::exp(-stiffness * FrameTime());
    Vec3 off = object()->position() - point;
    Vec3 drift = (life_->velocity + off * stiffness) * FrameTime();
    life_->velocity = (life_->velocity - drift * stiffness) * fade;
    object()->setPosition(point + (off + drift) * fade);
}

void DroneScifiMove::SetWingRota(Vec3 point) {
    Vec3 way = object()->toLocal(point);
    auto tiltFor = [this](float metres) {
        // Full tilt or none: within distanStartBanance it levels out, and the slerp below softens
        // the change.
        return std::abs(metres) > distanStartBanance ? std::copysign(wingMaxAngle, metres) : 0;
    };
    // Held at 1, so that a long frame ends at the tilt instead of going past it.
    auto tilt = [share = std::min(2 * wingRotaSpeed * FrameTime(), 1.f)](SceneObject& part, float pitch,
                                                                         float roll) {
        part.setLocalRotation(slerp(part.localRotation(), euler(pitch, 0, roll), share));
    };
    float pitch = tiltFor(way.z), roll = -tiltFor(way.x);
    tilt(*WingX, pitch, 0);
    tilt(*WingLY, 0, roll);
    tilt(*WingRY, 0, roll);
    tilt(*rotaBody, pitch / 2, roll / 2);
}

void DroneScifiMove::WatchRocket() {
    auto& rocket = life_->rocketTrans;
    bool flies = rocket && rocket->isActive();
    if (flies && distance(rocket->position(), object()->position()) >= distanStartAvoidRocker) return;
    // Forgotten once it is near or gone, so a rocket alarms the swarm once at most.
    rocket = nullptr;
    if (flies) orders->group->OnChilIsTargetOfRocket(*this);
}

void DroneScifiMove::Scatter(Vec3 from) {
    Vec3 place = object()->position();
    // Seen from no higher than itself, the push goes sideways or up, not down.
    from.y = std::min(from.y, place.y);
    Tween::cancelAll(*object());
    // The spring is slack at first and tightens over 2 seconds; otherwise it would pull against
    // the push.
    Tween::number(*object(), 2, 0.5f, 2, [this](float lag) { life_->followPathValue = lag; });
    Tween::position(*object(), place + normalized(place - from) * 13.f, 0.8f);
}

void DroneScifiMove::StartAttack() {
    orders->attacking = true;
    // A drone that is still aiming or firing goes on with that attack; two at once would report
    // twice.
    if (!life_->attack.isRunning()) life_->attack = startRoutine(Attack());
}

Routine DroneScifiMove::Attack() {
    co_await nextFrame();
    while (!TUtilities::RotaTurrentAndGunToTarget(*turretRota, *gunRota, target->position(), turretRotaSpeed,
                                                  turretRotaSpeed / 2, 2, 3))
        co_await nextFrame();
    co_await DroneBurst(attackTime, muzzle, bulletHitEffect).Fire(botNet);
    // Cleared before the report, which may already send the swarm on.
    orders->attacking = false;
    if (orders->group) orders->group->CheckAllChilAttackDone();
}

// A burst that this breaks off begins anew at once.
void DroneScifiMove::ShowLaser() {
    Hide(muzzle);
    // Noted before the stop, which ends the routine. Without the new start, this drone's report to
    // the leader would be lost.
    orders->attacking = life_->attack.isRunning();
    stopRoutine(life_->attack);
    if (orders->attacking) life_->attack = startRoutine(Attack());

    laserBeamSc->TurnOnLaser(2, TUtilities::Player()->position() - Up, 0.2f);
    Show(notiObj);
    callLater({this, &DroneScifiMove::HideWarning}, 7);
}

void DroneScifiMove::HidenLaser() {
    laserBeamSc->SetEndLaser();
    laserBeamSc->object()->setActive(false);
}

void DroneScifiMove::OnDead(bool byGun) {
    // Stopped along with the tweens, so that a dead drone neither fires on nor gets pushed about.
    stopRoutine(life_->attack);
    Tween::cancelAll(*object());
    HidenLaser();
    HideWarning();
    Base::OnDead(byGun);
}

// ---- the bomber that they call

void CallFighterDropBomb::SpawmFighter() {
    auto player = TUtilities::Player();
    if (!FighterSource || !player) return;
    Vec3 end = TUtilities::GetPosAroundTarget(*player, 180, 500, airPlaneHeight);
    Ref<SceneObject> fighter = instantiate(FighterSource);
    // Start and end lie on opposite sides, 500 metres out, so the straight way of 1000 metres
    // leads over the player's place. SpawmBomb counts on that length.
    fighter->setPosition(TUtilities::GetPosAroundTarget(*player, 0, 500, airPlaneHeight));
    fighter->lookAt(end);
    fighter->setActive(true);
    Tween::position(*fighter, end, moveTime).whenDone([fighter] { destroy(fighter); });
    startRoutine(SpawmBomb(fighter));
}

// A wait ends up to a frame late, and the fighter is fast: each bomb leaves where it was due.
Routine CallFighterDropBomb::SpawmBomb(Ref<SceneObject> fighter) {
    const float pace = 1000 / moveTime;
    // Halfway it is over the player, and the first bomb is due that much earlier. With a moveTime
    // of 10 and a distance of 150, the pace is 100 and the bomb is due after 5 - 1.5 = 3.5
    // seconds. Later ones are counted from the due time, so late frames don't add up.
    double due = world().exactTime() + moveTime * 0.5f - distanceStartSpawmBomd / pace;
    for (int left = numberBombDrops; left > 0; --left, due += dropBombDelay) {
        co_await seconds(float(due - world().exactTime()));
        auto aimAhead = [left](int, const Ref<SceneObject>& bomb) {
            // Of five bombs the first aims 20 metres ahead of the player and the last 4, each
            // turned aside by up to 30 degrees.
            Vec3 ahead = TUtilities::Player()->forward() * float(left * 4);
            bomb->get<RocketMove>()->SetAddPosTarget(euler(0, float(random().range(-30, 30)), 0) * ahead);
        };
        const float late = float(world().exactTime() - due);
        const Salvo bomb{.rocket = bombSource,
                         .points = {fighter},
                         .kind = RocketKind::Bomb,
                         .speed = BombDropSpeed,
                         .offset = fighter->forward() * (-pace * late),
                         .facesTarget = true,
                         .launched = aimAhead};
        co_await bomb.Fire(botNet);
    }
}

// ---- the leader

void PBRDroneGroup::InitAirPlane() {
    object()->lookAt(target->position());
    // Hits on the leader are scaled to nothing; ShowLosses lowers its health instead.
    botNet->totalDamageScale = 0;
    MoveOn();
    life_->type = std::exchange(Stats()->Type, int(EnemyType::StaticObject));  // nobody's target
    // MoveOn has just set this to zero; at 40 the first flight starts without the slow gain in
    // speed, up to a moveSpeed of 40.
    life_->CountTime = 40;
    SpawnDrones();
    // Without drones no death would come to end the group.
    if (Drones().empty()) End();
}

// The round waits for a kill of the type that it sent.
void PBRDroneGroup::End() {
    Stats()->Type = life_->type;
    Group::End(botNet);
}

void PBRDroneGroup::SpawnDrones() {
    static constexpr float Depths[] = {-5, 0, 5, 5};
    auto cargo = Cargo::Of(botNet);
    for (int index = 0; index < cargo.size(); ++index) {
        // Five places to a circle, 72 degrees apart. The sixth drone has the angle of the first
        // but stands at depth 0 instead of -5.
        Vec3 place = euler(0, 0, float(index) * 72) * (Up * 3.f) + Forward * (index < 4 ? Depths[index] : 0);
        auto member = life_->drones.Add(cargo[index], object()->toWorld(place * spread));
        auto drone = member ? member->object()->get<DroneScifiMove>() : nullptr;
        // Such a member still counts in the swarm's health, but gets no orders.
        if (!drone) continue;
        drone->object()->setPosition(object()->toWorld(place * spread));
        drone->orders->group = Ref(this);
        drone->orders->followPos = place * spread;
        Listen(member->IsDead, {this, &PBRDroneGroup::OnChilDroneDead});
    }
    // Taken once the swarm is complete, as the whole against which losses are measured.
    life_->fullHealth = life_->drones.Health();
}

std::vector<Ref<DroneScifiMove>> PBRDroneGroup::Drones() const {
    // A fresh list at each call, so a death during a loop over it doesn't disturb the loop.
    std::vector<Ref<DroneScifiMove>> drones;
    for (auto& member : life_->drones.Living())
        if (auto drone = member->object()->get<DroneScifiMove>()) drones.push_back(drone);
    return drones;
}

void PBRDroneGroup::StateAction() {
    if (IsDead()) return life_->drones.KillAll();
    ShowLosses();
    life_->CountTimeCallFighterDelay += FrameTime();
    if (life_->StopToShowLaser) return;
    // Firing has no branch: the leader hangs still until the drones have reported.
    if (life_->doing == Doing::Flying)
        DroneMoveOnLive();
    else if (life_->doing == Doing::JoiningEight)
        MoveChilToStartPath();
    else if (life_->doing == Doing::FlyingEight)
        MoveChilFollowPath();
}

// Its own bar, which is a boss's, tells what is left of the swarm.
void PBRDroneGroup::ShowLosses() {
    // With 100 of 400 health left and a bar of 1000, the bar should show 250; at 400 it loses 150.
    // The floor of 1 keeps the leader alive until End.
    float share = float(life_->drones.Health()) / float(std::max(life_->fullHealth, 1));
    int lost = botNet->Health - std::max(int(share * float(Stats()->health)), 1);
    if (lost > 0) Hurt(lost, false);
}

void PBRDroneGroup::MoveOn() {
    // After a loss it picks no new places; the figure of eight takes over.
    if (life_->HaveChildead) return;
    life_->destination = TUtilities::GetBotDestinations(botNet);
    life_->CountTime = 0;
    life_->doing = Doing::Flying;
}

void PBRDroneGroup::DroneMoveOnLive() {
    Vec3 place = object()->position();
    float left = distance(place, life_->destination);
    life_->CountTime += 2 * FrameTime();
    tempMoveSpeed = std::min({moveSpeed, life_->CountTime, left});
    object()->setPosition(moveToward(place, life_->destination, tempMoveSpeed * FrameTime()));
    TUtilities::RotaToTarget(*object(), target->position(), 40);
    if (left <= 1) Arrive();
}

void PBRDroneGroup::Arrive() {
    life_->doing = Doing::Firing;
    life_->numberChilAttackDone = 0;
    // Asked first, because a marking that is due sets the state back to Flying, and then the
    // drones hold their fire.
    bool marks = StartAttackLaserIfDue();
    if (life_->HaveChildead) return SetBotMoveEightNumberPath();
    if (!marks)
        for (auto& drone : Drones()) drone->StartAttack();
}

void PBRDroneGroup::CheckAllChilAttackDone() {
    // Compared with the drones alive now. Reports during the figure of eight are counted too, but
    // MoveOn then returns at once.
    if (++life_->numberChilAttackDone != int(Drones().size())) return;
    Log::info("Đếm xong số drone bắn = số lượng drone");  // all drones have fired
    MoveOn();
}

bool PBRDroneGroup::StartAttackLaserIfDue() {
    if (life_->CountTimeCallFighterDelay < timeCallFighterDelay) return false;
    life_->CountTimeCallFighterDelay = 0;
    life_->marking = startRoutine(MarkPlayer());
    MoveOn();
    return true;
}

Routine PBRDroneGroup::MarkPlayer() {
    // Halts the leader's flight; the timer for the next marking runs on.
    life_->StopToShowLaser = true;
    for (auto& drone : Drones()) drone->ShowLaser();
    co_await seconds(timeShowLaser);
    life_->StopToShowLaser = false;
    callFighter->SpawmFighter();
    for (auto& drone : Drones()) drone->HidenLaser();
}

void PBRDroneGroup::OnChilIsTargetOfRocket(const DroneScifiMove& threatened) {
    for (auto& drone : Drones())
        if (drone.get() != &threatened) drone->Scatter(object()->position());
}

// A loss breaks the marking off: no bomber comes.
void PBRDroneGroup::OnChilDroneDead(bool dead) {
    if (!dead) return;
    Log::info("Have Chil Dead !!!");
    stopRoutine(life_->marking);
    // The stopped routine can't clear this any more, and the leader would hang still for good.
    life_->StopToShowLaser = false;
    if (Drones().empty()) return End();
    for (auto& drone : Drones()) drone->HidenLaser();
    // The first loss alone changes the course. A leader in flight goes on to its destination, and
    // Arrive starts the figure of eight there.
    if (!std::exchange(life_->HaveChildead, true) && life_->doing != Doing::Flying)
        SetBotMoveEightNumberPath();
}

void PBRDroneGroup::SetBotMoveEightNumberPath() {
    struct Knot {
        Vec3 place, heading;
    };
    // Two loops that meet in the middle, each with its own tilt in depth. The tangents reach 1.8
    // to either side of a knot, before spread is applied.
    static constexpr Knot Eight[] = {{{0, 0, 0}, {0, -1, 0}}, {{2.5f, -2.5f, 2.5f}, {1, 0, 0}},
                                     {{5, 0, 0}, {0, 1, 0}},  {{2.5f, 2.5f, -2.5f}, {-1, 0, 0}},
                                     {{0, 0, 0}, {0, -1, 0}}, {{-2.5f, -2.5f, -2.5f}, {-1, 0, 0}},
                                     {{-5, 0, 0}, {0, 1, 0}}, {{-2.5f, 2.5f, 2.5f}, {1, 0, 0}}};
    auto points = List<BezierPointValue>::empty();
    for (auto& [place, heading] : Eight)
        points.add({.Pos = place * spread,
                    .ForwardTangent = (place + heading * 1.8f) * spread,
                    .BackTangent = (place - heading * 1.8f) * spread});
    life_->path = BezierTrans(points);
    float share = 0;
    // The drones start a tenth of the way apart: 0, 0.1, 0.2 and so on.
    for (auto& drone : Drones()) drone->orders->pathPercent = std::exchange(share, share + 0.1f);
    life_->doing = Doing::JoiningEight;
}

void PBRDroneGroup::MoveChilToStartPath() {
    bool allThere = true;
    for (auto& drone : Drones()) {
        Vec3 &marker = drone->orders->followPos, start = PointOfEight(drone->orders->pathPercent);
        marker = moveToward(marker, start, 2 * spread * FrameTime());
        allThere &= distance(marker, start) <= 0.1f;
    }
    // Waits for the last one, so that they set off with their distances right.
    if (allThere) life_->doing = Doing::FlyingEight;
}

void PBRDroneGroup::MoveChilFollowPath() {
    // Gains 0.06 of a round per second over 100 frames, up to speedMoveEight, so the markers don't
    // jump away from the drones.
    life_->UpSpeedOnMoveFollowPath =
        std::min(life_->UpSpeedOnMoveFollowPath + 0.0006f * framesPassed(), speedMoveEight);
    // The markers stay where they are while the player is marked, and the round goes on from
    // there.
    if (StartAttackLaserIfDue()) return;
    for (auto& drone : Drones()) {
        float& share = drone->orders->pathPercent;
        share += FrameTime() * life_->UpSpeedOnMoveFollowPath;
        if (share > 1) share = 0;
        drone->orders->followPos = PointOfEight(share);
        // Two short stretches of the round; at 0.1 of a round a second, each lasts half a second.
        // The flag keeps a drone from being started again while it fires.
        if (((share > 0.5f && share < 0.55f) || share > 0.95f) && !drone->orders->attacking)
            drone->StartAttack();
    }
}

}
