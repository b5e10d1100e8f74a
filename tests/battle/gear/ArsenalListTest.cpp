/*
 * Checks what the middle card of the arsenal's list shows and sells. A test enters with or without
 * gold, alters the client's config or account in place, opens a tab and reads the card through the
 * panels on it. Data is altered before open, or ReShowWeapon is called after it, so that the card
 * is drawn from the new values. The purchases at the end go through the server and therefore enter
 * with gold.
 */
#include "assets/FittedParts.h"
#include "config/model/Boosters.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "engine/view/ModelRenderer.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "screens/arsenal/list/C_LArsenal.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"
#include "tests/battle/gear/ArmouryTest.h"
#include "widgets/items/ArsenalCells.h"
#include "widgets/items/ArsenalWeaponInfo.h"
#include "widgets/items/ItemModel.h"
#include "widgets/items/SupplyPanels.h"

namespace game {

class ArsenalListTest : public ArmouryTest {
protected:
    // Owned has to be in the account from the start, since tests dereference its record without a
    // check. Dear must not be, because one test buys it.
    static constexpr int Owned = 26, Cheap = 27, Dear = 29, Dearer = 30;  // machine guns

    // An arsenal that is already up is hidden first, so each call shows the list anew with the
    // data as it now stands.
    void open(int id, ArsenalTab tab = ArsenalTab::Machine) {
        if (shows("E_LArsenal")) menus().HideArsenal();
        pass(0.5);
        menus().ShowArsenalWithTab(id, tab);
        pass(1);
    }
    static C_LArsenal& screen() { return *world().find<C_LArsenal>(); }
    // Of the card in the middle.
    template <class T = ItemPanel> static T& middle() {
        // A cell's whole part runs just for the card in the middle, which is how that one is told
        // from its neighbours. T is then looked up on the cell's own object, so one card can be
        // read as any of its panels.
        for (auto& cell : screen().object()->getAllBelow<ArsenalScrollViewCell>())
            if (cell->whole->isRunning()) return *cell->object()->get<T>();
        throw Fault("no card stands in the middle");
    }
    // An empty string means that the lock panel is off, not that its text is blank.
    static std::string requirement() {
        auto& lock = middle<WeaponScrollViewCellHelper>();
        return lock.lockOnPanel->isActive() ? lock.requirementsText->text().str() : "";
    }
    static Weapon& weapon(int id) { return *ConfigDataHelper::GetWeaponById(id); }
};

// Rows with id 0 ask for nothing in particular and get the equipped item. So do ids that the tab
// can't show: Dear is a machine gun and has no place among the rocket launchers, and 99 is no
// turret.
TEST_F(ArsenalListTest, ItOpensAtTheItemAskedForOrElseAtWhatIsEquipped) {
    struct Case {
        int id;
        ArsenalTab tab;
        const char* shown;
    };
    enter(0);
    for (auto [id, tab, shown] : {Case{Dear, ArsenalTab::Machine, "DUNE HAMMER"},
                                  {0, ArsenalTab::Sniper, "SANDWASP"},
                                  {38, ArsenalTab::Sniper, "PIKEHEAD"},
                                  {Dear, ArsenalTab::RocketLauncher, "PIKEHEAD"},
                                  {3, ArsenalTab::Turret, "STEEL SHELL"},
                                  {99, ArsenalTab::Turret, "SANDBAG NEST"},
                                  {0, ArsenalTab::Armor, "SANDBAG NEST"}}) {
        open(id, tab);
        EXPECT_EQ(middle().nameTxt->text(), shown) << id;
    }
    open(0, ArsenalTab::Booster);
    EXPECT_TRUE(shows("TicketsRow"));
}

// With needs of 26 and 27 the gun is free, as 26 stands first and is owned. Turned round it would
// be locked, but the old price puts it on sale, which lifts the lock. In the third row 27 comes
// first and is missing: owning 26 doesn't help, and the text names both while it skips the 0.
TEST_F(ArsenalListTest, OnlyTheFirstWeaponOfItsListUnlocksAWeaponAndASaleNeedsNone) {
    struct Case {
        List<int> needs;
        int oldPrice;
        const char* says;
    };
    enter(0);
    for (auto& c : {Case{{Owned, Cheap}, 0, ""},
                    {{Cheap, Owned}, 9'999'999, ""},
                    {{Cheap, 0, Owned}, 0, "Collect Mirage 9 Or Sandwasp"}}) {
        weapon(Dearer).UnlockByOtherWeapons = c.needs;
        weapon(Dearer).OldCashPrice = c.oldPrice;
        open(Dearer);
        // Nor does the offer of the day mark the tab.
        screen().SocketI->GetWeaponEvents->Register([] { return List<Ref<EventData>>::empty(); });
        // The screen is already open, so it has to be told to draw again before the replaced event
        // list counts. With no events left, a mark on the tab can come from the sale alone.
        screen().SocketO->ReShowWeapon->Call();
        pass(0.5);
        EXPECT_EQ(requirement(), c.says);
        EXPECT_EQ(screen().ntfObjs[1]->isActive(), c.oldPrice != 0);
    }
    // The last row left the card locked, and its button leads to the first weapon of the needs,
    // 27.
    touch("GunsRow/unlockBtn");
    pass(1);
    EXPECT_EQ(middle().nameTxt->text(), "MIRAGE 9");

    // A turret gives each needed turret a line of its own, where a weapon joins the names with
    // "Or".
    ConfigDataHelper::GetTurretById(3)->UnlockByOtherTurrets = List<int>{1, 2};
    open(3, ArsenalTab::Turret);
    EXPECT_EQ(requirement(), "Collect Sandbag Nest\nCollect Roadblock");
}

TEST_F(ArsenalListTest, AnEventCheapensTheGoldPriceUntilItEnds) {
    enter(0);
    auto event = make<EventData>();
    event->EventType = EventType::NotByWeapons;
    event->LifeTimeHour = 1;
    // Begun 30 minutes ago with a life of one hour, the event has half an hour left. Its effect of
    // 20 is a percentage: 1000 less 20% gives the 800 expected below.
    event->TimeStart = RequestResponeHandler::UtcNow().addMinutes(-30);
    event->Parameters = List<int>{0, Dear};
    event->ItemEffects = List<Ref<RewardItem>>{make<RewardItem>()};
    event->ItemEffects[0]->QuantityMin = 20;
    weapon(Dear).GoldPrice = 1000;
    open(Dear);
    screen().SocketI->GetWeaponEvents->Register([event] { return List<Ref<EventData>>{event}; });
    screen().SocketO->ReShowWeapon->Call();
    pass(1.5);
    EXPECT_EQ(middle().goldButton->priceText->text(), "800");
    EXPECT_TRUE(middle<WeaponScrollViewCell>().eventObject->isActive());

    // The server grants no discount on what is on sale, be it only for cash.
    for (auto [oldCash, gold] : {std::pair{weapon(Dear).CashPrice * 2, "1,000"}, {0, "800"}}) {
        // An old price of twice the present one marks a sale, so the full 1,000 returns. The
        // second round sets it back to 0, which also leaves the discount in force for the steps
        // after the loop.
        weapon(Dear).OldCashPrice = oldCash;
        screen().SocketO->ReShowWeapon->Call();
        pass(0.5);
        EXPECT_EQ(middle().goldButton->priceText->text(), gold);
    }

    // Pressed before the card has noticed the end, the price changes, and nothing is bought.
    RequestResponeHandler::ServerTime = RequestResponeHandler::ServerTime.addHours(1);
    // The clock has moved to half an hour past the event's end, but no time has passed on the
    // screen, so the card still offers 800. The click has to check the event again by itself, and
    // the new price must stand at once, before any frame is awaited.
    middle().goldButton->button->click();
    EXPECT_EQ(middle().goldButton->priceText->text(), "1,000");
    EXPECT_FALSE(shows("E_LPopupConfirm"));
    EXPECT_TRUE(until([] { return !middle<WeaponScrollViewCell>().eventObject->isActive(); }));
    // The ended event is still in the registered list, so the tab keeps its mark although the card
    // has lost its own.
    EXPECT_TRUE(screen().ntfObjs[1]->isActive()) << "while any offer for its guns is listed";
}

TEST_F(ArsenalListTest, ACardCountsWaitingLevelsAndThoseOfAnUnmountedScopeAsBattlesDo) {
    enter(0);
    auto& owned = *find(account().WeaponInfos, &WeaponInfo::WeaponID, Owned);
    // All slots start from zero, so the sums below come from the two slots set here and nothing
    // else.
    owned.AccessoryLevel = List<int>::of(11);
    owned.UpgradeTime = List<DateTime>::of(12);
    auto set = [&](AccessoryType slot, int level, DateTime bought) {
        // Slots count from 1 and the lists from 0, hence the minus one here and wherever a slot's
        // level is read.
        owned.AccessoryLevel[int(slot) - 1] = level;
        owned.UpgradeTime[int(slot) - 1] = bought;
    };
    set(AccessoryType::Magazine, 3, RequestResponeHandler::UtcNow());
    set(AccessoryType::Scope, 3, DateTime());
    owned.ScopeLevel = 1;
    open(Owned);
    auto& panel = middle<ArsenalWeaponInfo>();
    // The expected level comes from the same function that validates levels for battle, so the
    // test demands agreement with it rather than a fixed number. The magazine was bought this very
    // moment and is still waiting; the scope adds its full 3 to the sum, whatever ScopeLevel says.
    int inBattle = Config::PlayerData->ValidateAccessoryLevel(Ref(&owned))[int(AccessoryType::Magazine) - 1];
    int more = int(StatsOfSlot(weapon(Owned), AccessoryType::Magazine, inBattle)[WeaponStat::Magazine]);
    EXPECT_EQ(panel.magazineInfo->m_CurrentValue, weapon(Owned).GunAttribute->MagazineSize + more);
    EXPECT_EQ(panel.upgradeInfo->m_CurrentValue, inBattle + 3);
}

TEST_F(ArsenalListTest, ACardWearsWhatWasUpgradedAndItsPanelPreviewsTheNextLevel) {
    constexpr auto Slot = AccessoryType::Magazine;
    enter(0);
    auto& owned = *find(account().WeaponInfos, &WeaponInfo::WeaponID, Owned);
    owned.AccessoryLevel = List<int>::of(11);
    owned.UpgradeTime = List<DateTime>::of(12);
    owned.AccessoryLevel[int(Slot) - 1] = 2;
    open(Owned);
    auto model = middle<ItemModel>().Model();
    auto part = find(model->get<WeaponParts>()->Parts, &WeaponPart::Slot, Slot);
    ASSERT_TRUE(part);
    // A part keeps one object per level, indexed by the level itself, so level 2 must show entry
    // 2.
    EXPECT_TRUE(part->Parts[2]->isActive());

    auto& panel = middle<ArsenalWeaponInfo>();
    panel.ShowItemUpgrade(Slot);
    // The angle brackets belong to the markup around the number. Searching with them makes sure
    // that +4 stands alone and isn't the start of, say, +40.
    EXPECT_NE(panel.magazineInfo->currentValue->text().view().find(">+4<"), std::string_view::npos);
}

TEST_F(ArsenalListTest, ATurretCarriesTheGunThatThePlayerWouldTakeIntoIt) {
    enter(0);
    open(Dear);  // its package is there
    for (auto [gun, model] : {std::pair{Owned, "Sandwasp"}, {Dear, "DuneHammer"}}) {
        // The first weapon record is turned into another gun on the client alone, as nothing is
        // bought here. Two rounds with different guns show that the turret follows the account and
        // doesn't carry one fixed model.
        account().WeaponInfos[0]->WeaponID = gun;
        open(1, ArsenalTab::Turret);
        auto shown = middle<ItemModel>().Model()->findAnywhereBelow("StandInGun");
        EXPECT_EQ(shown->get<engine::ModelRenderer>()->model(), model);
    }
}

TEST_F(ArsenalListTest, ABoostersPanelListsOnlyWhatItDoes) {
    enter(0);
    auto root = world().create("Panel");
    // The panel is built bare, with just the three labels that the test reads. Each gets a row of
    // its own, so that one value can vanish, row and all, while the others stay; a label that
    // isn't running reads as "".
    auto panel = root->add<ArsenalBoosterInfo>();
    for (auto* label : {&panel->regenerationTxt, &panel->cooldownTxt, &panel->castTimeTxt})
        *label = world().create("Value", world().create("Row", root.get()).get())->add<Label>();
    auto shown = [](const Ref<Label>& label) { return label->isRunning() ? label->text().str() : ""; };
    // Booster 3 has a cooldown and nothing else, so its other two rows must be gone. It stands
    // between two boosters with all three values, so the rows must also come back when the same
    // panel is shown again.
    struct {
        int booster;
        const char *regeneration, *cooldown, *castTime;
    } cases[]{{2, "60", "15s", "3s"}, {3, "", "20s", ""}, {5, "5/1s", "8s", "2s"}};
    for (auto& c : cases) {
        panel->Show(make<BoosterCellDto>(), ConfigDataHelper::GetBoosterById(c.booster));
        EXPECT_EQ(shown(panel->regenerationTxt), c.regeneration);
        EXPECT_EQ(shown(panel->cooldownTxt), c.cooldown);
        EXPECT_EQ(shown(panel->castTimeTxt), c.castTime);
    }
}

TEST_F(ArsenalListTest, AGunIsBoughtForThePriceOnItsCard) {
    enter(90'000);
    open(Dear);
    paysTheGoldItNames(middle().goldButton);
    // The middle card is looked up afresh on every try, since the purchase may have rebuilt it.
    EXPECT_TRUE(until([] { return !middle().goldButton->isRunning(); }));
    EXPECT_TRUE(find(account().WeaponInfos, &WeaponInfo::WeaponID, Dear));
}

TEST_F(ArsenalListTest, WhatAMissionAsksForIsSoldForEitherCurrency) {
    enter(90'000);
    menus().ShowCampaign();
    // The second round needs the campaign to ask for something more once the first purchase is
    // made, this time sold for cash. Each round watches its own currency through the member
    // pointer, and the touch on btn_Ok clears the message that would cover the next button.
    for (auto [price, paid] :
         {std::pair{"Rows/goldButton", &AccountInfo::Gold}, {"Rows/cashButton", &AccountInfo::Cash}}) {
        auto before = (*account().AccountInfo).*paid;
        touch(price);
        EXPECT_TRUE(until([&] { return (*account().AccountInfo).*paid < before; })) << price;
        touch("btn_Ok");
    }
}

}
