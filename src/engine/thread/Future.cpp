/*
 * Carries work to a worker thread and its outcome back: start queues it, runOnWorker does it under
 * the game lock and posts deliver to the World, and deliver calls the success or the error
 * callback.
 */
#include "engine/thread/Future.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "engine/thread/Workers.h"

namespace engine {

static std::atomic<int> atWork = 0;
bool FutureBase::isBusy() { return atWork; }
FutureBase::AtWork::AtWork() { ++atWork; }
FutureBase::AtWork::~AtWork() { --atWork; }

void FutureBase::start() {
    atWork_.emplace();
    // Entered at the moment of start, so objects destroyed while the work still queues keep their
    // memory for it.
    booking_.emplace();
    // Counts of references change under the game lock only, so the worker gets its own one as a bare pointer.
    Object* self = Ref<FutureBase>(this).release();
    Workers::run([self] {
        GameLock::Hold hold;
        Ref<FutureBase>::adopt(self)->runOnWorker();
    });
}

void FutureBase::runOnWorker() {
    auto leaving = Workers::leaving();
    if (leaving.stop_requested()) return booking_.reset();
    try {
        work();
    } catch (const std::exception& e) {
        failed_ = true;
        failure_ = e.what();
    }
    booking_.reset();
    // When the game is being left nothing is posted, so neither callback runs.
    if (leaving.stop_requested() || !World::exists()) return;
    World::get().post({Ref<FutureBase>(this), &FutureBase::deliver});
}

void FutureBase::deliver() {
    atWork_.reset();
    done_ = true;
    if (!failed_) return succeed();
    if (error_)
        error_(failure_);
    else
        Log::warning("a future failed: " + failure_.str());
}

}
