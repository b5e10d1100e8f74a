/*
 * Tests the cash shop and the panel of a single special pack with goods read from the config
 * folder, while the fixture plays the server and the store. A test fills the fixture's account and
 * lists, calls openShop, then presses cards or raises socket events. The handlers registered there
 * read the fixture's fields when they are called, so a test may change these while the shop is up.
 * What the shop orders is gathered as text in one string, which is compared at the end of a step.
 * Offers run out by the clock fields, which the tests move by hand.
 */
#include "config/content/DataFiles.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Telemetry.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "screens/shop/cash/C_CashShop.h"
#include "screens/shop/cash/C_SpecialPackDetail.h"
#include "services/AdmobManager.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/switchboard/MenuTest.h"

using namespace game;

namespace {

using enum ShopTab::Tabs;

// The shop with the game's own goods, in a store and before a server that the test plays.
class CashShopTest : public MenuTest {
protected:
    Response<GetAccountResponseData> account = answer(make<GetAccountResponseData>());
    List<Ref<EventData>> gold = List<Ref<EventData>>::empty(), packs = gold.copy();
    List<Ref<Product>> sold;
    Ref<C_CashShop> shop;
    std::string orders;  // what the server and the store were asked for

    // Read on the first call and kept in a static, so the tests share one object. A test that
    // changes it must put the old value back, or later tests see the change.
    static Ref<GameConfig> configuration() {
        Problems problems;
        static Ref<GameConfig> read = readConfigFolder("content/config", problems);
        return read;
    }
    void SetUp() override {
        // A fixed moment, from which offer() counts. Tests go on from here by adding to
        // CurrentTime or ServerTime.
        RequestResponeHandler::ServerTime = DateTime::of(2026, 5, 4, 12, 0, 0, DateTime::Utc);
        RequestResponeHandler::ApiGetTime = RequestResponeHandler::CurrentTime = 0;
        ConfigDataHelper::data = configuration();
        account->Data->AccountInfo = make<AccountInfo>();
        // One free advert is left for each, so both advert cards are on their pages until a test
        // sets these to 0.
        account->Data->AccountInfo->FreeAdCrateRemain = account->Data->AccountInfo->FreeAdGoldRemain = 1;
        // Just the price of the second cash card, so one gold less is already too little.
        account->Data->AccountInfo->Gold = 50;
        sold = List<Ref<Product>>::empty();
        for (auto& each : configuration()->StoreProductConfig->ProductIDByPlatform) {
            auto product = make<Product>();
            product->id = each->IndipendentID;
            product->price = 4.99;
            product->currency = "EUR";
            product->priceText = "4,99 €";
            // The lookup by id in openShop therefore finds no store product for this entry.
            if (product->id != "admob") sold.add(product);
        }
        enterMainMenu();
        w.create("adverts")->add<AdmobManager>();
    }
    // These are statics and would outlive the test. The configuration itself stays alive through
    // the static in configuration().
    void cleanUp() override {
        Config::IsPlayed = Config::PlayerData->HavePurchase = false;
        ConfigDataHelper::data = nullptr;
    }
    // For some hours more; 0: without an end.
    static Ref<EventData> offer(int product, float hours = 1) {
        auto offer = make<EventData>();
        offer->Title = "pack " + std::to_string(product);
        offer->TimeStart = RequestResponeHandler::UtcNow();
        offer->LifeTimeHour = hours;
        // The product id is the second parameter.
        offer->Parameters = List<int>{0, product};
        return offer;
    }

