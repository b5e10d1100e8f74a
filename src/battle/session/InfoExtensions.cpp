/*
 * Keeps the local player's state as numbers in one static bag and passes that bag to GameClient
 * after a change. Writing to the bag raises no event by itself; SetCustomProperties does, so it
 * comes after the last write. The ways of taking damage differ in whether they heed the
 * protection, spare the dead or run an action on death.
 */
#include "battle/session/InfoExtensions.h"
#include "battle/session/GameClient.h"
#include "battle/session/KilledBy.h"
#include "engine/scene/World.h"
#include "state/ExtendedPlayerData.h"

namespace game {

namespace {

using Keys = PunPlayerInfos;

int read(const char* key, int otherwise) { return InfoExtensions::CustomProperties().get(key, otherwise); }

void write(const char* key, int value) { InfoExtensions::CustomProperties().set(key, value); }

void setHealth(int health, int shooterId) {
    // Both values are stored before the single report, so the event never pairs the new health
    // with the old shooter.
    write(Keys::PlayerHealthProp, health);
    write(Keys::PlayerShootProp, shooterId);
    InfoExtensions::SetCustomProperties();
}

}

Map<Text, int>& InfoExtensions::CustomProperties() {
    static auto properties = Map<Text, int>::empty();
    return properties;
}

Text InfoExtensions::GetNickName() { return player().AccountName; }
int InfoExtensions::GetLevel() { return player().AccountLevel; }
int InfoExtensions::GetRankPoint() { return player().RankPoint; }

// Until health is first stored, the player counts as having full health.
int InfoExtensions::GetHealth() { return read(Keys::PlayerHealthProp, maxHealth); }
bool InfoExtensions::IsDead() { return GetHealth() < 1; }
int InfoExtensions::GetShooterId() { return read(Keys::PlayerShootProp, 0); }
DamageSlot InfoExtensions::GetDamageSlot() {
    return DamageSlot(read(Keys::DamageSlotProp, int(DamageSlot::Body)));
}
int InfoExtensions::GetKill() { return read(Keys::PlayerKillProp, 0); }
int InfoExtensions::GetDeath() { return read(Keys::PlayerDeathProp, 0); }

void InfoExtensions::SetCustomProperties() {
    // Without a session the bag keeps the change, but no event is raised.
    if (auto session = GameClient::Instance()) session->OnPlayerPropertiesUpdate(CustomProperties());
}

void InfoExtensions::SetDefaultStats(int health, int) { setHealth(health, 0); }

// The percent is a fraction: 0.5 of a maxHealth of 100 gives 50, with decimals cut off.
void InfoExtensions::Respawn(float percent) { setHealth(int(float(maxHealth) * percent), KilledBy::Respawn); }

void InfoExtensions::SetProtect(float time) { protectedTime = world().time() + time; }

void InfoExtensions::HealthRegen(float amount) {
    // Capped at maxHealth, so 95 + 10 gives 100. The sum is cut to a whole number, so adding 0.5
    // to 50 changes nothing.
    setHealth(std::min(maxHealth, int(float(GetHealth()) + amount)), KilledBy::Regeneration);
}

void InfoExtensions::TakeDamage(int shooterId, int amount, DamageSlot damageSlot,
                                Action<void()> killedAction) {
    // A hit during the protection is dropped whole: nothing is stored or reported, and
    // killedAction does not run.
    if (world().time() >= protectedTime)
        ForceTakeDamage(shooterId, amount, damageSlot, std::move(killedAction));
}

void InfoExtensions::ForceTakeDamage(int shooterId, int amount, DamageSlot damageSlot,
                                     Action<void()> killedAction) {
    if (amount < 0) return;
    // Not held at 0: 10 health less 30 is stored as -20, which is why death is tested as below 1.
    const int health = GetHealth() - amount;
    write(Keys::PlayerHealthProp, health);
    if (damageSlot != GetDamageSlot()) write(Keys::DamageSlotProp, int(damageSlot));
    if (shooterId != GetShooterId()) write(Keys::PlayerShootProp, shooterId);
    // Runs after the new health is stored but before the session hears of it.
    if (health < 1) killedAction();
    SetCustomProperties();
}

void InfoExtensions::LocalTakeDamage(int shooterId, int amount, DamageSlot slot) {
    if (IsDead()) return;
    write(Keys::DamageSlotProp, int(slot));
    setHealth(GetHealth() - amount, shooterId);
}

void InfoExtensions::LocalWin() {
    // The health stays as it is; the win is told by the shooter id alone.
    write(Keys::PlayerShootProp, KilledBy::Win);
    SetCustomProperties();
}

}
