/*
 * Runs a small state machine over a few clips on a soldier and checks what arrives at its parts.
 * Clips and machine are outline texts, read anew for each test in SetUp; the machine finds its
 * clips by name, so the clips come first. A test sets parameters or calls play, advances the world
 * by frames of a given length, and then looks at the state, the transforms and the trace that
 * Gunner's operations leave. The expected numbers follow from the key times in the texts, the
 * speed of the state and the length of the frames. The last test plays the same clips without a
 * machine, through a ClipPlayer.
 */
#include "engine/motion/Animator.h"
#include "engine/Log.h"
#include "engine/draw/Color.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Look.h"
#include "engine/scene/World.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

std::string trace;
// Hands out the trace and empties it, so a check sees just the calls since the one before.
std::string said() { return std::exchange(trace, ""); }

class Gunner : public Component {
    COMPONENT(Gunner, Component);

public:
    void fire(int barrel) { trace += "fire" + std::to_string(barrel) + " "; }
    void reload() { trace += "reload "; }
    // Destroys its own object while one of its methods is running. The trace is written first,
    // because no member may be touched afterwards.
    void vanish() {
        trace += "vanish ";
        world().destroyNow(Ref(object()));
    }
};
REGISTER_COMPONENT(Gunner, OPERATION(fire), OPERATION(reload), OPERATION(vanish));

class Paint : public Component, public HasOpacity, public HasColor {
    COMPONENT(Paint, Component);

public:
    float shown = 1;
    Color tone;
    float opacity() const override { return shown; }
    void setOpacity(float opacity) override { shown = opacity; }
    Color color() const override { return tone; }
    void setColor(Color color) override { tone = color; }
};
REGISTER_COMPONENT(Paint);

// Key times are in seconds. Fire gives no length and gets it from its last key, 0.2 s. A part is a
// path of names below the animated object; a line without one, as in Fall, moves the object
// itself.
const char* clipTexts = R"(
- Idle
  Clip length=1 loop
  Turn part=Arm 0=0,0,0 0.5=0,10,0 1=0,0,0
- Fire
  Move part=Arm straight 0=0,0,0 0.2=0,0,1
  Show part=Arm/Flash 0=no 0.1=yes 0.2=no
  Call at=0 operation=fire argument=1
  Call at=0.1 operation=fire argument=2
  Call at=0.2 operation=reload
- Fall
  Move straight 0=0,0,0 1=0,-4,0
  Scale part=Arm 0=1,1,1 1=2,2,2
- Blink
  Clip length=1
  Opacity part=Arm straight 0=1 1=0
  Color part=Arm straight 0=#ffffff 1=#ff0000
)";

// The machine starts in Idle, its first state. A Go line with neither after nor when, as in Fire,
// is taken at the end of the clip. Fire runs at speed 2, so its clip of 0.2 s lasts 0.1 s. States
// may be named before their own line, as Fire is in Idle.
const char* machineText = R"(
- Soldier
  Number name=Speed
  Flag name=Dead
  Trigger name=Shoot
  Whole name=Wounds start=2
  State name=Idle clip=Idle
    Go to=Fire when="Shoot !Dead"
    Go to=Blink when="Wounds=3 Speed>1"
  State name=Fire clip=Fire speed=2
    Go to=Idle blend=0.2
  State name=Blink clip=Blink
    Go to=Idle after=0.5 when=Speed<1
  Any
    Go to=Fall when=Dead
  State name=Fall clip=Fall
)";

class AnimatorTest : public testing::Test {
protected:
    World w;
    LogCapture log;
    Problems problems;
    std::vector<Ref<MotionClip>> clips;
    // The names have to match the part paths of the clips, Arm and Arm/Flash. Each object is the
    // parent of the next, so the order of the declarators matters.
    Ref<SceneObject> o = w.create("soldier"), arm = w.create("Arm", o.get()),
                     flash = w.create("Flash", arm.get());
    Ref<Animator> animator;