    // ShowShopCash comes first because the component whose sockets are linked here exists only
    // afterwards. The handlers are in place before the two frames run, in which the pages fill. A
    // test that needs one more handler in time for these frames shows the shop itself first and
    // then calls this.
    void openShop(ShopTab::Tabs tab, int item = 0) {
        menus->ShowShopCash(tab, item);
        shop = w.find<C_CashShop>();
        auto& in = *shop->SocketI;
        in.GetAccount->Register([this] { return account; });
        in.GetGoldEvents->Register([this] { return gold; });
        in.GetSpecialEvents->Register([this] { return packs; });
        in.GetProduct->Register([this] { return sold; });
        in.GetProductByProductID->Register([this](Text id) { return find(sold, &Product::id, id); });
        in.UpdateCash->Register([this](int id) {
            orders += "exchange " + std::to_string(id) + "; ";
            auto granted = make<ShopCashResponseData>();
            granted->CashReward = 5500;
            return answer(granted);
        });
        shop->SocketO->RequestBuyItem->AddListener(
            [this](auto order) { orders += "buy " + std::to_string(order->ProductID) + "; "; });
        frame();
        frame();
    }
    // Thirty steps of 0.1 s. The clock that offers are measured by and the time given to the frame
    // go forward together; runFrame alone would leave the offers as old as before.
    void threeSeconds() {
        for (int i = 0; i < 30; ++i) {
            RequestResponeHandler::CurrentTime += 0.1f;
            w.runFrame(0.1);
        }
    }
    // Asks for the card's own flag and not for that of its parents, so the cards of a page behind
    // another tab are listed too.
    static std::string names(const List<Ref<ShopScrollViewCell>>& cells) {
        std::string all;
        for (auto& cell : cells)
            if (cell->object()->isSelfActive()) all += cell->nameTxt->text().str() + "; ";
        return all;
    }
    void press(const List<Ref<ShopScrollViewCell>>& cells, int i) {
        cells[i]->buyBtn->click();
        settle();
    }
};

// Nothing else moves to where it was: the next press there would buy that.
TEST_F(CashShopTest, WhatIsUsedUpIsNotShownAndTheRestKeepsItsPlace) {
    openShop(Gold);
    const std::string goldCards = names(shop->ShopGold_scroll), cashCards = names(shop->ShopCash_scroll);

    // Both adverts are used up, and a purchase is on record as well. The shop is closed and opened
    // again so that it builds its cards from this account.
    account->Data->AccountInfo->FreeAdCrateRemain = account->Data->AccountInfo->FreeAdGoldRemain = 0;
    account->Data->AccountInfo->LastTimeGetAdFreeGold = RequestResponeHandler::UtcNow();
    Config::PlayerData->HavePurchase = true;
    menus->HideShopCash();
    frame();
    openShop(Gold);
    // The old row must equal the new one with the used card added at the end. So that card was the
    // last, and no other card went or moved.
    EXPECT_EQ(goldCards, names(shop->ShopGold_scroll) + "A handful of gold; ");
    EXPECT_EQ(cashCards, names(shop->ShopCash_scroll) + "Short video, 3 a day; ");
}

TEST_F(CashShopTest, TheStoreIsStartedOnceAndThenFillsTheOpenTab) {
    // With a null list the store has no goods to tell of yet; they are kept aside to be handed
    // over later.
    auto all = std::exchange(sold, nullptr);
    int starts = 0;
    menus->SocketO->InitIAPProduct->AddListener([&] { ++starts; });
    // The shop is shown here and once more by openShop, yet the store may be started only once.
    // GetInitIAP has to be registered in between, before the first frame asks for it.
    menus->ShowShopCash(Event, 0);
    shop = w.find<C_CashShop>();
    shop->SocketI->GetInitIAP->Register([&] { return starts > 0; });
    packs = {offer(71), offer(72)};
    openShop(Event);
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(count(shop->scrollViewEvent->records()), 0);
    // The goods must be there before InitIAPComplete is called, since the open tab fills itself on
    // that call without being opened again.
    sold = all;
    shop->SocketO->InitIAPComplete->Call();
    frame();
    EXPECT_EQ(count(shop->scrollViewEvent->records()), 2);
}

TEST_F(CashShopTest, GoldPaysForCashWhenThereIsEnough) {
    openShop(Cash);
    press(shop->ShopCash_scroll, 1);  // 50 gold
    EXPECT_EQ(orders, "exchange 3; ");
    EXPECT_TRUE(open().ends_with("ShopCash PopupReward"));
    menus->HidePopupReward();
    frame();
    // One gold short of the price. The order text is still the old one, so no second exchange was
    // sent, and a question comes up in place of the reward.
    account->Data->AccountInfo->Gold = 49;
    press(shop->ShopCash_scroll, 1);
    EXPECT_EQ(orders, "exchange 3; ");
    EXPECT_TRUE(open().ends_with("ShopCash PopupConfirm"));
}

TEST_F(CashShopTest, AnAdvertBringsTheFreeCrateUntilNoneIsLeft) {
    openShop(Cash);
    shop->SocketI->AdRewardFreeCrate->Register([this](Text unit) {
        orders += unit.str() + "; ";
        // The count falls from 1 to 0 with the claim. The shop reads the same account, so the card
        // is gone afterwards and "Vault" is the last name.
        --account->Data->AccountInfo->FreeAdCrateRemain;
        auto granted = make<AdRewardFreeCrateResponseData>();
        // Two quantities are granted, but the popup may show just the first, 700.
        granted->QuantityReward = List<int>{700, 9};
        return answer(granted);
    });
    List<Ref<RewardItem>> shown;
    shop->SocketO->ShowPopupReward->AddListener([&](auto rewards) { shown = rewards; });
    press(shop->ShopCash_scroll, 6);
    EXPECT_EQ(orders, "") << "not yet watched";
    // Plays the end of the advert for the shop. Only now is the server asked, since the press
    // alone sent nothing.
    AdmobManager::Instance()->GrantFor(shop.get());
    frame();
    settle();
    EXPECT_EQ(orders, "free_crate; ");
    ASSERT_EQ(count(shown), 1) << "only what the card says";
    EXPECT_EQ(shown[0]->Quantity, 700);
    EXPECT_TRUE(names(shop->ShopCash_scroll).ends_with("Vault; "));

    // The claim was used up by the first reward, so this one finds nobody waiting and the order
    // text stays as it was.
    AdmobManager::Instance()->HandleRewardBasedVideoRewarded();
    frame();
    settle();
    EXPECT_EQ(orders, "free_crate; ") << "a later advert claims nothing";
}

TEST_F(CashShopTest, ABonusShowsOnItsOwnProductAloneUntilItsEnd) {
    gold = {offer(3)};
    // 77 is there to be found again: with() below looks for "+77" in the amounts.
    gold[0]->ItemEffects =
        List<Ref<RewardItem>>{make<RewardItem>(RewardType::Currency, int(CurrencyId::Gold), 77, 77)};
    openShop(Gold);
    auto with = [&] {
        std::string names;
        for (auto& cell : shop->ShopGold_scroll)
            if (cell->amountTxt->text().view().find("+77") != std::string::npos)
                names += cell->nameTxt->text().str() + "; ";
        return names;
    };
    EXPECT_EQ(with(), "Stacks of gold; ");
    // The offer began at 12:00 and lasts one hour, so this is its very end. The shop stays open
    // and has to take the bonus off by itself in the next three seconds.
    RequestResponeHandler::ServerTime = RequestResponeHandler::ServerTime.addHours(1);
    threeSeconds();
    EXPECT_EQ(with(), "");
}

TEST_F(CashShopTest, ASubscriptionIsMarkedWhileItRuns) {
    auto period = make<SubscriptionStatus>();
    // The account gives this time in milliseconds, hence the factor 1000. The period ends two
    // seconds from now.
    period->Time = int64_t(RequestResponeHandler::UtcNow().addSeconds(2).unixSeconds() * 1000);
    auto& sub = *find(configuration()->IAPProductConfig->Config, &IAPProduct::ProductType,
                      IAPProductType::SubscriptionPack);
    account->Data->AccountInfo->SubAmount = {{sub.ProductID, {period}}};
    openShop(Sub);
    auto marked = [&] {
        int cards = 0;
        // Looks through the cards of the whole shop and not just one tab, so a mark on a wrong
        // card would be counted too. Some cards may have no such text, hence the null check.
        for (auto& cell : shop->object()->getAllBelow<ShopScrollViewCell>())
            cards += cell->untilTxt && cell->untilTxt->object()->isActive();
        return cards;
    };
    EXPECT_EQ(marked(), 1);
    threeSeconds();
    threeSeconds();
    EXPECT_EQ(marked(), 0);
}

TEST_F(CashShopTest, AnOfferWithoutAnEndStays) {
    // The first has no end; the second ended an hour before it began. The notice must stay for the
    // first, and dropping the second must not touch the list that the account handed out.
    gold = {offer(0, 0), offer(3, -1)};
    openShop(Gold);
    threeSeconds();
    EXPECT_TRUE(shop->goldNtfObject->isActive());
    EXPECT_EQ(count(gold), 2) << "the account's list is not the shop's";
}

TEST_F(CashShopTest, ASpecialPackOpensOnItsPageAndTheWayBackLeadsToAll) {
    packs = {offer(71), offer(72), offer(73)};
    openShop(Event, 99);
    EXPECT_TRUE(shop->scrollViewEvent->object()->isActive()) << "a pack that is not listed has no page";
    menus->ShowShopCash(Gold, 0);
    frame();
    // The shop is already open on another tab, so the page must also be found when the tab
    // changes. Position 1 is the place of 72 in 71, 72, 73, counted from 0.
    menus->ShowShopCash(Event, 72);
    frame();
    frame();
    ASSERT_TRUE(shop->scrollViewEventDetail->object()->isActive());
    EXPECT_EQ(shop->scrollViewEventDetail->position(), 1);
    EXPECT_FALSE(shop->scrollViewEvent->object()->isActive());
    shop->SocketO->PurchaseEvent->Call(72);
    EXPECT_EQ(orders, "buy 72; ");

    // Back goes one step at a time: from the page to the list of packs, and from the list out of
    // the shop.
    shop->SocketO->OnBack->Call();
    EXPECT_TRUE(shop->scrollViewEvent->object()->isActive());
    shop->SocketO->OnBack->Call();
    frame();
    EXPECT_FALSE(open().ends_with("ShopCash"));
}

TEST_F(CashShopTest, SpecialPacksGoWithTheirTime) {
    packs = {offer(71), offer(72)};
    openShop(Event);
    // Exactly the hour that the packs last. The open page still shows them, so the purchase itself
    // must check and answer with a message.
    RequestResponeHandler::CurrentTime += 3600;
    packs.clear();  // the account drops what is over
    shop->SocketO->PurchaseEvent->Call(71);
    frame();
    EXPECT_EQ(orders, "");
    EXPECT_TRUE(open().ends_with("ShopCash PopupOk"));
    shop->SocketO->OnSpecialEventDataChange->Call(List<Ref<EventData>>::empty());
    frame();
    EXPECT_FALSE(shop->eventToggle->object()->isActive());
    EXPECT_TRUE(shop->goldToggle->isOn());
    EXPECT_TRUE(shop->scrollViewGold->isActive());
    // The first change found the shop on the tab that vanished. This one finds it on another tab,
    // and it still has to end on gold.
    shop->cashToggle->setOn(true);
    shop->SocketO->OnSpecialEventDataChange->Call(List<Ref<EventData>>::empty());
    frame();
    EXPECT_TRUE(shop->goldToggle->isOn()) << "from any tab";
}

TEST_F(CashShopTest, NobodyPaysForExperienceAtTheHighestLevel) {
    openShop(Exp);
    for (int level : {99, 100}) {
        account->Data->AccountInfo->Level = level;
        // Going to another tab and back makes the shop fill the page anew for the changed level.
        // Level 99 still has goods, level 100 none.
        shop->cashToggle->setOn(true);
        shop->expToggle->setOn(true);
        EXPECT_EQ(count(shop->scrollViewExp->records()) > 0, level == 99);
    }
    menus->HideShopCash();
    frame();
    openShop(Gold);
    EXPECT_FALSE(shop->expToggle->object()->isActive()) << "an empty page";
}

TEST_F(CashShopTest, ThePanelShowsAPackAndSellsTheOneShownLast) {
    auto panel = w.instantiate(resources().load<SceneObject>("SpecialPackPanel"), screen.get())
                     ->get<C_SpecialPackDetail>();
    // No menu opens this panel, so the test makes these calls itself. The sockets must be linked
    // before handlers can be registered on them.
    panel->SocketLink();
    panel->OnComponentCreate();
    panel->SocketI->GetProductByProductID->Register([this](Text id) { return find(sold, &Product::id, id); });
    panel->SocketO->PurchaseEvent->AddListener([this](int id) { orders += "buy " + std::to_string(id); });
    auto pack = find(ConfigDataHelper::data->PromotionPackConfig->Config, &PromotionPack::ID, 71);
    int percent = pack->DiscountPercent;
    auto row = make<ShopCellDto>();
    row->id = 71;
    row->Name = "Gunner's pack";
    // The row's own pack comes second among the offers, so a panel that simply took the first
    // would sell 72.
    row->EventData = List<Ref<EventData>>{offer(72), offer(71)};
    auto& view = *panel->view;
    // DiscountPercent is the share of the old price that is still paid: old = price * 100 /
    // percent. So 0.99 at 40 gives 2.475, shown as 2.48, and 0.97 at 40 gives 2.425, shown as
    // 2.42, because a half goes to the even digit.
    auto oldPrice = [&](double price, int discount) {
        for (auto& product : sold) product->price = price;
        pack->DiscountPercent = discount;
        panel->SocketO->ShowPackDetail->Call(row);
        return view.priceOldTxt->text();
    };
    EXPECT_EQ(oldPrice(0.99, 40), "EUR 2.48") << "half a cent goes to the even one";
    EXPECT_EQ(oldPrice(0.97, 40), "EUR 2.42");
    EXPECT_EQ(oldPrice(2.45, 50), "EUR 4.90") << "with its last zero";
    EXPECT_EQ(oldPrice(4.99, 30), "EUR 16.63");
    // The pack belongs to the configuration that the tests share.
    pack->DiscountPercent = percent;

    EXPECT_FALSE(view.saleOffGO->isActive());
    EXPECT_TRUE(panel->object()->isActive());
    EXPECT_EQ(view.nameTxt->text(), "Gunner's pack");
    // Built from currency and price, which the last call above set to 4.99, and not from
    // priceText, which reads "4,99 €".
    EXPECT_EQ(view.priceTxt->text(), "EUR 4.99");
    std::string cells;  // a weapon, gold and cash
    // One digit for each cell, the weapon cells first; 1 stands for a cell that is shown.
    for (auto& list : {view.itemRewardsWeapon, view.itemRewards})
        for (auto& cell : list) cells += cell->object()->isActive() ? '1' : '0';
    EXPECT_EQ(cells, "10011000000000");
    panel->backBtn->click();
    EXPECT_FALSE(panel->object()->isActive());
    // Closing the panel does not clear its pack, so the button still sends the id of the one shown
    // last.
    panel->buyBtn->click();
    EXPECT_EQ(orders, "buy 71");
}

}
