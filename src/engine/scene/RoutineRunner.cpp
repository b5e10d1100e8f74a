#include "engine/scene/RoutineRunner.h"
#include "engine/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include <algorithm>

namespace engine {

// ---- the coroutine side

Routine::Handle Routine::await_suspend(Handle parent) noexcept {
    auto& promise = handle_.promise();
    promise.parent = parent;
    promise.task = parent.promise().task;
    promise.task->leaf = handle_;
    return handle_;
}

void Routine::await_resume() {
    if (handle_.promise().failure) std::rethrow_exception(handle_.promise().failure);
}

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Handle h) noexcept {
    auto& promise = h.promise();
    if (promise.parent) {
        promise.task->leaf = promise.parent;
        return promise.parent;
    }
    promise.task->ended = true;
    return std::noop_coroutine();
}

static RoutineRunner& runner() { return World::get().routines(); }

void FrameWait::await_suspend(Routine::Handle h) const { runner().waitFrame(*h.promise().task); }
void EndOfFrameWait::await_suspend(Routine::Handle h) const { runner().waitEndOfFrame(*h.promise().task); }
void FixedStepWait::await_suspend(Routine::Handle h) const { runner().waitFixed(*h.promise().task); }
void SecondsWait::await_suspend(Routine::Handle h) const {
    runner().waitSeconds(*h.promise().task, length, real);
}
void ConditionWait::await_suspend(Routine::Handle h) const { runner().waitUntil(*h.promise().task, test); }

bool RoutineHandle::isRunning() const { return RoutineRunner::isRunning(*this); }

// ---- starting and ending

RoutineRunner::~RoutineRunner() {
    for (auto& timed : timed_) delete timed.call;
}

bool RoutineRunner::isRunning(const RoutineHandle& h) {
    return h.task_ && h.task_->use == h.use_ && !h.task_->ended;
}

RoutineHandle RoutineRunner::start(Component& owner, Routine routine,
                                   Action<void(std::exception_ptr)> whenDone) {
    if (!owner.object_ || !owner.object_->isActive() || owner.destroyed_) {
        Log::warning(std::string(owner.type().name) +
                     ": a routine was not started, since its object is inactive");
        return {};
    }
    if (free_.empty()) {
        tasks_.push_back(std::make_unique<Task>());
        free_.push_back(tasks_.back().get());
    }
    Task& task = *free_.back();
    free_.pop_back();
    task.root = task.leaf = routine.release();
    task.root.promise().task = &task;
    task.owner = &owner;
    task.ended = false;
    task.whenDone = std::move(whenDone);
    owner.tasks_.push_back(&task);
    RoutineHandle handle(&task, task.use);
    resume(task);
    return handle;
}

void RoutineRunner::resume(Task& task) {
    task.running = true;
    task.leaf.resume();
    task.running = false;
    if (task.ended) finish(task);
}

// Only called while the routine is suspended.
void RoutineRunner::finish(Task& task) {
    Component* owner = task.owner;  // perhaps destroyed by the routine itself; its memory waits
    std::erase(owner->tasks_, &task);
    ++task.use;
    bool complete = task.root.done();
    std::exception_ptr failure = task.root.promise().failure;
    auto whenDone = std::exchange(task.whenDone, nullptr);
    std::exchange(task.root, {}).destroy();
    free_.push_back(&task);
    if (!complete && !failure) return;  // it was stopped
    guarded(owner->type().name, [&] {
        if (whenDone)
            whenDone(failure);
        else if (failure)
            std::rethrow_exception(failure);
    });
}

// A routine that stops itself runs on to its next wait.
void RoutineRunner::stop(Task& task) {
    task.ended = true;
    if (!task.running) finish(task);
}

void RoutineRunner::stopAll(Component& owner) {
    auto tasks = owner.tasks_;
    for (Task* task : tasks)
        if (!task->ended) stop(*task);
    cancel(owner, nullptr);
}

// ---- delayed calls

