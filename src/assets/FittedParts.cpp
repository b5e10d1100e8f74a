/*
 * Switches the models of a weapon's accessories so that one level shows at a time. EnablePart does
 * it at once, while View is a routine that plays the animator and swaps the models under way.
 * WeaponParts gives all of them, hidden ones too, the weapon's colour on creation.
 */
#include "assets/FittedParts.h"
#include "engine/scene/World.h"
#include "engine/view/ModelRenderer.h"

namespace game {

REGISTER_COMPONENT(WeaponPart);
REGISTER_COMPONENT(WeaponParts);

void WeaponPart::EnablePart(int level) {
    if (!Parts || Parts.isEmpty()) return;
    DisableAll();
    // With three models level 5 becomes 2; a negative level leaves all of them hidden.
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

void WeaponParts::onCreated() {
    if (!Parts) return;
    for (auto& part : Parts) {
        if (!part) continue;
        for (auto& model : part->object()->getAllBelow<ModelRenderer>(true)) model->setColor(paint);
    }
}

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
    // If the state lasts 4 s this waits 3 s more, so the flag drops 3.75 s after the start.
    co_await seconds(ViewAnimator->state().length - Left);
    if (ViewAnimator) SetView(false);
}

}
