/*
 * Soldiers who share one cycle: a found path starts the walk animation, the stop at its end starts
 * a routine that turns them to the player, and that routine awaits the virtual Attack before it
 * sends them on. Each kind differs mainly in Attack: the bandit takes turns with two weapons, the
 * marksman sweeps an aim point that a second component turns into goals for the animator, and the
 * quad's rider fires rockets. Death stops the routine wherever it is, so each OnDead override
 * calls the base first and then puts away what the attack had left shown.
 */
#include "battle/enemies/infantry/ScriptedSoldiers.h"
#include "battle/enemies/infantry/BotSounds.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/shared/UnitPart.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Animator.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(StopAndFire);
REGISTER_COMPONENT(BotBanditChangeParent, OPERATION(OnStartAttackGun), OPERATION(OnStartAttackBazoka),
                   OPERATION(ChangeGunToLeftHand), OPERATION(ChangeGunToRightHand),
                   OPERATION(ChangeGunToSpine), OPERATION(ChangeBazokaToLeftHand),
                   OPERATION(ChangeBazokaToRightHand), OPERATION(ChangeBazokaToRightHandSpine));
REGISTER_COMPONENT(BotBanditMove);
REGISTER_COMPONENT(BotIKControllerIK);
REGISTER_COMPONENT(BotIKMove);
REGISTER_COMPONENT(RamboOnATVMove);

using namespace TUtilities;

// ---- StopAndFire

void StopAndFire::OnCalculatePathSuccess() { ator->setNumber("FrontBack", 1); }

void StopAndFire::OnStopMove() {
    ator->setNumber("FrontBack", 0);
    // The handle is kept so that OnDead can stop the attack at any of its waits. A stop that is
    // reported after his death starts nothing.
    if (IsAlive()) attack_ = startRoutine(TurnAndAttack());
}

// Turns him a little in each frame until the helper answers true. The target is put at his own
// height, so that a player above or below does not tilt him. SetBotMove comes last, so the next
// walk waits for the whole attack.
Routine StopAndFire::TurnAndAttack() {
    if (!target) target = Player();
    while (!RotaToTargetReturn(*object(), SetPosY(target->position(), object()->position().y), TurnSpeed(),
                               Up, 3))
        co_await nextFrame();
    co_await Attack();
    ator->setTrigger("BanditEndFire");
    SetBotMove();
}

// Only a real death goes past the early return; a call with false reaches the base class alone.
// The routine must be stopped here, as it would otherwise go on to fire and to call SetBotMove for
// a dead man.
void StopAndFire::OnDead(bool isDead) {
    HumanMoveBase::OnDead(isDead);
    if (!isDead) return;
    stopRoutine(attack_);
    DeadAction(botNet);
    ator->setTrigger("Dead");
}

// ---- the bandit

static void PutAt(const Ref<SceneObject>& weapon, const Ref<SceneObject>& holder) {
    // The left-hand holders are optional, and one backward step has no holder at all; the weapon
    // then stays where it is.
    if (!holder) return;
    // The weapon becomes a sibling of the holder, not its child, so the holder's local position
    // and rotation must be copied too.
    weapon->setParent(holder->parent(), SceneObject::Keep::Local);
    weapon->setLocalPosition(holder->localPosition());
    weapon->setLocalRotation(holder->localRotation());
}

void BotBanditChangeParent::OnStartAttackGun() {
    PutAt(Gun, GunBasePosR);
    PutAt(Bazoka, BazokaBasePosS);
}

void BotBanditChangeParent::OnStartAttackBazoka() {
    PutAt(Gun, GunBasePosS);
    PutAt(Bazoka, BazokaBasePosR);
}

void BotBanditChangeParent::Put(const Ref<SceneObject>& weapon, const Ref<SceneObject>& forwards,
                                const Ref<SceneObject>& backwards) {
    // One clip serves both ways, and the sign of its speed on layer 1 tells which.
    // ChangeGunToSpine at speed 1 puts the gun on the spine; at speed -1 the same call returns it
    // to the left hand. A speed of 0 counts as backwards.
    PutAt(weapon, object()->get<Animator>()->state(1).speed > 0 ? forwards : backwards);
}

