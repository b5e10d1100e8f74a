#pragma once
#include "core/Members.h"
#include "game.h"
#include <typeinfo>

// Components do not know each other: each owns messages, and whoever wires two components connects theirs.
//
//     TED_VoidMessage<int>         an event: Publish tells all listeners, in the order in which they came
//     TED_CallMessage<int>         a command: Call runs the one handler; the last registered counts
//     TED_ReturnMessage<int, Text> a query: the same with a result, whose type comes last
//     TED_ValueMessage<int>        a value that its owner lets others Get and Set
//     TED_ConditionMessage         a permission: IsCan when every listener agrees
//     TED_StackMessage<Text>       stacked actions: Publish runs and removes the newest
//
// Without listener or handler nothing happens, and the answer is null, 0 or false. Failures pass to the
// caller. A listener may be an operation of another message, {other, &TED_CallMessage<int>::Call}, and keeps
// that message alive. Messages take no lock: all of this is game code.
namespace game {

// What connections see of a message. Each offers one operation that others can be connected to, and takes
// such operations itself.
class Message : public Object {
public:
    static constexpr Kind refKind = Kind::Other;
    static const char* refName() { return "message"; }

    virtual const std::type_info& signature() const = 0;  // two messages connect only when it is the same
    virtual AnyAction operation() = 0;                    // its Publish, Call, Set or IsCan
    virtual void connect(AnyAction listener) = 0;
    virtual void disconnect(const AnyAction& listener) = 0;
};

std::string readable(const std::type_info& signature);  // for the log

// Any number of listeners.
class MulticastMessage : public Message {
public:
    void connect(AnyAction listener) override;
    void disconnect(const AnyAction& listener) override;  // the first equal one

protected:
    void removeAll();

