/*
 * Tests of what a shot does once it is fired: damage by armour and tag, hits that are refused,
 * statistics, kill scores, the bullet camera, pickups and thermal vision. Many call HandleHit with
 * a ShotHit built by hand, which takes the damage and writes the outcome back into the hit; others
 * go through Fire or FireBullet to include the ray or the counting. The tests of scores and of the
 * camera are sequences in which each step depends on the chain or waiting time left by the one
 * before.
 */
#include "battle/gauges/UIRemotePlayerInfo.h"
#include "battle/hud/weapon/BattleWidgets.h"
#include "battle/loot/ObjectPool_Pickup.h"
#include "battle/player/LastKill.h"
#include "battle/player/LocalBulletTrail.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/CameraManager.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Damage.h"
#include "config/rules/Find.h"
#include "engine/view/Camera.h"
#include "engine/view/Scenery.h"
#include "tests/battle/player/PlayerTest.h"

namespace game {
namespace {

using ShooterTest = PlayerTest;

TEST_F(ShooterTest, ArmourAndScalesDecideWhatAHitTakes) {
    using Weaknesses = List<Ref<WeakPointAttribute>>;
    auto engine = make<WeakPointAttribute>();
    engine->Name = "BodyZone";
    engine->Armor = 10;
    engine->DamageScale = 1.5f;
    struct Case {
        const char *rule, *tag;
        int piercing, expected;
        Weaknesses weaknesses = nullptr;
        float bodyScale = 0, totalScale = 1;
    };
    // Piercing is the percentage of armour ignored. Head: 100 - 20 * 0.5 = 90, and at 150 percent
    // the armour turns into +10. Body: armour comes first, (100 - 15) * 0.33 = 28.05, rounded up
    // to 29. A weak point scales first: 100 * 1.5 - 10 * 0.5 = 145. The unit's own scale gives
    // 33.9, cut to 33.
    const Case cases[] = {
        {"half of the head's 20 is pierced", "Head", 50, 90},
        {"full piercing cancels armour", "Head", 100, 100},
        {"more than that adds damage", "Head", 150, 110},
        {"armour leaves at least 1", "Eye", 1, 1},
        {"the body's scale rounds up", "Body", 50, 29, nullptr, 0.33f},
        {"without weak points the body's armour counts", "Enemy", 50, 85, nullptr, 0.33f},
        {"with an empty list none does", "Enemy", 50, 100, Weaknesses::empty()},
        {"a weak point has its own", "WeakPoint", 50, 145, {engine}},
        {"other tags have none; the unit's scale truncates", "glass", 50, 33, nullptr, 0, 0.339f},
    };
    auto unit = dummy(30);
    auto stats = unit->Stats();
    stats->armorHead = 20;
    stats->armorEye = 500;
    stats->armorBody = 30;
    for (auto& c : cases) {
        unit->Health = 1000;
        unit->totalDamageScale = c.totalScale;
        stats->Weaknesses = c.weaknesses;
        stats->BodyScaleDamage = c.bodyScale;
        ShotHit hit{.dam = 100,
                    .m_TargetCollider = zone(unit, "BodyZone"),
                    .weapon = gun(),
                    .PiercingArmorPower = c.piercing};
        // The tag alone selects the rule; the same collider serves all rows.
        hit.m_TargetCollider->object()->setTag(c.tag);
        EXPECT_TRUE(shooter().HandleHit(hit)) << c.rule;
        // HandleHit replaces the 100 with the damage left after armour and scales.
        EXPECT_EQ(hit.dam, c.expected) << c.rule;
        // The unit's own health is compared just for rows without weak points.
        if (!count(c.weaknesses)) EXPECT_EQ(unit->Health, 1000 - c.expected) << c.rule;
    }
}

TEST_F(ShooterTest, ARadarIsHitAtItsDish) {
    auto radar = spawn(69, ahead(30));
    const int before = radar->Health;
    // Aims at the dish itself, as it is the part whose hit must reach the radar's health.
    aimAt(radar->object()->findAnywhereBelow("Dish")->position());
    Input::get().press(Key::MouseLeft);
    EXPECT_TRUE(until([&] { return radar->Health < before; }, 1));
}

TEST_F(ShooterTest, OnlyAProjectileThatPassedAWallLosesDamageToIt) {
    auto unit = dummy(30);
    auto head = zone(unit, "HeadZone");
    gun()->PiercingWallPower = 50;
    shooter().damage = 40;
    aimAt(head->object()->position());
    shooter().Fire(0, gun(), false, 1);
    // In the head the 40 count double. The second hit passed a wall and the gun keeps 50 percent,
    // so it takes 40 instead of 80.
    EXPECT_EQ(unit->Health, 1000 - 80);
    const Vec3 point = head->object()->position();
    shooter().FireBullet(0, gun(), false, {point, Up, 30, head}, true, true, point);
    EXPECT_EQ(unit->Health, 1000 - 80 - 40);
}

TEST_F(ShooterTest, TheShownAccuracyCountsBulletsAlsoThoseThatKill) {
    auto unit = dummy(30);
    auto head = zone(unit, "HeadZone");
    const Vec3 point = head->object()->position();
    shooter().damage = 40;
    shooter().FireBullet(0, gun(), false, {point, Up, 30, head}, false, true, point);  // a projectile's
    // Less than the 80 of a head shot, so this bullet kills.
    unit->Health = 50;
    aimAt(point);
    shooter().Fire(0, gun(), false, 1);
    EXPECT_LT(unit->Health, 1);
    aimAt(point + Up * 50.f);
    shooter().Fire(0, gun(), false, 1);
    // Three shots, two counted: the projectile is left out, the killing bullet counts as fired and
    // on target, and the one aimed 50 metres too high just as fired.
    EXPECT_EQ(Config::PlayerStats->BulletsFired, 2);
    EXPECT_EQ(Config::PlayerStats->BulletsOnTarget, 1);
}

TEST_F(ShooterTest, FriendsTheDeadAndTheShooterItselfTakeNothing) {
    auto ally = dummy(30), fallen = dummy(30), self = dummy(30);
    ally->Stats()->IsFriend = true;
    fallen->Dead = true;
    // The third unit is refused for another reason than the first two: the hit carries its own id
    // as the shooter's.
    for (auto& unit : {ally, fallen, self}) {
        ShotHit hit{.dam = 50,
                    .m_TargetCollider = zone(unit, "BodyZone"),
                    .shooterIsPlayer = unit != self,
                    .shooterID = unit->Id()};
        EXPECT_FALSE(shooter().HandleHit(hit));
        EXPECT_EQ(unit->Health, 1000);
    }
}

TEST_F(ShooterTest, AFriendsTagFallsWithHim) {
    constexpr int Ally = 63;
    auto soldier = spawn(Ally, ahead(10));
    pass(0.2);
    EXPECT_TRUE(soldier->UIPlayerInfo->isRunning());
    // Far more than its health, so the soldier dies of it; the tag has to stop by the next frame.
    soldier->BotTakeDamage(false, 7, 9999, false);
    frame();
    EXPECT_FALSE(soldier->UIPlayerInfo->isRunning());
}

TEST_F(ShooterTest, KillsScoreByDistanceChainAndZone) {
    auto bonus = [](MedalType medal) { return UIBattleMedalManager::GetMedal_BonusBattleScore(medal); };
    const int kill = bonus(MedalType::KillOne), head = bonus(MedalType::Headshot);
    // Were either bonus 0, the sums below would agree without proving anything.
    ASSERT_GT(kill * head, 0);
    auto score = [&](float metres, DamageSlot slot) {
        // Each call kills a new unit of 30 health with a hit of 90, so each is one more kill in
        // the chain.
        ShotHit hit{.dam = 90, .m_TargetCollider = zone(dummy(metres, 30), "BodyZone"), .slot = slot};
        shooter().HandleHit(hit);
        return LastKill::KillScore;
    };
    EXPECT_EQ(score(150.5f, DamageSlot::Body), 2 * kill);
    EXPECT_TRUE(LastKill::CanShowKillScore);
    // Counts the health that was there to take, 30, not the 90 of the hit.
    EXPECT_EQ(Config::PlayerStats->EffectiveDamage, 30);

    EXPECT_EQ(score(60, DamageSlot::Head), kill + bonus(MedalType::KillTwo) + head);
    EXPECT_FALSE(LastKill::CanShowKillScore);
    score(60, DamageSlot::Head);
    // More than ten seconds without a kill end the chain, while the count of head shots goes on:
    // the next is the third and brings 1.2 times the bonus, cut to a whole number.
    pass(10.1);
    EXPECT_EQ(score(60, DamageSlot::Head), kill + int(1.2f * float(head)))
        << "the third in the head, in a new chain";
    // The kill above was the first of the new chain; these are the second to the eighth.
    for (int i = 2; i < 9; ++i) score(60, DamageSlot::Body);
    EXPECT_EQ(score(60, DamageSlot::Body), kill) << "the ninth ends the chain";
}

TEST_F(ShooterTest, TheBulletCameraHaltsTheBattleAndAlwaysLetsItGoOn) {
    Config::SetToggleBulletTrailSetting(true);
    const Vec3 far = ahead(100);
    // Refused for a body hit, and in the next line for a head hit at 30 metres; a head hit at 100
    // qualifies.
    EXPECT_FALSE(shooter().ShowBulletCam(DamageSlot::Body, far, true, false, false, gun()));
    EXPECT_FALSE(shooter().ShowBulletCam(DamageSlot::Head, ahead(30), true, false, false, gun()));
    ASSERT_TRUE(shooter().ShowBulletCam(DamageSlot::Head, far, true, false, false, gun()));
    EXPECT_EQ(world().timeScale(), 0);
    EXPECT_NE(Camera::main(), shooter().MainCamera);
    EXPECT_FALSE(CameraManager::Instance()->HitTarget);
    ASSERT_TRUE(until([] { return CameraManager::Instance()->HitTarget; }, 3));
    // HitTarget turns true while time is still halted. Anything waiting for it must not assume
    // that the battle runs again.
    EXPECT_EQ(world().timeScale(), 0) << "the victim falls while the camera still looks";
    ASSERT_TRUE(until([] { return world().timeScale() == 1; }, 3));
    EXPECT_EQ(Camera::main(), shooter().MainCamera);
    EXPECT_FALSE(shooter().ShowBulletCam(DamageSlot::Head, far, true, false, false, gun())) << "too soon";

    constexpr int Jeep = 15;
    ASSERT_TRUE(shooter().ShowBulletCam(far, Jeep, false, false, gun())) << "a boss does not wait";
    auto trail = world().find<LocalBulletTrail>();
    EXPECT_TRUE(trail->IsVehicle);
    CameraManager::Instance()->Enable(false);  // skipped
    EXPECT_FALSE(trail->isRunning());
    // Stopping early must also return the trail to the pool, or it would be lost for the next
    // shot.
    EXPECT_EQ(ObjectPool::Instance()->FindInContainer(trail->Prefab)->size(), 1u);

    // Clears the waiting time. The trail that showed a vehicle is used again, so the flag must be
    // reset for a soldier.
    shooter().TimeShow = 0;
    ASSERT_TRUE(shooter().ShowBulletCam(DamageSlot::Head, far, true, false, false, gun()));
    EXPECT_FALSE(trail->IsVehicle);
}

TEST_F(ShooterTest, AWidgetShowsByHowMuchRewardsAreMultiplied) {
    auto label = world().create("Scale")->add<Label>();
    label->object()->add<UIScaleReward>()->myText = label;
    frame();
    EXPECT_EQ(label->text(), "1");
}

TEST_F(ShooterTest, PickupsAreCollectedByShootingThem) {
    auto shoot = [&](const char* name, int value) {
        auto pickup = ObjectPool::Instance()->PopFromPool(resources().load<SceneObject>(name));
        pickup->get<ObjectPool_Pickup>()->CustomValue = value;
        pickup->setPosition(ahead(20) + Up * 4.f);
        // The pickup may move after it appears, so its collider is located after this wait.
        pass(1.1);
        auto collider = pickup->getBelow<Collider>();
        aimAt(collider->object()->toWorld(collider->center()));
        shooter().Fire(0, gun(), false, 1);
        EXPECT_FALSE(pickup->isActive()) << name;
    };
    InfoExtensions::TakeDamage(7, 60, DamageSlot::Body);
    shoot("HealthBonus", 25);
    // 100 - 60 + 25 = 65.
    EXPECT_EQ(InfoExtensions::GetHealth(), 65);

    int ends = 0;
    shooter().SocketO_OnEndRocketBuster->AddListener([&] { ++ends; });
    shoot("SlowRocketBonus", 3);
    // Together with the three seconds below this brackets the end of the effect between 29 and 32
    // seconds, and the end may be announced once.
    pass(29);
    EXPECT_EQ(shooter().GetCurrentEffect(), EffectType::Frozen);
    pass(3);
    EXPECT_EQ(shooter().GetCurrentEffect(), EffectType::None);
    EXPECT_EQ(ends, 1);

    // 65 - 70 is below zero, so he is dead when the healing arrives.
    InfoExtensions::TakeDamage(7, 70, DamageSlot::Body);
    shooter().OnAutoPickup("bonushp", nullptr, 50);
    EXPECT_TRUE(InfoExtensions::IsDead()) << "the dead are not healed";
}

TEST_F(ShooterTest, ThermalVisionTakesTheFogAwayOnlyWhileItLasts) {
    shooter().ToggleThermal(true);
    EXPECT_TRUE(shooter().MainCamera->thermal);
    EXPECT_FALSE(Scenery::get().fog);
    // Thermal vision is still on here, so disabling the shooter has to restore the scene's fog
    // itself.
    shooter().setEnabled(false);
    EXPECT_TRUE(Scenery::get().fog);
}

}
}
