#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace engine {
class SoundClip;
class SoundSource;
}

namespace game {

// What the soldiers of a battle shout. No call comes twice within five seconds.
class VoiceManager : public Component {
    COMPONENT(VoiceManager, Component);
    FIELD(callTeamMoves, List<Ref<SoundClip>>);
    FIELD(callTeamFires, List<Ref<SoundClip>>);
    FIELD(takeDamages, List<Ref<SoundClip>>);
    FIELD(suicides, List<Ref<SoundClip>>);

public:
    MESSAGE_FIELD(SocketO_ConditionPlayVoice, TED_ConditionMessage);  // nobody is speaking

    static Ref<VoiceManager> Instance();

    // Null when all were heard lately.
    Ref<SoundClip> GetCallTeamMove() { return Fresh(callTeamMoves); }
    Ref<SoundClip> GetCallTeamFire() { return Fresh(callTeamFires); }
    Ref<SoundClip> GetSuicide() { return Fresh(suicides); }
    Ref<SoundClip> GetSoundDead();

private:
    Ref<SoundClip> Fresh(const List<Ref<SoundClip>>& pool);

    std::unordered_map<const SoundClip*, float> lastPlayed_;
};

// When a unit shouts. About one in nine calls out at all; any may cry as it dies.
class EnemyVoice : public Component {
    COMPONENT(EnemyVoice, Component);
    FIELD(isSuicideAttack, bool);  // it dies silently
    OPTIONAL_FIELD(audioSource, Ref<SoundSource>);

public:
    MESSAGE_FIELD(SocketO_IsDead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_StartMove, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_StartActtack, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_GetHalfDistance, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_NearTurret, TED_CallMessage<>);

    bool HaveVoice() const { return isVoice_; }
    void OnHealthChanged(int health);
    bool ConditionPlayVoice();  // its own sound is free

    void onActivated() override;
    void onDeactivated() override;

private:
    void OnDead(bool isDead);
    void OnStartMove();
    void OnStartActtack();
    void OnGetHalfDistance();
    void OnNearTurret();
    void Call(Ref<SoundClip> (VoiceManager::*line)());

    bool isVoice_ = false, calledAttack_ = false, calledMove_ = false, isDead_ = false;

public:
    // ---- not used by the game
    void SetVoice(bool on) { isVoice_ = on; }
    bool IsLive() const { return !isDead_; }
};

}
