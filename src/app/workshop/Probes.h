#pragma once
#include "engine/scene/Component.h"
#include "game.h"

namespace engine {
class Animator;
class ClipPlayer;
class NavAgent;
class SoundClip;
class SoundSource;
}

// Scripts with which developers try things out by hand: ./play --scene workshop. The game uses none of them.
namespace game {

class UITime;
struct AchievementRewardConfig;

// Lasts from scene to scene, and cuts the clock of each battle to five seconds.
class TestManager : public Component {
    COMPONENT(TestManager, Component);

public:
    void onCreated() override;
    Routine SendHealthChangedAsync();  // kills the player after two seconds

private:
    void OnSceneLoaded(Text scene);
    void OnTimerChanged(int secondsLeft);

    Ref<UITime> uITime_;
    bool receiveUITimeEvent_ = false;
};

// Reads a table of rewards, a row for each level and a column for each grade, and tells it in the log.
class TestSc : public Component {
    COMPONENT(TestSc, Component);
    FIELD_WITH(file, "achievements.csv", Text);  // in the player's data folder

public:
    static Ref<AchievementRewardConfig>
    ReadTable(const Text& text);  // throws Fault for a cell that is no number
    void onFirstFrame() override;
};

// D and F start and stop a patrol, G and H swap a body for its effects, B runs a ramp and N resets it.
class Test : public Component {
    COMPONENT(Test, Component);
    FIELD_WITH(t, 1, float);  // seconds of the ramp
    FIELD(Nav, Ref<NavAgent>);
    OPTIONAL_FIELD(diem, List<Ref<SceneObject>>);  // way points; the last is never gone to
    FIELD(bot, int);                               // 1: no patrol
    OPTIONAL_FIELD(target, Ref<SceneObject>);
    // A mount with two axes, and the markers that they aim at.
    OPTIONAL_FIELD(Yaw, Ref<SceneObject>);
    OPTIONAL_FIELD(Pitch, Ref<SceneObject>);
    OPTIONAL_FIELD(YawPos, Ref<SceneObject>);
    OPTIONAL_FIELD(PitchPos, Ref<SceneObject>);
    FIELD(TestEff, Ref<SceneObject>);
    FIELD(TestEff2, Ref<SceneObject>);
    FIELD(bodyXe, Ref<SceneObject>);

public:
    void onFrame() override;

    // Ways of turning; each is a frame's worth.
    void RotationObj();
    void Lookat();
    static void RotaToTargetY(SceneObject& part, Vec3 point, float speed);
    static void RotaToTargetXZ(SceneObject& yaw, SceneObject& pitch, Vec3 point, float speed);
    void lookatpos();
    void SetInHit(int kinds);

    bool Moving = false, Ontest = false;
    int current = 0;
    float V2 = 0, timedelta = 0;  // the ramp, and the seconds that it has taken
    float R = 0, speedCurrent = 0;

private:
    void Patrol();
    void ReadKeys();
};

// W, S, A, D walk and Q runs, 1 to 3 choose the gun, Space fires.
class TestAnimator : public Component {
    COMPONENT(TestAnimator, Component);
    FIELD(Animator, Ref<engine::Animator>);

public:
    void onFrame() override;

private:
    void SetGait(bool walk, bool run, int direction);
};

// Keeps a gun on its target.
class testrotationz : public Component {
    COMPONENT(testrotationz, Component);
    FIELD(gunZ, Ref<SceneObject>);
    FIELD(target, Ref<SceneObject>);
    FIELD_WITH(wordUp, Up, Vec3);

public:
    void onFrame() override;
    Quat SetGunZ() const;          // the turn about z that points it there
    Quat SetPitchSegment() const;  // its own turn, raised to the target
};

// A button for each clip of its object, and one that repeats the last shot.
class PlaySound : public Component {
    COMPONENT(PlaySound, Component);
    FIELD(button, Ref<SceneObject>);  // a template; its copies go below `buttons`
    FIELD(buttons, Ref<SceneObject>);
    FIELD_WITH(buttonWidth, 150, float);
    FIELD_WITH(buttonHeight, 100, float);
    FIELD_WITH(shootRate, 0.2f, float);  // seconds

public:
    void onFirstFrame() override;
    void PlayAudioClip(Text name);  // for clips to call

private:
    void AddButton(const Text& caption, Action<void()> click);
    void Play(const Text& clip);
    Routine AutoShoot();

    Text shootAni_;
    bool isAutoShoot_ = false;
};

// A click sends its agent a few steps, at random but never away from the point.
class MoveToClickPoint : public Component {
    COMPONENT(MoveToClickPoint, Component);
    FIELD_WITH(moveRadiusMin, 5, float);
    FIELD_WITH(moveRadiusMax, 10, float);

public:
    void onFrame() override;
    void MoveToward(Vec3 point);
};

// Turns a model with the mouse.
class Rotation_art : public Component {
    COMPONENT(Rotation_art, Component);
    FIELD(playerBody, Ref<SceneObject>);

public:
    void onFrame() override;

private:
    std::optional<float> lastPointer_;
    float yRotation_ = 0;
};

}
