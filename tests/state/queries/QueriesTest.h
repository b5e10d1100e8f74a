/*
 * Gives each test fresh player data and a way to fill the configuration that the queries share.
 * The destructor clears both again, so nothing configured reaches the next test.
 */
#pragma once
#include "config/content/ConfigReader.h"
#include "config/model/GameConfig.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

// Questions about a small configuration, written as content is.
class QueriesTest : public testing::Test {
protected:
    QueriesTest() { game::Config::PlayerData = game::make<game::ExtendedPlayerData>(); }
    ~QueriesTest() override {
        game::ConfigDataHelper::data = nullptr;
        game::Config::PlayerData = game::make<game::ExtendedPlayerData>();
    }
    static void configure(std::string_view text) {
        core::Problems problems;
        game::ConfigReader reader(problems);
        reader.add("test", text);
        game::ConfigDataHelper::data = game::make<game::GameConfig>();
        reader.read(*game::ConfigDataHelper::data);
        // A misspelt text fails here, not later as a puzzling answer of some query.
        EXPECT_THAT(problems.lines(), testing::IsEmpty());
    }
    // Copies the list into a vector, which gmock's container matchers can compare.
    template <class T> static std::vector<T> all(const game::List<T>& list) {
        return {list.span().begin(), list.span().end()};
    }
};
