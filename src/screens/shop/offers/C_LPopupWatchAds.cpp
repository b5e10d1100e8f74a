/*
 * Wires the popup's two buttons and lets its opener decide what follows a press on the watch
 * button.
 */
#include "screens/shop/offers/C_LPopupWatchAds.h"

namespace game {

REGISTER_COMPONENT(C_LPopupWatchAds);

void C_LPopupWatchAds::SocketLink() {
    SocketO->UpdateContentAction->Register({this, &C_LPopupWatchAds::UpdateContentAction});
}
void C_LPopupWatchAds::OnComponentCreate() {
    closeButton->onClick.add({this, &C_LPopupWatchAds::CloseButtonClicked});
}

void C_LPopupWatchAds::UpdateContentAction(Action<void()> action) {
    // Clears the previous opener's action, or one press would run both.
    watchAdsButton->onClick.removeAll();
    watchAdsButton->onClick.add([this, action] {
        CloseButtonClicked();
        action();
    });
}

}
