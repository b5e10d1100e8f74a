#include "framework/messaging/Connections.h"
#include <gtest/gtest.h>

// Every row of every connection table: both ends exist and carry the same.
TEST(WiringTest, AllConnectionsFit) {
    for (auto& problem : game::Connections::check()) ADD_FAILURE() << problem;
}
