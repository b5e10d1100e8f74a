/*
 * Spreads loadings over frames: run steps them from the front of the queue until the frame's bytes
 * are used up, then drops those that are done.
 */
#include "engine/assets/Loading.h"
#include "engine/Log.h"
#include "engine/scene/World.h"

namespace engine {

void Loader::start(const Ref<Loading>& loading) {
    loading->startedIn_ = World::get().frameCount();
    active_.push_back(loading);
}

void Loader::run() {
    uint64_t frame = World::get().frameCount();
    size_t work = 0;
    for (size_t i = 0; i < active_.size() && work < BytesPerFrame; ++i) {
        auto loading = active_[i];
        size_t piece = 1;
        while (loading->startedIn_ < frame && !loading->done_ && piece && work < BytesPerFrame) {
            piece = 0;
            // After an exception piece is still 0 and the loading counts as done, so it is not
            // tried again.
            bool well = guarded("loading", [&] { piece = loading->step(); });
            if (!well) loading->finish();
            work += piece;
        }
    }
    std::erase_if(active_, [](auto& loading) { return loading->done_; });
}

}
