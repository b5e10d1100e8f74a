/*
 * Moves a boat's hull along curves to the unit's place, lets its riders jump, then sinks it.
 * InitVehical seats the riders and begins MoveIn; a delayed call begins Sink, which OnDead can
 * also begin early. They share life_, whose clock onFrame advances before it hands over to the
 * base. The effect class fades the boat's sound on OnBoadMoveInDone, and at death calls OnDead
 * before it sets off the explosion.
 */
#include "battle/enemies/boats/Thuyen1C.h"
#include "battle/enemies/shared/Approach.h"
#include "battle/enemies/shared/Detonation.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/MotionClip.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavSurface.h"
#include "engine/sound/SoundSource.h"

namespace game {

REGISTER_COMPONENT(Thuyen1CMove);
REGISTER_COMPONENT(Thuyen1CEffect);

void Thuyen1CMove::onActivated() {
    Base::onActivated();
    if (navMeshObstacle) navMeshObstacle->setEnabled(false);
    Hide(moveBody);
}

void Thuyen1CMove::onFrame() {
    life_->timeCount += FrameTime();
    Base::onFrame();
}

void Thuyen1CMove::onDeactivated() {
    Base::onDeactivated();
    if (!object()->isSelfActive()) Riders::KillOn(BotStartPos);
}

void Thuyen1CMove::BeginPhase(void (Thuyen1CMove::*step)()) {
    // Each phase reads its curves from 0 seconds, so the clock goes back with every change; a null
    // step leaves the hull at rest.
    life_->timeCount = 0;
    vehicleAction.clear();
    if (step) vehicleAction.add({this, step});
}

void Thuyen1CMove::InitVehical() {
    object()->setRotation(NoRotation);
    float start = Approach::Face(*botNet).value_or(localPositionZ);
    if (Stats()->moveSpeed != 0) moveInCurve = Approach::RunIn(start, Stats()->moveSpeed);
    moveBody->setLocalPosition({0, 0, start});
    Show(moveBody);
    Show(wake);
    BeginPhase(&Thuyen1CMove::MoveIn);
    life_->riders.Seat(Cargo::Of(botNet), BotStartPos, boadController);
    life_->seated = true;
}

void Thuyen1CMove::MoveIn() {
    float t = life_->timeCount, end = moveInCurve.length();
    moveBody->setLocalPosition({0, 0, moveInCurve.at(t)});
    moveBody->setLocalEulerAngles({rotaCurve.at(t), 0, 0});
    // With a 12 s curve and timeJumpOut 2 they jump at 10 s, and the list is emptied 2 s later, as
    // the run ends. A larger timeJumpOut would let CheckAllBotDead go on with an emptied list.
    if (!life_->SpawnBoted && t >= end - timeJumpOut) {
        life_->SpawnBoted = true;
        OnBoadMoveInDone->Publish();
        life_->riders.JumpOut(*this);
        callLater({this, &Thuyen1CMove::CleanListBot}, 2);
    }
    if (t >= end) {
        if (navMeshObstacle) navMeshObstacle->setEnabled(true);
        Hide(wake);
        OnBoadMoveInDone->Publish();
        BeginPhase(nullptr);
        OnAshore->Publish();
        callLater({this, &Thuyen1CMove::SetBoadStartSank}, 10);
    }
    CheckAllBotDead();
}

void Thuyen1CMove::CheckAllBotDead() {
    for (auto& rider : life_->riders.list)
        if (rider.IsSameLife() && rider.botNet->Dead) rider.botNet->ShowShadow(false);
    if (!life_->riders.AnyAlive()) TUtilities::ForceKill(botNet);
}

void Thuyen1CMove::SetBoadStartSank() {
    // After a death OnDead has already chosen the phase, and beginning Sink again would set its
    // clock back.
    if (!IsDead()) BeginPhase(&Thuyen1CMove::Sink);
}

void Thuyen1CMove::Sink() {
    moveBody->setLocalPosition(
        TUtilities::SetPosY(moveBody->localPosition(), sankCurve.at(life_->timeCount)));
    if (life_->timeCount < sankCurve.length()) return;
    botNet->Dead = true;
    Riders::KillOn(BotStartPos);
    BeginPhase(nullptr);
    PutAway();
}

void Thuyen1CMove::OnDead(bool) {
    // A boat lost before InitVehical has seated no riders, so its cargo is credited here instead.
    if (!life_->seated) Cargo::Credit(Cargo::Of(botNet));
    Hide(wake);
    if (!BotStartPos.isEmpty()) Tween::localPosition(*BotStartPos.first()->parent(), {Axis::Y, -2}, 1);
    // Far from the shore they go down with it, and die when it is put away.
    life_->riders.BlowOffNear(object()->position());
    if (navMeshObstacle) navMeshObstacle->setEnabled(false);
    // Sink starts its curve from the beginning, which would move a hull already deeper than 5 back
    // to the curve's first height.
    BeginPhase(moveBody->localPosition().y > -5 ? &Thuyen1CMove::Sink : nullptr);
}

// ---- its damage side

void Thuyen1CEffect::onActivated() {
    Base::onActivated();
    Listen(thuyen1CMove->OnBoadMoveInDone, {this, &Thuyen1CEffect::OnBoadMiveInDone});
}

void Thuyen1CEffect::InitiBot() { SetVolume(IsDead() ? 0 : 1); }

void Thuyen1CEffect::SetVolume(float volume) {
    boadSound->volume = volume;
    boadSound->setEnabled(volume >= 0.05f);
}

void Thuyen1CEffect::OnBoadMiveInDone() {
    Tween::number(*object(), boadSound->volume, 0, 1, {this, &Thuyen1CEffect::SetVolume});
}

void Thuyen1CEffect::botDieByRocket() {
    SetVolume(0);
    thuyen1CMove->OnDead(false);
    HeliExplosionNoDamage();
    // The style is 5 once the riders have been told to jump and 7 before that.
    int deathStyle = thuyen1CMove->SpawnBoted() ? 5 : 7;
    Detonation{.effect = explosionObject,
               .place = thuyen1CMove->moveBody->position(),
               .deathStyle = deathStyle,
               .unitsOwn = true}
        .ExplodeAs(botNet);
}

}
