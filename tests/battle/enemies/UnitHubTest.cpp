/*
 * Checks how a unit takes damage: fading in, dying, weak points, regeneration, poison, the choice
 * of its fall and the bars above it. The fixture spawns one unit and gives it 200 health in its
 * stats. A test that changes those stats or adds weak points or bars does so first and then calls
 * beginLife(), which starts the unit anew with them. After that the hit() helpers deal the damage,
 * and the listeners, health and scene objects show the outcome.
 */
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/shared/HealthBars.h"
#include "config/model/Damage.h"
#include "config/model/Skills.h"
#include "engine/assets/Assets.h"
#include "engine/physics/Collider.h"
#include "engine/view/ModelRenderer.h"
#include "tests/support/battle/BattleTest.h"

namespace game {

// A rifleman of 200 health who stands still, with what a test adds to him.
class UnitHubTest : public BattleTest {
protected:
    Ref<BotNetwork> unit;
    Ref<EnemyStats> stats;

    void SetUp() override {
        step = 0.05;
        startEmpty();
        unit = spawn(1);
        ASSERT_TRUE(unit);
        stats = unit->Stats();
        stats->health = 200;
        stats->Weaknesses = List<Ref<WeakPointAttribute>>::empty();
    }
    void beginLife() {
        // Hiding and showing the unit makes it begin its life again, now with the changed stats.
        // Its AI is then switched off, so that it stays where it is.
        unit->object()->setActive(false);
        unit->object()->setActive(true);
        unit->state->aiActive = false;
        pass(0.3);
    }
    // The member pointer picks which flag is set, and so what breaking the point does to the unit.
    // Hide is set as well, so a broken point disappears.
    Ref<WeakPointAttribute> weakPoint(const char* name, bool WeakPointAttribute::* kind) {
        auto point = make<WeakPointAttribute>();
        point->Name = name;
        point->MaxHealth = 20;
        point->Hide = (*point).*kind = true;
        stats->Weaknesses.add(point);
        unit->health = unit->object()->getOrAdd<EnemyHealth>();
        // The collider goes into a second list beside the one in the stats. Both are filled in the
        // same order, so that an index means the same point in each.
        unit->health->Weaknesses.add(world().create(name, unit->object())->add<BoxCollider>());
        return point;
    }
    template <class T> Ref<T> addBar(const char* name) {
        return instantiate(resources().load<SceneObject>(name), unit->object())->get<T>();
    }
    void hit(int damage) { unit->BotTakeDamage(true, 1, damage, false); }
    void hit(const Ref<WeakPointAttribute>& point, int damage) {
        unit->BotTakeDamage(point, 1, damage, Vec3(0), false);
    }
};

TEST_F(UnitHubTest, AUnitFadesInAtItsHouseAndIsNeverLeftHalfSeen) {
    auto opacity = [&] { return unit->object()->getBelow<ModelRenderer>(true)->color("_TintColor").a; };
    EXPECT_EQ(opacity(), 0);
    pass(0.3);
    EXPECT_GT(opacity(), 0);
    EXPECT_LT(opacity(), 1);
    unit->object()->setActive(false);  // its next life may begin aboard a carrier
    // Hiding the unit in the middle of its fade must restore full opacity, or its next user could
    // stay half transparent.
    EXPECT_EQ(opacity(), 1);
    unit = spawn(1);
    pass(1);
    EXPECT_EQ(opacity(), 1);
}

TEST_F(UnitHubTest, AUnitDiesOnceAndDoesNotFlinchThen) {
    beginLife();
    int deaths = 0, flinches = 0;
    std::vector<int> healths;
    unit->IsDead->AddListener([&](bool) { ++deaths; });
    unit->SocketO_HealthChanged->AddListener([&](int health) { healths.push_back(health); });
    for (auto& flinch : {unit->IsHit1, unit->IsHit2}) flinch->AddListener([&] { ++flinches; });
    // 200 - 195 leaves 5, the next 7 brings it to 0 and not to -2, and the last hits a dead unit.
    // So there are two reports of health, one death, and a flinch from the first hit only.
    for (int damage : {195, 7, 7}) hit(damage);
    EXPECT_EQ(healths, (std::vector{5, 0}));
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(flinches, 1);
}

TEST_F(UnitHubTest, BrokenWeakPointsStopDisarmAndKill) {
    auto left = weakPoint("Left", &WeakPointAttribute::Move),
         right = weakPoint("Right", &WeakPointAttribute::Move);
    auto gun = weakPoint("Gun", &WeakPointAttribute::Fire),
         tank = weakPoint("Tank", &WeakPointAttribute::Explosion);
    right->Respawn = true;
    right->TimeRespawn = 2;
    beginLife();
    // The point holds 20, so of the two hits of 50 only 20 reach the unit: 200 becomes 180. A
    // broken point passes nothing on.
    hit(left, 50);
    hit(left, 50);
    EXPECT_EQ(unit->Health, 180);
    EXPECT_FALSE(unit->object()->find("Left")->isActive());
    // One of the two points that carry it is still whole; it has to lose both before it stops.
    EXPECT_TRUE(unit->Navigation()->IsMove);
    hit(right, 20);
    EXPECT_FALSE(unit->Navigation()->IsMove);
    EXPECT_TRUE(unit->shooter->IsFire);
    hit(gun, 20);
    EXPECT_FALSE(unit->shooter->IsFire);

    // The right point returns 2 s after it broke, and the ability to move returns with it.
    pass(2.1);
    EXPECT_TRUE(unit->Navigation()->IsMove);
    EXPECT_TRUE(unit->object()->find("Right")->isActive());
    hit(tank, 20);
    EXPECT_TRUE(unit->Dead);
    pass(2.1);
    // Asks for the point's own switch, which does not depend on whether the dead unit above it is
    // hidden.
    EXPECT_FALSE(unit->object()->find("Right")->isSelfActive());
}

TEST_F(UnitHubTest, RegenerationEndsAtFullHealth) {
    stats->HPRestoreDelay = stats->HPRestoreInterval = 1;
    stats->HPRestoreTotal = 30;
    stats->HPRestorePerTick = 15;
    beginLife();
    // 175 is left. After the delay of 1 s one tick of 15 makes it 190. The hit of 10 then leaves
    // 180, and two more ticks would give 210, so the last one has to stop at 200.
    hit(25);
    pass(1.5);
    EXPECT_EQ(unit->Health, 190);
    hit(10);  // prolongs it
    pass(5);
    EXPECT_EQ(unit->Health, 200);
    EXPECT_FALSE(unit->isRestoringHP);
}

TEST_F(UnitHubTest, PoisonTicksEachSecondAndTellsOfItsKill) {
    beginLife();
    auto poison = make<SkillPoison>();
    poison->Health = 50;
    poison->Time = 2.5f;
    int kills = 0;
    // Each dose takes three ticks of 50. The first leaves 200 - 150 = 50; the second kills with
    // its first tick, and the ticks that would follow must not report the kill again.
    for (int left : {50, 0}) {
        unit->BotTakePoison(poison, [&](Ref<BotNetwork>) { ++kills; });
        pass(4.5);
        EXPECT_EQ(unit->Health, left);
    }
    EXPECT_EQ(kills, 1);
}

TEST_F(UnitHubTest, TheSideOfABlastChoosesTheFall) {
    // With no rotation the directions of the world are also the unit's own front, right, back and
    // left.
    unit->object()->setRotation(NoRotation);
    // The styles lie 0.999 apart, starting from 3 in front and going round by the right.
    std::pair<Vec3, float> cases[] = {{Forward, 3}, {Right, 3.999f}, {-Forward, 4.998f}, {-Right, 5.997f}};
    for (auto [side, style] : cases) {
        unit->GetDeadByExplosionType(unit->object()->position() + side * 4.f, 0);
        EXPECT_NEAR(unit->DeadByExplosion, style, 0.002f);
    }
}

TEST_F(UnitHubTest, BarsShowAHitForThreeSecondsUnlessTheUnitIsLow) {
    stats->lowHealthPercent = 0.3f;
    auto plain = addBar<EnemyHealthBar>("UnitHealthBar");
    auto segmented = addBar<HealthBarController>("SegmentedHealthBar");
    segmented->numberHealthBar = List<HealBarValue>::of(2);
    // The first segment stands for 30% of 200, which is 60 health, and the second for the other
    // 140.
    segmented->numberHealthBar[0].ratioOfHP = 30;
    segmented->numberHealthBar[1].ratioOfHP = 70;
    beginLife();
    EXPECT_FALSE(plain->bar->isActive());
    hit(100);
    EXPECT_EQ(plain->fill->localScale().x, 0.5f);
    // At 100 health the first segment's 60 are untouched and 40 of the second's 140 remain. A full
    // segment has the scale 13.
    EXPECT_NEAR(segmented->curentBar->object()->localScale().x, 13 * 40 / 140.f, 0.001f);
    pass(3.1);
    EXPECT_FALSE(plain->bar->isActive());
    EXPECT_EQ(segmented->notiBar->object()->localScale().x, segmented->curentBar->object()->localScale().x);
    // 60 of 200 is exactly the limit of 0.3, which already counts as low: the plain bar stays on,
    // while the segmented one still goes after its three seconds.
    hit(40);
    pass(3.1);
    EXPECT_TRUE(plain->bar->isActive());
    EXPECT_FALSE(segmented->healthBarTrans->isActive());
}

}
