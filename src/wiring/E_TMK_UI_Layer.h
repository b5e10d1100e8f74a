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
    FIELD(ShowTopBar, bool);
    FIELD(IndexTopBar, int);    // which one
    FIELD(IsBackground, bool);  // stays visible below other layers

public:
    // On the layer's own object; added there when first asked for.
    Ref<game::C_TMK_UI_Layer> C_TMK_UI_Layer();
    // The title that the top bar shows for it; empty: the general one.
    virtual Text GetLayerName() { return ""; }

private:
    Ref<game::C_TMK_UI_Layer> layerComponent_;
};

class E_TMK_UI_TopBar : public TMK_UIExtendEntity {
    COMPONENT(E_TMK_UI_TopBar, TMK_UIExtendEntity);
    PART(Canvas);
};

}
