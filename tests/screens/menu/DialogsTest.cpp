/*
 * Opens popups through the menus, presses their buttons by object name and checks which layer is
 * left open and which action ran. Helpers search the layer that is current at that moment, so the
 * same name means another object once a popup opens or closes. SetUp gives each test a fresh
 * configuration before entering the menu, and cleanUp takes it away again because it is held in
 * static members.
 */
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/switchboard/MenuTest.h"
#include "wiring/holders/DialogHolders.h"

using namespace game;

namespace {

class DialogsTest : public MenuTest {
protected:
    void SetUp() override {
        Config::IsPlayed = true;  // straight to the main menu
        ConfigDataHelper::data = make<GameConfig>();
        ConfigDataHelper::data->FeatureConfig = make<FeatureConfig>();
        enter();
    }
    void cleanUp() override {
        Config::IsPlayed = false;
        ConfigDataHelper::data = nullptr;
    }

    // Hidden objects are found too, which shows() relies on: it asks a hidden button whether it is
    // active.
    Ref<SceneObject> find(const char* name) {
        return layers->GetCurrentLayer()->object()->findAnywhereBelow(name);
    }
    std::string text(const char* name) { return find(name)->get<Label>()->text().str(); }
    bool shows(const char* name) { return find(name)->isActive(); }
    void press(const char* name) {
        frame();
        find(name)->get<Button>()->click();
        frame();
    }
};

TEST_F(DialogsTest, AMessageMayBringItsOwnTitle) {
    // A bar splits the text into title and message, and a further part is dropped. The parts are
    // trimmed and start with a capital, so " mail " becomes "Mail". Without a bar the title is
    // NOTICE; with nothing before the bar it stays empty.
    struct {
        const char *text, *title, *message;
    } cases[]{{" Purchased! ", "NOTICE", "Purchased!"},
              {" mail | your gift is here | more", "Mail", "Your gift is here"},
              {"|no title", "", "No title"}};
    for (auto& c : cases) {
        menus->ShowPopupOk(c.text);
        EXPECT_EQ(text("Title"), c.title);
        EXPECT_EQ(text("Body"), c.message);
        press("btn_Ok");
        EXPECT_EQ(open(), "MainMenu");
    }
}

TEST_F(DialogsTest, WaitingMessagesFollowInTheSamePopupWithItsAction) {
    int agreed = 0;
    menus->ShowPopupOkAction("one", [&] { ++agreed; }, nullptr);
    // These wait behind the open popup. The second "two" is already waiting and is not added, so
    // three presses of OK lead back to the menu.
    for (auto* text : {"two", "three", "two"}) menus->ShowPopupOk(text);
    for (auto* expected : {"one", "two", "three"}) {
        EXPECT_EQ(text("Body"), expected);
        press("btn_Ok");
    }
    EXPECT_EQ(open(), "MainMenu");
    // The action belongs to the popup and not to its first message, so it runs at each of the
    // three presses.
    EXPECT_EQ(agreed, 3);
}

TEST_F(DialogsTest, AnErrorOffersToTryAgain) {
    int tries = 0;
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::NetworkError, [&] { ++tries; });
    EXPECT_EQ(text("Body"), "No internet connection: please check your connection!");
    press("btn_Ok");
    EXPECT_EQ(open(), "MainMenu");
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::NetworkError, [&] { ++tries; });
    // Going back counts as trying again here, so together with the OK before it there are two
    // tries.
    pressBack();  // as the close button
    EXPECT_EQ(tries, 2);
    // Without an action to repeat, Cancel ends the game.
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::NetworkError, nullptr);
    press("btn_Cancel");
    EXPECT_TRUE(engine::phone().quits);
}

TEST_F(DialogsTest, TheNextQuestionShowsNothingOfTheOneBefore) {
    menus->ShowPopupOkWithContentAction("Too late.", nullptr);
    EXPECT_FALSE(shows("btn_Cancel"));
    int loaded = 0;
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::LoadOldAccountGG, [&] { ++loaded; });
    // Asking the same question twice must leave one popup open, as the list of layers shows.
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::LoadOldAccountGG, [&] { ++loaded; });
    EXPECT_EQ(open(), "MainMenu PopupConfirm");
    EXPECT_TRUE(shows("btn_LoadAccount"));
    EXPECT_FALSE(shows("btn_Ok"));
    find("btn_LoadAccount")->get<Button>()->click();
    EXPECT_EQ(loaded, 1);
    // The popup is used again for another kind, so the buttons and the label of the last question
    // must be set back.
    menus->ShowPopupConfirm(PopupConfirmEnum::MoreGold);
    EXPECT_TRUE(shows("btn_Ok") && shows("btn_Cancel"));
    EXPECT_FALSE(shows("btn_LoadAccount"));
    EXPECT_EQ(find("btn_Ok")->findAnywhereBelow("Label")->get<Label>()->text(), "OK");
}

