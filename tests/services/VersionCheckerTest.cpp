/*
 * Runs a version checker against a local server with a good, a malformed and an absent page. For
 * each page a download routine and a plain string download are started together, and both report
 * through the same two callbacks into one list: the parsed number on success, -1 on failure. A
 * second loop asks for file sizes through a callback of its own.
 */
#include "assets/TMK_VersionChecker.h"
#include "config/model/Telemetry.h"
#include "tests/support/Frames.h"
#include "tests/support/WebServer.h"
#include <gtest/gtest.h>

namespace game {
namespace {

TEST(VersionChecker, HandsOverAGoodFileAndTellsOfAnyOther) {
    WebServer mirror;
    mirror.Get("/good", [](auto&, auto& answer) { answer.set_content(R"({"Data":7})", "text/plain"); });
    mirror.Get("/broken", [](auto&, auto& answer) { answer.set_content("{", "text/plain"); });
    mirror.start();
    GameLock::Hold hold;
    World world;
    auto checker = world.create("Checker")->add<TMK_VersionChecker>();
    std::vector<int> heard;
    checker->finishAction = [&](Ref<TMK_VersionData> version) { heard.push_back(version->Data); };
    checker->errorAction = [&] { heard.push_back(-1); };

    for (auto [path, wanted] : {std::pair("/good", 7), {"/broken", -1}, {"/missing", -1}}) {
        heard.clear();
        checker->startRoutine(checker->DownloadVersionDataAsync(mirror.address(path)));
        checker->DownloadStringAsync(mirror.address(path));
        // Two entries are awaited because both downloads must report, whichever ends first. The
        // list is cleared before each path, so a late or doubled report would upset the count.
        ASSERT_TRUE(framesUntil([&] { return heard.size() == 2; }));
        EXPECT_EQ(heard, std::vector(2, wanted)) << path;
    }
    for (auto [path, wanted] : {std::pair("/good", 10.), {"/missing", -1.}}) {
        // Zero means that no answer has come yet. The good page is 10 characters long, and a
        // missing one is told as -1, so neither can be taken for the waiting state.
        double size = 0;
        checker->startRoutine(
            checker->GetFileSize(mirror.address(path), 0, [&](double told, double, int) { size = told; }));
        ASSERT_TRUE(framesUntil([&] { return size != 0; }));
        EXPECT_EQ(size, wanted);
    }
}

}
}
