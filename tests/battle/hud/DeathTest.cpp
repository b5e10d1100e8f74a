/*
 * These tests follow a turret's fall to its end: the offer of a repair for gold or an advert, the
 * count-down, the revival and the end panel. die() opens the offer, a click or a tap accepts it,
 * and time that passes without one ends the battle. Leaving a battle by the quit button and the
 * queue of messages are checked too. Gold and health live in shared state, so each test sets the
 * gold that it relies on.
 */
#include "HudTest.h"
#include "app/script/Seen.h"
#include "battle/gauges/UIItemLoading.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/PlayerRotate.h"
#include "battle/session/GameClient.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/KilledBy.h"
#include "battle/weapon/LocalWeapon.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "services/AdmobManager.h"
#include "state/queries/Dunecrest.h"
#include "text/BattleTexts.h"

namespace game {

TEST_F(HudTest, EachRepairCostsMoreAndTheFourthDeathIsFinal) {
    begin();
    auto& death = *hud->UIDeath;
    // 65 is exactly 10 + 20 + 35, so the third repair takes the last of it.
    int64_t gold = Config::PlayerData->Gold = 65;
    for (int price : {10, 20, 35}) {
        die();
        EXPECT_FALSE(Input::get().isMouseCaptured());
        ASSERT_TRUE(IsShown(death.respawnWithGoldPVEBtn)) << price;
        death.respawnWithGoldPVEBtn->click();
        // The expected gold is lowered inside the check itself, so it carries over to the next
        // round.
        EXPECT_EQ(Config::PlayerData->Gold, gold -= price);
        EXPECT_EQ(InfoExtensions::GetHealth(), int(float(InfoExtensions::maxHealth) * 0.6f));
        pass(12);  // longer than the count-down
        EXPECT_TRUE(Input::get().isMouseCaptured());
        ASSERT_FALSE(IsShown(hud->UIEndGame));
    }
    die();
    // After the third repair there is no choice left, so not even the skip is shown and the end
    // comes by itself.
    EXPECT_FALSE(IsShown(death.skipToEndGameBtn));
    EXPECT_TRUE(until([&] { return IsShown(hud->UIEndGame); }, 7));
}

// Whether he fires when the turret falls, or is just about to.
TEST_F(HudTest, NobodyPaysForARepairBeforeHeSeesTheOffer) {
    begin();
    int64_t gold = Config::PlayerData->Gold = 65;
    auto& button = hud->UIDeath->respawnWithGoldPVEBtn->rectangle();
    for (auto [fires, price] : {std::pair(true, 10), std::pair(false, 20)}) {
        // With the button held, the fall comes in the middle of a shot. Letting go afterwards must
        // not count as a click on the offer.
        if (fires) Input::get().keyDown(Key::MouseLeft);
        pass(0.5);
        die();
        Input::get().keyUp(Key::MouseLeft);
        const Vec2 at = button.toScreen(button.area().middle());
        // The first tap comes 0.8 s after the fall and must cost nothing. The second comes a
        // second later and pays.
        for (int paid : {0, price}) {
            pass(0.8);
            // Real pointer events are sent because click() would go straight to the button, past
            // anything that holds back an early tap.
            Input::get().pointerDown(at);
            Input::get().pointerUp(at);
            pass(0.2);
            EXPECT_EQ(Config::PlayerData->Gold, gold - paid) << fires;
        }
        gold -= price;
        pass(12);  // he is protected for a while
    }
}

TEST_F(HudTest, WhoPressesRepairOnAndOnGetsItAsSoonAsHeCanHaveSeenIt) {
    begin();
    const int64_t gold = Config::PlayerData->Gold = 65;
    die();
    auto& button = hud->UIDeath->respawnWithGoldPVEBtn->rectangle();
    const Vec2 middle = button.toScreen(button.area().middle());
    Vec2 aside(12, 0);  // no finger meets the same spot twice
    auto isRepaired = [&] {
        // The sign changes with each tap, so the taps fall 12 units left and right of the middle,
        // scaled to the screen.
        const Vec2 at = middle + (aside = -aside) * Ui::current()->scale();
        Input::get().pointerDown(at);
        Input::get().pointerUp(at);
        pass(0.35);
        return Config::PlayerData->Gold < gold;
    };
    // Taps come every 0.35 s. A wait that began anew with each of them would never end, and the 2
    // s would run out.
    EXPECT_TRUE(until(isRepaired, 2));
}

TEST_F(HudTest, WhoIsRevivedHoldsAClosedGunAsHeDidBefore) {
    begin();
    Config::PlayerData->Gold = 100;
    auto& gun = *player().PlayerInventory->currentWeapon;
    // A second of firing uses up rounds, so that the reload below has something to do.
    Input::get().keyDown(Key::MouseLeft);
    pass(1);
    Input::get().keyUp(Key::MouseLeft);
    press(Key::MouseRight);
    ASSERT_TRUE(gun.aimClick);
    press(Key::R);
    ASSERT_TRUE(gun.isReloading);
    die();
    hud->UIDeath->respawnWithGoldPVEBtn->click();
    pass(0.3);
    // The gun, the player and the camera each keep their own aim flag, and all three must still
    // agree after the revival.
    EXPECT_TRUE(gun.aimClick);
    EXPECT_TRUE(player().PlayerRotate->aimClick);
    EXPECT_TRUE(player().CameraRotate->aimClick);
    EXPECT_FALSE(gun.object()->get<ClipPlayer>()->isPlaying()) << "it is still being reloaded";
    EXPECT_FALSE(hud->UIReloaderLine->reloadingObj->isActive());
    // One press has to end the aim. If the flags had been lost, it would start a new one.
    press(Key::MouseRight);
    EXPECT_FALSE(gun.aimClick);
}

TEST_F(HudTest, WhoHesitatesLosesAndIsOfferedNothingThatHeCannotPay) {
    begin();
    // One less than the first repair costs.
    Config::PlayerData->Gold = 9;
    die();
    EXPECT_FALSE(IsShown(hud->UIDeath->respawnWithGoldPVEBtn));
    // The battle waits more than 19 s for a decision and ends within the next 7.
    pass(19);
    EXPECT_FALSE(IsShown(hud->UIEndGame));
    EXPECT_TRUE(until([&] { return IsShown(hud->UIEndGame); }, 7));
    EXPECT_EQ(Config::PlayerData->Gold, 9);
}

// The hint for the repair kit stops the battle until it is followed, which nobody can in a lost one.
TEST_F(HudTest, ALessonThatIsGivenUpComesToItsEnd) {
    begin("tutorial-3");
    // The quit button is used only after the configured time has passed.
    pass(float(ConfigDataHelper::QuitTime()) + 1);
    press(Key::Back);
    widget("quitButton")->get<Button>()->click();
    ASSERT_TRUE(until([&] { return IsShown(hud->UIEndGame); }, 15));
    pass(2);
    // A hint left open would hold time at 0, and the way back to the menu below could not go on.
    EXPECT_EQ(world().timeScale(), 1);
    EXPECT_FALSE(hud->UITutorial->CheckTutActive(UITutorial::Repair));
    hud->UIEndGame->mainmenuButton2->click();
    EXPECT_TRUE(until([] { return world().sceneName() == "scene_Feature"; }, 60));
}

TEST_F(HudTest, WhoLeavesAWonBattleHasWonIt) {
    for (auto [isWon, killer] : {std::pair{false, KilledBy::EndGame}, {true, KilledBy::Win}}) {
        begin();
        ConfigDataHelper::GetDunecrestConfigByScore(0)->FightConfig->QuitTime = 1;
        pass(1);
        // The same way out is taken twice. Only this flag decides whether it is recorded as Win or
        // as EndGame.
        Config::PlayerData->PvEWin = isWon;
        press(Key::Back);
        widget("quitButton")->get<Button>()->click();
        EXPECT_EQ(InfoExtensions::GetShooterId(), killer);
    }
}

// An enemy's wreck that blows up beside him counts as his own doing.
TEST_F(HudTest, NoGunIsBlamedForADeathThatNoEnemyIsKnownFor) {
    begin();
    // His own id stands as the shooter, so the text names him and no gun.
    InfoExtensions::ForceTakeDamage(InfoExtensions::GetLocalPlayerID(), 100000, DamageSlot::Body);
    pass(0.2);
    EXPECT_EQ(hud->UIDeath->killedByTxt->text(), Config::PlayerData->AccountName + " has fallen");
}

TEST_F(HudTest, OnlyTheAdvertThatWasWatchedForItRevives) {
    begin();
    auto adverts = AdmobManager::Instance();
    die();
    // The reward is reported although the offer's button was never clicked, so it must not revive
    // him.
    adverts->rewardedVideoType = RewardedVideoType::Respawn;
    adverts->HandleRewardBasedVideoRewarded();
    pass(0.1);
    EXPECT_TRUE(InfoExtensions::IsDead());
}

TEST_F(HudTest, WhoClosesTheAdvertTooEarlySeesHowLongHeCanStillPay) {
    begin();
    Config::PlayerData->Gold = 10;
    die();
    auto& death = *hud->UIDeath;
    death.respawnWithAdPVEBtn->click();
    ASSERT_TRUE(until([] { return app::Seen().findText("Close"); }));
    const Vec2 close = app::Seen().findText("Close")->area.middle();
    Input::get().pointerDown(close);
    Input::get().pointerUp(close);
    pass(1);
    // The early close leaves at most 2 s on the count-down, and the player must see that number to
    // know he has to hurry.
    EXPECT_LE(std::stoi(death.endGameLoading->txt_Countdown->text().str()), 2);
    death.respawnWithGoldPVEBtn->click();
    // This is longer than what was left on the count-down, so a count that went on after the
    // payment would show here.
    pass(5);
    EXPECT_FALSE(InfoExtensions::IsDead());
}

TEST_F(HudTest, ARetryOfTheUploadWaitsBehindAnotherMessage) {
    begin();
    int retries = 0, others = 0;
    auto& show = *GameClient::Instance()->ShowPopupOkWithAction;
    auto confirm = [&] {
        widget("btn_Ok")->get<Button>()->click();
        pass(0.2);
    };
    // Three messages come at once. The first is shown, the second is given up with its action, and
    // the reconnect waits. So two confirmations are enough, and the second one runs the retry.
    show.Publish("First", nullptr);
    show.Publish("Second", [&] { ++others; });
    show.Publish(InGameContent::Reconnect(), [&] { ++retries; });
    pass(0.2);
    confirm();
    EXPECT_EQ(retries, 0);
    confirm();
    EXPECT_EQ(retries, 1);
    EXPECT_EQ(others, 0);
    EXPECT_FALSE(widget("btn_Ok"));
}

}
