#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/messaging/Messages.h"
#include "wiring/Carried.h"

namespace game {

class ItemModel;
class ItemPreview;
struct Ammo;

// One item as a live model in a picture, with its name. Its button asks to see the item in the arsenal.
class Render3D : public Component {
    COMPONENT(Render3D, Component);
    FIELD(iconRender, Ref<ItemPreview>);
    FIELD(model, Ref<ItemModel>);
    FIELD(renderGroupObj, Ref<SceneObject>);  // shown while there is an item
    OPTIONAL_FIELD(weaponNameTxt, Ref<Label>);
    OPTIONAL_FIELD(myButton, Ref<Button>);

public:
    MESSAGE_FIELD(SocketO_ShowArsenalAccessoryWithWeaponInfo, TED_VoidMessage<Ref<Weapon>, Ref<WeaponInfo>>);
    MESSAGE_FIELD(SocketO_ShowArsenalShieldWithArmorInfo, TED_VoidMessage<Ref<Armor>, Ref<ArmorInfo>>);
    MESSAGE_FIELD(SocketO_ShowArsenalTurretWithTurretInfo, TED_VoidMessage<Ref<Turret>, Ref<TurretInfo>>);

    void onCreated() override;
    void ActiveRender(bool enable) { renderGroupObj->setActive(enable); }
    void InitWeaponFromPool(const Ref<Weapon>& item, const Ref<WeaponInfo>& owned);
    void InitArmorFromPool(const Ref<Armor>& item, const Ref<ArmorInfo>& owned);
    void InitTurretFromPool(const Ref<Turret>& item, const Ref<TurretInfo>& owned);
    void InitAmmoFromPool(int weaponId, const Ammo& ammo);

private:
    void Begin(const Text& name);
    void HandleButtonClick();

    // The button opens the first of these that is there.
    Action<void()> openWeapon_, openArmor_, openTurret_;
    Ref<SceneObject> ammoPack_;
};

// A model of content, such as a chest, live in a picture. Camera and picture go with the preview.
class Render3DHelper : public Component {
    COMPONENT(Render3DHelper, Component);
    FIELD(ChestImage, Ref<ItemPreview>);

public:
    void Show(const Text& model);
    void Swing();  // for clips
};

}
