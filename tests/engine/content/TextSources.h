/*
 * Keeps template outlines by name and builds objects from them on demand. Texts come in through
 * add or addFile and are only parsed there; find builds a template at its first request and hands
 * out the same object afterwards. The reader gets this object as its source, so it can ask for
 * further templates while one is being built.
 */
#pragma once
#include "engine/content/TemplateReader.h"
#include <fstream>
#include <map>
#include <sstream>

namespace engine {

// Templates from texts that a test gives, and from the files of content/.
class TextSources : public TemplateSources {
public:
    Problems problems;

    void add(std::string_view text, std::string file) {
        // A later text with the same name replaces the outline, but not an object already made
        // from the earlier one.
        for (auto& node : parseOutline(text, file, problems))
            nodes_[node.name] = std::make_shared<Source>(Source{node, file});
    }
    void addFile(const std::string& file) {
        std::stringstream text;
        text << std::ifstream(file).rdbuf();
        add(text.str(), file);
    }
    std::shared_ptr<const Source> source(std::string_view name) override {
        auto found = nodes_.find(std::string(name));
        return found == nodes_.end() ? nullptr : found->second;
    }
    Ref<Object> find(std::string_view kind, std::string_view name) override {
        if (kind != "template") return nullptr;
        // The reference stays valid while the reader adds other templates, because a std::map does
        // not move its entries. An unknown name leaves a null entry, which is tried again at the
        // next request.
        auto& made = made_[std::string(name)];
        if (auto text = source(name); text && !made)
            made = TemplateReader(*this, problems).readTemplate(text->node, text->file);
        return made;
    }
    Ref<SceneObject> make(std::string_view name) { return find("template", name).as<SceneObject>(); }

private:
    std::map<std::string, std::shared_ptr<const Source>> nodes_;
    std::map<std::string, Ref<SceneObject>> made_;
};

}
