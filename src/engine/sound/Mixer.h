#pragma once
#include "engine/scene/Component.h"

namespace engine {

// Named levels in decibels, which groups of sound sources follow.
class Mixer : public Component {
    COMPONENT(Mixer, Component);

public:
    void setLevel(const Text& name, float decibels) { levels_.set(name, decibels); }
    float level(const Text& name) const { return levels_.get(name, 0); }

private:
    Map<Text, float> levels_ = Map<Text, float>::empty();
};

// Sources of a group are as loud as its level in the mixer lets them.
class MixerGroup : public Component {
    COMPONENT(MixerGroup, Component);
    FIELD(mixer, Ref<Mixer>);
    FIELD(level, Text);  // its name

public:
    float volume() const;  // a factor; without a mixer 1
};

}
