/*
 * Follows single items through their own screen: turrets, supporters and armour are bought,
 * equipped, upgraded and looked at. A test enters, opens an item through the menus and then works
 * on the panel's buttons, mostly by way of paysTheGoldItNames. An upgrade may start a wait, during
 * which the panel offers an advert or a price to skip it. Tests that need a certain level or time
 * write it to the server's store and to the client alike, or move the client's clock, ServerTime.
 */
#include "screens/arsenal/gear/GearScreen.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Armor.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "services/AdmobManager.h"
#include "state/queries/Armory.h"
#include "tests/battle/gear/ArmouryTest.h"
#include "text/Format.h"
#include "widgets/items/GearPanels.h"

namespace game {

class GearScreenTest : public ArmouryTest {
protected:
    // Given to paysTheGoldItNames, it fires two clicks with no frame between them, and still one
    // price may go.
    static constexpr int DoubleClick = 2;

    static GearScreen& screen() { return *world().find<GearScreen>(); }
    // Looked up anew on each call, so it stays right after a screen is opened again. GearPanel
    // gives the buttons that all kinds of item share, and a kind's own panel gives its stats.
    template <class Panel = GearPanel> static Panel& panel() { return *screen().object()->get<Panel>(); }
    // The model may arrive after the screen does, so it is waited for.
    bool hasModel() {
        return until([] { return bool(screen().stage->Model()); });
    }
};

TEST_F(GearScreenTest, ATurretIsBoughtEquippedAndUpgradedForWhatItsButtonsSay) {
    enter(90'000);
    menus().ShowArsenalTurret(3);
    ASSERT_TRUE(hasModel());
    paysTheGoldItNames(panel().goldButton);
    touch("E_LPopupOk/btn_Ok");
    touch("equipButton");
    ASSERT_TRUE(until([] { return sees("EQUIPPED"); }));

    // The list is indexed by level: entry 1 holds the values of a turret upgraded once, the last
    // entry those of a finished one.
    auto& levels = ConfigDataHelper::GetTurretById(3)->UpgradeInfos;
    auto& health = *panel<ArsenalTurretInfo>().health;
    paysTheGoldItNames(panel().goldUpgradeButton, DoubleClick);
    EXPECT_EQ(health.m_CurrentValue, levels[1]->TurretParam->Health);
    // The advert button stands for a running wait. While it is there, nothing else may be bought
    // or equipped, and the preview of the highest level is away too.
    ASSERT_TRUE(panel().adsButton->isRunning());
    EXPECT_FALSE(panel().cashUpgradeButton->isRunning() || panel().equippedButton->isRunning() ||
                 screen().targetIndicator->isRunning());
    paysTheGoldItNames(panel().skipButton, DoubleClick);

    // The second press must not take away the button that buys all levels, which the next step
    // needs.
    for (int presses = 0; presses < 2; ++presses) touch("targetIndicator/Name");
    paysTheGoldItNames(panel().upgradeAllButton, DoubleClick);
    EXPECT_EQ(health.m_CurrentValue, levels.last()->TurretParam->Health);
    EXPECT_FALSE(panel().goldUpgradeButton->isRunning() || screen().targetIndicator->isRunning());

    touch("viewButton");
    // The first Back leaves the close view and keeps the screen; the second closes the screen
    // itself.
    for (bool staysOpen : {true, false}) {
        Input::get().press(Key::Back);
        pass(1);
        EXPECT_EQ(shows("E_LArsenalTurret"), staysOpen);
    }
}

// Eight presses over 5.4 seconds fall on one spot, while the upgrade succeeds and other buttons
// take the place of the one pressed. The level may rise by one, and neither a second order nor an
// advert may follow from the rest.
TEST_F(GearScreenTest, WhoPressesOnWhereHeUpgradesPaysForNothingMore) {
    enter(90'000);
    range.server().between([](server::Store& store, auto&) {
        auto player = store.load(store.playersOf(Config::DeviceID.str()).at(0));
        // Both copies need the rate: the client shows the chance and the server decides by its own
        // record.
        for (auto& turret : {player->Account->TurretInfos[0], account().TurretInfos[0]})
            turret->Rate = 100;  // for cash, too, it is certain
        return store.save(player), 0;
    });
    menus().ShowArsenalTurret(1);
    int level = 0;
    for (auto* button : {"cashUpgradeButton", "goldUpgradeButton"}) {
        ASSERT_TRUE(until([&] { return shows(button); }));
        pass(1);
        // The spot is fixed before the first press. Looking the button up again each time would
        // miss whatever has moved into its place, which is what the test is after.
        const Vec2 at = app::Seen().find(button)->area.middle();
        for (float pause : {.1f, .5f, .8f, .8f, .8f, .8f, .8f, .8f}) {
            Input::get().pointerDown(at);
            Input::get().pointerUp(at);
            pass(pause);
        }
        EXPECT_EQ(panel().GetLevel(), ++level) << button;
        EXPECT_FALSE(shows("AdvertPanel")) << button;
        // Paying off the wait brings the upgrade buttons back for the next round.
        paysTheGoldItNames(panel().skipButton);
    }
}

TEST_F(GearScreenTest, AWaitEndsByItselfAlsoWhenTheScreenOpensInItsLastMinute) {
    enter(90'000);
    menus().ShowArsenalTurret(1);
    paysTheGoldItNames(panel().goldUpgradeButton);
    auto& clock = RequestResponeHandler::ServerTime;
    // The sum moves the clock to exactly 20 seconds before the wait ends, however long that wait
    // is.
    clock = clock + (panel().upgradeNextTime.addSeconds(-20) - RequestResponeHandler::UtcNow());
    menus().ShowArsenalTurret(1);
    pass(2);
    EXPECT_TRUE(panel().adsButton->isRunning());
    // About 18 seconds were left, so 30 more lead past the end. The screen isn't opened again: it
    // has to notice by itself.
    clock = clock.addSeconds(30);
    EXPECT_TRUE(until([] { return panel().cashUpgradeButton->isRunning(); }));
}

TEST_F(GearScreenTest, ThePriceThatEndsAWaitFallsWithItAndTheLastLevelHasNone) {
    enter(90'000);
    // Writes the level and the start of the wait to the store and to the client's account, so that
    // both reckon the same time left.
    auto upgraded = [&](int level, int minutesAgo) {
        range.server().between([&](server::Store& store, auto&) {
            auto player = store.load(store.playersOf(Config::DeviceID.str()).at(0));
            for (auto& turret : {player->Account->TurretInfos[0], account().TurretInfos[0]}) {
                turret->Level = level;
                turret->UpgradeTime = DateTime::utcNow().addMinutes(-minutesAgo);
            }
            return store.save(player), 0;
        });
    };
    upgraded(5, 0);
    menus().ShowArsenalTurret(1);
    // The leading zero belongs to the label; paysTheGoldItNames would read this price as 9.
    EXPECT_EQ(panel().skipButton->priceText->text(), "09");
    upgraded(5, 4);
    // The screen stays open here. The stored start goes four minutes back and the client's clock
    // four minutes on, and the price that the button then names must be the one the server takes.
    RequestResponeHandler::ServerTime = RequestResponeHandler::ServerTime.addMinutes(4);
    paysTheGoldItNames(panel().skipButton);

    // An upgrade made this minute would normally leave a wait, but after the last level there is
    // nothing to wait for.
    upgraded(7, 0);
    menus().ShowArsenalTurret(1);
    pass(1);
    EXPECT_FALSE(panel().skipButton->isRunning() || panel().adsButton->isRunning());
    EXPECT_TRUE(panel().equippedButton->isRunning());
}

TEST_F(GearScreenTest, AWaitIsSoldOnlyToWhoHasTheLevelForTheNextUpgrade) {
    enter(90'000);
    // Entry 2 is the upgrade from level 1 to level 2, so this is the player level that the second
    // upgrade asks for.
    int needed = ConfigDataHelper::GetTurretById(1)->UpgradeInfos[2]->UpgradeInfo->LevelUnlock;
    auto reach = [&](int level) {
        range.server().between([level](server::Store& store, auto&) {
            auto player = store.load(store.playersOf(Config::DeviceID.str()).at(0));
            player->info().Level = Config::PlayerData->AccountLevel = level;
            return store.save(player), 0;
        });
        menus().ShowArsenalTurret(1);
        pass(1.5);
    };
    reach(needed);
    EXPECT_TRUE(sees("UPGRADE NOW, THE NEXT IN"));
    // One level short, the first upgrade can still be bought. The button must not promise a next
    // one after the wait, as the player can't have it yet.
    reach(needed - 1);
    EXPECT_TRUE(sees("UPGRADE FOR")) << "time alone brings no next one";
    paysTheGoldItNames(panel().goldUpgradeButton);
    EXPECT_TRUE(sees(("You need level " + std::to_string(needed)).c_str()));
    for (auto& button : {panel().goldUpgradeButton, panel().cashUpgradeButton})
        EXPECT_TRUE(button->lockObj->isActive() && button->lockLevelTxt->text() == ToText(needed));
    EXPECT_TRUE(panel().equippedButton->isRunning() && !panel().adsButton->isRunning());
    auto gold = goldOnServer();
    // A locked button answers with a popup rather than an order, so the gold on the server has to
    // stay as it was.
    panel().goldUpgradeButton->button->click();
    EXPECT_TRUE(until([] { return shows("E_LPopupConfirm"); })) << "it tells how to rise";
    EXPECT_EQ(goldOnServer(), gold);
    touch("btn_Cancel");

    // With the level reached, the same upgrade now shows its wait, and skipping that opens the way
    // to level 2.
    reach(needed);
    EXPECT_TRUE(panel().adsButton->isRunning());
    paysTheGoldItNames(panel().skipButton);
    EXPECT_EQ(panel().GetLevel(), 1);
    EXPECT_FALSE(panel().goldUpgradeButton->lockObj->isActive());
    paysTheGoldItNames(panel().goldUpgradeButton);
    EXPECT_EQ(panel().GetLevel(), 2);
}

TEST_F(GearScreenTest, AnAdvertThatWasGivenUpIsNotPaidByALaterOne) {
    enter(90'000);
    menus().ShowArsenalTurret(1);
    paysTheGoldItNames(panel().goldUpgradeButton);
    auto& adverts = *AdmobManager::Instance();
    ASSERT_TRUE(until([&] { return adverts.RewardVideoIsLoaded(); }));
    // A copy of the time, taken before any advert, so that the last check compares against the old
    // end.
    DateTime end = panel().upgradeNextTime;
    panel().adsButton->click();
    // The advert for the turret gets no reward before another kind is shown. The reward that then
    // arrives belongs to the later one and must not shorten the turret's wait.
    adverts.ShowRewardVideo(RewardedVideoType::MoreEnegry);
    adverts.HandleRewardBasedVideoRewarded();
    pass(2);
    EXPECT_EQ(panel().upgradeNextTime, end);
}

TEST_F(GearScreenTest, TheBattleUsesTheHealthAndTheProtectionThatAnUpgradePromised) {
    enter(90'000);
    menus().ShowArsenalTurret(1);
    touch("targetIndicator/Name");
    // The bars' maximum is read before anything is paid: it is the promise that the battle is held
    // to.
    int health = int(panel<ArsenalTurretInfo>().health->m_MaxValue),
        protection = int(panel<ArsenalTurretInfo>().reduce->m_MaxValue);
    paysTheGoldItNames(panel().upgradeAllButton);
    menus().HideArsenalTurret();
    app::BattleStart way("mission-1", nullptr);
    // An empty step means that the battle has begun; otherwise the text names the step it is stuck
    // at.
    ASSERT_TRUE(until([&] { return way.step().empty(); }, 60)) << way.step();
    EXPECT_EQ(InfoExtensions::GetHealth(), health);
    TUtilities::ProcessBulletsHitNonRaycast(100, 2);
    // Protection works as a percentage: with 30, a hit of 100 would take 70 health.
    EXPECT_EQ(health - InfoExtensions::GetHealth(), 100 - protection);
}

TEST_F(GearScreenTest, InfantryShowsItsRocketeerFromTheLevelThatBringsHim) {
    enter(90'000);
    menus().ShowArsenalSupporter(2);
    ASSERT_TRUE(hasModel());
    EXPECT_FALSE(panel<ArsenalSupporterInfo>().health->isRunning());
    // No wait is paid off between rounds, as a supporter's next level can be bought straight away.
    // The launcher must stay hidden at levels 1 and 2 and appear at 3.
    for (int level = 1; level <= 3; ++level) {
        paysTheGoldItNames(panel().goldUpgradeButton, DoubleClick);
        EXPECT_EQ(panel().GetLevel(), level);
        EXPECT_TRUE(panel().cashUpgradeButton->button->canBeUsed()) << "the next level may follow at once";
        EXPECT_EQ(screen().stage->Model()->findAnywhereBelow("Launcher")->isActive(), level == 3);
    }
    touch("cashUpgradeButton");
    EXPECT_TRUE(until([] { return shows("E_LPopupUpgrade"); }));
}

TEST_F(GearScreenTest, ArmourIsWornAndTakenOffAndEveryPieceHasItsModel) {
    enter(90'000);
    // Each piece opens over the one before without being closed, so the stage must also change
    // models in place.
    for (auto& armor : ConfigDataHelper::GetAllArmor()) {
        menus().ShowArsenalShield(armor->Id);
        ASSERT_TRUE(hasModel()) << armor->Id;
    }
    menus().ShowArsenalShield(6);
    EXPECT_FALSE(panel<ArsenalArmorInfo>().damageHead->isRunning()) << "a vest";
    paysTheGoldItNames(panel().goldButton);
    touch("E_LPopupOk/btn_Ok");
    for (auto [button, state] :
         {std::pair{"equipButton", ArmorState::Equipped}, {"equippedButton", ArmorState::None}}) {
        touch(button);
        // A bought piece is added at the end of the account's list, so last() is the one just paid
        // for.
        EXPECT_TRUE(until([state] { return account().ArmorInfos.last()->ArmorState == state; })) << button;
    }
    touch("cashUpgradeButton");
    EXPECT_TRUE(until([] { return shows("E_LPopupUpgrade"); }));
}

TEST_F(GearScreenTest, ATurretForSaleTellsThatUpgradesTakeAValueAway) {
    enter(0);
    // With 0 at the last level, the bar's maximum must be 0. It is therefore the value of the
    // final upgrade and not the highest along the way.
    ConfigDataHelper::GetTurretById(3)->UpgradeInfos.last()->TurretParam->Health = 0;
    menus().ShowArsenalTurret(3);
    EXPECT_EQ(panel<ArsenalTurretInfo>().health->m_MaxValue, 0);
}

TEST_F(GearScreenTest, AnotherPlayersTurretIsOnlyLookedAt) {
    enter(0);
    auto theirs = make<TurretInfo>();
    theirs->TurretID = 4;
    theirs->Level = 2;
    menus().ShowArsenalTurret(ConfigDataHelper::GetTurretById(4), theirs);
    ASSERT_TRUE(hasModel());
    // Even a tap on the model must not bring out the buttons for buying, upgrading or equipping.
    screen().stage->onTap.run();
    EXPECT_EQ(screen().levelText->text(), "Level 2 of 7");
    EXPECT_FALSE(panel().goldButton->isRunning() || panel().goldUpgradeButton->isRunning() ||
                 panel().equipButton->isRunning() || screen().targetIndicator->isRunning());
}

}
