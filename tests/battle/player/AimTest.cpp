/*
 * Battle tests of how the player's view turns and what may turn it besides the hand: recoil,
 * shakes, the lesson's zoom and the aiming assists. Input goes in through the axes, mouse or keys,
 * frames run, and the resulting angles, targets or a unit's lost health are compared. PlayerTest
 * starts with fire assist and auto aim off, so a test that needs one switches it on itself. Most
 * assist tests place a dummy, turn the view a known number of degrees beside it and watch whether
 * that angle shrinks or shots land.
 */
#include "battle/player/AimAssists.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/PlayerRotate.h"
#include "battle/player/Vibration.h"
#include "battle/session/CameraManager.h"
#include "engine/view/Camera.h"
#include "framework/messaging/Join.h"
#include "tests/battle/player/PlayerTest.h"

namespace game {
namespace {

class AimTest : public PlayerTest {
protected:
    // The length of the turn still needed to look at the unit, so 0 means dead on and a falling
    // value means something steers the view.
    float offAim(const Ref<BotNetwork>& unit) { return glm::length(app::wayTo(unit->legal->position())); }
    // Turns by the whole way to the unit plus an offset to the side, so the result does not depend
    // on where the view was before. The frame lets the turn take effect before anything is
    // measured.
    void lookBeside(const Ref<BotNetwork>& unit, float degrees) {
        app::turnView(app::wayTo(unit->legal->position()) + Vec2(degrees, 0));
        frame();
    }
};

TEST_F(AimTest, TheViewFollowsTheHandInTheSameFrame) {
    // The expected turn is the same at both paces, so the time scale must not slow the hand down.
    // Ten units give 15.84 degrees at a field of view of 55 and proportionally less when it is
    // narrower: at 27.5 it would be 7.92.
    for (float pace : {1.f, 0.3f}) {  // as in slow motion
        world().setTimeScale(pace);
        const Vec3 before = shooter().cameraTransform->eulerAngles();
        axes().addToAxis("Touch X", 10);
        axes().addToAxis("Touch Y", 1);
        frame();
        const Vec3 after = shooter().cameraTransform->eulerAngles();
        const float zoom = shooter().MainCamera->fieldOfView / 55;
        EXPECT_NEAR(deltaAngle(before.y, after.y), 15.84f * zoom, 0.02f) << pace;
        // The sign is negative because moving the hand up lowers the pitch angle.
        EXPECT_NEAR(deltaAngle(before.x, after.x), -1.584f * zoom, 0.02f) << pace;
    }

    // At full zoom-out this would be some 158 degrees, far beyond the limit, so the value has to
    // be clamped to exactly 45.
    axes().addToAxis("Touch Y", 100);
    frame();
    EXPECT_EQ(player().CameraRotate->rotationY, 45) << "the turret's limit";
}

TEST_F(AimTest, WhatTheHandDoesWhileTimeStandsStillIsNotMadeUp) {
    const float before = player().PlayerRotate->rotationX;
    world().setTimeScale(0);
    axes().addToAxis("Touch X", 30);
    frame();
    EXPECT_EQ(player().PlayerRotate->rotationX, before);
}

TEST_F(AimTest, KicksAndShakesShowAndLeaveTheViewAtRest) {
    // Compares the points one unit ahead of the camera and of the transform that carries it. This
    // catches a shift as well as a turn of the camera away from its rest.
    auto offRest = [&] {
        return distance(shooter().MainCamera->object()->toWorld(Forward),
                        shooter().cameraTransform->toWorld(Forward));
    };
    player().CameraRotate->DoRecoil(1);
    frame();
    EXPECT_GT(offRest(), 0.005f);
    for (int i = 0; i < 3; ++i) {  // each begins in the middle of the last
        PlayerManager::myPlayer->getBelow<Vibration>()->StartShakingRandom(0.1f, 0.2f, 0.02f, 0.04f);
        pass(0.03);
    }
    EXPECT_GT(offRest(), 0.02f);
    // Overlapping shakes must each return to the true rest, not to the displaced pose they started
    // from, or an offset would remain after these two seconds.
    pass(2);
    EXPECT_LT(offRest(), 0.0001f);
}

// A slow hand moves the mouse by a single step every third frame.
TEST_F(AimTest, TheMouseTurnsTheViewAlikeBesideAnEnemyAndAutoAimTakesOverOnceItRests) {
    Config::SetToggleAutoAim(true);
    auto unit = dummy(30, 100000);
    Input::get().keyDown(Key::MouseLeft);
    for (int framesAStep : {1, 3}) {
        lookBeside(unit, 0);
        const float before = player().PlayerRotate->rotationX;
        for (int steps = 12; steps > 0; --steps) {
            // One mouse step is worth 0.05 units, so twelve make 0.6 units times DegreesPerUnit.
            // The sum must be equal whether the steps come in every frame or with two idle frames
            // between them, in which auto aim must not pull yet.
            Input::get().moveMouse({1, 0});
            for (int i = 0; i < framesAStep; ++i) frame();
        }
        const float turned = player().PlayerRotate->rotationX - before;
        EXPECT_NEAR(turned, 12 * 0.05f * player().PlayerRotate->DegreesPerUnit(), 0.001f);
        // With the mouse at rest and the trigger still held, auto aim has to take back more than 5
        // percent of the turn, towards the unit the view started on.
        pass(1.2);
        EXPECT_LT(player().PlayerRotate->rotationX - before, 0.95f * turned);
    }
}

TEST_F(AimTest, WhoFiresByTheStickIsHelpedWhileHeTurns) {
    Config::SetToggleAutoAim(true);
    auto unit = dummy(30, 100000);
    auto steered = [&](const char* button) {
        lookBeside(unit, 2);
        axes().hold(button);
        for (int i = 0; i < 30; ++i) {
            // Thirty such touches add up to 0.003 units, under a hundredth of a degree. If the
            // angle falls from 2 to below 1.9, the assist did it and not the hand.
            axes().addToAxis("Touch X", 0.0001f);
            frame();
        }
        axes().release(button);
        return offAim(unit) < 1.9f;
    };
    EXPECT_TRUE(steered("fireAndMove"));
    EXPECT_FALSE(steered("Fire"));
}

TEST_F(AimTest, TheFireAssistShootsWhatIsNearTheCrosshairAndInSight) {
    Config::SetToggleFireAssist(true);
    auto unit = dummy(50, 100000);
    auto assist = player().FireAssist;
    lookBeside(unit, 5);
    pass(0.5);
    EXPECT_EQ(unit->Health, 100000);
    lookBeside(unit, 1);
    pass(0.5);
    EXPECT_LT(unit->Health, 100000);

    lookBeside(unit, 5);
    // The target has to be dropped within a tenth of a second, otherwise the assist would go on
    // firing at a unit the player has turned away from.
    pass(0.1);
    EXPECT_FALSE(assist->GetLegal()) << "shots go where the player has turned";

    auto wall = world().create("Wall");
    // The sphere stands halfway, about 25 metres from each, and its radius of 3 covers the line to
    // the unit although the view points straight at it.
    wall->setPosition(lerp(PlayerManager::myPlayer->position(), unit->legal->position(), 0.5f));
    wall->add<SphereCollider>()->setRadius(3);
    lookBeside(unit, 0);
    pass(0.5);
    EXPECT_FALSE(assist->IsFireAssist());

    wall->setActive(false);
    ASSERT_TRUE(until([&] { return assist->IsFireAssist(); }, 1));
    Config::SetToggleFireAssist(false);
    // No frame runs after the switch, so turning the setting off must itself clear the target and
    // the firing state.
    EXPECT_FALSE(assist->GetLegal() || assist->IsFireAssist());
}

TEST_F(AimTest, NoAssistChoosesFriendsOrTheDead) {
    auto unit = dummy(40);
    lookBeside(unit, 0);
    auto bots = BotManager::Instance();
    auto& eye = shooter().cameraTransform;
    // Asks the three searches directly, in the order of Case::chosen, so no trigger, setting or
    // waiting is involved.
    auto choices = [&] {
        Ref<SceneObject> point;
        return std::array{!bots->BestEnemyForFireAssist(eye, 33).isEmpty(),
                          bool(bots->GetBestEnemyForAutoAim(eye, 2)),
                          bool(bots->GetBestEnemyForAimAssist(eye, 2, point))};
    };
    unit->legals = {unit->legal};
    struct Case {
        int id, type;
        bool isFriend, dead;
        std::array<bool, 3> chosen;  // by fire assist, auto aim, aim assist
    };
    // An empty last entry means all three must refuse. The first three rows differ just in the
    // friend and dead flags, yet a failure prints type 0 for each of them, so compare the values
    // as well.
    for (auto c : {Case{1, 0, false, false, {true, true, true}},
                   {1, 0, true, false, {}},
                   {1, 0, false, true, {}},
                   {11, 6, false, false, {false, true, false}},
                   {11, 20, false, false, {true, false, false}},
                   {11, 29, false, false, {true, true, true}}}) {
        // Every field is written in every round, so a friend or dead flag from one row cannot leak
        // into the next.
        unit->Stats()->Id = c.id;
        unit->Stats()->Type = c.type;
        unit->Stats()->IsFriend = c.isFriend;
        unit->Dead = c.dead;
        EXPECT_EQ(choices(), c.chosen) << "type " << c.type;
    }
}

// No control of the HUD sends this message yet.
TEST_F(AimTest, OnceToldToTheCameraFiresAtBodiesAndAutoAimNeedsNoTrigger) {
    auto unit = dummy(30, 100000);
    // The messages say "disable", hence the inverted flag. Both parts have to be told, since one
    // fires and the other steers.
    auto byItself = [&](bool on) {
        player().CameraAutoFire->SocketO_DisableRaycast->Call(!on);
        player().AutoAim->SocketO_DisableRaycast->Call(!on);
    };
    Config::SetToggleAutoAim(true);
    lookBeside(unit, 2);
    pass(0.5);
    // The control case: auto aim is switched on, but without a trigger or the message the view
    // stays at its 2 degrees.
    EXPECT_GT(offAim(unit), 1.9f);
    byItself(true);
    EXPECT_TRUE(until([&] { return offAim(unit) < 1.5f; }, 3));
    lookBeside(unit, 0);
    EXPECT_TRUE(until([&] { return unit->Health < 100000; }, 1));

    byItself(false);
    const int left = unit->Health;
    lookBeside(unit, 0);
    pass(0.5);
    EXPECT_EQ(unit->Health, left);
}

TEST_F(AimTest, ALessonZoomsInWithoutTheGunAndOutAgain) {
    auto lesson = PlayerManager::myPlayer->getBelow<CameraTutorial>();
    // A reference, so each later use reads the current field of view, while the float below keeps
    // the starting one.
    auto& view = shooter().MainCamera->fieldOfView;
    const float before = view;
    CameraManager::Instance()->HideUI(true);
    pass(3.1);
    EXPECT_EQ(view, 10);
    EXPECT_FALSE(lesson->gunSpringObj->isActive());
    CameraManager::Instance()->HideUI(false);
    pass(2.4);
    // The way back is checked to within one degree, whereas the zoom in has to arrive at exactly
    // 10.
    EXPECT_NEAR(view, before, 1);
    EXPECT_TRUE(lesson->gunSpringObj->isActive());
}

// The player's template has none; this is how a scene would join it.
TEST_F(AimTest, TheAimAssistPullsOnlyOnceItIsJoined) {
    auto unit = dummy(30, 100000);
    unit->legals = {unit->legal};
    Config::SetToggleAimAssist(true);
    auto assist = PlayerManager::myPlayer->add<PlayerAimAssist>();
    assist->looker = shooter().cameraTransform;
    lookBeside(unit, 3);
    Input::get().keyDown(Key::MouseLeft);
    // Even with the trigger held and an enemy 3 degrees away, no target is taken while the
    // rotation values are not joined.
    pass(0.3);
    EXPECT_FALSE(assist->followTarget);

    JoinValue(assist->SocketO_RotationXValue, player().PlayerRotate->SocketO_RotationXValue);
    JoinValue(assist->SocketO_RotationYValue, player().CameraRotate->SocketO_RotationYValue);
    // The assist asks this question of whoever answers it; here the answer is that there is
    // ammunition. With the two joined rotations it can then bring 3 degrees below 1.5.
    assist->SocketI_IsOutOfAmmo->AddListener([] { return false; });
    pass(1.5);
    EXPECT_LT(offAim(unit), 1.5f);
    EXPECT_TRUE(assist->GetSlowState());
}

}
}
