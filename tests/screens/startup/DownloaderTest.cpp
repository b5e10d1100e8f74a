/*
 * Runs the asset downloader against a local web server and a folder on disk, and checks what it
 * asks for, keeps, refuses and reports. The server answers from `files` and logs downloads in
 * `asked`, while the downloader's events append words to `told`, which the tests wait for. A test
 * calls `checkLocally` first, because that creates the downloader; then it fetches the manifest or
 * sets `ServerCollection` by hand, and calls `StartDownload`. `infos` stands for the player's
 * saved list of fetched files and outlives a downloader, so a second `checkLocally` acts as the
 * next start of the game.
 */
#include "assets/C_UserInfo.h"
#include "assets/TMK_AssetBundlesDownloader.h"
#include "codec/Protobuf.h"
#include "config/model/Versions.h"
#include "engine/device/Phone.h"
#include "framework/packages/TMK_FileHelper.h"
#include "state/Config.h"
#include "state/queries/Loading.h"
#include "tests/screens/startup/StartupTest.h"
#include "tests/support/RawServer.h"
#include "tests/support/WebServer.h"
#include "text/PopupTexts.h"

using namespace game;

namespace {

// One line of a manifest. The defaults let a test write {"a"} for a file of version 1 that is not
// on demand.
struct File {
    const char* name;
    int version = 1;
    bool onDemand = false;
};

class DownloaderTest : public StartupTest {
protected:
    DownloaderTest() {
        // Texts stay the terms they were made from, so a test can compare `message` with a fixed
        // string in any language.
        setTranslator([](const Text& term) { return term; });
        // The versions the game wants. Local manifests are measured against "new", and the two
        // data files against 7.
        Config::MetaVersion = "new";
        Config::DataVersion = Config::BattleVersion = 7;
        mirror.Get("/main/android/(.*)",
                   [this](const httplib::Request& request, httplib::Response& response) {
                       std::string name = request.matches[1];
                       // httplib hands HEAD requests to this handler too. They are left out of the
                       // log, so `asked` shows real downloads and not questions about a size.
                       if (request.method == "GET") asked += name + " ";
                       if (files.contains(name))
                           response.set_content(files[name], "application/octet-stream");
                       else
                           response.status = 404;
                   });
        mirror.set_keep_alive_max_count(1);  // else its end waits for them
        mirror.start();
        // This is the full address of the manifest, while the `Url` of a file in `manifest` is
        // only a base.
        Config::UrlAsset = {mirror.address("/main/android/meta_collection.bytes")};
    }
    // The configuration and the translator are global, so they are put back for the tests that run
    // after this one in the same process.
    ~DownloaderTest() override {
        setTranslator(nullptr);
        Config::MetaVersion = "";
        Config::DataVersion = Config::BattleVersion = 0;
        // The release lasts to the end of the scope and so covers `finish`.
        GameLock::Release turn;  // whoever serves
        mirror.finish();
    }

    // Keeps the order of the list. Tests rely on it when they take `MetaFiles[0]` and when they
    // compare the order of the requests.
    Ref<MetaFileCollection> manifest(const char* version, std::initializer_list<File> list) {
        auto all = make<MetaFileCollection>();
        all->Version = version;
        all->MetaFiles = List<Ref<MetaFile>>::empty();
        for (auto& one : list) {
            auto file = make<MetaFile>();
            file->Name = one.name;
            file->Version = one.version;
            file->UnlockDownload = one.onDemand;
            // Without "/android/" and the name: the downloader has to add both, or the server's
            // pattern does not match.
            file->Url = mirror.address("/main");
            all->MetaFiles.add(file);
        }
        return all;
    }
    // "shipped" holds what came with the game, "data" what was downloaded. The flag `true` of
    // `TMK_FileHelper` means the second one.
    void ship(const char* name, const std::string& bytes) { writeFile(folder / "shipped" / name, bytes); }
    void keep(const char* name, const std::string& bytes) { writeFile(folder / "data" / name, bytes); }

