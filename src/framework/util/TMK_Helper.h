#pragma once
#include "codec/Json.h"
#include "config/model/Rewards.h"
#include "core/Erased.h"
#include "core/Random.h"
#include "engine/math/Vector.h"
#include "game.h"
#include "text/Culture.h"

// Small recurring jobs of screens, battles and services.
namespace engine {
class Collider;
}

namespace game {

struct CarryAttribute;

namespace TMK_Helper {

// ---- time. "Now" is the server's clock.
Text GetTimeFormat(float seconds);  // whole hours and minutes: 26H 5M
Text GetTimeFormat(TimeSpan span);
Text TimeAgo(DateTime moment);            // 2m ago
Text TimeAgo2(DateTime moment);           // 26H 5M ago
Text UpdateLevelTimer(int totalSeconds);  // 02:05

// ---- values
inline bool InBounds(int index, int length) { return index >= 0 && index < length; }
inline Text ToSafeString(const Text& value) { return value.isNull() ? Text("") : value; }

// Whether two values read the same as JSON. Records of different types differ.
template <class T> bool JSONEquals(const T& obj, const T& another) {
    if (obj == another) return true;
    if constexpr (requires { obj->recordType(); })
        if (!obj || !another || &obj->recordType() != &another->recordType()) return false;
    return codec::toJson(obj) == codec::toJson(another);
}

// A copy that shares nothing.
template <class T> Ref<T> Clone(const Ref<T>& source) { return deepCopy(source); }
template <class T> List<T> Clone(const List<T>& source) { return source.copy(); }

// A list of copies of its records; these share what they refer to, and null elements are dropped. A carrier's
// load gets spawn entries of its own.
template <class T> Ref<T> CloneElement(const Ref<T>& record) { return make<T>(*record); }
Ref<CarryAttribute> CloneElement(const Ref<CarryAttribute>& record);
template <class T> List<Ref<T>> Clone(const List<Ref<T>>& listToClone) {
    auto copy = List<Ref<T>>::empty(listToClone.size());
    for (auto& element : listToClone)
        if (element) copy.add(CloneElement(element));
    return copy;
}

// ---- random picks
template <class T> T PickRandom(const List<T>& values) { return values[random().range(0, values.size())]; }
// From different places of the list. Asked for all of them, it gives one fewer.
template <class T> List<T> PickRandom(const List<T>& values, int num_values) {
    int count = values.size(), wanted = num_values < count ? num_values : count - 1;
    auto rest = values.copy();
    auto picked = List<T>::empty();
    for (int i = 0; i < wanted; ++i) {
        std::swap(rest[i], rest[random().range(i, count)]);
        picked.add(rest[i]);
    }
    return picked;
}

// ---- rewards and quests
List<Ref<RewardItem>> GetRewardScale(const List<Ref<RewardItem>>& Rewards,
                                     float scale);  // divides the amounts
// One item of each kind. The amounts are added into the first item of the kind that was given: who shows the
// given list again passes copies.
List<Ref<RewardItem>> MergeRewardItems(const List<Ref<RewardItem>>& rewardItems);
int GetBotTypeForQuest(int Id);  // under which kind of kill an enemy counts; 0 none

// ---- places
Vec3 GetPositionAroundObject(Vec3 position, float radius);                     // at its height
List<Vec3> GetPositionAroundObjects(int lenght, Vec3 position, float radius);  // radius 0 stands for 2
// The nearest place to walk on, up to 29 away; `range` plays no part. Far below the ground when there is
// none.
bool RandomPoint(Vec3 center, float range, Vec3& result);

// ---- not used by the game
// Whole seconds since 1970 of the clock reading; time zones play no part.
int64_t UnixTimestampFromDateTime(DateTime date);
DateTime TimeFromUnixTimestamp(int64_t seconds);
// True when a click comes too soon after the last one. Every click counts as the last one, also a refused
// one, so that a quick burst stays refused throughout. `time` is the caller's own, 0 at first.
bool CheckTimeClicked(float& time, float minTime);
// The member of an enumeration that a text names or numbers.
int MemberOf(const core::EnumType& names, const Text& o);
template <class T> T Convert(const Text& o) { return T(MemberOf(*namesOf(T()), o)); }
// The first code asked for decides for the rest of the run; null while none was found.
const Culture* GetCultureInfoFromISOCurrencyCode(const Text& code);
template <class K, class T> Map<K, Ref<T>> CloneDictionaryCloningValues(const Map<K, Ref<T>>& original) {
    auto copy = Map<K, Ref<T>>::empty();
    for (auto& [key, value] : original) copy.set(key, CloneElement(value));
    return copy;
}
Vec2 RandomOnUnitCircle2(float radius);
void SortTargetsByDistance(const List<Ref<Collider>>& overlapResults, Vec3 myPosition);

}

}
