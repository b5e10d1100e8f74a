#pragma once
#include "core/Outline.h"
#include "engine/scene/SceneObject.h"
#include <functional>
#include <memory>
#include <set>
#include <span>

namespace engine {

class BoundOperation;

// What templates may refer to by name: the rest of their package, or of a test.
class TemplateSources {
public:
    virtual ~TemplateSources() = default;
    // The text of another template, for those that are based on it; null if there is none.
    struct Source {
        Outline node;
        std::string file;
    };
    virtual std::shared_ptr<const Source> source(std::string_view name) = 0;
    // Something loaded, by its kind ("template", "picture", "sound"...); null if there is none.
    virtual Ref<Object> find(std::string_view kind, std::string_view name) = 0;
};

// Makes scene objects from text (docs/screens.md tells more):
//
//     - C_LShop: Screen                   an object, based on the template Screen
//       C_LShop buyBtn=Pay prices=3,5     a component and its members
//       - Pay: Button                     a child; one that the base has is changed
//         Rectangle place=bottom at=0,30
//
// A line "Mover defaults speed=3" adds no component: it sets members of whichever one of that class, or of
// one derived from it, the object has or gets. So a base template can leave the choice of the class to its
// users. What is wrong goes to the problems, with file, line, object and field; the rest is made.
class TemplateReader {
public:
    TemplateReader(TemplateSources& sources, Problems& problems) : sources_(sources), problems_(problems) {}

    // `made` hears of the object at once, before others refer to it.
    using Made = std::function<void(const Ref<SceneObject>&)>;
    Ref<SceneObject> readTemplate(const Outline& node, std::string_view file, const Made& made = nullptr);
    // Makes objects in the world instead, for those who build a scene.
    void readScene(std::span<const Outline> nodes, std::string_view file);

private:
    struct Origin {  // in content, for messages
        std::string_view file;
        int line;
    };
    struct Assignment {  // made when all objects are there, since it may name any of them
        Component* component;
        const Member* member;
        std::string text;
        std::vector<Outline> lines;  // or these
        Origin place;
    };

    Ref<SceneObject> create(std::string_view name, SceneObject* parent);
    void build(SceneObject& object, const Outline& node, std::string_view file);
    void buildBase(SceneObject& object, const Outline& node, std::string_view file);
    void setObject(SceneObject& object, const Outline& node, Origin place);
    void setComponent(SceneObject& object, const Outline& node, Origin place);
    void setMembers(Component& component, const Outline& node, Origin place);
    void setWord(Component& component, const Outline::Field& field, Origin place);
    void plan(Assignment assignment);
    void finish();
    void assign(const Assignment& assignment);
    bool assignSpecial(const Type& type, void* to, std::string_view text, Component& component);
    BoundOperation bindOperation(Component& component, std::string_view text);
    void makeStandIn(Component& component, const Member& member);
    SceneObject* standInGrid(SceneObject& top);
    void problem(Origin place, const SceneObject& object, std::string_view message);

    TemplateSources& sources_;
    Problems& problems_;
    bool scene_ = false;
    std::vector<std::string> bases_;                                    // being read, to end a ring
    std::vector<std::shared_ptr<const TemplateSources::Source>> kept_;  // problems name their files
    std::vector<Component*> components_;                                // all that were made, in order
    struct Defaults {
        SceneObject* object;
        const ComponentClass* type;
        const Outline* node;
        Origin place;
    };
    std::vector<Defaults> defaults_;
    std::vector<Assignment> assignments_;
    std::set<std::pair<Component*, const Member*>> named_;
};

}
