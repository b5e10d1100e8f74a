/*
 * Types, clicks and presses keys in text fields and dropdowns built from content templates, then
 * compares the text shown and the order of the callbacks, which are collected in `heard`. A test
 * makes its widget below the screen, feeds input and runs a frame so that the input takes effect.
 * The last two tests switch the language and check translated labels and the direction of a row.
 */
#include "engine/assets/Localisation.h"
#include "engine/content/TextTemplates.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

class FieldTest : public UiTest {
protected:
    TextTemplates content{problems};
    std::string heard;

    void SetUp() override {
        loadStyles();
        content.addFolder("content/ui");
    }
    // What reading templates or languages has reported becomes a failure, one for each line, so a
    // test cannot pass on broken content.
    void TearDown() override {
        for (auto& line : problems.lines()) ADD_FAILURE() << line;
    }
    template <class T> Ref<T> make(const char* name) {
        auto made = w.instantiate(content.make(name), screen.get())->get<T>();
        frame();
        return made;
    }
};

TEST_F(FieldTest, TextIsTypedAtTheMarkUpToTheLimitInLetters) {
    auto field = make<InputField>("Field");
    auto object = Ref(field->object());
    field->setLimit(5);
    field->onChange.add([&](Text t) { heard += t.str() + "|"; });
    field->onEnd.add([&](Text t) { heard += "end:" + t.str() + "|"; });
    input.type("x");  // nobody edits
    frame();
    click(object);
    // Three letters, but six bytes in UTF-8, so a limit counted in bytes would already cut this
    // text.
    input.type("Đại");
    frame();
    EXPECT_EQ(heard, "Đại|");
    // Left puts the mark before the i, Backspace takes away the letter in front of it, and ñ fills
    // the place: Đñi. That leaves room for two of the five letters, so the pasted text is cut to
    // its first two and the last key finds no room.
    input.press(Key::Left);
    input.press(Key::Backspace);
    input.type("ñ");
    input.press(Key::End);
    input.type("<b>pasted</b>");  // as much as there is room for
    input.type("!");
    frame();
    EXPECT_EQ(field->text(), "Đñi<b");
    EXPECT_EQ(object->find("Label")->get<Label>()->text(), field->text());
    heard.clear();
    // The press alone ends the editing, before the release.
    press({10, 10});
    EXPECT_EQ(heard, "end:Đñi<b|");
    EXPECT_FALSE(field->isEditing());
    release({10, 10});
    pause();
    click(object);
    EXPECT_TRUE(field->isEditing());
    // The button is a child of the field, yet a click on it counts as leaving the field.
    click(Ref(widget<Control>("search button in the field", {200, 0}, {40, 40}, object)->object()));
    EXPECT_FALSE(field->isEditing());
}

// And the back key is for the message.
TEST_F(FieldTest, NothingIsConfirmedUnderAMessageThatHasComeUp) {
    auto field = make<InputField>("Field");
    field->onSubmit.add([&] { heard += "sent|"; });
    field->setText("Ann");
    heard = "";
    click(Ref(field->object()));
    auto message = widget<Control>("message", {0, 0}, {1920, 1080})->object();
    // The covered round comes first and must leave the field in editing: the second round presses
    // Enter without another click.
    for (bool isCovered : {true, false}) {
        message->setActive(isCovered);
        EXPECT_NE(InputField::takesBackKey(), isCovered);
        input.press(Key::Enter);
        frame();
        EXPECT_EQ(heard, isCovered ? "" : "sent|");
    }
}

TEST_F(FieldTest, TypingReplacesWhatThePlayerHasNotTouched) {
    auto field = make<InputField>("Field");
    auto click = [&] { UiTest::click(Ref(field->object())); };
    field->onChange.add([&](Text t) { heard += t.str() + "|"; });
    // Each row holds what happens between the click and the typing, then the changes heard up to
    // the end of the typing. 6|60| means that the old 1 was replaced, 16|160| that it was kept.
    // Backspace empties the field first, hence the empty change in front. A text set by code
    // reports itself and is then replaced as the 1 would have been.
    const std::tuple<const char*, std::function<void()>, std::string> cases[] = {
        {"click", [] {}, "6|60|"},
        {"double click", click, "6|60|"},
        {"click again", [&] { pause(), click(); }, "16|160|"},
        {"arrow key", [&] { input.press(Key::Right); }, "16|160|"},
        {"empty clipboard, arrow key", [&] { input.type(""), input.press(Key::Right); }, "16|160|"},
        {"backspace", [&] { input.press(Key::Backspace); }, "|6|60|"},
        {"set anew meanwhile", [&] { field->setText("12"); }, "12|6|60|"}};
    for (auto& [name, next, changes] : cases) {
        field->setText("1");
        // setText tells onChange too, as the last row shows, so its report is dropped here.
        heard.clear();
        click();
        next();
        input.type("6");
        input.type("0");
        frame();
        EXPECT_EQ(heard, changes) << name;
        std::string typed = field->text().str();
        field->endEditing();
        pause();
        click();  // his own text stays
        input.type("0");
        frame();
        EXPECT_EQ(field->text().str(), typed + "0") << name;
        field->endEditing();
        pause();
    }
}

