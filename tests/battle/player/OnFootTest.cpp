#include "battle/player/PlayerController.h"
#include "battle/player/RemotePlayer.h"
#include "config/model/Damage.h"
#include "engine/motion/Animator.h"
#include "engine/physics/WalkingCapsule.h"
#include "engine/view/ModelRenderer.h"
#include "state/queries/Battle.h"
#include "tests/battle/player/PlayerTest.h"

// What no battle of the defence mode uses: walking, and other shooters.
namespace game {
namespace {

using OnFootTest = PlayerTest;

TEST_F(OnFootTest, ThePlayerWalksAtTheSpeedOfPostureAndEffects) {
    auto floor = world().create("Floor");
    floor->setPosition({0, 499.5f, 0});
    floor->add<BoxCollider>()->setSize({200, 1, 200});
    auto body = PlayerManager::myPlayer;
    body->setParent(nullptr);
    body->setPosition({0, 500.5f, 0});
    body->setRotation(NoRotation);
    auto& legs = *player().PlayerController;
    legs.setEnabled(true);
    pass(1);
    EXPECT_NEAR(body->position().y, 500, 0.1f);

    axes().setAxis("Horizontal", 0.1f);
    auto speed = [&] {
        const float before = body->position().x;
        pass(0.99);
        return std::round((body->position().x - before) * 4) / 4;
    };
    EXPECT_EQ(speed(), 4);
    legs.SocketO_TakeSlow->Call(0.5f, 1);
    EXPECT_EQ(speed(), 2);
    pass(0.1);
    EXPECT_EQ(speed(), 4);
    legs.SocketO_TakeSlow->Call(0.5f, 10);
    legs.SocketO_PlayerSpeedChanged->Call(1.5f);
    EXPECT_EQ(speed(), 6);
    legs.CrouchToggle(true);
    EXPECT_EQ(speed(), 1.5f);
    EXPECT_EQ(legs.controller->height(), 1);
    EXPECT_NEAR(legs.cameraTransform->localPosition().y, 0.9f, 0.05f);
}

TEST_F(OnFootTest, AnotherShooterShowsByItselfAndVanishesAfterItsDeath) {
    auto body = world().create("Other");
    body->setActive(false);
    auto shape = body->add<SphereCollider>();
    shape->setEnabled(false);
    auto other = body->add<RemotePlayerAnimator>();
    other->animator = body->add<Animator>();
    other->uiRemotePlayerInfo = world().create("Tag", body.get());
    body->setActive(true);
    pass(4.5);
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
    config->Top = 10;
    config->Head = 2;
    config->Eye = 3;
    auto eye = world().create("Eye");
    eye->setTag("Eye");
    auto boxes = eye->add<RemotePlayerCollider>();
    boxes->allColliders = {eye->add<SphereCollider>()};
    boxes->SocketO_TopChanged->Call(3);
    EXPECT_EQ(eye->localScale(), Vec3(1.5f));
    boxes->SocketO_TopChanged->Call(12);
    EXPECT_EQ(eye->localScale(), Vec3(1));
}

}
}
