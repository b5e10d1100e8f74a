/*
 * Tests a list of bound methods that are run in passes, here on a Tank whose steps change the list
 * while it runs. The methods append letters to did, and run() does one pass and takes the text.
 */
#include "engine/scene/StepList.h"
#include "engine/Log.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Tank : Object {
    StepList steps;
    std::string did;

    void drive() { did += "d"; }
    void aim() {
        did += "a";
        steps.remove({this, &Tank::aim});
        steps.add({this, &Tank::fire});
        steps.remove({this, &Tank::drive});
    }
    void fire() { did += "f"; }
    void stop() { steps.clear(); }
    void fail() { throw Fault("stuck"); }
    std::string run() {
        steps.run();
        return std::exchange(did, "");
    }
};

TEST(StepList, APassRunsWhatStoodInItAtItsStart) {
    auto tank = make<Tank>();
    tank->steps.add({tank, &Tank::aim});
    tank->steps.add({tank, &Tank::drive});
    EXPECT_TRUE(tank->steps.has({tank, &Tank::drive}));
    EXPECT_EQ(tank->run(), "ad");
    EXPECT_FALSE(tank->steps.has({tank, &Tank::drive}));
    EXPECT_EQ(tank->run(), "f");
    tank->steps.add({tank, &Tank::stop});
    tank->steps.add({tank, &Tank::fire});
    // The list holds fire, stop, fire. Clearing it in the middle does not cut the pass short, so
    // both shots come, and the next pass finds nothing.
    EXPECT_EQ(tank->run(), "ff");
    EXPECT_TRUE(tank->steps.isEmpty());
    EXPECT_EQ(tank->run(), "");
}

TEST(StepList, RemovingTakesTheLastOfEqualOnesAndAFailureOnlyItself) {
    LogCapture log;
    auto tank = make<Tank>();
    for (auto step : {&Tank::drive, &Tank::fail, &Tank::fire, &Tank::drive}) tank->steps.add({tank, step});
    // Leaves drive, fail, fire; the failing step is logged and the one after it still runs.
    tank->steps.remove({tank, &Tank::drive});
    tank->steps.remove({tank, &Tank::aim});
    EXPECT_EQ(tank->run(), "df");
    tank->steps.clear();  // they keep the tank alive
    EXPECT_EQ(log.errors(), 1);
}

}
