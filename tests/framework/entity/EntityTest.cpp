/*
 * Checks the order in which an entity drives the components in its Components list, by letting
 * probe components and probe entities add a word for a step to one shared string. A test shows an
 * entity, runs frames or destroys something, and reads the string, which also empties it, so an
 * expectation covers what happened since the last reading. Components write their id and the step,
 * as in A.link, while the entity's own link and unlink stand without an id.
 */
#include "framework/entity/Entity.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include <gtest/gtest.h>

using namespace game;

namespace {

std::string trace;
void say(const std::string& what) { trace += (trace.empty() ? "" : " ") + what; }
std::string said() { return std::exchange(trace, ""); }

class C_Part : public TMK_UIComponent {
    COMPONENT(C_Part, TMK_UIComponent);
    FIELD(id, Text);
    FIELD(failsIn, Text);

public:
    void OnComponentAwake() override { step("awake"); }
    void SocketLink() override { step("link"); }
    void OnComponentCreate() override { step("create"); }
    void OnComponentUpdate() override { step("update"); }
    void SocketUnlink() override { step("unlink"); }
    void OnComponentDestroy() override { step("destroy"); }

private:
    void step(const char* name) {
        // Written before the possible throw, so a step that fails still shows in the trace.
        say(id.str() + "." + name);
        if (failsIn == name) throw Fault("broken");
    }
};
REGISTER_COMPONENT(C_Part);

template <class Base> class Linking : public Base {
public:
    void SocketLink() override { say("link"); }
    void SocketUnlink() override { say("unlink"); }
};
class E_Screen : public Linking<TMK_UIExtendEntity> {
    COMPONENT(E_Screen, TMK_UIExtendEntity);
};
REGISTER_COMPONENT(E_Screen);
class E_Thing : public Linking<TMK_ExtendEntity> {
    COMPONENT(E_Thing, TMK_ExtendEntity);
};
REGISTER_COMPONENT(E_Thing);

class EntityTest : public testing::Test {
protected:
    engine::World w;
    engine::LogCapture log;
    Ref<engine::SceneObject> object = w.create("entity");
    // Members are initialised in the order of their declaration: part() needs the object, and the
    // object needs the world.
    Ref<C_Part> a = part("A"), b = part("B");

    // The string outlives a test, so what the end of the previous world may have written has to
    // go.
    void SetUp() override { trace.clear(); }
    Ref<C_Part> part(const char* id) {
        // The object stays inactive until show(), by when the entity has its list.
        object->setActive(false);
        auto p = object->add<C_Part>();
        p->id = id;
        return p;
    }
    // Shows the object with an entity of these components.
    template <class E> Ref<E> show(List<Ref<TMK_Component>> components) {
        auto entity = object->add<E>();
        entity->Components = components;
        object->setActive(true);
        return entity;
    }
    std::string frame() {
        w.runFrame(0.01);
        return said();
    }
};

TEST_F(EntityTest, DrivesItsComponentsThroughTheirLife) {
    show<E_Screen>({a, nullptr, b});
    // The null between the two is passed over. Both awake before the first one links, and the
    // entity links last.
    EXPECT_EQ(said(), "A.awake B.awake A.link B.link link");
    EXPECT_EQ(frame(), "A.create B.create A.update B.update");
    EXPECT_EQ(frame(), "A.update B.update");
    w.destroy(object);
    // destroy() waits for the end of the frame, so the updates of that frame still come first.
    EXPECT_EQ(frame(), "A.update B.update A.unlink B.unlink unlink A.destroy B.destroy");
    EXPECT_EQ(log.errors(), 0);
}

TEST_F(EntityTest, LinksItselfWithAnEmptyListButNotWithoutOne) {
    show<E_Screen>(List<Ref<TMK_Component>>::empty());
    EXPECT_EQ(said(), "link");
    object = w.create("another");
    show<E_Screen>(nullptr);
    frame();
    w.destroyNow(object);
    EXPECT_EQ(said(), "");
    EXPECT_EQ(log.errors(), 0);
}

TEST_F(EntityTest, ADestroyedComponentStillGetsItsLaterSteps) {
    show<E_Screen>({a, b});
    frame();
    w.destroyNow(a);
    // The reference already reads as null, yet the entity goes on calling the component's steps.
    EXPECT_FALSE(a);
    EXPECT_EQ(frame(), "A.update B.update");
    EXPECT_EQ(frame(), "A.update B.update");
    w.destroyNow(object);
    EXPECT_EQ(said(), "A.unlink B.unlink unlink A.destroy B.destroy");
}

TEST_F(EntityTest, OnlyScreensSkipAComponentDestroyedBeforeTheirCreation) {
    w.destroyNow(a);
    show<E_Screen>({a, b});
    EXPECT_EQ(said(), "B.awake B.link link");
    object = w.create("another");
    auto c = part("C");
    w.destroyNow(c);
    // Unlike the screen above, which left A out, this kind of entity also runs a component
    // destroyed beforehand.
    show<E_Thing>({c});
    EXPECT_EQ(said(), "C.awake C.link link");
}

TEST_F(EntityTest, AFailureEndsTheStepOfThisEntityOnly) {
    a->failsIn = "link";
    show<E_Screen>({a, b});
    EXPECT_EQ(said(), "A.awake B.awake A.link");
    a->failsIn = "update";
    auto first = std::exchange(object, w.create("another"));
    show<E_Screen>({part("C")});
    said();
    // A fails in its update, which costs B its own; C belongs to another entity and is still
    // updated.
    EXPECT_EQ(frame(), "A.create B.create C.create A.update C.update");
    a->failsIn = "unlink";
    w.destroyNow(first);
    // Neither B's unlink nor the destroy steps follow the failure.
    EXPECT_EQ(said(), "A.unlink");
    EXPECT_EQ(log.errors(), 3);
}

}
