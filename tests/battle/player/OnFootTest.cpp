/*
 * Tests of the player walking on his own feet and of how other shooters are displayed. Two helpers
 * build what the usual battle lacks: getOff puts the player on a floor with his controller
 * enabled, and otherShooter assembles a body with a minimal state machine. The tests then send the
 * messages such a body listens to, let time pass and read speeds, animation parameters, colliders
 * or scales.
 */
#include "battle/gauges/UIRemotePlayerInfo.h"
#include "battle/player/PlayerController.h"
#include "battle/player/RemotePlayer.h"
#include "battle/session/CameraManager.h"
#include "config/model/Damage.h"
#include "core/Outline.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Animator.h"
#include "engine/physics/WalkingCapsule.h"
#include "engine/view/ModelRenderer.h"
#include "state/queries/Battle.h"
#include "tests/battle/player/PlayerTest.h"

// What no battle of the defence mode uses: walking, and other shooters.
namespace game {
namespace {

class OnFootTest : public PlayerTest {
protected:
    // Takes the player off the turret and puts him on a floor high above the map.
    PlayerController& getOff() {
        // The box is one metre thick around 499.5, so its top lies at 500. The body starts half a
        // metre above and has a second to land.
        auto floor = world().create("Floor");
        floor->setPosition({0, 499.5f, 0});
        floor->add<BoxCollider>()->setSize({200, 1, 200});
        auto body = PlayerManager::myPlayer;
        // Detached before it is placed, so that the turret no longer carries it.
        body->setParent(nullptr);
        body->setPosition({0, 500.5f, 0});
        body->setRotation(NoRotation);
        player().PlayerController->setEnabled(true);
        pass(1);
        return *player().PlayerController;
    }