    // As the screen of the start does it.
    void makeDownloader() {
        downloader = world.create("Screen")->add<TMK_AssetBundlesDownloader>();
        // Together with the next line this closes a circle: what one downloader saves is what the
        // following one reads.
        downloader->SocketI_GetFileInfos->Register([this] { return infos; });
        downloader->SocketO_SaveFileInfos->AddListener([this](auto list) { infos = list; });
        downloader->OnCheckVersion.add([this](bool isLatest) { told += isLatest ? "current " : "old "; });
        downloader->OnFinishDownload.add([this] { told += "finished "; });
        downloader->OnErrorDownload.add([this](Text what, Text file) {
            told += "failed:" + file.str() + " ";
            message = what;
        });
        downloader->OnNetworkError.add([this] { told += "offline "; });
    }
    // The check is a routine that goes on over several frames, so its results may be read only
    // once `isChecked` is set.
    void checkLocally() {
        makeDownloader();
        downloader->startRoutine(downloader->CheckLocalVersion());
        ASSERT_TRUE(waitUntil([this] { return downloader->isChecked; }));
    }
    // Only starts the request. Success shows as "old " or "current " in `told`, failure as a
    // higher `failedAttempts`.
    void fetchManifest() {
        downloader->StartCheckVersion(Config::UrlAsset[0], [this] { ++failedAttempts; });
    }
    // Looks for the words anywhere in `told`, so a word left from an earlier step would end the
    // wait at once. Clear `told` first, or wait for a longer sequence such as "finished finished".
    bool isTold(std::string_view words) {
        return waitUntil([&] { return told.find(words) != told.npos; });
    }
    std::string remembered() {
        std::string all;
        for (auto& info : infos) all += info->Name.str() + ":" + std::to_string(info->Version) + " ";
        return all;
    }

    Phone phone;
    // Members are destroyed in reverse order, so `files` and `asked` go before the server whose
    // handler uses them. That is why the destructor has to finish the server itself.
    WebServer mirror;
    std::map<std::string, std::string> files;
    std::string asked, told;
    Text message;
    int failedAttempts = 0;
    List<Ref<MetaFileInfo>> infos = List<Ref<MetaFileInfo>>::empty();
    Ref<TMK_AssetBundlesDownloader> downloader;
};

}

// The manifest may come from either folder, but the data files here are only ever shipped. In the
// case "101" the download makes the manifest new, while the data is judged by the shipped
// manifest: shared 6 is not 7 and gives 0, battle 7 gives 1.
TEST_F(DownloaderTest, KnowsWhatOfTheDataIsTheWantedOne) {
    auto data = [&](const char* version, int shared, int battle) {
        return codec::encode(
            manifest(version, {{"shared_data.bytes", shared}, {"battle_data.bytes", battle}}));
    };
    struct Case {
        const char* name;
        std::string shipped, kept;  // manifests; empty: there is none
        bool dataShipped;
        const char* latest;  // of manifest, shared and battle data
    };
    // An unreadable download differs from none: with the same shipped manifest, nothing downloaded
    // gives "000" and the broken one "011".
    for (auto& c : {Case{"all came with the game", data("new", 7, 7), "", true, "111"},
                    Case{"old game, newer download", data("old", 6, 7), data("new", 7, 7), true, "101"},
                    Case{"old game, nothing downloaded", data("old", 7, 7), "", true, "000"},
                    Case{"old game, old download", data("old", 7, 7), data("older", 7, 7), true, "000"},
                    Case{"a broken download", data("old", 7, 7), "\xff\xff", true, "011"},
                    Case{"a game without data", "", data("new", 7, 7), false, "100"},
                    Case{"a game without a manifest", "", data("new", 7, 7), true, "100"},
                    Case{"nothing at all", "", "", false, "000"}}) {
        // Each case starts with an empty folder, else the files of the one before would count.
        std::filesystem::remove_all(folder);
        if (!c.shipped.empty()) ship("meta_collection.bytes", c.shipped);
        if (!c.kept.empty()) keep("meta_collection.bytes", c.kept);
        if (c.dataShipped) ship("shared_data.bytes", aSharedFile()), ship("battle_data.bytes", aBattleFile());
        checkLocally();
        std::string latest;
        for (bool is :
             {downloader->metaDataLatest, downloader->shareDataLatest, downloader->battleDataLatest})
            latest += is ? "1" : "0";
        EXPECT_EQ(latest, c.latest) << c.name;
        // Whoever loads the configuration takes the manifest from memory then.
        EXPECT_TRUE(
            !downloader->metaDataLatest ||
            codec::decode<MetaFileCollection>(viewOf(ConfigDataHelper::metaCollectionData))->Version == "new")
            << c.name;
    }
}

// `checkLocally` itself asserts that the check ends, so only the flag is left to look at here.
TEST_F(DownloaderTest, WithoutAWantedVersionTheCheckStillEnds) {
    Config::MetaVersion = "";
    ship("meta_collection.bytes", codec::encode(manifest("old", {{"a"}})));
    checkLocally();
    EXPECT_FALSE(downloader->metaDataLatest);
}

