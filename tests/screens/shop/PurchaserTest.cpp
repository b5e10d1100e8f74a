/*
 * Follows a purchase from the press on buy to the mail in the player's mailbox, with a shop and a
 * game server that run inside the test. buy() hands a product id to the purchaser and settle()
 * runs frames until the work has ended; what the player hears collects in told. open() plays a
 * restart: the managers are made anew while shop and server keep what they know, so an unfinished
 * purchase can turn up again. The answers, the config and the server address are static: the
 * destructor clears the first two, and a test that changes the address puts it back itself.
 */
#include "account/C_DataManager.h"
#include "config/model/Events.h"
#include "config/model/GameConfig.h"
#include "config/model/Mail.h"
#include "config/model/Store.h"
#include "config/model/api/Rewards.h"
#include "engine/device/StandInStore.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/CallRecorder.h"
#include "framework/dispatch/TimeManager.h"
#include "screens/shop/store/C_Purchaser.h"
#include "state/ConfigDataHelper.h"
#include "tests/support/Frames.h"
#include "tests/support/server/GameSession.h"
#include "text/Phrase.h"

using namespace game;

namespace {

// A store that takes no money, and the game server that delivers what it sold.
class PurchaserTest : public GameSession {
protected:
    StandInStore shop{server.folder() / "store"};
    Ref<C_DataManager> account;
    Ref<C_Purchaser> purchaser;
    std::vector<std::string> told;  // to the player

