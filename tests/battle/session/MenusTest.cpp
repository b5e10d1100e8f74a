#include "account/C_DataManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Features.h"
#include "config/model/api/Account.h"
#include "screens/play/GearCheck.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "state/queries/Armory.h"
#include "state/queries/Features.h"
#include "state/queries/Weapons.h"
#include "tests/battle/session/SessionTest.h"

namespace game {

// The screens that stand before a battle.
class MenusTest : public SessionTest {
protected:
    void enter(const std::string& asFarAs, bool startingGear = false) {
        program = &range.startGame(asFarAs, startingGear, step, "out");
        program->setScreen({1280, 720});
        ASSERT_TRUE(until([] { return bool(world().findObject("E_LMainMenu")); }, 60));
        pass(3);
        for (int popups = 0; popups < 4; ++popups) {
            if (shows("E_LPopupDailyGift")) touch("hideBtn");
            if (shows("E_LPopupOffer") || shows("E_LPopupNewFeed")) Input::get().press(Key::Back);
            pass(1);
        }
    }
    static C_UIManager& menus() { return *world().find<C_UIManager>(); }
    static GetAccountResponseData& account() { return *C_DataManager::GetAccountData(); }
};

TEST_F(MenusTest, BetterGearDoesUnlessExactlyThatIsAsked) {
    enter("mission-1");
    auto guns = ConfigDataHelper::GetMachineGuns();
    auto owner = make<GetAccountResponseData>();
    owner->WeaponInfos = {make<WeaponInfo>()};
    owner->WeaponInfos[0]->WeaponID = guns[1];
    owner->WeaponInfos[0]->WeaponState = WeaponState::Equipped;
    const int launcher = ConfigDataHelper::GetRocketLaunchers()[0];
    struct {
        List<int> required;
        bool exactly;
        std::vector<int> missing, shown;
    } cases[]{{{guns[0]}, false, {}, {guns[1]}},
              {{guns[0]}, true, {guns[0]}, {guns[0]}},
              {{guns[2], launcher}, false, {guns[2], launcher}, {guns[2], launcher}},
              {{guns[2], guns[1]}, false, {}, {guns[2], guns[1]}}};
    for (auto& c : cases) {
        auto verdict = ValidateWeaponRequires(owner, c.required, c.exactly);
        EXPECT_TRUE(std::ranges::equal(verdict.missing.span(), c.missing)) << &c - cases;
        EXPECT_TRUE(std::ranges::equal(verdict.shown.span(), c.shown)) << &c - cases;
    }
}

TEST_F(MenusTest, RequiredGearIsBoughtAndEquippedOnTheMissionPanel) {
    enter("mission-21", true);
    range.server().between([](server::Store& store, auto&) {
        auto id = store.playersOf(Config::DeviceID.str()).at(0);
        auto player = store.load(id);
        player->info().Cash = account().AccountInfo->Cash = 9'000'000;
        player->info().Gold = account().AccountInfo->Gold = 90'000;
        store.save(player);
        return 0;
    });
    touch("Battle");
    touch("PlayBtn");
    touch("E_LPopupOk/btn_Ok");
    picture("required.png");
    for (const char* card : {"Gear1/Step", "Gear2/Step", "Gear3/Step"})
        for (int steps = 0; steps < 2 && shows(card); ++steps) {
            touch(card);
            pass(3);
            if (shows("E_LPopupOk")) touch("E_LPopupOk/btn_Ok");
        }
    EXPECT_FALSE(shows("Step")) << app::Seen().describe();
    touch("PlayBtn");
    awaitBattle();
    EXPECT_EQ(client().GetDunecrestId(), 21);
}

TEST_F(MenusTest, AChosenMapIsPlayedRanked) {
    enter("mission-21");
    menus().ShowSelectMap();
    touch("Map2");
    picture("maps.png");
    touch("startButton");
    awaitBattle();
    EXPECT_TRUE(me().IsDunecrestRankMode());
    EXPECT_EQ(client().myFightConfig->MapName, "scene_Dunecrest1");
    EXPECT_EQ(client().GetFightRounds().size(), 12);
}

TEST_F(MenusTest, AnAdvertOpensALockedMapAndCountsOnce) {
    enter("mission-11");
    const int trials = account().AccountInfo->NewMapAdRemain;
    menus().ShowSelectMap();
    touch("Map8/Name");
    pass(1);
    picture("trial.png");
    touch("btn_WatchAds");
    ASSERT_TRUE(until([] { return app::Seen().findText("The reward is yours!"); }, 60));
    touchText("Close");
    awaitBattle();
    EXPECT_EQ(client().myFightConfig->MapName, "scene_Dunecrest7");
    EXPECT_EQ(account().AccountInfo->NewMapAdRemain, trials - 1);
}

TEST_F(MenusTest, TheGuideLetsOnlyItsControlBePressedAndLeadsIntoTheFirstLesson) {
    enter("tutorial-1");
    ConfigDataHelper::GetFeatureConfig()->NotUseTutorial = false;
    menus().ShowTutorial();
    pass(1);
    picture("guide.png");
    touch("E_TopBar/SettingButton");
    pass(1);
    EXPECT_FALSE(shows("E_LSetting"));
    touch("Battle");
    pass(2);
    picture("guide2.png");
    touch("PlayBtn");
    awaitBattle();
    ASSERT_TRUE(until([] { return world().timeScale() == 0; }));
    picture("lesson.png");
    pass(20);
    EXPECT_EQ(world().timeScale(), 0) << "it waits for the player";
    Input::get().press(Key::MouseRight);
    EXPECT_TRUE(until([] { return world().timeScale() == 1; }));
}

}
