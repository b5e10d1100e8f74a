/*
 * Feeds template outlines to TextTemplates and checks the objects and the problem lines that come
 * out. Each test hands a text to problemsOf, which adds it, makes the template Shop and returns
 * what was complained about; then the test makes Shop again and looks into it. The component Shop
 * has fields of many kinds, so that one text can try them all. Its operations write to the static
 * text heard, which SetUp clears because it outlives each test.
 */
#include "core/RecordTables.h"
#include "engine/content/TextTemplates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

ENUM(Arm, uint8_t, Rifle = 1, Rocket = 7);
class Price : public Record {
public:
    RECORD(Price);
    MEMBER(0, gold, int);
    MEMBER(0, names, List<Text>);
};
constinit RecordType Price::table = recordTable<Price>("Price");

class Shop : public Component {
    COMPONENT(Shop, Component);
    FIELD(buyBtn, Ref<Button>);
    FIELD(titleTxt, Ref<Label>);
    FIELD(tabs, List<Ref<Toggle>>);
    FIELD(spawnPoint, Ref<SceneObject>);
    // Left out by the texts here, this one stays null, while the plain FIELD references get a
    // substitute when nothing is found for them.
    OPTIONAL_FIELD(badge, Ref<SceneObject>);
    FIELD(bullet, Ref<SceneObject>);
    FIELD(arm, Arm);
    FIELD(speed, float);
    FIELD(ids, List<int>);
    FIELD(where, Vec3);
    FIELD(path, List<Vec3>);
    FIELD(price, Ref<Price>);
    FIELD(offers, List<Ref<Price>>);
    // No text in these tests has an object for this name, so it shows what happens to a required
    // reference without a match.
    FIELD(missing, Ref<Button>);

public:
    // Static, so that a test can read it without knowing which copy of the component was called.
    static inline std::string heard;
    void onBuy(int count) { heard += "buy" + std::to_string(count); }
    void onTab(bool on) { heard += on ? "on" : "off"; }
};
REGISTER_COMPONENT(Shop, OPERATION(onBuy), OPERATION(onTab));

class TemplateTest : public UiTest {
protected:
    TextTemplates content{problems};

    void SetUp() override {
        Shop::heard.clear();
        content.addFile("content/ui/stand-ins.txt");
        loadStyles();
    }
    // Making Shop here matters: some mistakes show only when the template is built, not when the
    // text is added. The lines are joined with a line break after each, so a text without mistakes
    // gives "".
    std::string problemsOf(std::string_view text) {
        content.add(text, "shop.txt");
        content.make("Shop");
        std::string all;
        for (auto& line : problems.lines()) all += line + "\n";
        return all;
    }
};

TEST_F(TemplateTest, FieldsOfEveryKindAreReadByName) {
    EXPECT_EQ(problemsOf(R"(
- Bullet
- Shop
  Object tag=Screen layer=5 at=1,2,3
  Shop arm=Rocket speed=2.5 ids=3,1,2 where=1,2,3 bullet=Bullet buyBtn=Pay
    path 1,2,3 4,5,6
    price gold=5 names=a,b
    offers gold=1
    offers gold=2
  - Pay
    Button
  - Tabs
    - One
      Toggle
    - Two
      Toggle on
  - SpawnPoint
)"),
              "");
    auto made = content.make("Shop");
    auto shop = made->get<Shop>();
    EXPECT_EQ(made->tag(), "Screen");
    EXPECT_EQ(made->layer(), 5);
    EXPECT_EQ(made->localPosition(), Vec3(1, 2, 3));
    EXPECT_EQ(shop->arm, Arm::Rocket);
    EXPECT_EQ(shop->speed, 2.5f);
    EXPECT_EQ(shop->ids[2], 2);
    EXPECT_EQ(shop->path[1], Vec3(4, 5, 6));
    EXPECT_EQ(shop->price->names[1], "b");
    EXPECT_EQ(shop->offers[1]->gold, 2);
    // Both sides are the same object: a template named by another is made once and shared.
    EXPECT_EQ(shop->bullet, content.make("Bullet"));
    EXPECT_EQ(shop->buyBtn, made->find("Pay")->get<Button>());
    EXPECT_EQ(shop->spawnPoint, made->find("SpawnPoint"));
    ASSERT_EQ(shop->tabs.size(), 2);
    EXPECT_TRUE(shop->tabs[1]->isOn());
    // References within the template must lead to the copy's own parts, or a click on a copy would
    // change the template. A reference to another template, as bullet, stays as it was.
    auto copy = w.instantiate(made)->get<Shop>();
    EXPECT_EQ(copy->tabs[1]->object()->root(), copy->object());
    EXPECT_EQ(copy->bullet, shop->bullet);
}