void BotBanditMove::onActivated() {
    StopAndFire::onActivated();
    // Every activation starts with the gun and no change under way, whatever an earlier life ended
    // with.
    hasGunInHand_ = true;
    changeEnds_ = 0;
    Hide(muzzleGun);
    ator->setLayerWeight(1, 0);
}

// The second layer changes the weapons.
void BotBanditMove::OnOutParentDone() { ator->setLayerWeight(1, 1); }

// Replaces the base's plain 1: he walks with 1 while the gun is next, and with -1 while the
// launcher is.
void BotBanditMove::OnCalculatePathSuccess() { ator->setNumber("FrontBack", hasGunInHand_ ? 1 : -1); }

void BotBanditMove::OnStopMove() {
    ator->setNumber("LeftRight", hasGunInHand_ ? 1 : 0);
    StopAndFire::OnStopMove();
}

// A short walk may end before the weapons are changed, so he first waits for changeEnds_: after an
// attack that ended at 100 s, the next begins no sooner than 103.2 s. The weapons are then put in
// place directly, whatever the clips have done so far.
Routine BotBanditMove::Attack() {
    constexpr float ChangeTime = 3.2f;
    while (world().time() < changeEnds_) co_await nextFrame();
    if (auto& weapons = botBanditChangeWeaponParent)
        hasGunInHand_ ? weapons->OnStartAttackGun() : weapons->OnStartAttackBazoka();
    ator->setTrigger("BanditStartFire");
    if (hasGunInHand_)
        co_await GunAttackAction();
    else
        co_await BazokaAttackAction();
    // The flip comes before the animator is told, so the values below describe the next weapon.
    // After the gun, BanditAttackType becomes 1 and ChangeToRocket is triggered; after the rocket
    // it goes back to 0 with no trigger.
    hasGunInHand_ = !hasGunInHand_;
    changeEnds_ = world().time() + ChangeTime;
    ator->setNumber("BanditAttackType", hasGunInHand_ ? 0 : 1);
    ator->setNumber("LeftRight", 0);
    if (!hasGunInHand_) ator->setTrigger("ChangeToRocket");
}

Routine BotBanditMove::GunAttackAction() {
    constexpr float ShotTime = 1.5f;
    muzzleGun->setLocalRotation(NoRotation);
    Show(muzzleGun);
    co_await seconds(0.1f);
    // The number of shots is rounded up, and each takes the full 1.5 seconds. An AttackTime of 1
    // gives one shot, and 4 gives three, which last 4.5 seconds. Zero gives none.
    for (int shots = int(std::ceil(AttackTime / ShotTime)); shots > 0; --shots) {
        muzzleGun->lookAt(target->position());
        co_await seconds(0.2f);
        Burst{.impact = bulletHitEffect, .impactHeight = 0}.Hit(botNet);
        co_await seconds(ShotTime - 0.2f);
    }
    Hide(muzzleGun);
}

Routine BotBanditMove::BazokaAttackAction() {
    co_await seconds(0.1f);
    // These values stand unless the unit's ammunition names a damage area. Only its first area is
    // used, and the casts cut off fractions.
    Salvo::Blast blast{100, 5};
    if (auto& rocket = botNet->Stats()->AmmoAttribute;
        rocket && rocket->RadiusDamageAreas && !rocket->RadiusDamageAreas.isEmpty())
        blast = {int(rocket->RadiusDamageAreas[0]->PVEDamage), int(rocket->RadiusDamageAreas[0]->Radius)};
    if (botSounds) botSounds->PlaySound(0);
    muzzleBazoka->lookAt(target->position());
    Salvo{.rocket = rocketSource,
          .points = {muzzleBazoka},
          .kind = RocketKind::RocketCheckDis,
          .speed = 80,
          .homing = false,
          .blast = blast}
        .Launch(botNet, 0);
    // Holds him at the stop after the launch; the weapon change and the next walk start only when
    // this ends.
    co_await seconds(1.55f);
}

void BotBanditMove::OnDead(bool isDead) {
    StopAndFire::OnDead(isDead);
    if (!isDead) return;
    // The stopped burst can no longer hide its own flash.
    Hide(muzzleGun);
    ator->setLayerWeight(1, 0);
}

// ---- the marksman

void BotIKControllerIK::onActivated() { ator->goalPasses.push_back({this, &BotIKControllerIK::Reach}); }

