/*
 * Lays out texts and checks the result in numbers, without drawing: widths, lines, runs and the
 * order of glyphs. A layout is read from the outside in: a line gives the index of its first run,
 * a run its range of glyphs, and a glyph's source is the byte of the text it comes from. Since
 * glyphs lie in the order of the screen, their sources tell where a line broke and how Arabic and
 * numbers were arranged. The language and the style keep their settings within a test, so the
 * order of steps counts where they change.
 */
#include "core/Outline.h"
#include "engine/draw/Fonts.h"
#include <gtest/gtest.h>

using namespace engine;

// All of this works without a device.
class TextTest : public testing::Test {
protected:
    core::Problems problems;
    Fonts fonts{"content/fonts", problems};
    TextStyle style{.size = 20};

    // The bytes of the text in the order of the screen, for one line.
    static std::vector<uint32_t> order(const TextLayout& l) {
        std::vector<uint32_t> out;
        for (auto& run : l.runs)
            for (uint32_t g = run.begin; g < run.end; ++g) out.push_back(l.glyphs[g].source);
        return out;
    }
};

// The message is put together only when the check fails, so lines()[0] is not read from an empty
// list.
TEST_F(TextTest, AllFontsAreInstalled) { EXPECT_TRUE(problems.empty()) << problems.lines()[0]; }

TEST_F(TextTest, AWidthGrowsWithTheSizeAndNotWithTags) {
    float plain = fonts.measure("Harbour", style).x;
    EXPECT_GT(plain, 20);
    EXPECT_NEAR(fonts.measure("Harbour", {.size = 40}).x, plain * 2, .01f);
    EXPECT_NEAR(fonts.measure("Har<color=#ff0000>bour</color>", style).x, plain, .01f);
    EXPECT_GT(fonts.measure("<b>Harbour</b>", style).x, plain);
    EXPECT_GT(fonts.measure("a < b <c>", style).x, fonts.measure("a < b ", style).x);  // not ours: text
}