TEST_F(FieldTest, AnAmountThatIsSetAgainOnLeavingIsReplacedAfterEachClick) {
    auto field = make<InputField>("Field");
    // Sets the text that is there already, but by code, so it counts as untouched again. Without
    // such a handler a second click keeps the old text, as in the row "click again" above; here 60
    // must replace 1, and then 30 must replace 60.
    field->onEnd.add([field](const Text& amount) { field->setText(amount); });
    field->setText("1");
    for (auto* amount : {"60", "30"}) {
        for (int clicks = 0; clicks < 2; ++clicks) {
            click(Ref(field->object()));
            pause();
        }
        input.type(amount);
        frame();
        EXPECT_EQ(field->text().str(), amount);
    }
}

TEST_F(FieldTest, TheMarkOfALongTextShowsAndTheBackKeyOnlyEndsTheTyping) {
    auto field = make<InputField>("Field");
    auto room = Rectangle::of(*field->object());
    auto mark = field->object()->find("Caret");
    // Compares the middles of mark and field in the field's own coordinates: the mark is in while
    // it is less than half the field's width away.
    auto isMarkIn = [&] {
        return std::abs(room->areaIn(*room->object()).middle().x -
                        Rectangle::of(*mark)->areaIn(*room->object()).middle().x) < room->size().x / 2;
    };
    click(Ref(field->object()));
    // Typing leaves the mark at the end of the text and Home takes it to the beginning, so both
    // ends are tried, in both reading directions.
    for (auto* letters : {"a long message ", "رسالة طويلة "}) {
        field->setText("");
        for (int i = 0; i < 10; ++i) input.type(letters);
        frame();
        EXPECT_TRUE(isMarkIn()) << letters;
        input.press(Key::Home);
        frame();
        EXPECT_TRUE(isMarkIn()) << letters;
    }
    EXPECT_TRUE(InputField::takesBackKey());
    input.press(Key::Back);
    frame();
    EXPECT_FALSE(InputField::takesBackKey());
    EXPECT_FALSE(field->text().isEmpty());
}

TEST_F(FieldTest, ADropdownOpensOverItsNeighboursAndTellsOfAnotherChoice) {
    auto dropdown = make<Dropdown>("Dropdown");
    auto object = Ref(dropdown->object());
    // Made after the dropdown, so it would lie on top and take the click if the list were not
    // raised above it.
    box("neighbour", {0, -120}, {400, 100})->add<Image>();
    dropdown->setOptions({"one", "two", "three"});
    dropdown->onChange.add([&](int i) { heard += std::to_string(i); });
    EXPECT_EQ(object->find("Label")->get<Label>()->text(), "one");
    for (int clicks = 0; clicks < 2; ++clicks) click(object);
    ASSERT_TRUE(dropdown->isOpen()) << "after a double click";
    // Child 3 is the option with index 2, so the options begin at child 1.
    click(object->find("List")->child(3));
    EXPECT_EQ(heard, "2");
    EXPECT_EQ(object->find("Label")->get<Label>()->text(), "three");
    EXPECT_FALSE(dropdown->isOpen());
    click(object);
    press({10, 10});
    EXPECT_FALSE(dropdown->isOpen());
}

TEST_F(FieldTest, TextsOfContentShowInThePlayersLanguageAndThoseOfCodeAsTheyAre) {
    content.add("- Pay: Button\n  - Label\n    Label text=CASH\n", "pay.txt");
    auto file = std::filesystem::temp_directory_path() / "stonepike-field-test.txt";
    Preferences settings(file);
    Localisation languages("content/texts", "en", problems);
    ASSERT_TRUE(languages.choose("ar"));
    auto label = w.instantiate(content.make("Pay"), screen.get())->find("Label")->get<Label>();
    EXPECT_EQ(label->text(), "نقود");
    label->setText("CASH");
    // A copy of the label keeps the text that code has set; it is not translated on the way.
    EXPECT_EQ(w.instantiate(Ref(label->object()))->get<Label>()->text(), "CASH");
    std::filesystem::remove(file);
}

// "LEVEL" and "7" are two texts: what is read first stands at the right in Arabic.
TEST_F(FieldTest, ASentenceInARowBeginsWhereThePlayerBeginsToRead) {
    content.add("- Standing\n  Row own reads\n  - Level: Label\n  - Number: Label\n", "standing.txt");
    auto file = std::filesystem::temp_directory_path() / "stonepike-field-test.txt";
    Preferences settings(file);
    Localisation languages("content/texts", "en", problems);
    for (auto* language : {"en", "ar"}) {
        ASSERT_TRUE(languages.choose(language));
        auto row = w.instantiate(content.make("Standing"), screen.get());
        ui.layOut();
        bool levelIsLeft = middleOf(row->child(0)).x < middleOf(row->child(1)).x;
        // Compares with a std::string, since two char pointers would be compared by address.
        EXPECT_EQ(levelIsLeft, language == std::string("en")) << language;
    }
    std::filesystem::remove(file);
}

}
