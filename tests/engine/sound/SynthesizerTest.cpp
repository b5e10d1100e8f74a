/*
 * Tests the synthesizer, which turns an indented text description into 16-bit samples. soundOf()
 * parses the text and synthesizes its first node; the short form also demands that no problem was
 * reported. Tests then measure the samples by peak, by zero crossings, by length or by the step
 * across a loop's seam. The last test puts the game's own descriptions through the same path.
 */
#include "engine/sound/SoundClip.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <set>

using namespace engine;

namespace {

Samples soundOf(std::string_view text, core::Problems& problems) {
    return synthesize(core::parseOutline(text, "test.txt", problems).at(0), "test.txt", problems);
}
Samples soundOf(std::string_view text) {
    core::Problems problems;
    auto samples = soundOf(text, problems);
    EXPECT_TRUE(problems.empty()) << problems.lines()[0];
    return samples;
}
int peakOf(const std::vector<int16_t>& data) {
    int peak = 0;
    for (int s : data) peak = std::max(peak, std::abs(s));
    return peak;
}
// Counts the passages from below zero upwards, one for each period, so a pure tone of 1 s gives
// its pitch in hertz.
int crossings(const Samples& s) {
    int n = 0;
    for (size_t i = 1; i < s.data.size(); ++i) n += s.data[i - 1] < 0 && s.data[i] >= 0;
    return n;
}

}

TEST(Synthesizer, FollowsTheDescription) {
    auto tone = soundOf("- Beep\n  Mix length=1 loud=.5\n  Tone pitch=440\n");
    EXPECT_EQ(tone.data.size(), 44100u);
    EXPECT_NEAR(peakOf(tone.data), 16384, 2);
    EXPECT_NEAR(crossings(tone), 440, 1);
    // Twelve semitones are an octave, so 440 becomes 880.
    auto higher = soundOf("- Beep\n  Mix length=1\n  Tone pitch=440 notes=\"12,0\"\n");
    EXPECT_NEAR(crossings(higher), 880, 1);

    auto falling = soundOf("- Beep\n  Noise fall=.5\n  Room time=.4\n");
    // 0.5 s of noise and 0.4 s of room after it make 0.9 s.
    EXPECT_NEAR(double(falling.data.size()) / 44100, 0.9, 0.01);
    std::vector<int16_t> end(falling.data.end() - 4410, falling.data.end());
    EXPECT_LT(peakOf(end), 600);
    EXPECT_EQ(falling.data, soundOf("- Beep\n  Noise fall=.5\n  Room time=.4\n").data) << "always the same";
}

TEST(Synthesizer, TakesAreAsLongAsEachOtherAndNeverQuiteAlike) {
    const std::string layers = "  Noise low=9000,900 fall=.2\n  Tone pitch=150,50 fall=.3\n";
    auto once = soundOf("- Shot\n  Mix loud=.5\n" + layers).data;
    auto shots = soundOf("- Shot\n  Mix loud=.5 takes=3\n" + layers);
    ASSERT_EQ(shots.takes, 3);
    ASSERT_EQ(shots.data.size(), once.size() * 3);
    std::set<std::vector<int16_t>> different;
    for (auto take = shots.data.begin(); take != shots.data.end(); take += long(once.size())) {
        different.emplace(take, take + long(once.size()));
        EXPECT_NEAR(peakOf({take, take + long(once.size())}), 16384, 2);
    }
    EXPECT_EQ(different.size(), 3u);
    EXPECT_TRUE(different.contains(once));
    EXPECT_FLOAT_EQ(make<SoundClip>(shots)->length(), float(once.size()) / 44100);
}

TEST(Synthesizer, NoiseKeepsTimeAsTonesDo) {
    auto drum =
        soundOf("- Drum\n  Mix beat=.25 length=2\n  Noise fall=.1 notes=\"0,1 0,3\" bars=\"- 0\"\n").data;
    auto loudAt = [&](double second) {
        auto at = drum.begin() + long(second * 44100);
        return peakOf({at, at + 2205}) > 3000;
    };
    // The first bar of four beats is a rest, the second has hits on its beats 1 and 3: 4 + 1 = 5
    // and 4 + 3 = 7. Each window spans 2205 samples, 0.05 s.
    for (int beat = 0; beat < 8; ++beat) EXPECT_EQ(loudAt(beat * .25 + .002), beat == 5 || beat == 7) << beat;
}

TEST(Synthesizer, ALoopPassesIntoItself) {
    // 1.7 s of 101.3 Hz are 172.21 periods, so simply cutting the tone there would leave a jump at
    // the seam.
    for (const char* text : {"- Hum\n  Mix length=1.7 loop\n  Tone pitch=101.3 waver=3.1,.02\n",
                             "- Wind\n  Mix length=2 loop\n  Noise low=200 gust=.5,.6\n  Room time=1\n"}) {
        auto sound = soundOf(text).data;
        int widest = 0;  // step between two samples anywhere inside
        for (size_t i = 1; i < sound.size(); ++i)
            widest = std::max(widest, std::abs(sound[i] - sound[i - 1]));
        EXPECT_LE(std::abs(sound.front() - sound.back()), widest) << text;
    }
}

TEST(Synthesizer, ReportsWhatItDoesNotUnderstand) {
    core::Problems problems;
    soundOf("- Odd\n  Mix length=1 colour=red\n  Tone pitch=high\n  Trumpet\n", problems);
    ASSERT_EQ(problems.lines().size(), 3u);
    EXPECT_EQ(problems.lines()[1].substr(0, 11), "test.txt:3:");
    core::Problems endless;
    // An absurd length is cut to 60 s at most and also reported.
    EXPECT_LE(soundOf("- Odd\n  Mix length=1e9\n  Tone\n", endless).data.size(), 60u * 44100);
    EXPECT_FALSE(endless.empty());
}

TEST(Sounds, OfTheGameReadWellAndAreHeardAtOnce) {
    int count = 0;
    for (auto& file : std::filesystem::directory_iterator("content/sounds")) {
        if (file.path().extension() != ".txt") continue;
        std::ifstream in(file.path());
        std::string text(std::istreambuf_iterator<char>(in), {});
        core::Problems problems;
        for (auto& node : core::parseOutline(text, file.path().string(), problems)) {
            auto sound = synthesize(node, file.path().string(), problems);
            ++count;
            // Takes the first 0.2 s, or the whole sound if it is shorter, since the iterator must
            // not pass its end.
            std::vector<int16_t> start(
                sound.data.begin(), sound.data.begin() + std::min<long>(long(sound.data.size()), 2 * 4410));
            EXPECT_GT(peakOf(start), 300) << node.name;
        }
        for (auto& line : problems.lines()) ADD_FAILURE() << line;
    }
    // Without this the test would pass on a folder with no sounds in it.
    EXPECT_GT(count, 10);
}
