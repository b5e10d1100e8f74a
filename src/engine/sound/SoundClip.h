#pragma once
#include "engine/assets/Asset.h"
#include "engine/sound/Synthesizer.h"
#include <future>

namespace engine {

// A sound that sources can play: from a WAV, Ogg or FLAC file, or made by formula.
class SoundClip : public Asset {
public:
    static constexpr const char* assetKind = "sound";
    static const char* refName() { return "SoundClip"; }

    explicit SoundClip(Samples samples);
    // Made when somebody first asks for it, on a thread of its own, since long ones take a while.
    explicit SoundClip(PreparedSound sound) : make_(std::move(sound.make)), length_(sound.length) {}
    ~SoundClip() override;
    // Throws Fault when the bytes are no sound.
    static Ref<SoundClip> fromFile(std::span<const uint8_t> bytes);

    bool isReady() const;
    // Waits until they are made. Once it was played, only the speaker has them.
    const Samples& samples() const;
    bool knowsItsLength() const { return length_ > 0; }
    float length() const {  // in seconds
        if (knowsItsLength()) return length_;
        auto& s = samples();
        return float(s.data.size() / size_t(s.channels * s.takes)) / float(s.rate);
    }

private:
    friend class Speaker;
    void start() const;
    void forgetSamples();

    mutable std::function<Samples()> make_;  // until it was asked for
    mutable std::shared_future<Samples> samples_;
    float length_ = 0;
    std::vector<uint32_t> buffers_;  // the speaker's copy of each take, once it was played
    size_t take_ = 0;                // the one that was played last
};

}
