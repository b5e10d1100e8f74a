/*
 * Checks the soldier shown in the main menu: how his left hand grips, which rifle he holds and
 * which accessories are on it. SoldierTest builds small objects by hand and needs no menu.
 * MenuSoldierTest opens the real menu with copied packages, a configuration of three weapons and
 * an account that a registered handler returns. Its tests fill that account first and then call
 * open(), which waits until the soldier is there; after that they send messages or change screens
 * and read the names of what is active.
 */
#include "assets/AssetsManager.h"
#include "battle/weapon/WeaponParts.h"
#include "config/model/Account.h"
#include "config/model/GameConfig.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "core/Outline.h"
#include "engine/scene/World.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/packages/TMK_AssetBundleManager.h"
#include "screens/menu/main/C_CharacterRender.h"
#include "screens/menu/main/MenuCharacterEvent.h"
#include "screens/menu/main/ModelPlayerMainMenu.h"
#include "state/ConfigDataHelper.h"
#include "tests/switchboard/MenuTest.h"
#include <thread>

using namespace game;

namespace {

class SoldierTest : public UiTest {};

// A clip may loosen the grip of the left hand; a parameter that no clip drives does not.
TEST_F(SoldierTest, OnlyAClipLoosensTheGrip) {
    // The last column is the share of the way from the hanging hand to the grip. It is 1 less what
    // the clip's track gives, so a track of 1 leaves 0 and one of .5 leaves 0.5. In the second row
    // the parameter starts at 1 but no track drives it, and the grip stays whole.
    struct {
        const char *parameter, *track;
        float reached;
    } cases[]{{"", "", 1},
              {"  Number name=IKLeftHandReduction start=1\n", "", 1},
              {"  Number name=IKLeftHandReduction\n", "  Value part=IKLeftHandReduction 0=1 1=1\n", 0},
              {"  Number name=IKLeftHandReduction\n", "  Value part=IKLeftHandReduction 0=.5 1=.5\n", 0.5f}};
    for (auto& c : cases) {
        auto soldier = w.create("soldier"), arm = w.create("arm", soldier.get()),
             fore = w.create("fore", arm.get()), hand = w.create("hand", fore.get()),
             grip = w.create("grip", soldier.get());
        // Two bones of length 1 hang straight down, so the free hand rests at (0, -2, 0). The grip
        // is only 1 away from the shoulder and therefore within reach.
        fore->setLocalPosition({0, -1, 0});
        hand->setLocalPosition({0, -1, 0});
        grip->setLocalPosition({0, 0, 1});
        // Kept inactive until the animator, its machine and the grip are all set, so that no frame
        // runs on a soldier that is half wired.
        soldier->setActive(false);
        auto animator = soldier->add<Animator>();
        animator->leftHand = hand;
        auto clip = MotionClip::read(
            parseOutline("- Stands\n  Clip length=1 loop\n" + std::string(c.track), "clips", problems)[0],
            "clips", problems);
        animator->machine = StateMachine::read(
            parseOutline("- Soldier\n" + std::string(c.parameter) + "  State name=Stand clip=Stands\n",
                         "machine", problems)[0],
            "machine", problems, [&](auto) { return clip; });
        auto held = soldier->add<ModelPlayerMainMenu>();
        held->animator = animator;
        held->LeftHandIK = held->LeftElbowIKHint = grip;
        soldier->setActive(true);
        for (int i = 0; i < 3; ++i) frame();
        // With a share of 0.5 the hand belongs at (0, -2, 0) + (0, 2, 1) * 0.5 = (0, -1, 0.5).
        Vec3 free{0, -2, 0}, expected = free + (grip->position() - free) * c.reached;
        EXPECT_LT(distance(hand->position(), expected), 0.01f) << c.parameter << c.track;
        // This must free the hand within one frame in each row, also where the clip left the grip
        // whole.
        held->OnPlayerDBNO(true);
        frame();
        EXPECT_LT(distance(hand->position(), free), 0.01f) << "who is down lets go";
    }
    // The outlines above must be read without complaint. The message is evaluated only if the
    // check fails, so an empty list is not indexed.
    EXPECT_TRUE(problems.empty()) << problems.lines()[0];
}

TEST_F(SoldierTest, AnAccessoryShowsItsLevelOrTheLastThatItHas) {
    auto part = w.create("scope")->add<WeaponPart>();
    part->Parts = List<Ref<SceneObject>>::empty();
    // The middle level has no object, as a null entry in Parts is allowed.
    for (int i = 0; i < 3; ++i) part->Parts.add(i == 1 ? nullptr : w.create("level"));
    // Draws one character for each level: 'o' for a shown one, '.' for a hidden one and a blank
    // for a null entry.
    auto look = [&] {
        std::string shown;
        for (auto& level : part->Parts) shown += !level ? ' ' : level->isSelfActive() ? 'o' : '.';
        return shown;
    };
    // Level 1 meets the null entry and shows nothing, without falling back to a neighbour. Level 7
    // lies past the end and shows the last entry, and -1 hides them all.
    struct {
        int level;
        const char* shown;
    } cases[]{{0, "o ."}, {1, ". ."}, {2, ". o"}, {7, ". o"}, {-1, ". ."}};
    for (auto& c : cases) {
        part->EnablePart(c.level);
        EXPECT_EQ(look(), c.shown) << c.level;
    }
    part->EnablePart(0);
    part->DisableAll();
    EXPECT_EQ(look(), ". .");
}

// ---- in the main menu, with the packages that the game's content makes

class MenuSoldierTest : public MenuTest {
protected:
    Ref<C_CharacterRender> preview;
    Ref<MenuCharacterEvent> soldier;
    // The handler in open() hands out this very object, so a test has to fill in the weapons
    // before it calls open().
    Response<GetAccountResponseData> account = make<HttpResponse<GetAccountResponseData>>();

