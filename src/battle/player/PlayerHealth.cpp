/*
 * Turns health updates into state, sounds and messages. UpdateHealth stores the shooter and the
 * new health; a value below 1 goes on to OnOutOfRescue, which marks the death, stops the burns and
 * announces the killer. While isDead is set, updates change no health and neither movement nor a
 * new burn counts, until a respawn or a new round clears it.
 */
#include "battle/player/PlayerHealth.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/KilledBy.h"
#include "engine/math/Chance.h"
#include "framework/messaging/Join.h"
#include "services/SoundManager.h"
#include "state/queries/Modes.h"

namespace game {

REGISTER_COMPONENT(PlayerHealth);

namespace {

constexpr int SilentShooter = 35;

bool endsTheBattle(int shooter) {
    return shooter == KilledBy::Win || shooter == KilledBy::Wins || shooter == KilledBy::EndGame;
}

}

void PlayerHealth::onActivated() {
    SocketO_HealthValue->Register({this, &Self::GetHealth}, {this, &Self::SetHealth});
    SocketO_IsDead->Register({this, &Self::GetDead}, nullptr);
    SocketO_OutOfRescue->Register({this, &Self::OnOutOfRescue});
    SocketO_Moving->Register({this, &Self::OnMoving});
    SocketO_NewRound->Register({this, &Self::OnNewRound});
}

void PlayerHealth::onDeactivated() {
    UnRegisterAll(SocketO_HealthValue, SocketO_IsDead, SocketO_OutOfRescue, SocketO_Moving, SocketO_NewRound);
}

void PlayerHealth::UpdateHealth(int shooter, int newHealth) {
    // Must come first: the death and hurt sounds and the killer message read it. It is stored even
    // when the update is then dropped because the player is dead.
    shooterId = shooter;
    if (shooter == KilledBy::Respawn && isDead) {
        isDead = false;
        SocketO_Dead->Publish(false);
    }
    if (isDead) return;
    // The old value picks the sound: 80 to 55 plays one, 55 to 80 is silent, and 0 or less is a
    // death.
    const int old = std::exchange(currentHealth, newHealth);
    if (newHealth < 1)
        OnOutOfRescue();
    else if (newHealth < old)
        PlaySoundTakeDamage();
    SocketO_HealthChange->Publish(currentHealth);
}

void PlayerHealth::OnOutOfRescue() {
    isDead = true;
    stopRoutines();  // no burn goes on into the next life
    LocalPlayerDead(shooterId);
}

void PlayerHealth::LocalPlayerDead(int shooter) {
    if (SoundDead && !SoundDead.isEmpty() && !endsTheBattle(shooter))
        SoundManager::PlaySound(SoundDead[lookRandom().range(0, SoundDead.size())], 1);
    if (shooter == InfoExtensions::GetLocalPlayerID()) {
        // isDead is already set, so if this damage comes back through UpdateHealth it stops at the
        // dead check and cannot start a second death.
        InfoExtensions::LocalTakeDamage(KilledBy::KillMyself, 1000, DamageSlot::Head);
        shooter = -1;  // nobody to frame
    }
    SocketO_KilledBy->Publish(shooter);
    SocketO_Dead->Publish(true);
}

void PlayerHealth::PlaySoundTakeDamage() {
    auto& sounds = SoundTurretTakeDamage;
    if (!sounds || sounds.isEmpty() || endsTheBattle(shooterId) || shooterId == SilentShooter) return;
    // Sounds other than fire draw from index 1 up. With a single clip that range would be empty,
    // so clip 0 serves for them too.
    const bool first = shooterId == KilledBy::Flame || sounds.size() == 1;
    SoundManager::PlaySound(sounds[first ? 0 : lookRandom().range(1, sounds.size())], 1);
}

void PlayerHealth::OnNewRound(int) {
    isDead = false;
    SocketO_Dead->Publish(false);
    currentHealth = 100;
    SocketO_HealthChange->Publish(currentHealth);
}

void PlayerHealth::OnMoving() {
    if (isDead) return;
    timeCountDown -= ConfigDataHelper::GetTimeReduce();
    timeTakeDamage = timeCountDown / 100;
}

void PlayerHealth::OnTakeDamageFlame(int shooter, int damage, float time) {
    if (!isDead) startRoutine(Burn(shooter, damage, time));
}

Routine PlayerHealth::Burn(int shooter, int damage, float time) {
    // The wait precedes the damage, so nothing is lost at once. A part of a second counts as a
    // whole one: 2.5 gives three hits, at counts 0, 1 and 2.
    for (float count = 0; count < time; ++count) {
        co_await seconds(1);
        InfoExtensions::TakeDamage(shooter, damage, DamageSlot::Body);
    }
}

}