    void SetUp() override {
        trace.clear();
        for (auto& node : parseOutline(clipTexts, "clips", problems))
            clips.push_back(MotionClip::read(node, "clips", problems));
        // Flash off and arm one up is the rest pose: parts that a clip leaves alone are expected
        // back here.
        flash->setActive(false);
        arm->setLocalPosition({0, 1, 0});
        o->add<Gunner>();
        // The object is off while the animator is put together, so that the machine is in place
        // when the animator first becomes active.
        o->setActive(false);
        animator = o->add<Animator>();
        animator->machine = machine(machineText);
        // The message is evaluated on failure only, so lines()[0] is not reached while the list is
        // empty.
        EXPECT_TRUE(problems.empty()) << problems.lines()[0];
        o->setActive(true);
    }
    Ref<MotionClip> clip(std::string_view name) {
        for (auto& c : clips)
            if (c->name().view() == name) return c;
        return nullptr;
    }
    // Looks the clips up in the fixture's list, which has to be filled before. Text without a node
    // makes at(0) throw.
    Ref<StateMachine> machine(const char* text) {
        auto nodes = parseOutline(text, "machine", problems);
        return StateMachine::read(nodes.at(0), "machine", problems, [&](auto name) { return clip(name); });
    }
    void frames(int count, double step = 0.05) {
        for (int i = 0; i < count; ++i) w.runFrame(step);
    }
    std::string state() { return animator->state().name.str(); }
};

TEST_F(AnimatorTest, ATriggerStaysSetUntilAStateChangeUsesIt) {
    animator->play("Fall");
    animator->setTrigger("Shoot");
    // Fall has no way out and Dead is not set, so nothing uses up the trigger here.
    frames(2);
    EXPECT_EQ(state(), "Fall");
    animator->play("Idle");
    frames(1);
    EXPECT_EQ(state(), "Fire");
    // Five frames are 0.25 s, more than the 0.1 s that Fire lasts.
    frames(5);
    EXPECT_EQ(state(), "Idle");  // at the end of its clip, and the trigger is gone
    frames(5);
    EXPECT_EQ(state(), "Idle");
    animator->setTrigger("Shoot");
    animator->resetTrigger("Shoot");
    frames(1);
    EXPECT_EQ(state(), "Idle");
}

TEST_F(AnimatorTest, ClipsCallOperationsOnceAtTheirMoments) {
    animator->setTrigger("Shoot");
    frames(1);
    EXPECT_EQ(said(), "");  // the state begins in the next frame
    frames(1, 0.01);
    EXPECT_EQ(said(), "fire1 ");
    frames(1, 0.01);
    // The clip is still short of 0.1 s, where the flash comes on.
    EXPECT_TRUE(flash->isSelfActive() == false);
    // At speed 2 this frame moves the clip on by 0.4 s, past the calls at 0.1 and at 0.2.
    frames(1, 0.2);  // a slow frame leaves none out
    EXPECT_EQ(said(), "fire2 reload ");
    frames(20);
    EXPECT_EQ(said(), "");
    EXPECT_TRUE(log.lines().empty());
}

TEST_F(AnimatorTest, PartsMoveAgainstTheirRestAndReturnToIt) {
    // Three quarters of the clip is 0.15 s: the straight move stands at z = 0.75 on top of the
    // resting y = 1, and the flash is on since 0.1 s. Speed 0 then holds the state there through
    // the frames.
    animator->play("Fire", 0, 0.75f);
    animator->speed = 0;
    frames(3);
    EXPECT_TRUE(same(arm->localPosition(), {0, 1, 0.75f}));
    EXPECT_TRUE(flash->isSelfActive());
    EXPECT_EQ(animator->state().part, 0.75f);
    EXPECT_EQ(animator->state().length, 0.1f);
    EXPECT_TRUE(animator->state().is("Fire"));
    // Idle neither moves the arm nor shows the flash, so both go back to rest, while its own turn
    // is at its peak of 10 degrees.
    animator->play("Idle", -1, 0.5f);
    frames(1);
    EXPECT_TRUE(same(arm->localPosition(), {0, 1, 0}));
    EXPECT_FALSE(flash->isSelfActive());
    EXPECT_NEAR(arm->localEulerAngles().y, 10, 1e-3);
}

TEST_F(AnimatorTest, AStateFadesIntoTheNext) {
    animator->play("Fire", 0, 1);
    frames(1);  // shown at its end, then left with a blend of 0.2 s
    EXPECT_EQ(state(), "Idle");
    frames(1, 0.1);
    // The first frame of the fade still shows Fire's end in full. Another 0.1 s is half of the
    // blend, hence 0.5 below, and after 0.2 s the arm is at rest.
    EXPECT_NEAR(arm->localPosition().z, 1, 1e-5);
    frames(1, 0.1);
    EXPECT_NEAR(arm->localPosition().z, 0.5f, 1e-5);
    frames(2, 0.1);
    EXPECT_NEAR(arm->localPosition().z, 0, 1e-5);
}

