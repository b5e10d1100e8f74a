/*
 * Runs changes of value over time from one list that belongs to the world and advances in the
 * `Tweens` phase. A `Tween` is only an id: its methods look the entry up in that list and do
 * nothing once it has ended. Starting merely appends, so `ease`, `whenDone` and `forever` chained
 * to it take hold before the first step. Callbacks may start or cancel tweens in the middle of a
 * pass; therefore entries are reached by index or id, and ended ones are only marked until the
 * pass is over.
 */
#include "engine/motion/Tween.h"
#include "engine/Log.h"
#include "engine/motion/Look.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

enum class Changes : uint8_t {
    Number,
    Position,
    LocalPosition,
    LocalScale,
    Rotation,
    LocalRotation,
    Opacity
};

// One entry of the list. `from` counts only for `Number`; for the other kinds `begin` overwrites
// it with the present value.
struct Running {
    uint64_t id;
    Ref<SceneObject> owner;
    Changes what;
    Axis axis;
    Vec3 from, to;
    float length;
    Action<void(float)> step;
    Action<void()> done = nullptr;
    float passed = 0;
    Ease ease = Ease::Linear;
    bool begun = false, forever = false, over = false;
};

HasOpacity* opacityOf(const SceneObject& object) {
    for (auto& c : object.components())
        if (auto* has = dynamic_cast<HasOpacity*>(c.get())) return has;
    return nullptr;
}

// What the tween changes, as it stands now. A `Number` has nothing to look at and gives back its
// own start, so `begin` leaves it as it is.
Vec3 present(const Running& t) {
    switch (t.what) {
    case Changes::Number:
        return t.from;
    case Changes::Position:
        return t.owner->position();
    case Changes::LocalPosition:
        return t.owner->localPosition();
    case Changes::LocalScale:
        return t.owner->localScale();
    case Changes::Rotation:
        return t.owner->eulerAngles();
    case Changes::LocalRotation:
        return t.owner->localEulerAngles();
    case Changes::Opacity:
        if (auto* has = opacityOf(*t.owner)) return Vec3(has->opacity());
        // Thrown during the first step, not at the start; `advance` catches it, logs it and ends
        // the tween.
        throw Fault(t.owner->name().str() + " has no opacity to change");
    }
    return {};
}

void apply(const Running& t, Vec3 value) {
    if (t.axis != Axis::All) {
        // Read anew at each step, so the other two axes keep whatever else has moved them
        // meanwhile.
        Vec3 whole = present(t);
        whole[int(t.axis)] = value[int(t.axis)];
        value = whole;
    }
    switch (t.what) {
    case Changes::Number:
        break;
    case Changes::Position:
        return t.owner->setPosition(value);
    case Changes::LocalPosition:
        return t.owner->setLocalPosition(value);
    case Changes::LocalScale:
        return t.owner->setLocalScale(value);
    case Changes::Rotation:
        return t.owner->setEulerAngles(value);
    case Changes::LocalRotation:
        return t.owner->setLocalEulerAngles(value);
    case Changes::Opacity:
        if (auto* has = opacityOf(*t.owner)) has->setOpacity(value.x);
    }
}

// All running tweens, in starting order, which is also that of their ids.
class Tweens {
public:
    explicit Tweens(World& world) {
        world.addToPhase(Phase::Tweens, [this] { advanceAll(); });
    }

    uint64_t start(SceneObject& owner, Changes what, Goal to, float seconds, float from = 0,
                   Action<void(float)> step = nullptr) {
        running_.push_back(
            {++lastId_, Ref(&owner), what, to.axis, Vec3(from), to.value, seconds, std::move(step)});
        return lastId_;
    }
    Running* find(uint64_t id) {
        // Ids only grow and erasing keeps the order, so the list stays sorted for a binary search.
        // The pointer is good only until the next `start`, which may move the list.
        auto i = std::lower_bound(running_.begin(), running_.end(), id,
                                  [](const Running& t, uint64_t id) { return t.id < id; });
        return i != running_.end() && i->id == id && !i->over && i->owner ? &*i : nullptr;
    }
    void cancelAll(const SceneObject& owner) {
        // Marks rather than erases: this may be called from a callback, and erasing would shift
        // the indices that `advanceAll` is using.
        for (auto& t : running_)
            if (t.owner.get() == &owner) t.over = true;
    }

private:
    // Those started meanwhile take part too, but what they start waits for the next frame: a tween that
    // begins itself anew when it ends would never let the frame go on.
    void advanceAll() {
        float time = World::get().frameTime();
        size_t i = 0;
        // `i` carries on from round to round. With 3 tweens of which one starts 2 more, the first
        // round runs 0 to 2 and the second 3 and 4; what those two start lies from 5 on and waits.
        for (int round = 0; round < 2; ++round)
            for (size_t end = running_.size(); i < end; ++i) advance(i, time);
        std::erase_if(running_, [](auto& t) { return t.over || !t.owner; });
    }

