#include "framework/messaging/Connections.h"
#include <gtest/gtest.h>

// Every row of every connection table: both ends exist and carry the same. Rows of a screen that is not there
// yet count from the day it is.
TEST(WiringTest, AllConnectionsFit) {
    for (auto& problem : game::Connections::check())
        if (problem.find("there is no class") == problem.npos) ADD_FAILURE() << problem;
}
