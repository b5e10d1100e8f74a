#pragma once
#include "engine/scene/Component.h"
#include "framework/messaging/Messages.h"

namespace engine {
class SoundClip;
}

namespace game {

// The health that the HUD shows, death and revival, and their sounds. It computes no damage: every change
// comes from InfoExtensions, through the session and the player hub.
class PlayerHealth : public Component {
    COMPONENT(PlayerHealth, Component);
    FIELD(SoundTurretTakeDamage, List<Ref<SoundClip>>);  // the first is for fire
    FIELD(SoundDead, List<Ref<SoundClip>>);

public:
    int maxHealth = 100, currentHealth = 100;
    bool isDead = false;
    int shooterId = 0;  // of the last update
    float timeCountDown = 0, timeTakeDamage = 0;

    MESSAGE_FIELD(SocketO_HealthValue, TED_ValueMessage<int>);
    MESSAGE_FIELD(SocketO_IsDead, TED_ValueMessage<bool>);
    MESSAGE_FIELD(SocketO_HealthChange, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_OutOfRescue, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_Dead, TED_VoidMessage<bool>);  // false on revival
    MESSAGE_FIELD(SocketO_DBNO, TED_VoidMessage<bool>);  // down but not out
    MESSAGE_FIELD(SocketO_KilledBy, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_Moving, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_NewRound, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_Warning, TED_VoidMessage<Text>);
    MESSAGE_FIELD(SocketI_PlayerHealth, TED_ValueMessage<int>);

    void onActivated() override;
    void onDeactivated() override;

    void UpdateHealth(int shooter, int newHealth);
    void OnOutOfRescue();
    void OnNewRound(int round);
    void OnMoving();
    // Burns for `time` seconds, with `damage` after each.
    void OnTakeDamageFlame(int shooter, int damage, float time);
    int GetHealth() { return currentHealth; }
    void SetHealth(int health) { currentHealth = health; }
    bool GetDead() { return isDead; }

private:
    void LocalPlayerDead(int shooter);
    void PlaySoundTakeDamage();
    Routine Burn(int shooter, int damage, float time);
};

}
