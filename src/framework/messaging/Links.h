#pragma once
#include "framework/messaging/Messages.h"
#include <vector>

namespace game {

// Connections between messages, remembered so that all can be undone at once. What is published or asked on
// the left goes to the right: to another message, or to an operation.
class Links {
public:
    template <class From, class To> void Add(const Ref<From>& from, const Ref<To>& to) {
        static_assert(std::is_same_v<typename From::Signature, typename To::Signature>);
        Connect(from, to->operation());
    }
    template <class From> void Add(const Ref<From>& from, Action<typename From::Signature> to) {
        Connect(from, std::move(to));
    }
    void Undo() {
        for (auto& [from, to] : made_) from->disconnect(to);
        made_.clear();
    }

private:
    void Connect(Ref<Message> from, AnyAction to) {
        from->connect(to);
        made_.emplace_back(std::move(from), std::move(to));
    }

    std::vector<std::pair<Ref<Message>, AnyAction>> made_;
};

}
