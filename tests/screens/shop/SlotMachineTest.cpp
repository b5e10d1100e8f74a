/*
 * Plays the slot machine inside the main menu, with handlers on its socket that answer in place of
 * the server. A test sets outcome and code, presses a button and lets frames pass; spins then
 * tells what was requested and rewards what was paid out. News of wins and of the jackpot come
 * through the hub's events or the screen's own. Many tests are about time: a result is known as
 * soon as the answer comes, but shows only when the reels have stopped.
 */
#include "config/model/Account.h"
#include "config/model/Chests.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Rewards.h"
#include "net/SignalRManager.h"
#include "screens/shop/slots/C_LSlotMachine.h"
#include "screens/shop/slots/C_SpinHelper.h"
#include "services/AdmobManager.h"
#include "tests/switchboard/MenuTest.h"
#include <set>

using namespace game;

namespace {

// Makes no connection, yet keeps the events of the base class, on which the tests publish news.
struct Hub : SignalRManager {
    void Connect() override {}
    List<Text> GetUserInLobby() override { return nullptr; }
    void LeaveLobby() override {}
    void UpdateRegion() override {}
};

// The machine before a server that lets it win what the test says.
class SlotMachineTest : public MenuTest {
protected:
    Hub hub;
    Ref<C_LSlotMachine> machine;
    // The handlers give out these same objects each time, so a change made by a test shows in the
    // next answer.
    Ref<GetAccountResponseData> account = make<GetAccountResponseData>();
    Ref<SpinResponseData> outcome = make<SpinResponseData>();
    ReturnCode code = ReturnCode::OK;
    std::string spins;    // what was asked for
    std::string rewards;  // what was handed over

