/*
 * Tests sound sources, clips, mixer levels and the speaker. Without a Speaker, pass() runs world
 * frames of 0.1 s and the tests check how isPlaying() and time() follow the clip's length. For
 * what is really heard, recorded() lets a Speaker write to a temporary file, reads that back and
 * returns interleaved stereo floats, in which the tests compare single samples. Those clips are
 * constant in level, so a jump in the recording comes from starting, stopping, placing or a change
 * of take. The remaining tests load clips from packages and from encoded files.
 */
#include "engine/assets/Assets.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundSource.h"
#include "engine/thread/GameLock.h"
#include "engine/view/Camera.h"
#include <cstdlib>
#include <gtest/gtest.h>
#include <sndfile.h>

using namespace engine;

namespace {

// A device that throws its sound away. The library asks for it once.
const int chosen = setenv("ALSOFT_DRIVERS", "null", 1);

Ref<SoundClip> clipOf(float seconds) {
    return make<SoundClip>(Samples{1000, 1, std::vector<int16_t>(size_t(seconds * 1000), 1000)});
}

// What a speaker was heard to play: left and right in turn.
std::vector<float> recorded(const std::function<void(Speaker&)>& play) {
    auto file = std::filesystem::temp_directory_path() / "mix.wav";
    {
        // The inner block destroys the speaker before the file is opened for reading, so that what
        // it wrote is complete.
        Speaker speaker(file);
        play(speaker);
    }
    SF_INFO info{};
    auto* in = sf_open(file.c_str(), SFM_READ, &info);
    std::vector<float> samples(size_t(info.frames) * 2);
    sf_readf_float(in, samples.data(), info.frames);
    sf_close(in);
    std::filesystem::remove(file);
    return samples;
}

class SoundSourceTest : public testing::Test {
protected:
    // Declared first, so the lock is held before the world is made and released after it is gone.
    GameLock::Hold hold;
    World world;
    Ref<SceneObject> object = world.create("Radio");
    Ref<SoundSource> source = object->add<SoundSource>();
    SoundSourceTest() { source->clip = clipOf(1); }
    void pass(double seconds) {
        // Adding 0.5 rounds to the nearest frame; a product just below a whole number would
        // otherwise lose one.
        for (int i = 0; i < int(seconds * 10 + 0.5); ++i) world.runFrame(0.1);
    }
};

}

TEST_F(SoundSourceTest, PlaysAsLongAsTheClipWithoutASoundDevice) {
    source->play();
    world.setTimeScale(0);  // a paused game still has its music
    pass(0.8);
    EXPECT_TRUE(source->isPlaying());
    EXPECT_NEAR(source->time(), 0.8f, 0.01f);
    pass(0.3);
    EXPECT_FALSE(source->isPlaying());

    source->pitch = 2;
    source->play();
    pass(0.4);
    EXPECT_TRUE(source->isPlaying());
    pass(0.2);
    EXPECT_FALSE(source->isPlaying());
}

TEST_F(SoundSourceTest, AClipThatIsStillBeingMadePlaysOnceItIsReady) {
    std::promise<void> made;
    source->clip = make<SoundClip>(PreparedSound{[&] {
        made.get_future().wait();
        return Samples{1000, 1, std::vector<int16_t>(1000)};
    }});
    source->play();
    // The maker blocks on the promise, so these 3 s must not count: the source is playing but
    // stands at 0 until the samples exist.
    pass(3);
    EXPECT_TRUE(source->isPlaying());
    EXPECT_EQ(source->time(), 0);
    made.set_value();
    source->clip->length();
    pass(0.8);
    EXPECT_NEAR(source->time(), 0.8f, 0.01f);
    pass(0.3);
    EXPECT_FALSE(source->isPlaying());
}

TEST_F(SoundSourceTest, SingleShotsOverlapAndEndOnTheirOwn) {
    source->loop = true;
    source->play();
    source->playOnce(clipOf(0.5f), 0.3f);
    source->playOnce(clipOf(3));
    pass(1.5);
    EXPECT_NEAR(source->time(), 0.5f, 0.01f) << "it loops, they do not";
    source->loop = false;
    source->play();
    pass(1.2);
    // Counted from the first play, 2.7 s have passed: the restarted clip ended after its 1 s, and
    // the shot of 3 s goes on until before the next check at 3.2 s.
    EXPECT_TRUE(source->isPlaying()) << "the long one";
    pass(0.5);
    EXPECT_FALSE(source->isPlaying());
}

