/*
 * Makes sounds from an outline in two stages. prepareSound reads the nodes into a Sound and
 * reports mistakes at once; the function it returns does the slow part later, from copies of its
 * own. There samplesOf makes one take after another: addTake has a LayerMaker render each layer,
 * adds them up, puts room and overdrive over the mix and scales it to 16 bits. One Dice, seeded by
 * the sound's name, runs through all of it, so the same name and description give the same
 * samples, and the order of its calls is part of the result.
 */
#include "engine/sound/Synthesizer.h"
#include "engine/draw/FieldReader.h"
#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <map>
#include <numbers>
#include <sstream>

namespace engine {

using glm::vec2;

namespace {

constexpr int Rate = 44100;
constexpr float Silence = 6.9f;     // natural logarithm of 1000: 60 dB below the start
constexpr float LongestSound = 60;  // seconds; content may hold mistakes
constexpr float LoopBlend = 0.5f;   // seconds in which noise at the end passes into its start
constexpr float Click = 0.002f;     // a sound that starts or ends faster than this clicks
using Channel = std::vector<float>;

enum class Wave { Sine, Triangle, Square, Saw };

// Of the pairs, pitch, low and high go from a start to an end over the layer's life; low and high
// at 0 leave the filter out. beat and waver hold times a second and depth, gust the seconds
// between swells and depth, bell a multiple of the pitch and depth. A note is semitones above
// pitch and the time it starts, in beats until readLayer turns it into seconds.
struct Layer {
    bool noise = false;
    float at = 0, rise = Click, hold = 0, fall = 0, volume = 1;
    vec2 beat{0}, gust{0};
    std::vector<vec2> notes;
    // tones
    Wave wave = Wave::Sine;
    vec2 pitch{440}, waver{0}, bell{0};
    // noise
    vec2 low{0}, high{0};
    float grain = 0;

    float length() const { return fall > 0 ? rise + hold + fall : 0; }  // 0: to the end
    float end() const {
        float last = 0;
        for (vec2 note : notes) last = std::max(last, note.y);
        return at + last + length();
    }
};

struct Room {
    float time = 0, share = 0.3f, dark = 5000;
};

struct Sound {
    std::vector<Layer> layers;
    Room room;
    float length = 0, loud = 0.8f, drive = 0, takes = 1;
    bool wide = false, loop = false;
};

// ---- reading

// Plays the notes once a bar, at the height of that bar.
std::vector<vec2> inBars(const std::vector<vec2>& notes, const std::string& bars, FieldReader& in) {
    constexpr float Bar = 4;  // beats
    std::vector<vec2> all;
    std::istringstream words(bars);
    std::string word;
    for (float start = 0; words >> word; start += Bar) {
        // A rest still takes its four beats. The notes (0, 0) and (4, 1) with the bars "0 - 5"
        // become (0, 0), (4, 1), (5, 8) and (9, 9).
        if (word == "-") continue;
        float higher = 0;
        auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), higher);
        if (error != std::errc() || end != word.data() + word.size()) in.problem("no bar: " + word);
        for (vec2 note : notes) all.push_back({note.x + higher, note.y + start});
    }
    return all;
}

Layer readLayer(const core::Outline& node, FieldReader& in, float beat) {
    Layer l;
    l.noise = node.name == "Noise";
    in.number("at", l.at);
    in.number("rise", l.rise);
    in.number("hold", l.hold);
    in.number("fall", l.fall);
    in.number("volume", l.volume);
    in.pair("beat", l.beat);
    in.pair("gust", l.gust);
    if (l.noise) {
        in.pair("low", l.low);
        in.pair("high", l.high);
        in.number("grain", l.grain);
    } else {
        in.choice("wave", l.wave,
                  {{"sine", Wave::Sine},
                   {"triangle", Wave::Triangle},
                   {"square", Wave::Square},
                   {"saw", Wave::Saw}});
        in.pair("pitch", l.pitch);
        in.pair("waver", l.waver);
        in.pair("bell", l.bell);
    }
    in.points("notes", l.notes);
    if (std::string bars; in.text("bars", bars)) l.notes = inBars(l.notes, bars, in);
    for (vec2& note : l.notes) note.y *= beat;
    if (l.notes.empty()) l.notes = {{0, 0}};
    return l;
}

