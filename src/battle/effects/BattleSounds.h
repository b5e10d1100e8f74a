#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class SoundClip;
class SoundSource;
}

namespace game {

struct BackgroundMusic;

// The music and the ambience of a battle. It also sends the scene's other sounds through the effects' volume.
class UIMusic : public Component {
    COMPONENT(UIMusic, Component);
    OPTIONAL_FIELD(audioSources, List<Ref<SoundSource>>);
    OPTIONAL_FIELD(audioSource, Ref<SoundSource>);
    OPTIONAL_FIELD(enviromentSource, Ref<SoundSource>);

public:
    void SetupAudioSources();  // takes all that there are
    void StopEnviromentSource();

    void onCreated() override;
    void onFirstFrame() override;
    void onDestroyed() override;

private:
    void Play(bool on);
    Routine PlayList(Ref<BackgroundMusic> music);
    Routine PlayStartAndLoop(Ref<BackgroundMusic> music);
    Routine PlayThrough(Ref<SoundClip> clip);
};

// The radio calls of the supporters: three calls, then their three answers.
class BoosterSound : public Component {
    COMPONENT(BoosterSound, Component);
    FIELD(supportAudioClips, List<Ref<SoundClip>>);
    FIELD(supportAudioSources, List<Ref<SoundSource>>);  // army, helicopter, napalm, air drop

public:
    void PlayAudio(int boosterType, int slot);  // the call, and a second later the answer
    void PlayAirdropAudio(int boosterType, int slot);

    void onCreated() override;

private:
    Routine CallAndAnswer(int boosterType, int slot);
    bool Play(int source, int clip);
};

// The sound of an effect: one of several, a little higher or lower each time that its object is shown. It
// waits until the effect has been placed. The source is the nearest on or above the object, so that a unit's
// shot rings on after its flash is hidden.
class SoundOnShow : public Component {
    COMPONENT(SoundOnShow, Component);
    FIELD(clips, List<Ref<SoundClip>>);
    FIELD_WITH(volume, 1, float);
    FIELD_WITH(pitchSpread, 0.08f, float);  // to either side of 1

public:
    void onActivated() override;

private:
    Routine Play();
};

// Sends sounds through the effects' volume.
class AssignGameMixer : public Component {
    COMPONENT(AssignGameMixer, Component);
    OPTIONAL_FIELD(audioSources, List<Ref<SoundSource>>);  // content names none: all on and below its object

public:
    void GetAudioSources();

    void onCreated() override;
};

// The same for sounds that fall silent during the bullet camera and after the battle.
class HandleAudioSourceOutput : public AssignGameMixer {
    COMPONENT(HandleAudioSourceOutput, AssignGameMixer);

public:
    void OnActionCameraEnable(bool silent);

    void onActivated() override;
    void onDeactivated() override;
};

}
