/*
 * Reads clips from content and answers what they hold at a moment. read() collects tracks and
 * events line by line, then settles the length and the slopes, after which Track::at() gives
 * values by seconds. Playback counts in parts of the length that go on past 1 in a loop: timeAt()
 * turns such a part into seconds, and eventsBetween() finds the calls that a step has crossed.
 * MotionEvent::call() then looks the operation up by name on the object's components.
 */
#include "engine/motion/MotionClip.h"
#include "engine/Log.h"
#include "engine/draw/FieldReader.h"
#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"

namespace engine {

Vec4 MotionClip::Track::at(float time) const {
    auto after =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& k) { return t < k.time; });
    // Before the first key its value holds. This needs at least one key, which readLine() ensures.
    if (after == keys.begin()) return after->value;
    auto& a = after[-1];
    if (after == keys.end() || drives == Drives::Shown) return a.value;
    auto& b = *after;
    if (straight) return glm::mix(a.value, b.value, (time - a.time) / (b.time - a.time));
    return cubic(a.value, a.slope, b.value, b.slope, b.time - a.time, (time - a.time) / (b.time - a.time));
}

void MotionClip::addEvent(MotionEvent event) {
    // Events of the same time stay in the order in which they were added.
    auto place = std::upper_bound(events_.begin(), events_.end(), event.time,
                                  [](float t, const MotionEvent& e) { return t < e.time; });
    events_.insert(place, std::move(event));
}

float MotionClip::timeAt(float part) const {
    // In a loop of 4 seconds part 2.25 gives second 1, and part 1 gives 0 rather than the end.
    // Without a loop the part is held between 0 and 1.
    return (loops_ ? part - std::floor(part) : clamp01(part)) * length_;
}

void MotionClip::eventsBetween(float from, float to, std::vector<MotionEvent>& out) const {
    if (events_.empty() || !(to > from) || length_ <= 0) return;
    // Goes through each round that the step touches. In a loop of 2 seconds with an event at 0.5,
    // a step from 0.9 to 1.3 tries 0.25 and 1.25 and takes the second. `from` may lie just below 0
    // to catch an event at 0, hence the max; without a loop only round 0 counts.
    for (float turn = std::floor(std::max(from, 0.f)), last = loops_ ? std::floor(to) : 0; turn <= last;
         ++turn)
        for (auto& event : events_) {
            float at = turn + event.time / length_;
            if (at > from && at <= to) out.push_back(event);
        }
}

void MotionEvent::call(SceneObject& object) const {
    bool heard = false;
    for (auto components = object.components(); auto& c : components)
        if (auto* found = c ? c->type().operation(operation.view()) : nullptr) {
            // Set before the call, so the warning below speaks only of a missing operation, not of
            // one that failed.
            heard = true;
            guarded(c->type().name, [&] { found->bind(c.get(), argument.view())(); });
        }
    if (!heard)
        Log::warning(object.name().str() + ": no component has the operation " + operation.str() +
                     " that its clip calls");
}

const Ref<MotionClip>& ClipSet::of(const Ref<MotionClip>& clip) const {
    // The first fitting pair wins, and its second clip is not looked up again. Without a pair the
    // result is the argument itself, so that must outlive the reference.
    for (auto& [from, to] : instead)
        if (from == clip) return to;
    return clip;
}

// ---- reading

Ref<MotionClip> MotionClip::read(const Outline& node, std::string_view file, Problems& problems) {
    auto clip = make<MotionClip>();
    clip->name_ = node.name;
    for (auto& line : node.nodes) clip->readLine(line, file, problems);
    // A key behind the stated length extends it: length=0.5 with a last key at 0.6 gives 0.6.
    // Slopes come afterwards, because smooth() compares the last key with the final length and
    // needs to know whether the clip loops.
    for (auto& track : clip->tracks_)
        if (!track.keys.empty()) clip->length_ = std::max(clip->length_, track.keys.back().time);
    for (auto& track : clip->tracks_) clip->smooth(track);
    return clip;
}