    // Callbacks may start tweens, which moves all of them in memory: each access goes through the index.
    void advance(size_t i, float time) {
        if (running_[i].over || !running_[i].owner) return;
        try {
            if (!advanceValue(running_[i], time)) return;
            // Copied out first, because the callback may start tweens and so move the entry that
            // holds it.
            Action<void()> done = running_[i].done;
            done();
        } catch (const std::exception& e) {
            running_[i].over = true;
            logFailure("tween", e);
        }
    }

    // True when it has just ended.
    bool advanceValue(Running& t, float time) {
        // The start value is taken here, at the first step, and so includes what happened to the
        // object since the tween was made.
        if (!std::exchange(t.begun, true)) begin(t);
        t.passed += time;
        // A length of 0 ends at once with the exact target, and the division below is never
        // reached.
        bool ends = !(t.passed < t.length);
        Vec3 value = ends ? t.to : t.from + (t.to - t.from) * eased(t.ease, t.passed / t.length);
        // Time beyond the end is dropped, not carried into the next turn.
        if (ends && t.forever) t.passed = 0;
        if (t.what != Changes::Number) {
            apply(t, value);
            t.over = ends && !t.forever;
            return t.over;
        }
        // After the step `t` may refer to memory that has moved, so only the id is used to get
        // back to the entry.
        uint64_t id = t.id;
        if (auto step = t.step) step(value.x);
        Running* still = find(id);  // the step may have cancelled it or destroyed its owner
        if (!still || !ends || still->forever) return false;
        return still->over = true;
    }

    static void begin(Running& t) {
        t.from = present(t);
        // Moves the target to within half a turn of the start: from 350 to 10 degrees becomes 350
        // to 370, not a way back through 180.
        if (t.what == Changes::Rotation || t.what == Changes::LocalRotation)
            for (int k = 0; k < 3; ++k) t.to[k] = t.from[k] + deltaAngle(t.from[k], t.to[k]);
    }

    std::vector<Running> running_;
    uint64_t lastId_ = 0;
};

Tweens& tweens() { return World::get().part<Tweens>(); }

}

Tween Tween::number(SceneObject& owner, float from, float to, float seconds, Action<void(float)> step) {
    return Tween(tweens().start(owner, Changes::Number, Vec3(to), seconds, from, std::move(step)));
}
Tween Tween::opacity(SceneObject& object, float to, float seconds) {
    return Tween(tweens().start(object, Changes::Opacity, Vec3(to), seconds));
}

Tween Tween::position(SceneObject& object, Goal to, float seconds) {
    return Tween(tweens().start(object, Changes::Position, to, seconds));
}
Tween Tween::localPosition(SceneObject& object, Goal to, float seconds) {
    return Tween(tweens().start(object, Changes::LocalPosition, to, seconds));
}
Tween Tween::localScale(SceneObject& object, Goal to, float seconds) {
    return Tween(tweens().start(object, Changes::LocalScale, to, seconds));
}
Tween Tween::rotation(SceneObject& object, Goal to, float seconds) {
    return Tween(tweens().start(object, Changes::Rotation, to, seconds));
}
Tween Tween::localRotation(SceneObject& object, Goal to, float seconds) {
    return Tween(tweens().start(object, Changes::LocalRotation, to, seconds));
}

Tween Tween::ease(Ease ease) const {
    if (auto* t = tweens().find(id_)) t->ease = ease;
    return *this;
}
Tween Tween::whenDone(Action<void()> done) const {
    if (auto* t = tweens().find(id_)) t->done = std::move(done);
    return *this;
}
Tween Tween::forever() const {
    if (auto* t = tweens().find(id_)) t->forever = true;
    return *this;
}

void Tween::cancel() const {
    // An empty handle is sorted out before `tweens()` is called, so cancelling it needs no world.
    if (auto* t = id_ ? tweens().find(id_) : nullptr) t->over = true;
}
void Tween::cancelAll(const SceneObject& owner) { tweens().cancelAll(owner); }
// Asks for the world first, since `tweens()` would go to `World::get()` even when there is none.
bool Tween::isRunning() const { return id_ && World::exists() && tweens().find(id_); }

}
