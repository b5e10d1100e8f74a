#pragma once
#include "battle/gauges/Widgets.h"
#include "engine/draw/Color.h"

namespace game {

// Tints the fire control while the fire assist shoots.
class UIFireAssist : public Component {
    COMPONENT(UIFireAssist, Component);
    OPTIONAL_FIELD(myImages, List<Ref<Image>>);
    FIELD(defaultColor, Color);
    FIELD(changeColor, Color);

public:
    MESSAGE_FIELD(SocketO_FireAssist, TED_CallMessage<bool>);

    void onActivated() override;
    void onFirstFrame() override;
    void onDestroyed() override;

private:
    void FindImages();
    void OnFireAssist(bool engaged);
    void OnFireAssistChanged(bool on);
};

// Says on its button whether rockets are guided or fly straight.
class GuidanceSign : public Component {
    COMPONENT(GuidanceSign, Component);
    FIELD(Name, Ref<Label>);
    FIELD(Icon, Ref<Label>);

public:
    void onFrame() override;

private:
    std::optional<bool> shown_;
};

// How many frames a second the player gets, if he wants to know.
class FrameRateSign : public Component {
    COMPONENT(FrameRateSign, Component);
    FIELD(text, Ref<Label>);

public:
    void onFrame() override;

private:
    double since_ = 0;
    int frames_ = 0;
};

// ---- not used by the game

// Keeps a widget, which reaches right and down from its place, where an object of the world is seen.
class UIFixedObj : public Component {
    COMPONENT(UIFixedObj, Component);
    FIELD(obj, Ref<SceneObject>);

public:
    void onFrame() override;
};

// A reward row. A name that is wider than its frame runs to and fro.
class UIEndGameItem : public Component {
    COMPONENT(UIEndGameItem, Component);
    FIELD(ItemName, Ref<Label>);
    FIELD(ItemCount, Ref<Label>);
    FIELD(ItemIcon, Ref<Image>);
    FIELD_WITH(timeStand, 3, float);      // seconds of rest at the name's start
    FIELD_WITH(forwardSpeed, 40, float);  // units a second
    FIELD_WITH(backwardSpeed, 500, float);

public:
    void InitItem(Text name, Text iconPath, Text count);
    void InitItemX2(Text count);

    void onFirstFrame() override;
    void onFrame() override;

private:
    float timeStanding_ = 0;
    bool forwarding_ = false;
};

}
