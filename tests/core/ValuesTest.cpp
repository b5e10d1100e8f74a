/*
 * Exercises the basic value types: counted references, comparable callbacks, texts, shared lists,
 * ordered maps, dates, seeded random numbers and records described by a table. Thing counts its
 * live instances in one static number that the tests share. A test that reads it therefore relies
 * on earlier tests having let all their Things go.
 */
#include "core/Values.h"
#include "core/Members.h"
#include "core/Random.h"
#include <gtest/gtest.h>

using namespace core;

namespace {

struct Thing : Object {
    static inline int alive = 0;
    int value = 0;
    Ref<Thing> other;
    explicit Thing(int v = 0) : value(v) { ++alive; }
    ~Thing() override { --alive; }
    int plus(int x) { return value + x; }
    int minus(int x) { return value - x; }
};
struct Special : Thing {};

TEST(Ref, KeepsItsObjectAsLongAsSomeoneRefersToIt) {
    auto a = make<Thing>(7);
    Ref<Thing> b = a;
    a = nullptr;
    EXPECT_EQ(b->value, 7);
    // This was the last reference, so the destructor has run before the next line reads the count.
    b = nullptr;
    EXPECT_EQ(Thing::alive, 0);
    EXPECT_THROW(b->value = 1, NullReference);
}

TEST(Ref, ReadsNullOnceItsObjectIsGoneButStillTellsObjectsApart) {
    auto a = make<Thing>(1), b = make<Thing>(2);
    Ref<Thing> sameA = a;
    // A gone object still has its memory, but its references now compare as null. That is why a
    // and b become equal below, while identity() still tells them apart.
    a->setGone();
    b->setGone();
    EXPECT_FALSE(sameA);
    EXPECT_EQ(a, nullptr);
    EXPECT_EQ(a, b);
    EXPECT_NE(a.identity(), b.identity());
    EXPECT_EQ(a.evenIfGone()->value, 1);
    // Ending runs the destructor although a and sameA still refer to the object. The count falls
    // from 2 to 1, as b is gone but not ended.
    Object::end(a.identity());
    EXPECT_EQ(a.evenIfGone(), nullptr);
    EXPECT_EQ(Thing::alive, 1);
}

TEST(Ref, AnObjectMayReferToItselfAndItsRing) {
    {
        auto a = make<Thing>(1);
        // The object now holds a reference to itself, so its count could not reach zero when a
        // leaves the scope. Ending it breaks the ring.
        a->other = a;
        Object::end(a.identity());
    }
    EXPECT_EQ(Thing::alive, 0);
    EXPECT_TRUE(Ref<Thing>(make<Special>()).as<Special>());
    EXPECT_FALSE(make<Thing>().as<Special>());
}

TEST(Ref, RefusesAnObjectThatMakeDidNotMake) {
    // The zero bytes keep the memory ahead of the Thing defined, so the outcome does not hang on
    // what the stack held before.
    alignas(16) struct {
        char zero[64] = {};
        Thing thing;
    } onStack;
    EXPECT_THROW(Ref<Thing>{&onStack.thing}, Fault);
}

TEST(Action, EqualsAnotherThatNamesTheSameOperation) {
    auto a = make<Thing>(10), b = make<Thing>(20);
    using Sum = Action<int(int)>;
    // Equality takes both target and method, and it does not matter whether the target came as a
    // reference or as a pointer.
    EXPECT_EQ(Sum(a, &Thing::plus), Sum(a.get(), &Thing::plus));
    EXPECT_FALSE(Sum(a, &Thing::plus) == Sum(b, &Thing::plus));
    EXPECT_FALSE(Sum(a, &Thing::plus) == Sum(a, &Thing::minus));
    Sum lambda = [](int x) { return x * 2; }, copy = lambda;
    EXPECT_EQ(lambda, copy);
    // The same lambda written twice makes two types, so only a copy equals the first.
    EXPECT_FALSE(lambda == Sum([](int x) { return x * 2; }));
    EXPECT_EQ(Sum(a, &Thing::minus)(3), 7);
    EXPECT_EQ(lambda(4), 8);
}

TEST(Action, DoesNothingOnceItsTargetIsGone) {
    auto a = make<Thing>(10);
    Action<int(int)> sum(a, &Thing::plus);
    a->setGone();
    // A living target would give 11. Without one, or without any operation, the result is the zero
    // of its type.
    EXPECT_EQ(sum(1), 0);
    EXPECT_EQ(Action<int(int)>()(1), 0);
}

TEST(Text, TellsNullFromEmptyAndHoldsAnyLength) {
    EXPECT_FALSE(Text() == Text(""));
    EXPECT_TRUE(Text().isEmpty());
    // Neighbouring lengths from 13 to 16 show an error of one where a text stops fitting into the
    // value itself.
    for (size_t n : {0, 1, 13, 14, 15, 16, 5000}) {
        std::string s(n, 'x');
        Text t = s, copy = t;
        EXPECT_EQ(copy.view(), s);
        EXPECT_EQ((t + Text("y") + Text()).view(), s + "y");
    }
}

TEST(List, IsSharedCheckedAndSoundWhileItChanges) {
    List<Text> none, list = {"a", "b", "c"}, same = list;
    // A list that was never given one is null, not empty, so even asking for its size throws.
    EXPECT_THROW(none.size(), NullReference);
    EXPECT_THROW(list[3], OutOfRange);
    EXPECT_THROW(list[-1], OutOfRange);
    // Both names mean one list: a b c becomes a x b c, then x b c.
    same.insert(1, "x");
    same.removeAt(0);
    EXPECT_EQ(list[0], "x");
    std::string seen;
    // The loop visits the three texts that were there at its start, though each round adds one,
    // hence size 6 afterwards.
    for (auto& t : list) {
        seen += t.view();
        list.add("a text too long to lie in the value itself");
    }
    EXPECT_EQ(seen, "xbc");
    EXPECT_EQ(list.size(), 6);
    EXPECT_TRUE(list.remove("b"));
    EXPECT_FALSE(list.remove("b"));
    list.clear();
    EXPECT_TRUE(same.isEmpty());
}

TEST(Map, KeepsTheOrderInWhichKeysCame) {
    auto map = Map<Text, int>::empty();
    for (int i = 50; i-- > 0;) map.set(std::to_string(i), i);
    // A known key keeps its place and takes the new value. A removed key that is set again goes to
    // the end, so 48 ends up at index 49.
    map.set("49", 490);
    EXPECT_TRUE(map.remove("48"));
    EXPECT_FALSE(map.remove("48"));
    map.set("48", 480);
    EXPECT_EQ(map.entry(0).value, 490);
    EXPECT_EQ(map.entry(1).key, "47");
    EXPECT_EQ(map.entry(49).key, "48");
    for (int i = 0; i < 48; ++i) EXPECT_EQ(map[std::to_string(i)], i);
    EXPECT_THROW(map["x"], KeyMissing);
    while (map.size() > 3) map.remove(map.entry(0).key);
    // Removal from the front left the keys 1, 0 and 48, and lookup must still find them after
    // their places have shifted.
    EXPECT_EQ(map["0"], 0);
    map.clear();
    EXPECT_FALSE(map.has("0"));
}

TEST(Time, CountsTheCalendarFromYearOne) {
    auto t = DateTime::of(2024, 2, 29, 23, 59, 59, DateTime::Utc);
    EXPECT_EQ(t.unixSeconds(), 1709251199);
    EXPECT_EQ(t.addSeconds(1).month(), 3);
    EXPECT_EQ(t.dayOfWeek(), 4);
    EXPECT_EQ(DateTime().year(), 1);
    EXPECT_EQ(DateTime::of(DateTime::Last).year(), 9999);
    // There is nothing before the first tick, so the subtraction stops at 0.
    EXPECT_EQ((DateTime() - TimeSpan{5}).ticks(), 0);
    // Minus 25.5 hours splits into -1 day, -1 hour and -30 minutes: each part carries the sign and
    // is cut towards zero.
    TimeSpan ago = DateTime() - DateTime().addHours(25.5);
    EXPECT_EQ(ago.days(), -1);
    EXPECT_EQ(ago.hours(), -1);
    EXPECT_EQ(ago.minutes(), -30);
}

TEST(Random, RepeatsFromItsSeedAndKeepsItsBounds) {
    Random a(5), b(5);
    bool low = false, high = false;
    for (int i = 0; i < 2000; ++i) {
        int n = a.range(-2, 2);
        EXPECT_EQ(n, b.range(-2, 2));
        // Whole numbers leave out the upper bound, so the draws are -2 to 1. Fractions may reach
        // both bounds, which may also come in reverse.
        ASSERT_TRUE(n >= -2 && n < 2);
        low |= n == -2;
        high |= n == 1;
        float f = a.range(3.f, 1.f);
        // The second generator has to draw here as well, or the two would be out of step in the
        // next round.
        b.range(3.f, 1.f);
        ASSERT_TRUE(f >= 1 && f <= 3);
    }
    EXPECT_TRUE(low && high);
    EXPECT_EQ(a.range(4, 4), 4);
}

struct Base : Record {
    MEMBERS(Base);
    MEMBER_WITH(1, Id, -1, int32_t);
    MEMBER(2, Names, Map<int32_t, List<Text>>);
    static RecordType table;
    const RecordType& recordType() const override { return table; }
};
constexpr auto baseRows = rows<Base>();
// constinit lets this compile only if the table is ready before any code runs, so baseRows must be
// constexpr. The maker gives null because the test makes its record itself.
constinit RecordType Base::table{"Base", baseRows, []() -> Object* { return nullptr; }, sizeof(Base)};

TEST(Members, AreTheClassBody) {
    auto r = make<Base>();
    EXPECT_EQ(Base::table.members.size(), 2u);
    EXPECT_EQ(*memberOf<int32_t>(*r, "Id"), -1);
    // Asking with the wrong type gives null instead of reading the number as something else.
    EXPECT_EQ(memberOf<float>(*r, "Id"), nullptr);
    // The element of the map is its list, and the element of that is the text.
    EXPECT_EQ(Base::table.find("Names")->type->element->element->kind, Kind::Text);
    EXPECT_EQ(Base::table.find("names"), nullptr);
}

}
