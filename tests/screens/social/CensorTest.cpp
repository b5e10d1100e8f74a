/*
 * Compares texts with their starred form: in a word, ? takes exactly one character, * may reach
 * across a space, and an empty word leaves the text alone.
 */
#include "screens/social/chat/Censor.h"
#include <gtest/gtest.h>

TEST(Censor, StarsWholeWordsOfAnyCaseAndScript) {
    const struct {
        const char *word, *text, *shown;
    } cases[]{{"bad", "Bad words, BAD. badge", "*** words, ***. badge"},
              {"b?d", "bed bud bd", "*** *** bd"},
              {"b*d", "big and", "*******"},
              {"*ad", "ad glad", "** glad"},
              {"đụ", "ĐỤ, đụng", "**, đụng"},
              {"", "as it was", "as it was"}};
    for (auto& c : cases) EXPECT_EQ(game::Censor({c.word}).CensorText(c.text).str(), c.shown) << c.word;
}
