#pragma once
#include "framework/messaging/Messages.h"

// Connections between message fields that last as long as the two do.
namespace game {

// What is published, called or asked on `from` goes to `to`.
template <class From, class To> void Join(const Ref<From>& from, const Ref<To>& to) {
    static_assert(std::is_same_v<typename From::Signature, typename To::Signature>,
                  "the two messages carry different things");
    from->connect(to->operation());
}

// `user` reads the value of `owner`, and cannot change it.
template <class T>
void JoinGetter(const Ref<TED_ValueMessage<T>>& user, const Ref<TED_ValueMessage<T>>& owner) {
    user->Register({owner, &TED_ValueMessage<T>::Get}, nullptr);
}

// `user` reads and changes the value of `owner`.
template <class T>
void JoinValue(const Ref<TED_ValueMessage<T>>& user, const Ref<TED_ValueMessage<T>>& owner) {
    user->Register({owner, &TED_ValueMessage<T>::Get}, {owner, &TED_ValueMessage<T>::Set});
}

// Takes the handlers off several messages.
template <class... M> void UnRegisterAll(const Ref<M>&... messages) { (messages->UnRegister(), ...); }

}
