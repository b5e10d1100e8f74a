/*
 * Fills the model that battles read from account answers written as JSON, then checks which
 * weapons, turrets, supporters, tickets, missions and maps it offers. Convert is the centre of it:
 * it takes an account answer, and what the model holds afterwards is compared as JSON text or
 * through its getters. Other tests set the model's fields directly and ask for scores, energy or
 * events. The fixture refers to the one object behind Config::PlayerData, so a value set early in
 * a test still holds further down, and the order of the lines matters.
 */
#include "config/model/Boosters.h"
#include "config/model/Features.h"
#include "config/model/Loadout.h"
#include "config/model/Supporters.h"
#include "config/model/Weapons.h"
#include "tests/account/AccountSession.h"

using namespace game;

// What a battle gets from the account.
class PlayerModel : public AccountSession {
protected:
    PlayerModel() : model(*Config::PlayerData) {}
    Ref<GetAccountResponseData> accountOf(const char* json) { return of<GetAccountResponseData>(json); }
    // Keeps the order of WeaponDatas, so a comparison also fixes which weapon comes first.
    List<int> weapons() {
        auto ids = List<int>::empty();
        for (auto& weapon : model.WeaponDatas) ids.add(weapon->WeaponId);
        return ids;
    }
    ExtendedPlayerData& model;
};

TEST_F(PlayerModel, CarriesTheEquippedWeaponsOfTheDefenceMode) {
    // Weapons 1, 7 and 26 are in state 2, and 27 is in state 1. Only 26 and 7 reach the model, and
    // 26 moves ahead of 7 although the account names it last.
    auto owned = accountOf(R"({"WeaponInfos":[
        {"WeaponID":1,"WeaponState":2},
        {"WeaponID":7,"WeaponState":2,"AccessoryLevel":[9,0,0,0,0,0,0,0,7],"UpgradeTime":["2026-01-01T00:00:00Z"],"AmmoAmount":{"9":4}},
        {"WeaponID":27,"WeaponState":1},
        {"WeaponID":26,"WeaponState":2,"AccessoryLevel":[5]}]})");
    model.Convert(owned);
    EXPECT_EQ(codec::toJson(weapons()), "[26,7]") << "machine guns first, no sniper rifle";
    // The account says 7 at the last index and the model ends with 2, while the 9 at index 0
    // stays. Levels are not simply copied.
    EXPECT_EQ(codec::toJson(model.WeaponDatas[1]->AccessoryLevel), "[9,0,0,0,0,0,0,0,2]")
        << "two steps of rockets";
    EXPECT_TRUE(model.WeaponDatas[0]->AccessoryLevel.isEmpty()) << "levels without times do not count";
    // A Convert that shared the map with the account would turn the account's 4 into 0 here.
    model.WeaponDatas[1]->AmmoAmount.set(9, 0);
    EXPECT_EQ(owned->WeaponInfos[1]->AmmoAmount.get(9), 4) << "rounds are the battle's own";

    // With two weapons the index goes from 0 to 1 and round to 0. The refused change after it
    // leaves no weapon in hand, so the current id is -1.
    EXPECT_EQ(model.ChangeWeaponAuto(), 1);
    EXPECT_EQ(model.ChangeWeaponAuto(), 0);
    EXPECT_EQ(model.ChangeWeapon(1), -1);
    EXPECT_EQ(model.GetCurrentWeaponId(), -1);

    ConfigDataHelper::data->WeaponTypeConfig->DunecrestNormalPrimaries = {
        27};  // the one in hand is a VIP gun
    // Mode and lent weapon have to be set before Convert, which builds the list from them. The
    // same account now gives 45 where 26 was, and 7 stays.
    model.ModeType = ModeType::WeaponDunecrest;
    model.TryWeaponId = 45;
    model.Convert(owned);
    EXPECT_EQ(codec::toJson(weapons()), "[45,7]") << "a lent weapon comes instead of the own machine guns";
    EXPECT_EQ(codec::toJson(model.WeaponDatas[0]->AccessoryLevel), "[5,5,5,5,5,5,5,0,5,5,5]");
}

TEST_F(PlayerModel, TakesTurretAndSupportersAtLevelsThatExist) {
    struct Case {
        const char* account;
        const char* turrets;
    };
    for (auto& c : {Case{R"({"TurretInfos":[{"TurretID":2,"TurretState":1}]})",
                         R"([{"TurretId":1,"TurretLevel":0,"Reliability":0}])"},
                    Case{R"({})", "[]"}}) {
        model.Convert(accountOf(c.account));
        EXPECT_EQ(codec::toJson(model.TurretDatas), c.turrets);
    }
    // Supporter 1 is not in the account and still comes out, at level 0.
    model.Convert(accountOf(R"({"SupporterInfos":[{"Id":2,"Level":1}]})"));
    EXPECT_EQ(codec::toJson(model.SupporterDatas), R"([{"Id":1,"Level":0},{"Id":2,"Level":1}])");
    EXPECT_EQ(model.GetRepairKit(1)->Quantity, 2);
    screens.UpgradeSupporter->Call(of<UpgradeSupporterRequestData>(R"({"ItemID":1})"));
    EXPECT_EQ(model.GetLevelSupporterById(1), 1) << "at once";
}

