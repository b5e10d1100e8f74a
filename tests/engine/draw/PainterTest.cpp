/*
 * Draws small scenes into a picture of 40 by 20 pixels and checks the colours of single pixels, so
 * shapes, pictures, clips and texts are judged by what they leave behind. The fixture owns the
 * device, the fonts, the painter and the canvas; draw() runs one whole frame and copies its
 * pixels, and at() reads that copy, so a scene has to be drawn before it is looked at. Two tests
 * measure the effort instead: the draw calls of a frame and the share of a kept picture that is
 * painted again. The last test works without a device and checks what a Picture accepts.
 */
#include "engine/draw/Painter.h"
#include "core/Fault.h"
#include "core/Outline.h"
#include "engine/draw/Device.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Picture.h"
#include <gtest/gtest.h>

using namespace engine;

class PainterTest : public testing::Test {
protected:
    // The order of these members matters: they are made from top to bottom and destroyed from
    // bottom to top, so the device is there before the canvas and outlives it, and the problems
    // exist before the fonts that report to them.
    Device device{{.width = 64, .height = 64, .window = false}};
    core::Problems problems;
    Fonts fonts{"content/fonts", problems};
    Painter painter{fonts};
    Picture canvas{Picture::Target{40, 20}};
    std::vector<uint8_t> pixels;

    // The frame starts from opaque black, so nothing of an earlier call shows through, and the
    // pixels are fetched only after end().
    template <class F> void draw(F&& what) {
        painter.begin(canvas, 1);
        painter.clear({0, 0, 0, 1});
        what();
        painter.end();
        pixels = canvas.pixels();
    }
    // From the lower left corner.
    Color at(int x, int y) const {
        // Pixels are stored from the top row down, four bytes each, while y counts upwards: at(1,
        // 18) reads row 19 - 18 = 1 and so starts at byte (1 * 40 + 1) * 4 = 164.
        auto* p = &pixels[size_t(((19 - y) * 40 + x) * 4)];
        return {float(p[0]) / 255, float(p[1]) / 255, float(p[2]) / 255, float(p[3]) / 255};
    }
    static constexpr Color Black{0, 0, 0, 1}, White{}, Red{1, 0, 0, 1}, Blue{0, 0, 1, 1};
};

TEST_F(PainterTest, CutCornersStayEmptyAndFillsStopWhereTheyShould) {
    Style style{.form = Style::Form::TwoCuts, .corner = 8, .top = Red, .bottom = Red};
    draw([&] { painter.shape(style, {0, 0, 20, 20}); });
    EXPECT_EQ(at(10, 10), Red);
    EXPECT_EQ(at(1, 18), Black);  // top left
    EXPECT_EQ(at(18, 1), Black);  // bottom right
    EXPECT_EQ(at(1, 1), Red);
    // Half of 20 going up ends at y = 10, so 8 is filled and 11 is not. Half a turn clockwise from
    // the top covers the right half of the second square, from x = 30 on.
    draw([&] {
        painter.shape(style, {0, 0, 20, 20}, {}, {Fill::Way::Up, .5f});
        painter.shape(style, {20, 0, 20, 20}, {}, {Fill::Way::Clockwise, .5f});
    });
    EXPECT_EQ(at(10, 8), Red);
    EXPECT_EQ(at(10, 11), Black);
    EXPECT_EQ(at(34, 10), Red);
    EXPECT_EQ(at(25, 10), Black);
}

TEST_F(PainterTest, PicturesStandUprightWithTheirOpacityAndClip) {
    std::vector<uint8_t> twoRows{255, 0, 0, 255, 0, 0, 255, 255};  // red above blue
    Picture picture(1, 2, twoRows);
    draw([&] {
        painter.picture(picture, {0, 0, 20, 20});
        // The clip ends at x = 25 although the picture goes on to 40, so x = 22 is painted and x =
        // 27 stays black.
        painter.pushClip({20, 0, 5, 20});
        painter.fade(.5f);
        painter.picture(picture, {20, 0, 20, 20}, {}, {}, {0, .5f, 1, .5f});
        painter.popClip();
    });
    EXPECT_EQ(at(10, 19), Red);
    EXPECT_EQ(at(10, 0), Blue);
    EXPECT_NEAR(at(22, 19).r, .5f, .01f);
    EXPECT_EQ(at(27, 10), Black);
}

// A picture may be drawn when a widget first shows it, in the middle of all others.
TEST_F(PainterTest, GoesOnAfterSomethingElseWasDrawn) {
    Style red{.top = Red, .bottom = Red};
    Picture other{Picture::Target{8, 8}};
    Painter second(fonts);
    draw([&] {
        painter.pushClip({0, 0, 30, 20});
        painter.shape(red, {0, 0, 10, 20});
        // A second painter uses the device while the first is still between begin() and end(). The
        // first must then find its own target and clip again: the picture covers x from 10 to 40,
        // but the clip at 30 keeps x = 35 black.
        second.begin(other, 1);
        second.clear({0, 0, 1, 1});
        second.end();
        painter.picture(other, {10, 0, 30, 20});
        painter.popClip();
    });
    EXPECT_EQ(at(5, 10), Red);
    EXPECT_EQ(at(20, 10), Blue);
    EXPECT_EQ(at(35, 10), Black);
}

