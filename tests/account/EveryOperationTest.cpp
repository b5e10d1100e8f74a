/*
 * Plays whole sequences of a player's requests against a test server and compares the outcome on
 * both sides. Most tests hand a list of steps to play(), which runs them in order and checks the
 * return code, the change in gold and cash, the agreement of game and server, and what the
 * listeners were last told. The steps share one account, so a step relies on what earlier ones
 * bought, equipped or used up. Where a situation cannot be reached by playing, a test changes the
 * server's store or config through server->between() and lets the game fetch the result.
 */
#include "config/model/Adverts.h"
#include "config/model/Chests.h"
#include "config/model/Damage.h"
#include "config/model/Events.h"
#include "config/model/Leaderboards.h"
#include "config/model/Pickups.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/model/Supporters.h"
#include "config/model/Upgrades.h"
#include "config/model/Versions.h"
#include "config/model/Weapons.h"
#include "engine/net/Http.h"
#include "engine/thread/Future.h"
#include "tests/account/AccountSession.h"
#include "tests/support/Frames.h"

using namespace game;
using enum ReturnCode;

// All that screens ask for, as a player might do it one after the other. Each step says what the server
// answers and what it does to gold and cash; after each the game and the server must agree on the whole
// account.
struct Step {
    // Goes into the trace, so that a failed check names its step.
    const char* what;
    std::function<ReturnCode()> run;
    // Refusals must name their code here; a step without one has to succeed.
    ReturnCode code = OK;
    // Signed differences, not balances: -50 means that 50 were paid. Left at 0 they demand that
    // the step leaves the balance alone, so a refusal that still takes money fails.
    int gold = 0, cash = 0;
};

// Adds to the session what a listening screen would know. The listeners write down the last
// announcement, and expectShown() holds it against the cached account.
class EveryOperation : public AccountSession {
protected:
    // The listeners are added before any step runs, so no announcement of a step is missed. They
    // capture this and write straight into the fields below.
    EveryOperation() {
        screens.OnCurrencyChanged->AddListener([this](int64_t gold, int64_t cash) { shown = {gold, cash}; });
        screens.OnWeaponChanged->AddListener([this](auto weapons) { shownWeapons = weapons; });
        screens.OnArmorChanged->AddListener([this](auto armors) { shownArmors = armors; });
        screens.OnTurretChanged->AddListener([this](auto turrets) { shownTurrets = turrets; });
    }
    // Gold first, then cash, as the listener gets them. play() fills it before its first step.
    std::pair<int64_t, int64_t> shown;
    // Stays unset until weapons are announced for the first time, which expectShown() takes as
    // nothing to compare. The same holds for armour and turrets.
    List<Ref<WeaponInfo>> shownWeapons;
    List<Ref<ArmorInfo>> shownArmors;
    List<Ref<TurretInfo>> shownTurrets;
    // Screens that only listen show what the account holds.
    void expectShown() {
        // Read anew at each check, since a reload may have put another account object in place of
        // the one seen before.
        auto& mine = *C_DataManager::GetAccountData();
        // Compared after each step, also after those that cost nothing. A balance that changes
        // without an announcement is therefore found at once.
        EXPECT_EQ(shown, std::pair(info().Gold, info().Cash));
        // Before the first announcement there is nothing to compare. From then on the list has to
        // match after each step, so a later change that is not announced fails too.
        if (shownWeapons) EXPECT_EQ(shownWeapons, mine.WeaponInfos);
        if (shownArmors) EXPECT_EQ(shownArmors, mine.ArmorInfos);
        if (shownTurrets) EXPECT_EQ(shownTurrets, mine.TurretInfos);
    }

    // An operation may return no response at all. That becomes the value-initialised code instead
    // of a null access, and the comparison in play() goes on with it.
    template <class T> static ReturnCode code(const Response<T>& response) {
        return response ? response->ReturnCode : ReturnCode();
    }
    // Runs the steps in the given order on the same account. The balances are read before and
    // after each step, so expected amounts are per step and need no running total.
    void play(std::initializer_list<Step> steps) {
        // Nothing has been announced yet when a test begins, and a test may have changed the
        // balance between two calls of play(). Without this start value a first step that costs
        // nothing would fail in expectShown().
        shown = {info().Gold, info().Cash};
        for (auto& step : steps) {
            SCOPED_TRACE(step.what);
            // Must be read before run(), which changes the same account that info() shows.
            int64_t gold = info().Gold, cash = info().Cash;
            // Compared as numbers, so a failure prints both codes.
            EXPECT_EQ(int(step.run()), int(step.code));
            EXPECT_EQ(info().Gold - gold, step.gold);
            EXPECT_EQ(info().Cash - cash, step.cash);
            // Comes after the step has put its rewards into the cached account. A step that gets a
            // reward from the server and does not book it in the game fails here.
            expectAgreement();
            expectShown();
            // Later steps build on this one, so their failures would say nothing new. HasFailure()
            // also sees failures from before play(); then the list ends after its first step.
            if (HasFailure()) return;
        }
    }
};

// The operation of that name as screens ask it, with a request of one record or with plain values.
#define ASK(operation, request, json) [this] { return code(screens.operation->Call(of<request>(json))); }
// The arguments are evaluated when the step runs, not when the list is built. The lambda captures
// this alone, so local variables of a test cannot be passed; those steps write their own lambda.
#define CALL(operation, ...) [this] { return code(screens.operation->Call(__VA_ARGS__)); }

// Takes one gun from its purchase to the end of its muzzle upgrades, with the refusals on the way.
TEST_F(EveryOperation, Weapons) {
    // Has to come before the first purchase, as the prices expected below are those after the
    // first day.
    passFirstDay();
    // The order matters: equipping needs the purchase, and a second muzzle level has to wait for
    // the first. Twenty rounds cost 10 gold, half a coin each, so a single round comes to less
    // than one coin and is refused. The advert takes 3 minutes off a wait of 10, and the other 7
    // cost 70 cash, 10 a minute. AccessoryType 13 stands for all parts together: after its 60 gold
    // the muzzle is complete too, which the last step shows.
    play({{"for gold", ASK(BuyWeapon, BuyWeaponRequestData, R"({"WeaponID":1})"), OK, -50},
          {"on offer", ASK(BuyWeapon, BuyWeaponRequestData, R"({"WeaponID":7})"), OK, -84},
          {"not sold", ASK(BuyWeapon, BuyWeaponRequestData, R"({"WeaponID":28})"), LockedItem},
          {"not yet", ASK(BuyWeapon, BuyWeaponRequestData, R"({"WeaponID":27,"CashBy":true})"), LockedItem},
          {"unknown", ASK(BuyWeapon, BuyWeaponRequestData, R"({"WeaponID":99})"), InvalidArguments},
          {"equip", CALL(EquipWeapon, 7)},
          {"not owned", CALL(EquipWeapon, 27), InvalidArguments},
          {"rounds", ASK(BuyAmmo, BuyAmmoRequestData, R"({"WeaponID":7,"AccessoryType":9,"Scale":20})"), OK,
           -10},
          {"for cash",
           ASK(BuyAmmo, BuyAmmoRequestData, R"({"WeaponID":7,"AccessoryType":9,"Scale":5,"CashBy":true})"),
           OK, 0, -50},
          {"too few to cost anything",
           ASK(BuyAmmo, BuyAmmoRequestData, R"({"WeaponID":7,"AccessoryType":9,"Scale":1})"),
           AmountOutOfBounds},
          {"takes none", ASK(BuyAmmo, BuyAmmoRequestData, R"({"WeaponID":1,"AccessoryType":9,"Scale":5})"),
           InvalidArguments},
          {"scope", ASK(UpgradeWeapon, UpgradeWeaponRequestData, R"({"WeaponID":1,"AccessoryType":5})"), OK,
           -10},
          {"set scope", CALL(EquipScope, 1, 1)},
          {"too high", CALL(EquipScope, 1, 2), AmountOutOfBounds},
          {"muzzle", ASK(UpgradeWeapon, UpgradeWeaponRequestData, R"({"WeaponID":1,"AccessoryType":1})"), OK,
           -5},
          {"must wait", ASK(UpgradeWeapon, UpgradeWeaponRequestData, R"({"WeaponID":1,"AccessoryType":1})"),
           UnsatisfyCondition},
          {"advert", ASK(UnlockUpgradeWeapon, UnlockUpgradeWeaponRequestData,
                         R"({"WeaponID":1,"AccessoryType":1,"AdmobBy":true})")},
          {"3 of 10 minutes gone",
           ASK(UnlockUpgradeWeapon, UnlockUpgradeWeaponRequestData,
               R"({"WeaponID":1,"AccessoryType":1,"CashBy":true})"),
           OK, 0, -70},
          {"nothing to wait for",
           ASK(UnlockUpgradeWeapon, UnlockUpgradeWeaponRequestData, R"({"WeaponID":1,"AccessoryType":1})"),
           UnsatisfyCondition},
          {"chance",
           ASK(AdUpgradeRateWeapon, AdUpgradeRateWeaponRequestData, R"({"WeaponID":1,"AccessoryType":1})")},
          {"for cash",
           ASK(UpgradeWeapon, UpgradeWeaponRequestData, R"({"WeaponID":1,"AccessoryType":1,"CashBy":true})"),
           OK, 0, -100},
          {"gold only",
           ASK(UpgradeWeapon, UpgradeWeaponRequestData, R"({"WeaponID":1,"AccessoryType":1,"CashBy":true})"),
           LockedItem},
          {"all at once",
           ASK(UnlockUpgradeWeapon, UnlockUpgradeWeaponRequestData, R"({"WeaponID":1,"AccessoryType":13})"),
           OK, -60},
          {"complete", ASK(UpgradeWeapon, UpgradeWeaponRequestData, R"({"WeaponID":1,"AccessoryType":1})"),
           AmountOutOfBounds}});
}

