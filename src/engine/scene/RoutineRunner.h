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
    uint64_t awaited = 0;  // the wait that resumes it; any other one is void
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
    explicit RoutineRunner(World& world) : world_(world) {}
    ~RoutineRunner();

    RoutineHandle start(Component& owner, Routine routine, Action<void(std::exception_ptr)> whenDone);
    void stop(Task& task);
    void stopAll(Component& owner);
    // Goes on to its next wait at once, whatever it waits for; says whether it still runs then.
    bool advance(Task& task);
    void callLater(Component& owner, Action<void()> call, float delay, float period);
    void cancel(Component& owner, const Action<void()>* only);
    static bool isRunning(const RoutineHandle& handle);
    static Task* taskOf(const RoutineHandle& handle) { return isRunning(handle) ? handle.task_ : nullptr; }

    void runDue();  // the step of a frame
    void runFixed() { runAll(fixedWaits_); }
    void runEndOfFrame() { runAll(endWaits_); }

    void waitFrame(Task& task);
    void waitFixed(Task& task) { fixedWaits_.push_back({&task, newWait(task)}); }
    void waitEndOfFrame(Task& task) { endWaits_.push_back({&task, newWait(task)}); }
    void waitSeconds(Task& task, float length, bool real);
    void waitUntil(Task& task, const Action<bool()>& test);

private:
    // Thousands of these are walked in a frame: kept at half a cache line.
    struct Wait {
        Task* task;
        uint64_t order;  // that of all waits, so it also names this one
        double due = 0;
        uint32_t frame = 0;  // in which it began
    };
    struct Condition {
        Task* task;
        uint64_t order;
        uint32_t frame;
        Action<bool()> test;
    };
    struct Timed {
        double due;
        uint64_t order;
        void* what;  // a Task or a DelayedCall
        uint32_t frame;
        bool isCall;
        bool operator<(const Timed& o) const { return due != o.due ? due > o.due : order > o.order; }
    };
    void resume(Task& task);
    void finish(Task& task);
    void wake(Task* task, uint64_t order) {
        if (task->awaited == order) resume(*task);
    }
    uint64_t newWait(Task& task) { return task.awaited = ++order_; }
    void runAll(std::vector<Wait>& waits);
    void runTimed(std::vector<Timed>& heap, double now, uint64_t before = UINT64_MAX);
    void runTests();
    void make(Timed timed);
    uint32_t frame() const;

    World& world_;
    std::vector<Wait> frameWaits_, fixedWaits_, endWaits_;
    std::vector<Condition> tests_;
    // Emptied ones of an earlier pass, to be filled in the next: a frame allocates nothing.
    std::vector<Wait> spareWaits_;
    std::vector<Condition> spareTests_;
    std::vector<Timed> timed_, realTimed_;  // heaps, earliest first
    uint64_t order_ = 0;
    std::vector<std::unique_ptr<Task>> tasks_;
    std::vector<Task*> free_;
};

}
