/*
 * Keeps what one popup needs to judge a mission's gear again and again: the mission last shown,
 * the data fetched for it and the outcome of the last judgement. Mission messages and gear changes
 * all end in OnUpdateInfo, which starts the Update routine and replaces one still running. Update
 * calls Fetch, Judge and ShowRows in that order, as each relies on the one before. The outcome is
 * read through GetRecommendedEnable and is current only after Judge has run.
 */
#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "screens/play/GearDealer.h"
#include "screens/play/ItemScrollView.h"
#include "wiring/holders/LoadoutHolders.h"

namespace game {

// The gear that a mission recommends or requires, held against the account. What is missing can be bought and
// equipped on the spot. On the main menu it has no widgets and only answers whether something is missing.
class C_LPopupRecommended : public TMK_UIComponent {
    COMPONENT(C_LPopupRecommended, TMK_UIComponent);
    INPUTS(SocketI_LPopupRecommended);
    OUTPUTS(SocketO_LPopupRecommended);
    // Each widget may be absent, so the code tests it before use.
    OPTIONAL_FIELD(btn_Close, Ref<Button>);
    OPTIONAL_FIELD(btn_Ok, Ref<Button>);
    OPTIONAL_FIELD(txt_Title, Ref<Label>);
    OPTIONAL_FIELD(ItemScrollViewBG, Ref<SceneObject>);  // shown while there are rows
    OPTIONAL_FIELD(ItemScrollView, Ref<game::ItemScrollView>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    // True means that something is missing. The flags start as true, so the answer is false until
    // the first judgement.
    bool GetRecommendedEnable() { return !(passGun && passTurret && passAmmo); }

private:
    struct Requirements {
        List<int> weapons, turrets;
        // Passed on unchanged to all the checks of weapons, turrets and ammo.
        bool exactly = false;
    };

    void OnUpdateDunecrestInfo(Ref<ModeDunecrestConfig> config, int index, bool forcePlay);
    void OnUpdateDunecrestInfo2(Ref<ModeDunecrestConfig> config, int index, bool forcePlay);
    void OnUpdateInfo(const Ref<ModeDunecrestConfig>& config, int index, bool forcePlay, bool missingOnly);
    void OnWeaponChanged(List<Ref<WeaponInfo>>);
    void OnTurretChanged(List<Ref<TurretInfo>>);
    void Refresh();
    void OnInitIAPComplete();
    void OKButtonClicked();
    Routine Update(Requirements required, bool forcePlay, bool missingOnly);
    template <class T> Routine Fetch(Ref<TED_ReturnMessage<Response<T>>> request, Ref<T>& data, bool& isDone);
    void Judge(const Requirements& required, bool missingOnly);
    void AddWeaponRow(int id, bool isAmmo);
    void AddTurretRow(int id);
    void ShowRows();
    Ref<ItemScrollViewContext> MakeContext();
    void HandleViewWeapon(int row);
    void HandlePurchaseAmmo(int weaponId);

    // Callbacks find a row's gear by its position here.
    List<Ref<ItemCellDto>> ItemCellDtos = List<Ref<ItemCellDto>>::empty();
    GearDealer dealer_;
    Ref<GetEventsResponseData> offers_;
    Ref<ModeDunecrestConfig> modeDunecrestConfig;
    int index_ = 0;
    // Set after a failed request too, so true does not promise that the data is there.
    bool isGetAccountDone = false, isGetProfileDone = false, isGetPlayerOfferDone = false;
    bool passGun = true, passTurret = true, passAmmo = true;
    // Kept so that a newer update can stop this one.
    RoutineHandle update_;
};

}