TEST_F(TextTest, TagsColourAndSizeWhatTheyEnclose) {
    // The tags make four runs: a, b, c and d. Closing the size gives c its 20 back but leaves it
    // red; d is plain again once the colour is closed.
    auto l = fonts.layout("a<color=red><size=40>b</size>c</color>d", style);
    ASSERT_EQ(l->runs.size(), 4u);
    EXPECT_FALSE(l->runs[0].colored);
    EXPECT_EQ(l->runs[1].color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(l->runs[1].size, 40);
    EXPECT_EQ(l->runs[2].size, 20);
    EXPECT_TRUE(l->runs[2].colored);
    EXPECT_FALSE(l->runs[3].colored);
}

TEST_F(TextTest, LinesBreakBetweenWordsAndOnlyWhereAWordIsTooLongWithinIt) {
    style.wrap = true;
    std::string text = "hold the old harbour";
    // A width of 0 means no limit, not a room that holds nothing.
    EXPECT_EQ(fonts.countLines(text, style, 0), 1);
    float width = fonts.measure("hold the old", {.size = 20}).x;
    // The blank after "old" adds nothing to the width of the line but is still a byte of the text,
    // so "harbour" begins at byte 13.
    auto l = fonts.layout(text, style, {width, 0});
    ASSERT_EQ(l->lines.size(), 2u);
    EXPECT_NEAR(l->lines[0].width, width, .01f);
    EXPECT_EQ(l->glyphs[l->runs[l->lines[1].begin].begin].source, 13u);
    // The word is wider than the room, so it has to break inside. In the next check the empty line
    // between the two words counts as well.
    EXPECT_GT(fonts.countLines("harbour", style, width / 3), 1);
    EXPECT_EQ(fonts.countLines("one\n\ntwo", style, 1000), 3);
}

TEST_F(TextTest, ATextShrinksUntilItFitsItsRoom) {
    style.smallest = 8;
    float full = fonts.measure("Complete the match", {.size = 20}).x;
    // At .6 of the full width, size 20 shrinks to about 12, still above the smallest, 8. Twice the
    // room does not enlarge the text, and a room of 1 stops at 8 / 20 = .4, even though the text
    // cannot fit.
    auto l = fonts.layout("Complete the match", style, {full * .6f, 100});
    EXPECT_LE(l->width, full * .6f + .1f);
    // No room is given to measure(), so it returns the full width although the style now allows
    // shrinking.
    EXPECT_EQ(fonts.measure("Complete the match", style).x, full);
    EXPECT_NEAR(l->scale, .6f, .03f);
    EXPECT_EQ(fonts.layout("Complete the match", style, {full * 2, 100})->scale, 1);
    EXPECT_NEAR(fonts.layout("Complete the match", style, {1, 1})->scale, .4f, .001f);

    style.wrap = true;  // more lines before smaller letters, but no broken words
    auto wrapped = fonts.layout("Complete the match", style, {full * .55f, 60});
    EXPECT_EQ(wrapped->lines.size(), 2u);
    EXPECT_EQ(wrapped->scale, 1);
}

TEST_F(TextTest, ArabicRunsFromRightToLeftAndKeepsLatinNamesAndNumbersReadable) {
    EXPECT_EQ(order(*fonts.layout("abc", style)), (std::vector<uint32_t>{0, 1, 2}));
    auto arabic = fonts.layout("\u0633\u0644\u0627\u0645", style);
    EXPECT_TRUE(arabic->lines[0].rightToLeft);
    auto sources = order(*arabic);
    // Read backwards the sources rise, so from left to right they fall: the first letter stands at
    // the right.
    EXPECT_TRUE(std::is_sorted(sources.rbegin(), sources.rend()));

    // "level 27" in Arabic: the word stands right, the number left of it, its digits in order.
    auto mixed = order(*fonts.layout("\u0645\u0633\u062a\u0648\u0649 27", style));
    // Five letters of two bytes and a blank fill bytes 0 to 10, so the 2 is byte 11 and the 7 byte
    // 12. The 7 must stand directly right of the 2, with at most one glyph to the left of them.
    auto two = std::find(mixed.begin(), mixed.end(), 11u);
    ASSERT_NE(two, mixed.end());
    EXPECT_EQ(two[1], 12u);
    EXPECT_LT(two - mixed.begin(), 2);
}

TEST_F(TextTest, VietnameseMarksJoinTheirLetters) {
    float joined = fonts.measure("Nguy\u1ec5n", style).x;
    EXPECT_NEAR(fonts.measure("Nguye\u0302\u0303n", style).x, joined, .01f);  // the same, letter by letter
}

// Thai, Japanese and Chinese have no blanks between their words, Korean has.
TEST_F(TextTest, LinesOfOtherScriptsBreakWhereTheirReadersExpectIt) {
    const struct {
        const char *language, *first, *rest;
    } cases[] = {{"ko", "전투를 ", "준비하세요"},
                 {"ja", "ログインして", "報酬を"},
                 {"th", "เตรียม", "พร้อม"},
                 {"th", "ที่", "แรงก์"},  // a word from abroad
                 {"zh", "准备", "战斗"}};
    for (auto& [language, first, rest] : cases) {
        // Comes before measuring, since the language can change the glyphs and with them the
        // widths.
        fonts.setLanguage(language);
        std::string text = std::string(first) + rest;
        style.wrap = false;
        // Either part fits into this room but not both together, so one break is needed, just
        // where the second part begins. For Korean that is byte 3 * 3 + 1 = 10.
        float room = std::max(fonts.measure(first, style).x, fonts.measure(rest, style).x) + 1;
        style.wrap = true;
        auto l = fonts.layout(text, style, {room, 0});
        ASSERT_EQ(l->lines.size(), 2u) << language;
        EXPECT_EQ(l->glyphs[l->runs[l->lines[1].begin].begin].source, std::string(first).size()) << language;
    }
}

TEST_F(TextTest, OneChineseLetterLooksAsTheLanguageWritesIt) {
    // Both calls lay out the same character, so a difference between the ids comes from the
    // language.
    auto shape = [&](const char* language) {
        fonts.setLanguage(language);
        return fonts.layout("骨", style)->glyphs[0].id;
    };
    EXPECT_NE(shape("zh"), shape("ja"));
}

// Names and messages of other players are set too.
TEST_F(TextTest, AnyBytesMakeSomeText) {
    // Some pieces are halves that can join into a tag, such as a size of 1e38 or nan; others are
    // invalid or cut off UTF-8.
    const char* pieces[] = {"<b>",
                            "</b>",
                            "<size=",
                            "1e38>",
                            "nan>",
                            "<color=#ff",
                            "0000>",
                            "\xff\xfe",
                            "\xe2\x80",
                            "\u202e",
                            "\u0644\u0644\u0647",
                            " ",
                            "\n",
                            "word",
                            "\U0001F600",
                            "</size>",
                            "<icon=x>",
                            "\t",
                            "e\u0301"};
    uint32_t chance = 1;
    style.wrap = true;
    style.smallest = 6;
    for (int i = 0; i < 3000; ++i) {
        std::string text;
        for (int k = 0; k < 12; ++k) {
            // The start is fixed, so a failure can be repeated. The product wraps around at 32
            // bits, which is well defined for unsigned numbers. The pieces are picked by the upper
            // bits because the lowest ones repeat after a few steps.
            chance = chance * 1664525 + 1013904223;
            text += pieces[(chance >> 16) % std::size(pieces)];
        }
        // The top eight bits give a room between 0 and 255 wide, so the case without a limit can
        // come up too.
        auto l = fonts.layout(text, style, {float(chance >> 24), 60});
        // A width that is not a number fails here as well, because comparing it gives false.
        ASSERT_TRUE(l->width >= 0 && l->width < 1e5f) << text;
        for (auto& run : l->runs) ASSERT_LE(run.size, 200) << text;
    }
}

TEST_F(TextTest, IconsAreFoundByName) {
    EXPECT_EQ(fonts.icon("check").size(), 3u);
    // An unknown name gives an empty text, not an error.
    EXPECT_EQ(fonts.icon("no-such-icon"), "");
    auto l = fonts.layout("<icon=check> Done", style);
    EXPECT_TRUE(fonts.face(l->runs[0].face).icons);
    // An icon must not change the height of the line it stands in.
    EXPECT_EQ(l->lines[0].height, fonts.layout("Done", style)->lines[0].height);
}

TEST_F(TextTest, ATypingMarkStandsBetweenLetters) {
    auto l = fonts.layout("ab ", style);
    // The argument is a byte of the text. Both ends are allowed: 0 gives the left edge and 3,
    // behind the last byte, the full width.
    EXPECT_EQ(l->markBefore(0).x, 0);
    EXPECT_EQ(l->markBefore(1).x, l->glyphs[1].x);
    EXPECT_EQ(l->markBefore(3).x, l->width);

    // Arabic begins at the right, but a number in it runs to the right.
    auto arabic = fonts.layout("\u0633\u0644 27", style);
    EXPECT_EQ(arabic->markBefore(0).x, arabic->width);
    EXPECT_EQ(arabic->markBefore(2).x, arabic->glyphs.back().x);
    EXPECT_EQ(arabic->markBefore(7).x, arabic->glyphs[1].x + arabic->glyphs[1].advance);
}