TEST_F(DownloaderTest, AFirstStartFetchesWhatEveryoneNeedsAndTheNextOneNothing) {
    // Of these four, two are needed: "fm_turret" is on demand, and "i2" is neither counted nor
    // asked for. "i2" is not served either, so a request for it would get a 404.
    auto newest = manifest("7.0", {{"shared_data.bytes", 7}, {"i2"}, {"map", 3}, {"fm_turret", 2, true}});
    files = {{"meta_collection.bytes", codec::encode(newest)},
             {"shared_data.bytes", aSharedFile()},
             {"map", body("map")},
             {"fm_turret", body("fm_turret")}};
    checkLocally();
    fetchManifest();
    ASSERT_TRUE(isTold("old"));
    EXPECT_EQ(downloader->GetAmountFileNeedDownloaded(), 2);
    downloader->StartDownload();
    ASSERT_TRUE(isTold("finished"));
    EXPECT_EQ(asked, "meta_collection.bytes shared_data.bytes map ");
    EXPECT_EQ(remembered(), "shared_data.bytes:7 map:3 ");
    EXPECT_EQ(downloader->GetAmountFileNeedDownloaded(), 0);
    // The progress shows the size of the last file, "map", and not the sum of both.
    Text size = TMK_AssetBundlesDownloader::ToFileSize(double(files["map"].size()));
    EXPECT_TRUE(waitUntil(  // the size is asked for beside the download
        [&] { return downloader->GetCurrentProgressFileSize() == size + " / " + size; }));
    EXPECT_EQ(viewOf(TMK_FileHelper::LoadBinaryFromFile("map", true)), files["map"]);

    // Both logs are emptied, or the wait for "finished" below would be met by the first run.
    asked = told = "";
    checkLocally();
    EXPECT_TRUE(downloader->metaDataLatest);
    EXPECT_TRUE(downloader->CheckAutoDownload());
    downloader->InitDone();
    downloader->StartDownload();
    ASSERT_TRUE(isTold("finished"));
    EXPECT_EQ(asked, "");

    // What a screen has fetched since is kept current from then on.
    keep("fm_turret", body("fm_turret", "Old"));
    // `manifest` is used here only to build a single `MetaFile`. Version 1 is remembered and the
    // server's list has 2, so the file is now fetched although it is on demand.
    infos = TMK_AssetBundlesDownloader::Remembered(infos, *manifest("", {{"fm_turret", 1}})->MetaFiles[0]);
    downloader->ReDownload();
    downloader->StartDownload();
    ASSERT_TRUE(isTold("finished finished"));
    EXPECT_EQ(asked, "fm_turret ");
}

TEST_F(DownloaderTest, AMirrorThatAnswersNonsenseIsAFailedAttempt) {
    for (std::string nonsense : {"<html>Please log in</html>", "", "\x0a\x01x"}) {
        files = {{"meta_collection.bytes", nonsense}};
        // The counter is shared by the rounds and must start at zero for the wait to mean this
        // one. `told` needs no reset, as it has to stay empty throughout.
        failedAttempts = 0;
        checkLocally();
        fetchManifest();
        ASSERT_TRUE(waitUntil([this] { return failedAttempts; })) << nonsense;
        EXPECT_EQ(told, "") << nonsense;
    }
}

TEST_F(DownloaderTest, TheFirstMirrorToAnswerServesTheManifest) {
    files = {{"meta_collection.bytes", codec::encode(manifest("new", {{"a"}}))}};
    // Accepts the connection and reads until the other side closes it, without ever answering.
    RawServer silent([](auto& connection) {
        while (!connection.read().empty()) {
        }
    });
    // The list is built before the assignment, so its last entry is still the fixture's own
    // mirror. The downloader must get past one that is silent and one that should refuse the
    // connection.
    Config::UrlAsset = {Text(silent.address()), Text("http://127.0.0.1:1/"), Config::UrlAsset[0]};
    checkLocally();
    fetchManifest();
    // "old" is expected although the served manifest has the wanted version: the folder held none
    // when the check ran.
    ASSERT_TRUE(isTold("old"));
    EXPECT_EQ(failedAttempts, 0);
}

TEST_F(DownloaderTest, ACutDownloadIsNoFileAndIsFetchedAgain) {
    // The server's handler refers to this and to `times`, so both are declared before it and
    // outlive it.
    const std::string complete = body("map");
    int times = 0;
    RawServer cutting([&](auto& connection) {
        while (true) {
            std::string request = connection.read();
            if (request.empty()) return;
            // A HEAD request ends the condition early and is not counted. The first GET makes
            // `times` 1 and is cut, the second makes it 2 and is whole.
            bool whole = request.starts_with("HEAD") || ++times > 1;
            // The full length is promised even when only four bytes follow; that is how the client
            // can notice the cut.
            connection.write("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(complete.size()) +
                             "\r\n\r\n");
            if (!request.starts_with("HEAD")) connection.write(whole ? complete : complete.substr(0, 4));
            if (!whole) return;
        }
    });
    checkLocally();
    downloader->ServerCollection = manifest("new", {{"map"}});
    // The fixture's mirror has no files in this test and answers 404, so the download falls to
    // this backup.
    downloader->ServerCollection->MetaFiles[0]->UrlBackups = {Text(cutting.address(""))};
    downloader->StartDownload();
    // One cut is enough to fail. Had the downloader tried again by itself, the second GET would
    // have succeeded.
    ASSERT_TRUE(isTold("failed:map"));
    EXPECT_FALSE(TMK_FileHelper::Exists("map", true));
    downloader->ReDownload();
    downloader->StartDownload();
    ASSERT_TRUE(isTold("finished"));
    EXPECT_EQ(viewOf(TMK_FileHelper::LoadBinaryFromFile("map", true)), complete);
}

