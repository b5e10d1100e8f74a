#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "screens/play/RankedStart.h"

namespace engine {
class Animator;
}

// The small widgets by which a mode is chosen, and the badge that sums the choice up.
namespace game {

struct ModeConfig;
struct ModeGroupConfig;

Text LevelLine(int level);  // "Required level: 5"

// What the cards of a mode and of a group of modes share: a toggle beside them, and two locks.
class LockedCard : public Component {
    COMPONENT(LockedCard, Component);
    FIELD(nameTxt, Ref<Label>);
    FIELD(levelTxt, Ref<Label>);
    FIELD(lockObj, Ref<SceneObject>);

public:
    MESSAGE_FIELD(SocketO_ShowPopupOk, TED_VoidMessage<Text>);

    void onCreated() override;
    void onPointerClick(const PointerEvent& event) override;

protected:
    virtual void MyToggleChanged(bool) {}
    virtual Text ClosedText() const { return nullptr; }
    virtual void Choose() {}
    Toggle& MyToggle() const { return *object()->get<Toggle>(); }
    void SetLocks(bool isClosed, int levelRequired);
    bool IsOpen() const { return !adminLock && !levelLock; }

private:
    bool adminLock = false, levelLock = false;
    int level = 1;
};

class ModeItem : public LockedCard {
    COMPONENT(ModeItem, LockedCard);
    OPTIONAL_FIELD(energyTxt, Ref<Label>);  // its parent is the badge of the cost
    OPTIONAL_FIELD(activeObj, Ref<SceneObject>);
    OPTIONAL_FIELD(deActiveObj, Ref<SceneObject>);
    OPTIONAL_FIELD(colorImg, Ref<Image>);  // turns white when the card is open
    FIELD(isSpecialMode, bool);            // it stands for whichever mode the player has chosen last

public:
    game::ModeType ModeType = game::ModeType::DeathMatchPVE;
    MESSAGE_FIELD(SocketI_GetFileInfos, GetFileInfosMessage);
    MESSAGE_FIELD(SocketO_ShowDownloadAssetBundle, DownloadMessage);
    MESSAGE_FIELD(SocketO_ChooseModeAndMap, TED_VoidMessage<game::ModeType, int>);
    MESSAGE_FIELD(SocketO_ShowCampaignInfo, TED_VoidMessage<Ref<CampaignConfig>, int, bool>);

    void onCreated() override;
    void SetModeInfo(const ModeConfig& mode, bool inLobby);  // no mode can be changed in a lobby
    void UpdateSpecialMode();

private:
    void MyToggleChanged(bool on) override;
    Text ClosedText() const override;
    void Choose() override;
    void ShowCost(int energy);
};

// Tells the mode and the map that the player has chosen, and follows them.
class PVPMapItem : public Component {
    COMPONENT(PVPMapItem, Component);
    FIELD(modeTxt, Ref<Label>);
    OPTIONAL_FIELD(mapTxt, Ref<Label>);
    OPTIONAL_FIELD(playerTxt, Ref<Label>);
    OPTIONAL_FIELD(levelRequireTxt, Ref<Label>);
    OPTIONAL_FIELD(energyTxt, Ref<Label>);
    OPTIONAL_FIELD(modeIcon, Ref<Image>);

public:
    void onCreated() override;
    void onFirstFrame() override;
    void onDestroyed() override;

private:
    void OnModeChanged();
    void OnMapChanged();
    void GetMaxPlayerInMapWithMode();
};

// The colours of the cards' texts and pictures.
inline constexpr Color ChosenYellow{1, 0.92f, 0.016f, 1}, LockedGrey{0.45f, 0.45f, 0.45f, 1};

// ---- not used by the game

class ModeGroupItem : public LockedCard {
    COMPONENT(ModeGroupItem, LockedCard);
    FIELD(backgroundImg, Ref<Image>);  // grey unless chosen

public:
    MESSAGE_FIELD(SocketO_ChooseModeGroup, TED_VoidMessage<Ref<ModeGroupConfig>>);

    void SetModeGroupInfo(const Ref<ModeGroupConfig>& group);

private:
    void MyToggleChanged(bool on) override;
    Text ClosedText() const override;
    void Choose() override;

    Ref<ModeGroupConfig> modeGroupConfig;
};

// Chooses among the three kinds of battle: 0 sniper, 1 defence, 2 hunting.
class UIDropDown : public Component {
    COMPONENT(UIDropDown, Component);
    FIELD(modeText, Ref<Label>);
    FIELD(templateObject, Ref<SceneObject>);  // the list, which the animator shows and hides
    FIELD(effectObject, Ref<SceneObject>);    // shown while it is closed
    FIELD(effectAnimator, Ref<Animator>);
    // By value: the marks of an entry that is chosen, and of one that is not.
    FIELD(selectObjs, List<Ref<SceneObject>>);
    FIELD(defaultObjs, List<Ref<SceneObject>>);

public:
    int value = 0;
    MESSAGE_FIELD(onValueChanged, TED_VoidMessage<int>);

    void ShowButtonClick();
    void CloseButtonClick();
    void SetValue(int chosen);

private:
    void SetState();
};

}