// Armour, turrets and supporters share the pattern of buying, equipping and upgrading, but differ
// in details that the steps pin down.
TEST_F(EveryOperation, ArmourTurretsAndSupporters) {
    // Buying what is owned succeeds and costs nothing, whichever currency is named. Equipping is a
    // switch: helmet 2 replaces helmet 1, and the same call again takes it off. The wait for
    // armour is paid with 14 gold although the request says CashBy, and the cash stays as it was.
    // Upgrading the rest costs 80 after a first level was bought singly; once all levels are
    // there, a further upgrade is out of bounds.
    play({{"helmet", CALL(BuyArmor, 1, false), OK, -30},
          {"other helmet", CALL(BuyArmor, 2, true), OK, 0, -400},
          {"owned", CALL(BuyArmor, 1, false)},
          {"on", CALL(EquipArmor, 1)},
          {"instead", CALL(EquipArmor, 2)},
          {"off", CALL(EquipArmor, 2)},
          {"not owned", CALL(EquipArmor, 5), InvalidArguments},
          {"chance", ASK(AdUpgradeRateArmor, AdUpgradeRateArmorRequestData, R"({"ArmorID":1})")},
          {"upgrade", ASK(UpgradeArmor, UpgradeArmorRequestData, R"({"ArmorID":1})"), OK, -20},
          {"must wait", ASK(UpgradeArmor, UpgradeArmorRequestData, R"({"ArmorID":1})"), UnsatisfyCondition},
          {"gold for cash",
           ASK(UnlockUpgradeArmor, UnlockUpgradeArmorRequestData, R"({"ItemID":1,"CashBy":true})"), OK, -14},
          {"the rest", ASK(UpgradeAllArmor, UpgradeAllArmorRequestData, R"({"ArmorID":1})"), OK, -80},
          {"complete", ASK(UpgradeAllArmor, UpgradeAllArmorRequestData, R"({"ArmorID":1})"),
           AmountOutOfBounds},

          {"turret", CALL(BuyTurret, 2, false), OK, -200},
          {"owned", CALL(BuyTurret, 2, true)},
          {"use it", CALL(EquipTurret, 2)},
          {"not owned", CALL(EquipTurret, 5), InvalidArguments},
          {"chance", ASK(AdUpgradeRateTurret, AdUpgradeRateTurretRequestData, R"({"ItemID":1})")},
          {"for cash", ASK(UpgradeTurret, UpgradeTurretRequestData, R"({"ItemID":1,"CashBy":true})"), OK, 0,
           -200},
          {"must wait", ASK(UpgradeTurret, UpgradeTurretRequestData, R"({"ItemID":1})"), UnsatisfyCondition},
          {"advert",
           ASK(UnlockUpgradeTurret, UnlockUpgradeTurretRequestData, R"({"ItemID":1,"AdmobBy":true})")},
          {"the rest", ASK(UpgradeAllTurret, UpgradeAllTurretRequestData, R"({"ItemID":1})"), OK, -80},

          {"supporter", ASK(UpgradeSupporter, UpgradeSupporterRequestData, R"({"ItemID":1})"), OK, -20},
          {"chance", ASK(AdUpgradeRateSupporter, AdUpgradeRateSupporterRequestData, R"({"ItemID":1})")},
          {"the rest", ASK(UpgradeAllSupporter, UpgradeAllSupporterRequestData, R"({"ItemID":1})"), OK, -80},
          {"complete", ASK(UpgradeSupporter, UpgradeSupporterRequestData, R"({"ItemID":1})"),
           AmountOutOfBounds}});
}

// The level that a supporter asks of the player holds for a single upgrade and for all at once.
TEST_F(EveryOperation, ASupporterIsUpgradedFromItsLevelOn) {
    // Far above the level of a new player, so both requests below are refused and take no gold.
    server->between([](auto&, GameConfig& config) { config.Supporters[0]->LevelUnlock = 99; });
    play({{"one level", ASK(UpgradeSupporter, UpgradeSupporterRequestData, R"({"ItemID":1})"), LockedItem},
          {"all", ASK(UpgradeAllSupporter, UpgradeAllSupporterRequestData, R"({"ItemID":1})"), LockedItem}});
}

// An upgrade for cash can be paid for and still not raise the level. The answer is OK all the
// same, so the code alone does not tell whether it worked; the level does.
TEST_F(EveryOperation, UpgradesForCashMayFail) {
    // With no entries left in this table the upgrades for cash below fail each time, so the test
    // does not depend on luck.
    server->between([](auto&, GameConfig& config) { config.GunPriceSystem->CashUpradeBase.clear(); });
    // The gun gets its first level for gold, then a try for cash. Both tries cost their full
    // price, 300 and 200, though neither brings a level.
    play({{"gold always succeeds",
           ASK(UpgradeWeapon, UpgradeWeaponRequestData, R"({"WeaponID":26,"AccessoryType":1})"), OK, -20},
          {"gun",
           ASK(UpgradeWeapon, UpgradeWeaponRequestData, R"({"WeaponID":26,"AccessoryType":1,"CashBy":true})"),
           OK, 0, -300},
          {"turret", ASK(UpgradeTurret, UpgradeTurretRequestData, R"({"ItemID":1,"CashBy":true})"), OK, 0,
           -200}});
    // The one level is that of the gold step; a successful try for cash would have made it 2.
    EXPECT_EQ(player()->Account->WeaponInfos[0]->AccessoryLevel[0], 1);
    // Still where it began, in spite of the 200 cash.
    EXPECT_EQ(player()->Account->TurretInfos[0]->Level, 0);
}

// Goes through what is used up: boosters, tickets and energy. The last part repeats the energy
// calls by the way that battles take.
TEST_F(EveryOperation, Supplies) {
    // Prices grow with the amount: two bandages make 10 gold, three of the other kind 30 cash.
    // Equipping a booster is a switch, so the same request leaves it behind and then takes it
    // along again. With full energy neither a purchase nor an advert is accepted, which is why the
    // energy is lowered before the next list.
    play(
        {{"bandages", ASK(BuyBooster, BuyBoosterRequestData, R"({"BoosterID":1,"Amount":2})"), OK, -10},
         {"for cash", ASK(BuyBooster, BuyBoosterRequestData, R"({"BoosterID":2,"Amount":3,"CashBy":true})"),
          OK, 0, -30},
         {"too dear", ASK(BuyBooster, BuyBoosterRequestData, R"({"BoosterID":1,"Amount":9999})"),
          NotEnoughGold},
         {"not for cash",
          ASK(BuyBooster, BuyBoosterRequestData, R"({"BoosterID":3,"Amount":1,"CashBy":true})"), LockedItem},
         {"leave them", ASK(EquipBooster, EquipBoosterRequestData, R"({"BoosterType":5})")},
         {"take them", ASK(EquipBooster, EquipBoosterRequestData, R"({"BoosterType":5})")},
         {"none owned", ASK(EquipBooster, EquipBoosterRequestData, R"({"BoosterType":9})"), InvalidArguments},

         {"tickets", ASK(BuyTicket, BuyTicketRequestData, R"({"TicketID":1,"Amount":2})"), OK, -12},
         {"of a supporter",
          ASK(BuyTicket, BuyTicketRequestData, R"({"TicketID":2,"Amount":1,"CashBy":true})"), OK, 0, -70},
         {"hidden", ASK(BuyTicket, BuyTicketRequestData, R"({"TicketID":3,"Amount":1})"), LockedItem},
         {"equip", ASK(EquipTicket, EquipTicketRequestData, R"({"TicketID":1})")},
         {"none owned", ASK(EquipTicket, EquipTicketRequestData, R"({"TicketID":3})"), InvalidArguments},

         {"full of energy", ASK(BuyEnergy, BuyEnergyRequestData, "{}"), FullEnergy},
         {"adverts neither", CALL(AdRewardFreeEnergy, "energy"), FullEnergy}});

    // Changes the stored player directly, behind the back of the game, whose cached energy is
    // still the full amount.
    server->between([&](server::Store& store, auto&) {
        auto tired = store.load(info().AccountID);
        tired->Energy->Amount = 10;
        store.save(tired);
    });
    // Brings the lowered energy into the game. Without it the two sides would disagree at the
    // first step below.
    account->GetEnergy(true);
    // The energy goes from 10 to 40 by the purchase and to 50 by the advert. A second advert at
    // once is refused. The pause of a minute brings one point back, and asking twice must not
    // count that minute twice.
    play({{"energy", ASK(BuyEnergy, BuyEnergyRequestData, "{}"), OK, -20},
          {"for an advert", CALL(AdRewardFreeEnergy, "energy")},
          {"too soon", CALL(AdRewardFreeEnergy, "energy"), AdNotReady},
          {"pause",
           [] {
               wait(1);
               return OK;
           }},
          {"one has come back", CALL(GetEnergy, true)},
          {"only one", CALL(GetEnergy, true)}});
    // The start, the purchase, the advert and the minute: 51.
    EXPECT_EQ(Config::PlayerData->Energy, 10 + 30 + 10 + 1);

    // Battle screens ask without messages, and hear of it through the player model.
    int told = 0;
    // Counts the announcements of the model, which must come once for each of the two calls below.
    Config::PlayerData->OnEnergyChanged->AddListener([&](auto) { ++told; });
    EXPECT_EQ(code(C_DataManager::StaticBuyEnergy(make<BuyEnergyRequestData>())), OK);
    // Possible again because the pause above lies between this advert and the one before.
    EXPECT_EQ(code(C_DataManager::StaticAdRewardFreeEnergy("energy")), OK);
    // 51 and the same two gains as before, 91 in all.
    EXPECT_EQ(Config::PlayerData->Energy, 51 + 30 + 10);
    EXPECT_EQ(told, 2);
    expectAgreement();
}

