#pragma once
#include "core/Members.h"
#include "engine/Engine.h"
#include "engine/math/Vector.h"
#include "engine/scene/Routine.h"

namespace engine {

enum class Hook : uint32_t {
    Created = 1,
    Activated = 2,
    FirstFrame = 4,
    FixedStep = 8,
    Frame = 16,
    LateFrame = 32,
    Deactivated = 64,
    Destroyed = 128,
    Application = 256,
    PointerPress = 512,
    PointerRelease = 1024,
    PointerClick = 2048,
    PointerDragStart = 4096,
    PointerDrag = 8192,
    PointerDragEnd = 16384,
    Canvas = 32768,
    TriggerEntered = 65536,
    TriggerLeft = 131072,
};

// An operation that content binds by name, to a button or a clip event. The argument is the text behind it.
struct Operation {
    const char* name;
    Action<void()> (*bind)(Component* target, std::string_view argument);
};

struct ComponentClass {
    const char* name;
    const ComponentClass* base;
    std::span<const Member> members;  // own ones only
    std::vector<Operation> operations;
    uint32_t hooks;             // those it overrides; nothing calls the others
    Ref<Component> (*build)();  // null for abstract classes

    bool has(Hook hook) const { return hooks & uint32_t(hook); }
    // Own or inherited, as the next one; a private member is found without the "_" at its end.
    const Member* member(std::string_view name) const;
    const Operation* operation(std::string_view name) const;
    static const ComponentClass* find(std::string_view name);
};

// What a template is made of: scene objects and their components. While a tree is copied, each knows its
// copy.
class SceneThing : public Object {
private:
    friend class World;
    Object* copy_ = nullptr;
    uint32_t copyOf_ = 0;  // the copying it belongs to
};

// A piece of behaviour on a scene object. The engine calls its hooks, in this order:
//   onCreated        once, when its object is first active in the scene, even if the component is disabled
//   onActivated      each time it starts running (object active, component enabled)
//   onFirstFrame     once, before its first step
//   onFixedStep      every 0.02 s of game time
//   onFrame          each frame
//   onLateFrame      each frame, after routines and animators
//   onDeactivated    each time it stops running, also before destruction
//   onDestroyed      once, if it was created
//
// A class states itself with COMPONENT in its body and REGISTER_COMPONENT in its source file.
class Component : public SceneThing {
public:
    static constexpr Kind refKind = Kind::Scene;
    static const char* refName() { return "Component"; }
    static const ComponentClass& componentClass();
    virtual const ComponentClass& type() const { return componentClass(); }

    virtual void onCreated() {}
    virtual void onActivated() {}
    virtual void onFirstFrame() {}
    virtual void onFixedStep() {}
    virtual void onFrame() {}
    virtual void onLateFrame() {}
    virtual void onDeactivated() {}
    virtual void onDestroyed() {}

    // Application hooks, called while the component is created and its object active.
    virtual void onPause(bool paused) {}
    virtual void onFocus(bool focused) {}
    virtual void onLowMemory() {}
    virtual void onQuit() {}

    // What a pointer does to the topmost widget under it. Each of these goes to the nearest running component
    // that has the hook, on the widget's object or above it; a click to all such components of that object.
    virtual void onPointerPress(const PointerEvent& event) {}
    virtual void onPointerRelease(const PointerEvent& event) {}  // to where it was pressed
    virtual void onPointerClick(const PointerEvent& event) {}    // pressed and released on it
    virtual void onPointerDragStart(const PointerEvent& event) {}
    virtual void onPointerDrag(const PointerEvent& event) {}
    virtual void onPointerDragEnd(const PointerEvent& event) {}

    // A collider of another object enters or leaves one of this object's; one of the two is a trigger.
    virtual void onTriggerEntered(Collider& other) {}
    virtual void onTriggerLeft(Collider& other) {}

    // A walk over the widgets of a canvas, in the order in which they are drawn; for widgets.
    virtual void onCanvasPass(CanvasPass& pass) {}

    // Content may set more than the members: words of a class's own. False if this is none; throws a Fault
    // that says what is wrong with the value.
    virtual bool setFromContent(std::string_view word, std::string_view value) { return false; }

    // The object that it belongs to; never null, and still there for the last calls of a destroyed component.
    SceneObject* object() const {
        if (!object_) throwNull();
        return object_;
    }
    bool isEnabled() const { return enabled_; }
    void setEnabled(bool enabled);
    bool isRunning() const { return running_; }

    // Routines run up to their first wait inside this call. They end with the object's deactivation, not when
    // only the component is disabled. `whenDone` hears how it ended: with no failure or with the one that
    // ended it; without a listener a failure is logged.
    RoutineHandle startRoutine(Routine routine, Action<void(std::exception_ptr)> whenDone = nullptr);
    void stopRoutine(RoutineHandle routine);
    void stopRoutines();
    // Makes it go on to its next wait now, whatever it waits for; says whether it still runs after that.
    bool advanceRoutine(RoutineHandle routine);

    // Delayed calls, in seconds of game time; pending ones end when the object is deactivated.
    void callLater(Action<void()> call, float seconds);
    // Once per elapsed period, several times in a slow frame.
    void callRepeatedly(Action<void()> call, float first, float period);
    void cancelCall(const Action<void()>& call);
    void cancelCalls();

