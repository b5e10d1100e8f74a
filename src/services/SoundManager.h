#pragma once
#include "engine/sound/SoundSource.h"
#include "game.h"

namespace game {

ENUM(SoundType, int32_t, None = 0, Button = 1, Toggle = 2, BackgroundMusic = 3, Effect = 4, Slider = 5,
     Hide = 6);

struct SoundDefine {
    VALUE(SoundDefine);
    MEMBER(0, soundType, SoundType);
    MEMBER(0, Loop, bool);  // counts for music only
    MEMBER(0, Clip, Ref<SoundClip>);
};

// The sound outputs that the whole game shares. Local settings give it the volumes, 0 to 1; without a manager
// the static operations do nothing.
class SoundManager : public Component {
    COMPONENT(SoundManager, Component);
    FIELD(soundBtnSource, Ref<SoundSource>);
    FIELD(soundSource, Ref<SoundSource>);  // effects; pauses mute it
    FIELD(musicSource, Ref<SoundSource>);
    FIELD(mixerMaster, Ref<Mixer>);
    FIELD(bulletLineMaster, Ref<Mixer>);  // of the bullet camera
    // Other components put their sources into these.
    FIELD(soundMixerMaster, Ref<MixerGroup>);
    FIELD(musicMixerMaster, Ref<MixerGroup>);
    FIELD(musicBattleMaster, Ref<MixerGroup>);
    FIELD(soundBulletLineMaster, Ref<MixerGroup>);
    FIELD(enviromentMaster, Ref<MixerGroup>);
    FIELD(audioClips,
          List<Ref<SoundClip>>);  // battle music: all clips of the sound theme, at their first use

public:
    static Ref<SoundManager> Instance();

    void SetVolumeMusic(float volume);
    void SetVolumeSound(float volume);
    void SetVolumeEnviromentMusic(float volume);
    void SetVolumeBattleMusic(float volume);
    static float GetMixerVolume(float volume);  // in decibels; silent below 1/30

    void PlayButtonSound(const SoundDefine& sound);
    // Music of a screen covers that of the screen below, which begins anew when it stops.
    void PlayMusic(const SoundDefine& music);
    void PlayPeekMusic();
    void StopMusic();
    Ref<SoundClip> GetBattleMusicByIndex(int index);  // null when there is none

    static void PlaySound(const Ref<SoundClip>& clip, float volume);
    static void PlaySound(const SoundDefine& sound);
    static void StopSound(const SoundDefine& sound);
    static void StopSound();
    static void SetMuteSound(bool mute);
    static void MuteAudio(bool mute);

    void onCreated() override;
    void onFirstFrame() override;

private:
    std::vector<SoundDefine> musicStack_;

public:
    // ---- not used by the game
    static bool SoundIsPlaying();
};

}
