/*
 * Runs the download screen from the version check to the menu, the name screen or the first
 * battle, against a test server that is game server and mirror in one. The fixture builds the
 * screen by hand, answers its questions from infos, accounts and account, and notes outgoing
 * messages as words in told. A test prepares files and account, calls OnStartCheckVersion and
 * waits with isTold, which also drives the screen's update. The order of the words shows the order
 * of the steps; shown and button hold the last popup for the test to read and press.
 */
#include "assets/C_UserInfo.h"
#include "assets/TMK_AssetBundlesDownloader.h"
#include "codec/Protobuf.h"
#include "config/model/Account.h"
#include "config/model/Battle.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Modes.h"
#include "config/model/Versions.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "config/settings/ServiceSettings.h"
#include "engine/device/StandIns.h"
#include "engine/files/Preferences.h"
#include "engine/thread/Workers.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "framework/packages/TMK_AssetBundleManager.h"
#include "framework/packages/TMK_FileHelper.h"
#include "net/api/C_ApiManager.h"
#include "screens/startup/C_DownloadData.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Loading.h"
#include "tests/screens/startup/StartupTest.h"
#include "tests/support/server/TestServer.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/TutorialTexts.h"
#include "wiring/entities/ProfileEntities.h"

using namespace game;

namespace {

// The screen of the start without any other: the test is the switchboard, the account cache and the player.
// Mirrors and data files come from the game server.
class DownloadDataTest : public StartupTest {
protected:
    DownloadDataTest() {
        setTranslator([](const Text& term) { return term; });
        ServiceSettings service;
        service.user = TestServer::user;
        service.password = TestServer::password;
        ServiceSettings::set(service);
        // The address is taken here, while serve below restarts the server, so a restart has to
        // keep it.
        C_ApiManager::baseAddress = C_ApiManager::sharedAddress = server->address();
        Config::DeviceID = "phone";
        Config::AccountID = "";
        Config::UrlAsset = {Text(server->address() + "android/meta_collection.bytes")};
        serve({{"shared_data.bytes", 7}, {"battle_data.bytes", 7}});
        account->ReturnCode = ReturnCode::OK;
        account->Data = make<GetAccountResponseData>();
        account->Data->AccountInfo = make<AccountInfo>();
        account->Data->AccountInfo->NickName = "Ann";
        account->Data->AccountInfo->Level = 5;
        makeScreen();
    }
    ~DownloadDataTest() override {
        setTranslator(nullptr);
        ConfigDataHelper::data = nullptr;
        GameLock::Release turn;
        Workers::finish();
    }

    // The server reads its data files when it starts.
    void publish(const char* name, const std::string& bytes) {
        writeFile(server.folder() / name, bytes);
        server.restart();
    }
    // What the mirrors list, and what the version check has learned.
    void serve(std::initializer_list<std::pair<const char*, int>> files) {
        auto manifest = make<MetaFileCollection>();
        // List and Config get the same version, as if the version check had just announced this
        // very list.
        manifest->Version = Config::MetaVersion = "new";
        manifest->MetaFiles = List<Ref<MetaFile>>::empty();
        for (auto [name, version] : files) {
            auto file = make<MetaFile>();
            file->Name = name;
            file->Version = version;
            // Files of this kind are left out of the first round and come later only for weapons
            // the player carries, as the test with fp_weapon4 shows.
            file->UnlockDownload = Text(name).view().starts_with("fp_");
            file->Url = server->address();
            manifest->MetaFiles.add(file);
        }
        publish("meta_collection.bytes", codec::encode(manifest));
        Config::DataVersion = Config::BattleVersion = 7;
    }

