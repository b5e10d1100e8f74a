// What cannot be seen is nobody's target: neither leaders without a body nor one who waits below the ground.
#include "VehicleTest.h"
#include "battle/hud/UITargetIndicator.h"

namespace game {
namespace {

class Unseen : public VehicleTest {
protected:
    // An indicator counts only if it claims the unit's id and its child is active; one that is
    // there but switched off does not.
    static bool isMarked(const Ref<BotNetwork>& unit) {
        return std::ranges::any_of(world().findAll<UITargetIndicator>().span(), [&](auto& marker) {
            return marker->IsMyBot(unit->Id()) && marker->childObj->isActive();
        });
    }
    static bool isTarget(const Ref<BotNetwork>& unit) {
        auto bots = BotManager::Instance();
        auto eye = PlayerManager::myPlayer;
        // Two of the queries give points rather than units, so there the unit is looked for by its
        // legal.
        auto isAim = [&](auto points) { return points.contains(unit->legal); };
        auto isIt = [&](auto units) { return units.contains(unit); };
        return isAim(bots->GetBotLockTarget(eye)) || isAim(bots->HeliSupportTarget()) ||
               isIt(bots->GetBotNetNotFriend()) || isIt(bots->BestEnemyForFireAssist(eye, 1000)) ||
               bots->GetBestEnemyForAutoAim(eye, 180) == unit;
    }
};

class Leaders : public Unseen, public testing::WithParamInterface<const char*> {};

TEST_P(Leaders, AreNeitherMarkedNorShotAtNorHurt) {
    auto leader = bring(GetParam());
    auto bots = BotManager::Instance();
    int numbers = 0;
    // Counts only the numbers placed on the leader's own object, so those over his members do not
    // disturb the check at the end.
    bots->SocketO_DamageRender->AddListener(
        [&](Ref<SceneObject> place, int, bool) { numbers += place.get() == leader->object(); });
    bots->SocketO_BotSpawn->Publish(Ref(leader->object()));
    aimAt(leader->object()->position());
    EXPECT_FALSE(within(2, [&] { return isMarked(leader); }));
    EXPECT_FALSE(isTarget(leader));

    auto members = living();
    // The leader is a living unit too and must not be harmed directly. The assertion that follows
    // keeps the loop from passing with nobody in it.
    std::erase(members, leader);
    ASSERT_FALSE(members.empty());
    for (auto& member : members) {
        member->BotTakeDamage(true, 1, 20, true);
        blast(*member);
    }
    wait(1);
    EXPECT_EQ(numbers, 0);
}

// The model names double as test names, so they may hold only letters, digits and underscores, and
// none may appear twice.
INSTANTIATE_TEST_SUITE_P(, Leaders,
                         testing::Values("Flight_Torpedo", "Flight_Wings", "Flight_Swarm", "Squad_Dragoons",
                                         "Squad_WheeledGuns"),
                         [](auto& info) { return std::string(info.param); });

TEST_F(Unseen, ARiderIsMarkedOnceHeHasComeUp) {
    auto car = bring("Armour_Scout");
    blast(*car);
    // The assertion ends the test before at(0) could be asked of an empty list.
    ASSERT_TRUE(within(2, [] { return !named("Soldier_ShieldRider").empty(); }));
    auto rider = named("Soldier_ShieldRider").at(0);
    BotManager::Instance()->SocketO_BotSpawn->Publish(Ref(rider->object()));
    EXPECT_FALSE(within(2, [&] { return isMarked(rider); }));
    EXPECT_FALSE(isTarget(rider));
    // Together with the two seconds above, the mark has to come between two and about six seconds
    // after the spawn message.
    EXPECT_TRUE(within(4, [&] { return isMarked(rider); }));
}

}
}
