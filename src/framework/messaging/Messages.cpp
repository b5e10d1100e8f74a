/*
 * Changes and asks the lists and handlers behind messages: connect and disconnect first copy a
 * list that a running Publish still holds, while isServed follows a chain of messages to its last
 * handler.
 */
#include "framework/messaging/Messages.h"
#include <cxxabi.h>

namespace game {

std::string readable(const std::type_info& signature) {
    int status;
    // The demangler allocates with malloc, hence free; where it fails it gives null, and the raw
    // name is returned.
    std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(signature.name(), nullptr, nullptr, &status), std::free);
    return name ? name.get() : signature.name();
}

void MulticastMessage::unshare() {
    if (listeners_.isShared()) listeners_ = listeners_.copy();
}

void MulticastMessage::connect(AnyAction listener) {
    if (listeners_)
        unshare();
    else
        listeners_ = List<AnyAction>::empty(1);
    listeners_.add(std::move(listener));
}

void MulticastMessage::disconnect(const AnyAction& listener) {
    // Looked up before the copy, so an unknown listener costs none; the copy keeps the order, and
    // the index holds for it.
    int i = listeners_ ? listeners_.indexOf(listener) : -1;
    if (i < 0) return;
    unshare();
    listeners_.removeAt(i);
}

void MulticastMessage::removeAll() {
    if (listeners_) listeners_ = List<AnyAction>::empty();
}

bool HandlerMessage::isServed() const {
    auto next = handler_.owner().as<HandlerMessage>();
    return next ? next->isServed() : handler_.canRun();
}

bool TED_ConditionMessage::IsCan() {
    if (!listeners_) return true;
    for (int i = 0; i < listeners_.size(); ++i) {
        AnyAction listener = listeners_[i];
        // A listener that cannot run counts as agreeing.
        if (listener.canRun() && !Listener::run(listener)) return false;
    }
    return true;
}

void TED_StackMessage<>::AddListener(Action<void()> listener) {
    if (!listeners_) listeners_ = List<Action<void()>>::empty();
    listeners_.add(std::move(listener));
}

}