Sound readSound(const core::Outline& node, std::string_view file, core::Problems& problems) {
    Sound sound;
    float end = 0, beat = 1;
    for (auto& child : node.nodes) {
        FieldReader fields(child, file, problems);
        if (child.name == "Tone" || child.name == "Noise") {
            // The beat known so far applies, so a Mix must stand before the layers that count in
            // its beat.
            sound.layers.push_back(readLayer(child, fields, beat));
            end = std::max(end, sound.layers.back().end());
        } else if (child.name == "Mix") {
            fields.number("length", sound.length);
            fields.number("loud", sound.loud);
            fields.number("drive", sound.drive);
            fields.number("takes", sound.takes);
            fields.number("beat", beat);
            fields.flag("wide", sound.wide);
            fields.flag("loop", sound.loop);
        } else if (child.name == "Room") {
            fields.number("time", sound.room.time);
            fields.number("share", sound.room.share);
            fields.number("dark", sound.room.dark);
        } else {
            fields.problem("a sound has no " + child.name);
            continue;
        }
        fields.finish();
    }
    if (sound.length <= 0) sound.length = end + sound.room.time;
    if (!(sound.length > 0 && sound.length <= LongestSound)) {
        problems.add(file, node.line, node.name + " needs a length of up to 60 seconds");
        sound.length = std::clamp(sound.length, 0.01f, LongestSound);
    }
    return sound;
}

// ---- building blocks

class Dice {
public:
    explicit Dice(std::string_view seed) {
        for (char c : seed) state_ = (state_ ^ uint8_t(c)) * 0x100000001b3ull;
        // At 0 the shifts below would give 0 for ever.
        state_ |= 1;
    }
    float operator()() {  // -1 to 1
        state_ ^= state_ << 13;
        state_ ^= state_ >> 7;
        state_ ^= state_ << 17;
        return float(int32_t(state_ >> 32)) / 2147483648.f;
    }

private:
    uint64_t state_ = 0xcbf29ce484222325ull;
};

float glide(vec2 range, float fraction) {
    if (range.x == range.y || range.x <= 0 || range.y <= 0) return range.x;
    // Equal steps in time are equal ratios, as the ear hears pitch: from 400 to 100, halfway is
    // 200. If either end is 0, it stays at the start.
    return range.x * std::pow(range.y / range.x, std::clamp(fraction, 0.f, 1.f));
}

// A filter of second order whose bound may move at any time.
class Filter {
public:
    void setBound(float frequency) {
        // The tangent grows without limit towards half the rate, 22050, so the bound ends at
        // 19845. What the filter holds stays as it is, so the bound may move in mid-sound.
        g_ = std::tan(std::numbers::pi_v<float> * std::clamp(frequency, 10.f, 0.45f * Rate) / Rate);
        a_ = 1 / (1 + g_ * (g_ + Damping));
    }
    // Each call of below or above moves the filter on by one sample, so one filter serves one
    // signal and one of the two.
    float below(float in) {
        step(in);
        return low_;
    }
    float above(float in) {
        step(in);
        return in - Damping * band_ - low_;
    }

private:
    static constexpr float Damping = 1.4142f;  // the flattest
    void step(float in) {
        float v = in - second_;
        band_ = a_ * (first_ + g_ * v);
        low_ = second_ + g_ * band_;
        first_ = 2 * band_ - first_;
        second_ = 2 * low_ - second_;
    }
    float g_ = 0, a_ = 0, first_ = 0, second_ = 0, band_ = 0, low_ = 0;
};

float waveAt(Wave wave, float phase) {
    float p = phase - std::floor(phase);
    switch (wave) {
    case Wave::Sine:
        return std::sin(2 * std::numbers::pi_v<float> * p);
    case Wave::Triangle:
        return 1 - 4 * std::abs(p - 0.5f);
    case Wave::Square:
        return p < 0.5f ? 1 : -1;
    case Wave::Saw:
        return 1 - 2 * p;
    }
    return 0;
}

