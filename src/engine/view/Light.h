#pragma once
#include "engine/draw/Air.h"
#include "engine/view/Renderer.h"

namespace engine {

// A lamp. The sun belongs to the air.
class Light : public Renderer {
    COMPONENT(Light, Renderer);
    FIELD_WITH(power, 1, float);
    FIELD_WITH(reach, 10, float);  // metres

public:
    void show(Stage& stage) override;
};

// Sun, mist and sky of the scene; the one that began to run last counts. Content writes
//     SceneAir sun=-.6,.5,-.5 fog=.01 clouds=.7
class SceneAir : public Component {
    COMPONENT(SceneAir, Component);

public:
    const Air& air() const;

    bool setFromContent(std::string_view word, std::string_view value) override;
    void onActivated() override;
    void onDeactivated() override;

private:
    PRIVATE_FIELD(words_, Text);  // as content wrote them
    mutable Air air_;
    mutable Text readFrom_;
};

}
