/*
 * Checks how models, sounds and pictures are found in downloaded packages, and how a package that
 * is not there gets fetched. The first fixture puts the package manager and the assets manager on
 * one object; the second adds a web server as mirror and a file list that points to it. The
 * download tests start a request and then let frames pass until the package is stored or the
 * download has ended.
 */
#include "assets/AssetsManager.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/Turrets.h"
#include "config/model/Versions.h"
#include "framework/packages/TMK_FileHelper.h"
#include "state/queries/Loading.h"
#include "tests/screens/startup/StartupTest.h"
#include "tests/support/WebServer.h"

using namespace game;

namespace {

class AssetsManagerTest : public StartupTest {
protected:
    AssetsManagerTest() {
        auto shared = world.create("Services");
        shared->setSurvivesSceneChange(true);
        shared->add<TMK_AssetBundleManager>();
        assets_ = shared->add<AssetsManager>();
    }
    Ref<AssetsManager> assets_;
};

}

TEST_F(AssetsManagerTest, ModelsComeFromThePackageOfTheirKind) {
    download("fm_turret", {"Turret2"});
    EXPECT_FALSE(assets_->HaveFmArmor(3));
    EXPECT_TRUE(assets_->HaveFmTurret(2));
    EXPECT_EQ(assets_->GetBundlePrefabFmTurretById(2)->name(), "Turret2");
    EXPECT_FALSE(assets_->GetBundlePrefabFmTurretById(7));
    EXPECT_FALSE(assets_->GetBundlePrefabFmArmorById(3));
    // The first failed search has been logged by now, so the count stays the same only if the
    // second call does not search again.
    int errors = log.errors();
    EXPECT_FALSE(assets_->GetBundlePrefabFmArmorById(3));  // not sought again
    EXPECT_EQ(log.errors(), errors);
}

TEST_F(AssetsManagerTest, WholePackagesAreReadOnce) {
    download("bot", {"Runner", "Parachute"});
    EXPECT_TRUE(assets_->LoadBundlePrefabOfBot("Runner"));
    EXPECT_FALSE(assets_->LoadBundlePrefabOfBot("Nobody"));
    EXPECT_EQ(assets_->GetDuPrefab("Parachute")->name(), "Parachute");
    // The first prefab found is kept whatever name is asked for later, so Runner gives Parachute
    // too.
    EXPECT_EQ(assets_->GetDuPrefab("Runner")->name(), "Parachute");
    EXPECT_FALSE(assets_->GetAllBundleSoundTheme());
    EXPECT_TRUE(log.has("Không có asset bundle sound_theme"));
}

TEST_F(AssetsManagerTest, ModelsAreLoadedAheadWithTheirProgress) {
    download("fm_turret", {"Turret1", "Turret3"});
    ConfigDataHelper::data = make<GameConfig>();
    ConfigDataHelper::data->Turrets = List<Ref<Turret>>::empty();
    for (int id : {1, 2, 3}) {
        auto turret = make<Turret>();
        turret->Id = id;
        ConfigDataHelper::data->Turrets.add(turret);
    }
    std::vector<float> heard;
    assets_->DownloadProgress->AddListener([&](float value) { heard.push_back(value); });
    assets_->startRoutine(assets_->LoadAllTurretAsync("fm_turret"));
    EXPECT_TRUE(heard.empty());
    for (int i = 0; i < 20; ++i) frame();
    // Each of the three turrets counts, found or not: with two left it is 1 - 2/3, then 1 - 1/3,
    // then 1. The values are compared exactly, hence the same arithmetic instead of rounded
    // numbers.
    EXPECT_THAT(heard, testing::ElementsAre(1 - 2 / 3.f, 1 - 1 / 3.f, 1));  // one of them is not there
    ConfigDataHelper::data = nullptr;
}

