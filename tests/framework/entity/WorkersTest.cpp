/*
 * Lets six workers make requests through a screen's holder while the main thread keeps opening and
 * closing that screen, to show that a request survives the end of its screen. The screen reference
 * and the server's list are touched under the GameLock; the server gives the lock up while it
 * waits, which is when the main thread can close the screen. The connection rows carry a request
 * from counter to server and the news of the purchase back.
 */
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "engine/thread/GameLock.h"
#include "framework/entity/Entity.h"
#include "framework/messaging/Connections.h"
#include "framework/messaging/Holder.h"
#include <gtest/gtest.h>
#include <thread>

using namespace game;

namespace {

struct SocketI_Desk : Holder {
    HOLDER(SocketI_Desk);
    SOCKET(Buy, TED_ReturnMessage<Text, int>);
    SOCKET(OnBought, TED_VoidMessage<Text>);
};
HOLDERS(SocketI_Desk);

// Answers requests as the account cache does: it waits for the server, then changes what screens read and
// tells them, all on the worker that asked.
class C_Server : public TMK_UIComponent {
    COMPONENT(C_Server, TMK_UIComponent);
    OUTPUTS(SocketI_Desk);

public:
    List<Text> bought = List<Text>::empty();

    void SocketLink() override { SocketO->Buy->Register({this, &C_Server::Buy}); }

private:
    int Buy(Text item) {
        {
            GameLock::Release network;
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        bought.add(item);
        // The screen that asked may have closed during the wait; then this reaches the counter
        // connected by now, or none.
        SocketO->OnBought->Publish(item);
        // At least 1 after the add, which tells an answer from the 0 that an unserved request
        // gives.
        return bought.size();
    }
};
REGISTER_COMPONENT(C_Server);

class C_Counter : public TMK_UIComponent {
    COMPONENT(C_Counter, TMK_UIComponent);
    INPUTS(SocketI_Desk);

public:
    // Static, because the counters go with their screens and the totals are read at the end.
    static inline int told = 0, closed = 0;

    void SocketLink() override { SocketI->OnBought->AddListener({this, &C_Counter::OnBought}); }
    void SocketUnlink() override { SocketI->OnBought->RemoveListener({this, &C_Counter::OnBought}); }
    void OnComponentDestroy() override {
        SocketI->Dispose();
        ++closed;
    }

private:
    void OnBought(Text item) { told += item == "gun"; }
};
REGISTER_COMPONENT(C_Counter);

const Connections shopping("E_Counter", R"(
    C_Counter.SocketI -> Server.SocketO: Buy
    Server.SocketO -> C_Counter.SocketI: OnBought
)");

class E_Counter : public TMK_UIExtendEntity {
    COMPONENT(E_Counter, TMK_UIExtendEntity);
    FIELD(C_Counter, Ref<::C_Counter>);
};
REGISTER_COMPONENT(E_Counter);

}

// Screens open and close while workers are inside requests that the screens made.
TEST(WorkersTest, RequestsOutliveTheScreensThatMadeThem) {
    GameLock::Hold main;
    LogCapture log;
    World w;
    auto server = w.create("server")->add<C_Server>();
    // Called by hand, since no entity drives the server.
    server->SocketLink();

    Ref<E_Counter> screen;
    auto open = [&] {
        auto object = w.create("screen");
        object->setActive(false);
        screen = object->add<E_Counter>();
        screen->C_Counter = object->add<C_Counter>();
        screen->Components = {screen->C_Counter};
        object->setActive(true);
        shopping.connect(*screen, {{"Server", server}});
    };
    auto close = [&] {
        shopping.disconnect(*screen, {{"Server", server}});
        w.destroy(Ref<SceneObject>(screen->object()));
        // Cleared at once, though the object lasts until the end of the frame, so that no worker
        // starts a request on a closing screen.
        screen = nullptr;
    };

    std::atomic<bool> stop = false;
    std::atomic<int> answered = 0;
    std::vector<std::thread> workers;
    for (int i = 0; i < 6; ++i)
        workers.emplace_back([&] {
            while (!stop) {
                GameLock::Hold turn;
                if (!screen) continue;
                // A reference of the worker's own: while ask() waits, screen can become null or
                // another one.
                auto holder = screen->C_Counter->SocketI;
                if (ask(holder->Buy, "gun") > 0) ++answered;
                tell(holder->OnBought, "nothing");  // the screen may be gone by now
            }
        });
    // Frame 0 opens, 3 closes, 4 opens, 6 closes, and so on: 666 closings in 2000 frames, well
    // over the 500 expected below. The second condition keeps a slow machine from ending before
    // enough requests were answered.
    for (int frame = 0; frame < 2000 || answered < 100; ++frame) {
        if (screen && frame % 3 == 0)
            close();
        else if (!screen)
            open();
        w.runFrame(0.01);
        GameLock::letOthersIn();
    }
    stop = true;
    {
        // Joining with the lock held would hang, as a worker needs its turn before it can look at
        // stop again.
        GameLock::Release wait;
        for (auto& worker : workers) worker.join();
    }
    EXPECT_EQ(server->bought.size(), answered);
    EXPECT_GT(C_Counter::told, 0);
    EXPECT_GT(C_Counter::closed, 500);
    EXPECT_EQ(log.errors(), 0);
}
