#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/Speaker.h"

namespace engine {

// Plays sounds: one clip that it holds, and any number of others over it. Sounds run in real time, so that
// they go on when the game's time stands still, and end on time where nobody hears them.
class SoundSource : public Component {
    COMPONENT(SoundSource, Component);
    FIELD(clip, Ref<SoundClip>);
    FIELD(loop, bool);
    FIELD_WITH(volume, 1, float);   // 0 to 1
    FIELD_WITH(pitch, 1, float);    // 2 plays twice as fast
    FIELD_WITH(fade, .01f, float);  // seconds in which it dies away when it is stopped
    FIELD(mute, bool);
    FIELD(group, Ref<MixerGroup>);
    FIELD(playsAtStart, bool);  // each time it starts running
    // Above 0 it has a place: it sounds from the side on which the main camera has it, in full within `near`
    // metres, ever softer beyond, and not at all from `reach` on.
    FIELD(reach, float);
    FIELD_WITH(near, 12, float);

public:
    void play();  // the clip, from its beginning
    // Another clip beside what plays already; it keeps the pitch and the group's level.
    void playOnce(const Ref<SoundClip>& clip, float volume = 1);
    void pause();
    void resume();
    void stop();
    bool isPlaying() const { return !paused_ && !sounds_.empty(); }
    float time() const;  // how far the clip has played, in seconds

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override { stop(); }

private:
    struct Sound {
        Ref<SoundClip> clip;
        float volume, time = 0;
        bool own, loop;  // own: the source's clip, not a single shot
        bool begun = false;
        Speaker::Voice voice = 0;
        Speaker::Loudness loudness{};
    };
    void start(Sound sound);
    bool begin(Sound& sound);
    void end(Sound& sound);
    Speaker::Loudness loudnessOf(const Sound& sound) const;

    std::vector<Sound> sounds_;
    bool paused_ = false;
};

}