// One wrong answer, such as the login page of a hotel, must not stand in the place of a file.
TEST_F(DownloaderTest, OnlyTheFileItselfIsKept) {
    // Changes one bit in the middle of a copy. The length stays right, so a check of the size
    // alone would not notice.
    auto flipped = [](std::string bytes) { return bytes[bytes.size() / 2] ^= 1, bytes; };
    struct Case {
        const char* name;
        std::string good;
    };
    for (auto& [name, good] : {Case{"map", body("map")}, Case{"shared_data.bytes", aSharedFile()},
                               Case{"battle_data.bytes", aBattleFile()}}) {
        for (std::string wrong : {std::string("<html>Please log in</html>"), flipped(good),
                                  good.substr(0, good.size() - 1), body("other")}) {
            told = "";
            files = {{name, wrong}};
            checkLocally();
            downloader->ServerCollection = manifest("new", {{name}});
            downloader->StartDownload();
            ASSERT_TRUE(isTold("failed:" + std::string(name)));
            EXPECT_EQ(message, PopupContent::DownloadDamaged());
            EXPECT_FALSE(TMK_FileHelper::Exists(name, true)) << wrong;
        }
        // The downloader of the last wrong round goes on, now with a good answer. `told` holds
        // only a failure so far, so "finished" can only come from this attempt.
        files = {{name, good}};
        downloader->StartDownload();
        ASSERT_TRUE(isTold("finished")) << name;

        // What the disk has lost since counts as missing, and comes again.
        for (std::string wrong : {std::string(), flipped(good), good.substr(0, good.size() / 2)}) {
            keep(name, wrong);
            EXPECT_EQ(downloader->GetAmountFileNeedDownloaded(), 1) << name;
            // `keep` has just written the file, yet after the count it no longer exists for the
            // helper.
            EXPECT_FALSE(TMK_FileHelper::Exists(name, true));
        }
    }
}

TEST_F(DownloaderTest, AFullDiskIsToldAndLeavesNothingBehind) {
    files = {{"map", body("map")}};
    checkLocally();
    downloader->ServerCollection = manifest("new", {{"map"}});
    // Nothing has been saved yet, and creating a link does not create the folder it lies in.
    std::filesystem::create_directories(folder / "data");
    // On Linux each write to /dev/full fails for lack of space, and the link leads the partial
    // file there.
    std::filesystem::create_symlink("/dev/full", folder / "data/map.part");  // where it is written first
    downloader->StartDownload();
    ASSERT_TRUE(isTold("failed:map"));
    EXPECT_EQ(message, "Device out of space");
    EXPECT_EQ(remembered(), "");
    // The link has to be gone as well, not only a finished file.
    EXPECT_TRUE(std::filesystem::is_empty(folder / "data"));
}

TEST_F(DownloaderTest, AManifestCannotNameFilesElsewhere) {
    // Served under both names, since the dots may be resolved on the way. A 404 can then not be
    // what keeps the file out.
    files = {{"../stolen", "x"}, {"stolen", "x"}};
    checkLocally();
    downloader->ServerCollection = manifest("new", {{"../stolen"}});
    downloader->StartDownload();
    ASSERT_TRUE(isTold("failed:../stolen"));
    EXPECT_FALSE(std::filesystem::exists(folder / "stolen"));
}

TEST_F(DownloaderTest, OfflineItSaysSoInsteadOfTrying) {
    checkLocally();
    downloader->ServerCollection = manifest("new", {{"map"}});
    phone.network = Network::None;
    downloader->StartDownload();
    // No wait here: the event must come during the call to `StartDownload`.
    EXPECT_EQ(told, "offline ");
}

// The unit changes only above 1024, which is why that value still reads "1,024 bytes". 1536 / 1024
// is 1.5 and gets two decimals to fill three digits; 20.25 has room for one and must come out as
// 20.2.
TEST(FileSizeTest, HasThreeDigitsAndAUnit) {
    for (auto [bytes, text] :
         {std::pair(0., "0.00 bytes"), std::pair(512., "512 bytes"), std::pair(1024., "1,024 bytes"),
          std::pair(1536., "1.50 KB"), std::pair(20.25 * 1024 * 1024, "20.2 MB")})
        EXPECT_EQ(TMK_AssetBundlesDownloader::ToFileSize(bytes), text);
}
