/*
 * Tests the life of scene objects in a World: creation, activation, frames, destruction, copying,
 * scene changes, placement and lookup. Each Spy writes one letter per hook and its id to the
 * shared trace, so that a single string shows which hooks ran and in what order: c created, a
 * activated, f first frame, x fixed step, s frame, l late frame, d deactivated, D destroyed. Tests
 * hang lambdas into some hooks to change the world in the midst of its own work. said() returns
 * and empties the trace, so each comparison sees what came since the last.
 */
#include "engine/scene/World.h"
#include "engine/Log.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

std::string trace;
void say(const std::string& what) { trace += (trace.empty() ? "" : " ") + what; }
std::string said() { return std::exchange(trace, ""); }

// Says which of its hooks run, and does what a test gives it to do in them.
class Spy : public Component {
    COMPONENT(Spy, Component);
    FIELD(id, Text);
    FIELD(other, Ref<Spy>);
    FIELD(child, Ref<SceneObject>);
    FIELD(path, List<int>);

public:
    std::function<void(Spy&)> inFrame, inDeactivated;
    // Static because a copy runs its created hook inside instantiate(), before a test could reach
    // the new component. It therefore outlives a test and must be reset, as its lambda may capture
    // the fixture.
    static inline std::function<void(Spy&)> inCreated;

    void onCreated() override {
        say("c" + id.str());
        if (inCreated) inCreated(*this);
    }
    void onActivated() override { say("a" + id.str()); }
    void onFirstFrame() override { say("f" + id.str()); }
    void onFixedStep() override { say("x" + id.str()); }
    void onFrame() override {
        say("s" + id.str());
        if (inFrame) inFrame(*this);
    }
    void onLateFrame() override { say("l" + id.str()); }
    void onDeactivated() override {
        say("d" + id.str());
        if (inDeactivated) inDeactivated(*this);
    }
    void onDestroyed() override { say("D" + id.str()); }
    void greet(int times) { say("greeted" + std::to_string(times)); }
};
REGISTER_COMPONENT(Spy, OPERATION(greet));

class WorldTest : public testing::Test {
protected:
    World w;
    LogCapture log;

    void SetUp() override {
        trace.clear();
        Spy::inCreated = nullptr;
    }
    void TearDown() override { Spy::inCreated = nullptr; }
    void frame(double seconds = 0.01) { w.runFrame(seconds); }
    // Templates run no hooks, so building them leaves the trace empty, and the ids are in place
    // before instantiate() copies them.
    Ref<SceneObject> spyTemplate(const char* id, SceneObject* parent = nullptr) {
        auto o = w.createTemplate(id, parent);
        o->add<Spy>()->id = id;
        return o;
    }
    // The hooks of add() run before the id is set and would write bare letters, so the trace is
    // cleared after it.
    Ref<Spy> spy(const char* id) {
        auto s = w.create(id)->add<Spy>();
        s->id = id;
        trace.clear();
        return s;
    }
};

TEST_F(WorldTest, ACopyCreatesAllBeforeItActivatesAnyAndPointsIntoItself) {
    auto a = spyTemplate("A");
    auto b = spyTemplate("B", a.get()), c = spyTemplate("C", a.get());
    auto original = a->get<Spy>();
    original->other = c->get<Spy>();
    original->child = b;
    original->path = {1, 2};
    auto copy = w.instantiate(a);
    EXPECT_EQ(said(), "cA cB cC aA aB aC");
    auto copied = copy->get<Spy>();
    EXPECT_EQ(copied->other, copy->child(1)->get<Spy>());
    EXPECT_EQ(copied->child, copy->child(0));
    copied->path.add(3);
    EXPECT_EQ(original->path.size(), 2);
    frame();
    EXPECT_EQ(said(), "fA fB fC sA sB sC lA lB lC");
    EXPECT_EQ(w.find<Spy>(), copied);
}

TEST_F(WorldTest, AnObjectHiddenInItsCreatedHookGetsNothingMoreUntilShown) {
    auto a = spyTemplate("A");
    spyTemplate("B", a.get());
    Spy::inCreated = [](Spy& s) {
        if (s.id == "A") s.object()->setActive(false);
    };
    auto copy = w.instantiate(a);
    frame();
    EXPECT_EQ(said(), "cA");
    copy->setActive(true);
    // B missed its created hook while hidden and gets it now; A is not created twice.
    EXPECT_EQ(said(), "cB aA aB");
}

