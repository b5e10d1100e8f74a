// Orders while the account is fetched anew, with a server that takes its time.
#include "config/model/Rewards.h"
#include "engine/thread/Workers.h"
#include "framework/dispatch/CallRecorder.h"
#include "tests/account/AccountSession.h"
#include "tests/support/Frames.h"
#include "widgets/ServerRequest.h"
#include "wiring/E_TMK_UI_Layer.h"

using namespace game;
using server::Trouble;

class PromptOrders : public AccountSession {
protected:
    PromptOrders() {
        account->OnComponentCreate();
        // Written by the currency event only. So wallet is what a screen would show, and can be
        // compared with what the account and the server hold.
        screens.OnCurrencyChanged->AddListener([this](int64_t gold, int64_t cash) { wallet = {gold, cash}; });
    }
    // The recorders set by the tests refer to their locals or to this fixture, so none may be
    // called after the test.
    ~PromptOrders() { callRecorder = nullptr; }
    // What a button does; returns once the screen has heard the answer.
    template <class M, class... A> auto press(const Ref<M>& message, A... arguments) {
        decltype(message->Call(arguments...)->Data) answer;
        // The answer arrives in a callback, so frames have to run until it has been set. If none
        // comes, the expectation fails and the result is empty.
        askServer(screen.get(), message, arguments...)->then([&](auto data) { answer = data; });
        EXPECT_TRUE(framesUntil([&] { return bool(answer); }));
        return answer;
    }
    void buyTicket() {
        press(screens.BuyTicket, of<BuyTicketRequestData>(R"({"TicketID":1,"Amount":1,"CashBy":true})"));
    }
    // Does something else while the server's answer to that operation is on its way.
    template <class F, class G> void meanwhile(const char* operation, F ask, G doElse) {
        // Called with the address of each request; those for other operations return at once. For
        // the one that is meant it raises the flag, gives up the game lock and sleeps 200 ms.
        // Without the release nobody else could work in that time, and doElse would come too late.
        callRecorder = [=, this](const std::string& address, bool) {
            if (address.find(operation) == address.npos) return;
            isOnItsWay = true;
            GameLock::Release others;
            std::this_thread::sleep_for(std::chrono::milliseconds(200));
        };
        // The steps depend on each other: ask runs in the background, doElse starts only when that
        // request has reached the recorder, and the end waits for ask, which may still use locals
        // of the caller.
        auto answer = startFuture(ask);
        EXPECT_TRUE(framesUntil([&] { return isOnItsWay; }));
        doElse();
        EXPECT_TRUE(framesUntil([&] { return answer->isDone(); }));
    }
    // Runs frames all the while instead of sleeping, so answers and events are still delivered.
    void pass(int milliseconds) {
        auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(milliseconds);
        framesUntil([&] { return std::chrono::steady_clock::now() > end; });
    }

    Ref<Component> screen = world.create("Screen")->add<E_TMK_UI_Layer>();
    std::pair<int64_t, int64_t> wallet;
    bool isOnItsWay = false;
};

TEST_F(PromptOrders, WaitForNothingButThemselves) {
    // Everything is slow except BuyTicket. Three orders with pauses of 100 ms fit into the 500 ms
    // that the account takes and the 2000 ms of the letter, so each order has to end while both
    // are still under way.
    server->troubles.set("*", {Trouble::Slow, 500, 0, -1});
    server->troubles.set("BuyTicket", {Trouble::None, 0, 0, -1});
    server->troubles.set("ReadMailNews", {Trouble::Slow, 2000});
    api::doubtAccount();
    auto reading = startFuture([&] { screens.ReadMailNews->Call("letter"); });
    for (int order = 0; order < 3; ++order) {
        pass(100);
        buyTicket();
        EXPECT_TRUE(api::isAccountInDoubt()) << "the account is still on its way";
    }
    EXPECT_FALSE(reading->isDone());
    EXPECT_TRUE(framesUntil([&] { return reading->isDone(); }));
}