void BotIKControllerIK::onDeactivated() {
    // The entry must equal the one that onActivated added. Left in, it would have the animator
    // call a component that is switched off, and a second activation would add it twice.
    if (ator) std::erase(ator->goalPasses, Action<void(int)>(this, &BotIKControllerIK::Reach));
}

void BotIKControllerIK::Reach(int layer) {
    using Limb = Animator::Limb;
    // The goals belong to the whole body, so they are set once, in the pass of layer 0. The rifle
    // is turned before the hand targets are read, which keeps the hands on it in the same frame.
    if (layer != 0) return;
    GunTrans->lookAt(LootAtPos->position());
    ator->goal(Limb::Look) = {.at = LootAtPos->position(), .weight = lookAtWeight};
    ator->goal(Limb::LeftHand) = {LeftHand->position(), LeftHand->rotation(), 1, 1};
    ator->goal(Limb::RightHand) = {RightHand->position(), RightHand->rotation(), 1, 1};
    ator->goal(Limb::LeftElbow) = {.at = LeftHandHint->position(), .weight = 1};
    ator->goal(Limb::RightElbow) = {.at = RightHandHint->position(), .weight = 1};
}

void BotIKMove::onActivated() {
    StopAndFire::onActivated();
    // Undoes what OnDead switched off. The look weight stays 0 until an attack, so the head is
    // free while he walks.
    controllerIK->setEnabled(true);
    controllerIK->SetLootAtWeight(0);
    LootAtObj->setLocalPosition(movePos);
    Hide(muzzle);
    Hide(aimBeam);
}

void BotIKMove::OnCalculatePathSuccess() { ator->setNumber("MoveValue", 1); }

Routine BotIKMove::Attack() {
    constexpr float SweepOut = 15, SweepBack = 30;  // metres a second
    ator->setNumber("MoveValue", 0);
    controllerIK->SetLootAtWeight(1);
    Show(aimBeam);
    // The goal is copied once, so the aim goes to where the player was when the sweep began and
    // does not follow him. From 7.5 metres away it arrives in half a second.
    for (Vec3 goal = target->position(); distance(LootAtObj->position(), goal) > 0.01f;) {
        LootAtObj->setPosition(moveToward(LootAtObj->position(), goal, SweepOut * world().frameTime()));
        co_await nextFrame();
    }
    Hide(aimBeam);
    co_await Burst{.lead = AttackTime / 2,
                   .tail = AttackTime / 2,
                   .muzzle = muzzle,
                   .impact = bulletHitEffect,
                   .impactHeight = 0}
        .Fire(botNet);
    // The way back is measured in local space, so the resting point moves and turns with him.
    while (!same(LootAtObj->localPosition(), movePos)) {
        LootAtObj->setLocalPosition(
            moveToward(LootAtObj->localPosition(), movePos, SweepBack * world().frameTime()));
        co_await nextFrame();
    }
    controllerIK->SetLootAtWeight(0);
}

void BotIKMove::OnDead(bool isDead) {
    StopAndFire::OnDead(isDead);
    if (!isDead) return;
    // The rifle needs a new parent because the goals that held the hands to it end with the
    // controller on the next line.
    GunRoot->setParent(RightHand.get());
    controllerIK->setEnabled(false);
    for (int layer : {1, 2}) ator->setLayerWeight(layer, 0);
    ator->setFlag("IsDead", true);
    // He may die in the sweep or in the burst, before Attack hides these itself.
    Hide(muzzle);
    Hide(aimBeam);
}

// ---- the quad

Routine RamboOnATVMove::Attack() {
    ator->setTrigger("BanditStartFire");
    co_await seconds(0.5f);
    // With the default fireDelay the first rocket leaves 1 second after the start and the second
    // 1.7 seconds later. GetHit is triggered here by his own launch, not by damage.
    for (int i = 0; i < 2; ++i) {
        co_await seconds(i == 0 ? 0.5f : fireDelay + 0.5f);
        rocketLanchPos->lookAt(target->position());
        ator->setTrigger("GetHit");
        Salvo{.rocket = rocketSource, .points = {rocketLanchPos}, .homing = false}.Launch(botNet, 0);
    }
    co_await seconds(0.5f);
}

}