// Rewards are taken as the popups do it.
TEST_F(EveryOperation, Rewards) {
    // The game's own config, from which the steps take the rewards that belong to an answer.
    auto& c = *ConfigDataHelper::data;
    // The answer holds just the quantities; what they are quantities of stands in the config. Both
    // are put together and booked in the cached account, as the server has already booked its
    // side. After a refusal nothing is booked and Data is not touched.
    auto taken = [this](const auto& response, const List<Ref<RewardItem>>& items) {
        if (code(response) == OK) take(items, response->Data->QuantityReward);
        return code(response);
    };
    // The advert's name is part of the request; the reward is the first of the crate's list.
    auto crate = [&] {
        return taken(screens.AdRewardFreeCrate->Call("crate"), c.AdMobConfig->RewardFreeCrate->Rewards[0]);
    };
    auto gold = [&] {
        return taken(screens.AdRewardFreeGold->Call("gold"), c.AdMobConfig->RewardFreeGold->Reward);
    };
    auto gift = [&] { return taken(screens.ClaimDailyGift->Call(), c.DailyGiftConfig->Rewards[0]); };
    // Returns a step for one number of invitations. The id is copied into it, because the
    // parameter is gone by the time the step runs.
    auto invitations = [&](int id) {
        return [&, id] {
            // Ids start at 1 and the list at 0, so cycle 1 is InviteCycles[0].
            auto request = make<ClaimInviteCycleRequestData>();
            request->ID = id;
            return taken(screens.ClaimInviteCycle->Call(request),
                         c.InviteConfig->InviteCycles[id - 1]->Rewards);
        };
    };
    // Some answers name a bare amount and no item. This wraps it in a reward list, the form that
    // AddItemProcess() takes; it is gold unless the caller changes the item.
    auto win = [](int gold) {
        auto reward = make<RewardItem>();
        reward->RewardType = RewardType::Currency;
        reward->ItemId = int(CurrencyId::Gold);
        reward->Quantity = gold;
        return List<Ref<RewardItem>>{reward};
    };
    // The crate needs a minute between two adverts and comes twice a day, each time with 80 cash.
    // Gold comes once, and again after 361 minutes. The second gift is asked for with api::call,
    // past the screens, since the screens' operation would repeat its kept OK. The spin pays its
    // bet of 20 and wins 30, so the gold rises by 10.
    play({{"crate", crate, OK, 0, 80},
          {"too soon", crate, AdNotReady},
          {"pause",
           [] {
               wait(1);
               return OK;
           }},
          {"second crate", crate, OK, 0, 80},
          {"no more today", crate, CannotGetReward},
          {"gold", gold, OK, 2},
          {"only one", gold, CannotGetReward},
          {"hours later",
           [&] {
               // One minute more than six hours, so the waiting time is over and not just reached.
               wait(6 * 60 + 1);
               return gold();
           },
           OK, 2},
          {"trial map", CALL(AdRewardNewMap, "map")},
          {"only one", CALL(AdRewardNewMap, "map"), CannotGetReward},
          {"gift", gift, OK, 3},
          {"one a day", [] { return code(api::call(api::ClaimDailyGift)); }, AlreadyClaimRewards},
          {"reached", invitations(1), OK, 0, 11},
          {"not reached", invitations(2), UnsatisfyCondition},
          {"exchange",
           [&] {
               // The exchange answers with an amount of cash, so the gold item from win() is
               // turned into cash before it is booked. The step then ends 10 gold lower and 1000
               // cash higher.
               auto response = screens.UpdateCash->Call(1);
               auto cash = win(response->Data->CashReward);
               cash[0]->ItemId = int(CurrencyId::Cash);
               account->AddItemProcess(cash);
               return code(response);
           },
           OK, -10, 1000},
          {"no such offer", CALL(UpdateCash, 2), InvalidArguments},
          {"nothing for nothing", CALL(UpdateCash, 3), NotAllowed},
          {"spin",
           [&] {
               // The answer tells the win alone; the game adds it here, and the expected 10 is
               // what is left after the bet.
               auto response = screens.Spin->Call(of<SpinRequestData>(R"({"BetIndex":1})"));
               account->AddItemProcess(win(response->Data->Gold));
               return code(response);
           },
           OK, -20 + 30},
          {"spin for an advert",
           [&] {
               auto response = screens.Spin->Call(of<SpinRequestData>(R"({"Admob":true})"));
               --info().FreeAdSpinRemain;  // as the machine's screen does
               account->AddItemProcess(win(response->Data->Gold));
               return code(response);
           },
           OK, 15},
          {"once a day", ASK(Spin, SpinRequestData, R"({"Admob":true})"), CannotGetReward},
          {"no such bet", ASK(Spin, SpinRequestData, R"({"BetIndex":7})"), InvalidArguments},
          {"chests", CALL(GetChest)},
          {"not ready", ASK(OpenChest, OpenChestRequestData, R"({"Id":2})"), AdNotReady},
          {"no level up yet", CALL(LevelUpReward), UnsatisfyCondition}});
    // Filled by the chest step above. The check after opening reads the same data, so it has to be
    // there.
    EXPECT_TRUE(C_DataManager::GetChestResponseData);
    // With no level gained there is no answer at all, not one with an error code.
    EXPECT_EQ(screens.CheckLevelUp->Call(), nullptr);

    // One default kind and one that follows it leave no choice, so the place of chest 1 must go to
    // chest 2.
    c.ChestConfig->DefaultChest = {1};
    c.ChestConfig->NextChest = {2};
    auto opened = screens.OpenChest->Call(of<OpenChestRequestData>(R"({"Id":1})"));
    // Books the chest in the game from the first reward list of the config and the quantities of
    // the answer; the agreement at the end depends on it.
    take(c.ChestConfig->ChestItems[0]->Rewards[0], opened->Data->QuantityReward);
    EXPECT_EQ(C_DataManager::GetChestResponseData->Data->Chests[0]->Id, 2) << "the next kind takes its place";
    expectAgreement();
}

