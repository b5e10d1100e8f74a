#pragma once
#include "framework/entity/Entity.h"
#include "screens/play/MapNodes.h"
#include "wiring/holders/CampaignHolders.h"

namespace game {

struct AccountInfo;

// The map of missions, one region at a time. A node that is chosen goes to the mission panel, which starts
// it.
class C_LDunecrest : public TMK_UIComponent {
    COMPONENT(C_LDunecrest, TMK_UIComponent);
    INPUTS(SocketI_LDunecrest);
    OUTPUTS(SocketO_LDunecrest);
    // ---- regions
    FIELD(mapImg, Ref<Image>);
    FIELD(mapSources, List<Ref<Sprite>>);
    FIELD(CampaignMapItems, List<Ref<CampaignMapItem>>);
    FIELD(leftMissionBtn, Ref<Button>);
    FIELD(rightMissionBtn, Ref<Button>);
    FIELD(missionNameTxt, Ref<Label>);  // the region's stars
    // ---- missions
    FIELD(NodeItems, List<Ref<game::NodeItem_Normal>>);
    FIELD(NodeItem_Rank, Ref<NodeItem>);
    FIELD(NodeItem_Boss, Ref<game::NodeItem_Boss>);
    FIELD(NodeItem_TryWeapon, Ref<game::NodeItem_TryWeapon>);
    OPTIONAL_FIELD(marker, Ref<NodeItem_Select>);
    OPTIONAL_FIELD(lastStar, Ref<Image>);  // the first of the last mission: with it the ranked node opens
    FIELD(lockIcon, Ref<SceneObject>);
    FIELD(rankIcon, Ref<SceneObject>);
    FIELD(rightPanel, Ref<SceneObject>);
    FIELD(ticks, List<Ref<Graphic>>);       // on the panel: the goals met before
    FIELD(CrateLoading, Ref<SceneObject>);  // on the crate that gives gold for an advert
    // ---- the tutorial lifts these nodes over its mask
    FIELD(Note2, Ref<SceneObject>);
    FIELD(Note3, Ref<SceneObject>);
    FIELD(Note4, Ref<SceneObject>);
    FIELD(PanelTUT, Ref<SceneObject>);
    FIELD(BaseParent, Ref<SceneObject>);

public:
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentCreate() override;

    void OnBeginDrag();  // closes the panel
    void HandleCrateBtnClicked();

private:
    void OpenWhatIsDue();
    void OnAccount(Response<GetAccountResponseData> answer);
    void OnProcess(Response<GetDunecrestProcessResponseData> answer);
    void InitCampaignMapItems();
    void ChangeMission(int region, bool getProgress);
    bool IsOpen(int region) const;

    void OnAccountLevelChange();
    void Rebuild();
    void InitNodes(const Ref<ModeDunecrestConfig>& region, ModeType kind);
    void InitRankMap();
    void InitBossMap();
    void InitTryWeaponMap();
    int MissionId(int index, ModeType kind) const;
    int StarsOf(int missionId) const { return stars_ ? stars_.get(missionId) : 0; }
    int StarTotal() const;
    int Progress() const;  // in this region

    void OnShowInfo(Ref<ModeDunecrestConfig> config, int index, bool isUnlock, ModeType kind);
    Ref<NodeItem> NodeOf(int index, ModeType kind) const;
    void OnTutEvent(int step);

    void OnAdvertReady();
    void OnVideoRewarded();
    bool HasFreeGold() const;  // for adverts

    int region_ = 0;
    bool isBuilt_ = false;
    Ref<NodeItem> selected_;  // as the panel shows it
    ModeType selectedKind_{};
    bool wasUnlocked_ = false;
    Ref<AccountInfo> account_;  // it is brought up to date in place
    Map<int, int> stars_;       // by mission id
    Map<int, Array<int>> starPlaces_;
};

}
