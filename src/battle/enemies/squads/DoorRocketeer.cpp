/*
 * Makes a man aim at the player and launch a rocket on request. AimAndFire triggers the animation,
 * lets BlueOnATVIK blend its weight up and launches after a delay. That weight drives the look and
 * hand goals in the animator's pass and, separately, the launcher's turn in the fixed step.
 */
#include "battle/enemies/squads/DoorRocketeer.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"

namespace game {

REGISTER_COMPONENT(BlueOnATVIK);
REGISTER_COMPONENT(BlueOnATVMove);
REGISTER_COMPONENT(BlueOnATVEvent, OPERATION(FireBazoka));

// ---- his aim

void BlueOnATVIK::onActivated() {
    Base::onActivated();
    weightValue_ = 0;
    ator->goalPasses.push_back({this, &Self::Reach});
}

void BlueOnATVIK::onDeactivated() {
    Base::onDeactivated();
    Tween::cancelAll(*object());
    // onActivated adds the pass again, so one left here would run twice in the next life.
    if (ator) std::erase(ator->goalPasses, Action<void(int)>(this, &Self::Reach));
}

void BlueOnATVIK::SetLookAt(bool isEnable, float lookTime) {
    Tween::cancelAll(*object());
    // The blend starts from 0 or 1, not from the present weight.
    Tween::number(*object(), isEnable ? 0 : 1, isEnable ? 1 : 0, lookTime,
                  [this](float weight) { weightValue_ = weight; });
}

void BlueOnATVIK::Reach(int) {
    auto player = TUtilities::Player();
    if (IsDead() || !player || weightValue_ <= 0) return;
    ator->goal(Animator::Limb::Look) = {.at = player->position(), .weight = weightValue_};
    ator->goal(Animator::Limb::RightHand) = {.at = RightHand->position(), .weight = 1};
}

void BlueOnATVIK::onFixedStep() {
    constexpr Vec3 AcrossHisChest(2.571f, -97.72501f, -56.447f);
    // Up to 0.7 the launcher stays across his chest, even though the look has already begun to
    // turn.
    if (auto player = TUtilities::Player(); player && weightValue_ > 0.7f && !IsDead())
        weaponRoot->lookAt(player->position());
    else
        weaponRoot->setLocalEulerAngles(AcrossHisChest);
}

// ---- his shot

void BlueOnATVMove::onActivated() {
    Base::onActivated();
    ator->restart();
    ator->play("WinBZK_Idle");
    Listen(botNet->IsDead, {this, &Self::OnDead});
}

void BlueOnATVMove::SetPhase2(bool isPhase2) { ator->setFlag("Phase2", isPhase2); }

Routine BlueOnATVMove::AimAndFire() {
    ator->setTrigger("StartFire");
    float delay = ator->flag("Phase2") ? 0.1f : 0.5f;
    // The blend ends 0.1 seconds before the shot: it takes 0.4 of 0.5 seconds, or 0 of 0.1 with
    // Phase2 set.
    botIKSc->SetLookAt(true, delay - 0.1f);
    co_await seconds(delay);
    if (!IsDead()) FireBazoka();
}

void BlueOnATVMove::FireBazoka() {
    Salvo{.rocket = rocketSource, .points = {muzzle}}.Launch(botNet, 0);
    if (!ator->flag("Phase2")) botIKSc->SetLookAt(false, 1.5f);
}

void BlueOnATVMove::OnDead(bool isDead) {
    if (!isDead) return;
    ator->setTrigger("Dead");
    // Detached, he no longer moves along with what carried him.
    object()->setParent(nullptr);
}

void BlueOnATVEvent::FireBazoka() {
    if (!IsDead())
        Salvo{.rocket = rocketSource, .points = {muzzle}, .kind = RocketKind::SnakeRoket}.Launch(botNet, 0);
}

}
