/*
 * Runs the operations that content has bound to a widget's event, and logs what fails in
 * listeners. Each operation is looked up by name on its component's type at every run.
 */
#include "engine/ui/ListenerList.h"
#include "core/RecordTables.h"
#include "engine/Log.h"
#include "engine/scene/Component.h"

namespace engine {

RECORDS(listenerRecords, BoundOperation, BoundListeners);

void BoundListeners::runBound(std::string_view value) const {
    auto now = bound.copy();
    for (int i = 0; i < now.size(); ++i) {
        auto& [component, name, argument] = now[i];
        if (!component) continue;
        auto* operation = component->type().operation(name.view());
        guarded(component->type().name, [&] {
            // An argument from content goes before the event's value. An unknown name and a bind
            // that gives nothing end in the same fault.
            auto call =
                operation ? operation->bind(component.get(), argument ? argument.view() : value) : nullptr;
            if (!call) throw Fault("an event cannot call " + name.str() + "(" + argument.str() + ")");
            call();
        });
    }
}

void BoundListeners::failed(const Ref<Object>& listener, const std::exception& failure) {
    auto component = listener.as<Component>();
    logFailure(component ? component->type().name : "a widget's listener", failure);
}

}
