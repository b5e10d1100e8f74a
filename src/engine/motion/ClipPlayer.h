#pragma once
#include "engine/motion/Pose.h"

namespace engine {

// Plays single clips by name, without a state machine: the moving parts of weapons. A new one takes the place
// of the one that plays.
class ClipPlayer : public Component {
    COMPONENT(ClipPlayer, Component);
    FIELD(clips, List<Ref<MotionClip>>);
    FIELD(start, Text);  // plays when it is activated

public:
    void play(const Text& clip);
    void stop();
    bool isPlaying() const { return playing_ >= 0; }
    bool isPlaying(const Text& clip) const { return isPlaying() && playing_ == find(clip); }

    bool has(const Text& clip) const { return find(clip) >= 0; }
    float length(const Text& clip) const;  // seconds at speed 1
    float speed(const Text& clip);
    void setSpeed(const Text& clip, float speed);
    void setSpeed(float speed);    // of all clips
    float part(const Text& clip);  // of its length played, 0 to 1
    void setPart(const Text& clip, float part);

    void advance(float seconds);  // the step of a frame

    void onActivated() override;
    void onDeactivated() override;

private:
    struct State {
        float speed = 1, part = 0;
    };
    int find(const Text& clip) const;
    State* state(const Text& clip);

    std::vector<State> states_;  // of the clips
    std::optional<Pose> pose_;
    int playing_ = -1;
    bool fresh_ = false;
};

}
