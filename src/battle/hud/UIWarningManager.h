#pragma once
#include "battle/gauges/Widgets.h"
#include "engine/draw/Color.h"

namespace game {

class RemotePlayerAnimator;

ENUM(WarningType, int32_t, Shoot = 0, Pickup = 1, Kill = 2, Top = 3);

// Arrows around the middle of the screen that point towards something for a while, with an icon on it where
// it can be seen. They are handed out in turn.
class UIWarningManager : public Component {
    COMPONENT(UIWarningManager, Component);
    FIELD_WITH(IsShowingWarning, true, bool);
    FIELD(WarningCanvas, Ref<SceneObject>);
    FIELD(IconPoolGroup, Ref<SceneObject>);  // its children are the arrows, each with an opacity group
    FIELD(IconOnscreenGroup, Ref<Rectangle>);
    FIELD(IconPrefab, Ref<SceneObject>);
    FIELD_WITH(MinRange, 100, float);  // metres between which an arrow begins ever fainter
    FIELD_WITH(Range, 300, float);
    FIELD_WITH(FadeSpeed, 0.015f, float);      // opacity a frame
    FIELD_WITH(MainTargetShowTime, 5, float);  // seconds, where none are given
    FIELD(showOnScreen, bool);                 // the icons

public:
    static Ref<UIWarningManager> Instance();

    void Show(bool icons);

    void onCreated() override;
    void onFirstFrame() override;
    void onFrame() override;

private:
    struct Arrow {
        Ref<SceneObject> pivot;
        Ref<OpacityGroup> opacity;
        Ref<Graphic> icon;
        Color iconColor;
        Ref<SceneObject> target;
        Ref<RemotePlayerAnimator> body;  // of a target that can hide
        float until = 0;
        bool isOn = false;
    };
    void Step(Arrow& arrow, const Camera& camera);
    static void Hide(Arrow& arrow);

    std::vector<Arrow> arrows_;
    size_t handedOut_ = 0;

public:
    // ---- not used by the game
    // Whether it shows.
    bool ShowDCWarning(Ref<SceneObject> target, int timeShow, WarningType type);
};

}
