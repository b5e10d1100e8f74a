#pragma once
#include "engine/scene/Component.h"

namespace engine {

// What lies on its object and below it shows, and hears the pointer, only within the object's rectangle.
class Clip : public Component {
    COMPONENT(Clip, Component);

public:
    void onCanvasPass(CanvasPass& pass) override;
};

}
