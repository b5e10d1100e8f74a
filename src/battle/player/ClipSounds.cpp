/*
 * Lets animation clips play sounds by calling the operations registered here. An index goes
 * through clipAt(), which turns a bad one into null, and playOn() ignores null, so a wrong number
 * in a clip stays silent.
 */
#include "battle/player/ClipSounds.h"
#include "engine/sound/SoundSource.h"

namespace game {

// ---- not used by the game

namespace {

void playOn(const Ref<SoundSource>& source, const Ref<SoundClip>& clip) {
    if (source && clip) source->playOnce(clip);
}

// With three clips, 0 to 2 are valid; -1 and 3 give null. The list is tested before its size is
// read.
Ref<SoundClip> clipAt(const List<Ref<SoundClip>>& clips, int index) {
    return clips && index >= 0 && index < clips.size() ? clips[index] : nullptr;
}

}

REGISTER_COMPONENT(GunAnimationEvent, OPERATION(PlayClipFire), OPERATION(PlayClipDraw),
                   OPERATION(PlayClipReload), OPERATION(PlayClipIn), OPERATION(PlayClipOut),
                   OPERATION(PlayClipPull), OPERATION(PlayClipPush), OPERATION(PlayClipOthers));
REGISTER_COMPONENT(WeaponAnimationEvent, OPERATION(AnimationAudioEvent));
REGISTER_COMPONENT(WeaponAccessoryViewer);

void GunAnimationEvent::onFirstFrame() { source_ = object()->getAbove<SoundSource>(); }

void GunAnimationEvent::PlayClipOthers(int index) { Play(clipAt(Others, index)); }

void GunAnimationEvent::Play(const Ref<SoundClip>& clip) { playOn(source_, clip); }

void WeaponAnimationEvent::onFirstFrame() {
    // A source set in the field wins over the object's own.
    if (!WeaponAudioSource) WeaponAudioSource = object()->get<SoundSource>();
}

void WeaponAnimationEvent::AnimationAudioEvent(int audioIndex) {
    playOn(WeaponAudioSource, clipAt(AudioClips, audioIndex));
}

}
