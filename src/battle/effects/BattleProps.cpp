/*
 * Drives a target that falls when its hit points run out and returns by a routine, and a volume
 * that publishes entering and leaving.
 */
#include "battle/effects/BattleProps.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(SimpleTarget);
REGISTER_COMPONENT(LightningTrigger);
REGISTER_COMPONENT(OpenChestAnimEvent, OPERATION(Open), OPERATION(Close));

void SimpleTarget::TakeDamage(int dmg) {
    // From 3, the third hit reaches 0 and calls Die. HP then stays 0 until Respawn refills it.
    if (HP >= 1) --HP;
    if (HP <= 0) Die();
}
void SimpleTarget::Die() {
    animator->setTrigger("Die");
    startRoutine(Respawn());
}
Routine SimpleTarget::Respawn() {
    co_await seconds(random().range(3.f, 7.f));
    animator->setTrigger("Respawn");
    HP = MaxHP;
}

void LightningTrigger::onFirstFrame() {
    // Removes just this component, not the object it sits on.
    if (player().IsPVEMode()) destroy(Ref<Component>(this));
}
void LightningTrigger::onTriggerEntered(Collider&) {
    IsTrigger = true;
    Enteright->Publish();
}
void LightningTrigger::onTriggerLeft(Collider&) {
    IsTrigger = false;
    ExitLight->Publish();
}

}
