/*
 * Sends pointer positions and finger movements to widgets laid out on a test screen. One test
 * collects what a raycaster finds under several points, the other zooms a scroll area with two
 * fingers and checks that the content under the first finger stays with it.
 */
#include "framework/widgets/MyScrollRect.h"
#include "framework/widgets/SmallWidgets.h"
#include "framework/widgets/TMK_GraphicRaycaster.h"
#include "tests/engine/ui/UiTest.h"

using namespace game;

namespace {

class PointersTest : public UiTest {};

TEST_F(PointersTest, ARayMeetsOnlyTheTopmostGraphicOfItsCanvas) {
    auto caster = screen->add<TMK_GraphicRaycaster>();
    auto below = widget<Button>("below", {0, 0}, {200, 200});
    auto above = widget<Button>("above", {50, 0}, {200, 200});
    frame();
    std::vector<RaycastResult> results;
    PointerEvent event;
    // Both buttons cover the first point, and `above` wins; the second meets only `below`, the
    // last two nothing. The results pile up in one vector, and index counts on with them.
    for (Vec2 at : {Vec2(960, 540), Vec2(870, 540), Vec2(100, 100), Vec2(-5, 540)}) {
        event.position = at;
        caster->Raycast(event, results);
    }
    ASSERT_EQ(results.size(), 2u);
    EXPECT_EQ(results[0].gameObject.get(), above->object());
    EXPECT_EQ(results[1].gameObject.get(), below->object());
    EXPECT_EQ(results[1].index, 1);
}

TEST_F(PointersTest, TwoFingersZoomAMapAboutTheFirst) {
    auto map = widget<MyScrollRect>("map", {0, 0}, {800, 600});
    auto land = box("land", {0, 0}, {1600, 1200}, Ref(map->object()));
    map->setContent(land->get<Rectangle>());
    int begun = 0;
    map->BeginDrag->AddListener([&] { ++begun; });
    frame();
    map->setPosition({.5f, .5f});
    press({900, 540}, 0);
    EXPECT_EQ(begun, 1);
    press({1000, 540}, 1);
    Vec2 held = map->content()->fromScreen({900, 540});
    // The fingers start 100 pixels apart and end 150 apart, at 890 and 1040, hence the limit of
    // 1.5 for the scale.
    for (int i = 1; i <= 10; ++i) {
        input.pointerMove({900 - i, 540}, 0);
        input.pointerMove({1000 + 4 * i, 540}, 1);
        frame();
        map->CheckPinch();
        if (i == 1) held = map->content()->fromScreen({900 - i, 540});
    }
    EXPECT_GT(land->localScale().x, 1.1f);
    EXPECT_LE(land->localScale().x, 1.5f);
    Vec2 now = map->content()->fromScreen({890, 540});
    EXPECT_NEAR(now.x, held.x, 12);  // the finger went ten pixels; what it holds went with it
    EXPECT_NEAR(now.y, held.y, 2);
}

}
