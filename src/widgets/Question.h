#pragma once
#include "wiring/holders/DialogHolders.h"

namespace game {

// The message by which the confirm popup is told to ask a question that is the same for all who ask it.
struct PlainQuestion {
    PopupConfirmEnum kind;
    Ref<TED_CallMessage<>> SocketO_LPopupConfirm::* message;
};
constexpr PlainQuestion PlainQuestions[]{
    {PopupConfirmEnum::SignOut, &SocketO_LPopupConfirm::SignOut},
    {PopupConfirmEnum::QuitGame, &SocketO_LPopupConfirm::QuitGame},
    {PopupConfirmEnum::MoreGold, &SocketO_LPopupConfirm::MoreGold},
    {PopupConfirmEnum::MoreCash, &SocketO_LPopupConfirm::MoreCash},
    {PopupConfirmEnum::MoreLevel, &SocketO_LPopupConfirm::MoreLevel},
    {PopupConfirmEnum::CashShop, &SocketO_LPopupConfirm::ShowCashPopup},
    {PopupConfirmEnum::UpgradeWeapon, &SocketO_LPopupConfirm::ShowUpgradeWeapon},
    {PopupConfirmEnum::UpgradeArmor, &SocketO_LPopupConfirm::ShowUpgradeArmor},
};

// What the confirm popup is to ask: one of its own kinds, or else a text with what each answer does.
struct Question {
    Text content;
    PopupConfirmEnum kind = PopupConfirmEnum::None;
    Action<void()> okAction, cancelAction;
    Action<void(bool)> isOkAction, isCancelAction;
};
void AskQuestion(SocketO_LPopupConfirm& popup, const Question& question);

}