TEST_F(WorldTest, WhatACreatedHookActivatesIsCompleteWhenItReturns) {
    auto a = spyTemplate("A");
    spyTemplate("B", a.get())->setActive(false);
    spyTemplate("C", a.get());
    Spy::inCreated = [](Spy& s) {
        if (s.id == "A") s.object()->child(0)->setActive(true);
    };
    w.instantiate(a);
    // B is created and activated inside A's hook, ahead of C, while A and C activate after the
    // last creation.
    EXPECT_EQ(said(), "cA cB aB cC aA aC");
}

TEST_F(WorldTest, HooksMayRebuildTheTreeThatIsBeingCopied) {
    auto a = spyTemplate("A");
    for (auto* id : {"B", "C", "D"}) spyTemplate(id, a.get());
    Spy::inCreated = [this](Spy& s) {
        if (!(s.id == "A")) return;
        auto b = s.object()->child(0), c = s.object()->child(1);
        // The added Spy has no id, so it writes a bare c and a, and its own call of this lambda
        // returns at once; otherwise it would add Spies without end.
        s.object()->add<Spy>();
        w.destroyNow(b);
        c->setParent(nullptr);
        // B is gone and C has moved out, so child 0 is now D. Hidden before its creation, it
        // writes nothing, whereas C still gets its hooks as a root.
        s.object()->child(0)->setActive(false);
    };
    w.instantiate(a);
    EXPECT_EQ(said(), "cA c a cC aA aC");
}

TEST_F(WorldTest, ADestroyedObjectWorksUntilTheEndOfTheFrame) {
    auto s = spy("o");
    frame();
    said();
    s->inFrame = [this](Spy& me) {
        w.destroy(Ref(me.object()));
        say(Ref(&me) ? "alive" : "gone");
    };
    frame(0.001);
    EXPECT_EQ(said(), "so alive lo do Do");
    EXPECT_EQ(s, nullptr);
    EXPECT_THROW(s->id = "x", NullReference);
}

TEST_F(WorldTest, DestroyingNowMakesReferencesNullWhileTheHookGoesOn) {
    auto s = spy("o");
    Ref<SceneObject> object(s->object());
    s->inFrame = [this, &object](Spy& me) {
        w.destroyNow(object);
        say("after " + me.id.str() + (object ? " alive" : " gone"));
    };
    frame();
    EXPECT_EQ(said(), "fo so do Do after o gone");
}

TEST_F(WorldTest, ATreeIsDeactivatedWholeBeforeAnyOfItIsDestroyed) {
    auto p = spy("p");
    w.create("child", p->object())->add<Spy>()->id = "c";
    said();
    w.destroy(p->object()->child(0));
    // Due at 0.015 s, so the first frame of 0.01 s takes the child alone and the second, reaching
    // 0.02 s, takes the tree.
    w.destroy(Ref(p->object()), 0.015f);
    frame();
    EXPECT_NE(said().find("dc Dc"), std::string::npos);
    w.create("child", p->object())->add<Spy>()->id = "c";
    frame();
    EXPECT_NE(said().find("dp dc Dp Dc"), std::string::npos);
}

TEST_F(WorldTest, APartThatLeavesItsTreeWhileThatIsDestroyedGoesWithIt) {
    auto carrier = w.create("carrier");
    w.create("rider", carrier.get())->add<Spy>()->inDeactivated = [](Spy& me) {
        me.object()->setParent(nullptr);
    };
    w.destroyNow(carrier);
    EXPECT_TRUE(w.roots().empty());
}

TEST_F(WorldTest, AComponentSwitchedOffAndOnWithinAStepRunsOnce) {
    auto s = spy("o");
    frame();
    said();
    s->inFrame = [](Spy& me) {
        me.setEnabled(false);
        me.setEnabled(true);
    };
    frame(0.001);
    frame(0.001);
    EXPECT_EQ(said(), "so do ao lo so do ao lo");
}

TEST_F(WorldTest, AFailingHookIsLoggedAndEndsOnlyItself) {
    auto bad = spy("bad"), good = spy("good");
    bad->inFrame = [](Spy& s) { s.other->id = "x"; };
    frame();
    EXPECT_EQ(said(), "fbad fgood sbad sgood lbad lgood");
    EXPECT_TRUE(log.has("Spy: null reference"));
}

