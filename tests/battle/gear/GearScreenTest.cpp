#include "screens/arsenal/gear/GearScreen.h"
#include "account/C_DataManager.h"
#include "config/model/Account.h"
#include "config/model/Turrets.h"
#include "config/model/api/Account.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "state/queries/Armory.h"
#include "tests/battle/session/SessionTest.h"

namespace game {

class GearScreenTest : public SessionTest {
protected:
    void enter(int gold) {
        program = &range.startGame("mission-21", true, step, "out");
        program->setScreen({1280, 720});
        ASSERT_TRUE(until([] { return bool(world().findObject("E_LMainMenu")); }, 60));
        pass(3);
        for (int popups = 0; popups < 4; ++popups) {
            if (shows("E_LPopupDailyGift")) touch("hideBtn");
            if (shows("E_LPopupOffer") || shows("E_LPopupNewFeed")) Input::get().press(Key::Back);
            pass(1);
        }
        range.server().between([gold](server::Store& store, auto&) {
            auto player = store.load(store.playersOf(Config::DeviceID.str()).at(0));
            player->info().Cash = account().AccountInfo->Cash = 9'000'000;
            player->info().Gold = account().AccountInfo->Gold = gold;
            player->info().Level = account().AccountInfo->Level = 40;
            store.save(player);
            return 0;
        });
    }
    static C_UIManager& menus() { return *world().find<C_UIManager>(); }
    static GetAccountResponseData& account() { return *C_DataManager::GetAccountData(); }
    static GearPanel& panel() { return *world().find<GearPanel>(); }
    static bool sees(const char* text) { return app::Seen().findText(text); }
    int64_t goldOnServer() {
        return range.server().between([](server::Store& store, auto&) {
            return int64_t(store.load(store.playersOf(Config::DeviceID.str()).at(0))->info().Gold);
        });
    }
    // With a double click.
    void paysTheGoldItNames() {
        pass(1.5);
        ASSERT_TRUE(panel().goldButton->isRunning()) << app::Seen().describe();
        std::string price = panel().goldButton->priceText->text().str();
        std::erase(price, ',');
        int64_t before = goldOnServer();
        panel().goldButton->button->click();
        panel().goldButton->button->click();
        ASSERT_TRUE(until([&] { return account().AccountInfo->Gold != before; }));
        pass(1.5);
        EXPECT_EQ(before - goldOnServer(), std::stoi(price));
        EXPECT_EQ(account().AccountInfo->Gold, goldOnServer());
    }
};

TEST_F(GearScreenTest, ATurretIsBoughtFittedEquippedAndUpgradedForWhatItsButtonsSay) {
    enter(90'000);
    menus().ShowArsenalTurret(3);
    pass(2);
    paysTheGoldItNames();
    touch("E_LPopupOk/btn_Ok");
    if (panel().adsButton->isRunning()) paysTheGoldItNames();
    touch("equipButton");
    ASSERT_TRUE(until([] { return sees("EQUIPPED"); }));
    picture("turret.png");
    EXPECT_TRUE(panel().stage->Model());

    auto& levels = ConfigDataHelper::GetTurretById(3)->UpgradeInfos;
    paysTheGoldItNames();
    EXPECT_EQ(panel().statRows[0]->m_CurrentValue, levels[1]->TurretParam->Health);
    ASSERT_TRUE(panel().adsButton->isRunning());
    EXPECT_FALSE(panel().cashButton->isRunning());
    paysTheGoldItNames();

    touch("fullButton");
    paysTheGoldItNames();
    EXPECT_EQ(panel().statRows[0]->m_CurrentValue, levels[levels.size() - 1]->TurretParam->Health);
    EXPECT_FALSE(panel().goldButton->isRunning());
    EXPECT_FALSE(panel().fullButton->isRunning());

    touch("viewButton");
    for (bool staysOpen : {true, false}) {
        Input::get().press(Key::Back);
        pass(1);
        EXPECT_EQ(shows("E_LArsenalTurret"), staysOpen);
    }
}

TEST_F(GearScreenTest, ASupporterNeedsNoPurchaseAndWhatCanFailIsTriedInThePopup) {
    enter(90'000);
    menus().ShowArsenalSupporter(3);
    pass(2);
    picture("supporter.png");
    EXPECT_TRUE(panel().stage->Model());
    for (int level = 0; level < 2; ++level) paysTheGoldItNames();
    EXPECT_EQ(account().SupporterInfos[account().SupporterInfos.size() - 1]->Level, 2);
    touch("Offer/Cash");
    EXPECT_TRUE(until([] { return shows("E_LPopupUpgrade"); }));
}

TEST_F(GearScreenTest, NothingIsSoldWithoutGoldOrForAnotherPlayersTurret) {
    enter(0);
    menus().ShowArsenalTurret(1);
    touch("Offer/Gold");
    EXPECT_TRUE(until([] { return shows("E_LPopupConfirm"); }));
    EXPECT_EQ(account().TurretInfos[0]->Level, 0);

    auto theirs = make<TurretInfo>();
    theirs->TurretID = 4;
    theirs->Level = 2;
    menus().ShowArsenalTurret(ConfigDataHelper::GetTurretById(4), theirs);
    pass(2);
    EXPECT_EQ(panel().levelText->text(), "Level 2 of 7");
    EXPECT_FALSE(panel().goldButton->isRunning() || panel().equipButton->isRunning());
}

}