TEST_F(DialogsTest, AnOlderAccountIsLoadedOnlyWithANetwork) {
    int forgets = 0;
    // Stands in for the real clearing of account data and counts how often it is asked for.
    menus->SocketO->ClearAccountData->Register([&] { ++forgets; });
    auto former = Config::PlayerData;
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::LoadOldAccountGG, [] {});
    // Offline, the button brings up the network error and leaves the player's data alone. OK on
    // that error, once there is a network, leads back to the question, whose button can then be
    // pressed again.
    engine::phone().network = engine::Network::None;
    press("btn_LoadAccount");
    EXPECT_EQ(text("Body"), "No internet connection: please check your connection!");
    EXPECT_EQ(forgets, 0);
    EXPECT_EQ(Config::PlayerData, former);
    engine::phone().network = engine::Network::Wifi;
    press("btn_Ok");
    find("btn_LoadAccount")->get<Button>()->click();
    EXPECT_EQ(forgets, 1);
    // Compares the references: loading puts a new record in place of the old one.
    EXPECT_NE(Config::PlayerData, former);
}

// A purchase may arrive while an error stands open.
TEST_F(DialogsTest, LaterDoesNotQuitTheGame) {
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::NetworkError, nullptr);
    // Comes on top of the network error, whose own Cancel would end the game when it has no
    // action. Cancel must now follow the later question and just close.
    menus->ShowPopupConfirm(PopupConfirmEnum::GoToMail);
    press("btn_Cancel");
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_FALSE(engine::phone().quits);
}

TEST_F(DialogsTest, TheQuestionForABattleLeadsStraightToIt) {
    // The player has no energy and the energy popup is switched on, yet both cases must reach the
    // match making.
    Config::PlayerData->Energy = 0;
    ConfigDataHelper::data->FeatureConfig->E_LPopupEnergy = true;
    // The first case brings no action and uses this choice. The second chooses another map in its
    // action, which has to run before the package name is read: scene_Dunecrest3 is then fetched
    // as scene_dunecrest3.
    Config::PlayerData->ChooseModeAndMap(ModeType::Dunecrest, 0, "scene_Dunecrest2");
    struct {
        PopupConfirmEnum kind;
        Action<void()> choose;
        const char* map;
    } cases[]{
        {PopupConfirmEnum::JoinBattle, nullptr, "scene_dunecrest2"},
        {PopupConfirmEnum::JoinBattle,
         [] { Config::PlayerData->ChooseModeAndMap(ModeType::RankDunecrestSolo, 0, "scene_Dunecrest3"); },
         "scene_dunecrest3"}};
    for (auto& c : cases) {
        menus->ShowPopupConfirmWithAction(c.kind, c.choose);
        Text fetched;
        bool starts = false;
        auto popup = outputs<SocketO_LPopupConfirm>(*layers->GetCurrentLayer());
        popup->ShowDownloadAssetBundle->RemoveAllListener();
        // Calls then at once, as if the download were finished, so the path to the match runs
        // within the press.
        popup->ShowDownloadAssetBundle->AddListener([&](Text package, Action<void()> then) {
            fetched = package;
            then();
        });
        popup->ShowMatchMaking->RemoveAllListener();
        popup->ShowMatchMaking->AddListener([&] { starts = true; });
        press("btn_Ok");
        EXPECT_EQ(fetched, c.map);
        EXPECT_TRUE(starts);
        menus->ShowMainMenu();
    }
}

TEST_F(DialogsTest, ClosingTheQuestionKeepsTheProgress) {
    bool reset = false;
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::ResetPve, [&] { reset = true; });
    // Unlike going back from a network error, closing this question must not run the action, as
    // that would wipe the progress.
    press("btn_Close");
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_FALSE(reset);
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::ResetPve, [&] { reset = true; });
    press("btn_Ok");
    EXPECT_TRUE(reset);
}

TEST_F(DialogsTest, AQuestionPassesOnWhetherItMayComeAgain) {
    // Optional, so that an action that was not called differs from one called with false.
    std::optional<bool> answer;
    menus->ShowPopupConfirmWithContentIsAction("Invite?", [&](bool never) { answer = never; }, nullptr);
    EXPECT_TRUE(shows("toggle_Ignore"));
    find("toggle_Ignore")->get<Toggle>()->setOn(true);
    press("btn_Ok");
    EXPECT_EQ(answer, true);
}

TEST_F(DialogsTest, WhoLacksSomethingIsLedToWhereItIs) {
    struct {
        PopupConfirmEnum kind;
        const char* screen;
    } cases[]{{PopupConfirmEnum::MoreGold, "ShopCash"},
              {PopupConfirmEnum::MoreCash, "ShopCash"},
              {PopupConfirmEnum::GearShop_Grenade, "Arsenal"},
              {PopupConfirmEnum::GoToMail, "MailBox"}};
    for (auto& c : cases) {
        menus->ShowPopupConfirm(c.kind);
        press("btn_Ok");
        // The loading layer would otherwise still be open and spoil the comparison.
        menus->HideLoading();  // the shop waits for its store
        EXPECT_EQ(open(), std::string("MainMenu ") + c.screen);
        // Closes the screen above the main menu, so that the next case starts from the menu alone.
        layers->HideLayer(1, false);
        frame();
    }
}

TEST_F(DialogsTest, ANewCampaignIsAnnouncedOnce) {
    Config::PlayerData->DunecrestScore = 4;
    // Closing the popup turns this 0 into -1, which marks the campaign as announced.
    Config::PlayerData->ShowFeatureId = 0;
    menus->ShowPopupFeature(0);
    EXPECT_EQ(text("Body"), "The next region is open: DUNECREST 4");
    press("closeBtn");
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_EQ(Config::PlayerData->ShowFeatureId, -1);
    Config::PlayerData->DunecrestScore = 0;
}

}