    void makeScreen() {
        auto object = world.create("E_LDownloadData");
        auto part = [&](const char* name) { return world.create(name, object.get()); };
        screen = object->add<C_DownloadData>();
        screen->ABDownloader = object->add<TMK_AssetBundlesDownloader>();
        screen->ButtonDebugDownloadUrl = part("Button")->add<Button>();
        for (auto* label : {&screen->TextProgressMain, &screen->TextProgressSub, &screen->TextFileSizeSub,
                            &screen->Version})
            *label = part("Label")->add<Label>();
        screen->ProgressBarMain = part("Main")->add<Slider>();
        screen->ProgressBarSub = part("Sub")->add<Slider>();
        screen->ProgressBarMainBg = part("Bg");
        screen->loadingAnim = part("Busy");
        screen->downloadPanel = part("Panel");

        auto& in = *screen->SocketI;
        in.GetFileInfos->Register([this] { return infos; });
        in.GetAccounts->Register([this](auto) { return accounts; });
        // Reads account at the time of the call, so a test can change the answer between two
        // tries.
        in.GetAccount->Register([this] {
            told += "account ";
            return account;
        });
        auto& out = *screen->SocketO;
        auto tells = [this](const char* word) { return [this, word] { told += word; }; };
        out.InitAPI->AddListener(tells("api "));
        out.InitIAPProduct->AddListener(tells("store "));
        out.ShowSelectAccount->AddListener(tells("choose "));
        out.RequestShow_MainMenu->AddListener(tells("menu "));
        out.RequestShow_CreateNameRegion->AddListener(tells("name "));
        out.RequestShow_LoadingMap->AddListener(tells("battle "));
        out.RequestHide_DownloadData->AddListener(tells("closed "));
        out.SaveFileInfos->AddListener([this](auto list) { infos = list; });
        out.RequestShow_PopupOK->AddListener([this](Text message) { popup(message, nullptr); });
        out.ShowPopupOkWithContentAction->AddListener(
            [this](Text message, Action<void()> action) { popup(message, action); });
        // Only the question about the file list gets a text; another kind shows as empty, which
        // the comparison with "try again?" would reveal.
        out.ShowPopupConfirmWithAction->AddListener([this](PopupConfirmEnum kind, Action<void()> action) {
            popup(kind == PopupConfirmEnum::DownloadMetaData ? "try again?" : "", action);
        });
        screen->OnComponentAwake();
        screen->SocketLink();
        screen->OnComponentCreate();
    }
    // button is null after a plain popup, so only popups with an action may be pressed.
    void popup(Text message, Action<void()> action) {
        told += "popup ";
        shown = message;
        button = action;
    }
    // Searches all that was told so far, also before the call, so a test that waits for the same
    // word twice has to empty told in between. With a short time it serves to show that a word
    // does not come.
    bool isTold(std::string_view words, double seconds = 10) {
        return waitUntil(
            [&] {
                screen->OnComponentUpdate();
                return told.find(words) != told.npos;
            },
            seconds);
    }

    TestServer server;
    StandIns phone{folder};
    Preferences preferences{folder / "preferences"};
    List<Ref<MetaFileInfo>> infos;
    Response<GetAccountsResponseData> accounts;
    Response<GetAccountResponseData> account = make<HttpResponse<GetAccountResponseData>>();
    Ref<C_DownloadData> screen;
    std::string told;
    Text shown;
    Action<void()> button;
};

}

TEST_F(DownloadDataTest, LeadsAReturningPlayerToTheMenu) {
    screen->OnStartCheckVersion(false);
    ASSERT_TRUE(isTold("closed"));
    // One word for each step in its order: the services start before the account is asked for, and
    // the screen closes only after it has called for the menu.
    EXPECT_EQ(told, "api store account menu closed ");
    EXPECT_TRUE(ConfigDataHelper::data->BattleConfig);
    EXPECT_EQ(screen->ProgressBarMain->value(), 1);
}

TEST_F(DownloadDataTest, FetchesTheWeaponsThatThePlayerCarriesInASecondRound) {
    // Weapon 4 is carried and listed, 9 is listed but not carried, and 26 is carried but not
    // listed: only 4 is fetched, and 26 must not stop the start.
    serve({{"shared_data.bytes", 7}, {"battle_data.bytes", 7}, {"fp_weapon4", 2}, {"fp_weapon9", 2}});
    for (auto* name : {"fp_weapon4", "fp_weapon9"}) writeFile(server.folder() / name, body(name));
    account->Data->WeaponInfos = List<Ref<WeaponInfo>>::empty();
    for (auto [id, state] : {std::pair(4, WeaponState::Equipped), std::pair(9, WeaponState::None),
                             std::pair(26, WeaponState::Equipped)}) {
        auto weapon = make<WeaponInfo>();
        weapon->WeaponID = id;
        weapon->WeaponState = state;
        account->Data->WeaponInfos.add(weapon);
    }
    screen->OnStartCheckVersion(false);
    ASSERT_TRUE(isTold("closed"));
    EXPECT_EQ(told, "api store account menu closed ");  // each once
    EXPECT_TRUE(TMK_FileHelper::Exists("fp_weapon4", true));
    EXPECT_FALSE(TMK_FileHelper::Exists("fp_weapon9", true));
}

