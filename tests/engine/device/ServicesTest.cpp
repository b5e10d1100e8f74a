/*
 * Tries the device services through the same global functions the game uses: adverts(),
 * playerSignIn(), store(), notifications() and phone(). A test creates a service object, which
 * then answers behind its function, and sets its members to choose how it answers. Answers may
 * come later, so tests run frames of a World until the expected reports have arrived. The store
 * and the phone keep their state in the temporary folder, which lets a second object play the next
 * start of the game.
 */
#include "engine/Log.h"
#include "engine/device/DesktopPhone.h"
#include "engine/device/PlayerNames.h"
#include "engine/device/SignIn.h"
#include "engine/device/StandInAdverts.h"
#include "engine/device/StandInAnalytics.h"
#include "engine/device/StandInNotifications.h"
#include "engine/device/StandInStore.h"
#include "engine/files/Files.h"
#include "tests/support/Frames.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

// Counts the frames its world really runs, which tells a suspended world from a running one.
struct Counter : Component {
    COMPONENT(Counter, Component);
    int frames = 0;
    void onFrame() override { ++frames; }
};
REGISTER_COMPONENT(Counter);

// Notes down what an advert reports, and that it does so on another thread, inside game code.
class AdvertTest : public testing::Test {
protected:
    GameLock::Hold hold;
    World world;
    StandInAdverts service;
    Ref<Counter> counter = world.create("Counter")->add<Counter>();
    std::string heard;
    std::thread::id main = std::this_thread::get_id();

    // The checks run inside the report itself, since only there can the thread and the lock be
    // seen.
    Action<void()> hear(const char* what) {
        return [this, what] {
            EXPECT_TRUE(GameLock::isHeld());
            EXPECT_NE(std::this_thread::get_id(), main);
            heard += std::string(what) + " ";
        };
    }
    Ref<Advert> create(Advert::Kind kind) {
        auto advert = adverts().create(kind, "unit");
        advert->loaded = hear("loaded");
        advert->failedToLoad = hear("no");
        advert->opened = hear("opened");
        advert->failedToShow = hear("unshown");
        advert->earned = hear("earned");
        advert->closed = hear("closed");
        return advert;
    }
    // Compares with everything heard so far, so each expectation repeats the earlier reports
    // unless the test has emptied heard.
    bool hears(const char* all) {
        return framesUntil([&] { return heard == all; });
    }
};

}

TEST_F(AdvertTest, ARewardedAdvertCoversTheGameUntilItCloses) {
    auto advert = create(Advert::Rewarded);
    advert->show();
    EXPECT_TRUE(hears("unshown ")) << "not loaded yet";
    advert->load();
    EXPECT_TRUE(hears("unshown loaded "));
    heard = "";
    advert->show();
    // Taken right after show(): the world must already stand still, or the counts below would
    // differ.
    int frames = counter->frames;
    float time = world.time();
    double realTime = world.realTime();
    // While the advert is open, frames pass without reaching the component and the game's time
    // stands, but real time goes on for the advert's length, with 0.1 seconds of tolerance.
    EXPECT_TRUE(framesUntil([&] { return !world.isSuspended(); }));
    EXPECT_EQ(counter->frames, frames);
    EXPECT_EQ(world.time(), time);
    EXPECT_GE(world.realTime(), realTime + service.length - 0.1);
    world.runFrame(0.02);
    EXPECT_EQ(counter->frames, frames + 1);
    EXPECT_TRUE(hears("opened earned closed "));
    EXPECT_FALSE(advert->isLoaded()) << "each shows once";
}

// Both refusals leave the game running: a failed load reports "no " and leaves nothing loaded, a
// failed show reports "unshown " and does not suspend the world.
TEST_F(AdvertTest, TestsChooseThatNothingLoadsOrShows) {
    service.loads = false;
    auto advert = create(Advert::FullScreen);
    advert->load();
    EXPECT_TRUE(hears("no "));
    EXPECT_FALSE(advert->isLoaded());
    service.loads = true;
    service.shows = false;
    advert->load();
    EXPECT_TRUE(hears("no loaded "));
    advert->show();
    EXPECT_TRUE(hears("no loaded unshown "));
    EXPECT_FALSE(world.isSuspended());
}

