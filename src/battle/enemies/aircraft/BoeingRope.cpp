/*
 * Brings one unit in on a rope, sets it down and flies off, with the hook, the rope's end and the
 * slings following along. SetState chooses the phase once the curve time has run out, and
 * StateAction poses rotaBody from the curves of that phase. The load sits in life_->load;
 * ReleaseBotOnAirPlaneDead takes it out, so a death that comes later finds nothing left to drop.
 * If the helicopter or its load is lost on the approach, OnDropOnAirPlaneDead reels the rope in
 * and lets a load of the same life fall, and Fall ends in that same release.
 */
#include "battle/enemies/aircraft/BoeingRope.h"
#include "battle/enemies/aircraft/Hover.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/D_Car.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Physics.h"
#include "engine/view/LineRenderer.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(RopeControl);
REGISTER_COMPONENT(BoeingRopeMove);
REGISTER_COMPONENT(BoeingRopeEffect);

// ---- the rope

void RopeControl::onActivated() {
    for (auto& sling : subRope) sling->setEnabled(true);
    Hide(ropeAnim);
    tempRopeLength_ = ropeLength;
    swings_ = false;
    EndRope->setParent(object()->parent());
    EndRope->setLocalPosition(object()->localPosition() - Up * ropeLength);
    startRoutine(LetSwing());
}

Routine RopeControl::LetSwing() {
    co_await seconds(0.15f);
    // Until now the end rode along with the hook's parent; from here it has no parent, so it can
    // lag behind the hook.
    EndRope->setParent(nullptr);
    co_await seconds(0.1f);
    // The slings are measured in the space of EndRope, so they stay right when the next line moves
    // it.
    SetSubRopePos();
    EndRope->setPosition(RestingEnd());
    swings_ = true;
}

void RopeControl::onLateFrame() {
    if (swings_) {
        // The end's own up keeps its heading when it hangs straight.
        RotaToTarget(*EndRope, object()->position(), 10, EndRope->rotation() * Up);
        EndRope->setPosition(lerp(EndRope->position(), RestingEnd(), LerpSpeed * FrameTime()));
    }
    line->setPoint(0, object()->position());
    line->setPoint(1, EndRope->position());
}

// Each sling feels its way outwards, and ends a step before the last place at which it still found the load.
void RopeControl::SetSubRopePos() {
    constexpr float Angles[] = {30, -30, 150, -150};
    for (int i = 0; i < subRope.size(); ++i) {
        std::optional<Vec3> found;
        for (int step = 1; step <= 7; ++step) {
            // Probes lie 0.4 to 2.8 metres out. If steps 1 to 5 hit and 6 and 7 miss, the sling
            // ends at the hit of step 4, 1.6 metres out. With fewer than two hits it keeps its old
            // end. Angles has four entries, so subRope may hold no more than four.
            Vec3 probe =
                EndRope->position() + euler(0, Angles[i], 0) * SpawmPos->forward() * (0.4f * float(step));
            auto hit = physics::ray({probe, -EndRope->forward()}, 10, vehicalLayer);
            if (!hit) continue;
            if (found) subRope[i]->setPoint(1, *found);
            // EndRope faces the hook, so minus z points down, and the sling ends half a metre
            // inside the load rather than on its surface.
            found = EndRope->toLocal(hit.point) + Vec3(0, 0, -0.5f);
        }
    }
}

void RopeControl::OnDropOnAirPlaneDead(std::optional<Rider> load) {
    if (load && load->IsSameLife()) startRoutine(Fall(*load));
    // The rope needs one second to shorten, and the end is tied to the hook after that same
    // second.
    ScaleRopeLength(1);
    TurnOffSubRope();
    SetEndRopeTrans(Ref(object()), 1);
}

