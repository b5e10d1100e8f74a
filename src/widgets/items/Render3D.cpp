/*
 * Puts an item, or a model named by its text, on the stage of an ItemPreview. For a weapon, armour
 * or turret, Begin resets the view, ItemModel loads the model below the preview's root, and its
 * onReady has the picture drawn again. Ammunition skips ItemModel and copies its pack there
 * directly. If the player owns the item, a message with the item and the owned entry is kept for
 * the button to publish.
 */
#include "widgets/items/Render3D.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Ammunition.h"
#include "config/model/Armor.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "engine/scene/World.h"
#include "engine/view/ModelRenderer.h"
#include "text/ScreenTexts.h"
#include "widgets/items/ItemModel.h"
#include "widgets/items/ItemPreview.h"

namespace game {

REGISTER_COMPONENT(Render3D);
REGISTER_COMPONENT(Render3DHelper, OPERATION(Swing));

void Render3D::onCreated() {
    iconRender->followsQuality = true;
    // Begin has already asked for a redraw, but a model that must be downloaded arrives later, and
    // without this the picture would stay without it.
    model->onReady.add({iconRender, &ItemPreview::Redraw});
    if (myButton) myButton->onClick.add({this, &Render3D::HandleButtonClick});
}

void Render3D::Begin(const Text& name) {
    ActiveRender(true);
    // Removed at once, so that the old pack is gone before the preview next collects the models
    // below its root.
    if (ammoPack_) world().destroyNow(ammoPack_);
    if (weaponNameTxt) weaponNameTxt->setText(UITextContent::GetI2(name));
    iconRender->Redraw();
}

void Render3D::InitWeaponFromPool(const Ref<Weapon>& item, const Ref<WeaponInfo>& owned) {
    Begin(item->Name);
    openWeapon_ = nullptr;
    if (owned) openWeapon_ = [=, this] { SocketO_ShowArsenalAccessoryWithWeaponInfo->Publish(item, owned); };
    model->Load(CollectItemType::Weapon, item->Id, iconRender->Root());
}

void Render3D::InitArmorFromPool(const Ref<Armor>& item, const Ref<ArmorInfo>& owned) {
    Begin(item->Name);
    openArmor_ = nullptr;
    if (owned) openArmor_ = [=, this] { SocketO_ShowArsenalShieldWithArmorInfo->Publish(item, owned); };
    model->Load(CollectItemType::Armor, item->Id, iconRender->Root());
}

void Render3D::InitTurretFromPool(const Ref<Turret>& item, const Ref<TurretInfo>& owned) {
    Begin(item->Name);
    openTurret_ = nullptr;
    if (owned) openTurret_ = [=, this] { SocketO_ShowArsenalTurretWithTurretInfo->Publish(item, owned); };
    model->Load(CollectItemType::Turret, item->Id, iconRender->Root());
}

// The pack stands under the same root as the models of other items, so the last model is cleared
// first. Without a prefab for this weapon and ammunition type the name shows over an empty stage.
void Render3D::InitAmmoFromPool(int weaponId, const Ammo& ammo) {
    Begin(ammo.Name);
    model->Clear();
    auto pack = AssetsManager::Instance()->GetPrefabFmAmmoById(weaponId, int(ammo.AmmoType));
    if (!pack) return;
    ammoPack_ = instantiate(pack, iconRender->Root().get());
    // The preview's camera draws only the layer of its root, so a copy left on the prefab's layer
    // could be missing from the picture.
    ammoPack_->setLayer(iconRender->Root()->layer());
}

void Render3D::HandleButtonClick() { (openWeapon_ ? openWeapon_ : openArmor_ ? openArmor_ : openTurret_)(); }

// Takes the first ModelRenderer below the root as the one on show. The same model again returns
// early and keeps its picture; another one replaces it, so the stage holds one model at a time.
void Render3DHelper::Show(const Text& model) {
    auto& stage = *ChestImage->Root();
    auto shown = stage.getBelow<ModelRenderer>();
    if (shown && shown->model() == model) return;
    if (shown) world().destroyNow(Ref(shown->object()));
    auto object = world().create("Model", &stage);
    object->setLayer(stage.layer());
    object->add<ModelRenderer>()->setModel(model);
    ChestImage->Redraw();
}

void Render3DHelper::Swing() { ChestImage->Swing(); }

}
