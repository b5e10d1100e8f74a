// The screens that need a package first: the way into a battle, and the popup that fetches packages.
#include "account/C_DataManager.h"
#include "assets/C_UserInfo.h"
#include "assets/TMK_AssetBundlesDownloader.h"
#include "config/model/Versions.h"
#include "engine/device/StandIns.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "framework/packages/TMK_AssetBundleManager.h"
#include "framework/packages/TMK_FileHelper.h"
#include "screens/startup/C_DownloadAssetBundle.h"
#include "screens/startup/C_LLoadingMap.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Loading.h"
#include "tests/screens/startup/StartupTest.h"
#include "tests/support/WebServer.h"

using namespace game;

namespace {

// Builds the loading screen by hand, part by part, and writes down which of its sockets are called
// and in what order.
class LoadingMapTest : public StartupTest {
protected:
    LoadingMapTest() {
        Config::PlayerData->ModeType = ModeType::Campaign;
        auto object = world.create("E_LLoadingMap");
        auto part = [&](const char* name) { return world.create(name, object.get()); };
        screen = object->add<C_LLoadingMap>();
        for (auto* image : {&screen->centerImage, &screen->loading, &screen->iconImg})
            *image = part("Image")->add<Image>();
        for (auto* label : {&screen->titleTxt, &screen->contentTxt}) *label = part("Label")->add<Label>();
        screen->tipObj = part("Tips");
        screen->ticketObj = part("Tickets");
        screen->ticketTransforms = {part("1"), part("2")};
        // A quarter each half second fills the bar in four steps. The first test counts on these
        // numbers.
        screen->fakeIncreament = 0.25f;
        screen->fakeTiming = 0.5f;
        screen->SocketO->ShowMainMenu->AddListener([this] { told += "menu "; });
        screen->SocketO->HideThis->AddListener([this] { told += "closed "; });
        screen->SocketO->ShowPopupOk->AddListener([this](Text) { told += "popup "; });
        world.create("Packages")->add<TMK_AssetBundleManager>();
    }

    StandIns phone{folder};
    Ref<C_LLoadingMap> screen;
    std::string told;
};

}

TEST_F(LoadingMapTest, TheBattleBeginsWhenTheBarIsFull) {
    downloadMap("scene_dunecrest1", "scene_Dunecrest1");  // of a player who has chosen none
    screen->OnComponentCreate();
    std::vector<int> fills;
    double start = world.time();
    // The limit turns a scene that never comes into a failed test instead of an endless one.
    for (int i = 0; i < 200 && world.sceneName() != "scene_Dunecrest1"; ++i) {
        // Quarters are exact in binary, so the cast loses nothing.
        if (screen) fills.push_back(int(screen->loading->fill() * 100));
        frame();
    }
    // Removes only neighbours that are equal: many frames show the same fill, but a bar that went
    // back would still be seen.
    fills.erase(std::unique(fills.begin(), fills.end()), fills.end());
    EXPECT_THAT(fills, testing::ElementsAre(25, 50, 75, 100));
    EXPECT_NEAR(world.time() - start, 2, 0.1);
    EXPECT_EQ(Config::PlayerData->MapName, "scene_Dunecrest1");
}

// One map has no package at all and the other has one without a usable scene. Both must end alike,
// within the call and without a frame.
TEST_F(LoadingMapTest, WithoutTheMapThePlayerIsBackInTheMenu) {
    downloadMap("empty", "");
    for (Text map : {"missing", "empty"}) {
        Config::PlayerData->SetMapName(map);
        told = "";
        screen->OnComponentCreate();
        EXPECT_EQ(told, "menu popup closed ") << map.view();
    }
}