Routine RopeControl::Fall(Rider load) {
    SceneObject& body = *load.botNet->object();
    load.Detach();
    auto ground = GroundBelow(body.position() + Up, 100, GroundLayer);
    float floor = ground ? ground->y : Player()->position().y - 30;
    Vec3 drivable;  // in the sea it would live on where nobody could reach it
    // Both conditions count: with the default limit of 20, a fall of 19 metres is survived if
    // there is walkable ground within 2 metres of the landing place, and one of 21 is not.
    bool survives =
        ground && body.position().y - floor < dropHeightDead && FindPosOnNav(*ground, 2, drivable);
    while (body.position().y > floor) {
        co_await nextFrame();
        // The unit may have been put away and reused during the wait, so this comes before its
        // body is touched again.
        if (!load.IsSameLife()) co_return;
        body.setPosition(
            SetPosY(body.position(), std::max(floor, body.position().y - dropSpeed * FrameTime())));
    }
    // A load that was shot on the way down is dead already and is not hit a second time.
    if (!survives && load.IsAlive()) {
        load.botNet->Health = 10;
        load.botNet->BotTakeDamage(true, 1, 100, true);
    }
    boeingRope->ReleaseBotOnAirPlaneDead();
}

void RopeControl::ScaleRopeLength(float ScaleTime) {
    Tween::number(*object(), tempRopeLength_, 1, ScaleTime,
                  [this](float metres) { tempRopeLength_ = metres; });
}

void RopeControl::TurnOffSubRope() {
    for (auto& sling : subRope) sling->setEnabled(false);
    Show(ropeAnim);
}

void RopeControl::SetEndRopeTrans(Ref<SceneObject> parentTrans, float delayTime) {
    // The delayed call comes back with a delay of zero and ends here.
    if (delayTime <= 0) return EndRope->setParent(parentTrans.get());
    callLater([this, parentTrans] { SetEndRopeTrans(parentTrans); }, delayTime);
}

// ---- the helicopter

Curve& BoeingRopeMove::MoveInY() { return MoveInYCuverList[GetCurrentMap(MoveInYCuverList)].Curve; }

void BoeingRopeMove::onActivated() {
    Base::onActivated();
    floatBody->setEnabled(false);
    rotaBody->setLocalPosition({0, 1000, 1000});  // out of sight until it sets out
}

void BoeingRopeMove::InitAirPlane() {
    if (IsDead()) return;
    life_->hasSetOut = true;
    // The curves' heights count from this raised point, not from the ground.
    object()->setPosition(object()->position() + Up * DropHeight);
    floatBody->setEnabled(true);
    rotaBody->setLocalPosition({0, MoveInY().at(0), moveInZ.at(0)});
    SetAirPlaneLootAtTarget(*botNet);
    SpawmBot();
}

void BoeingRopeMove::SpawmBot() {
    auto cargo = Cargo::Of(botNet);
    auto unit = cargo.isEmpty() ? nullptr : Cargo::Spawn(cargo.first(), SpawmBotPos->position());
    // With no cargo, or when the spawn fails, it flies in and out with an empty rope.
    if (!unit) return;
    life_->load.emplace(unit);
    unit->object()->setParent(SpawmBotPos.get());
    unit->object()->setLocalPosition(Vec3(0));
    unit->object()->setEulerAngles({0, object()->eulerAngles().y, 0});
    unit->ShowShadow(false);
    if (auto car = unit->object()->get<D_Car>()) car->nonExplosion = true;
    Listen(unit->IsDead, {this, &Self::OnVehicalDead});
}

void BoeingRopeMove::SetState() {
    if (life_->currentState == BoeingState::MoveIn && life_->timeCount >= moveInZ.length()) {
        life_->currentState = BoeingState::Idle;
    } else if (life_->currentState == BoeingState::Idle) {
        // Idle lasts from one decision to the next; the load is let go before MoveOut restarts the
        // clock.
        ReleaseBot();
        MoveOut();
    } else if (life_->currentState == BoeingState::MoveOut && life_->timeCount >= moveOutZ.length()) {
        life_->currentState = BoeingState::Dead;
        PutAway();
    }
}

