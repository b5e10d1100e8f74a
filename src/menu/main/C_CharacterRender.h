#pragma once
#include "engine/ui/Button.h"
#include "framework/entity/Entity.h"
#include "ui/wiring/holders/TopBarHolders.h"

namespace game {

class Backstage;

// The soldier on the main menu, with the rifle that the player has equipped for battles on foot. Until there
// is one, or while its model is being downloaded, the soldier keeps his own.
class C_CharacterRender : public TMK_UIComponent {
    COMPONENT(C_CharacterRender, TMK_UIComponent);
    INPUTS(SocketI_CharacterRender);
    OUTPUTS(SocketO_CharacterRender);
    FIELD(stage, Ref<Backstage>);             // has an object "CharacterGroup", where he stands
    OPTIONAL_FIELD(arsenalBtn, Ref<Button>);  // opens the arsenal with that rifle

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void ShowCharacterModel(Response<GetAccountResponseData> answer);
    void ShowOwnWeapon();
    void ShowWeapon(int id);
    void MountWeapon();
    void DownloadWeaponProgress(float progress);
    void StandAt(float x);
    void ArsenalClicked();

    void OnWeaponEquippedChanged(int id);
    void OnWeaponChange(List<Ref<WeaponInfo>> weapons);
    void ShowCharacterInfo(Ref<WeaponInfo> weapon);
    void OnLayerCreate(Ref<E_TMK_UI_Layer> layer);
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);

    Ref<GetAccountResponseData> AccountInfo;
    Ref<SceneObject> modelInstance, ownWeapon_, mounted_;
    int wID = 0;  // of the weapon shown; 0: his own
};

}
