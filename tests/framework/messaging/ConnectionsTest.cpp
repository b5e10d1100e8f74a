/*
 * Exercises connection tables, texts whose rows join the messages of one holder to those of
 * another, with a market entity that has a shop and perhaps a till. What is published or called on
 * the left side of a row reaches the message on the right. The market joins its own parts by the
 * table that inside() returns, while the tests connect marketToStreet by hand and pass the outer
 * place under its name. Holders are kept in local variables so that they can be used after the
 * entity is gone.
 */
#include "framework/messaging/Connections.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "framework/entity/Entity.h"
#include "framework/messaging/Holder.h"
#include <gmock/gmock.h>

using namespace game;

namespace {

struct SocketO_Base : Holder {
    HOLDER(SocketO_Base);
    SOCKET(HideThis, TED_VoidMessage<>);
};
struct SocketO_Shop : SocketO_Base {
    // Naming the base makes HideThis one of this holder's messages too, for connecting as well as
    // for disposing.
    HOLDER(SocketO_Shop, SocketO_Base);
    SOCKET(Buy, TED_VoidMessage<int>);
    SOCKET(Bought, TED_CallMessage<Text>);
    SOCKET(Stack, TED_StackMessage<Text>);
};
struct SocketI_Shop : Holder {
    HOLDER(SocketI_Shop);
    // Makes Dispose() leave the messages of this holder in place.
    static constexpr bool KeepsMessages = true;
    SOCKET(GetPrice, TED_ReturnMessage<int, int>);
};
struct SocketO_Till : Holder {
    HOLDER(SocketO_Till);
    SOCKET(Pay, TED_CallMessage<int>);
    SOCKET(GetPrice, TED_ReturnMessage<int, int>);
};
HOLDERS(SocketO_Base, SocketO_Shop, SocketI_Shop, SocketO_Till);

}

// Parts name their classes in namespace game.
namespace game {

class C_Shop : public TMK_UIComponent {
    COMPONENT(C_Shop, TMK_UIComponent);
    INPUTS(SocketI_Shop);
    OUTPUTS(SocketO_Shop);
};
class C_Till : public TMK_UIComponent {
    COMPONENT(C_Till, TMK_UIComponent);
    OUTPUTS(SocketO_Till);
};
REGISTER_COMPONENT(C_Shop);
REGISTER_COMPONENT(C_Till);

}

namespace {

// A question mark lets a part be missing without a report. Buy>Pay joins messages of different
// names that carry the same arguments; a single name stands for both sides.
const Connections insideMarket("E_Market", R"(
    C_Shop.SocketO -> C_Till?.SocketO: Buy>Pay
    C_Shop.SocketI -> C_Till?.SocketO: GetPrice
)");
const Connections marketToStreet("E_Market", R"(
    Street.SocketO -> C_Shop.SocketO: HideThis
)");
// No test connects this table: declaring it is enough for Connections::check() to find its rows.
const Connections wrong("E_Market", R"(
    C_Shop.SocketO -> C_Till.SocketO: Buy>GetPrice Nonsense Stack>Pay
    C_Shop.SocketX -> C_Till.SocketO: Buy>Pay
    C_Shop.SocketO -> Nowhere.SocketO: Buy>Pay
)");

class E_Market : public TMK_UIExtendEntity {
    COMPONENT(E_Market, TMK_UIExtendEntity);
    // The entity fills its parts in by itself, from its own object as with the shop or from a
    // child as with the till.
    PART(C_Shop);
    PART(C_Till);

protected:
    const Connections* inside() const override { return &insideMarket; }
};
REGISTER_COMPONENT(E_Market);

class ConnectionsTest : public testing::Test {
protected:
    engine::World w;
    engine::LogCapture log;
    Ref<engine::SceneObject> object = w.create("market");
    Ref<E_Market> market;
    int paid = 0;

