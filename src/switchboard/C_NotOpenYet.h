#pragma once
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

// The closed door in place of a screen that is still being built. Its button and the back key lead out again.
// It stands before the entity of the screen, and gives that its parts.
class C_NotOpenYet : public Component {
    COMPONENT(C_NotOpenYet, Component);
    OUTPUTS(SocketO_TMK_UI_Layer);

public:
    static Ref<C_NotOpenYet> of(const Ref<E_TMK_UI_Layer>& layer);  // null where the real screen is there

    void onCreated() override;
    void OnBack() { SocketO->HideThis->Publish(); }
};

}
