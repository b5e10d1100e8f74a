/*
 * Plays single soldiers through short scenes and checks what can be seen of them: motion, place,
 * death and the harm they do. Most scenes take a frozen dummy or a thinking soldier from the
 * fixture, give him one push such as a hit, a blast, a threat or a goal, let time pass and compare
 * positions or flags. Times are checked from both sides, just before and just after the moment at
 * which something should change. Scenes with several cases kill their soldier at the end of each,
 * so that he does not disturb the next.
 */
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/EnemyVoice.h"
#include "battle/enemies/infantry/BotAnimatorController.h"
#include "battle/enemies/infantry/EnemyMove.h"
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "config/model/Skills.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/sound/SoundClip.h"
#include "tests/battle/infantry/InfantryTest.h"

namespace game {

static Text motionOf(const Ref<BotNetwork>& unit) {
    return unit->object()->getBelow<Animator>()->state().name;
}

TEST_F(InfantryTest, EveryKindRunsInHurtsThePlayerFallsAndDoesItAllAgain) {
    for (int kind : {Rifleman, Grenadier, Rocketeer}) {
        Ref<BotNetwork> first;
        for (int life = 0; life < 2; ++life) {
            SCOPED_TRACE(testing::Message() << "kind " << kind << ", life " << life);
            heal();
            auto unit = spawn(kind);
            // The second life has to be played by the very object of the first. That shows whether
            // anything left over from dying spoils a soldier who is used again.
            if (life == 0) first = unit;
            ASSERT_EQ(unit, first);
            pass(0.5);
            EXPECT_EQ(motionOf(unit), "Run");
            ASSERT_TRUE(until([&] { return damageTaken() > 0; }, 90));

            unit->BotTakeDamage(true, 1, 10000, false);
            // Noted at the moment of the hit, as the height that the fall is measured from.
            const Vec3 fell = unit->object()->position();
            pass(2);
            EXPECT_LT(unit->legal->position().y, fell.y + 1.2f);
            // The next spawn can only hand out this soldier again once he is back among the hidden
            // ones, so the loop must not go on earlier.
            ASSERT_TRUE(until([&] { return BotManager::Instance()->BotHides.contains(unit); }));
        }
    }
}

TEST_F(InfantryTest, FriendsKillEnemiesAndNeverHurtThePlayer) {
    for (int kind : {Ally, AllyRocketeer}) {
        // Here 45 is the health and not the kind Grenadier: the second argument of dummy is
        // health, and the enemy stays a rifleman.
        auto enemy = dummy(groundAhead(30), 45);
        auto ally = spawn(kind);
        EXPECT_TRUE(until([&] { return enemy->Dead; }, 90)) << kind;
        EXPECT_EQ(damageTaken(), 0);
        // The first friend has to go, or he could do the killing for the second kind.
        ally->BotTakeDamage(false, 0, 10000, false);
    }
}

TEST_F(InfantryTest, HeComesOutOfCoverToFireButNotToAPlaceWithACoordinateOfZero) {
    Vec3 lookOut;
    // Only z is taken from the ground ahead. x is wished to be 0 and is then set by hand in the
    // loop, so the two cases differ by a hundredth and by nothing else.
    ASSERT_TRUE(TUtilities::FindPosOnNav({0, 0, groundAhead(40).z}, 15, lookOut));
    for (float x : {0.f, 0.01f}) {
        lookOut.x = x;
        // He starts 5 to the side of the look-out, well outside the 2 that count as having
        // arrived.
        auto unit = dummy(lookOut + Right * 5.f);
        auto cover = make<StateController::HidePoint>();
        cover->Hide = unit->object()->position();
        cover->LookPositions = {lookOut};
        unit->state->hidePointList = {cover};
        unit->Navigation()->CurrentHidePoint = cover;
        unit->shooter->Fire(PlayerManager::myPlayer);
        // One comparison covers both cases: with x = 0.01 he must arrive within 10, and with x = 0
        // the wait must run out. A zero coordinate thus means that there is no place to go to,
        // which is why map data must not contain one.
        EXPECT_EQ(until([&] { return distance(unit->object()->position(), lookOut) < 2; }, 10), x != 0);
        unit->BotTakeDamage(false, 0, 10000, false);
    }
}

TEST_F(InfantryTest, AHitStopsARunnerForAMoment) {
    auto unit = spawn(Rifleman);
    pass(1);
    // One point of damage, so that he is stopped but lives. He must still stand 1.3 after the hit
    // and be more than 1 away at 2.3.
    unit->BotTakeDamage(true, 1, 1, false);
    pass(0.1);
    const Vec3 struck = unit->object()->position();
    pass(1.2);
    EXPECT_LT(distance(unit->object()->position(), struck), 0.05f);
    pass(1);
    EXPECT_GT(distance(unit->object()->position(), struck), 1);
}

TEST_F(InfantryTest, HeFallsAsHeStoodOrAwayFromTheBlast) {
    struct Case {
        bool crouch, prone;
        std::optional<Vec3> blast;  // in his own space
        const char* fall;
    };
    // The pairs show which rule wins. Kneeling decides the fall only without a blast, as the same
    // pose with a blast in front gives ThrownBack. Lying wins even over a blast and gives Slump.
    // Otherwise he is thrown away from the blast, so one on his right throws him left.
    for (auto& c : {Case{true, false, {}, "FallKneeling"}, Case{false, true, Forward, "Slump"},
                    Case{true, false, Forward, "ThrownBack"}, Case{false, false, -Forward, "ThrownForward"},
                    Case{false, false, Right, "ThrownLeft"}, Case{false, false, -Right, "ThrownRight"}}) {
        auto unit = dummy(groundAhead(30));
        pass(0.3);
        auto body = unit->object()->get<BotAnimatorController>();
        body->IsCrouch = c.crouch;
        body->IsProne = c.prone;
        unit->state->isAttacking = true;
        pass(0.2);
        // The blast has to be told before the deadly damage, because the fall is chosen when he
        // dies. The point is turned from his own space into the world's, so the case holds
        // whichever way he faces.
        if (c.blast) unit->GetDeadByExplosionType(unit->object()->toWorld(*c.blast), 0);
        unit->BotTakeDamage(true, 1, 10000, false);
        pass(0.3);
        EXPECT_EQ(motionOf(unit), c.fall);
    }
}

TEST_F(InfantryTest, ANearMissSendsACowardRunning) {
    auto unit = spawn(Rifleman);
    unit->Stats()->bravery = -1;
    ASSERT_TRUE(until([&] { return unit->state->isAttacking; }, 60));
    const Vec3 scared = unit->object()->position(), aside = PlayerManager::myPlayer->right();
    // Threats are measured from the muzzle and not from his feet: a shot passing 20 beside it
    // leaves him cold, one passing 0.5 beside it does not.
    const Vec3 gun = unit->state->Shooter->Muzzle->position();
    BotManager::Instance()->ThreatenBot(PlayerManager::myPlayer, gun + aside * 20.f);
    EXPECT_FALSE(unit->state->isSurprising);
    BotManager::Instance()->ThreatenBot(PlayerManager::myPlayer, gun + aside * 0.5f);
    EXPECT_TRUE(unit->state->isSurprising);
    // Surprise shows at once, within the call, while being threatened may follow up to 0.2 later.
    // It has to end by itself, and he must have moved more than 1 by then.
    ASSERT_TRUE(until([&] { return unit->state->isThreatened; }, 0.2));
    ASSERT_TRUE(until([&] { return !unit->state->isThreatened; }, 30));
    EXPECT_GT(distance(unit->object()->position(), scared), 1);
}

TEST_F(InfantryTest, APassengerWaitsThreeSecondsAndThenWalksOff) {
    auto carrier = world().create("Carrier");
    carrier->setPosition(groundAhead(60));
    auto unit = spawn(Rifleman);
    unit->object()->setParent(carrier.get());
    unit->object()->setLocalPosition(Vec3(0));
    // The wait counts from here. At 2.8 he still sits on the carrier; at 4.8 he must have no
    // parent and be more than 2 away.
    unit->object()->get<EnemyMove>()->SetMove();
    pass(2.8);
    EXPECT_LT(distance(unit->object()->position(), carrier->position()), 0.5f);
    pass(2);
    EXPECT_FALSE(unit->object()->parent());
    EXPECT_GT(distance(unit->object()->position(), carrier->position()), 2);
}

TEST_F(InfantryTest, SlowsAddUpAndEndWithTheLast) {
    auto navigation = dummy(groundAhead(30))->Navigation();
    const float full = navigation->navMeshAgent->speed;
    auto slow = make<SkillSlow>();
    slow->Down = 0.5f;
    slow->Time = 1;
    navigation->TakeSlow(slow);
    pass(0.6);
    // The same slow is taken again at 0.6, while the first still runs. At 1.4 the first alone
    // would be over, yet the speed is still full * 0.5 * 0.5. Both end together at 0.6 + 1 = 1.6,
    // so at 1.7 the full speed is back.
    navigation->TakeSlow(slow);
    // A speed set during a slow must neither break through it nor remain when it ends.
    navigation->SetMoveSpeed(99, false);
    pass(0.8);
    EXPECT_EQ(navigation->navMeshAgent->speed, full / 4);
    pass(0.3);
    EXPECT_EQ(navigation->navMeshAgent->speed, full);
}

TEST_F(InfantryTest, AVehicleDrivesACircleToWhatLiesBehindIt) {
    for (float side : {-1.f, 1.f}) {
        auto unit = dummy(groundAhead(40));
        unit->Stats()->Type = int(EnemyType::Car);
        // Turned like the player he looks away from him, so a goal 20 ahead of the player lies 20
        // behind the vehicle at 40. The side of 3 makes it circle once to the left and once to the
        // right.
        unit->object()->setRotation(PlayerManager::myPlayer->rotation());
        const Vec3 start = unit->object()->position(), forward = unit->object()->forward();
        const Vec3 goal = groundAhead(20, side * 3);
        unit->Navigation()->TurnAround(goal, false);
        pass(1);
        // The goal is behind, yet he must first gain ground forwards. Turning on the spot or
        // backing up would fail here.
        EXPECT_GT(dot(unit->object()->position() - start, forward), 1);
        EXPECT_TRUE(until([&] { return distance(unit->object()->position(), goal) < 2; }, 30));
        unit->BotTakeDamage(false, 0, 10000, false);
    }
}

// Walks on at once from each stop.
class Wanderer : public HumanMoveBase {
    COMPONENT(Wanderer, HumanMoveBase);
    int stops = 0;
    void OnStopMove() override {
        ++stops;
        // Called from within the stop itself, so the base class has to bear a new walk being
        // started there.
        SetBotMove();
    }
};
REGISTER_COMPONENT(Wanderer);

TEST_F(InfantryTest, AScriptedSoldierWalksOnlyOnceHeHasLeftHisBoat) {
    auto boat = world().create("Boat");
    boat->setPosition(groundAhead(50));
    auto unit = dummy(boat->position());
    unit->object()->setParent(boat.get());
    auto walker = unit->object()->add<Wanderer>();
    walker->rotaSpeed = 360;
    walker->SetStartOnBoad();
    pass(2);
    EXPECT_EQ(unit->object()->localPosition(), Vec3(0));
    walker->StartJumpOutBoad();
    // The second stop is what counts: it proves that a walk begun inside OnStopMove is really
    // carried out.
    EXPECT_TRUE(until([&] { return walker->stops == 2; }, 90));
    EXPECT_FALSE(unit->Dead);
}

TEST_F(InfantryTest, NoShoutComesTwiceWithinFiveSeconds) {
    auto voices = VoiceManager::Instance();
    ASSERT_TRUE(voices);
    EXPECT_TRUE(voices->GetSuicide());
    pass(4.8);
    EXPECT_FALSE(voices->GetSuicide());
    // At 5.1 after the first shout it is granted again. The refused request at 4.8 must therefore
    // not have started the five seconds anew.
    pass(0.3);
    EXPECT_TRUE(voices->GetSuicide());
}

}
