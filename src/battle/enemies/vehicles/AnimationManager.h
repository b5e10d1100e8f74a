#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class SoundSource;
}

namespace game {

class ScriptAnimation;

ENUM(OpenDoor2, int32_t, none, forward_z, up_down_x, horizontal_y);

// Moves the wheels, the body and the doors of a D_Car, and lets its engine be heard, in twenty steps a
// second.
class AnimationManager : public Component {
    COMPONENT(AnimationManager, Component);
    OPTIONAL_FIELD(Animation_Obj, Ref<ScriptAnimation>);  // the sway when it sets out and stops
    OPTIONAL_FIELD(Ani_InSea_Obj, Ref<ScriptAnimation>);  // the rocking on waves
    OPTIONAL_FIELD(bodyOto, Ref<SceneObject>);            // what sways
    OPTIONAL_FIELD(WheelLeft, Ref<SceneObject>);
    OPTIONAL_FIELD(WheelRight, Ref<SceneObject>);
    OPTIONAL_FIELD(WheelLeft2, Ref<SceneObject>);
    OPTIONAL_FIELD(WheelRight2, Ref<SceneObject>);
    OPTIONAL_FIELD(WheelRear, Ref<SceneObject>);
    OPTIONAL_FIELD(WheelRear2, Ref<SceneObject>);
    FIELD(Open, OpenDoor2);  // about which axis the doors turn
    OPTIONAL_FIELD(DoorL, Ref<SceneObject>);
    OPTIONAL_FIELD(DoorR, Ref<SceneObject>);
    FIELD(AngleDoor, Vec3);  // degrees, when they are open
    OPTIONAL_FIELD(audioSource1, Ref<SoundSource>);
    FIELD(InMax2, bool);  // the rocking ends with its cycle

public:
    bool Moving = false;
    float angleWheel = 1;  // -1: the wheels spin backwards

    void StartRunAllWheel(bool moving);
    void RunAllWheel();
    void StateDoor(int direction);  // 1 opens, -1 closes; in a second and a half
    void startAnimtionBody(float startTime, int steps);

    void onActivated() override;

private:
    void Again(void (AnimationManager::*step)(), float seconds);
    void coutTime();
    void OnSoundMove();
    void OffSoundMove();
    void Open_Close_Door();
    void OnSea();
    void Sway(float time);

    struct Swing {
        float time = 0;  // on its curves
        int steps = 0, done = 0;
    } sway_, rocking_;
    float angle_ = 0;
    int framesWheel_ = 0;
    int checkDoor_ = -1, doorSteps_ = 0;  // where the doors go, and how far they are open

public:
    // ---- not used by the game
    void startOnSea(float startTime, int steps);
    void animatorBody();
};

}
