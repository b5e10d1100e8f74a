#pragma once
#include "engine/scene/Component.h"
#include "game.h"

namespace game {

class Holder;
class Message;
struct HolderType;

// The messages that join the components of an entity to each other, or to other places, while it is open.
//
//     static const Connections lobby("E_LLobby", R"(
//         C_LLobby.SocketI -> UIManager.SocketI: GetFriend GetAccount
//         C_LLobby.SocketO -> UIManager.SocketO: HideThis>HideLobby ShowPopupOk
//     )");
//     lobby.connect(*layer, {{"UIManager", this}});
//
// What is published, called or asked on the left goes to the right, to the message of the same name or of the
// one behind '>'. A path starts with a field of the entity or with a place given by name; "C_Chat?" may be
// missing. Disconnecting takes back exactly what connecting did.
class Connections {
public:
    struct Named {
        std::string_view name;
        Ref<Component> component;
        template <class T>
        Named(std::string_view name, const Ref<T>& component) : name(name), component(component) {}
        template <class T>
        Named(std::string_view name, T* component) : name(name), component(Ref<T>(component)) {}
    };
    using Places = std::initializer_list<Named>;

    Connections(const char* entity, std::string_view table);
    Connections(const Connections&) = delete;

    void connect(const Component& entity, Places others = {}) const;
    void disconnect(const Component& entity, Places others = {}) const;

    // Looks through all tables of the program without making anything: paths that lead nowhere, unknown
    // messages, and pairs that carry different things, a line each.
    static std::vector<std::string> check();

private:
    struct Link {
        std::string_view from, to;
        std::vector<std::pair<std::string_view, std::string_view>> messages;
    };
    using Join = void (*)(Message& from, Message& to);
    void each(const Component& entity, Places others, Join join) const;
    void check(const Link& link, std::vector<std::string>& problems) const;

    const char* entity_;
    std::vector<Link> links_;

public:
    // ---- not used by the game
    bool leadsFrom(std::string_view path) const;  // whether the path stands on the left
};

// What all parts of an entity offer.
std::vector<Ref<Holder>> outputs(const Component& entity);
// What a part of an entity offers, found by the class of its SocketO: outputs<SocketO_LFriend>(*layer). The
// part's own class need not be known.
Ref<Holder> outputs(const Component& entity, const HolderType& type);
template <class H> Ref<H> outputs(const Component& entity) {
    return outputs(entity, H::holderType).template as<H>();
}
// The same for what it needs, by the class of its SocketI.
Ref<Holder> inputs(const Component& entity, const HolderType& type);
template <class H> Ref<H> inputs(const Component& entity) {
    return inputs(entity, H::holderType).template as<H>();
}

}
