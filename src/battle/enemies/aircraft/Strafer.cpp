/*
 * Flies a plane in repeated runs at the player, with one shot in a run when the aim is good.
 * AirPlaneMove switches between heading for the target and heading for a start point on the other
 * side, and decides each frame whether a shot is allowed. AirPlaneShoot reads that through
 * IsAttack, fires, and answers with OnAttack, which sends the plane away after a delay. Low health
 * sets isSuicide for the rest of its life: then the ram is tried before any steering, and a timer
 * ends the flight if nothing else does.
 */
#include "battle/enemies/aircraft/Strafer.h"
#include "battle/enemies/shared/Ram.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(AirPlaneMove);
REGISTER_COMPONENT(AirPlaneMoveEffect);
REGISTER_COMPONENT(AirPlaneShoot);

namespace {

// Degrees to the right of where the turret was set up to look.
float BearingOf(Vec3 place, SceneObject& player) {
    return -TUtilities::GetAngleYOfDirAndPoin(*player.root(), place);
}

}

void AirPlaneMove::InitAirPlane() { object()->lookAt(target->position()); }

void AirPlaneMove::StateAction() {
    if (!life_->isSuicide && HealthShare() <= Stats()->lowHealthPercent) {
        // The flag stays set, so the signal and the timer are started once.
        life_->isSuicide = true;
        Show(runSignal);
        callLater({this, &AirPlaneMove::GiveOut}, Stats()->timeToExplosion);
    }
    if (life_->isSuicide && ProcessSuicide()) return;
    // Either call may switch the mode, but the point it returns still belongs to the old one; the
    // switch shows in the next frame.
    des.destination = life_->isMoveToTarget ? WayToTarget() : WayToStart();
    float away = length(TUtilities::SetPosY(target->position() - object()->position(), 0));
    // IsSteady comes first because it must run every frame to keep its history. The destination
    // equals the player's position only if WayToTarget left the goal alone, so no shot is allowed
    // while it climbs, passes over him or returns.
    life_->isAttack = IsSteady() && des.destination == target->position() && away < distanceAttack;
    tempMoveSpeed = life_->isAttack ? 30 : 45;
    TUtilities::TiltBodyOnMoveZ(*rotaBody, TurnTiltSpeed, TurnTiltForce, life_->oldBodyRota,
                                life_->savehoverValue, life_->hTiltZ);
    Fly();
}

Vec3 AirPlaneMove::WayToTarget() {
    Vec3 place = object()->position(), goal = target->position();
    bool wasTooClose = life_->isTooCloseTarger;
    life_->isTooCloseTarger = length(TUtilities::SetPosY(goal - place, 0)) < distanceFlyUp;
    // A ramming plane goes straight for him, without the climb or the break away below.
    if (life_->isSuicide) return goal;
    // The extra 3 metres keep it from flickering: with the default it begins to climb below 10 and
    // stops at 13. This is world height, not height above the ground.
    life_->isClimbing = place.y < heightFlyUp + (life_->isClimbing ? 3 : 0) || life_->isTooCloseTarger;
    // Above him it flies straight on: if it turned back, it would circle there and climb for ever.
    if (life_->isTooCloseTarger) goal = place + object()->forward() * distanceFlyUp;
    if (life_->isClimbing) goal.y = place.y + addHight;
    // Having come out of the circle of distanceFlyUp on the far side, it ends the run.
    if (wasTooClose && !life_->isTooCloseTarger) HeadForStart();
    return goal;
}

Vec3 AirPlaneMove::WayToStart() {
    Vec3 place = object()->position();
    // The bearing alone counts, not the distance: with a start angle of 20 it turns in anywhere
    // between 17 and 23 degrees.
    if (std::abs(BearingOf(place, *target) - life_->AngleStartPos) < 3)
        HeadForTarget(1.5f);
    else if (life_->isSuicide && place.y > target->position().y + 50)
        HeadForTarget(multipleRotaSpeedOnSuicide);
    return life_->startPos;
}

