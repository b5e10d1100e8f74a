#pragma once
#include "engine/scene/Component.h"

namespace engine {

ENUM(EntranceWay, uint8_t, Grow, Left, Right, Top, Bottom, Fade);

// How a widget comes in when it is shown: it slides from a side, grows or only fades in. That is how it
// looks; where it is and what it does are the same from the start.
//
// Content writes: Entrance way=Left delay=0.03
class Entrance : public Component {
    COMPONENT(Entrance, Component);

public:
    double endsAt() const { return shownAt_ + delay_ + seconds_; }  // real time

    void onActivated() override;
    void onCanvasPass(CanvasPass& pass) override;

private:
    PRIVATE_FIELD(way_, EntranceWay);
    PRIVATE_FIELD(delay_, float);
    PRIVATE_FIELD_WITH(seconds_, 0.18f, float);
    PRIVATE_FIELD_WITH(distance_, 40, float);
    double shownAt_ = 0;
};

}
