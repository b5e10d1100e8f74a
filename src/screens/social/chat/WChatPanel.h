#pragma once
#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "game.h"

namespace engine {
class MessageList;
}

// A plain list of bubbles with a side and a text each, for a talk that needs no server. No screen has one:
// it is seen in ./play --scene workshop.
namespace game {

struct PlayerChatElementInfo;

class ChatPanelConfigFile : public Component {
    COMPONENT(ChatPanelConfigFile, Component);
    FIELD_WITH(width, 600, int);
    FIELD_WITH(height, 700, int);
    FIELD_WITH(scrollBarWidth, 25, int);
    FIELD(backgroundColor, Color);
};

class WChatPanel : public Component {
    COMPONENT(WChatPanel, Component);
    FIELD(configFile, Ref<ChatPanelConfigFile>);

public:
    void onCreated() override;
    void onFrame() override;  // follows its settings

    void AddChat(bool isLeft, const Text& text);
    void AddChatAndUpdate(bool isLeft, const Text& text);
    void Rebuild();
    void Clear();

private:
    void UpdateLayout();

    Ref<MessageList> list_;
    List<Ref<PlayerChatElementInfo>> entries_;
    Vec3 applied_{0};  // width, height, width of the bar
};

// Posts a few samples; with `dynamicTest` it keeps the panel's size and place in motion.
class ChatPanelExample : public Component {
    COMPONENT(ChatPanelExample, Component);
    FIELD(wcp, Ref<WChatPanel>);
    FIELD(dynamicTest, bool);

public:
    void onFirstFrame() override { startRoutine(DebugChat()); }
    void onFrame() override;
    void PerformanceTest(int count);

private:
    Routine DebugChat();
};

}
