#include "battle/weapon/WeaponParts.h"
#include "assets/AssetsManager.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(WeaponPart);
REGISTER_COMPONENT(WeaponParts);
REGISTER_COMPONENT(WeaponFMScope);

// ---- accessories

void WeaponPart::EnablePart(int level) {
    if (!Parts || Parts.isEmpty()) return;
    DisableAll();
    level = std::min(level, Parts.size() - 1);
    if (level >= 0 && Parts[level]) Parts[level]->setActive(true);
    if (ViewAnimator && ViewAnimator->isRunning()) SetView(false);
}

void WeaponPart::DisableAll() {
    if (!Parts) return;
    for (auto& model : Parts)
        if (model) model->setActive(false);
}

void WeaponPart::SetView(bool on) { ViewAnimator->setFlag("View", on); }

Routine WeaponPart::View(int level) {
    constexpr float Covered = 0.75f, Left = 1;  // seconds until the old model is hidden, and before the end
    if (!Parts || Parts.isEmpty()) co_return;
    if (level >= Parts.size()) {
        EnablePart(level);
        co_return;
    }
    if (ViewAnimator) {
        ViewAnimator->setEnabled(true);
        SetView(true);
    }
    co_await seconds(Covered);
    DisableAll();
    if (level >= 0 && Parts[level]) Parts[level]->setActive(true);
    if (!ViewAnimator) co_return;
    co_await seconds(ViewAnimator->state().length - Left);
    if (ViewAnimator) SetView(false);
}

// ---- the scope

void WeaponFMScope::onCreated() {
    auto assets = AssetsManager::Instance();
    if (!assets || scopeTransform || object()->childCount() || !ScopeId) return;
    if (assets->HaveFmScope(0)) return InitScopeModel();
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
    assets->RemoveScopeListener(ScopeId, {this, &WeaponFMScope::DownloadProgress});
    Text name = Text(IsGoldScope ? "GScope" : "Scope") + std::to_string(ScopeId);
    auto model = assets->GetBundlePrefabFmScopeById(name);
    if (!model) return;
    auto scope = instantiate(model, object());
    scope->setLocalPosition(Vec3(0));
    scope->setLocalRotation(NoRotation);
}

}
