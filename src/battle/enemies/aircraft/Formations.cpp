/*
 * Brings groups of planes into battle under leaders and steers them. A leader reads its cargo and
 * spawns planes, then either flies them as its children or sends them off and merely waits for
 * their deaths. The circuit is a state machine: one point is steered for each frame, and arrival
 * picks the next; the torpedo flight adds its drop and its strafing run on top, reading the same
 * circuit state. A leader ends once none of its planes is living, and since no death would report
 * an empty cargo, that check also runs straight after spawning.
 */
#include "battle/enemies/aircraft/Formations.h"
#include "battle/enemies/aircraft/Fighters.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/CameraManager.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Pace.h"
#include "engine/sound/SoundSource.h"

namespace game {

REGISTER_COMPONENT(AircraftGroupMove);
REGISTER_COMPONENT(PlaneMoveController);
REGISTER_COMPONENT(PlaneAnimatorController);
REGISTER_COMPONENT(SwordfishFlyAsGroup);
REGISTER_COMPONENT(SwordFishBehaviour);
REGISTER_COMPONENT(FokkerDVII_Group);
REGISTER_COMPONENT(ZirkurRosariusGroup);

namespace {

using Places = Vec2[6][6];  // right and forward, by the number of planes

// The total picks the row and must be at least 1. Beyond six planes both numbers are capped, so of
// eight planes the last three share the sixth place. In a row of three, index 1 gives (-7, -4.5),
// which becomes x -7 and z -4.5.
Vec3 PlaceIn(const Places& places, int total, int index) {
    Vec2 place = places[std::min(total, 6) - 1][std::min(index, 5)];
    return {place.x, 0, place.y};
}

// Returns null when nothing was spawned. A member without an AircraftTBFMove still joins, but is
// not told its place.
Ref<BotNetwork> AddPlane(Group& group, const Ref<BotSpawnConfig>& entry, SceneObject& leader, Vec3 place) {
    auto member = group.AddInFormation(entry, leader, place);
    if (auto plane = member ? member->object()->get<AircraftTBFMove>() : nullptr)
        plane->SetAirPlaneOnGroup(place);
    return member;
}

// A plane's own death may wait for the bullet camera; it must not be put away with its leader meanwhile.
void LetTheDeadGo(SceneObject& leader) {
    // Backwards, because letting a child go shortens the list that is being walked.
    for (int index = leader.childCount() - 1; index >= 0; --index)
        if (auto member = leader.child(index)->get<BotNetwork>(); member && member->Dead)
            member->object()->setParent(nullptr);
}

}

// ---- the formation

Vec3 AircraftGroupMove::SpawmAirplanes(int total, int index) {
    static const Places Formation = {{{0, 0}},
                                     {{7, 0}, {-7, 0}},
                                     {{0, 4.5f}, {-7, -4.5f}, {7, -4.5f}},
                                     {{0, 9}, {-7, 0}, {7, 0}, {0, -9}},
                                     {{0, 11}, {-14, 0}, {0, 0}, {14, 0}, {0, -11}},
                                     {{0, 9}, {7, 0}, {-7, 0}, {14, -9}, {0, -9}, {-14, -9}}};
    return PlaceIn(Formation, total, index);
}

void AircraftGroupMove::InitAirPlane() {
    auto cargo = Cargo::Of(botNet);
    // The cargo's size sets how many planes come, but each is built from its first entry.
    for (int index = 0; index < cargo.size(); ++index)
        if (auto member =
                AddPlane(planes_->group, cargo.first(), *object(), SpawmAirplanes(cargo.size(), index)))
            Listen(member->IsDead, {this, &AircraftGroupMove::OnchildDead});
    Listen(botNet->IsDead, {this, &AircraftGroupMove::OnLeaderDead});
    Base::InitAirPlane();
    if (planes_->group.Living().isEmpty()) Group::End(botNet);
}

AirPlaneMoveBase::Posture AircraftGroupMove::PostureOfLeg() const {
    Posture posture = Base::PostureOfLeg();
    // On the two legs that line up an attack the nose moves at 0.6; elsewhere the speed of the
    // base applies. The pitch itself comes from the base on each leg.
    bool linesUp = life_->currentState == State::ToGunAttackPos || life_->currentState == State::ToDropBomb;
    return {0.6f, 35, linesUp ? 0.6f : posture.pitchSpeed, posture.pitch};
}

void AircraftGroupMove::StateAction() {
    // The leader moves first, so that the planes copy this frame's height and tilt and not the
    // last one's.
    Base::StateAction();
    for (auto& member : planes_->group.Living()) {
        SceneObject& plane = *member->object();
        plane.setPosition(TUtilities::SetPosY(plane.position(), object()->position().y));
        if (auto move = plane.get<AircraftTBFMove>())
            move->rotaBody->setLocalRotation(rotaBody->localRotation());
    }
}

void AircraftGroupMove::SetAttackGun() {
    for (auto& member : planes_->group.Living())
        if (auto plane = member->object()->get<AircraftTBFMove>()) plane->SetAttackGun();
}

void AircraftGroupMove::SetAttackBazoka() {
    for (auto& member : planes_->group.Living())
        if (auto plane = member->object()->get<AircraftTBFMove>()) plane->SetAttackBazoka();
}

void AircraftGroupMove::OnchildDead(bool dead) {
    if (!dead) return;
    // The dead go first, so that neither ending the leader nor closing the ranks touches a plane
    // that is still showing its death.
    LetTheDeadGo(*object());
    if (planes_->group.Living().isEmpty()) return Group::End(botNet);
    planes_->group.CloseRanks(&AircraftGroupMove::SpawmAirplanes, 4);
}

void AircraftGroupMove::OnLeaderDead(bool dead) {
    if (!dead) return;
    planes_->group.KillAll();
    OnDead(false);
}

// ---- the circuit around the turret

void PlaneMoveController::onActivated() {
    Base::onActivated();
    SetUpLate({this, &PlaneMoveController::LayOutCircuit});
}

// Takes the height before the distance, while GetPosAroundTarget wants the distance first. All are
// floats, so the compiler won't notice a swap.
Vec3 PlaneMoveController::PointAt(float angle, float height, float distance) const {
    return TUtilities::GetPosAroundTarget(*circuit_->turretTrans, angle, distance, height);
}

void PlaneMoveController::LayOutCircuit() {
    // Must come first: PointAt measures from it, and onFrame idles while it is null. The points
    // are worked out once and do not follow the player afterwards.
    circuit_->turretTrans = TUtilities::Player();
    circuit_->speed = speedFly;
    circuit_->attackPoint1 = PointAt(-60, 40, 150);
    circuit_->attackPoint2 = PointAt(60, 60, 150);
    circuit_->behindPos1 = PointAt(150, 60, 70);
    circuit_->behindPos2 = PointAt(-150, 60, 70);
    circuit_->fakePoint = PointAt(180, 60, 80);
    Vec3 foot = circuit_->turretTrans->root()->position();
    circuit_->dropPos = foot + Up * 50.f;
    // An absolute height, unlike the drop point, which is measured from the foot. With the foot at
    // 12 the drop is at 62 and this at 30.
    circuit_->firePos = TUtilities::SetPosY(foot, 30);
}

void PlaneMoveController::onFrame() {
    if (!circuit_->turretTrans) return;
    using enum GetCurrentPos;
    // FakePos is just the way in. After it the round is AttackPos1, DropPos, BehindPos1,
    // AttackPos2, FirePos, BehindPos2, and AttackPos1 again.
    switch (circuit_->currentPos) {
    case FakePos:
        return FlyTo(circuit_->fakePoint, AttackPos1);
    case AttackPos1:
        return FlyTo(circuit_->attackPoint1, DropPos);
    case DropPos:
        return FlyTo(circuit_->dropPos, BehindPos1);
    case BehindPos1:
        return FlyTo(circuit_->behindPos1, AttackPos2);
    case AttackPos2:
        return FlyTo(circuit_->attackPoint2, FirePos);
    case BehindPos2:
        // Undoes what AttackPass left behind: the lined-up mark, which would shut off the long
        // approach of the next pass, and the lowered speed.
        circuit_->isShoot = false;
        circuit_->speed = 30;
        return FlyTo(circuit_->behindPos2, AttackPos1);
    case FirePos:
        return AttackPass();
    }
}

void PlaneMoveController::Advance() {
    object()->setPosition(object()->position() + object()->forward() * (circuit_->speed * FrameTime()));
}

void PlaneMoveController::FlyTo(Vec3 point, GetCurrentPos next) {
    // On the way to the drop the planes keep the bank of the leg before.
    if (circuit_->currentPos != GetCurrentPos::DropPos) circuit_->curPos = point;
    // The turn of a circle through the point; a point dead astern would give none at all.
    Vec3 way = point - object()->position();
    // A circle that touches the nose and passes through a point at distance d turns by 2 * speed *
    // sin(off) / d radians a second, or about 115 times that fraction without the 2 in degrees. At
    // speed 30, 60 metres off and square to the side, that is 57.5 degrees a second. The floor of
    // 1 keeps the division finite at the point itself.
    float off = std::min(angleBetween(object()->forward(), way), 90.f);
    float turn = 115 / std::max(length(way), 1.f) * circuit_->speed * std::sin(glm::radians(off));
    TUtilities::RotaToTarget(*object(), point, turn);
    Advance();
    // The radius grows with the step, so that a slow frame can't carry the plane across the point
    // unnoticed: at speed 30 a frame of 0.1 seconds covers 3 metres.
    if (distance(object()->position(), point) <= std::max(1.5f, circuit_->speed * FrameTime()))
        circuit_->currentPos = next;
}

void PlaneMoveController::AttackPass() {
    SceneObject& plane = *object();
    Vec3 toTurret = circuit_->turretTrans->position() - plane.position();
    // Far out it heads for the fire point at full speed. Once isShoot is set this branch stays
    // shut for the rest of the pass.
    if (distance(plane.position(), circuit_->firePos) > 110 && !circuit_->isShoot) {
        TUtilities::RotaToTarget(plane, circuit_->firePos, 40);
        return Advance();
    }
    circuit_->speed = lerp(circuit_->speed, 20, eased(0.008f));
    TUtilities::RotaToTargetSlerp(plane, circuit_->turretTrans->position(), eased(0.03f));
    if (angleBetween(plane.forward(), toTurret) < 1) {
        // Works against the pull towards 20 above, so while the nose stays on the player the speed
        // settles near 25.
        circuit_->speed = lerp(circuit_->speed, 30, eased(0.008f));
        circuit_->isShoot = true;
    }
    Advance();
    // Measured over the ground, so the height of the pass does not delay its end.
    if (length(TUtilities::SetPosY(toTurret, 0)) < 10) circuit_->currentPos = GetCurrentPos::BehindPos2;
}

void PlaneAnimatorController::onActivated() {
    Base::onActivated();
    Listen(botNet->Fire, {this, &PlaneAnimatorController::OnFire});
    Listen(botNet->IsDead, {this, &PlaneAnimatorController::OnDead});
}

void PlaneAnimatorController::OnFire() {
    if (animator) animator->setTrigger("IsFire");
}

// Waits frame by frame until the bullet camera allows it, then changes clip and engine sound
// together. A false value turns both back.
Routine PlaneAnimatorController::ShowDeath(bool dead) {
    while (!CameraManager::MayShowDeath()) co_await nextFrame();
    if (animator) animator->setFlag("IsDead", dead);
    if (planeAudio) planeAudio->setEnabled(!dead);
}

// ---- the flight

Vec3 SwordfishFlyAsGroup::posBotSpawn(int total, int index) {
    static const Places Flight = {{{0, 9}},
                                  {{-9, 0}, {9, 0}},
                                  {{0, 9}, {-9, 0}, {9, 0}},
                                  {{0, 9}, {-9, 0}, {9, 0}, {0, -9}},
                                  {{0, 9}, {-9, 0}, {9, 0}, {-9, -9}, {9, -9}},
                                  {{0, 9}, {-9, 0}, {9, 0}, {0, -9}, {18, -18}, {-18, -18}}};
    return PlaceIn(Flight, total, index);
}

void SwordfishFlyAsGroup::InitPlane() {
    auto cargo = Cargo::Of(botNet);
    // Each plane has an entry of its own here, and its place goes by that entry's index, not by
    // the order of spawning.
    for (int index = cargo.size() - 1; index >= 0; --index)
        AddPlane(planes_->group, cargo[index], *object(), posBotSpawn(cargo.size(), index));
}

void SwordFishBehaviour::LayOutCircuit() {
    // The base supplies the player, the speed and the fire point, which stay; the other points are
    // replaced below.
    Base::LayOutCircuit();
    circuit_->attackPoint1 = PointAt(-60, 35, 200);
    circuit_->attackPoint2 = PointAt(50, 35, 200);
    circuit_->behindPos1 = PointAt(150, 50, 120);
    circuit_->behindPos2 = PointAt(-150, 50, 120);
    circuit_->fakePoint = PointAt(180, 45, 80);
    circuit_->dropPos = circuit_->turretTrans->root()->position() + Up * 30.f;
    // The unit takes its place and heading before the planes are hung on it.
    object()->setPosition(PointAt(25, 45, 240));
    object()->lookAt(circuit_->fakePoint);
    flight->InitPlane();
    for (auto& member : flight->Living())
        Listen(member->IsDead, {this, &SwordFishBehaviour::CheckMasterMind});
    CheckMasterMind(true);
}

void SwordFishBehaviour::ForEachPlane(const Action<void(SwordfishMove&)>& order) const {
    for (auto& member : flight->Living())
        if (auto plane = member->object()->get<SwordfishMove>()) order(*plane);
}

void SwordFishBehaviour::onFrame() {
    if (!circuit_->turretTrans) return;
    // Comes first, as it sets the point towards which the planes bank and may change the leg that
    // the two attacks test.
    Base::onFrame();
    ForEachPlane([this](SwordfishMove& plane) { plane.RotateOnZ(*object(), circuit_->curPos); });
    ShootBullet();
    DropBoom();
}

void SwordFishBehaviour::DropBoom() {
    Vec3 toPlayer = circuit_->turretTrans->position() - object()->position();
    if (circuit_->currentPos != GetCurrentPos::DropPos || life_->isDropBoom) return;
    // Within 80 metres, height included, and with the player still ahead.
    if (length(toPlayer) > 80 || dot(object()->forward(), toPlayer) <= 0) return;
    ForEachPlane([](SwordfishMove& plane) {
        plane.ReBalanceRotation();
        plane.SetAttackBazoka();
    });
    life_->isDropBoom = true;
    // Drop and strafing run arm each other: this readies the guns, and ShootBullet readies the
    // next drop.
    life_->Shoot = false;
}

// In the first moment on target each plane fires a burst at every frame.
void SwordFishBehaviour::ShootBullet() {
    Vec3 toPlayer = circuit_->turretTrans->position() - object()->position();
    if (circuit_->currentPos == GetCurrentPos::FirePos && !life_->Shoot &&
        angleBetween(object()->forward(), toPlayer) <= 5) {
        // Counts in nominal frames, so the number of bursts does not hang on the frame rate: a
        // frame worth two gives two bursts, one worth a half is saved up. The 0.99 forgives
        // rounding.
        for (life_->bursts += framesPassed(); life_->bursts > 0.99f; --life_->bursts)
            ForEachPlane([](SwordfishMove& plane) { plane.SetAttackGun(); });
        ForEachPlane([](SwordfishMove& plane) { plane.ReBalanceRotation(); });
        callLater({this, &SwordFishBehaviour::EndShooting}, 0.3f);
        life_->isDropBoom = false;
    }
    // Breaks off as soon as the burst is over, without waiting for AttackPass to come within 10
    // metres.
    if (life_->Shoot && circuit_->currentPos == GetCurrentPos::FirePos)
        circuit_->currentPos = GetCurrentPos::BehindPos2;
}

void SwordFishBehaviour::CheckMasterMind(bool dead) {
    LetTheDeadGo(*object());
    if (dead && flight->Living().isEmpty()) PutAway();
}

// ---- the pincers

void FokkerDVII_Group::onActivated() {
    Base::onActivated();
    SetUpLate({this, &FokkerDVII_Group::Launch});
}

void FokkerDVII_Group::Launch() {
    auto cargo = Cargo::Of(botNet);
    Vec3 place = object()->position();
    // Stops short of the last entry. With a cargo of three, entry 0 goes left, entry 1 right, and
    // entry 2 starts below from a fixed point.
    for (int index = 0; index + 1 < cargo.size(); ++index)
        if (auto member = Cargo::Spawn(cargo[index], place))
            if (auto plane = member->object()->get<OneSidedPlaneMove>()) plane->SetSide(index % 2 == 0);
    if (cargo.size() > 2) Cargo::Spawn(cargo[2], {550, 300, 56.4f});
    Group::End(botNet);
}

void ZirkurRosariusGroup::onActivated() {
    Base::onActivated();
    SetUpLate({this, &ZirkurRosariusGroup::Launch});
}

void ZirkurRosariusGroup::Launch() {
    bool isLeft = true;
    for (auto& entry : Cargo::Of(botNet)) {
        auto member = planes_->group.Add(entry, object()->position());
        if (!member) continue;
        // The left side is used up by the first plane that takes it; an entry that failed to spawn
        // leaves it for the next.
        if (auto plane = member->object()->get<OneSidedPlaneMove>())
            plane->SetSide(std::exchange(isLeft, false));
        Listen(member->IsDead, {this, &ZirkurRosariusGroup::OnPlaneDead});
    }
    OnPlaneDead(true);
}

void ZirkurRosariusGroup::OnPlaneDead(bool dead) {
    if (dead && planes_->group.Living().isEmpty()) Group::End(botNet);
}

}
