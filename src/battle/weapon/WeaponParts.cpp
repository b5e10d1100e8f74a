/*
 * Hangs scope models on weapons and finds named mounting places. Both scope components build a
 * prefab name from ScopeId and IsGoldScope and pass the prefab to Mount. The one in the hands
 * loads it at once on activation; the one in the menus may first wait for a bundle, with a
 * listener that lives until the model is mounted or the component destroyed.
 */
#include "battle/weapon/WeaponParts.h"
#include "assets/AssetsManager.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"
#include "framework/util/Extensions.h"

namespace game {

REGISTER_COMPONENT(WeaponScope);
REGISTER_COMPONENT(WeaponPosition);
REGISTER_COMPONENT(WeaponFMScope);

namespace {

Text ScopeName(int id, bool isGold) { return Text(isGold ? "GScope" : "Scope") + std::to_string(id); }

void Mount(const Ref<SceneObject>& model, SceneObject* place) {
    if (!model) return;
    auto scope = instantiate(model, place);
    scope->setLocalPosition(Vec3(0));
    scope->setLocalRotation(NoRotation);
    // The scope takes the layer of its place, so that cameras treat it like the weapon it sits on.
    SetLayerRecursively(*scope, place->layer());
}

}

// ---- the scope

void WeaponFMScope::onCreated() {
    auto assets = AssetsManager::Instance();
    // A child counts as a scope already mounted, and ScopeId 0 means that none is wanted.
    if (!assets || scopeTransform || object()->childCount() || !ScopeId) return;
    if (assets->HaveFmScope(0)) return InitScopeModel();
    // Listens before the download starts, so that no progress is missed, and joins one that is
    // already there.
    assets->AddScopeListener(ScopeId, {this, &WeaponFMScope::DownloadProgress});
    if (!assets->HaveFmScopeDownload()) assets->DownloadAssetBundleFmScope();
}

void WeaponFMScope::onDestroyed() {
    if (auto assets = AssetsManager::Instance())
        assets->RemoveScopeListener(ScopeId, {this, &WeaponFMScope::DownloadProgress});
}

void WeaponFMScope::DownloadProgress(float value) {
    if (value == 1) InitScopeModel();
}

void WeaponFMScope::InitScopeModel() {
    auto assets = AssetsManager::Instance();
    // Comes off the list before mounting: another report of 1 would hang up a second scope.
    assets->RemoveScopeListener(ScopeId, {this, &WeaponFMScope::DownloadProgress});
    Mount(assets->GetBundlePrefabFmScopeById(ScopeName(ScopeId, IsGoldScope)), object());
}

// ---- in the player's hands

void WeaponScope::onActivated() {
    auto assets = AssetsManager::Instance();
    // This runs at each activation; the child mounted the first time stops a second one here.
    if (!assets || scopeTransform || object()->childCount() || !ScopeId) return;
    Mount(assets->LoadBundleFPPrefabScope(ScopeName(ScopeId, IsGoldScope)), object());
}

// ---- not used by the game

void WeaponScope::GetNormalTransform() {
    if (!normalTransform) return;
    // The weapon moves opposite to the eye: an eye at (0, 0.1, -0.3) puts the weapon at (0, -0.1,
    // 0.3).
    NormalPosition = -normalTransform->localPosition();
    NormalRotation = -normalTransform->localEulerAngles();
    if (auto camera = normalTransform->get<Camera>()) NormalFOV = camera->fieldOfView;
}

void WeaponScope::GetAimTransform() {
    if (!aimTransform) return;
    AimPosition = -aimTransform->localPosition();
    AimRotation = Vec3(0);
    if (auto camera = aimTransform->get<Camera>()) AimFOV = camera->fieldOfView;
}

Ref<SceneObject> WeaponPosition::Named(const Text& name) const {
    // Empty entries are skipped, and of equal names the first wins.
    for (int i = 0; positions && i < positions.size(); ++i)
        if (positions[i] && positions[i]->name() == name) return positions[i];
    return nullptr;
}

Ref<SceneObject> WeaponPosition::GetWeaponTransform(int weaponId) const {
    return Named("Weapon" + std::to_string(weaponId));
}

Ref<SceneObject> WeaponPosition::GetWeaponTransformByTurret(int turretId) const {
    return Named("Turret" + std::to_string(turretId));
}

}
