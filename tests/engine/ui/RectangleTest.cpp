/*
 * Checks where a Rectangle lies in its parent, on a screen canvas and on a canvas hung before a
 * camera. Tests build parents and children with box from the UI fixture, change a place, size,
 * parent or screen, and then compare edges or positions with numbers worked out by hand. edges
 * turns an area into distances from the parent's lower left corner, so an expectation does not
 * depend on where the parent itself lies.
 */
#include "engine/view/Camera.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

class RectangleTest : public UiTest {
protected:
    // The object must carry a Rectangle, for the result of the lookup is dereferenced at once.
    Rectangle& of(const Ref<SceneObject>& o) { return *Rectangle::of(*o); }
    Vec4 edges(const Ref<SceneObject>& o) {  // left, bottom, right, top, from the parent's lower left corner
        Area a = of(o).areaIn(*o->parent()), p = of(Ref(o->parent())).area();
        return {a.x - p.x, a.y - p.y, a.x - p.x + a.w, a.y - p.y + a.h};
    }
};

TEST_F(RectangleTest, PlacesHoldTheirSideOfTheParentAtAnySize) {
    struct Case {
        const char *place, *at, *size;
        Vec4 before, after;  // the parent grows from 400 x 300 to 800 x 600
    } cases[] = {
        {"center", "10,20", "100,50", {160, 145, 260, 195}, {360, 295, 460, 345}},
        {"top-left", "10,-20", "100,50", {10, 230, 110, 280}, {10, 530, 110, 580}},
        {"right", "-10,0", "100,50", {290, 125, 390, 175}, {690, 275, 790, 325}},
        {"fill", "0,0", "-20,-40", {10, 20, 390, 280}, {10, 20, 790, 580}},
        {"wide-bottom", "0,5", "-20,30", {10, 5, 390, 35}, {10, 5, 790, 35}},
    };
    for (auto& c : cases) {
        auto parent = box("parent", {0, 0}, {400, 300}), child = box("child", {0, 0}, {1, 1}, parent);
        of(child).setFromContent("size", c.size);
        of(child).setFromContent("at", c.at);
        of(child).setFromContent("place", c.place);
        // The offset is not given again after the place, so the expected edges also demand that a
        // new place keeps it.
        of(child).setFromContent("size", c.size);
        EXPECT_EQ(edges(child), c.before) << c.place;
        of(parent).setSize({800, 600});
        EXPECT_EQ(edges(child), c.after) << c.place;
    }
}

TEST_F(RectangleTest, TheLocalPositionLeadsFromPivotToPivot) {
    auto parent = box("parent", {100, 0}, {400, 300}), child = box("child", {0, 0}, {40, 40}, parent);
    of(child).setAnchors({0, 0}, {0, 0});
    of(child).setAnchoredPosition({30, 20});
    // The anchor is the parent's lower left corner, which lies at -200,-150 from its middle, and
    // 30,20 is added to that. The parent's own offset of 100 plays no part.
    EXPECT_EQ(child->localPosition(), Vec3(-170, -130, 0));
    child->setLocalPosition(Vec3(0));
    EXPECT_EQ(of(child).anchoredPosition(), Vec2(200, 150));
    EXPECT_EQ(middleOf(child), middleOf(parent));
}

TEST_F(RectangleTest, ACopyKeepsItsAnchoredPlaceUnderAnotherParent) {
    auto original = w.createTemplate("popup");
    auto& rectangle = *original->add<Rectangle>();
    rectangle.fillParent();
    auto close = w.createTemplate("close", original.get());
    close->add<Rectangle>()->setFromContent("place", "top-right");
    auto copy = w.instantiate(original, box("parent", {0, 0}, {400, 300}).get());
    EXPECT_EQ(of(copy).size(), Vec2(400, 300));
    // Its top right corner meets the parent's at 400,300. Under the screen below, the same anchors
    // lead to 1920,1080.
    EXPECT_EQ(edges(copy->child(0)), Vec4(300, 200, 400, 300));
    copy->setParent(screen.get(), SceneObject::Keep::Local);
    EXPECT_EQ(edges(copy->child(0)), Vec4(1820, 980, 1920, 1080));
}

TEST_F(RectangleTest, ACanvasFitsAScreenOfAnyShape) {
    struct {
        // The canvas keeps the shape of the screen and spans at least 1920 x 1080 units: 1024 x
        // 768 is scaled by 1920 / 1024 = 1.875, which gives 1440 units of height.
        Vec2 pixels, units;
    } cases[] = {{{1280, 720}, {1920, 1080}}, {{2400, 1080}, {2400, 1080}}, {{1024, 768}, {1920, 1440}}};
    auto corner = box("corner", {0, 0}, {100, 100});
    of(corner).setFromContent("place", "bottom-left");
    for (auto& c : cases) {
        ui.setScreen(c.pixels);
        EXPECT_LT(glm::length(of(screen).size() - c.units), .01f);
        EXPECT_LT(length(corner->position()), .01f);
    }
}

TEST_F(RectangleTest, ACanvasOfACameraHangsInFrontOfIt) {
    auto camera = w.create("camera")->add<Camera>();
    camera->object()->setPosition({5, 2, -3});
    camera->object()->setEulerAngles({10, 40, 0});
    auto hung = w.create("hung");
    auto canvas = hung->add<Canvas>();
    canvas->setMode(CanvasMode::Camera);
    canvas->setCamera(camera);
    auto child = box("child", {500, -200}, {100, 100}, hung);
    child->add<Image>();
    frame();
    // The middle of the canvas is at 960,540, so an offset of 500,-200 ends at 1460,340. The 10 is
    // the depth before the camera.
    EXPECT_LT(distance(camera->toScreen(child->position()), {1460, 340, 10}), .1f);
    EXPECT_EQ(ui.under({1460, 340}), child);
    EXPECT_LT(glm::length(of(child).fromScreen({1470, 340}) - Vec2(10, 0)), .1f);
}

}