    Ref<RemotePlayerAnimator> otherShooter() {
        // One state is enough, because the tests read just the parameters that the component
        // writes. A parameter it starts to use has to be added here.
        constexpr const char* Moves = R"(- Moves
  Number name=VerAimAngle
  Number name=WalkAngle
  Flag name=IsMoving
  Flag name=IsHit1
  Flag name=IsHit2
  Flag name=IsDead
  Flag name=IsDBNO
  State name=Idle
)";
        Problems problems;
        auto body = world().create("Other");
        // The body sleeps until the animator, its machine and the tag are in place, so the
        // component does not start half assembled. The collider begins disabled for the test of
        // how the shooter appears.
        body->setActive(false);
        body->add<SphereCollider>()->setEnabled(false);
        auto other = body->add<RemotePlayerAnimator>();
        other->animator = body->add<Animator>();
        other->animator->machine =
            StateMachine::read(parseOutline(Moves, "moves", problems).front(), "moves", problems, nullptr);
        other->uiRemotePlayerInfo = world().create("Tag", body.get());
        body->setActive(true);
        return other;
    }
};

TEST_F(OnFootTest, ThePlayerWalksAtTheSpeedOfPostureAndEffects) {
    auto& legs = getOff();
    auto body = PlayerManager::myPlayer;
    EXPECT_NEAR(body->position().y, 500, 0.1f);

    // A tenth of the axis already gives the full 4 metres a second.
    axes().setAxis("Horizontal", 0.1f);
    auto speed = [&] {
        const float before = body->position().x;
        pass(0.99);
        // Rounds to quarter metres to absorb the 0.99 seconds: at speed 4 the way is 3.96, times 4
        // is 15.84, rounded 16, so the result is 4. The measurement stays just inside the one
        // second of the first slowing.
        return std::round((body->position().x - before) * 4) / 4;
    };
    EXPECT_EQ(speed(), 4);
    legs.SocketO_TakeSlow->Call(0.5f, 1);
    EXPECT_EQ(speed(), 2);
    pass(0.1);
    EXPECT_EQ(speed(), 4);
    legs.SocketO_TakeSlow->Call(0.5f, 10);
    legs.SocketO_PlayerSpeedChanged->Call(1.5f);
    // The speed message replaces the slowing that still has 10 seconds to go: 4 * 1.5 = 6, where
    // both together would give 3.
    EXPECT_EQ(speed(), 6);
    legs.CrouchToggle(true);
    EXPECT_EQ(speed(), 1.5f);
    EXPECT_EQ(legs.controller->height(), 1);
    EXPECT_NEAR(legs.cameraTransform->localPosition().y, 0.9f, 0.05f);
}

TEST_F(OnFootTest, WhoIsKnockedDownCrawlsAndIsHeardOf) {
    auto& legs = getOff();
    int reports = 0;
    legs.SocketO_DBNOMoving->AddListener([&] { ++reports; });
    axes().setAxis("Vertical", 1);
    pass(1);
    EXPECT_EQ(reports, 0);
    legs.SocketO_DBNO->Call(true);
    pass(1.2);
    EXPECT_NEAR(legs.localvelocity.z, 1, 0.05f);
    // Crawling is reported at intervals, not in each frame: 1.2 seconds give three reports.
    EXPECT_EQ(reports, 3);

    // Slowed while down and with plenty of time left; 2 instead of 4 below would mean that the
    // slowing outlived getting up.
    legs.SocketO_TakeSlow->Call(0.5f, 10);
    legs.SocketO_DBNO->Call(false);
    pass(0.1);
    EXPECT_NEAR(legs.localvelocity.z, 4, 0.05f) << "who gets up is slowed no more";
}

TEST_F(OnFootTest, AnotherShooterMovesAsItWalksAimsAndIsHit) {
    auto other = otherShooter();
    auto& moves = *other->animator;
    other->SocketI_AimVertical->Register([] { return 80.f; }, nullptr);
    other->object()->setPosition(Right);
    frame();
    // The angle is passed on shifted by a full turn: 80 - 360 = -280.
    EXPECT_EQ(moves.number("VerAimAngle"), -280);
    // Walking is derived from the change of position, so one jump to the right counts as movement
    // at -90 degrees and ends when the body stays put.
    EXPECT_EQ(moves.number("WalkAngle"), -90);
    EXPECT_TRUE(moves.flag("IsMoving"));
    pass(0.6);
    EXPECT_FALSE(moves.flag("IsMoving"));

    other->SocketO_TakeDamage->Call();
    EXPECT_TRUE(moves.flag("IsHit1") && !moves.flag("IsHit2"));
    pass(0.3);
    // Successive hits use the two flags in turn, so a second hit can show while the first is still
    // playing. Both fall back after about a second.
    other->SocketO_TakeDamage->Call();
    EXPECT_TRUE(moves.flag("IsHit2"));
    pass(1.1);
    EXPECT_FALSE(moves.flag("IsHit1") || moves.flag("IsHit2"));

    CameraManager::Instance()->Enable(true);
    // Both states are set, but death has precedence. While the bullet camera runs, it is held back
    // until HitTarget becomes true.
    other->SocketO_Dead->Call(true);
    other->SocketO_DBNO->Call(true);
    frame();
    EXPECT_FALSE(moves.flag("IsDead")) << "the bullet is still on its way";
    CameraManager::Instance()->HitTarget = true;
    frame();
    EXPECT_TRUE(moves.flag("IsDead") && !moves.flag("IsDBNO"));
}

TEST_F(OnFootTest, AnotherShooterHoldsAWeaponOfAnotherClassDifferently) {
    auto other = otherShooter();
    other->tertiaryController = make<ClipSet>();
    const auto rifles = ConfigDataHelper::GetPrimaries();
    const int launcher = ConfigDataHelper::GetTertiaries().first(), unknown = 9999;
    struct Case {
        int from, to;
        bool shouldered;
    };
    // The rows build on each other, each starting from the weapon before. An id without a record
    // leaves the present clips alone, so after the launcher the unknown weapon is still
    // shouldered.
    for (auto c : {Case{rifles[0], rifles[1], false},
                   {rifles[1], launcher, true},
                   {launcher, unknown, true},
                   {launcher, rifles[0], false}}) {
        other->SocketO_ChangeController->Call(c.from, c.to);
        EXPECT_EQ(other->animator->clips == other->tertiaryController, c.shouldered) << c.to;
    }
}

TEST_F(OnFootTest, AnotherShootersFlashLastsATenthOfASecond) {
    auto object = world().create("Flash");
    auto flash = object->add<RemoteMuzzleFlash>();
    EXPECT_FALSE(object->isActive());
    flash->ShootInternal();
    pass(0.05);
    EXPECT_TRUE(object->isActive());
    pass(0.1);
    EXPECT_FALSE(object->isActive());
}

TEST_F(OnFootTest, ATagIsSwitchedOnWhenItsShooterComesIntoView) {
    auto body = instantiate(resources().load<SceneObject>("BarStrip"));
    // Starts behind the eye, so that the later move is what brings it into view.
    body->setPosition(ahead(-20));
    auto tag = instantiate(resources().load<SceneObject>("UnitTag"), body.get())->get<UIRemotePlayerInfo>();
    tag->SetEnable(false);
    // The tag must already hang below the body when it is looked up here.
    body->add<RendererEvent>()->GetUIRemotePlayerInfo();
    pass(0.1);
    EXPECT_FALSE(tag->isEnabled());
    body->setPosition(ahead(20));
    pass(0.1);
    EXPECT_TRUE(tag->isEnabled());
}

TEST_F(OnFootTest, AnotherShooterShowsByItselfAndVanishesAfterItsDeath) {
    auto other = otherShooter();
    auto shape = other->object()->get<Collider>();
    pass(4.5);
    // The collider comes on by itself between 4.5 and 5.5 seconds, and after death it goes off in
    // the same span. Reviving restores it without waiting for a frame.
    EXPECT_FALSE(shape->isEnabled());
    pass(1);
    EXPECT_TRUE(shape->isEnabled());
    other->SocketO_Dead->Call(true);
    pass(4.5);
    EXPECT_TRUE(shape->isEnabled());
    pass(1);
    EXPECT_FALSE(shape->isEnabled());
    other->SocketO_Dead->Call(false);
    EXPECT_TRUE(shape->isEnabled());
}

TEST_F(OnFootTest, TheHitBoxesOfLeadersGrow) {
    auto config = ConfigDataHelper::GetPVPHitBoxConfig();
    // The changed record is the one the boxes consult. Top is the last rank that still grows: 3 is
    // within 10, 12 is not and returns to scale 1.
    config->Top = 10;
    config->Head = 2;
    config->Eye = 3;
    auto eye = world().create("Eye");
    eye->setTag("Eye");
    auto boxes = eye->add<RemotePlayerCollider>();
    boxes->allColliders = {eye->add<SphereCollider>()};
    boxes->SocketO_TopChanged->Call(3);
    // The result corresponds to Eye divided by Head, 3 / 2 = 1.5, and not to the plain 3.
    EXPECT_EQ(eye->localScale(), Vec3(1.5f));
    boxes->SocketO_TopChanged->Call(12);
    EXPECT_EQ(eye->localScale(), Vec3(1));
}

}
}
