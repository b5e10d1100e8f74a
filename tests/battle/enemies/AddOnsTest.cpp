// Parts that a template may add to a unit, tried on a rifleman.
#include "battle/enemies/aircraft/BoeingCarry.h"
#include "battle/enemies/hub/EnemyAddOns.h"
#include "battle/enemies/hub/EnemyCarry.h"
#include "battle/enemies/hub/EnemyParts.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/EnemyTurret.h"
#include "battle/enemies/hub/FireAnimationEvents.h"
#include "battle/enemies/hub/ScriptedUnits.h"
#include "battle/enemies/hub/StateGraph.h"
#include "battle/enemies/infantry/BotAnimatorController.h"
#include "battle/enemies/infantry/EnemyDrop.h"
#include "battle/enemies/infantry/EnemyMove.h"
#include "battle/enemies/infantry/NPC_Solider_D.h"
#include "battle/enemies/shared/RocketMove.h"
#include "battle/enemies/squads/DoorRocketeer.h"
#include "battle/enemies/vehicles/CarMoveBase.h"
#include "battle/player/RemotePlayer.h"
#include "config/model/Damage.h"
#include "core/Outline.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "tests/battle/infantry/InfantryTest.h"

namespace game {

// Gives the tests a unit with one more part on it, a bare state machine to watch, a way to send
// the calls that clips make, and riders on a carrier. Parts are filled in before they run, since
// many read their fields as soon as they start.
class AddOnsTest : public InfantryTest {
protected:
    static constexpr int Goat = 116;

