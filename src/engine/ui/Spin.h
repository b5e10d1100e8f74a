#pragma once
#include "engine/scene/Component.h"

namespace engine {

// Turns what it lies on, evenly and without end, in real time.
class Spin : public Component {
    COMPONENT(Spin, Component);

public:
    void onCanvasPass(CanvasPass& pass) override;

private:
    PRIVATE_FIELD_WITH(speed_, -300, float);  // degrees a second; below 0: to the right
};

}
