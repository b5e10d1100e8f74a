/*
 * Evaluates curves and gradients from keys in order of time, and reads both from content text.
 * at() finds the keys around a time with next() and blends them, a curve by its slopes and a
 * gradient evenly. The text readers share readKeys(), which hands its list over only once the
 * whole text was understood; a curve then works out the slopes that the text left out.
 */
#include "engine/motion/Curve.h"
#include "core/RecordTables.h"
#include "engine/math/Vector.h"

namespace engine {

RECORDS(curveRecords, Curve, Gradient);

static float between(const CurveKey& a, const CurveKey& b, float time) {
    float length = b.time - a.time;
    // An infinite slope on either side makes a step: the value of a holds right up to the time of
    // b.
    if (length <= 0 || std::isinf(a.out) || std::isinf(b.in)) return a.value;  // steps
    return cubic(a.value, a.out, b.value, b.in, length, (time - a.time) / length);
}

// The first key behind the time.
template <class Key> static int next(std::span<const Key> keys, float time) {
    // A key exactly at the time counts as passed: with keys at 0, 1 and 2, time 1 gives index 2,
    // so the stretch from 1 to 2 is used.
    return int(std::upper_bound(keys.begin(), keys.end(), time,
                                [](float time, const Key& key) { return time < key.time; }) -
               keys.begin());
}

float Curve::at(float time) const {
    if (!count()) return 0;
    std::span<const CurveKey> all = keys.span();
    float start = all.front().time, length = all.back().time - start;
    // Folds the time into one round that begins at the first key: with keys from 1 to 5, time 0
    // becomes 4 and time 5 becomes 1.
    if (repeats && length > 0) time -= std::floor((time - start) / length) * length;
    int i = next(all, time);
    if (i == 0) return all.front().value;
    return i == count() ? all.back().value : between(all[size_t(i - 1)], all[size_t(i)], time);
}

int Curve::add(CurveKey key) {
    if (!keys) keys = List<CurveKey>::empty();
    // The new key lands behind those that have the same time.
    int i = next(std::span<const CurveKey>(keys.span()), key.time);
    keys.insert(i, key);
    return i;
}

// The key is taken out before its new place is sought, so the index counts without it: with keys
// at 0, 1 and 2, moving the first to 1.5 returns 1.
int Curve::move(int i, CurveKey key) {
    keys.removeAt(i);
    return add(key);
}

void Curve::smooth(int i, float weight) {
    auto slope = [&](int from) {
        auto &a = keys[from], &b = keys[from + 1];
        return b.time > a.time ? (b.value - a.value) / (b.time - a.time) : 0;
    };
    bool first = i == 0, last = i == count() - 1;
    // A lone key lies flat, and an end key takes the slope to its only neighbour. Between slopes 2
    // and 0 the default weight gives 1.
    float s = first && last ? 0
              : first       ? slope(i)
              : last        ? slope(i - 1)
                            : slope(i - 1) * (1 - weight) + slope(i) * weight;
    keys[i].in = keys[i].out = s;
}

void Curve::smoothAll() {
    for (int i = 0; i < count(); ++i) smooth(i);
}

Color Gradient::at(float time) const {
    if (!keys || keys.isEmpty()) return {};
    int i = next(std::span<const GradientKey>(keys.span()), time);
    if (i == 0) return keys.first().color;
    if (i == keys.size()) return keys.last().color;
    auto &a = keys[i - 1], &b = keys[i];
    // b lies strictly behind the time and a does not, so the divisor is above 0 even where keys
    // share a time.
    return mix(a.color, b.color, (time - a.time) / (b.time - a.time));
}

// ---- as content writes them

static bool readKey(std::string_view text, CurveKey& key, bool& slopes) {
    // Three commas mean four numbers, written into the key from `time` on, so the order of its
    // members matters.
    slopes = std::count(text.begin(), text.end(), ',') == 3;
    return readNumbers(text, &key.time, slopes ? 4 : 2) && text.find(',') != text.npos;
}
static bool readKey(std::string_view text, GradientKey& key, bool&) {
    size_t comma = text.find(',');
    auto color = comma == text.npos ? std::nullopt : readColor(text.substr(comma + 1));
    if (!color || !readNumbers(text.substr(0, comma), &key.time, 1)) return false;
    key.color = *color;
    return true;
}

template <class Key> static bool readOneKey(void* value, std::string_view text) {
    bool slopes;
    return readKey(text, *static_cast<Key*>(value), slopes);
}

// Words between blanks: keys, which must stand in order, and others that `other` takes.
template <class Key, class F, class G>
static bool readKeys(std::string_view text, List<Key>& keys, F&& added, G&& other) {
    auto found = List<Key>::empty();
    while (!text.empty()) {
        auto word = text.substr(0, text.find(' '));
        text.remove_prefix(std::min(word.size() + 1, text.size()));
        Key key;
        bool slopes = true;
        if (word.empty() || other(word)) continue;
        // Equal times are accepted and make a jump; only going back in time is refused.
        if (!readKey(word, key, slopes) || (!found.isEmpty() && key.time < found.last().time)) return false;
        found.add(key);
        added(slopes);
    }
    keys = found;
    return true;
}

static bool readCurve(void* value, std::string_view text) {
    Curve curve;
    std::vector<int> smooth;
    int count = 0;
    auto added = [&](bool slopes) {
        if (!slopes) smooth.push_back(count);
        ++count;
    };
    auto repeat = [&](std::string_view word) { return word == "repeat" && (curve.repeats = true); };
    if (!readKeys(text, curve.keys, added, repeat)) return false;
    // A slope needs both neighbours, so this waits until the keys are complete. "0,0 1,5" gives
    // both keys slope 5, a straight line.
    for (int i : smooth) curve.smooth(i);
    *static_cast<Curve*>(value) = curve;
    return true;
}

static bool readGradient(void* value, std::string_view text) {
    return readKeys(
        text, static_cast<Gradient*>(value)->keys, [](bool) {}, [](std::string_view) { return false; });
}

}

using core::PlainNames, core::PlainType;
constexpr PlainType PlainNames<engine::CurveKey>::type{"time,value", engine::readOneKey<engine::CurveKey>};
constexpr PlainType PlainNames<engine::GradientKey>::type{"time,colour",
                                                          engine::readOneKey<engine::GradientKey>};
constexpr PlainType PlainNames<engine::Curve>::type{"keys such as 0,0 1,5", engine::readCurve};
constexpr PlainType PlainNames<engine::Gradient>::type{"keys such as 0,white 1,red", engine::readGradient};
