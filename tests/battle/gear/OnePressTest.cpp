/*
 * Presses each ordering button again and again while the server is slow to answer, and checks that
 * one order was carried out and one price paid. enterWithClaims prepares a player with gifts,
 * finished quests and offers in the store and then renews the client's account from it. The test
 * then walks through a table of cases in one session: it slows the operation, opens the screen,
 * presses, and compares the server's record of orders and its purse from before and after. The
 * whole table runs once for each delay.
 */
#include "config/model/Events.h"
#include "config/model/Mail.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "net/api/ServerCall.h"
#include "state/queries/Weapons.h"
#include "tests/battle/gear/ArmouryTest.h"
#include "widgets/ServerRequest.h"

namespace game {

// An impatient player presses each button that orders something on and on, until a moment after the answer.
// What one names is the price that goes.
class OnePressTest : public ArmouryTest, public testing::WithParamInterface<int> {
protected:
    OnePressTest() { range.inStep = false; }  // answers take their time

    void enterWithClaims() {
        enter(90'000);
        range.server().between([](server::Store& store, GameConfig& config) {
            auto& offers = *config.EventConfig;  // a gun, whatever the day
            offers.DailyEvent = offers.GoldEvent = offers.SpecialEvent = nullptr;
            // The inner loop walks a copy, because it removes events from the list itself.
            for (auto& group : offers.WeaponEvent)
                for (auto& event : group->Events.copy())
                    if (!event->Id) group->Events.remove(event);
            auto player = store.load(store.playersOf(Config::DeviceID.str()).at(0));
            // Finished but unclaimed quests give the claiming cases their buttons.
            for (auto& quests : {player->MainQuests, player->DailyQuests})
                for (auto& quest : quests) quest->Done = true;
            auto mail = make<MailReward>();
            mail->MailObjectID = "gift";
            mail->Title = mail->Message = "A gift";
            mail->TimeReceiveUTC = DateTime::utcNow();
            mail->Reward = {make<RewardItem>(RewardType::Currency, int(CurrencyId::Cash), 5, 5, 5)};
            player->Rewards.add(mail);
            auto goods = make<MailRewardIAP>();
            goods->MailObjectID = "goods";
            goods->Title = goods->Message = "Goods";
            goods->TimeReceiveUTC = DateTime::utcNow();
            goods->Reward = mail->Reward;
            player->Purchases.add(goods);
            player->info().TotalDayPlay = 2;  // offers begin on the second day
            player->Energy->Amount = 1;
            store.save(player);
            return 0;
        });
        // So far just the store has changed; the client learns of the gifts and quests when it
        // renews its account.
        renewAccount();
    }
    // The case that swaps a daily quest comes after those that claimed them, so the quests are
    // made open again first.
    void undoQuests() {
        range.server().between([](server::Store& store, auto&) {
            auto player = store.load(store.playersOf(Config::DeviceID.str()).at(0));
            for (auto& quest : player->DailyQuests) quest->Done = quest->AlreadyClaimRewards = false;
            store.save(player);
            return 0;
        });
        renewAccount();
    }
    // Both amounts come from one load, so they belong to the same moment.
    std::pair<int64_t, int64_t> purse() {  // on the server: gold, cash
        return range.server().between([](server::Store& store, auto&) {
            auto& info = store.load(store.playersOf(Config::DeviceID.str()).at(0))->info();
            return std::pair{info.Gold, info.Cash};
        });
    }
    // A PriceButton gives its price label alone. For other buttons the digits of all labels below
    // are joined, so "2" and "50" would read as 250: a case that names a cost needs a button with
    // no other number on it. Without a digit the result is 0.
    static int64_t priceOn(const SceneObject& button) {
        auto offer = button.get<PriceButton>();
        std::string text;
        for (auto& label : offer ? List{offer->priceText} : button.getAllBelow<Label>())
            text += label->text().str();
        std::erase_if(text, [](unsigned char c) { return !std::isdigit(c); });
        return text.empty() ? 0 : std::stoll(text);
    }
    // That the server has carried out.
    int orders(const char* operation) {
        // The slashes on both sides keep operations apart whose names contain each other: asking
        // for UpgradeWeapon must not count UnlockUpgradeWeapon.
        return range.server().between([operation](server::Store& store, auto&) {
            auto rows = store.database.query("SELECT count(*) FROM answer WHERE request LIKE ?",
                                             std::string_view("%/" + std::string(operation) + "/"));
            return rows.next() ? int(rows.number(0)) : 0;
        });
    }
};

TEST_P(OnePressTest, IsOneOrderHoweverLateItsAnswerComes) {
    // Nothing is zero, so the price check is skipped for such cases. Some of them still take
    // money, but not by a price that is read from the button.
    enum Costs { Nothing, Gold, Cash };
    struct Case {
        const char* operation;
        std::function<void()> open;
        std::vector<const char*> way;  // to the button, which is the last
        Costs costs = Nothing;         // that the button names
    };
    enterWithClaims();
    auto& m = menus();
    auto& config = *ConfigDataHelper::data;
    // The order matters, as later cases live on what earlier ones did. Weapon 27 is equipped after
    // it was bought, the wait of turret 1 is skipped after the upgrade that started it, and turret
    // 3 is equipped once it is owned. A new case may not spend, finish or equip what a later one
    // needs.
    const Case cases[]{
        {"UpdateCash", [&] { m.ShowShopCash(ShopTab::Tabs::Cash, 0); }, {"C1/buyBtn"}},
        {"BuyEnergy", [&] { m.ShowEnergy(); }, {"Ways/Gold"}},
        {"BuyAmmo",
         [&] { m.ShowPopupBuyAmmo(ConfigDataHelper::GetWeaponById(38)); },
         {"ammoGoldButton"},
         Gold},
        {"BuyTicket", [&] { m.ShowPopupBuyTicket(config.Tickets[0]); }, {"addBtn", "goldBtn"}, Gold},
        {"BuyBooster", [&] { m.ShowPopupBuyBooster(config.Boosters[0]); }, {"addBtn", "goldBtn"}, Gold},
        {"BuyWeapon", [&] { m.ShowArsenalWithTab(27, ArsenalTab::Machine); }, {"goldButton"}, Gold},
        {"BuyWeapon", [&] { m.ShowArsenalAccessory(29); }, {"Offer/Gold"}, Gold},
        {"UpgradeWeapon", [&] { m.ShowArsenalAccessory(26); }, {"Muzzle/Name", "Offer/Gold"}, Gold},
        {"BuyTurret", [&] { m.ShowArsenalTurret(3); }, {"goldButton"}, Gold},
        {"UpgradeTurret", [&] { m.ShowArsenalTurret(1); }, {"goldUpgradeButton"}, Gold},
        {"BuyArmor", [&] { m.ShowArsenalShield(1); }, {"goldButton"}, Gold},
        {"UpgradeSupporter", [&] { m.ShowArsenalSupporter(1); }, {"goldUpgradeButton"}, Gold},
        {"Spin", [&] { m.ShowSlotMachine(); }, {"Spin"}},
        {"BuyAvatar", [&] { m.ShowUpdateNameRegion(); }, {"Avatar8", "BuyButton"}},
        {"ClaimRewardsMainQuest", [&] { m.ShowQuest(); }, {"ClaimBtn"}},
        {"ClaimRewardsDailyQuest", [&] { m.ShowQuest(); }, {"dailyQuestToggle", "ClaimBtn"}},
        {"ClaimRewardsBigQuest", [&] { m.ShowDailyQuest(); }, {"ClaimBtn"}},
        {"ClaimMailReward", [&] { m.ShowMailBox(1); }, {"Rewards", "ToggleBtn", "ClaimBtn"}},
        {"ClaimDailyGift", [&] { m.ShowDailyGift(); }, {"ClaimBtn"}},
        {"ClaimMailPurchase", [&] { m.ShowMailBox(1); }, {"Purchases", "ToggleBtn", "ClaimBtn"}},
        {"ChangeDailyQuest",
         [&] {
             undoQuests();
             m.ShowQuest();
         },
         {"dailyQuestToggle", "ChangeBtn", "btn_Action"}},
        {"UpdateNicknameAndRegionWithGold",
         [&] {
             // The new name has to be typed before the button that orders the change is pressed,
             // so this belongs to opening.
             m.ShowUpdateNameRegion();
             touch("Nickname");
             Input::get().type("Two");
         },
         {"ChangeNameButton", "btn_Ok"}},
        {"BuyWeapon", [&] { touch("Battle"); }, {"Rows/goldButton"}, Gold},  // for the mission
        {"BuyWeapon", [&] { m.ShowPopupOffer(); }, {"byWeaponBtn"}},
        {"EquipWeapon", [&] { m.ShowArsenalWithTab(27, ArsenalTab::Machine); }, {"equipButton"}},
        {"EquipTicket", [&] { m.ShowBackpack(); }, {"ticketTgl", "Item1", "equipBtn"}},
        {"UnlockUpgradeWeapon", [&] { m.ShowArsenalAccessory(26); }, {"Muzzle/Name", "skipButton"}, Gold},
        {"UpgradeWeapon",
         [&] { m.ShowPopupUpgrade(26, AccessoryType::Muzzle, CollectItemType::Weapon); },
         {"cashButton"},
         Cash},
        {"UnlockUpgradeTurret", [&] { m.ShowArsenalTurret(1); }, {"skipButton"}, Gold},
        {"UpgradeAllTurret",
         [&] { m.ShowArsenalTurret(1); },
         {"targetIndicator/Name", "upgradeAllButton"},
         Gold},
        {"UpgradeAllSupporter",
         [&] { m.ShowArsenalSupporter(1); },
         {"targetIndicator/Name", "upgradeAllButton"},
         Gold},
        {"UpgradeArmor", [&] { m.ShowArsenalShield(1); }, {"goldUpgradeButton"}, Gold},
        {"UnlockUpgradeArmor", [&] { m.ShowArsenalShield(1); }, {"skipButton"}, Gold},
        {"UpgradeAllArmor",
         [&] { m.ShowArsenalShield(1); },
         {"targetIndicator/Name", "upgradeAllButton"},
         Gold},
        {"EquipTurret", [&] { m.ShowArsenalTurret(3); }, {"equipButton"}},
        {"BuyTurret", [&] { m.ShowArsenalWithTab(4, ArsenalTab::Turret); }, {"goldButton"}, Gold},
        {"EquipTurret", [&] { m.ShowArsenalWithTab(4, ArsenalTab::Turret); }, {"equipButton"}},
        {"BuyAmmo",
         [&] { m.ShowPopupBuyAmmo(ConfigDataHelper::GetWeaponById(38)); },
         {"addConfigButton", "ammoCashButton"},
         Cash},
        {"BuyTicket", [&] { m.ShowPopupBuyTicket(config.Tickets[0]); }, {"cashBtn"}, Cash},
        {"BuyBooster", [&] { m.ShowPopupBuyBooster(config.Boosters[0]); }, {"cashBtn"}, Cash},
        {"BuyWeapon", [&] { m.ShowArsenalWithTab(32, ArsenalTab::Machine); }, {"cashButton"}, Cash},
        {"BuyWeapon", [&] { m.ShowArsenalAccessory(42); }, {"Offer/Cash"}, Cash},
        {"UnlockUpgradeWeapon", [&] { m.ShowArsenalAccessory(42); }, {"Full/Name", "Offer/Gold"}, Gold},
        {"BuyTurret", [&] { m.ShowArsenalTurret(2); }, {"cashButton"}, Cash},
        {"UpgradeTurret",
         [&] { m.ShowPopupUpgrade(2, AccessoryType::Undefined, CollectItemType::Turret); },
         {"cashButton"},
         Cash},
        {"BuyArmor", [&] { m.ShowArsenalShield(6); }, {"cashButton"}, Cash},
        {"UpgradeArmor",
         [&] { m.ShowPopupUpgrade(6, AccessoryType::Undefined, CollectItemType::Armor); },
         {"cashButton"},
         Cash},
        {"UpgradeSupporter",
         [&] { m.ShowPopupUpgrade(2, AccessoryType::Undefined, CollectItemType::Supporter); },
         {"cashButton"},
         Cash},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.operation);
        // The delay is set before the screen opens, so that it holds from the first press on.
        range.server().troubles.set(c.operation, {server::Trouble::Slow, GetParam(), 0, -1});
        // Operations such as BuyWeapon appear in several cases, so what counts is the difference
        // and not the total.
        int before = orders(c.operation);
        c.open();
        pass(1);
        // The last button is left untouched here, since the presses on it are what is measured.
        for (auto* name : c.way)
            if (name != c.way.back()) touch(name);
        ASSERT_TRUE(until([&] { return shows(c.way.back()); })) << app::Seen().describe();
        pass(1);
        // Place, price and purse are taken before the first press, because the answer may change
        // the screen. The button refers into this snapshot, which therefore has to outlive it.
        const app::Seen seen;
        auto& button = *seen.find(c.way.back());
        const int64_t price = priceOn(*button.object);
        const auto [gold, cash] = purse();
        Vec2 at = button.area.middle();
        // Presses go on for 600 ms beyond the delay. With 300 they fall at 0, 300 and 600, with
        // 1000 at 0, 300 and so on up to 1500, so at least one comes after the answer is due and
        // hits whatever stands there then.
        for (int milliseconds = 0; milliseconds < GetParam() + 600; milliseconds += 300) {
            Input::get().pointerDown(at);
            Input::get().pointerUp(at);
            pass(0.3);
        }
        // A second order, if one had been sent, gets the time to be carried out and counted.
        EXPECT_TRUE(until([] { return !ServerRequestSigns::isWaiting(); }));
        pass(1);
        EXPECT_EQ(orders(c.operation) - before, 1) << app::Seen().describe();
        if (c.costs) {
            // The comparison yields 1 or 0, so the price is taken from one currency and the other
            // must be untouched. A gun for 1,000 gold has to leave the cash exactly as it was.
            EXPECT_EQ(purse(), std::pair(gold - (c.costs == Gold) * price, cash - (c.costs == Cash) * price));
            // A price read as 0 would let the line above pass with nothing paid.
            EXPECT_GT(price, 0);
        }
        // The next case starts from the main menu; the one that touches "Battle" depends on it.
        goHome();
    }
}

// One answer comes about as fast as the second press, the other after several presses have gone
// unanswered.
INSTANTIATE_TEST_SUITE_P(Milliseconds, OnePressTest, testing::Values(300, 1000));

}
