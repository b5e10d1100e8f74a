#pragma once
#include "engine/content/TemplateReader.h"
#include <map>

namespace engine {

// Templates straight from texts, without a package: for tools and tests.
class TextTemplates : public TemplateSources {
public:
    explicit TextTemplates(Problems& problems) : problems_(problems) {}

    void add(std::string_view text, const std::string& file);
    void addFile(const std::string& file);
    void addFolder(const std::string& folder);  // all .txt files in it
    Ref<SceneObject> make(std::string_view name);
    std::vector<std::string> names() const;

    std::shared_ptr<const Source> source(std::string_view name) override;
    Ref<Object> find(std::string_view kind, std::string_view name) override;

private:
    Problems& problems_;
    std::map<std::string, std::shared_ptr<const Source>, std::less<>> sources_;
    std::map<std::string, Ref<SceneObject>, std::less<>> made_;
};

}
