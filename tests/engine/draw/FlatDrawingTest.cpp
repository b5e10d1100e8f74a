/*
 * Draws small signs from outline text and checks single pixels of the result. drawingOf turns
 * lines into a drawing, pixels() renders it at a wanted size, and at() picks one pixel from the
 * bytes. Drawings reach from -.5 to .5 with y upwards, while pixel rows count from the top.
 */
#include "engine/draw/FlatDrawing.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

FlatDrawing drawingOf(std::string_view lines, core::Problems& problems) {
    FlatDrawing drawing;
    auto nodes = core::parseOutline(std::string("- Sign\n").append(lines), "signs.txt", problems);
    for (auto& line : nodes.at(0).nodes) drawing.read(line, "signs.txt", problems);
    return drawing;
}

// Red and opacity of a pixel, from the upper left corner.
std::pair<int, int> at(const std::vector<uint8_t>& pixels, int width, int x, int y) {
    // Four bytes for each pixel, row by row: at width 4, pixel 3,0 starts at byte 12 and its
    // opacity is byte 15.
    size_t i = size_t(y * width + x) * 4;
    return {pixels[i], pixels[i + 3]};
}

}

TEST(FlatDrawingTest, FillsTheSizeThatIsAskedFor) {
    core::Problems problems;
    // White all over, then a gradient on the upper left quarter, from black at its top to a red of
    // 128 at its lower edge. The quarter must end at half the width and height at both sizes.
    auto flag = drawingOf("  Shape color=#ffffff\n"
                          "  Shape at=-.25,.25 size=.5,.5 top=#000000 bottom=#800000\n",
                          problems);
    for (int size : {8, 100}) {
        auto pixels = flag.pixels({size, size});
        ASSERT_EQ(pixels.size(), size_t(size * size) * 4);
        EXPECT_LT(at(pixels, size, 0, 0).first, 20) << size;                    // its upper left quarter
        EXPECT_NEAR(at(pixels, size, 0, size / 2 - 1).first, 128, 20) << size;  // darkens upwards
        EXPECT_EQ(at(pixels, size, size / 2, 0).first, 255) << size;
        EXPECT_EQ(at(pixels, size, 0, size / 2).first, 255) << size;
    }
}

TEST(FlatDrawingTest, CoversPixelsInPartAndLeavesHollowsOpen) {
    core::Problems problems;
    // An open box, with pixels .25 wide. The right wall, .25 to .5, fills column 3; the left wall,
    // -.5 to -.375, covers half of column 0, hence opacity 128 with the red unchanged. Column 1 is
    // the hollow, closed only by the floor in row 3.
    auto sign = drawingOf("  Polygon color=#ff0000 points=\"-.5,-.5 .5,-.5 .5,.5 .25,.5 .25,-.25 -.375,-.25 "
                          "-.375,.5 -.5,.5\"\n",
                          problems);
    auto pixels = sign.pixels({4, 4});
    EXPECT_EQ(at(pixels, 4, 3, 0), std::pair(255, 255));
    EXPECT_EQ(at(pixels, 4, 0, 0), std::pair(255, 128));
    EXPECT_EQ(at(pixels, 4, 1, 0).second, 0);
    EXPECT_EQ(at(pixels, 4, 1, 3), std::pair(255, 255));
}
