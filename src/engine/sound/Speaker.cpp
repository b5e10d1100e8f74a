/*
 * Plays clips through OpenAL, or mixes them into a WAV file through a loopback device that renders
 * only when asked. start hands out a voice, which its owner steers with set and pause and gives
 * back through stop or fade; stopped voices wait in idle_ for the next sound. A clip's samples
 * move into the device's buffers when it is first played. pass must run once a frame, since fades
 * and the recording advance nowhere else.
 */
#include "engine/sound/Speaker.h"
#include "engine/sound/SoundClip.h"
#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <cstdio>
#include <fcntl.h>
#include <sndfile.h>
#include <unistd.h>

namespace engine {

// The libraries below write a dozen lines to the terminal where a device is missing; the fault says it in
// one.
static ALCdevice* openQuietly() {
    std::fflush(stderr);
    int kept = dup(STDERR_FILENO), none = open("/dev/null", O_WRONLY | O_CLOEXEC);
    if (kept >= 0 && none >= 0) dup2(none, STDERR_FILENO);
    auto* device = alcOpenDevice(nullptr);
    if (kept >= 0 && none >= 0) dup2(kept, STDERR_FILENO);
    for (int file : {kept, none})
        if (file >= 0) close(file);
    return device;
}

Speaker::Speaker() : device_(openQuietly()) {
    if (!device_) throw Fault("there is no sound device: the game plays in silence");
    const int attributes[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};  // many blasts at once must not crackle
    open(attributes);
}

static constexpr int RecordingRate = 44100;

Speaker::Speaker(const std::filesystem::path& recording) : device_(alcLoopbackOpenDeviceSOFT(nullptr)) {
    if (!device_) throw Fault("sound cannot be recorded here");
    const int attributes[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                              ALC_FLOAT_SOFT,           ALC_FREQUENCY,   RecordingRate,
                              ALC_OUTPUT_LIMITER_SOFT,  ALC_FALSE,       0};
    open(attributes);
    SF_INFO info{.samplerate = RecordingRate, .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_FLOAT};
    recording_ = sf_open(recording.c_str(), SFM_WRITE, &info);
    if (!recording_) {
        // The destructor does not run when a constructor throws, so the device must be closed
        // here; open() does the same for its part.
        close();
        throw Fault(recording.string() + ": " + sf_strerror(nullptr));
    }
}

void Speaker::pass(double seconds) {
    constexpr float MostAtOnce = 0.05f;  // a slow frame, as when a scene is loaded, must not cut it off
    std::erase_if(fading_, [&](Fading& f) {
        // Asked before the step, so a voice plays one frame at gain 0 before it is stopped and the
        // cut is not heard.
        if (f.left <= 0) return stop(f.voice), true;
        f.left -= std::min(float(seconds), MostAtOnce);
        alSourcef(f.voice, AL_GAIN, f.volume * std::max(f.left / f.whole, 0.f));
        return false;
    });
    if (recording_) record(seconds);
}

void Speaker::record(double seconds) {
    unrecorded_ += seconds * RecordingRate;
    // Only whole samples can be rendered: at 144 frames a second 306.25 are due, so three frames
    // get 306 and the fourth 307.
    int count = int(unrecorded_);
    unrecorded_ -= count;
    std::vector<float> samples(size_t(count) * 2);
    alcRenderSamplesSOFT(device_, samples.data(), count);
    sf_writef_float(recording_, samples.data(), count);
}

void Speaker::open(const int* attributes) {
    context_ = alcCreateContext(device_, attributes);
    if (!context_ || !alcMakeContextCurrent(context_)) {
        alcCloseDevice(device_);
        throw Fault("the sound device does not work: the game plays in silence");
    }
}

Speaker::~Speaker() { close(); }

void Speaker::close() {
    for (auto& f : fading_) stop(f.voice);
    fading_.clear();
    if (recording_) sf_close(recording_);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context_);
    alcCloseDevice(device_);
}

