#pragma once
#include "config/model/Enumerations.h"
#include "engine/draw/Color.h"
#include "engine/motion/Curve.h"
#include "engine/scene/Pace.h"
#include "framework/messaging/Messages.h"
#include "framework/pool/ObjectPool.h"

namespace engine {
class OpacityGroup;
class ParticleSystem;
class Renderer;
class SoundClip;
class SoundSource;
}

// Small components for effects and decorations; each does one job.
namespace game {

class LightningTrigger;

// Tumbles, but not while time stands still.
class MolotovRota : public Component {
    COMPONENT(MolotovRota, Component);
    FIELD(rotaDir, Vec3);  // degrees each frame; zero: drawn anew each time it is shown

public:
    void onActivated() override;
    void onFrame() override { object()->rotate(step_ * framesPassed()); }

private:
    Vec3 step_{0};
};

// What the clips of the bullet camera call.
class ParticleSpeed : public Component {
    COMPONENT(ParticleSpeed, Component);
    OPTIONAL_FIELD(audioSource, Ref<SoundSource>);
    FIELD_WITH(speed, 0.1f, float);
    FIELD(ps, List<Ref<ParticleSystem>>);
    FIELD(audioClip, List<Ref<SoundClip>>);

public:
    void AudioClipEvent(int index);
    void HitTarget();

    void onFirstFrame() override;

    // ---- not used by the game
    void ParticleSpeedEvent(float speed);
};

// Explodes from the beginning each time it is shown.
class AerialExplosion : public Component {
    COMPONENT(AerialExplosion, Component);
    OPTIONAL_FIELD(ExplodeVideoParticles, Ref<ParticleSystem>);
    OPTIONAL_FIELD(SparkTrailsParticles, Ref<ParticleSystem>);
    OPTIONAL_FIELD(SparkParticles, Ref<ParticleSystem>);
    OPTIONAL_FIELD(ExplodeAudio, Ref<SoundSource>);

public:
    void Stop();
    void Explosion();

    void onActivated() override;
};

// Lets the first rows of a list grow in, one after another.
class RowEffectStart : public Component {
    COMPONENT(RowEffectStart, Component);
    OPTIONAL_FIELD(CanvasGroup, Ref<OpacityGroup>);
    FIELD_WITH(timeScale, 0.15f, float);  // seconds of growing
    FIELD_WITH(timeWait, 0.05f, float);   // from row to row
    // The first row that is there at once, by the screen's shape.
    FIELD_WITH(indexDontRun, 4, int);
    FIELD_WITH(indexDontRun169, 4, int);
    FIELD_WITH(indexDontRun43, 6, int);

public:
    void onCreated() override;
    void onFirstFrame() override;

private:
    void GrowIn(int row);
};

// Pulses.
class ScaleObj : public Component {
    COMPONENT(ScaleObj, Component);
    FIELD_WITH(minScale, 0.7f, float);
    FIELD_WITH(maxScale, 1, float);
    FIELD_WITH(scaleSpeed, 1, float);  // each second

public:
    void onActivated() override { scale_ = maxScale; }
    void onFrame() override;

private:
    float scale_ = 1, direction_ = 1;
};

// Switches the shadow of a unit.
class SetShadow : public Component {
    COMPONENT(SetShadow, Component);
    FIELD(rendererList, List<Ref<Renderer>>);
    OPTIONAL_FIELD(ShadowObj, Ref<SceneObject>);

public:
    void TurnOnShadow() { ShowShadow(true); }
    void TurnOffShadow() { ShowShadow(false); }

    void onCreated() override;

private:
    void ShowShadow(bool on);