void AirPlaneMove::HeadForTarget(float turnFactor) {
    life_->isMoveToTarget = true;
    life_->isTooCloseTarger = false;
    tempRotaSpeed = rotaSpeed * turnFactor;
}

void AirPlaneMove::HeadForStart() {
    ReCaculatorStartPos();
    life_->isMoveToTarget = life_->isTooCloseTarger = false;
    tempRotaSpeed = rotaSpeed;
}

void AirPlaneMove::ReCaculatorStartPos() {
    bool onRight = BearingOf(object()->position(), *target) > 0;
    Vec2 angles = player().MapName == "scene_Dunecrest3" ? map3AttackAngle : attackAngle;
    // The signs are crossed so that the next run begins on the other side. Angles nearer than 5
    // degrees are left out, so the outer limits must lie beyond -5 and 5.
    life_->AngleStartPos = onRight ? random().range(angles.x, -5.f) : random().range(5.f, angles.y);
    // When it means to ram, the default 125 metres shrink to about 83.
    life_->startPos = TUtilities::GetPosAroundTarget(*target, life_->AngleStartPos,
                                                     startPosDistance / (life_->isSuicide ? 1.5f : 1),
                                                     random().range(startPosMinHight, startPosMaxHight));
}

bool AirPlaneMove::IsSteady() {
    float heading = object()->eulerAngles().y;
    // The difference is wrapped, so that passing from 359 to 1 degree counts as a small turn and
    // not as 358.
    float turn = TUtilities::ConvertAngle180(std::exchange(life_->oldHeading, heading) - heading);
    // It compares two turns, not two headings, so an even curve is steady too. With maxHoverCount
    // at 5 the sixth such frame in a row is the first to pass.
    bool steady = std::abs(std::exchange(life_->oldTurn, turn) - turn) < 0.05f;
    life_->hoverEqualTimeCount = steady ? life_->hoverEqualTimeCount + 1 : 0;
    return life_->hoverEqualTimeCount > maxHoverCount;
}

void AirPlaneMove::OnAttack() {
    // The sharper turn lasts until HeadForStart sets the plain rate again.
    tempRotaSpeed = rotaSpeed * 1.6f;
    callLater({this, &AirPlaneMove::HeadForStart}, timeMoveToStartPosAfterAttack);
}

// It also goes off wherever it sinks below the player.
bool AirPlaneMove::ProcessSuicide() {
    Ram ram{.explosion = explosionObject, .ahead = 0};
    ram.TakeBlastOf(*botNet);
    Vec3 place = object()->position();
    return ram.Strike(botNet, place.y < target->position().y ? place : target->position());
}

void AirPlaneMove::GiveOut() {
    // The timer may run out after its death. The damage covers all its health: 300 left takes
    // 1000, 2500 left takes 2500.
    if (!IsDead()) Hurt(std::max(botNet->Health, 1000), true);
}

void AirPlaneMove::OnDead(bool byGun) {
    Hide(runSignal);
    TUtilities::ShowEffect(FireAirPlane, object()->position());
    Base::OnDead(byGun);
}

void AirPlaneShoot::onFrame() {
    if (life_->readyAttack && planeMove->IsAttack()) startRoutine(Attack());
}

Routine AirPlaneShoot::Attack() {
    // Cleared before the first wait, or the next frame would start a second attack. It is ready
    // again 6.5 seconds later.
    life_->readyAttack = false;
    RayShot shot{.sparesBosses = true};
    shot.Fire(botNet, shootMuzzle->position(), TUtilities::Player()->position());
    if (shot.victim == RayShot::Victim::Player) {
        // The effect is scattered by up to 2 metres each way along the ground, and shown only if
        // the player was hit.
        Vec3 stray{random().range(-2.f, 2.f), 0, random().range(-2.f, 2.f)};
        TUtilities::ShowEffect(bulletHitEffect, shot.end + stray);
    }
    planeMove->OnAttack();
    Show(ShotBulletEffect);
    co_await seconds(1.5f);
    Hide(ShotBulletEffect);
    co_await seconds(5);
    planeMove->ReCaculatorStartPos();
    life_->readyAttack = true;
}

}
