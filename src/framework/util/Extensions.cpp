/*
 * Small helpers that other code calls on points, animation clips, scene objects, paths, lists and
 * maps. They keep no state of their own; those for clips, layers and profiles change the object
 * they are given, while the others return a new value. The random choices draw from the shared
 * generator.
 */
#include "framework/util/Extensions.h"
#include "config/model/Bots.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/navigation/Navigation.h"

namespace game {

// ---- points

Ref<Vector3D> ToVector3D(Vec3 point) {
    auto record = make<Vector3D>();
    record->x = point.x;
    record->y = point.y;
    record->z = point.z;
    return record;
}
Vec3 ToVector3(const Ref<Vector3D>& point) { return {point->x, point->y, point->z}; }
Vec2 ToVector2(const Ref<Vector2D>& point) { return {point->x, point->y}; }
Vec3 ToVector3(const List<Ref<Vector3D>>& points) {
    return orElse(Vec3(0), [&] { return ToVector3(points[random().range(0, points.size())]); });
}

// ---- clips

void Pause(const Ref<ClipPlayer>& player) { player->setSpeed(0); }
void ContinuePlay(const Ref<ClipPlayer>& player, const Text& clipName, float playTime) {
    // A clip of 3 seconds with a playTime of 1.5 runs at speed 2. A playTime of 0 leaves the speed
    // as it is.
    if (player->has(clipName) && playTime != 0)
        player->setSpeed(clipName, player->length(clipName) / playTime);
}
void Play(const Ref<ClipPlayer>& player, const Text& clipName, float playTime) {
    ContinuePlay(player, clipName, playTime);
    if (player->has(clipName)) player->play(clipName);
}
void PlayLastFrame(const Ref<ClipPlayer>& player, const Text& clipName) {
    if (!player->has(clipName)) return;
    player->play(clipName);
    // Part 1 is the end of the clip, set after play has started it.
    player->setPart(clipName, 1);
}

// ---- objects

List<Ref<SceneObject>> GetChildren(const SceneObject& father) {
    return List<Ref<SceneObject>>::from(father.children());
}
void SetLayerRecursively(SceneObject& obj, int layer) {
    obj.setLayer(layer);
    for (auto& child : obj.children()) SetLayerRecursively(*child, layer);
}
float GetLength(const NavPath& path) {
    // A path without a usable way gives -1, which can't be mistaken for a length of 0.
    return path.status == PathStatus::Invalid || path.corners.size() < 2 ? -1 : path.length();
}
void SetData(const Ref<BotNetProfile>& prof, int score, int kill, int weapon, const Text& name) {
    prof->Score = score;
    prof->Kill = kill;
    prof->Weapon = weapon;
    prof->Name = name;
}

// ---- lists and maps

Map<int, int> Merge(const Map<int, int>& source, const Map<int, int>& add) {
    auto sum = Map<int, int>::empty();
    for (auto* part : {&source, &add})
        for (auto& entry : *part) sum.set(entry.key, sum.get(entry.key) + entry.value);
    return sum;
}

int RandomExtensions::Random(const List<float>& weights) {
    double drawn = random().unit(), sum = 0;
    for (int i = 0; i < weights.size(); ++i) {
        sum += double(weights[i]);
        if (drawn < sum) return i;
    }
    return 0;
}
// The last index whose threshold is not above the value, so thresholds must rise: 0, 10 and 50
// with the value 20 give 1. A value below them all, or an empty list, gives -1.
int RandomExtensions::Random(const List<float>& thresholds, float value) {
    int i = thresholds.size() - 1;
    while (i >= 0 && !(thresholds[i] <= value)) --i;
    return i;
}
int RandomExtensions::Random(int minReward, int maxReward) {
    if (minReward > maxReward) throw Fault("the range of a random number is reversed");
    return random().range(minReward, maxReward);
}

}
