#pragma once
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneObject.h"
#include <mutex>

namespace engine {

// Where other parts of the engine take part in a frame. Steps 2 to 5 of the frame run between Results and
// Animators: fixed steps, first frames, per-frame hooks, routines. End is after destruction.
enum class Phase { Input, Results, Physics /* in each fixed step */, Animators, Tweens, Draw, End };

// All scene objects, their clocks and the frame. One frame, in this order:
//   1. input; results of workers, loads and downloads      6. animators, then tweens
//   2. fixed steps of 0.02 s, with physics                  7. late hooks
//   3. first-frame hooks                                    8. drawing
//   4. per-frame hooks                                      9. end-of-frame waits
//   5. due routines and delayed calls                      10. destruction
class World {
public:
    static constexpr double FixedStep = 0.02, LongestStep = 0.33;

    World();
    ~World();
    World(const World&) = delete;
    static World& get() {
        if (!current_) throwNone();
        return *current_;
    }
    static bool exists() { return current_; }

    void runFrame(double realSeconds);
    void addToPhase(Phase phase, Action<void()> step);
    void removeFromPhase(Phase phase, const Action<void()>& step);

    // ---- clocks. Game time is read once per frame and scaled; a new scale counts from the next frame.
    float time() const { return float(time_); }
    double exactTime() const { return time_; }
    float frameTime() const { return float(inFixedStep_ ? FixedStep : frameTime_); }
    float realFrameTime() const { return float(realFrameTime_); }
    double realTime() const { return realTime_; }
    float timeSinceSceneLoad() const { return float(time_ - sceneStart_); }
    uint64_t frameCount() const { return frame_; }
    float timeScale() const { return scale_; }
    void setTimeScale(float scale) { scale_ = std::max(scale, 0.f); }
    void addRealTime(double seconds) { realTime_ += seconds; }  // went by in the background
    // Lets all clocks jump to the next multiple of so many seconds. Floats round differently at each time,
    // and some things happen every third frame: from here on a run does not depend on how long its loading
    // took.
    void skipToNext(double seconds);

    // While the device covers the game, as adverts do, a frame only calls `cover` with the real seconds that
    // went by: no game time passes, no hook runs. With widgets on top that catch every pointer, input and
    // drawing go on. Null lets the game go on with the next frame.
    void suspend(Action<void(double)> cover, bool withWidgets = false) {
        cover_ = std::move(cover);
        coverHasWidgets_ = withWidgets;
    }
    bool isSuspended() const { return bool(cover_); }

    // ---- objects
    Ref<SceneObject> create(Text name, SceneObject* parent = nullptr);
    // Part of a template: no hooks run, no look-up finds it.
    Ref<SceneObject> createTemplate(Text name, SceneObject* parent = nullptr);
    // A copy of a template or of a scene object, with its name. Hooks run inside this call.
    struct Place {
        std::optional<Vec3> position;  // in the world
        std::optional<Quat> rotation;
    };
    Ref<SceneObject> instantiate(const Ref<SceneObject>& original, SceneObject* parent = nullptr);
    Ref<SceneObject> instantiate(const Ref<SceneObject>& original, SceneObject* parent, Place place);
    // Destroys it at the end of the frame, or after seconds of game time. Until then the object works.
    void destroy(const Ref<SceneObject>& object, float delay = 0);
    void destroy(const Ref<Component>& component, float delay = 0);
    void destroyNow(Ref<SceneObject> object);
    void destroyNow(Ref<Component> component);

    const std::vector<Ref<SceneObject>>& roots() const { return roots_; }
    template <class T> Ref<T> find(bool inactive = false) const {
        for (auto& o : roots_)
            if (o && (inactive || o->isActive()))
                if (auto c = o->getBelow<T>(inactive)) return c;
        return nullptr;
    }
    template <class T> List<Ref<T>> findAll(bool inactive = false) const {
        auto all = List<Ref<T>>::empty();
        for (auto& o : roots_)
            if (o && (inactive || o->isActive())) all.addAll(o->getAllBelow<T>(inactive));
        return all;
    }
    // Active ones only. A path starts at a topmost object: "Root/Panel/Close".
    Ref<SceneObject> findObject(std::string_view nameOrPath) const;

