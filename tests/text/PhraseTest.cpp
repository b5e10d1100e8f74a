/*
 * Checks how terms become texts and how their letters change case. The fixture installs a
 * translator that looks terms up in a map, which a test fills, and that throws once the test sets
 * its broken flag; so the same phrase can be asked for with a known, an empty, an unknown and a
 * failing look-up. The casing tests need no translator, but they switch the shared language and
 * have to put it back.
 */
#include "text/Casing.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include <gtest/gtest.h>

using namespace game;

namespace {

class PhraseTest : public testing::Test {
protected:
    std::map<std::string, Text> known;
    bool broken = false;

    void SetUp() override {
        setTranslator([this](const Text& term) {
            if (broken) throw Fault("no translations");
            auto i = known.find(term.str());
            return i == known.end() ? Text() : i->second;
        });
    }
    // The translator holds a pointer to this fixture, so it has to go before the fixture does.
    void TearDown() override { setTranslator(nullptr); }
};

// What each rule gives for a known, an empty and an unknown term, and when the look-up fails.
TEST_F(PhraseTest, CaseRules) {
    struct Row {
        Case letters;
        Text known, empty, unknown, failed;
    };
    // The rules differ most for an unknown term: AsIs hands on the null, First and Title give an
    // empty text, the others fall back. Only Guarded also falls back for an empty one.
    const Row rows[] = {
        {Case::AsIs, "ĐÃ xong", "", nullptr, "Fall back"},
        {Case::Converted, "ĐÃ xong", "", "Fall back", "Fall back"},
        {Case::Guarded, "ĐÃ xong", "Fall back", "Fall back", "Fall back"},
        {Case::Upper, "ĐÃ XONG", "", "Fall back", "Fall back"},
        {Case::First, "Đã xong", "", "", "Fall back"},
        {Case::Title, "ĐÃ Xong", "", "", "Fall back"},
    };
    known = {{"known", "ĐÃ xong"}, {"empty", ""}};
    for (auto& row : rows) {
        SCOPED_TRACE(int(row.letters));
        broken = false;
        EXPECT_EQ((Phrase{"known", row.letters, "Fall back"}()), row.known);
        EXPECT_EQ((Phrase{"empty", row.letters, "Fall back"}()), row.empty);
        EXPECT_EQ((Phrase{"unknown", row.letters, "Fall back"}()), row.unknown);
        broken = true;
        EXPECT_EQ((Phrase{"known", row.letters, "Fall back"}()), row.failed);
        // Without a fallback the translator's Fault reaches the caller.
        EXPECT_THROW((Phrase{"known", row.letters}()), Fault);
    }
}

TEST_F(PhraseTest, TextsThatMayBeTermsOrNot) {
    known = {{"title_term", "Welcome"}, {"empty", ""}};
    EXPECT_EQ(UITextContent::GetI2("title_term"), "Welcome");
    EXPECT_EQ(UITextContent::GetI2("Hello soldier"), "Hello soldier");
    EXPECT_EQ(UITextContent::GetI2("empty"), "empty");
    // An unknown term gives null here, but a failed look-up gives an empty text, as checked
    // further down.
    EXPECT_EQ(UITextContent::GetI2Empty("Hello soldier"), nullptr);
    EXPECT_EQ(UITextContent::GetChestName("Wooden Chest"), "Wooden Chest");
    EXPECT_EQ(UITextContent::medal_PickupRocket(), " ");
    broken = true;
    EXPECT_EQ(UITextContent::GetI2("title_term"), "title_term");
    EXPECT_EQ(UITextContent::GetI2Empty("title_term"), "");
    EXPECT_EQ(UITextContent::GetChestName("Gold Chest"), "Gold Chest");
    EXPECT_EQ(UITextContent::medal_PickupRocket(), "Rocket ");
}

TEST(CasingTest, WordsInAllScripts) {
    EXPECT_EQ(ToUpperFirst("hELLO wORLD"), "Hello world");
    EXPECT_EQ(ToUpperFirst("¿IR a la tienda?"), "¿Ir a la tienda?");
    EXPECT_EQ(ToUpperFirst(nullptr), "");
    // A word wholly in capitals stays as it is, one in mixed letters is lowered after its first,
    // and the t after the apostrophe starts no new word.
    EXPECT_EQ(ToTitle("hELLO wORLD, don't SHOUT"), "Hello World, Don't SHOUT");
    EXPECT_EQ(ToTitle("ärger über élan - мир"), "Ärger Über Élan - Мир");
    EXPECT_EQ(ToTitle("مرحبا"), "مرحبا");
    // One letter becomes two, so a text can grow in capitals.
    EXPECT_EQ(toUpper("straße"), "STRASSE");
    setCasingLanguage("tr");
    EXPECT_EQ(toUpper("istanbul"), "İSTANBUL");
    EXPECT_EQ(NameInCapitals("gun_6", "silah"), "SİLAH");
    // The Turkish dotted capital is for the translated word; a name without one keeps the plain I,
    // even in this language.
    EXPECT_EQ(NameInCapitals("Mirage 9", nullptr), "MIRAGE 9");
    setCasingLanguage("de");
    // In German the rest of the sentence keeps its capitals, unlike "hELLO wORLD" above.
    EXPECT_EQ(ToUpperFirst("dein Konto ist weg"), "Dein Konto ist weg");
    setCasingLanguage("");
}

}
