#pragma once
#include "engine/assets/Asset.h"
#include "engine/sound/Synthesizer.h"

namespace engine {

// A sound that sources can play: from a WAV, Ogg or FLAC file, or made by formula.
class SoundClip : public Asset {
public:
    static constexpr const char* assetKind = "sound";
    static const char* refName() { return "SoundClip"; }

    explicit SoundClip(Samples samples) : samples_(std::move(samples)) {}
    ~SoundClip() override;
    // Throws Fault when the bytes are no sound.
    static Ref<SoundClip> fromFile(std::span<const uint8_t> bytes);

    const Samples& samples() const { return samples_; }
    float length() const {  // in seconds
        return float(samples_.data.size() / size_t(samples_.channels)) / float(samples_.rate);
    }

private:
    friend class Speaker;
    Samples samples_;
    uint32_t buffer_ = 0;  // the speaker's copy, once it was played
};

}
