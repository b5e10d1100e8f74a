#pragma once
#include "battle/enemies/infantry/Riders.h"
#include "battle/enemies/shared/AirPlaneEffectBase.h"
#include "battle/enemies/shared/VehicleMoveBase.h"
#include "engine/motion/Curve.h"

namespace engine {
class NavObstacle;
class SoundSource;
}

namespace game {

// An open boat: it runs in from the sea, its riders jump out as it grounds, and later it sinks away. It is
// lost with its last rider. The unit itself stands at the landing place all the time; only the hull travels.
class Thuyen1CMove : public VehicleMoveBase {
    COMPONENT(Thuyen1CMove, VehicleMoveBase);
    FIELD(moveBody, Ref<SceneObject>);  // the hull
    // How the hull moves, over seconds: its metres before the landing place (unless its record has a speed),
    // its degrees of pitch on the way, and its height while it sinks.
    FIELD(moveInCurve, Curve);
    FIELD(rotaCurve, Curve);
    FIELD(sankCurve, Curve);
    FIELD_WITH(localPositionZ, -380, float);  // where the run starts if its house does not say
    FIELD_WITH(timeJumpOut, 2, float);        // seconds before it grounds; at most 2
    FIELD_WITH(BotStartPos, Riders::Seats::empty(),
               Riders::Seats);  // children of one object; riders face backwards
    OPTIONAL_FIELD(boadController, Ref<ClipSet>);
    OPTIONAL_FIELD(navMeshObstacle, Ref<NavObstacle>);
    OPTIONAL_FIELD(wake, Ref<SceneObject>);  // shown while it runs

public:
    bool SpawnBoted() const { return life_->SpawnBoted; }  // the riders have been told to jump

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;
    void OnDead(bool byGun) override;

protected:
    void InitVehical() override;

private:
    void MoveIn();
    void CheckAllBotDead();
    void CleanListBot() { life_->riders.list.clear(); }
    void SetBoadStartSank();
    void Sink();
    void BeginPhase(void (Thuyen1CMove::*step)());

    struct Life {
        Riders riders;
        float timeCount = 0;  // seconds of this phase
        bool SpawnBoted = false, seated = false;
    };
    PerLife<Life> life_{this};
};

class Thuyen1CEffect : public AirPlaneEffectBase {
    COMPONENT(Thuyen1CEffect, AirPlaneEffectBase);
    FIELD(thuyen1CMove, Ref<Thuyen1CMove>);
    FIELD(boadSound, Ref<SoundSource>);

public:
    void onActivated() override;

protected:
    void InitiBot() override;
    void botDieByGun() override { botDieByRocket(); }
    void botDieByRocket() override;

private:
    void OnBoadMiveInDone();
    void SetVolume(float volume);
};

}
