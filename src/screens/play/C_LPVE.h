#pragma once
#include "framework/entity/Entity.h"
#include "screens/play/ModeCards.h"
#include "wiring/holders/PlayHolders.h"

namespace game {

struct PvMConfig;

// ---- not used by the game

// A mission's house on the world map, beside a toggle.
class PVEMapItem : public Component {
    COMPONENT(PVEMapItem, Component);
    FIELD(sources, List<Ref<Sprite>>);  // its picture: plain, and chosen
    FIELD(iconImage, Ref<Image>);
    FIELD(nameTxt, Ref<Label>);

public:
    MESSAGE_FIELD(SocketO_ChooseMode, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_ShowPopupOk, TED_VoidMessage<Text>);

    void onCreated() override;
    void onPointerClick(const PointerEvent& event) override;
    void SetMapInfo(const Ref<PvMConfig>& mission, int regionId);
    bool IsChosen() const;  // the player's last

private:
    void MyToggleChanged(bool on);
    bool IsOpen() const;

    Ref<PvMConfig> mapConfig;
    int RegionId = 0;
};

// A world map with a house for each mission of its regions. No button leads here: missions are chosen on
// C_LDunecrest.
class C_LPVE : public TMK_UIComponent {
    COMPONENT(C_LPVE, TMK_UIComponent);
    INPUTS(SocketI_LPVE);
    OUTPUTS(SocketO_LPVE);
    FIELD(houseParent, Ref<SceneObject>);
    FIELD(PVEMapItems, List<Ref<SceneObject>>);  // templates, by a mission's HouseType
    FIELD(regions, List<Ref<SceneObject>>);      // a veil for each
    FIELD(rightPanel, Ref<SceneObject>);

public:
    void OnComponentCreate() override { InitMap(); }
    void OnComponentDestroy() override;
    void PlayButtonClicked();

private:
    void InitMap();
    void AddHouse(const Ref<PvMConfig>& mission, int regionId);
    void OpenRightPanel();
};

}