void BoeingRopeMove::StateAction() {
    bool comes = life_->currentState == BoeingState::MoveIn;
    if (!comes && life_->currentState != BoeingState::MoveOut) return;
    float time = life_->timeCount += FrameTime();
    rotaBody->setLocalPosition(
        {0, (comes ? MoveInY() : moveOutY).at(time), (comes ? moveInZ : moveOutZ).at(time)});
    float pitch = (comes ? moveInRota : moveOutRota).at(time);
    // A lost load can start the departure in the middle of the approach, so the pitch is eased
    // over instead of jumping to the other curve.
    if (life_->isVehicalDead) pitch = lerpAngle(rotaBody->localEulerAngles().x, pitch, 10 * FrameTime());
    rotaBody->setLocalEulerAngles({pitch, 0, 0});
}

void BoeingRopeMove::MoveOut() {
    life_->timeCount = 0;
    life_->currentState = BoeingState::MoveOut;
    // Poses the body in this same frame; OnVehicalDead has just moved the object under it, and the
    // old local offset would show for a frame.
    StateAction();
}

void BoeingRopeMove::ReleaseBot() {
    ReleaseBotOnAirPlaneDead();
    ropeControl->SetEndRopeTrans(Ref(ropeControl->object()));
    ropeControl->ScaleRopeLength(2);
    ropeControl->TurnOffSubRope();
}

void BoeingRopeMove::ReleaseBotOnAirPlaneDead() {
    // Emptied first, so a second call does nothing.
    auto load = std::exchange(life_->load, std::nullopt);
    if (!load || !load->IsSameLife()) return;
    SceneObject& unit = *load->botNet->object();
    load->botNet->ShowShadow(true);
    load->Detach();
    unit.setEulerAngles({0, unit.eulerAngles().y, 0});
    if (Vec3 ground; load->IsAlive() && FindPosOnNav(unit.position(), 10, ground)) unit.setPosition(ground);
    if (auto car = unit.get<D_Car>()) car->EnableBot();
}

// Nothing once the load has been set down, or falls already.
void BoeingRopeMove::OnVehicalDead(bool isDead) {
    if (!isDead || !life_->load || IsDead()) return;
    life_->isVehicalDead = true;
    // The departure curves are relative to the object, so it is moved to where the body is now and
    // the flight out begins there.
    object()->setPosition(rotaBody->position());
    MoveOut();
    ropeControl->OnDropOnAirPlaneDead(life_->load);
}

void BoeingRopeMove::OnDead(bool) {
    // With an approach of 12 seconds this holds from second 11 on. MoveOut is ruled out because
    // the clock starts again there.
    bool isThere = life_->currentState != BoeingState::MoveOut && life_->timeCount > moveInZ.length() - 1;
    life_->currentState = BoeingState::Dead;
    // InitAirPlane returns at once for a dead unit, so this cargo will not be spawned any more.
    if (!life_->hasSetOut) Cargo::Credit(Cargo::Of(botNet));
    if (isThere) {
        ReleaseBot();
        MoveOut();
    } else if (!life_->isVehicalDead) {
        ropeControl->OnDropOnAirPlaneDead(life_->load);
    }
    Tween::localPosition(*StartRope, {Axis::Y, -100}, 4.5f);
}

void BoeingRopeMove::SetCurveByMoveSpeed() {
    // A speed of 25 gives 20 seconds; without stats, or with a speed of zero, which can't be
    // divided by, it is 19.
    float time = Stats() && Stats()->moveSpeed != 0 ? 500 / Stats()->moveSpeed : 19;
    for (auto* curve : {&MoveInY(), &moveInZ, &moveInRota, &moveOutY, &moveOutZ, &moveOutRota})
        ScaleTimeAnimCurver(*curve, time, false, 0);
}

void BoeingRopeEffect::botDieByRocket() {
    // Read first, since OnDead may start the departure, which moves the body at once.
    Vec3 place = moveBody->position();
    moveScript->OnDead(false);
    HeliExplosion(place);
}

}
