#pragma once
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "screens/play/tutorial/GuideMask.h"
#include "wiring/holders/DialogHolders.h"

namespace game {

// Leads a new player through the menus between the first battles. It opens nothing itself: it hears what the
// player has done and points at the next control. The server counts the steps.
class C_LTutorial : public TMK_UIComponent {
    COMPONENT(C_LTutorial, TMK_UIComponent);
    INPUTS(SocketI_LTutorial);
    OUTPUTS(SocketO_LTutorial);
    FIELD(GuideMask, Ref<game::GuideMask>);
    FIELD(hintTxt, Ref<Label>);  // shows the term "guide_" and the hint's number
    FIELD(skipButton, Ref<SceneObject>);
    FIELD(okButton, Ref<SceneObject>);  // goes on from a hint that points at nothing
    // The controls of other screens, as GuideMask takes them.
    FIELD(battle, Text);
    FIELD(play, Text);
    FIELD(arsenal, Text);
    FIELD(backpack, Text);
    FIELD(weaponCard, Text);
    FIELD(equip, Text);
    FIELD(buyAmmo, Text);
    FIELD(buyAmmoWithCash, Text);
    FIELD(upgradeAll, Text);
    FIELD(goldUpgrade, Text);
    FIELD(ok, Text);
    FIELD(ticketTab, Text);
    FIELD(ticket, Text);
    FIELD(equipTicket, Text);
    FIELD(back, Text);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    void HandleOkButtonClicked() { std::exchange(onward_, nullptr)(); }
    void CloseButtonClicked();
    void SkipButtonClicked();
    void GetTicket();
    void GetPlayerOffer();

private:
    void Point(const Text& control, int hint);
    void Block();
    void Pause(int hint, Action<void()> onward);  // until the player says so
    void BringToTop();
    bool IsOpen(const char* screen) const;
    bool WaitsForPopup();
    bool IsLauncherReady(int rockets) const;

    void StartLesson();
    void StartCampaignClick();
    void StartBattleClick();
    void StartArsenal();
    void ChooseWeapon();
    Routine CheckLevelUpAsync();
    Routine EndTutorial(int hint);
    Routine GoOnAfterPopup();

    void OnLayerCreate(Ref<E_TMK_UI_Layer> layer);
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);
    void OnEquipWeaponSuccess(int weaponId);
    void OnBuyAmmoSuccess();
    void OnChooseUpgradeAll(int weaponId);
    void OnUnlockUpgradeWeaponSuccess(Ref<UnlockUpgradeWeaponRequestData> request);
    void OnChooseTicket();

    Action<void()> onward_;  // what the button of a pause does
    bool hasBought_ = false;
};

}
