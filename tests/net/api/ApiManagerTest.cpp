/*
 * Drives the API manager through its socket against a test server that keeps real state. Tests
 * call the socket's events, run frames until a late answer arrives, and then compare three places:
 * the popups and ids that the fixture records, the static Config and tokens, and the accounts in
 * the server's store. The server can be told to spoil an answer, and its database can be changed
 * directly to ban or damage an account.
 */
#include "config/model/Connection.h"
#include "config/model/Telemetry.h"
#include "engine/device/SignIn.h"
#include "framework/dispatch/Steps.h"
#include "state/ConfigDataHelper.h"
#include "tests/support/Frames.h"
#include "tests/support/server/GameSession.h"

using namespace game;
using server::Trouble;

class ApiManager : public GameSession {
protected:
    // The configuration is set before SocketLink connects the events. `out` refers into the object
    // held by `api`, so `api` must be declared first.
    ApiManager() : api(world.create("api")->add<C_ApiManager>()), out(*api->SocketO) {
        ConfigDataHelper::data = testConfig();
        api->SocketLink();
        out.ShowPopupNotify->AddListener([this](Text text) { popup = text; });
        out.ShowPopupResult->AddListener([this](Text text) { popup = text; });
        out.LinkSocialSuccess->AddListener([this](ConnectSocialType, Text id) { linked = id; });
        // The action is kept instead of run, so that a test can look at the state before the
        // player agrees.
        out.ShowPopupConfirmWithAction->AddListener([this](PopupConfirmEnum kind, Action<void()> accept) {
            question = kind;
            this->accept = accept;
        });
    }
    // The configuration is static and must not outlive the test.
    ~ApiManager() { ConfigDataHelper::data = nullptr; }
    void frame() { world.runFrame(0.02); }

    Ref<C_ApiManager> api;
    SocketO_ApiManager& out;
    engine::StandInSignIn signIn;
    Text popup, linked;
    PopupConfirmEnum question = PopupConfirmEnum::None;
    Action<void()> accept;
};

TEST_F(ApiManager, ChoosesTheAddressesOfTheSelectedServer) {
    struct Case {
        const char *shared, *selected, *url, *sharedUrl, *base, *sharedBase;
    };
    std::string good = server->address();
    // The selected server's Url counts only if its name matches exactly, "asia" does not, and the
    // Url is not empty; else the main address stays. Without a shared address in the configuration
    // the server's SharedUrl is taken, and failing that the main one.
    for (Case c : std::initializer_list<Case>{{"", "", "", "", "main", "main"},
                                              {"hub", "Asia", "", "", "main", "hub"},
                                              {"hub", "asia", "x", "y", "main", "hub"},
                                              {"hub", "Asia", "x", "", "x", "hub"},
                                              {"", "Asia", "", "y", "main", "y"}}) {
        auto& connection = *ConfigDataHelper::data->ConnectionConfig;
        auto chosen = make<ServerItem>();
        chosen->Name = "Asia";
        chosen->Url = c.url;
        chosen->SharedUrl = c.sharedUrl;
        connection.APIAddress = "main";
        connection.SharedAPIAddress = c.shared;
        connection.ListServer = {chosen};
        Config::ServerSelected = c.selected;
        out.InitAPI->Call();
        EXPECT_EQ(C_ApiManager::baseAddress, c.base);
        EXPECT_EQ(C_ApiManager::sharedAddress, c.sharedBase);
    }
    out.SwitchServer->Call("");
    EXPECT_EQ(C_ApiManager::baseAddress, "main");
    out.SwitchServer->Call(good);
    // A token can only come from a server that answers, so the switch really took effect.
    EXPECT_FALSE(C_ApiManager::GetAccessToken(false).isEmpty());
}