    // ---- scenes. Called between frames: the old scene's objects are destroyed, `unloaded` hears its name,
    // `build` makes the new ones (from templates, or inactive), which then become active together, and
    // `loaded` hears the new name. Objects marked to survive stay.
    void changeScene(Text name, const std::function<void()>& build);
    const Text& sceneName() const { return scene_; }
    std::vector<Action<void(Text)>> unloaded, loaded;

    // ---- from any thread: runs on the main thread at the start of a frame, in order
    void post(Action<void()> action);

    // Application hooks reach every created component of an active object.
    void tellApplication(const std::function<void(Component&)>& tell);

    RoutineRunner& routines() { return routines_; }

    // What another part of the engine keeps with the world: made at its first use, gone after the objects.
    template <class T> T& part() {
        static const size_t place = newPart();
        if (place >= parts_.size()) parts_.resize(place + 1);
        if (!parts_[place]) {
            auto made = std::make_shared<T>(*this);  // may ask for other parts
            parts_[place] = std::move(made);
        }
        return *static_cast<T*>(parts_[place].get());
    }

private:
    static inline World* current_ = nullptr;
    [[noreturn]] static void throwNone();
    static size_t newPart();
    friend class Component;
    friend class SceneObject;

    void attach(const Ref<SceneObject>& object, SceneObject* parent);
    void detach(SceneObject& object);
    Ref<SceneObject> copyTree(SceneObject& original, SceneObject* parent);
    void copyComponents(SceneObject& original);
    void enter(std::span<SceneObject* const> tops);  // brings trees in line with their active flags
    void settle(Component& component);
    void hook(Component& component, Hook hook, void (Component::*operation)());
    void listAdd(Component& component);
    void listRemove(Component& component);
    void runCovered(double realSeconds);
    void runPosted();
    void runPhase(Phase phase);
    void runFixedSteps();
    void runFirstFrames();
    void runList(int which, void (Component::*operation)());
    void runDestruction();
    void bury(Component& component);
    void bury(SceneObject& object);
    void reclaim();

    double time_ = 0, realTime_ = 0, frameTime_ = 0, realFrameTime_ = 0, fixedDebt_ = 0, sceneStart_ = 0;
    float scale_ = 1;
    uint64_t frame_ = 0;
    bool inFixedStep_ = false;
    Action<void(double)> cover_;
    bool coverHasWidgets_ = false;

    Text scene_;
    std::vector<Ref<SceneObject>> roots_;
    bool building_ = false;             // a new scene: objects are not active yet
    std::vector<Component*> waiting_;   // for their first frame
    std::vector<Component*> lists_[3];  // fixed, frame, late steps; null where one left during a pass
    bool holes_[3] = {};
    std::vector<Action<void()>> phases_[int(Phase::End) + 1];
    std::vector<std::shared_ptr<void>> parts_;
    RoutineRunner routines_{*this};

    struct Doomed {
        Ref<SceneObject> object;
        Ref<Component> component;
        double due;
    };
    std::vector<Doomed> doomed_;
    struct Grave {
        Ref<SceneThing> thing;
        Component* component;  // the thing, when it is one
        uint64_t moment;
    };
    std::vector<Grave> graves_;
    uint32_t copying_ = 0;

    std::mutex postLock_;
    std::vector<Action<void()>> posted_;
};

// Shorthands of game code.
inline World& world() { return World::get(); }
inline Ref<SceneObject> instantiate(const Ref<SceneObject>& original, SceneObject* parent = nullptr) {
    return World::get().instantiate(original, parent);
}
template <class T> void destroy(const Ref<T>& what, float delay = 0) { World::get().destroy(what, delay); }

}
