#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/TopBarHolders.h"

namespace engine {
class Animator;
}

namespace game {

class C_LMainMenu;

// The bar above all menu screens: who the player is on the bare menu, else the title of the newest screen and
// the way back. Beside this, the sources are .Level for experience and level-ups, .Energy, and .Upgrades.
class C_Topbar : public TMK_UIComponent {
    COMPONENT(C_Topbar, TMK_UIComponent);
    INPUTS(SocketI_Topbar);
    OUTPUTS(SocketO_Topbar);
    // ---- titles
    FIELD(CloseBtn, Ref<Button>);
    FIELD(LayerNameTxt, Ref<Label>);
    OPTIONAL_FIELD(TitleObj, Ref<SceneObject>);  // what stands beside the close button
    FIELD(canvasGroup, Ref<OpacityGroup>);
    // ---- the player
    FIELD(ProfileBtn, Ref<Button>);
    FIELD(ProfileObj, Ref<SceneObject>);
    FIELD(AvatarImg, Ref<Image>);
    FIELD(BorderImg, Ref<Image>);
    FIELD(RegionImg, Ref<Image>);
    OPTIONAL_FIELD(DisplayNameTxt, Ref<Label>);
    FIELD(LevelTxt, Ref<Label>);
    FIELD(ExpImg, Ref<Image>);
    FIELD(ExpTxt, Ref<Label>);
    OPTIONAL_FIELD(Exp2Img, Ref<Image>);  // the same again, where the first is not seen; it does not move
    OPTIONAL_FIELD(Exp2Txt, Ref<Label>);
    OPTIONAL_FIELD(levelUpAnimator, Ref<SceneObject>);  // shown when the bar has filled
    // ---- ways to other screens
    FIELD(EnergyButton, Ref<Button>);
    FIELD(SettingButton, Ref<Button>);
    FIELD(ChangeNameFreeButton, Ref<Button>);
    OPTIONAL_FIELD(LeaderboardButton, Ref<Button>);
    OPTIONAL_FIELD(SlotMachineButton, Ref<Button>);
    // ---- energy
    FIELD(myEnergy, Ref<SceneObject>);
    OPTIONAL_FIELD(mainmenuParent, Ref<SceneObject>);  // where the energy hangs on the menu,
    OPTIONAL_FIELD(worldMapParent, Ref<SceneObject>);  // and on the campaign map
    OPTIONAL_FIELD(ListVach, List<Ref<Image>>);        // a pip for each point
    FIELD(energyHave, Ref<Label>);
    FIELD(energyCountDown, Ref<Label>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;
    void onActivated() override;

private:
    // ---- titles, newest last
    void OnLayerCreate(Ref<E_TMK_UI_Layer> layer);
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);
    void SetLayerName(const Text& layer, const Text& title);
    void SetTitle(Text title);
    void LayerDisplay();
    void HideLayerT();
    bool IsOnMenuOrMap() const;  // where a new level is shown
    bool IsCampaignLayer() const;
    void MoveCamOnPrefileClick(bool moveOut);
    Routine MoveCamBack();
    void ViewWpeapon(bool visible);

    // ---- the player
    void GetAccount();
    void OnAccountDataChange(Response<GetAccountResponseData> answer);
    void ShowAccountHUD();
    void ShowFreeChangeName();
    void ShowRegion();
    void ShowSubscription();
    int GetBzkHighest() const;
    void ShowCreateName();

    // ---- buttons
    void OnProfileClicked();
    void OnEnergyClicked();
    void OnSettingClicked();
    void OnLeaderboardClicked();
    void OnSlotMachineClicked();
    void OnChangeNameClicked();
    void OnJoinedRoom(bool) { SocketO->HideThis->Publish(); }

    // ---- experience
    Routine ShowLevelExp(float wait);
    void ShowExp(int have, int need);
    void BarIsFull(float rate);
    void OnCheckLevelUp();
    void OnExpChanged(int);
    void ShowNewExp();
    void LevelUpReward();
    void OnLevelUpRewardSuccess(Ref<LevelUpRewardResponseData> answer);
    void OnLevelUpRewardError();
    void ShowLevelUpReward(const Ref<LevelUpRewardResponseData>& answer);
    void ShowTutorial();

    // ---- energy
    static bool UsesEnergy();
    void GetEnergy(bool force);
    void GetEnergyAgain() { GetEnergy(true); }
    void OnEnergyChanged(Ref<GetEnergyResponseData> energy);
    void ShowEnergy(const Ref<GetEnergyResponseData>& energy);
    void ShowEnergyCountDown(const Ref<GetEnergyResponseData>& energy);

    // The fill of the experience bar shown last, also by a bar before this one; -1: none yet.
    static inline float currentRate = -1;

    Map<Text, Text> Layers = Map<Text, Text>::empty();  // title by template
    Ref<GetAccountResponseData> AccountInfo;
    int reSendLevelUpReward = 3;  // claims left that may fail
    RoutineHandle countDownEnergy, levelExp_;
    bool isCreated_ = false;
};

}
