#pragma once
#include "engine/view/Renderer.h"

namespace engine {

// Leaves an effect behind every few metres of its way, where it stays: the smoke of a rocket. The gaps and
// the effects grow with the way, since what is far from its start is mostly far from the eye.
class EffectTrail : public Renderer {
    COMPONENT(EffectTrail, Renderer);
    FIELD(effect, Text);
    FIELD_WITH(step, 1, float);        // metres, at first
    FIELD_WITH(growth, 0.03f, float);  // of the gaps, for each metre
    FIELD_WITH(size, 1, float);

public:
    void onLateFrame() override;
    void onDeactivated() override;
    void show(Stage& stage) override;

private:
    struct Puff {
        Vec3 at;
        float time, way;
    };
    std::vector<Puff> puffs_;  // the first only marks the start
};

}
