/*
 * Plays one clip at a time on its object. A name is turned into an index into clips, and states_
 * keeps speed and part under the same index. play() only marks the start; the pose changes in
 * advance(), which lays the clip on it and then makes the clip's calls. Playing an unknown name
 * leaves the current clip going.
 */
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/MotionStep.h"

namespace engine {

REGISTER_COMPONENT(ClipPlayer);

void ClipPlayer::onActivated() {
    MotionStep::get().clipPlayers.add(*this);
    if (start) play(start);
}
void ClipPlayer::onDeactivated() { MotionStep::get().clipPlayers.remove(*this); }

int ClipPlayer::find(const Text& name) const {
    for (int i = 0; clips && i < clips.size(); ++i)
        if (clips[i] && clips[i]->name() == name) return i;
    return -1;
}
ClipPlayer::State* ClipPlayer::state(const Text& clip) {
    int i = find(clip);
    if (i < 0) return nullptr;
    // The list may have grown since the last call, and growing here can leave pointers from
    // earlier calls dangling.
    if (int(states_.size()) < clips.size()) states_.resize(size_t(clips.size()));
    return &states_[size_t(i)];
}

void ClipPlayer::play(const Text& clip) {
    State* s = state(clip);
    if (!s) return;
    if (!pose_) pose_.emplace(*object());
    playing_ = find(clip);
    s->part = 0;
    fresh_ = true;
}
void ClipPlayer::stop() { playing_ = -1; }

float ClipPlayer::length(const Text& clip) const { return has(clip) ? clips[find(clip)]->length() : 0; }
float ClipPlayer::speed(const Text& clip) { return state(clip) ? state(clip)->speed : 0; }
float ClipPlayer::part(const Text& clip) { return state(clip) ? state(clip)->part : 0; }
void ClipPlayer::setSpeed(const Text& clip, float speed) {
    if (State* s = state(clip)) s->speed = speed;
}
void ClipPlayer::setPart(const Text& clip, float part) {
    if (State* s = state(clip)) s->part = part;
}
void ClipPlayer::setSpeed(float speed) {
    for (int i = 0; clips && i < clips.size(); ++i)
        if (clips[i]) setSpeed(clips[i]->name(), speed);
}

void ClipPlayer::advance(float seconds) {
    if (!isPlaying()) return;
    auto clip = clips[playing_];
    State& s = states_[size_t(playing_)];
    float from = s.part;
    // The first step shows the start itself and moves no time. Events count only behind `from`, so
    // one at time 0 needs a `from` just below 0.
    if (std::exchange(fresh_, false))
        from -= 1e-6f;  // with what stands at its very start
    else
        s.part += clip->length() > 0 ? seconds * s.speed / clip->length() : 1;
    pose_->begin();
    pose_->lay({clip, clip->timeAt(s.part)});
    pose_->apply();
    // At its end it stops, and what it moved stays as it is.
    std::vector<MotionEvent> due;
    clip->eventsBetween(from, s.part, due);
    // Stops before the calls are made, so that an event which plays another clip is not undone.
    if (!clip->loops() && s.part >= 1) stop();
    Ref<ClipPlayer> self(this);
    for (auto& event : due)
        if (self) event.call(*object());
}

}
