#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/messaging/Messages.h"
#include "game.h"

// Small components that screens put on their widgets.
namespace game {

// A text in two colours, one at the head of its letters and one at their foot.
class GradientText : public Component {
    COMPONENT(GradientText, Component);

public:
    void SetColors(Color topColor, Color bottomColor);
    void onActivated() override { SetColors(topColor_, bottomColor_); }

private:
    PRIVATE_FIELD(topColor_, Color);
    PRIVATE_FIELD_WITH(bottomColor_, (Color{0, 0, 0, 1}), Color);
};

// An on/off switch: a toggle that belongs to no choice.
class Switch : public Toggle {
    COMPONENT(Switch, Toggle);
};

// The colours that a screen's backgrounds choose from.
class BackgroundColors : public Component {
    COMPONENT(BackgroundColors, Component);
    FIELD(htmlColor, List<Color>);
};

// Shows a flash while the widget is held.
class GraphicAntiAliasing : public Component {
    COMPONENT(GraphicAntiAliasing, Component);
    FIELD(imageFlash, Ref<Image>);

public:
    void onPointerPress(const PointerEvent& event) override;
    void onPointerRelease(const PointerEvent& event) override;
};

// The same for a button, while it can be used.
class DefaultScript : public Component {
    COMPONENT(DefaultScript, Component);
    FIELD(imgDegfault, Ref<SceneObject>);
    FIELD(buttonDefault, Ref<Button>);

public:
    void onCreated() override { imgDegfault->setActive(false); }
    void onPointerPress(const PointerEvent& event) override;
    void onPointerRelease(const PointerEvent& event) override { imgDegfault->setActive(false); }
};

// Tells of clicks with the main button on something that is no button.
class MouseSystem : public Component {
    COMPONENT(MouseSystem, Component);

public:
    Ref<TED_VoidMessage<>> PointerClick = make<TED_VoidMessage<>>();
    void onPointerClick(const PointerEvent& event) override;
};

// An ability that tells about itself while it is held.
class GetMouseDownEvent : public Component {
    COMPONENT(GetMouseDownEvent, Component);
    FIELD(foreground, Ref<Image>);
    FIELD(levelUp, Ref<SceneObject>);
    FIELD(newAbilityColor, Color);

public:
    Ref<TED_VoidMessage<>> DownEvent = make<TED_VoidMessage<>>(), UpEvent = make<TED_VoidMessage<>>();

    // "$" in the detail stands for the value. Once for each object name.
    void SetAbility(const Ref<SceneObject>& popup, const Text& title, const Text& detail, float value,
                    const Ref<SceneObject>& container);
    void SetNewAbility() { foreground->setColor(newAbilityColor); }
    void SetNewProperties() { levelUp->setActive(true); }
    void onPointerPress(const PointerEvent& event) override;
    void onPointerRelease(const PointerEvent& event) override;

private:
    Ref<SceneObject> newPopup_, popupContainer_;
    Map<Text, Text> title_ = Map<Text, Text>::empty(), content_ = Map<Text, Text>::empty();
};

// The side menu of the main menu: three of its entries hide until it is unfolded.
class D_UI_up_down : public Component {
    COMPONENT(D_UI_up_down, Component);
    FIELD(Dayligift, Ref<SceneObject>);
    FIELD(mail, Ref<SceneObject>);
    FIELD(Friend, Ref<SceneObject>);
    FIELD(bt_down, Ref<SceneObject>);
    FIELD(bt_up, Ref<SceneObject>);
    FIELD(parentTransform, Ref<SceneObject>);

public:
    void onFirstFrame() override;
    void Down_bt() { Unfold(true); }
    void Up_bt() { Unfold(false); }

private:
    void Unfold(bool open);
};

// Puts a text into capitals, also when somebody sets it right after.
class D_Text_ui : public Component {
    COMPONENT(D_Text_ui, Component);
    FIELD(text, Ref<Label>);

public:
    void onActivated() override;

private:
    void changeText();
};

// The marker of a map node.
class NodeItem_Select : public Component {
    COMPONENT(NodeItem_Select, Component);
    FIELD(circleImgs, List<Ref<Image>>);

public:
    void SetCircleColor(Color newColor, SceneObject* parent);  // and moves there
};

// The shape of a screen in small numbers: 1920 x 1080 is 16 to 9.
Vec2 GetAspectRatio(int width, int height);

// ---- not used by the game

class D_TextGradient : public GradientText {
    COMPONENT(D_TextGradient, GradientText);
};

// A picture that screens change and hide.
class YImage : public Image {
    COMPONENT(YImage, Image);

public:
    void SetActive(bool active) { object()->setActive(active); }
    void SetImage(const Ref<Sprite>& sprite) { setPicture(sprite); }
};

// The graphics that show the state of one widget together.
class MultiImageTargetGraphics : public Component {
    COMPONENT(MultiImageTargetGraphics, Component);

public:
    const List<Ref<Graphic>>& GetTargetGraphics() const { return targetGraphics_; }

private:
    PRIVATE_FIELD(targetGraphics_, List<Ref<Graphic>>);
};

// A panel that grows with what it holds, and tells the panels around it.
class ContentSizeFitterHelper : public Component {
    COMPONENT(ContentSizeFitterHelper, Component);
    FIELD(moreHeight, float);
    FIELD(parentSizeOffset, Vec2);
    FIELD(targetParent, Ref<Rectangle>);
    FIELD(targetParentParent, Ref<Rectangle>);

public:
    void onFirstFrame() override;
    void OnRectTransformDimensionsChangeEvent(bool isActive);

private:
    float height_ = 0;
};

// All particle effects below it go on while the game stands still, or stand with it.
class UseUnscaledTime : public Component {
    COMPONENT(UseUnscaledTime, Component);
    FIELD(Active, bool);

public:
    void onCreated() override;
};

}