TEST_F(AssetsManagerTest, TheLargerTheRewardTheLargerTheHeap) {
    std::vector<PackageEntry> entries;
    for (auto* name : {"Gold", "Gold2", "Gold3", "Cash", "Cash7"})
        entries.push_back({"picture", name, "test.txt", 1, {reinterpret_cast<const uint8_t*>("- A"), 3}});
    writeFile(folder / "data/icon_item", PackageFile::write("icon_item", entries));
    assets_->LoadBundleSpriteIconItem("Gold");  // from now on they count before those that come with the game
    // A limit belongs to the smaller heap: 100 gold is still Gold2 and 101 is Gold3, 500000 cash
    // is Cash7 and 500001 goes beyond it to the plain Cash, the largest.
    for (auto [currency, amount, picture] :
         {std::tuple(CurrencyId::Gold, 100, "Gold2"), std::tuple(CurrencyId::Gold, 101, "Gold3"),
          std::tuple(CurrencyId::Gold, 4601, "Gold"), std::tuple(CurrencyId::Cash, 500000, "Cash7"),
          std::tuple(CurrencyId::Cash, 500001, "Cash")}) {
        auto found = assets_->GetSpriteItemByRewardItem(
            make<RewardItem>(RewardType::Currency, int(currency), amount, amount));
        ASSERT_TRUE(found) << picture;
        EXPECT_EQ(found->name(), picture);
    }
    EXPECT_FALSE(assets_->GetSpriteItemByRewardItem(
        make<RewardItem>(RewardType::Scale, int(ScaleType::Weapon), 1, 1)));
}

namespace {

// Serves fm_turret from a local mirror that a test can make fail or send a wrong body. The handler
// runs on the server's threads, so the values it shares with the test are atomic.
class PackageDownloadTest : public AssetsManagerTest {
protected:
    PackageDownloadTest() {
        mirror.Get("/android/fm_turret", [this](const httplib::Request&, httplib::Response& response) {
            ++requests;
            if (fails)
                response.status = 404;
            else
                response.set_content(damaged ? "<html>Log in</html>" : body("fm_turret"),
                                     "application/octet-stream");
        });
        mirror.set_keep_alive_max_count(1);
        mirror.start();
        auto file = make<MetaFile>();
        file->Name = "fm_turret";
        file->Url = mirror.address("");
        ConfigDataHelper::metaData = make<MetaFileCollection>();
        ConfigDataHelper::metaData->MetaFiles = {file};
    }
    ~PackageDownloadTest() override {
        ConfigDataHelper::metaData = nullptr;
        // The mirror has to be finished here: members are destroyed in reverse order, so the
        // counter and the flags that the handler uses would be gone before mirror. The lock is
        // released while this waits.
        GameLock::Release turn;
        mirror.finish();
    }
    WebServer mirror;
    std::atomic<int> requests = 0;
    std::atomic<bool> fails = false, damaged = false;
};

}

TEST_F(PackageDownloadTest, APackageIsFetchedOnceForAllWhoWait) {
    float first = 0, second = 0;
    int stored = 0;
    assets_->DownloadCompleted->AddListener([&](auto) { ++stored; });
    assets_->AddTurretListener(2, [&](float part) {
        first = part;
        // The file must be in place before the last report, as a listener may load the model at
        // once.
        if (part == 1) EXPECT_TRUE(assets_->HaveFmTurret(2)) << "it is not stored yet";
    });
    assets_->DownloadAssetBundleFmTurretById(2);
    assets_->AddTurretListener(5, [&](float part) { second = part; });
    // Turrets 2 and 5 share one package, so this joins the running download instead of sending a
    // second request.
    assets_->DownloadAssetBundleFmTurretById(5);
    EXPECT_TRUE(assets_->HaveFmTurretDownload(5));
    ASSERT_TRUE(waitUntil([&] { return second == 1; }));
    EXPECT_EQ(first, 1);
    assets_->DownloadAssetBundleFmTurretById(2);
    for (int i = 0; i < 5; ++i) frame();
    EXPECT_EQ(requests, 1);
    EXPECT_EQ(stored, 1);
    EXPECT_TRUE(assets_->HaveFmTurret(2));
}

TEST_F(PackageDownloadTest, AFailedOneCanBeAskedForAgain) {
    fails = true;
    float heard = 0;
    assets_->AddTurretListener(2, [&](float part) { heard = part; });
    assets_->DownloadAssetBundleFmTurretById(2);
    // The download counts as running from within the call above, so this waits for its end and
    // cannot pass before its start.
    ASSERT_TRUE(waitUntil([&] { return !assets_->HaveFmTurretDownload(2); }));
    EXPECT_LT(heard, 1);
    fails = false;
    // Now the mirror answers with success but sends a web page; what is no package must not be
    // stored.
    damaged = true;
    assets_->DownloadAssetBundleFmTurretById(2);
    ASSERT_TRUE(waitUntil([&] { return !assets_->HaveFmTurretDownload(2); }));
    EXPECT_FALSE(assets_->HaveFmTurret(2));
    damaged = false;
    assets_->DownloadAssetBundleFmTurretById(2);
    EXPECT_TRUE(waitUntil([&] { return assets_->HaveFmTurret(2); }));
}
