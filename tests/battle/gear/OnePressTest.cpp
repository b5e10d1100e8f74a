#include "config/model/Events.h"
#include "config/model/Mail.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "net/api/ServerCall.h"
#include "state/queries/Weapons.h"
#include "tests/battle/gear/ArmouryTest.h"
#include "widgets/ServerRequest.h"

namespace game {

// An impatient player presses each button that orders something three times within a second.
class OnePressTest : public ArmouryTest, public testing::WithParamInterface<int> {
protected:
    OnePressTest() { range.inStep = false; }  // answers take their time

    void enterWithClaims() {
        enter(90'000);
        range.server().between([](server::Store& store, GameConfig& config) {
            auto& offers = *config.EventConfig;  // a gun, whatever the day
            offers.DailyEvent = offers.GoldEvent = offers.SpecialEvent = nullptr;
            for (auto& group : offers.WeaponEvent)
                for (auto& event : group->Events.copy())
                    if (!event->Id) group->Events.remove(event);
            auto player = store.load(store.playersOf(Config::DeviceID.str()).at(0));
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
        api::renewAccount();
    }
    void undoQuests() {
        range.server().between([](server::Store& store, auto&) {
            auto player = store.load(store.playersOf(Config::DeviceID.str()).at(0));
            for (auto& quest : player->DailyQuests) quest->Done = quest->AlreadyClaimRewards = false;
            store.save(player);
            return 0;
        });
        api::renewAccount();
    }
    // That the server has carried out.
    int orders(const char* operation) {
        return range.server().between([operation](server::Store& store, auto&) {
            auto rows = store.database.query("SELECT count(*) FROM answer WHERE request LIKE ?",
                                             std::string_view("%/" + std::string(operation) + "/"));
            return rows.next() ? int(rows.number(0)) : 0;
        });
    }
};

TEST_P(OnePressTest, IsOneOrderHoweverLateItsAnswerComes) {
    struct Case {
        const char* operation;
        std::function<void()> open;
        std::vector<const char*> way;  // to the button, which is the last
    };
    enterWithClaims();
    auto& m = menus();
    auto& config = *ConfigDataHelper::data;
    const Case cases[]{
        {"UpdateCash", [&] { m.ShowShopCash(ShopTab::Tabs::Cash, 0); }, {"C1/buyBtn"}},
        {"BuyEnergy", [&] { m.ShowEnergy(); }, {"Ways/Gold"}},
        {"BuyAmmo", [&] { m.ShowPopupBuyAmmo(ConfigDataHelper::GetWeaponById(38)); }, {"ammoGoldButton"}},
        {"BuyTicket", [&] { m.ShowPopupBuyTicket(config.Tickets[0]); }, {"goldBtn"}},
        {"BuyBooster", [&] { m.ShowPopupBuyBooster(config.Boosters[0]); }, {"goldBtn"}},
        {"BuyWeapon", [&] { m.ShowArsenalWithTab(27, ArsenalTab::Machine); }, {"goldButton"}},
        {"BuyWeapon", [&] { m.ShowArsenalAccessory(29); }, {"Offer/Gold"}},
        {"UpgradeWeapon", [&] { m.ShowArsenalAccessory(26); }, {"Muzzle/Name", "Offer/Gold"}},
        {"BuyTurret", [&] { m.ShowArsenalTurret(3); }, {"goldButton"}},
        {"UpgradeTurret", [&] { m.ShowArsenalTurret(1); }, {"goldUpgradeButton"}},
        {"BuyArmor", [&] { m.ShowArsenalShield(1); }, {"goldButton"}},
        {"UpgradeSupporter", [&] { m.ShowArsenalSupporter(1); }, {"goldUpgradeButton"}},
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
             m.ShowUpdateNameRegion();
             touch("Nickname");
             Input::get().type("Two");
         },
         {"ChangeNameButton", "btn_Ok"}},
        {"BuyWeapon", [&] { touch("Battle"); }, {"Rows/goldButton"}},  // for the mission
        {"BuyWeapon", [&] { m.ShowPopupOffer(); }, {"byWeaponBtn"}},
        {"EquipWeapon", [&] { m.ShowArsenalWithTab(27, ArsenalTab::Machine); }, {"equipButton"}},
        {"EquipTicket", [&] { m.ShowBackpack(); }, {"ticketTgl", "Item1", "equipBtn"}},
        {"UnlockUpgradeWeapon", [&] { m.ShowArsenalAccessory(26); }, {"Muzzle/Name", "Offer/Gold"}},
        {"UpgradeWeapon",
         [&] { m.ShowPopupUpgrade(26, AccessoryType::Muzzle, CollectItemType::Weapon); },
         {"cashButton"}},
        {"UnlockUpgradeTurret", [&] { m.ShowArsenalTurret(1); }, {"goldUpgradeButton"}},
        {"UpgradeAllTurret", [&] { m.ShowArsenalTurret(1); }, {"targetIndicator/Name", "upgradeAllButton"}},
        {"UpgradeAllSupporter",
         [&] { m.ShowArsenalSupporter(1); },
         {"targetIndicator/Name", "upgradeAllButton"}},
        {"UpgradeArmor", [&] { m.ShowArsenalShield(1); }, {"goldUpgradeButton"}},
        {"UnlockUpgradeArmor", [&] { m.ShowArsenalShield(1); }, {"goldUpgradeButton"}},
        {"UpgradeAllArmor", [&] { m.ShowArsenalShield(1); }, {"targetIndicator/Name", "upgradeAllButton"}},
        {"EquipTurret", [&] { m.ShowArsenalTurret(3); }, {"equipButton"}},
        {"BuyTurret", [&] { m.ShowArsenalWithTab(4, ArsenalTab::Turret); }, {"goldButton"}},
        {"EquipTurret", [&] { m.ShowArsenalWithTab(4, ArsenalTab::Turret); }, {"equipButton"}},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.operation);
        range.server().troubles.set(c.operation, {server::Trouble::Slow, GetParam(), 0, -1});
        int before = orders(c.operation);
        c.open();
        pass(1);
        for (auto* name : c.way)
            if (name != c.way.back()) touch(name);
        ASSERT_TRUE(until([&] { return shows(c.way.back()); })) << app::Seen().describe();
        pass(1);
        Vec2 at = app::Seen().find(c.way.back())->area.middle();
        for (int press = 0; press < 3; ++press) {
            Input::get().pointerDown(at);
            Input::get().pointerUp(at);
            pass(0.3);
        }
        EXPECT_TRUE(until([] { return !ServerRequestSigns::isWaiting(); }));
        pass(1);
        EXPECT_EQ(orders(c.operation) - before, 1) << app::Seen().describe();
        goHome();
    }
}

INSTANTIATE_TEST_SUITE_P(Milliseconds, OnePressTest, testing::Values(300, 1000));

}