// It is fetched without a pause, so also while a reward waits to be collected.
TEST_F(PromptOrders, LeaveWalletGameAndServerAlikeWhateverIsFetchedMeanwhile) {
    static constexpr int Delay = 5;
    server->troubles.set("*", {Trouble::Slow, Delay, 0, -1});
    callRecorder = [](auto&, bool) {  // an answer takes its time, too
        GameLock::Release others;
        std::this_thread::sleep_for(std::chrono::milliseconds(Delay));
    };
    for (int round = 0; round < 30; ++round) {
        api::doubtAccount();
        // Shifts the moment of the order against the fetch from round to round: round 3 waits 21 %
        // 20 = 1 ms here and 15 % 20 = 15 ms before the reward is collected.
        pass(round * 7 % (4 * Delay));
        int cash = press(screens.UpdateCash, 1)->CashReward;
        List<Ref<RewardItem>> reward = {
            make<RewardItem>(RewardType::Currency, int(CurrencyId::Cash), 0, 0, cash)};
        pass(round * 5 % (4 * Delay));
        // The server paid the cash when it was asked, while the game adds it only now. An account
        // fetched in between has it already, and it must not be counted twice.
        account->AddItemProcess(reward);
        buyTicket();
        auto held = player();
        ASSERT_EQ(wallet, std::pair(held->info().Gold, held->info().Cash)) << round;
        ASSERT_EQ(std::pair(info().Gold, info().Cash), wallet) << round;
    }
}

