#pragma once
#include "engine/math/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

// Hears that the place of an object in the world has changed; only once until somebody reads the place again.
class PlacementWatcher {
public:
    virtual void placeChanged() = 0;

protected:
    ~PlacementWatcher() = default;

private:
    friend class SceneObject;
    PlacementWatcher* next_ = nullptr;  // of the same object
};

// A thing in a scene, or in a template: a name, a place, children, and components that give it behaviour.
// "Active in the scene" means that it and all its parents are active.
class SceneObject : public SceneThing {
public:
    static constexpr Kind refKind = Kind::Scene;
    static const char* refName() { return "SceneObject"; }
    static constexpr const char* assetKind = "template";  // as packages call it

    explicit SceneObject(Text name) : name_(std::move(name)) {}
    ~SceneObject() override;

    const Text& name() const { return name_; }
    void setName(Text name) { name_ = std::move(name); }
    const Text& tag() const { return tag_; }
    void setTag(Text tag) { tag_ = std::move(tag); }
    int layer() const { return layer_; }  // of physics and cameras, 0 to 31
    void setLayer(int layer) { layer_ = layer; }
    bool isStatic() const { return static_; }
    void setStatic(bool on) { static_ = on; }
    bool isTemplate() const { return template_; }
    void setSurvivesSceneChange(bool on) { survives_ = on; }  // counts for topmost objects

    bool isActive() const { return inScene_; }
    bool isSelfActive() const { return selfActive_; }
    void setActive(bool active);

    // ---- the tree
    SceneObject* parent() const { return parent_; }
    SceneObject* root();
    const std::vector<Ref<SceneObject>>& children() const { return children_; }
    int childCount() const { return int(children_.size()); }
    Ref<SceneObject> child(int i) const;  // throws OutOfRange
    enum class Keep { World, Local };     // which placement stays as it is
    void setParent(SceneObject* parent, Keep keep = Keep::World);
    int siblingIndex() const;
    void setSiblingIndex(int i);
    void setAsFirstSibling() { setSiblingIndex(0); }
    void setAsLastSibling() { setSiblingIndex(INT32_MAX); }
    bool isBelow(const SceneObject* above) const;  // or the same
    // A child by name or by a path "A/B/C"; inactive ones too.
    Ref<SceneObject> find(std::string_view path) const;
    Ref<SceneObject> findAnywhereBelow(std::string_view name) const;

    // ---- components, by exact class or base
    const std::vector<Ref<Component>>& components() const { return components_; }
    template <class T> Ref<T> get() const { return as<T>(getFirst(matcher<T>())); }
    template <class T> Ref<T> getBelow(bool inactive = false) const {
        return as<T>(getFirstBelow(matcher<T>(), inactive));
    }
    template <class T> List<Ref<T>> getAllBelow(bool inactive = false) const {
        std::vector<Component*> found;
        collect(matcher<T>(), inactive, found);
        auto list = List<Ref<T>>::empty(int(found.size()));
        for (auto* c : found) list.add(as<T>(c));
        return list;
    }
    // Finds the component on this object or on its nearest parent that has one.
    template <class T> Ref<T> getAbove() const {
        for (auto* o = this; o; o = o->parent_)
            if (auto c = o->get<T>()) return c;
        return nullptr;
    }
    template <class T> Ref<T> add() { return as<T>(add(T::componentClass()).get()); }
    Ref<Component> add(const ComponentClass& type);
    template <class T> Ref<T> getOrAdd() {
        auto c = get<T>();
        return c ? c : add<T>();
    }

    // ---- placement; NaN and infinite positions are refused
    Vec3 localPosition() const { return local_.position; }
    Quat localRotation() const { return local_.rotation; }
    Vec3 localScale() const { return local_.scale; }
    Vec3 localEulerAngles() const { return engine::eulerAngles(local_.rotation); }
    void setLocalPosition(Vec3 p);
    void setLocalRotation(Quat r);
    void setLocalScale(Vec3 s);
    void setLocalEulerAngles(Vec3 degrees) { setLocalRotation(euler(degrees)); }
    Vec3 position() const { return placement().position; }
    Quat rotation() const { return placement().rotation; }
    Vec3 scale() const { return placement().scale; }
    Vec3 eulerAngles() const { return engine::eulerAngles(rotation()); }
    void setPosition(Vec3 p);
    void setRotation(Quat r);
    void setEulerAngles(Vec3 degrees) { setRotation(euler(degrees)); }
    Vec3 forward() const { return rotation() * Forward; }
    Vec3 right() const { return rotation() * Right; }
    Vec3 up() const { return rotation() * Up; }
    void lookAt(Vec3 point, Vec3 up = Up) { setRotation(lookRotation(point - position(), up)); }
    void translate(Vec3 way) { setPosition(position() + rotation() * way); }  // along its own axes
    void rotate(Vec3 degrees) { setLocalRotation(local_.rotation * euler(degrees)); }
    // Local points pass through scale, rotation and position; directions through the rotation only.
    Vec3 toWorld(Vec3 localPoint) const;
    Vec3 toLocal(Vec3 worldPoint) const;
    Vec3 directionToWorld(Vec3 direction) const { return rotation() * direction; }
    Vec3 directionToLocal(Vec3 direction) const { return glm::inverse(rotation()) * direction; }
    void watchPlacement(PlacementWatcher& watcher);
    void unwatchPlacement(PlacementWatcher& watcher);
    // What keeps its place in step with the parent; null for most objects.
    Placer* placer() const { return placer_; }

private:
    friend class World;
    struct Placement {
        Vec3 position{0};
        Quat rotation{1, 0, 0, 0};
        Vec3 scale{1};
    };
    using Matcher = bool (*)(const Component&);
    template <class T> static Matcher matcher() {
        return [](const Component& c) { return dynamic_cast<const T*>(&c) != nullptr; };
    }
    template <class T> static Ref<T> as(Component* c) { return Ref<T>(dynamic_cast<T*>(c)); }
    Component* getFirst(Matcher m) const;
    Component* getFirstBelow(Matcher m, bool inactive) const;
    void collect(Matcher m, bool inactive, std::vector<Component*>& out) const;

    const Placement& placement() const;
    void placementChanged();

    Text name_, tag_;
    Placement local_;
    mutable Placement world_;
    mutable bool stale_ = true;  // world_ is; then so is that of all children
    bool selfActive_ = true, inScene_ = false, template_ = false, doomed_ = false, static_ = false,
         survives_ = false;
    int8_t layer_ = 0;
    int buried_ = 0;  // destroyed components that an entity still calls; they may still ask for this object
    SceneObject* parent_ = nullptr;
    Placer* placer_ = nullptr;
    PlacementWatcher* watchers_ = nullptr;
    std::vector<Ref<SceneObject>> children_;
    std::vector<Ref<Component>> components_;
};

}