// Follows a main quest to its next stage, then the daily quests with their locks and the big
// chest.
TEST_F(EveryOperation, Quests) {
    // This answer is kept and looked at again further down: the game changes its list in place
    // while quests are done and claimed.
    auto main = screens.GetMainQuest->Call();
    ASSERT_TRUE(main && main->Data);
    EXPECT_EQ(main->Data->Quests.size(), 4);
    // A quest is named by three numbers. The stage is one of them, so this request no longer fits
    // once stage 1 has been claimed.
    auto first = R"({"ID":1,"InfoID":1,"AttributeID":1})";
    // Claims stage 1 and books its reward. It is called in three situations, so the request stays
    // the same and only the state of the quest differs.
    auto claim = [&] {
        auto response = screens.ClaimMainQuest->Call(of<ClaimQuestRequestData>(first));
        if (code(response) == OK)
            take(ConfigDataHelper::data->MainQuestAttributes[0]->Rewards, response->Data->QuantityReward);
        return code(response);
    };
    // The 2000 cash for a gun fulfil the quest without any message about quests, so both sides
    // must have counted the purchase. After the claim the same request is invalid, as that stage
    // is gone.
    play({{"not done", claim, UnfinishedQuest},
          {"spending cash counts", ASK(BuyWeapon, BuyWeaponRequestData, R"({"WeaponID":1,"CashBy":true})"),
           OK, 0, -2000},
          {"done", claim, OK, 7},
          {"gone", claim, InvalidArguments}});
    // The claimed quest leaves the list, and the next stage comes in the background some frames
    // later. It has to be an ASSERT, since the fourth entry is read next.
    ASSERT_TRUE(framesUntil([&] { return main->Data->Quests.size() == 4; })) << "the next stage follows";
    // The new stage stands at the end of the list, not in the place of the old one.
    EXPECT_EQ(main->Data->Quests[3]->QuestAttributeID, 2);
    // What was spent for stage 1 does not count for stage 2.
    EXPECT_EQ(main->Data->Quests[3]->Progress, 0) << "from nothing";
    // Compares all fields of all quests at once, in the order of the lists.
    EXPECT_EQ(codec::toJson(main->Data->Quests), codec::toJson(player()->MainQuests)) << "both count alike";

    auto daily = screens.GetDailyQuest->Call()->Data->Quests;
    ASSERT_EQ(daily.size(), 4);
    // Fills the three numbers of the i-th daily quest into any kind of request; the request types
    // differ but share these fields.
    auto name = [&](auto request, int i) {
        request->ID = daily[i]->ID;
        request->InfoID = daily[i]->QuestInfoID;
        request->AttributeID = daily[i]->QuestAttributeID;
        return request;
    };
    // Concerns the last of the four, which begins locked. The numbers are read at each call, not
    // once.
    auto change = [&] {
        return code(screens.ChangeDailyQuest->Call(name(make<ChangeDailyQuestRequestData>(), 3)));
    };
    // A locked quest cannot be exchanged; after unlocking, the same call succeeds. Neither a
    // single quest nor the chest pays out before it is done.
    play(
        {{"not while it is locked", change, NotAllowed},
         {"open the last",
          [&] { return code(screens.UnlockDailyQuest->Call(name(make<UnlockDailyQuestRequestData>(), 3))); }},
         {"another one", change},
         {"not done",
          [&] { return code(screens.ClaimDailyQuest->Call(name(make<ClaimQuestRequestData>(), 0))); },
          UnfinishedQuest},
         {"nor the chest", [&] { return code(screens.ClaimBigQuest->Call(nullptr)); }, UnfinishedQuest}});
    // Marks all daily quests as done on the server and locks the second, which tells a done quest
    // from a claimable one.
    server->between([&](server::Store& store, auto&) {
        auto busy = store.load(info().AccountID);
        for (auto& quest : busy->DailyQuests) quest->Done = true;
        busy->DailyQuests[1]->Locked = true;
        store.save(busy);
    });
    // The quest is done but not claimed, and an exchange would throw that away.
    EXPECT_EQ(change(), NotAllowed) << "its reward would be lost";
    auto locked = name(make<ClaimQuestRequestData>(), 1);
    // Done is not enough: while the quest is locked it counts as unfinished.
    EXPECT_EQ(code(screens.ClaimDailyQuest->Call(locked)), UnfinishedQuest);
    // The chest asks for done quests and does not mind that one of them is locked.
    auto chest = screens.ClaimBigQuest->Call(nullptr);
    EXPECT_EQ(codec::toJson(chest->Data->QuantityReward), "[25,900]") << "cash for the gun that is owned";
    // This answer brings the rewards themselves, so they are booked without the config.
    account->AddItemProcess(chest->Data->Rewards);
    EXPECT_TRUE(info().GetBigQuest);
    expectAgreement();
}

// Names first, with a second player to clash with, then avatars, profile and the reset of
// progress.
TEST_F(EveryOperation, NameAndProfile) {
    // UpdateRegion() has no argument for the country. This setting makes it answer Norway, which
    // is checked after the steps.
    C_ApiManager::region = "NO";
    // Another device, so a second player with a token of its own on the same server.
    Caller neighbour(server, "deviceID=neighbour");
    auto taken = of<UpdateNicknameAndRegionRequestData>(R"({"Nickname":"Quill","AvatarId":-1})");
    // Uses one request again and again with another name, sent as the neighbour.
    auto choose = [&](const char* name) {
        taken->Nickname = name;
        return neighbour(api::UpdateNicknameAndRegion, taken)->ReturnCode;
    };
    // While the neighbour has no experience, any number of names may follow each other here for
    // nothing.
    for (auto* name : {"Quill2", "Quill3", "Quill4"}) EXPECT_EQ(choose(name), OK) << "no answer had come";
    // One point of experience is enough to end that.
    server->between([&](server::Store& store, auto&) {
        auto veteran = store.load(store.entryOf(neighbour.token)->player);
        veteran->info().Exp = 1;
        store.save(veteran);
    });
    // One more change is granted after that, and it leaves the neighbour with the name Quill,
    // which the checks below need as taken.
    EXPECT_EQ(choose("Quill"), OK) << "the free change";
    EXPECT_EQ(choose("Quill5"), UnsatisfyCondition);
    // This operation does not sell names: beyond the free ones it refuses instead of charging.
    EXPECT_EQ(neighbour.gold(), 5000) << "nobody was asked";

    auto check = [&](Text name) {
        return [&, name] { return code(api->SocketO->CheckNickname->Call(name)); };
    };
    // Letters, digits and a dot are fine. "quill" clashes with "Quill", so case does not make a
    // name different. A space or a letter with an accent makes it unfit.
    play({{"free", check("Wren.07")},
          {"taken", check("quill"), AlreadyExisted},
          {"unfit", check("a b"), InvalidNickname},
          {"other letters", check("Wr\u00e9n"), InvalidNickname}});
    EXPECT_EQ(code(screens.UpdateNickNameAndRegion->Call("Wren.07", "Vietnam", 0)), OK);
    // The name was given on the server; the game sees it after loading the account anew.
    reload();
    EXPECT_EQ(info().NickName, "Wren.07");

    // Builds a step from the text of a request. The pointer may be copied into it because the
    // texts are literals.
    auto rename = [&](const char* json) {
        return [&, json] {
            return code(
                screens.UpdateNickNameAndRegionWithGold->Call(of<UpdateNicknameAndRegionRequestData>(json)));
        };
    };
    // The first change through this operation is free and the second costs 100. A name that is
    // taken costs nothing. Avatar 2 cannot be worn before it is bought; buying it again succeeds
    // without a second payment. Border 101 goes through the same call as the avatars.
    play({{"first change is free", rename(R"({"Nickname":"Wren08","AvatarId":-1,"BorderId":-1})")},
          {"then it costs", rename(R"({"Nickname":"Wren09","AvatarId":-1,"BorderId":-1})"), OK, -100},
          {"taken", rename(R"({"Nickname":"Quill","AvatarId":-1,"BorderId":-1})"), AlreadyExisted},
          {"region by address", CALL(UpdateRegion)},
          {"not bought", rename(R"({"AvatarId":2,"BorderId":-1})"), LockedItem},
          {"not for sale", CALL(BuyAvatar, 1), LockedItem},
          {"avatar", CALL(BuyAvatar, 2), OK, -30},
          {"again", CALL(BuyAvatar, 2)},
          {"border", CALL(BuyAvatar, 101), OK, -10},
          {"not yet", CALL(BuyAvatar, 3), LockedItem},
          {"sign-in", CALL(LinkDeviceToSocial, "wren", "", ConnectSocialType::Google)},
          {"balances", CALL(GetInfoCurrency)},
          {"profile", CALL(GetProfile)},
          {"favourite", ASK(UpdateWeaponEquipped, UpdateWeaponEquippedRequestData, R"({"ItemId":26})")},
          {"of nobody", ASK(GetOtherProfile, GetOtherProfileRequestData, R"({"AccountId":"x"})"),
           AccountIsInvalid},
          {"subscriptions", ASK(GetSubscription, GetSubscriptionRequestData, "{}")},
          {"no adverts", CALL(UpdateRemoveAd)}});
    // Follows from the "NO" set at the beginning.
    EXPECT_EQ(info().Region, "Norway");
    EXPECT_EQ(screens.GetProfile->Call()->Data->WeaponEquipped, 26);

    auto reset = make<UpdateProcessAccountRequestData>();
    reset->User = TestServer::user;
    reset->NickName = info().NickName;
    reset->Pass = TestServer::password;
    reset->NickName = "Quill";
    // User and password are right here, but the name is the neighbour's. The three must belong to
    // the same player.
    EXPECT_EQ(code(screens.UpdateProcessAccount->Call(reset)), NotAllowed) << "somebody else's progress";
    // Now the name fits and the password is missing, so the refusal below has this one cause.
    reset->Pass = nullptr;
    reset->NickName = info().NickName;
    // The password is set inside the second step, because both share one request: set before the
    // list, it would already be there in the first.
    play({{"wrong password", [&] { return code(screens.UpdateProcessAccount->Call(reset)); }, NotAllowed},
          {"progress forgotten", [&] {
               reset->Pass = TestServer::password;
               return code(screens.UpdateProcessAccount->Call(reset));
           }}});
}