TEST(StandIn, AnswersAtTheChosenMomentAndThread) {
    GameLock::Hold hold;
    World world;
    StandInSignIn service;
    service.player = "anna";
    // The answer is due after one second of the world's time: 0.9 is too early, 0.9 + 0.2 = 1.1 is
    // past it. Until then the user id is empty.
    service.seconds = 1;
    service.onMainThread = true;
    bool worked = false;
    playerSignIn().signIn([&](bool ok) { worked = ok; });
    world.runFrame(0.9);
    EXPECT_FALSE(worked);
    EXPECT_EQ(playerSignIn().userId(), "");
    world.runFrame(0.2);
    EXPECT_TRUE(worked);
    EXPECT_EQ(playerSignIn().userId(), "anna");
}

namespace {

// Collects the reports of a store whose purchases are kept in a file. The file belongs to the
// fixture, so several services in one test can follow each other on it.
class StoreTest : public testing::Test {
protected:
    std::filesystem::path file = std::filesystem::temp_directory_path() / "stonepike-store-test";
    GameLock::Hold hold;
    World world;
    std::string heard;
    DateTime boughtAt;
    Ref<Product> gold = product("gold", ProductKind::Consumable),
                 rifle = product("rifle", ProductKind::Lasting);

    // Removes what an earlier run left, including the file's copy; an old purchase would otherwise
    // be reported at the first start.
    StoreTest() {
        std::filesystem::remove(file);
        std::filesystem::remove(std::filesystem::path(file) += ".copy");
    }
    static Ref<Product> product(const char* id, ProductKind kind) {
        auto p = make<Product>();
        p->id = id;
        p->kind = kind;
        p->price = 4.99;
        return p;
    }
    // To be called once for each new service, as the reports are attached to the store that is
    // current.
    void open(Store& store) {
        store.started = [this] { heard += "started "; };
        store.notStarted = [this] { heard += "closed "; };
        store.bought = [this](Ref<Purchase> p) {
            heard += "bought:" + p->product->id.str() + " ";
            boughtAt = p->time;
        };
        // A refusal is heard as the number of its PurchaseFailure, for example "1 " or "6 ".
        store.notBought = [this](Ref<Product>, PurchaseFailure why) {
            heard += std::to_string(int(why)) + " ";
        };
        // Gold is given twice on purpose: the store must list it once, which the test sees as two
        // products.
        store.start({gold, rifle, gold});
    }
    void expect(const char* all) {
        // The result of the wait is not used: if it runs out, the comparison below fails and
        // prints what was heard instead. The exchange empties heard for the next step.
        framesUntil([&] { return heard == all; });
        EXPECT_EQ(std::exchange(heard, ""), all);
    }
};

}

// Each block is one run of the game on the same file. The service ends with its block, so the next
// one knows only what was written down.
TEST_F(StoreTest, APurchaseStaysOpenUntilTheGameHasDeliveredIt) {
    {
        StandInStore service(file);
        open(store());
        expect("started ");
        EXPECT_EQ(store().products().size(), 2);
        EXPECT_EQ(store().products()[0]->priceText, "$4.99");
        store().buy(gold);
        expect("bought:gold ");
        // Gold has been bought but not confirmed, so a second purchase is refused.
        store().buy(gold);
        expect("1 ");
    }
    {
        // Keeps the time from the first run, and empties boughtAt so that the comparison proves a
        // new report. The time may lose up to about a second on its way through the file.
        const auto time = std::exchange(boughtAt, DateTime());
        StandInStore service(file);  // the game was killed before it delivered
        open(store());
        expect("started bought:gold ");
        EXPECT_LT(std::abs((boughtAt - time).totalSeconds()), 1.01);
        // Confirming closes the purchase; a consumable can then be bought again.
        store().confirm(gold);
        store().buy(gold);
        expect("bought:gold ");
        store().confirm(gold);
        store().buy(rifle);
        expect("bought:rifle ");
        store().confirm(rifle);
    }
    StandInStore service(file);
    open(store());
    expect("started ");
    // Rifle was confirmed, so the start does not report it. As a lasting product it comes back
    // with restore, and buying it once more is refused with 6.
    store().restore([&](bool) { heard += "restored "; });
    expect("bought:rifle restored ");
    store().buy(rifle);
    expect("6 ");
}

// The same service is opened twice, first refusing to start and then refusing the purchase. A
// store that did not start answers a purchase with 2, and the chosen refusal Cancelled is heard as
// 4.
TEST_F(StoreTest, TestsChooseRefusals) {
    StandInStore service(file);
    service.starts = false;
    open(store());
    expect("closed ");
    store().buy(gold);
    expect("2 ");
    service.starts = true;
    service.refusal = PurchaseFailure::Cancelled;
    open(store());
    expect("started ");
    store().buy(gold);
    expect("4 ");
}

