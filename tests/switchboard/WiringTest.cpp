#include "switchboard/Screen.h"
#include <gtest/gtest.h>

using game::Screen;

// Every row of every connection table: both ends exist and carry the same.
TEST(WiringTest, AllConnectionsFit) {
    for (auto& problem : game::Connections::check()) ADD_FAILURE() << problem;
}

TEST(WiringTest, AWayOutOfItsOwnIsMarkedAsSuch) {
    for (auto* screen : Screen::all())
        EXPECT_EQ(screen->table.leadsFrom("C_TMK_UI_Layer.SocketO"), bool(screen->ways & Screen::OwnWayOut))
            << screen->entity << ": its Screen has OwnWayOut when its table leads HideThis on, and only then";
}
