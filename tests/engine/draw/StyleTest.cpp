/*
 * Reads small style sheets from text and checks which look a widget gets in its state and which
 * mistakes are reported; sheetOf() passes the text through the outline parser into a StyleSheet,
 * and both report to the same problems.
 */
#include "engine/draw/Style.h"
#include "core/Outline.h"
#include <gtest/gtest.h>

using namespace engine;

static StyleSheet sheetOf(std::string_view text, core::Problems& problems) {
    StyleSheet sheet;
    sheet.add(core::parseOutline(text, "a.txt", problems), "a.txt", problems);
    return sheet;
}

TEST(Style, AWidgetLooksAsItsStateSays) {
    core::Problems problems;
    // The variant for down stands before the style it belongs to, so the order of these lines must
    // not matter.
    auto sheet = sheetOf("style button-down cut=5\n"
                         "style button cut2=12 top=#ff0000 bottom=#00ff0080 edge=1.5\n"
                         "style button-over round=3\n"
                         "- Screen\n",
                         problems);
    EXPECT_TRUE(problems.empty());
    auto* button = sheet.find("button");
    ASSERT_TRUE(button);
    EXPECT_EQ(button->in({}).form, Style::Form::TwoCuts);
    EXPECT_EQ(button->in({}).top, (Color{1, 0, 0, 1}));
    // Over gives 3, and down wins against it with 5. There is no variant for off, so the corner
    // stays at 12 and the opacity falls.
    EXPECT_EQ(button->in({.over = true}).corner, 3);
    EXPECT_EQ(button->in({.over = true, .down = true}).corner, 5);
    EXPECT_EQ(button->in({.off = true}).corner, 12);
    EXPECT_LT(button->opacityIn({.off = true}), 1);
    EXPECT_FALSE(sheet.find("bottom"));
}

TEST(Style, MistakesAreNamedWithFileAndLineAndTheRestIsRead) {
    core::Problems problems;
    auto sheet =
        sheetOf("style a cut=many\n\nstyle b top=#12345 edge=2 wobble=3\nstyle top=#ffffff\nstyle b edge=3\n",
                problems);
    // Stops the test on a wrong count, as the lines are read by index below.
    ASSERT_EQ(problems.lines().size(), 5u);
    EXPECT_EQ(problems.lines()[0], "a.txt:1: style a: cut=many is not understood");
    EXPECT_EQ(problems.lines()[1], "a.txt:3: style b: top=#12345 is not understood");
    EXPECT_EQ(problems.lines()[2], "a.txt:3: style b has no field wobble");
    EXPECT_EQ(problems.lines()[3], "a.txt:4: a style begins with its name");
    EXPECT_EQ(problems.lines()[4], "a.txt:5: there is a style b already");
    // The second b is refused, and the good field beside two mistakes is kept.
    EXPECT_EQ(sheet.find("b")->plain.edge, 2);
}