void scaleTo(Channel& channel, float peak) {
    float highest = 0;
    for (float s : channel) highest = std::max(highest, std::abs(s));
    if (highest > 0)
        for (float& s : channel) s *= peak / highest;
}

// ---- one layer

class LayerMaker {
public:
    LayerMaker(const Layer& layer, const Sound& sound, Dice& dice) : l_(layer), sound_(sound), dice_(dice) {
        // How long one note lasts. Without a fall that is the rest of the sound: 3 seconds where
        // `at` is 1 and the length 4.
        life_ = l_.length() > 0 ? std::min(l_.length(), LongestSound) : sound.length - l_.at;
        for (int i = 0; i < std::max(1, int(sound.length / std::max(0.05f, l_.gust.x))); ++i)
            gusts_.push_back(0.5f + 0.5f * dice_());
    }

    Channel make() {
        Channel out(size_t(sound_.length * Rate) + (blends() ? size_t(blend() * Rate) : 0));
        std::map<float, Channel> tones;  // music plays few notes many times
        for (vec2 note : l_.notes) {
            size_t first = size_t(std::max(0.f, l_.at + note.y) * Rate);
            float higher = std::exp2(note.x / 12);
            if (l_.noise) {
                addNoise(out, first, higher);
                continue;
            }
            // tone() throws no dice, so a pitch made once can be used again; noise is made anew
            // for each note.
            auto [found, isNew] = tones.try_emplace(note.x);
            if (isNew) found->second = tone(higher);
            for (size_t i = 0; i < found->second.size(); ++i) add(out, first + i, found->second[i]);
        }
        if (blends()) foldEnd(out);
        scaleTo(out, l_.volume);
        return out;
    }

private:
    // In a loop, tones come out even by themselves; noise that goes on to the end must pass into its start.
    bool blends() const { return sound_.loop && l_.noise && l_.length() <= 0; }
    float blend() const { return std::min(LoopBlend, sound_.length / 2); }

    void foldEnd(Channel& out) {
        size_t fade = size_t(blend() * Rate), length = out.size() - fade;
        // The first sample comes wholly from the tail, which follows the last one, so the seam is
        // not heard. The roots keep the power of two unrelated noises even: halfway each has
        // 0.707, and the squares add up to 1.
        for (size_t i = 0; i < fade; ++i) {
            float in = float(i) / float(fade);
            out[i] = out[i] * std::sqrt(in) + out[length + i] * std::sqrt(1 - in);
        }
        out.resize(length);
    }

    float volumeAt(float t) const {
        float v = t < l_.rise && !(sound_.loop && l_.length() <= 0) ? t / l_.rise : 1;
        float falling = t - l_.rise - l_.hold;
        if (l_.fall > 0 && falling > 0) v *= std::exp(-Silence * falling / l_.fall);
        if (l_.beat.y > 0) {
            float beat = t * even(l_.beat.x), part = beat - std::floor(beat);
            // Each beat swells within its first sixteenth and then dies away; a depth of 0.5
            // leaves at least half the volume.
            v *= 1 - l_.beat.y + l_.beat.y * std::min(1.f, part * 16) * std::exp(-4 * part);
        }
        return l_.gust.y > 0 ? v * gustAt(t) : v;
    }

    float gustAt(float t) const {
        float place = t / sound_.length * float(gusts_.size()), part = place - std::floor(place);
        size_t i = size_t(place), count = gusts_.size();
        // A note may last beyond the sound's end; the gusts then start over. The last also passes
        // into the first, so a loop closes.
        if (i >= count) i %= count;
        float smooth = part * part * (3 - 2 * part);
        float here = gusts_[i] + (gusts_[i + 1 < count ? i + 1 : 0] - gusts_[i]) * smooth;
        return 1 - l_.gust.y * here;
    }

    // In a loop, whole periods only.
    float even(float frequency) const {
        // A loop of 2 seconds at 440.3 hertz holds 880.6 periods; 881 of them make it 440.5.
        return sound_.loop ? std::max(1.f, std::round(frequency * sound_.length)) / sound_.length : frequency;
    }

