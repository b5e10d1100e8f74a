#pragma once
#include "tests/switchboard/MenuTest.h"

// A screen whose questions the test answers.
class SocialScreenTest : public game::MenuTest {
protected:
    void SetUp() override {
        game::Config::IsPlayed = true;  // straight to the main menu
        game::ConfigDataHelper::data = core::make<game::GameConfig>();
        enter();
    }
};
