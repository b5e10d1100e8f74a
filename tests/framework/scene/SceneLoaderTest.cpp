/*
 * Takes scene changes from start to finish: a test names the next scene and its packages, starts
 * the change and runs frames until that scene is there. Packages are written as real files into a
 * temporary folder, with the scenes in the built-in one. The list of open packages then tells what
 * was loaded and what was let go.
 */
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include "framework/scene/TMK_SceneLoader.h"
#include <gtest/gtest.h>

using namespace game;

namespace {

std::vector<uint8_t> package(std::string_view name,
                             std::vector<std::pair<std::string, std::string>> scenes = {}) {
    std::vector<PackageEntry> entries;
    // By reference, because the entries point into these texts until the package is written; a
    // copy would be gone after its turn of the loop.
    for (auto& [scene, text] : scenes)
        entries.push_back(
            {"scene", scene, "scenes.txt", 1, {reinterpret_cast<const uint8_t*>(text.data()), text.size()}});
    return PackageFile::write(name, entries);
}

class SceneLoaderTest : public testing::Test {
protected:
    std::filesystem::path folder = std::filesystem::temp_directory_path() / "scenes";
    LogCapture log;
    // Optional, so that world and assets are made in SetUp(), after the files they need were
    // written.
    std::optional<World> w;
    std::optional<Assets> assets;

    void SetUp() override {
        Folders::set(folder, folder);
        writeFile(folder / "built-in", package("built-in", {{"Loader", "- Loader\n  TMK_SceneLoader"},
                                                            {"Harbour", "- Pier"},
                                                            {"Menu", "- Menu"}}));
        for (auto* name : {"weapons", "harbour"}) writeFile(folder / name, package(name));
        w.emplace();
        assets.emplace(folder / "built-in");
    }
    void TearDown() override {
        // Static, so it would carry the packages of one test into the next.
        TMK_SceneLoader::PrevAssetBundles = nullptr;
        std::filesystem::remove_all(folder);
    }
    void runUntilSceneIs(const char* name) {
        // Gives up after 200 frames, four simulated seconds, so a change that hangs fails the test
        // and does not block it.
        for (int i = 0; i < 200 && w->sceneName() != name; ++i) w->runFrame(0.02);
        EXPECT_EQ(w->sceneName(), name);
    }
    std::string open() {
        std::string names;
        for (auto& p : assets->openPackages()) names += p->name().str() + " ";
        return names;
    }
};

TEST_F(SceneLoaderTest, LoadsThePackagesOfTheNextSceneAndLetsGoOfThoseBefore) {
    assets->open(Bytes::from(package("old")));
    // The change has to get through while the game's time stands still, and to set it going again.
    w->setTimeScale(0);
    TMK_SceneLoader::PrepareChangeScene("Harbour", List<Text>{"Weapons"}, "harbour");
    TMK_SceneLoader::StartChangeScene();
    runUntilSceneIs("Harbour");
    // Weapons was asked for with a capital and found in lower case. The listed packages come
    // before the scene's own, and the old one is closed.
    EXPECT_EQ(open(), "weapons harbour ");
    EXPECT_EQ(w->timeScale(), 1);

    TMK_SceneLoader::PrepareChangeScene("Menu", nullptr, nullptr);
    TMK_SceneLoader::StartChangeScene();
    runUntilSceneIs("Menu");
    EXPECT_EQ(open(), "");
}

TEST_F(SceneLoaderTest, AMissingPackageIsReportedAndTheChangeGoesOn) {
    TMK_SceneLoader::PrepareChangeScene("Harbour", List<Text>{"nowhere"}, nullptr);
    TMK_SceneLoader::StartChangeScene();
    runUntilSceneIs("Harbour");
    EXPECT_GT(log.errors(), 0);
    // The package that could not be opened is remembered too.
    EXPECT_EQ(TMK_SceneLoader::PrevAssetBundles.size(), 1);
}

}