TEST_F(AnimatorTest, ALastingConditionEntersItsStateOnceFromAnywhere) {
    animator->setFlag("Dead", true);
    frames(1);
    // The first of these frames shows the clip at its start, the other 25 add 1.25 s to a clip of
    // 1 s. Were Fall entered again as long as Dead holds, the part would be back near 0.
    frames(1 + 25, 0.05);
    EXPECT_EQ(state(), "Fall");
    EXPECT_NEAR(animator->state().part, 1.25f, 1e-3);  // played through
}

TEST_F(AnimatorTest, ConditionsCompareNumbersAndWaitForTheirPart) {
    animator->setNumber("Speed", 2);
    animator->setWhole("Wounds", 3);
    // Wounds is a whole number, so this leaves it at 3; with 9 the way to Blink would stay closed.
    animator->setNumber("Wounds", 9);   // of another kind
    animator->setNumber("Unknown", 9);  // ignored
    EXPECT_TRUE(animator->has("Wounds"));
    EXPECT_FALSE(animator->has("Unknown"));
    frames(1);
    EXPECT_EQ(state(), "Blink");
    animator->setNumber("Speed", 0);
    // Speed already lets Blink go, but nine frames come to 0.45 of its clip at most, and the way
    // out opens at 0.5.
    frames(9);
    EXPECT_EQ(state(), "Blink");
    frames(3);
    EXPECT_EQ(state(), "Idle");
}

TEST_F(AnimatorTest, RootMotionAddsToWhereverTheObjectIs) {
    animator->rootMotion = true;
    animator->play("Fall");
    // Fall sinks 4 m in a second. The first frame shows its start and the other five make 0.25 s,
    // which is 1 m. After the object is put elsewhere, five more frames add another metre to the
    // new place.
    frames(6);
    EXPECT_NEAR(o->localPosition().y, -1, 1e-4);
    o->setLocalPosition({5, 0, 0});
    frames(5);
    EXPECT_TRUE(same(o->localPosition(), {5, -1, 0}));
    animator->rootMotion = false;
    frames(1);
    EXPECT_NEAR(o->localPosition().x, 0, 1e-4);  // now it stands where the clip says
}

TEST_F(AnimatorTest, ShownAgainItBeginsAnew) {
    animator->setFlag("Dead", true);
    frames(5);
    EXPECT_NE(o->localPosition().y, 0);
    o->setActive(false);
    // Switching off puts the object back to rest. It also clears the parameters: with Dead still
    // set, the state below would be Fall.
    EXPECT_EQ(o->localPosition().y, 0);
    o->setActive(true);
    frames(2);
    EXPECT_EQ(state(), "Idle");
}

TEST_F(AnimatorTest, AnotherClipSetGoesOnInTheSameState) {
    frames(4);
    auto set = make<ClipSet>();
    set->instead.push_back({clip("Idle"), clip("Blink")});
    arm->add<Paint>();
    animator->clips = set;
    // Both clips last 1 s. Three counted frames make 0.15, the next one 0.2, where Blink's falling
    // lines for opacity and green stand at 0.8. The turn of Idle is no longer applied.
    float part = animator->state().part;
    frames(1);
    EXPECT_EQ(state(), "Idle");
    EXPECT_NEAR(animator->state().part, part + 0.05f, 1e-5);
    auto paint = arm->get<Paint>();
    EXPECT_NEAR(paint->shown, 0.8f, 1e-4);
    EXPECT_NEAR(paint->tone.g, 0.8f, 1e-4);
    EXPECT_NEAR(arm->localEulerAngles().y, 0, 1e-5);
}

TEST_F(AnimatorTest, ACallMayDestroyTheAnimator) {
    clip("Idle")->addEvent({0.1f, "vanish", nullptr});
    // Due at the same moment, but after vanish: the animator has to notice that it is gone and
    // leave this call out.
    clip("Idle")->addEvent({0.1f, "reload", nullptr});
    frames(5);
    EXPECT_EQ(said(), "vanish ");
    EXPECT_FALSE(animator);
    EXPECT_EQ(log.errors(), 0);
}