    // Added while the unit is hidden, so that it has its fields before it runs.
    template <class T, class Fill> Ref<T> add(BotNetwork& unit, Fill fill) {
        unit.object()->setActive(false);
        auto part = unit.object()->add<T>();
        fill(*part);
        unit.object()->setActive(true);
        return part;
    }
    static Ref<SceneObject> partOf(BotNetwork& unit) { return world().create("Part", unit.object()); }
    // On a part of its own, with a state machine that has no clips.
    static Ref<Animator> animatorOf(BotNetwork& unit, const std::string& lines) {
        // The lines become children of the "Moves" entry, so callers have to indent them by two
        // spaces. The lookup for clips answers with nullptr, and a slip in the lines shows up as a
        // problem that fails the test.
        Problems problems;
        auto part = partOf(unit);
        // Hidden until the machine is set, so that the Animator does not start without one.
        part->setActive(false);
        auto animator = part->add<Animator>();
        animator->machine = StateMachine::read(parseOutline("- Moves\n" + lines, "test", problems).at(0),
                                               "test", problems, [](auto) { return nullptr; });
        EXPECT_TRUE(problems.empty());
        part->setActive(true);
        return animator;
    }
    static void clipCalls(BotNetwork& unit, const char* operation) {
        // Sends the named operation to the unit's object just as an event in a motion clip would,
        // without a clip having to play.
        MotionEvent{.operation = operation, .argument = ""}.call(*unit.object());
    }
    Ref<BotNetwork> rider(const Ref<SceneObject>& carrier) {
        auto unit = dummy(groundAhead(40));
        // The agent is switched off before the unit goes aboard, because from then on its place
        // comes from the carrier and not from walking on the ground.
        unit->Navigation()->EnableNavMeshAgent(false);
        unit->object()->setParent(carrier.get());
        unit->object()->setLocalPosition(Vec3(0));
        return unit;
    }
    static float heightOf(const BotNetwork& unit) {
        Vec3 place = unit.object()->position();
        // The search begins 2 m above the unit, so the ground is still found if the unit has sunk
        // in a little. The mask lets only the Default layer count, and value() throws if there is
        // nothing within 100 m.
        return place.y - TUtilities::GroundBelow(place + Up * 2.f, 100, 1 << Layers::Default).value().y;
    }
};

TEST_F(AddOnsTest, ARiderWhoIsKilledFallsStraightDownOrIsThrownForward) {
    auto helicopter = world().create("Helicopter");
    helicopter->setPosition(groundAhead(30) + Up * 15.f);
    // Aimed at a point of its own height, so the helicopter stays level and its local z is a
    // purely horizontal distance.
    helicopter->lookAt(TUtilities::SetPosY(ahead(0), helicopter->position().y));
    using enum EnemyDrop::DropType;
    // The second number is how far ahead of the helicopter the body must land: straight below it
    // for HeliMH6, 12 m along its nose for MH6Explosion.
    for (auto [type, metres] : {std::pair{HeliMH6, 0.f}, {MH6Explosion, 12.f}}) {
        auto unit = rider(helicopter);
        unit->object()->setLocalRotation(NoRotation);
        // The other way of dying from a blast is switched off, so that EnemyDrop alone moves the
        // body.
        unit->object()->get<D_DeadByExplosion>()->setEnabled(false);
        unit->object()->add<EnemyDrop>()->SetDropType(type);
        TUtilities::ForceKill(unit);
        // EnemyDrop removes itself when the fall is over, so its absence is the signal that the
        // landing place can be measured.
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
    // The goal is given while the unit is still aboard; it must be kept through the jump and
    // walked to afterwards.
    unit->Navigation()->SetMovePoint(groundAhead(30));
    unit->object()->add<EnemyJump>()->SetJump();
    pass(1.9);
    // Still attached at 1.9 s. By 4.4 s the jump of 2 s is over and the unit has had more than two
    // seconds to walk away from the carrier.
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
    // From 60 to 25 leaves about 35 m, room enough to reach full speed and to brake again.
    navigation->SetMoveDestination(groundAhead(25), true, true);
    pass(0.1);
    // The start is not from zero: about 2.3 of the 6 is there after 0.1 s, and the whole by 1.5 s.
    EXPECT_NEAR(navigation->navMeshAgent->speed, 2.3, 0.2);
    pass(1.4);
    EXPECT_EQ(navigation->navMeshAgent->speed, 6);
    // The unit is measured at the moment when it may stop, where the speed must already have
    // dropped below the 6 it travelled with.
    ASSERT_TRUE(until([&] { return navigation->CanStopByDistance(); }, 20));
    EXPECT_LT(navigation->navMeshAgent->speed, 5);
}

TEST_F(AddOnsTest, AClipFiresAnAttackAndThrowsTheBombThatTheUnitHolds) {
    auto unit = dummy(groundAhead(30), 1000, Grenadier);
    auto events = add<EnemyFireAnimationEvent>(*unit, [&](auto& part) {
        part.bot = unit;
        // One empty entry, so the shots have to manage without a sound source.
        part.fireAudioSource = {nullptr};
        part.MuzzleFlash = partOf(*unit);
        part.BomOjbect = partOf(*unit);
        part.Muzzle_EnemyShooter = unit->shooter->Muzzle;
    });
    auto call = [&](const char* name) { clipCalls(*unit, name); };
    int shots = 0;
    unit->Fire->AddListener([&] { ++shots; });
    unit->Stats()->attackDuration = 3;
    unit->Stats()->attackRate = 1;
    unit->Stats()->AttackShowTime = 0.5f;

    call("FireEvent");
    pass(2);
    // The burst ends with these three shots. The count of 4 further down adds only the bomb,
    // although several seconds have passed by then.
    EXPECT_EQ(shots, 3);
    call("Aim_BombEvent");
    EXPECT_EQ(shots, 4);
    // The bomb in the hand is hidden after the throw and returns 5 s later: not yet at 4.9 s, but
    // at 5.1 s.
    pass(4.9);
    EXPECT_FALSE(events->BomOjbect->isActive());
    pass(0.2);
    EXPECT_TRUE(events->BomOjbect->isActive());

    call("EnableBholeEvent");
    call("FireEvent");
    // Killed in the same frame in which the clip asked for a new burst. No further shot may come
    // of it, so the count stays at 4 and the muzzle flash stays dark.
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
    // Seat 0 gets a Rocketeer and seat 1 a Rifleman. Both seats own both models, so the right one
    // can only be found through the StatId of the passenger.
    for (int seat = 0; int kind : {Rocketeer, Rifleman}) {
        auto& models = seats->botModels[seat++].models;
        models = {world().create("Bot_Taliban", boat.get()), world().create("Soldier_Rocketeer", boat.get())};
        for (auto& model : models) model->add<Animator>();
        wave->BotStatConfig.add(make<BotSpawnConfig>());
        wave->BotStatConfig.last()->StatId = kind;
        wave->BotStatConfig.last()->WeightCount = 1;
    }
    // Init needs the models and the passengers in place, as it matches one with the other.
    carry->Init({wave});
    auto byWeakPoint = carry->OnGetBotAnimator();
    // Two seats give three entries, because the seats are counted from 1 here: entry 1 is seat 0
    // and entry 2 is seat 1. The size is asserted first, since the lines below index into the
    // list.
    ASSERT_EQ(byWeakPoint.size(), 3);
    EXPECT_EQ(byWeakPoint[1]->object()->name(), "Soldier_Rocketeer");
    EXPECT_EQ(byWeakPoint[2]->object()->name(), "Bot_Taliban");
}

TEST_F(AddOnsTest, AShotRocksTheBodyAwayFromTheTurretsSideAndBack) {
    auto rocking = world().create("Car")->add<D_Tank_Shot>();
    rocking->body = world().create("Body", rocking->object());
    // The turret hangs below the body, so it rocks along with it while its yaw is still read
    // relative to the body.
    rocking->Yaw = world().create("Turret", rocking->body.get());
    // A turret turned to 60 degrees must tip the body by about +3 degrees and one turned to -120
    // by about -3. The tilt is looked at after 0.14 s, and a second later the body must be level
    // again.
    for (float yaw : {60, -120}) {
        rocking->Yaw->setLocalEulerAngles({0, yaw, 0});
        rocking->TankShot();
        pass(0.14);
        // Euler angles may come back as 357 instead of -3; the conversion brings them into the
        // range around zero before they are compared.
        EXPECT_NEAR(TUtilities::ConvertAngle180(rocking->body->localEulerAngles().z), yaw > 0 ? 3 : -3, 0.3);
        pass(1);
        EXPECT_LT(angleBetween(rocking->body->localRotation(), NoRotation), 0.1f);
    }
}

TEST_F(AddOnsTest, HandsFollowTheirPointsUntilTheyAreLetGo) {
    auto unit = dummy(groundAhead(30));
    // A single state without clips, so nothing but the component under test moves the arms.
    auto animator = animatorOf(*unit, "  State name=Still\n");
    auto at = [](SceneObject& parent, Vec3 place) {
        auto part = world().create("Part", &parent);
        part->setLocalPosition(place);
        return part;
    };
    SceneObject& chest = *animator->object();
    // Builds shoulder, elbow and hand, each the parent of the next, and returns the hand. The
    // elbow is 0.4 below the shoulder and the hand 0.4 in front of the elbow, which gives a reach
    // of 0.8. The targets are about 0.63 and 0.41 from their shoulders, so both can be reached.
    auto arm = [&](float x) { return at(*at(*at(chest, {x, 0, 0}), {0, -0.4f, 0}), {0, 0, 0.4f}); };
    auto left = animator->leftHand = arm(-0.3f), right = animator->rightHand = arm(0.3f);
    // Recorded before the component is added, as the place to which the hand must return later.
    const Vec3 rest = left->position();
    auto hands = add<EnemyIKHandling>(*unit, [&](auto& part) {
        part.Animator = animator;
        part.LeftIKTarget = at(chest, {-0.1f, 0, 0.6f});
        part.RightIKTarget = at(chest, {0.1f, 0.2f, 0.3f});
        // The hints lie far out on either side and settle which way an elbow bends, as the two
        // bones alone would leave that open.
        part.HintLeft = at(chest, {-2, 0, 0});
        part.HintRight = at(chest, {2, 0, 0});
    });
    pass(0.1);
    EXPECT_LT(distance(left->position(), hands->LeftIKTarget->position()), 0.02f);
    EXPECT_LT(distance(right->position(), hands->RightIKTarget->position()), 0.02f);
    // The right shoulder is at x = 0.3, so an elbow beyond that has gone outwards, towards its
    // hint.
    EXPECT_GT(chest.toLocal(right->parent()->position()).x, 0.3f) << "the elbow points outwards";
    // Switching the component off must hand the arm back to its usual pose and not leave it where
    // it was last bent.
    hands->setEnabled(false);
    pass(0.1);
    EXPECT_LT(distance(left->position(), rest), 0.02f);
}

// ---- parts that clips call, and that call clips

TEST_F(AddOnsTest, AUnitComesInByTheWayThatWasDrawnForIt) {
    auto unit = dummy(groundAhead(30));
    auto moves = animatorOf(*unit, "  Whole name=GoIn\n  State name=Still\n");
    // Added before the events part, which takes a reference to it below.
    auto way = add<EnemyHandleGoInAnimation>(*unit, [](auto& part) { part.MaxAnimation = 1000; });
    add<EnemyFireAnimationEvent>(*unit, [&](auto& part) {
        part.bot = unit;
        part.moveAnimator = moves;
        part.enemyHandleGoInAnimation = way;
    });
    EXPECT_GT(way->GoIn, 3);
    // The number held by the part must also have reached the animator, where a state machine could
    // choose the entry clip by it.
    EXPECT_EQ(moves->whole("GoIn"), way->GoIn);
}

TEST_F(AddOnsTest, APlaneOfClipsOpensItsDoorAtItsStopAndLeavesWhenItIsEmpty) {
    auto unit = dummy(groundAhead(30));
    auto flight =
        animatorOf(*unit, "  Number name=GoIn start=-1\n  Trigger name=IsHide\n  State name=Still\n");
    auto door = animatorOf(*unit, "  Trigger name=OpenDoor\n  State name=Still\n");
    add<BoeingAnimatorController>(*unit, [&](auto& part) {
        part.moveAnimator = flight;
        part.actionAnimator = door;
    });
    pass(0.1);
    EXPECT_GE(flight->number("GoIn"), 0);
    clipCalls(*unit, "BoeingStop");
    EXPECT_TRUE(door->flag("OpenDoor"));
    // Stopping opens the door but must not send the plane away; that waits for the message that
    // nobody is left to come out.
    EXPECT_FALSE(flight->flag("IsHide"));
    unit->SocketO_OutOfSpawn->Publish();
    EXPECT_TRUE(flight->flag("IsHide"));
}

TEST_F(AddOnsTest, AClipsRocketStrikesThePlayerButADeadManFiresNone) {
    auto unit = dummy(groundAhead(30), 1000, Rocketeer);
    add<BlueOnATVEvent>(*unit, [&](auto& part) {
        part.muzzle = partOf(*unit);
        // The muzzle sits 4 m up and is aimed at the player's place, so the rocket has a free way
        // to him.
        part.muzzle->setLocalPosition(Up * 4.f);
        part.muzzle->lookAt(ahead(0));
        part.rocketSource = prefab("EnemyRocket");
    });
    clipCalls(*unit, "FireBazoka");
    // The rocket has to fly some 30 m first, hence up to 4 s of waiting.
    EXPECT_TRUE(until([&] { return damageTaken() > 0; }, 4));
    TUtilities::ForceKill(unit);
    clipCalls(*unit, "FireBazoka");
    // The first rocket has already struck, so one that is flying now could only come from the call
    // made after the death.
    EXPECT_FALSE(std::ranges::any_of(world().findAll<RocketMove>().span(), &RocketMove::IsFlying));
}

TEST_F(AddOnsTest, AClipSnapsAPartToEachOfItsAnglesUnlessThatIsSwitchedOff) {
    auto unit = dummy(groundAhead(30));
    auto snap = add<EnemyRotation>(*unit, [&](auto& part) {
        part.angles = {Vec3(0, 20, 0), Vec3(0, 70, 0)};
        part.targetRotation = partOf(*unit);
    });
    auto anglesSeen = [&] {
        std::set<long> seen;
        // Thirty calls are enough even if each draws one of the two angles at random: the chance
        // of missing one would be 2 in 2^30.
        for (int i = 0; i < 30; ++i) {
            clipCalls(*unit, "RotationEvent");
            // Rounded, as angles read back from a rotation are seldom whole numbers.
            seen.insert(std::lround(snap->targetRotation->localEulerAngles().y));
        }
        return seen;
    };
    EXPECT_EQ(anglesSeen(), (std::set<long>{20, 70}));
    snap->isActive = false;
    // Switched off, the part keeps the angle of its last call, whichever that was, so just one
    // value is seen.
    EXPECT_EQ(anglesSeen().size(), 1u);
}

TEST_F(AddOnsTest, AFlagSetsItsTriggerOnce) {
    auto unit = dummy(groundAhead(30));
    auto moves = animatorOf(*unit, "  Trigger name=Run\n  Trigger name=GetHit\n  State name=Still\n");
    auto relay = add<TalibanNewMove>(*unit, [&](auto& part) { part.ator = moves; });
    relay->IsGetHit = true;
    frame();
    EXPECT_TRUE(moves->flag("GetHit"));
    EXPECT_FALSE(moves->flag("Run"));
    // Clears the trigger as a transition would. IsGetHit is not touched by the test, and the next
    // frame must not set the trigger a second time.
    moves->resetTrigger("GetHit");
    frame();
    EXPECT_FALSE(moves->flag("GetHit"));
}

TEST_F(AddOnsTest, AParticleWeaponLeavesMarksOnlyWithinItsReach) {
    const Vec3 ground = groundAhead(30);
    auto nozzle = world().create("Nozzle");
    // The nozzle hangs 10 m above the ground and points at it, so a reach of 5 falls short and one
    // of 15 arrives.
    nozzle->setPosition(ground + Up * 10.f);
    nozzle->lookAt(ground);
    auto weapon = nozzle->add<EnemyParticleLauncher>();
    weapon->impactDunecrest = prefab("ImpactSand");
    weapon->reach = 5;
    pass(0.5);
    // Checked before the reach is raised, so that a mark found later must come from the longer
    // one.
    EXPECT_FALSE(world().findObject("ImpactSand"));
    weapon->reach = 15;
    pass(0.2);
    auto mark = world().findObject("ImpactSand");
    ASSERT_TRUE(mark);
    EXPECT_LT(distance(mark->position(), ground), 1);
    // The mark faces away from the surface. On ground that is nearly level this means almost
    // straight up; 0.9 allows a slope of about 25 degrees.
    EXPECT_GT(mark->forward().y, 0.9f);
}

TEST_F(AddOnsTest, AGunLooksAtItsTargetUntilItIsTurnedBack) {
    auto gun = world().create("Gun")->add<EnemyTurretLookAt>();
    gun->yawSegment = world().create("Barrel", gun->object());
    auto target = world().create("Target");
    // The gun stands at the origin, so the target's place is at the same time the direction in
    // which the barrel has to point. One degree of error is allowed.
    auto follows = [&](Vec3 place) {
        target->setPosition(place);
        pass(0.1);
        return angleBetween(gun->yawSegment->forward(), place) < 1;
    };
    gun->SetTarget(target);
    EXPECT_TRUE(follows({10, 0, 3}));
    EXPECT_TRUE(follows({-10, 5, 3}));
    gun->TurnBack();
    // The target still moves, but after TurnBack the barrel must no longer go after it.
    EXPECT_FALSE(follows({10, 0, 3}));
}

TEST_F(AddOnsTest, ASoldiersWeaponTakesThePlaceThatHisStanceGivesIt) {
    auto unit = dummy(groundAhead(30));
    auto poses = add<BotPlayerAnimation>(*unit, [](auto& part) {
        // One entry for each stance. The crouching soldier below must get the second: moved to
        // Right and turned by 40 degrees.
        part.localPositions = {Up, Right, Forward};
        part.localEulerAngles = {Vec3(0), Vec3(0, 40, 0), Vec3(0)};
    });
    unit->WeaponRoot = partOf(*unit);
    auto body = unit->object()->get<BotAnimatorController>();
    body->botPlayerAnimation = poses;
    pass(0.5);
    // Set only after the unit has run for half a second, so the weapon has to change places during
    // play and not just at the start.
    body->IsCrouch = unit->state->isAttacking = true;
    body->IsProne = false;
    // Compared exactly, so the weapon must arrive at its place and not just come near it.
    ASSERT_TRUE(until([&] { return unit->WeaponRoot->localPosition() == Right; }, 1));
    EXPECT_NEAR(unit->WeaponRoot->localEulerAngles().y, 40, 0.1);
}

TEST_F(AddOnsTest, AMachineWhoseDeathIsAnothersBusinessSmokesButDoesNotBlowUp) {
    auto unit = dummy(groundAhead(30));
    auto looks = add<VehicleEffectBase>(*unit, [&](auto& part) {
        // One part for each stage of damage; the stages of AirPlaneEffectBase serve as indexes
        // into this list.
        part.deadSteps = {partOf(*unit), partOf(*unit), partOf(*unit)};
        part.explosionObject = prefab("BlastSmall");
    });
    pass(0.2);
    auto shows = [&](int stage) { return looks->deadSteps[stage]->isActive(); };
    EXPECT_FALSE(shows(AirPlaneEffectBase::Damaged));
    // From 10 health a hit of 5 leaves 5, which shows the damaged stage. The hit of 20 after it
    // kills.
    unit->Health = 10;
    unit->BotTakeDamage(true, 1, 5, false);
    EXPECT_TRUE(shows(AirPlaneEffectBase::Damaged));
    unit->BotTakeDamage(true, 1, 20, false);
    ASSERT_TRUE(unit->Dead);
    // Watches for the whole half second, since an explosion that is merely late would escape a
    // single look.
    EXPECT_FALSE(
        until([&] { return world().findObject("BlastSmall") || shows(AirPlaneEffectBase::Destroyed); }, 0.5));
}

// ---- the animal

TEST_F(AddOnsTest, AGoatRunsFromAShotThatComesCloseOrWhenItIsToldTo) {
    for (bool isShotAt : {true, false}) {
        SCOPED_TRACE(isShotAt ? "shot at" : "told to");
        auto goat = spawn(Goat, groundAhead(30));
        auto moves = goat->object()->getBelow<Animator>();
        ASSERT_TRUE(until([&] { return moves->flag("IsMoving"); }));
        // Left alone it only walks. Without this check a goat that runs at all times would pass
        // the rest.
        EXPECT_FALSE(until([&] { return moves->flag("IsRun"); }, 1));
        if (isShotAt) {
            // Reports a shot right at the goat, so the distance cannot be a reason for it to stay
            // calm.
            BotManager::Instance()->ThreatenBot(PlayerManager::myPlayer, goat->object()->position());
        } else {
            auto animal = goat->object()->get<EnemyAnimal>();
            animal->Setup(goat->state);
            animal->Flee();
        }
        // The flag only asks for the run; the state shows that the animator has really gone over
        // to it.
        EXPECT_TRUE(until([&] { return moves->state().is("Run"); }, 3));
        EXPECT_TRUE(until([&] { return !moves->flag("IsRun"); }, 30));
        TUtilities::ForceKill(goat);
        // The dead goat has to be gone almost at once, 0.2 s, with no body left lying.
        EXPECT_TRUE(until([&] { return !goat->object()->isActive(); }, 0.2));
    }
}

TEST_F(AddOnsTest, AUnitsHitBoxesGrowByTheNumbersForBattlesAgainstTheComputer) {
    auto boxes = dummy(groundAhead(30), 1000, Goat)->object()->get<RemotePlayerCollider>();
    SceneObject& zone = *boxes->allColliders.first()->object();
    // The zone becomes a head before the rank message is sent, because its size is set in answer
    // to that message.
    zone.setTag("Head");
    boxes->SocketO_TopChanged->Call(500);  // too low a rank for any help against other players
    EXPECT_GT(zone.localScale().x, 1);
}

}
