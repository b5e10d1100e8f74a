/*
 * Flies attack planes round the player in a repeating loop: SetState changes legs when one is
 * done, and StateAction flies the current one with the posture that PostureOfLeg gives. The legs
 * between attacks come from the table Plan. An attack is opened by StartRun, watched by Run at
 * each decision and closed by TurnAway, which leads back into the table. The torpedo plane adds
 * bomb doors to these steps, and the jet mixes bombs into its gun run. The state OnGroup turns
 * this steering off, so that a leader can place the plane.
 */
#include "battle/enemies/aircraft/CircuitPlanes.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Pace.h"
#include "engine/view/LineRenderer.h"

namespace game {

REGISTER_COMPONENT(AttackCircuitMove);
REGISTER_COMPONENT(AircraftTBFMove);
REGISTER_COMPONENT(AircraftTBFEffect);
REGISTER_COMPONENT(SwordfishMove);
REGISTER_COMPONENT(SwordfishEffect);
REGISTER_COMPONENT(BF109zMove);
REGISTER_COMPONENT(BF109zEffect);
REGISTER_COMPONENT(AircraftMe262Move);
REGISTER_COMPONENT(Aircraft_Me262Effect);

namespace {
constexpr float RunLength = 30;  // metres from the attack to the turn
}

void AttackCircuitMove::InitAirPlane() {
    if (life_->currentState == State::OnGroup) return;
    FlyTo(AirPlanePosType::LeftRightPos, Side::Same);
    FaceDestination();
}

void AttackCircuitMove::SetState() {
    using enum AirPlanePosType;
    // A row names the leg just flown, the place and side to fly to next, and the state for that
    // flight. The run states have no row because they are handled before the table is asked.
    static constexpr Leg<State> Plan[] = {
        {State::ToBeginPos, BehindPos, Side::Same, State::ToBehindMountain},
        {State::ToBehindMountain, LeftRightPos, Side::Other, State::AroundPos},
        {State::ToBehindAfterAttack, LeftRightPos, Side::Other, State::AroundPos},
        {State::AroundPos, GunAttackPos, Side::Same, State::ToGunAttackPos}};
    State state = life_->currentState;
    if (state == State::OnGroup) return;
    SetTempRotaSpeed(90, 10);
    if (state == State::ToTarget || state == State::ToDropBomb) return Run(state == State::ToTarget);
    if (state == State::ToGunAttackPos && Reached()) return StartRun(ChoosesGuns());
    // FollowPlan changes currentState, so the copy taken above tells which leg has ended; the bomb
    // is back once the plane has got away from its attack.
    if (FollowPlan(Plan, life_->currentState) && state == State::ToBehindAfterAttack) Rearm();
}

// A share of 0.7 gives guns in about seven runs of ten.
bool AttackCircuitMove::ChoosesGuns() const { return random().range(0.f, 1.f) <= GetAttackTypePecent(0); }

void AttackCircuitMove::StartRun(bool guns) {
    FlyToTarget(guns ? 5 : attackBombHight);
    Show(runSignal);
    life_->currentState = guns ? State::ToTarget : State::ToDropBomb;
}

void AttackCircuitMove::Run(bool guns) {
    float range = guns ? disStartGunAttack : dropBombDis;
    bool over = Reached(range - RunLength);
    // The flag is set by the test itself, so a run attacks once however many decisions fall within
    // range. The turn comes afterwards, as TurnAway clears the flag for the next run.
    if (des.distance < range && !std::exchange(life_->attackOnCurrentTurn, true))
        guns ? SetAttackGun() : SetAttackBazoka();
    if (over) TurnAway(guns ? Side::Other : Side::Same);
}

void AttackCircuitMove::TurnAway(Side side) {
    FlyTo(AirPlanePosType::BehindAfterAttackPos, side);
    Hide(runSignal);
    life_->attackOnCurrentTurn = false;
    life_->currentState = State::ToBehindAfterAttack;
}

AirPlaneMoveBase::Posture AttackCircuitMove::PostureOfLeg() const {
    switch (life_->currentState) {
    case State::ToBeginPos:
        return {};
    case State::AroundPos:
        return {0.6f, 35};
    case State::ToTarget:
        // With the default of 80 it holds its pitch until 110 metres, and then noses over.
        return {.pitchSpeed = des.distance < disStartGunAttack + RunLength ? 1.8f : 0, .pitch = 10};
    case State::ToGunAttackPos:
    case State::ToDropBomb:
        return {.pitchSpeed = 1};
    default:
        return {.pitchSpeed = 1.2f};
    }
}

void AttackCircuitMove::StateAction() {
    if (life_->currentState != State::OnGroup) Fly(PostureOfLeg());
}

void AttackCircuitMove::OnDead(bool byGun) {
    Hide(runSignal);
    Tween::cancelAll(*object());
    Base::OnDead(byGun);
}

// ---- the torpedo planes

void AircraftTBFMove::SetAirPlaneOnGroup(Vec3 localPos) {
    // Set before the place, this keeps InitAirPlane, SetState and StateAction from steering it.
    life_->currentState = State::OnGroup;
    object()->setLocalPosition(localPos);
}

void AircraftTBFMove::SetAttackGun() {
    if (IsDead()) return;
    startRoutine(Burst{.lead = 0.3f, .tail = 1, .muzzle = muzzle, .impact = bulletHitEffect}.Fire(botNet));
}

void AircraftTBFMove::SetAttackBazoka() {
    if (IsDead() || !bombStartPos) return;
    // On a bomb run the hanging bomb disappears as it is dropped, until Rearm shows it again. The
    // jet's bombs during a gun run leave it in view.
    Salvo{.rocket = bombSource,
          .points = {bombStartPos},
          .kind = RocketKind::Bomb,
          .speed = 40,
          .facesTarget = true,
          .hidesPoint = life_->currentState == State::ToDropBomb}
        .Launch(botNet, 0);
    SetDoorDropBomb(false);
}

void AircraftTBFMove::StartRun(bool guns) {
    Base::StartRun(guns);
    if (!guns) SetDoorDropBomb(true);
}

void AircraftTBFMove::SetDoorDropBomb(bool open) {
    if (!doorDropBombL || !doorDropBombR) return;
    // The two doors turn by opposite angles. Opening takes doorOpenTime, closing a fixed 2
    // seconds.
    float angle = open ? doorAngle : 0, seconds = open ? doorOpenTime : 2;
    Tween::localRotation(*doorDropBombL, Vec3(0, 0, -angle), seconds);
    Tween::localRotation(*doorDropBombR, Vec3(0, 0, angle), seconds);
}

void SwordfishMove::RotateOnZ(const SceneObject& flight, Vec3 point) {
    Vec3 way = TUtilities::SetPosY(point - flight.position(), 0);
    // The bank grows with the turn still to make, up to 30 degrees: a point 50 degrees to the
    // right gives -30, one 10 degrees to the left gives 10.
    float angle = std::min(angleBetween(way, flight.forward()), 30.f);
    RollTowards(dot(way, flight.right()) > 0 ? -angle : angle);
}

void SwordfishMove::RollTowards(float degrees) {
    Vec3 angles = object()->localEulerAngles();
    // An angle of 350 is read as -10, so the roll goes back the short way instead of nearly all
    // round.
    angles.z = lerp(TUtilities::ConvertAngle180(angles.z), degrees, eased(0.008f));
    object()->setLocalEulerAngles(angles);
}

// ---- the jet

void GrowTrails(const List<Ref<TrailRenderer>>& trails, float seconds) {
    for (auto& trail : trails) trail->seconds = std::clamp(trail->seconds + seconds, 0.f, 0.8f);
}

void AircraftMe262Move::onActivated() {
    Base::onActivated();
    bomDropOncurrentTurn_ = false;
    // GrowTrails keeps a trail at no more than 0.8 seconds, so taking off a whole one empties it.
    GrowTrails(smokeTrails, -1);
}

void AircraftMe262Move::StateAction() {
    if (life_->currentState == State::ToGunAttackPos) GrowTrails(smokeTrails, -0.01f * framesPassed());
    // From nothing, a trail reaches its full 0.8 seconds in 80 frames.
    if (life_->currentState == State::ToTarget) GrowTrails(smokeTrails, 0.01f * framesPassed());
    Base::StateAction();
}

void AircraftMe262Move::StartRun(bool guns) {
    Base::StartRun(guns);
    // The base has opened the doors for a bomb run already; the jet needs them on a gun run too.
    if (guns) SetDoorDropBomb(true);
    bomDropOncurrentTurn_ = false;
}

void AircraftMe262Move::Run(bool guns) {
    if (!guns) return Base::Run(false);
    bool over = Reached(disStartGunAttack - RunLength);
    if (des.distance < disStartGunAttack && !std::exchange(life_->attackOnCurrentTurn, true)) SetAttackGun();
    // With the defaults one bomb goes below 75 metres and another at the turn, at 50. If both fall
    // into the same decision, one goes. The exchange stands first so that the flag is set in
    // either case.
    if (des.distance < dropBombDis && (!std::exchange(bomDropOncurrentTurn_, true) || over))
        SetAttackBazoka();
    if (over) TurnAway(Side::Same);
}

// It lines up in its widest turn.
void AircraftMe262Move::SetTempRotaSpeed(float campAngle, float addedSpeed) {
    Base::SetTempRotaSpeed(campAngle, life_->currentState == State::ToGunAttackPos ? 0 : addedSpeed);
}

AirPlaneMoveBase::Posture AircraftMe262Move::PostureOfLeg() const {
    Posture posture = Base::PostureOfLeg();
    switch (life_->currentState) {
    case State::ToTarget:
        // The cap slows the nosing over from 1.8 to 0.8, while the 0 from farther out stays as it
        // is.
        return {.pitchSpeed = std::min(posture.pitchSpeed, 0.8f), .pitch = posture.pitch};
    case State::ToDropBomb:
        return posture;
    case State::ToGunAttackPos:
        return {1.25f, 45, 1};
    case State::AroundPos:
        return {1, 35};
    default:
        return {1.5f, 30, posture.pitchSpeed};
    }
}

}
