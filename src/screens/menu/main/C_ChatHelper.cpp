/*
 * Shows the latest chat message on the main menu and opens the chat when its button is clicked.
 * The hub brings messages to OnChat and the unread state to HandleChatNtf; both can light the same
 * badge.
 */
#include "screens/menu/main/C_ChatHelper.h"
#include "services/StonepikeAnalytics.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(C_ChatHelper);

void C_ChatHelper::OnComponentCreate() {
    myButton->onClick.add({this, &C_ChatHelper::MyButtonClicked});
    auto* hub = SignalRManager::Instance();
    // The button works without a hub or with handleMessage off; only the live messages are missing
    // then.
    if (!hub || !handleMessage) return;
    hub->ChatReceiveInfo->AddListener({this, &C_ChatHelper::OnChat});
    hub->ChatNtf->AddListener({this, &C_ChatHelper::HandleChatNtf});
    HandleChatNtf(hub->HasUnread());  // since the last menu
}

void C_ChatHelper::OnComponentDestroy() {
    if (auto* hub = SignalRManager::Instance()) {
        hub->ChatReceiveInfo->RemoveListener({this, &C_ChatHelper::OnChat});
        hub->ChatNtf->RemoveListener({this, &C_ChatHelper::HandleChatNtf});
    }
    SocketO->Dispose();
}

void C_ChatHelper::MyButtonClicked() {
    SocketO->ShowChat->Publish("", ChatType::World);
    StonepikeAnalytics::LogEvent(EventName::MainChat);
}

static std::string shortened(std::string_view text) {
    constexpr size_t Longest = 16;  // letters
    std::vector<size_t> starts;
    // Bytes of the form 10xxxxxx continue a UTF-8 character, so only the others are counted and no
    // character is cut in two. Sixteen letters stay whole; of seventeen, fifteen remain, followed
    // by dots.
    for (size_t i = 0; i < text.size(); ++i)
        if ((text[i] & 0xC0) != 0x80) starts.push_back(i);
    return starts.size() > Longest ? std::string(text.substr(0, starts[Longest - 1])) + "..."
                                   : std::string(text);
}

void C_ChatHelper::OnChat(SignalRManager::Chat message, bool isNew) {
    // Chat type 1 lights icon 0.
    for (int i = 0; i < ChatTypeIcons.size(); ++i) ChatTypeIcons[i]->setActive(i == message->chatType - 1);
    // Players write this text, so markup in it must appear literally.
    MessageText->setUnderstandsTags(false);
    std::string line =
        Format("[{0}]: {1}", message->displayName, Text(shortened(message->message.view()))).str();
    for (size_t i = 0; (i = line.find("\\n", i)) != line.npos; ++i) line.replace(i, 2, "\n");
    MessageText->setText(line);
    if (message->isLeft && isNew) ChatNtfImg->setActive(true);
}

}