// A new name or picture must reach the answers that screens already hold, not just those fetched
// later.
TEST_F(EveryOperation, IdentityShowsEverywhere) {
    EXPECT_EQ(code(screens.UpdateNickNameAndRegion->Call("Wren", "Vietnam", 0)), OK);
    reload();
    // This entry and the two boards are fetched before the change and kept, so the checks below
    // look at the very objects a screen would be showing.
    auto listed =
        screens.GetAccounts->Call(of<GetAccountRequestData>(R"({"DeviceId":"phone"})"))->Data->UserInfos[0];
    auto world = screens.GetLeaderboardWorld->Call(0)->Data;
    auto country = screens.GetLeaderboardCountry->Call(0, "Vietnam")->Data;
    // The request is built with the list and copied into the step.
    auto change = [&](const char* json) {
        auto request = of<UpdateNicknameAndRegionRequestData>(json);
        return [this, request] { return code(screens.UpdateNickNameAndRegionWithGold->Call(request)); };
    };
    // Free, as it is the first change of the name.
    play({{"free name", change(R"({"Nickname":"Wren2","AvatarId":1,"BorderId":-1})")}});
    for (auto& shown : {listed->Name, world->Leaderboards[0]->DisplayName, world->PlayerInfo->DisplayName,
                        country->Leaderboards[0]->DisplayName, Config::PlayerData->AccountName})
        EXPECT_EQ(shown, "Wren2");
    EXPECT_EQ(world->PlayerInfo->AvatarId, 1);
    // The same object as before: a new name is written into the kept board and does not make the
    // game ask again.
    EXPECT_EQ(screens.GetLeaderboardCountry->Call(0, "Vietnam")->Data, country) << "known";

    // Counts the announcements of a new balance in the next list.
    int payments = 0;
    screens.OnCurrencyChanged->AddListener([&](auto...) { ++payments; });
    // The first change of the region is free apart from that of the name. Afterwards both together
    // cost 150, and asking for what is already set costs nothing.
    play(
        {{"free region", change(R"({"Region":"Norway","AvatarId":-1,"BorderId":-1})")},
         {"both", change(R"({"Nickname":"Wren3","Region":"Vietnam","AvatarId":-1,"BorderId":-1})"), OK, -150},
         {"the same", change(R"({"Nickname":"Wren3","Region":"Vietnam","AvatarId":-1,"BorderId":-1})")}});
    // Just the step that cost 150 may announce a balance.
    EXPECT_EQ(payments, 1);
    // A new region changes who belongs on the country's board, so the kept one is dropped instead
    // of corrected.
    EXPECT_NE(screens.GetLeaderboardCountry->Call(0, "Vietnam")->Data, country) << "asked for anew";
}

TEST_F(EveryOperation, ProfileTellsWhoHasPaid) {
    // Has to happen before the profile is fetched, as the kept profile starts from this count of
    // 1.
    server->between([&](server::Store& store, auto&) {
        auto payer = store.load(info().AccountID);
        payer->Profile->PaymentCount = 1;
        store.save(payer);
    });
    auto& model = *Config::PlayerData;
    // A reference into the kept answer. The checks below see changes made to it in place, without
    // asking the server again.
    auto& profile = *screens.GetProfile->Call()->Data;
    EXPECT_TRUE(model.FirstPlay) << "no weapon was ever fired";
    EXPECT_TRUE(model.HavePurchase);
    // Counts one more payment in the kept profile, from 1 to 2.
    account->UpdateLastTimePaymentAsync();
    EXPECT_EQ(profile.PaymentCount, 2);
    // The same request twice: the first sets weapon 26, the second takes it back to 0.
    for (int shown : {26, 0}) {
        screens.UpdateWeaponEquipped->Call(of<UpdateWeaponEquippedRequestData>(R"({"ItemId":26})"));
        EXPECT_EQ(profile.WeaponEquipped, shown) << "chosen twice is none";
    }
}

// What cannot be had now may be had the next time; other refusals are kept as answers.
TEST_F(EveryOperation, RefusalsAreAskedAgain) {
    // Makes the named operation fail on the server. The second round of the loop gets OK though
    // nothing is reset, so such a trouble strikes once.
    auto refuse = [&](const char* operation) {
        server->troubles.set(operation, {server::Trouble::Code, int(InternalServerError)});
    };
    // Without this the account would come from what the game already holds, and the first round
    // would not meet the trouble.
    C_DataManager::ClearStaticData();
    refuse("GetAccount");
    refuse("ClaimDailyGift");
    // A kept refusal would show as a second InternalServerError here.
    for (auto expected : {InternalServerError, OK}) {
        EXPECT_EQ(code(screens.GetAccount->Call()), expected);
        EXPECT_EQ(code(screens.ClaimDailyGift->Call()), expected);
    }
    EXPECT_EQ(code(screens.ClaimDailyGift->Call()), OK) << "taken once; asking again changes nothing";
}

// An answer that was asked for by one account must not be stored once the game has moved on to
// another.
TEST_F(EveryOperation, LateAnswersDoNotReachAnotherAccount) {
    bool isThere = false;
    // Long enough for the account to be cleared while the answer is still on its way.
    server->troubles.set("GetTicket", {.milliseconds = 500});
    // Nothing may be known beforehand, or the call would have no reason to ask, and the last check
    // would find the old data.
    C_DataManager::GetTicketResponseData = nullptr;
    // In the background, because the call waits for its answer and this test has to act in the
    // meantime.
    startFuture([this] { return screens.GetTicket->Call(); })->onSuccess([&] { isThere = true; });
    // The request must really be under way. Cleared earlier, the data would be fetched for the new
    // state and the test would prove nothing.
    ASSERT_TRUE(framesUntil(engine::Http::isBusy));
    C_DataManager::ClearStaticData();
    // The caller still gets to its end; just the storing is left out.
    EXPECT_TRUE(framesUntil([&] { return isThere; }));
    EXPECT_FALSE(C_DataManager::GetTicketResponseData);
}

// Popups and battles put the same into the account; battles only leave out the lists of a weapon.
TEST_F(EveryOperation, GrantsGoIntoTheAccount) {
    auto& mine = *C_DataManager::GetAccountData();
    // Different kinds of rewards in one list, some with negative quantities. The null at the end
    // must be passed over without losing the others.
    auto rewards = codec::fromJson<List<Ref<RewardItem>>>(R"([
        {"RewardType":1,"ItemId":7,"Quantity":2},{"RewardType":1,"ItemId":27,"Quantity":-2},
        {"RewardType":11,"ItemId":2,"Quantity":1},{"RewardType":11,"ItemId":2,"Quantity":-1},
        {"RewardType":4,"ItemId":1,"Quantity":3},{"RewardType":4,"ItemId":2,"Quantity":5},{"RewardType":6,"ItemId":5,"Quantity":9},
        {"RewardType":3,"ItemId":5,"Quantity":4},{"RewardType":9,"Quantity":6},{"RewardType":10,"ItemId":2,"Quantity":7},
        {"RewardType":2,"ItemId":1,"Quantity":1},{"RewardType":5,"Quantity":50},null])");
    // Round 1 takes the way of popups and round 2 that of battles, with the same list. The round's
    // number is also the factor: gold must be 5003 and then 5006, so both ways have to add the
    // same.
    for (int time : {1, 2}) {
        time == 1 ? account->AddItemProcess(rewards) : C_DataManager::StaticAddItemProcess(rewards);
        // Two new entries a round: 3 weapons, then 5.
        EXPECT_EQ(mine.WeaponInfos.size(), 1 + 2 * time);
        EXPECT_EQ(mine.TurretInfos.size(), 1 + time);
        EXPECT_EQ(info().Gold, 5000 + 3 * time);
        // A round adds 6000 and 4000 for things that are owned, and 5 that the list grants
        // directly: 10,005.
        EXPECT_EQ(info().Cash, 100'000 + (2 * 3000 + 4000 + 5) * time) << "what is owned comes as cash";
        EXPECT_EQ(mine.BoosterInfos[0]->Amount, 3 + 4 * time);
        // Grants go beyond the full 100, to 106 and 112; they are not cut off there.
        EXPECT_EQ(Config::PlayerData->Energy, 100 + 6 * time);
        EXPECT_EQ(C_DataManager::GetTicketResponseData->Data->TicketInfos[0]->Amount, 7 * time);
        EXPECT_EQ(info().Exp, 0) << "the server tells of it";
    }
    // Entry 0 was there before, so entries 1 and 2 come from the popup's round and 3 and 4 from
    // the battle's.
    EXPECT_EQ(mine.WeaponInfos[1]->AmmoAmount.get(9), 5) << "with its first rounds";
    EXPECT_EQ(mine.WeaponInfos[1]->AccessoryLevel.size(), 11);
    // The first weapon of the battle's round, without the list that the popup's weapon has.
    EXPECT_TRUE(mine.WeaponInfos[3]->AccessoryLevel.isEmpty());
}