    // An entity that lists this component still calls it after its destruction.
    void hold() { ++holds_; }
    void letGo() { --holds_; }

private:
    friend class World;
    friend class SceneObject;
    friend class RoutineRunner;

    SceneObject* object_ = nullptr;
    const ComponentClass* class_ = nullptr;
    bool enabled_ = true, created_ = false, running_ = false, started_ = false, destroyed_ = false;
    int slots_[3] = {-1, -1, -1};  // places in the lists of fixed, frame and late steps
    uint32_t holds_ = 0;
    std::vector<struct Task*> tasks_;
    std::vector<struct DelayedCall*> calls_;
};

// Decides where its object stands by what the object's parent is, as the rectangle of a widget does. An
// object has at most one.
class Placer : public Component {
public:
    static const ComponentClass& componentClass();
    virtual void parentChanged() = 0;
    // Where the object would stand, in its parent, if its own position were 0.
    virtual Vec3 origin() const { return Vec3(0); }
};

namespace detail {

template <class C, class... A> constexpr uint32_t overridden(void (C::*)(A...), Hook hook) {
    return std::is_same_v<C, Component> ? 0 : uint32_t(hook);
}
template <class T> constexpr uint32_t hooksOf() {
    return overridden(&T::onCreated, Hook::Created) | overridden(&T::onActivated, Hook::Activated) |
           overridden(&T::onFirstFrame, Hook::FirstFrame) | overridden(&T::onFixedStep, Hook::FixedStep) |
           overridden(&T::onFrame, Hook::Frame) | overridden(&T::onLateFrame, Hook::LateFrame) |
           overridden(&T::onDeactivated, Hook::Deactivated) | overridden(&T::onDestroyed, Hook::Destroyed) |
           overridden(&T::onPause, Hook::Application) | overridden(&T::onFocus, Hook::Application) |
           overridden(&T::onLowMemory, Hook::Application) | overridden(&T::onQuit, Hook::Application) |
           overridden(&T::onPointerPress, Hook::PointerPress) |
           overridden(&T::onPointerRelease, Hook::PointerRelease) |
           overridden(&T::onPointerClick, Hook::PointerClick) |
           overridden(&T::onPointerDragStart, Hook::PointerDragStart) |
           overridden(&T::onPointerDrag, Hook::PointerDrag) |
           overridden(&T::onPointerDragEnd, Hook::PointerDragEnd) |
           overridden(&T::onCanvasPass, Hook::Canvas) |
           overridden(&T::onTriggerEntered, Hook::TriggerEntered) |
           overridden(&T::onTriggerLeft, Hook::TriggerLeft);
}
template <class T> constexpr auto builderOf() -> Ref<Component> (*)() {
    if constexpr (std::is_abstract_v<T>)
        return nullptr;
    else
        return []() -> Ref<Component> { return make<T>(); };
}
const ComponentClass& registerClass(ComponentClass c);

bool readArgument(std::string_view text, int& value);
bool readArgument(std::string_view text, float& value);
bool readArgument(std::string_view text, bool& value);
bool readArgument(std::string_view text, Text& value);

// Binds an operation without arguments, or with one that is read from the text.
template <auto F, class C> Action<void()> bindOperation(C* target, void (C::*)(), std::string_view) {
    return Action<void()>(target, F);
}
template <auto F, class C, class A>
Action<void()> bindOperation(C* target, void (C::*)(A), std::string_view argument) {
    std::decay_t<A> value{};
    if (!readArgument(argument, value)) return nullptr;
    return [ref = Ref<C>(target), value] {
        if (ref) (ref.get()->*F)(value);
    };
}

}

}

// In the class body, first: its name and its base class. Members of content follow with FIELD.
#define COMPONENT(name, baseClass)                                                                           \
public:                                                                                                      \
    using Base = baseClass;                                                                                  \
    static const char* refName() { return #name; }                                                           \
    static const engine::ComponentClass& componentClass();                                                   \
    const engine::ComponentClass& type() const override { return componentClass(); }                         \
    MEMBERS(name)

// In the source file, once, with the operations that content may bind by name, each as OPERATION(method).
#define REGISTER_COMPONENT(name, ...)                                                                        \
    const engine::ComponentClass& name::componentClass() {                                                   \
        static constexpr auto members = core::rows<Self>();                                                  \
        static const engine::ComponentClass& c =                                                             \
            engine::detail::registerClass({#name,                                                            \
                                           &Base::componentClass(),                                          \
                                           members,                                                          \
                                           {__VA_ARGS__},                                                    \
                                           engine::detail::hooksOf<Self>(),                                  \
                                           engine::detail::builderOf<Self>()});                              \
        return c;                                                                                            \
    }                                                                                                        \
    [[maybe_unused]] static const auto& name##Registered = name::componentClass()

#define OPERATION(method)                                                                                    \
    engine::Operation {                                                                                      \
        #method, [](engine::Component* c, std::string_view argument) {                                       \
            return engine::detail::bindOperation<&Self::method>(static_cast<Self*>(c), &Self::method,        \
                                                                argument);                                   \
        }                                                                                                    \
    }
