#pragma once
#include "core/Object.h"
#include <cstring>

namespace core {

template <class Signature> class Action;

// A callable that equals any other naming the same operation of the same target, so that a listener can be
// removed by naming it again. Calling into a destroyed component does nothing and gives R().
//
//     message->AddListener({this, &C_LMainMenu::OnGoldChange});
//     message->RemoveListener({this, &C_LMainMenu::OnGoldChange});
//
// A lambda equals only copies of the action made from it.
template <class R, class... A> class Action<R(A...)> {
public:
    using BytesMayMove = void;

    Action() = default;
    Action(std::nullptr_t) {}
    template <class C, class B> Action(C* object, R (B::*operation)(A...)) : owner_(object) {
        static_assert(sizeof operation == sizeof operation_);
        target_ = static_cast<B*>(object);
        std::memcpy(operation_, &operation, sizeof operation);
        call_ = [](const Action& self, A... a) -> R {
            R (B::*f)(A...);
            std::memcpy(&f, self.operation_, sizeof f);
            return (static_cast<B*>(self.target_)->*f)(std::forward<A>(a)...);
        };
    }
    template <class C, class B>
    Action(const Ref<C>& object, R (B::*operation)(A...)) : Action(object.operator->(), operation) {}
    Action(R (*function)(A...)) {
        if (!function) return;
        std::memcpy(operation_, &function, sizeof function);
        call_ = [](const Action& self, A... a) -> R {
            R (*f)(A...);
            std::memcpy(&f, self.operation_, sizeof f);
            return f(std::forward<A>(a)...);
        };
    }
    template <class F>
        requires(!std::is_same_v<std::decay_t<F>, Action> && std::is_class_v<std::decay_t<F>> &&
                 std::is_invocable_r_v<R, std::decay_t<F>&, A...>)
    Action(F&& function) {
        struct Held : Object {
            std::decay_t<F> function;
            explicit Held(F&& f) : function(std::forward<F>(f)) {}
        };
        auto held = make<Held>(std::forward<F>(function));
        target_ = held.get();
        owner_ = held;
        call_ = [](const Action& self, A... a) -> R {
            return static_cast<Held*>(self.target_)->function(std::forward<A>(a)...);
        };
    }

    explicit operator bool() const { return call_; }
    R operator()(A... a) const {
        if (!call_ || (owner_.identity() && !owner_)) return R();
        return call_(*this, std::forward<A>(a)...);
    }
    // The object whose operation this is; null for functions, and once it is destroyed.
    const Ref<Object>& owner() const { return owner_; }

    friend bool operator==(const Action& a, const Action& b) {
        return a.target_ == b.target_ && !a.call_ == !b.call_ &&
               !std::memcmp(a.operation_, b.operation_, sizeof a.operation_);
    }

private:
    void* target_ = nullptr;
    Ref<Object> owner_;
    R (*call_)(const Action&, A...) = nullptr;
    char operation_[2 * sizeof(void*)] = {};  // a pointer to a member or a function
};

}
