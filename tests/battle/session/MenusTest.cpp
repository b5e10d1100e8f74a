/*
 * Plays through the screens before a battle as a user would, by touching named controls and
 * waiting for what they bring. Nearly every test begins with enter(), which starts the game with
 * an account that has come as far as the named mission and clears the greeting popups. From there
 * it goes through a panel, often into a battle, and then compares the screen with the client's
 * account data. Server, hub and loading of models answer after a while, so results that depend on
 * them are awaited with a limit instead of being read at once.
 */
#include "account/C_DataManager.h"
#include "battle/effects/BattleSounds.h"
#include "battle/session/GameClient.h"
#include "battle/weapon/LocalWeapon.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Account.h"
#include "config/model/Features.h"
#include "config/model/api/Account.h"
#include "framework/packages/TMK_FileHelper.h"
#include "net/SignalRManager.h"
#include "screens/menu/main/C_TurretRender.h"
#include "screens/menu/main/MenuCharacterEvent.h"
#include "screens/play/C_LBattle.h"
#include "screens/play/C_LSelectMap.h"
#include "screens/play/GearCheck.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "services/SoundManager.h"
#include "state/queries/Armory.h"
#include "state/queries/Features.h"
#include "state/queries/Weapons.h"
#include "tests/battle/session/SessionTest.h"
#include "tests/support/Frames.h"
#include "widgets/items/ArsenalScrollView.h"
#include "widgets/items/ItemCells.h"
#include "widgets/items/ItemModel.h"

namespace game {

// The screens that stand before a battle.
class MenusTest : public SessionTest {
protected:
    // A failed assertion in here leaves this function alone; the test that called it goes on.
    void enter(const std::string& asFarAs, server::Gear gear = {}) {
        program = &range.startGame(asFarAs, gear, step, "out");
        program->setScreen({1280, 720});
        ASSERT_TRUE(until([] { return bool(world().findObject("E_LMainMenu")); }, 60));
        pass(3);
        // Popups may follow one another, so they are looked for in four rounds with a second
        // between them. The daily gift has its own button, the others close with Back.
        for (int popups = 0; popups < 4; ++popups) {
            if (shows("E_LPopupDailyGift")) touch("hideBtn");
            if (shows("E_LPopupOffer") || shows("E_LPopupNewFeed")) Input::get().press(Key::Back);
            pass(1);
        }
    }
    static C_UIManager& menus() { return *world().find<C_UIManager>(); }
    // The client's own copy of the account, not the server's: writing to it changes what the
    // screens show and nothing that is stored.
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
    // The owner has guns[1] equipped. It stands in for the lesser guns[0] unless exactly that is
    // asked, but not for guns[2] when a launcher is required beside it. Two guns in one list are
    // alternatives, so owning guns[1] meets the last case and both are shown.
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
        // The difference of the addresses is the index of the case, printed when it fails.
        EXPECT_TRUE(std::ranges::equal(verdict.missing.span(), c.missing)) << &c - cases;
        EXPECT_TRUE(std::ranges::equal(verdict.shown.span(), c.shown)) << &c - cases;
    }
}

TEST_F(MenusTest, RequiredGearIsBoughtAndEquippedOnTheMissionPanel) {
    enter("mission-21", {.recommended = false});
    // Money is set in the server's store and in the client's copy together: the panel judges by
    // the one, the purchase by the other. The loaded player has to be saved for the change to
    // last.
    range.server().between([](server::Store& store, auto&) {
        auto id = store.playersOf(Config::DeviceID.str()).at(0);
        auto player = store.load(id);
        player->info().Cash = account().AccountInfo->Cash = 9'000'000;
        player->info().Gold = account().AccountInfo->Gold = 90'000;
        store.save(player);
        return 0;
    });
    constexpr int Rockets = 9;
    // Empties the stock of rockets for each weapon that has one, so that the panel has an
    // ammunition row to offer.
    for (auto& weapon : account().WeaponInfos)
        if (weapon->AmmoAmount) weapon->AmmoAmount.set(Rockets, 0);
    touch("Battle");
    touch("PlayBtn");
    touch("E_LPopupOk/btn_Ok");
    picture("required.png");
    EXPECT_TRUE(shows("Rows/ammoButton") && shows("Rows/cashButton")) << "four rows have room";
    // A row loses its button once it is served, so the same name finds the next row. The bound of
    // three keeps a button that stays from looping for ever.
    auto pressAll = [&](const char* step) {
        for (int rows = 0; rows < 3 && shows(step); ++rows) {
            touch(step);
            pass(3);
            if (shows("E_LPopupOk")) touch("E_LPopupOk/btn_Ok");
        }
    };
    // Buying comes first, since a weapon has to be owned before it can be equipped.
    pressAll("Rows/cashButton");
    pressAll("Rows/equipButton");
    picture("equipped.png");

    // The main menu has followed.
    auto post = world().find<C_TurretRender>();
    // The model is loaded in its own time, and until then the post has none or the former one.
    EXPECT_TRUE(
        until([&] { return post->turret->Model() && post->turret->Model()->name() == "Turret3"; }, 60));
    touch("PlayBtn");
    awaitBattle();
    EXPECT_EQ(client().GetDunecrestId(), 21);
}

