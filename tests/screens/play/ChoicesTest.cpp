/*
 * Checks the cards, lists and maps on which a player picks a mode, mission, region or offer, and
 * how guns are priced and locked. show() makes one widget from the templates in choices.txt, and
 * listeners write what the widget sends into a shared string. press() clicks a card and returns
 * that string, so a test can compare the effect of a click as text. The configuration and the
 * player are made anew in SetUp; the last two tests work on a GearDealer without any widget.
 */
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Common.h"
#include "config/model/Events.h"
#include "config/model/Features.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Regions.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "engine/content/TextTemplates.h"
#include "engine/device/Store.h"
#include "engine/sound/SoundClip.h"
#include "screens/play/C_LPVE.h"
#include "screens/play/CampaignScrollView.h"
#include "screens/play/GearDealer.h"
#include "screens/play/NodeMaps.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"
#include "state/queries/Store.h"
#include "tests/support/server/TestServer.h"
#include "tests/switchboard/MenuTest.h"
#include "widgets/MenuWidgets.h"
#include "widgets/items/ItemCells.h"
#include "widgets/offers/OfferScrollView.h"

using namespace game;

namespace {

// For a player of level 3 who has downloaded no map.
class ChoicesTest : public MenuTest {
protected:
    ShippedConfiguration shipped;
    TextTemplates content{problems};
    std::string told;

    // Returns a reference into the configuration, so a test can change the mode in place. The
    // configuration has to be set before this is called.
    static ModeConfig& ranked() {
        return *ConfigDataHelper::GetModeConfigWithType(ModeType::RankDunecrestSolo);
    }

