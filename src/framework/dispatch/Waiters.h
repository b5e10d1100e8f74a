#pragma once
#include "engine/scene/Routine.h"
#include "game.h"
#include <atomic>
#include <memory>

// Lets a routine wait for a callback, which may come on any thread:
//
//     WaitForWebCallback<Bytes> reply([&](auto success, auto failure) { post(address, success, failure); });
//     co_await reply;
//     if (reply.Successfully()) use(reply.Result());
namespace game {

// ---- not used by the game

template <class T> class WaitForCallback {
public:
    // Calls `start` at once, with the callback that it is to call.
    template <class F> explicit WaitForCallback(F&& start) {
        start(Action<void(T)>([s = state_](T value) {
            s->result = std::move(value);
            s->done = true;
        }));
    }
    bool done() const { return state_->done; }
    const T& Result() const { return state_->result; }
    ConditionWait operator co_await() const {
        return until([s = state_] { return s->done.load(); });
    }

private:
    struct State {
        T result{};
        std::atomic<bool> done = false;  // set last
    };
    std::shared_ptr<State> state_ = std::make_shared<State>();
};

template <class T> class WaitForWebCallback {
public:
    // Calls `start` at once, with the callbacks for success and failure.
    template <class F> explicit WaitForWebCallback(F&& start) {
        start(Action<void(T)>([s = state_](T value) {
                  s->result = std::move(value);
                  s->successfully = true;
                  s->done = true;
              }),
              Action<void(std::exception_ptr)>([s = state_](std::exception_ptr failure) {
                  s->failure = std::move(failure);
                  s->done = true;
              }));
    }
    bool done() const { return state_->done; }
    const T& Result() const { return state_->result; }
    ConditionWait operator co_await() const {
        return until([s = state_] { return s->done.load(); });
    }

private:
    struct State {
        T result{};
        std::exception_ptr failure;
        bool successfully = false;
        std::atomic<bool> done = false;  // set last
    };
    std::shared_ptr<State> state_ = std::make_shared<State>();

public:
    bool Successfully() const { return state_->successfully; }
    std::exception_ptr FailedExeption() const { return state_->failure; }
};

}
