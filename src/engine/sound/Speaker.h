#pragma once
#include "engine/Engine.h"
#include "engine/device/Service.h"
#include <filesystem>
#include <random>
#include <vector>

struct ALCdevice_struct;
struct ALCcontext_struct;
struct sf_private_tag;

namespace engine {

class SoundClip;

// The sound device. Without one, sources keep their times all the same, and nobody hears them.
class Speaker : public Service<Speaker> {
public:
    Speaker();  // throws Fault where there is no device
    // Without a device: the mix goes into a WAV file, as far as `record` is asked. Nothing holds its peaks
    // down, as it does on a device, so that they can be measured.
    explicit Speaker(const std::filesystem::path& recording);
    ~Speaker();

    bool records() const { return recording_; }
    // Once in a frame, with the time since the last one: what fades grows softer, and a recording goes on.
    void pass(double seconds);

    struct Loudness {
        float volume, pitch;
        float side = 0;  // -1 left to 1 right
        bool operator==(const Loudness&) const = default;
    };
    // A sound that is heard now. 0 when the device has no room for another.
    using Voice = uint32_t;
    Voice start(SoundClip& clip, bool loop, Loudness loudness);
    void set(Voice voice, Loudness loudness);
    void pause(Voice voice, bool paused);
    void stop(Voice voice);
    // The same, but over some time: what is cut off in the middle of a wave clicks.
    void fade(Voice voice, const Ref<SoundClip>& clip, float seconds);

    void pauseAll(bool paused);  // while the device covers the game

private:
    friend class SoundClip;
    void open(const int* attributes);
    void close();
    void takeSamples(SoundClip& clip);
    void forget(const std::vector<uint32_t>& buffers);
    void record(double seconds);

    ALCdevice_struct* device_;
    ALCcontext_struct* context_ = nullptr;
    std::vector<Voice> idle_;
    struct Fading {
        Voice voice;
        Ref<SoundClip> clip;  // lives as long as it is heard
        float volume, whole, left;
    };
    std::vector<Fading> fading_;
    std::minstd_rand dice_;  // chooses among takes
    sf_private_tag* recording_ = nullptr;
    double unrecorded_ = 0;  // the part of a sample that the last frame left
};

}
