#pragma once
#include "core/Object.h"
#include <cstring>

namespace core {

// An action whose signature is not known here. Whoever does know runs it through Action<...>::run.
class AnyAction {
public:
    using BytesMayMove = void;

    explicit operator bool() const { return call_; }
    // False also when its target has been destroyed.
    bool canRun() const { return call_ && (!owner_.identity() || owner_); }
    // The object whose operation this is; null for functions, and once it is destroyed.
    const Ref<Object>& owner() const { return owner_; }

    friend bool operator==(const AnyAction& a, const AnyAction& b) {
        return a.target_ == b.target_ && !a.call_ == !b.call_ &&
               !std::memcmp(a.operation_, b.operation_, sizeof a.operation_);
    }

protected:
    void* target_ = nullptr;
    Ref<Object> owner_;
    void (*call_)() = nullptr;                // of the type that the signature gives it
    char operation_[2 * sizeof(void*)] = {};  // a pointer to a member or a function
};

template <class Signature> class Action;

// A callable that equals any other naming the same operation of the same target, so that a listener can be
// removed by naming it again. Calling into a destroyed component does nothing and gives R().
//
//     message->AddListener({this, &C_LMainMenu::OnGoldChange});
//     message->RemoveListener({this, &C_LMainMenu::OnGoldChange});
//
// A lambda equals only copies of the action made from it.
template <class R, class... A> class Action<R(A...)> : public AnyAction {
public:
    Action() = default;
    Action(std::nullptr_t) {}
    template <class C, class B> Action(C* object, R (B::*operation)(A...)) {
        static_assert(sizeof operation == sizeof operation_);
        owner_ = Ref<Object>(object);
        target_ = static_cast<B*>(object);
        std::memcpy(operation_, &operation, sizeof operation);
        setCall([](const Action& self, A... a) -> R {
            R (B::*f)(A...);
            std::memcpy(&f, self.operation_, sizeof f);
            return (static_cast<B*>(self.target_)->*f)(std::forward<A>(a)...);
        });
    }
    template <class C, class B>
    Action(const Ref<C>& object, R (B::*operation)(A...)) : Action(object.operator->(), operation) {}
    Action(R (*function)(A...)) {
        if (!function) return;
        std::memcpy(operation_, &function, sizeof function);
        setCall([](const Action& self, A... a) -> R {
            R (*f)(A...);
            std::memcpy(&f, self.operation_, sizeof f);
            return f(std::forward<A>(a)...);
        });
    }
    template <class F>
        requires(!std::is_base_of_v<AnyAction, std::decay_t<F>> && std::is_class_v<std::decay_t<F>> &&
                 std::is_invocable_r_v<R, std::decay_t<F>&, A...>)
    Action(F&& function) {
        struct Held : Object {
            std::decay_t<F> function;
            explicit Held(F&& f) : function(std::forward<F>(f)) {}
        };
        auto held = make<Held>(std::forward<F>(function));
        target_ = held.get();
        owner_ = held;
        setCall([](const Action& self, A... a) -> R {
            return static_cast<Held*>(self.target_)->function(std::forward<A>(a)...);
        });
    }

    R operator()(A... a) const { return run(*this, std::forward<A>(a)...); }
    // `action` must have been made with this signature.
    static R run(const AnyAction& action, A... a) {
        auto& self = static_cast<const Action&>(action);
        if (!self.canRun()) return R();
        return reinterpret_cast<Call>(self.call_)(self, std::forward<A>(a)...);
    }

private:
    using Call = R (*)(const Action&, A...);
    void setCall(Call call) { call_ = reinterpret_cast<void (*)()>(call); }
};

}
