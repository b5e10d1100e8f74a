#include "HudTest.h"
#include "battle/weapon/LocalWeapon.h"
#include "battle/weapon/PlayerInventory.h"
#include "engine/view/Camera.h"

namespace game {

TEST_F(HudTest, TheFirstLessonWaitsForTheZoomAndThenFreesTheGun) {
    start("tutorial-1");
    hud = world().find<UIManager>();
    auto& lesson = *hud->UITutorial;
    auto& gun = *player().PlayerInventory->currentWeapon;
    float markersGone = 0;
    lesson.SocketO_HideTarget->AddListener([&](int) { markersGone = world().time(); });
    ASSERT_TRUE(until([] { return world().timeScale() == 0; }));
    EXPECT_TRUE(lesson.CheckTutActive(UITutorial::Aim));
    press(Key::Back);
    EXPECT_FALSE(hud->UIControl->GetSetting()) << "there is no pause while it waits";

    press(Key::MouseRight);
    EXPECT_TRUE(lesson.CheckTutActive(UITutorial::Fire));
    const float begin = world().time();
    ASSERT_TRUE(until([&] { return !gun.lockFire; }));
    const float freed = world().time();
    EXPECT_NEAR(freed - begin, 1, 0.2f);
    ASSERT_TRUE(until([&] { return markersGone > 0; }));
    EXPECT_NEAR(markersGone - freed, 8, 0.1f);
}

TEST_F(HudTest, TheFirstLessonBeginsWithEnemiesInThePictureOnSlowMachinesToo) {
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
        InfoExtensions::TakeDamage(99, InfoExtensions::GetHealth() - InfoExtensions::maxHealth / 2,
                                   DamageSlot::Body);
        ASSERT_TRUE(until([] { return world().timeScale() == 0; }, 2));
        EXPECT_TRUE(hud->UITutorial->CheckTutActive(UITutorial::Repair));
        press(Key::Digit1);
        EXPECT_EQ(world().timeScale(), 1);
        EXPECT_GT(InfoExtensions::GetHealth(), InfoExtensions::maxHealth / 2);
    }
}

}
