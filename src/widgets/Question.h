#pragma once
#include "wiring/Carried.h"

namespace game {

struct SocketO_LPopupConfirm;

// What the confirm popup is to ask: one of its own kinds, or else a text with what each answer does.
struct Question {
    Text content;
    PopupConfirmEnum kind = PopupConfirmEnum::None;
    Action<void()> okAction, cancelAction;
    Action<void(bool)> isOkAction, isCancelAction;
};
void AskQuestion(SocketO_LPopupConfirm& popup, const Question& question);

}
