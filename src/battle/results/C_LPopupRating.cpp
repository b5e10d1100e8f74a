/*
 * Wires the three buttons of the rating popup so that each press ends in Close, which hides the
 * popup and publishes true on SaveRate. The rate button opens the game's store page first.
 */
#include "battle/results/C_LPopupRating.h"
#include "engine/device/Phone.h"
#include "state/Config.h"

namespace game {

REGISTER_COMPONENT(C_LPopupRating);

constexpr const char* ApplicationId = "example.stonepike";

void C_LPopupRating::OnComponentCreate() {
    btn_Rate->onClick.add({this, &C_LPopupRating::RateButtonClicked});
    btn_Later->onClick.add({this, &C_LPopupRating::Close});
    btn_Close->onClick.add({this, &C_LPopupRating::Close});
}

void C_LPopupRating::RateButtonClicked() {
    phone().open(Config::AndroidUrl + "/store/apps/details?id=" + ApplicationId);
    Close();
}

void C_LPopupRating::Close() {
    object()->setActive(false);
    SocketO->SaveRate->Publish(true);
}

}