// The device makes a copy of its own, and one is enough: music and surroundings take many megabytes.
void Speaker::takeSamples(SoundClip& clip) {
    auto& s = clip.samples();
    std::vector<uint32_t> buffers(size_t(s.takes));
    alGenBuffers(s.takes, buffers.data());
    const size_t length = s.data.size() / buffers.size();
    for (size_t i = 0; i < buffers.size(); ++i)
        alBufferData(buffers[i], s.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16,
                     s.data.data() + i * length, ALsizei(length * sizeof(int16_t)), s.rate);
    // Must come after the upload, as `s` refers to what is dropped, and before buffers_ is filled,
    // as length() may ask samples(), which then throws.
    clip.forgetSamples();
    clip.buffers_ = std::move(buffers);
}

Speaker::Voice Speaker::start(SoundClip& clip, bool loop, Loudness loudness) {
    if (clip.buffers_.empty()) takeSamples(clip);
    // With three takes and 1 last, the step is 1 or 2, giving 2 or 0.
    if (size_t takes = clip.buffers_.size(); takes > 1)  // never the same one twice in a row
        clip.take_ = (clip.take_ + 1 + dice_() % (takes - 1)) % takes;
    Voice voice = 0;
    if (idle_.empty()) {
        alGenSources(1, &voice);
        if (alGetError() != AL_NO_ERROR) return 0;
        alSourcei(voice, AL_SOURCE_RELATIVE, AL_TRUE);
    } else {
        voice = idle_.back();
        idle_.pop_back();
    }
    alSourcei(voice, AL_BUFFER, ALint(clip.buffers_[clip.take_]));
    alSourcei(voice, AL_LOOPING, loop);
    set(voice, loudness);
    alSourcePlay(voice);
    return voice;
}

void Speaker::set(Voice voice, Loudness loudness) {
    // side must stay within -1 and 1, or the root below has no value. At 0.6 the place is (0.6, 0,
    // -0.8), at distance 1, where OpenAL's default distance model takes nothing off the volume.
    alSourcef(voice, AL_GAIN, loudness.volume);
    alSourcef(voice, AL_PITCH, loudness.pitch);
    // On a circle around the listener, who looks along -z.
    alSource3f(voice, AL_POSITION, loudness.side, 0, -std::sqrt(1 - loudness.side * loudness.side));
}

void Speaker::pause(Voice voice, bool paused) {
    if (paused) return alSourcePause(voice);
    ALint state = 0;
    alGetSourcei(voice, AL_SOURCE_STATE, &state);
    if (state == AL_PAUSED) alSourcePlay(voice);  // one that has ended would start again
}

void Speaker::stop(Voice voice) {
    // Detached below so that the buffer can be deleted. Call this once for a voice: twice in
    // idle_, it would be given to two sounds.
    alSourceStop(voice);
    alSourcei(voice, AL_BUFFER, 0);
    idle_.push_back(voice);
}

void Speaker::fade(Voice voice, const Ref<SoundClip>& clip, float seconds) {
    ALint state = 0;
    float volume = 0;
    alGetSourcei(voice, AL_SOURCE_STATE, &state);
    alGetSourcef(voice, AL_GAIN, &volume);
    // A paused, ended or silent voice has nothing to fade. Otherwise the voice belongs to fading_
    // from here on.
    if (state != AL_PLAYING || volume <= 0 || seconds <= 0) return stop(voice);
    fading_.push_back({voice, clip, volume, seconds, seconds});
}

// Halts the whole device and not the voices, so those that a source has paused stay so afterwards.
void Speaker::pauseAll(bool paused) { (paused ? alcDevicePauseSOFT : alcDeviceResumeSOFT)(device_); }

void Speaker::forget(const std::vector<uint32_t>& buffers) {
    alDeleteBuffers(ALsizei(buffers.size()), buffers.data());
}

}
