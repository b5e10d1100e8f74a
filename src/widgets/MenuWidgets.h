#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Slider.h"
#include "framework/entity/Entity.h"

// Small components of the menus' templates.
namespace game {

// The menus run at 30 frames a second, and at normal speed whatever a battle has left.
class C_ResourceManager : public TMK_UIComponent {
    COMPONENT(C_ResourceManager, TMK_UIComponent);

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override;
};

// The number beside a slider.
class SliderNumber : public Component {
    COMPONENT(SliderNumber, Component);
    FIELD(Bar, Ref<Slider>);
    FIELD(Value, Ref<Label>);
    FIELD_WITH(scale, 1, float);  // 100 for percent
    FIELD(digits, int);           // after the point

public:
    void onFrame() override;

private:
    float shown_ = -1;
};

// A light that flares up once whenever it is shown, and goes.
class Flare : public Component {
    COMPONENT(Flare, Component);
    FIELD_WITH(seconds, 0.9f, float);

public:
    void onActivated() override;
};

// ---- screens of other shapes

// Keeps widgets clear of a camera in the left edge of the screen. Each has a band of the screen's height, in
// which the camera must lie (0), end (1) or begin (2).
class C_NotchHelper : public TMK_UIComponent {
    COMPONENT(C_NotchHelper, TMK_UIComponent);
    FIELD(myRectTransforms, List<Ref<Rectangle>>);
    FIELD(detectSize, List<Vec2>);
    FIELD(conditionTypes, List<int>);

public:
    void OnComponentAwake() override;
};

// ---- not used by the game

// A row of a list grows in, after the rows above it.
class C_RowEffectStart : public TMK_UIComponent {
    COMPONENT(C_RowEffectStart, TMK_UIComponent);
    OPTIONAL_FIELD(CanvasGroup, Ref<OpacityGroup>);
    FIELD_WITH(timeScale, 0.15f, float);  // seconds
    FIELD_WITH(timeWait, 0.05f, float);   // seconds for each row above

public:
    void OnComponentAwake() override;
    void OnComponentCreate() override;

private:
    Routine Grow();
};

// Shows the ways into battle of the campaign map, or those of the time before it.
class C_CampaignHelper : public TMK_UIComponent {
    COMPONENT(C_CampaignHelper, TMK_UIComponent);
    FIELD(oldPvEObj, Ref<SceneObject>);
    FIELD(oldPvPObj, Ref<SceneObject>);
    FIELD(newPvEObj, Ref<SceneObject>);
    FIELD(newPvPObj, Ref<SceneObject>);
    FIELD(uiNew, bool);

public:
    void OnComponentCreate() override;
};

// Greys the caption of a button that cannot be used.
class ChangeTextcolor : public Component {
    COMPONENT(ChangeTextcolor, Component);
    FIELD(Text, Ref<Label>);
    FIELD(Button, Ref<engine::Button>);

public:
    void onFrame() override;
};

// Shrinks a widget on very wide screens.
class ScaleWithResolution : public Component {
    COMPONENT(ScaleWithResolution, Component);
    FIELD_WITH(scale, 0.9f, Vec3);

public:
    void onCreated() override;
};

// Gives a widget another place and size on screens of 4:3 and 16:9; others keep that of the template.
class ImageAspectRatio : public Component {
    COMPONENT(ImageAspectRatio, Component);
    FIELD(myRectTransform, Ref<Rectangle>);
    FIELD(Position43, Vec2);
    FIELD(WidthHeight43, Vec2);
    FIELD(Position169, Vec2);
    FIELD(WidthHeight169, Vec2);

public:
    void onCreated() override;
};

}