// As when the picture stands still for a moment, while another order fetches the account or its balances.
TEST_F(PromptOrders, CountOnceAlsoWhenAnotherAnswerHoldsThemBeforeTheirScreenHears) {
    const std::function<bool()> others[] = {[] { return api::renewAccount(); },
                                            [this] { return bool(screens.GetInfoCurrency->Call()); }};
    for (auto& other : others) {
        ASSERT_TRUE(framesUntil([] { return !api::isAccountInDoubt(); }));
        const auto gold = info().Gold;
        askServer(screen.get(), screens.UpdateCash, 1)->then([this](auto answer) {
            account->AddItemProcess(
                {make<RewardItem>(RewardType::Currency, int(CurrencyId::Cash), 0, 0, answer->CashReward)});
        });
        // No frames run in this loop, so the callback above cannot collect the reward yet, while
        // the order itself goes on in the background. It needs the game lock for that, which is
        // why the loop gives it up each time.
        while (info().Gold == gold) {
            GameLock::Release others;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(other());
        EXPECT_TRUE(api::isAccountInDoubt()) << "the reward is in it, and still to come";
        EXPECT_TRUE(framesUntil([&] { return agrees(); }));
    }
}

// A reward that is collected meanwhile is in it already.
TEST_F(PromptOrders, TheWalletShowsTheAccountBeforeAnythingElseHasCome) {
    framesUntil([] { return !api::isAccountInDoubt(); });
    // The reward is not collected, so its cash can reach the wallet only with the account that is
    // fetched below.
    press(screens.UpdateCash, 1);
    bool isEnergyHere = false;
    callRecorder = [&](const std::string& address, bool) {
        isEnergyHere |= address.find("GetEnergy") != address.npos;
    };
    // Energy takes a second longer, so the flag shows whether the wallet had to wait for it.
    server->troubles.set("GetEnergy", {Trouble::Slow, 1000});
    api::doubtAccount();
    const auto cash = player()->info().Cash;
    EXPECT_TRUE(framesUntil([&] { return wallet.second == cash; }));
    EXPECT_FALSE(isEnergyHere);
}

// The server turns it round each time, and so does the game.
TEST_F(PromptOrders, AFavouriteWeaponStaysChosenThoughTheProfileIsFetchedMeanwhile) {
    // The game must know the profile before it can change it. If the choice were applied once more
    // to a profile that has it already, weapon 26 would be unchosen again.
    screens.GetProfile->Call();
    auto choose = [&] {
        screens.UpdateWeaponEquipped->Call(of<UpdateWeaponEquippedRequestData>(R"({"ItemId":26})"));
    };
    meanwhile("UpdateWeaponEquipped", choose, [&] { renew(); });
    EXPECT_EQ(screens.GetProfile->Call()->Data->WeaponEquipped, 26);
}

TEST_F(PromptOrders, CountForQuestsThatAreStillOnTheirWay) {
    Response<GetQuestsResponseData> quests;
    // The ticket is bought when the list of quests has left the server, so that list lacks its
    // progress. Equal sums show that the game added it afterwards.
    meanwhile("GetMainQuests", [&] { quests = screens.GetMainQuest->Call(); }, [&] { buyTicket(); });
    auto progress = [](auto& all) {
        int sum = 0;
        for (auto& quest : all) sum += int(quest->Progress);
        return sum;
    };
    EXPECT_EQ(progress(quests->Data->Quests), progress(player()->MainQuests));
}

TEST_F(PromptOrders, ALetterStaysReadThoughTheMailboxIsFetchedMeanwhile) {
    auto held = player();
    held->News = {of<MailNews>(R"({"MailObjectID":"n1"})")};
    server->between([&](server::Store& store, auto&) { store.save(held); });
    screens.GetMailNews->Call();
    // The mailbox on its way still calls the letter unread, and must not undo the mark that the
    // game sets meanwhile.
    meanwhile("GetMailNews", [&] { renew(); }, [&] { screens.ReadMailNews->Call("n1"); });
    EXPECT_TRUE(screens.GetMailNews->Call()->Data->Mails[0]->WasOpened);
}

TEST_F(PromptOrders, AFriendIsInTheListThatWasOnItsWayWhenHeWasAdded) {
    Caller neighbour(server, "deviceID=neighbour");
    auto request = make<AddFriendRequestData>();
    request->FriendID =
        server->between([&](server::Store& store, auto&) { return store.entryOf(neighbour.token)->player; });
    request->State = FriendType::Pending;
    auto friends = [&] { return screens.GetFriend->Call(nullptr)->Data->Friends; };
    // The list on its way was made before the request. One entry means that the friend was added
    // to it, and added only once.
    meanwhile("GetFriend", friends, [&] { screens.AddFriend->Call(request); });
    EXPECT_EQ(friends().size(), 1);
}

TEST_F(PromptOrders, AskForAListThoughWhoeverFetchesItWaitsForTheirEnd) {
    bool hasBegun = false;
    auto order = startFuture([&] {
        // The order holds the turn and then asks for the profile itself, while a screen asks for
        // the same list. If the screen fetched it and waited for the turn, and the order waited
        // for the screen, neither would end. The limit of 10 below turns such a standstill into a
        // failure.
        const api::Turn turn;
        hasBegun = true;
        engine::Workers::sleep(0.1);
        return screens.GetProfile->Call();
    });
    EXPECT_TRUE(framesUntil([&] { return hasBegun; }));
    auto screen = startFuture([&] { return screens.GetProfile->Call(); });
    EXPECT_TRUE(framesUntil([&] { return order->isDone() && screen->isDone(); }, 10));
}

// Each answer takes so long that it could pass for a sleep.
TEST_F(PromptOrders, ASlowServerIsNotAskedForTheAccountWithoutEnd) {
    int renewals = 0;
    screens.OnAccountRenewed->AddListener([&] { ++renewals; });
    // Each answer moves the clock on by two minutes. If every such jump were a reason for another
    // renewal, they would never stop; at most two may have happened after another half second.
    callRecorder = [](const std::string&, bool) { wait(2); };
    api::doubtAccount();
    EXPECT_TRUE(framesUntil([&] { return renewals > 0; }));
    pass(500);
    EXPECT_LE(renewals, 2);
}
