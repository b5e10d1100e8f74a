/*
 * Brings a soldier down under a canopy and gives him back to his navigation. When he is shown,
 * onActivated finds the ground and starts Translation, which moves the canopy while he hangs on
 * it, then frees him and lets Land put him on his feet. His navigation is off all the way, and its
 * IsSetAgentActive must be set again at the end, even if he is put away in the air. Each soldier
 * keeps one canopy for further jumps. A bomb that explodes at its own death follows.
 */
#include "battle/enemies/infantry/Parachute.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/infantry/BotAnimatorController.h"
#include "battle/enemies/infantry/EnemyMove.h"
#include "battle/enemies/shared/Detonation.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "engine/scene/World.h"
#include "framework/scene/Layers.h"

namespace game {

REGISTER_COMPONENT(Parachute);
REGISTER_COMPONENT(EnemyParachute);
REGISTER_COMPONENT(ParachuteBombMove);

void Parachute::onActivated() {
    // Looking at the player's place at its own height turns the canopy about the vertical only.
    if (auto player = TUtilities::Player())
        object()->lookAt(TUtilities::SetPosY(player->position(), object()->position().y));
}

// ---- EnemyParachute

Ref<BotNetwork> EnemyParachute::Hub() const { return object()->get<BotNetwork>(); }

Ref<SceneObject> EnemyParachute::GetDuPrefab() { return BotManager::GetBotPrefabByName("Du1A"); }

Ref<SceneObject> EnemyParachute::ParachuteObj() {
    if (auto prefab = parachute ? nullptr : GetDuPrefab()) {
        parachute =
            world().instantiate(prefab, nullptr, {object()->position(), NoRotation})->get<Parachute>();
        if (parachuteModelScale != 1) parachute->model->setLocalScale(Vec3(parachuteModelScale));
        // It stays hidden until Hang shows it, at the place where the glide begins.
        parachute->object()->setActive(false);
    }
    return parachute ? Ref(parachute->object()) : nullptr;
}

bool EnemyParachute::IsGrounded() {
    // The hit is kept, as onActivated reads the end of the glide from it. Ground more than about
    // 500 m below is not found.
    m_GroundHit = physics::sphereCast({object()->position(), -Up}, 0.4f, 500, 1 << Layers::Default);
    return bool(m_GroundHit);
}

void EnemyParachute::onActivated() {
    // Without ground the jump is not used up and waits for the next time he is shown.
    if (!isJump || !IsGrounded()) return;
    isJump = false;
    Vec3 start = object()->position();
    auto canopy = ParachuteObj();
    // From 1 m or less he does not glide, yet the jump is spent; SetJump has to allow another.
    if (!canopy || distance(start, m_GroundHit.point) <= 1) return;
    canopy->setPosition(start);
    if (auto navigation = Hub()->Navigation()) {  // or his first destination would put him onto the ground
        navigation->IsSetAgentActive = false;
        navigation->EnableNavMeshAgent(false);
    }
    startRoutine(
        Translation(canopy, start, m_GroundHit.point, random().range(minTime, maxTime), MoveType::Time));
}

void EnemyParachute::Hang() {
    if (auto body = object()->get<BotAnimatorController>()) body->ChangeParachuteController(true);
    if (auto navigation = Hub()->Navigation()) {
        navigation->IsSetAgentActive = false;
        navigation->EnableNavMeshAgent(false);
    }
    ParachuteObj()->setActive(true);
    object()->setParent(parachute->botParent.get());
    object()->setLocalPosition(Vec3(0));
    object()->setLocalRotation(NoRotation);
}

Routine EnemyParachute::Translation(Ref<SceneObject> moved, Vec3 start, Vec3 end, float value,
                                    MoveType moveType) {
    co_await nextFrame();
    Hang();
    co_await EnemyJump::Translation(moved, start, end, value, moveType == MoveType::Speed);
    // He is freed a frame before the canopy is hidden, so that it goes without him.
    SetParentNull();
    co_await nextFrame();
    moved->setActive(false);
    co_await Land();
}

Routine EnemyParachute::Land(float crouchTime) {
    auto hub = Hub();
    auto body = object()->get<BotAnimatorController>();
    // Only his heading is kept, whatever tilt he had under the canopy.
    object()->setEulerAngles({0, object()->eulerAngles().y, 0});
    if (body && !hub->Dead) body->SetCrouch();
    co_await seconds(crouchTime);
    // He may have been shot while he crouched; a dead man must not get his agent back.
    if (hub->Dead) co_return;
    if (body) body->ChangeParachuteController(false);
    auto navigation = hub->Navigation();
    if (!navigation) co_return;
    navigation->IsSetAgentActive = true;
    navigation->EnableNavMeshAgent(true);
    navigation->SetMoveDestination();
    // The agent gets one frame to find the mesh before he is judged; off it he could not walk.
    co_await nextFrame();
    if (!navigation->IsOnNavMesh()) TUtilities::ForceKill(hub);
}

// One who was shot in the air is put away before he lands.
void EnemyParachute::onDeactivated() {
    if (!parachute || !TUtilities::Player()) return;
    // Only the permission comes back here, for his next life; the agent itself stays off.
    if (auto navigation = Hub()->Navigation()) navigation->IsSetAgentActive = true;
    if (object()->isBelow(parachute->object())) SetParentNull();
    parachute->object()->setActive(false);
}

void EnemyParachute::onDestroyed() {
    // The canopy was made without a parent, so it would outlive him.
    if (parachute) destroy(Ref(parachute->object()));
}

// ---- ParachuteBombMove

void ParachuteBombMove::onActivated() {
    UnitPart::onActivated();
    SetUpLate([this] { Listen(botNet->IsDead, {this, &ParachuteBombMove::OnDead}); });
}

void ParachuteBombMove::OnDead(bool deadState) {
    if (!deadState) return;
    object()->setParent(nullptr);
    // It goes off in the name of its own unit, at its last place, before it is put away.
    Detonation{.effect = explosionObj, .place = object()->position()}.ExplodeAs(botNet);
    object()->setActive(false);
}

}
