/*
 * Checks small battle widgets: touch surfaces, a pulsing element and the name tags with health
 * bars above other players. The touch tests lay out a widget, run a frame so that it has its place
 * on the screen, and then send finger events to it while listeners write down what it reports. The
 * tag tests place tags in the world, feed them health, death and aiming messages, and read the
 * result from scales, opacity and active flags once time has passed.
 */
#include "battle/gauges/UIRemotePlayerInfo.h"
#include "battle/hud/weapon/BattleWidgets.h"
#include "battle/player/PlayerController.h"
#include "battle/session/CameraManager.h"
#include "engine/ui/OpacityGroup.h"
#include "tests/battle/weapon/RangeTest.h"

namespace game {

class WidgetsTest : public RangeTest {
protected:
    Ref<UIRemotePlayerInfo> tag(Vec3 at) {
        auto made = instantiate(resources().load<SceneObject>("UnitTag"))->get<UIRemotePlayerInfo>();
        made->object()->setPosition(at);
        return made;
    }
    // The bar shows health by its width, from 0 for empty to 1 for full.
    static float barOf(const Ref<UIRemotePlayerInfo>& tag) {
        return tag->playerHeath->object()->localScale().x;
    }
};

TEST_F(WidgetsTest, ATouchPadTellsTapsFromDragsAndFollowsOneFinger) {
    auto pad = widget<UISimpleTouchPad>("pad", {0, 0}, {600, 600});
    std::string told;
    Vec2 way(0);
    pad->OnFingerUp.add([&] { told += "tap "; });
    pad->OnDragEnd.add([&] { told += "drag "; });
    pad->OnFingerDrag.add([&](Vec2 moved) { way += moved; });
    frame();
    const Vec2 middle = middleOf(Ref(pad->object()));
    click(Ref(pad->object()));

    // Two fingers are down, and the pad follows the one pressed last. Finger 1 moves and lifts
    // without leaving a trace in the text or in the sum.
    press(middle + Vec2(0, 200), 1);
    press(middle, 2);
    moveTo(middle + Vec2(50, 0), 2);  // here the drag begins
    // The move that begins the drag is not reported. Only this one of 40 is, and it arrives
    // halved, as 20.
    moveTo(middle + Vec2(90, 0), 2);
    moveTo(middle + Vec2(-100, 200), 1);
    release(middle + Vec2(-100, 200), 1);
    release(middle + Vec2(90, 0), 2);
    EXPECT_EQ(told, "tap drag ");
    EXPECT_EQ(way, Vec2(20, 0));
}

TEST_F(WidgetsTest, ASurfacePassesOnWhatAFingerDoes) {
    auto surface = widget<TouchSystem>("surface", {0, 0}, {600, 600});
    std::string told;
    for (auto [message, word] : {std::pair{surface->SocketO_PointerDown, "down "},
                                 {surface->SocketO_Drag, "drag "},
                                 {surface->SocketO_PointerUp, "up"}})
        message->AddListener([&told, word](PointerEvent) { told += word; });
    frame();
    const Vec2 middle = middleOf(Ref(surface->object()));
    press(middle);
    moveTo(middle + 50.f);
    release(middle + 50.f);
    EXPECT_EQ(told, "down drag up");
}

TEST_F(WidgetsTest, APulseThatIsCutShortLeavesItsWidgetAtItsSize) {
    auto pulsing = box("pulsing", {0, 0}, {10, 10});
    pulsing->add<UIScaleTransform>()->myTransform = pulsing;
    // Stands for a pulse caught midway; switching the widget off must bring the scale back to 1.
    pulsing->setLocalScale(Vec3(1.4f));
    pulsing->setActive(false);
    EXPECT_EQ(pulsing->localScale(), Vec3(1));
}

TEST_F(WidgetsTest, AFriendsTagKeepsItsSizeOnTheScreenAndEndsWithItsLife) {
    enter();
    // Far is six times as distant as near, yet both must end up with the same scale. The one
    // behind the camera is shrunk to 0 instead of being switched off.
    auto near = tag({0, 0, 20}), far = tag({0, 0, 120}), behind = tag({0, 0, -20});
    EXPECT_FALSE(near->object()->isSelfActive()) << "it is nobody's friend yet";
    for (auto& each : {near, far, behind}) each->HandleBotFriend(true);
    pass(0.1);
    EXPECT_GT(near->infoGroup->localScale().x, 0.1f);
    EXPECT_NEAR(near->infoGroup->localScale().x, far->infoGroup->localScale().x, 0.001f);
    EXPECT_EQ(behind->infoGroup->localScale().x, 0);

    // The full health has to be known first: 55 of 220 gives a bar of 0.25.
    near->SocketO_DefaultHealth->Call(220);
    near->SocketO_HealthChange->Call(55);
    EXPECT_EQ(barOf(near), 0.25f);
    near->SocketO_RemotePlayerDead->Call(true);
    EXPECT_FALSE(near->object()->isSelfActive());
    near->SocketO_RemotePlayerDead->Call(false);
    EXPECT_TRUE(near->object()->isSelfActive()) << "in its next life";
}

TEST_F(WidgetsTest, AnEnemysTagShowsThroughTheSightAndEmptiesWhenTheBulletArrives) {
    auto cameras = w.create("cameras")->add<CameraManager>();
    auto enemy = tag({0, 0, 20});
    enemy->object()->setActive(true);
    enemy->isDelayUpdateHealth = true;
    enemy->gridLayoutGroup = box("stars", {0, 0}, {10, 10})->add<Row>();
    enemy->starObjs = {w.create("star"), w.create("star"), w.create("star"), w.create("star")};
    // With 2.5 stars the third one is lit and the fourth is not, so a half counts as a whole star.
    enemy->SocketI_PlayerStar->Register([] { return 2.5f; }, nullptr);
    pass(step);
    auto shown = enemy->infoGroup->get<OpacityGroup>();
    // An enemy's tag is active but invisible until the sight is on him.
    EXPECT_EQ(shown->opacity(), 0);
    enemy->SocketO_Aim->Call(true);
    EXPECT_EQ(shown->opacity(), 1);
    EXPECT_TRUE(enemy->starObjs[2]->isSelfActive() && !enemy->starObjs[3]->isSelfActive());

    cameras->Enable(true);
    // The new health is held back while the camera follows the bullet, so the bar stays full until
    // HitTarget is set. Health below 0 then gives an empty bar, not a negative width.
    enemy->SocketO_HealthChange->Call(-5);
    pass(0.1);
    EXPECT_EQ(barOf(enemy), 1);
    cameras->HitTarget = true;
    pass(step);
    EXPECT_EQ(barOf(enemy), 0);
}

}
