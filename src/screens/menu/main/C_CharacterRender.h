#pragma once
#include "engine/ui/Button.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/TopBarHolders.h"

namespace game {

class AssetBundleLoading;
class Backstage;
class MenuCharacterEvent;
class WeaponParts;

// The soldier on the main menu, with the rifle that the player has equipped for battles on foot and its
// accessories. He is shown as soon as he holds a weapon. Other screens may let him hold somebody else's.
class C_CharacterRender : public TMK_UIComponent {
    COMPONENT(C_CharacterRender, TMK_UIComponent);
    INPUTS(SocketI_CharacterRender);
    OUTPUTS(SocketO_CharacterRender);
    FIELD(stage, Ref<Backstage>);             // has an object "CharacterGroup", where he stands
    OPTIONAL_FIELD(arsenalBtn, Ref<Button>);  // opens the arsenal with that rifle
    OPTIONAL_FIELD(assetBundleLoading, Ref<AssetBundleLoading>);  // while the weapon's model is on its way

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

private:
    void ShowCharacterModel(Response<GetAccountResponseData> answer);
    void ArsenalClicked();

    // The weapon: chosen, its scope and its model fetched, mounted.
    void ShowOwnWeapon();
    Ref<WeaponInfo> EquippedWeapon() const;
    void GetGunModel(const Ref<WeaponInfo>& weapon, bool own);
    void InitWeapon();
    void InitWeaponModel();
    void LoadWeaponDone(const Ref<SceneObject>& model);
    void ShowAccessories(const WeaponParts& weapon);
    void DownloadScopeProgress(float value);
    void DownloadWeaponProgress(float value);
    bool ShowProgress(float value);  // true when all has come
    void StopListening();

    void OnWeaponEquippedChanged(int id);
    void OnWeaponChange(List<Ref<WeaponInfo>> weapons);
    void ShowCharacterInfo(Ref<WeaponInfo> weapon);
    void OnLayerCreate(Ref<E_TMK_UI_Layer> layer);
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);

    Ref<GetAccountResponseData> AccountInfo;
    Ref<SceneObject> modelInstance;
    Ref<MenuCharacterEvent> mod;
    Ref<SceneObject> _currentWeaponObj, _viewWeaponObj;  // the player's own, and that of somebody else
    Ref<WeaponInfo> weaponInfoCache;                     // what he holds, or is about to
    bool isMe = true;                                    // it is the player's own
};

}
