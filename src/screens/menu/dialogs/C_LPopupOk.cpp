/*
 * Shows a message and hides the popup on either button, then runs the action set for that button.
 * The text arrives as one string, split at the bars into title and message. Actions stay set until
 * they are replaced.
 */
#include "screens/menu/dialogs/C_LPopupOk.h"
#include "engine/ui/Ui.h"
#include "text/Casing.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(C_LPopupOk);

void C_LPopupOk::SocketLink() {
    SocketO->Content->Register(nullptr, {this, &C_LPopupOk::SetContent});
    SocketO->SetOKAction->Register({this, &C_LPopupOk::SetOKAction});
    SocketO->SetCancelAction->Register({this, &C_LPopupOk::SetCancelAction});
}

void C_LPopupOk::OnComponentCreate() {
    btn_Close->onClick.add({this, &C_LPopupOk::CancelButtonClicked});
    btn_Ok->onClick.add({this, &C_LPopupOk::OKButtonClicked});
}

void C_LPopupOk::OnComponentDestroy() { SocketO->Dispose(); }

static std::string_view trimmed(std::string_view text) {
    constexpr const char* Blanks = " \t\r\n";
    size_t first = text.find_first_not_of(Blanks);
    if (first == text.npos) return {};
    // For "  Hi " the first index is 2 and the last is 3, so the length is 3 + 1 - 2 = 2.
    return text.substr(first, text.find_last_not_of(Blanks) + 1 - first);
}

void C_LPopupOk::SetContent(Text content) {
    if (content.isEmpty()) return;
    takeRepeats();  // the same button answers the next message
    std::string_view all = content.view();
    size_t bar = all.find('|');
    if (bar == all.npos) {
        txt_Title->setText(UITextContent::Notification());
        txt_Content->setText(trimmed(all));
        return;
    }
    std::string_view message = all.substr(bar + 1);
    txt_Title->setText(ToUpperFirst(trimmed(all.substr(0, bar))));
    // "gold|you got 5|x" gives the title from "gold" and the message from "you got 5"; whatever
    // follows a second bar is dropped.
    txt_Content->setText(ToUpperFirst(trimmed(message.substr(0, message.find('|')))));
}

void C_LPopupOk::Answer(Action<void()> action) {
    // Hiding comes first, so that an action may open this popup again.
    SocketO->HideThis->Publish();
    action();
}

}
