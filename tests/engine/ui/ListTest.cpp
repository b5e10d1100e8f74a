/*
 * Checks widgets that show a series of things in a small panel: carousel, message list, scroll
 * panel and pager. Records are numbered from 0, cells turn the number into a text or a height, and
 * a view function writes the visible cells and their places into one string, so a missing or
 * displaced cell shows in one comparison. The panel is 600 by 200 units in the middle of the
 * screen, and the expected places build on that.
 */
#include "engine/ui/Carousel.h"
#include "engine/ui/Clip.h"
#include "engine/ui/MessageList.h"
#include "engine/ui/Pager.h"
#include "engine/ui/ScrollPanel.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

struct Row : Object {
    int number;
    explicit Row(int n) : number(n) {}
};
List<Ref<Row>> rows(int count) {
    auto list = List<Ref<Row>>::empty();
    for (int i = 0; i < count; ++i) list.add(make<Row>(i));
    return list;
}

class Card : public CarouselCell {
    COMPONENT(Card, CarouselCell);

public:
    static inline int records = 0;
    int shown = -1;
    Ref<Object> shared;
    void onContext(const Ref<Object>& context) override { shared = context; }
    void onRecord(const Ref<Object>& record) override {
        ++records;
        shown = record.as<Row>()->number;
    }
};
REGISTER_COMPONENT(Card);

// As many units high as its row's number says, from 40 on.
class Bubble : public MessageCell {
    COMPONENT(Bubble, MessageCell);
    void onEntry(const Ref<Object>& entry, int row) override {
        // Heights go round in fives: row 4 is 80 high and row 5 is 40 again.
        Rectangle::of(*object())->setSizeDelta({0, 40 + 10.f * float(entry.as<Row>()->number % 5)});
    }
};
REGISTER_COMPONENT(Bubble);

class ListTest : public UiTest {
protected:
    Ref<SceneObject> panel = box("panel", {0, 0}, {600, 200});

    void SetUp() override {
        panel->add<Image>();
        Card::records = 0;
    }
    // As content does it.
    template <class T> void set(const Ref<T>& component, const char* member, Ref<SceneObject> object) {
        char* place = reinterpret_cast<char*>(component.get()) + component->type().member(member)->offset;
        *reinterpret_cast<Ref<SceneObject>*>(place) = object;
    }
    // The cell is made first, so it is child 0 of the panel when the carousel's member is set to
    // it.
    Ref<Carousel> carousel() {
        box("Cell", {0, 0}, {200, 100}, panel)->add<Card>();
        panel->add<Scroller>();
        auto c = panel->add<Carousel>();
        auto* cell = c->type().member("cell");
        *reinterpret_cast<Ref<SceneObject>*>(reinterpret_cast<char*>(c.get()) + cell->offset) =
            panel->child(0);
        return c;
    }
    // "row@place in units from the middle" of each visible cell, from left to right.
    std::string view(const Carousel& c) {
        // The map sorts by place, so the order of cells() does not matter.
        std::map<int, std::string> cells;
        for (auto& cell : c.cells())
            if (cell->object()->isActive())
                cells[int(cell->object()->localPosition().x)] = std::to_string(cell.as<Card>()->shown);
        std::string all;
        for (auto& [x, row] : cells) all += (all.empty() ? "" : " ") + row + "@" + std::to_string(x);
        return all;
    }
    void frames(int count) {
        for (int i = 0; i < count; ++i) frame();
    }
};

TEST_F(ListTest, ACarouselUsesAFewCellsForAllRecordsAndOneContext) {
    auto c = carousel();
    auto context = make<Row>(0);
    c->setContext(context);
    c->setRecords(rows(100));
    // The panel reaches 300 units to either side and a cell is 200 wide, so the cell at 400 begins
    // just at the edge, as a reserve.
    EXPECT_EQ(view(*c), "0@0 1@200 2@400");
    EXPECT_LT(c->cells().size(), 7u);
    EXPECT_EQ(c->cells()[0].as<Card>()->shared, context);
    Card::records = 0;
    c->scroller()->scrollTo(50);  // inside the call
    EXPECT_EQ(view(*c), "48@-400 49@-200 50@0 51@200 52@400");
    EXPECT_EQ(Card::records, 5);
    // One step needs one new record, that of row 53; the other four cells keep theirs. refresh()
    // fills all five again, which makes 11.
    c->scroller()->scrollTo(51);
    EXPECT_EQ(Card::records, 6);
    c->refresh();
    EXPECT_EQ(Card::records, 11);
    // Clamped to the last row, 99.
    c->scroller()->scrollTo(1000);
    EXPECT_EQ(view(*c), "97@-400 98@-200 99@0");
    c->setRecords(List<Ref<Row>>::empty());
    EXPECT_EQ(view(*c), "");
}

TEST_F(ListTest, ItGlidesToARowInTimeAndTellsWhereItRests) {
    auto c = carousel();
    c->setRecords(rows(10));
    std::string rests;
    c->scroller()->onRest.add([&](int row) { rests += std::to_string(row); });
    c->scroller()->scrollTo(4, .4f);
    // One frame short of the .4 seconds: the twentieth completes the glide, and onRest is told
    // then.
    frames(19);
    EXPECT_EQ(rests, "");
    EXPECT_GT(c->position(), 3);
    frames(1);
    EXPECT_EQ(c->position(), 4);
    EXPECT_EQ(rests, "4");
    // By hand: three quarters of a cell to the left, and it snaps to the next row.
    press({960, 540});
    moveTo({810, 540});
    // 150 units of a cell 200 wide are .75 of a row.
    EXPECT_FLOAT_EQ(c->position(), 4.75f);
    frames(30);  // held still, so it does not fly on
    release({810, 540});
    frames(60);
    EXPECT_EQ(rests, "45");
    // A press without a move scrolls nothing, so no further rest is told.
    press({960, 540});
    release({960, 540});
    frames(60);
    EXPECT_EQ(rests, "45");
}

