#include "config/model/Battle.h"
#include "config/model/Dunecrest.h"
#include "config/model/Events.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Rewards.h"
#include "config/model/api/Arsenal.h"
#include "server/Player.h"
#include "tests/support/server/Caller.h"

using namespace game;
using namespace server;

template <class Request> static Ref<Request> of(const char* json) { return codec::fromJson<Request>(json); }

// Lets the test's own player have what the rule looks at.
template <class Change> static void prepare(TestServer& server, Caller& call, Change change) {
    server->between([&](Store& store, GameConfig& config) {
        auto player = store.load(store.entryOf(call.token)->player);
        change(*player, config);
        return store.save(player), 0;
    });
}

// The game's clock lags behind: it would count down the last seconds of what is over.
TEST(Armory, AWaitThatGoldHasEndedIsLongOver) {
    TestServer server;
    Caller call(server);
    call(api::BuyTurret, of<BuyTurretRequestData>(R"({"ItemID":1})"));
    call(api::UpgradeTurret, of<UpgradeTurretRequestData>(R"({"ItemID":1})"));
    auto answer = call(api::UnlockUpgradeTurret, of<UnlockUpgradeTurretRequestData>(R"({"ItemID":1})"));
    ASSERT_TRUE(isOk(answer));
    constexpr int Wait = 10;  // minutes
    EXPECT_LT(answer->Data->ItemInfo->UpgradeTime.addMinutes(Wait + 1), DateTime::utcNow());
}
