#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "net/SignalRManager.h"
#include "wiring/holders/MainMenuHolders.h"

namespace game {

// The main menu's way to the chat, with the beginning of the newest message.
class C_ChatHelper : public TMK_UIComponent {
    COMPONENT(C_ChatHelper, TMK_UIComponent);
    OUTPUTS(SocketO_ChatHelper);
    FIELD(ChatTypeIcons, List<Ref<SceneObject>>);  // by chat type, from 1
    FIELD(MessageText, Ref<Label>);
    FIELD(ChatNtfImg, Ref<SceneObject>);
    FIELD(myButton, Ref<Button>);
    FIELD_WITH(handleMessage, true, bool);

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void MyButtonClicked();
    void OnChat(SignalRManager::Chat message, bool isNew);
    void HandleChatNtf(bool isUnread) { ChatNtfImg->setActive(isUnread); }
};

}
