/*
 * Turns a text table into links between holders, then joins or separates their messages by name.
 * The constructor parses the table once; connecting and disconnecting both go through each(),
 * which resolves the paths on live objects. The static check() resolves them on classes alone, so
 * it needs no entity. All names are views into the table's text, which must therefore outlive the
 * Connections.
 */
#include "framework/messaging/Connections.h"
#include "engine/Log.h"
#include "framework/messaging/Holder.h"

namespace game {

// Made on first use, so tables that are static objects can enter themselves during start-up in
// whatever order their sources are initialised. Entries are not taken out again: a table must last
// as long as check() may be called.
static auto& allConnections() {
    static std::vector<const Connections*> all;
    return all;
}

// Takes the piece before the separator off the front of the text, and the separator with it.
// "C_LLobby.SocketI" cut at '.' gives "C_LLobby" and leaves "SocketI"; a second cut finds no
// separator, gives "SocketI" and leaves the text empty, which ends the callers' loops.
static std::string_view cut(std::string_view& text, char at) {
    size_t end = std::min(text.find(at), text.size());
    auto part = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    return part;
}

static bool cutOptional(std::string_view& name) {
    bool optional = name.ends_with('?');
    if (optional) name.remove_suffix(1);
    return optional;
}

Connections::Connections(const char* entity, std::string_view table) : entity_(entity) {
    std::vector<std::string_view> words;
    for (size_t at; (at = table.find_first_not_of(" \n")) != table.npos;) {
        table.remove_prefix(at);
        size_t end = std::min(table.find_first_of(" \n"), table.size());
        words.push_back(table.substr(0, end));
        table.remove_prefix(end);
    }
    for (size_t i = 0; i < words.size(); ++i) {
        // A word followed by "->" opens a link, and the word behind the arrow loses its colon.
        // Other words are messages of the latest link; those before the first link are dropped.
        if (i + 2 < words.size() && words[i + 1] == "->") {
            links_.push_back({words[i], cut(words[i + 2], ':'), {}});
            i += 2;
        } else if (!links_.empty()) {
            // "HideThis>HideLobby" gives the two names. "GetAccount" leaves nothing behind the
            // cut, so the same name serves both sides.
            auto to = words[i], from = cut(to, '>');
            links_.back().messages.emplace_back(from, to.empty() ? from : to);
        }
    }
    allConnections().push_back(this);
}

// ---- at run time

static Ref<Object> fieldOf(const Ref<Object>& object, std::string_view name) {
    auto component = object.as<Component>();
    auto* member = component ? component->type().member(name) : nullptr;
    // Only a field whose type can name a class is read as a reference; the cast below would
    // misread others. A missing object or field gives null, so calls can be nested.
    if (!member || !member->type->className) return nullptr;
    return *reinterpret_cast<Ref<Object>*>(reinterpret_cast<char*>(component.get()) + member->offset);
}

// Null where an optional component is missing; where a necessary one is, that is logged as well.
static Ref<Holder> holderAt(const char* entityName, const Component& entity, Connections::Places places,
                            std::string_view path) {
    auto rest = path;
    auto first = cut(rest, '.');
    bool optional = cutOptional(first);
    Ref<Object> object;
    bool isPlace = false;
    for (auto& place : places)
        if (place.name == first) {
            object = place.component;
            isPlace = true;
        }
    // A place given by name goes before a field of the same name. If its component is null, the
    // entity's field is still not tried, and the path counts as missing.
    if (!isPlace) object = fieldOf(Ref<Object>(const_cast<Component*>(&entity)), first);
    while (object && !rest.empty()) {
        auto name = cut(rest, '.');
        // One '?' on a step that is reached excuses the whole path, whichever later step turns out
        // to be missing.
        optional |= cutOptional(name);
        object = fieldOf(object, name);
    }
    auto holder = object.as<Holder>();
    if (!holder && !optional)
        Log::error(std::string(entityName) + " has no " + std::string(path) + " to connect");
    return holder;
}

static std::vector<Ref<Holder>> holdersOf(const Component& entity, const char* side) {
    std::vector<Ref<Holder>> all;
    for (auto* c = &entity.type(); c; c = c->base)
        for (auto& part : c->members)
            if (auto holder = fieldOf(fieldOf(Ref<Object>(const_cast<Component*>(&entity)), part.name), side)
                                  .as<Holder>())
                all.push_back(holder);
    return all;
}
// The class must match exactly: a holder derived from the wanted one is not found. Parts of the
// most derived entity class come first, then those of its bases.
static Ref<Holder> holderOf(const Component& entity, const char* side, const HolderType& type) {
    for (auto& holder : holdersOf(entity, side))
        if (&holder->type() == &type) return holder;
    return nullptr;
}

std::vector<Ref<Holder>> outputs(const Component& entity) { return holdersOf(entity, "SocketO"); }

Ref<Holder> outputs(const Component& entity, const HolderType& type) {
    return holderOf(entity, "SocketO", type);
}
Ref<Holder> inputs(const Component& entity, const HolderType& type) {
    return holderOf(entity, "SocketI", type);
}

// Asks the classes' tables, not the live messages, whether the pair fits. It thus tells a message
// that is merely gone from a wrong name or a differing signature.
static bool joins(const Holder& from, std::string_view fromName, const Holder& to, std::string_view toName) {
    auto *source = from.type().find(fromName), *target = to.type().find(toName);
    return source && target && source->signature && target->signature &&
           source->signature() == target->signature();
}

void Connections::each(const Component& entity, Places others, Join join) const {
    for (auto& link : links_) {
        auto from = holderAt(entity_, entity, others, link.from);
        auto to = holderAt(entity_, entity, others, link.to);
        // A missing end skips this link only; holderAt has already logged it unless it was
        // optional.
        if (!from || !to) continue;
        for (auto& [fromName, toName] : link.messages) {
            auto source = from->find(fromName), target = to->find(toName);
            if (source && target && source->signature() == target->signature())
                join(*source, *target);
            else if (!joins(*from, fromName, *to, toName))  // a disposed holder has lost its messages
                Log::error(std::string(entity_) + " cannot connect " + std::string(fromName) + " of " +
                           from->type().name + " to " + std::string(toName) + " of " + to->type().name);
        }
    }
}

void Connections::connect(const Component& entity, Places others) const {
    each(entity, others, [](Message& from, Message& to) { from.connect(to.operation()); });
}

// The paths are resolved anew, so the places have to be the ones that connect() was given. A pair
// whose message has been dropped since is passed over.
void Connections::disconnect(const Component& entity, Places others) const {
    each(entity, others, [](Message& from, Message& to) { from.disconnect(to.operation()); });
}

// ---- without objects

bool Connections::leadsFrom(std::string_view path) const {
    return std::ranges::any_of(links_, [&](auto& link) { return link.from == path; });
}

static const HolderType* holderTypeAt(const char* entity, std::string_view path, std::string& problem) {
    const auto* type = ComponentClass::find(entity);
    auto rest = path;
    auto first = cut(rest, '.');
    cutOptional(first);
    auto* member = type ? type->member(first) : nullptr;
    // A field supplies its declared class, a place only its name. "UIManager.SocketI", where
    // UIManager is no field of the entity, tries "C_UIManager" and then "UIManager"; a field
    // declared by PART_AS(AutoLogin, C_AutoLogin) tries "C_C_AutoLogin" first and is found as
    // "C_AutoLogin".
    std::string next = member && member->type->className ? member->type->className() : std::string(first);
    // A place given by name is called as its class, with or without "C_".
    for (;;) {
        type = ComponentClass::find("C_" + next);
        if (!type) type = ComponentClass::find(next);
        if (!type) {
            problem = "there is no class " + next;
            return nullptr;
        }
        auto name = cut(rest, '.');
        cutOptional(name);
        member = type->member(name);
        if (!member || !member->type->className) {
            problem = next + " has no field " + std::string(name);
            return nullptr;
        }
        next = member->type->className();
        // The last step names a holder, which is looked up among the holder types and not the
        // component classes, so the loop must end before searching for it there.
        if (rest.empty()) break;
    }
    auto* holder = HolderType::named(next);
    if (!holder) problem = next + " is no holder";
    return holder;
}

void Connections::check(const Link& link, std::vector<std::string>& problems) const {
    auto complain = [&](const std::string& what) {
        problems.push_back(std::string(entity_) + ": " + std::string(link.from) + " -> " +
                           std::string(link.to) + ": " + what);
    };
    std::string problem;
    auto* from = holderTypeAt(entity_, link.from, problem);
    // The right side is tried only once the left is found, so `problem` tells of the first
    // failure, and a link with a bad path yields one line.
    auto* to = from ? holderTypeAt(entity_, link.to, problem) : nullptr;
    if (!to) return complain(problem);
    for (auto& [fromName, toName] : link.messages) {
        auto *source = from->find(fromName), *target = to->find(toName);
        if (!source || !target)
            complain("there is no message " + std::string(source ? toName : fromName));
        else if (!source->signature || !target->signature)
            complain(std::string(fromName) + " cannot be connected");
        else if (source->signature() != target->signature())
            complain(std::string(fromName) + " carries " + readable(source->signature()) + ", not " +
                     readable(target->signature()));
    }
}

std::vector<std::string> Connections::check() {
    std::vector<std::string> problems;
    for (auto* table : allConnections())
        for (auto& link : table->links_) table->check(link, problems);
    return problems;
}

}