TEST_F(DownloadDataTest, ANewPlayerChoosesANameFirst) {
    // The level is 5 from the fixture, so no first battle is due; the empty name alone leads to
    // the name screen.
    account->Data->AccountInfo->NickName = "";
    screen->OnStartCheckVersion(false);
    ASSERT_TRUE(isTold("closed"));
    EXPECT_TRUE(told.ends_with("name closed ")) << told;
}

TEST_F(DownloadDataTest, AFreshAccountGoesIntoItsFirstBattleWithTheMapForIt) {
    serve({{"shared_data.bytes", 7}, {"battle_data.bytes", 7}, {"scene_dunecrest1", 2}});
    writeFile(server.folder() / "scene_dunecrest1", body("scene_dunecrest1"));
    // Level 1 marks the account as fresh: it leads to the battle even though the name Ann is set.
    account->Data->AccountInfo->Level = 1;
    Config::PlayerData->AccountID = "ann";  // as the account cache sets it
    screen->OnStartCheckVersion(false);
    ASSERT_TRUE(isTold("closed"));
    EXPECT_TRUE(told.ends_with("battle closed ")) << told;
    EXPECT_EQ(Config::PlayerData->AccountID, "ann") << "by which others know the player";
    EXPECT_TRUE(TMK_FileHelper::Exists("scene_dunecrest1", true));
    EXPECT_EQ(Config::PlayerData->MapName, "scene_Dunecrest1");
}

TEST_F(DownloadDataTest, DataAskedAheadCountsAsDoneAlsoWhenItFails) {
    bool forced = true;
    // One request ends with null and the other with an exception; both have to set their done
    // flag, or whoever waits for it would wait for good.
    screen->SocketI->GetEnergy->Register([&](bool force) {
        forced = force;
        return nullptr;
    });
    screen->SocketI->GetChest->Register([]() -> Response<GetChestResponseData> { throw Fault("no answer"); });
    EXPECT_TRUE(screen->GetEnergy() && screen->GetChest());
    EXPECT_TRUE(waitUntil([&] { return screen->isGetEnergyDone && screen->isGetChestDone; }));
    // forced starts as true, so false here proves that the request was made, and without force.
    EXPECT_FALSE(forced);
}

TEST_F(DownloadDataTest, CallsThePlayerBackAsConfigured) {
    auto config = testConfig();
    config->NotificationConfig = make<NotificationConfig>();
    config->NotificationConfig->Notifications = List<Ref<game::Notification>>::empty();
    config->NotificationConfig->Messages = {"ntf_mes_2"};
    // The first has 0 minutes and is not to be scheduled; the second has no message of its own, so
    // its text comes from Messages, whose single entry makes the outcome certain.
    for (auto [id, minutes, message] : {std::tuple(1, 0, "ntf_mes_1"), std::tuple(2, 90, "")}) {
        auto wanted = make<game::Notification>();
        wanted->Id = id;
        wanted->Minutes = minutes;
        wanted->Message = message;
        config->NotificationConfig->Notifications.add(wanted);
    }
    publish("shared_data.bytes", codec::encode(config));
    notifications().schedule({.id = 1});  // from the last run
    screen->OnStartCheckVersion(false);
    ASSERT_TRUE(isTold("menu"));
    // The start must cancel the reminder that was scheduled above under this id, not merely
    // refrain from renewing it.
    EXPECT_FALSE(phone.notifications.find(1));
    auto* waiting = phone.notifications.find(2);
    ASSERT_TRUE(waiting);
    EXPECT_EQ(waiting->delay, TimeSpan::of(0, 0, 90, 0));
    EXPECT_EQ(waiting->message, NtfMessage::ntf_mes_2());
}

