#include "engine/sound/SoundSource.h"
#include "engine/scene/World.h"

namespace engine {

REGISTER_COMPONENT(SoundSource, OPERATION(play), OPERATION(stop), OPERATION(pause), OPERATION(resume));

void SoundSource::play() {
    std::erase_if(sounds_, [&](Sound& s) { return s.own && (end(s), true); });
    paused_ = false;
    if (clip) start({.clip = clip, .volume = 1, .own = true, .loop = loop});
}

void SoundSource::playOnce(const Ref<SoundClip>& clip, float volume) {
    if (clip) start({.clip = clip, .volume = volume, .own = false, .loop = false});
}

void SoundSource::start(Sound sound) {
    if (!isRunning()) return;
    sounds_.push_back(std::move(sound));
    begin(sounds_.back());
}

// A clip that is still being made is waited for without holding up the game.
bool SoundSource::begin(Sound& sound) {
    if (sound.begun || !sound.clip->isReady()) return sound.begun;
    sound.loudness = loudnessOf(sound);
    if (Speaker::exists()) sound.voice = Speaker::get().start(*sound.clip, sound.loop, sound.loudness);
    return sound.begun = true;
}

void SoundSource::end(Sound& sound) {
    if (sound.voice && Speaker::exists()) Speaker::get().stop(sound.voice);
}

void SoundSource::pause() {
    if (std::exchange(paused_, true)) return;
    for (auto& s : sounds_)
        if (s.voice) Speaker::get().pause(s.voice, true);
}

void SoundSource::resume() {
    if (!std::exchange(paused_, false)) return;
    for (auto& s : sounds_)
        if (s.voice) Speaker::get().pause(s.voice, false);
}

void SoundSource::stop() {
    for (auto& s : sounds_) end(s);
    sounds_.clear();
    paused_ = false;
}

float SoundSource::time() const {
    for (auto& s : sounds_)
        if (s.own) return s.time;
    return 0;
}

void SoundSource::onActivated() {
    if (playsAtStart) play();
}

void SoundSource::onFrame() {
    if (paused_ || sounds_.empty()) return;
    float passed = world().realFrameTime() * pitch;
    std::erase_if(sounds_, [&](Sound& s) {
        if (!begin(s)) return false;
        s.time += passed;
        float length = s.clip->length();
        if (s.time >= length) {
            if (!s.loop) return end(s), true;
            s.time = std::fmod(s.time, length);
        }
        auto loudness = loudnessOf(s);
        if (s.voice && !(loudness == s.loudness)) Speaker::get().set(s.voice, loudness);
        s.loudness = loudness;
        return false;
    });
}

Speaker::Loudness SoundSource::loudnessOf(const Sound& s) const {
    float all = mute ? 0 : std::clamp(volume, 0.f, 1.f) * (group ? group->volume() : 1);
    return {all * std::clamp(s.volume, 0.f, 1.f), std::max(pitch, 0.01f)};
}

}
