#pragma once
#include "config/model/Enumerations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "widgets/WeaponAbility.h"
#include "widgets/rewards/C_ItemReward.h"

namespace game {

struct ModeDunecrestConfig;

// The widgets that show one mission, on the object that is shown and hidden as a whole. What is shown when is
// decided by C_LCampaign_RightPanel.
class MissionPanel : public Component {
    COMPONENT(MissionPanel, Component);
    FIELD(nameText, Ref<Label>);
    FIELD(energyTxt, Ref<Label>);
    FIELD(missionIconImg, Ref<Image>);
    FIELD(playButton, Ref<Button>);
    OPTIONAL_FIELD(play2Button, Ref<Button>);  // of a locked mission; it tells why
    FIELD(hideInfoButton, Ref<Button>);
    FIELD(group1Obj, Ref<SceneObject>);  // of an open mission
    FIELD(group2Obj, Ref<SceneObject>);  // of a locked one
    FIELD(ui_campaign_lock2Txt, Ref<Label>);
    // ---- by the kind of mission
    FIELD(missionPanel, Ref<SceneObject>);
    FIELD(questStarTxts, List<Ref<Label>>);
    FIELD(rankPanel, Ref<SceneObject>);
    FIELD(desTxt, Ref<Label>);
    FIELD(rewardPanel, Ref<SceneObject>);
    FIELD(itemRewards, List<Ref<C_ItemReward>>);  // two
    FIELD(tryweaponPanel, Ref<SceneObject>);
    FIELD(weaponNameTxt, Ref<Label>);
    FIELD(weaponImg, Ref<Image>);
    FIELD(damageInfo, Ref<WeaponAbility>);
    FIELD(fireRateInfo, Ref<WeaponAbility>);
    FIELD(magazineInfo, Ref<WeaponAbility>);
    FIELD(reloadInfo, Ref<WeaponAbility>);
    FIELD(requireWeaponPanel, Ref<SceneObject>);  // the place of the recommended gear

public:
    // These show the level that the game client has selected.
    void ShowHead(const ModeDunecrestConfig& mission, int index, ModeType kind);
    void ShowOpen(const ModeDunecrestConfig& mission, ModeType kind);
    void ShowLocked(const Text& reason);

private:
    void ShowItemStats(int weaponId);
};

}
