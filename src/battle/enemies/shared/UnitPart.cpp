/*
 * Carries a unit cleanly from one life to the next. Activation finds the hub and resets each
 * registered state; deactivation disconnects the listeners gathered through Listen and cancels
 * pending calls. RestPose records the tree below its object once, on creation, and writes it back
 * when that object is itself switched off.
 */
#include "battle/enemies/shared/UnitPart.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Tween.h"

namespace game {

REGISTER_COMPONENT(UnitPart);
REGISTER_COMPONENT(RestPose);

void UnitPart::onActivated() {
    if (!botNet) botNet = object()->getAbove<BotNetwork>();
    for (auto& [state, renew] : states_) renew(state);
}

void UnitPart::onDeactivated() {
    // The list is emptied before the first disconnect, so the next life starts with none.
    for (auto& [message, listener] : std::exchange(heard_, {})) message->disconnect(listener);
    cancelCalls();
}

Ref<EnemyStats> UnitPart::Stats() const { return botNet ? botNet->Stats() : nullptr; }

bool UnitPart::IsDead() const { return botNet && botNet->Dead; }

// Gives 1 without a hub, without stats or with a full health of 0; 30 left of 120 gives 0.25.
float UnitPart::HealthShare() const {
    auto stats = Stats();
    return stats && stats->health > 0 ? float(botNet->Health) / float(stats->health) : 1;
}

void UnitPart::Hurt(int damage, bool showNumber) { botNet->BotTakeDamage(true, 1, damage, showNumber); }

void UnitPart::PutAway() {
    // The manager runs it: a routine of this unit would end with its deactivation, before it is kept.
    if (auto bots = BotManager::Instance()) bots->startRoutine(bots->WaitAndHide(botNet, false, true, 0));
}

void RestPose::onCreated() { Remember(*object()); }

void RestPose::Remember(SceneObject& parent) {
    for (auto& part : parent.children()) {
        if (part->placer() || part->get<BotNetwork>()) continue;  // widgets and riders see to themselves
        // A parent is stored before its children, and a skipped part leaves out its whole subtree.
        parts_.push_back({part, Ref(&parent), part->localPosition(), part->localScale(),
                          part->localRotation(), part->isSelfActive()});
        Remember(*part);
    }
}

void RestPose::onDeactivated() {
    if (object()->isSelfActive()) return;  // the battle ends, or only its carrier is hidden
    Tween::cancelAll(*object());
    for (auto& rest : parts_) {
        if (!rest.part || !rest.parent) continue;
        SceneObject& part = *rest.part;
        Tween::cancelAll(part);
        // Position, turn and size are local, so the parent has to be back first.
        if (part.parent() != rest.parent.get()) part.setParent(rest.parent.get());
        part.setLocalPosition(rest.position);
        part.setLocalRotation(rest.rotation);
        part.setLocalScale(rest.scale);
        part.setActive(rest.shown);
    }
}

}
