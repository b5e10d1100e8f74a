/*
 * Brings a unit down under a canopy that is a unit of its own. SetJump spawns the canopy and hands
 * it the load, the landing place and a callback; the canopy then moves itself each frame and calls
 * back on landing. If either of the two dies in the air, the canopy collapses and the glide
 * becomes a fall, which the load may survive. Without a canopy the load is put on the ground at
 * once. What being in the air changes on the load is switched by SetAirborne and has to be undone
 * by it too.
 */
#include "battle/enemies/aircraft/TrooperParachute.h"
#include "battle/enemies/hub/EnemyVoice.h"
#include "battle/enemies/hub/ScriptedUnits.h"
#include "battle/enemies/infantry/BotAnimatorController.h"
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavSurface.h"
#include "engine/sound/SoundSource.h"

namespace game {

REGISTER_COMPONENT(Aircraft1CParachute);
REGISTER_COMPONENT(Aircraft1CEnemyParachute);

// ---- the canopy

void Aircraft1CParachute::onActivated() {
    descent_.reset();
    parachuteScale->setLocalScale(Vec3(parachuteSize.at(0)));
    auto stats = myBotNet->Stats();
    if (!stats || stats->moveSpeed == 0) return;
    // The speed drops by a fifth in the first second: from 5 to 4, for example. Without stats, or
    // with a speed of zero, the canopy keeps the values it has.
    speedOnLifeTime.keys = {{0, stats->moveSpeed}, {1, 0.8f * stats->moveSpeed}};
    dropSpeed = stats->moveSpeed * random().range(2.f, 2.5f);
    dangerHight = stats->dangerHight;
}

void Aircraft1CParachute::SetBotNet(const Ref<BotNetwork>& load, Vec3 landPos, Action<void()> dropDoneAc) {
    descent_.emplace(Descent{Rider(load), landPos, std::move(dropDoneAc)});
}

void Aircraft1CParachute::onFrame() {
    constexpr float LongestFall = 6.7f;  // seconds: the dead canopy is put away after seven
    if (!descent_) return;
    // The collapse is tested before the move, so the fall begins in the same frame. Landing comes
    // last, because it clears the descent that the steps before it use.
    if (!descent_->parachuteBroken && (myBotNet->Dead || !descent_->load.IsAlive())) Collapse();
    descent_->parachuteBroken ? Fall() : Glide();
    Swing();
    Vec3 left = descent_->landPos - object()->position();
    if (length(left) <= 0.1f || descent_->fallTime > LongestFall) Land();
}

void Aircraft1CParachute::Glide() {
    float time = descent_->countTime += FrameTime();
    Vec3 place = moveToward(object()->position(), descent_->landPos, speedOnLifeTime.at(time) * FrameTime());
    parachuteScale->setLocalScale(Vec3(parachuteSize.at(time)));
    object()->setPosition(place);
    object()->lookAt(TUtilities::SetPosY(TUtilities::Player()->position(), place.y));
}

void Aircraft1CParachute::Fall() {
    // countTime stands still during the fall, so it starts from the last gliding speed. From 4 it
    // would reach 34 after two seconds, but a dropSpeed of 10 limits it to 30.
    float speed = speedOnLifeTime.at(descent_->countTime) + 15 * (descent_->fallTime += FrameTime());
    object()->setPosition(
        moveToward(object()->position(), descent_->landPos, std::min(speed, 3 * dropSpeed) * FrameTime()));
}

// It steadies for the last ten metres.
void Aircraft1CParachute::Swing() {
    float time = descent_->countTime;
    if (object()->position().y > descent_->landPos.y + 10)
        parachuteBody->setLocalEulerAngles({parachuteRotaX.at(time), 0, parachuteRotaZ.at(time)});
    else
        parachuteBody->setLocalRotation(
            slerp(parachuteBody->localRotation(), NoRotation, 0.6f * FrameTime()));
}

void Aircraft1CParachute::Collapse() {
    Descent& descent = *descent_;
    descent.parachuteBroken = true;
    // The load's death takes the canopy with it. If the canopy died first, it must not be killed
    // again.
    if (!myBotNet->Dead) TUtilities::ForceKill(myBotNet);
    Tween::localScale(*parachuteScale, {0.1f, 1, 0.1f}, shrinkParachute);

    Vec3 place = object()->position();
    auto ground = physics::ray({place, -Up}, 200, groundMask, physics::Triggers::Pass);
    if (ground && ground.object()->layer() != Layers::Water) {
        bool walkable = TUtilities::FindPosOnNav(ground.point, 0.3f, descent.landPos);
        // The fall is deadly if there is nowhere to walk or the landing point is farther off than
        // dangerHight: with 8, a fall of 12 kills and one of 5 doesn't.
        descent.isFallDead = !walkable || distance(place, descent.landPos) > dangerHight;
    } else {
        // Over water, or with no ground within 200, it falls towards a point 30 below the player's
        // height, and that is always deadly.
        descent.landPos = TUtilities::SetPosY(place, TUtilities::Player()->position().y - 30);
        descent.isFallDead = true;
    }
    if (audioSource && descent.isFallDead && descent.load.botNet->Stats()->IsSoldier()) audioSource->play();
}

void Aircraft1CParachute::Land() {
    // The descent is taken out first, so onFrame can't land a second time. The load is killed
    // before the callback, which therefore finds him dead already.
    Descent descent = *std::exchange(descent_, std::nullopt);
    if (descent.isFallDead && descent.load.IsAlive()) descent.load.Kill();
    if (!myBotNet->Dead) TUtilities::ForceKill(myBotNet);
    if (descent.load.IsSameLife()) descent.dropDoneAc();
}

// ---- whoever hangs under it

void Aircraft1CEnemyParachute::SetJump(Vec3 landPos, const Ref<BotSpawnConfig>& canopy) {
    auto unit = canopy ? Cargo::Spawn(canopy, object()->position()) : nullptr;
    auto glider = unit ? unit->object()->get<Aircraft1CParachute>() : nullptr;
    // This comes before both ways out, so that the landing has an airborne state to undo even
    // without a canopy.
    SetAirborne(true);
    if (!glider) {
        SetParentNull();
        object()->setPosition(landPos);
        return ProgressDropDone();
    }
    parachute = glider;
    glider->SetBotNet(Hub(), landPos, {this, &Aircraft1CEnemyParachute::ProgressDropDone});
    Hang();
    if (auto scripted = object()->get<HumanMoveBase>()) scripted->SetStartOnParachute();
}

// In the air he has no shadow and bars no way, no blast throws him, and the canopy cries for him.
void Aircraft1CEnemyParachute::SetAirborne(bool airborne) {
    // A repeated call does nothing. Otherwise the listener could be added twice, and the saved
    // isSuicideAttack would be overwritten with the value set for the air.
    if (std::exchange(isAirborne_, airborne) == airborne) return;
    auto hub = Hub();
    hub->ShowShadow(!airborne);
    if (auto thrown = object()->get<D_DeadByExplosion>()) thrown->setEnabled(!airborne);
    if (auto obstacle = object()->get<NavObstacle>(); obstacle && hub->Stats()->IsStaticDropObject())
        obstacle->setEnabled(!airborne);
    if (auto voice = hub->GetEnemyVoice()) {
        if (airborne) saveIsSuicideAttack_ = voice->isSuicideAttack;
        voice->isSuicideAttack = airborne || saveIsSuicideAttack_;
    }
    if (airborne)
        hub->IsDead->AddListener({this, &Aircraft1CEnemyParachute::OnDead});
    else
        hub->IsDead->RemoveListener({this, &Aircraft1CEnemyParachute::OnDead});
}

// It listens only in the air, so a death after landing doesn't play this animation.
void Aircraft1CEnemyParachute::OnDead(bool dead) {
    auto body = object()->get<BotAnimatorController>();
    if (!dead || !body) return;
    body->SetAtorBool("DropMH6", true);
    body->PlayAnim("MH6Drop");
}

Routine Aircraft1CEnemyParachute::OnDropDone() {
    auto hub = Hub();
    SetAirborne(false);
    if (auto scripted = object()->get<HumanMoveBase>()) {
        // A man who died on the way down gets his landing as a dead body; a living one goes on
        // from here.
        hub->Dead ? scripted->SetBotDropDie() : scripted->OnParachuteLand();
        co_await seconds(0.4f);
    } else if (auto body = object()->get<BotAnimatorController>(); body && hub->Dead) {
        body->SetAtorTrigger("Landed");
    }
    SetParentNull();
    co_await seconds(0.1f);
    Hide(ParachuteObj());
    parachute = nullptr;
    co_await Land(0.3f);
}

void Aircraft1CEnemyParachute::onDeactivated() {
    // If he is put away in mid-air, the changes are taken back before the component destroys
    // itself; after a landing this does nothing.
    if (TUtilities::Player() && Hub()) SetAirborne(false);  // not when the whole battle goes
    Base::onDeactivated();
    destroy(Ref<Component>(this));
}

}