    MenuSoldierTest() {
        for (auto* package : {"fm_char", "fm_scope", "fm_sniper_primary_weapon"}) {
            std::filesystem::create_directories(folder() / "player");
            // Overwriting is needed because copy_file reports an error when the target is already
            // there, for example from the test before.
            std::filesystem::copy_file(folder() / "downloads" / package, folder() / "player" / package,
                                       std::filesystem::copy_options::overwrite_existing);
        }
        auto services = w.create("Services");
        // Keeps the three managers alive if the scene changes while the menu opens.
        services->setSurvivesSceneChange(true);
        services->add<TMK_AssetBundleManager>();
        services->add<AssetsManager>();
        services->add<TimeManager>();
        Config::IsPlayed = true;  // straight to the main menu
        auto config = ConfigDataHelper::data = make<GameConfig>();
        config->WeaponTypeConfig = make<WeaponTypeConfig>();
        // Weapon 26 is configured below but is not among the primaries, which is why he does not
        // hold it by default.
        config->WeaponTypeConfig->Primaries = List<int32_t>{1, 2};
        config->Weapons = List<Ref<Weapon>>::empty();
        for (int id : {1, 2, 26}) {
            config->Weapons.add(make<Weapon>());
            config->Weapons.last()->Id = id;
        }
        account->Data = make<GetAccountResponseData>();
        account->Data->WeaponInfos = List<Ref<WeaponInfo>>::empty();
    }
    ~MenuSoldierTest() override {
        Config::IsPlayed = false;
        ConfigDataHelper::data = nullptr;
    }

    static Ref<WeaponInfo> weapon(int id, WeaponState state = WeaponState::Equipped) {
        auto weapon = make<WeaponInfo>();
        weapon->WeaponID = id;
        weapon->WeaponState = state;
        return weapon;
    }
    // Opens the menu, hides it and shows it again, then registers the account on the preview found
    // after that. No frame runs between showing the menu and registering.
    void open() {
        enter();
        menus->HideMainMenu();
        frame();
        menus->ShowMainMenu();
        preview = w.find<C_CharacterRender>();
        preview->SocketI->GetAccount->Register([this] { return account; });
        // Waits for at most 3000 rounds. The search has to include inactive objects, since a
        // soldier without a rifle is hidden but still counts as arrived.
        for (int i = 0; i < 3000 && !soldier; ++i) {
            frame();
            soldier = w.find<MenuCharacterEvent>(true);
            // Gives up the lock for the length of the sleep, so that other threads can get on with
            // their work; it is taken again when the round ends.
            GameLock::Release others;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(soldier);
    }
    // What he holds; nothing when he is not there.
    std::string held() {
        // The names are joined without a gap, so two weapons in hand at once would read like
        // "Weapon2Weapon26" and fail the comparison.
        std::string names;
        for (auto& child : soldier->weaponRoot->children())
            if (child->get<WeaponParts>() && child->isActive()) names += child->name().str();
        return names;
    }
};

TEST_F(MenuSoldierTest, HeHoldsTheRifleThatIsEquippedForBattlesOnFoot) {
    // Neither will do: 26 is equipped but not a primary, and 1 is a primary but not equipped.
    account->Data->WeaponInfos = {weapon(26), weapon(1, WeaponState::None)};
    open();
    EXPECT_FALSE(soldier->object()->isActive()) << "without a rifle he is not shown";
    // The order of the list does not matter, as 2 is held although 26 comes first.
    preview->SocketO->OnWeaponChange->Call({weapon(26), weapon(2)});
    frame();
    frame();
    EXPECT_EQ(held(), "Weapon2");

    // Showing a weapon's details puts it into his hands at once, even if it is no primary. Opening
    // and closing the profile brings the equipped rifle back.
    preview->SocketO->ShowCharacterInfo->Call(weapon(26));  // comes with the game
    EXPECT_EQ(held(), "Weapon26");
    menus->ShowProfile();
    frame();
    menus->HideProfile();
    frame();
    EXPECT_EQ(held(), "Weapon2");

    // He steps aside and returns without a frame in between, so the position is set directly.
    menus->ShowBackpack();
    EXPECT_EQ(soldier->object()->localPosition().x, -1.2f);
    menus->HideBackpack();
    EXPECT_EQ(soldier->object()->localPosition().x, 0);
}

TEST_F(MenuSoldierTest, TheRifleHasTheAccessoriesThatThePlayerBought) {
    auto rifle = weapon(2);
    rifle->AccessoryLevel = List<int32_t>{1, 0, 0, 0, 0};
    rifle->UpgradeTime = List<DateTime>{DateTime()};
    rifle->ScopeLevel = 2;
    account->Data->WeaponInfos = {rifle};
    open();
    std::string shown;
    for (auto& part : w.find<WeaponParts>()->Parts)
        for (auto& level : part->Parts)
            if (level->isActive()) shown += level->name().str() + " ";
    // The four accessories at level 0 show "None". The one at level 1 and the scope at level 2
    // account for the other two names.
    EXPECT_EQ(shown, "Long Brake None None None None ");
}

}