TEST_F(DownloadDataTest, WithSeveralAccountsThePlayerChoosesOne) {
    accounts = make<HttpResponse<GetAccountsResponseData>>();
    accounts->Data = make<GetAccountsResponseData>();
    // Two accounts are enough for a choice; the screen then stops until the layer of that choice
    // is destroyed.
    accounts->Data->UserInfos = {make<UserInfo>(), make<UserInfo>()};
    screen->OnStartCheckVersion(false);
    ASSERT_TRUE(isTold("choose"));
    EXPECT_FALSE(isTold("account", 0.1));
    // The message comes for layers of other kinds too, so the screen has to look at the type: only
    // the end of the account selection lets it go on.
    screen->SocketO->LayerDestroy->Call(world.create("Other")->add<E_TMK_UI_Layer>());
    EXPECT_FALSE(isTold("account", 0.1));
    screen->SocketO->LayerDestroy->Call(world.create("Accounts")->add<E_LSelectAccount>());
    EXPECT_TRUE(isTold("menu"));
}

class UnplayableAccountTest : public DownloadDataTest, public testing::WithParamInterface<ReturnCode> {};

TEST_P(UnplayableAccountTest, EndsTheStart) {
    account->ReturnCode = GetParam();
    // Such an answer carries no data, so the code has to be looked at first.
    account->Data = nullptr;
    screen->OnStartCheckVersion(false);
    ASSERT_TRUE(isTold("popup"));
    EXPECT_EQ(shown, GetParam() == ReturnCode::AccountRestricted
                         ? PopupContent::AccountIsBanned()
                         : Format(PopupContent::AccountDamaged(), Config::SupportMail));
    EXPECT_EQ(told, "api store account popup ");
    button();
    EXPECT_TRUE(phone.phone.quits);
}
INSTANTIATE_TEST_SUITE_P(Codes, UnplayableAccountTest,
                         testing::Values(ReturnCode::AccountRestricted, ReturnCode::AccountIsInvalid));

TEST_F(DownloadDataTest, TheMenuWaitsForTheAccount) {
    // No answer at all, unlike an answer with a bad code: the popup offers another try instead of
    // the end.
    auto theirs = std::exchange(account, nullptr);
    screen->OnStartCheckVersion(false);
    for (int tries = 0; tries < 2; ++tries) {
        ASSERT_TRUE(isTold("popup"));
        EXPECT_EQ(shown, PopupContent::AccountMissing());
        EXPECT_FALSE(isTold("menu", 0.1));
        // Emptied before the button is pressed, or isTold would find the old popup at once.
        told = "";
        // The first press still meets no account and brings the popup again; the second gets the
        // account and leads on.
        if (tries) account = theirs;
        button();
    }
    ASSERT_TRUE(isTold("closed"));
    EXPECT_EQ(told, "account menu closed ");
}

TEST_F(DownloadDataTest, DuringMaintenanceNothingIsAskedOfTheServer) {
    auto config = testConfig();
    config->FeatureConfig = make<FeatureConfig>();
    config->FeatureConfig->E_LPopupMaintain = true;
    publish("shared_data.bytes", codec::encode(config));
    screen->OnStartCheckVersion(false);
    ASSERT_TRUE(isTold("popup"));
    EXPECT_EQ(shown, PopupContent::ServerMaintain());
    EXPECT_EQ(told, "popup ");
}

TEST_F(DownloadDataTest, TheServerStandsInForMirrorsThatFail) {
    Config::UrlAsset = {Text("http://127.0.0.1:1/")};
    serve({{"shared_data.bytes", 7}, {"battle_data.bytes", 7}});
    // serve writes the address of the working server into each entry, so the list is read back,
    // pointed at an address that does not answer and published again; else the files would still
    // come from a good mirror.
    auto manifest = codec::decode<MetaFileCollection>(
        viewOf(Bytes::from(*readFile(server.folder() / "meta_collection.bytes"))));
    for (auto& file : manifest->MetaFiles) file->Url = "http://127.0.0.1:1";
    publish("meta_collection.bytes", codec::encode(manifest));
    screen->OnStartCheckVersion(false);
    ASSERT_TRUE(isTold("closed"));
    EXPECT_EQ(told, "api store account menu closed ");
}

