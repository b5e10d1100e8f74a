#include "HudTest.h"
#include "battle/player/AimAssists.h"
#include "battle/weapon/LocalWeapon.h"
#include "battle/weapon/PlayerInventory.h"

namespace game {

TEST_F(HudTest, TheFirstLessonLeavesTheFirstShotToThePlayer) {
    start("tutorial-1");
    hud = world().find<UIManager>();
    press(Key::MouseRight);
    auto& gun = *player().PlayerInventory->currentWeapon;
    const int loaded = gun.currentAmmo;
    auto aimFor = [&](double seconds) {
        const double end = world().realTime() + seconds;
        return until(
                   [&] {
                       for (auto& bot : BotManager::Instance()->Bots)
                           if (bot->isRunning() && !bot->Dead && bot->legal) {
                               aimAt(bot->legal->position());
                               break;
                           }
                       return gun.currentAmmo < loaded || world().realTime() > end;
                   },
                   seconds + 1) &&
               gun.currentAmmo < loaded;
    };
    ASSERT_TRUE(until([&] { return hud->UITutorial->CheckTutActive(UITutorial::Fire); }));
    EXPECT_FALSE(gun.lockFire) << "what the hint asks for must work";
    EXPECT_FALSE(aimFor(12)) << "the gun fires by itself";
    EXPECT_TRUE(hud->UITutorial->CheckTutActive(UITutorial::Fire));
    Input::get().keyDown(Key::MouseLeft);
    EXPECT_TRUE(aimFor(2));
    Input::get().keyUp(Key::MouseLeft);
    EXPECT_TRUE(player().FireAssist->isEnabled());
    EXPECT_TRUE(until([&] { return hud->UITutorial->CheckTutActive(UITutorial::Assists); }, 4));
}

TEST_F(HudTest, TheFirstLessonBeginsWithEnemiesInSightOnSlowMachinesToo) {
    for (double seconds : {1 / 60., 0.3}) {
        step = seconds;
        start("tutorial-1");
        ASSERT_TRUE(until([] { return world().timeScale() == 0; }));
        int inSight = 0;
        for (auto& bot : BotManager::Instance()->Bots)
            if (bot->isRunning() && bot->legal)
                inSight +=
                    app::wayTo(bot->legal->position()).x < 15 && app::wayTo(bot->legal->position()).x > -15;
        EXPECT_GT(inSight, 2) << seconds;
    }
}

TEST_F(HudTest, ALessonThatWaitsForThePlayerCanBePausedAndWaitsOn) {
    start("tutorial-1");
    hud = world().find<UIManager>();
    ASSERT_TRUE(until([] { return world().timeScale() == 0; }));
    press(Key::Back);
    EXPECT_TRUE(hud->UIControl->GetSetting());
    press(Key::Back);
    EXPECT_FALSE(hud->UIControl->GetSetting());
    EXPECT_EQ(world().timeScale(), 0);
    press(Key::MouseRight);
    EXPECT_EQ(world().timeScale(), 1);
}

}
