#pragma once
#include "config/settings/ServiceSettings.h"
#include "engine/device/Phone.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"
#include "engine/thread/GameLock.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "net/api/C_ApiManager.h"
#include "net/api/ServerCall.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "tests/support/server/Caller.h"
#include <gtest/gtest.h>

// The game on a phone of its own, at the game server of this process. The test is its main thread. Both read
// one clock, which stands still unless the test waits.
class GameSession : public testing::Test {
protected:
    GameSession() {
        using namespace game;
        RequestResponeHandler::CurrentTime = RequestResponeHandler::ApiGetTime = 100;
        Config::DeviceID = "phone";
        Config::AccountID = Config::FacebookID = Config::GoogleID = Config::GameCenterID = "";
        Config::BuildID = "build & co";
        Config::PlayerData = make<ExtendedPlayerData>();
        ServiceSettings settings;
        settings.user = TestServer::user;
        settings.password = TestServer::password;
        ServiceSettings::set(settings);
        C_ApiManager::baseAddress = C_ApiManager::sharedAddress = server->address();
        C_ApiManager::accessToken = C_ApiManager::GetAccessToken(false);
    }
    static void wait(double minutes) { now_ = now_.addMinutes(minutes); }

    // What the server holds of the player.
    core::Ref<server::Player> player() {
        return server->between([](server::Store& store, auto&) {
            return store.load(store.entryOf(game::C_ApiManager::accessToken)->player);
        });
    }

    static inline core::DateTime now_;
    struct Clock {
        Clock() {
            now_ = core::DateTime::of(2026, 5, 4, 12, 0, 0, core::DateTime::Utc);
            core::DateTime::setClock([] { return now_; });
        }
        ~Clock() { core::DateTime::setClock(nullptr); }
    } clock;
    TestServer server;
    engine::Phone phone;
    engine::World world;
    engine::Preferences preferences{server.folder() / "preferences"};
    engine::GameLock::Hold gameCode;
};