TEST_F(ApiManager, LinksAnAccountToASignIn) {
    // The blank and the ampersand would break a request address if they were not escaped.
    signIn.player = "wren & co";
    out.LinkGoogle->Call(false);
    EXPECT_TRUE(framesUntil([&] { return linked == "wren & co"; }));
    EXPECT_EQ(popup, "LINK DEVICE TO SOCIAL SUCCESSFULLY !!!");
    EXPECT_EQ(Config::GoogleID, "wren & co");
    EXPECT_EQ(Config::LinkedGG, 1);
    EXPECT_FALSE(C_ApiManager::GetAccessToken(false).isEmpty()) << "such an id is fit for an address";

    // The same player on a new phone is asked whether to move to the old account.
    Text account = player()->info().AccountID;
    // A new device id and emptied account ids stand for a phone that has never been linked. The
    // token fetched next gives this device an account of its own, so the link below meets a
    // conflict.
    Config::DeviceID = "second phone";
    Config::GoogleID = Config::AccountID = linked = "";
    C_ApiManager::GetAccessToken(false);
    out.LinkGoogle->Call(true);
    EXPECT_TRUE(framesUntil([&] { return question == PopupConfirmEnum::LoadOldAccountGG; }));
    // Nothing is linked while the question is open. Accepting stores the old account's id, and the
    // next token then leads to that account.
    EXPECT_EQ(linked, "");
    accept();
    EXPECT_EQ(Config::AccountID, account);
    C_ApiManager::GetAccessToken(false);
    EXPECT_EQ(player()->info().AccountID, account);
}

TEST_F(ApiManager, MarksAFailedSignInAsTried) {
    Config::LinkedGG = 0;
    phone.network = engine::Network::None;
    out.LinkGoogle->Call(true);
    // Without a network there was no attempt: the player gets a popup and the mark stays 0, so
    // that a later try is still possible.
    frame();
    EXPECT_EQ(Config::LinkedGG, 0);
    EXPECT_FALSE(popup.isNull()) << "no network";
    phone.network = engine::Network::Wifi;
    out.LinkGoogle->Call(true);
    // Here the sign-in itself fails, as no player is set. It is marked as tried, yet no id is
    // stored.
    EXPECT_TRUE(framesUntil([] { return Config::LinkedGG == 1; }));
    EXPECT_EQ(Config::GoogleID, "");
}

TEST_F(ApiManager, SelectsAnAccountOfTheDevice) {
    auto request = make<SelectAccountRequestData>();
    // A second device with its own account, which this one may not select. The refusal must leave
    // the current token as it was.
    Caller other(server, "deviceID=other");
    request->AccountId =
        server->between([&](server::Store& store, auto&) { return store.entryOf(other.token)->player; });
    Text token = C_ApiManager::accessToken;
    EXPECT_EQ(out.SelectAccount->Call(request)->ReturnCode, ReturnCode::AccountIsInvalid);
    EXPECT_EQ(C_ApiManager::accessToken, token);

    request->AccountId = player()->info().AccountID;
    EXPECT_EQ(out.SelectAccount->Call(request)->ReturnCode, ReturnCode::OK);
    EXPECT_NE(C_ApiManager::accessToken, token);
    // The token changes at once, but the id is stored only in the next frame.
    EXPECT_EQ(Config::AccountID, "");
    frame();
    EXPECT_EQ(Config::AccountID, request->AccountId);
}

TEST_F(ApiManager, TellsTheTelemetryWhetherAccountsCame) {
    std::string told;
    // The recorder is global and captures a local by reference, so it is cleared before the test
    // ends.
    stepRecorder = [&](const Text& step, FuncResult result, Keep) {
        told += step.str() + (result == FuncResult::Passed ? " + " : " - ");
    };
    auto device = make<GetAccountRequestData>();
    device->DeviceId = Config::DeviceID;
    out.GetAccounts->Call(device);
    // An empty answer makes GetAccount fail, which is recorded with a minus.
    server->troubles.set("GetAccount", {Trouble::Empty});
    out.GetAccount->Call();
    out.SelectAccount->Call(make<SelectAccountRequestData>());  // refused: no step of its own
    stepRecorder = nullptr;
    EXPECT_EQ(told, "C_ApiManager_GetAccounts + C_ApiManager_GetAccount - ");
}