TEST_F(EveryOperation, Mail) {
    // A store purchase is delivered as mail, and quests count it.
    screens.GetMainQuest->Call();
    // What the store would report for a finished purchase. The transaction's id later serves as
    // the id of the mail.
    auto bought = of<OrvanePurchaseEventArgs>(
        R"({"purchasedProduct":{"transactionID":"t1","definition":{"id":"android.gold_small"}}})");
    C_ApiManager::LogIAP(bought);
    C_ApiManager::LogIAP(bought);  // reported twice, delivered once
    // Checks the quest on the server and puts in three messages: a reward that lasts a day from
    // now, one whose minute is long over because it has no time of receipt, and a piece of news.
    server->between([&](server::Store& store, auto& config) {
        auto owner = store.load(info().AccountID);
        EXPECT_TRUE(owner->MainQuests[3]->Done);
        auto reward = of<MailReward>(R"({"MailObjectID":"m1","LifeTime":"1.00:00:00"})");
        reward->TimeReceiveUTC = now_;
        reward->Reward = config.AdMobConfig->RewardFreeGold->Reward;
        owner->Rewards = {reward, of<MailReward>(R"({"MailObjectID":"old","LifeTime":"00:01:00"})")};
        owner->News = {of<MailNews>(R"({"MailObjectID":"n1"})")};
        store.save(owner);
    });
    // The three lists are fetched before anything is read or claimed. The same objects are checked
    // afterwards for their marks.
    auto news = screens.GetMailNews->Call()->Data->Mails;
    auto rewards = screens.GetMailRewards->Call()->Data->Mails;
    auto purchases = screens.GetMailPurchases->Call()->Data->Mails;
    // Two reports of one transaction make one mail. An ASSERT, as the first entry is used below.
    ASSERT_EQ(purchases.size(), 1);
    EXPECT_TRUE(Config::PlayerData->HavePurchase);

    Text confirmed;
    // Takes down which product the game releases to the store.
    screens.ConfirmPendingPurchase->AddListener([&](Text product) { confirmed = product; });
    // Makes a step that claims one mail. The mail is copied as a reference to the same object, so
    // the step books the reward as the claim has left it, and books nothing after a refusal.
    auto claim = [&](auto& message, const Ref<MailReward>& mail) {
        return [&, mail] {
            auto response = message->Call(mail->MailObjectID);
            if (code(response) == OK) account->AddItemProcess(mail->Reward);  // it holds the quantities now
            return code(response);
        };
    };
    // Reading comes before claiming in each box, and an unknown id is refused. A mail pays once,
    // and one whose time is over pays nothing. The purchase brings 500 gold through its mail, not
    // at the time of the report.
    play({{"read", CALL(ReadMailNews, "n1")},
          {"unknown", CALL(ReadMailNews, "n2"), MailRewardInvalid},
          {"read", CALL(ReadMailRewards, "m1")},
          {"claimed", claim(screens.ClaimMailRewards, rewards[0]), OK, 2},
          {"twice", claim(screens.ClaimMailRewards, rewards[0]), MailRewardWasClaimed},
          {"too late", claim(screens.ClaimMailRewards, rewards[1]), MailRewardExpired},
          {"read", CALL(ReadMailPurchases, "t1")},
          {"claimed", claim(screens.ClaimMailPurchases, purchases[0]), OK, 500}});
    // The marks were set in the lists fetched before, so screens need not load them again.
    EXPECT_TRUE(news[0]->WasOpened && rewards[0]->WasRead && purchases[0]->WasOpened);
    EXPECT_EQ(confirmed, "android.gold_small") << "the store may finish the purchase";
}

TEST_F(EveryOperation, TheBestPlaceOfAWeekIsRewardedByMail) {
    // RankPoint is exactly the Min of 50, so the lowest sufficient value is tried. The outer key
    // of RewardSteps that fits is the DunecrestScore of 1, hence 700 and not 600 or 800. Older
    // mails are removed so that the counts below start from none.
    server->between([&](server::Store& store, auto& config) {
        config.TopRewardConfig =
            of<TopRewardConfig>(R"({"Min":50,"CronTrigger":"0 0 0 ? * MON","RewardSteps":{
            "0":{"0":[{"RewardType":4,"ItemId":2,"QuantityMin":600}]},
            "1":{"0":[{"RewardType":4,"ItemId":2,"QuantityMin":700}]},
            "2":{"0":[{"RewardType":4,"ItemId":2,"QuantityMin":800}]}}})");
        auto player = store.load(info().AccountID);
        player->info().NickName = "First";
        player->info().DunecrestScore = 1;
        player->info().Rank->RankPoint = 50;
        player->Rewards.clear();
        store.save(player);
    });
    // Asks the server each time through api::call, past anything the screens may have kept.
    auto letters = [] { return api::call(api::GetMailRewards)->Data->Mails; };
    EXPECT_EQ(count(letters()), 0) << "who has just come waits for Monday";
    // A full week in minutes, so a Monday midnight lies in between whatever the day of the start.
    wait(7 * 24 * 60);
    // Asked once more than needed: a second request in the same week must not write a second
    // letter.
    letters();
    auto came = letters();
    ASSERT_EQ(count(came), 1);
    EXPECT_EQ(came[0]->Reward[0]->QuantityMin, 700);
    EXPECT_EQ(came[0]->Infos[0], 1) << "of the regions that the player has reached";
    // Turns the clock back a week and forward again, asking each time.
    for (int weeks : {-1, 1}) {
        wait(weeks * 7 * 24 * 60);
        letters();
    }
    EXPECT_EQ(count(letters()), 1) << "once, though the clock was turned to and fro";
}

// A subscription pays its reward when it is asked for, not through the mail that the purchase
// leaves.
TEST_F(EveryOperation, SubscriptionsPayOnce) {
    C_ApiManager::LogIAP(of<OrvanePurchaseEventArgs>(
        R"({"purchasedProduct":{"transactionID":"s1","definition":{"id":"android.vip"}}})"));
    // The answer names the 50 gold once; the game books it, and the agreement below shows that the
    // server has done so too.
    auto paid = screens.GetSubscription->Call(make<GetSubscriptionRequestData>());
    account->AddItemProcess(paid->Data->Rewards);
    EXPECT_EQ(info().Gold, 5000 + 50);
    expectAgreement();
    // The same question again must not pay again.
    EXPECT_TRUE(screens.GetSubscription->Call(make<GetSubscriptionRequestData>())->Data->Rewards.isEmpty());
    EXPECT_EQ(code(screens.ClaimMailPurchases->Call("s1")), MailRewardWasClaimed) << "the mail is a receipt";
}

TEST_F(EveryOperation, ASubscriptionThatIsBoughtAgainLastsLonger) {
    // Two different transactions, since the same one reported twice would count once.
    for (const char* transaction : {"s1", "s2"}) {
        auto report =
            of<OrvanePurchaseEventArgs>(R"({"purchasedProduct":{"definition":{"id":"android.vip"}}})");
        report->purchasedProduct->transactionID = transaction;
        C_ApiManager::LogIAP(report);
    }
    auto paid = screens.GetSubscription->Call(make<GetSubscriptionRequestData>())->Data;
    EXPECT_EQ(count(paid->Rewards), 2) << "its gold comes with each purchase";
    // Counts the periods that are still running after that many days. The times in the list are
    // milliseconds and unixSeconds() gives seconds, hence the factor of 1000.
    auto runningIn = [&](double days) {
        auto then = int64_t(RequestResponeHandler::UtcNow().addDays(days).unixSeconds() * 1000);
        return std::ranges::count_if(info().SubAmount.get("vip").span(),
                                     [&](auto& period) { return period->Time > then; });
    };
    // Two purchases, but one period at a time: the second begins where the first ends.
    EXPECT_EQ(runningIn(0), 1) << "its bonuses are not doubled";
    // After 59 days the second period still runs and after 61 none does, so two purchases last 60
    // days, not twice the same 30.
    EXPECT_EQ(runningIn(59), 1);
    EXPECT_EQ(runningIn(61), 0);
}

// Takes a friendship from the search through request and acceptance to its end, seen from both
// sides.
TEST_F(EveryOperation, Friends) {
    Caller neighbour(server, "deviceID=neighbour");
    // Gives the neighbour a name that the search can find.
    neighbour(api::UpdateNicknameAndRegion, of<UpdateNicknameAndRegionRequestData>(
                                                R"({"Nickname":"Quill","Region":"Norway","AvatarId":-1})"));
    // The tab chooses where to search: 0 is used for players in general, 1 for friends.
    auto search = [&](const char* part, int tab) {
        auto request = make<SearchFriendRequestData>();
        request->FriendName = part;
        return screens.SearchFriend->Call(request, tab)->Data->Friends;
    };
    // A part from the middle of the name is enough. An ASSERT, as the first result is taken next.
    ASSERT_EQ(search("uil", 0).size(), 1);
    auto quill = search("uil", 0)[0];
    EXPECT_TRUE(screens.GetFriend->Call(nullptr)->Data->Friends.isEmpty());

    auto add = make<AddFriendRequestData>();
    // A request can be accepted only if there is one. The same call with Pending makes it.
    add->FriendID = quill->AccountId;
    add->State = FriendType::Acept;
    EXPECT_EQ(code(screens.AddFriend->Call(add)), AlreadyUnFriend) << "nobody has asked";
    add->State = FriendType::Pending;
    EXPECT_EQ(code(screens.AddFriend->Call(add)), OK);
    EXPECT_EQ(screens.GetPlayerInfo->Call(quill->AccountId)->State, FriendType::Pending);

    // The same request turned round: now the neighbour sends it and names this player.
    add->FriendID = info().AccountID;
    add->State = FriendType::Acept;
    EXPECT_EQ(neighbour(api::AddFriend, add)->Data->Friend->State, FriendType::Acept);
    account->OnGetFriend();  // as the hub tells
    // The call above fetches the friends in the background, so the list is asked over some frames.
    // The capitals show that case does not matter.
    EXPECT_TRUE(framesUntil([&] { return !search("QUI", 1).isEmpty(); })) << "accepted, found in any letters";

    auto strangers = make<FindAnonymousRequestData>();
    // One id that exists and one that does not: the unknown one is left out and causes no error.
    strangers->AnonymousIds = {quill->AccountId, "nobody"};
    // Asked twice, so an answer that was kept must leave out the unknown id as well.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(screens.FindAnonymous->Call(strangers).size(), 1);

    // Fetched anew, because the last check is about the object that the search shows now.
    quill = search("uil", 0)[0];
    auto gone = make<UnFriendRequestData>();
    gone->FriendID = quill->AccountId;
    EXPECT_EQ(code(screens.UnFriend->Call(gone)), OK);
    EXPECT_TRUE(screens.GetFriend->Call(nullptr)->Data->Friends.isEmpty());
    EXPECT_TRUE(neighbour(api::GetFriend)->Data->Friends.isEmpty()) << "on both sides";
    EXPECT_EQ(quill->State, FriendType::None) << "also where the search still shows the player";
}

