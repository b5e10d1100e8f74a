/*
 * Builds the menu's soldier once the account answer is in, then mounts a rifle on him. A rifle
 * passes through fixed stages: GetGunModel records it in weaponInfoCache, its scope is made
 * available, then its model, and LoadWeaponDone instantiates and fits it. A stage whose assets are
 * present runs straight on, otherwise a progress listener resumes the chain at value 1. isMe, set
 * together with the cache, decides which of the two weapon objects is filled. Socket events
 * restart the chain for the player's own rifle or for one to be viewed, and closing E_LProfile
 * brings the own one back.
 */
#include "screens/menu/main/C_CharacterRender.h"
#include "assets/AssetBundleLoading.h"
#include "assets/AssetsManager.h"
#include "battle/effects/PooledObjects.h"
#include "battle/weapon/WeaponParts.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "engine/view/Shot.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/packages/AssetBundleName.h"
#include "screens/menu/main/MenuCharacterEvent.h"
#include "services/StonepikeAnalytics.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"
#include "widgets/offers/Backstage.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_CharacterRender);

// Each registration has its counterpart in SocketUnlink, so a handler added here must be added
// there too.
void C_CharacterRender::SocketLink() {
    auto& o = *SocketO;
    using C = C_CharacterRender;
    o.OnWeaponEquippedChanged->Register({this, &C::OnWeaponEquippedChanged});
    o.OnWeaponChange->Register({this, &C::OnWeaponChange});
    o.ShowCharacterInfo->Register({this, &C::ShowCharacterInfo});
    o.LayerCreate->Register({this, &C::OnLayerCreate});
    o.LayerDestroy->Register({this, &C::OnLayerDestroy});
    if (arsenalBtn) arsenalBtn->onClick.add({this, &C::ArsenalClicked});
}

void C_CharacterRender::SocketUnlink() {
    auto& o = *SocketO;
    o.OnWeaponEquippedChanged->UnRegister();
    o.OnWeaponChange->UnRegister();
    o.ShowCharacterInfo->UnRegister();
    o.LayerCreate->UnRegister();
    o.LayerDestroy->UnRegister();
    if (arsenalBtn) arsenalBtn->onClick.remove({this, &C_CharacterRender::ArsenalClicked});
}

void C_CharacterRender::OnComponentCreate() {
    startFuture([request = SocketI->GetAccount] {
        return ask(request);
    })->onSuccess({this, &C_CharacterRender::ShowCharacterModel});
}

