#include "engine/content/TemplateReader.h"
#include "engine/content/MemberBinder.h"
#include "engine/content/ValueReader.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListenerList.h"
#include <algorithm>

namespace engine {

void TemplateReader::problem(Origin place, const SceneObject& object, std::string_view message) {
    std::string path = object.name().str();
    // Parents are put in front, so the message starts with a path from the top, such as
    // Shop/Purse/Amount.
    for (auto* o = object.parent(); o; o = o->parent()) path = o->name().str() + "/" + path;
    problems_.add(place.file, place.line, path + ": " + std::string(message));
}

// ---- objects

Ref<SceneObject> TemplateReader::readTemplate(const Outline& node, std::string_view file, const Made& made) {
    // Takes what follows the last slash: Shops/Buy makes an object called Buy. Without a slash,
    // rfind gives npos, and npos + 1 wraps to 0, which keeps the whole name.
    auto top = create(node.name.substr(node.name.rfind('/') + 1), nullptr);
    if (made) made(top);
    build(*top, node, file);
    finish();
    return top;
}

void TemplateReader::readScene(std::span<const Outline> nodes, std::string_view file) {
    scene_ = true;
    for (auto& node : nodes)
        if (node.object)
            build(*create(node.name, nullptr), node, file);
        else
            problems_.add(file, node.line, node.name + " stands outside an object");
    finish();
}

Ref<SceneObject> TemplateReader::create(std::string_view name, SceneObject* parent) {
    return scene_ ? world().create(name, parent) : world().createTemplate(name, parent);
}

void TemplateReader::build(SceneObject& object, const Outline& node, std::string_view file) {
    // The base goes first, so that the lines of this node find its children and components and can
    // change them.
    if (!node.base.empty()) buildBase(object, node, file);
    for (auto& inner : node.nodes) {
        Origin place{file, inner.line};
        if (!inner.object) {
            inner.name == "Object" ? setObject(object, inner, place) : setComponent(object, inner, place);
            continue;
        }
        // A child that the base or an earlier line made is changed rather than made again.
        auto child = object.find(inner.name);
        if (!child) {
            child = create(inner.name, &object);
            if (object.placer()) child->add<Rectangle>();  // what lies on a widget is one
        }
        build(*child, inner, file);
    }
}

void TemplateReader::buildBase(SceneObject& object, const Outline& node, std::string_view file) {
    Origin place{file, node.line};
    auto source = sources_.source(node.base);
    if (!source) return problem(place, object, "there is no template " + node.base);
    // bases_ holds the chain being read. If Shop is based on Menu and Menu on Shop, reading Shop
    // pushes Menu, then Shop, and stops when Menu comes up again. Since names are popped
    // afterwards, two children may share a base.
    if (std::count(bases_.begin(), bases_.end(), node.base))
        return problem(place, object, "the template " + node.base + " is based on itself");
    bases_.push_back(node.base);
    // defaults_ points into this outline and each Origin views its file name, so the source has to
    // live as long as the reader.
    kept_.push_back(source);
    build(object, source->node, source->file);
    bases_.pop_back();
}

// `Object` sets what every object has.
void TemplateReader::setObject(SceneObject& object, const Outline& node, Origin place) {
    for (auto& [word, value, quoted, bare] : node.fields) {
        // readNumbers fills three floats from v.x on, so x, y and z must lie next to each other.
        Vec3 v(0);
        float layer = 0;
        // A word whose value does not pass its condition, such as layer=32, falls through to the
        // last branch and is reported there.
        if (word == "hidden")
            object.setActive(value != "true");
        else if (word == "static")
            object.setStatic(value == "true");
        else if (word == "tag")
            object.setTag(value);
        else if (word == "layer" && readNumbers(value, &layer, 1) && layer >= 0 && layer < 32)
            object.setLayer(int(layer));
        else if (word == "at" && readNumbers(value, &v.x, 3))
            object.setLocalPosition(v);
        else if (word == "turn" && readNumbers(value, &v.x, 3))
            object.setLocalEulerAngles(v);
        else if (word == "scale" && readNumbers(value, &v.x, 3))
            object.setLocalScale(v);
        else
            problem(place, object, "Object cannot have " + word + "=" + value);
    }
}

// ---- components

static bool derivesFrom(const ComponentClass* type, const ComponentClass* base) {
    while (type && type != base) type = type->base;
    // Not null means that base was met on the way up; a class thus derives from itself too.
    return type;
}

void TemplateReader::setComponent(SceneObject& object, const Outline& node, Origin place) {
    auto* type = ComponentClass::find(node.name);
    // The word counts only as the first field of the line.
    bool defaults = !node.fields.empty() && node.fields.front().key == "defaults";
    // A class that cannot be built, such as a common base, is still allowed in a line of defaults.
    if (!type || !(type->build || defaults))
        return problem(place, object, "there is no component " + node.name);
    Component* component = nullptr;
    for (auto& c : object.components())
        if (defaults ? derivesFrom(&c->type(), type) : &c->type() == type) component = c.get();
    // No such component yet: the line waits in defaults_ until one is added to this object.
    if (!component && defaults) return defaults_.push_back({&object, type, &node, place});
    if (!component) {
        // Comes before the component is added, so that the component finds its Rectangle.
        if (type->has(Hook::Canvas)) object.getOrAdd<Rectangle>();
        component = object.add(*type).get();
        components_.push_back(component);
        // Waiting defaults go in before the component's own line. With speed=3 as default and
        // speed=5 on the line, 3 is set first and 5 replaces it.
        for (auto& given : defaults_)
            if (given.object == &object && derivesFrom(type, given.type))
                setMembers(*component, *given.node, given.place);
    }
    setMembers(*component, node, place);
}

void TemplateReader::setMembers(Component& component, const Outline& node, Origin place) {
    for (auto& field : node.fields)
        if (field.key != "defaults") setWord(component, field, place);
    for (size_t i = 0; i < node.nodes.size();) {
        // Lines named price, price, title make two groups, 0 to 1 and 2 alone. Without this, the
        // second price would be a separate assignment to the same member.
        size_t first = i;  // neighbours of one name belong together
        while (i < node.nodes.size() && node.nodes[i].name == node.nodes[first].name) ++i;
        auto* member = component.type().member(node.nodes[first].name);
        auto lines = std::span(node.nodes).subspan(first, i - first);
        Origin linePlace{place.file, lines[0].line};
        if (member)
            plan({&component, member, "", {lines.begin(), lines.end()}, linePlace});
        else
            problem(linePlace, *component.object(), node.name + " has no member " + lines[0].name);
    }
}

void TemplateReader::setWord(Component& component, const Outline::Field& field, Origin place) {
    std::string name = component.type().name;
    try {
        // The component gets the first chance to take the word itself, and does so at once; what
        // it declines is looked up among its members and waits for finish.
        if (component.setFromContent(field.key, field.value)) return;
    } catch (const Fault& fault) {
        return problem(place, *component.object(),
                       name + "." + field.key + ": \"" + field.value + "\" " + fault.what());
    }
    if (field.key == "enabled")
        component.setEnabled(field.value == "true");
    else if (auto* member = component.type().member(field.key))
        plan({&component, member, field.value, {}, place});
    else
        problem(place, *component.object(), name + " has no member " + field.key);
}

// ---- members

void TemplateReader::plan(Assignment assignment) {
    named_.insert({assignment.component, assignment.member});
    assignments_.push_back(std::move(assignment));
}

void TemplateReader::finish() {
    // Stand-ins bring more of both.
    for (size_t assigned = 0, bound = 0; bound < components_.size(); ++bound) {
        for (; assigned < assignments_.size(); ++assigned) assign(Assignment(assignments_[assigned]));
        Component& component = *components_[bound];
        auto isNamed = [&](const Member& member) { return named_.contains({&component, &member}); };
        for (auto* member : bindByName(component, isNamed)) makeStandIn(component, *member);
    }
}

void TemplateReader::assign(const Assignment& a) {
    // The first function handles what needs the component's surroundings, the second adds place,
    // object and class to a message about a value.
    ValueReader reader([&](const Type& type, void* to,
                           std::string_view text) { return assignSpecial(type, to, text, *a.component); },
                       [&](std::string_view member, std::string_view message) {
                           problem(a.place, *a.component->object(),
                                   std::string(a.component->type().name) + "." + std::string(member) + ": " +
                                       std::string(message));
                       });
    a.lines.empty() ? reader.read(*a.member, a.component, a.text)
                    : reader.read(*a.member, a.component, a.lines);
}

bool TemplateReader::assignSpecial(const Type& type, void* to, std::string_view text, Component& component) {
    if (type.kind == Kind::Value && type.record == &BoundListeners::table) {
        static_cast<BoundListeners*>(to)->bound = {bindOperation(component, text)};
        return true;
    }
    if (type.kind != Kind::Scene && type.kind != Kind::Asset) return false;
    // A scene reference looks in its own template first and then among loaded things; an asset
    // goes straight to the latter.
    Object* found = type.kind == Kind::Scene ? findInTemplate(component, text, type) : nullptr;
    // Holds on to what was loaded until the member has its own reference.
    Ref<Object> loaded;
    if (!found) {
        loaded = sources_.find(type.assetKind ? type.assetKind : "template", text);
        found = loaded.get();
        // A member that takes a component can name a whole template: it gets the fitting component
        // of the template's top object.
        if (auto object = loaded.as<SceneObject>()) found = acceptedOf(*object, type);
        if (found && !type.accepts(found)) found = nullptr;
    }
    if (!found) throw Fault(std::string("names no ") + type.className());
    *static_cast<Ref<Object>*>(to) = Ref(found);
    return true;
}

// "OnBack", "OnBuy(3)": of the nearest component on the object or above it, else of any in the template.
BoundOperation TemplateReader::bindOperation(Component& component, std::string_view text) {
    size_t open = text.find('(');
    auto name = text.substr(0, open);
    BoundOperation bound;
    bound.operation = name;
    // In OnBuy(3), open is 5 and the size is 8, so the argument is 8 - 5 - 2 = 1 character from
    // position 6: "3". Without the closing bracket there is no argument.
    if (open != text.npos && text.ends_with(')'))
        bound.argument = text.substr(open + 1, text.size() - open - 2);
    auto has = [&](const Ref<Component>& c) { return c && c->type().operation(name); };
    // Walks upwards until an object has a component with this operation; on that object the first
    // one counts.
    for (auto* o = component.object(); o && !bound.component; o = o->parent())
        for (auto& c : o->components())
            if (!bound.component && has(c)) bound.component = c;
    // The fallback goes through the components this reader has made so far, in the order they were
    // made.
    for (auto* c : components_)
        if (!bound.component && has(Ref(c))) bound.component = Ref(c);
    if (!bound.component) throw Fault("names no operation");
    if (bound.argument &&
        !bound.component->type().operation(name)->bind(bound.component.get(), bound.argument.view()))
        throw Fault("gives an argument that the operation does not take");
    return bound;
}

// ---- what content has not made yet

// Code relies on this member. A template of its kind, "Default.Button", stands in until content has one.
void TemplateReader::makeStandIn(Component& component, const Member& member) {
    std::string kind = member.type->className();
    Outline node;
    node.name = member.name;
    // A plain SceneObject needs no base: an empty object will do.
    if (kind != "SceneObject") node.base = "Default." + kind;
    // Without a default template the member stays null, and no problem is added here.
    if (!node.base.empty() && !sources_.source(node.base)) return;
    auto object = create(member.name, component.object());
    // The file is empty because no line of content stands behind this node.
    build(*object, node, "");
    // Widgets lie together in a grid, so that a screen can be used before anybody has designed it.
    if (object->placer())
        if (auto* grid = standInGrid(*component.object()->root()))
            object->setParent(grid, SceneObject::Keep::Local);
    if (auto label = object->getBelow<Label>(true)) label->setText(member.name);
    // Null if the default template has nothing that the member accepts.
    auto* made = acceptedOf(*object, *member.type);
    *reinterpret_cast<Ref<Object>*>(reinterpret_cast<char*>(&component) + member.offset) = Ref(made);
}

SceneObject* TemplateReader::standInGrid(SceneObject& top) {
    static constexpr const char *Panel = "StandIns", *Base = "Default.Screen";
    auto panel = top.find(Panel);
    if (!panel) {
        if (!top.placer() || !sources_.source(Base)) return nullptr;
        Outline node;
        node.name = Panel;
        node.base = Base;
        panel = create(Panel, &top);
        build(*panel, node, "");
        if (auto title = panel->getBelow<Label>(true)) title->setText(top.name());
    }
    return panel->findAnywhereBelow("Grid").get();
}

}
