#pragma once
#include "engine/scene/Component.h"
#include "game.h"
#include <typeindex>
#include <unordered_map>

namespace game {

// Base of all events that the event manager delivers by their type.
struct GameEvent {
    virtual ~GameEvent() = default;
};

// Runs its action on the main thread when it is delivered.
struct MainThreadEvent : GameEvent {
    game::Action<void()> Action;
};

// The scene's event bus. Listeners of a type hear every event of exactly that type.
class EventManager : public Component {
    COMPONENT(EventManager, Component);

public:
    static Ref<EventManager> Instance();  // the one in the scene; null when there is none

    // Added twice, a listener still hears an event once.
    template <class T> void AddListener(const Action<void(const T&)>& listener) {
        auto& listeners = listeners_[typeid(T)];
        if (!listeners) listeners = List<AnyAction>::empty();
        if (!listeners.contains(listener)) listeners.add(listener);
    }
    template <class T> void RemoveListener(const Action<void(const T&)>& listener) {
        if (auto& listeners = listeners_[typeid(T)]) listeners.remove(listener);
    }
    template <class T> void Raise(const T& event) {
        auto listeners = listeners_[typeid(T)];
        if (!listeners) return;
        for (auto& listener : listeners.copy()) Action<void(const T&)>::run(listener, event);
    }

private:
    std::unordered_map<std::type_index, List<AnyAction>> listeners_;
};

}
