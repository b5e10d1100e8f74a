#include "engine/sound/Speaker.h"
#include "engine/sound/SoundClip.h"
#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <cstdio>
#include <fcntl.h>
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
    context_ = alcCreateContext(device_, nullptr);
    if (!context_ || !alcMakeContextCurrent(context_)) {
        alcCloseDevice(device_);
        throw Fault("the sound device does not work: the game plays in silence");
    }
}

Speaker::~Speaker() {
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context_);
    alcCloseDevice(device_);
}

Speaker::Voice Speaker::start(SoundClip& clip, bool loop, Loudness loudness) {
    if (!clip.buffer_) {
        auto& s = clip.samples();
        alGenBuffers(1, &clip.buffer_);
        alBufferData(clip.buffer_, s.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, s.data.data(),
                     ALsizei(s.data.size() * sizeof(int16_t)), s.rate);
    }
    Voice voice = 0;
    if (idle_.empty()) {
        alGenSources(1, &voice);
        if (alGetError() != AL_NO_ERROR) return 0;
        alSourcei(voice, AL_SOURCE_RELATIVE, AL_TRUE);
    } else {
        voice = idle_.back();
        idle_.pop_back();
    }
    alSourcei(voice, AL_BUFFER, ALint(clip.buffer_));
    alSourcei(voice, AL_LOOPING, loop);
    set(voice, loudness);
    alSourcePlay(voice);
    return voice;
}

void Speaker::set(Voice voice, Loudness loudness) {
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
    alSourceStop(voice);
    alSourcei(voice, AL_BUFFER, 0);
    idle_.push_back(voice);
}

void Speaker::pauseAll(bool paused) { (paused ? alcDevicePauseSOFT : alcDeviceResumeSOFT)(device_); }

void Speaker::forget(uint32_t buffer) { alDeleteBuffers(1, &buffer); }

}