    // What a loop has not finished at its end goes on at its start.
    void add(Channel& out, size_t i, float s) const {
        if (i >= out.size() && sound_.loop) i %= out.size();
        if (i < out.size()) out[i] += s;
    }

    // Answers what stands behind the point of a number from 0 on. All music goes through here, and std::fmod
    // is ten times as slow.
    static double fraction(double x) { return x - double(int64_t(x)); }

    Channel tone(float higher) {
        Channel made(size_t(life_ * Rate));
        double phase = 0;
        for (size_t i = 0; i < made.size(); ++i) {
            float t = float(i) / Rate, pitch = glide(l_.pitch, t / life_) * higher;
            // Only a steady pitch can be fitted to the loop; a gliding one ends elsewhere than it
            // began.
            if (l_.pitch.x == l_.pitch.y) pitch = even(pitch);
            if (l_.waver.y > 0) pitch *= 1 + l_.waver.y * waveAt(Wave::Sine, t * even(l_.waver.x));
            // Summed up and not computed from t, so the wave does not jump when the pitch moves.
            phase += pitch / Rate;
            float ring =
                l_.bell.y > 0 ? l_.bell.y * waveAt(Wave::Sine, float(fraction(phase * l_.bell.x))) : 0;
            float volume = volumeAt(t);
            // The ring shifts the phase and follows the volume, so a bell is bright when struck
            // and grows plainer as it dies.
            made[i] = waveAt(l_.wave, float(fraction(phase)) + ring * volume) * volume;
        }
        return made;
    }

    void addNoise(Channel& out, size_t first, float higher) {
        size_t count = blends() ? out.size() : size_t(life_ * Rate);
        Filter low, high;
        for (size_t i = 0; i < count; ++i) {
            float t = float(i) / Rate;
            // Tangent and power are slow, so the bounds move every 16 samples. The first time must
            // be at 0, before the filters are used.
            if (i % 16 == 0) {
                low.setBound(glide(l_.low, t / life_) * higher);
                high.setBound(glide(l_.high, t / life_) * higher);
            }
            float s = dice_();
            // At a grain of 441 one sample in 100 gets through on average, about 441 clicks a
            // second.
            if (l_.grain > 0) s = std::abs(dice_()) < l_.grain / Rate ? s : 0;
            if (l_.low.x > 0) s = low.below(s);
            if (l_.high.x > 0) s = high.above(s);
            add(out, first + i, s * volumeAt(t));
        }
    }

    const Layer& l_;
    const Sound& sound_;
    Dice& dice_;
    float life_;
    std::vector<float> gusts_;
};

// ---- the place around it: delays that feed themselves, then two that blur them

class Echo {
public:
    Echo(int delay, float back, float dark) : line_(size_t(delay)), back_(back) { filter_.setBound(dark); }
    float again(float in) {
        float& slot = line_[next_];
        step();
        float out = slot;
        slot = in + filter_.below(out) * back_;
        return out;
    }
    float blur(float in) {
        // Lets all pitches through equally loud and only spreads them in time.
        float& slot = line_[next_];
        step();
        float out = slot - 0.5f * in;
        slot = in + 0.5f * out;
        return out;
    }

private:
    void step() {  // a division would take longer than all the rest
        if (++next_ == line_.size()) next_ = 0;
    }
    std::vector<float> line_;
    size_t next_ = 0;
    float back_;
    Filter filter_;
};

void addRoom(Channel& sound, const Room& room, bool loop, int channel) {
    std::vector<Echo> echoes, blurs;
    for (int delay : {1187, 1381, 1553, 1721}) {
        delay += channel * 29;
        // What returns has fallen to 1/1000 after room.time, which must not be 0: with 1 second
        // and 1187 samples the factor is 0.83.
        echoes.emplace_back(delay, std::exp(-Silence * float(delay) / Rate / room.time), room.dark);
    }
    for (int delay : {557, 241}) blurs.emplace_back(delay + channel * 29, 0.f, room.dark);
    Channel wet(sound.size());
    auto sendIn = [&](size_t from) {
        for (size_t i = from; i < sound.size(); ++i) {
            float s = 0;
            for (auto& echo : echoes) s += echo.again(sound[i]);
            for (auto& blur : blurs) s = blur.blur(s);
            wet[i] = s;
        }
    };
    // A loop starts with the echoes of its end.
    if (loop) sendIn(sound.size() - std::min(sound.size(), size_t(room.time * Rate)));
    // Writes wet anew from the start; the run before it served only to fill the delays.
    sendIn(0);
    scaleTo(wet, room.share);
    for (size_t i = 0; i < sound.size(); ++i) sound[i] += wet[i];
}