    void SetUp() override {
        // The new config is assigned first and the reference taken from it, so what follows is
        // written where the game reads.
        auto& slot = (ConfigDataHelper::data = make<GameConfig>())->SlotConfig;
        slot = make<SlotConfig>();
        slot->SpinGold = 10;
        // The place is the result of a spin: 3 pays 60, and 8, the last, is the jackpot. The tests
        // use 9, one past the end, for a spin without a win.
        slot->Rewards = {90, 80, 70, 60, 50, 40, 30, 20, 200};
        slot->Bets = {1, 2, 5};
        account->AccountInfo = make<AccountInfo>();
        account->AccountInfo->FreeAdSpinRemain = 1;
        enterMainMenu();
        w.create("adverts")->add<AdmobManager>();
        menus->ShowSlotMachine();
        machine = w.find<C_LSlotMachine>();
        machine->SocketO->ShowPopupReward->AddListener([this](List<Ref<RewardItem>> won) {
            for (auto& reward : won) rewards += std::to_string(reward->Quantity) + " ";
        });
        // The socket exists only once the screen is shown, so the handlers are registered here,
        // before settle() lets requests be answered.
        auto& in = *machine->SocketI;
        in.GetAccount->Register([this] { return answer(account); });
        in.SpinLeaderBoard->Register([] {
            auto board = make<SpinLeadearboardResponseData>();
            board->Jackpot = 1000;
            return answer(board);
        });
        // The index counts from 0, so "gold 2; " means a spin for gold at the third bet, 5.
        in.Spin->Register([this](Ref<SpinRequestData> request) {
            spins += (request->Admob ? "advert " : "gold ") + std::to_string(request->BetIndex) + "; ";
            return answer(outcome, code);
        });
        settle();
    }
    // On return the answer has arrived and the reels are still running; pass() is what brings them
    // to a stop.
    void spin(int result, int gold) {
        outcome->Result = result;
        outcome->Gold = gold;
        machine->spinButton->click();
        settle();
    }
    // In steps of 0.05 s. Rounding can add a frame, so the tests leave some room around each
    // moment they check.
    void pass(float seconds) {
        for (float t = 0; t < seconds; t += 0.05f) w.runFrame(0.05);
    }
    // By their place among the machine's symbols.
    std::multiset<int> shown() {
        // A multiset, since a win shows a symbol more than once.
        std::multiset<int> symbols;
        for (auto& reel : {machine->image, machine->image2, machine->image3})
            symbols.insert(machine->sprites.indexOf(reel->picture()));
        return symbols;
    }
    int running() {
        return int(
            std::ranges::count_if(machine->animSlots.span(), [](auto& reel) { return reel->isActive(); }));
    }
    // The id is either the place of a prize or an amount of gold; the test of the board has both.
    static Ref<MLeaderboardAttribute> win(const char* name, int id) {
        auto win = make<MLeaderboardAttribute>();
        win->Name = name;
        win->Id = id;
        win->DateTime = DateTime::of(2026, 5, 4, 12);
        return win;
    }
    // The hub tells of them before the wallet changes.
    void hearOf(List<Ref<MLeaderboardAttribute>> wins) {
        machine->SocketO->OnJackpotLeaderboardChanged->Call(wins);
        machine->SocketO->OnCurrencyChanged->Call(0, 0);
        frame();
    }
};

TEST_F(SlotMachineTest, TheReelsStopOneAfterTheOtherBeforeAWinIsPaid) {
    spin(3, 60);
    EXPECT_EQ(running(), 3);
    EXPECT_FALSE(machine->spinButton2->isInteractable());
    // The reels stop one by one, before 2.1, 2.6 and 3.1 s in turn, and the reward follows within
    // the next half second.
    pass(2.1f);
    EXPECT_EQ(running(), 2);
    pass(0.5f);
    EXPECT_EQ(running(), 1);
    pass(0.5f);
    EXPECT_EQ(running(), 0);
    auto symbols = shown();
    // Symbol 8 fits in with any other, so 3 8 3 is a win of symbol 3 as well as 3 3 3. One true 3
    // must be there to show which prize it is.
    EXPECT_GE(symbols.count(3), 1u);
    EXPECT_EQ(symbols.count(3) + symbols.count(8), 3u);
    EXPECT_EQ(rewards, "");
    pass(0.5f);
    EXPECT_EQ(rewards, "60 ");
    EXPECT_TRUE(machine->spinButton2->isInteractable());
    // Closing the screen hands over a reward that is still due, and here nothing is due any more.
    menus->HideSlotMachine();
    frame();
    EXPECT_EQ(rewards, "60 ");
}

TEST_F(SlotMachineTest, WithoutLuckAllSymbolsDiffer) {
    spin(9, 0);
    pass(4);
    auto symbols = shown();
    EXPECT_EQ(std::set(symbols.begin(), symbols.end()).size(), 3u);
    // An 8 would match the symbols beside it and make the loss look like a win.
    EXPECT_FALSE(symbols.contains(8));
    EXPECT_EQ(rewards, "");
    EXPECT_TRUE(machine->spinButton->isInteractable());
}

TEST_F(SlotMachineTest, WhoLeavesWhileTheReelsRunGetsTheReward) {
    spin(8, 5000);
    pass(1);
    // The reels have run for one second of about three, so the reward has to be paid by the
    // closing itself.
    menus->HideSlotMachine();
    frame();
    EXPECT_EQ(rewards, "5000 ");
    EXPECT_TRUE(open().ends_with("PopupReward")) << open();
}

TEST_F(SlotMachineTest, TheGameMayCloseWhileTheReelsRun) {
    spin(8, 5000);
    pass(1);
    // Begins after the spin, so it counts only the errors of the teardown.
    LogCapture log;
    while (!w.roots().empty()) w.destroyNow(w.roots().back());
    EXPECT_EQ(log.errors(), 0);
}

TEST_F(SlotMachineTest, AWatchedAdvertIsGoodForAnotherTryWhenNoAnswerComes) {
    auto spinForAdvert = [&] {
        spins.clear();
        machine->admobButton->click();
        settle();
    };
    // No answer at all is something else than a refusal: the handler returns null, and the advert
    // must stay paid for.
    machine->SocketI->Spin->UnRegister();
    machine->SocketI->Spin->Register([this](Ref<SpinRequestData>) {
        spins += "lost ";
        return nullptr;
    });
    AdmobManager::Instance()->GrantFor(machine.get());
    settle();
    EXPECT_EQ(spins, "lost ");
    EXPECT_EQ(account->AccountInfo->FreeAdSpinRemain, 1);
    menus->HidePopupOk();
    // No GrantFor precedes this press, so the spin can only come from the advert watched before.
    spinForAdvert();
    EXPECT_EQ(spins, "lost ") << "without a second advert";
}

TEST_F(SlotMachineTest, WhoHasTooLittleGoldIsOfferedMore) {
    code = ReturnCode::NotEnoughGold;
    spin(9, 0);
    EXPECT_EQ(running(), 0);
    EXPECT_TRUE(open().ends_with("PopupConfirm"));
    EXPECT_TRUE(machine->spinButton->isInteractable());
}

TEST_F(SlotMachineTest, TheBetGoesRoundAndMultipliesThePrizes) {
    // Down from the first bet leads to the last, 5: prize 1 becomes 80 × 5 = 400 and prize 8
    // becomes 200 × 5 = 1000. Up from there leads back to 1 and to 80.
    machine->BetDownButtonClicked();
    EXPECT_EQ(machine->Rewards[1]->text(), Text("400"));
    EXPECT_EQ(machine->Rewards[8]->text(), Text("1000"));
    spin(9, 0);
    EXPECT_EQ(spins, "gold 2; ");
    machine->BetUpButtonClicked();
    EXPECT_EQ(machine->Rewards[1]->text(), Text("80"));
}

TEST_F(SlotMachineTest, OnlyAnAdvertOfItsOwnPaysForASpin) {
    auto watchFor = [&](Component* asker) {
        AdmobManager::Instance()->GrantFor(asker);
        frame();
        settle();
    };
    watchFor(menus.get());
    EXPECT_EQ(spins, "");
    // The bet is now 2, but a spin for an advert goes at the lowest one. The request carries index
    // 0 and the prizes return from 160 to 80.
    machine->BetUpButtonClicked();
    menus->ShowShopCash(ShopTab::Tabs::Gold, 0);  // whatever lies above meanwhile
    frame();
    watchFor(machine.get());
    EXPECT_EQ(spins, "advert 0; ");
    EXPECT_EQ(machine->Rewards[1]->text(), Text("80")) << "the prizes of that bet";
    menus->HideShopCash();
    // Lets the reels stop, as the button has to be free again before it can tell that the one
    // advert spin is used up.
    pass(4);
    machine->admobButton->click();
    frame();
    EXPECT_TRUE(open().ends_with("PopupOk")) << "none is left";
}

TEST_F(SlotMachineTest, TheJackpotCountsUpToItsNewAmount) {
    pass(1);
    // The bar stands 200 above the amount it is told, 1000 + 200 here and 1800 + 200 below, which
    // equals the last prize at the lowest bet.
    EXPECT_EQ(machine->barText->text(), Text("1,200"));
    hub.SpinJackpotNtf->Publish(1800);
    Text atOnce;
    // Runs off the main thread, so the text is read right after the call, before any frame could
    // have changed it.
    startFuture([&] {  // as all news of the account
        machine->SocketO->OnCurrencyChanged->Call(0, 0);
        atOnce = machine->barText->text();
    });
    settle();
    EXPECT_EQ(atOnce, "1,200") << "widgets belong to the main thread";
    pass(1);
    EXPECT_EQ(machine->barText->text(), Text("2,000"));
}

TEST_F(SlotMachineTest, TheBoardShowsWhatEachWinnerGot) {
    auto latest = [&](int id) {
        // Row 0 is the jackpot's and row 5 the latest win. Id 2 is a place and gives prize 70, id
        // 8 takes the 7000 of row 0, and an id of 7000 is itself the amount.
        hearOf({win("Ada", 7000), win("Bo", 1), nullptr, nullptr, nullptr, win("Cy", id)});
        return machine->GoldTexts[5]->text().str();
    };
    EXPECT_EQ(latest(2), "70");
    EXPECT_EQ(latest(8), "7,000") << "by the row of the jackpot";
    EXPECT_EQ(latest(7000), "7,000");
    EXPECT_EQ(machine->GoldTexts[0]->text(), Text("7,000"));
    EXPECT_EQ(machine->GoldTexts[1]->text(), Text("80"));
    EXPECT_EQ(machine->NameTexts[1]->text(), Text("Bo"));
    EXPECT_EQ(machine->TimeTexts[1]->text(), Text("5/4/2026"));
}

TEST_F(SlotMachineTest, TheBoardTellsOfAWinOnceTheReelsHaveStopped) {
    spin(3, 60);
    hearOf({nullptr, nullptr, nullptr, nullptr, nullptr, win("Ada", 3)});
    // At 2.9 s the last reel still runs, and the board would give the result away. By 3.6 s it may
    // show it.
    pass(2.9f);
    EXPECT_NE(machine->NameTexts[5]->text(), Text("Ada"));
    pass(0.7f);
    EXPECT_EQ(machine->NameTexts[5]->text(), Text("Ada"));
}

TEST_F(SlotMachineTest, TheBoardTellsOfOthersAfterASpinThatTheServerRefuses) {
    code = ReturnCode::NotEnoughGold;
    // Not spin(), which would wait for the answer. The board is held back from the click on, and
    // the refusal has to let it go although no reel has run.
    machine->spinButton->click();
    hearOf({win("Ada", 7000)});  // before the answer
    EXPECT_NE(machine->NameTexts[0]->text(), Text("Ada"));
    settle();
    EXPECT_EQ(machine->NameTexts[0]->text(), Text("Ada"));
}

TEST_F(SlotMachineTest, TheNewsShowEachWinnerOnce) {
    auto news = w.find<C_SpinHelper>();
    hub.SpinRewardNtf->Publish("Ada", 50);
    hub.SpinRewardNtf->Publish("Bo", 300);
    std::string lines;
    // Two pieces of news and four turns, so the last two must be empty and not repeat a winner.
    for (int i = 0; i < 4; ++i) {
        pass(news->delay);
        lines += news->gameNewFeed->text().str() + "|";
    }
    EXPECT_EQ(lines, "Ada won 50 gold at the slot machine|Bo won 300 gold at the slot machine|||");
}

}