TEST_F(MenusTest, AnotherPlayersTurretStandsInTheMenuWhileTheProfileIsOpen) {
    enter("mission-1");
    auto post = world().find<C_TurretRender>();
    // Empty while no model is loaded, so it can be polled during a change.
    auto shown = [&] { return post->turret->Model() ? post->turret->Model()->name() : ""; };
    menus().ShowProfile();
    pass(1);
    picture("profile.png");
    // He carries a turret and no weapons, so the first icon and the gun's model must vanish and a
    // default gun take their place.
    auto other = make<TurretInfo>();
    other->TurretID = 4;
    post->SocketO->ShowTurretInfos->Call(other, nullptr, nullptr);
    EXPECT_TRUE(until([&] { return shown() == "Turret4"; }, 60));
    EXPECT_TRUE(!post->List_iconWeapon[0]->picture() && post->List_iconWeapon[1]->picture())
        << "his own gun stays";
    EXPECT_TRUE(!post->machineGun->Model() && world().findObject("defaultBZK"));
    menus().HideProfile();
    // Read without a wait: the own turret has to be back as soon as the profile closes.
    EXPECT_TRUE(shown().view().ends_with("Turret1")) << shown().view();
    EXPECT_TRUE(post->machineGun->Model());
}

TEST_F(MenusTest, AfterARestTheSoldierDoesWhatHeHasDrawn) {
    enter("mission-1");
    auto soldier = world().find<MenuCharacterEvent>();
    // With all the weight on one entry the draw is certain: the third is CheckWeapon, the second
    // LookAround.
    soldier->probabilities = {0.f, 0.f, 1.f};
    EXPECT_TRUE(until([&] { return soldier->animator->state().is("CheckWeapon"); }, 60));
    soldier->probabilities = {0.f, 1.f, 0.f};
    EXPECT_TRUE(until([&] { return soldier->animator->state().is("LookAround"); }, 60));
}

TEST_F(MenusTest, TheBattleScreenPutsTheEquippedWeaponFirstAndStartsThePlayersMap) {
    enter("mission-21");
    auto weapons = account().WeaponInfos;
    ASSERT_NE(weapons[0]->WeaponState, WeaponState::Equipped);
    // Kept as an id, because opening the battle screen moves the equipped weapon to place 0 and
    // this one away from it.
    const int spare = weapons[0]->WeaponID;
    menus().ShowSelectMode();
    pass(2);
    picture("battle.png");
    EXPECT_EQ(weapons[0]->WeaponState, WeaponState::Equipped);
    auto screen = world().findObject("E_LBattle")->get<C_LBattle>();
    screen->scrollView_Weapon->Context()->OnEquipment(spare);
    // The change is awaited in the records the list displays, not just in the account, so it also
    // shows that the list was refreshed.
    EXPECT_TRUE(until([&] {
        return std::ranges::any_of(screen->scrollView_Weapon->records().span(), [&](auto& record) {
            auto cell = record.template as<WeaponCellDto>();
            return cell->ID == spare && cell->WeaponState == WeaponState::Equipped;
        });
    }));
    touch("E_LBattle/Ranked");
    EXPECT_EQ(me().MenuMode, ModeType::RankDunecrestSolo);

    int starts = 0;
    Text asked;
    // The usual listeners are taken off so that a start would be counted here and not carried out.
    screen->SocketO->ShowMatchMaking->RemoveAllListener();
    screen->SocketO->ShowMatchMaking->AddListener([&] { ++starts; });
    screen->SocketO->ShowDownloadAssetBundle->AddListener(
        [&](Text package, Action<void()>) { asked = package; });
    me().MapName = "scene_Dunecrest5";
    touch("E_LBattle/startButton");
    // The map is not on the device, so the button asks for its package, named like the map in
    // lower case, and starts nothing.
    EXPECT_EQ(asked, "scene_dunecrest5");
    EXPECT_EQ(starts, 0);
}

