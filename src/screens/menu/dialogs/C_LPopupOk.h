#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/DialogHolders.h"

namespace game {

// A message with an OK button. The text may bring its own title: "Title|Message".
class C_LPopupOk : public TMK_UIComponent {
    COMPONENT(C_LPopupOk, TMK_UIComponent);
    OUTPUTS(SocketO_LPopupOk);
    FIELD(txt_Title, Ref<Label>);
    FIELD(txt_Content, Ref<Label>);
    FIELD(btn_Close, Ref<Button>);
    FIELD(btn_Ok, Ref<Button>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

    void SetContent(Text content);  // an empty one changes nothing
    void SetOKAction(Action<void()> action) { OkAction = std::move(action); }
    void SetCancelAction(Action<void()> action) { CancelAction = std::move(action); }

private:
    void OKButtonClicked() { Answer(OkAction); }
    void CancelButtonClicked() { Answer(CancelAction); }
    void Answer(Action<void()> action);

    Action<void()> OkAction, CancelAction;  // they stay for texts that follow in the same popup
};

}
