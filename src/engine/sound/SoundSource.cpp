/*
 * Keeps a list of running sounds, each with its own clock, and steers their voices on the speaker.
 * play and playOnce add an entry; begin gives it a voice once its clip is ready, at once or from a
 * later onFrame. onFrame then advances the clocks, drops what has ended and passes on changes of
 * loudness. The clocks need no voice and go on where begin got none.
 */
#include "engine/sound/SoundSource.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"

namespace engine {

REGISTER_COMPONENT(SoundSource, OPERATION(play), OPERATION(stop), OPERATION(pause), OPERATION(resume));

namespace {

// Where sounds are heard from; looked up once in a frame.
class Ear {
public:
    explicit Ear(World&) {}
    SceneObject* object() {
        if (std::exchange(frame_, world().frameCount()) != world().frameCount() || !camera_)
            camera_ = Camera::main();
        return camera_ ? camera_->object() : nullptr;
    }

private:
    Ref<Camera> camera_;
    uint64_t frame_ = 0;
};

}

void SoundSource::play() {
    // Only the source's own clip gives way, with a fade; single shots play on. So at most one
    // entry is `own`, the one time() reports.
    std::erase_if(sounds_, [&](Sound& s) { return s.own && (end(s), true); });
    paused_ = false;
    if (clip) start({.clip = clip, .volume = 1, .own = true, .loop = loop});
}

void SoundSource::playOnce(const Ref<SoundClip>& clip, float volume) {
    if (clip) start({.clip = clip, .volume = volume, .own = false, .loop = false});
}

void SoundSource::start(Sound sound) {
    if (!isRunning()) return;
    // Stored before it begins, so that the voice is noted in the list itself, and onFrame can try
    // again if the clip is not ready.
    sounds_.push_back(std::move(sound));
    begin(sounds_.back());
}

// A clip that is still being made is waited for without holding up the game; a recording has all the time.
// Without a speaker it is not made at all, and so no run depends on how fast that goes.
bool SoundSource::begin(Sound& sound) {
    if (sound.begun) return true;
    // While recording, the speaker's start waits for the samples; live, the answer is false and
    // isReady decides; without a speaker a known length is all the clock needs.
    bool atOnce = Speaker::exists() ? Speaker::get().records() : sound.clip->knowsItsLength();
    if (!atOnce && !sound.clip->isReady()) return false;
    sound.loudness = loudnessOf(sound);
    if (Speaker::exists()) sound.voice = Speaker::get().start(*sound.clip, sound.loop, sound.loudness);
    return sound.begun = true;
}

void SoundSource::end(Sound& sound) {
    if (sound.voice && Speaker::exists()) Speaker::get().fade(sound.voice, sound.clip, fade);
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
            // The device repeats the sound by itself; only the clock wraps here: 10.5 in a clip of
            // 4 seconds becomes 2.5.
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
    Speaker::Loudness loudness{all * std::clamp(s.volume, 0.f, 1.f), std::max(pitch, 0.01f)};
    auto* ear = reach > 0 ? world().part<Ear>().object() : nullptr;
    if (!ear) return loudness;
    Vec3 way = object()->position() - ear->position();
    // The least distance keeps the divisions below from dividing by zero.
    float away = std::max(glm::length(way), 0.01f), part = clamp01(away / reach);
    // With near 12 and reach 60, at 30 metres: 12 / 30 = 0.4, times 1 - 0.25 = 0.75, gives 0.3.
    loudness.volume *= std::min(near / away, 1.f) * (1 - part * part);
    // Never on one ear alone, and what is very near is all around.
    loudness.side = glm::dot(way / away, ear->right()) * 0.8f * clamp01(away / 3);
    return loudness;
}

}
