#pragma once
#include "framework/entity/Entity.h"
#include "screens/play/CampaignScrollView.h"
#include "screens/play/ModeCards.h"
#include "wiring/holders/PlayHolders.h"

namespace game {

class ArsenalScrollView;
struct ArsenalScrollViewContext;

// The way to a battle. On the main menu it only has the button to the campaign map; as a screen of its own it
// also shows the soldier, the player's weapons and the choice of a mode.
class C_LBattle : public TMK_UIComponent {
    COMPONENT(C_LBattle, TMK_UIComponent);
    INPUTS(SocketI_LBattle);
    OUTPUTS(SocketO_LBattle);
    OPTIONAL_FIELD(campaignButton, Ref<Button>);
    OPTIONAL_FIELD(startButton, Ref<Button>);  // starts the player's map at once
    FIELD(showCharacter, bool);
    OPTIONAL_FIELD(CharacterImage, Ref<Image>);
    FIELD(showProfile, bool);  // the account is read, for the list of weapons
    OPTIONAL_FIELD(scrollView_Weapon, Ref<ArsenalScrollView>);
    // ---- modes
    OPTIONAL_FIELD(pvpModeItem, Ref<ModeItem>);
    OPTIONAL_FIELD(toggleDunecrest, Ref<Toggle>);
    OPTIONAL_FIELD(toggleRank, Ref<Toggle>);
    OPTIONAL_FIELD(scrollView, Ref<CampaignScrollView>);  // its toggles go off when a team battle is chosen
    OPTIONAL_FIELD(pvpModes, List<Ref<Toggle>>);          // and these go on

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

private:
    void LinkModes();
    void ChooseMode(ModeType mode);
    void ShowPlayMode();

    void ShowProfile();
    void OnWeaponChange(List<Ref<WeaponInfo>> weapons);
    void InitWeapon(bool isFirstLoad);
    void HandleViewWeapon(int row);
    void HandleEquipWeapon(int id);

    void HandleStartClick();
    bool CheckAssetBundle();
    void HandleCampaignClick();
    void LeaveLobby();

    Ref<GetAccountResponseData> AccountInfo;
    List<Ref<WeaponInfo>> playerWeapons;  // the account's own list
    Ref<ArsenalScrollViewContext> contextWeapon;
};

}
