/*
 * Tests of falling bullets, rockets, the lock and boosters, fired with real key presses at spawned
 * units, and of enemy trails taken from the pool. A tap starts a shot, time passes while the
 * projectile flies, and the unit's health or the Grenade found in the world tells the result.
 * Weapon records are changed in place to make a flight predictable, so each test sets the values
 * it relies on.
 */
#include "battle/effects/PooledObjects.h"
#include "battle/enemies/tanks/PlainTank.h"
#include "battle/hud/weapon/UIRocketLock.h"
#include "battle/weapon/BaseTurret.h"
#include "battle/weapon/Grenade.h"
#include "battle/weapon/LocalRPG.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Ammunition.h"
#include "tests/battle/player/PlayerTest.h"

// What flies from the player's weapons, against real units.
namespace game {
namespace {

class ProjectilesTest : public PlayerTest {
protected:
    static constexpr int Jeep = 15;
    LocalWeapon& held() { return *player().PlayerInventory->currentWeapon; }
    LocalWeapon& launcher() { return *player().PlayerInventory->secondWeapon; }
    // A frame down and a frame up, so the next tap counts as a new press.
    void tap(Key key) {
        Input::get().keyDown(key);
        frame();
        Input::get().keyUp(key);
        frame();
    }
};

TEST_F(ProjectilesTest, AFallingBulletTakesItsTimeAndHitsWhoeverStandsInItsArc) {
    auto bullet = world().createTemplate("Bullet");
    bullet->add<ObjectPool_Effect>();
    bullet->add<Grenade>()->isResizeWithFOV = true;
    auto& rifle = held();
    rifle.isBulletDrop = true;
    rifle.projectile = bullet;
    rifle.projectilePos = shooter().cameraTransform;
    // Without spread and recoil the shot goes exactly where it is aimed, which the arithmetic of
    // the arc needs.
    rifle.spreadNormal = rifle.recoilNormal = 0;
    auto unit = dummy(50);
    auto hurts = [&](Vec3 aim) {
        const int before = unit->Health;
        aimAt(aim);
        tap(Key::MouseLeft);
        // Only two frames have passed here, too few for a bullet that needs half a second, so a
        // loss now means a ray.
        const bool atOnce = unit->Health < before;
        pass(1);
        return atOnce ? "at once" : unit->Health < before ? "later" : "never";
    };
    const Vec3 chest = unit->legal->position();
    EXPECT_STREQ(hurts(chest), "at once") << "without a record of its ammunition it fires rays";

    rifle.ammoAttribute = make<AmmoAttribute>();
    rifle.ammoAttribute->MaxVelocity = 100;
    // At 100 metres a second, 50 metres take 0.5 seconds, and the fall is 24 * 0.5 * 0.5 / 2 = 3
    // metres. Aiming at the chest passes below it, and aiming 3 metres higher hits.
    rifle.ammoAttribute->Gravity = 24;  // it falls three metres on its way
    rifle.ammoAttribute->Step = 0.02f;
    EXPECT_STREQ(hurts(chest), "never");
    EXPECT_STREQ(hurts(chest + Up * 3.f), "later");
}

TEST_F(ProjectilesTest, RocketsHitACentredTankOneAfterTheOther) {
    constexpr int Tank = 23;
    auto tank = spawn(Tank, ahead(80));
    pass(0.5);
    tank->object()->get<TankMove>()->setEnabled(false);
    tank->object()->get<NavAgent>()->setEnabled(false);
    // Enough to outlive four rockets, so each shot can be judged by the same tank.
    tank->Health = 1000000;
    launcher().ammoAttribute->TargetAngle = 0;  // none corrects the player's aim
    // Aimed once for all four shots: a launch that left the view displaced would make a later
    // rocket miss.
    aimAt(tank->legal->position());
    for (int shot = 1; shot <= 4; ++shot) {
        const int before = tank->Health;
        tap(Key::Space);
        EXPECT_TRUE(until([&] { return tank->Health < before; }, 3)) << "rocket " << shot;
        pass(4);  // it reloads
    }
}

TEST_F(ProjectilesTest, TheLockMarksWhatAGuidedRocketGoesFor) {
    auto lock = world().find<UIRocketLock>();
    auto jeep = spawn(Jeep);
    pass(1);
    auto isMarked = [&](float degreesBeside) {
        app::turnView(app::wayTo(jeep->legal->position()) + Vec2(degreesBeside, 0));
        // Gives the lock time to find or lose its unit after the turn.
        pass(0.2);
        return lock->marker->isActive();
    };
    // Ten degrees outside the angle the launcher accepts, so nothing may be marked.
    EXPECT_FALSE(isMarked(launcher().ammoAttribute->TargetAngle + 10));
    ASSERT_TRUE(isMarked(2));
    EXPECT_LT(distance(Vec2(lock->marker->position()),
                       Vec2(shooter().MainCamera->toScreen(jeep->legal->position()))),
              30);
    tap(Key::C);
    EXPECT_FALSE(isMarked(2)) << "rockets fly straight now";
    tap(Key::C);
    ASSERT_TRUE(isMarked(2));
    tap(Key::Space);
    // The rocket has to take over the very unit the marker showed, not search again with another
    // result.
    EXPECT_EQ(world().find<Grenade>()->targetBotNet, jeep);
}

TEST_F(ProjectilesTest, ARocketTakesItsDamageWhateverItsWarhead) {
    const std::pair<const char*, float> warheads[] = {{"bonusrocket", 1},
                                                      {"bonusrocketelectric", 1},
                                                      {"bonusrocketslow", 0.9f},
                                                      {"bonusrocketexplosion", 1.25f}};
    for (auto [pickup, share] : warheads) {
        auto unit = dummy(40, 100000);
        int taken = 0;
        // Keeps the largest single loss, as a warhead may hurt in several portions and the
        // comparison concerns the main one.
        unit->DamageGet->AddListener([&](int damage) { taken = std::max(taken, damage); });
        shooter().OnAutoPickup(pickup, nullptr, 1);
        // The pickup may have to be loaded first, and a tap during the reload would fire nothing.
        ASSERT_TRUE(until([&] { return launcher().currentAmmo > 0 && !launcher().CR_running; }));
        aimAt(unit->legal->position());
        // The rocket starts beside the eye and flies parallel to the view, so aiming at the unit
        // less this offset brings it to the unit itself. The first aimAt is needed because the
        // launcher turns with the view and the offset with it.
        const Vec3 besideTheEye = launcher().projectilePos->position() - ahead(0);  // it flies along the view
        aimAt(unit->legal->position() - besideTheEye);
        tap(Key::Space);
        pass(1);
        EXPECT_NEAR(float(taken), share * launcher().damage, 0.05f * launcher().damage) << pickup;
        // Removed so that it cannot catch the next round's rocket or blast.
        unit->object()->setActive(false);
    }
}

TEST_F(ProjectilesTest, ABoosterShowsOnTheLauncherAndFliesWithItsRocketsWhileItLasts) {
    auto looks = launcher().object()->getBelow<EffectOnRocket>();
    auto shown = [&] {
        std::string names;
        // Joins the names of all active looks, so a single name also proves that the previous
        // booster's look is off.
        for (auto& look : looks->EffectList) names += look->isActive() ? look->name().str() : "";
        return names;
    };
    pass(0.6);
    shooter().OnAutoPickup("bonusrocketslow", nullptr, 3);
    EXPECT_EQ(shown(), "Frost");
    shooter().OnAutoPickup("bonusrocketelectric", nullptr, 3);
    EXPECT_EQ(shown(), "Spark");
    tap(Key::Space);
    EXPECT_EQ(world().find<Grenade>()->effectType, EffectType::Electricity);

    // The weapons are put away while he is dead: what ends meanwhile still shows, until the next booster
    // does.
    InfoExtensions::TakeDamage(7, 1000, DamageSlot::Body);
    // Shortens the booster so that it runs out during the 0.2 seconds he is dead.
    shooter().EffectTime = 0.1f;
    pass(0.2);
    InfoExtensions::Respawn(1);
    pass(0.6);
    EXPECT_EQ(shown(), "Spark");
    shooter().OnAutoPickup("bonusrocketslow", nullptr, 3);
    EXPECT_EQ(shown(), "Frost");
}

TEST_F(ProjectilesTest, AnEnemysTrailFacesThePlayerForASecondOrUntilItsOwnerGoes) {
    auto original = world().createTemplate("Trail");
    original->add<DunecrestBulletTrail>();
    auto& pool = *ObjectPool::Instance();
    auto trail = pool.PopFromPool(original);
    trail->setPosition(ahead(30));
    pass(0.9);
    EXPECT_LT(angleBetween(trail->forward(), ahead(0) - ahead(30)), 1);
    pass(0.2);
    // Asks for the trail's own flag, which does not depend on a parent. Its second is over after
    // 1.1 seconds.
    EXPECT_FALSE(trail->isSelfActive());

    ASSERT_EQ(pool.PopFromPool(original), trail);
    auto owner = world().create("Owner");
    trail->setParent(owner.get());
    pass(0.5);
    EXPECT_TRUE(trail->isActive()) << "each use has its own second";
    // The trail's second is only half over, so it is the owner's going that must send it back.
    owner->setActive(false);
    pass(0.05);
    // Getting the same object proves that it returned to the pool and was not merely hidden along
    // with its owner.
    EXPECT_EQ(pool.PopFromPool(original), trail);
}

}
}
