/*
 * Fires bursts, rays, rockets and blasts at dummies or the player and compares the health lost
 * with exact figures, then does the same with soldiers carried by a truck. Dummies mostly start
 * with 1000 health, and the damage to the player adds up until heal is called. Since shots, blasts
 * and spawning take time, a test starts the action, lets the world run and only then looks. The
 * carrier tests share a truck with three seats and a cargo that each test may change before Init.
 */
#include "battle/enemies/hub/EnemyCarry.h"
#include "battle/enemies/hub/EnemyExplosion.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/weapon/explosionForce.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "tests/battle/infantry/InfantryTest.h"

namespace game {
using namespace TUtilities;

static Ref<RadiusDamageArea> ring(float radius, float damage) {
    auto made = make<RadiusDamageArea>();
    // Both radii are given the same value, so a test need not care which of them a blast reads.
    made->Radius = made->DCRadius = radius;
    made->PVEDamage = damage;
    return made;
}

TEST_F(InfantryTest, ABurstHitsAsOftenAsItSaysUntilItsUnitDies) {
    auto unit = dummy(groundAhead(40));
    // At zero percent a hit still costs one point, so the damage taken is the number of hits.
    unit->Stats()->damageMinPercent = unit->Stats()->damageMaxPercent = 0;  // costs the least there is
    auto flash = world().create("Flash");
    const Burst burst{.lead = 0.5f,
                      .hits = 3,
                      .gap = 0.2f,
                      .tail = 0.5f,
                      .muzzle = flash,
                      .impact = prefab("ImpactNearPlayer")};
    unit->startRoutine(burst.Fire(unit));
    // The hits are over by 0.5 + 3 × 0.2 = 1.1 s at the latest, and the tail ends by 1.6 s. So 1.3
    // s finds all three hits with the flash still on, and 1.8 s finds it off.
    pass(1.3);
    EXPECT_EQ(damageTaken(), 3);
    EXPECT_TRUE(flash->isActive());
    pass(0.5);
    EXPECT_FALSE(flash->isActive());

    unit->startRoutine(burst.Fire(unit));
    // One hit has landed by now. The next, a gap of 0.2 s behind it, would fall within the 0.3 s
    // after the death, so a total of 3 + 1 shows that the burst stopped.
    pass(0.8);
    ForceKill(unit);
    pass(0.3);
    EXPECT_EQ(damageTaken(), 4);
    EXPECT_FALSE(flash->isActive());
}

TEST_F(BattleTest, NoBulletKillsInTheTutorial) {
    startEmpty("tutorial-1");
    const int full = InfoExtensions::GetHealth();
    // A deadly hit is dropped whole, not cut down to leave a little health, while the hit of 20
    // below does count.
    ProcessBulletsHitNonRaycast(50000, 2);
    EXPECT_EQ(InfoExtensions::GetHealth(), full);
    ProcessBulletsHitNonRaycast(20, 2);
    EXPECT_LT(InfoExtensions::GetHealth(), full);
}

TEST_F(InfantryTest, ARayHurtsOnlyTheOtherSide) {
    auto target = dummy(groundAhead(30));
    pass(0.2);
    for (auto [kind, hurts] : {std::pair{Rifleman, false}, {Ally, true}}) {
        auto shooter = dummy(groundAhead(15, 8), 1000, kind);
        // Refilled for each shooter, so that 1000 minus the health is the damage of this one shot.
        target->Health = 1000;
        RayShot shot{.layers = 1 << Layers::RemotePlayer};
        // The ray falls straight down on the target from 10 above. Where the shooter stands plays
        // no part; only its side differs between the two rounds.
        ASSERT_TRUE(shot.Cast(target->legal->position() + Up * 10.f, -Up));
        shot.Strike(shooter);
        EXPECT_EQ(1000 - target->Health, hurts ? shooter->Stats()->damageOnBot : 0);
    }
}

TEST_F(InfantryTest, EveryKindOfRocketReachesThePlayerAndGoesBackToThePool) {
    auto unit = dummy(groundAhead(60));
    auto tube = world().create("Tube");
    tube->setPosition(ahead(60) + Up * 12.f);
    tube->lookAt(ahead(0));
    using enum RocketKind;
    for (auto kind : {Rocket, Bomb, BombNapalm, RocketCheckDis, SnakeRoket, DropRocket, CurveRocket}) {
        SCOPED_TRACE(int(kind));
        // Each kind starts from full health, so the 20 expected below are its own.
        heal();
        auto rocket = Salvo{
            .rocket = prefab("EnemyRocket"),
            .points = {tube},
            .kind = kind,
            .speed = 40,
            .turnSpeed = 150,
            .lifetime = 6,
            .blast = {
                {20, 7}}}.Launch(unit, 0);
        // The limit of 4 s is shorter than the lifetime of 6, so a rocket that misses and merely
        // runs out of time fails here.
        EXPECT_TRUE(until([&] { return !rocket->isActive(); }, 4));
        pass(0.1);
        EXPECT_EQ(damageTaken(), 20);
    }
}

TEST_F(InfantryTest, AnInterceptorTakesItsTargetOutOfTheAir) {
    auto missile = world().create("Missile");
    missile->setPosition(ahead(40) + Up * 30.f);
    // It starts 30 beyond the missile at the same height and faces the player, so the missile lies
    // straight ahead of it.
    SpwamRocket(prefab("EnemyRocket"), missile, 0, 0, ahead(70) + Up * 30.f,
                lookRotation(ahead(0) - ahead(1)), false, 2, true, int(RocketKind::MiniRocket), 25, -1, 1);
    EXPECT_TRUE(until([&] { return !missile->isActive(); }, 2.5));
}

TEST_F(InfantryTest, ABlastHitsACarrierAndEachRiderOnceAndSparesItsOwnShooter) {
    auto carrier = dummy(groundAhead(30)), rider = dummy(groundAhead(30, 2)),
         far = dummy(groundAhead(30, 15));
    // The rider could be found twice, by itself and through its carrier. Both must end at 900; a
    // second count would leave 800.
    rider->object()->setParent(carrier->object());
    SpawmExplosion(prefab("BlastSmall"), 100, 6, carrier->object()->position(), true, 1);
    // This one goes off right in front of the player, well within its radius, and must still cost
    // him nothing.
    SpawmExplosion(prefab("BlastSmall"), 30, 6, ahead(1), true, 1);
    pass(0.1);
    EXPECT_EQ(carrier->Health, 900);
    EXPECT_EQ(rider->Health, 900);
    EXPECT_EQ(rider->DeadByExplosion, 0);
    EXPECT_EQ(far->Health, 1000);
    EXPECT_EQ(damageTaken(), 0);
}

TEST_F(InfantryTest, DamageFallsOffByRings) {
    auto ammunition = make<AmmoAttribute>();
    ammunition->RadiusDamageAreas = {ring(2, 50), ring(6, 10)};
    auto place = world().create("Place");
    auto blast = place->add<explosionForce>();
    blast->SetData(ammunition, 1, nullptr, nullptr);
    // The inner ring adds its damage in full: 100 + 50 = 150. In the outer one the sum shrinks
    // with distance: (100 + 10) × (1 - 3/6) = 55. Beyond both rings the 100 passed in comes back
    // unchanged.
    for (auto [away, damage] : {std::pair{1.f, 150}, {3, 55}, {7, 100}})
        EXPECT_EQ(blast->GetDamage(Right * away, 100), damage) << away;

    auto wreck = place->add<EnemyExplosion>();
    wreck->Init({ring(3, 100), ring(8, 40)}, true, nullptr, 7);
    // The inner ring includes its edge, so 3 still gives 100. Further out, 40 × (1 - 4/8) = 20,
    // which reaches 0 at the outer edge.
    for (auto [away, damage] : {std::pair{3.f, 100}, {4, 20}, {8, 0}, {9, 0}})
        EXPECT_EQ(wreck->GetDamage(Right * away, false), damage) << away;
}

TEST_F(InfantryTest, ASuicideAttackerTakesThePlayerAndHisNeighbourWithHim) {
    auto attacker = dummy(groundAhead(30)), neighbour = dummy(groundAhead(30, 3));
    auto charge = attacker->object()->add<EnemyExplosion>();
    charge->SuicideAttack = true;
    // A radius of 45 covers the neighbour 3 away and the player 30 away. With a single ring there
    // is no falloff, so both lose 30.
    charge->Init({ring(45, 30)}, true, nullptr, 0);
    charge->SetIsDead(true);
    pass(0.1);
    EXPECT_EQ(attacker->Health, 1000);
    EXPECT_EQ(neighbour->Health, 970);
    EXPECT_EQ(damageTaken(), 30);
}

// A truck with seats at 0, 2 and 4 to its side and a cargo of one wave of three riflemen; kills
// counts the deaths that the BotManager reports.
class CarrierTest : public InfantryTest {
protected:
    void SetUp() override {
        InfantryTest::SetUp();
        auto truck = world().create("Truck");
        truck->setPosition(groundAhead(50));
        carry = truck->add<EnemyCarry>();
        carry->positions = List<Ref<SceneObject>>::empty();
        for (int i = 0; i < 3; ++i) {
            carry->positions.add(world().create("Seat", truck.get()));
            carry->positions.last()->setLocalPosition(Right * float(2 * i));
        }
        auto three = make<BotSpawnConfig>();
        three->StatId = Rifleman;
        three->WeightCount = 3;
        cargo->BotStatConfig = {three};
        cargo->Amount = 1;
        BotManager::Instance()->SocketO_BotDie->AddListener([this](int, int, bool) { ++kills; });
    }
    static int soldiers() { return BotManager::Instance()->EnemyAmount(); }

