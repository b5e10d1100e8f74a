#pragma once
#include "battle/session/InfoExtensions.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Camera.h"
#include "state/Config.h"
#include "tests/support/battle/BattleTest.h"

namespace game {

// A battle in which the test brings and kills units, and the player only takes what comes.
class UnitTest : public BattleTest {
protected:
    using Units = std::vector<Ref<BotNetwork>>;

    int damageTaken = 0;
    std::map<int, int> kills;  // by type

    // The place, map and strength of that battle, without its rounds; answers its first entry.
    Ref<BotSpawnConfig> startWithout(const std::string& battle = "mission-1") {
        Ref<BotSpawnConfig> entry;
        start(battle, [&](FightLevelConfig& level) {
            entry = level.FightRounds.first()->BotStatConfig.first();
            auto round = make<FightRoundConfig>();
            round->BotStatConfig = List<Ref<BotSpawnConfig>>::empty();
            round->BotKilled = {{-1, 100}};
            level.FightRounds = {round};
        });
        Config::SetToggleFireAssist(false);  // he does not shoot either
        auto bots = BotManager::Instance();
        bots->SocketO_BotDie->AddListener([this](int type, int, bool) { ++kills[type]; });
        return entry;
    }

    // As `until`, in seconds of the game, and the player is healed after every frame.
    template <class F> bool within(double seconds, F condition) {
        for (const double end = world().exactTime() + seconds; !condition(); frame()) {
            if (int lost = InfoExtensions::maxHealth - InfoExtensions::GetHealth(); lost > 0) {
                damageTaken += lost;
                InfoExtensions::HealthRegen(float(lost));
            }
            if (world().exactTime() >= end || world().timeScale() == 0) return false;
        }
        return true;
    }
    void wait(double seconds) {
        within(seconds, [] { return false; });
    }

    static Units onField() {
        Units units;
        for (auto& bot : BotManager::Instance()->Bots)
            if (bot && bot->object()->isActive()) units.push_back(bot);
        return units;
    }
    static Units living() {
        auto units = onField();
        std::erase_if(units, [](auto& unit) { return unit->Dead; });
        return units;
    }
    static Vec3 placeOf(const BotNetwork& unit) {
        return (unit.legal ? *unit.legal : *unit.object()).position();
    }

    // Many small hits, or one large one.
    static void shoot(BotNetwork& unit) {
        for (int hits = 0; !unit.Dead && hits < 5; ++hits)
            unit.BotTakeDamage(true, 1, std::clamp(unit.Health / 5, 20, 200), false);
    }
    static void blast(BotNetwork& unit) { unit.BotTakeDamage(true, 1, std::max(unit.Health, 250), false); }

    // With UNIT_PICTURES=1 in the environment: a close look from the player's side, as out/NAME.png.
    static bool takesPictures() { return std::getenv("UNIT_PICTURES"); }
    void look(const std::string& name, Vec3 at, float metresHigh = 16) {
        if (!takesPictures()) return;
        std::vector<Ref<Component>> others;
        for (auto& camera : Camera::all()) others.push_back(camera);
        for (auto& canvas : world().findAll<Canvas>())
            if (canvas->isEnabled()) others.push_back(canvas);
        for (auto& other : others) other->setEnabled(false);
        auto eye = world().create("Eye");
        Vec3 toPlayer = normalized((PlayerManager::myPlayer->position() - at) * Vec3(1, 0, 1));
        eye->setPosition(at + (euler(0, 25, 0) * toPlayer + Up * 0.3f) * (metresHigh * 1.8f));
        eye->lookAt(at);
        eye->add<Camera>()->fieldOfView = 30;
        picture(name + ".png");
        world().destroyNow(eye);
        for (auto& other : others) other->setEnabled(true);
    }
};

}
