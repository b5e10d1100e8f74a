#pragma once
#include "engine/Engine.h"
#include "engine/scene/Routine.h"

namespace engine {

// Something that loads over several frames. It is done in a later frame than the one that started it, never
// inside the call: whoever starts it may still set up what the result needs.
//
//     auto loading = package->loadLater<SceneObject>("Weapon12");
//     co_await loading->done();
//     auto weapon = loading->asset<SceneObject>();      // null when there is no such template
class Loading : public Object {
public:
    bool isDone() const { return done_; }
    float progress() const { return done_ ? 1 : progress_; }
    ConditionWait done() {
        return until([self = Ref<Loading>(this)] { return self->isDone(); });
    }

protected:
    // Does a piece of the work and says how many bytes it read; 0 when it has nothing to do in this frame.
    virtual size_t step() = 0;
    void setProgress(float progress) { progress_ = progress; }
    void finish() { done_ = true; }

private:
    friend class Loader;
    bool done_ = false;
    float progress_ = 0;
    uint64_t startedIn_ = 0;  // the frame
};

// Runs all loadings, in the order in which they were started, a limited amount in each frame. The limit
// counts bytes and not time, so that a run with fixed steps repeats itself.
class Loader {
public:
    static constexpr size_t BytesPerFrame = 512 * 1024;

    void start(const Ref<Loading>& loading);
    void run();  // once a frame

private:
    std::vector<Ref<Loading>> active_;
};

}
