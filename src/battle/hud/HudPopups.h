#pragma once
#include "battle/gauges/Widgets.h"
#include <deque>

namespace game {

class E_TMK_UI_Layer;

// A battle has no switchboard: who wants a screen of the menus opens it below itself, and closes it again.
// Escape presses the button of this name. Null when there is no such screen.
Ref<E_TMK_UI_Layer> OpenLayer(const char* name, SceneObject& parent, const char* backButton = nullptr);

// At most one message and one question over the battle.
class HudPopups : public Component {
    COMPONENT(HudPopups, Component);

public:
    void ShowPopupOk(Text content) { ShowPopupOkWithAction(std::move(content), nullptr); }
    // Over an open message only the text changes. The troubles of an upload wait for their turn instead:
    // their action is the only way on.
    void ShowPopupOkWithAction(Text content, Action<void()> closed);
    void ShowPopupConfirmWithAction(Text content, Action<void()> ok);
    void ShowPopupConfirmWithAction2(Text content, Action<void()> ok, Action<void()> cancel);
    void HidePopupOk();

private:
    void HidePopupConfirm();

    Ref<E_TMK_UI_Layer> ok_, confirm_;
    Text okContent_;
    std::deque<std::pair<Text, Action<void()>>> waiting_;
};

}
