/*
 * Lets units shout on the events of their lives. While active, a unit's voice listens to that
 * unit's messages; calls for moving, attacking and closing in go through Call, which takes a clip
 * from the shared manager and plays it if both the unit's own source and the manager's common
 * condition allow. The manager notes when it last handed out a clip, so the rest period holds
 * across units. Death cries take a separate path in OnDead.
 */
#include "battle/enemies/hub/EnemyVoice.h"
#include "engine/math/Chance.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundSource.h"

namespace game {

REGISTER_COMPONENT(VoiceManager);
REGISTER_COMPONENT(EnemyVoice);

Ref<VoiceManager> VoiceManager::Instance() {
    static Ref<VoiceManager> found;
    // The search is repeated on each call until a manager turns up; then the static keeps it.
    if (!found) found = world().find<VoiceManager>();
    return found;
}

// Walks the pool once around from a random start: with three clips and a start of 2 it tries 2, 0,
// 1.
Ref<SoundClip> VoiceManager::Fresh(const List<Ref<SoundClip>>& pool) {
    constexpr float Rest = 5;  // seconds
    if (!pool) return nullptr;
    for (int first = lookRandom().range(0, pool.size()), i = 0; i < pool.size(); ++i) {
        auto& clip = pool[(first + i) % pool.size()];
        auto [last, isNew] = lastPlayed_.try_emplace(clip.get(), 0);
        // A clip without an entry skips the time test; its starting 0 would otherwise look recent
        // during the first five seconds of the world.
        if (!isNew && world().time() - last->second < Rest) continue;
        // The clip counts as heard from here on, even if Call then does not play it.
        last->second = world().time();
        return clip;
    }
    return nullptr;
}

Ref<SoundClip> VoiceManager::GetSoundDead() {
    // Death cries bypass Fresh, so units dying close together may use the same clip.
    return takeDamages && !takeDamages.isEmpty() ? pickForLooks(takeDamages) : nullptr;
}

// ---- EnemyVoice

void EnemyVoice::onActivated() {
    SocketO_IsDead->Register({this, &EnemyVoice::OnDead});
    SocketO_StartMove->Register({this, &EnemyVoice::OnStartMove});
    SocketO_StartActtack->Register({this, &EnemyVoice::OnStartActtack});
    SocketO_GetHalfDistance->Register({this, &EnemyVoice::OnGetHalfDistance});
    SocketO_NearTurret->Register({this, &EnemyVoice::OnNearTurret});
    // Drawn anew at each activation: 0 to 10 out of a hundred values give a voice.
    isVoice_ = lookRandom().range(0, 100) < 11;
    if (auto voices = VoiceManager::Instance())
        voices->SocketO_ConditionPlayVoice->AddListener({this, &EnemyVoice::ConditionPlayVoice});
}

void EnemyVoice::onDeactivated() {
    SocketO_IsDead->UnRegister();
    for (auto& message :
         {SocketO_StartMove, SocketO_StartActtack, SocketO_GetHalfDistance, SocketO_NearTurret})
        message->UnRegister();
    isDead_ = isVoice_ = calledAttack_ = calledMove_ = false;
    if (auto voices = VoiceManager::Instance())
        voices->SocketO_ConditionPlayVoice->RemoveListener({this, &EnemyVoice::ConditionPlayVoice});
}

bool EnemyVoice::ConditionPlayVoice() {
    return isRunning() && audioSource && audioSource->isRunning() && !audioSource->isPlaying();
}

void EnemyVoice::Call(Ref<SoundClip> (VoiceManager::*line)()) {
    auto voices = VoiceManager::Instance();
    // The unit's own source is tested before a clip is taken, so a unit that cannot speak does not
    // use up a clip's rest.
    if (!voices || !ConditionPlayVoice()) return;
    auto clip = (voices.get()->*line)();
    if (clip && voices->SocketO_ConditionPlayVoice->IsCan()) audioSource->playOnce(clip);
}

void EnemyVoice::OnStartMove() {
    // The flag is set at the first start whether or not a clip is played, so there is one attempt
    // until deactivation clears it.
    if (isVoice_ && !std::exchange(calledMove_, true)) Call(&VoiceManager::GetCallTeamMove);
}

void EnemyVoice::OnStartActtack() {
    if (isVoice_ && !std::exchange(calledAttack_, true)) Call(&VoiceManager::GetCallTeamFire);
}

void EnemyVoice::OnGetHalfDistance() {
    if (isVoice_ && !isDead_) Call(&VoiceManager::GetCallTeamMove);
}

void EnemyVoice::OnNearTurret() {
    if (!isDead_) Call(&VoiceManager::GetSuicide);
}

void EnemyVoice::OnHealthChanged(int health) { Call(&VoiceManager::GetCallTeamFire); }

void EnemyVoice::OnDead(bool isDead) {
    isDead_ = isDead;
    if (!isDead || !audioSource) return;
    isVoice_ = false;
    if (isSuicideAttack) return audioSource->stop();
    auto voices = VoiceManager::Instance();
    // The cry does not depend on isVoice_, which was just cleared, nor on the common condition, so
    // it may overlap other voices. An even draw decides it.
    if (!voices || !ConditionPlayVoice() || lookRandom().range(0, 2) != 0) return;
    if (auto cry = voices->GetSoundDead()) audioSource->playOnce(cry);
}

}
