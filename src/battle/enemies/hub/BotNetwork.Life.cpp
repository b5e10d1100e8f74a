/*
 * Gathers the parts of a unit and wires them together for as long as it is active. FindParts looks
 * up the components; onActivated then resets health and the attack count and connects the messages
 * of state, shooter, carry, health, voice and explosion. The connections go through Link, which
 * notes each one so that onDeactivated can undo them all. Many parts are optional, so the wiring
 * tests for them first. The small getters reach stats, navigation and voice through state.
 */
#include "battle/session/BotNetwork.h"
#include "battle/effects/SceneEffects.h"
#include "battle/enemies/hub/EnemyCarry.h"
#include "battle/enemies/hub/EnemyExplosion.h"
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyParts.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/EnemyTurret.h"
#include "battle/enemies/hub/EnemyVoice.h"
#include "battle/gauges/UIItemLoading.h"
#include "battle/gauges/UIRemotePlayerInfo.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Ammunition.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Weapons.h"
#include "engine/assets/Assets.h"
#include "framework/packages/AssetBundleName.h"
#include "framework/packages/TMK_AssetBundleManager.h"

namespace game {

REGISTER_COMPONENT(EnemyColliderAutoAim);
REGISTER_COMPONENT(BotNetwork, OPERATION(FireBulletEvent), OPERATION(FireBzkEvent));

// ---- parts

void BotNetwork::onCreated() { FindParts(); }

void BotNetwork::FindParts() {
    // Parts that are already set are kept and just the missing ones are looked up. That lets
    // UpdateHouse call FindParts again without replacing anything.
    auto find = [this]<class... T>(Ref<T>&... part) { ((part = part ? part : object()->get<T>()), ...); };
    find(state, health, carry, colliderAutoAim, turret, turretLookAt, shooter, explosion, follow,
         enemyRotationOffset, enemyActionWaring, setShadow);
    if (!UIPlayerInfo) GetUIRemotePlayerInfo();
    if (!UITakeSkillInfo) GetUITakeSkillInfo();
    if (!legal) legal = Ref(object());
    // A missing list becomes an empty one, so loops over it need no null test.
    for (auto* points : {&legals, &fireAssistCheckPos})
        if (!*points) *points = List<Ref<SceneObject>>::empty();
}

// Null without a state, so callers test the result. Navigation() and GetEnemyVoice() behave the
// same way.
Ref<EnemyStats> BotNetwork::Stats() const { return state ? state->enemyStats : nullptr; }
Ref<EnemyNavMesh> BotNetwork::Navigation() const { return state ? state->NavMeshController() : nullptr; }
// Units without a profile share the id 0.
int BotNetwork::Id() const { return Profile ? Profile->CurrentHouseID : 0; }
Ref<EnemyVoice> BotNetwork::GetEnemyVoice() const { return state ? state->voice : nullptr; }

// A tag hides itself until it is a friend's.
void BotNetwork::GetUIRemotePlayerInfo() { UIPlayerInfo = object()->getBelow<UIRemotePlayerInfo>(true); }
// The type needs its namespace here, because the member of the same name hides it inside the
// class.
void BotNetwork::GetUITakeSkillInfo() { UITakeSkillInfo = object()->getBelow<game::UITakeSkillInfo>(true); }

Ref<SceneObject> BotNetwork::GetPrefabTpWeaponById(int id) {
    // An id of 12 loads "Weapons/TP/Weapon12".
    return resources().load<SceneObject>("Weapons/TP/Weapon" + std::to_string(id));
}

Ref<SceneObject> BotNetwork::GetBundlePrefabTpWeaponById(int id) {
    // The same kind of weapon prefab as above, but taken from an asset bundle instead of the
    // resources.
    return TMK_AssetBundleManager::Instance()->GetPrefabInAssetBundle(
        AssetBundleName::TPWeapon, AssetBundleName::Weapon + std::to_string(id));
}

Ref<SceneObject> BotNetwork::FindLegal(const Ref<SceneObject>& currentPosition) const {
    // The single legal point stands in when there is no list. With a list the result can still be
    // null, if no active point qualifies.
    if (!legals || legals.isEmpty()) return legal;
    Ref<SceneObject> best;
    // Points 90 degrees or more off the forward direction are out. Of points at 40, 25 and 95
    // degrees the one at 25 wins; on a tie the earlier one stays.
    float smallest = 90;
    for (auto& point : legals) {
        if (!point || !point->isActive()) continue;
        float angle =
            angleBetween(point->position() - currentPosition->position(), currentPosition->forward());
        if (angle >= smallest) continue;
        smallest = angle;
        best = point;
    }
    return best;
}

bool BotNetwork::CanBeFound() const {
    constexpr float Farthest = 600;  // metres from the player
    auto& player = PlayerManager::myPlayer;
    // Without a player or a legal point there is no distance to judge by, and the unit counts as
    // findable. At exactly 600 it does not.
    return !player || !legal || distance(legal->position(), player->position()) < Farthest;
}

// False as well for a unit that has no carry part at all.
bool BotNetwork::IsNotCarry() const { return carry && carry->IsNotCarry(); }

void BotNetwork::ShowShadow(bool IsShow) {
    if (setShadow) IsShow ? setShadow->TurnOnShadow() : setShadow->TurnOffShadow();
}

void BotNetwork::SetExplosion() {
    if (explosion) explosion->SetExplosion(true);
}

// ---- a life begins and ends

void BotNetwork::onActivated() {
    auto stats = Stats();
    totalDamageScale = 1;
    // Health starts full on every activation, so a unit that is used again does not keep the
    // wounds of its last life.
    if (stats) Health = stats->health;
    if (shooter) LinkShooter();
    if (state) {
        Link(state->SocketO_StartActtack, Action<void()>(this, &BotNetwork::OnStartActtack));
        Link(state->SocketO_StartPatrol, Action<void()>(this, &BotNetwork::OnStartPatrol));
    }
    if (health && carry) {
        // These links pass a message of one part straight on to a message of another, so health
        // and carry need not know each other.
        Link(health->SocketO_TurnOffWeakPoint, carry->SocketO_TurnOffWeakPoint->operation());
        Link(carry->SocketO_BotSpawn, health->SocketO_BotSpawn->operation());
        Link(health->SocketI_GetBotAnimator, carry->SocketO_GetBotAnimator->operation());
    }
    if (stats) {
        // Must come before ArmExplosion, which reads maxAttack to decide whether the explosion is
        // armed from the start.
        maxAttack = stats->MaxAttack;
        if (turret) turret->Init(stats->TurretAttribute);
        if (carry) LinkCarry();
        if (health) {
            health->SetDefaultHealth(stats->Weaknesses);
            health->Init(stats->Weaknesses);
            // Weighs the weak points again, so a hold from the last life does not stay on the
            // agent without cause.
            HoldAgent();
        }
        if (HaveVoice()) LinkVoice();
    }
    if (explosion) ArmExplosion();
    if (stats && stats->IsFriend && UIPlayerInfo) UIPlayerInfo->HandleBotFriend(true);
    if (enemyActionWaring) {
        // Both the charge of OnStartPatrol and the shooter's own warning end up at the same sign.
        Link(Suicide, enemyActionWaring->SocketO_ActionWarning->operation());
        if (shooter)
            Link(shooter->SocketO_ActionWarning, enemyActionWaring->SocketO_ActionWarning->operation());
    }
}

void BotNetwork::onDeactivated() {
    // The list is emptied as it is taken, so the next activation starts from none and no message
    // gets connected twice.
    for (auto& [from, to] : std::exchange(links_, {})) from->disconnect(to);
    // Were the flag left on, Flinch would keep adding to the pool with no routine to spend it.
    if (!object()->isActive()) isRestoringHP = false;  // its routine has ended with the object
}

void BotNetwork::Link(Ref<Message> from, AnyAction to) {
    // A connection made without Link is not in links_ and would outlive the deactivation.
    from->connect(to);
    links_.emplace_back(std::move(from), std::move(to));
}

void BotNetwork::LinkShooter() {
    // Done before the test for state, so the gun is set up even for a unit without one.
    shooter->SetupGun(nullptr);
    if (!state) return;
    Link(state->SocketI_SpecialAttack, shooter->SocketO_SpecialAttack->operation());
    Link(state->SocketO_StartActtack, shooter->SocketO_StartActtack->operation());
    Link(state->SocketO_StopActtack, shooter->SocketO_StopAttack->operation());
    if (auto navigation = Navigation())
        Link(navigation->SocketO_StartMove, shooter->SocketO_StartMove->operation());
}

void BotNetwork::LinkCarry() {
    Link(IsDead, Action<void(bool)>(carry, &EnemyCarry::SetIsDead));
    // Needs Stats(), which onActivated has tested before it calls this.
    carry->Init(Stats()->CarryAttributes);
    // Passed on through the unit's own message; DesantAnimatorController listens there to learn
    // that the cargo is out.
    Link(carry->SocketO_OutOfSpawn, SocketO_OutOfSpawn->operation());
}

void BotNetwork::LinkVoice() {
    // The voice belongs to state, so both are there once HaveVoice() has been tested.
    auto voice = GetEnemyVoice();
    Link(IsDead, voice->SocketO_IsDead->operation());
    Link(state->SocketO_StartActtack, voice->SocketO_StartActtack->operation());
    Link(state->SocketO_GetHalfDistance, voice->SocketO_GetHalfDistance->operation());
    Link(state->SocketO_NearTurret, voice->SocketO_NearTurret->operation());
    if (auto navigation = Navigation())
        Link(navigation->SocketO_StartMove, voice->SocketO_StartMove->operation());
}

// One who attacks first is harmless until he has done so.
void BotNetwork::ArmExplosion() {
    // Linked before the early return, so the explosion hears of the death even when the stats give
    // no damage areas.
    Link(IsDead, Action<void(bool)>(explosion, &EnemyExplosion::SetIsDead));
    auto stats = Stats();
    if (!stats || !stats->RadiusDamageAreas) return;
    // With a MaxAttack of 2 the second argument is false; with 0 it is true at once. The damage
    // percentage is rolled once for each activation and cut to a whole number.
    explosion->Init(stats->RadiusDamageAreas, maxAttack == 0, stats->AmmoAttribute,
                    int(random().range(stats->damageMinPercent, stats->damageMaxPercent)));
}

}
