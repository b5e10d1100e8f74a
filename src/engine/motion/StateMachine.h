#pragma once
#include "engine/motion/MotionClip.h"
#include "engine/motion/Name.h"

namespace engine {

// Which movement follows which, and when: the plan that animators of one kind share. As content has it:
//
//     - Soldier
//       Number name=Speed
//       Flag name=IsDead
//       Trigger name=Fire                      also Whole
//       State name=Idle clip=SoldierIdle       the first one is where it starts
//         Go to=Run when="Speed>0.1" blend=0.2
//         Go to=Shoot when="Fire !IsDead"
//       State name=Run clip=SoldierRun speed=1.2
//         Go to=Idle when="Speed<0.1" blend=0.2
//       State name=Shoot clip=SoldierFire
//         Go to=Idle                           without conditions: at the end of the clip
//       Any                                    from whatever state
//         Go to=Dead when=IsDead
//       Layer name=Arms weight=0.5             states from here on run beside those above, over them
//
// `after=0.8` lets a state be left only from that part of its clip on.
class StateMachine : public Object {
public:
    static constexpr Kind refKind = Kind::Asset;
    static const char* refName() { return "StateMachine"; }
    static constexpr const char* assetKind = "machine";
    using FindClip = std::function<Ref<MotionClip>(std::string_view name)>;
    static Ref<StateMachine> read(const Outline& node, std::string_view file, Problems& problems,
                                  const FindClip& findClip);

    enum class Kind : uint8_t { Number, Whole, Flag, Trigger };
    struct Parameter {
        Text name;
        int id;
        Kind kind;
        float start;
    };
    struct Condition {
        enum class Test : uint8_t { Above, Below, Equal, Different };
        int parameter;  // its place in the list
        Test test;
        float value;
    };
    struct Way {
        int to;
        std::vector<Condition> when;
        float after;  // part of the clip; below 0: at any time
        float blend;  // seconds
    };
    struct State {
        Text name;
        int id;
        Ref<MotionClip> clip;
        float speed = 1;
        std::vector<Way> ways;
    };
    struct Layer {
        Text name;
        float weight = 1;
        std::vector<State> states;
        std::vector<Way> fromAny;
    };

    const std::vector<Parameter>& parameters() const { return parameters_; }
    const std::vector<Layer>& layers() const { return layers_; }
    int findParameter(Name name) const;  // -1 if there is none

private:
    friend class StateMachineReader;
    std::vector<Parameter> parameters_;
    std::vector<Layer> layers_;
};

}
