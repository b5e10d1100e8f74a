/*
 * Checks how menu widgets answer to the shape of the phone, meaning its resolution and its camera
 * cutouts. Each test sets that shape on the shared engine::phone() before it creates or awakens
 * the widgets, then reads their anchors, scale or position. The first test goes through the whole
 * main menu, while the other two build single widgets and run them through a table of cases.
 */
#include "screens/menu/main/C_LMainMenu.h"
#include "tests/switchboard/MenuTest.h"
#include "widgets/MenuWidgets.h"

using namespace game;

namespace {

class ScreenShapesTest : public MenuTest {
protected:
    void cleanUp() override { Config::IsPlayed = false; }
};

TEST_F(ScreenShapesTest, ButtonsKeepClearOfACameraInTheLeftEdge) {
    Config::IsPlayed = true;
    engine::phone().setScreen(2400, 1080);
    engine::phone().cutouts = {{0, 500, 90, 80}};
    enter();
    auto& controls = *w.find<C_LMainMenu>()->UI_Control;
    float width = controls.parent()->size().x;
    // The left edge is the anchor's share of the parent's width plus the offset. A camera 90
    // pixels deep on 2400 takes 3.75% of the width, and the controls must begin there and fill the
    // rest.
    EXPECT_NEAR(controls.offsetMin().x + controls.anchorMin().x * width, width * 90 / 2400, 1);
    EXPECT_NEAR(controls.size().x, width * (1 - 90.f / 2400), 1);
}

TEST_F(ScreenShapesTest, OnlyAnEdgeInItsBandMovesAWidget) {
    // The camera ends and begins at these parts of the screen's height.
    engine::phone().cutouts = {{0, 216, 96, 432}};
    // On a height of 1080 the camera spans 0.2 to 0.6. Condition 0 needs both edges inside the
    // band, 1 goes by the edge at 0.6 and 2 by the edge at 0.2.
    struct {
        int condition;
        Vec2 band;
        bool moves;
    } cases[]{{0, {0.1f, 0.7f}, true},  {0, {0.3f, 0.7f}, false}, {1, {0.5f, 0.7f}, true},
              {1, {0.1f, 0.3f}, false}, {2, {0.1f, 0.3f}, true},  {2, {0.5f, 0.7f}, false}};
    for (auto& c : cases) {
        auto widget = Ref(Rectangle::of(*box("widget", {0, 0}, {100, 100})));
        auto helper = screen->add<C_NotchHelper>();
        helper->myRectTransforms = List<Ref<Rectangle>>{widget};
        helper->detectSize = List<Vec2>{c.band};
        helper->conditionTypes = List<int>{c.condition};
        helper->OnComponentAwake();
        EXPECT_EQ(widget->anchorMin() == Vec2(0.05f, 0), c.moves) << c.condition << " " << c.band.x;
    }
}

TEST_F(ScreenShapesTest, WidgetsFitTheShapeOfTheScreen) {
    auto sample = w.createTemplate("widget");
    sample->add<Rectangle>()->setAnchoredPosition({7, 0});
    sample->add<ScaleWithResolution>();
    auto place = sample->add<ImageAspectRatio>();
    place->myRectTransform = Ref(Rectangle::of(*sample));
    place->Position43 = {43, 0};
    place->Position169 = {169, 0};
    // An x of 7 means that the widget stayed where the template put it. The scale follows no
    // simple limit on the ratio: 2280 and 2400 by 1080 shrink, but 2340, which lies between them,
    // does not.
    struct {
        int width, height;
        bool isSmall;
        float x;
    } cases[]{{2400, 1080, true, 7},  {2280, 1080, true, 7},  {1920, 1080, false, 169},
              {2160, 1080, false, 7}, {1024, 768, false, 43}, {2340, 1080, false, 7}};
    for (auto& c : cases) {
        engine::phone().setScreen(c.width, c.height);
        auto widget = w.instantiate(sample, screen.get());
        EXPECT_EQ(widget->localScale().x < 1, c.isSmall) << c.width;
        EXPECT_EQ(Rectangle::of(*widget)->anchoredPosition().x, c.x) << c.width;
    }
}

}
