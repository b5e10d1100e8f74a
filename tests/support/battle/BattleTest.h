#pragma once
#include "app/script/BattleStart.h"
#include "app/script/Gunner.h"
#include "battle/player/LocalPlayer.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Bots.h"
#include "config/model/EnemyStats.h"
#include "config/model/Missions.h"
#include "engine/Log.h"
#include "engine/device/Phone.h"
#include "state/queries/Bots.h"
#include "tools/drill/Range.h"

namespace game {

// A real battle: the game's own content, HUD and server. An error in the log fails the test.
//
//     startEmpty();
//     auto jeep = spawn(15, ahead(40));
//     ASSERT_TRUE(until([&] { return InfoExtensions::GetHealth() < 100; }, 30));
class BattleTest : public testing::Test {
protected:
    BattleTest() { Log::setSilent(true); }
    void TearDown() override {
        for (auto& line : log.lines())
            if (line.level == LogLevel::Error &&
                (expectedError.empty() || line.text.find(expectedError) == line.text.npos))
                FAIL() << line.text;
    }

    // Any that `drill list` names, up to the moment when the player can fire.
    void start(const std::string& battle = "mission-1", app::BattleStart::Change change = nullptr) {
        program = &range.startGame(battle, {}, step, "out");
        program->setScreen({1280, 720});
        phone().hasTouchScreen = hasTouchScreen;
        app::BattleStart way(battle, std::move(change));
        if (!until([&] { return way.step().empty(); }, 60))
            throw Fault("the test waits in vain for " + way.step());
        if (!until([] { return Input::get().isMouseCaptured(); })) throw Fault("the controls do not show");
    }
    // With one round that sends nobody and never ends.
    void startEmpty(const std::string& battle = "mission-1") {
        start(battle, [](FightLevelConfig& level) {
            auto round = make<FightRoundConfig>();
            round->BotStatConfig = List<Ref<BotSpawnConfig>>::empty();
            round->BotKilled = {{-1, 100}};
            level.FightRounds = {round};
        });
    }

    // A kind of content/config/battle/enemies.txt; without a place at its house. What `extend` sets counts
    // for it.
    Ref<BotNetwork> spawn(int kind, Vec3 place = BotManager::NoPlace, Ref<EnemyStats> extend = nullptr) {
        auto entry = make<BotSpawnConfig>();
        entry->StatId = kind;
        entry->BotExtend = std::move(extend);
        entry->FriendCount = entry->GetEnemyStats(kind, ConfigDataHelper::GetBotStats())->IsFriend;
        return BotManager::Instance()->SpawnBot(entry, place, SpawnType::None, nullptr);
    }
    LocalPlayer& player() { return *PlayerManager::_localPlayer; }
    Vec3 ahead(float metres) {
        return PlayerManager::myPlayer->position() + PlayerManager::myPlayer->forward() * metres;
    }
    void aimAt(Vec3 point) {
        app::turnView(app::wayTo(point));
        frame();
    }

    // ---- time, in seconds that pass also while the game stands still
    void frame() { program->frame(); }
    template <class F> bool until(F condition, double seconds = 10) {
        for (const double end = world().realTime() + seconds; !condition(); frame())
            if (world().realTime() >= end) return false;
        return true;
    }
    void pass(double seconds) {
        until([] { return false; }, seconds);
    }
    void picture(const std::string& file) { program->savePicture(file); }  // into out/

    double step = 1 / 60.;        // of each frame; set before the start
    bool hasTouchScreen = false;  // this, too
    std::string expectedError;    // errors that hold this text pass
    LogCapture log;
    drill::Range range{1};
    app::Program* program = nullptr;
};

}
