/*
 * Draws how much of an advert is left; parts that are not set are skipped. With 2.1 of 5 seconds
 * left, the label says 3 and the bar's fill is 0.58.
 */
#include "engine/device/AdvertPanel.h"
#include "engine/input/Input.h"
#include <cmath>

namespace engine {

REGISTER_COMPONENT(AdvertPanel, OPERATION(close));

void AdvertPanel::show(float left, float length) {
    if (time) time->setText(std::to_string(int(std::ceil(left))));
    if (bar) bar->setFill(1 - left / length);
    if (watching) watching->setActive(left > 0);
    if (earned) earned->setActive(left <= 0);
    if (left <= 0 && Input::get().backWentDown()) close();
}

}
