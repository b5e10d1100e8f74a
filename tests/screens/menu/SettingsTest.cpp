/*
 * Drives the settings screen through its own sliders, toggles and buttons, and checks what is
 * remembered, muted, translated or reset. SetUp fills the configuration, enters the menu and opens
 * the screen, and show() keeps the screen it finds in a field that the tests work on. reopen()
 * hides the screen and shows it again, so what is read afterwards comes from a newly opened
 * screen.
 */
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Music.h"
#include "engine/device/Phone.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "screens/menu/settings/C_LSetting.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/switchboard/MenuTest.h"

using namespace game;

namespace {

class SettingsTest : public MenuTest {
protected:
    Ref<C_LSetting> settings;

    void SetUp() override {
        Config::IsPlayed = true;  // straight to the main menu
        ConfigDataHelper::data = make<GameConfig>();
        ConfigDataHelper::data->FeatureConfig = make<FeatureConfig>();
        ConfigDataHelper::data->BattleMusic = make<BattleMusic>();
        ConfigDataHelper::data->BattleMusic->Enable = true;
        game::phone().hasTouchScreen = true;
        enter();
        show();
    }
    void cleanUp() override {
        // Both values are static and would otherwise reach the next test.
        Config::IsPlayed = false;
        ConfigDataHelper::data = nullptr;
    }
    void show() {
        menus->ShowSetting();
        frame();
        // Looked up again after each opening, so that the tests do not hold on to a screen that
        // was hidden before.
        settings = w.find<C_LSetting>();
    }
    void reopen() {
        menus->HideSetting();
        frame();
        show();
    }
};

TEST_F(SettingsTest, AreThereWhenTheScreenOpensAgain) {
    settings->sensitivity->setValue(9);
    settings->autoAim->setOn(false);
    settings->music->setValue(0.3f);
    settings->qualityDrpLow->setOn(true);
    reopen();
    EXPECT_FLOAT_EQ(settings->sensitivity->value(), 9);
    EXPECT_FALSE(settings->autoAim->isOn());
    EXPECT_FLOAT_EQ(settings->music->value(), 0.3f);
    EXPECT_TRUE(settings->qualityDrpLow->isOn());
    // The value is also kept under this key. The fallback of 0 differs from 9, so a missing entry
    // fails the check.
    EXPECT_EQ(preferences.real("float_aim", 0), 9);
}

TEST_F(SettingsTest, AVolumeOfNothingMutes) {
    settings->music->setValue(0);
    // The toggle is on when the sound is off, so it agrees with GetMusicMute().
    EXPECT_TRUE(settings->musicTgl->isOn() && Config::GetMusicMute());
    settings->music->setValue(0.4f);
    EXPECT_FALSE(settings->musicTgl->isOn() || Config::GetMusicMute());
    EXPECT_FLOAT_EQ(settings->music->value(), 0.4f);
    // Muting pulls the slider to 0. Unmuting does not bring back the 0.4 from before but sets 0.8.
    settings->musicTgl->setOn(true);
    EXPECT_EQ(settings->music->value(), 0);
    settings->musicTgl->setOn(false);
    EXPECT_FLOAT_EQ(settings->music->value(), 0.8f);
    // The music slider kept the 0.4 that it was raised to from 0, whereas this one turns 0.1 into
    // 0.8.
    settings->battleMusic->setValue(0);
    settings->battleMusic->setValue(0.1f);  // battle music always comes back loud
    EXPECT_FLOAT_EQ(settings->battleMusic->value(), 0.8f);
}

TEST_F(SettingsTest, ALanguageCountsOnceItIsConfirmed) {
    // Switches on the language toggle with the given object name; a name that no toggle has
    // changes nothing.
    auto choose = [&](const char* toggle) {
        for (auto& t : settings->languages)
            if (t->object()->name() == toggle) t->setOn(true);
    };
    EXPECT_FALSE(settings->saveButton->object()->isActive());
    choose("Toggle_Vietnamese");
    EXPECT_TRUE(settings->saveButton->object()->isActive());
    // English is still the current language, so choosing it again leaves nothing to save and the
    // button goes away.
    choose("Toggle_English");
    EXPECT_FALSE(settings->saveButton->object()->isActive());
    choose("Toggle_Vietnamese");
    settings->saveButton->click();
    frame();
    // Saving only opens a popup over the settings. The language stays "en" until the popup's own
    // button is clicked.
    EXPECT_EQ(open(), "MainMenu Setting PopupConfirm");
    EXPECT_EQ(localisation.current().code, "en");
    layers->GetCurrentLayer()->object()->findAnywhereBelow("btn_Ok")->get<Button>()->click();
    EXPECT_EQ(localisation.current().code, "vi");
}

TEST_F(SettingsTest, DefaultsComeBack) {
    settings->sensitivity->setValue(2);
    settings->soundFX->setValue(0);
    // The rows for friction and acceleration show only while this toggle is on, so their absence
    // after the reset tells that the toggle went back too.
    settings->advanceSetting->setOn(true);
    EXPECT_TRUE(settings->frictionObject->isActive() && settings->accelerationMinObject->isActive());
    settings->defaultButton->click();
    EXPECT_FLOAT_EQ(settings->sensitivity->value(), 6.6f);
    EXPECT_FLOAT_EQ(settings->soundFX->value(), 0.8f);
    EXPECT_FALSE(settings->frictionObject->isActive());
}

TEST_F(SettingsTest, WhatIsForThumbsNeedsATouchScreen) {
    // Switched on first, because the friction and acceleration rows would otherwise be hidden even
    // with a touch screen.
    settings->advanceSetting->setOn(true);
    for (bool hasThumbs : {true, false}) {
        // Changed before the screen is reopened, as the rows are checked on the newly shown
        // screen.
        game::phone().hasTouchScreen = hasThumbs;
        reopen();
        for (auto& row : {settings->moveableJoystick->object(), settings->advanceSetting->object(),
                          settings->frictionObject.get(), settings->accelerationMaxObject.get()})
            EXPECT_EQ(row->isActive(), hasThumbs) << row->name().str();
    }
}

}
