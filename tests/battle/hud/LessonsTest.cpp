/*
 * Plays the tutorial missions and checks when a lesson stops the world, holds the gun's fire and
 * lets both go again. A waiting lesson sets the world's time scale to 0, so the tests run until
 * they see that, press the key it wants and measure what follows in world time. The last test
 * measures captions instead, first in English and then in each listed language.
 */
#include "HudTest.h"
#include "battle/weapon/LocalWeapon.h"
#include "battle/weapon/PlayerInventory.h"
#include "engine/assets/Localisation.h"
#include "engine/ui/Label.h"
#include "engine/view/Camera.h"

namespace game {

TEST_F(HudTest, TheFirstLessonWaitsForTheZoomAndThenFreesTheGun) {
    start("tutorial-1");
    hud = world().find<UIManager>();
    auto& lesson = *hud->UITutorial;
    auto& gun = *player().PlayerInventory->currentWeapon;
    float markersGone = 0;
    // Zero stands for "not yet"; the listener writes the world's time into this local when the
    // event fires.
    lesson.SocketO_HideTarget->AddListener([&](int) { markersGone = world().time(); });
    ASSERT_TRUE(until([] { return world().timeScale() == 0; }));
    EXPECT_TRUE(lesson.CheckTutActive(UITutorial::Aim));
    press(Key::Back);
    EXPECT_FALSE(hud->UIControl->GetSetting()) << "there is no pause while it waits";
    EXPECT_FALSE(hud->UIControl->settingButton->canBeUsed());

    press(Key::MouseRight);
    EXPECT_TRUE(lesson.CheckTutActive(UITutorial::Fire));
    EXPECT_TRUE(hud->UIControl->settingButton->canBeUsed());
    const float begin = world().time();
    ASSERT_TRUE(until([&] { return !gun.lockFire; }));
    const float freed = world().time();
    EXPECT_NEAR(freed - begin, 1, 0.2f);
    ASSERT_TRUE(until([&] { return markersGone > 0; }));
    EXPECT_NEAR(markersGone - freed, 8, 0.1f);
}

TEST_F(HudTest, TheFirstLessonBeginsWithEnemiesInThePictureOnSlowMachinesToo) {
    // The step is set before the battle starts. At 60 frames a second and at 0.3 s a frame alike,
    // at least three enemies must be in view when time stops.
    for (double seconds : {1 / 60., 0.3}) {
        step = seconds;
        start("tutorial-1");
        ASSERT_TRUE(until([] { return world().timeScale() == 0; }));
        int inSight = 0;
        for (auto& bot : BotManager::Instance()->Bots)
            if (bot->isRunning() && bot->legal)
                inSight += IsInView(Camera::main()->toView(bot->legal->position()));
        EXPECT_GT(inSight, 2) << seconds;
    }
}

TEST_F(HudTest, LaterLessonsBeginWithThreeSecondsWithoutFire) {
    for (auto lesson : {"tutorial-2", "tutorial-3"}) {
        start(lesson);
        auto& gun = *player().PlayerInventory->currentWeapon;
        ASSERT_TRUE(until([&] { return gun.lockFire; }, 1));
        // Once the lock is seen, checks at 2.5 s and at 3.1 s bracket the three seconds.
        pass(2.5);
        EXPECT_TRUE(gun.lockFire);
        pass(0.6);
        EXPECT_FALSE(gun.lockFire);
    }
}

TEST_F(HudTest, TheLessonOfRocketsSetsDrumsBesideItsCars) {
    begin("tutorial-2");
    constexpr int GunCar = 17;
    ASSERT_TRUE(spawn(GunCar));
    EXPECT_TRUE(until([] { return BotManager::Instance()->EnemyAmount(EnemyType::StaticObject) == 1; }, 30));
}

TEST_F(HudTest, EachFallToHalfHealthStopsALessonUntilTheKitIsUsed) {
    begin("tutorial-3");
    for (int fall = 0; fall < 2; ++fall) {
        // The damage is whatever lies above half: with 100 of 100 it is 50. The second fall works
        // because the kit has lifted health above half again.
        InfoExtensions::TakeDamage(99, InfoExtensions::GetHealth() - InfoExtensions::maxHealth / 2,
                                   DamageSlot::Body);
        ASSERT_TRUE(until([] { return world().timeScale() == 0; }, 2));
        EXPECT_TRUE(hud->UITutorial->CheckTutActive(UITutorial::Repair));
        press(Key::Digit1);
        EXPECT_EQ(world().timeScale(), 1);
        EXPECT_GT(InfoExtensions::GetHealth(), InfoExtensions::maxHealth / 2);
    }
}

// With all lessons at once. CaptionsTest does the same for the menu.
TEST_F(HudTest, WhatItSaysFitsInEveryLanguage) {
    constexpr float Slack = 6;
    begin("tutorial-3");
    for (auto& hint : hud->UITutorial->tutObjs) hint->setActive(true);
    frame();
    struct Caption {
        Ref<Label> label;
        Text english;
        float beyond;  // its place, in units of the design
    };
    auto beyond = [](Label& label) {
        // A text 120 wide in a box of 100 gives 20; one that fits gives 0, never a negative
        // number.
        Vec2 excess = label.drawnSize() - Rectangle::of(*label.object())->size();
        return std::max({excess.x, excess.y, 0.f});
    };
    std::vector<Caption> captions;
    // Whatever the English text already exceeds is the label's allowance, so a translation fails
    // only when it goes more than Slack beyond that.
    for (auto& label : hud->object()->getAllBelow<Label>())
        captions.push_back({label, label->text(), beyond(*label)});
    // Keeps the loops below from passing merely because no labels were found.
    EXPECT_GT(captions.size(), 80);
    auto& texts = Localisation::get();
    for (auto& language : texts.languages()) {
        texts.choose(language.code);
        for (auto& [label, english, room] : captions)
            if (Text translated = texts.translateFromEnglish(english)) label->setText(translated);
        frame();
        for (auto& [label, english, room] : captions)
            EXPECT_LE(beyond(*label), room + Slack) << language.code.str() << ": " << label->text().str();
    }
    // The chosen language outlives the test, so English is restored. The checks above use EXPECT,
    // which lets a failed caption still reach this line.
    texts.choose("en");
}

}