// Presses the peaks together, as a loudspeaker at its limit: the rest comes out louder.
void overdrive(Channel& sound, float by) {
    // At a known peak, `by` works alike on any mix: with 3, the peak becomes 0.995 and 0.3 becomes
    // 0.72.
    scaleTo(sound, 1);
    for (float& s : sound) s = std::tanh(s * by);
}

}

// Nothing sounds twice quite alike.
static Sound another(Sound sound, Dice& dice) {
    // One throw for both ends of a pair keeps the shape of a glide. Zeros stay zero, so a layer
    // without a fall or a filter does not gain one.
    auto vary = [&](auto& value, float by) { value *= 1 + by * dice(); };
    for (auto& layer : sound.layers) {
        vary(layer.pitch, 0.04f);
        vary(layer.low, 0.2f);
        vary(layer.high, 0.1f);
        vary(layer.at, 0.12f);
        vary(layer.fall, 0.15f);
        vary(layer.volume, 0.2f);
    }
    return sound;
}

static void addTake(Samples& samples, const Sound& sound, Dice& dice) {
    std::vector<Channel> channels;
    for (int c = 0; c < (sound.wide ? 2 : 1); ++c) {
        Channel mix(size_t(sound.length * Rate));
        for (auto& layer : sound.layers) {
            // Each channel throws the dice anew, so noise differs between left and right.
            Channel made = LayerMaker(layer, sound, dice).make();
            for (size_t i = 0; i < mix.size(); ++i) mix[i] += made[i];
        }
        if (sound.room.time > 0) addRoom(mix, sound.room, sound.loop, c);
        if (sound.drive > 0) overdrive(mix, sound.drive);
        // Whatever still sounds at the cut goes down to 0 in 176 samples; a loop must run on into
        // its start instead.
        if (!sound.loop)
            for (size_t i = 0, fade = std::min(mix.size(), size_t(2 * Click * Rate)); i < fade; ++i)
                mix[mix.size() - 1 - i] *= float(i) / float(fade);
        channels.push_back(std::move(mix));
    }
    // One peak for both channels keeps their balance; the small start value spares silence a
    // division by zero.
    float highest = 1e-6f;
    for (auto& channel : channels)
        for (float s : channel) highest = std::max(highest, std::abs(s));
    for (size_t i = 0; i < channels[0].size(); ++i)
        for (auto& channel : channels)
            samples.data.push_back(
                int16_t(std::lround(channel[i] / highest * std::clamp(sound.loud, 0.f, 1.f) * 32767)));
}

static Samples samplesOf(const Sound& sound, std::string_view name) {
    Dice dice(name);
    Samples samples{Rate, sound.wide ? 2 : 1, {}, std::clamp(int(sound.takes), 1, 9)};
    samples.data.reserve(size_t(sound.length * Rate) * size_t(samples.channels * samples.takes));
    // The first take is as written, and the others vary it rather than each other. All are equally
    // long, which Speaker relies on when it cuts them apart.
    addTake(samples, sound, dice);
    for (int i = 1; i < samples.takes; ++i) addTake(samples, another(sound, dice), dice);
    return samples;
}

PreparedSound prepareSound(const core::Outline& node, std::string_view file, core::Problems& problems) {
    Sound sound = readSound(node, file, problems);
    // Captured by value: it may run on another thread, when the outline is gone.
    return {[sound, name = node.name] { return samplesOf(sound, name); }, sound.length};
}
Samples synthesize(const core::Outline& node, std::string_view file, core::Problems& problems) {
    return prepareSound(node, file, problems).make();
}

}
