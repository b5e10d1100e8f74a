/*
 * Pins down how the message types behave: events with a list of listeners, calls and queries with
 * one handler, values with a getter and a setter, permissions that gather votes, and stacks of
 * keyed actions. The operations of a shared Ear add a letter, and their argument if they have one,
 * so a string such as f7g7f7 tells who ran, in what order and with what. A listener names an
 * object and one of its member functions; as these can be another message and its Publish or Call,
 * messages are chained in the same way.
 */
#include "framework/messaging/Messages.h"
#include <gtest/gtest.h>

using namespace game;

namespace {

// Writes down which of its operations ran, and does on the way what a test gives it to do.
struct Ear : Object {
    std::string heard;
    std::function<void()> onF;

    void f(int x) {
        heard += "f" + std::to_string(x);
        // Runs after the letter is written, so a test can change or end the message in the middle
        // of a publication.
        if (onF) onF();
    }
    void g(int x) { heard += "g" + std::to_string(x); }
    void h(int x) { heard += "h" + std::to_string(x); }
    void plain() { heard += "p"; }
    bool yes() { return heard += "y", true; }
    bool no() { return heard += "n", false; }
    std::string take() { return std::exchange(heard, ""); }
};

class MessagesTest : public testing::Test {
protected:
    Ref<Ear> ear = make<Ear>();
    Ref<TED_VoidMessage<int>> event = make<TED_VoidMessage<int>>();

