// The configuration that the game ships with, on its own server.
#include "config/model/Common.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "config/model/Rewards.h"
#include "config/queries/Dunecrest.h"
#include "tests/account/AccountSession.h"

using namespace game;

class PlayThrough : ShippedConfiguration, public AccountSession {
protected:
    template <class T> static int code(const Response<T>& response) {
        return response ? int(response->ReturnCode) : 0;
    }
    static constexpr int OK = int(ReturnCode::OK);

    static int sum(const List<Ref<RewardItem>>& rewards, RewardType type, int item) {
        int all = 0;
        for (auto& reward : rewards)
            if (reward->RewardType == type && reward->ItemId == item) all += reward->QuantityMin;
        return all;
    }
    void win(int region, int mission, const FightLevelConfig& level) {
        auto battle = make<BattleResultRequestData>();
        battle->ModeType = ModeType::Dunecrest;
        battle->BetIndex = region;
        battle->CurrentProgress = mission;
        battle->Cash = sum(level.Rewards, RewardType::Currency, int(CurrencyId::Cash));
        battle->Exp = sum(level.Rewards, RewardType::Exp, 0);
        battle->IsLastManStanding = true;
        battle->StartTimeUTC = now_.addMinutes(-4);
        battle->EndTimeUTC = now_;
        EXPECT_EQ(code(C_ApiManager::BattleResult(battle)), OK);
        wait(60);
    }
};

// Somebody who wins each mission once and buys what the next region asks for.
TEST_F(PlayThrough, EveryRegionCanBeFreed) {
    for (auto& region : ConfigDataHelper::GetDunecrestConfig()) {
        int score = region->FightConfig->Score;
        SCOPED_TRACE("region " + std::to_string(score));
        auto& missions = region->FightConfig->FightLevels;
        for (int weapon : missions[0]->WeaponRequires) {
            if (C_DataManager::GetWeaponIds().contains(weapon)) continue;
            auto wanted = make<BuyWeaponRequestData>();
            wanted->WeaponID = weapon;
            wanted->CashBy = true;
            EXPECT_EQ(code(screens.BuyWeapon->Call(wanted)), OK) << "weapon " << weapon;
        }
        for (int turret : missions[0]->TurretRequires)
            if (!C_DataManager::CheckExistTurret(turret))
                EXPECT_EQ(code(screens.BuyTurret->Call(turret, true)), OK) << "turret " << turret;
        for (int mission = 0; mission < missions.size(); ++mission) {
            EXPECT_LE(missions[mission]->Range->Min, info().Level) << "mission " << mission;
            win(score, mission, *missions[mission]);
            while (code(C_ApiManager::StaticLevelUpReward()) == OK) {
            }
            reload();
        }
        EXPECT_EQ(info().DunecrestScore, score + 1);
        if (HasFailure()) return;
    }
}

TEST_F(PlayThrough, ANewPlayerFindsSomethingToDo) {
    const std::pair<const char*, std::function<int()>> deeds[] = {
        {"upgrade",
         [&] {
             return code(screens.UpgradeWeapon->Call(
                 of<UpgradeWeaponRequestData>(R"({"WeaponID":26,"AccessoryType":1})")));
         }},
        {"health kit",
         [&] {
             return code(screens.BuyBooster->Call(
                 of<BuyBoosterRequestData>(R"({"BoosterID":2,"Amount":1,"CashBy":true})")));
         }},
        {"ticket",
         [&] {
             return code(screens.BuyTicket->Call(
                 of<BuyTicketRequestData>(R"({"TicketID":1,"Amount":1,"CashBy":true})")));
         }},
        {"cash for gold", [&] { return code(screens.UpdateCash->Call(1)); }},
        {"spin", [&] { return code(screens.Spin->Call(of<SpinRequestData>(R"({"BetIndex":0})"))); }},
        {"crate", [&] { return code(screens.AdRewardFreeCrate->Call("crate")); }},
        {"gold", [&] { return code(screens.AdRewardFreeGold->Call("gold")); }}};
    for (auto& [deed, run] : deeds) EXPECT_EQ(run(), OK) << deed;

    for (int day = 1; day <= 60; ++day) {
        auto quests = screens.GetDailyQuest->Call();
        EXPECT_EQ(quests->Data->Quests.size(), 4) << "day " << day;
        EXPECT_EQ(code(screens.ClaimDailyGift->Call()), OK) << "day " << day;
        wait(24 * 60);
        reload();
        if (HasFailure()) return;
    }
}