TEST_F(PlayerModel, AddsUpTheEquippedTickets) {
    auto tickets = [](const char* json) {
        C_DataManager::GetTicketResponseData = codec::fromJson<HttpResponse<GetTicketResponseData>>(json);
    };
    tickets(
        R"({"Data":{"TicketInfos":[{"Id":1,"Amount":1,"State":2},{"Id":2,"Amount":3,"State":2},{"Id":1,"Amount":0,"State":2}]}})");
    model.Convert(accountOf("{}"));
    EXPECT_EQ(model.GetHealSpawnRate(), 0.5f);
    EXPECT_EQ(model.RepairKitAmount(), 1);
    tickets("{}");
    model.Convert(accountOf("{}"));
    EXPECT_EQ(model.RepairKitAmount(), 1) << "without tickets the last ones stay";
}

TEST_F(PlayerModel, AsksForTheEnergyOfTheMission) {
    // Starts at -1, so the 5 can only have been written by CheckEnergy.
    int missing = -1;
    model.Energy = 4;
    model.CurrentDunecrestScore = 0;
    EXPECT_FALSE(model.CheckEnergy(missing));
    EXPECT_EQ(missing, 5);
    model.CurrentDunecrestScore = 77;
    EXPECT_TRUE(model.CheckEnergy(missing)) << "whoever cannot tell lets the player start";
    // Back to the score that was refused above with the same 4 energy, so only the changed mode
    // can let the player through. The unlimited flag is tried the same way below.
    model.CurrentDunecrestScore = 0;
    model.ModeType = ModeType::RankDunecrestSolo;
    EXPECT_TRUE(model.CheckEnergy(missing)) << "ranked missions have costs of their own";
    model.ModeType = ModeType::Dunecrest;
    model.CurrentDunecrestScore = 0;
    model.IsUnlimitEnery = true;
    EXPECT_TRUE(model.CheckEnergy(missing));
}

TEST_F(PlayerModel, KeepsAMissionForEachVariant) {
    // Four different numbers, so a score read from the wrong variant cannot match by chance.
    model.CurrentDunecrestScore = 1;
    model.CurrentRankDunecrestScore = 2;
    model.CurrentDunecrestTryWeaponScore = 3;
    model.CurrentDunecrestBossScore = 4;
    std::pair<ModeType, int> missions[] = {{ModeType::Dunecrest, 1},
                                           {ModeType::Tutorial, 1},
                                           {ModeType::RankDunecrestSolo, 2},
                                           {ModeType::WeaponDunecrest, 3},
                                           {ModeType::BossDunecrest, 4}};
    for (auto& [mode, mission] : missions) {
        model.ModeType = mode;
        EXPECT_EQ(model.GetCurrentScoreByMode(), mission);
        EXPECT_EQ(model.IsPVEMode(), mode != ModeType::Tutorial);
    }
}

TEST_F(PlayerModel, AnnouncesModesAndMaps) {
    std::string heard;
    model.ModeChanged->AddListener([&] { heard += "mode "; });
    model.MapChanged->AddListener([&] { heard += "map "; });
    // The second call passes no name: both events still come, but MapName keeps the first one.
    model.ChooseModeAndMap(ModeType::BossDunecrest, 3, "harbour");
    model.ChooseModeAndMap(ModeType::Dunecrest, 1, "");
    EXPECT_EQ(heard, "mode map mode map ");
    EXPECT_EQ(model.MapName, "harbour");
    model.SetPvpMapName("");
    model.SetMapName("");
    EXPECT_EQ(heard, "mode map mode map map ");
}

TEST_F(PlayerModel, GoesOnWhereTheAccountIs) {
    auto account = accountOf(
        R"({"AccountInfo":{"NickName":"Wren","Level":4,"DunecrestScore":3,"FarmCash":{"PVP":7,"PVE":8}}})");
    model.InitLevel(account);
    EXPECT_EQ(model.CurrentDunecrestScore, 3);
    EXPECT_EQ(model.FarmCashRemainPVE, 8);
    model.CurrentDunecrestScore = 1;
    // IsPlayed is static, so it is put back at once for the tests that follow.
    Config::IsPlayed = true;
    model.InitLevel(account);
    Config::IsPlayed = false;
    EXPECT_EQ(model.CurrentDunecrestScore, 1) << "somebody who plays has chosen a mission";

    server->between([&](server::Store& store, auto&) {
        auto owner = store.load(info().AccountID);
        owner->info().Progress = {{0, 1}};
        owner->info().BorderId = 0;
        store.save(owner);
    });
    reload();
    EXPECT_EQ(model.CurrentDunecrestProgress, 1);
    EXPECT_EQ(info().BorderId, 32) << "the first border";
}

// A rematch begins with what the account holds, not with what the battle left.
TEST_F(PlayerModel, LoadsAgainForARematch) {
    C_DataManager::GetAccountData()->WeaponInfos =
        accountOf(R"({"WeaponInfos":[{"WeaponID":7,"WeaponState":2,"AmmoAmount":{"9":4}}]})")->WeaponInfos;
    model.Convert(C_DataManager::GetAccountData());
    // Three rounds join the 4 of the account. CalculateBzkAmmo has to lead back to 4, not stay at
    // 7.
    model.AddAmmoLocal(7, 9, 3);
    model.CalculateBzkAmmo();
    EXPECT_EQ(model.GetWeaponData()->AmmoAmount.get(9), 4);
    EXPECT_EQ(model.ammoPickup, 0);
}