TEST_F(MenusTest, AChosenMapIsPlayedRanked) {
    enter("mission-21");
    menus().ShowSelectMap();
    touch("Map2");
    ASSERT_TRUE(until([] { return TMK_FileHelper::Exists("scene_dunecrest1", true); }, 60))
        << "it is fetched at once";
    // The file can be there before the download window has closed, and that window would take the
    // touch on the start button.
    ASSERT_TRUE(until([&] { return !world().findObject("E_LDownloadAssetBundle"); }, 60));
    picture("maps.png");
    touch("startButton");
    awaitBattle();
    EXPECT_TRUE(me().IsDunecrestRankMode());
    EXPECT_EQ(client().myFightConfig->MapName, "scene_Dunecrest1");
    // Twelve rounds and the ranked mode show that the map was not started as the mission the
    // player has reached.
    EXPECT_EQ(client().GetFightRounds().size(), 12);
}

TEST_F(MenusTest, AfterALookAtTheRankedMapsAQuestsMissionIsFoughtOnItsOwn) {
    enter("mission-25");
    menus().ShowSelectMap();
    pass(1);
    menus().HideSelectMap();
    // Closing the screen leaves the ranked map chosen. The quest's battle has to replace it with
    // its own, or the player would fight on the wrong map.
    EXPECT_EQ(me().MapName, "scene_Dunecrest1");
    menus().ShowPopupConfirmWithAction(PopupConfirmEnum::JoinBattle, nullptr);
    touch("btn_Ok");
    awaitBattle();
    EXPECT_EQ(me().MapName, "scene_Dunecrest3");
    EXPECT_EQ(client().myFightConfig->MapName, "scene_Dunecrest3");
}

// The guest is only in the client's mirror, which each answer of the hub sets right again.
TEST_F(MenusTest, TheHostOfALobbyTellsTheHubHisMapAndAsksItForTheMatch) {
    enter("mission-21");
    auto& hub = *SignalRManager::Instance();
    menus().ShowSelectMap();
    // The map is fetched before there is a lobby, so that no download stands between the host and
    // his start.
    touch("Map2");
    ASSERT_TRUE(until([] { return TMK_FileHelper::Exists("scene_dunecrest1", true); }, 60));
    ASSERT_TRUE(until([&] { return !world().findObject("E_LDownloadAssetBundle"); }, 60));
    // The hub answers in time of its own, however fast the frames pass.
    ASSERT_TRUE(framesUntil([&] { return hub.IsConnected(); }));
    hub.CreateLobby(ModeType::TeamDeathMatchPVP);
    ASSERT_TRUE(framesUntil([&] { return hub.IsHost(me().AccountID); }));
    auto screen = world().find<C_LSelectMap>();

    // The guest makes InLobby() true at once. When it turns false again, the hub has answered and
    // its list has replaced the mirror.
    hub.AddPlayer("guest");
    screen->MapItems[1]->OnClick();
    EXPECT_TRUE(framesUntil([&] { return hub.mapName == "scene_Dunecrest1" && !InLobby(); }));

    // Unlike the answer to a map, that to a match changes the mirror without a word.
    hub.LobbyInfoChange->AddListener([&] { hub.AddPlayer("guest"); });
    hub.AddPlayer("guest");
    screen->StartButtonClicked();
    EXPECT_TRUE(framesUntil([&] { return !InLobby(); }));
    hub.LobbyInfoChange->RemoveAllListener();
    EXPECT_TRUE(shows("E_LSelectMap") && !shows("E_LLoadingMap")) << "he does not start alone";
}

TEST_F(MenusTest, AnAdvertOpensALockedMapAndCountsOnce) {
    enter("mission-11");
    // Read before the advert, since the count in the account changes with it.
    const int trials = account().AccountInfo->NewMapAdRemain;
    menus().ShowSelectMap();
    touch("Map8/Name");
    pass(1);
    picture("trial.png");
    touch("btn_WatchAds");
    // The closing text is awaited, because the trial counts when the advert has run to its end.
    ASSERT_TRUE(until([] { return app::Seen().findText("Watched to the end: it counts!"); }, 60));
    touchText("Close");
    awaitBattle();
    EXPECT_EQ(client().myFightConfig->MapName, "scene_Dunecrest7");
    EXPECT_EQ(account().AccountInfo->NewMapAdRemain, trials - 1);
}

