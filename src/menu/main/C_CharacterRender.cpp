/*
 * Puts the soldier's model on the menu stage and keeps the weapon in his hands in step with the
 * account. The account is asked for in the background; its answer creates the model, and
 * ShowOwnWeapon then picks an id for ShowWeapon. That either mounts the weapon at once or waits
 * for DownloadWeaponProgress to do so. wID says which weapon is wanted and mounted_ whether it is
 * there yet, so a wID with no mounted_ is one still awaited. Layers that open and close move him
 * sideways, and the button publishes a rifle to the arsenal.
 */
#include "menu/main/C_CharacterRender.h"
#include "account/ExtendedPlayerData.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/queries/Weapons.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "menu/main/Backstage.h"
#include "services/StonepikeAnalytics.h"
#include "startup/AssetsManager.h"
#include "ui/wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_CharacterRender);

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

void C_CharacterRender::OnComponentCreate() {
    // The worker gets its own hold on the request and does not reach into this component.
    startFuture([request = SocketI->GetAccount] {
        return ask(request);
    })->onSuccess({this, &C_CharacterRender::ShowCharacterModel});
}

void C_CharacterRender::OnComponentDestroy() {
    // The manager may be gone before this component is. With wID 0 no weapon is wanted, so there
    // is no id to remove a listener for.
    if (auto assets = AssetsManager::Instance(); assets && wID)
        assets->RemoveWeaponListener(wID, {this, &C_CharacterRender::DownloadWeaponProgress});
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_CharacterRender::ShowCharacterModel(Response<GetAccountResponseData> answer) {
    auto assets = AssetsManager::Instance();
    auto soldier = assets ? assets->GetBundlePrefabFmCharacterById("Char1") : nullptr;
    auto place = stage->find("CharacterGroup");
    // Without a model modelInstance stays null, which turns ShowWeapon and StandAt into calls that
    // do nothing.
    if (!soldier || !place) return;
    modelInstance = instantiate(soldier, place.get());
    ownWeapon_ = modelInstance->findAnywhereBelow("OwnWeapon");
    // A failed answer still leaves a soldier on the stage: AccountInfo stays null and
    // ShowOwnWeapon falls back to 0.
    if (answer) AccountInfo = answer->Data;
    ShowOwnWeapon();
}

// ---- the rifle

void C_CharacterRender::ShowOwnWeapon() {
    auto rifles = ConfigDataHelper::GetPrimaries();
    if (!AccountInfo || !AccountInfo->WeaponInfos || !rifles) return ShowWeapon(0);
    // The first weapon that is both equipped and among the primaries wins. An equipped one of
    // another kind is passed over.
    for (auto& weapon : AccountInfo->WeaponInfos)
        if (weapon && weapon->WeaponState == WeaponState::Equipped && rifles.contains(weapon->WeaponID))
            return ShowWeapon(weapon->WeaponID);
    ShowWeapon(0);
}

void C_CharacterRender::ShowWeapon(int id) {
    auto assets = AssetsManager::Instance();
    if (!modelInstance || !assets) return;
    // The id is stored before anything is mounted or downloaded, because MountWeapon and
    // DownloadWeaponProgress read it from here.
    wID = id;
    if (mounted_) destroy(mounted_);
    mounted_ = nullptr;
    // His own weapon comes back first, so his hands are not empty during a download. MountWeapon
    // hides it once the other is in place.
    if (ownWeapon_) ownWeapon_->setActive(true);
    if (!id) return;
    if (assets->HaveFmWeapon(id)) return MountWeapon();
    // Listening starts before the download does, so that its end cannot slip by. The listener is
    // added even when no new download has to be started.
    assets->AddWeaponListener(id, {this, &C_CharacterRender::DownloadWeaponProgress});
    if (!assets->HaveFmWeaponDownload(id)) assets->DownloadAssetBundleFmWeaponById(id);
}

void C_CharacterRender::DownloadWeaponProgress(float progress) {
    // Progress of exactly 1 means done. The test of mounted_ keeps a repeated 1 from mounting a
    // second copy.
    if (progress == 1 && wID && !mounted_) MountWeapon();
}

void C_CharacterRender::MountWeapon() {
    auto weapon = AssetsManager::Instance()->GetBundlePrefabFmWeaponById(wID);
    auto hands = modelInstance->findAnywhereBelow("weaponRoot");
    // If the prefab or the hands are missing, he simply keeps his own weapon.
    if (!weapon || !hands) return;
    mounted_ = instantiate(weapon, hands.get());
    if (ownWeapon_) ownWeapon_->setActive(false);
}

// ---- changes, from whichever thread brings them

void C_CharacterRender::OnWeaponEquippedChanged(int) {
    TimeManager::ExecuteOnMainThread({this, &C_CharacterRender::ShowOwnWeapon});
}
void C_CharacterRender::OnWeaponChange(List<Ref<WeaponInfo>> weapons) {
    if (!AccountInfo) return;
    // The new list is in place before the redraw is queued, so ShowOwnWeapon reads it and not the
    // old one.
    AccountInfo->WeaponInfos = weapons;
    TimeManager::ExecuteOnMainThread({this, &C_CharacterRender::ShowOwnWeapon});
}
void C_CharacterRender::ShowCharacterInfo(Ref<WeaponInfo> weapon) {
    // AccountInfo is left alone, so ShowOwnWeapon can later bring back the player's own choice.
    if (weapon) ShowWeapon(weapon->WeaponID);
}

// ---- beside the backpack and the profile he makes room

void C_CharacterRender::StandAt(float x) {
    if (modelInstance) modelInstance->setLocalPosition({x, 0, 0});
}

void C_CharacterRender::OnLayerCreate(Ref<E_TMK_UI_Layer> layer) {
    // A null layer gets a name that matches neither comparison, and he stays where he is.
    std::string_view name = layer ? layer->type().name : "";
    if (name == "E_LBackpack") StandAt(-1.2f);
    if (name == "E_LProfile") StandAt(0);
}
void C_CharacterRender::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    std::string_view name = layer ? layer->type().name : "";
    if (name == "E_LBackpack") StandAt(0);
    if (name == "E_LProfile") ShowOwnWeapon();  // after that of another player
}

void C_CharacterRender::ArsenalClicked() {
    auto account = SocketI->GetAccount->Call();
    // If there is no answer, 1 is published in place of an id from the account.
    int rifle = account ? ExtendedPlayerData::GetEquippedSniperWeapon(account->Data) : 1;
    SocketO->ShowArsenal->Publish(rifle);
    StonepikeAnalytics::LogEvent(EventName::MainToArsenal);
}

}
