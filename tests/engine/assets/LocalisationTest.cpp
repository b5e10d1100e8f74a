/*
 * Checks how a text is looked up in the chosen language and how that language is settled. The
 * fixture writes a list of three languages but texts for only two, so that falling back can be
 * seen. A remembered choice goes before the device's language, and where a language lacks a text
 * the English one is used. Choices outlive a Localisation through the preferences, so each test
 * has to clear them.
 */
#include "engine/assets/Localisation.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

struct LocalisationTest : testing::Test {
    // Must stay ahead of preferences, which is built from it.
    std::filesystem::path folder = testing::TempDir() + "/texts";
    World world;
    Preferences preferences{folder / "preferences.txt"};
    Problems problems;

    LocalisationTest() {
        writeFile(folder / "languages.txt",
                  "# all\nEnglish {United States} = en\nVietnamese = vi\nKazakh = kk\n");
        // Only the first equals sign divides a line, so two means a, a line break and then b = c.
        // Quotes keep the blanks at both ends of a text.
        writeFile(folder / "en.txt", "{0}s ago = {0}s ago\ntwo = a\\nb = c\nnone =\nwide = \" x \"\n");
        writeFile(folder / "vi.txt", "{0}s ago = {0} giây trước\nCASH = Tiền mặt\nMusic = Nhạc\n");
    }
    ~LocalisationTest() { preferences.removeAll(); }
};

}

TEST_F(LocalisationTest, GivesTheTextOrNothing) {
    Localisation texts(folder, "en", problems);
    EXPECT_EQ(texts.translate("{0}s ago"), "{0}s ago");
    EXPECT_EQ(texts.translate("two"), "a\nb = c");
    EXPECT_EQ(texts.translate("none"), "");
    EXPECT_EQ(texts.translate("wide"), " x ");
    // Null means that there is no such text; none above exists and is merely empty.
    EXPECT_TRUE(texts.translate("unknown").isNull());
    EXPECT_TRUE(texts.translate(nullptr).isNull());
    EXPECT_TRUE(problems.empty());
}

TEST_F(LocalisationTest, LanguagesAreChosenByNameOrCodeAndRemembered) {
    {
        // The block ends this object, so the next one can know the choice only from the
        // preferences.
        Localisation texts(folder, "vi", problems);
        EXPECT_EQ(texts.current().name, "Vietnamese") << "the device's language";
        EXPECT_TRUE(texts.choose("English {United States}"));
        EXPECT_FALSE(texts.choose("Latin"));
        EXPECT_EQ(texts.current().code, "en");
    }
    {
        // The device asks for vi, but the remembered en wins.
        Localisation texts(folder, "vi", problems);
        EXPECT_EQ(texts.current().code, "en");
        // A person may choose a language that has no texts yet and gets English ones. A device
        // that asks for it is given English from the start, as checked below.
        texts.choose("kk");
        EXPECT_EQ(texts.translate("{0}s ago"), "{0}s ago") << "nobody has translated it yet";
    }
    preferences.removeAll();
    EXPECT_EQ(Localisation(folder, "kk", problems).current().code, "en")
        << "a device's language without texts";
}

TEST_F(LocalisationTest, WhatIsInCapitalsStaysSo) {
    Localisation texts(folder, "vi", problems);
    // The text on file is in mixed case. It is raised because the English is all capitals, and
    // that has to work for accented letters too. A plain translate leaves it alone.
    EXPECT_EQ(texts.translateFromEnglish("CASH"), "TIỀN MẶT");
    EXPECT_EQ(texts.translate("CASH"), "Tiền mặt");
    EXPECT_EQ(texts.translateFromEnglish("Music"), "Nhạc");
    EXPECT_TRUE(texts.translateFromEnglish("GOLD").isNull());
}

TEST_F(LocalisationTest, NewerTextsFromAPackageWin) {
    Localisation texts(folder, "en", problems);
    auto newer = Translations::read("wide = narrow\n", "en.txt", problems);
    // The name tells which language the newer texts belong to.
    newer->setName("en");
    texts.add(newer);
    EXPECT_EQ(texts.translate("wide"), "narrow");
    EXPECT_EQ(texts.translate("two"), "a\nb = c");
    texts.choose("vi");
    // vi has no such text, so the English one is used, in its newer form.
    EXPECT_EQ(texts.translate("wide"), "narrow");
    EXPECT_EQ(texts.translate("{0}s ago"), "{0} giây trước");
}

TEST(Texts, ThoseOfContentAreWellFormed) {
    Problems problems;
    // These are the texts of the game itself, read from the working folder.
    for (auto* code : {"en", "vi", "ar"}) {
        auto file = std::string("content/texts/") + code + ".txt";
        auto bytes = readFile(file).value();
        auto texts =
            Translations::read({reinterpret_cast<char*>(bytes.data()), bytes.size()}, file, problems);
        EXPECT_GT(texts->texts.size(), 20u);
        EXPECT_TRUE(texts->texts.contains("GOLD"));
    }
    EXPECT_TRUE(problems.empty()) << problems.lines()[0];
}
