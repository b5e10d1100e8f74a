#pragma once
#include "battle/gauges/Widgets.h"
#include "engine/draw/Color.h"
#include "engine/motion/Curve.h"
#include "framework/messaging/Links.h"

// What tells the player that a shot has hit.
namespace game {

// A number that pops out: the pivot turns and moves, its text stays upright.
struct TextForm {
    VALUE(TextForm);
    MEMBER(0, RectPivot, Ref<Rectangle>);
    MEMBER(0, RectTextHP, Ref<Rectangle>);
    MEMBER(0, RectPivotAnimator, Ref<Animator>);
    MEMBER(0, TextHP, Ref<Label>);

    static constexpr int Unshown = 1000;  // the damage with which the game itself kills
    void Show(int damage, float degrees) const;
};

// The damage of each of the player's hits. A fixed set of numbers is used in turn.
class UIHPDrop : public Component {
    COMPONENT(UIHPDrop, Component);
    FIELD(MinAngle, int);  // of the way that a number takes
    FIELD_WITH(MaxAngle, 180, int);
    FIELD_WITH(MaxDistanceToScale, 30, float);  // metres
    FIELD_WITH(MinDistanceToScale, 3, float);
    FIELD_WITH(MaxSize, 2, float);
    FIELD_WITH(MinSize, 0.5f, float);
    FIELD_WITH(AverageDamageThreshold, 50, int);
    FIELD_WITH(HighDamageThreshold, 90, int);
    FIELD(LowDamageColor, Color);
    FIELD_WITH(AverageDamageColor, (Color{1, 0.92f, 0.016f, 1}), Color);
    FIELD_WITH(HighDamageColor, (Color{1, 0, 0, 1}), Color);
    FIELD(TextGOForm, Ref<SceneObject>);
    FIELD_WITH(PoolSize, 20, int);

public:
    // Target, damage, whether by a blast.
    MESSAGE_FIELD(SocketO_DamageRender, TED_CallMessage<Ref<SceneObject>, int, bool>);

    void ShowHPDrop(Ref<SceneObject> target, int HP, bool isAOEDamage);
    void Clear();

    void onActivated() override;
    void onFirstFrame() override;
    void onDeactivated() override;

private:
    Color ColorOf(int damage) const;
    float SizeAt(float distance) const;

    std::vector<TextForm> pool_;
    size_t count_ = 0;
};

// Marks the hit of a bullet that falls on its way, if it is in view.
class UIBulletDropHit : public Component {
    COMPONENT(UIBulletDropHit, Component);
    FIELD(bulletDropHitAnimator, Ref<Animator>);
    OPTIONAL_FIELD(myAudio, Ref<SoundSource>);
    OPTIONAL_FIELD(myClips, List<Ref<SoundClip>>);

public:
    MESSAGE_FIELD(SocketO_BulletDropHit, TED_CallMessage<Vec3>);

    void onCreated() override;

private:
    void OnBulletDropHit(Vec3 point);

public:
    // ---- not used by the game
    void PlaySoundHit();
};

// While the camera follows a bullet, the panels give way to a button that skips it.
class UIBulletTrail : public Component {
    COMPONENT(UIBulletTrail, Component);
    FIELD(skipButton, Ref<Button>);
    OPTIONAL_FIELD(uiLeaderBoard, Ref<OpacityGroup>);
    OPTIONAL_FIELD(uiControl, Ref<OpacityGroup>);
    OPTIONAL_FIELD(uiDunecrest, Ref<OpacityGroup>);

public:
    void SkipClicked();

    void onFirstFrame() override;
    void onDestroyed() override;

private:
    void OnActionCameraEnable(bool on);
    void OnHideUI(bool hide);

    Links links_;
};

// ---- not used by the game

// Numbers that drift up from what was hit, and fade.
class UIDamageRender : public Component {
    COMPONENT(UIDamageRender, Component);
    FIELD(DamageRenderers, List<Ref<Label>>);
    FIELD(velocityOverLifetime, Curve);  // units a frame
    FIELD_WITH(fadeSpeed, 1, float);     // opacity a second
    FIELD_WITH(randomDirection, (Vec2{-0.15f, 0.15f}), Vec2);
    FIELD(canvasDamage, Ref<Rectangle>);
    FIELD_WITH(textColor, (Color{1, 0, 0, 1}), Color);

public:
    MESSAGE_FIELD(SocketO_DamageRender, TED_CallMessage<Ref<SceneObject>, float>);

    void onCreated() override;
    void onFrame() override;

private:
    void OnCall_Damage(Ref<SceneObject> target, float damage);

    int renderIndex_ = 0;
    std::vector<float> drifts_;  // sideways, for each label
};

}
