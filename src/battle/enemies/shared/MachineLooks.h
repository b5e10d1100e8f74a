#pragma once
#include "battle/enemies/shared/UnitPart.h"

namespace engine {
class ModelRenderer;
class ParticleSystem;
class SoundSource;
}

// What all machines show and sound like without a line of their own. None of it has a say in the battle.
namespace game {

// What is left of a machine, made from its own model when this object is shown: charred, its parts askew, the
// loose ones blown off. One that was in the air falls.
class Wreck : public Component {
    COMPONENT(Wreck, Component);
    FIELD(intact, Ref<ModelRenderer>);
    FIELD(remains, Ref<ModelRenderer>);
    FIELD(looseParts, List<Text>);  // names of parts of the model
    FIELD(falls, bool);
    OPTIONAL_FIELD(splash, Ref<SceneObject>);  // pooled, where it falls into the sea

public:
    void onActivated() override;
    void onFrame() override;

private:
    struct Flying {
        Ref<SceneObject> piece;
        Vec3 velocity, spin;  // metres and degrees a second
    };
    void Break(SceneObject& part, const SceneObject& original);
    bool Fall(Flying& flying) const;  // false once it lies

    std::vector<Flying> flying_;
};

// Shows that its object travels: dust or spray, rolling wheels, an engine that sounds higher.
class MotionSigns : public UnitPart {
    COMPONENT(MotionSigns, UnitPart);
    OPTIONAL_FIELD(trail, Ref<ParticleSystem>);
    FIELD(wheelRadius, float);  // above 0 it rolls the parts named W1, W2... below its object, and tracks
    OPTIONAL_FIELD(engineSound, Ref<SoundSource>);
    FIELD_WITH(idlePitch, 0.8f, float);
    FIELD_WITH(pitchBySpeed, 0.04f, float);  // for each metre a second
    FIELD(dopplerShare, float);  // 1: it sounds as much higher as it really would while it comes nearer

public:
    void onCreated() override;
    void onFrame() override;

private:
    void FindWheels(const SceneObject& parent);
    void Roll(float way, float turn);
    void Sound(Vec3 from, Vec3 to);

    std::vector<Ref<SceneObject>> wheels_;
    Ref<ModelRenderer> tracked_;
    struct Life {
        std::optional<Vec3> lastPlace;
        Vec3 lastForward{0};
        float speed = 0, approach = 0;
    };
    PerLife<Life> life_{this};
};

// Lets a lamp, such as that of a weak point, throb.
class Throb : public Component {
    COMPONENT(Throb, Component);
    FIELD_WITH(period, 0.8f, float);  // seconds

public:
    void onCreated() override;
    void onFrame() override;

private:
    Ref<ModelRenderer> lamp_;
};

}