TEST_F(TemplateTest, ATemplateChangesWhatItsBaseHas) {
    EXPECT_EQ(problemsOf(R"(
- Base
  Image style=none
  - Label
    Rectangle place=left size=50,20
    Label text=old size=20
- Shop: Base
  - Label
    Label text=new
  - Extra
)"),
              "shop.txt:3: Shop: Image.style: \"none\" is no style\n");
    auto made = content.make("Shop");
    // Label is matched by name and changed in place, Extra is added: two children, not three. What
    // Shop does not mention, such as size=20 and place=left, stays from Base.
    ASSERT_EQ(made->childCount(), 2);
    auto label = made->child(0)->get<Label>();
    EXPECT_EQ(label->text(), "new");
    EXPECT_EQ(label->fontSize(), 20);
    EXPECT_EQ(Rectangle::of(*made->child(0))->anchorMin().x, 0);
}

// Defaults wait on the object where they are written until a class derived from Control is added
// there. Shop's own Button takes them, the one on Other does not, and Unused shows that defaults
// alone add no component.
TEST_F(TemplateTest, DefaultsReachTheDerivedClassThatATemplateAdds) {
    EXPECT_EQ(problemsOf(R"(
- Base
  Control defaults interactable=false
  - Unused
    Control defaults interactable=false
- Shop: Base
  Button
  - Other
    Button
)"),
              "");
    auto shop = content.make("Shop");
    EXPECT_FALSE(shop->get<Button>()->isInteractable());
    EXPECT_TRUE(shop->find("Other")->get<Button>()->isInteractable());
    EXPECT_FALSE(shop->find("Unused")->get<Control>());
}

// onBuy(3) passes the 3 from the text, giving "buy3"; onTab without brackets gets the toggle's new
// value, giving "on".
TEST_F(TemplateTest, EventsCallOperationsWithAFixedArgumentOrTheirOwnValue) {
    EXPECT_EQ(problemsOf(R"(
- Shop
  Shop
  - Pay
    Button onClick=onBuy(3)
  - Tab
    Toggle onChange=onTab
)"),
              "");
    auto copy = w.instantiate(content.make("Shop"));
    copy->find("Pay")->get<Button>()->click();
    copy->find("Tab")->get<Toggle>()->setOn(true);
    EXPECT_EQ(Shop::heard, "buy3on");
}

TEST_F(TemplateTest, WhatIsWrongIsNamedWithItsPlaceAndTheRestIsMade) {
    EXPECT_EQ(problemsOf(R"(- Shop: Nothing
  Shopp
  Shop arm=Sword speed=fast buyBtn=Pay sped=3 ids=1,x
    price silver=1
  - Pay
    Image
    Button onClick=onSell
    Rectangle size=3,4 place=nowhere
  Object layer=77
)"),
              R"(shop.txt:1: Shop: there is no template Nothing
shop.txt:2: Shop: there is no component Shopp
shop.txt:3: Shop: Shop has no member sped
shop.txt:8: Shop/Pay: Rectangle.place: "nowhere" is no place: say fill, center, left, top-left, wide-top, tall-left...
shop.txt:9: Shop: Object cannot have layer=77
shop.txt:3: Shop: Shop.arm: "Sword" is no Arm
shop.txt:3: Shop: Shop.speed: "fast" is no number
shop.txt:3: Shop: Shop.ids: "1,x" is no whole number in its range
shop.txt:4: Shop: Shop.silver: Price has no such member
shop.txt:7: Shop/Pay: Button.onClick: "onSell" names no operation
)");
    // The wrong place on the same line does not cost the Rectangle its size.
    EXPECT_EQ(Rectangle::of(*content.make("Shop")->find("Pay"))->size(), Vec2(3, 4));
}

TEST_F(TemplateTest, MissingWidgetsStandInAGridSoThatTheScreenOpens) {
    EXPECT_EQ(problemsOf(R"(
- Shop
  Rectangle place=fill
  Shop
)"),
              "");
    auto copy = w.instantiate(content.make("Shop"), screen.get());
    auto shop = copy->get<Shop>();
    // None of these has an object in the text, yet all are set; the optional badge stays null and
    // the list stays empty.
    ASSERT_TRUE(shop->buyBtn && shop->titleTxt && shop->missing && shop->spawnPoint && shop->bullet);
    EXPECT_FALSE(shop->badge);
    EXPECT_TRUE(shop->tabs.isEmpty());
    EXPECT_EQ(shop->titleTxt->text(), "titleTxt");
    // The substitute must work as a real button does, so it is clicked on the screen and not
    // called directly.
    shop->buyBtn->onClick.add([] { Shop::heard += "bought"; });
    frame();
    click(Ref(shop->buyBtn->object()));
    EXPECT_EQ(Shop::heard, "bought");
    auto panel = Rectangle::of(*copy->find("StandIns"));
    EXPECT_EQ(panel->size().y, 24 + 44 + 20 + 62 + 28);
    EXPECT_EQ(copy->find("StandIns/Title")->get<Label>()->text(), "Shop");
}

}
