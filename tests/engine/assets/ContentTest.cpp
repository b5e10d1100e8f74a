/*
 * Follows content all the way: a test writes outline files to a temporary folder, packs them,
 * opens the resulting package through Assets and asks for what it wrote. Seat is the component
 * that the written templates fill in, so its fields show what arrived. Faults found while packing
 * gather in problems, while those found at loading go to the log. Scenes are loaded the same way
 * but change only when the world runs a frame.
 */
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentPacker.h"
#include "engine/files/Files.h"
#include "engine/motion/MotionClip.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Sprite.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

class Seat : public Component {
    COMPONENT(Seat, Component);
    FIELD(clip, Ref<MotionClip>);
    FIELD(guest, Ref<SceneObject>);
    FIELD(id, int);
};
REGISTER_COMPONENT(Seat);

// Content as a person writes it, packed as the build does, and loaded as the game does.
struct ContentTest : testing::Test {
    std::filesystem::path folder = testing::TempDir() + "/content";
    Problems problems;
    World world;

    void write(const char* file, std::string_view text) { writeFile(folder / "content" / file, text); }
    // Afterwards shipped holds built-in.package and the loose files, and downloads has one file
    // for each folder below packages.
    void pack() {
        ContentPacker(folder / "content", problems).pack(folder / "shipped", folder / "downloads");
    }
    // Runs even if an assertion ends the test early, so the next test does not find these files.
    ~ContentTest() { std::filesystem::remove_all(folder); }
};

}

TEST_F(ContentTest, WhatIsWrittenIsWhatTheGameLoads) {
    // Other is derived from E_LSplash and writes no Seat of its own, so the id of 7 that is
    // checked below must have been taken over.
    write("ui/screens.txt",
          "# two in a file\n- E_LSplash\n  Seat clip=Wave id=7\n  - Inner\n\n- Other: E_LSplash\n");
    write("clips/people.txt", "- Wave\n  Clip length=2\n");
    write("sounds/a.txt", "- Click\n  Tone pitch=500 fall=.1\n");
    write("styles/a.txt", "style a\n");
    write("pictures/items.txt", "- Sprite/Item/Gold\n  Picture size=64,32\n  Model name=Coin\n");
    // Boat is named before it is written, so references cannot depend on the order within a file.
    write("packages/bot/soldiers.txt", "- Soldier\n  Seat guest=Boat clip=Row\n- Boat\n");
    write("packages/bot/clips/row.txt", "- Row\n  Clip length=3\n");
    write("packages/bot/sayings.json", "{}");
    pack();
    EXPECT_TRUE(problems.empty()) << problems.lines()[0];
    // Styles are shipped as files of their own, beside the package.
    EXPECT_TRUE(readFile(folder / "shipped/styles/a.txt"));

    // Begins before the package is opened, so errors from opening are caught as well.
    LogCapture log;
    Assets assets(folder / "shipped/built-in.package");
    // Asked for with folders in front that the written template does not have; its last part must
    // be enough.
    auto splash = resources().load<SceneObject>("UI/Layers/E_LSplash");
    ASSERT_TRUE(splash);
    EXPECT_EQ(splash->get<Seat>()->clip->length(), 2);
    EXPECT_EQ(resources().load<SceneObject>("Other")->get<Seat>()->id, 7);
    EXPECT_GT(resources().load<SoundClip>("Click")->length(), 0);
    EXPECT_EQ(resources().load<Sprite>("Sprite/Item/Gold")->size(), Vec2(64, 32));
    EXPECT_FALSE(resources().load<Sprite>("Sprite/Item/Silver"));

    auto bot = assets.open(Bytes::from(*readFile(folder / "downloads/bot")));
    EXPECT_EQ(bot->name(), "bot");
    auto soldier = bot->load<SceneObject>("Soldier");
    // The guest is the very object that the package hands out for Boat, not a second one.
    EXPECT_EQ(soldier->get<Seat>()->guest, bot->load<SceneObject>("Boat"));
    EXPECT_EQ(soldier->get<Seat>()->clip->length(), 3);
    EXPECT_EQ(bot->load<TextAsset>("sayings")->text(), "{}");
    EXPECT_EQ(log.errors(), 0) << log.lines()[0].text;
}

TEST_F(ContentTest, WhatIsWrongIsNamedWithItsPlaceAndTheRestWorks) {
    write("a.txt", "- One\n\n- Two\n  Seat id=many\n- One\n");
    pack();
    ASSERT_EQ(problems.lines().size(), 1u);
    EXPECT_EQ(problems.lines()[0], "content/a.txt:5: there is a template One already, in content/a.txt");
    LogCapture log;
    Assets assets(folder / "shipped/built-in.package");
    // A field that cannot be read costs only that field: the component is still there.
    EXPECT_TRUE(resources().load<SceneObject>("Two")->get<Seat>());
    EXPECT_TRUE(log.has("content/a.txt:4: Two: Seat.id")) << log.lines()[0].text;
}

TEST_F(ContentTest, ASceneStaysUntilTheNextOneMayBegin) {
    write("scenes/first.txt", "- Floor\n  Seat id=1\n");
    write("scenes/second.txt", "- Floor\n  Seat id=2\n- Wall\n  Object hidden\n");
    pack();
    Assets assets(folder / "shipped/built-in.package");
    std::string told;
    world.unloaded.push_back([&](Text name) { told += "-" + name.str(); });
    world.loaded.push_back([&](Text name) { told += "+" + name.str(); });
    assets.loadScene("first");
    // loadScene by itself changes nothing; the change waits for the next frame.
    EXPECT_EQ(told, "");
    world.runFrame(0.02);
    EXPECT_EQ(world.find<Seat>()->id, 1);

    auto loading = assets.loadScene("second");
    // With activation held back, the new scene gets ready but does not finish, and the old one
    // goes on living however many frames pass.
    loading->allowActivation(false);
    for (int i = 0; i < 5; ++i) world.runFrame(0.02);
    EXPECT_TRUE(loading->isReady() && !loading->isDone());
    EXPECT_LT(loading->progress(), 1);
    EXPECT_EQ(world.find<Seat>()->id, 1);
    loading->allowActivation(true);
    world.runFrame(0.02);
    EXPECT_TRUE(loading->isDone());
    EXPECT_EQ(world.find<Seat>()->id, 2);
    // The first minus has no name because no scene was loaded before. Each scene is reported as
    // gone before the next is reported as there.
    EXPECT_EQ(told, "-+first-first+second");

    LogCapture log;
    auto missing = assets.loadScene("third");
    world.runFrame(0.02);
    // A scene that does not exist still ends its loading, so nobody waits for ever, and the
    // present scene stays.
    EXPECT_TRUE(missing->isDone() && log.has("there is no scene third"));
    EXPECT_EQ(world.sceneName(), "second");
}
