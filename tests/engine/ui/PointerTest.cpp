/*
 * Checks which widget a press, move or release reaches and what it becomes there: a click, a drag,
 * a new value or nothing. Widgets and listeners write what they hear into one shared trace, and
 * said() hands it over and empties it, so a comparison covers what has happened since the last
 * one. Many tests press again after a given time, because a quick second press may still mean what
 * was there before. The rest deal with canvases, listeners, toggles and sliders.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Clip.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

std::string trace;
void say(const std::string& what) { trace += (trace.empty() ? "" : " ") + what; }
std::string said() { return std::exchange(trace, ""); }

// Says what it hears; what it has no hook for goes to the next one above.
class Drags : public Component {
    COMPONENT(Drags, Component);
    void onPointerDragStart(const PointerEvent& e) override { say("start" + std::to_string(e.id)); }
    void onPointerDrag(const PointerEvent& e) override { say("by" + std::to_string(int(e.change.x))); }
    void onPointerDragEnd(const PointerEvent&) override { say("end"); }
};
REGISTER_COMPONENT(Drags);
class Presses : public Component {
    COMPONENT(Presses, Component);
    void onPointerPress(const PointerEvent&) override { say("press"); }
    void onPointerRelease(const PointerEvent&) override { say("release"); }
    void onPointerClick(const PointerEvent& e) override { say("click:" + e.pressed->name().str()); }
};
REGISTER_COMPONENT(Presses);
// A list that the finger holds still, and a row that only wants to be tapped.
class Holds : public Component {
    COMPONENT(Holds, Component);
    void onPointerPress(const PointerEvent&) override { say("hold"); }
    void onPointerDrag(const PointerEvent& e) override { say("by" + std::to_string(int(e.change.x))); }
};
REGISTER_COMPONENT(Holds);
class Taps : public Component {
    COMPONENT(Taps, Component);
    void onPointerClick(const PointerEvent&) override { say("click"); }
};
REGISTER_COMPONENT(Taps);

class PointerTest : public UiTest {
protected:
    void SetUp() override { trace.clear(); }
    Ref<Button> button(const char* name, Vec2 at, const Ref<SceneObject>& parent = nullptr) {
        auto b = widget<Button>(name, at, {100, 100}, parent);
        b->onClick.add([name] { say(name); });
        return b;
    }
    // In the middle, at these times.
    void pressAt(const std::vector<double>& seconds) {
        // The times count from here and must ascend. The .001 forgives rounding in the sum of the
        // frame times, which could otherwise cost one more frame.
        const double start = w.realTime();
        for (double second : seconds) {
            while (w.realTime() - start < second - .001) frame();
            press({960, 540});
            release({960, 540});
        }
    }
};

TEST_F(PointerTest, TheTopmostGraphicGetsTheClickAndPassesItUp) {
    // low reaches from 910 to 1010 and high from 960 to 1060, so 960 is the left edge of high, and
    // the edge belongs to it.
    auto low = button("low", {0, 0}), high = button("high", {50, 0});
    auto label = box("label", {0, 0}, {100, 100}, Ref(high->object()));
    label->add<Image>();
    click(label);
    EXPECT_EQ(said(), "high");
    press({960, 540});  // both lie here
    release({960, 540});
    EXPECT_EQ(said(), "high");
    // A button that cannot be used still catches the press. low gets it once neither the image of
    // high nor its label catches the pointer.
    high->setInteractable(false);
    click(label);
    EXPECT_EQ(said(), "");  // swallowed
    high->object()->get<Image>()->setCatchesPointer(false);
    label->get<Image>()->setCatchesPointer(false);
    press({960, 540});
    release({960, 540});
    EXPECT_EQ(said(), "low");
}

TEST_F(PointerTest, AClickNeedsPressAndReleaseOnTheSameWidget) {
    auto a = button("a", {0, 0}), b = button("b", {300, 0});
    press(middleOf(Ref(a->object())));
    release(middleOf(Ref(b->object())));
    EXPECT_EQ(said(), "");
    // Each finger keeps its own press, and the clicks come in the order of the releases.
    press(middleOf(Ref(a->object())), 1);  // two fingers at once
    press(middleOf(Ref(b->object())), 2);
    release(middleOf(Ref(b->object())), 2);
    release(middleOf(Ref(a->object())), 1);
    EXPECT_EQ(said(), "b a");
}

TEST_F(PointerTest, OnlyTheLeftButtonClicks) {
    button("a", {0, 0});
    for (auto mouseButton : {PointerButton::Right, PointerButton::Middle, PointerButton::Left}) {
        input.pointerDown({960, 540}, 0, mouseButton);
        input.pointerUp({960, 540}, 0, mouseButton);
        // Down and up came before the same frame; the up is handled in the second one.
        frame();
        frame();
        EXPECT_EQ(said(), mouseButton == PointerButton::Left ? "a" : "");
    }
}

TEST_F(PointerTest, ADragGoesToTheNearestThatDragsAndEndsThePress) {
    auto panel = box("panel", {0, 0}, {600, 600});
    panel->add<Drags>();
    auto item = widget<Presses>("item", {0, 0}, {100, 100}, panel);
    press({960, 540}, 3);
    // 5 units are still a press. At 20 the press is released without a click and the drag begins,
    // telling the way since the last move: 980 - 965 = 15, then 1500 - 980 = 520.
    moveTo({965, 540}, 3);
    EXPECT_EQ(said(), "press");
    moveTo({980, 540}, 3);
    moveTo({1500, 540}, 3);
    // Back on the item, but a press that became a drag does not click.
    release({960, 540}, 3);
    EXPECT_EQ(said(), "release start3 by15 by520 end");
    press({960, 540});
    moveTo({962, 540});
    release({962, 540});
    EXPECT_EQ(said(), "press release click:item");
}

TEST_F(PointerTest, WhoDragsAListMeansNoneOfItsRows) {
    auto list = box("list", {0, 0}, {600, 600});
    // The row has no hook for a press, so the list above it hears that, while the row still gets
    // the click. A drag of 20 units goes to the list and costs the row its click; 5 units do not.
    list->add<Holds>();
    widget<Taps>("row", {0, 0}, {600, 100}, list);
    press({960, 540});
    moveTo({980, 540});
    release({980, 540});
    EXPECT_EQ(said(), "hold by20");
    press({960, 540});
    moveTo({965, 540});  // a trembling finger
    release({965, 540});
    EXPECT_EQ(said(), "hold click");
}

TEST_F(PointerTest, WhoPressesAgainAtOnceMeansWhatHeClicked) {
    auto stays = [](Button&) {};
    auto closes = [](Button& b) { b.object()->setActive(false); };
    auto orders = [this](Button&) { ui.pointers().takeRepeats(); };
    struct Case {
        const char* name;
        std::function<void(Button&)> act;
        double gap;  // between three presses
        const char* heard;
    };
    // A button that stays gets all three presses. After one that closes or takes its repeats,
    // presses .1 or .34 seconds apart are swallowed and those .4 apart count. The time runs from
    // the last press, not from the click: at .34 the third press comes .68 after the click and is
    // still swallowed.
    const Case cases[]{{"more", stays, .1, "more more more"},
                       {"ok", closes, .1, "ok"},
                       {"ok", closes, .34, "ok"},
                       {"ok", closes, .4, "ok below below"},
                       {"buy", orders, .34, "buy"},
                       {"buy", orders, .4, "buy buy buy"}};
    button("below", {0, 0});
    for (auto& c : cases) {
        auto b = button(c.name, {0, 0});
        b->onClick.add([&] { c.act(*b); });
        pressAt({0, c.gap, 2 * c.gap});
        EXPECT_EQ(said(), c.heard) << c.gap;
        w.destroyNow(Ref(b->object()));
        // Without the pause the first press of the next case could pass for a repeat.
        pause();
    }
    button("less", {-50, 0});
    button("more", {50, 0});
    for (float x : {950, 970, 950}) {  // neighbours that were there before
        press({x, 540});
        release({x, 540});
    }
    EXPECT_EQ(said(), "less more less");
}

TEST_F(PointerTest, APressThatMeansAnEarlierClickPushesNothingInButCanDrag) {
    auto slider = widget<Slider>("below", {0, 0}, {220, 20});
    auto below = button("below", {0, 0}), top = button("top", {0, 0});
    for (auto& b : {below, top}) b->onClick.add([b] { b->object()->setActive(false); });
    click(Ref(top->object()));
    input.pointerDown({960, 540});
    w.runFrame(1);  // what the click has opened shows only after this frame
    EXPECT_FALSE(ui.pointers().isPressed(*below));
    release({960, 540});
    EXPECT_EQ(said(), "top");
    pause();
    // The click closes below and uncovers the slider. The press that follows at once still means
    // the button, but the drag past the slider's end at 1070 brings it to 1.
    click(Ref(below->object()));
    press({960, 540});
    moveTo({1100, 540});
    EXPECT_EQ(slider->value(), 1);
    EXPECT_TRUE(ui.pointers().isPressed(*slider));
}

// The answer to an order comes after a second, and may open a message over the button.
TEST_F(PointerTest, WhoPressesOnWhileHeWaitsIsGivenTimeToSeeTheAnswer) {
    auto buy = button("buy", {0, 0}), ok = button("ok", {0, 0});
    // Covers the whole screen while he waits, so presses during that second meet the sign and not
    // the button.
    auto sign = box("sign", {0, 0}, {1920, 1080});
    sign->add<Image>();
    bool opens = false;
    auto show = [&](const Ref<SceneObject>& o) { o->setActive(true); };
    auto hide = [&](const Ref<SceneObject>& o) { o->setActive(false); };
    ok->onClick.add([&] { hide(Ref(ok->object())); });
    buy->onClick.add([&] {
        ui.pointers().setUnderWay(true);
        show(sign);
        buy->callLater(
            [&] {
                hide(sign);
                ui.pointers().setUnderWay(false);
                if (opens) show(Ref(ok->object()));
            },
            1);
    });
    struct Case {
        bool opens;
        std::vector<double> presses;
        const char* heard;
    };
    // A press .1 after the answer is ignored, whether ok has opened or not; one .5 after it counts
    // if he had stopped pressing at .2. Who presses on every .5 seconds gets longer to look where
    // ok has opened: nothing counts up to 2.5, but one press does by 3.5. Where nothing has
    // opened, a second buy counts by 1.5.
    const Case cases[]{{true, {0, 1.1}, "buy"},
                       {false, {0, 1.1}, "buy"},
                       {false, {0, 1.1, 1.8}, "buy buy"},
                       {true, {0, .2, 1.5}, "buy ok"},
                       {true, {0, .5, 1, 1.5, 2, 2.5}, "buy"},
                       {true, {0, .5, 1, 1.5, 2, 2.5, 3, 3.5}, "buy ok"},
                       {true, {0, .6, 1.2, 1.8, 2.4}, "buy"},
                       {false, {0, .4, .8, 1.2, 1.6}, "buy buy"},
                       {false, {0, .5, 1, 1.5}, "buy buy"}};
    for (auto& c : cases) {
        hide(sign);
        hide(Ref(ok->object()));
        opens = c.opens;
        pressAt(c.presses);
        EXPECT_EQ(said(), c.heard) << c.opens << " " << c.presses[1];
        // A last order may still wait for its answer, which has to come before the next case sets
        // `opens` and begins to press.
        for (int frames = 0; frames < 100; ++frames) frame();
    }
}

TEST_F(PointerTest, SteadyPressesAllCountWhereTheAnswersComeAtOnceAndOpenNothing) {
    auto accept = button("accept", {0, 0}), ok = button("ok", {0, 0});
    bool opens = false;
    ok->object()->setActive(false);
    auto answer = [&] {
        ui.pointers().setUnderWay(false);
        ok->object()->setActive(opens);
    };
    accept->onClick.add([&] {
        ui.pointers().setUnderWay(true);
        accept->callLater(answer, .15f);
    });
    pressAt({0, .5, 1, 1.5});
    EXPECT_EQ(said(), "accept accept accept accept");
    pause();
    // The answer is there after .15, but .4 is too short for a new press here, while the presses
    // .5 apart above all counted.
    pressAt({0, .4});  // a slow double click
    EXPECT_EQ(said(), "accept");
    pause();
    opens = true;
    // ok comes up .15 after the first press. The press at .5 is too early for it and is swallowed;
    // the one at 1 reaches it.
    pressAt({0, .5, 1});
    EXPECT_EQ(said(), "accept ok");
}

// All but the first press comes while a frame takes half a second, and waits for frames of its own.
TEST_F(PointerTest, ADoubleClickStaysOneInALongFrame) {
    auto below = button("below", {0, 0}), ok = button("ok", {0, 0});
    ok->onClick.add([&] { ok->object()->setActive(false); });
    press({960, 540});
    // These three wait for one frame of .5 seconds. By the world's clock the second press then
    // comes later than the .4 that make a new press in other tests, yet it must remain half of a
    // double click, or below would be heard.
    input.pointerUp({960, 540});
    input.pointerDown({960, 540});
    input.pointerUp({960, 540});
    w.runFrame(.5);
    for (int frames = 0; frames < 3; ++frames) frame();
    EXPECT_EQ(said(), "ok");
}

TEST_F(PointerTest, TwoFingersOnOneButtonMeanOneDeed) {
    auto buy = button("buy", {0, 0});
    // The first release clicks and takes the repeats, so the second finger's click is dropped
    // although it was down before.
    buy->onClick.add([&] { ui.pointers().takeRepeats(); });
    for (int finger : {1, 2}) press({960, 540}, finger);
    for (int finger : {1, 2}) release({960, 540}, finger);
    EXPECT_EQ(said(), "buy");
}

TEST_F(PointerTest, HiddenClippedAndLetThroughWidgetsHearNothing) {
    auto panel = box("panel", {0, 0}, {100, 100});
    panel->add<Clip>();
    // The button reaches from 950 to 1050 and the clip ends at 1010: 1040 is on the button but cut
    // off, 1000 is in both.
    auto inside = button("inside", {40, 0}, panel);
    press({1040, 540});
    release({1040, 540});
    EXPECT_EQ(said(), "");
    press({1000, 540});
    release({1000, 540});
    EXPECT_EQ(said(), "inside");
    auto group = panel->add<OpacityGroup>();
    group->setOpacity(0);
    click(Ref(inside->object()));
    EXPECT_EQ(said(), "inside");  // unseen is not untouchable
    // Three ways to silence the button follow, each undone before the next, so each has to work
    // alone; the check at the end covers them together.
    group->setCatchesPointer(false);
    click(Ref(inside->object()));
    group->setCatchesPointer(true);
    group->setInteractable(false);
    click(Ref(inside->object()));
    group->setInteractable(true);
    screen->get<Canvas>()->setEnabled(false);
    click(Ref(inside->object()));
    EXPECT_EQ(said(), "");
}

TEST_F(PointerTest, CanvasesLieInTheirSortingOrderThenInThatOfTheObjects) {
    auto second = w.create("second");
    second->add<Canvas>();
    auto low = button("first", {0, 0}), high = button("second", {0, 0}, second);
    EXPECT_EQ(ui.under({960, 540}), Ref(high->object()));
    // Neither canvas has been given a sorting order yet, so the later sibling lies on top; a
    // higher order then beats that.
    screen->setAsLastSibling();
    EXPECT_EQ(ui.under({960, 540}), Ref(low->object()));
    second->get<Canvas>()->setSortingOrder(1);
    EXPECT_EQ(ui.under({960, 540}), Ref(high->object()));
    // Lies within the screen, but its own order of 2 lifts it over the second canvas with 1. It
    // still goes when the screen is hidden.
    auto raised = w.create("raised", screen.get());
    raised->add<Canvas>()->setSortingOrder(2);
    raised->add<Rectangle>()->fillParent();
    auto top = button("raised", {0, 0}, raised);
    EXPECT_EQ(ui.under({960, 540}), Ref(top->object()));
    screen->setActive(false);
    EXPECT_EQ(ui.under({960, 540}), Ref(high->object()));
}

TEST_F(PointerTest, AShortPressBetweenTwoFramesIsSeenByBoth) {
    auto b = button("b", {0, 0});
    input.pointerDown({960, 540});
    input.pointerUp({960, 540});
    frame();
    // The up came before this frame too, but is kept for the next one, so that both phases can be
    // seen.
    ASSERT_EQ(input.touches().size(), 1u);
    EXPECT_EQ(input.touches()[0].phase, TouchPhase::Began);
    frame();
    EXPECT_EQ(input.touches()[0].phase, TouchPhase::Ended);
    EXPECT_EQ(said(), "b");
    frame();
    EXPECT_TRUE(input.touches().empty());
}

TEST_F(PointerTest, ListenersRunOverASnapshotAndOneIsRemovedATime) {
    auto b = widget<Button>("b", {0, 0}, {10, 10});
    struct Screen : Component {
        Button* button;
        void once() {
            say("once");
            button->onClick.remove({this, &Screen::once});
        }
        void close() {
            say("close");
            world().destroyNow(Ref(object()));
        }
        void fail() { throw Fault("broken"); }
    };
    auto s = make<Screen>();
    s->button = b.get();
    // Added twice: the first call removes one entry, yet the second still runs out of the snapshot
    // and removes the other. The fault thrown between them is logged and stops neither.
    b->onClick.add({s, &Screen::once});
    b->onClick.add({s, &Screen::fail});
    b->onClick.add({s, &Screen::once});
    b->click();
    EXPECT_EQ(said(), "once once");
    EXPECT_TRUE(log.has("broken"));
    b->click();
    EXPECT_EQ(said(), "");
    b->onClick.add({s, &Screen::once});
    s->setGone();
    b->click();
    EXPECT_EQ(said(), "");
}

// ---- toggles and sliders

TEST_F(PointerTest, AGroupTurnsTheOldToggleOffFirstAndKeepsTheLastOne) {
    auto tabs = box("tabs", {0, 0}, {600, 100});
    auto group = tabs->add<ToggleGroup>();
    Ref<Toggle> toggles[3];
    for (int i = 0; i < 3; ++i) {
        auto t = toggles[i] = widget<Toggle>("t", {i * 200 - 200, 0}, {100, 100}, tabs);
        // Adds a ? if the toggle itself does not agree with what its listener is told.
        t->onChange.add(
            [i, t](bool on) { say(std::to_string(i) + (on ? "on" : "off") + (t->isOn() == on ? "" : "?")); });
    }
    toggles[0]->setOn(true);
    toggles[0]->setOn(true);
    EXPECT_EQ(said(), "0on");
    // When toggle 0 hears that it is off, toggle 2 already reads as on: both states are changed
    // before the listeners are called.
    toggles[0]->onChange.add([&](bool) { say(toggles[2]->isOn() ? "2reads-on" : "2reads-off"); });
    click(Ref(toggles[2]->object()));
    EXPECT_EQ(said(), "0off 2reads-on 2on");
    click(Ref(toggles[2]->object()));
    EXPECT_EQ(said(), "");
    EXPECT_EQ(group->chosen(), toggles[2]);
    group->setAllowsNone(true);
    click(Ref(toggles[2]->object()));
    EXPECT_EQ(said(), "2off");
    EXPECT_FALSE(group->chosen());
}

TEST_F(PointerTest, ASliderClampsThenTellsOfAnotherValue) {
    auto s = widget<Slider>("s", {0, 0}, {220, 20});
    s->onChange.add([](float v) { say(std::to_string(int(v * 100))); });
    // 3 is clamped to 1 and told as 100; setting 1 again is no change and tells nothing.
    s->setValue(3);
    s->setValue(1);
    EXPECT_EQ(said(), "100");
    press({960, 540});
    // The way is 200 long, from 860 to 1060, as the slider's 220 lose 10 at either end: 910 gives
    // 50 / 200, told as 25, and 100 is cut to 0.
    moveTo({910, 540});
    moveTo({100, 540});
    release({100, 540});
    EXPECT_EQ(said(), "50 25 0");
    s->setInteractable(false);
    click(Ref(s->object()));
    EXPECT_EQ(said(), "");
}

}
