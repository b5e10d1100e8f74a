#pragma once
#include "config/model/Common.h"
#include "engine/math/Vector.h"
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class ClipPlayer;
struct NavPath;
}

// What lists, maps, points and objects can do beyond their own operations.
namespace game {

struct BotNetProfile;

// ---- points of the configuration
Ref<Vector3D> ToVector3D(Vec3 point);
Vec3 ToVector3(const Ref<Vector3D>& point);
Vec3 ToVector3(const List<Ref<Vector3D>>& points);  // any one of them; zero without any

// ---- clips of weapons. Nothing happens for a clip that the player does not have.
void Pause(const Ref<ClipPlayer>& player);
// Makes the clip last so many seconds; 0 leaves its speed.
void ContinuePlay(const Ref<ClipPlayer>& player, const Text& clipName, float playTime);
void Play(const Ref<ClipPlayer>& player, const Text& clipName, float playTime);
void PlayLastFrame(const Ref<ClipPlayer>& player, const Text& clipName);

// ---- objects
List<Ref<SceneObject>> GetChildren(const SceneObject& father);
void SetLayerRecursively(SceneObject& obj, int layer);
void SetData(const Ref<BotNetProfile>& prof, int score, int kill, int weapon, const Text& name);

// ---- lists and maps

// The highest tier that does not lie above the seed; the lowest when all do. Sorts the caller's list.
template <class T, class Compare> T FindTierOf(const List<T>& config, const T& seed, Compare&& comparison) {
    auto tiers = config.span();
    std::sort(tiers.begin(), tiers.end(), [&](auto& a, auto& b) { return comparison(a, b) < 0; });
    T found = config.first();
    for (auto& tier : tiers)
        if (comparison(tier, seed) <= 0) found = tier;
    return found;
}

template <class T> void Swap(const List<T>& list, int indexA, int indexB) {
    std::swap(list[indexA], list[indexB]);
}

template <class T> void Shuffle(const List<T>& list) {
    if (!list) return;
    for (int n = list.size(); n > 1; --n) std::swap(list[random().range(0, n)], list[n - 1]);
}
template <class T> List<T> Shuffled(const List<T>& list) {
    auto copy = list.copy();
    Shuffle(copy);
    return copy;
}
template <class K, class V> Map<K, V> Shuffled(const Map<K, V>& source) {
    auto order = List<int>::empty(source.size());
    for (int i = 0; i < source.size(); ++i) order.add(i);
    Shuffle(order);
    auto copy = Map<K, V>::empty();
    for (int i : order) copy.set(source.entry(i).key, source.entry(i).value);
    return copy;
}

// For each key of either, the sum of its values.
Map<int, int> Merge(const Map<int, int>& source, const Map<int, int>& add);

namespace RandomExtensions {

// The first place whose running sum of weights exceeds a number drawn from 0 to 1. Weights are not made to
// sum up to 1: what is missing to it falls to place 0.
int Random(const List<float>& weights);
// The last place whose threshold the value reaches; -1 for none.
int Random(const List<float>& thresholds, float value);
int Random(int minReward, int maxReward);  // without the upper one

}

// ---- not used by the game
template <class K, class V> K FindKeyByValue(const Map<K, V>& dictionary, const V& value) {
    if (!dictionary) throw Fault("dictionary is missing");
    for (auto& entry : dictionary)
        if (entry.value == value) return entry.key;
    throw Fault("the value is not found in the dictionary");
}

Vec2 ToVector2(const Ref<Vector2D>& point);
float GetLength(const NavPath& path);  // -1 when it leads nowhere

// Puts the new element in the place of the first that fits.
template <class T, class Fits> bool Replace(const List<T>& list, Fits&& fits, T newItem) {
    for (auto& item : list)
        if (fits(item)) {
            item = std::move(newItem);
            return true;
        }
    return false;
}
template <class T, class Fits> void ReplaceOrAdd(const List<T>& list, Fits&& fits, T newItem) {
    if (!Replace(list, fits, newItem)) list.add(std::move(newItem));
}

}