    void SetUp() override {
        ConfigDataHelper::data = testConfig();
        Config::PlayerData = make<ExtendedPlayerData>();
        player().AccountLevel = 3;
        content.addFile("tests/screens/play/choices.txt");
    }
    // The name must be a template in choices.txt whose root object carries a T. One frame runs
    // before the widget is handed over.
    template <class T> Ref<T> show(const char* name) {
        auto made = w.instantiate(content.make(name), screen.get())->get<T>();
        frame();
        return made;
    }
    void hear(const Ref<TED_VoidMessage<Text>>& message) {
        message->AddListener([this](Text text) { told += text.str(); });
    }
    void hear(const Ref<DownloadMessage>& message) {
        // The callback that comes with the package is never called, so for the game the download
        // does not end.
        message->AddListener([this](Text package, Action<void()>) { told += "fetch " + package.str(); });
    }
    std::string press(const Ref<Component>& card) {
        click(Ref(card->object()));
        // Empties the string as it returns it, so the next click starts with nothing told.
        return std::exchange(told, "");
    }
};

TEST_F(ChoicesTest, ALockedModeSaysWhyAndAnOpenOneIsChosen) {
    auto card = show<ModeItem>("Mode");
    hear(card->SocketO_ShowPopupOk);
    card->SocketO_ChooseModeAndMap->AddListener([this](ModeType, int) { told += "chosen"; });
    // The player has level 3, so a required 3 is open and 4 is not. A disabled mode gives its own
    // reason even when the level is missing too, and in the lobby this mode is refused at a level
    // that he has long reached.
    struct {
        bool isEnabled, inLobby;
        int level;
        const char* answer;
    } cases[]{{true, false, 3, "chosen"},
              {true, false, 4, "level 4"},
              {false, false, 4, "being tested"},
              {true, true, 1, "being tested"}};
    for (auto& c : cases) {
        ranked().Enable = c.isEnabled;
        ranked().LevelRequire = c.level;
        card->SetModeInfo(ranked(), c.inLobby);
        // Only the first row is open, and the comparison of addresses is true for all rows but
        // that one.
        EXPECT_EQ(card->lockObj->isActive(), &c != cases) << c.answer;
        auto answer = press(card);
        EXPECT_TRUE(answer.find(c.answer) != answer.npos) << answer;
    }
}

TEST_F(ChoicesTest, TheSpecialCardKeepsAChosenMapAndTheBadgeFollows) {
    // Raised from 3 before the badge and the card are made.
    player().AccountLevel = 4;
    auto badge = show<PVPMapItem>("Badge");
    EXPECT_EQ(badge->playerTxt->text(), "?");
    // The badge changes without a frame: the unknown count becomes 1 and the map gets its
    // translated name.
    ChooseRankedMap("scene_Dunecrest2");
    EXPECT_EQ(badge->mapTxt->text(), translate("scene_Dunecrest2"));
    EXPECT_EQ(badge->playerTxt->text(), "1");

    auto client = w.create("client")->add<GameClient>();
    auto card = show<ModeItem>("SpecialMode");
    hear(card->SocketO_ShowDownloadAssetBundle);
    // The map chosen before the card was made is the one fetched. The package has the map's name
    // in lower case.
    EXPECT_EQ(press(card), "fetch scene_dunecrest2");
    EXPECT_TRUE(player().IsDunecrestRankMode());
    // The fight is configured by the click already, although its map is still to be downloaded.
    ASSERT_TRUE(client->myFightConfig);
    EXPECT_EQ(client->myFightConfig->MapName, "scene_Dunecrest2");
}

TEST_F(ChoicesTest, AGroupOfModesOpensAtItsLevel) {
    auto groups = ConfigDataHelper::GetPVPConfig()->ModeGroupConfigs;
    auto card = show<ModeGroupItem>("Group");
    hear(card->SocketO_ShowPopupOk);
    card->SocketO_ChooseModeGroup->AddListener(
        [this](Ref<ModeGroupConfig> group) { told += group->Name.str(); });
    // The first group is open to level 3 and answers with its name; the second asks for level 10
    // and answers with a popup.
    card->SetModeGroupInfo(groups[0]);
    EXPECT_EQ(press(card), "modes_defence");
    card->SetModeGroupInfo(groups[1]);
    EXPECT_NE(press(card).find("level 10"), std::string::npos);
}

TEST_F(ChoicesTest, TheDropDownTakesAnUnknownValueForTheFirst) {
    auto list = show<UIDropDown>("DropDown");
    list->onValueChanged->AddListener([this](int value) { told += std::to_string(value); });
    list->SetValue(2);
    EXPECT_TRUE(list->selectObjs[2]->isActive() && !list->defaultObjs[2]->isActive());
    list->SetValue(5);
    EXPECT_EQ(list->modeText->text(), "SNIPER");
    EXPECT_FALSE(list->selectObjs[2]->isActive());
    // The two reports stand side by side: 2 for the first value, then 0 because 5 is beyond the
    // list and falls back to the first entry.
    EXPECT_EQ(told, "20");
}

TEST_F(ChoicesTest, TheWorldMapVeilsTheFirstLockedRegionAndOpensOnlyHousesWithinReach) {
    auto& regions = ConfigDataHelper::data->RegionConfigs = List<Ref<RegionConfig>>::empty();
    // At level 3 the region of level 1 is open, the one of level 5 is the first locked one and the
    // one of level 10 lies behind it.
    for (int level : {1, 5, 10}) {
        auto mission = make<DunecrestConfig>();
        mission->ID = 7;
        mission->Enable = true;
        mission->LevelUnlock = level;
        mission->MapName = "scene_Dunecrest3";
        (mission->Position = make<Vector3D>())->x = float(level * 50);
        auto region = make<RegionConfig>();
        region->ID = region->LevelUnlock = level;
        region->Dunecrests = {mission};
        regions.add(region);
    }
    auto map = show<C_LPVE>("World");
    map->PVEMapItems[0]->get<PVEMapItem>()->sources = {Ref<Sprite>(), Ref<Sprite>()};
    hear(map->SocketO->ShowDownloadAssetBundle);
    map->object()->setActive(true);
    frame();
    // Only the first locked region wears the veil. The open one has none, and neither has the
    // region further on.
    EXPECT_TRUE(!map->regions[0]->isActive() && map->regions[1]->isActive() && !map->regions[2]->isActive());
    auto houses = map->houseParent->getAllBelow<PVEMapItem>();
    ASSERT_EQ(houses.size(), 3);
    // A house beyond the player's level takes the click without an answer and leaves the panel
    // closed. The open one opens the panel, asks for its map and records the mission's ID.
    EXPECT_EQ(press(houses[1]), "");
    EXPECT_FALSE(map->rightPanel->isActive());
    EXPECT_EQ(press(houses[0]), "fetch scene_dunecrest3");
    EXPECT_TRUE(map->rightPanel->isActive());
    EXPECT_EQ(player().PvMId, 7);
}

TEST_F(ChoicesTest, ASecondClickOnANodeClosesItsPanel) {
    auto map = show<C_LCampaign>("Campaign");
    map->Clip = {Ref<SoundClip>(), Ref<SoundClip>()};
    // Called by hand before ShowInfo is used below, so that the map is linked to its sockets by
    // then.
    map->SocketLink();
    map->SocketO->SelectCampaign->AddListener([this](Ref<CampaignConfig>, bool) { told += "selected "; });
    auto small = make<CampaignConfig>();
    small->Small = true;
    map->SocketO->ShowInfo->Call(small, 1, true);
    // The marker becomes a child of the node that was clicked and takes its size from the mission:
    // 0.6 for a small one and 1 otherwise.
    EXPECT_EQ(map->marker->parent(), map->NodeItems[1]->object());
    EXPECT_FLOAT_EQ(map->marker->localScale().x, 0.6f);
    map->SocketO->ShowInfo->Call(small, 1, true);
    EXPECT_FALSE(map->rightPanel->isActive() || map->marker->isActive());
    // Another mission on the same node opens the panel again, so the second click goes by the
    // mission and not by the place.
    map->SocketO->ShowInfo->Call(make<CampaignConfig>(), 1, true);
    EXPECT_FLOAT_EQ(map->marker->localScale().x, 1);
    // Three calls give two selections, as the one that closed the panel selects nothing.
    EXPECT_EQ(told, "selected selected ");
}

TEST_F(ChoicesTest, AHuntIsSelectedAnewAfterACampaignMissionWasChosen) {
    auto map = show<C_LHunting>("Hunt");
    map->Clip = {Ref<SoundClip>(), Ref<SoundClip>()};
    map->SocketLink();
    map->SocketO->SelectHunting->AddListener([this](Ref<ModeHuntingConfig>, bool) { told += "selected "; });
    auto hunt = make<ModeHuntingConfig>();
    map->OnShowInfo(hunt, 0, true);
    // Choosing a campaign mission makes the map forget its hunt. Without this the second call with
    // the same hunt would count as a click that closes the panel.
    map->SocketO->SelectCampaign->Call(nullptr, true);
    map->OnShowInfo(hunt, 0, true);
    EXPECT_EQ(told, "selected selected ");
    EXPECT_FALSE(C_LHunting::GetMaxProcess(hunt)) << "it has no levels";
}

TEST_F(ChoicesTest, WithoutTheCampaignMapTheOldWaysIntoBattleShow) {
    auto ways = show<C_CampaignHelper>("Ways");
    for (bool hasMap : {true, false}) {
        ConfigDataHelper::data->FeatureConfig->E_LCampaign = hasMap;
        // Called again in each round, because the flag has just changed and the helper has to
        // choose anew.
        ways->OnComponentCreate();
        EXPECT_EQ(ways->newPvEObj->isActive(), hasMap);
        EXPECT_EQ(ways->oldPvPObj->isActive(), !hasMap);
    }
}

TEST_F(ChoicesTest, TheListOfRegionsKeepsTheOneBeforeTheSelectedInView) {
    auto list = show<CampaignScrollView>("Regions");
    auto rows = List<Ref<CampaignCellDto>>::empty();
    for (int i = 0; i < 5; ++i) rows.add(make<CampaignCellDto>());
    auto context = make<CampaignScrollViewContext>();
    context->OnSelectedIndexChanged = [this](int row) { told += std::to_string(row); };
    list->UpdateData(rows, context);
    // Row 3 scrolls to 2, which leaves the row before it in view. Row 4 would ask for 3 in the
    // same way, but the list ends at 2.
    for (auto [row, first] : {std::pair{0, 0}, {3, 2}, {4, 2}, {4, 2}}) {
        context->OnPressedCell(row);
        EXPECT_EQ(list->scroller()->position(), first) << row;
    }
    // Row 4 was pressed twice but is reported once, since the second press does not change the
    // selection.
    EXPECT_EQ(told, "034");
}

TEST_F(ChoicesTest, TheRowOfOffersTurnsOnToItsEnd) {
    auto row = show<OfferScrollView>("Offers");
    row->UpdateData({make<CampaignCellDto>(), make<CampaignCellDto>()}, nullptr);
    for (int turns = 0; turns < 2; ++turns) {
        // With two offers the last position is 1. The second turn stays there and does not start
        // again from the first.
        row->SnapRight(true);
        EXPECT_EQ(row->scroller()->position(), 1);
    }
}

// The gun is on offer for 50 instead of 80 gold, to whoever has played ten minutes, and needs another first.
TEST_F(ChoicesTest, ARecommendedGunKeepsItsOfferAndIsLockedAsThePlayerHasEarned) {
    // From 600 seconds on the price is 50, and the offer also opens the gun without weapon 26. At
    // 599 the price is 80 and the gun needs 26. A missing score locks it in either case, as the
    // last row shows.
    struct {
        int secondsPlayed, owned, scoreNeeded, price;
        bool isLocked;
    } cases[]{{600, 0, 0, 50, false}, {599, 0, 0, 80, true}, {599, 26, 0, 80, false}, {600, 26, 1, 50, true}};
    for (auto& c : cases) {
        // Dealer and gun are new in each row, because Settle writes the price and the lock into
        // the gun itself.
        GearDealer dealer;
        (dealer.AccountInfo = make<GetAccountResponseData>())->AccountInfo = make<AccountInfo>();
        dealer.AccountInfo->WeaponInfos = {make<WeaponInfo>()};
        dealer.AccountInfo->WeaponInfos[0]->WeaponID = c.owned;
        (dealer.ProfileInfo = make<GetProfileResponseData>())->TimePlayed = c.secondsPlayed;
        auto gun = make<Weapon>();
        gun->Id = 27;
        gun->GoldPrice = 50;
        gun->OldGoldPrice = 80;
        gun->OfferRequire = {600};
        gun->UnlockByOtherWeapons = {26};
        gun->UnlockByDunecrestScore = c.scoreNeeded;
        dealer.Settle(*gun);
        // The difference of the addresses is the number of the row, for the message of a failed
        // check.
        EXPECT_EQ(gun->GoldPrice, c.price) << &c - cases;
        EXPECT_EQ(gun->Lock, c.isLocked) << &c - cases;
    }
}

TEST_F(ChoicesTest, AGunOfTheStoreShowsThePriceOfTheFirstEventThatNamesAProduct) {
    GearDealer dealer;
    auto cheaper = ConfigDataHelper::GetStoreProduct()[0];
    dealer.InitProduct = {make<Product>(), make<Product>()};
    dealer.InitProduct[0]->id = "gun";
    dealer.InitProduct[0]->priceText = "$9";
    // A product has two identifiers: this one matches the store's list of prices, while the
    // event's reward below refers to it by ID.
    dealer.InitProduct[1]->id = cheaper->IndipendentID;
    dealer.InitProduct[1]->priceText = "$5";
    dealer.events = {make<EventData>(), make<EventData>()};
    // Both events name gun 27, but only the second gets a reward that is a store product. The
    // first must be passed over and not end the search.
    for (auto& event : dealer.events) {
        event->EventType = EventType::NotByWeapons;
        event->Parameters = {0, 27};
        event->ItemEffects = {make<RewardItem>()};
    }
    dealer.events[1]->ItemEffects[0]->RewardType = RewardType::StoreProduct;
    dealer.events[1]->ItemEffects[0]->ItemId = cheaper->ID;
    auto gun = make<Weapon>();
    gun->Id = 27;
    gun->ProductID = "gun";
    auto row = make<ItemCellDto>();
    dealer.FillStorePrices(*row, *gun);
    // The gun's own product gives the full price, and the product named by the event gives the
    // reduced one beside it.
    EXPECT_EQ(row->LocalizedPriceString, "$9");
    EXPECT_EQ(row->LocalizedPriceStringDiscount, "$5");
}

}
