// Parts that a template may add to a unit, tried on a rifleman.
#include "battle/enemies/infantry/EnemyShooter.h"
#include "battle/enemies/shared/EnemyCarry.h"
#include "battle/enemies/shared/EnemyDrop.h"
#include "battle/enemies/shared/EnemyMove.h"
#include "battle/enemies/shared/EnemyParts.h"
#include "battle/enemies/shared/FireAnimationEvents.h"
#include "battle/enemies/shared/ScriptedUnits.h"
#include "battle/enemies/shared/StateGraph.h"
#include "config/model/Damage.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "tests/battle/infantry/InfantryTest.h"

namespace game {

class AddOnsTest : public InfantryTest {
protected:
    // Added while the unit is hidden, so that it has its fields before it runs.
    template <class T, class Fill> Ref<T> add(BotNetwork& unit, Fill fill) {
        unit.object()->setActive(false);
        auto part = unit.object()->add<T>();
        fill(*part);
        unit.object()->setActive(true);
        return part;
    }
    static Ref<SceneObject> partOf(BotNetwork& unit) { return world().create("Part", unit.object()); }
    Ref<BotNetwork> rider(const Ref<SceneObject>& carrier) {
        auto unit = dummy(groundAhead(40));
        unit->Navigation()->EnableNavMeshAgent(false);
        unit->object()->setParent(carrier.get());
        unit->object()->setLocalPosition(Vec3(0));
        return unit;
    }
    static float heightOf(const BotNetwork& unit) {
        Vec3 place = unit.object()->position();
        return place.y - TUtilities::GroundBelow(place + Up * 2.f, 100, 1 << Layers::Default).value().y;
    }
};

TEST_F(AddOnsTest, ARiderWhoIsKilledFallsStraightDownOrIsThrownForward) {
    auto helicopter = world().create("Helicopter");
    helicopter->setPosition(groundAhead(30) + Up * 15.f);
    helicopter->lookAt(TUtilities::SetPosY(ahead(0), helicopter->position().y));
    using enum EnemyDrop::DropType;
    for (auto [type, metres] : {std::pair{HeliMH6, 0.f}, {MH6Explosion, 12.f}}) {
        auto unit = rider(helicopter);
        unit->object()->setLocalRotation(NoRotation);
        unit->object()->get<D_DeadByExplosion>()->setEnabled(false);
        unit->object()->add<EnemyDrop>()->SetDropType(type);
        TUtilities::ForceKill(unit);
        ASSERT_TRUE(until([&] { return !unit->object()->get<EnemyDrop>(); }, 3));
        EXPECT_FALSE(unit->object()->parent());
        EXPECT_NEAR(heightOf(*unit), 0, 0.1);
        EXPECT_NEAR(helicopter->toLocal(unit->object()->position()).z, metres, 0.1);
    }
}

TEST_F(AddOnsTest, APassengerJumpsForTwoSecondsAndThenWalksOff) {
    auto carrier = world().create("Carrier");
    carrier->setPosition(groundAhead(60));
    auto unit = rider(carrier);
    unit->Navigation()->SetMovePoint(groundAhead(30));
    unit->object()->add<EnemyJump>()->SetJump();
    pass(1.9);
    EXPECT_TRUE(unit->object()->parent());
    pass(2.5);
    EXPECT_FALSE(unit->object()->parent());
    EXPECT_GT(distance(unit->object()->position(), carrier->position()), 3);
}

TEST_F(AddOnsTest, AUnitGathersSpeedAndBrakesBeforeItsGoal) {
    auto unit = dummy(groundAhead(60));
    add<EnemyAcceleration>(*unit, [&](auto& part) { part.bot = unit; });
    auto navigation = unit->Navigation();
    navigation->SetMoveSpeed(6, false);
    navigation->SetMoveDestination(groundAhead(25), true, true);
    pass(0.1);
    EXPECT_NEAR(navigation->navMeshAgent->speed, 2.3, 0.2);
    pass(1.4);
    EXPECT_EQ(navigation->navMeshAgent->speed, 6);
    ASSERT_TRUE(until([&] { return navigation->CanStopByDistance(); }, 20));
    EXPECT_LT(navigation->navMeshAgent->speed, 5);
}

TEST_F(AddOnsTest, AClipFiresAnAttackAndThrowsTheBombThatTheUnitHolds) {
    auto unit = dummy(groundAhead(30), 1000, Grenadier);
    auto events = add<EnemyFireAnimationEvent>(*unit, [&](auto& part) {
        part.bot = unit;
        part.fireAudioSource = {nullptr};
        part.MuzzleFlash = partOf(*unit);
        part.BomOjbect = partOf(*unit);
        part.Muzzle_EnemyShooter = unit->shooter->Muzzle;
    });
    auto call = [&](const char* name) {
        MotionEvent{.operation = name, .argument = ""}.call(*unit->object());
    };
    int shots = 0;
    unit->Fire->AddListener([&] { ++shots; });
    unit->Stats()->attackDuration = 3;
    unit->Stats()->attackRate = 1;
    unit->Stats()->AttackShowTime = 0.5f;

    call("FireEvent");
    pass(2);
    EXPECT_EQ(shots, 3);
    call("Aim_BombEvent");
    EXPECT_EQ(shots, 4);
    pass(4.9);
    EXPECT_FALSE(events->BomOjbect->isActive());
    pass(0.2);
    EXPECT_TRUE(events->BomOjbect->isActive());

    call("EnableBholeEvent");
    call("FireEvent");
    TUtilities::ForceKill(unit);
    pass(2);
    EXPECT_FALSE(events->MuzzleFlash->isActive());
    EXPECT_EQ(shots, 4);
}

TEST_F(AddOnsTest, ASeatShowsTheModelOfHimWhoSitsThere) {
    auto boat = world().create("Boat");
    auto carry = boat->add<EnemyCarry>();
    auto seats = carry->enemyCarryModel = boat->add<EnemyCarryModel>();
    seats->botModels = List<ListBotModelWrapper>::of(2);
    auto wave = make<CarryAttribute>();
    wave->BotStatConfig = List<Ref<BotSpawnConfig>>::empty();
    for (int seat = 0; int kind : {Rocketeer, Rifleman}) {
        auto& models = seats->botModels[seat++].models;
        models = {world().create("Bot_Taliban", boat.get()), world().create("Soldier_Rocketeer", boat.get())};
        for (auto& model : models) model->add<Animator>();
        wave->BotStatConfig.add(make<BotSpawnConfig>());
        wave->BotStatConfig.last()->StatId = kind;
        wave->BotStatConfig.last()->WeightCount = 1;
    }
    carry->Init({wave});
    auto byWeakPoint = carry->OnGetBotAnimator();
    ASSERT_EQ(byWeakPoint.size(), 3);
    EXPECT_EQ(byWeakPoint[1]->object()->name(), "Soldier_Rocketeer");
    EXPECT_EQ(byWeakPoint[2]->object()->name(), "Bot_Taliban");
}

TEST_F(AddOnsTest, AShotRocksTheBodyAwayFromTheTurretsSideAndBack) {
    auto rocking = world().create("Car")->add<D_Tank_Shot>();
    rocking->body = world().create("Body", rocking->object());
    rocking->Yaw = world().create("Turret", rocking->body.get());
    for (float yaw : {60, -120}) {
        rocking->Yaw->setLocalEulerAngles({0, yaw, 0});
        rocking->TankShot();
        pass(0.14);
        EXPECT_NEAR(TUtilities::ConvertAngle180(rocking->body->localEulerAngles().z), yaw > 0 ? 3 : -3, 0.3);
        pass(1);
        EXPECT_LT(angleBetween(rocking->body->localRotation(), NoRotation), 0.1f);
    }
}

}
