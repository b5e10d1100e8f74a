/*
 * Tests the popup that leads the player through offers page by page, the promotion popup, and the
 * news popup, which shares the fixture. A test makes up offers, weapons and an account, opens the
 * popup, and reads the current page as text with page(). The profile is answered outside the
 * frames, so opening waits for it unless the test keeps the server silent. Discounts, bonuses and
 * times left all come from the made-up offers, whose effect has the value 30. Buying a weapon also
 * runs apart from the frames and has to be waited for.
 */
#include "config/model/Account.h"
#include "config/model/Ammunition.h"
#include "config/model/Armor.h"
#include "config/model/Damage.h"
#include "config/model/Events.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Mail.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "engine/device/Store.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "screens/menu/dialogs/C_LPopupConfirm.h"
#include "screens/shop/offers/C_LPopupNewFeed.h"
#include "screens/shop/offers/C_LPopupOffer.h"
#include "screens/shop/offers/C_LPromotionPackage.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "tests/support/Frames.h"
#include "tests/switchboard/MenuTest.h"

using namespace game;

namespace {

// The menu, with offers and news that the test makes up.
class OffersTest : public MenuTest {
protected:
    Response<GetAccountResponseData> account = answer<GetAccountResponseData>();
    Response<GetProfileResponseData> profile = answer<GetProfileResponseData>();
    // A List is a handle to shared contents, so each field needs a copy of its own. Otherwise an
    // offer added to one kind would show up in the others.
    List<Ref<EventData>> gold = List<Ref<EventData>>::empty(), weapons = gold.copy(), packs = gold.copy(),
                         trial = gold.copy();
    Ref<SocketO_LPopupOffer> out;
    Ref<C_LPopupOffer> popup;

    void SetUp() override {
        Config::IsPlayed = true;
        RequestResponeHandler::ServerTime = DateTime::of(2026, 5, 4, 12, 0, 0, DateTime::Utc);
        RequestResponeHandler::ApiGetTime = RequestResponeHandler::CurrentTime = 0;
        // A new, nearly empty configuration for each test. Tests may change it freely and add only
        // the parts they need.
        ConfigDataHelper::data = make<GameConfig>();
        ConfigDataHelper::data->FeatureConfig = make<FeatureConfig>();
        account->Data->AccountInfo = make<AccountInfo>();
        enter();
    }
    // About `subject`, for so many seconds more.
    static Ref<EventData> offer(EventType kind, int subject, double seconds = 3600) {
        auto offer = make<EventData>();
        offer->EventType = kind;
        offer->Id = subject;
        offer->Title = "offer " + std::to_string(subject);
        offer->LifeTimeHour = 1;
        // An offer lasts one hour, so its start is moved to leave just `seconds` of it. With 2 it
        // began 3598 seconds ago; with -1 it has been over for one second.
        offer->TimeStart = RequestResponeHandler::UtcNow().addSeconds(seconds - 3600);
        offer->Parameters = List<int>{0, subject};
        offer->ItemEffects = List<Ref<RewardItem>>{make<RewardItem>()};
        // Taken as 30 percent off on a weapon page, and as an extra amount of 30 on a bonus page.
        offer->ItemEffects[0]->QuantityMin = 30;
        return offer;
    }
    static void sellWeapon(int id, int price) {
        auto weapon = make<Weapon>();
        weapon->Id = id;
        weapon->GoldPrice = price;
        weapon->GunAttribute = make<GunAttribute>();
        auto& all = ConfigDataHelper::data->Weapons;
        // The new configuration has no list of weapons until the first one is sold.
        if (!all) all = List<Ref<Weapon>>::empty();
        all.add(weapon);
    }

