/*
 * Blends clips into one set of values and writes these to the objects of a tree. A frame runs
 * begin(), then lay() for each layer, then apply(). A clip is bound to its objects when first
 * laid, and clips that drive the same thing share one value, so that later layers mix over earlier
 * ones. Every kind of value travels as a Vec4, rotations as quaternions.
 */
#include "engine/motion/Pose.h"
#include "engine/Log.h"
#include "engine/draw/Color.h"
#include "engine/motion/Look.h"

namespace engine {

// Vec4 keeps w last, while the constructor of Quat takes it first.
static Vec4 packed(Quat q) { return {q.x, q.y, q.z, q.w}; }
static Quat unpacked(Vec4 v) { return {v.w, v.x, v.y, v.z}; }

static Vec4 mixed(Drives drives, Vec4 a, Vec4 b, float part) {
    // Full weight gives b exactly, without rounding.
    if (part >= 1) return b;
    return drives == Drives::Rotation ? packed(lerp(unpacked(a), unpacked(b), part)) : a + (b - a) * part;
}

template <class T> static T* lookOf(const SceneObject& object) {
    for (auto& c : object.components())
        if (auto* has = dynamic_cast<T*>(c.get())) return has;
    return nullptr;
}

// Places of widgets follow their parent's size: what clips add counts from where the widget hangs.
static Vec3 origin(const SceneObject& o) { return o.placer() ? o.placer()->origin() : Vec3(0); }

// Returns the index of the value that a track drives, or -1 if there is nothing to move. For
// place, turn and size, `rest` is what the object had when first bound and `idle` is no change
// from it; for the others `idle` is the look found then. Binding an object that has already been
// moved therefore takes the moved state as its rest.
int Pose::valueFor(const MotionClip::Track& track) {
    Ref<SceneObject> object = track.part.empty() ? Ref(&top_) : top_.find(track.part);
    if (!object) {
        Log::warning(top_.name().str() + ": clips move " + track.part + ", which is not there");
        return -1;
    }
    for (size_t i = 0; i < values_.size(); ++i)
        if (values_[i].object == object && values_[i].drives == track.drives) return int(i);
    Value v{.object = object,
            .drives = track.drives,
            .rest = Vec4(0),
            .idle = Vec4(0),
            .root = object.get() == &top_};
    switch (track.drives) {
    case Drives::Position:
        v.rest = Vec4(object->localPosition() - origin(*object), 0);
        break;
    case Drives::Rotation:
        v.rest = packed(object->localRotation());
        v.idle = packed(NoRotation);
        break;
    case Drives::Scale:
        v.rest = Vec4(object->localScale(), 0);
        v.idle = Vec4(1);
        break;
    case Drives::Shown:
        v.idle = Vec4(object->isSelfActive());
        break;
    case Drives::Opacity:
        if (auto* look = lookOf<HasOpacity>(*object)) v.idle = Vec4(look->opacity());
        break;
    case Drives::Color:
        if (auto* look = lookOf<HasColor>(*object)) {
            Color c = look->color();
            v.idle = {c.r, c.g, c.b, c.a};
        }
        break;
    case Drives::Parameter:
        return -1;
    }
    values_.push_back(v);
    values_.back().now = v.idle;
    return int(values_.size()) - 1;
}

const Pose::Bound& Pose::bind(const Ref<MotionClip>& clip) {
    for (auto& b : bound_)
        if (b.clip == clip) return b;
    Bound b{clip, {}};
    // Tracks without a target keep their -1, because layOne() pairs values and tracks by index.
    for (auto& track : clip->tracks()) b.values.push_back(valueFor(track));
    bound_.push_back(std::move(b));
    return bound_.back();
}

void Pose::begin() {
    for (auto& v : values_) v.now = v.idle;
}

void Pose::layOne(const Moment& moment, float weight) {
    if (!moment.clip) return;
    auto& bound = bind(moment.clip);
    for (size_t i = 0; i < bound.values.size(); ++i) {
        if (bound.values[i] < 0) continue;
        auto& v = values_[size_t(bound.values[i])];
        Vec4 value = moment.clip->tracks()[i].at(moment.time);
        // Tracks hold Euler angles; they become a quaternion before being mixed with other layers.
        if (v.drives == Drives::Rotation) value = packed(euler(Vec3(value)));
        v.now = mixed(v.drives, v.now, value, weight);
        v.driven = true;
    }
}

void Pose::lay(const Moment& moment, float weight, const Moment* from, float way) {
    if (weight <= 0) return;
    if (!from || way >= 1) return layOne(moment, weight);
    // Bound before the copies below, since binding can add values, and those would otherwise miss
    // their `before`.
    for (auto* m : {from, &moment})
        if (m->clip) bind(m->clip);
    for (auto& v : values_) v.before = v.now;
    layOne(*from, weight);
    // Both clips must start from the same ground: `before` now holds the result of the old clip,
    // and `now` is back at what lay below. If the old clip gives 1 and the new one 3, way 0.25
    // gives 1.5. What only the old clip drives fades to the value below.
    for (auto& v : values_) std::swap(v.now, v.before);
    layOne(moment, weight);
    for (auto& v : values_) v.now = mixed(v.drives, v.before, v.now, way);
}

void Pose::set(const Value& v, Vec4 now) {
    auto& o = *v.object;
    switch (v.drives) {
    case Drives::Position:
        return o.setLocalPosition(origin(o) + Vec3(v.rest) + Vec3(now));
    case Drives::Rotation:
        return o.setLocalRotation(unpacked(v.rest) * unpacked(now));
    case Drives::Scale:
        return o.setLocalScale(Vec3(v.rest) * Vec3(now));
    case Drives::Shown:
        // Cannot be half shown, so a fade switches at the middle.
        return o.setActive(now.x >= 0.5f);
    case Drives::Opacity:
        if (auto* look = lookOf<HasOpacity>(o)) look->setOpacity(now.x);
        return;
    case Drives::Color:
        if (auto* look = lookOf<HasColor>(o)) look->setColor({now.x, now.y, now.z, now.w});
        return;
    case Drives::Parameter:
        return;
    }
}

void Pose::apply() {
    for (size_t i = 0; i < values_.size(); ++i) {  // showing a part may run code that looks at the pose
        Value v = values_[i];
        // The copy above still holds the flags of this frame and the last. A value that is no
        // longer driven is set to idle once and then left alone, so that other code can change it.
        values_[i].wasDriven = std::exchange(values_[i].driven, false);
        if (!v.object || (!v.driven && !v.wasDriven)) continue;
        bool moves = v.drives == Drives::Position || v.drives == Drives::Rotation;
        // With root motion, place and turn of the top object are left to moveRoot(), whose steps
        // would be overwritten here.
        if (!(rootMotion && v.root && moves)) set(v, v.driven ? v.now : v.idle);
    }
}

// With nothing driven, apply() returns what the last frame moved to idle. Forgetting the values
// then makes the next clip take its rest anew.
void Pose::reset() {
    for (auto& v : values_) v.driven = false;
    apply();
    values_.clear();
    bound_.clear();
}

void Pose::moveRoot(const MotionClip& clip, float from, float to) {
    for (auto& track : clip.tracks()) {
        if (!track.part.empty()) continue;
        auto whole = [&](float part) {  // the way from the very start, through all turns of a loop
            Vec4 turns(0);
            // Adds the way of the full rounds. For an even loop of 2 metres, a step from 0.9 to
            // 1.1 goes from 1.8 to 2.2; without this it would jump back by 1.6.
            if (clip.loops()) turns = (track.at(clip.length()) - track.at(0)) * std::floor(part);
            return Vec3(turns + track.at(clip.timeAt(part)));
        };
        // A difference to the last step, so it adds to wherever the object stands; a movement
        // follows the direction in which the object is turned.
        Vec3 way = whole(to) - whole(from);
        if (track.drives == Drives::Position)
            top_.setLocalPosition(top_.localPosition() + top_.localRotation() * way);
        else if (track.drives == Drives::Rotation)
            top_.setLocalRotation(top_.localRotation() * euler(way));
    }
}

}