TEST_F(ListTest, AMessageListShowsEntriesOfAnyHeightFromEitherEnd) {
    auto cell = box("Cell", {0, 0}, {600, 40}, panel);
    cell->add<Bubble>();
    auto list = panel->add<MessageList>();
    list->setCell(cell);
    auto entries = rows(30);
    auto view = [&] {  // rows with their upper edges, from the panel's
        std::map<int, int> cells;
        // 100 is the panel's upper edge seen from its middle, so the difference grows downwards.
        for (auto& c : list->visibleCells())
            cells[c->index()] = int(std::lround(100 - c->object()->localPosition().y));
        std::string all;
        for (auto& [row, top] : cells) all += std::to_string(row) + "@" + std::to_string(top) + " ";
        return all;
    };
    list->setEntries(entries);
    list->fillFromStart();
    // Heights of 40, 50 and 60 put the edges at 0, 40, 90 and 150; row 3 is 70 high and runs over
    // the lower edge at 200.
    EXPECT_EQ(view(), "0@0 1@40 2@90 3@150 ");
    list->fillFromEnd();
    EXPECT_EQ(view(), "27@-10 28@50 29@120 ");  // 60, 70 and 80 high
    // A new one comes: what is visible stays until the list is told to go there.
    entries.add(make<Row>(30));
    list->setEntries(entries);
    list->refresh();
    EXPECT_EQ(view(), "27@-10 28@50 29@120 ");
    list->scrollTo(30, 500);
    frames(10);
    // Row 30 is 40 high, so the others have moved up by 40.
    EXPECT_EQ(view(), "27@-50 28@10 29@80 30@160 ");
    press({960, 540});
    moveTo({960, 500});
    // The finger has gone down by 40, so row 27 comes back to about -10; the shortened text allows
    // for a few units.
    EXPECT_EQ(view().substr(0, 5), "27@-1");
}

TEST_F(ListTest, AScrollPanelMovesItsContentWithinItsBounds) {
    auto content = box("content", {0, 0}, {600, 500}, panel);
    auto scroll = panel->add<ScrollPanel>();
    scroll->setContent(content->get<Rectangle>());
    int started = 0;
    scroll->onDragStart.add([&] { ++started; });
    frame();
    // The lower edge plus the height of 500 is the upper edge, and the panel's own lies at 100.
    // Within the bounds the result runs from 0 to 500 - 200 = 300.
    auto top = [&] { return Rectangle::of(*content)->areaIn(*panel).y + 500 - 100; };  // above the panel's
    EXPECT_FLOAT_EQ(top(), 0);
    scroll->setPosition({0, .5f});
    EXPECT_FLOAT_EQ(top(), 150);
    press({960, 540});
    moveTo({960, 640});
    EXPECT_FLOAT_EQ(top(), 250);
    EXPECT_EQ(started, 1);
    // Unhindered, the content would follow for another 760 units, from 250 to 1010.
    for (int i = 0; i < 20; ++i) moveTo({960, 640 + 40.f * float(i)});
    EXPECT_LT(top(), 300 + 200);  // pulled beyond its end, but not away
    release({960, 640});
    frames(100);
    EXPECT_FLOAT_EQ(top(), 300);
    EXPECT_EQ(scroll->position(), Vec2(0, 1));
    moveTo({960, 540});
    input.wheel(1);
    input.wheel(1);  // quick turns add up
    frames(30);
    EXPECT_FLOAT_EQ(top(), 300 - 2 * Glide::Notch);
    input.wheel(-1);
    input.wheel(-9);
    frames(30);
    EXPECT_FLOAT_EQ(top(), 300);
    content->get<Rectangle>()->setSizeDelta({600, 300});  // what is left follows up
    frames(30);
    EXPECT_EQ(scroll->position(), Vec2(0, 1));
    // top() still reckons with a height of 500, so 200 come off; 300 - 200 = 100 are left to
    // scroll.
    EXPECT_FLOAT_EQ(top() - 200, 100);
}

TEST_F(ListTest, APagerFollowsTheFingerItsTogglesAndPagesThatGo) {
    auto pages = box("Pages", {0, 0}, {600, 200}, panel),
         toggles = box("Toggles", {0, -90}, {100, 20}, panel);
    toggles->add<ToggleGroup>();
    for (auto* name : {"a", "b", "c"}) {
        box(name, {0, 0}, {600, 200}, pages);
        box(name, {0, 0}, {20, 20}, toggles)->add<Toggle>();
    }
    auto pager = panel->add<Pager>();
    set(pager, "pages", pages);
    set(pager, "toggles", toggles);
    std::string turned;
    pager->onPage.add([&](int page) { turned += std::to_string(page); });
    frame();
    toggles->child(2)->get<Toggle>()->setOn(true);
    frames(30);
    EXPECT_EQ(pager->page(), 2);
    EXPECT_EQ(pages->child(2)->localPosition().x, 0);
    pager->removePage(2);
    frames(2);
    EXPECT_EQ(pager->page(), 1);
    EXPECT_TRUE(toggles->child(1)->get<Toggle>()->isOn());
    press({800, 540});
    moveTo({1300, 540});
    frames(20);
    release({1300, 540});
    frames(60);
    // Page 1 is passed on the way to 2, comes again when 2 is removed, and then the finger pulls 0
    // in.
    EXPECT_EQ(turned, "1210");
}

}