    std::string publish(int x = 1) {
        event->Publish(x);
        return ear->take();
    }
};

TEST_F(MessagesTest, ListenersAreCalledInOrderAndFoundByNamingThemAgain) {
    EXPECT_EQ(event->Count(), 0);
    EXPECT_EQ(publish(), "");
    event->AddListener({ear, &Ear::f});
    event->AddListener(nullptr);
    event->AddListener({ear, &Ear::g});
    event->AddListener({ear, &Ear::f});
    // The null listener counts as an entry but is passed over when publishing.
    EXPECT_EQ(event->Count(), 4);
    EXPECT_EQ(publish(7), "f7g7f7");
    event->RemoveListener({ear, &Ear::f});  // the first equal one only
    event->RemoveListener({ear, &Ear::h});  // was never there
    EXPECT_EQ(publish(), "g1f1");
    // Null is found like another listener: four entries, less one f, less this one, leave two.
    event->RemoveListener(nullptr);
    EXPECT_EQ(event->Count(), 2);
    event->RemoveAllListener();
    EXPECT_EQ(publish(), "");
    event->AddListener({ear, &Ear::h});
    EXPECT_EQ(publish(), "h1");
}

TEST_F(MessagesTest, ListenersThatComeOrGoDuringAPublicationCountFromTheNext) {
    event->AddListener({ear, &Ear::f});
    event->AddListener({ear, &Ear::g});
    event->AddListener({ear, &Ear::h});
    ear->onF = [&] {
        event->RemoveListener({ear, &Ear::h});
        event->AddListener({ear, &Ear::g});
        // Has to stay last, as it destroys the lambda that is running together with its captures.
        ear->onF = nullptr;
    };
    // The publication keeps to the list it began with: h is still called although it was removed,
    // and the second g waits for the next one.
    EXPECT_EQ(publish(), "f1g1h1");
    EXPECT_EQ(publish(), "f1g1g1");
    ear->onF = [&] { event->RemoveAllListener(); };
    EXPECT_EQ(publish(), "f1g1g1");
    EXPECT_EQ(event->Count(), 0);
}

TEST_F(MessagesTest, AMessageMayEndWithinItsOwnPublication) {
    event->AddListener({ear, &Ear::f});
    event->AddListener({ear, &Ear::g});
    // Gives up the fixture's reference while Publish() is still running; g has to be reached all
    // the same.
    ear->onF = [&] { event = nullptr; };
    EXPECT_EQ(publish(), "f1g1");
}

TEST_F(MessagesTest, AFailurePassesToTheCallerAndSkipsLaterListeners) {
    event->AddListener({ear, &Ear::f});
    event->AddListener({ear, &Ear::g});
    ear->onF = [] { throw Fault("broken"); };
    // The Fault leaves Publish() before g is called. The list is unharmed, as the publication
    // after f's removal shows.
    EXPECT_THROW(event->Publish(1), Fault);
    EXPECT_EQ(ear->take(), "f1");
    ear->onF = nullptr;
    event->RemoveListener({ear, &Ear::f});
    EXPECT_EQ(publish(), "g1");
}

TEST_F(MessagesTest, OperationsOfOneMessageServeAnother) {
    auto command = make<TED_CallMessage<int>>();
    auto other = make<TED_VoidMessage<int>>();
    event->AddListener({command, &TED_CallMessage<int>::Call});
    event->AddListener({other, &TED_VoidMessage<int>::Publish});
    // Both targets are called but have nobody to pass the number to, which is no failure.
    EXPECT_EQ(publish(), "");
    command->Register({ear, &Ear::f});
    command->Register({ear, &Ear::g});  // the last one counts
    other->AddListener({ear, &Ear::h});
    EXPECT_EQ(publish(), "g1h1");
    // Found again by naming the same message and the same operation.
    event->RemoveListener({command, &TED_CallMessage<int>::Call});
    EXPECT_EQ(publish(), "h1");
    command->UnRegister();
    command->Call(1);
    EXPECT_EQ(ear->take(), "");
}

TEST_F(MessagesTest, AQueryThatNobodyServesAnswersTheDefaultThroughAnyChain) {
    using Query = TED_ReturnMessage<int, int, int>;
    auto near = make<Query>(), far = make<Query>();
    near->Register({far, &Query::Call});
    // The default of the far end comes back through the near one: 0 here, and below false, a null
    // Text and a zero vector for other types.
    EXPECT_EQ(near->Call(2, 3), 0);
    far->Register([](int a, int b) { return a * b; });
    EXPECT_EQ(near->Call(2, 3), 6);
    // UnRegister() runs before the sum is formed, so the handler must outlive its own removal:
    // this call still gives 2 + 3, and the next one the default.
    far->Register([&](int a, int b) { return far->UnRegister(), a + b; });  // may end its own service
    EXPECT_EQ(near->Call(2, 3), 5);
    EXPECT_EQ(near->Call(2, 3), 0);
    EXPECT_FALSE(make<TED_ReturnMessage<bool>>()->Call());
    EXPECT_TRUE(make<TED_ReturnMessage<Text>>()->Call().isNull());
    EXPECT_EQ((make<TED_ReturnMessage<int, glm::vec3>>()->Call(1)), glm::vec3(0));
}

TEST_F(MessagesTest, ValuesMayHaveAGetterASetterOrBoth) {
    auto value = make<TED_ValueMessage<int>>(), relay = make<TED_ValueMessage<int>>();
    relay->Register({value, &TED_ValueMessage<int>::Get}, {value, &TED_ValueMessage<int>::Set});
    relay->Set(1);
    // The relay has both sides, but the value behind it has neither yet, so the 1 is lost and 0
    // comes back.
    EXPECT_EQ(relay->Get(), 0);
    value->Register(nullptr, {ear, &Ear::f});
    relay->Set(4);
    EXPECT_EQ(ear->take(), "f4");
    EXPECT_EQ(relay->Get(), 0);
    // Registering replaces both sides: the null takes the earlier setter away, and so the ear
    // hears nothing of the next Set().
    value->Register([] { return 9; }, nullptr);
    relay->Set(4);
    EXPECT_EQ(relay->Get(), 9);
    EXPECT_EQ(ear->take(), "");

    auto pair = make<TED_ValueMessage<Text, int, Text>>();
    pair->Set("a", 1);
    Text got;
    pair->Register(nullptr, [&](Text t, int n) { got = t + std::to_string(n); });
    pair->Set("a", 1);
    EXPECT_EQ(got, "a1");
}

TEST_F(MessagesTest, APermissionNeedsEveryVoteAndAsksNoFurtherAfterARefusal) {
    auto may = make<TED_ConditionMessage>();
    // Without votes the permission is given.
    EXPECT_TRUE(may->IsCan());
    may->AddListener({ear, &Ear::yes});
    may->AddListener({ear, &Ear::yes});
    EXPECT_TRUE(may->IsCan());
    // Takes away one of the two equal votes; yes, no and yes remain, and the last is not asked.
    may->RemoveListener({ear, &Ear::yes});
    may->AddListener({ear, &Ear::no});
    may->AddListener({ear, &Ear::yes});
    // Throws away the letters of the vote above, which would otherwise stand before the yn.
    ear->take();
    EXPECT_FALSE(may->IsCan());
    EXPECT_EQ(ear->take(), "yn");
}

TEST_F(MessagesTest, TheNewestStackedActionRunsOnceAndMayAddItselfAgain) {
    auto stack = make<TED_StackMessage<Text>>();
    // Keeps the bare pointer, so the text has to outlive the action, as a literal does.
    auto note = [&](const char* what) { return [this, what] { ear->heard += what; }; };
    stack->Publish();
    stack->AddListener("x", note("f"));
    stack->AddListener("y", note("g"));
    // The same key replaces f and moves to the top: h runs first, then g, and the third Publish()
    // finds nothing.
    stack->AddListener("x", note("h"));
    stack->Publish();
    stack->Publish();
    stack->Publish();
    EXPECT_EQ(ear->take(), "hg");

    stack->AddListener("low", note("l"));
    // The action adds its successor under its own key while it runs. The second Publish() finds
    // that one on top, and l stays below.
    stack->AddListener("x", [&] { stack->AddListener("x", note("again")); });
    stack->Publish();
    stack->Publish();
    EXPECT_EQ(ear->take(), "again");
    stack->AddListener("empty", nullptr);  // stays on top and blocks
    // The l from above is still waiting underneath, so silence shows that the empty action holds
    // it back.
    stack->Publish();
    stack->Publish();
    EXPECT_EQ(ear->take(), "");
}

}