    std::vector<Color> shadowColors_;
};

// How the body of a vehicle sways when it sets out (1) and stops (2); it lies on a template of its own.
class ScriptAnimation : public Component {
    COMPONENT(ScriptAnimation, Component);
    FIELD(VehicleCurve, List<Curve>);  // degrees of pitch, and of roll
    FIELD(Time_Start_Ani1, int);       // where on the curves it begins
    FIELD(FramesMax_Ani1, int);        // its steps
    FIELD(Time_Start_Ani2, int);
    FIELD(FramesMax_Ani2, int);
};

// ---- not used by the game

// Shows an impact, turned to the player, when something enters its trigger.
class ColliderTrigger : public Component {
    COMPONENT(ColliderTrigger, Component);
    OPTIONAL_FIELD(impactDunecrest, Ref<SceneObject>);

public:
    void DrawDecal(Vec3 position);
    void onTriggerEntered(Collider& other) override { DrawDecal(object()->position()); }
};

class RotaCloudMap6 : public Component {
    COMPONENT(RotaCloudMap6, Component);
    FIELD_WITH(moveSpeed, 0.1f, float);  // degrees each frame

public:
    void onFrame() override { object()->rotate({0, moveSpeed, 0}); }
};

// Lets the picture of a water surface drift.
class MoveWave : public Component {
    COMPONENT(MoveWave, Component);
    FIELD(wave, Ref<Renderer>);
    FIELD_WITH(tiling, 20, Vec2);
    FIELD(waveSpeed, float);  // pictures a second

public:
    void onActivated() override;
    void onFrame() override;
};

// Goes back to the pool when its animation has played through.
class AirdropDeathEffect : public IPoolObject {
    COMPONENT(AirdropDeathEffect, IPoolObject);

public:
    void Init() override;

private:
    Routine ReturnWhenPlayed();
};

struct SurfaceEffect {
    VALUE(SurfaceEffect);
    MEMBER(0, Impact, ImpactType);
    MEMBER(0, Effects, List<Ref<SceneObject>>);  // one of them is drawn
};

// What a kind of surface shows when it is struck; it lies on a template of its own.
class SurfaceDefinition : public Component {
    COMPONENT(SurfaceDefinition, Component);
    FIELD(EffectsDefinition, List<SurfaceEffect>);
    FIELD(DefaultEffect, SurfaceEffect);

public:
    void ShowEffect(ImpactType impact, Vec3 position, Quat rotation, Collider& hitCollider) const;
};

// Tells of which surface the collider beside it is.
class SurfaceHelper : public Component {
    COMPONENT(SurfaceHelper, Component);
    OPTIONAL_FIELD(surface, Ref<SurfaceDefinition>);
};

// The lightning of a house, shown up to its level while somebody is inside. Only in battles among players.
class HouseLightning : public Component {
    COMPONENT(HouseLightning, Component);
    FIELD(lightningEffect, List<Ref<SceneObject>>);  // by level: only that of the present one shows
    FIELD(lightning, List<Ref<SceneObject>>);        // those of the lower ones too
    FIELD(lightningTrigger, List<Ref<LightningTrigger>>);
    FIELD_WITH(currentLevel, -1, int);

public:
    void SetLevel(int level) { currentLevel = level; }
    void EnableLevel();
    void DisableLevel();

    void onFirstFrame() override;

private:
    bool IsOccupied() const;
    void ShowLevel(int level);
};

// Turns an object with the look pad.
class RotateCamera : public Component {
    COMPONENT(RotateCamera, Component);
    FIELD_WITH(RotationSpeed, 100, float);  // degrees a second for each unit of input
    FIELD(OriginTransform, Ref<SceneObject>);

public:
    MESSAGE_FIELD(SocketO_RotaionMax, TED_CallMessage<>);

    void OnRotaionMax();

    void onActivated() override { SocketO_RotaionMax->Register({this, &RotateCamera::OnRotaionMax}); }
    void onDeactivated() override { SocketO_RotaionMax->UnRegister(); }
};

class Script_Weapon_D : public Component {
    COMPONENT(Script_Weapon_D, Component);
    FIELD(Weapon, List<Ref<SceneObject>>);
};

}
