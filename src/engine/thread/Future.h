#pragma once
#include "engine/Engine.h"
#include "engine/thread/GameLock.h"
#include <functional>

// Work on a worker thread, then exactly one callback on the main thread, in a later frame:
//
//     startFuture([=, this] { return SocketI->UpgradeTurret->Call(request); })
//         ->onSuccess({this, &C_LTurret::OnUpgradeTurretSuccess})
//         ->onError({this, &C_LTurret::OnUpgradeTurretError});
//
// Success means that the work returned, be it nothing or null; its callback takes that, or no argument. The
// error callback takes the message of what the work threw, or no argument. A callback {this, &X::f} of a
// component destroyed meanwhile does nothing; a lambda runs all the same, and must look for itself.
//
// The work is game code: it runs with the game lock, and what waits in it (a server call) gives that back.
// The component that started it may be destroyed meanwhile: its memory stays, its scene references read null.
namespace engine {

class FutureBase : public Object {
public:
    void start();
    bool isDone() const { return done_; }  // the callback was called

    static bool isBusy();  // some future is at work
    struct AtWork {        // counts as one: until it has delivered, or for other work that is waited for
        AtWork();
        ~AtWork();
        AtWork(const AtWork&) = delete;
    };

protected:
    virtual void work() = 0;
    virtual void succeed() = 0;
    Action<void(Text)> error_;

private:
    void runOnWorker();
    void deliver();

    std::optional<AtWork> atWork_;
    std::optional<GameLock::Booking> booking_;
    Text failure_;
    bool failed_ = false, done_ = false;
};

template <class T> class Future : public FutureBase {
public:
    explicit Future(std::function<T()> work) : work_(std::move(work)) {}

    Ref<Future> onSuccess(Action<void(T)> callback) {
        success_ = std::move(callback);
        return Ref<Future>(this);
    }
    Ref<Future> onSuccess(Action<void()> callback) {
        return onSuccess(Action<void(T)>([callback = std::move(callback)](T) { callback(); }));
    }
    Ref<Future> onError(Action<void(Text)> callback) {
        error_ = std::move(callback);
        return Ref<Future>(this);
    }
    Ref<Future> onError(Action<void()> callback) {
        return onError(Action<void(Text)>([callback = std::move(callback)](Text) { callback(); }));
    }

private:
    void work() override { value_ = std::exchange(work_, nullptr)(); }
    void succeed() override { success_(std::move(value_)); }

    std::function<T()> work_;
    T value_{};
    Action<void(T)> success_;
};

// Called with the game lock, as all game code.
template <class F> auto startFuture(F work) {
    using R = std::invoke_result_t<F&>;
    if constexpr (std::is_void_v<R>) {
        return startFuture([work = std::move(work)]() mutable {
            work();
            return true;
        });
    } else {
        auto future = make<Future<R>>(std::move(work));
        future->start();
        return future;
    }
}

}
