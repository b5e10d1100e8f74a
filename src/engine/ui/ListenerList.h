#pragma once
#include "core/Members.h"
#include "engine/Engine.h"

namespace engine {

// An operation that content named for a widget's event: `Button onClick=OnBuy(3)`.
class BoundOperation {
public:
    VALUE(BoundOperation);
    MEMBER(0, component, Ref<Component>);
    MEMBER(0, operation, Text);
    MEMBER(0, argument, Text);  // null: the value that the event brings
};

// The part of a listener list that content fills and copies keep.
class BoundListeners {
public:
    VALUE(BoundListeners);
    MEMBER(0, bound, List<BoundOperation>);

protected:
    void runBound(std::string_view value) const;
    static void failed(const Ref<Object>& listener, const std::exception& failure);
    static std::string textOf() { return {}; }
    static std::string textOf(bool value) { return value ? "true" : "false"; }
    static std::string textOf(const Text& value) { return value.str(); }
    template <class N>
        requires std::is_arithmetic_v<N>
    static std::string textOf(N value) {
        return std::to_string(value);
    }
    template <class... Other> static std::string textOf(const Other&...) { return {}; }
};

// Who hears an event of a widget:
//
//     button->onClick.add({this, &C_LMainMenu::OnBack});
//     button->onClick.remove({this, &C_LMainMenu::OnBack});
//
// They run in the order added, over a snapshot: they may remove themselves or close the screen. Added twice,
// one runs twice; `remove` takes out one. Those of destroyed components are skipped, and a failing one ends
// only itself.
template <class... A> class ListenerList : public BoundListeners {
public:
    using Listener = Action<void(A...)>;

    void add(Listener listener) {
        if (!listeners_) listeners_ = List<Listener>::empty();
        listeners_.add(std::move(listener));
    }
    void remove(const Listener& listener) {
        if (listeners_) listeners_.remove(listener);
    }
    // What content bound stays.
    void removeAll() { listeners_ = nullptr; }

    void run(A... values) const {
        auto now = listeners_ ? listeners_.copy() : listeners_;
        if (bound) runBound(textOf(values...));
        for (int i = 0; now && i < now.size(); ++i) {
            try {
                now[i](values...);
            } catch (const std::exception& failure) {
                failed(now[i].owner(), failure);
            }
        }
    }

private:
    List<Listener> listeners_;
};

}
