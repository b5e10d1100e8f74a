/*
 * Tests pieces of a map in a bare world, without a battle: tiles that come and go with the camera,
 * light maps shared between pieces, lightning that reaches the houses, and the setting up of
 * sounds. The fixture packs a small content folder of its own with a list of a hundred tiles and
 * opens the package as the assets. The world moves only when a test runs its frames, so what needs
 * time is read through tiles, while the rest is checked directly after the call.
 */
#include "battle/map/MapParts.h"
#include "battle/effects/BattleSounds.h"
#include "battle/effects/SceneEffects.h"
#include "battle/hud/MapSetup.h"
#include "battle/map/MapBuilder.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentPacker.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"
#include "engine/view/LightMaps.h"
#include "engine/view/ModelRenderer.h"
#include "services/SoundManager.h"
#include "text/Format.h"
#include <gtest/gtest.h>

namespace game {
namespace {

namespace fs = std::filesystem;

// A land of 10 x 10 tiles.
class MapPartsTest : public testing::Test {
protected:
    // The order of these members matters: they are made from top to bottom, and making the assets
    // calls Pack, which already needs the folder.
    fs::path folder = fs::temp_directory_path() / "tiles";
    World w;
    LogCapture log;
    Assets assets{Pack()};

    ~MapPartsTest() override { fs::remove_all(folder); }
    fs::path Pack() {
        std::string tiles;
        // The number is split into its digits: 37 becomes Plane3_7. With one digit each, sorting
        // by name is also sorting by place.
        for (int i = 0; i < 100; ++i) tiles += Format("- Maps/Dunes/Plane{0}_{1}\n", i / 10, i % 10).str();
        writeFile(folder / "content/ui/tiles.txt", tiles);
        Problems problems;
        ContentPacker(folder / "content", problems).pack(folder / "shipped", folder / "downloads");
        return folder / "shipped/built-in.package";
    }
    // The lowest and highest tile that stand after a moment, and how many.
    std::string tiles() {
        // A few frames are given so that the builder can follow the camera before its tiles are
        // counted.
        for (int i = 0; i < 4; ++i) w.runFrame(.02);
        std::multiset<std::string> names;
        for (auto& root : w.roots())
            if (root->name().view().starts_with("Plane")) names.insert(root->name().str());
        return names.empty() ? ""
                             : *names.begin() + " " + *names.rbegin() + " " + std::to_string(names.size());
    }
};

TEST_F(MapPartsTest, TilesFollowTheCameraWithinTheMap) {
    auto builder = w.create("Builder")->add<MapBuilder>();
    builder->MapType = "Dunes";
    int loaded = 0;
    builder->OnMapLoaded->AddListener([&] { ++loaded; });
    // Without a camera there is nothing to follow, so no tile may stand yet.
    EXPECT_EQ(tiles(), "");
    auto camera = w.create("Camera");
    camera->setTag("MainCamera");
    camera->add<Camera>();
    // Tiles are 100 wide, and two on each side of the camera's own are kept. At (250, 730) that is
    // tile 2, 7, which gives 0 to 4 by 5 to 9, or 25. At the corner 9, 9 the map's edge leaves 7
    // to 9 both ways. A place outside, at -50, counts as tile 0.
    const std::pair<Vec3, const char*> way[]{{{250, 0, 730}, "Plane0_5 Plane4_9 25"},
                                             {{350, 0, 730}, "Plane1_5 Plane5_9 25"},
                                             {{950, 0, 950}, "Plane7_7 Plane9_9 9"},
                                             {{-50, 0, 0}, "Plane0_0 Plane2_2 9"}};
    for (auto& [place, expected] : way) {
        camera->setPosition(place);
        EXPECT_EQ(tiles(), expected);
    }
    // A tile stands at its numbers times 100: the first is x, the second z.
    EXPECT_EQ(w.findObject("Plane1_2")->position(), Vec3(100, 0, 200));
    // Loading is reported once for the map and not again each time the camera moves on.
    EXPECT_EQ(loaded, 1);
}

TEST_F(MapPartsTest, PiecesShareALightMapAtItsPlaceInTheEnginesList) {
    auto picture = [] { return make<Sprite>(nullptr); };
    auto& baked = w.part<LightMaps>().pictures;
    // The scene's own picture holds place 0. A piece that kept its own index 0 would show this
    // one, so its index must be moved.
    baked.push_back(picture());  // of the scene itself
    auto shared = picture();
    auto piece = [&](List<Ref<Sprite>> lightmaps, int index) {
        auto object = w.create("Piece");
        // The piece is switched on only when its data is complete, because it registers its
        // pictures at that moment.
        object->setActive(false);
        auto info = make<RendererInfo>();
        info->renderer = object->add<ModelRenderer>();
        info->lightmapIndex = index;
        auto data = object->add<PrefabLightmapData>();
        data->m_Lightmaps = lightmaps;
        data->m_RendererInfo = {info};
        object->setActive(true);
        return info->renderer->number("_LightMap");
    };
    EXPECT_EQ(piece({shared}, 0), 1);
    // In its own list the shared picture is second, but in the engine's it already has place 1 and
    // must not be added again. Only the new one is, which makes three: the scene's, the shared one
    // and this.
    EXPECT_EQ(piece({picture(), shared}, 1), 1);
    EXPECT_EQ(baked.size(), 3u);
    EXPECT_EQ(PrefabLightmapData::UsersOf(shared), 2);
}

TEST_F(MapPartsTest, AllHousesTakeTheLevelWhileTheManagerRuns) {
    auto house = w.create("House")->add<HouseLightning>();
    // Empty lists, as this house has nothing to light up: only the level it notes is of interest.
    house->lightning = house->lightningEffect = List<Ref<SceneObject>>::empty();
    house->lightningTrigger = decltype(house->lightningTrigger)::empty();
    auto manager = w.create("Map")->add<MapManager>();
    manager->SocketO_EnableLightningLevel->Call(2);
    manager->setEnabled(false);
    // A manager that is switched off must no longer listen, so the house stays at 2.
    manager->SocketO_EnableLightningLevel->Call(3);
    EXPECT_EQ(house->currentLevel, 2);
}

// A map without a battle mode or a screen still gets its sounds onto the channel of the effects.
TEST_F(MapPartsTest, SettingUpGoesOnPastWhatIsMissing) {
    auto sounds = w.create("Sounds")->add<SoundManager>();
    sounds->soundMixerMaster = make<MixerGroup>();
    w.create("Music")->add<UIMusic>();
    // The source starts without a group. That it has the mixer's at the end shows that the set-up
    // reached this step.
    auto surf = w.create("Surf")->add<SoundSource>();
    w.create("Map")->add<MapSetup>()->SetupMapDunecrest();
    EXPECT_EQ(surf->group, sounds->soundMixerMaster);
}

}
}
