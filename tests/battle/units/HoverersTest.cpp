/*
 * Tests three hovering machines by watching which of their parts are switched on and how much
 * damage the player takes. Each test starts a battle, spawns one unit and waits for a visible
 * event before it measures. The damage counter is shared by the whole fixture, so it is set to
 * zero right before each stretch that is to be judged by it.
 */
#include "UnitTest.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/weapon/Grenade.h"
#include "config/model/Damage.h"

namespace game {

class HoverersTest : public UnitTest {
protected:
    static constexpr int TwinGunHelicopter = 55, SkittishDrone = 195, Catapult = 186;

    // Which of the two guns flash within so many seconds.
    std::string gunsFired(BotNetwork& helicopter, double seconds) {
        std::set<std::string> seen;
        // The condition never holds, so the full time is watched and a gun that fires late still
        // counts.
        within(seconds, [&] {
            for (std::string side : {"L", "R"}) {
                auto path = "Body/Sway/Intact/Gun" + side + "/Holder" + side + "/Fire" + side;
                if (helicopter.object()->find(path)->isActive()) seen.insert(side);
            }
            return false;
        });
        return std::string(seen.contains("L") ? "L" : "") + (seen.contains("R") ? "R" : "");
    }
};

TEST_F(HoverersTest, TheHelicopterFightsOnWithTheGunThatItStillHas) {
    step = 0.05;
    startWithout("mission-2");  // whose turret does not look along an axis of the world
    auto helicopter = spawn(TwinGunHelicopter);
    auto guns = helicopter->Stats()->Weaknesses;
    auto harm = [&](int gun, int damage) { helicopter->BotTakeDamage(guns[gun], 1, damage, Vec3(0), false); };
    // Both the maximum and the current health are raised, so that the helicopter itself outlasts
    // the damage done to its guns.
    helicopter->Health = helicopter->Stats()->health = 100'000;
    wait(8.5);
    Vec3 player = PlayerManager::myPlayer->position();
    // Height is taken out of the direction first, so the 10 degrees measure only how far it hovers
    // to the side of the player's view.
    EXPECT_LT(angleBetween((placeOf(*helicopter) - player) * Vec3(1, 0, 1), ahead(1) - player), 10);
    EXPECT_EQ(gunsFired(*helicopter, 90), "LR");

    harm(0, guns[0]->MaxHealth);
    damageTaken = 0;
    EXPECT_EQ(gunsFired(*helicopter, 40), "R");
    EXPECT_GT(damageTaken, 0);

    harm(1, guns[1]->MaxHealth * 9 / 10);  // the rest burns away
    ASSERT_TRUE(within(7, [&] { return guns[1]->CurrentHealth < 1; }));
    // Shots fired before the gun was lost may still land; they must do so before the counter is
    // cleared.
    wait(2.5);
    damageTaken = 0;
    EXPECT_EQ(gunsFired(*helicopter, 30), "");
    EXPECT_EQ(damageTaken, 0);
}

TEST_F(HoverersTest, TheCatapultsBombRisesAndComesDownOnTheTurret) {
    startWithout("mission-2");
    auto helicopter = spawn(Catapult);
    auto hanging = helicopter->object()->findAnywhereBelow("Bomb");
    ASSERT_TRUE(within(30, [&] { return !hanging->isActive(); }));
    auto bomb = world().findAll<Grenade>().first()->object();
    const float start = bomb->position().y;
    float top = start;
    damageTaken = 0;
    EXPECT_TRUE(within(4, [&] {
        // The height is followed until the first damage, so the peak belongs to the flight before
        // the hit.
        top = std::max(top, bomb->position().y);
        return damageTaken > 0;
    }));
    EXPECT_GT(top, start + 1);
    EXPECT_TRUE(within(5, [&] { return hanging->isActive(); }));
}

TEST_F(HoverersTest, TheDroneBreaksOffItsAttackWhenAShotComesClose) {
    startWithout();
    auto drone = spawn(SkittishDrone);
    ASSERT_TRUE(within(30, [&] { return drone->state->isAttacking; }));
    wait(0.5);
    const Vec3 hovering = drone->object()->position();
    // The threat is placed where the drone hovers, which makes it as close a miss as can be.
    BotManager::Instance()->ThreatenBot(PlayerManager::myPlayer, hovering);
    wait(1.5);
    EXPECT_GT(distance(drone->object()->position(), hovering), 3);
    EXPECT_EQ(damageTaken, 0);
    EXPECT_TRUE(within(30, [&] { return damageTaken > 0; }));
}

}
