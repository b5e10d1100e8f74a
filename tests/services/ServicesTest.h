#pragma once
#include "config/model/GameConfig.h"
#include "engine/Log.h"
#include "engine/device/StandIns.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"
#include "engine/thread/GameLock.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/TimeManager.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/support/Frames.h"
#include "text/Phrase.h"
#include <gtest/gtest.h>

namespace game {

// A phone with all its services, which answer in the next frame, and a dispatcher. The clock stands at noon
// on Tuesday, the 5th of May 2026, for server and phone alike.
class ServicesTest : public testing::Test {
protected:
    // Static, because the clock function captures nothing.
    static inline const DateTime now = DateTime::of(2026, 5, 5, 12, 0, 0, DateTime::Utc);
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "services";
    World w;
    GameLock::Hold gameCode;
    LogCapture log;
    Preferences preferences{folder / "preferences.txt"};
    StandIns phone{folder};
    Ref<SceneObject> object = w.create("Services");

    ServicesTest() {
        for (StandIn* service : std::initializer_list<StandIn*>{&phone.adverts, &phone.analytics})
            service->seconds = 0, service->onMainThread = true;
        DateTime::setClock([] { return now; });
        RequestResponeHandler::ServerTime = now;
        RequestResponeHandler::ApiGetTime = RequestResponeHandler::CurrentTime = 0;
        ConfigDataHelper::data = make<GameConfig>();
        Config::PlayerData = make<ExtendedPlayerData>();
        // Texts stay their own keys, so tests compare with "ntf_mes_3" and not with a translation.
        setTranslator([](const Text& term) { return term; });
        object->add<TimeManager>();
    }
    // The world is emptied first, while the phone, the preferences and the configuration still
    // exist, as components may use them on their way out.
    ~ServicesTest() override {
        while (!w.roots().empty()) w.destroyNow(w.roots().back());
        setTranslator(nullptr);
        ConfigDataHelper::data = nullptr;
        DateTime::setClock(nullptr);
        std::filesystem::remove_all(folder);
    }
    // By default 0.06 s pass, enough for a service that answers in the next frame.
    void frames(int count = 3, double seconds = 0.02) {
        for (int i = 0; i < count; ++i) w.runFrame(seconds);
    }
};

}
