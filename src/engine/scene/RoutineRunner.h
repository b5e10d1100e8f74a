#pragma once
#include "engine/scene/Component.h"
#include <memory>
#include <vector>

namespace engine {

// A started routine. Tasks are used again; `use` tells an old handle from the present one.
struct Task {
    Routine::Handle root, leaf;  // the leaf is what runs next: the innermost awaited routine
    Component* owner = nullptr;
    uint32_t use = 1;
    bool running = false, ended = false;
    Action<void(std::exception_ptr)> whenDone;
};

struct DelayedCall {
    Component* owner;
    Action<void()> call;
    float period;  // 0: once
};

// Resumes routines and makes delayed calls, earliest due first. Part of the World.
class RoutineRunner {
public:
    ~RoutineRunner();

    RoutineHandle start(Component& owner, Routine routine, Action<void(std::exception_ptr)> whenDone);
    void stop(Task& task);
    void stopAll(Component& owner);
    void callLater(Component& owner, Action<void()> call, float delay, float period);
    void cancel(Component& owner, const Action<void()>* only);
    static bool isRunning(const RoutineHandle& handle);
    static Task* taskOf(const RoutineHandle& handle) { return isRunning(handle) ? handle.task_ : nullptr; }

    void runDue();  // the step of a frame
    void runFixed() { runAll(fixedWaits_); }
    void runEndOfFrame() { runAll(endWaits_); }

    void waitFrame(Task& task);
    void waitFixed(Task& task) { fixedWaits_.push_back({&task, task.use}); }
    void waitEndOfFrame(Task& task) { endWaits_.push_back({&task, task.use}); }
    void waitSeconds(Task& task, float length, bool real);
    void waitUntil(Task& task, const Action<bool()>& test);

private:
    struct Wait {
        Task* task;
        uint32_t use;
        uint64_t frame = 0;  // in which it began
        double due = 0;
        uint64_t order = 0;  // among equals
        Action<bool()> test = nullptr;
    };
    struct Timed {
        double due;
        uint64_t order, frame;
        Task* task;  // or else a call
        uint32_t use;
        DelayedCall* call;
        bool operator<(const Timed& o) const { return due != o.due ? due > o.due : order > o.order; }
    };
    void resume(Task& task);
    void finish(Task& task);
    void wake(Task* task, uint32_t use) {
        if (task->use == use && !task->ended) resume(*task);
    }
    void runAll(std::vector<Wait>& waits);
    void runTimed(std::vector<Timed>& heap, double now, uint64_t before = UINT64_MAX);
    void runTests();
    void make(Timed timed);

    std::vector<Wait> frameWaits_, fixedWaits_, endWaits_, tests_, spare_;
    std::vector<Timed> timed_, realTimed_;  // heaps, earliest first
    uint64_t order_ = 0;
    std::vector<std::unique_ptr<Task>> tasks_;
    std::vector<Task*> free_;
};

}