TEST_F(PainterTest, TextsShowWhereTheyAreAligned) {
    auto text = fonts.layout("II", {.family = fonts.family("title"), .size = 16});
    // Adds up the red along row 10, in the middle of the canvas, leaving out the column "to". A
    // pixel gives at most 1, so a sum above 2 means at least three lit pixels.
    auto lightIn = [&](int from, int to) {
        float sum = 0;
        for (int x = from; x < to; ++x) sum += at(x, 10).r;
        return sum;
    };
    draw([&] { painter.text(*text, {0, 0, 40, 20}, {.shadow = 0, .align = {0, .5f}}); });
    EXPECT_GT(lightIn(0, 14), 2);
    EXPECT_EQ(lightIn(20, 40), 0);
    draw([&] { painter.text(*text, {0, 0, 40, 20}, {.shadow = 0, .align = {1, .5f}}); });
    EXPECT_EQ(lightIn(0, 20), 0);
    EXPECT_GT(lightIn(26, 40), 2);

    // A line of Arabic stays beside whatever it is aligned to; a paragraph begins at the right.
    for (auto [words, isLeft] : {std::pair{"لا", true}, {"لا\nلا", false}}) {
        text = fonts.layout(words, {.size = 10});
        draw([&] { painter.text(*text, {0, 0, 40, 20}, {.shadow = 0, .align = {0, .5f}}); });
        EXPECT_EQ(lightIn(0, 20) > lightIn(20, 40), isLeft) << words;
    }
}

TEST_F(PainterTest, ATextTurnsFromOneColourToAnotherOverAllItsLines) {
    auto text = fonts.layout("I\nI", {.family = fonts.family("title"), .size = 8});
    draw([&] { painter.text(*text, {0, 0, 40, 20}, {.color = Blue, .low = Red, .shadow = 0}); });
    auto light = [&](int row, float Color::* part) {
        float sum = 0;
        for (int x = 0; x < 40; ++x) sum += at(x, row).*part;
        return sum;
    };
    float low = 0, high = 0;  // how much bluer than red each line is
    // Rows 0 to 9 hold the lower line, 10 to 19 the upper. If the colours started afresh in each
    // line, blue and red would roughly cancel out in both sums.
    for (int row = 0; row < 10; ++row) {
        low += light(row, &Color::b) - light(row, &Color::r);
        high += light(row + 10, &Color::b) - light(row + 10, &Color::r);
    }
    EXPECT_LT(low, -1);
    EXPECT_GT(high, 1);
}

TEST_F(PainterTest, ManySurfacesAndTextsNeedFewDrawCalls) {
    auto text = fonts.layout("Fire", {.size = 12});
    painter.begin(1);
    // Surfaces and texts alternate, so a painter that had to switch between them would need 200
    // calls.
    for (int i = 0; i < 100; ++i) {
        painter.shape({.corner = 3, .top = Red, .bottom = Blue, .edge = 1, .shadow = 4}, {0, 0, 30, 20});
        painter.text(*text, {0, 0, 30, 20}, {});
    }
    painter.end();
    EXPECT_EQ(painter.drawCalls(), 1);
}

TEST_F(PainterTest, OnlyWhatChangesIsDrawnAgain) {
    const Picture::Target wide{256, 64};
    Picture kept(wide), inner(Picture::Target{16, 16});
    float place = 20;
    auto all = [&] {
        // Half opaque, so painting over old pixels without clearing them would show: blue at .5
        // over black gives .5, a second layer .75.
        painter.shape({.top = Blue, .bottom = Blue}, {0, 0, 256, 64}, Color{1, 1, 1, .5f});
        painter.shape({.top = Red, .bottom = Red}, {place, 8, 20, 20});
        painter.picture(inner, {220, 8, 16, 16});
    };
    // Issues the same drawing twice: first to compare it with what the picture got before, then,
    // if endComparing() finds a difference, to paint what changed. So all() has to issue the same
    // things both times. The result is the share painted again, or 0.
    auto drawsAgain = [&] {
        painter.beginComparing(kept, 1);
        all();
        if (!painter.endComparing()) return 0.f;
        painter.beginChanges(kept, 1);
        painter.clear({0, 0, 0, 1});
        all();
        painter.end();
        return painter.changedShare();
    };
    EXPECT_EQ(drawsAgain(), 1) << "the first time";
    EXPECT_EQ(drawsAgain(), 0);
    place = 90;
    // Both the old place, x from 20 to 40, and the new one, from 90 to 110, must be painted again.
    // Even one box around both is just 90 * 20 of 256 * 64 pixels, about .11.
    EXPECT_LE(drawsAgain(), .5f);
    // The calls in all() stay the same from here on; what differs is the content of inner, and
    // that must count as a change too.
    painter.begin(inner, 1);
    painter.clear(Red);
    painter.end();
    EXPECT_LE(drawsAgain(), .2f) << "what a picture on it shows has changed";
    EXPECT_EQ(drawsAgain(), 0);
    Picture anew(wide);
    painter.begin(anew, 1);
    painter.clear({0, 0, 0, 1});
    all();
    painter.end();
    EXPECT_EQ(kept.pixels(), anew.pixels());
}

TEST(Picture, WorksWithoutADeviceAndRefusesWhatIsNoPicture) {
    ASSERT_FALSE(Device::current());
    // Two pixels of four bytes make 8. A picture of 2 by 2 would need 16, so the 4 bytes below are
    // refused.
    Picture picture(2, 1, std::vector<uint8_t>(8));
    EXPECT_EQ(picture.width(), 2);
    std::vector<uint8_t> rubbish{1, 2, 3, 4};
    EXPECT_THROW(Picture::fromFile(rubbish), core::Fault);
    EXPECT_THROW(Picture(2, 2, rubbish), core::Fault);
}