// Checks when a board is kept and when it is asked for again, then how a mission's best run is
// stored.
TEST_F(EveryOperation, Leaderboards) {
    EXPECT_EQ(code(screens.UpdateNickNameAndRegion->Call("Wren", "Vietnam", 0)), OK);
    reload();
    auto world = screens.GetLeaderboardWorld->Call(0);
    ASSERT_EQ(world->Data->Leaderboards.size(), 1);
    EXPECT_EQ(world->Data->PlayerInfo->DisplayName, "Wren");
    // Board 1 is not an error, just without rows.
    EXPECT_EQ(count(screens.GetLeaderboardWorld->Call(1)->Data->Leaderboards), 0)
        << "nobody has come that far";
    auto known = screens.GetLeaderboardWorld->Call(0)->Data;
    // The same object, so the second call was answered from what is known.
    EXPECT_EQ(screens.GetLeaderboardWorld->Call(0)->Data, known);
    // Moves the game's idea of the server's time by a day; RenewIfDue() then drops the boards.
    RequestResponeHandler::ServerTime = RequestResponeHandler::ServerTime.addDays(1);
    account->RenewIfDue();
    EXPECT_NE(screens.GetLeaderboardWorld->Call(0)->Data, known) << "a new week may have begun";
    EXPECT_EQ(screens.GetLeaderboardCountry->Call(0, "Vietnam")->Data->Leaderboards.size(), 1);
    EXPECT_EQ(screens.GetLeaderboardFriend->Call(List<Text>::empty()), nullptr) << "no social network";

    auto run = make<UpdateLeaderBoardDunecrestRequestData>();
    run->Name = "Wren";
    run->DunecrestId = 11;
    run->Round = 4;
    run->Time = 90;
    run->Star = 2;
    // Fetches the stars known so far, against which the new run is compared.
    account->GetDunecrestProcess();
    auto runs = C_DataManager::UpdateLeaderBoardDunecrest(run);
    EXPECT_EQ(find(runs, &MDunecrestLeaderboard::Name, "Wren")->Time, 90);
    EXPECT_EQ(C_DataManager::GetCurrentDunecrestStar(11), 2);
    // The stars are followed to four places: the game's own count, the server's mission, the
    // server's sum and the player model.
    EXPECT_EQ(player()->Defence->Star.get(11), 2);
    EXPECT_EQ(player()->info().DunecrestStart, 2);
    EXPECT_EQ(Config::PlayerData->DunecrestStart, 2) << "maps open at once";
    // Faster, but with fewer stars and an earlier round. It goes straight to the server, which has
    // to judge it without the game's own selection.
    run->Star = 1;
    run->Round = 3;
    run->Time = 20;
    api::call(api::UpdateLeaderBoardDunecrest, run);
    EXPECT_EQ(player()->Defence->Star.get(11), 2) << "the best counts";
    // Still the time of round 4: 20 in round 3 does not beat 90 in round 4.
    EXPECT_EQ(C_DataManager::GetLeaderBoardDunecrest(11)->Data->Leaderboards[0]->Time, 90);
    EXPECT_EQ(C_DataManager::GetLeaderBoardDunecrest(13)->Data->Leaderboards[1]->Time, 193) << "invented";
    EXPECT_EQ(C_DataManager::GetLeaderBoardDunecrestRank(1)->Data->Leaderboards.size(), 1);

    EXPECT_TRUE(screens.SpinLeaderBoard->Call()->Data->Leaderboards);
}

// Only what improves a place among the five best is sent, and stars always. Nobody has played this mission
// yet, so its board is invented: round 3 in 238, 263, 263, 263 and 238 s.
TEST_F(EveryOperation, BestRuns) {
    constexpr int Mission = 11;
    // Fetches the board first, as the runs below are compared with its rows.
    C_DataManager::GetLeaderBoardDunecrest(Mission);
    // Returns the times of the board after the run, in the order of its rows, so one string shows
    // both the values and their places.
    auto play = [&](const char* name, int round, int time, int stars) {
        auto run = make<UpdateLeaderBoardDunecrestRequestData>();
        run->Name = name;
        run->DunecrestId = Mission;
        run->Round = round;
        run->Time = time;
        run->Star = stars;
        std::string times;
        for (auto& row : C_DataManager::UpdateLeaderBoardDunecrest(run))
            times += std::to_string(row->Time) + " ";
        return times;
    };
    // Asks the server itself, which has no invented rows. The number is therefore that of the runs
    // really sent.
    auto sent = [&] {
        auto board = C_ApiManager::GetLeaderboardDunecrest(Mission);
        return board->Data ? count(board->Data->Leaderboards) : 0;
    };
    // Not good enough: the five rows stay as they are, and nothing is sent.
    EXPECT_EQ(play("Wren", 3, 160, 0), "173 173 173 148 148 ");
    EXPECT_EQ(sent(), 0);
    // Takes the last row in place of a 148 and is sent.
    EXPECT_EQ(play("Wren", 3, 140, 0), "173 173 173 148 140 ");
    EXPECT_EQ(sent(), 1);
    // Goes to the front, and the 140 falls out of the five.
    EXPECT_EQ(play("Wren", 4, 900, 0), "900 173 173 173 148 ") << "a later round is better in any time";

    // Round 1 cannot reach the board, so the stars alone are the reason to send it.
    play("Wren", 1, 999, 2);
    EXPECT_EQ(player()->Defence->Star.get(Mission), 2) << "also before the known stars were fetched";
    account->GetDunecrestProcess();
    // Fewer stars leave the 2 in place, and more raise it to 3.
    play("Wren", 1, 999, 1);
    EXPECT_EQ(C_DataManager::GetCurrentDunecrestStar(Mission), 2);
    play("Wren", 1, 999, 3);
    EXPECT_EQ(C_DataManager::GetCurrentDunecrestStar(Mission), 3);
}

