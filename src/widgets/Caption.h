#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// What is written on a button. Its icon is a label, too.
inline Text CaptionOf(const Ref<Button>& button) {
    auto words = button ? button->object()->find("Label") : nullptr;
    auto label = words ? words->get<Label>() : nullptr;
    return label ? label->text() : Text("");
}

}