// He owns nothing yet, and has downloaded no gun.
TEST_F(MenusTest, ATrialBringsItsGunToANewPlayerAndLeadsBackToHisNextMission) {
    enter("trial-0");
    touch("Battle");
    touch("Trial");
    picture("trial-panel.png");
    touch("PlayBtn");
    awaitBattle();
    auto inventory = player().PlayerInventory;
    ASSERT_TRUE(inventory->currentWeapon);
    // The weapon in hand is the one the trial lends, though the account owns none.
    EXPECT_EQ(inventory->currentWeaponData->WeaponId, client().GetTryWeaponId());

    // New enemies come with each round, so they are killed again at every look until the result
    // screen offers its menu button.
    ASSERT_TRUE(until(
        [] {
            BotManager::Instance()->KillAll();
            return app::Seen().find("MenuBtn");
        },
        300));
    touch("MenuBtn");
    ASSERT_TRUE(until([] { return shows("E_LPopupOffer"); }, 60)) << "the gun for less";
    // News of a new level may lie over the offer and has to go first; Back then closes the offer
    // itself.
    closeNews();
    Input::get().press(Key::Back);
    pass(2);
    picture("after-trial.png");
    touch("PlayBtn");
    awaitBattle();
    // The trial leaves no trace in the next start: the play button leads to mission 1.
    EXPECT_EQ(client().GetDunecrestId(), 1);
}

TEST_F(MenusTest, TheGuideLetsOnlyItsControlBePressedAndLeadsIntoTheFirstLesson) {
    enter("tutorial-1");
    // Switched on after enter(), so that the guide begins with ShowTutorial() and not while the
    // greeting popups are being closed.
    ConfigDataHelper::GetFeatureConfig()->NotUseTutorial = false;
    menus().ShowTutorial();
    pass(1);
    picture("guide.png");
    // The button is in sight, but the guide lets through the control it points to and nothing
    // else, so no settings open.
    touch("E_TopBar/SettingButton");
    pass(1);
    EXPECT_FALSE(shows("E_LSetting"));
    touch("Battle");
    pass(2);
    picture("guide2.png");
    touch("PlayBtn");
    awaitBattle();
    // The lesson halts the world by its time scale, while the test's own waiting goes on.
    ASSERT_TRUE(until([] { return world().timeScale() == 0; }));
    picture("lesson.png");
    // Twenty seconds rule out a lesson that merely runs out; the right mouse button is what sets
    // time going again.
    pass(20);
    EXPECT_EQ(world().timeScale(), 0) << "it waits for the player";
    Input::get().press(Key::MouseRight);
    EXPECT_TRUE(until([] { return world().timeScale() == 1; }));
}

TEST_F(MenusTest, MusicAndFrameRateInBattlesFollowTheirSettings) {
    enter("mission-1");
    touch("SettingButton");
    // Flips three settings from their initial state: the music is muted, its playing switched off
    // and the frame rate switched on.
    for (auto* setting : {"BattleMusic/Mute", "PlayBattleMusic/Switch", "ShowFps/Switch"}) touch(setting);
    Input::get().press(Key::Back);
    touch("Battle");
    touch("PlayBtn");
    awaitBattle();
    pass(5);
    auto music = world().find<UIMusic>()->audioSource;
    auto& volumes = *SoundManager::Instance()->mixerMaster;
    EXPECT_FALSE(music->isPlaying());
    EXPECT_TRUE(shows("FrameRate"));

    // The pause has them, too.
    Input::get().press(Key::Back);
    touch("PlayBattleMusic/Switch");
    Input::get().press(Key::Back);
    pass(5);
    EXPECT_TRUE(music->isPlaying());
    // Playing and muting are separate: the switch starts the music again, but the mixer stays at
    // the level for 0 until the mute is lifted too.
    EXPECT_EQ(volumes.level("BattleMusicVolume"), SoundManager::GetMixerVolume(0)) << "it is muted";
    Input::get().press(Key::Back);
    touch("BattleMusic/Mute");
    Input::get().press(Key::Back);
    pass(0.5);
    // Lifting the mute brings back the volume kept in the settings, within half a second and in
    // the running battle.
    EXPECT_EQ(volumes.level("BattleMusicVolume"), SoundManager::GetMixerVolume(Config::GetBattleMusic()));
}

}