    // Null until somebody listens. While it is published it is shared, and a change makes a new one:
    // listeners that come or go meanwhile count from the next time.
    List<AnyAction> listeners_;

private:
    void unshare();
};

// One handler.
class HandlerMessage : public Message {
public:
    bool isServed() const;  // also where others pass the call on
    void connect(AnyAction handler) override { handler_ = std::move(handler); }
    void disconnect(const AnyAction&) override { UnRegister(); }
    void UnRegister() { handler_ = AnyAction(); }  // whoever set it

protected:
    AnyAction handler_;
};

template <class... A> class TED_VoidMessage : public MulticastMessage {
public:
    using Signature = void(A...);
    using Listener = Action<Signature>;

    void AddListener(Listener listener) { connect(std::move(listener)); }
    void RemoveListener(const Listener& listener) { disconnect(listener); }
    void RemoveAllListener() { removeAll(); }
    int Count() const { return listeners_ ? listeners_.size() : 0; }
    void Publish(A... a) {
        if (!listeners_) return;
        const List<AnyAction> now = listeners_;
        for (auto& listener : now.span()) Listener::run(listener, a...);
    }

    const std::type_info& signature() const override { return typeid(Signature); }
    AnyAction operation() override { return Listener(this, &TED_VoidMessage::Publish); }
};

template <class... A> class TED_CallMessage : public HandlerMessage {
public:
    using Signature = void(A...);
    using Handler = Action<Signature>;

    void Register(Handler handler) { handler_ = std::move(handler); }
    void Call(A... a) {
        Ref<Object> owner = handler_.owner();  // may be replaced meanwhile
        Handler::run(handler_, std::forward<A>(a)...);
    }

    const std::type_info& signature() const override { return typeid(Signature); }
    AnyAction operation() override { return Handler(this, &TED_CallMessage::Call); }
};

template <class S> class QueryMessage;
template <class R, class... A> class QueryMessage<R(A...)> : public HandlerMessage {
public:
    using Signature = R(A...);
    using Handler = Action<Signature>;

    void Register(Handler owner) { handler_ = std::move(owner); }
    R Call(A... a) {
        Ref<Object> owner = handler_.owner();
        return Handler::run(handler_, std::forward<A>(a)...);
    }

    const std::type_info& signature() const override { return typeid(Signature); }
    AnyAction operation() override { return Handler(this, &QueryMessage::Call); }
};

// Arguments first, the result's type last.
template <class... AR> class TED_ReturnMessage;
template <class R> class TED_ReturnMessage<R> : public QueryMessage<R()> {};
template <class T, class R> class TED_ReturnMessage<T, R> : public QueryMessage<R(T)> {};
template <class T, class A, class R> class TED_ReturnMessage<T, A, R> : public QueryMessage<R(T, A)> {};
template <class T, class A, class B, class R>
class TED_ReturnMessage<T, A, B, R> : public QueryMessage<R(T, A, B)> {};

// A getter and a setter; either may be missing. With two values to set, <T, A, R>, there is no Get.
template <class... T> class TED_ValueMessage;
template <class T> class TED_ValueMessage<T> : public HandlerMessage {
public:
    using Signature = void(T);
    using Getter = Action<T()>;
    using Setter = Action<Signature>;

    void Register(Getter getter, Setter setter) {
        getter_ = std::move(getter);
        handler_ = std::move(setter);
    }
    void UnRegister() { Register(nullptr, nullptr); }
    T Get() {
        Ref<Object> owner = getter_.owner();
        return getter_();
    }
    void Set(T t) {
        Ref<Object> owner = handler_.owner();
        Setter::run(handler_, std::move(t));
    }

    const std::type_info& signature() const override { return typeid(Signature); }
    AnyAction operation() override { return Setter(this, &TED_ValueMessage::Set); }
    void connect(AnyAction setter) override {
        UnRegister();
        handler_ = std::move(setter);
    }
    void disconnect(const AnyAction&) override { UnRegister(); }

private:
    Getter getter_;
};
template <class T, class A, class R> class TED_ValueMessage<T, A, R> : public TED_CallMessage<T, A> {
public:
    void Register(Action<R()> getter, Action<void(T, A)> setter) { this->handler_ = std::move(setter); }
    void Set(T t, A a) { this->Call(std::move(t), std::move(a)); }
};

class TED_ConditionMessage : public MulticastMessage {
public:
    using Signature = bool();
    using Listener = Action<Signature>;

    void AddListener(Listener listener) { connect(std::move(listener)); }
    void RemoveListener(const Listener& listener) { disconnect(listener); }
    bool IsCan();  // asks no further after the first refusal

    const std::type_info& signature() const override { return typeid(Signature); }
    AnyAction operation() override { return Listener(this, &TED_ConditionMessage::IsCan); }
};

// Without a key it only collects.
template <class... K> class TED_StackMessage;
template <> class TED_StackMessage<> : public Object {
public:
    void AddListener(Action<void()> listener);

private:
    List<Action<void()>> listeners_;
};
template <class K> class TED_StackMessage<K> : public Object {
public:
    // A key that is there already moves to the top, with the new listener.
    void AddListener(K key, Action<void()> listener) {
        if (!listeners_) listeners_ = Map<K, Action<void()>>::empty();
        listeners_.remove(key);
        listeners_.set(std::move(key), std::move(listener));
    }
    void RemoveListener(const K& key) {
        if (listeners_) listeners_.remove(key);
    }
    // The entry goes before its action runs, so the action may add itself again.
    void Publish() {
        if (!listeners_ || listeners_.isEmpty()) return;
        auto top = listeners_.entry(listeners_.size() - 1);
        if (!top.value) return;
        listeners_.remove(top.key);
        top.value();
    }

private:
    Map<K, Action<void()>> listeners_;
};

}

// Among the fields of a component: a message that it has from its construction on. A copy has its own.
#define MESSAGE_FIELD(name, ...) const core::Ref<__VA_ARGS__> name = core::make<__VA_ARGS__>()
