#include "app/Looks.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentPacker.h"
#include "engine/draw/StillScene.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/motion/StateMachine.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Ui.h"
#include "engine/view/Scenery.h"
#include <gtest/gtest.h>

using namespace engine;

// Every template, picture and movement of the game can be made, and complains of nothing: no unknown
// component, member, operation, style, icon or reference.
TEST(Content, IsSound) {
    std::filesystem::path folder = testing::TempDir() + "/all-content";
    Problems problems;
    ContentPacker("content", problems).pack(folder / "shipped", folder / "downloads");
    {
        World world;
        LogCapture log;
        Preferences preferences(folder / "preferences.txt");
        Assets assets(folder / "shipped/built-in.package");
        app::Looks looks(folder / "shipped", problems);
        Scenery::get().models = &looks.models;  // their parts are objects of the templates
        Input input;
        Ui ui(looks.fonts, looks.styles);
        auto makeAll = [](Package& package) {
            package.loadAll<SceneObject>();
            package.loadAll<Sprite>();
            package.loadAll<MotionClip>();
            package.loadAll<StateMachine>();
        };
        makeAll(assets.builtIn());
        EXPECT_GT(assets.builtIn().loadedCount(), 50);
        // No player sees widgets that only stand in for what a template forgot.
        assets.eachLoaded([](Object& asset) {
            auto* made = dynamic_cast<SceneObject*>(&asset);
            if (auto standIns = made ? made->find("StandIns") : nullptr)
                for (auto& missing : standIns->findAnywhereBelow("Grid")->children())
                    ADD_FAILURE() << made->name().view() << " lacks " << missing->name().view();
        });
        // What stands in pictures of scenes is looked up only when they are drawn.
        for (auto& file : std::filesystem::directory_iterator("content/pictures")) {
            auto text = *readFile(file.path());
            std::string name = file.path();
            for (auto& picture :
                 parseOutline({reinterpret_cast<char*>(text.data()), text.size()}, name, problems))
                for (auto& line : picture.nodes)
                    if (line.name == "Scene") StillScene(line, name, looks.models, looks.effects, problems);
        }
        std::error_code none;
        for (auto& file : std::filesystem::directory_iterator(folder / "downloads", none))
            if (auto package = assets.open(Bytes::from(*readFile(file.path())))) makeAll(*package);
        for (auto& line : log.lines())
            if (line.level != LogLevel::Info) ADD_FAILURE() << line.text;
    }
    for (auto& line : problems.lines()) ADD_FAILURE() << line;
    std::filesystem::remove_all(folder);
}
