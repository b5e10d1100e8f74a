// What the soldiers of the state graph are feared for.
#include "VehicleTest.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/EnemyVoice.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/weapon/Grenade.h"
#include "engine/navigation/NavAgent.h"
#include "engine/sound/SoundSource.h"

namespace game {
namespace {

using Soldiers = VehicleTest;

// Of those who burn or fire bullets; a rocket or a grenade is seen by itself.
TEST_F(Soldiers, EveryShotIsSeen) {
    constexpr int Rifleman = 1, Heavy = 4, HeavyRunner = 5, Flamer = 6, FlameThrower = 8, TroopCar = 16;
    // bullets holds the count seen in the frame before, so a shot shows as a drop by one. lookAt
    // is the game time at which the flash is to be checked, or 0 while no check is due.
    struct Gun {
        Ref<BotNetwork> unit;
        int bullets = 0, fired = 0, unseen = 0;
        double lookAt = 0;
    };
    std::vector<Gun> guns;
    startWithout("mission-34");
    for (int kind : {Rifleman, Rifleman, Rifleman, Heavy, HeavyRunner, Flamer, FlameThrower, TroopCar})
        guns.push_back({spawn(kind)});
    // The condition stays false, so the whole 90 seconds run and the result is of no use; what
    // counts is gathered in the guns.
    within(90, [&] {
        const double now = world().exactTime();
        for (auto& gun : guns) {
            auto& shooter = *gun.unit->state->Shooter;
            if (gun.lookAt && now >= gun.lookAt) {
                gun.unseen += !shooter.MuzzleFlash->isActive();
                gun.lookAt = 0;
            }
            // A unit with a weapon controller can lower its count without firing a bullet; such a
            // drop is not held against the flash.
            const bool throws = shooter.EnemyWeaponController && !shooter.GetFireABullet();
            // Only a drop by exactly one is a shot. A reload raises the count, and the first frame
            // compares with 0 - 1, so neither is taken for one.
            if (shooter.bullets == gun.bullets - 1 && !throws && !gun.unit->Dead) {
                ++gun.fired;
                gun.lookAt = now + 0.15;
            }
            gun.bullets = shooter.bullets;
        }
        return false;
    });
    for (auto& gun : guns) {
        EXPECT_GT(gun.fired, 2) << gun.unit->object()->name().str();
        EXPECT_EQ(gun.unseen, 0) << "of " << gun.fired << " of " << gun.unit->object()->name().str();
    }
}

TEST_F(Soldiers, TheRunnerShoutsOnceOnHisLastMetresAndGivesWayToNobody) {
    auto runner = bring("Soldier_Runner");
    auto& voice = *runner->object()->get<EnemyVoice>()->audioSource;
    auto& agent = *runner->Navigation()->navMeshAgent;
    int shouts = 0;
    float metres = 0;
    bool wasLoud = false;
    ASSERT_TRUE(within(60, [&] {
        // exchange stores the new state and returns the old one, so this holds just in the frame
        // in which the sound starts: quiet before, loud now.
        if (!std::exchange(wasLoud, voice.isPlaying()) && wasLoud && !runner->Dead) {
            ++shouts;
            metres = distance(placeOf(*runner), ahead(0));
            EXPECT_FALSE(agent.avoidsOthers);
        }
        return runner->Dead;
    }));
    EXPECT_EQ(shouts, 1);
    EXPECT_NEAR(metres, 17, 4);
    EXPECT_EQ(kills[int(EnemyType::Runner)], 1);
    EXPECT_EQ(UIBattleMedalManager::Instance()->BattleScore, 1);
}

TEST_F(Soldiers, TheMissileersRocketTurnsToThePlayer) {
    bring("Soldier_Missileer");
    float widest = 0;
    for (int shot = 0; shot < 3; ++shot) {
        Ref<Grenade> rocket;
        ASSERT_TRUE(within(60, [&] {
            for (auto& flying : world().findAll<Grenade>())
                if (flying->IsFlying()) rocket = flying;
            return bool(rocket);
        }));
        auto goal = PlayerManager::myPlayer->position();
        // The angle between the rocket's nose and the line to the player, soon after launch; the
        // widest of three shots is kept, as a single one may happen to point at him.
        widest =
            std::max(widest, angleBetween(rocket->object()->forward(), goal - rocket->object()->position()));
        // Set back for each rocket, or the damage of the one before would meet the condition at
        // once.
        damageTaken = 0;
        EXPECT_TRUE(within(10, [&] { return damageTaken > 0; }));
    }
    EXPECT_GT(widest, 5) << "they were aimed at him";
}

TEST_F(Soldiers, AnOutpostHoldsItsPlacesAndItsReserveStormsWhenTheOfficerHasFallen) {
    start("mission-47");
    wait(25);
    auto garrison = named("Bot_Taliban");
    ASSERT_GE(garrison.size(), 2u);
    std::vector<Vec3> places;
    for (auto& soldier : garrison) places.push_back(placeOf(*soldier));
    wait(10);
    for (size_t i = 0; i < places.size(); ++i) EXPECT_LT(distance(placeOf(*garrison[i]), places[i]), 1.5);

    // No runner may be there beforehand, or the three counted below would not prove that the
    // officer's fall brings them.
    EXPECT_TRUE(named("Soldier_Runner").empty());
    blast(*named("Soldier_Officer").at(0));
    EXPECT_TRUE(within(4, [] { return named("Soldier_Runner").size() == 3; }));
}

TEST_F(Soldiers, TheHeavyTakesHisBazookaBeforeHeFalls) {
    auto heavy = bring("Soldier_Heavy");
    auto& shooter = *heavy->state->Shooter;
    // The count of shots starts once he is firing, so the 20 seconds below do not include his way
    // in.
    ASSERT_TRUE(within(60, [&] { return shooter.MuzzleFlash->isActive(); }));
    int shots = 0;
    heavy->Fire->AddListener([&] { ++shots; });
    ASSERT_TRUE(within(20, [&] { return shows(heavy, "Launcher"); })) << shots << " shots";
    EXPECT_GE(shots, 4);
    EXPECT_EQ(launchedUntil<Grenade>([&] { return !shows(heavy, "Launcher"); }), 1);
}

}
}
