/*
 * Holds the popup's two buttons and its hooks into the framework: the opener's handler is
 * registered in SocketLink and dropped in SocketUnlink, while the close button is wired at
 * creation and leads to HideThis.
 */
#pragma once
#include "engine/ui/Button.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/RewardHolders.h"

namespace game {

// Asks the player to watch an advert. Whoever opens it says what follows.
class C_LPopupWatchAds : public TMK_UIComponent {
    COMPONENT(C_LPopupWatchAds, TMK_UIComponent);
    OUTPUTS(SocketO_LPopupWatchAds);
    FIELD(closeButton, Ref<Button>);
    FIELD(watchAdsButton, Ref<Button>);

public:
    void SocketLink() override;
    void SocketUnlink() override { SocketO->UnRegisterHandlers(); }
    void OnComponentCreate() override;
    void OnComponentDestroy() override { SocketO->Dispose(); }

private:
    void UpdateContentAction(Action<void()> action);
    void CloseButtonClicked() { SocketO->HideThis->Publish(); }
};

}
