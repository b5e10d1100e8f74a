/*
 * Sends messages into the hub and looks at what the chat screen and the main menu make of them.
 * comes() builds a message, hands it over and runs some frames; showsLatest() then tells whether
 * the list has followed. The screen can be closed and opened again while the hub keeps the
 * messages, on which the tests of the first view and of the mark in the menu rely.
 */
#include "config/model/Chat.h"
#include "config/model/Leaderboards.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "net/SignalRManager.h"
#include "screens/menu/main/C_ChatHelper.h"
#include "screens/social/chat/C_LUIChat.h"
#include "screens/social/chat/ChatElement.h"
#include "state/ExtendedPlayerData.h"
#include "tests/screens/social/SocialScreenTest.h"

using namespace game;

namespace {

class ChatTest : public SocialScreenTest {
protected:
    SignalRManager hub;
    Ref<C_LUIChat> chat;

    void SetUp() override {
        SocialScreenTest::SetUp();
        // Messages from "me" count as the player's own, which comes() passes on to the hub.
        Config::PlayerData->AccountID = "me";
        open();
    }
    void open() {
        menus->ShowChat("", ChatType::World);
        chat = w.find<C_LUIChat>();
        settle();
    }
    void pass(int frames) {
        while (frames--) frame();
    }
    void comes(const char* words, const char* from = "Ann", int framesLater = 30) {
        ChatData message;
        message.ChatType = ChatType::World;
        message.AccountId = message.SenderName = from;
        message.Message = words;
        // Ticks since the start of 1970, divided down to whole seconds.
        message.Timestamp =
            (RequestResponeHandler::UtcNow().ticks() - DateTime::UnixEpoch) / TimeSpan::Second;
        // from is compared as a string_view, since comparing two char pointers would compare
        // addresses.
        hub.AddChatMessage(message, from == std::string_view("me"), true);
        pass(framesLater);
    }
    // Whether all of the latest message is in view.
    bool showsLatest() {
        auto view = Rectangle::of(*chat->messages->object())->area();
        for (auto& bubble : chat->messages->visibleCells())
            if (bubble->index() == chat->messages->entries().size() - 1)
                return Rectangle::of(*bubble->object())->areaIn(*chat->messages->object()).y >= view.y - 1;
        return false;
    }
};

TEST_F(ChatTest, OpensAtTheEndAndGoesOnThere) {
    menus->HideChat();
    settle();
    // No frame runs in between, so all twenty are waiting when the screen opens.
    for (int i = 1; i <= 20; ++i)
        comes(i % 3 ? "Boats at the ford" : "Five of them", i % 4 ? "Ann" : "Bo", 0);
    open();
    pass(10);
    EXPECT_TRUE(showsLatest());
    comes("Where are you?");
    EXPECT_TRUE(showsLatest());
}

TEST_F(ChatTest, FollowsWhatIsWrittenUntilAHandScrollsAway) {
    for (int i = 1; i <= 12; ++i) comes("Boats at the ford", "Ann", 2);  // quicker than the list moves
    pass(100);
    EXPECT_TRUE(showsLatest());
    comes(
        "Five of them come out of the haze, and behind them there is a car with a gun on it, and behind the "
        "car there is a plane, and I have only five rockets left.");
    EXPECT_TRUE(showsLatest());
    auto middle = middleOf(Ref(chat->messages->object()));
    // Moves a finger in ten steps and then gives the list 100 frames to come to rest. A negative
    // way goes down and brings older messages into view.
    auto drag = [&](float way) {
        press(middle);
        for (int i = 1; i <= 10; ++i) moveTo(middle + Vec2(0, way * float(i) / 10));
        release(middle + Vec2(0, way));
        pass(100);
    };
    drag(-300);
    EXPECT_FALSE(showsLatest());
    comes("Where are you?");
    EXPECT_FALSE(showsLatest()) << "he reads what was before";
    comes("Here", "me");
    EXPECT_FALSE(showsLatest()) << "his own, too";
    // Farther than the way back, so the list is surely at its end, from where it follows again.
    drag(900);
    comes("Good");
    EXPECT_TRUE(showsLatest()) << "he has come back to the end";
}

TEST_F(ChatTest, WhatAFriendWroteDuringABattleIsMarkedInTheMenu) {
    menus->HideChat();
    menus->HideMainMenu();
    settle();
    // Shows the menu anew each time, because the mark is looked at as after a return from battle.
    auto isMarked = [&] {
        menus->ShowMainMenu();
        settle();
        return w.find<C_ChatHelper>()->ChatNtfImg->isSelfActive();
    };
    EXPECT_FALSE(isMarked());
    menus->HideMainMenu();
    settle();
    ChatData message;
    message.ChatType = ChatType::Friend;
    message.AccountId = "Ann";
    hub.AddChatMessage(message, false, true);
    EXPECT_TRUE(isMarked());
    comes("Boats at the ford", "Bo");
    // The same message once more, with false at the end as for one out of the history. It must not
    // take back the mark that the new one has set.
    hub.AddChatMessage(message, false, false);
    EXPECT_TRUE(isMarked()) << "the history says nothing of it";
    open();
    // An empty list of friends: the writer is no longer among them, so her message marks nothing.
    chat->SocketO->OnFriendChange->Call(List<Ref<PlayerInfoLeaderboard>>::empty(), nullptr, false);
    settle();
    menus->HideChat();
    menus->HideMainMenu();
    settle();
    EXPECT_FALSE(isMarked()) << "she is no friend any more";
}

TEST_F(ChatTest, TellsHowLongAgoEachMessageCame) {
    comes("Boats at the ford", "Ann", 1);
    auto age = w.find<ChatElement>()->dateText;
    EXPECT_EQ(age->text().view(), "0s ago");
    // 300 frames of 0.3 s are 90 s, shown as whole minutes. No message comes meanwhile, so the
    // text has to renew itself.
    for (int i = 0; i < 300; ++i) w.runFrame(0.3);
    EXPECT_EQ(age->text().view(), "1m ago") << "also when nobody writes";
}

}
