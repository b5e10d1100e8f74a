#pragma once
#include "battle/enemies/infantry/Riders.h"
#include "battle/enemies/shared/UnitPart.h"

namespace engine {
class Animator;
class NavObstacle;
class SoundSource;
}

namespace game {

class TrainWagonsBase;

// The armoured train: it rolls in, halts before the player while its wagons fight, and rolls on to the end of
// the track, also as a wreck. All its cars play one clip of the whole track, each a little ahead of the next;
// the train only sets their speed and watches the first. Its wagons are its cargo, and units of their own.
class VehicleTrainMove : public UnitPart {
    COMPONENT(VehicleTrainMove, UnitPart);
    FIELD(LiveBody, Ref<SceneObject>);
    FIELD(DieBody, Ref<SceneObject>);
    FIELD(WagonsAtor, List<Ref<Animator>>);       // ten cars; the last one leads
    FIELD(WagonsParent, List<Ref<SceneObject>>);  // where the wagons sit, from the front
    FIELD(NavObsList, List<Ref<NavObstacle>>);    // on while it stands
    FIELD(audioSource, Ref<SoundSource>);
    // The engine must stay below the unit to be hit, so it is no car: it keeps to this place on the first.
    FIELD(engineBody, Ref<SceneObject>);
    FIELD(engineSeat, Ref<SceneObject>);
    OPTIONAL_FIELD(whistle, Ref<SceneObject>);   // shown while it brakes, and as it starts again
    FIELD_WITH(distanceValue, 0.0103f, float);   // from car to car, as a part of the track
    FIELD_WITH(isMoveFlowing, true, bool);       // towards +x
    FIELD_WITH(isMoveOnFirstLande, true, bool);  // on the track that is farther from the turret

public:
    void onActivated() override;
    void onFrame() override;
    void onLateFrame() override;
    void onDeactivated() override;

private:
    const char* TrackState() const { return isMoveFlowing ? "MoveTrainFlowing" : "MoveTrainBackflowing"; }
    Routine InitBot();
    void ResetWagonsParent();
    void SetAnimPlayAnim(float speed);
    void SetAtorSpeed(float speed);
    void SetPace(float speed);
    void SpawmBot(const Cargo::Entries& wagons);
    void Brake();
    Routine WaitToContinueMove();
    void SetObstacles(bool on);
    void TellWagons(void (TrainWagonsBase::*operation)());
    void OnBotDead(bool isDead);

    struct Life {
        std::vector<Rider> wagons;
        float movespeed = 0.2f;  // of the clip
        float brakesAt = 0;      // part of the track
        bool StopTrain = true;   // false while it looks out for its stop
        bool isHiden = false;
    };
    PerLife<Life> life_{this};
};

// Keeps its object turned to another one, as a coupling to the next car.
class VehicleTrainEffect : public Component {
    COMPONENT(VehicleTrainEffect, Component);
    FIELD(Target, Ref<SceneObject>);

public:
    void onFrame() override;
};

}