namespace {

// The popup with a real downloader and a local server. Its sockets write words into `told`, and
// `infos` takes the place of the saved list.
class DownloadPopupTest : public StartupTest {
protected:
    DownloadPopupTest() {
        mirror.Get("/android/(.*)", [this](const httplib::Request& request, httplib::Response& response) {
            // Only a GET uses up a failure. A HEAD request gets a good answer, so `failures`
            // counts attempts to download.
            if (request.method == "GET" && failures > 0) {
                --failures;
                response.status = 500;
            } else
                response.set_content(body(request.matches[1].str()), "application/octet-stream");
        });
        mirror.set_keep_alive_max_count(1);
        mirror.start();
        // The popup finds files by name in this global list, so it has to be filled before a test
        // asks for one.
        ConfigDataHelper::metaData = make<MetaFileCollection>();
        ConfigDataHelper::metaData->MetaFiles = List<Ref<MetaFile>>::empty();
        for (auto* name : {"map", "gun"}) {
            auto file = make<MetaFile>();
            file->Name = name;
            file->Version = 5;
            file->Url = mirror.address("");
            ConfigDataHelper::metaData->MetaFiles.add(file);
        }

        auto object = world.create("E_LDownloadAssetBundle");
        auto part = [&](const char* name) { return world.create(name, object.get()); };
        popup = object->add<C_DownloadAssetBundle>();
        popup->ButtonDebugDownloadUrl = part("Button")->add<Button>();
        popup->statusTxt = part("Status")->add<Label>();
        popup->nameTxt = part("Name")->add<Label>();
        popup->sizeTxt = part("Size")->add<Label>();
        popup->downloadBarSlider = part("Bar")->add<Slider>();
        popup->AssetBundlesDownloader = part("Downloader")->add<TMK_AssetBundlesDownloader>();
        popup->SocketI->GetFileInfos->Register([this] { return infos; });
        popup->SocketO->SaveFileInfos->AddListener([this](auto list) { infos = list; });
        popup->SocketO->HideThis->AddListener([this] { told += "closed "; });
        popup->SocketO->RequestShow_PopupOK->AddListener([this](Text) { told += "told "; });
        // Both answers are kept and not called, so that a test can press either button when it
        // wants to.
        popup->SocketO->ShowPopupConfirmWithContentAction->AddListener(
            [this](Text, Action<void()> retry, Action<void()> giveUp) {
                told += "error ";
                button = retry;
                otherButton = giveUp;
            });
        popup->SocketLink();
        popup->OnComponentCreate();
    }
    ~DownloadPopupTest() override {
        ConfigDataHelper::metaData = nullptr;
        GameLock::Release turn;
        mirror.finish();
    }
    bool isTold(std::string_view words) {
        return waitUntil([&] { return told.find(words) != told.npos; });
    }

    StandIns phone{folder};
    WebServer mirror;
    // Atomic, because the server's thread lowers it while the test sets and reads it.
    std::atomic<int> failures = 0;
    List<Ref<MetaFileInfo>> infos;
    Ref<C_DownloadAssetBundle> popup;
    std::string told;
    // `finish` is what the asking screen wants done afterwards. It must run on success only.
    Action<void()> button, otherButton, finish = [this] { told += "finished "; };
};

}

TEST_F(DownloadPopupTest, FetchesOneAfterTheOtherAndLetsTheScreenGoOn) {
    List<Text> wanted = {"map", "gun"};
    popup->SocketO->DownloadAssets->Call(wanted, true, finish);
    ASSERT_TRUE(isTold("finished"));
    // The popup closes before the screen goes on.
    EXPECT_EQ(told, "closed finished ");
    // The popup takes the names out of the caller's own list as it works through them.
    EXPECT_TRUE(wanted.isEmpty());
    EXPECT_TRUE(TMK_FileHelper::Exists("gun", true));
    ASSERT_EQ(infos.size(), 2);
    // "map" was asked for first, so the second entry is "gun", with the version from the manifest.
    EXPECT_EQ(infos[1]->Version, 5);
}

TEST_F(DownloadPopupTest, WhatNobodyOffersEndsItWithoutTheScreenGoingOn) {
    popup->SocketO->DownloadAssetStatus->Call("other", true, finish);
    ASSERT_TRUE(isTold("closed"));
    // Some more frames, in case `finish` were called late.
    for (int i = 0; i < 5; ++i) frame();
    EXPECT_EQ(told, "told closed ");
}

// Seven failures use up the counter exactly. An eighth attempt would succeed and tell "finished"
// without an error, so the question has to come right after the seventh.
TEST_F(DownloadPopupTest, AsksThePlayerAfterTheSeventhFailure) {
    failures = 7;
    popup->SocketO->DownloadAssetStatus->Call("map", true, finish);
    ASSERT_TRUE(isTold("error"));
    EXPECT_EQ(failures, 0);
    button();
    EXPECT_TRUE(isTold("finished"));
    EXPECT_EQ(told, "error closed finished ");

    // More than the popup will try, so this time the server does not recover.
    failures = 100;
    popup->SocketO->DownloadAssetStatus->Call("gun", true, finish);
    // An "error" from the first half is still in `told`; the word before it makes sure this is the
    // new one.
    ASSERT_TRUE(isTold("finished error"));
    otherButton();
    EXPECT_EQ(told, "error closed finished error closed ") << "nobody has to go on trying";
}
