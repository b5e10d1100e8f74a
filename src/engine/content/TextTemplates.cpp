/*
 * Keeps templates as outlines by name, read from strings, files or folders, and makes each into an
 * object when it is first asked for. It is its own TemplateSources, so the reader it starts comes
 * back here for bases and references.
 */
#include "engine/content/TextTemplates.h"
#include <filesystem>
#include <fstream>
#include <sstream>

namespace engine {

void TextTemplates::add(std::string_view text, const std::string& file) {
    // A later template replaces an earlier one of the same name.
    for (auto& node : parseOutline(text, file, problems_))
        if (node.object) sources_[node.name] = std::make_shared<Source>(Source{node, file});
}

void TextTemplates::addFile(const std::string& file) {
    std::ifstream in(file);
    std::stringstream text;
    text << in.rdbuf();
    if (!in) problems_.add(file, 0, "cannot be read");
    add(text.str(), file);
}

void TextTemplates::addFolder(const std::string& folder) {
    // A folder is listed in no fixed order; the set sorts the paths, so the same file wins each
    // time when names clash.
    std::set<std::string> files;
    for (auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".txt") files.insert(entry.path().string());
    for (auto& file : files) addFile(file);
}

std::shared_ptr<const TemplateSources::Source> TextTemplates::source(std::string_view name) {
    auto found = sources_.find(name);
    return found == sources_.end() ? nullptr : found->second;
}

Ref<SceneObject> TextTemplates::make(std::string_view name) {
    if (auto made = made_.find(name); made != made_.end()) return made->second;
    auto text = source(name);
    if (!text) return nullptr;
    // Stored before the object is built, so two templates that refer to each other end in made_
    // instead of an endless recursion.
    auto keep = [&](const Ref<SceneObject>& object) { made_[std::string(name)] = object; };
    return TemplateReader(*this, problems_).readTemplate(text->node, text->file, keep);
}

std::vector<std::string> TextTemplates::names() const {
    std::vector<std::string> all;
    for (auto& [name, source] : sources_) all.push_back(name);
    return all;
}

Ref<Object> TextTemplates::find(std::string_view kind, std::string_view name) {
    return kind == "template" ? Ref<Object>(make(name)) : nullptr;
}

}