TEST_F(WorldTest, TimeIsScaledFromTheNextFrameAndLongFramesAreCut) {
    w.setTimeScale(0.5f);
    frame(0.1);
    EXPECT_FLOAT_EQ(w.time(), 0.05f);
    frame(2);
    // Scaled by half, the 2 s would be 1 s of game time, but the long frame is cut and adds 0.33:
    // 0.05 + 0.33 = 0.38. Real time still counts the full 2 s.
    EXPECT_FLOAT_EQ(w.time(), 0.38f);
    EXPECT_DOUBLE_EQ(w.realTime(), 2.1);
    w.setTimeScale(0);
    auto s = spy("o");
    frame();
    EXPECT_EQ(said(), "fo so lo");
    w.setTimeScale(1);
    for (int i = 0; i < 50; ++i) frame(0.02);
    auto text = said();
    EXPECT_EQ(std::count(text.begin(), text.end(), 'x'), 50);
}

TEST_F(WorldTest, FixedStepsStandBeforeTheFrameAndSeeTheirOwnStepTime) {
    auto s = spy("o");
    frame(0.05);
    // 0.05 s holds two fixed steps of 0.02 s, with 0.01 s left over.
    EXPECT_EQ(said(), "fo xo xo so lo");
    EXPECT_FLOAT_EQ(w.frameTime(), 0.05f);
}

TEST_F(WorldTest, ASceneChangeEndsTheOldObjectsBeforeItMakesTheNewOnes) {
    auto kept = spy("kept"), old = spy("old");
    kept->object()->setSurvivesSceneChange(true);
    w.unloaded.push_back([](Text name) { say("unloaded"); });
    w.loaded.push_back([](Text name) { say("loaded " + name.str()); });
    auto t = spyTemplate("A");
    // Hooks wait until the builder has returned, which is why "built" comes before cA, and why the
    // second Spy already has its id when it writes cb.
    w.changeScene("menu", [&] {
        w.instantiate(t);
        w.create("b")->add<Spy>()->id = "b";
        say("built");
    });
    EXPECT_EQ(said(), "dold Dold unloaded built cA cb aA ab loaded menu");
    EXPECT_TRUE(kept);
    EXPECT_FALSE(old);
}

TEST_F(WorldTest, PlacementPassesDownAndMayBeKeptWhenTheParentChanges) {
    auto a = w.create("a"), b = w.create("b", a.get());
    a->setPosition({10, 0, 0});
    a->setEulerAngles({0, 90, 0});
    a->setLocalScale({2, 2, 2});
    b->setLocalPosition({0, 0, 1});
    // Turned by 90 degrees, a's forward axis points along x; with scale 2 the local 1 becomes 2,
    // so b stands at 10 + 2 = 12.
    EXPECT_TRUE(same(b->position(), {12, 0, 0}));
    EXPECT_TRUE(same(b->forward(), {1, 0, 0}));
    EXPECT_TRUE(same(a->toLocal(a->toWorld({1, 2, 3})), {1, 2, 3}));
    b->setParent(nullptr);
    EXPECT_TRUE(same(b->position(), {12, 0, 0}));
    EXPECT_TRUE(same(b->localScale(), {2, 2, 2}));
    b->setParent(a.get(), SceneObject::Keep::Local);
    EXPECT_TRUE(same(b->localPosition(), {12, 0, 0}));
    b->setPosition({NAN, 0, 0});
    EXPECT_EQ(log.errors(), 1);
    EXPECT_THROW(a->setParent(b.get()), Fault);
}

TEST_F(WorldTest, ObjectsAreFoundByPathWhileActive) {
    auto a = w.create("a"), b = w.create("b", a.get()), c = w.create("c", b.get());
    EXPECT_EQ(w.findObject("a/b/c"), c);
    EXPECT_EQ(w.findObject("c"), c);
    b->setActive(false);
    // For a search from the world, a hidden object on the path hides what lies below it, while the
    // search from an object still finds it.
    EXPECT_EQ(w.findObject("a/b/c"), nullptr);
    EXPECT_EQ(a->find("b/c"), c);
}

TEST_F(WorldTest, ContentBindsOperationsByNameWithAnArgument) {
    auto s = spy("o");
    auto* greet = s->type().operation("greet");
    ASSERT_TRUE(greet);
    greet->bind(s.get(), "3")();
    EXPECT_EQ(said(), "greeted3");
    // The argument text is converted when binding, so a word in place of a number yields an empty
    // call and not a later failure.
    EXPECT_FALSE(greet->bind(s.get(), "three"));
    EXPECT_EQ(ComponentClass::find("Spy"), &s->type());
}

}
