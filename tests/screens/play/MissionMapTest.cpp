/*
 * Tests of the campaign map and its mission panel, run against server handlers that answer with
 * objects the fixture owns. SetUp() fills the account and the mission results, show() brings up
 * the menu and the map, and a test then clicks nodes and compares labels, locks and player state.
 * What a press of the play button sets off is read through play(). As the handlers answer with the
 * same objects each time, a test plays a later server state by changing them and publishing a
 * signal. The last tests turn to the draw of ranked maps, advert rewards, reused list cells and
 * covered screens.
 */
#include "account/C_DataManager.h"
#include "assets/AssetsManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Dunecrest.h"
#include "config/model/GameConfig.h"
#include "config/model/Modes.h"
#include "config/model/Rewards.h"
#include "config/model/Turrets.h"
#include "config/model/Versions.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Rewards.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "screens/play/C_LCampaign_RightPanel.h"
#include "screens/play/C_LDunecrest.h"
#include "screens/play/C_LPopupRecommended.h"
#include "screens/play/C_LSelectMap.h"
#include "screens/play/ItemScrollView.h"
#include "screens/play/RankedStart.h"
#include "services/AdmobManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Maps.h"
#include "state/queries/Modes.h"
#include "state/queries/Weapons.h"
#include "tests/support/server/TestServer.h"
#include "tests/switchboard/MenuTest.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"

using namespace game;

namespace {

// A player of level 30 who has won the first region and four missions of the second.
class MissionMapTest : public MenuTest {
protected:
    ShippedConfiguration shipped;
    Ref<GetAccountResponseData> account = make<GetAccountResponseData>();
    Ref<GetDunecrestProcessResponseData> process = make<GetDunecrestProcessResponseData>();
    Ref<C_LDunecrest> map;
    Ref<C_LCampaign_RightPanel> panel;
    std::string happened;
    // Read when the map asks for the account, so it has to be set before show().
    int accountDelayMs = 0;

    void SetUp() override {
        ConfigDataHelper::data = testConfig();
        Config::PlayerData = make<ExtendedPlayerData>();
        // A reference into the account, so what is set here is also what the server handlers
        // answer later.
        auto& info = *(account->AccountInfo = make<AccountInfo>());
        info.Level = player().AccountLevel = 30;
        info.DunecrestScore = player().DunecrestScore = player().CurrentDunecrestScore = 1;
        // Keys are regions counted from 0, values the missions won there. Four wins in region 1
        // make its mission 5 the next one.
        info.Progress = {{0, 9}, {1, 4}};
        // Gear that is good enough for every mission.
        account->WeaponInfos = List<Ref<WeaponInfo>>::empty();
        for (auto kind : {ConfigDataHelper::GetMachineGuns(), ConfigDataHelper::GetRocketLaunchers()}) {
            auto weapon = make<WeaponInfo>();
            // Takes the last entry, so neither list may be empty.
            weapon->WeaponID = kind[kind.size() - 1];
            weapon->WeaponState = WeaponState::Equipped;
            account->WeaponInfos.add(weapon);
        }
        auto turret = make<TurretInfo>();
        turret->TurretID = 8;
        turret->TurretState = TurretState::Equipped;
        account->TurretInfos = {turret};
        // A key is ten times the region index plus the mission number: 12 is mission 2 of region
        // 1, and the keys 1 to 9 below belong to region 0. Region 1 thus starts with 3 + 2 = 5
        // stars.
        process->Star = {{11, 3}, {12, 2}};
        for (int mission = 1; mission <= 9; ++mission) process->Star.set(mission, 2);
        // The goals behind the two stars of mission 12, counted from 0: the first and the third.
        // The gap shows whether a screen ticks the goals that were met or merely as many as there
        // are stars.
        process->StarPos = {{12, Array<int>{0, 2}}};
        C_DataManager::GetAccountResponseData = answer(account);
    }
    // The answer sits in a static member, which outlives the fixture and would carry this account
    // into the next test.
    void cleanUp() override { C_DataManager::GetAccountResponseData = nullptr; }

