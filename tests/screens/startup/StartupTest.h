#pragma once
#include "config/content/DataFiles.h"
#include "config/model/Battle.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "core/Outline.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/files/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/thread/GameLock.h"
#include "game.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include <chrono>
#include <gtest/gtest.h>
#include <thread>

namespace game {

// A device with empty folders, and a player of whom nothing is known yet.
class StartupTest : public testing::Test {
protected:
    StartupTest() {
        Folders::set(folder / "shipped", folder / "data");
        Config::PlayerData = make<ExtendedPlayerData>();
    }
    ~StartupTest() override { std::filesystem::remove_all(folder); }

    // A package as a download leaves it, of templates without components.
    static std::vector<uint8_t> package(std::string_view name, std::initializer_list<std::string> templates) {
        std::vector<PackageEntry> entries;
        std::vector<std::string> texts;
        texts.reserve(templates.size());
        for (auto& one : templates) {
            auto& text = texts.emplace_back("- " + one);
            entries.push_back(
                {"template", one, "test", 1, {reinterpret_cast<const uint8_t*>(text.data()), text.size()}});
        }
        return PackageFile::write(name, entries);
    }
    // The same as what a mirror sends.
    static std::string body(std::string_view name, const std::string& content = "A") {
        auto bytes = package(name, {content});
        return {bytes.begin(), bytes.end()};
    }
    static std::string aSharedFile() {
        auto config = make<GameConfig>();
        config->FeatureConfig = make<FeatureConfig>();
        return encodeDataFile(config);
    }
    static std::string aBattleFile() {
        auto config = make<GameConfig>();
        config->BattleConfig = make<BattleConfig>();
        return encodeDataFile(config);
    }
    void download(const std::string& name, std::initializer_list<std::string> templates) {
        writeFile(folder / "data" / name, package(name, templates));
    }
    // The package of a map; without a name it has no scene.
    void downloadMap(const std::string& package, std::string_view scene) {
        std::vector<PackageEntry> entries;
        if (!scene.empty())
            entries.push_back({"scene", scene, "test", 1, {reinterpret_cast<const uint8_t*>("- A"), 3}});
        writeFile(folder / "data" / package, PackageFile::write(package, entries));
    }
    void frame() { world.runFrame(0.02); }
    // Frames that take as long as they take: time limits of the game and answers of servers run by one clock.
    template <class F> bool waitUntil(F condition, double seconds = 60) {
        using Clock = std::chrono::steady_clock;
        auto start = Clock::now(), last = start;
        while (!condition()) {
            auto now = Clock::now();
            if (now - start > std::chrono::duration<double>(seconds)) return false;
            world.runFrame(std::chrono::duration<double>(now - std::exchange(last, now)).count());
            GameLock::Release turn;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "startup";
    World world;
    Assets assets;
    GameLock::Hold gameCode;
    LogCapture log;
};

}
