/*
 * Checks that preferences come back from their file exactly as set, when they reach the disk, and
 * what a killed process or a damaged line costs. Reading happens in the constructor of
 * Preferences; writing happens in save, at the end of a world's frame, or at the latest when the
 * object is destroyed. So values are set in one object and looked up in a second one on the same
 * file. The last test leaves preferences aside and covers the writing of files itself.
 */
#include "engine/files/Preferences.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace engine;

namespace {

struct PreferencesTest : testing::Test {
    std::filesystem::path folder = testing::TempDir() + "/preferences";
    std::filesystem::path file = folder / "preferences.txt";
    ~PreferencesTest() { std::filesystem::remove_all(folder); }
};

}

TEST_F(PreferencesTest, ComeBackAsTheyWereSet) {
    World world;
    const Text odd = "a \"key\" # with\nlines \\n = and Ünïcode";
    {
        Preferences p(file);
        p.setText("name", "");
        p.setText(odd, odd);
        p.setWhole("least", INT_MIN);
        p.setReal("third", 1 / 3.f);
        // Below the smallest normal float, about 1.2e-38, so it comes back equal only if neither
        // writing nor reading rounds it to zero.
        p.setReal("tiny", -1e-40f);
        p.setWhole("gone", 1);
        p.remove("gone");
    }
    Preferences p(file);
    EXPECT_TRUE(p.has("name") && !p.has("gone"));
    EXPECT_EQ(p.text("name", "x"), "");
    EXPECT_EQ(p.text(odd), odd);
    EXPECT_EQ(p.whole("least"), INT_MIN);
    EXPECT_EQ(p.real("third"), 1 / 3.f);
    EXPECT_EQ(p.real("tiny"), -1e-40f);
    EXPECT_EQ(p.text("third", "of another kind"), "of another kind");
}

TEST_F(PreferencesTest, AreOnDiskAtTheEndOfTheFrame) {
    World world;
    Preferences p(file);
    p.setWhole("volume", 3);
    EXPECT_FALSE(readFile(file));
    world.runFrame(0.02);
    EXPECT_TRUE(readFile(file));
}

// A process that sets and saves without pause is killed again and again. What it had reported as saved
// must be there.
TEST_F(PreferencesTest, AKillAtAnyMomentLosesNothingThatWasSaved) {
    int last = 0;
    for (int round = 0; round < 30; ++round) {
        int pipes[2];
        ASSERT_EQ(pipe(pipes), 0);
        pid_t child = fork();
        if (!child) {
            World world;
            Preferences p(file);
            p.setText("long", std::string(20'000, 'x'));
            // The count goes on from the last round, so it grows over all rounds. The child leaves
            // this loop by _exit or by the kill and does not reach the checks below.
            for (int i = last + 1;; ++i) {
                p.setWhole("count", i);
                p.save();
                // Reported after save has returned, so a number in the pipe stands for a finished
                // save.
                if (write(pipes[1], &i, sizeof i) < 0) _exit(1);
            }
        }
        ASSERT_EQ(read(pipes[0], &last, sizeof last), sizeof last);  // it is at work
        usleep(useconds_t(round * 137));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        // The parent's own writing end has to go first: while it is open, the loop below would
        // wait for more instead of seeing the end of the pipe.
        close(pipes[1]);
        for (int i; read(pipes[0], &i, sizeof i) == sizeof i;) last = i;
        close(pipes[0]);

        World world;
        LogCapture log;
        Preferences p(file);
        EXPECT_TRUE(log.lines().empty());
        // The file may be one ahead of the reports, when the kill falls between save and write.
        ASSERT_GE(p.whole("count"), last);
        last = p.whole("count");
    }
}

TEST_F(PreferencesTest, ADamagedLineCostsOnlyItself) {
    writeFile(file, "whole \"a\" 1\nnonsense\ntext \"b\" \"two\"\n");
    World world;
    LogCapture log;
    Preferences p(file);
    EXPECT_TRUE(log.has("preferences.txt:2: "));
    EXPECT_EQ(p.whole("a"), 1);
    EXPECT_EQ(p.text("b"), "two");
}

TEST(Files, AFullDiskIsToldApartAndTheOldFileStays) {
    auto folder = std::filesystem::path(testing::TempDir()) / "files";
    writeFile(folder / "deep" / "a", "old");
    EXPECT_EQ(readFile(folder / "deep" / "a")->size(), 3u);
    // /dev/full takes the place of the file beside.
    std::filesystem::create_symlink("/dev/full", folder / "deep" / "a.part");
    // The write goes to a.part and fails there, before a is replaced, which is why the old three
    // bytes remain.
    EXPECT_THROW(writeFile(folder / "deep" / "a", "new one"), DiskFull);
    EXPECT_EQ(readFile(folder / "deep" / "a")->size(), 3u);
    writeFile(folder / "b", "");
    EXPECT_EQ(readFile(folder / "b")->size(), 0u);
    try {
        writeFile(folder / "b" / "below a file", "x");
        ADD_FAILURE();
    } catch (const DiskFull&) {
        ADD_FAILURE();
    } catch (const FileFault&) {
    }
    EXPECT_FALSE(readFile(folder));
    std::filesystem::remove_all(folder);
}
