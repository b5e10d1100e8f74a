/*
 * Holds the samples of a sound from the moment somebody asks for them until the speaker has copied
 * them. Both constructors lead to one future: a decoded file fills it at once, a formula fills it
 * from a thread that start() launches. Speaker::takeSamples then fills buffers_ and has the
 * samples forgotten, so a filled buffers_ marks a clip that is ready but can no longer give its
 * samples.
 */
#include "engine/sound/SoundClip.h"
#include "engine/sound/Speaker.h"
#include <sndfile.h>

namespace engine {

namespace {

constexpr sf_count_t MostSamples = 100'000'000;  // of one file; about 20 minutes in two channels

struct Memory {
    std::span<const uint8_t> bytes;
    sf_count_t at = 0;

    static Memory& of(void* self) { return *static_cast<Memory*>(self); }
    static sf_count_t size(void* self) { return sf_count_t(of(self).bytes.size()); }
    static sf_count_t tell(void* self) { return of(self).at; }
    static sf_count_t seek(sf_count_t offset, int from, void* self) {
        sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? of(self).at : size(self);
        return of(self).at = std::clamp<sf_count_t>(start + offset, 0, size(self));
    }
    static sf_count_t read(void* into, sf_count_t count, void* self) {
        auto& m = of(self);
        // Reads stop at the end: at 90 of 100 bytes, a request for 64 copies 10. seek keeps `at`
        // between 0 and the size, so the rest is never negative.
        count = std::min(count, size(self) - m.at);
        std::memcpy(into, m.bytes.data() + m.at, size_t(count));
        m.at += count;
        return count;
    }
};

}

SoundClip::SoundClip(Samples samples) {
    std::promise<Samples> ready;
    ready.set_value(std::move(samples));
    samples_ = ready.get_future();
}
void SoundClip::start() const {
    // Taking make_ out leaves it empty, so later calls neither launch again nor replace the
    // future.
    if (make_) samples_ = std::async(std::launch::async, std::exchange(make_, nullptr));
}
bool SoundClip::isReady() const {
    if (!buffers_.empty()) return true;
    start();
    return samples_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}
const Samples& SoundClip::samples() const {
    if (!buffers_.empty()) throw Fault("only the speaker has the samples of this sound");
    start();
    return samples_.get();
}
void SoundClip::forgetSamples() {
    // The length must be worked out first, since it may have to be read from the samples that go
    // next.
    length_ = length();
    samples_ = {};
}

Ref<SoundClip> SoundClip::fromFile(std::span<const uint8_t> bytes) {
    Memory memory{bytes};
    SF_VIRTUAL_IO access{&Memory::size, &Memory::seek, &Memory::read, nullptr, &Memory::tell};
    SF_INFO info{};
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open_virtual(&access, SFM_READ, &info, &memory),
                                                     sf_close);
    if (!file) throw Fault(std::string("not a sound: ") + sf_strerror(nullptr));
    if (info.channels < 1 || info.channels > 2 || info.frames < 1 ||
        info.frames > MostSamples / info.channels)
        throw Fault("a sound needs one or two channels and at most 20 minutes");
    std::vector<float> read(size_t(info.frames * info.channels));
    // The header may promise more frames than can be decoded; the buffer shrinks to those that
    // were, and a negative count becomes none.
    read.resize(size_t(std::max<sf_count_t>(sf_readf_float(file.get(), read.data(), info.frames), 0) *
                       info.channels));
    Samples samples{info.samplerate, info.channels, {}};
    samples.data.reserve(read.size());
    // Decoded floats may pass 1, which would overflow 16 bits: 1.2 becomes 1 and then 32767.
    for (float s : read) samples.data.push_back(int16_t(std::clamp(s, -1.f, 1.f) * 32767));
    if (samples.data.empty()) throw Fault("a sound file is cut short");
    return make<SoundClip>(std::move(samples));
}

// Files of the usual kinds begin with four letters; everything else describes a sound.
static bool isFile(std::string_view bytes) {
    return bytes.starts_with("RIFF") || bytes.starts_with("OggS") || bytes.starts_with("fLaC");
}

static const AssetKind soundKind("sound", [](const AssetSource& source) -> Ref<Object> {
    if (isFile(source.text())) return SoundClip::fromFile(source.bytes);
    auto nodes = source.outline();
    if (nodes.empty()) throw Fault("describes no sound");
    return make<SoundClip>(prepareSound(nodes[0], source.file, source.problems));
});

SoundClip::~SoundClip() {
    if (!buffers_.empty() && Speaker::exists()) Speaker::get().forget(buffers_);
}

}