TEST_F(SoundSourceTest, PausesAndStopsWhenSwitchedOff) {
    source->play();
    pass(0.5);
    source->pause();
    EXPECT_FALSE(source->isPlaying());
    pass(2);
    source->resume();
    EXPECT_TRUE(source->isPlaying());
    EXPECT_NEAR(source->time(), 0.5f, 0.01f);
    source->setEnabled(false);
    EXPECT_FALSE(source->isPlaying());
    source->play();
    EXPECT_FALSE(source->isPlaying()) << "nothing plays while it is off";
    source->playsAtStart = true;
    source->setEnabled(true);
    EXPECT_TRUE(source->isPlaying());
}

TEST_F(SoundSourceTest, GroupsFollowTheirLevelInTheMixer) {
    auto mixer = object->add<Mixer>();
    auto group = object->add<MixerGroup>();
    EXPECT_EQ(group->volume(), 1);
    group->mixer = mixer;
    group->level = "SoundVolume";
    // The volume is 10 to the power of decibels / 20, so -20 gives 0.1; -80 counts as silence
    // within the tolerance.
    for (auto [decibels, volume] : {std::pair(0.f, 1.f), {-20.f, 0.1f}, {-80.f, 0.f}}) {
        mixer->setLevel("SoundVolume", decibels);
        EXPECT_NEAR(group->volume(), volume, 0.0001f);
    }
}

TEST_F(SoundSourceTest, PlaysThroughADevice) {
    Speaker speaker;
    source->play();
    for (int i = 0; i < 400; ++i) source->playOnce(source->clip);  // more than any device has voices
    EXPECT_THROW(source->clip->samples(), Fault) << "they are kept twice";
    // Sound already started goes on without the source's clip, up to its end at 1 s.
    source->clip = nullptr;
    pass(0.5);
    source->pause();
    source->resume();
    speaker.pauseAll(true);
    speaker.pauseAll(false);
    EXPECT_TRUE(source->isPlaying());
    pass(0.6);
    EXPECT_FALSE(source->isPlaying());
}

TEST(SoundClip, ComesFromPackages) {
    GameLock::Hold hold;
    World world;
    Assets assets;
    std::string text = "- Beep\n  Mix length=.5\n  Tone pitch=440\n";
    PackageEntry entry{
        "sound", "Beep", "content/test.txt", 1, {reinterpret_cast<const uint8_t*>(text.data()), text.size()}};
    auto package = assets.open(Bytes::from(PackageFile::write("sounds", {&entry, 1})));
    auto clip = package->load<SoundClip>("Beep");
    ASSERT_TRUE(clip);
    EXPECT_NEAR(clip->length(), 0.5, 0.001);
}

TEST(SoundClip, ReadsFilesAndRefusesOthers) {
    std::string path = testing::TempDir() + "clip.ogg";
    for (int format : {SF_FORMAT_WAV | SF_FORMAT_PCM_16, SF_FORMAT_WAV | SF_FORMAT_FLOAT,
                       SF_FORMAT_OGG | SF_FORMAT_VORBIS}) {
        std::vector<float> tone(2 * 22050);
        // i / 2 gives both channels the same value. The peak of 0.3 becomes 0.3 * 32767 = 9830 in
        // 16 bits, with 800 to spare for lossy coding.
        for (size_t i = 0; i < tone.size(); ++i) tone[i] = 0.3f * std::sin(float(i / 2) * 0.1f);
        SF_INFO info{.samplerate = 22050, .channels = 2, .format = format};
        SNDFILE* out = sf_open(path.c_str(), SFM_WRITE, &info);
        sf_write_float(out, tone.data(), sf_count_t(tone.size()));
        sf_close(out);
        std::ifstream in(path, std::ios::binary);
        std::vector<uint8_t> bytes(std::istreambuf_iterator<char>(in), {});

        auto clip = SoundClip::fromFile(bytes);
        EXPECT_EQ(clip->samples().channels, 2);
        EXPECT_NEAR(clip->length(), 1, 0.001);
        auto [low, high] = std::minmax_element(clip->samples().data.begin(), clip->samples().data.end());
        EXPECT_NEAR(*high, 9830, 800);
        EXPECT_NEAR(*low, -9830, 800);

        // Cuts the file at each of the first 200 lengths and then in steps of 997 bytes. Each part
        // must either be refused with a Fault or give no more than the full second, with a little
        // room.
        for (size_t length = 0; length < bytes.size();
             length += length < 200 ? 1 : 997) {  // a broken download
            try {
                EXPECT_LE(SoundClip::fromFile({bytes.data(), length})->length(), 1.1f);
            } catch (const Fault&) {
            }
        }
    }
    std::string text = "this is no sound at all, but a text of some length";
    EXPECT_THROW(SoundClip::fromFile({reinterpret_cast<const uint8_t*>(text.data()), text.size()}), Fault);
}

