#include "widgets/ControlDecorators.h"

namespace game {

REGISTER_COMPONENT(YSwitchHelper);

void YSwitchHelper::onCreated() {
    if (!mySwitch) mySwitch = object()->get<Toggle>();
    mySwitch->onChange.add({this, &YSwitchHelper::Show});
    for (auto& button : {nextBtn, previousBtn})
        if (button) button->onClick.add({this, &YSwitchHelper::Flip});
}

void YSwitchHelper::onFirstFrame() { Show(mySwitch->isOn()); }

void YSwitchHelper::Show(bool on) {
    if (onGraphic) onGraphic->setEnabled(on);
    if (offGraphic) offGraphic->setEnabled(!on);
    if (tick) tick->setActive(on);
}

void YSwitchHelper::Flip() { mySwitch->setOn(!mySwitch->isOn()); }

}