TEST(Notifications, WaitUnderTheirIdUntilDueOrCancelled) {
    GameLock::Hold hold;
    World world;
    StandInNotifications service;
    LogCapture log;
    notifications().schedule({.id = 1, .delay = TimeSpan::ofSeconds(5), .title = "Game", .message = "old"});
    // The same id replaces the waiting message, so "old" must not appear after 5 seconds.
    notifications().schedule({.id = 1, .delay = TimeSpan::ofSeconds(10), .title = "Game", .message = "new"});
    notifications().schedule({.id = 2, .delay = TimeSpan::ofSeconds(1), .title = "Game", .message = "never"});
    notifications().cancel(2);
    // Cancelling an id that nobody scheduled changes nothing and logs nothing; the count of log
    // lines below would show it.
    notifications().cancel(3);
    // After 9 seconds number 1 still waits for its 10; with 2 more it is due. Number 2 would have
    // been due after 1 second had it not been cancelled.
    world.runFrame(9);
    EXPECT_TRUE(service.find(1));
    world.runFrame(2);
    EXPECT_EQ(service.count(), 0u);
    EXPECT_TRUE(log.has("Game: new"));
    EXPECT_EQ(log.lines().size(), 1u);
}

TEST(Phone, AFolderIsAPhoneAndKeepsItsId) {
    auto folder = std::filesystem::temp_directory_path() / "stonepike-phone-test";
    std::filesystem::remove_all(folder);
    // The first phone is gone after this line, so the next one can have the same id only from the
    // folder.
    Text id = DesktopPhone(folder / "a").id;
    EXPECT_EQ(id.size(), 32u);
    DesktopPhone again(folder / "a");
    EXPECT_EQ(phone().id, id);
    EXPECT_EQ(again.buildId.size(), 40u);
    EXPECT_GT(again.memoryMegabytes, 100);
    EXPECT_GE(again.memory().reserved, again.memory().used);
    {
        // The newest phone answers phone(), and when it ends the one before takes over again.
        DesktopPhone other(folder / "b");
        EXPECT_NE(phone().id, id);
    }
    EXPECT_EQ(phone().id, id) << "the one before serves again";
    std::filesystem::remove_all(folder);
}

// The id is made even when it cannot be written. keepsId() tells whether it is stored, and turns
// true once there is room, without a new phone; the next phone on the folder then has the same id.
TEST(Phone, KnowsWhetherTheNextStartWillFindItsId) {
    auto folder = std::filesystem::temp_directory_path() / "stonepike-full-phone-test";
    std::filesystem::remove_all(folder);
    pretendDiskIsFull(true);
    DesktopPhone first(folder);
    EXPECT_FALSE(first.keepsId());
    pretendDiskIsFull(false);
    EXPECT_TRUE(first.keepsId()) << "there is room now";
    EXPECT_EQ(DesktopPhone(folder).id, first.id);
    // A bare id without a checksum must still be accepted, or such a device would get a new id.
    writeFile(folder / "device-id", "0123456789abcdef0123456789abcdef\n");
    EXPECT_EQ(DesktopPhone(folder).id, "0123456789abcdef0123456789abcdef")
        << "from before there were checksums";
    std::filesystem::remove_all(folder);
}

TEST(Phone, OpensNothingButPagesAndMails) {
    Phone plain;
    LogCapture log;
    phone().open("mailto:help@example.com?subject=Hello");
    EXPECT_EQ(phone().opened, "mailto:help@example.com?subject=Hello");
    // None of these is a web page or a mail: a file, a path, a script, nothing at all, and a word
    // that a command could take for an option. Each is refused with one log line and leaves opened
    // as it was, while the accepted mail logs nothing.
    for (const char* bad : {"file:///etc/passwd", "/bin/sh", "javascript:alert(1)", "", "-help"})
        phone().open(bad);
    EXPECT_EQ(phone().opened, "mailto:help@example.com?subject=Hello");
    EXPECT_EQ(log.lines().size(), 5u);
}

TEST(PlayerNames, FitTheGamesRules) {
    std::set<std::string> names;
    for (int i = 0; i < 500; ++i) {
        std::string name = randomPlayerName().str();
        EXPECT_TRUE(name.size() >= 3 && name.size() <= 14) << name;
        // The cast is needed because isalpha is undefined for negative values, which a plain char
        // can hold.
        for (char c : name) EXPECT_TRUE(std::isalpha(static_cast<unsigned char>(c))) << name;
        names.insert(name);
    }
    // Names are random and may repeat; more than 400 different ones in 500 shows enough variety.
    EXPECT_GT(names.size(), 400u);
}
