#include "battle/enemies/squads/RocketHeavies.h"
#include "battle/enemies/shared/BackpackRocket.h"
#include "battle/enemies/shared/BotNetwork.h"
#include "battle/enemies/shared/TUtilities.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "framework/util/Extensions.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(SoldierHeavyMove);
REGISTER_COMPONENT(RamboSDHFZMove);

void SoldierHeavyMove::onActivated() {
    Base::onActivated();
    isLaunching_ = false;
    sinceHit_ = 0;
    Hide(muzzle);
    Hide(aimSignal);
}

void SoldierHeavyMove::OnDead(bool isDead) {
    Base::OnDead(isDead);
    if (!isDead) return;
    ator->setFlag("IsDead", true);
    DeadAction(botNet);
    Hide(muzzle);
    Hide(aimSignal);
}

void SoldierHeavyMove::OnCalculatePathSuccess() { ator->setFlag("IsMoving", true); }

void SoldierHeavyMove::CheckDistanceToTarget() {
    if (!IsAlive() || isLaunching_) return;
    if (!CheckDistance(object()->position(), target->position(), attackDis))
        return callLater({this, &Self::CheckDistanceToTarget}, 0.3f);
    if (!botAction.has({this, &Self::FireGun})) botAction.add({this, &Self::FireGun});
}

// He is slow while he walks one way and faces another.
void SoldierHeavyMove::FireGun() {
    bool isAimed =
        RotaToTargetReturn(*rotaBody, SetPosY(target->position(), rotaBody->position().y), rotaSpeed, 3);
    tempMoveSpeed = moveSpeed * (std::abs(ConvertAngle180(rotaBody->localEulerAngles().y)) < 10 ? 1 : 0.4f);
    if (!isAimed) return;
    Show(muzzle);
    sinceHit_ += FrameTime();
    if (sinceHit_ < gunDamageDelay) return;
    sinceHit_ = 0;
    ProcessBulletsHitNonRaycast(botNet, 1);
}

Routine SoldierHeavyMove::LaunchRockets(float pause) {
    isLaunching_ = true;
    ator->setFlag("IsMoving", false);
    botAction.remove({this, &Self::FireGun});
    tempMoveSpeed = moveSpeed;
    Hide(muzzle);
    Show(aimSignal);
    Tween::localRotation(*rotaBody, Vec3(0), 0.4f);
    Tween::rotation(*object(), {Axis::Y, GetAngleOfTwoPoinY(object()->position(), target->position())}, 0.4f);
    co_await seconds(1 + pause);
    auto rockets = Cargo::Of(botNet);
    for (int i = 0; i < rockets.size() && IsAlive(); ++i) {
        FireRocket(rockets.first());
        co_await seconds(rocketLanchDelayTime);
    }
    Hide(aimSignal);
    co_await seconds(1);
    isLaunching_ = false;
    if (IsAlive()) LaunchRocketDone();
}

void SoldierHeavyMove::FireRocket(const Ref<BotSpawnConfig>& entry) {
    Vec3 from = rocketStartPos[rocketStartPosIndex_++ % rocketStartPos.size()]->position();
    Vec3 to =
        GetPosAroundTarget(*target, float(random().range(-100, 100)), GetRandom(rocketLandRadious), -2.5f);
    float far = distance(from, to);
    BackpackRocket::Launch(
        entry,
        {from, GetPosBetween2Point(from, to, peakShare * far, 0.3f * far, float(random().range(-10, 10))),
         to},
        *botNet, -1);
}

void SoldierHeavyMove::LaunchRocketDone() {
    SetBotMove();
    OnOutParentDone();
}

// ---- behind shields

void RamboSDHFZMove::onActivated() {
    Base::onActivated();
    FragmentShields_.clear();
}

std::optional<Vec3> RamboSDHFZMove::FindCover() const {
    for (auto& shield : FragmentShields_) {
        if (!shield.IsAlive()) continue;
        Vec3 cover = GetPosBetween2Point(shield.botNet->object()->position(), target->position(), -4, 1, 0);
        if (FindPosOnNav(cover, 5, cover)) return cover;
    }
    return {};
}

void RamboSDHFZMove::SetBotMove(Ref<Vector3D> inputDestination) {
    auto cover = inputDestination ? std::nullopt : FindCover();
    if (cover && CheckDistance(*cover, object()->position(), 1.5f)) return OnStopMove();
    Base::SetBotMove(cover ? ToVector3D(*cover) : inputDestination);
}

void RamboSDHFZMove::OnStopMove() {
    startRoutine(LaunchRockets(FindCover() ? botNet->Stats()->attackOnBotDuration : 0));
}

}
