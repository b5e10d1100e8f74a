#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/TopBarHolders.h"

namespace game {

class Backstage;
class ItemModel;

// The place of the turret in the menu's scene, with the places of its two weapons.
class MenuTurretEvent : public Component {
    COMPONENT(MenuTurretEvent, Component);
    FIELD(turretRoot, Ref<SceneObject>);
    FIELD(machineGunRoot, Ref<SceneObject>);  // moves to the turret's own mount, where it has one
    FIELD(bzkGunRoot, Ref<SceneObject>);
    FIELD(defaultBZK, Ref<SceneObject>);  // stands there while no launcher is equipped
};

// The turret, machine gun and rocket launcher that the player has equipped, behind the soldier of the main
// menu. The profile may put somebody else's there for a while.
class C_TurretRender : public TMK_UIComponent {
    COMPONENT(C_TurretRender, TMK_UIComponent);
    INPUTS(SocketI_CharacterRender);
    OUTPUTS(SocketO_CharacterRender);
    FIELD(stage, Ref<Backstage>);          // has an object "CharacterGroup"
    FIELD(modelHolder, Ref<SceneObject>);  // a template with a MenuTurretEvent
    FIELD(turret, Ref<ItemModel>);
    FIELD(machineGun, Ref<ItemModel>);
    FIELD(launcher, Ref<ItemModel>);
    // Each opens the arsenal on what is equipped: machine gun, launcher, turret.
    OPTIONAL_FIELD(gunBtn, Ref<Button>);
    OPTIONAL_FIELD(launcherBtn, Ref<Button>);
    OPTIONAL_FIELD(turretBtn, Ref<Button>);
    // Places for the picture of the player's machine gun: any gun's first, then those named by a gun's id.
    FIELD(List_iconWeapon, List<Ref<Image>>);
    OPTIONAL_FIELD(ImageEffectClone, Ref<Image>);  // shows the same picture at the same place
    FIELD_WITH(stepCloser, 0.4f, float);  // metres that the camera comes nearer while the backpack is open

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

private:
    void SetUp(Response<GetAccountResponseData> answer);
    void OnChanged();
    void ShowOwn();
    void ShowTurretInfos(Ref<TurretInfo> post, Ref<WeaponInfo> gun, Ref<WeaponInfo> rockets);
    void Show(const Ref<TurretInfo>& post, const Ref<WeaponInfo>& gun, const Ref<WeaponInfo>& rockets);
    void ShowIcon(int gunId);
    void Pose(const ItemModel& item);
    void Mount();

    void OpenArsenal(ArsenalTab tab);
    void OnLayerCreate(Ref<E_TMK_UI_Layer> layer);
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);

    Ref<GetAccountResponseData> AccountInfo;
    Ref<MenuTurretEvent> mod;
    Vec3 gunAtRest_{0};
    int weaponID1 = 0;  // the machine gun that is shown
    bool isMe = true;
};

}
