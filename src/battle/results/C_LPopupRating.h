#pragma once
#include "engine/ui/Button.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/DialogHolders.h"

namespace game {

// Asks the player to rate the game, once: whichever button is pressed, it never comes again.
class C_LPopupRating : public TMK_UIComponent {
    COMPONENT(C_LPopupRating, TMK_UIComponent);
    OUTPUTS(SocketO_LPopupRating);
    FIELD(btn_Close, Ref<Button>);
    FIELD(btn_Later, Ref<Button>);
    FIELD(btn_Rate, Ref<Button>);

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override { SocketO->Dispose(); }

private:
    void RateButtonClicked();
    void Close();
};

}
