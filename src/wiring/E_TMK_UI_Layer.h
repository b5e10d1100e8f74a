#pragma once
#include "framework/entity/Entity.h"
#include "wiring/holders/LayerHolders.h"

namespace engine {
class Canvas;
}

namespace game {

// Through its one message, HideThis, every layer can be asked to close.
class C_TMK_UI_Layer : public TMK_UIComponent {
    COMPONENT(C_TMK_UI_Layer, TMK_UIComponent);
    OUTPUTS(SocketO_TMK_UI_Layer);
};

// The entity of a screen, popup or overlay. Its template sets the fields, by which the layer stack arranges
// it.
class E_TMK_UI_Layer : public TMK_UIExtendEntity {
    COMPONENT(E_TMK_UI_Layer, TMK_UIExtendEntity);
    PART(Canvas);
    FIELD(ShowTopBar, bool);    // with its title, and an arrow that leads out
    FIELD(IndexTopBar, int);    // which one
    FIELD(title, Text);         // a term of content/texts
    FIELD(isPopup, bool);       // what lies below stays visible
    FIELD(IsBackground, bool);  // stays visible below other layers
    FIELD(ShowsMenu, bool);     // hides what lies below, but uses the soldier and the turret of the main menu

public:
    // On the layer's own object; added there when first asked for.
    Ref<game::C_TMK_UI_Layer> C_TMK_UI_Layer();
    virtual Text GetLayerName();
    // By the top bar's arrow.
    virtual bool HasWayOut() const { return ShowTopBar; }

    // The layer stack tells what lies above: the highest layer that is no popup, or null.
    void CoveredBy(const E_TMK_UI_Layer* other);

private:
    Ref<game::C_TMK_UI_Layer> layerComponent_;
    bool isHidden_ = false, isCovered_ = false;
};

// The entity of a popup.
class E_TMK_UI_Popup : public E_TMK_UI_Layer {
    COMPONENT(E_TMK_UI_Popup, E_TMK_UI_Layer);

public:
    E_TMK_UI_Popup() { isPopup = true; }
};

class E_TMK_UI_TopBar : public TMK_UIExtendEntity {
    COMPONENT(E_TMK_UI_TopBar, TMK_UIExtendEntity);
    PART(Canvas);
};

}