TEST_F(SoundSourceTest, ASoundWithAPlaceComesFromItsSideAndFadesWithDistance) {
    auto eye = world.create("Eye");
    eye->setTag("MainCamera");
    eye->add<Camera>();
    source->reach = 100;
    source->near = 10;
    auto heardFrom = [&](Vec3 place) {  // left and right, at the end of a fifth of a second
        object->setPosition(place);
        auto heard = recorded([&](Speaker& speaker) {
            source->clip = clipOf(1);
            source->play();
            speaker.pass(.2);
            source->stop();
            source->clip = nullptr;
        });
        return Vec2(heard.end()[-2], heard.end()[-1]);
    };
    // The first two places lie within near, the third at 40 is down to about a fifth, and at the
    // reach of 100 nothing is left.
    Vec2 ahead = heardFrom({0, 0, 8}), right = heardFrom({8, 0, 0}), far = heardFrom({0, 0, 40});
    EXPECT_GT(ahead.x, .01f);
    EXPECT_NEAR(ahead.x, ahead.y, 1e-4f);
    EXPECT_GT(right.y, right.x * 2);
    EXPECT_NEAR(far.x / ahead.x, .21f, .02f);
    EXPECT_EQ(heardFrom({0, 0, 100}), Vec2(0));
}

TEST_F(SoundSourceTest, WhatIsStoppedFadesInsteadOfClickingAlsoWhenItsSourceIsGone) {
    constexpr double Frame = 1. / 60;
    // 12 frames of 1/60 s are 0.2 s, about 8820 pairs. Doubling after the cast keeps the index
    // even, on a left sample.
    constexpr size_t Stopped = size_t(12 * Frame * 44100) * 2;
    source->clip = clipOf(2);
    source->fade = .3f;
    auto heard = recorded([&](Speaker& speaker) {
        source->play();
        for (int i = 0; i < 12; ++i) speaker.pass(Frame);
        source->stop();
        EXPECT_FALSE(source->isPlaying());
        // The fade of 0.3 s must outlast its object; the 30 frames that follow give 0.5 s, enough
        // to reach silence.
        world.destroyNow(object);
        for (int i = 0; i < 30; ++i) speaker.pass(Frame);
    });
    float level = heard[Stopped], widest = 0;
    // Left samples alone are compared. A hard stop would show as one step of the full level, where
    // a twentieth of it is the limit.
    for (size_t i = Stopped; i + 2 < heard.size(); i += 2)
        widest = std::max(widest, std::abs(heard[i + 2] - heard[i]));
    EXPECT_GT(level, .01f);
    EXPECT_LT(widest, level / 20);
    EXPECT_NEAR(heard[Stopped + size_t(.15 * 44100) * 2], level / 2, level / 8);
    EXPECT_EQ(heard.back(), 0);
}

TEST_F(SoundSourceTest, NoTakeIsHeardTwiceInARow) {
    Samples takes{1000, 1, {}, 3};
    for (int16_t level : {5000, 10000, 15000}) takes.data.insert(takes.data.end(), 200, level);
    source->clip = make<SoundClip>(takes);
    constexpr int Times = 20;
    auto heard = recorded([&](Speaker& speaker) {
        for (int i = 0; i < Times; ++i) {
            source->play();
            speaker.pass(.1);
        }
    });
    // A turn of 0.1 s is 4410 pairs or 8820 floats. The last left sample of one turn is set
    // against that of the next: 8818 and 17638 for i = 1. A take played twice running would give
    // almost no difference.
    for (size_t i = 1; i < Times; ++i)
        EXPECT_GT(std::abs(heard[i * 8820 - 2] - heard[i * 8820 + 8818]), .05f) << i;
}
