#pragma once
#include "config/model/Enumerations.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Toggle.h"
#include "framework/widgets/SmallWidgets.h"

// What stands on the map of missions: the tabs of regions, the nodes of missions, and the way between them.
namespace game {

struct ModeDunecrestConfig;

// The tab of a region. Locked, it tells what opens it.
class CampaignMapItem : public Component {
    COMPONENT(CampaignMapItem, Component);
    FIELD(mouseSystem, Ref<MouseSystem>);
    FIELD(lockGroup, Ref<OpacityGroup>);
    FIELD(BorderImg, Ref<Graphic>);
    FIELD(nameTxt, Ref<Label>);
    FIELD(myToggle, Ref<Toggle>);

public:
    MESSAGE_FIELD(SocketO_ShowPopupOk, TED_VoidMessage<Text>);

    void onCreated() override;
    void SetLock(bool isLock, int region);

private:
    void OnPointerClick();

    int region_ = 0;
};

// A mission on the map; as it is, the ranked one.
class NodeItem : public Component {
    COMPONENT(NodeItem, Component);
    FIELD(myButton, Ref<Button>);
    FIELD(selectParent, Ref<SceneObject>);  // where the marker of the selection goes
    OPTIONAL_FIELD(myName, Ref<Label>);
    OPTIONAL_FIELD(myLevel, Ref<Label>);
    FIELD(startImgs, List<Ref<Image>>);    // three stars
    OPTIONAL_FIELD(stateImg, Ref<Image>);  // bears the node's colour
    OPTIONAL_FIELD(doneImg, Ref<Image>);
    OPTIONAL_FIELD(ator, Ref<Animator>);
    OPTIONAL_FIELD(gradientImage, Ref<GradientText>);
    FIELD_WITH(selectedScale, 1.3f, Vec3);

public:
    // mission, index, whether it is open, kind
    MESSAGE_FIELD(SocketO_ShowDunecrestInfo, TED_VoidMessage<Ref<ModeDunecrestConfig>, int, bool, ModeType>);

    NodeItem();
    ~NodeItem() override;
    void onActivated() override;
    void onDeactivated() override;

    void Init(Ref<ModeDunecrestConfig> config, int index, bool isUnlock, ModeType modeType);
    virtual void MyButtonClicked();
    virtual void ShowWarning(bool showWarning, int stars);
    virtual void SetActive(bool active) { object()->setActive(active); }
    virtual void SelectItem(bool selected);
    Color GetNodeColor() const { return stateImg ? stateImg->color() : Color(); }

protected:
    void ShowStars(int stars);

    bool isUnlock_ = false;

private:
    Ref<ModeDunecrestConfig> mission_;
    int index_ = -1;
    ModeType modeType_{};
};

// One of a region's numbered missions.
class NodeItem_Normal : public NodeItem {
    COMPONENT(NodeItem_Normal, NodeItem);
    FIELD(lockImg, Ref<Image>);
    FIELD(warningImg, Ref<Image>);  // in place of doneImg, for the hard ones
    OPTIONAL_FIELD(nameBackgroundImg, Ref<Image>);
    OPTIONAL_FIELD(lineImg, Ref<Graphic>);  // the way that leads here

public:
    void MyButtonClicked() override;
    void ShowWarning(bool showWarning, int stars) override;
    void SetActive(bool active) override;
    void SelectItem(bool selected) override;

private:
    int myStar_ = 0;
};

class NodeItem_Boss : public NodeItem {
    COMPONENT(NodeItem_Boss, NodeItem);
    FIELD(lockImg, Ref<Image>);
    FIELD(iconImg, Ref<Image>);

public:
    void ShowWarning(bool showWarning, int stars) override;
};

// A trial can be won once; then it no longer opens.
class NodeItem_TryWeapon : public NodeItem {
    COMPONENT(NodeItem_TryWeapon, NodeItem);

public:
    void MyButtonClicked() override;
    void SetDone(bool isDone);

private:
    bool isDone_ = false;
};

// A dashed line between two widgets, wherever they stand.
class MapWay : public Graphic {
    COMPONENT(MapWay, Graphic);
    FIELD(from, Ref<SceneObject>);
    FIELD(to, Ref<SceneObject>);
    FIELD_WITH(width, 7, float);
    FIELD_WITH(dash, 18, float);  // units, and the same between two

public:
    MapWay() { setCatchesPointer(false); }
    void draw(Painter& painter, const Showing& look) override;
};

}
