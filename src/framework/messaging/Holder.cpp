/*
 * Makes, finds, unregisters and drops the messages of a holder through tables of names and
 * offsets, without knowing its class. A table lists one class's own messages, so work on inherited
 * ones follows the base chain.
 */
#include "framework/messaging/Holder.h"

namespace game {

static auto& holdersByName() {
    static std::unordered_map<std::string_view, const HolderType*> holders;
    return holders;
}

bool detail::registerHolders(std::initializer_list<const HolderType*> types) {
    // emplace keeps the first type entered under a name.
    for (auto* type : types) holdersByName().emplace(type->name, type);
    return true;
}

const HolderType* HolderType::named(std::string_view name) {
    auto i = holdersByName().find(name);
    return i == holdersByName().end() ? nullptr : i->second;
}

const Socket* HolderType::find(std::string_view socket) const {
    for (auto* type = this; type; type = type->base)
        for (auto& s : type->sockets)
            if (s.name == socket) return &s;
    return nullptr;
}

static Ref<Object>& messageAt(const Holder& holder, const Socket& socket) {
    return *reinterpret_cast<Ref<Object>*>(reinterpret_cast<char*>(const_cast<Holder*>(&holder)) +
                                           socket.offset);
}

// Fills one level only: each constructor along the chain passes its own type, bases first, so no
// message is made twice.
void Holder::fill(const HolderType& type) {
    for (auto& socket : type.sockets) messageAt(*this, socket) = socket.make();
}

void Holder::Dispose() {
    for (auto* t = &type(); t; t = t->base)
        for (auto& socket : t->sockets)
            if (!t->keepsMessages) messageAt(*this, socket) = nullptr;
}

void Holder::UnRegisterHandlers() {
    for (auto* type = &this->type(); type; type = type->base)
        for (auto& socket : type->sockets)
            if (auto message = messageAt(*this, socket).as<HandlerMessage>()) message->UnRegister();
}

Ref<Message> Holder::find(std::string_view name) const {
    auto* socket = type().find(name);
    return socket ? messageAt(*this, *socket).as<Message>() : nullptr;
}

}
