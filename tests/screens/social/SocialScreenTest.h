#pragma once
#include "tests/switchboard/MenuTest.h"

// A screen whose questions the test answers.
class SocialScreenTest : public game::MenuTest {
protected:
    void SetUp() override {
        game::ConfigDataHelper::data = core::make<game::GameConfig>();
        enterMainMenu();
    }
};