void C_CharacterRender::OnComponentDestroy() {
    // The download listeners are bound to this component, and a download can outlast it.
    StopListening();
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_CharacterRender::ShowCharacterModel(Response<GetAccountResponseData> answer) {
    // Without an answer the soldier is still built, but EquippedWeapon then has no account to
    // search and he stays hidden.
    if (answer) AccountInfo = answer->Data;
    auto assets = AssetsManager::Instance();
    auto soldier = assets ? assets->GetBundlePrefabFmCharacterById("Char1") : nullptr;
    auto place = stage->find("CharacterGroup");
    if (!soldier || !place) return;
    modelInstance = instantiate(soldier, place.get());
    modelInstance->setActive(false);
    modelInstance->setLocalPosition(Vec3(0));
    if (auto eye = stage->find("FigureCamera")) eye->get<CutOut>()->subject = modelInstance;
    // Must be set before ShowOwnWeapon: if the assets are already present, LoadWeaponDone runs
    // within that call, and it gives up without mod.
    mod = modelInstance->get<MenuCharacterEvent>();
    ShowOwnWeapon();
}

void C_CharacterRender::ArsenalClicked() {
    auto account = SocketI->GetAccount->Call();
    // Without an account answer the arsenal opens with weapon 1.
    int rifle = account ? ExtendedPlayerData::GetEquippedSniperWeapon(account->Data) : 1;
    SocketO->ShowArsenal->Publish(rifle);
    StonepikeAnalytics::LogEvent(EventName::MainToArsenal);
}

// ---- which weapon

Ref<WeaponInfo> C_CharacterRender::EquippedWeapon() const {
    auto rifles = ConfigDataHelper::GetPrimaries();
    // Weapons of other kinds can be equipped at the same time, so the state alone is not enough:
    // the ID must also be among the primaries. The first match wins, and null means that there is
    // nothing to mount.
    if (AccountInfo && AccountInfo->WeaponInfos && rifles)
        for (auto& weapon : AccountInfo->WeaponInfos)
            if (weapon && weapon->WeaponState == WeaponState::Equipped && rifles.contains(weapon->WeaponID))
                return weapon;
    return nullptr;
}

void C_CharacterRender::ShowOwnWeapon() {
    // A change that comes before the soldier exists is dropped here. Nothing is lost, since
    // ShowCharacterModel calls this again and reads the AccountInfo of that moment.
    if (modelInstance) GetGunModel(EquippedWeapon(), true);
}

void C_CharacterRender::GetGunModel(const Ref<WeaponInfo>& weapon, bool own) {
    // Has to come before weaponInfoCache changes, because the listeners are found by the ID in it.
    // Going from weapon 5 to weapon 9, it is 5 that must be unregistered.
    StopListening();
    if (_viewWeaponObj) world().destroyNow(_viewWeaponObj);
    // While another weapon is viewed, the player's own is kept, so that OnLayerDestroy can show it
    // again without loading.
    if (_currentWeaponObj && own) world().destroyNow(_currentWeaponObj);
    // A weapon that the configuration does not know counts as none: the cache becomes null, the
    // old model is already gone and no new one follows.
    weaponInfoCache = weapon && ConfigDataHelper::GetWeaponById(weapon->WeaponID) ? weapon : nullptr;
    isMe = own;
    auto assets = AssetsManager::Instance();
    if (!weaponInfoCache || !assets) return;
    int id = weapon->WeaponID;
    // Either scope check is enough to go on, the one for the weapon alone or the one for its scope
    // level.
    if (assets->HaveFmScope(id) || assets->HaveFmScope(id, weapon->ScopeLevel)) return InitWeapon();
    assets->AddScopeListener(id, {this, &C_CharacterRender::DownloadScopeProgress});
    // The listener is registered in either case, so a download that is already running is joined
    // and not started twice.
    if (!assets->HaveFmScopeDownload()) assets->DownloadAssetBundleFmScope();
}

// ---- its models

void C_CharacterRender::InitWeapon() {
    auto assets = AssetsManager::Instance();
    int id = weaponInfoCache->WeaponID;
    // Same pattern as for the scope: go on at once if the model is there, otherwise listen and
    // start a download only if none is running for this ID.
    if (assets->HaveFmWeapon(id)) return InitWeaponModel();
    assets->AddWeaponListener(id, {this, &C_CharacterRender::DownloadWeaponProgress});
    if (!assets->HaveFmWeaponDownload(id)) assets->DownloadAssetBundleFmWeaponById(id);
}

void C_CharacterRender::InitWeaponModel() {
    auto assets = AssetsManager::Instance();
    int id = weaponInfoCache->WeaponID;
    LoadWeaponDone(AssetBundleName::ComesWithGame(id) ? assets->GetPrefabFmWeaponById(id)
                                                      : assets->GetBundlePrefabFmWeaponById(id));
}

void C_CharacterRender::DownloadScopeProgress(float value) {
    // The cache may have been emptied since the listener was added, and InitWeapon reads the ID
    // from it unchecked.
    if (ShowProgress(value) && weaponInfoCache) InitWeapon();
}
void C_CharacterRender::DownloadWeaponProgress(float value) {
    if (ShowProgress(value) && weaponInfoCache) InitWeaponModel();
}
// Only exactly 1 counts as complete: 0.4 moves the bar and returns false, 1 hides the bar and
// returns true. The bar is optional and has no influence on the result.
bool C_CharacterRender::ShowProgress(float value) {
    if (assetBundleLoading) assetBundleLoading->SetValue(value);
    if (value != 1) return false;
    if (assetBundleLoading) assetBundleLoading->HideThis();
    return true;
}

// Whoever changes the weapon meanwhile does not want the one before to come after all.
void C_CharacterRender::StopListening() {
    auto assets = AssetsManager::Instance();
    if (!assets || !weaponInfoCache) return;
    int id = weaponInfoCache->WeaponID;
    assets->RemoveScopeListener(id, {this, &C_CharacterRender::DownloadScopeProgress});
    assets->RemoveWeaponListener(id, {this, &C_CharacterRender::DownloadWeaponProgress});
}

// ---- in his hands

void C_CharacterRender::LoadWeaponDone(const Ref<SceneObject>& model) {
    if (!model || !mod) return;
    auto weapon = instantiate(model, mod->weaponRoot.get());
    // Kept inactive while it is placed and fitted; the last line of this method shows it.
    weapon->setActive(false);
    if (auto item = weapon->get<ObjectPool_Item>()) {
        weapon->setLocalPosition(item->PositionMainMenu);
        weapon->setLocalRotation(euler(item->RotationMainMenu));
        weapon->setLocalScale(item->ScaleMainMenu);
    }
    (isMe ? _currentWeaponObj : _viewWeaponObj) = weapon;
    // The first child's own offset is cleared, so that the menu position and rotation set on the
    // parent alone decide where the weapon lies.
    if (weapon->childCount()) {
        weapon->child(0)->setLocalPosition(Vec3(0));
        weapon->child(0)->setLocalRotation(NoRotation);
    }
    modelInstance->setActive(true);
    auto parts = weapon->get<WeaponParts>();
    // Without WeaponParts the soldier is visible already, but the weapon stays inactive.
    if (!parts) return;
    mod->ChangeController(parts->AnimatorIndex);
    ShowAccessories(*parts);
    weapon->setActive(true);
}

void C_CharacterRender::ShowAccessories(const WeaponParts& weapon) {
    // Levels come from weaponInfoCache and not from the parameter, so the cache must still
    // describe the weapon being mounted.
    auto levels = ExtendedPlayerData::ValidateAccessoryLevel(weaponInfoCache);
    if (!levels || levels.isEmpty() || !weapon.Parts) return;
    for (auto& part : weapon.Parts) {
        int slot = int(part->Slot);
        // Slots count from 1 and levels from 0: slot 3 takes levels[2]. With five levels, slot 6
        // is left alone. The scope is the exception and takes its level from ScopeLevel.
        if (slot >= 1 && slot <= levels.size())
            part->EnablePart(part->Slot == AccessoryType::Scope ? weaponInfoCache->ScopeLevel
                                                                : levels[slot - 1]);
        // Runs after EnablePart on purpose: these four slots end up switched off, whatever level
        // they have just been given.
        for (auto ammunition :
             {AccessoryType::Ammo, AccessoryType::Rocket, AccessoryType::Poison, AccessoryType::Fire})
            if (part->Slot == ammunition) part->DisableAll();
    }
}

// ---- changes, from whichever thread brings them

void C_CharacterRender::OnWeaponEquippedChanged(int) {
    // The ID is not needed, as ShowOwnWeapon looks up the equipped rifle in AccountInfo again.
    TimeManager::ExecuteOnMainThread({this, &C_CharacterRender::ShowOwnWeapon});
}
void C_CharacterRender::OnWeaponChange(List<Ref<WeaponInfo>> weapons) {
    if (!AccountInfo) return;
    // The list is replaced before the step is queued, so ShowOwnWeapon finds the new weapons when
    // it runs.
    AccountInfo->WeaponInfos = weapons;
    TimeManager::ExecuteOnMainThread({this, &C_CharacterRender::ShowOwnWeapon});
}

// ---- other screens over the menu

void C_CharacterRender::ShowCharacterInfo(Ref<WeaponInfo> weapon) {
    if (!modelInstance || !weapon) return;
    // Hidden until LoadWeaponDone activates him again, so he is not seen with the wrong weapon
    // while the other one loads.
    modelInstance->setActive(false);
    if (_currentWeaponObj) _currentWeaponObj->setActive(false);
    GetGunModel(weapon, false);
}

static bool isScreen(const Ref<E_TMK_UI_Layer>& layer, std::string_view name) {
    return layer && layer->type().name == name;
}

void C_CharacterRender::OnLayerCreate(Ref<E_TMK_UI_Layer> layer) {
    if (!modelInstance) return;
    constexpr float BesideBackpack = -1.2f;
    // Only the backpack moves him aside; the profile puts him back in the middle, even if the
    // backpack is still open.
    if (isScreen(layer, "E_LBackpack")) modelInstance->setLocalPosition({BesideBackpack, 0, 0});
    if (isScreen(layer, "E_LProfile")) modelInstance->setLocalPosition(Vec3(0));
}

void C_CharacterRender::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    if (!modelInstance) return;
    if (isScreen(layer, "E_LBackpack")) modelInstance->setLocalPosition(Vec3(0));
    if (!isScreen(layer, "E_LProfile")) return;
    if (_currentWeaponObj) _currentWeaponObj->setActive(true);
    if (_viewWeaponObj) world().destroyNow(_viewWeaponObj);
    // He may still be hidden by ShowCharacterInfo if the viewed weapon never arrived; the loading
    // bar may be left over for the same reason.
    modelInstance->setActive(true);
    if (assetBundleLoading) assetBundleLoading->HideThis();
}

}
