/*
 * Takes one account through the battles of the game in order, region by region, and stops at the
 * first that cannot be won within a set number of tries. For each battle it first tries to buy and
 * equip what is recommended; if something is lacking, it replays an earlier win for the money and
 * experience. Each battle is a Drill of its own on the shared range, so the account carries its
 * winnings from one to the next. The counters gathered on the way end up in one line of JSON.
 */
#include "tools/drill/Career.h"
#include "config/model/Common.h"
#include "config/model/Dunecrest.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Quests.h"
#include "config/rules/Find.h"
#include "net/api/ServerCall.h"
#include "server/GameServer.h"
#include <iostream>

namespace drill {

using namespace game;

namespace {

constexpr int Patience = 8;  // battles that one mission may cost

// No answer at all counts as a refusal.
bool isOk(const auto& answer) { return answer && answer->ReturnCode == ReturnCode::OK; }

// Region by region: its missions, then its guardian.
std::vector<NamedBattle> wayThrough(const GameConfig& config) {
    std::vector<NamedBattle> way;
    const auto all = NamedBattle::all(config);
    // Stops after the first region that adds nothing. before holds the size from the previous
    // round, and SIZE_MAX lets the first round run on an empty list: sizes 0, 5, 9, 9 end the loop
    // after the third region.
    for (size_t before = SIZE_MAX, region = 0; std::exchange(before, way.size()) != way.size(); ++region)
        for (auto kind : {"mission-", "boss-"})
            for (auto& battle : all)
                if (battle.name.starts_with(kind) && battle.region() == int(region)) way.push_back(battle);
    return way;
}

}

bool Career::run() {
    options_.gear.recommended = false;
    for (auto& battle : range_.server().between([](auto&, auto& config) { return wayThrough(config); }))
        if (!reach(battle)) return wentWell_ = false;
    return wentWell_;
}

bool Career::reach(const NamedBattle& battle) {
    // A replay for money uses up a try just as a lost battle does. lackFor is asked anew each
    // time, since it also does the buying and equipping. Before the first win in Dunecrest mode
    // there is nothing to replay, so the battle is played without asking.
    for (int tries = 0; tries < Patience; ++tries) {
        if (auto lack = lastWon_.empty() ? "" : lackFor(battle); !lack.empty()) {
            std::cout << battle.name << " asks for " << lack << std::endl;
            ++repeats_;
            play(lastWon_);
        } else if (play(battle.name)) {
            if (battle.mode == ModeType::Dunecrest) lastWon_ = battle.name;
            ++firstWins_;
            return true;
        }
    }
    return false;
}

bool Career::play(const std::string& battle) {
    Options options = options_;
    options.battle = battle;
    // The first battle uses the given seed, the next that seed plus 1 and so on: a replay differs
    // from the battle before it, yet the same start seed gives the same row of seeds.
    options.seed += uint64_t(battles_++);
    Drill drill(options, range_);
    drill.run();
    claimLevels();
    api::call(api::GetMainQuest,
              make<GetQuestRequestData>());  // as the menu does: those of a new level begin
    // One battle that went wrong or was not paid marks the whole career as failed, though it goes
    // on. A loss is merely counted, and any result but "won" is a loss here.
    wentWell_ &= drill.wentWell() && drill.wasPaid();
    losses_ += drill.result() != "won";
    const auto& info = range_.account()->info();
    std::cout << battle << ": " << drill.result() << ", level " << info.Level << ", cash " << info.Cash
              << std::endl;
    return drill.result() == "won";
}

void Career::claimLevels() {
    // One battle may bring several levels, so it claims until the server refuses or gives no
    // answer.
    while (isOk(api::call(api::LevelUpReward, make<LevelUpRewardAsyncWithAppRequestData>()))) {
    }
}

// Names the first thing lacking, in the order level, weapons, turrets. What was bought before that
// stays bought, so the next call finds it owned and goes on from there.
std::string Career::lackFor(const NamedBattle& battle) {
    auto& level = *battle.mission->FightConfig->FightLevels[battle.place];
    const auto player = range_.account();
    if (level.Range && player->info().Level < level.Range->Min)
        return "level " + std::to_string(level.Range->Min);

    // The count rises only when the purchase went through, and being above 0 it leaves the result
    // true.
    auto bought = [this](const auto& answer) { return isOk(answer) && ++purchases_; };
    for (int id : battle.weaponsRecommended()) {
        using Buy = BuyWeaponRequestData;
        if (!find(player->Account->WeaponInfos, &WeaponInfo::WeaponID, id) &&
            !bought(api::with(api::BuyWeapon, &Buy::WeaponID, &Buy::CashBy)(id, true)))
            return "weapon " + std::to_string(id);
        api::with(api::EquipWeapon, &EquipWeaponRequestData::WeaponID)(id);
    }
    for (int id : battle.turretsRecommended()) {
        using Buy = BuyTurretRequestData;
        if (!find(player->Account->TurretInfos, &TurretInfo::TurretID, id) &&
            !bought(api::with(api::BuyTurret, &Buy::ItemID, &Buy::CashBy)(id, true)))
            return "turret " + std::to_string(id);
        api::with(api::EquipTurret, &EquipTurretRequestData::ItemID)(id);
    }
    return "";
}

std::string Career::line() const {
    std::ostringstream out;
    out << R"({"result":")" << (wentWell_ ? "done" : "failed") << '"';
    for (auto [name, count] : {std::pair("battles", battles_),
                               {"firstWins", firstWins_},
                               {"repeats", repeats_},
                               {"losses", losses_},
                               {"purchases", purchases_}})
        out << ",\"" << name << "\":" << count;
    const auto player = range_.account();
    out << R"(,"cash":)" << player->info().Cash << R"(,"openQuests":[)";
    // The comma is empty before the first quest and "," from then on, so quests 3 and 7 give
    // [3,7].
    for (const char* comma = ""; auto& quest : player->MainQuests)
        if (!quest->Done) out << std::exchange(comma, ",") << quest->ID;
    return out.str() + "]}";
}

}