TEST_F(AnimatorTest, BadContentIsReportedWithItsLine) {
    machine("- M\n  Flag name=A\n  State name=S clip=None\n    Go to=T\n    Go to=S when=\"B A>x\"\n  Sate "
            "name=S\n");
    std::string all;
    for (auto& line : problems.lines()) all += line + "\n";
    // The order shows two passes: clips and unknown lines are reported while reading, targets and
    // conditions after that, when the states are known.
    EXPECT_EQ(all, "machine:3: there is no clip None\n"
                   "machine:6: a state machine has no line Sate\n"
                   "machine:4: this leads to no state of its layer: T\n"
                   "machine:5: the condition B is not understood\n"
                   "machine:5: the condition A>x is not understood\n");
}

TEST_F(AnimatorTest, AHandGoesWhereItIsSentAndHangsAsBeforeWhenItIsNot) {
    auto upper = w.create("Upper", o.get()), lower = w.create("Lower", upper.get()),
         hand = w.create("Hand", lower.get());
    lower->setLocalPosition({0, -1, 0});
    hand->setLocalPosition({0, -1, 0});
    animator->leftHand = hand;
    Vec3 goal{0, 0, 1.2f};
    float weight = 1;
    using Limb = Animator::Limb;
    // Goal and weight are captured by reference, so a change below counts from the next frame on.
    // The pass is called within the frame, before the limbs are bent.
    animator->goalPasses.push_back([&](int) {
        animator->goal(Limb::LeftHand) = {goal, euler(0, 90, 0), weight, weight};
        animator->goal(Limb::LeftElbow) = {{5, 0, 0}, NoRotation, weight, 0};
    });
    frames(3);
    EXPECT_LT(distance(hand->position(), goal), 1e-4f);
    EXPECT_LT(angleBetween(hand->rotation(), euler(0, 90, 0)), 0.1f);
    EXPECT_NEAR(distance(lower->position(), upper->position()), 1, 1e-4f);
    // Both halves of the arm are 1 long and the goal is 1.2 away, so the elbow stands sqrt(1 -
    // 0.36) = 0.8 off the line to the goal.
    EXPECT_GT(lower->position().x, 0.7f) << "the elbow points to its hint";
    goal = {0, 0, 9};
    frames(1);
    EXPECT_NEAR(hand->position().z, 2, 0.01f) << "as far as the arm is long";
    weight = 0;
    frames(1);
    EXPECT_LT(distance(hand->position(), {0, -2, 0}), 1e-4f);
}

TEST_F(AnimatorTest, TheHeadLooksWhereItIsToldAsFarAsANeckTurns) {
    animator->head = w.create("Head", o.get());
    Vec3 seen{1, 0, 1};
    animator->goalPasses.push_back(
        [&](int) { animator->goal(Animator::Limb::Look) = {.at = seen, .weight = 1}; });
    frames(2);
    EXPECT_NEAR(animator->head->eulerAngles().y, 45, 0.1f);
    // About 174 degrees to the side; the head stops at 80.
    seen = {0.1f, 0, -1};  // behind his back
    frames(2);
    EXPECT_NEAR(animator->head->eulerAngles().y, 80, 0.1f);
}

TEST_F(AnimatorTest, AClipPlayerShowsTheLastFrameAndStops) {
    auto gun = w.create("gun");
    w.create("Arm", gun.get());
    w.create("Flash", gun->child(0).get());
    gun->add<Gunner>();
    auto player = gun->add<ClipPlayer>();
    player->clips = {clip("Fire"), clip("Idle")};
    player->play("None");
    EXPECT_FALSE(player->isPlaying());
    player->play("Fire");
    // Already at the end, yet it counts as playing until a frame has shown that end. Unlike a
    // state that is left, the stopped clip keeps its pose.
    player->setPart("Fire", 1);
    EXPECT_TRUE(player->isPlaying("Fire"));
    frames(1);
    EXPECT_FALSE(player->isPlaying());
    EXPECT_EQ(gun->child(0)->localPosition().z, 1);
    frames(2);
    EXPECT_EQ(gun->child(0)->localPosition().z, 1);
    said();
    player->setSpeed("Fire", 0.5f);
    player->play("Fire");
    // Shows the start and calls fire1. The next 0.2 s at half speed are 0.1 s of the clip: half of
    // it, and the moment of fire2.
    frames(1);
    frames(2, 0.1);
    EXPECT_NEAR(player->part("Fire"), 0.5f, 1e-5);
    EXPECT_EQ(said(), "fire1 fire2 ");
    // Speed 0 holds the clip but does not end it.
    player->setSpeed(0);
    frames(9);
    EXPECT_TRUE(player->isPlaying("Fire"));
}

}
