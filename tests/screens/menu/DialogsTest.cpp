#include "battle/session/GameClient.h"
#include "config/model/Battle.h"
#include "config/model/Dunecrest.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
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
    for (auto* text : {"two", "three", "two"}) menus->ShowPopupOk(text);
    for (auto* expected : {"one", "two", "three"}) {
        EXPECT_EQ(text("Body"), expected);
        press("btn_Ok");
    }
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_EQ(agreed, 3);
}

TEST_F(DialogsTest, AnErrorOffersToTryAgain) {
    int tries = 0;
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::NetworkError, [&] { ++tries; });
    EXPECT_EQ(text("Body"), "No internet connection: please check your connection!");
    press("btn_Ok");
    EXPECT_EQ(open(), "MainMenu");
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::NetworkError, [&] { ++tries; });
    pressBack();  // as the close button
    EXPECT_EQ(tries, 2);
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::NetworkError, nullptr);
    press("btn_Cancel");
    EXPECT_TRUE(engine::phone().quits);
}

TEST_F(DialogsTest, TheNextQuestionShowsNothingOfTheOneBefore) {
    menus->ShowPopupOkWithContentAction("Too late.", nullptr);
    EXPECT_FALSE(shows("btn_Cancel"));
    int loaded = 0;
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::LoadOldAccountGG, [&] { ++loaded; });
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::LoadOldAccountGG, [&] { ++loaded; });
    EXPECT_EQ(open(), "MainMenu PopupConfirm");
    EXPECT_TRUE(shows("btn_LoadAccount"));
    EXPECT_FALSE(shows("btn_Ok"));
    find("btn_LoadAccount")->get<Button>()->click();
    EXPECT_EQ(loaded, 1);
    menus->ShowPopupConfirm(PopupConfirmEnum::MoreGold);
    EXPECT_TRUE(shows("btn_Ok") && shows("btn_Cancel"));
    EXPECT_FALSE(shows("btn_LoadAccount"));
    EXPECT_EQ(find("btn_Ok")->findAnywhereBelow("Label")->get<Label>()->text(), "OK");
}

// A purchase may arrive while an error stands open.
TEST_F(DialogsTest, LaterDoesNotQuitTheGame) {
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::NetworkError, nullptr);
    menus->ShowPopupConfirm(PopupConfirmEnum::GoToMail);
    press("btn_Cancel");
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_FALSE(engine::phone().quits);
}

TEST_F(DialogsTest, ABattleNeedsEnergyWhereverItStarts) {
    auto mission = make<ModeDunecrestConfig>();
    mission->FightConfig = make<FightConfig>();
    mission->FightConfig->Name = "region_0";
    mission->FightConfig->FightLevels = List<Ref<FightLevelConfig>>{make<FightLevelConfig>()};
    mission->Energy = 5;
    auto& modes = ConfigDataHelper::data->BattleConfig = make<BattleConfig>();
    modes->PVEConfig = make<PVEConfig>();
    modes->PVEConfig->DunecrestConfigs = List<Ref<ModeDunecrestConfig>>{mission};
    ConfigDataHelper::data->FeatureConfig->E_LPopupEnergy = true;
    for (auto question : {PopupConfirmEnum::ItemLocked, PopupConfirmEnum::JoinBattle}) {
        Config::PlayerData->Energy = 4;
        menus->ShowPopupConfirm(question);
        EXPECT_NE(text("Body").find("AMBER FORD 1  ·  <icon=flash> 5 ENERGY"), std::string::npos)
            << text("Body");
        press("btn_Ok");
        EXPECT_NE(open().find("PopupEnergy"), std::string::npos);
        menus->HideEnergy();
    }
    // Ranked battles are chosen on their own screen.
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::JoinBattle, &GameClient::ChooseRankedBattle);
    EXPECT_EQ(text("Body").find("ENERGY"), std::string::npos);
    press("btn_Ok");
    EXPECT_NE(open().find("SelectMap"), std::string::npos);
}

TEST_F(DialogsTest, ClosingTheQuestionKeepsTheProgress) {
    bool reset = false;
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::ResetPve, [&] { reset = true; });
    press("btn_Close");
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_FALSE(reset);
    menus->ShowPopupConfirmWithAction(PopupConfirmEnum::ResetPve, [&] { reset = true; });
    press("btn_Ok");
    EXPECT_TRUE(reset);
}

TEST_F(DialogsTest, AQuestionPassesOnWhetherItMayComeAgain) {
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
        menus->HideLoading();  // the shop waits for its store
        EXPECT_EQ(open(), std::string("MainMenu ") + c.screen);
        layers->HideLayer(1, false);
        frame();
    }
}

TEST_F(DialogsTest, ANewCampaignIsAnnouncedOnce) {
    Config::PlayerData->DunecrestScore = 4;
    Config::PlayerData->ShowFeatureId = 0;
    menus->ShowPopupFeature(0);
    EXPECT_EQ(text("Body"), "The next region is open: DUNECREST 4");
    press("closeBtn");
    EXPECT_EQ(open(), "MainMenu");
    EXPECT_EQ(Config::PlayerData->ShowFeatureId, -1);
    Config::PlayerData->DunecrestScore = 0;
}

}
