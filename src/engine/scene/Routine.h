#pragma once
#include "engine/Engine.h"
#include <coroutine>
#include <exception>

// Stepwise routines of components: coroutines that wait for frames, seconds or conditions.
//
//     Routine C_LSplash::Play() {
//         logo->setActive(true);
//         co_await seconds(2);
//         co_await until([&] { return loaded; });
//         co_await FadeOut();       // another routine, part of this one
//         Close();
//     }
//     ...
//     startRoutine(Play());
//
// Never start a lambda with captures as a routine: it loses them at the first wait. Pass parameters.
namespace engine {

struct Task;

class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    explicit Routine(Handle h) : handle_(h) {}
    Routine(Routine&& o) noexcept : handle_(std::exchange(o.handle_, {})) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (handle_) handle_.destroy();
    }
    Handle release() { return std::exchange(handle_, {}); }

    // Awaited directly, it is part of the waiting routine: it ends with it, and passes on its failure.
    bool await_ready() const noexcept { return false; }
    Handle await_suspend(Handle parent) noexcept;
    void await_resume();

private:
    Handle handle_;
};

// A routine that was started; it may have ended since. Empty when the start was refused.
class RoutineHandle {
public:
    RoutineHandle() = default;
    RoutineHandle(Task* task, uint32_t use) : task_(task), use_(use) {}
    bool isRunning() const;
    explicit operator bool() const { return isRunning(); }

private:
    friend class RoutineRunner;
    Task* task_ = nullptr;
    uint32_t use_ = 0;
};

struct Routine::promise_type {
    Task* task = nullptr;
    Handle parent;
    std::exception_ptr failure;

    static void* operator new(size_t size) { return core::allocate(size); }
    static void operator delete(void* p, size_t size) { core::release(p, size); }
    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle h) noexcept;
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }
};

// What a routine can wait for. A wait holds a duration, never progress: many routines may share one.
struct FrameWait {
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle h) const;
    void await_resume() const {}
};
struct EndOfFrameWait : FrameWait {
    void await_suspend(Routine::Handle h) const;
};
struct FixedStepWait : FrameWait {
    void await_suspend(Routine::Handle h) const;
};
struct SecondsWait : FrameWait {
    float length = 0;
    bool real = false;
    SecondsWait(float seconds, bool real = false) : length(seconds), real(real) {}
    void await_suspend(Routine::Handle h) const;
};
struct ConditionWait {
    Action<bool()> test;
    bool await_ready() const { return test(); }
    void await_suspend(Routine::Handle h) const;
    void await_resume() const {}
};

inline FrameWait nextFrame() { return {}; }
inline EndOfFrameWait endOfFrame() { return {}; }
inline FixedStepWait fixedStep() { return {}; }
inline SecondsWait seconds(float gameTime) { return gameTime; }
inline SecondsWait realSeconds(float time) { return {time, true}; }
// Tested each frame, from the next on; when it is already true the routine does not pause at all.
inline ConditionWait until(Action<bool()> test) { return {std::move(test)}; }
// Waits for a routine that was started on its own, and that lives on when this one ends.
inline ConditionWait ended(RoutineHandle routine) {
    return until([routine] { return !routine.isRunning(); });
}

}
