/*
 * Gives a layer its title and its closing component, and hides or restores it as the layers above
 * it change.
 */
#include "wiring/E_TMK_UI_Layer.h"
#include "config/rules/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "text/Phrase.h"

namespace game {

REGISTER_COMPONENT(C_TMK_UI_Layer);
REGISTER_COMPONENT(E_TMK_UI_Layer);
REGISTER_COMPONENT(E_TMK_UI_Popup);
REGISTER_COMPONENT(E_TMK_UI_TopBar);

Ref<C_TMK_UI_Layer> E_TMK_UI_Layer::C_TMK_UI_Layer() {
    // The prefix game:: is needed because inside this class the plain name means the method.
    if (!layerComponent_) layerComponent_ = object()->getOrAdd<game::C_TMK_UI_Layer>();
    return layerComponent_;
}

Text E_TMK_UI_Layer::GetLayerName() {
    Text name = translate(title);
    return name ? name : title;
}

void E_TMK_UI_Layer::CoveredBy(const E_TMK_UI_Layer* other) {
    // Only changes count: a layer may have hidden its canvas for a while itself.
    if (bool hidden = other && !IsBackground; hidden != isHidden_) Canvas->setEnabled(!(isHidden_ = hidden));
    // A layer above with ShowsMenu hides this canvas but does not count as covering; a background
    // layer keeps its canvas yet is still told.
    bool covered = other && !other->ShowsMenu;
    if (covered == std::exchange(isCovered_, covered)) return;
    for (auto& component : orEmpty(Components))
        if (auto part = component.as<TMK_UIComponent>()) part->OnCovered(covered);
}

}
