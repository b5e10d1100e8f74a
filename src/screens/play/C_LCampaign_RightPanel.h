#pragma once
#include "framework/entity/Entity.h"
#include "screens/play/MissionPanel.h"
#include "wiring/holders/CampaignHolders.h"

namespace game {

// Holds the chosen mission, makes it the player's choice, and starts it when all gates are passed. On the
// main menu it has no widgets and only answers questions.
class C_LCampaign_RightPanel : public TMK_UIComponent {
    COMPONENT(C_LCampaign_RightPanel, TMK_UIComponent);
    INPUTS(SocketI_LCampaign_RightPanel);
    OUTPUTS(SocketO_LCampaign_RightPanel);
    OPTIONAL_FIELD(rightPanel, Ref<MissionPanel>);
    OPTIONAL_FIELD(contentObj, Ref<SceneObject>);    // hidden below other screens
    OPTIONAL_FIELD(hideGroupObj, Ref<SceneObject>);  // hidden in the tutorial
    OPTIONAL_FIELD(tutorialBackdrops, List<Ref<SceneObject>>);

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;
    void OnCovered(bool isCovered) override;

    void PlayButtonClicked();

private:
    void OnShowDunecrestInfo(Ref<ModeDunecrestConfig> config, int index, bool isUnlock, ModeType kind);
    void RecordChoice();
    void AnnounceMission();
    Text LockReason();
    Text Refusal();             // why a locked mission does not start
    int LevelRequired() const;  // 0 if the player has it

    bool CheckEnergy() const;
    bool CheckDunecrestRecommended();      // true: gear is missing
    bool CheckRankDunecrestRecommended();  // true: its region has not been won
    bool IsRegionMissing(ModeType kind) const;
    int GetScoreRequire();
    Text RegionRequired();
    Ref<GetAccountResponseData> Account() const;
    bool FetchesPackage();

    void OnTutEvent(int step);
    void ShowTutorialBackdrops(bool shown);

    Ref<ModeDunecrestConfig> mission_;
    int index_ = 0;  // of the level, or for the kinds that a region has once, of the region
    bool isUnlock_ = false;
    ModeType kind_{};
};

}
