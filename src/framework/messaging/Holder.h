#pragma once
#include "core/RecordTables.h"
#include "framework/messaging/Messages.h"

// The messages of one component, made together. SocketI_LFriend holds what C_LFriend needs from others,
// SocketO_LFriend what it publishes and offers:
//
//     struct SocketO_LFriend : SocketO_Layer {
//         HOLDER(SocketO_LFriend, SocketO_Layer);
//         SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
//     };
//     HOLDERS(SocketI_LFriend, SocketO_LFriend);       // in the source
//
// Most of the game's own only have a name in a list, EVENTS(ShowPopupOk): wiring/Messages.h knows what these
// carry.
//
// The component owns them as SocketI and SocketO: INPUTS(SocketI_LFriend) and OUTPUTS(SocketO_LFriend) stand
// among its fields.
namespace game {

struct Socket {
    const char* name;
    uint32_t offset;  // in the holder, of the reference to the message
    Ref<Object> (*make)();
    const std::type_info& (*signature)();  // null where nothing can be connected
};

struct HolderType {
    const char* name;
    std::span<const Socket> sockets;  // own ones only
    const HolderType* base;
    bool keepsMessages;

    const Socket* find(std::string_view socket) const;  // own or inherited
    static const HolderType* named(std::string_view name);
};

class Holder : public Object {
public:
    static constexpr Kind refKind = Kind::Other;
    static constexpr const HolderType* baseType = nullptr;
    static constexpr bool KeepsMessages = false;  // true in a holder: Dispose leaves its own ones

    virtual const HolderType& type() const = 0;
    // Drops the messages. Connections to them stay harmless; who still speaks through this holder looks
    // first, as tell and ask do.
    void Dispose();
    Ref<Message> find(std::string_view socket) const;
    // For a component that serves all commands and queries of its holder.
    void UnRegisterHandlers();

protected:
    void fill(const HolderType& type);
};

// Publish and Call for code that comes back from a wait: meanwhile its own holder may have been disposed.
template <class M, class... A> void tell(const Ref<M>& message, A&&... a) {
    if (!message) return;
    if constexpr (requires { message->Publish(std::forward<A>(a)...); })
        message->Publish(std::forward<A>(a)...);
    else
        message->Call(std::forward<A>(a)...);
}
template <class M, class... A> auto ask(const Ref<M>& message, A&&... a) {
    using Answer = decltype(message->Call(std::forward<A>(a)...));
    return message ? message->Call(std::forward<A>(a)...) : Answer();
}

namespace detail {

template <class M> constexpr Socket socket(const char* name, size_t offset) {
    const std::type_info& (*signature)() = nullptr;
    if constexpr (requires { typename M::Signature; })
        signature = []() -> const std::type_info& { return typeid(typename M::Signature); };
    return {name, uint32_t(offset), []() -> Ref<Object> { return make<M>(); }, signature};
}
template <class T, int... N> constexpr auto sockets(std::integer_sequence<int, N...>) {
    return std::array<Socket, sizeof...(N)>{
        T::row(core::MemberRow<T::firstRow + 1 + N>{}, static_cast<T*>(nullptr))...};
}
template <class T>
inline constexpr auto socketsOf = sockets<T>(std::make_integer_sequence<int, core::countRows<T>()>{});
template <class T> constexpr HolderType holderType(const char* name) {
    return {name, socketsOf<T>, T::baseType, T::KeepsMessages};
}
bool registerHolders(std::initializer_list<const HolderType*> types);

}

}

// Opens the class of a holder; a derived one names its base behind itself. Where HOLDERS lacks it, only the
// linker can tell: the symbol's own name says what is missing.
#define HOLDER(name, ...)                                                                                    \
    static const game::HolderType holderType __asm__("HOLDERS_in_a_source_must_name_" #name);                \
    __VA_OPT__(static constexpr const game::HolderType* baseType = &__VA_ARGS__::holderType;)                \
    static const char* refName() { return #name; }                                                           \
    const game::HolderType& type() const override { return holderType; }                                     \
    name() { fill(holderType); }                                                                             \
    MEMBERS(name)
#define SOCKET(name, ...)                                                                                    \
    template <class S> static constexpr game::Socket row(core::MemberRow<__COUNTER__>, S*) {                 \
        return game::detail::socket<typename decltype(S::name)::Target>(#name, offsetof(S, name));           \
    }                                                                                                        \
    core::Ref<__VA_ARGS__> name

#define HOLDERS(...)                                                                                         \
    CORE_EACH(GAME_HOLDER, __VA_ARGS__)                                                                      \
    [[maybe_unused]] static const bool holdersRegistered =                                                   \
        game::detail::registerHolders({CORE_EACH(GAME_HOLDER_ADDRESS, __VA_ARGS__)})
#define GAME_HOLDER(type)                                                                                    \
    constinit const game::HolderType type::holderType = game::detail::holderType<type>(#type);
#define GAME_HOLDER_ADDRESS(type) &type::holderType,

#define INPUTS(type) FIELD_WITH(SocketI, core::make<type>(), core::Ref<type>)
#define OUTPUTS(type) FIELD_WITH(SocketO, core::make<type>(), core::Ref<type>)
