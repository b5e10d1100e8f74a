/*
 * Turns a group's level in decibels into a factor: -20 gives 0.1, -80 or less silence.
 */
#include "engine/sound/Mixer.h"

namespace engine {

REGISTER_COMPONENT(Mixer);
REGISTER_COMPONENT(MixerGroup);

static constexpr float SilentDecibels = -80;

float MixerGroup::volume() const {
    if (!mixer) return 1;
    float decibels = mixer->level(level);
    return decibels <= SilentDecibels ? 0 : std::pow(10.f, decibels / 20);
}

}
