/*
 * Builds small scenes for two parts of the menu's soldier: the left hand that is pulled to a
 * weapon's grip, and the accessory that shows one object per level. Clips and state machines are
 * read from outline text, so each case can say in a line or two what drives the hand. The pose is
 * checked after a few frames, as the animator and the grip work frame by frame.
 */
#include "battle/weapon/WeaponParts.h"
#include "core/Outline.h"
#include "engine/scene/World.h"
#include "menu/main/ModelPlayerMainMenu.h"
#include "tests/engine/ui/UiTest.h"

using namespace game;

namespace {

class SoldierTest : public UiTest {};

// A clip may loosen the grip of the left hand; a parameter that no clip drives does not.
TEST_F(SoldierTest, OnlyAClipLoosensTheGrip) {
    struct {
        const char *parameter, *track;
        // The share of the way from the free hand to the grip: 1 holds it, 0 hangs free. It is one
        // minus the value that a clip gives the parameter.
        float reached;
    } cases[]{
        {"", "", 1},
        {"  Number name=IKLeftHandReduction start=1\n", "", 1},
        {"  Number name=IKLeftHandReduction\n", "  Value part=IKLeftHandReduction 0=1 1=1\n", 0},
        {"  Number name=IKLeftHandReduction\n", "  Value part=IKLeftHandReduction 0=.5 1=.5\n", 0.5f}};
    for (auto& c : cases) {
        auto soldier = w.create("soldier"), arm = w.create("arm", soldier.get()),
             fore = w.create("fore", arm.get()), hand = w.create("hand", fore.get()),
             grip = w.create("grip", soldier.get());
        fore->setLocalPosition({0, -1, 0});
        hand->setLocalPosition({0, -1, 0});
        grip->setLocalPosition({0, 0, 1});
        // Kept inactive until animator, machine and grip are all in place, so that the components
        // start with their parts set.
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
        // The straight arm ends two units below the shoulder. With a share of 0.5 the hand is
        // expected at (0, -1, 0.5), midway to the grip at (0, 0, 1).
        Vec3 free{0, -2, 0}, expected = free + (grip->position() - free) * c.reached;
        EXPECT_LT(distance(hand->position(), expected), 0.01f) << c.parameter << c.track;
        held->OnPlayerDBNO(true);
        frame();
        EXPECT_LT(distance(hand->position(), free), 0.01f) << "who is down lets go";
    }
    // The text after << is evaluated only on failure, so lines()[0] is not touched when the list
    // is empty.
    EXPECT_TRUE(problems.empty()) << problems.lines()[0];
}

TEST_F(SoldierTest, AnAccessoryShowsItsLevelOrTheLastThatItHas) {
    auto part = w.create("scope")->add<WeaponPart>();
    part->Parts = List<Ref<SceneObject>>::empty();
    // The middle level has no object; `look` shows it as a blank.
    for (int i = 0; i < 3; ++i) part->Parts.add(i == 1 ? nullptr : w.create("level"));
    auto look = [&] {
        std::string shown;
        for (auto& level : part->Parts) shown += !level ? ' ' : level->isSelfActive() ? 'o' : '.';
        return shown;
    };
    struct {
        int level;
        const char* shown;
    } cases[]{{0, "o ."}, {1, ". ."}, {2, ". o"}, {7, ". o"}, {-1, ". ."}};
    // Level 1 hides the others though it has nothing to show, 7 falls back to the last level, and
    // -1 shows none.
    for (auto& c : cases) {
        part->EnablePart(c.level);
        EXPECT_EQ(look(), c.shown) << c.level;
    }
    part->EnablePart(0);
    part->DisableAll();
    EXPECT_EQ(look(), ". .");
}

}
