/*
 * Checks how command-line arguments become Options, and that the play script which starts the game
 * treats them alike. Bad arguments must raise core::Fault with an exact text, good ones must give
 * the right frame step, and the script must print what Options::usage() returns.
 */
#include "app/Options.h"
#include "core/Fault.h"
#include <gtest/gtest.h>

using app::Options;

static Options read(std::vector<const char*> arguments) { return Options::read(arguments); }

TEST(Options, BadOnesAreRefusedByName) {
    struct Case {
        std::vector<const char*> arguments;
        const char* says;
    } cases[] = {
        {{"--windowed"}, "there is no option --windowed"},
        {{"--fast", "--script"}, "--script needs FILE"},
        {{"--seed", "7x"}, "--seed needs a number, not \"7x\""},
        {{"--seed", "-1"}, "--seed needs a number, not \"-1\""},
        {{"--step", "0"}, "--step needs more than 0 and at most 1 second"},
        {{"--step", "nan"}, "--step needs more than 0 and at most 1 second"},
    };
    for (auto& c : cases) {
        try {
            read(c.arguments);
            // Reached only when read() accepted the arguments; without it a missing exception
            // would pass unnoticed.
            ADD_FAILURE() << c.says;
        } catch (const core::Fault& fault) {
            EXPECT_STREQ(fault.what(), c.says);
        }
    }
}

TEST(Options, FastFramesHaveALengthOfTheirOwn) {
    // The flag alone gives a sixtieth of a second, an explicit --step wins over it, and 0 stands
    // for neither.
    EXPECT_EQ(read({"--fast"}).step, 1 / 60.);
    EXPECT_EQ(read({"--fast", "--step", "0.25"}).step, 0.25);
    EXPECT_EQ(read({}).step, 0);
}

static std::string toldBy(const char* command) {
    std::unique_ptr<FILE, int (*)(FILE*)> script(popen(command, "r"), pclose);
    std::string told;
    // An int is needed here, as a char could not tell EOF from a real byte.
    for (int c; (c = std::fgetc(script.get())) != EOF;) told += char(c);
    return told;
}

// Before there is a game that could do so.
TEST(Options, TheStartScriptTellsThemAllAndRefusesOthers) {
    EXPECT_EQ(toldBy("./play --help"), Options::usage());
    EXPECT_EQ(toldBy("./play --pictures -out my.play 2>&1"),
              "there is no option my.play\n" + Options::usage());
    EXPECT_EQ(toldBy("./play --fast --script 2>&1"), "--script needs FILE\n" + Options::usage());
}
