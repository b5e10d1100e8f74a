// The bases and blocks that machines are made of, in units of the test's own on the real base templates.
#include "UnitTest.h"
#include "battle/enemies/aircraft/HelicopterMoveBase.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/Group.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/CarMoveBase.h"
#include "battle/enemies/vehicles/TroopSpawners.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "battle/session/CameraManager.h"
#include "config/model/Damage.h"
#include "engine/assets/Assets.h"
#include "framework/scene/Layers.h"
#include "tests/support/battle/TrialTemplates.h"

namespace game {

// Much like the car of docs/how-to.md.
class TrialCarMove : public CarMoveBase {
    COMPONENT(TrialCarMove, CarMoveBase);
    // These three are filled by name from the outline that car() writes, with the gun's component,
    // the rocket to fire and the points it leaves from.
    FIELD(aim, Ref<RotaBotTurretOrGun>);
    FIELD(rocket, Ref<SceneObject>);
    FIELD(tubes, List<Ref<SceneObject>>);

public:
    // Counts arrivals, so that a test can wait for a certain number of stops.
    int stops = 0;

protected:
    void OnBotStoped() override {
        Base::OnBotStoped();
        ++stops;
        attackCoroutine = startRoutine(Attack());
    }
    // One attack, step by step: aim, fire from the tubes 0.4 seconds apart, put the gun back,
    // drive on. Without SetBotMove at the end the car would stay at its first stop and the count
    // would not go beyond one.
    Routine Attack() {
        co_await aim->AimAt(target);
        co_await Salvo{.rocket = rocket, .points = tubes, .gap = 0.4f}.Fire(botNet);
        aim->ReturnAllPartToBase();
        SetBotMove();
    }
};
REGISTER_COMPONENT(TrialCarMove);

class TrialHelicopterMove : public HelicopterMoveBase {
    COMPONENT(TrialHelicopterMove, HelicopterMoveBase);

public:
    std::vector<bool> sides;  // at each way point: on the right?

protected:
    enum class State { Out, Across };
    // The flight begins on the right, which fixes the first entry in sides and with it all that
    // follow.
    void InitAirPlane() override {
        FlyTo(AirPlanePosType::LeftRightPos, Side::Right);
        FaceDestination();
    }
    void SetState() override {
        using enum AirPlanePosType;
        // Two legs that lead into each other. From Out it crosses to the attack point on the other
        // side, from Across it goes on to the outer point on the same side, and then the plan
        // starts over. The side therefore changes at every second way point.
        static constexpr Leg<State> Plan[] = {{State::Out, StartAttackPos, Side::Other, State::Across, 0.5f},
                                              {State::Across, LeftRightPos, Side::Same, State::Out, 1}};
        SetTempRotaSpeed(90, 2);
        // The side is noted only when the plan moves on, which gives one entry for each way point
        // reached and not one for each frame.
        if (FollowPlan(Plan, life_->state)) sides.push_back(IsOnRight());
    }
    void StateAction() override {
        FollowSpeedCurve();
        Fly(Posture{});
    }
    struct Life {
        State state = State::Out;
    };
    PerLife<Life> life_{this};
};
REGISTER_COMPONENT(TrialHelicopterMove);

namespace {

// Ids of configured enemies. A trial unit borrows the stats of one of them and brings only a model
// of its own.
constexpr int Rifleman = 1, WheeledGun = 48, GunHelicopter = 32, Carrier = 19;

class BlocksTest : public UnitTest {
protected:
    // Reads the real templates together with the outline given, offers the unit Trial and spawns
    // it under the stats of kind. Any problem in the outline fails the test with its text, which
    // is how a misspelt field shows up. The battle must have been started before.
    Ref<BotNetwork> trial(int kind, const std::string& text) {
        Problems problems;
        TrialTemplates content(problems);
        content.addFolder("content/units");
        content.addFolder("content/battle");
        content.add(text, "trial.txt");
        content.offerUnit("Trial");
        EXPECT_EQ(problems.lines(), std::vector<std::string>());
        auto variant = make<EnemyStats>();
        variant->Model = "Trial";
        return spawn(kind, BotManager::NoPlace, variant);
    }
    // Joins a base template, further component lines and the trial car's own parts into one
    // outline. Lines in more need two spaces in front, like those below, to belong to the Trial
    // node; a line break at their end is not needed, as the fixed text begins with one.
    Ref<BotNetwork> car(const std::string& base = "Car", const std::string& more = "",
                        int kind = WheeledGun) {
        return trial(kind, "- Trial: " + base + "\n" + more + R"(
  TrialCarMove aim=RotaBotTurretOrGun rocket=EnemyRocket tubes=Tube
  CarEffectBase
  RotaBotTurretOrGun rotaPartY=Turret rotaPartX=Gun
  - Body
    - Sway
      - Intact
        ModelRenderer model=Buggy parts
        - Turret
          - Gun
            - Tube
              Object at=0,0,1.5
)");
    }
    Ref<BotNetwork> helicopter() {
        return trial(GunHelicopter, R"(
- Trial: Helicopter
  TrialHelicopterMove
  AircraftEffect
  - Body
    - Sway
      - Intact
        ModelRenderer model=Helicopter parts
)");
    }
    // The part must exist somewhere below the unit, as the result of the search is used unchecked.
    static bool shows(const Ref<BotNetwork>& unit, const char* part) {
        return unit->object()->findAnywhereBelow(part)->isActive();
    }
    // Height above the ground or the water, whichever is higher. The ground is looked for from 200
    // metres above the unit to 200 below. Ground at -5 counts as 0, as does finding none, so a
    // unit at 3 is then 3 high.
    static float heightOf(const Ref<BotNetwork>& unit) {
        Vec3 place = unit->object()->position();
        return place.y -
               std::max(0.f, TUtilities::GroundBelow(place + Up * 200.f, 400, 1).value_or(Vec3(0)).y);
    }
};

TEST_F(BlocksTest, EveryWayOfSteeringLeadsFromStopToStop) {
    startWithout();
    for (auto [base, more] :
         {std::pair{"Car", ""}, {"Car", "  CarMoveBase defaults steering=Sliding"}, {"TrackedCar", ""}}) {
        SCOPED_TRACE(std::string(base) + more);
        damageTaken = 0;
        auto unit = car(base, more);
        auto move = unit->object()->get<TrialCarMove>();
        EXPECT_TRUE(within(120, [&] { return move->stops == 4; })) << move->stops << " stops";
        EXPECT_GT(damageTaken, 0);
        EXPECT_NEAR(heightOf(unit), 0, 1);
        blast(*unit);
        EXPECT_TRUE(shows(unit, "Destroyed"));
        // Takes the wreck away and empties the list of bots, so that the next round begins with an
        // empty field in the same battle.
        destroy(Ref(unit->object()));
        frame();
        BotManager::Instance()->Bots.clear();
    }
}

TEST_F(BlocksTest, ElectricityStunsACarForItsTime) {
    startWithout();
    auto unit = car();
    // Gives the car time to drive off, as standing still proves nothing for a car that has not set
    // out.
    wait(3);
    unit->SocketO_OnGetEffect->Publish(EffectType::Electricity, nullptr);
    Vec3 stunnedAt = placeOf(*unit);
    wait(3.5);
    EXPECT_TRUE(shows(unit, "Electric"));
    EXPECT_LT(distance(placeOf(*unit), stunnedAt), 0.5f);
    EXPECT_TRUE(within(6, [&] { return distance(placeOf(*unit), stunnedAt) > 3; }));
    EXPECT_FALSE(shows(unit, "Electric"));
}

TEST_F(BlocksTest, ARammingCarDiesAtTheTurretAndHurtsIt) {
    startWithout();
    auto unit = car();
    wait(1);
    Ram ram{.explosion = resources().load<SceneObject>("BlastLarge"), .damage = 300};
    unit->object()->get<CarMoveBase>()->StartRam(ram);
    ASSERT_TRUE(within(40, [&] { return unit->Dead; }));
    // The blast is given a second to do its damage, as death alone does not show that it has.
    wait(1);
    EXPECT_GT(damageTaken, 100);
    EXPECT_LE(damageTaken, ram.damage) << "its own end hurts too";
    EXPECT_EQ(kills[11], 1);
}

TEST_F(BlocksTest, ABadlyHurtMachineBurnsDown) {
    startWithout();
    auto unit = car();
    wait(0.5);
    // With 1000 health and a share of 0.3 the mark would be 300: the unit starts at 302, shows
    // nothing at 301 and is damaged at 300. Reaching the mark is enough. From then on it burns for
    // 8.5 to 10.5 seconds.
    int mark = int(float(unit->Stats()->health) * unit->Stats()->lowHealthPercent);
    unit->Health = mark + 2;
    unit->BotTakeDamage(true, 1, 1, false);
    EXPECT_FALSE(shows(unit, "Damaged"));
    unit->BotTakeDamage(true, 1, 1, false);
    EXPECT_TRUE(shows(unit, "Damaged"));
    EXPECT_FALSE(within(8.5, [&] { return unit->Dead; }));
    EXPECT_TRUE(within(2, [&] { return unit->Dead; }));
}

TEST_F(BlocksTest, ACarrierKilledWhileItUnloadsCreditsOnlyThoseInside) {
    startWithout();
    auto unit = car("Car", "  SpawmBotBase spawmPos=BackLeft OverrideAnim=TrooperRiding", Carrier);
    wait(0.2);
    auto troops = unit->object()->get<SpawmBotBase>();
    // Stops the car's own driving, so that the unloading asked for below is the only one.
    unit->object()->get<CarMoveBase>()->setEnabled(false);
    bool done = false;
    troops->SpawmBot([&] { done = true; });
    wait(2);
    // The carrier and the first two that got out.
    ASSERT_EQ(living().size(), 3u);
    // Makes the carrier's own explosion harmless; otherwise it could kill the two beside it and
    // spoil the count.
    unit->Stats()->RadiusDamageAreas.first()->PVEDamage = 0;
    blast(*unit);
    wait(10);
    EXPECT_EQ(living().size(), 2u);
    // Those still inside count as kills, those outside do not: of a load of eight with two out,
    // six. The callback must not come, since the unloading was cut short.
    EXPECT_EQ(kills[0], troops->listBotID.size() - 2);
    EXPECT_FALSE(done);
}

TEST_F(BlocksTest, AnAircraftFollowsItsPlanFromSideToSide) {
    startWithout();
    auto move = helicopter()->object()->get<TrialHelicopterMove>();
    ASSERT_TRUE(within(70, [&] { return move->sides.size() == 4; }));
    // It arrives at the outer point on the right, crosses to the left, goes outward on the left
    // and crosses back to the right.
    EXPECT_EQ(move->sides, (std::vector{true, false, false, true}));
}

TEST_F(BlocksTest, TheKillingHitDecidesBetweenACrashAndAnExplosionInTheAir) {
    startWithout();
    // Both hits kill, as only 100 health is left. The border lies at 250: one point less lets the
    // helicopter fall as a wreck, which ends below four metres, while the stronger hit destroys it
    // where it flies.
    for (auto [damage, crashes] : {std::pair{249, true}, {250, false}}) {
        SCOPED_TRACE(damage);
        auto unit = helicopter();
        wait(4);
        unit->Health = 100;
        unit->BotTakeDamage(true, 1, damage, false);
        EXPECT_EQ(shows(unit, "Destroyed"), !crashes);
        // Its remains stay for seven seconds.
        EXPECT_TRUE(within(6, [&] { return !shows(unit, "Intact"); }));
        EXPECT_EQ(heightOf(unit) < 4, crashes) << heightOf(unit);
        destroy(Ref(unit->object()));
        frame();
        BotManager::Instance()->Bots.clear();
    }
}

TEST_F(BlocksTest, AGroupForgetsAMemberThatIsUsedAgain) {
    startWithout();
    auto entry = make<BotSpawnConfig>();
    entry->StatId = Rifleman;
    auto leader = spawn(Carrier);
    Group group;
    auto first = group.AddAtItsHouse(entry), second = group.AddAtItsHouse(entry);
    leader->Health = group.Health();

    blast(*first);
    group.PassDamageTo(leader);
    // The leader's health began as that of both members, so after one death it must equal what the
    // other has left.
    EXPECT_EQ(leader->Health, second->Health);
    leader->object()->setActive(false);
    wait(8);
    // The test rests on this: the new soldier has to be the very object that the group once held,
    // or sparing it would prove nothing.
    ASSERT_EQ(spawn(Rifleman), first);
    group.KillAll();
    EXPECT_TRUE(second->Dead);
    EXPECT_FALSE(first->Dead);
}

TEST_F(BlocksTest, AWayPointIsReachedPassedOrGivenUp) {
    startWithout();
    Destination des;
    // Asks with a reach of 2 and a limit of 60 metres. 1.9 is within reach. After 10 as the
    // nearest, 11.9 is only 1.9 farther and does not count, but 12.5 is 2.5 farther and means
    // passed. 61 is beyond the limit, where moving away is not taken for passing. What is neither
    // reached nor passed is given up after 20 seconds.
    auto reachedAt = [&](float metres) { return des.ReachDestination({metres, 0, 0}, 2, 60); };
    EXPECT_TRUE(reachedAt(1.9f));
    EXPECT_FALSE(reachedAt(10));
    EXPECT_FALSE(reachedAt(11.9f));
    EXPECT_FALSE(reachedAt(61));
    EXPECT_TRUE(reachedAt(12.5f));
    wait(19.9);
    EXPECT_FALSE(reachedAt(100));
    wait(0.2);
    EXPECT_TRUE(reachedAt(100));
}

}
}
