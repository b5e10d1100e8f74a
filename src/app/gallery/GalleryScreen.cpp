/*
 * Registers what the gallery's screens share and runs the bar above them, which shows title, way
 * back and gold.
 */
#include "app/gallery/GalleryScreen.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"

namespace game {

HOLDERS(SocketO_GalleryScreen);
REGISTER_COMPONENT(C_GalleryScreen);
REGISTER_COMPONENT(E_GalleryScreen);
REGISTER_COMPONENT(C_GalleryTopBar);
REGISTER_COMPONENT(E_GalleryTopBar);

void C_GalleryTopBar::OnComponentCreate() {
    BackBtn->onClick.add([this] { SocketO->HideThis->Publish(); });
}

void C_GalleryTopBar::Show(Text title, bool hasWayBack) {
    Title->setText(title);
    BackBtn->setInteractable(hasWayBack);
}

static std::string withCommas(int number) {
    auto text = std::to_string(number);
    // Works from the right, so earlier commas shift nothing still to come: 1234567 gets one at 4,
    // then at 1. 500 gets none.
    for (int i = int(text.size()) - 3; i > 0; i -= 3) text.insert(size_t(i), ",");
    return text;
}

// The amount counts up to what it is now.
void C_GalleryTopBar::Earn(int gold) {
    float before = float(gold_);
    // The sum is raised at once and only the label lags behind, so earning again during the count
    // loses nothing.
    gold_ += gold;
    Tween::number(*object(), before, float(gold_), 0.8f, [this](float now) {
        Gold->setText(withCommas(int(now)));
    }).ease(Ease::OutQuadratic);
}

}
