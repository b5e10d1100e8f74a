#pragma once
#include "battle/enemies/infantry/Parachute.h"
#include "battle/enemies/infantry/Riders.h"
#include "engine/motion/Curve.h"
#include "framework/scene/Layers.h"

namespace engine {
class SoundSource;
}

namespace game {

// A canopy that glides with its load to a landing point. It is a unit of its own: when either is shot it
// collapses, and a fall from higher than dangerHight, into water or off the walkable ground kills.
class Aircraft1CParachute : public Parachute {
    COMPONENT(Aircraft1CParachute, Parachute);
    FIELD(myBotNet, Ref<BotNetwork>);
    FIELD(parachuteBody, Ref<SceneObject>);  // swings by these degrees over seconds
    FIELD(parachuteRotaX, Curve);
    FIELD(parachuteRotaZ, Curve);
    FIELD(parachuteScale, Ref<SceneObject>);  // opens by this
    FIELD(parachuteSize, Curve);
    FIELD_WITH(shrinkParachute, 1.5f, float);       // seconds in which it collapses
    OPTIONAL_FIELD(audioSource, Ref<SoundSource>);  // the cry of one who falls to his death
    FIELD_WITH(groundMask, 1 << Layers::Default | 1 << Layers::Water, int);
    // A record with a speed replaces these three. Metres a second; it falls at most three times as fast.
    FIELD(speedOnLifeTime, Curve);
    FIELD_WITH(dropSpeed, 20, float);
    FIELD_WITH(dangerHight, 50, float);

public:
    // `dropDoneAc` hears the landing, after a fall too.
    void SetBotNet(const Ref<BotNetwork>& load, Vec3 landPos, Action<void()> dropDoneAc);

    void onActivated() override;
    void onFrame() override;

private:
    void Glide();
    void Fall();
    void Swing();
    void Collapse();
    void Land();

    struct Descent {
        Rider load;
        Vec3 landPos;
        Action<void()> dropDoneAc;
        float countTime = 0, fallTime = 0;  // seconds
        bool parachuteBroken = false, isFallDead = false;
    };
    std::optional<Descent> descent_;
};

// Added to whoever leaves an aircraft: hangs him under such a canopy, and sends him on when it has landed. It
// serves for one life.
class Aircraft1CEnemyParachute : public EnemyParachute {
    COMPONENT(Aircraft1CEnemyParachute, EnemyParachute);

public:
    void SetJump(Vec3 landPos, const Ref<BotSpawnConfig>& canopy);
    Ref<SceneObject> ParachuteObj() override { return parachute ? Ref(parachute->object()) : nullptr; }

    void onActivated() override {}
    void onDeactivated() override;
    void onDestroyed() override {}  // the canopy is the manager's

private:
    void SetAirborne(bool airborne);
    void OnDead(bool dead);
    void ProgressDropDone() { startRoutine(OnDropDone()); }
    Routine OnDropDone();

    bool isAirborne_ = false, saveIsSuicideAttack_ = false;
};

}
