/*
 * Starts the game, gives its player a set level and purse, and holds the steps that tests of the
 * buying screens share. A test calls enter first: it writes the same money and level into the
 * server's store and into the client's account, so that both sides judge a purchase alike. After
 * that, account() tells what the client believes and goldOnServer() what the store holds, and
 * paysTheGoldItNames compares the two around a click.
 */
#pragma once
#include "account/C_DataManager.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/battle/session/SessionTest.h"
#include "widgets/items/PriceButton.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

// The menus of a rich player, against the server.
class ArmouryTest : public SessionTest {
protected:
    void enter(int gold) {
        program = &range.startGame("mission-21", {.recommended = false}, step, "out");
        program->setScreen({1280, 720});
        ASSERT_TRUE(until([] { return bool(world().findObject("E_LMainMenu")); }, 60));
        pass(3);
        // Closing one popup may uncover another, so each round looks again; a round that finds
        // none just lets time pass.
        for (int popups = 0; popups < 4; ++popups) {
            if (shows("E_LPopupDailyGift")) touch("hideBtn");
            if (shows("E_LPopupOffer") || shows("E_LPopupNewFeed")) Input::get().press(Key::Back);
            pass(1);
        }
        range.server().between([gold](server::Store& store, auto&) {
            auto player = store.load(store.playersOf(Config::DeviceID.str()).at(0));
            player->info().Cash = account().AccountInfo->Cash = 9'000'000;
            player->info().Gold = account().AccountInfo->Gold = gold;
            player->info().Level = account().AccountInfo->Level = Config::PlayerData->AccountLevel = 40;
            store.save(player);
            return 0;
        });
    }
    static C_UIManager& menus() { return *world().find<C_UIManager>(); }
    static GetAccountResponseData& account() { return *C_DataManager::GetAccountData(); }
    // As the menu does by itself.
    static void renewAccount() {
        api::doubtAccount();
        world().find<C_DataManager>()->RenewIfDue();
    }
    static bool isHome() {
        return menus().SocketI->GetCurrentLayer->Call()->object()->name() == "E_LMainMenu";
    }
    void goHome() {
        for (int screens = 0; screens < 5 && !isHome(); ++screens) {
            Input::get().press(Key::Back);
            pass(0.5);
        }
    }
    static bool sees(const char* text) { return app::Seen().findText(text); }
    int64_t goldOnServer() {
        return range.server().between([](server::Store& store, auto&) {
            return int64_t(store.load(store.playersOf(Config::DeviceID.str()).at(0))->info().Gold);
        });
    }
    // The digits on the label are the price: "1,000" becomes 1000, and a purse of 90,000 must end
    // at 89,000. However many clicks are asked for, one price may go. The wait ends when the
    // client's gold differs from the server's earlier amount, so an offer that costs nothing fails
    // here.
    void paysTheGoldItNames(const Ref<PriceButton>& offer, int clicks = 1) {
        pass(1.5);
        ASSERT_TRUE(offer->isRunning()) << app::Seen().describe();
        std::string price = offer->priceText->text().str();
        std::erase_if(price, [](unsigned char c) { return !std::isdigit(c); });
        int64_t before = goldOnServer();
        while (clicks--) offer->button->click();
        ASSERT_TRUE(until([&] { return account().AccountInfo->Gold != before; }));
        pass(1.5);
        EXPECT_EQ(before - goldOnServer(), std::stoi(price));
        EXPECT_EQ(account().AccountInfo->Gold, goldOnServer());
    }
};

}
