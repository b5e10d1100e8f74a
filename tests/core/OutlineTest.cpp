/*
 * Parses indented outlines into nodes with fields and children, and collects problems with file
 * and line instead of stopping at the first.
 */
#include "core/Outline.h"
#include <gtest/gtest.h>

using namespace core;

TEST(Outline, NestsByDepthAndReadsFields) {
    Problems problems;
    auto nodes = parseOutline(R"(# a comment
style button cut2=12 top=#3a4340f2
- Menu: Screen
  Rect size=250,66   # behind a line
  - Play
    Text text="Say \"now\"\nand go" wrap
  - Quit
)",
                              "a.txt", problems);
    EXPECT_TRUE(problems.empty());
    ASSERT_EQ(nodes.size(), 2u);
    EXPECT_EQ(nodes[0].fields[0].key, "button");
    EXPECT_EQ(nodes[0].find("top")->value, "#3a4340f2");
    auto& menu = nodes[1];
    EXPECT_EQ(menu.name + "|" + menu.base, "Menu|Screen");
    // A deeper line is a child with or without a dash, so Rect counts beside Play and Quit.
    ASSERT_EQ(menu.nodes.size(), 3u);
    // The comment behind the line adds no field, while the # that begins a value, as in top, is
    // kept.
    EXPECT_EQ(menu.nodes[0].fields.size(), 1u);
    EXPECT_EQ(menu.nodes[1].nodes[0].find("text")->value, "Say \"now\"\nand go");
    EXPECT_EQ(menu.nodes[1].nodes[0].find("wrap")->value, "true");
    EXPECT_EQ(menu.nodes[2].name, "Quit");
    // Comment lines count too, so positions match the text as written.
    EXPECT_EQ(menu.nodes[2].line, 7);
}

TEST(Outline, NamesFileAndLineOfWhatIsWrongAndReadsTheRest) {
    Problems problems;
    auto nodes = parseOutline("-\n\tA x=1\nB text=\"open\nC", "bad.txt", problems);
    // The lone dash is the first problem; C follows the broken lines and is still read.
    ASSERT_EQ(problems.lines().size(), 3u);
    EXPECT_EQ(problems.lines()[1], "bad.txt:2: a tab; indent with blanks");
    EXPECT_EQ(problems.lines()[2], "bad.txt:3: a text has no closing quote");
    EXPECT_EQ(nodes.back().name, "C");
}
