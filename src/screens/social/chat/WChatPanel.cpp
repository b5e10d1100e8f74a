/*
 * Shows a local list of bubbles whose size follows a settings component. AddChat only stores an
 * entry; Rebuild hands the entries to the list and moves to the newest. Each frame the settings
 * are compared with those last applied, so whoever changes them need not call the panel.
 * ChatPanelExample relies on this when it keeps them in motion.
 */
#include "screens/social/chat/WChatPanel.h"
#include "config/model/Leaderboards.h"
#include "engine/scene/World.h"
#include "engine/ui/MessageList.h"
#include "screens/social/chat/ChatElement.h"

namespace game {

REGISTER_COMPONENT(ChatPanelConfigFile);
REGISTER_COMPONENT(WChatPanel, OPERATION(Clear));
REGISTER_COMPONENT(ChatPanelExample, OPERATION(PerformanceTest));

void WChatPanel::onCreated() {
    // A List starts out null; entries can be added only once it is an empty one.
    entries_ = entries_.empty();
    list_ = object()->getBelow<MessageList>();
    list_->object()->get<Image>()->setColor(configFile->backgroundColor);
}

void WChatPanel::onFrame() {
    const Vec3 wanted(configFile->width, configFile->height, configFile->scrollBarWidth);
    // The new values are stored before UpdateLayout reads them. applied_ starts at zero, so the
    // first frame lays the panel out.
    if (std::exchange(applied_, wanted) != wanted) UpdateLayout();
}

void WChatPanel::UpdateLayout() {
    Rectangle::of(*list_->object())->setSize({applied_.x, applied_.y});
    auto& bar = *Rectangle::of(*list_->scrollBar()->object());
    bar.setSize({applied_.z, applied_.y});
    // Half of both widths sets the bar against the list's edge: (600 + 25) / 2 = 312.5, that is
    // 300 to the edge and 12.5 to the bar's middle.
    bar.setAnchoredPosition({(applied_.x + applied_.z) / 2, 0});
    list_->refresh();
}

void WChatPanel::AddChat(bool isLeft, const Text& text) {
    auto entry = make<PlayerChatElementInfo>();
    entry->left = isLeft;
    entry->text = text;
    entry->getTime = DateTime::utcNow();
    // Left blank, but needed: ChatElement reads the sender's record even when it hides the
    // portrait.
    entry->playerInfo = make<PlayerInfoLeaderboard>();
    entries_.add(entry);
}

void WChatPanel::AddChatAndUpdate(bool isLeft, const Text& text) {
    AddChat(isLeft, text);
    Rebuild();
}

void WChatPanel::Rebuild() {
    list_->setEntries(entries_);
    list_->fillFromEnd();
}

void WChatPanel::Clear() {
    entries_.clear();
    Rebuild();
}

Routine ChatPanelExample::DebugChat() {
    const char* const samples[] = {"i say hello world", "你好世界",
                                   "i say hello world hello world hello world hello world ",
                                   "你好世界,你好世界,你好世界,你好世界,你好世界,你好世界,你好世界"};
    // Three times round. The answer to the long one comes at once.
    for (int post = 0; post < 12; ++post) {
        if (post % 4 != 0) co_await seconds(2);
        wcp->AddChatAndUpdate(post % 2 == 0, samples[post % 4]);
    }
}

void ChatPanelExample::onFrame() {
    if (!dynamicTest) return;
    const float wave = std::sin(world().time());
    // Reckoned from fixed middles, so nothing drifts: the width runs from 500 to 700, the height
    // from 600 to 800, the bar from 15 to 35.
    wcp->configFile->width = 600 + int(100 * wave);
    wcp->configFile->height = 700 + int(100 * wave);
    wcp->configFile->scrollBarWidth = 25 + int(10 * wave);
    Rectangle::of(*wcp->object())->setAnchoredPosition(Vec2(100 * wave));
}

void ChatPanelExample::PerformanceTest(int count) {
    for (int index = 0; index < count; ++index)
        wcp->AddChat(random().range(0.f, 1.f) > 0.5f, Text(std::to_string(index)));
    // Once for all entries, where AddChatAndUpdate would rebuild the list for each.
    wcp->Rebuild();
}

}
