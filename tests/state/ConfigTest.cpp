/*
 * Checks how settings travel between the static members of Config, the preferences file and the
 * parts that act on them, such as the display, the log and the mixer. The fixture opens a store on
 * a temporary file, and startAgain() reopens that file and reads the settings anew to imitate a
 * restart. Config and the loaded configuration outlive a single test, so set-up and tear-down put
 * back what would otherwise leak into the next one. Some tests run without a configuration to pin
 * down the built-in values.
 */
#include "state/Config.h"
#include "config/content/DataFiles.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Versions.h"
#include "engine/Log.h"
#include "engine/device/Phone.h"
#include "engine/draw/Display.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"
#include "services/SoundManager.h"
#include "state/ConfigDataHelper.h"
#include "text/Casing.h"
#include <gtest/gtest.h>

using namespace game;

namespace {

class ConfigTest : public testing::Test {
protected:
    std::filesystem::path file = std::filesystem::temp_directory_path() / "settings.txt";
    World w;
    Phone device;
    // Optional so that a test can close the store and open another on the same file.
    std::optional<Preferences> store;

    void SetUp() override {
        store.emplace(file);
        store->removeAll();
        // InitAllSetting() leaves the settings alone while this is true, so it has to be false
        // before a test reads them.
        Config::IsPlayed = false;
    }
    // The log, the casing language and the configuration are global, so they are put back for
    // whatever test runs next.
    void TearDown() override {
        Log::setSilent(false);
        setCasingLanguage("");
        ConfigDataHelper::data = nullptr;
    }
    void startAgain() {
        store.reset();
        store.emplace(file);
        Config::InitAllSetting();
    }
};

// Ties the version built into the game to the one in the shipped configuration: raising one
// without the other fails here.
TEST(Version, IsTheOneThatTheServerLetsIn) {
    core::Problems problems;
    EXPECT_EQ(readConfigFolder("content/config", problems)->Version->AndroidVersion, Config::Version);
}

TEST_F(ConfigTest, TheFirstStartStoresTheDefaultOfEverySettingThatItReads) {
    device.id = "phone-7";
    Config::InitAllSetting();
    EXPECT_TRUE(Log::isSilent());
    EXPECT_EQ(Config::DeviceID, "phone-7");
    EXPECT_TRUE(device.keepsAwake);
    // The fallback of -1 differs from every expected value, so a match proves that the default was
    // written to the store and not just assumed on reading.
    for (auto* volume : {"sound", "music", "battlemusic", "enviroment"})
        EXPECT_FLOAT_EQ(store->real(volume, -1), 0.8f) << volume;
    for (auto* on : {"toggle_followrocket", "toggle_autoaima", "bool_bullettrailsetting",
                     "bool_battlemusicsetting", "toggle_fb"})
        EXPECT_EQ(store->whole(on, -1), 1) << on;
    for (auto* off : {"toggle_aimassist", "bool_advancesetting", "bool_gyroscopesetting", "bool_fpssetting"})
        EXPECT_EQ(store->whole(off, -1), 0) << off;
}

TEST_F(ConfigTest, WhatWasSetIsThereAfterARestartAndNotReadAgainAfterABattle) {
    Config::InitAllSetting();
    Config::SetMusic(0.25f);
    Config::SetAccountID("a1");
    Config::SetToggleAutoAim(false);
    Config::SetToggleFixedJoystick(false);
    w.runFrame(0.01);  // settings without a save of their own are on disk by now
    startAgain();
    EXPECT_FLOAT_EQ(Config::MusicVolumn, 0.25f);
    EXPECT_EQ(Config::AccountID, "a1");
    EXPECT_FALSE(Config::ToggleAutoAim);
    EXPECT_TRUE(Config::ToggleMoveableJoystick);  // these two start on, whatever is stored
    EXPECT_TRUE(Config::ToggleFireAssist);
    // From here on a second InitAllSetting() must keep what is in memory: 0.5 stays, although 0.25
    // is stored.
    Config::IsPlayed = true;
    Config::MusicVolumn = 0.5f;
    Config::InitAllSetting();
    EXPECT_FLOAT_EQ(Config::MusicVolumn, 0.5f);
}

TEST_F(ConfigTest, ListenersHearOfChanges) {
    std::string heard;
    auto fire = Action<void(bool)>([&](bool on) { heard += on ? "fire " : "hold "; });
    auto stick = Action<void(bool)>([&](bool on) { heard += on ? "movable " : "fixed "; });
    auto language = Action<void(Text, Text)>([&](Text a, Text b) { heard += a.str() + ">" + b.str() + " "; });
    Config::OnFireAssistChanged.add(fire);
    Config::OnJoystickChange.add(stick);
    Config::OnLanguageChange.add(language);
    Config::SetToggleFixedJoystick(false);
    Config::SetLanguage("vi");
    Config::SetLanguage("vi");
    // One call for the joystick tells two events, fire assist first. The language starts out
    // empty, and choosing "vi" a second time is told again, although nothing changes.
    EXPECT_EQ(heard, "hold fixed >vi vi>vi ");
    // The listeners write to a local string, so they have to be gone before it is.
    Config::OnFireAssistChanged.remove(fire);
    Config::OnJoystickChange.remove(stick);
    Config::OnLanguageChange.remove(language);
}

TEST_F(ConfigTest, TheQualityFollowsTheMemoryUntilThePlayerChooses) {
    auto levelFor = [&](int memory) {
        device.memoryMegabytes = memory;
        // Storing -1 takes back any earlier choice, so the level is worked out from the memory
        // again.
        store->setWhole("graphic", -1);
        Config::AutoChooseQualityLevel();
        return display().qualityLevel;
    };
    // Without a configuration there are no limits to compare with, and even 100 megabytes give
    // level 2.
    EXPECT_EQ(levelFor(100), 2);
    ConfigDataHelper::data = make<GameConfig>();
    ConfigDataHelper::data->QualityConfig = make<QualityConfig>();
    // The two numbers are lower bounds: 1999 stays below the first and gives 0, 2000 reaches it
    // and gives 1, 4000 reaches the second and gives 2.
    ConfigDataHelper::data->QualityConfig->Android = {2000, 4000};
    EXPECT_EQ(levelFor(1999), 0);
    EXPECT_EQ(levelFor(2000), 1);
    EXPECT_EQ(levelFor(4000), 2);
    Config::ChooseAntiAliasing();
    EXPECT_EQ(display().samples, 2);
    Config::SetQualityLevel(0);
    // The memory is still 4000, which would give level 2, but the stored choice of 0 wins.
    Config::AutoChooseQualityLevel();
    EXPECT_EQ(display().qualityLevel, 0);
    EXPECT_EQ(Config::GetRenderTextureDepth(), 4);
}

TEST_F(ConfigTest, SensitivityComesFromTheConfigurationWhereThePlayerHasNone) {
    EXPECT_FLOAT_EQ(Config::GetSensitive(), 6.6f);
    // Emptied so that no stored value can come before the configuration.
    store->removeAll();
    ConfigDataHelper::data = make<GameConfig>();
    ConfigDataHelper::data->FeatureConfig = make<FeatureConfig>();
    ConfigDataHelper::data->FeatureConfig->SensitivityScope = 4;
    // The configuration names no plain sensitivity here, so the built-in 6.6 remains, while the
    // scope takes its 4.
    EXPECT_FLOAT_EQ(Config::GetSensitive(), 6.6f);
    EXPECT_FLOAT_EQ(Config::GetSensitiveScope(), 4);
    Config::SetSensitiveScope(5);
    EXPECT_FLOAT_EQ(Config::GetSensitiveScope(), 5);
}

TEST_F(ConfigTest, MutingSilencesTheMixerAndUnmutingBringsTheVolumeBack) {
    auto object = w.create("sound");
    auto mixer = object->add<Mixer>();
    auto manager = object->add<SoundManager>();
    manager->mixerMaster = mixer;
    Config::SetMusic(0.5f);
    EXPECT_FLOAT_EQ(mixer->level("MusicVolume"), -15);
    Config::SetMusicMute(true);
    EXPECT_FLOAT_EQ(mixer->level("MusicVolume"), -80);
    // A stored 1 stands for muted under this key.
    EXPECT_EQ(store->whole("musicEnable"), 1);
    w.runFrame(0.01);
    // A frame must not lift the mute. The other channel shows its default volume of 0.8 in the
    // meantime, so muting is confined to the music.
    EXPECT_FLOAT_EQ(mixer->level("MusicVolume"), -80);
    EXPECT_FLOAT_EQ(mixer->level("EnviromentVolume"), SoundManager::GetMixerVolume(0.8f));
    Config::SetMusicMute(false);
    // The level returns to that of volume 0.5, so muting must leave the chosen volume untouched.
    EXPECT_FLOAT_EQ(mixer->level("MusicVolume"), -15);
}

}