TEST_F(ApiManager, HearsOfABanCheckInAnyCase) {
    // An answer that is no JSON, an error status and a broken connection must each reach the
    // failure callback once; the success callback fails the test.
    for (auto trouble : {Trouble::NotJson, Trouble::Status, Trouble::CutBefore}) {
        server->troubles.set("CheckBan", {trouble, 500});
        int failed = 0;
        out.CheckBan->Call([](Ref<APICheckBanResponseData>) { FAIL(); },
                           [&](std::exception_ptr) { ++failed; });
        EXPECT_TRUE(framesUntil([&] { return failed == 1; })) << int(trouble);
    }
}

TEST_F(ApiManager, KeepsBannedDevicesOut) {
    server->between(
        [](server::Store& store, auto&) { store.database.run("INSERT INTO ban VALUES('phone', 2, 7)"); });
    Ref<APICheckBanResponseData> ban;
    out.CheckBan->Call([&](Ref<APICheckBanResponseData> answer) { ban = answer; }, nullptr);
    EXPECT_TRUE(framesUntil([&] { return bool(ban); }));
    EXPECT_EQ(ban->AccountStatusCode, 2);
    EXPECT_EQ(ban->BanReason, 7);
    EXPECT_EQ(out.GetAccount->Call()->ReturnCode, ReturnCode::AccountRestricted);
}

TEST_F(ApiManager, PassesOnlyStoreItemsToTheStore) {
    int bought = 0;
    out.BuyProduct->AddListener([&](int product) { bought += product; });
    auto item = make<ShopItemInfo>();
    item->ProductID = 7;
    for (auto type : {ShopType::Cash, ShopType::Gold, ShopType::Pack, ShopType(9)}) {
        item->Type = type;
        out.RequestBuyItem->Call(item);
    }
    // 14 is twice 7: two of the four types reach the store, the others do not.
    EXPECT_EQ(bought, 14);
}

TEST_F(ApiManager, AnAccountThatNobodyCanPlayLeavesTheOthersOfItsDeviceOpen) {
    Caller bo(server, "deviceID=bo");
    const Text lost = player()->info().AccountID;
    const Text other = server->between([&](server::Store& store, auto&) {
        Text id = store.entryOf(bo.token)->player;
        // Now the device has two accounts, its own, which is about to be lost, and that of bo.
        store.addDevice("phone", id);
        return id;
    });
    // Acts out a start of the game with a stored account id: a fresh token, the account, and a
    // frame for what is put off until then.
    auto enter = [&](const Text& stored) {
        Config::AccountID = stored;
        C_ApiManager::accessToken = C_ApiManager::GetAccessToken(false);
        auto answer = api->GetAccount();
        world.runFrame(0.1);
        return answer->ReturnCode;
    };
    struct Case {
        std::string cause;
        ReturnCode code;
    };
    for (auto [cause, code] :
         {Case{"INSERT INTO ban VALUES('" + lost.str() + "', 1, 0)", ReturnCode::AccountRestricted},
          Case{"DELETE FROM ban; UPDATE player SET checksum = 1 WHERE id = '" + lost.str() + "'",
               ReturnCode::AccountIsInvalid}}) {
        SCOPED_TRACE(cause);
        server->between(
            [&](server::Store& store, auto&) { return store.database.execute(cause.c_str()), 0; });
        EXPECT_EQ(enter(lost), code);
        EXPECT_EQ(Config::AccountID, "") << "at the next start the player may choose";
        // With no id stored the server passes over the lost account and gives the other one.
        EXPECT_EQ(enter(""), ReturnCode::OK);
        EXPECT_EQ(player()->info().AccountID, other);
        auto device = make<GetAccountRequestData>();
        device->DeviceId = Config::DeviceID;
        // The lost account is still listed, but choosing it is refused with the same code and
        // stores no id.
        EXPECT_EQ(api->GetAccounts(device)->Data->UserInfos.size(), 2);
        auto choice = make<SelectAccountRequestData>();
        choice->AccountId = lost;
        EXPECT_EQ(api->SelectAccount(choice)->ReturnCode, code);
        world.runFrame(0.1);
        EXPECT_EQ(Config::AccountID, "");
    }
}