void RoutineRunner::callLater(Component& owner, Action<void()> call, float delay, float period) {
    auto* delayed = new DelayedCall{&owner, std::move(call), period};
    owner.calls_.push_back(delayed);
    timed_.push_back({World::get().exactTime() + std::max(delay, 0.f), order_++, World::get().frameCount(), nullptr, 0, delayed});
    std::push_heap(timed_.begin(), timed_.end());
}

// The heap still holds a cancelled call; it is dropped there when due.
void RoutineRunner::cancel(Component& owner, const Action<void()>* only) {
    std::erase_if(owner.calls_, [&](DelayedCall* c) {
        if (only && !(c->call == *only)) return false;
        c->owner = nullptr;
        return true;
    });
}

void RoutineRunner::make(Timed timed) {
    DelayedCall* c = timed.call;
    if (c->owner) guarded(c->owner->type().name, [&] { Action<void()>(c->call)(); });
    if (c->owner && c->period > 0) {
        timed.due += c->period;
        timed_.push_back(timed);
        std::push_heap(timed_.begin(), timed_.end());
        return;
    }
    if (c->owner) std::erase(c->owner->calls_, c);
    delete c;
}

// ---- waiting

void RoutineRunner::waitFrame(Task& task) {
    World& world = World::get();
    frameWaits_.push_back({&task, task.use, world.frameCount(), world.exactTime(), order_++});
}

void RoutineRunner::waitSeconds(Task& task, float length, bool real) {
    if (!(length > 0)) return waitFrame(task);
    auto& heap = real ? realTimed_ : timed_;
    double now = real ? World::get().realTime() : World::get().exactTime();
    heap.push_back({now + length, order_++, World::get().frameCount(), &task, task.use, nullptr});
    std::push_heap(heap.begin(), heap.end());
}

void RoutineRunner::waitUntil(Task& task, const Action<bool()>& test) {
    tests_.push_back({&task, task.use, World::get().frameCount(), 0, 0, test});
}

// Frame waits stand in the order in which they began, which is also when they are due. Those that began in
// this frame's own step stay for the next one.
void RoutineRunner::runDue() {
    World& world = World::get();
    auto waits = std::exchange(frameWaits_, std::exchange(spare_, {}));
    size_t count = waits.size();
    while (count && waits[count - 1].frame == world.frameCount()) --count;
    std::vector<Wait> later(waits.begin() + long(count), waits.end());
    for (size_t i = 0; i < count; ++i) {
        runTimed(timed_, waits[i].due, waits[i].order);
        wake(waits[i].task, waits[i].use);
    }
    runTimed(timed_, world.exactTime());
    runTimed(realTimed_, world.realTime());
    if (!later.empty()) frameWaits_.insert(frameWaits_.begin(), later.begin(), later.end());
    waits.clear();
    spare_ = std::move(waits);
    runTests();
}

// What began in this frame waits for the next one, even when it is due at once.
void RoutineRunner::runTimed(std::vector<Timed>& heap, double now, uint64_t before) {
    uint64_t frame = World::get().frameCount();
    auto isDue = [&](const Timed& t) { return t.due < now || (t.due == now && t.order < before); };
    while (!heap.empty() && isDue(heap.front()) && heap.front().frame < frame) {
        std::pop_heap(heap.begin(), heap.end());
        Timed next = heap.back();
        heap.pop_back();
        if (next.task)
            wake(next.task, next.use);
        else
            make(next);
    }
}

void RoutineRunner::runTests() {
    if (tests_.empty()) return;
    auto waits = std::exchange(tests_, {});
    for (auto& w : waits) {
        if (w.task->use != w.use || w.task->ended) continue;
        bool ready = false;
        if (w.frame < World::get().frameCount()) {
            try {
                ready = w.test();
            } catch (const std::exception& e) {
                logFailure(w.task->owner->type().name, e);
                if (w.task->use == w.use) stop(*w.task);
                continue;
            }
        }
        if (w.task->use != w.use) continue;
        if (ready)
            resume(*w.task);
        else
            tests_.push_back(std::move(w));
    }
}

void RoutineRunner::runAll(std::vector<Wait>& waits) {
    auto due = std::exchange(waits, {});
    for (auto& w : due) wake(w.task, w.use);
}

}