    void open(bool withTill) {
        object->setActive(false);
        object->add<C_Shop>();
        if (withTill) w.create("desk", object.get())->add<C_Till>();
        market = object->add<E_Market>();
        // Empty and not null, since an entity without a list leaves out its linking step.
        market->Components = List<Ref<TMK_Component>>::empty();
        object->setActive(true);
        if (!withTill) return;
        // Registering after the parts were joined still works, because a row leads to the message
        // and not to the handler it had at that moment.
        market->C_Till->SocketO->Pay->Register([&](int amount) { paid += amount; });
        market->C_Till->SocketO->GetPrice->Register([](int item) { return item * 10; });
    }
};

TEST_F(ConnectionsTest, AnEntityFindsItsPartsAndJoinsThemWhileItLives) {
    open(true);
    auto events = market->C_Shop->SocketO;
    auto needs = market->C_Shop->SocketI;
    events->Buy->Publish(3);
    EXPECT_EQ(paid, 3);
    EXPECT_EQ(needs->GetPrice->Call(7), 70);
    w.destroyNow(object);
    EXPECT_EQ(events->Buy->Count(), 0);
    // With the row taken back nobody serves the query, so it answers the default 0.
    EXPECT_EQ(needs->GetPrice->Call(7), 0);
    EXPECT_EQ(log.errors(), 0);
}

TEST_F(ConnectionsTest, LeavesOutWhatMayBeMissingAndReportsWhatMayNot) {
    open(false);
    EXPECT_EQ(market->C_Shop->SocketO->Buy->Count(), 0);
    EXPECT_EQ(log.errors(), 0);
    // Street is not passed here and has no question mark in its row, so it is reported.
    marketToStreet.connect(*market);
    EXPECT_TRUE(log.has("E_Market has no Street.SocketO"));
}

TEST_F(ConnectionsTest, ReachesOtherPlacesByNameAndTakesBackOnlyItsOwn) {
    open(true);
    auto street = w.create("street")->add<C_Shop>();
    int hidden = 0;
    market->C_Shop->SocketO->HideThis->AddListener([&] { ++hidden; });
    street->SocketO->HideThis->AddListener([&] { hidden += 10; });
    marketToStreet.connect(*market, {{"Street", street}});
    street->SocketO->HideThis->Publish();
    // Street's own listener adds 10 and the market's 1. After the disconnect just the 10 is added,
    // which makes 21.
    EXPECT_EQ(hidden, 11);
    marketToStreet.disconnect(*market, {{"Street", street}});
    street->SocketO->HideThis->Publish();
    EXPECT_EQ(hidden, 21);
}

TEST_F(ConnectionsTest, WrongRowsAreFoundWithoutOpeningAnything) {
    std::vector<std::string> ours;
    // Tables of other entities may have problems as well, so the list is narrowed to this one.
    for (auto& problem : Connections::check())
        if (problem.starts_with("E_Market")) ours.push_back(problem);
    using testing::HasSubstr;
    // The first problem comes from marketToStreet, whose Street is a name given when connecting
    // and not a class. The others follow the rows of the wrong table from left to right.
    EXPECT_THAT(ours, testing::ElementsAre(
                          HasSubstr("no class Street"), HasSubstr("Buy carries void (int), not int (int)"),
                          HasSubstr("no message Nonsense"), HasSubstr("Stack cannot be connected"),
                          HasSubstr("C_Shop has no field SocketX"), HasSubstr("no class Nowhere")));
}

TEST_F(ConnectionsTest, ADisposedHolderKeepsWhatItIsToKeepAndIsHarmlessToTell) {
    open(true);
    auto events = market->C_Shop->SocketO;
    auto needs = market->C_Shop->SocketI;
    // Taken before Dispose() empties the holder's field, so that the message itself can still be
    // published at the end.
    auto buy = events->Buy;
    events->Dispose();
    needs->Dispose();
    EXPECT_TRUE(needs->GetPrice);
    EXPECT_FALSE(events->HideThis);  // the inherited ones go too
    // The field is empty by now: tell() does nothing with it, and ask() below answers 0.
    tell(events->Buy, 1);
    EXPECT_EQ(ask(market->C_Till->SocketO->GetPrice, 2), 20);
    market->C_Till->SocketO->Dispose();
    EXPECT_EQ(ask(market->C_Till->SocketO->GetPrice, 2), 0);
    buy->Publish(5);  // still connected to the till's message, which is held by that
    EXPECT_EQ(paid, 5);
}

}