static constexpr std::pair<std::string_view, Drives> trackWords[] = {
    {"Move", Drives::Position},  {"Turn", Drives::Rotation},   {"Scale", Drives::Scale},
    {"Show", Drives::Shown},     {"Opacity", Drives::Opacity}, {"Color", Drives::Color},
    {"Value", Drives::Parameter}};

static bool readValue(Drives drives, std::string_view text, Vec4& value) {
    if (drives == Drives::Shown) {
        value = Vec4(text == "yes");
        return text == "yes" || text == "no";
    }
    if (drives == Drives::Color) {
        auto color = readColor(text);
        if (color) value = {color->r, color->g, color->b, color->a};
        return bool(color);
    }
    bool single = drives == Drives::Opacity || drives == Drives::Parameter;
    // A single number fills only x; the others keep what the caller put there.
    return readNumbers(text, &value.x, single ? 1 : 3);
}

void MotionClip::readLine(const Outline& line, std::string_view file, Problems& problems) {
    FieldReader in(line, file, problems);
    if (line.name == "Clip") {
        in.number("length", length_);
        in.flag("loop", loops_);
        return in.finish();
    }
    if (line.name == "Call") {
        MotionEvent event;
        std::string operation, argument;
        in.number("at", event.time);
        if (!in.text("operation", operation)) in.problem("a call needs an operation");
        if (in.text("argument", argument)) event.argument = argument;
        event.operation = operation;
        addEvent(event);
        return in.finish();
    }
    auto word = std::find_if(std::begin(trackWords), std::end(trackWords),
                             [&](auto& w) { return w.first == line.name; });
    if (word == std::end(trackWords)) return in.problem("a clip has no line " + line.name);
    Track track{.drives = word->second};
    in.text("part", track.part);
    in.flag("straight", track.straight);
    for (auto& field : line.fields) {
        if (field.key == "part" || field.key == "straight") continue;
        Track::Key key{0, Vec4(0), Vec4(0)};
        // Fields left over are keys with their time as name. A bad one is reported and skipped
        // while the others stay. Equal times are refused too, since at() and smooth() divide by
        // the time between keys.
        if (!readNumbers(field.key, &key.time, 1) || !readValue(track.drives, field.value, key.value))
            in.problem(line.name + ": " + field.key + "=" + field.value + " is not understood");
        else if (!track.keys.empty() && key.time <= track.keys.back().time)
            in.problem(line.name + ": keys must stand in order of time");
        else
            track.keys.push_back(key);
    }
    if (track.keys.empty()) return in.problem(line.name + " has no keys");
    tracks_.push_back(std::move(track));
}

// Slopes that run through the keys without ever passing beyond them. In a loop the last key meets the first.
void MotionClip::smooth(Track& track) const {
    auto& keys = track.keys;
    size_t last = keys.size() - 1;
    // Closed only if keys stand exactly at 0 and at the full length; otherwise the end keys keep
    // slope 0.
    bool closed = loops_ && last > 0 && keys[0].time == 0 && keys[last].time == length_;
    auto slope = [&](size_t i) {  // from this key to the next
        return (keys[i + 1].value - keys[i].value) / (keys[i + 1].time - keys[i].time);
    };
    for (size_t i = 0; i <= last; ++i) {
        if ((i == 0 || i == last) && !closed) continue;
        // Over the seam the first and the last key see the same two slopes, so the loop runs on
        // without a kink.
        Vec4 before = slope(i == 0 ? last - 1 : i - 1), behind = slope(i == last ? 0 : i);
        // The harmonic mean leans to the flatter side: slopes 1 and 3 give 1.5. Where the
        // direction turns or one side is flat, the slope stays 0, so the curve does not swing past
        // the key.
        for (int k = 0; k < 4; ++k)
            if (before[k] * behind[k] > 0)
                keys[i].slope[k] = 2 * before[k] * behind[k] / (before[k] + behind[k]);
    }
}

}
