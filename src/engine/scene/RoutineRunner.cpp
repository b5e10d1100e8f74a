/*
 * Drives coroutines and delayed calls from the steps of the world. A started routine runs at once
 * up to its first wait, which puts an entry with a fresh order number into a list or heap and
 * writes the same number into the task. The passes over those entries resume a task only if the
 * numbers still agree, so a stopped or advanced routine needs no search for its old entry. When
 * the root coroutine ends, control comes back to resume(), and finish() cleans up and frees the
 * task for reuse.
 */
#include "engine/scene/RoutineRunner.h"
#include "engine/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include <algorithm>

namespace engine {

// ---- the coroutine side

Routine::Handle Routine::await_suspend(Handle parent) noexcept {
    // Returning the child's handle switches straight to it, so it starts within this same resume.
    // As the new leaf it is what a later wait resumes, while the parent stays suspended.
    auto& promise = handle_.promise();
    promise.parent = parent;
    promise.task = parent.promise().task;
    promise.task->leaf = handle_;
    return handle_;
}

// Runs in the parent once the child has ended. A failure that the parent does not catch either
// climbs on in the same way, up to the root.
void Routine::await_resume() {
    if (handle_.promise().failure) std::rethrow_exception(handle_.promise().failure);
}

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Handle h) noexcept {
    auto& promise = h.promise();
    if (promise.parent) {
        // The leaf must go back to the parent before it runs on, or the parent's next wait would
        // resume a child that has ended.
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
    // Delayed calls are owned through their entries in this heap; realTimed_ holds waits of
    // routines only.
    for (auto& timed : timed_)
        if (timed.isCall) delete static_cast<DelayedCall*>(timed.what);
}

bool RoutineRunner::isRunning(const RoutineHandle& h) {
    // Tasks live as long as the runner, so an old handle can still be read. One made with use 1
    // reads as ended once finish() has raised the task to 2, even if another routine runs in it by
    // then.
    return h.task_ && h.task_->use == h.use_ && !h.task_->ended;
}

RoutineHandle RoutineRunner::start(Component& owner, Routine routine,
                                   Action<void(std::exception_ptr)> whenDone) {
    if (!owner.object_ || !owner.object_->isActive() || owner.destroyed_) {
        Log::warning(std::string(owner.type().name) +
                     ": a routine was not started, since its object is inactive");
        // The refused routine has not run a line: it still stands at its initial suspension and is
        // destroyed with the parameter.
        return {};
    }
    // Each Task is allocated on its own, so pointers to it in handles and wait entries stay valid
    // when tasks_ grows.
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
    // Taken before the first resume: a routine that ends without waiting raises `use` in finish(),
    // and the returned handle must read as ended.
    RoutineHandle handle(&task, task.use);
    resume(task);
    return handle;
}

void RoutineRunner::resume(Task& task) {
    task.running = true;
    task.leaf.resume();
    task.running = false;
    // Set by the end of the root or by a stop() from inside the routine. Both leave the cleanup to
    // this place, where the coroutine no longer runs.
    if (task.ended) finish(task);
}

// Only called while the routine is suspended.
void RoutineRunner::finish(Task& task) {
    Component* owner = task.owner;  // perhaps destroyed by the routine itself; its memory waits
    std::erase(owner->tasks_, &task);
    // From here on old handles read as ended, and no entry left in a list can match, since order
    // numbers start at 1.
    ++task.use;
    task.awaited = 0;
    bool complete = task.root.done();
    std::exception_ptr failure = task.root.promise().failure;
    auto whenDone = std::exchange(task.whenDone, nullptr);
    // A child awaited as `co_await FadeOut()` is a temporary in its parent's frame, so it is
    // destroyed along with the root.
    std::exchange(task.root, {}).destroy();
    // Free before whenDone is called, which may start a routine in this very task; nothing below
    // reads the task again.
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

bool RoutineRunner::advance(Task& task) {
    if (task.running) throw Fault("a routine cannot advance itself");
    // If the routine ends during the resume, finish() changes `use` and the answer is false.
    uint32_t use = task.use;
    resume(task);
    return task.use == use;
}

void RoutineRunner::stopAll(Component& owner) {
    // A copy, since finish() erases from the owner's list.
    auto tasks = owner.tasks_;
    for (Task* task : tasks)
        if (!task->ended) stop(*task);
    cancel(owner, nullptr);
}

// ---- delayed calls

void RoutineRunner::callLater(Component& owner, Action<void()> call, float delay, float period) {
    auto* delayed = new DelayedCall{&owner, std::move(call), period};
    owner.calls_.push_back(delayed);
    // A negative delay counts as 0. Even then the call is not made in this frame, because
    // runTimed() stops at an entry stamped with the current one.
    timed_.push_back({world_.exactTime() + std::max(delay, 0.f), ++order_, delayed, frame(), true});
    std::push_heap(timed_.begin(), timed_.end());
}

// The heap still holds a cancelled call; it is dropped there when due.
void RoutineRunner::cancel(Component& owner, const Action<void()>* only) {
    // Without `only`, as from stopAll(), all calls of the owner go; otherwise those equal to it,
    // even several.
    std::erase_if(owner.calls_, [&](DelayedCall* c) {
        if (only && !(c->call == *only)) return false;
        c->owner = nullptr;
        return true;
    });
}

void RoutineRunner::make(Timed timed) {
    auto* c = static_cast<DelayedCall*>(timed.what);
    if (c->owner) guarded(c->owner->type().name, [&] { Action<void()>(c->call)(); });
    // Asked again, since the call may have cancelled itself.
    if (c->owner && c->period > 0) {
        // Counted from the due time, not from now, so late frames do not shift the rhythm. The old
        // frame stamp lets missed calls be made up in one step: with period 0.25, due at 1.0 and
        // the clock at 1.6, it is called for 1.0, 1.25 and 1.5, and 1.75 stays in the heap.
        timed.due += c->period;
        timed_.push_back(timed);
        std::push_heap(timed_.begin(), timed_.end());
        return;
    }
    if (c->owner) std::erase(c->owner->calls_, c);
    delete c;
}

// ---- waiting

uint32_t RoutineRunner::frame() const { return uint32_t(world_.frameCount()); }

// The time stored is when the wait began; runDue() needs it to place frame waits among the timed
// ones.
void RoutineRunner::waitFrame(Task& task) {
    frameWaits_.push_back({&task, newWait(task), world_.exactTime(), frame()});
}

void RoutineRunner::waitSeconds(Task& task, float length, bool real) {
    // Put this way round so that NaN, like 0 or less, becomes a wait for the next frame and never
    // enters the heap.
    if (!(length > 0)) return waitFrame(task);
    auto& heap = real ? realTimed_ : timed_;
    heap.push_back(
        {(real ? world_.realTime() : world_.exactTime()) + length, newWait(task), &task, frame(), false});
    // Timed compares in reverse, so the standard heap functions keep the earliest entry in front.
    std::push_heap(heap.begin(), heap.end());
}

void RoutineRunner::waitUntil(Task& task, const Action<bool()>& test) {
    tests_.push_back({&task, newWait(task), frame(), test});
}

// Frame waits stand in the order in which they began, which is also when they are due. Those that began in
// this frame's own step stay for the next one.
void RoutineRunner::runDue() {
    // Taken out first, since routines woken below add to frameWaits_ during the walk.
    auto waits = std::exchange(frameWaits_, std::exchange(spareWaits_, {}));
    size_t count = waits.size();
    while (count && waits[count - 1].frame == frame()) --count;
    // What is timed and not due yet will not be in this step: what it adds waits for the next frame.
    bool timed = !timed_.empty() && timed_.front().due <= world_.exactTime();
    for (size_t i = 0; i < count; ++i) {
        // Merges by time, then by order. Before a frame wait begun at 10.0 with order 7 goes a
        // timed entry due at 10.0 with order 5; one with order 9, or due at 10.005, comes after
        // it.
        if (timed) runTimed(timed_, waits[i].due, waits[i].order);
        if (i + 4 < count) __builtin_prefetch(waits[i + 4].task);
        wake(waits[i].task, waits[i].order);
    }
    runTimed(timed_, world_.exactTime());
    runTimed(realTimed_, world_.realTime());
    // These began before anything woken above, so they go in front and the list stays in order.
    frameWaits_.insert(frameWaits_.begin(), waits.begin() + long(count), waits.end());
    waits.clear();
    spareWaits_ = std::move(waits);
    runTests();
}

// What began in this frame waits for the next one, even when it is due at once.
void RoutineRunner::runTimed(std::vector<Timed>& heap, double now, uint64_t before) {
    auto isDue = [&](const Timed& t) { return t.due < now || (t.due == now && t.order < before); };
    while (!heap.empty() && isDue(heap.front()) && heap.front().frame != frame()) {
        std::pop_heap(heap.begin(), heap.end());
        // Taken off before it acts, because the call or routine may push onto the same heap.
        Timed next = heap.back();
        heap.pop_back();
        if (next.isCall)
            make(next);
        else
            wake(static_cast<Task*>(next.what), next.order);
    }
}

void RoutineRunner::runTests() {
    auto waits = std::exchange(tests_, std::exchange(spareTests_, {}));
    for (auto& w : waits) {
        // Asked anew after the test too, which may itself stop or advance this routine.
        auto awaited = [&] { return w.task->awaited == w.order; };
        if (!awaited()) continue;
        bool ready = false;
        try {
            ready = w.frame != frame() && w.test();
        } catch (const std::exception& e) {
            logFailure(w.task->owner->type().name, e);
            // A test that throws ends its routine. As with other stops, whenDone is not called.
            if (awaited()) stop(*w.task);
        }
        if (!awaited()) continue;
        if (ready)
            resume(*w.task);
        else
            tests_.push_back(std::move(w));
    }
    waits.clear();
    spareTests_ = std::move(waits);
}

void RoutineRunner::runAll(std::vector<Wait>& waits) {
    // Waits begun by the routines woken here land in the other list and are due at the next run.
    auto due = std::exchange(waits, std::exchange(spareWaits_, {}));
    for (auto& w : due) wake(w.task, w.order);
    due.clear();
    spareWaits_ = std::move(due);
}

}
