/*
 * Checks that purchases made by several threads at once add up to the right balances. The fixture
 * spreads numbered purchases over eight futures and runs frames until all have finished; the tests
 * then compare gold, cash or goods with what these purchases must have cost. Two kinds of trouble
 * are mixed in: answers that bring whole balances, and a server that is killed and started again.
 */
#include "config/model/Boosters.h"
#include "engine/thread/Future.h"
#include "engine/thread/Workers.h"
#include "tests/account/AccountSession.h"
#include "tests/support/Frames.h"
#include "tests/support/server/ServerProcess.h"

using namespace game;

class ManyPurchases : public AccountSession {
protected:
    static constexpr int Workers = 8;

    // Eight workers buy at once, as the futures of screens do; `buy` gets the number of the purchase. The
    // test goes on as the main thread, which reads the account in every frame.
    void buyOnWorkers(int purchases, std::function<void(int)> buy) {
        ready_ = 0;
        for (int w = 0; w < Workers; ++w)
            startFuture([=] {
                // Worker w takes w, w + 8, w + 16 and so on, so each number is bought exactly
                // once: 1000 purchases make 125 for each worker.
                for (int i = w; i < purchases; i += Workers) buy(i);
            })->onSuccess([this] { ++ready_; });
        EXPECT_TRUE(framesUntil(
            [&] {
                // The text is thrown away; writing it reads the whole account while the workers
                // are changing it.
                if (C_DataManager::GetAccountData()) codec::toJson(C_DataManager::GetAccountData());
                return ready_ == Workers;
            },
            120));
    }
    // A health kit, for 1 gold.
    bool buyKit() {
        return isOk(account->BuyBooster(of<BuyBoosterRequestData>(R"({"BoosterID":2,"Amount":1})")));
    }
    template <class T> static bool isOk(const Response<T>& r) { return r && r->ReturnCode == ReturnCode::OK; }

private:
    int ready_ = 0;
};

TEST_F(ManyPurchases, AddUpWhateverTheirOrder) {
    buyOnWorkers(1000, [this](int i) {
        switch (i % 4) {
        case 0:
        case 1:
            EXPECT_TRUE(buyKit());
            break;
        case 2:
            EXPECT_TRUE(isOk(
                account->BuyTicket(of<BuyTicketRequestData>(R"({"TicketID":1,"Amount":1,"CashBy":true})"))));
            break;
        case 3:  // its answer brings whole balances; the weapon is owned and costs nothing more
            EXPECT_TRUE(isOk(account->BuyWeapon(of<BuyWeaponRequestData>(R"({"WeaponID":26})"))));
            break;
        }
    });
    // Two of four purchases are kits, 500 at 1 gold; one of four is a ticket, 250 at 60 cash,
    // which leaves 85,000.
    EXPECT_EQ(info().Gold, 5000 - 500);
    EXPECT_EQ(info().Cash, 100'000 - 250 * 60);
    expectAgreement();
}

// Its answer brings whole balances, too.
TEST_F(ManyPurchases, AreNotUndoneByTheDoublingOfABattle) {
    for (int round = 0; round < 30; ++round) {
        auto battle = make<BattleResultRequestData>();
        // A start time of its own makes every round report a different battle.
        battle->StartTimeUTC = now_.addSeconds(round);
        api::call(api::BattleResult, battle);
        buyOnWorkers(3 * Workers, [this](int i) {
            // Number 8 is the second purchase of worker 0, so the doubling falls among the other
            // 23, which are kits.
            if (i == Workers)
                C_DataManager::DoubleForGold(make<AdRewardEndGameRequestData>(), 0);
            else
                buyKit();
        });
        ASSERT_EQ(info().Gold, player()->info().Gold);
    }
}

TEST_F(ManyPurchases, SurviveTheDeathOfTheServer) {
    ServerProcess process;
    C_ApiManager::baseAddress = C_ApiManager::sharedAddress =
        "http://127.0.0.1:" + std::to_string(process.port()) + "/";
    C_ApiManager::GetAccessToken(false);
    reload();

    constexpr int Purchases = 1000, BetweenKills = 80;
    int tries = 0, kills = 0;
    std::atomic<int> acknowledged = 0;
    std::thread killer([&] {
        // Kills come at 80, 160 and so on up to 960 confirmed kits, twelve in all. The last mark
        // lies below 1000, so the thread finishes once every purchase is confirmed.
        for (int next = BetweenKills; next < Purchases; next += BetweenKills) {
            while (acknowledged < next) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            process.kill();
            ++kills;
            process.start();
        }
    });
    buyOnWorkers(Purchases, [&](int) {
        for (;; engine::Workers::sleep(0.01)) {
            // Counted before the call, since the server may have booked a kit although its answer
            // was lost.
            ++tries;
            if (buyKit()) break;
        }
        ++acknowledged;
    });
    {
        GameLock::Release others;
        killer.join();
    }

    // The server may still be starting after the last kill, so this asks until there is a token
    // for the reload.
    while (C_ApiManager::GetAccessToken(false).isEmpty()) {
    }
    reload();
    int kits = 0;
    for (auto& booster : C_DataManager::GetAccountData()->BoosterInfos)
        if (booster->BoosterType == BoosterType::HealthKit) kits = booster->Amount;
    EXPECT_GE(kits, acknowledged) << "nothing that the server has confirmed is lost";
    EXPECT_LE(kits, tries) << "and nothing is bought twice";
    EXPECT_EQ(info().Gold, 5000 - kits);
    RecordProperty("tries", tries);
    RecordProperty("kills", kills);
}
