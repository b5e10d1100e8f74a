/*
 * Drives a soldier who walks with a machine gun and launches rockets at each stop, and a variant
 * of him who looks for cover behind shields. The gun is a pair of steps in botAction, put in by
 * StartGun and taken out by RaiseTubes. A salvo hands control to the animator: CountRockets gives
 * it the number, and its clips call back into FireRocket and LaunchRocketDone. WalkOn then sends
 * him off to the next stop.
 */
#include "battle/enemies/squads/RocketHeavies.h"
#include "battle/enemies/infantry/BotSounds.h"
#include "battle/enemies/shared/BackpackRocket.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Physics.h"
#include "framework/util/Extensions.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(SoldierHeavyAtorEvent, OPERATION(StartLaunch), OPERATION(LaunchRocket),
                   OPERATION(LaunchDone));
REGISTER_COMPONENT(SoldierHeavyMove);
REGISTER_COMPONENT(RamboSDHFZMove);
REGISTER_COMPONENT(SoldierHeavyEffect);

void SoldierHeavyMove::onActivated() {
    Base::onActivated();
    // Wiped by hand at each activation, or a salvo cut short by death would leave isLaunching set.
    // The callbacks below are also set anew because OnDead clears them.
    life_ = {};
    atorEvent->LaunchRocketAction = {this, &Self::FireRocket};
    atorEvent->LaunchDoneAction = {this, &Self::LaunchRocketDone};
    Hide(muzzle);
    Hide(aimSignal);
    ator->setLayerWeight(1, 0);
}

void SoldierHeavyMove::OnDead(bool isDead) {
    Base::OnDead(isDead);
    if (!isDead) return;
    // A clip still running after his death can then launch no more rockets.
    atorEvent->LaunchRocketAction = atorEvent->LaunchDoneAction = nullptr;
    DeadAction(botNet);
    ator->setTrigger("Dead");
    Hide(muzzle);
    Hide(aimSignal);
}

void SoldierHeavyMove::OnCalculatePathSuccess() { ator->setNumber("FrontBack", 1); }

// ---- the gun

void SoldierHeavyMove::CheckDistanceToTarget() {
    if (!IsAlive()) return;
    // Looks again every 0.3 seconds until the player is in range and no salvo is under way.
    if (life_.isLaunching || !CheckDistance(object()->position(), target->position(), attackDis))
        return callLater({this, &Self::CheckDistanceToTarget}, 0.3f);
    life_.blendMoveValue = 0;
    StartGun();
    Show(muzzle);
}

void SoldierHeavyMove::StartGun() {
    // Both steps are added and removed together, so finding one is enough.
    if (botAction.has({this, &Self::RotaToTarget})) return;
    botAction.add({this, &Self::RotaToTarget});
    botAction.add({this, &Self::GetMoveDir});
}

void SoldierHeavyMove::ShowMuzzle() { Show(muzzle, IsAlive() && !life_.isLaunching); }

void SoldierHeavyMove::RotaToTarget() {
    // Aiming at a point on his own level keeps the body upright. The firing clock below stands
    // still until he faces the player.
    if (!RotaToTargetReturn(*rotaBody, SetPosY(target->position(), rotaBody->position().y), rotaSpeed, 3))
        return;
    life_.countTime += FrameTime();
    gunRota->lookAt(target->position());
    Vec3 sway(SwingGunX.at(life_.countTime), SwingGunY.at(life_.countTime), 0);
    gunSwing->setLocalEulerAngles(sway);
    // One hit at a time may be pending, which spaces them by gunDamageDelay. The muzzle must be
    // showing, so the second's wait in WalkOn holds back the damage too.
    if (!life_.isHitPending && std::abs(sway.x) < 1 && std::abs(sway.y) < 1 && muzzle->isActive())
        startRoutine(MakePlayerDamage());
}

Routine SoldierHeavyMove::MakePlayerDamage() {
    life_.isHitPending = true;
    co_await seconds(gunDamageDelay);
    // He may have died during the delay.
    if (IsAlive()) ProcessBulletsHitNonRaycast(botNet, 1);
    life_.isHitPending = false;
}

// His legs go one way while he faces another, and then he is slow.
void SoldierHeavyMove::GetMoveDir() {
    // The legs take a second to blend in. Turned by 60 degrees, he ends at 0.5 forward and 0.87
    // sideways, at 0.4 of his speed.
    life_.blendMoveValue = std::min(life_.blendMoveValue + FrameTime(), 1.f);
    float turned = ConvertAngle180(rotaBody->localEulerAngles().y);
    ator->setNumber("FrontBack", life_.blendMoveValue * std::cos(turned * DegreesToRadians));
    ator->setNumber("LeftRight", -life_.blendMoveValue * std::sin(turned * DegreesToRadians));
    tempMoveSpeed = moveSpeed * (std::abs(turned) < 10 ? 1 : 0.4f);
}

// ---- the salvo

