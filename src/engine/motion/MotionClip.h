#pragma once
#include "core/Members.h"
#include "core/Outline.h"
#include "engine/Engine.h"
#include "engine/math/Vector.h"

namespace engine {

// What a clip changes of a part. Places, angles and sizes are told against those at rest: a clip that holds
// 0,0,0 changes nothing.
enum class Drives : uint8_t { Position, Rotation, Scale, Shown, Opacity, Color, Parameter };

struct MotionEvent {
    float time = 0;
    Text operation, argument;

    // Calls the operation of every component on the object that has one of this name.
    void call(SceneObject& object) const;
};

// A movement of named parts of an object tree, with the calls that belong to it. As content has it:
//
//     - SoldierFire
//       Clip length=0.6 loop
//       Move part=Body 0=0,0,0 0.1=0,0,-.05 0.6=0,0,0      metres; seconds=value
//       Turn part=Body/ArmL 0=0,0,0 0.3=-20,0,0            degrees; also Scale, Opacity, Color
//       Show part=Flash 0=no 0.1=yes 0.2=no
//       Call at=0.1 operation=FireBullet argument=3
//
// Without a part it is the animator's own object that moves. Between keys a value changes smoothly;
// `straight` makes it go evenly.
class MotionClip : public Object {
public:
    static constexpr Kind refKind = Kind::Asset;
    static const char* refName() { return "MotionClip"; }
    static constexpr const char* assetKind = "clip";
    static Ref<MotionClip> read(const Outline& node, std::string_view file, Problems& problems);

    const Text& name() const { return name_; }
    float length() const { return length_; }
    bool loops() const { return loops_; }
    float timeAt(float part) const;  // of its length, which may have been played several times

    struct Track {
        std::string part;  // path below the animator's object
        Drives drives;
        struct Key {
            float time;
            Vec4 value, slope;
        };
        std::vector<Key> keys;
        bool straight = false;

        Vec4 at(float time) const;  // Euler angles for a rotation
    };
    const std::vector<Track>& tracks() const { return tracks_; }

    const std::vector<MotionEvent>& events() const { return events_; }  // in order of time
    void addEvent(MotionEvent event);
    // Those behind one part of its length, up to and with another.
    void eventsBetween(float from, float to, std::vector<MotionEvent>& out) const;

private:
    void readLine(const Outline& line, std::string_view file, Problems& problems);
    void smooth(Track& track) const;

    Text name_;
    float length_ = 0;
    bool loops_ = false;
    std::vector<Track> tracks_;
    std::vector<MotionEvent> events_;
};

// Clips that take the place of others: the same soldier sits, or carries another weapon.
//     - SoldierInBoat
//       Clips SoldierIdle=BoatIdle SoldierFire=BoatFire
class ClipSet : public Object {
public:
    static constexpr Kind refKind = Kind::Asset;
    static const char* refName() { return "ClipSet"; }
    static constexpr const char* assetKind = "clipset";

    std::vector<std::pair<Ref<MotionClip>, Ref<MotionClip>>> instead;  // of the first, the second
    const Ref<MotionClip>& of(const Ref<MotionClip>& clip) const;
};

}