    void show() {
        enterMainMenu();
        settle();  // else the menu may want a model from packages, which are not loaded here
        w.create("client")->add<GameClient>();
        w.create("adverts")->add<AdmobManager>();
        if (!AssetsManager::Instance()) w.create("assets")->add<AssetsManager>();
        player().CurrentDunecrestScore = 1;
        // Counted from 0, so 4 is mission 5, the first one not yet won.
        player().CurrentDunecrestProgress = 4;
        openMap();
    }
    void openMap() {
        menus->ShowCampaign();
        map = w.find<C_LDunecrest>();
        panel = map->object()->get<C_LCampaign_RightPanel>();
        // The handlers hang on the screen's own socket, so they can be registered only once the
        // screen is there, and they must be in place before settle() lets the requests run.
        map->SocketI->GetAccount->Register([this] {
            {
                // Gives up the game lock for the wait, so that the game runs on while this answer
                // is outstanding. The inner block ends before the answer is built, which therefore
                // happens under the lock again.
                GameLock::Release waiting;
                std::this_thread::sleep_for(std::chrono::milliseconds(accountDelayMs));
            }
            return answer(account);
        });
        map->SocketI->GetDunecrestProcess->Register([this] { return answer(process); });
        panel->SocketI->GetAccount->Register([this] { return answer(account); });
        map->object()->get<C_LPopupRecommended>()->SocketI->GetAccount->Register(
            [this] { return answer(account); });
        auto& out = *panel->SocketO;
        // The usual reactions are taken off, so that a press only leaves a word in happened. It
        // also keeps the recorders from doubling if the same panel is opened a second time.
        for (auto& start : {out.ShowMatchMaking, out.ShowPopupEnergy}) start->RemoveAllListener();
        out.ShowPopupOk->RemoveAllListener();
        out.ShowMatchMaking->AddListener([this] { happened += "starts"; });
        out.ShowPopupEnergy->AddListener([this] { happened += "energy"; });
        out.ShowPopupOk->AddListener([this](Text text) { happened += text.str(); });
        settle();
    }
    void choose(const Ref<NodeItem>& node) { click(Ref(node->object())); }
    std::string title() { return panel->rightPanel->nameText->text().str(); }
    // The record is emptied first and the listeners append to it. A press without effect gives an
    // empty text, and one that sets off two reactions gives both words joined, which fails the
    // comparison.
    std::string play() {
        happened.clear();
        panel->PlayButtonClicked();
        return happened;
    }
    // A letter for each numbered node: its stars, or L.
    std::string nodes() {
        std::string shown;
        for (auto& node : map->NodeItems) {
            // A star counts as earned if its colour has any red in it. A running lock takes the
            // place of the count, so 32000LLLL is five open nodes, two of them with stars, and
            // four locked ones.
            auto stars =
                std::ranges::count_if(node->startImgs.span(), [](auto& star) { return star->color().r > 0; });
            shown += node->lockImg->isRunning() ? 'L' : char('0' + stars);
        }
        return shown;
    }
};

TEST_F(MissionMapTest, ItOpensOnTheNextMissionAlsoWhenTheAccountAnswersLast) {
    // The other handlers answer without a wait, so the account comes in after the mission results.
    accountDelayMs = 300;
    show();
    EXPECT_EQ(nodes(), "32000LLLL");
    // 3 + 2 stars, out of 9 missions with 3 each.
    EXPECT_EQ(map->missionNameTxt->text(), "5/27");
    EXPECT_EQ(title(), "THISTLE PASS 5");
    EXPECT_FALSE(map->NodeItem_Boss->object()->isActive());
    EXPECT_FALSE(map->rightMissionBtn->object()->isActive());
    EXPECT_EQ(play(), "starts");
    for (auto& line : log.lines()) EXPECT_NE(line.level, LogLevel::Error) << line.text;
}

TEST_F(MissionMapTest, ANodeBecomesThePlayersChoiceWithTheGoalsMetBefore) {
    show();
    choose(map->NodeItems[1]);
    EXPECT_EQ(title(), "THISTLE PASS 2");
    EXPECT_EQ(player().CurrentDunecrestProgress, 1);
    EXPECT_EQ(player().CurrentDunecrestStar, 2);
    EXPECT_TRUE(map->ticks[0]->isEnabled() && !map->ticks[1]->isEnabled() && map->ticks[2]->isEnabled());

    panel->rightPanel->hideInfoButton->click();
    EXPECT_FALSE(map->rightPanel->isActive());
    // The node is already the chosen one, yet a click on it has to bring the closed panel back.
    choose(map->NodeItems[1]);
    EXPECT_TRUE(map->rightPanel->isActive());
}

TEST_F(MissionMapTest, ItOpensOnTheMissionLeftLastAndAfterOtherBattlesOnTheNextOne) {
    show();
    // The node is looked up anew for each call, because openMap() assigns map again and the nodes
    // of an earlier screen may be gone.
    auto titleAfter = [this](auto node) {
        choose(node);
        menus->HideCampaign();
        settle();
        openMap();
        return title();
    };
    EXPECT_EQ(titleAfter(map->NodeItems[1]), "THISTLE PASS 2");
    EXPECT_EQ(titleAfter(map->NodeItem_Rank), "THISTLE PASS 5");  // locked, only looked at
    EXPECT_EQ(titleAfter(map->NodeItem_TryWeapon), "THISTLE PASS 5");
}

TEST_F(MissionMapTest, WhatALateReportHasWonOpensWhileTheMapShows) {
    show();
    EXPECT_FALSE(map->CampaignMapItems[2]->myToggle->isInteractable());
    // The wins are written into the shared objects first and published afterwards, since the
    // signal makes the screen read them. Region 1 goes from four wins to nine, and mission 5 gets
    // its three stars.
    account->AccountInfo->Progress = {{0, 9}, {1, 9}};
    player().DunecrestScore = 2;
    process->Star.set(15, 3);
    process->StarPos.set(15, {0, 1, 2});
    menus->SocketO->OnAccountRenewed->Publish();
    settle();
    // The last four nodes lose their locks. Missions 3, 4 and 6 to 9 count as won but have no
    // entry in Star, so they show 0.
    EXPECT_EQ(nodes(), "320030000");
    // Mission 5 is still the chosen one, and its goals are now 0, 1 and 2.
    EXPECT_TRUE(map->ticks[1]->isEnabled());
    EXPECT_TRUE(map->CampaignMapItems[2]->myToggle->isInteractable());
    EXPECT_TRUE(map->rightMissionBtn->object()->isActive());
}

TEST_F(MissionMapTest, AWonRegionOpensItsRankedMissionAndItsGuardian) {
    show();
    EXPECT_TRUE(map->lockIcon->isActive());
    map->leftMissionBtn->click();
    settle();
    EXPECT_EQ(nodes(), "222222222");
    EXPECT_FALSE(map->lockIcon->isActive());
    for (auto& [node, mode] :
         {std::pair<Ref<NodeItem>, ModeType>{map->NodeItem_Rank, ModeType::RankDunecrestSolo},
          {map->NodeItem_Boss, ModeType::BossDunecrest},
          {map->NodeItem_TryWeapon, ModeType::WeaponDunecrest}}) {
        choose(node);
        EXPECT_EQ(player().ModeType, mode);
        // The score follows the region on show, which is 0 after the step to the left, and not
        // region 1, where the player stands.
        EXPECT_EQ(player().GetCurrentScoreByMode(), 0);
        int price = std::stoi(panel->rightPanel->energyTxt->text().str());
        // One below the price must stop the start, and exactly the price must allow it. At a price
        // of 0 the first press has -1 energy and still has to start, hence the condition.
        player().Energy = price - 1;
        EXPECT_EQ(play(), price ? "energy" : "starts") << title();
        player().Energy = price;
        EXPECT_EQ(play(), "starts") << title();
    }
    choose(map->NodeItem_Boss);
    EXPECT_EQ(panel->rightPanel->itemRewards[0]->QuanlityTxt->text(), Text("1,590")) << "as three stars pay";
    for (auto& line : log.lines()) EXPECT_NE(line.level, LogLevel::Error) << line.text;
}

TEST_F(MissionMapTest, EachGateSaysWhyItIsShut) {
    // Marks the trial of region 1 as won, before show() so that the first account answer already
    // holds it.
    account->AccountInfo->WeaponDCScores = {1};
    show();
    choose(map->NodeItem_TryWeapon);
    EXPECT_EQ(title(), "THISTLE PASS 5") << "a trial is won only once";
    player().Energy = 0;
    EXPECT_EQ(play(), "energy");
    // Enough again, so that a lack of energy cannot be the reason for the refusals below.
    player().Energy = 10;

    // Index 6 is mission 7, two beyond the next one. It can be chosen and looked at, but not
    // started.
    choose(map->NodeItems[6]);
    EXPECT_TRUE(panel->rightPanel->group2Obj->isActive());
    EXPECT_EQ(play(), PopupContent::MissionLocked().str());
    choose(map->NodeItem_Rank);
    EXPECT_EQ(play(), Format(PopupContent::RankDunecrestLocked3(), "THISTLE PASS").str());

    // The listeners on the map's own socket were not removed, so the popup really opens and has to
    // be closed below. Assigning instead of appending drops the text left by the last play().
    map->SocketO->ShowPopupOk->AddListener([this](Text text) { happened = text.str(); });
    click(Ref(map->CampaignMapItems[2]->object()));
    EXPECT_EQ(happened, Format(PopupContent::ui_mission_unlock_newmap(), "THISTLE PASS 9").str());
    menus->HidePopupOk();

    // Pairs of a mission and the level it needs. The player is put one level short: mission 5
    // needs 8 and meets a player of level 7.
    for (auto [mission, level] : {std::pair{1, 6}, {5, 8}}) {
        player().AccountLevel = level - 1;
        menus->SocketO->OnAccountLevelChange->Publish();
        settle();
        choose(map->NodeItems[mission - 1]);
        EXPECT_EQ(panel->rightPanel->ui_campaign_lock2Txt->text(),
                  Format(UITextContent::RequiresLevel(), Format("THISTLE PASS {0}", mission), level).str());
    }
    // High enough for the missions below, so that stars and gear decide there.
    player().AccountLevel = 30;

    // Region 0 holds 9 times 2 = 18 stars, so a minimum of 27 shuts the guardian although each
    // mission is won.
    ConfigDataHelper::GetDunecrestBossConfigByScore(0)->MinStar = 27;
    map->leftMissionBtn->click();
    settle();
    choose(map->NodeItem_Boss);
    EXPECT_EQ(play(), Format(PopupContent::ui_mission_star_locked(), "AMBER FORD 6", 27).str());

    choose(map->NodeItems[0]);
    account->TurretInfos.clear();
    EXPECT_EQ(play(), PopupContent::DunecrestLocked().str());
}

TEST_F(MissionMapTest, AModeWithoutMapsChoosesNone) {
    show();
    // Puts a known map in place first, so that a choice made by the screen would show.
    ChooseRankedMap("scene_Dunecrest2");
    ConfigDataHelper::GetModeConfigWithType(ModeType::RankDunecrestSolo)->LifeTime.clear();
    menus->ShowSelectMap();
    settle();
    EXPECT_FALSE(player().IsRandomMap);
    EXPECT_EQ(player().PvpMapName, "scene_Dunecrest2");
}

TEST_F(MissionMapTest, ChanceLeadsToEveryOpenMapAndToNoOther) {
    show();
    constexpr int AllStars = 324;
    // Rows of account level, stars and the last digits of the maps that may come up. Both limits
    // count: at level 30, 24 stars cut six maps down to three. Level 60 leaves out maps 1 and 2,
    // but without stars map 1 is drawn all the same, so there is still something to play.
    for (auto [level, stars, open] : {std::tuple{5, AllStars, "1"},
                                      {30, AllStars, "123456"},
                                      {30, 24, "123"},
                                      {60, AllStars, "34567"},
                                      {60, 0, "1"}}) {
        player().AccountLevel = level;
        player().DunecrestStart = stars;
        std::set<char> drawn;
        // If six maps are drawn evenly, a given one stays out of 200 draws with a chance of
        // (5/6)^200, which is below 1 in 10^15.
        for (int draws = 0; draws < 200; ++draws) {
            ChooseRankedMap(RandomMap);
            // The last character tells the maps apart. The set drops repeats and sorts, so it can
            // be compared with the text of the row.
            drawn.insert(player().PvpMapName.str().back());
        }
        EXPECT_EQ(std::string(drawn.begin(), drawn.end()), open) << level << ", " << stars;
    }
}

TEST_F(MissionMapTest, AQuestsRankedBattleIsOnNoLockedMap) {
    show();
    player().DunecrestStart = 24;  // two maps and a third
    player().IsRandomMap = false;
    // Map 2 is among the three that 24 stars open at level 30, so the choice has to stay.
    player().SetPvpMapName("scene_Dunecrest2");
    GameClient::ChooseRankedBattle();
    EXPECT_EQ(player().MapName, "scene_Dunecrest2");
    player().SetPvpMapName("scene_Dunecrest5");  // tried for an advert
    GameClient::ChooseRankedBattle();
    // Map 5 is not among those three, so another has to be taken. Which one is left open; it only
    // has to be a map the player may enter.
    EXPECT_TRUE(ConfigDataHelper::IsOpenToPlayer(*ConfigDataHelper::GetMapConfig(player().MapName)));
}

TEST_F(MissionMapTest, ItsAdvertIsPaidForWhateverLiesAbove) {
    show();
    auto adverts = AdmobManager::Instance();
    int claims = 0;
    map->SocketI->AdRewardFreeGold->Register([&](Text) {
        ++claims;
        return answer<ClaimRewardsResponseData>();
    });
    // A grant names the screen it is for. This one must not be claimed by the map, while the one
    // below must be, even with the energy screen on top.
    adverts->GrantFor(menus.get());  // of another screen
    settle();
    EXPECT_EQ(claims, 0);
    menus->ShowEnergy();
    adverts->GrantFor(map.get());
    settle();
    EXPECT_EQ(claims, 1);
}

TEST_F(MissionMapTest, AGunSaysWhenItIsReadyWhereATurretWasListed) {
    show();
    auto list = w.find<ItemScrollView>();
    auto turret = make<ItemCellDto>(), gun = make<ItemCellDto>();
    turret->FillTurret(1, make<TurretInfo>());
    auto owned = make<WeaponInfo>();
    owned->UpgradeTime = List<DateTime>::empty();
    while (owned->UpgradeTime.size() < 12) owned->UpgradeTime.add(RequestResponeHandler::UtcNow());
    gun->Fill(27, owned);
    // The turret goes in first, so that the gun is shown by a list that has already displayed a
    // turret. In the other order a caption left over from the turret would go unnoticed.
    for (auto& row : {turret, gun}) {
        list->UpdateData({row}, make<ItemScrollViewContext>());
        frame();
    }
    auto cell = w.find<ItemScrollViewCell>();
    ASSERT_TRUE(cell->waitObj->isSelfActive());
    EXPECT_EQ(cell->waitCaption->text().str(), Text(WeaponScreen::ReadyIn()).str());
}

TEST_F(MissionMapTest, ItsContentWaitsBelowOtherScreens) {
    show();
    menus->ShowQuest();
    menus->ShowSetting();
    // Closing the upper screen is not enough, as the quest screen still covers the map.
    menus->HideSetting();
    EXPECT_FALSE(panel->contentObj->isActive());
    menus->HideQuest();
    EXPECT_TRUE(panel->contentObj->isActive());
}

}