    Ref<EnemyCarry> carry;
    Ref<CarryAttribute> cargo = make<CarryAttribute>();
    int kills = 0;
};

TEST_F(CarrierTest, WavesComeInTimeAndTheEndIsToldOnce) {
    int ends = 0;
    carry->SocketO_OutOfSpawn->AddListener([&] { ++ends; });
    cargo->Amount = 2;
    carry->Init({cargo});
    carry->SpawnBot();
    pass(1.2);
    EXPECT_EQ(soldiers(), 3);
    pass(4.1);
    EXPECT_EQ(soldiers(), 6);
    // This makes 15.8 s in all, just before the end is told; one more second must bring it exactly
    // once.
    pass(10.5);
    EXPECT_EQ(ends, 0);
    pass(1);
    EXPECT_EQ(ends, 1);
    // The cargo belongs to the configuration, so the carrier must count its waves elsewhere and
    // leave Amount alone.
    EXPECT_EQ(cargo->Amount, 2);
}

TEST_F(CarrierTest, ThoseShotOnTheirSeatsCountAndDoNotGetOut) {
    carry->Init({cargo});
    // Weak points count from 1 and seats from 0: points 1 and 2 empty seats 0 and 1, which leaves
    // positions[2].
    carry->OnTurnOffWeakPoint(1);
    carry->OnTurnOffWeakPoint(2);
    EXPECT_EQ(kills, 2);
    ASSERT_EQ(carry->tempPositions.size(), 1);
    EXPECT_EQ(carry->tempPositions[0], carry->positions[2]);
    carry->SpawnBot();
    pass(1.2);
    EXPECT_EQ(soldiers(), 1);
}

TEST_F(CarrierTest, ThoseAboardDieWithIt) {
    carry->Init({cargo});
    carry->SpawnBot();
    // Half a second in, the soldiers are not yet through getting out. The truck's death must count
    // all three and leave none standing.
    pass(0.5);
    carry->SetIsDead(true);
    pass(3);
    EXPECT_EQ(kills, 3);
    EXPECT_EQ(soldiers(), 0);
}

}
