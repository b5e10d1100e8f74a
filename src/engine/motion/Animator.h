#pragma once
#include "engine/motion/Pose.h"
#include "engine/motion/StateMachine.h"

namespace engine {

// Moves an object tree by a state machine: game code sets parameters, the machine decides which clip plays.
// Unknown names of parameters and states are ignored.
class Animator : public Component {
    COMPONENT(Animator, Component);
    OPTIONAL_FIELD(machine, Ref<StateMachine>);
    OPTIONAL_FIELD(clips, Ref<ClipSet>);  // play these instead of the machine's own; may change at any time
    FIELD_WITH(speed, 1, float);
    FIELD(realTime, bool);    // goes on while game time is slowed or stands
    FIELD(rootMotion, bool);  // the clips' movements of the object itself add to where it is
    // The joints of the wrists, each below its elbow and shoulder: hands that can be sent somewhere.
    OPTIONAL_FIELD(leftHand, Ref<SceneObject>);
    OPTIONAL_FIELD(rightHand, Ref<SceneObject>);
    OPTIONAL_FIELD(head, Ref<SceneObject>);  // looks along its forward direction

public:
    bool has(Name parameter);
    void setNumber(Name parameter, float value) { set(parameter, StateMachine::Kind::Number, value); }
    void setWhole(Name parameter, int value) { set(parameter, StateMachine::Kind::Whole, float(value)); }
    void setFlag(Name parameter, bool on) { set(parameter, StateMachine::Kind::Flag, on); }
    // Stays set until a state change uses it.
    void setTrigger(Name parameter) { set(parameter, StateMachine::Kind::Trigger, 1); }
    void resetTrigger(Name parameter) { set(parameter, StateMachine::Kind::Trigger, 0); }
    float number(Name parameter);
    int whole(Name parameter) { return int(number(parameter)); }
    bool flag(Name parameter) { return number(parameter) != 0; }
    bool isDriven(Name parameter);  // by a clip that plays now

    // Begins a state at a part of its length (0 to 1); with speed 0 it stays there. Without a layer, on the
    // one that has it.
    void play(Name state, int layer = -1, float from = 0);
    struct Playing {
        Text name;
        int id = 0;
        float length = 0;  // seconds
        float speed = 1;
        float part = 0;  // of its length played; above 1 once it has played through
        bool is(Name state) const { return id == state.id; }
    };
    Playing state(int layer = 0);
    void restart();  // first states, parameters as at the start, parts at rest

    int layerCount();
    void setLayerWeight(int layer, float weight);

    // Where hands, elbows and the look should go. Whoever wants to set them adds a pass, which is called for
    // each layer after the clips. Goals hold for one frame.
    enum class Limb : uint8_t { LeftHand, RightHand, LeftElbow, RightElbow, Look };
    struct Goal {
        Vec3 at{0};
        Quat turn = NoRotation;
        float weight = 0, turnWeight = 0;
    };
    Goal& goal(Limb limb) { return goals_[int(limb)]; }
    std::vector<Action<void(int layer)>> goalPasses;

    void advance(float seconds);  // the step of a frame

    void onActivated() override;
    void onDeactivated() override;

private:
    struct Played {
        int state = 0;
        float part = 0;
    };
    struct Layer {
        Played now, before;  // the one that it still fades from
        float weight = 1;
        float fade = 0, fadeLength = 0;  // seconds gone, and in all
        bool fresh = true;               // shows exactly the moment at which it was begun
    };
    bool prepare();  // in step with the machine; false without one
    void set(Name parameter, StateMachine::Kind kind, float value);
    const Ref<MotionClip>& clipOf(const StateMachine::State& state) const;
    Pose::Moment moment(const StateMachine::Layer& plan, const Played& played) const;
    void begin(Layer& layer, int state, float part, float blend);
    void step(Layer& layer, const StateMachine::Layer& plan, float seconds);
    void move(Played& played, const StateMachine::Layer& plan, float seconds) const;
    void tell(const Layer& layer, const StateMachine::Layer& plan, float from);
    bool leave(Layer& layer, const std::vector<StateMachine::Way>& ways, bool fromAny);
    void setDriven(const Pose::Moment& moment);
    void makeCalls();

    Ref<StateMachine> prepared_;
    std::vector<float> values_;
    std::vector<Layer> layers_;
    std::optional<Pose> pose_;
    std::vector<MotionEvent> due_;
    void reach();
    void letGo();
    Goal goals_[5];
    std::vector<std::pair<Ref<SceneObject>, Quat>>
        reaching_;  // joints that a goal has turned, and how they were
};

}
