#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class SoundClip;
class SoundSource;
}

// What clips of weapon models call to play a sound. A missing sound or source plays nothing.
namespace game {

// ---- not used by the game

class GunAnimationEvent : public Component {
    COMPONENT(GunAnimationEvent, Component);
    OPTIONAL_FIELD(ClipFire, Ref<SoundClip>);
    OPTIONAL_FIELD(ClipDraw, Ref<SoundClip>);
    OPTIONAL_FIELD(ClipReload, Ref<SoundClip>);
    OPTIONAL_FIELD(ClipIn, Ref<SoundClip>);
    OPTIONAL_FIELD(ClipOut, Ref<SoundClip>);
    OPTIONAL_FIELD(ClipPull, Ref<SoundClip>);
    OPTIONAL_FIELD(ClipPush, Ref<SoundClip>);
    OPTIONAL_FIELD(Others, List<Ref<SoundClip>>);

public:
    void onFirstFrame() override;

    void PlayClipFire() { Play(ClipFire); }
    void PlayClipDraw() { Play(ClipDraw); }
    void PlayClipReload() { Play(ClipReload); }
    void PlayClipIn() { Play(ClipIn); }
    void PlayClipOut() { Play(ClipOut); }
    void PlayClipPull() { Play(ClipPull); }
    void PlayClipPush() { Play(ClipPush); }
    void PlayClipOthers(int index);

private:
    void Play(const Ref<SoundClip>& clip);

    Ref<SoundSource> source_;  // on the object or above it
};

class WeaponAnimationEvent : public Component {
    COMPONENT(WeaponAnimationEvent, Component);
    OPTIONAL_FIELD(AudioClips, List<Ref<SoundClip>>);
    OPTIONAL_FIELD(WeaponAudioSource, Ref<SoundSource>);  // else the one on its object

public:
    void onFirstFrame() override;
    void AnimationAudioEvent(int audioIndex);
};

// Where the arsenal puts its camera for a close look at an accessory.
class WeaponAccessoryViewer : public Component {
    COMPONENT(WeaponAccessoryViewer, Component);
    FIELD_WITH(Position, Vec3(1.3f, 0, 0.02f), Vec3);
    FIELD_WITH(FieldOfView, 60, float);
};

}