    PurchaserTest() {
        shop.seconds = 0;
        shop.onMainThread = true;
        ConfigDataHelper::data = testConfig();
        // With one id for both platforms, a name such as "gold_small" finds its product whichever
        // platform the code takes itself for.
        for (auto& product : ConfigDataHelper::data->StoreProductConfig->ProductIDByPlatform)
            product->IosID = product->AndroidID;
        // Terms stay untranslated, so told holds the keys of the messages and the tests don't
        // depend on a language.
        setTranslator([](const Text& term) { return term; });
        world.create("dispatcher")->add<TimeManager>();
        open();
    }
    ~PurchaserTest() {
        // These are static and would outlive the fixture, so the next test would begin with this
        // one's mailbox, config and translator.
        C_DataManager::ClearStaticData();
        ConfigDataHelper::data = nullptr;
        setTranslator(nullptr);
    }
    // As after each start of the game.
    void open() {
        // The order matters: old answers and old managers go first, and both listeners are in
        // place before InitIAPProduct, because a purchase left open is delivered, and told of,
        // during that call. told itself is not cleared here; a test that wants only the news of
        // the restart clears it before.
        C_DataManager::ClearStaticData();
        // Both managers sit on one object, so this takes the old account along with the old
        // purchaser. On the first call there is none yet.
        if (purchaser) world.destroyNow(Ref(purchaser->object()));
        auto managers = world.create("managers");
        account = managers->add<C_DataManager>();
        purchaser = managers->add<C_Purchaser>();
        purchaser->SocketLink();
        purchaser->SocketO->ShowPopupConfirm->AddListener([this](PopupConfirmEnum what) {
            told.push_back(std::string(PopupConfirmEnumNames.nameOf(int(what))));
        });
        purchaser->SocketO->ShowBuyProductNotify->AddListener(
            [this](Text text) { told.push_back(text.str()); });
        purchaser->SocketO->InitIAPProduct->Call();
        settle();
    }
    // Ends after five frames in a row without a busy future, or after 5000 at the latest. One busy
    // frame starts the count again: calm 3 goes back to 0. The game lock is given up during the
    // sleep, as the futures' threads could not get on without it.
    void settle() {
        for (int i = 0, calm = 0; i < 5000 && calm < 5; ++i) {
            world.runFrame(0.02);
            GameLock::letOthersIn();
            GameLock::Release others;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            calm = FutureBase::isBusy() ? 0 : calm + 1;
        }
    }
    // told is emptied first, so afterwards it holds what was said since this press, including late
    // news of an earlier purchase.
    void buy(int id) {
        told.clear();
        purchaser->SocketO->BuyProduct->Call(id);
        settle();
    }
    // Without a mailbox, as after ClearStaticData, the count is 0.
    int mails() {
        auto& mailbox = C_DataManager::GetMailPurchaseResponseData;
        return mailbox ? mailbox->Data->Mails.size() : 0;
    }
    using Told = std::vector<std::string>;
};

TEST_F(PurchaserTest, WhatIsBoughtWaitsInTheMailbox) {
    EXPECT_EQ(purchaser->GetProductByProductID("gold_small")->priceText, "$0.99");
    buy(1);
    EXPECT_EQ(told, Told{"GoToMail"});
    EXPECT_EQ(mails(), 1);
    buy(1);
    EXPECT_EQ(told, Told{"GoToMail"}) << "the store has closed the first purchase";
    EXPECT_EQ(mails(), 2);
}

// Whoever presses again in a hurry, or because nothing seems to happen, would pay twice.
TEST_F(PurchaserTest, OnePurchaseIsUnderWayAtATime) {
    // Called directly and not through buy(), so that no frame runs between the first press and the
    // second.
    purchaser->SocketO->BuyProduct->Call(1);
    shop.seconds = 1;  // in which the first one is delivered
    buy(1);
    // 60 frames of 0.02 s make 1.2 s, longer than the shop's one second. A second purchase that
    // slipped through would have been delivered by now.
    for (int i = 0; i < 60; ++i) world.runFrame(0.02);
    settle();
    EXPECT_EQ(told, Told{"GoToMail"});
    EXPECT_EQ(mails(), 1);

    shop.seconds = 0;
    shop.refusal = PurchaseFailure::Cancelled;
    buy(1);
    shop.refusal.reset();
    buy(1);
    EXPECT_EQ(mails(), 2) << "he may have changed his mind, and want two";

    // The shop never answers this one. A single frame then lets 31 s pass, after which the
    // purchaser must take a new order; the count goes from 2 to 3, not to 4, since the unanswered
    // purchase brings no mail.
    shop.seconds = INFINITY;
    buy(1);
    shop.seconds = 0;
    world.runFrame(31);
    buy(1);
    EXPECT_EQ(mails(), 3) << "a store that never answers does not end all selling";
}

TEST_F(PurchaserTest, APurchaseThatTheServerDidNotHearOfComesWithTheNextStart) {
    // Nobody is expected to answer at this address, so the shop sells but the report to the server
    // fails. exchange() keeps the true address for later.
    auto address = std::exchange(C_ApiManager::baseAddress, "http://127.0.0.1:9/");
    buy(1);
    EXPECT_EQ(told, Told{"code_PopupContent_VerifyIAP"});
    C_ApiManager::baseAddress = address;
    told.clear();
    open();
    EXPECT_EQ(told, Told{"GoToMail"});
    EXPECT_EQ(mails(), 1);
    told.clear();
    // The restart before has closed the purchase in the shop, so this one finds nothing left to
    // deliver.
    open();
    EXPECT_EQ(told, Told{}) << "delivered once";
}

TEST_F(PurchaserTest, APurchaseIsReportedAgainUntilTheServerIsBack) {
    auto address = std::exchange(C_ApiManager::baseAddress, "http://127.0.0.1:9/");
    auto tenSeconds = [this] {
        // 41 frames of 0.25 s are 10.25 s, just over the ten seconds within which a new report is
        // expected.
        for (int i = 0; i < 41; ++i) world.runFrame(0.25);
        settle();
    };
    buy(1);
    tenSeconds();
    C_ApiManager::baseAddress = address;
    tenSeconds();
    // The failure is told once, at the purchase. Reports that fail during the first ten seconds
    // must add no further message.
    EXPECT_EQ(told, (Told{"code_PopupContent_VerifyIAP", "GoToMail"}));
    EXPECT_EQ(mails(), 1);
}

// It was reported, but the game was closed before the answer came: the mailbox holds it when the game asks.
TEST_F(PurchaserTest, APurchaseThatTheMailboxHoldsAlreadyIsToldOf) {
    // The purchase reaches the server but its answer does not reach the game, so the purchaser
    // still holds it as open.
    server->troubles.set("GetMailPurchase", {server::Trouble::CutBefore, 0, 0, -1});
    buy(1);
    server->troubles.clear();
    // The mailbox is fetched past the purchaser, which has to notice by itself that its open
    // purchase is already in there. The mail must then be told of without being added a second
    // time.
    C_DataManager::GetMailPurchaseResponseData = api::call(api::GetMailPurchases);
    ASSERT_EQ(mails(), 1);
    told.clear();
    for (int i = 0; i < 41; ++i) world.runFrame(0.25);
    settle();
    EXPECT_EQ(told, Told{"GoToMail"});
    EXPECT_EQ(mails(), 1);
}

// By a renewal of the account, or by the first screen that looks.
TEST_F(PurchaserTest, AMailboxThatWasAskedForBeforeThePurchaseDoesNotTakeItAway) {
    int purchases = 0;
    // In the first round the mailbox is loaded and a renewal asks for it again; in the second it
    // has not been loaded, and GetMailPurchases asks for the first time.
    for (bool isKnown : {true, false}) {
        open();
        C_DataManager::GetAccountResponseData = api::call(api::GetAccount);
        if (isKnown) C_DataManager::GetMailPurchaseResponseData = api::call(api::GetMailPurchases);
        account->SocketI->GetMailPurchases->Register([] { return api::call(api::GetMailPurchases); });
        bool isOnItsWay = false;
        // Holds up the first request for the mailbox for 300 ms, with the game lock released so
        // that the purchase can overtake it. exchange() sets the flag only for a matching address,
        // and later requests pass without delay.
        callRecorder = [&](const std::string& address, bool) {
            if (address.find("GetMailPurchase") == address.npos || std::exchange(isOnItsWay, true)) return;
            GameLock::Release others;
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
        };
        if (isKnown) api::doubtAccount();
        // Both branches of the conditional must have type void, hence the cast.
        startFuture([&] { isKnown ? account->RenewIfDue() : void(account->GetMailPurchases()); });
        // Buying has to wait until the older request is really out; otherwise it might be answered
        // after the purchase and prove nothing.
        EXPECT_TRUE(framesUntil([&] { return isOnItsWay; }));
        buy(1);
        // The server keeps its mails through open(), so the second round expects 2.
        EXPECT_EQ(mails(), ++purchases) << isKnown;
        // The recorder refers to isOnItsWay, which ends with this round.
        callRecorder = nullptr;
    }
}

TEST_F(PurchaserTest, APurchaseWaitsForTheAccountThatHasPaid) {
    auto address = std::exchange(C_ApiManager::baseAddress, "http://127.0.0.1:9/");
    Config::PlayerData->AccountID = "ann";
    buy(1);
    C_ApiManager::baseAddress = address;
    // The shop still holds the open purchase of "ann" when "bo" starts the game. It must be
    // neither delivered to him nor reported as his.
    Config::PlayerData->AccountID = "bo";
    told.clear();
    open();
    EXPECT_EQ(told, Told{});
    EXPECT_EQ(mails(), 0);
    buy(1);
    EXPECT_EQ(told, Told{"GoToMail"}) << "the open one is not in the way";
    Config::PlayerData->AccountID = "ann";
    told.clear();
    open();
    EXPECT_EQ(told, Told{"GoToMail"});
}

TEST_F(PurchaserTest, AGunThatWaitsInTheMailIsNotSoldAgain) {
    auto& config = *ConfigDataHelper::data;
    find(config.IAPProductConfig->Config, &IAPProduct::ProductID, "gold_small")->ProductType =
        IAPProductType::Weapon;
    // The second press sells nothing but again sends the player to his mail, where the first
    // weapon lies. Only when that mail has been opened may the product be bought once more.
    buy(1);
    buy(1);
    EXPECT_EQ(told, Told{"GoToMail"});
    EXPECT_EQ(mails(), 1);
    C_DataManager::GetMailPurchaseResponseData->Data->Mails[0]->WasOpened = true;
    buy(1);
    EXPECT_EQ(mails(), 2);
}

TEST_F(PurchaserTest, WhatIsOnItsWayIsNotForgottenWhenTheSameIsClaimed) {
    buy(1);
    auto address = std::exchange(C_ApiManager::baseAddress, "http://127.0.0.1:9/");
    buy(1);
    C_ApiManager::baseAddress = address;
    // Names the product, not the purchase. Two purchases of "gold_small" exist here, and the one
    // not yet reported must stay open until the restart delivers it.
    purchaser->SocketO->ConfirmPendingPurchase->Call("gold_small");  // the first one's mail is claimed
    open();
    EXPECT_EQ(told, (Told{"code_PopupContent_VerifyIAP", "GoToMail"}));
    EXPECT_EQ(mails(), 2);
}

TEST_F(PurchaserTest, ASubscriptionIsInForceAlsoWhenAnAnswerIsLost) {
    constexpr int Vip = 2;
    find(ConfigDataHelper::data->StoreProductConfig->ProductIDByPlatform, &StoreProduct::ID, Vip)
        ->AndroidProductType = int(ProductKind::Subscription);
    // The shop learns the products when the purchaser starts, so the changed kind needs a new
    // start. It also clears the static answers, which is why the account is fetched only
    // afterwards.
    open();
    account->SocketLink();
    account->OnComponentCreate();
    C_DataManager::GetAccountResponseData = api::call(api::GetAccount);
    for (auto trouble : {server::Trouble::Status, server::Trouble::CutBefore}) {
        // The account can't be fetched after the purchase, once because of status 503 and once
        // because the connection is cut. The new period must be entered all the same, one for each
        // mail.
        server->troubles.set("GetAccount", {trouble, 503});
        buy(Vip);
        auto& periods = C_DataManager::GetAccountData()->AccountInfo->SubAmount;
        // Without any period the count is 0, so a missing entry fails the comparison instead of
        // being looked up.
        EXPECT_EQ(periods && periods.has("vip") ? periods["vip"].size() : 0, mails());
    }
    EXPECT_EQ(mails(), 2);
    account->SocketUnlink();
}

// The player pays what he is shown, however long it takes until the server hears of it.
TEST_F(PurchaserTest, AnOfferCountsForWhatWasBoughtWhileItRan) {
    server->between([](auto&, auto& config) {
        config.EventConfig->DailyEvent = {codec::fromJson<EventContent>(R"({"Id":1,"Active":true,"Events":[
            {"Id":0,"LifeTimeHour":24},
            {"Id":1,"EventType":2,"LifeTimeHour":24,"Parameters":[0,1],
             "ItemEffects":[{"RewardType":4,"ItemId":1,"QuantityMin":60,"QuantityMax":60}]}]})")};
    });
    auto second = player();
    second->info().TotalDayPlay = 2;
    server->between([&](server::Store& store, auto&) { store.save(second); });
    // Sets the clock, buys while the server is away, and lets it hear of the purchase later. With
    // (1, 90) the product is paid for at 23:59 and reported at about 01:29 the next day. A
    // negative first number lies after midnight. Returns the gold in the last mail that the server
    // wrote.
    auto goldBoughtAt = [&](double minutesToMidnight, double minutesUntilReported) {
        now_ = DateTime::of(2026, 5, 5, 0, 0, 0, DateTime::Utc).addMinutes(-minutesToMidnight);
        auto address = std::exchange(C_ApiManager::baseAddress, "http://127.0.0.1:9/");
        buy(1);
        wait(minutesUntilReported);
        C_ApiManager::baseAddress = address;
        for (int i = 0; i < 41; ++i) world.runFrame(0.25);
        settle();
        auto mail = player()->Purchases.last();
        int gold = 0;
        for (auto& reward : mail->Reward) gold += reward->QuantityMin;
        return gold;
    };
    EXPECT_EQ(goldBoughtAt(-1, 0), 500) << "it is over";
    // 500 from the product and 60 from the offer, which was still running at the time of payment.
    // The same call again gives 500, as the offer is used up.
    EXPECT_EQ(goldBoughtAt(1, 90), 560);
    EXPECT_EQ(goldBoughtAt(1, 90), 500) << "it counts once";
}

TEST_F(PurchaserTest, TellsWhyNothingWasBought) {
    buy(77);
    EXPECT_EQ(told, Told{"Code_popupcontent_notpurchasing"});
    shop.refusal = PurchaseFailure::PaymentDeclined;
    buy(1);
    EXPECT_EQ(told, Told{"PaymentDeclined"});
    shop.refusal = PurchaseFailure::Cancelled;
    buy(1);
    EXPECT_EQ(told, Told{}) << "the player knows";
    // Takes effect at the next start of the purchaser, hence open(). The refusal set above is
    // still there, but the purchaser gives up before the shop is asked.
    shop.starts = false;
    open();
    buy(1);
    EXPECT_EQ(told, Told{"Code_popupcontent_notinitialized"});
}

}
