/*
 * Plays short scripts through the whole program, without a picture, and judges each run by its
 * exit code and its report. The fixture builds a content folder with a scene of its own, packs it
 * and points Folders at the result before play() writes a script and runs Program on it. Ending, a
 * component in that scene, can spoil a run on demand. Its switches are static and outlive a test,
 * so whoever sets one has to clear it again.
 */
#include "app/Program.h"
#include "engine/Log.h"
#include "engine/assets/ContentPacker.h"
#include "engine/device/Phone.h"
#include "engine/files/Files.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

// Ends the game before its script, or fails while it closes.
struct Ending : Component {
    COMPONENT(Ending, Component);
    // Static because the scene creates the component during the run, when a test has no instance
    // at hand to set.
    static inline bool quits, fails;
    void onFrame() override {
        if (quits) quitProgram();
    }
    void onQuit() override {
        if (fails) Log::error("too late");
    }
};
REGISTER_COMPONENT(Ending);

// The game with a scene of its own, played by a script without a picture.
struct PlayTest : testing::Test {
    std::filesystem::path folder = testing::TempDir() + "/play";

    PlayTest() {
        // Each entry serves a check: Yes has markup that the reported text lacks, Off cannot be
        // used, Over lies on the same side as Under and covers it, Ghost is there but fully
        // transparent, and two Crates are there to be counted.
        writeFile(folder / "content/scenes/test.txt", R"(
- Screen
  Canvas
  - Yes: Button
    Rectangle place=left
    - Label
      Label text="<b>Yes</b>, sir"
  - Off: Button
    Button interactable=false
  - Under: Button
    Rectangle place=right
  - Over
    Rectangle place=right size=300,300
    Image style=panel
  - Ghost: Button
    Rectangle place=top
    OpacityGroup opacity=0
- Crate
- Crate
  Ending
)");
        // These come from the working directory, so the tests have to run where the content folder
        // lies. They must be in place before the packer runs.
        for (auto* part : {"ui", "fonts", "styles"})
            std::filesystem::copy(std::filesystem::path("content") / part, folder / "content" / part,
                                  std::filesystem::copy_options::recursive);
        core::Problems problems;
        ContentPacker(folder / "content", problems).pack(folder / "shipped", folder / "downloads");
        Folders::set(folder / "shipped", folder / "data");
    }
    ~PlayTest() { std::filesystem::remove_all(folder); }

    int play(const std::string& script) {
        writeFile(folder / "a.play", "scene test\npatience 0.05\n" + script);
        app::Options options;
        options.headless = options.fast = true;
        options.step = 0.02;
        options.script = folder / "a.play";
        options.pictures = folder / "out";
        return app::Program(options).run();
    }
    std::string text(const char* file) {
        auto bytes = readFile(folder / file).value();
        return {bytes.begin(), bytes.end()};
    }
    std::string report() { return text("out/report.txt"); }
};

}

TEST_F(PlayTest, APlayerGetsThrough) {
    EXPECT_EQ(play("press Yes\nexpect \"Yes, sir\"\nexpect no Ghost\nexpect Off off\ncount Crate 2\nwait 3"),
              0);
    // Position 0, so the report has to begin with this line and not merely contain it.
    EXPECT_EQ(report().find("a.play: played to its end"), 0u);
}

TEST_F(PlayTest, AnotherScriptIsPlayedOnlyIfItsScreenShows) {
    writeFile(folder / "other.play", "expect Yes\npicture other.png");
    EXPECT_EQ(play("play other.play if Ghost\nexpect Yes"), 0);
    // The picture's name gets into the report only if other.play ran, which makes it the sign of
    // whether the condition held.
    EXPECT_EQ(report().find("other.png"), std::string::npos);
    EXPECT_EQ(play("play other.play if Yes\nexpect Yes"), 0);
    EXPECT_NE(report().find("other.png"), std::string::npos);
}

// Battles link the build's own packages into his folder.
TEST_F(PlayTest, OnlyThePlayersOwnFileIsDamaged) {
    writeFile(folder / "notes", "tidy");
    std::filesystem::create_directory(folder / "data");
    // The player's file is a link to one outside his folder. Damage written through the link would
    // change the outer file too, so it has to end up in a copy.
    std::filesystem::create_symlink(folder / "notes", folder / "data/notes");
    EXPECT_EQ(play("damage notes flipped"), 0);
    // The second byte has its lowest bit flipped: i is 0x69 and becomes h, 0x68.
    EXPECT_EQ(text("data/notes"), "thdy");
    EXPECT_EQ(text("notes"), "tidy");
}

TEST_F(PlayTest, AFailureSaysWhatWasAwaitedAndWhatWasThere) {
    EXPECT_EQ(play("press Nowhere"), 1);
    for (auto* says : {"a.play:3: press Nowhere\nNowhere is not on the screen\n",
                       "to press: Yes, Off (off), Under", "texts: \"Yes, sir\""})
        EXPECT_NE(report().find(says), std::string::npos) << report();
    for (auto [script, says] : {std::pair{"press Ghost", "Ghost is not on the screen"},
                                {"press Off", "Off cannot be used"},
                                {"press Under", "Under is covered by Over"},
                                {"expect no \"sir\"", "the text \"sir\" is still on the screen"},
                                {"count Crate 3", "there are 2 of Crate"}}) {
        EXPECT_EQ(play(script), 1);
        EXPECT_NE(report().find(says), std::string::npos) << report();
    }
}

TEST_F(PlayTest, AGameThatEndsTooEarlyOrWithAnErrorHasFailed) {
    Ending::quits = true;
    EXPECT_EQ(play("wait 1"), 1);
    EXPECT_NE(report().find("a.play:3: wait 1\nthe game ended before the script"), std::string::npos)
        << report();
    Ending::quits = false;
    Ending::fails = true;
    // The error is logged in onQuit, after the script's last command has succeeded, and must still
    // turn the result into 1.
    for (auto* script : {"expect Yes", "expect Yes\nrestart\nexpect Yes"}) {
        EXPECT_EQ(play(script), 1);
        EXPECT_NE(report().find("too late"), std::string::npos) << report();
    }
    Ending::fails = false;
    // With the error switched off the same script passes, so the restart itself was not what
    // failed.
    EXPECT_EQ(play("expect Yes\nrestart\nexpect Yes"), 0);
}

TEST_F(PlayTest, AScriptThatCannotBeReadNeverStarts) {
    for (auto [script, says] : {std::pair{"pres Yes", "a.play:3: there is no command pres"},
                                {"press", "a.play:3: needs press NAME [SECONDS]"},
                                {"play other.play", "other.play cannot be read"}}) {
        // A script that cannot be read makes run() throw, unlike a script that fails while
        // playing, which returns 1. The third case relies on other.play not existing, as each test
        // has its folder removed at the end.
        try {
            play(script);
            ADD_FAILURE() << script;
        } catch (const core::Fault& fault) {
            EXPECT_NE(std::string(fault.what()).find(says), std::string::npos) << fault.what();
        }
    }
}