TEST_F(DownloadDataTest, WithoutServerAndMirrorsThePlayerCanTryAgain) {
    Config::UrlAsset = {Text("http://127.0.0.1:1/")};
    // With times at -1 the trouble lasts until clear is called, so repeated requests do not get
    // past it.
    server->troubles.set("GetMetaFileCollection",
                         {.kind = server::Trouble::Status, .value = 500, .times = -1});
    screen->OnStartCheckVersion(false);
    ASSERT_TRUE(isTold("popup"));
    EXPECT_EQ(shown, "try again?");
    server->troubles.clear();
    button();
    EXPECT_TRUE(isTold("menu"));
}

// The mirror lists a package that it does not have.
TEST_F(DownloadDataTest, AfterTwelveFailuresThePlayerIsAskedAndAfterFifteenItIsOver) {
    // No file is written for map, so each try to fetch it fails.
    serve({{"shared_data.bytes", 7}, {"map", 1}});
    screen->OnStartCheckVersion(false);
    // The first popup follows the twelfth failure, and each press allows one more try, which gives
    // failures 13, 14 and 15. Then a fourth popup comes, and the text ends up as files_unreadable.
    for (int failure = 13; failure <= 15; ++failure) {
        ASSERT_TRUE(isTold("popup")) << failure;
        EXPECT_EQ(shown, "download_failed");
        told = "";
        button();
    }
    ASSERT_TRUE(isTold("popup"));
    button();
    EXPECT_EQ(shown, "files_unreadable");
}

TEST_F(DownloadDataTest, ABadConfigurationIsFetchedAgain) {
    server->troubles.set("shared_data.bytes", {.kind = server::Trouble::NotJson, .times = -1});
    screen->OnStartCheckVersion(false);
    // The bad file must have been met before the trouble ends, or the test would pass without a
    // second fetch. No button is pressed: the screen tries again by itself.
    ASSERT_TRUE(waitUntil([&] { return log.has("shared_data.bytes"); }));
    server->troubles.clear();
    EXPECT_TRUE(isTold("menu"));
}

// Else the account that the server makes now would be out of reach at the next start.
TEST_F(DownloadDataTest, NoAccountIsMadeBeforeTheDeviceIsRemembered) {
    writeFile(folder / "blocked", "");
    // Its folder cannot be made where a file already stands, so its id cannot be stored.
    DesktopPhone forgetful(folder / "blocked");
    screen->OnStartCheckVersion(false);
    ASSERT_TRUE(isTold("popup"));
    EXPECT_EQ(told, "popup ");
    EXPECT_EQ(shown, PopupContent::DeviceNotKept());
    std::filesystem::remove(folder / "blocked");
    button();
    EXPECT_TRUE(isTold("menu"));
    // Another phone on the same folder reads the id back, which shows that the one from the halted
    // start was kept and not replaced.
    EXPECT_EQ(DesktopPhone(folder / "blocked").id, forgetful.id);
}

// Without the loading screen: a new player's first battle begins when the bar is full.
TEST_F(DownloadDataTest, CanLeadStraightIntoABattle) {
    auto packages = world.create("Packages")->add<TMK_AssetBundleManager>();
    downloadMap("scene_valley", "scene_Valley");
    ConfigDataHelper::data = make<GameConfig>();
    ConfigDataHelper::data->BattleConfig = make<BattleConfig>();
    ConfigDataHelper::data->BattleConfig->TutorialConfig = make<TutorialConfig>();
    ConfigDataHelper::data->BattleConfig->TutorialConfig->MapName = "scene_Valley";
    // Keeps the start from going on to the downloads, so that LoadBattle can be run alone.
    phone.phone.network = Network::None;
    screen->OnStartCheckVersion(true);  // marks the player as new, and gets no further
    screen->startRoutine(screen->LoadBattle());
    double start = world.time();
    // Ends after 300 frames, 6 s at 0.02 s each, so a map that does not load fails the test
    // instead of hanging it.
    for (int i = 0; i < 300 && world.sceneName() != "scene_Valley"; ++i) frame();
    EXPECT_EQ(world.sceneName(), "scene_Valley");
    // A step of 0.05 s ends with the third frame of 0.02 s, at 0.06 s, so 50 steps take 3 s and
    // not 2.5 s.
    EXPECT_NEAR(world.time() - start, 50 * 0.06, 0.2);  // steps of 0.05 s, which end with a frame
    EXPECT_EQ(Config::PlayerData->ModeType, ModeType::Tutorial);
    EXPECT_EQ(Config::PlayerData->AccountName, "Ann");
}