void SoldierHeavyMove::StartLanchRocket() {
    RaiseTubes();
    CountRockets();
}

void SoldierHeavyMove::RaiseTubes() {
    life_.isLaunching = true;
    botAction.remove({this, &Self::RotaToTarget});
    botAction.remove({this, &Self::GetMoveDir});
    // GetMoveDir, just removed, may have left him at the slow pace.
    tempMoveSpeed = moveSpeed;
    Hide(muzzle);
    Show(aimSignal);
    ator->setNumber("LeftRight", 0);
    ator->setTrigger("StartLanchRocket");
}

void SoldierHeavyMove::CountRockets() {
    constexpr float ClipOfOneRocket = 0.3f;  // seconds
    ator->setWhole("NumberOfRocket", Cargo::Of(botNet).size());
    // A delay of 0.3 plays the clip at normal speed, 0.15 at double speed. The delay must be above
    // 0.
    ator->speed = ClipOfOneRocket / rocketLanchDelayTime;
}

// The clip of one rocket plays again while the count is above 0.
void SoldierHeavyMove::FireRocket() {
    ator->setWhole("NumberOfRocket", ator->whole("NumberOfRocket") - 1);
    // The tubes take turns, and the index runs on from one salvo to the next.
    Vec3 from = rocketStartPos[life_.rocketStartPosIndex++ % rocketStartPos.size()]->position();
    Vec3 to = GetPosAroundTarget(*target, float(random().range(-100, 100)), GetRandom(rocketLandRadious), -2);
    float far = distance(from, to);
    // For 40 metres and a peakShare of 0.5, the curve is pulled up 20 metres along the way and 12
    // high.
    Vec3 peak = GetPosBetween2Point(from, to, peakShare * far, 0.3f * far, float(random().range(-10, 10)));
    BackpackRocket::Launch(Cargo::Of(botNet).first(), {from, peak, to - Up * 0.5f}, *botNet, -1);
    if (botSounds) botSounds->PlaySound(1);
}

void SoldierHeavyMove::LaunchRocketDone() {
    life_.isLaunching = false;
    // CountRockets changed the speed of the whole animator, walking included.
    ator->speed = 1;
    Hide(aimSignal);
    WalkOn();
}

void SoldierHeavyMove::WalkOn() {
    StartGun();
    SetBotMove();
    // ShowMuzzle checks his state again, since he may have died or begun another salvo within that
    // second.
    callLater({this, &Self::ShowMuzzle}, 1);
}

// ---- behind shields

void RamboSDHFZMove::onActivated() {
    Base::onActivated();
    // SetMovePos must therefore come after he is activated.
    FragmentShields_.clear();
}

// Whether the ground or a building hides the place from the turret. What stands in the turret's own yard does
// not count.
static bool isHidden(const Vec3& place, const Vec3& turret) {
    constexpr float TurretsYard = 15;
    const Vec3 way = turret - place;
    // From 40 metres away only the first 25 are tested; at 15 or less nothing counts as hidden.
    const float open = glm::length(way) - TurretsYard;
    return open > 0 && physics::ray({place, way}, open, 1 << Layers::Default);
}

// Behind a shield that is out of the player's sight nobody could ever shoot him.
std::optional<Vec3> RamboSDHFZMove::FindCover() const {
    for (auto& shield : FragmentShields_) {
        if (!shield.IsAlive() || isHidden(shield.botNet->legal->position(), target->position())) continue;
        Vec3 cover = GetPosBetween2Point(shield.botNet->object()->position(), target->position(), -4, 1, 0);
        // With no walkable ground behind this shield, the next one is tried.
        if (FindPosOnNav(cover, 5, cover)) return cover;
    }
    return {};
}

void RamboSDHFZMove::SetBotMove(Ref<Vector3D> inputDestination) {
    // A destination given by the caller goes before any cover.
    auto cover = inputDestination ? std::nullopt : FindCover();
    takesCover_ = bool(cover);
    // Already behind his shield, he skips the walk and goes straight on to what a stop brings.
    if (cover && CheckDistance(*cover, object()->position(), 1.5f)) return OnBotStopMove();
    Base::SetBotMove(cover ? ToVector3D(*cover) : inputDestination);
}

Routine RamboSDHFZMove::TurnAndLaunch() {
    do co_await nextFrame();
    while (IsAlive() && !RotaToTargetReturn(*object(), GetPosRotaY(*object(), target->position()), 400, 5));
    if (!IsAlive()) co_return;
    // Without cover he does not wait in the open but launches at once.
    float pause = takesCover_ ? botNet->Stats()->attackOnBotDuration : 0;
    if (pause == 0) co_return StartLanchRocket();
    RaiseTubes();
    co_await seconds(1);
    // Freezes him with the tubes raised until CountRockets sets the speed again. A dead man is
    // left alone, or his death clip would freeze.
    if (IsAlive()) ator->speed = 0;
    co_await seconds(pause);
    if (IsAlive()) CountRockets();
}

}
