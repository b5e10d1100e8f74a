/*
 * Brings actions from other threads to the main thread through two locked queues: one is emptied
 * in each frame, the other when RunExecuteOnMainThread is called. Starting and stopping coroutines
 * goes through the first, so routines are only touched there.
 */
#include "framework/dispatch/TimeManager.h"
#include "engine/scene/World.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include <deque>
#include <mutex>

namespace game {

REGISTER_COMPONENT(TimeManager);

namespace {

class ActionQueue {
public:
    void post(Action<void()> action) {
        // An empty action must not get in, as drain takes one for the end of the queue.
        if (!action) return;
        std::lock_guard guard(lock_);
        actions_.push_back(std::move(action));
    }
    // Actions run outside the lock: they may wait for a worker that itself posts.
    void drain() {
        while (auto action = take()) action();
    }

private:
    Action<void()> take() {
        std::lock_guard guard(lock_);
        if (actions_.empty()) return nullptr;
        auto action = std::move(actions_.front());
        actions_.pop_front();
        return action;
    }

    std::mutex lock_;
    std::deque<Action<void()>> actions_;
};

ActionQueue eachFrame, onRequest;
Ref<TimeManager> instance;

}

Ref<TimeManager> TimeManager::Instance() { return instance; }

void TimeManager::ExecuteOnMainThread(Action<void()> action) { eachFrame.post(std::move(action)); }
void TimeManager::AddExecuteOnMainThread(Action<void()> action) { onRequest.post(std::move(action)); }
void TimeManager::RunExecuteOnMainThread() { onRequest.drain(); }

TimeManager::Started TimeManager::StartCoroutine(Routine routine) {
    // The caller gets this handle at once, but it is filled only when the queue is next emptied.
    auto started = std::make_shared<RoutineHandle>();
    ExecuteOnMainThread(
        [started, r = std::move(routine)]() mutable { *started = Instance()->startRoutine(std::move(r)); });
    return started;
}
void TimeManager::StopCoroutine(Started routine) {
    // The queue keeps its order, so a stop posted after its start finds the handle filled.
    ExecuteOnMainThread([r = std::move(routine)] { Instance()->stopRoutine(*r); });
}

void TimeManager::onCreated() { instance = Ref<TimeManager>(this); }

void TimeManager::onFrame() {
    // Comes first, so that the actions read this frame's time through UtcNow.
    RequestResponeHandler::CurrentTime = world().time();
    // Runs until the queue is empty, so what an action posts here still runs in the same frame.
    eachFrame.drain();
}

}