// As the end of a battle does it: the report, then the same in the cached account, then doubling it.
TEST_F(EveryOperation, Battles) {
    // Equips a ticket on the server, so that the battle has one to use up.
    server->between([&](server::Store& store, auto&) {
        auto equipped = store.load(info().AccountID);
        equipped->Tickets = {of<TicketInfo>(R"({"Id":1,"Amount":2,"State":2})")};
        store.save(equipped);
    });
    reload();
    screens.GetMainQuest->Call();
    // A battle of five minutes with 150 cash. The second entry of KillInfos has an achievement and
    // no weapon, so it must not become a weapon's profile.
    auto battle = of<BattleResultRequestData>(
        R"({"ModeType":6,"BetIndex":0,"Cash":0,"FarmCashEarnt":150,"Exp":120,"RankPoint":3,"IsLastManStanding":true,
            "StartTimeUTC":"2026-05-04T11:50:00Z","EndTimeUTC":"2026-05-04T11:55:00Z",
            "KillInfos":[{"WeaponID":26,"Kill":12,"TotalDamage":900},{"AchievementType":{"96":1}}]})");
    Config::PlayerData->CurrentDunecrestProgress = 0;
    auto response = C_ApiManager::BattleResult(battle);
    ASSERT_EQ(code(response), OK);
    EXPECT_TRUE(response->Data->LevelNtf);
    // The report changed the server; this books the same battle in the game. Without it the two
    // would differ by the cash and the energy.
    C_DataManager::BookBattle(*battle, *response->Data);
    EXPECT_EQ(info().Cash, 100'150);
    // The battle costs 5 energy.
    EXPECT_EQ(Config::PlayerData->Energy, 95);
    expectAgreement();
    // One of the two tickets from the start.
    EXPECT_EQ(player()->Tickets[0]->Amount, 1);
    EXPECT_EQ(player()->Profile->WeaponProfiles.size(), 1) << "medals belong to no weapon";
    EXPECT_EQ(find(player()->MainQuests, &QuestPlayer::ID, 2)->Progress, 10) << "of twelve kills";

    C_ApiManager::BattleResult(battle);
    expectAgreement();  // the same battle counts once

    // Doubles the battle just reported: the 150 cash come a second time.
    auto more = make<AdRewardEndGameRequestData>();
    more->AdUnitID = "end";
    more->CashDrop = 150;
    auto doubled = C_ApiManager::AdsDoubleReward(more);
    EXPECT_EQ(doubled->Data->Cash, 100'300);
    auto refused = C_ApiManager::AdsDoubleReward(more);
    EXPECT_EQ(code(refused), RecentGameWasRewarded);
    EXPECT_EQ(refused->Data->Cash, 100'300) << "the result screen takes it over whatever the code";
    // With 120 experience the doubling for gold costs 12. It is a reward of its own beside the
    // advert, and each can be had once for a battle.
    more->Exp = 120;
    EXPECT_EQ(C_ApiManager::GoldDoubleReward(more)->Data->Gold, 5000 - 12);
    EXPECT_EQ(code(C_ApiManager::GoldDoubleReward(more)), RecentGameWasRewarded);
    // Another start makes it another battle. With the old one it would be taken for a repeat.
    battle->StartTimeUTC = now_;
    // A negative amount and an absurdly large one. Both are refused whole, and the answer still
    // tells the true balance.
    for (int amount : {-1, 2'000'000'000}) {
        battle->Cash = battle->FarmCashEarnt = amount;
        auto impossible = C_ApiManager::BattleResult(battle);
        EXPECT_EQ(code(impossible), AmountOutOfBounds);
        EXPECT_EQ(impossible->Data->NewCash, player()->info().Cash);
        // 100,000 with the battle's 150, the advert's 150 and those that came with the doubling
        // for gold.
        EXPECT_EQ(player()->info().Cash, 100'450);
    }
    // Back to harmless amounts, so that the damage below is the one cause of the refusal.
    battle->Cash = battle->FarmCashEarnt = 0;
    auto kills = make<KillInfo>();
    // One entry is added again and again until there are 300. With two there already, 298 of them
    // make 2,980,000,000, more than a 32-bit int holds, though each value fits.
    kills->TotalDamage = 10'000'000;
    while (battle->KillInfos.size() < 300) battle->KillInfos.add(kills);
    EXPECT_EQ(code(C_ApiManager::BattleResult(battle)), AmountOutOfBounds) << "their sum overflows";
    // The doublings were booked on the server alone, so the game has to fetch the account before
    // the next comparison.
    reload();

    EXPECT_EQ(screens.CheckLevelUp->Call()->Data->value, 12);
    // The level rises with this call, and its 20 gold are booked in the game from the answer.
    auto up = screens.LevelUpReward->Call();
    account->AddItemProcess(up->Data->QuantityReward);
    EXPECT_EQ(info().Level, 2);
    EXPECT_EQ(info().Gold, 5000 - 12 + 20);
    expectAgreement();
}

// The best time of a ranked battle is the longest, kept for each bet, while the time played is the
// sum.
TEST_F(EveryOperation, RankedBattlesKeepTheLongestTime) {
    // Leaves a profile in the game, so the last check shows that a kept one is brought up to date.
    screens.GetProfile->Call();
    // Moves the clock on, so that the time of the battles differs from that of the first look at
    // the profile.
    wait(30);
    for (
        auto* battle :
        {R"({"ModeType":11,"BetIndex":3,"StartTimeUTC":"2026-05-04T11:00:00Z","EndTimeUTC":"2026-05-04T11:01:35Z"})",
         R"({"ModeType":11,"BetIndex":3,"StartTimeUTC":"2026-05-04T11:05:00Z","EndTimeUTC":"2026-05-04T11:06:00Z"})"})
        C_ApiManager::BattleResult(of<BattleResultRequestData>(battle));
    // The first battle lasts 95 seconds and the second 60. The shorter one comes later and must
    // not replace the longer.
    EXPECT_EQ(player()->Profile->BestTimeEnd.get(3), 95);
    EXPECT_EQ(player()->Profile->TimePlayed, 95 + 60);
    EXPECT_EQ(player()->Profile->LastActivity, now_) << "as others see it";
    EXPECT_EQ(screens.GetProfile->Call()->Data->LastActivity, now_) << "and he himself";
}

TEST_F(EveryOperation, RespawnsCostMoreEachTime) {
    // Three respawns for gold are added up one by one, 5 and 10 and 100, which leaves 4885. The
    // two for cash cost 50 each.
    auto battle = of<BattleResultRequestData>(R"({"ModeType":6,"GoldRepawn":3,"CashRepawn":2})");
    EXPECT_EQ(C_ApiManager::BattleResult(battle)->Data->NewGold, 5000 - 5 - 10 - 100)
        << "and most beyond the table";
    EXPECT_EQ(player()->info().Cash, 100'000 - 50 - 50);
}

// What the player model reports from a battle, in the background.
TEST_F(EveryOperation, BattleSupplies) {
    auto& model = *Config::PlayerData;
    // The launcher has to be bought and equipped before Convert(), which makes the model from the
    // account as it is then.
    screens.BuyWeapon->Call(of<BuyWeaponRequestData>(R"({"WeaponID":7})"));
    screens.EquipWeapon->Call(7);
    model.Convert(C_DataManager::GetAccountData());
    // Set by hand in the model.
    model.BandageKitCount = 3;
    // Set before the reports go out; their answers must not clear it.
    model.QuestDone = true;
    ASSERT_EQ(model.WeaponDatas.size(), 2);

    EXPECT_TRUE(model.UseBandageKit(1));
    EXPECT_FALSE(model.UseFinder(1)) << "none left";
    EXPECT_EQ(model.FinderCount, -1);
    model.AddHealthKit(2, false);
    // Rounds found in the battle, added to the model.
    model.AddAmmoLocal(7, 9, 2);
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(model.UseAmmo(7, 9));
    // With 5 rounds of its own, 2 found, 3 fired and 10 added the launcher holds 14 in the model.
    model.AddAmmo(7, 9, 10);
    model.AddTicket(1, 1);
    info().FarmHealthKit->PVE -= 2;  // only the server counts the day's allowance
    // The reports are sent in the background, so the outcome is awaited over some frames instead
    // of read at once.
    EXPECT_TRUE(framesUntil(
        [&] { return model.HealthKitCount == 2 && model.WeaponDatas[1]->AmmoAmount.get(9) == 14; }));
    // Tickets arrive by a report of their own, so the server is watched until it has them and both
    // sides agree.
    EXPECT_TRUE(framesUntil([&] { return player()->Tickets.size() == 1 && agrees(); }));
    EXPECT_TRUE(framesUntil([&] {
        return player()->Account->WeaponInfos[1]->AmmoAmount.get(9) == 5 - 2 + 10 && agrees();
    })) << "picked-up rounds went first";
    EXPECT_TRUE(model.QuestDone) << "a notice stays due";
    // Empties the cached count to try the lower bound: firing at 0 must stay at 0.
    C_DataManager::GetAmmoAmount(7).set(9, 0);
    C_DataManager::UseAmmo(7, 9);
    EXPECT_EQ(C_DataManager::GetAmmoAmount(7).get(9), 0) << "never less than none";

    EXPECT_EQ(code(C_ApiManager::MoreSupporter(BoosterType::RepairKit, 0)), OK);
    // The server has taken 15 gold and the game's cached balance does not show it yet, hence the
    // difference.
    EXPECT_EQ(player()->info().Gold, info().Gold - 15);
    EXPECT_EQ(code(C_DataManager::SkipTutorial(7)), OK);
    EXPECT_EQ(code(C_DataManager::GetStaticEnergy(true)), OK);
}

// The files a game loads at its start, and calls that answer through callbacks.
TEST_F(EveryOperation, FilesAndVersions) {
    // The version that is announced and the one inside the collection must be the same, or a game
    // would not know which files it has.
    EXPECT_EQ(screens.GetVersion->Call(make<GetVersionRequestData>())->Data->versionData->Meta, "7");
    EXPECT_EQ(C_ApiManager::GetMetaCollection()->Data->metaData->Version, "7");
    auto shared = C_ApiManager::GetSharedData()->Data->data;
    // Decoding the bytes shows that they are a whole config, not just that something came.
    EXPECT_EQ(codec::decode<GameConfig>(core::viewOf(shared))->Weapons.size(), 5);
    EXPECT_TRUE(C_ApiManager::GetBattleData()->Data->data);
    EXPECT_TRUE(C_ApiManager::LogPlayerInfo(make<UpdatePlayerInfoRequestData>()));

    // Both callbacks write into local variables by reference, so the test waits for them before
    // these go out of scope.
    Ref<APICheckBanResponseData> ban;
    int names = 0;
    api->CheckBan([&](Ref<APICheckBanResponseData> answer) { ban = answer; }, nullptr);
    api->GetBotName(
        of<APIGetBotNameRequestData>(R"({"Count":4})"),
        [&](Ref<APIGetBotNameResponseData> answer) { names = answer->Names.size(); }, nullptr);
    // The two answers may come in any order; the wait ends when both are there, with all four
    // names.
    EXPECT_TRUE(framesUntil([&] { return ban && names == 4; }));
    EXPECT_EQ(ban->AccountStatusCode, 0);
}
