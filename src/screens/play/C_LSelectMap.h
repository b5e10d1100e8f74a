#pragma once
#include "engine/ui/Image.h"
#include "framework/entity/Entity.h"
#include "screens/play/ModeCards.h"
#include "screens/play/RankedStart.h"
#include "wiring/holders/PlayHolders.h"

namespace game {

// A map to choose. A locked one says what it needs, or offers a trial.
class MapItem : public Component {
    COMPONENT(MapItem, Component);
    FIELD(iconImage, Ref<Image>);
    FIELD(nameTxt, Ref<Label>);
    FIELD(levelTxt, Ref<Label>);
    FIELD(lockObj, Ref<SceneObject>);
    FIELD(friendImage, Ref<Image>);  // beside the number of players
    FIELD(chosenObj, Ref<SceneObject>);
    FIELD(trial, Ref<TrialAdvert>);

public:
    Ref<MapConfig> mapConfig;
    MESSAGE_FIELD(SocketO_ShowPopupOk, TED_VoidMessage<Text>);
    MESSAGE_FIELD(SocketO_ShowPopupTrialMap, TED_VoidMessage<Ref<MapConfig>, ModeType>);
    MESSAGE_FIELD(SocketI_GetFileInfos, GetFileInfosMessage);
    MESSAGE_FIELD(SocketO_ShowDownloadAssetBundle, DownloadMessage);

    void SetMapInfo(const Ref<MapConfig>& map, const ModeConfig& mode, bool offersTrial);
    bool ShowChoice();  // whether it is the player's
    void OnClick();
};

// The choice of a map for a ranked battle. The mode only says which maps there are, and who may start.
class C_LSelectMap : public TMK_UIComponent {
    COMPONENT(C_LSelectMap, TMK_UIComponent);
    INPUTS(SocketI_LSelectMap);
    OUTPUTS(SocketO_LSelectMap);
    FIELD(MapItems, List<Ref<MapItem>>);
    FIELD(listModeItem, List<Ref<ModeItem>>);
    FIELD(modes, List<ModeType>);  // that can be played, one for each of these cards
    FIELD(descriptionTxt, Ref<Label>);
    FIELD(startButton, Ref<Button>);

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override;
    void StartButtonClicked();

private:
    RankedStart Start() const { return RankedStart::Of(*SocketI, *SocketO); }
    void ChooseModeAndMap(ModeType mode, int index);
    void InitMap();
    void OnMapChanged();

    ModeType modeType{};
    int index_ = 0;
};

// Offers one battle on a locked map for an advert.
class C_LPopupTrialMap : public TMK_UIComponent {
    COMPONENT(C_LPopupTrialMap, TMK_UIComponent);
    INPUTS(SocketI_LPopupTrialMap);
    OUTPUTS(SocketO_LPopupTrialMap);
    FIELD(iconImage, Ref<Image>);
    FIELD(txt_Title, Ref<Label>);
    FIELD(txt_Content, Ref<Label>);
    FIELD(txt_PlayerCount, Ref<Label>);
    FIELD(txt_LevelRequire, Ref<Label>);
    FIELD(btn_WatchAds, Ref<TrialAdvert>);

public:
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override { SocketO->Dispose(); }
    void CancelButtonClicked() { SocketO->HideThis->Publish(); }

private:
    void SetMapInfo(Ref<MapConfig> map);
    void SetModeType(ModeType mode);
    void StartButtonClicked();

    Ref<MapConfig> mapConfig;
    ModeType modeType{};
};

}
