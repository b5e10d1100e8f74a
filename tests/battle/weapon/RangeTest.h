/*
 * Sets up content, configuration and player data for a weapon test and takes them down again. The
 * content is packed once on first use and shared, while configuration and player data are made
 * anew for each test, so a test may change them freely. Weapons given with own count from the next
 * enter, which fills player, inventory, gun and launcher; before the first one these are null.
 * Time moves through pass and holdFor in frames of step seconds, and hear records what messages
 * say.
 */
#pragma once
#include "assets/AssetsManager.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerShooter.h"
#include "battle/session/InfoExtensions.h"
#include "battle/weapon/LocalRPG.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/content/DataFiles.h"
#include "config/model/AllRecords.h"
#include "config/model/Ammunition.h"
#include "config/model/Boosters.h"
#include "config/model/GameConfig.h"
#include "config/model/Weapons.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentPacker.h"
#include "engine/draw/Model.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/thread/GameLock.h"
#include "engine/thread/Workers.h"
#include "engine/view/Scenery.h"
#include "framework/packages/TMK_AssetBundleManager.h"
#include "framework/pool/ObjectPool.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"
#include "tests/engine/ui/UiTest.h"

namespace game {

// A firing range: the game's own content and configuration, the player with the weapons that a test gives
// him, and nothing else. He stands at the origin and looks along +z.
class RangeTest : public UiTest {
protected:
    static constexpr int Gun = 26, Launcher = 38;

    // Packed once for all tests. The downloads count as downloaded.
    struct Content {
        std::filesystem::path folder = std::filesystem::temp_directory_path() / "range";
        ModelShelf models;  // their parts are objects of the weapons
        Content() {
            Problems problems;
            // Packing and setting the folders come first, since the fixture's members open files
            // from them.
            ContentPacker("content", problems).pack(folder / "shipped", folder / "player");
            Folders::set(folder / "shipped", folder / "player");
            for (auto& file : std::filesystem::directory_iterator("content/models")) {
                auto text = *readFile(file.path());
                std::string name = file.path();
                models.add(parseOutline({reinterpret_cast<char*>(text.data()), text.size()}, name, problems),
                           name);
            }
        }
        ~Content() { std::filesystem::remove_all(folder); }
    };
    static const Content& content() {
        // Built on the first call and removed with its folder when the program ends.
        static Content content;
        return content;
    }
    static const std::filesystem::path& folder() { return content().folder; }

    // Members are built in this order. The two below ask for folder(), which packs the content if
    // no test has done so yet.
    GameLock::Hold hold;
    Preferences preferences{folder() / "preferences.txt"};
    Assets assets{folder() / "shipped/built-in.package"};
    Ref<LocalPlayer> player;
    Ref<PlayerInventory> inventory;
    Ref<LocalWeapon> gun;
    Ref<LocalRPG> launcher;
    double step = 0.02;  // seconds a frame

    RangeTest() {
        Scenery::get().models = &content().models;
        loadStyles();
        ConfigDataHelper::data = readConfigFolder("content/config", problems);
        Config::PlayerData = make<ExtendedPlayerData>();
        Config::PlayerData->WeaponDatas = List<Ref<WeaponData>>::empty();
        Config::PlayerData->dunecrestTicketAttribute = make<TicketAttribute>();
        Config::PlayerData->ammoPickup = 1000;  // so that no server hears of a rocket
        // Static settings outlive a test, so each one starts with them off.
        Config::ToggleFireAssist = Config::ToggleAutoAim = Config::ToggleMoveableJoystick = false;
        auto services = w.create("services");
        services->add<TMK_AssetBundleManager>();
        services->add<AssetsManager>();
        services->add<ObjectPool>();
    }
    ~RangeTest() override {
        // Jobs have to end before the objects go, and the objects before the configuration and
        // models that they may still read.
        Workers::finish();
        while (!w.roots().empty()) w.destroyNow(w.roots().back());
        ConfigDataHelper::data = nullptr;
        Scenery::get().models = nullptr;
        // An error in the log fails the test even if its checks passed.
        for (auto& line : log.lines())
            if (line.level == LogLevel::Error && !expectsErrors) ADD_FAILURE() << line.text;
    }
    bool expectsErrors = false;

    static Ref<Weapon> record(int id) { return ConfigDataHelper::GetWeaponById(id); }
    static Ref<WeaponData> own(int id, int rockets = 0) {
        auto weapon = make<WeaponData>();
        weapon->WeaponId = id;
        weapon->AccessoryLevel = List<int>::of(12, 0);
        weapon->AmmoAmount = {{int(AmmoType::Rocket), rockets}};
        Config::PlayerData->WeaponDatas.add(weapon);
        return weapon;
    }
    // With what he owns by then.
    void enter() {
        // The old player goes first, so a test can enter again with other weapons.
        if (player) w.destroyNow(Ref(player->object()));
        player = instantiate(resources().load<SceneObject>("Player/LocalPlayer"))->get<LocalPlayer>();
        inventory = player->PlayerInventory;
        InfoExtensions::SetDefaultStats(1000, 1);
        // The inventory gets a few frames to make its weapons before they are read. launcher is
        // null if the second weapon is no LocalRPG.
        pass(0.1);
        gun = inventory->currentWeapon;
        launcher = inventory->secondWeapon.as<LocalRPG>();
    }
    Ref<SceneObject> wall(Vec3 at, Vec3 size, int layer = 0) {
        auto object = w.create("wall");
        object->setLayer(layer);
        object->setPosition(at);
        object->add<BoxCollider>()->setSize(size);
        return object;
    }

    void pass(double time) {
        // Rounded because a quotient such as 0.3 / 0.1 comes out just below 3 and would lose a
        // frame. A time under half a step runs none.
        for (int i = int(std::lround(time / step)); i > 0; --i) w.runFrame(step);
    }
    // No frame runs after the release, so the game meets it in the next pass.
    void holdFor(const char* button, double time) {
        axes().hold(button);
        pass(time);
        axes().release(button);
    }

    // What a message says from now on, the arguments of each call with blanks between them.
    template <class... A>
    std::shared_ptr<std::vector<std::string>> hear(const Ref<TED_VoidMessage<A...>>& message) {
        auto heard = std::make_shared<std::vector<std::string>>();
        // The listener shares the list, so it can go on writing after the test has dropped its own
        // copy.
        message->AddListener([heard](A... a) {
            std::ostringstream line;
            [[maybe_unused]] auto write = [&]<class T>(T value) {
                // Scoped enums cannot be streamed, so they are written as numbers.
                if constexpr (std::is_enum_v<T>)
                    line << (line.tellp() ? " " : "") << int(value);
                else
                    line << (line.tellp() ? " " : "") << value;
            };
            (write(a), ...);
            // 26, 1, 800 and false give "26 1 800 0". A message without arguments adds an empty
            // line, so its calls can still be counted.
            heard->push_back(line.str());
        });
        return heard;
    }
    using Lines = std::vector<std::string>;
};

}