    // Shows the popup, then registers its handlers, then lets frames pass until the profile has
    // come. The popup decides on its first page with that profile, so a test may look at page()
    // right after this call, unless it made the server silent.
    void openOffers() {
        menus->ShowPopupOffer();
        out = top<SocketO_LPopupOffer>();
        popup = w.find<C_LPopupOffer>();
        auto& in = *popup->SocketI;
        in.GetAccount->Register([this] { return account; });
        in.GetProfile->Register([this] { return answerProfile(); });
        in.GetGoldEvents->Register([this] { return gold; });
        in.GetWeaponEvents->Register([this] { return weapons; });
        in.GetSpecialEvents->Register([this] { return packs; });
        in.GetTryWeaponEvents->Register([this] { return trial; });
        // One nameless product is enough for the store's list not to be empty.
        in.GetProduct->Register([] { return List<Ref<Product>>{make<Product>()}; });
        awaitProfile();
    }
    // A press that meets the page as it comes up was meant for the menu.
    void pressBuyWeapon() {
        // The button must refuse a press at first and accept one some frames later. Clicking
        // without the wait would do nothing.
        EXPECT_FALSE(popup->byWeaponBtn->canBeUsed());
        EXPECT_TRUE(framesUntil([&] { return popup->byWeaponBtn->canBeUsed(); }));
        popup->byWeaponBtn->click();
    }
    // Runs frames until the profile was handed out, and one more in which the popup can take it.
    // With a silent server it returns at once. The flag is cleared so that the next opening waits
    // for its own answer.
    void awaitProfile() {
        framesUntil([this] { return isServerSilent || isProfileAnswered; });
        frame();
        isProfileAnswered = false;
    }
    // The server may be silent for a second.
    Response<GetProfileResponseData> answerProfile() {
        // Sleeps in steps of a millisecond while the server is silent, at most 1000 times. The
        // limit lets the call end even if a test never lifts the silence.
        for (int i = 0; isServerSilent && i < 1000; ++i) Workers::sleep(0.001);
        isProfileAnswered = true;
        return profile;
    }
    bool isServerSilent = false, isProfileAnswered = false;
    void leave() {
        // Closes the layer without pressing a button of the page, so nothing is declined on the
        // way.
        popup->object()->get<E_TMK_UI_Layer>()->C_TMK_UI_Layer()->SocketO->HideThis->Publish();
        frame();
    }
    // What the player sees: the title of the page, or nothing.
    std::string page() {
        // A click before this call takes effect in this frame. Gold pages show their title in
        // capitals and weapon pages as it stands, so "OFFER 3" and "offer 30" also tell the two
        // kinds apart. The popup is looked for anywhere in the stack, so a page behind the shop
        // counts as well.
        frame();
        if (!popup || open().find("PopupOffer") == std::string::npos) return "";
        return (popup->contentGoldObj->isActive() ? popup->titleTxt : popup->weaponNameTxt)->text().str();
    }
};

TEST_F(OffersTest, EachPageIsDeclinedOnceAndNotAgainIfThePlayerWants) {
    sellWeapon(30, 100);
    // Offer 5 ended a second ago and must be skipped without a page of its own.
    gold = {offer(EventType::ByMoney, 3), offer(EventType::ByMoney, 5, -1),
            offer(EventType::HavePurchase, 6)};
    weapons = {offer(EventType::NotByWeapons, 30)};
    openOffers();
    EXPECT_EQ(page(), "OFFER 3");
    popup->noBtn->click();
    EXPECT_EQ(page(), "OFFER 6") << "5 is over";
    popup->noBtn->click();
    EXPECT_EQ(page(), "offer 30");
    // 100 less 30 percent. The old price and the percentage stand beside it.
    EXPECT_EQ(popup->currentPriceTxt->text(), "70");
    EXPECT_EQ(popup->oldPriceTxt->text(), "100");
    EXPECT_EQ(popup->discoutTxt->text(), "30%");
    popup->notByBtn->click();
    EXPECT_EQ(page(), "");
    openOffers();
    EXPECT_EQ(page(), "OFFER 3") << "nothing was declined for good";
    // The tick counts together with the button: offer 3 does not come back, and the next page
    // starts with the box empty.
    popup->goldOfferDontShowAgain->setOn(true);
    popup->noBtn->click();
    EXPECT_EQ(page(), "OFFER 6");
    EXPECT_FALSE(popup->goldOfferDontShowAgain->isOn());
    // This time the box is ticked but the popup is closed without an answer. Offer 6 must
    // therefore be there again at the next opening.
    popup->goldOfferDontShowAgain->setOn(true);
    leave();
    EXPECT_EQ(page(), "");
    openOffers();
    EXPECT_EQ(page(), "OFFER 6") << "the way back only closes";
}

TEST_F(OffersTest, WithoutAProfileAGameWithoutAdvertsIsOffered) {
    gold = {offer(EventType::ByMoney, 9)};
    // The server answers, but with nothing. The page about adverts then comes up even though a
    // gold offer is at hand.
    profile = nullptr;
    openOffers();
    EXPECT_TRUE(popup->contentAdObj->isActive());
}

TEST_F(OffersTest, NobodyWaitsForTheProfileButThePopup) {
    gold = {offer(EventType::ByMoney, 9)};
    // After one second of silence the page still comes once the profile is there. After seven the
    // popup has given up, and a late answer must not bring it back.
    for (auto [seconds, expected] : {std::pair{1, "OFFER 9"}, {7, ""}}) {
        isServerSilent = true;
        openOffers();
        // These are seconds of game time, run off far faster than real ones. The loop has to end
        // before answerProfile gives up its real wait, or the check below finds the profile
        // answered.
        for (int i = 0; i < seconds * 10; ++i) w.runFrame(0.1);
        EXPECT_FALSE(isProfileAnswered || (popup && popup->contentGoldObj->isActive()));
        isServerSilent = false;
        settle();
        EXPECT_EQ(page(), expected) << "after " << seconds << " s";
        menus->HidePopupOffer();
        frame();
    }
}

TEST_F(OffersTest, ABonusIsToldInPercentOfWhatTheProductHolds) {
    auto sold = make<IAPProduct>();
    sold->ID = 3;
    auto& products = ConfigDataHelper::data->IAPProductConfig = make<IAPProductConfig>();
    products->Config = List<Ref<IAPProduct>>{sold};
    gold = {offer(EventType::ByMoneyX, 3)};
    // An extra 30 on a product that holds 120 is 25%. With 0 there is nothing to take a percentage
    // of, and the text must stay empty.
    for (auto [amount, percent] : {std::pair{120, "25%"}, {0, ""}}) {
        sold->Rewards = List<Ref<RewardItem>>{make<RewardItem>()};
        sold->Rewards[0]->QuantityMin = amount;
        openOffers();
        EXPECT_EQ(page(), "OFFER 3");
        EXPECT_EQ(popup->extraTextDaily->text(), percent);
        popup->noBtn->click();
        frame();
    }
}

TEST_F(OffersTest, APageGoesWhenItsTimeIsUpButWaitsForTheShop) {
    // The first has two seconds left, the others the whole hour. After one second it is still
    // shown; after five the next page has taken its place.
    gold = {offer(EventType::ByMoney, 13, 2), offer(EventType::ByMoney, 14), offer(EventType::ByMoney, 15)};
    openOffers();
    // Moves the clock of the offers and the time of the frames together, a tenth of a second at a
    // time.
    auto pass = [&](int seconds) {
        for (int i = 0; i < seconds * 10; ++i) {
            RequestResponeHandler::CurrentTime += 0.1f;
            w.runFrame(0.1);
        }
    };
    pass(1);
    EXPECT_EQ(page(), "OFFER 13");
    pass(4);
    EXPECT_EQ(page(), "OFFER 14");
    popup->byBtn->click();  // leads to the cash shop
    frame();
    EXPECT_TRUE(open().find("PopupOffer ShopCash") != std::string::npos);
    // The page must not turn while the player is in the shop. It does so when the shop closes,
    // which the last check sees.
    EXPECT_EQ(page(), "OFFER 14");
    menus->HideShopCash();
    EXPECT_EQ(page(), "OFFER 15");
}

// One without an end is over at its first look at the clock.
TEST_F(OffersTest, TheButtonSellsWhatThePageShows) {
    sellWeapon(30, 100);
    sellWeapon(31, 200);
    gold = {offer(EventType::ByMoneyX, 3, 1800), offer(EventType::ByMoneyX, 4)};
    weapons = {offer(EventType::NotByWeapons, 30, 1800), offer(EventType::NotByWeapons, 31)};
    // The loop goes over copies of the handles, but the offers in them are the same objects. The
    // first offer of each list loses its end, so 4 and 31 are the ones left to show.
    for (auto& list : {gold, weapons}) list[0]->LifeTimeHour = 0;
    openOffers();
    std::string bought;
    out->BuyProduct->AddListener([&](int id) { bought += std::to_string(id) + " "; });
    popup->SocketI->BuyWeapon->Register([&](auto order) {
        bought += std::to_string(order->WeaponID) + " ";
        return answer<BuyWeaponResponseData>();
    });
    account->Data->AccountInfo->Gold = 1000;
    EXPECT_EQ(page(), "OFFER 4");
    popup->byBtn->click();
    popup->noBtn->click();
    EXPECT_EQ(page(), "offer 31");
    // 200 less 30 percent.
    EXPECT_EQ(popup->currentPriceTxt->text(), "140");
    pressBuyWeapon();
    // The order for the weapon is carried out apart from the frames; `bought` is complete only
    // when nothing is busy any more.
    framesUntil([&] { return !FutureBase::isBusy(); });
    EXPECT_EQ(bought, "4 31 ");
}

TEST_F(OffersTest, AStarterPackIsNotSoldAfterItsEnd) {
    packs = {offer(EventType::ByStarterPack, 71), offer(EventType::ByStarterPack, 72),
             offer(EventType::ByStarterPack, 73)};
    openOffers();
    ASSERT_TRUE(popup->contentStartPackObj->isActive());
    // Exactly the hour that the packs last, while their page is still open. A purchase from it
    // must end in a message and not reach the store.
    RequestResponeHandler::CurrentTime += 3600;
    packs.clear();  // the account drops what is over
    out->BuyProduct->AddListener([](int) { ADD_FAILURE() << "it is bought"; });
    popup->scrollViewEvent->context().as<ShopScrollViewContext>()->OnPurchase(72);
    frame();
    EXPECT_TRUE(open().ends_with("PopupOffer PopupOk"));
}

TEST_F(OffersTest, AWeaponIsBoughtForGoldOnlyWithEnoughOfIt) {
    sellWeapon(30, 100);
    weapons = {offer(EventType::NotByWeapons, 30)};
    int orders = 0;
    auto reply = answer<BuyWeaponResponseData>();
    // Opens the offers afresh with the given gold, presses the button and tells what is open
    // afterwards. BuyWeapon is registered anew each time, because openOffers looks the popup up
    // again.
    auto buy = [&](int purse) {
        menus->HidePopupOffer();
        frame();
        account->Data->AccountInfo->Gold = purse;
        openOffers();
        popup->SocketI->BuyWeapon->Register([&](auto order) {
            ++orders;
            EXPECT_EQ(order->WeaponID, 30);
            return reply;
        });
        pressBuyWeapon();
        framesUntil([&] { return !FutureBase::isBusy(); });
        frame();
        return open();
    };
    // The weapon costs 70 after its discount, so 69 is one short: the player is asked a question
    // and no order goes out. With 70 it is bought.
    EXPECT_TRUE(buy(69).ends_with("PopupOffer PopupConfirm"));
    EXPECT_EQ(orders, 0);
    menus->HidePopupConfirm();
    EXPECT_TRUE(buy(70).ends_with("PopupOk"));
    EXPECT_EQ(orders, 1);
    EXPECT_EQ(page(), "") << "it was the last page";

    menus->HidePopupOk();
    buy(69);
    // Agreeing leads to the cash shop, with the offer still open behind it.
    w.find<C_LPopupConfirm>()->btn_Ok->click();
    frame();
    EXPECT_TRUE(open().find("PopupOffer ShopCash") != std::string::npos);
    menus->HideShopCash();
    // A gold offer gives way to the next one after a visit to the shop. A weapon offer must stay,
    // or the player could not spend what he just bought.
    EXPECT_EQ(page(), "offer 30") << "he went there for its gold";
}

TEST_F(OffersTest, AWeaponOnSaleGetsNoDiscountOnTop) {
    sellWeapon(30, 100);
    // An old price marks the weapon as already reduced, so its 100 stays and does not become 70.
    ConfigDataHelper::data->Weapons[0]->OldCashPrice = 9000;
    weapons = {offer(EventType::NotByWeapons, 30)};
    openOffers();
    EXPECT_EQ(popup->currentPriceTxt->text(), "100");
}

TEST_F(OffersTest, AWeaponPromisesWhatItsUpgradesBring) {
    sellWeapon(39, 60);
    auto rockets = make<Ammo>();
    rockets->AmmoType = AmmoType::Rocket;
    rockets->AmmoUpgradeInfos = List<Ref<AmmoUpgradeInfo>>::empty();
    // The radius of each upgrade level, the first being the weapon as it is bought. The bar must
    // start at 4 and reach up to 5.5, the value of the last level.
    for (float radius : {4.0f, 4.5f, 5.5f}) {
        auto area = make<RadiusDamageArea>();
        area->Radius = radius;
        auto level = make<AmmoUpgradeInfo>();
        level->AmmoAttribute = make<AmmoAttribute>();
        level->AmmoAttribute->RadiusDamageAreas = {area};
        rockets->AmmoUpgradeInfos.add(level);
    }
    ConfigDataHelper::data->Weapons.last()->AmmoInfos = {rockets};
    weapons = {offer(EventType::NotByWeapons, 39)};
    openOffers();
    EXPECT_EQ(popup->radiusEffectInfo->m_CurrentValue, 4);
    EXPECT_EQ(popup->radiusEffectInfo->m_MaxValue, 5.5f);
}

TEST_F(OffersTest, AnyChangeOfThePurchasesTurnsThePage) {
    gold = {offer(EventType::ByMoney, 23), offer(EventType::ByMoney, 24)};
    w.create("dispatcher")->add<TimeManager>();
    auto mails = answer<GetMailPurchaseResponseData>();
    mails->Data->Mails = List<Ref<MailRewardIAP>>{make<MailRewardIAP>()};
    menus->SocketI->GetMailPurchases->Register([&] { return mails; });
    openOffers();
    // The popup must know the first state of the purchases before the test changes it, or it would
    // have nothing to compare with.
    framesUntil([&] { return !FutureBase::isBusy(); });
    for (int i = 0; i < 3; ++i) frame();  // the answer is taken
    // Hands over the same answer object each time, changed in place. The popup can notice the
    // change only by what it noted about the contents before.
    auto tell = [&] {
        out->OnMailPurchasesResponseDataChange->Call(mails);
        frame();
        return page();
    };
    EXPECT_EQ(page(), "OFFER 23");
    mails->Data->Mails.add(make<MailRewardIAP>());
    EXPECT_EQ(tell(), "OFFER 24");
    // The number of mails stays at two here; that one of them was opened is change enough to turn
    // the page.
    mails->Data->Mails[1]->WasOpened = true;
    EXPECT_EQ(tell(), "");
}

TEST_F(OffersTest, WhatFollowsATrialIsOfferedOnce) {
    sellWeapon(30, 100);
    gold = {offer(EventType::ByMoney, 3)};
    // It ended 1000 seconds ago and is shown all the same, and the gold offer gets no page beside
    // it.
    trial = {offer(EventType::NotByWeapons, 30, -1000)};
    openOffers();
    EXPECT_EQ(page(), "offer 30") << "alone, and without an end";
    // Declining asks for a confirmation first, and only its OK closes the page. The popup then
    // empties the list it was given, which is the very list the test holds.
    popup->notByBtn->click();
    frame();
    EXPECT_TRUE(open().ends_with("PopupOffer PopupConfirm")) << "it will not come again";
    w.find<C_LPopupConfirm>()->btn_Ok->click();
    EXPECT_EQ(page(), "");
    EXPECT_TRUE(trial.isEmpty());
}

TEST_F(OffersTest, APromotionTellsWhatItIsAndWhatItCosts) {
    // Adds a pack and the product that sells it, under the same id and name. Both lists must exist
    // before the first call, so they are set up below, ahead of its use.
    auto product = [](int id, const char* name) {
        auto pack = make<PromotionPack>();
        pack->ID = id;
        pack->Name = name;
        ConfigDataHelper::data->PromotionPackConfig->Config.add(pack);
        auto product = make<IAPProduct>();
        product->ID = product->ItemID = id;
        product->ProductID = name;
        product->ProductType = IAPProductType::PromotionPack;
        product->Rewards = List<Ref<RewardItem>>{make<RewardItem>(), make<RewardItem>()};
        ConfigDataHelper::data->IAPProductConfig->Config.add(product);
        return product;
    };
    ConfigDataHelper::data->PromotionPackConfig = make<PromotionPackConfig>();
    ConfigDataHelper::data->PromotionPackConfig->Config = List<Ref<PromotionPack>>::empty();
    ConfigDataHelper::data->IAPProductConfig = make<IAPProductConfig>();
    ConfigDataHelper::data->IAPProductConfig->Config = List<Ref<IAPProduct>>::empty();
    // A first entry that must not be shown: the popup has to find pack and price by id and not
    // take whatever comes first.
    product(1, "first");
    menus->SocketI->GetProduct->Register([] {
        auto sold = make<Product>();
        // Matches the ProductID of the second product; the button takes its text from here.
        sold->id = "second";
        sold->priceText = "4,99 €";
        return List<Ref<Product>>{sold};
    });
    menus->ShowPromotionPackage(product(2, "second"));
    frame();
    auto promotion = w.find<C_LPromotionPackage>();
    EXPECT_EQ(promotion->TitleTxt->text(), "second");
    EXPECT_EQ(promotion->ActionTxt->text(), "4,99 €");
    EXPECT_EQ(promotion->ItemRewardParent->childCount(), 2);
}

// ---- news

class NewsTest : public OffersTest {
protected:
    Ref<C_LPopupNewFeed> news;
    // Makes one piece of news for each weapon id, in a new list, so nothing is left from an
    // earlier call. As with the offers, the handlers come after the popup and the wait for the
    // profile comes last.
    void openNews(std::initializer_list<int> weapons) {
        auto& feed = ConfigDataHelper::data->NewFeedConfig = List<Ref<NewFeedData>>::empty();
        for (int id : weapons) {
            feed.add(make<NewFeedData>());
            // The tests count on no picture coming from here, so the news never become visible by
            // themselves.
            feed.last()->Url = "http://127.0.0.1:9/news.png";
            feed.last()->RewardType = RewardType::Weapon;
            feed.last()->ItemId = id;
        }
        menus->ShowPopupNewFeed();
        news = w.find<C_LPopupNewFeed>();
        news->SocketI->GetAccount->Register([this] { return account; });
        news->SocketI->GetProfile->Register([this] { return answerProfile(); });
        awaitProfile();
    }
};

TEST_F(NewsTest, LeaveOutWhatThePlayerHasOrMayNotHaveYet) {
    struct Case {
        Array<int> require;  // seconds played, 1 for all of them, level, days played
        bool shows;
    };
    // The player meets 600, 10 and 3 exactly, so each number one higher in the cases below is a
    // condition that he misses.
    profile->Data->TimePlayed = 600;
    account->Data->AccountInfo->Level = 10;
    account->Data->AccountInfo->TotalDayPlay = 3;
    // With 1 as the second number all must be met: {600, 1, 10, 4} fails by one day, and a list
    // without the days fails too. With 0 one is enough: {601, 0, 11, 3} passes by its days alone.
    // There a 0 for the days does not count as met, so the last case fails.
    std::vector<Case> cases{{nullptr, true},
                            {List<int>{0}, true},
                            {List<int>{601}, false},
                            {List<int>{600, 1, 10, 3}, true},
                            {List<int>{600, 1, 10, 4}, false},
                            {List<int>{600, 1, 10}, false},
                            {List<int>{601, 0, 11, 3}, true},
                            {List<int>{601, 0, 11, 0}, false}};
    sellWeapon(30, 1);
    for (auto& [require, shows] : cases) {
        ConfigDataHelper::data->Weapons[0]->OfferRequire = require;
        openNews({30});
        EXPECT_EQ(open().ends_with("PopupNewFeed"), shows) << &require - &cases[0].require;
        menus->HidePopupNewFeed();
        frame();
    }
    ConfigDataHelper::data->Weapons[0]->OfferRequire = nullptr;
    auto owned = make<WeaponInfo>();
    owned->WeaponID = 30;
    // Weapon 30 has no condition any more but is owned, so of the two news only that for 31 is
    // left.
    account->Data->WeaponInfos = List<Ref<WeaponInfo>>{owned};
    openNews({30, 31});
    EXPECT_EQ(news->pager->count(), 1);
}

// The last offer goes when it is bought, and news follow.
TEST_F(NewsTest, StayBehindWhatIsSaidOfAPurchase) {
    // The message is open before the news are. It must still be the last in the stack, and so in
    // front, once they have come.
    menus->ShowPopupOk("Purchased!");
    openNews({30});
    EXPECT_TRUE(open().ends_with("PopupNewFeed PopupOk")) << open();
    menus->HidePopupOk();
    menus->HidePopupNewFeed();
    frame();
    menus->ShowPopupConfirm(PopupConfirmEnum::GoToMail);
    openNews({30});
    EXPECT_TRUE(open().ends_with("PopupNewFeed PopupConfirm")) << open();
}

TEST_F(NewsTest, ComeSoonOrNotAtAll) {
    isServerSilent = true;
    openNews({30});
    EXPECT_TRUE(open().ends_with("PopupNewFeed"));
    // Three seconds of game time without a profile, after which the news must have closed by
    // themselves.
    for (int i = 0; i < 30; ++i) w.runFrame(0.1);
    EXPECT_FALSE(open().ends_with("PopupNewFeed"));
    // Lets the call that still sleeps in answerProfile go on at once.
    isServerSilent = false;
}

TEST_F(NewsTest, AreReadForTodayHoweverThePlayerLeavesThem) {
    for (bool byKey : {false, true}) {
        // Forgets that the news were read, so that the second round starts like the first.
        Config::SetInt("new_feed", 0);
        openNews({30});
        // Without a picture the canvas stays off, so the test turns it on to have news that the
        // player can see and leave.
        news->object()->get<Canvas>()->setEnabled(true);
        byKey ? menus->OnAndroidBack() : news->btn_Ok->click();
        frame();
        EXPECT_FALSE(open().ends_with("PopupNewFeed")) << byKey;
        // The day is taken from the real clock and not from the server time that SetUp fixes.
        EXPECT_EQ(Config::TryGetInt("new_feed", 0), DateTime::utcNow().day()) << byKey;
    }
}

TEST_F(NewsTest, AreNeverSeenWithoutAPicture) {
    openNews({30, 31});
    // The popup is already in the stack but its canvas is off, so the player sees nothing. Since
    // no picture comes, it has to leave the stack without being closed.
    EXPECT_FALSE(news->object()->get<Canvas>()->isEnabled());
    EXPECT_TRUE(framesUntil([&] { return !open().ends_with("PopupNewFeed"); }));
}

}
