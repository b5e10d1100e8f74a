/*
 * Runs the package manager against files that the tests provide, and checks when a package is
 * opened, who gets its templates and when it is closed again. Requests go out through ask, frames
 * lets the manager work on them, and then given shows what arrived, in order, while open shows
 * what is still loaded. IsQueuePrefabAsync chooses between queued and direct asynchronous
 * requests.
 */
#include "framework/packages/TMK_AssetBundleManager.h"
#include "tests/screens/startup/StartupTest.h"

using namespace game;

namespace {

class AssetBundleManagerTest : public StartupTest {
protected:
    Ref<SceneObject> asker = world.create("Asker");
    Ref<TMK_AssetBundleManager> packages = world.create("Packages")->add<TMK_AssetBundleManager>();
    std::string given;  // the templates that arrived

    // Hands back the request, so that a test can cancel it. A callback without a template leaves
    // "none", whereas no callback leaves nothing, so the two can be told apart.
    auto ask(Text package, Text name) {
        return packages->GetPrefabInAssetBundleAsync(package, name, asker, [this](Ref<SceneObject> found) {
            given += (found ? found->name() : Text("none")).str() + " ";
        });
    }
    void frames(int count = 30) {
        while (count--) frame();
    }
    std::string open() {
        std::string names;
        for (auto& package : packages->CurAssets) names += package.key.str() + " ";
        return names;
    }
};

}

TEST_F(AssetBundleManagerTest, APackageOpensOnceWhateverTheLettersOfItsName) {
    download("fm_turret", {"Turret2"});
    packages->LoadAssetBundle("FM_Turret");
    // With the file gone, the later calls can succeed only from the package that is already open.
    std::filesystem::remove(folder / "data/fm_turret");
    EXPECT_EQ(packages->GetPrefabInAssetBundle("fm_turret", "Turret2")->name(), "Turret2");
    EXPECT_FALSE(packages->GetPrefabInAssetBundle("fm_turret", "Turret3"));
    bool opened = false;
    packages->startRoutine(packages->LoadAssetBundleASync("fm_TURRET", [&] { opened = true; }));
    EXPECT_TRUE(opened);  // at once
    EXPECT_EQ(open(), "fm_turret ");
}

TEST_F(AssetBundleManagerTest, AMissingOrBrokenPackageGivesNothingAndIsLogged) {
    writeFile(folder / "data/broken", "no package");
    EXPECT_FALSE(packages->GetPrefabInAssetBundle("broken", "A"));
    EXPECT_FALSE(packages->GetPrefabInAssetBundle("missing", "A"));
    bool opened = false;
    packages->startRoutine(packages->LoadAssetBundleASync("broken", [&] { opened = true; }));
    packages->startRoutine(packages->LoadAssetBundleASync("missing", [&] { opened = true; }));
    frames();
    EXPECT_FALSE(opened);
    EXPECT_TRUE(log.has("Load AB error broken"));
    EXPECT_TRUE(log.has("/missing not found"));
}

TEST_F(AssetBundleManagerTest, QueuedRequestsAreServedInTurnAndNoneHoldsUpTheNext) {
    packages->IsQueuePrefabAsync = true;
    download("a", {"A1", "A2"});
    download("b", {"B1"});
    download("c", {"C1"});
    ask("a", "A1");
    ask("missing", "X");
    ask("c", "C1")->Cancel = true;
    ask("b", "B1");
    // Package a has no A3, so this callback comes with null and gives the "none" after B1. The
    // request for the missing package and the cancelled one add nothing.
    ask("a", "A3");
    EXPECT_EQ(given, "");  // not within the call
    frames();
    EXPECT_EQ(given, "A1 B1 none ");
    EXPECT_EQ(open(), "a b ");  // what was cancelled in time is not even opened
}

TEST_F(AssetBundleManagerTest, APackageThatIsWantedAgainStaysOpen) {
    packages->IsQueuePrefabAsync = true;
    download("a", {"A1"});
    ask("a", "A1");
    packages->Unload("a", false);
    // This request comes after Unload but before any frame, so the close has to give way to it;
    // with nothing waiting, the second Unload below does close the package.
    ask("a", "A1");
    frames();
    EXPECT_EQ(given, "A1 A1 ");
    EXPECT_EQ(open(), "a ");
    packages->Unload("a", false);
    frames();
    EXPECT_EQ(open(), "");
}

TEST_F(AssetBundleManagerTest, ClosingAPackageDirectlyLeavesTheQueueAlone) {
    packages->IsQueuePrefabAsync = true;
    download("a", {"A1"});
    download("b", {"B1"});
    packages->LoadAssetBundle("b");
    ask("a", "A1");
    packages->UnloadAsset("b", false);
    frames();
    EXPECT_EQ(given, "A1 ");
}

TEST_F(AssetBundleManagerTest, NobodyLeftToReceiveATemplateClosesItsPackage) {
    for (bool queue : {false, true}) {
        packages->IsQueuePrefabAsync = queue;
        download("a", {"A1"});
        // The pass before destroyed its asker, so each pass needs a new one.
        asker = world.create("Asker");
        ask("a", "A1");
        world.destroyNow(asker);
        frames();
        EXPECT_EQ(given, "");
        EXPECT_EQ(open(), "");
    }
}

TEST_F(AssetBundleManagerTest, ClosingAllSparesWhatIsNamed) {
    download("a", {"A1"});
    download("ui_feature", {"E_LShop"});
    auto a1 = packages->GetPrefabInAssetBundle("a", "A1");
    packages->LoadAssetBundle("ui_feature");
    bool done = false;
    // The flag true also destroys what was loaded from the closed packages, so a1 turns null
    // within the call, while the callback waits for a later frame.
    packages->UnloadAll({"ui_feature"}, true, [&] { done = true; });
    EXPECT_EQ(open(), "ui_feature ");
    EXPECT_FALSE(a1);  // destroyed with its package
    EXPECT_FALSE(done);
    frames();
    EXPECT_TRUE(done);
}
