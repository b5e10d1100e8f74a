// How the entries of packages become templates, scenes, pictures and movements.
#include "engine/assets/Assets.h"
#include "engine/content/TemplateReader.h"
#include "engine/draw/Picture.h"
#include "engine/motion/StateMachine.h"
#include "engine/ui/DrawnSprite.h"

namespace engine {

namespace {

// Templates refer to what lies in their own package, and to all that is built in.
class PackageSources : public TemplateSources {
public:
    // Keeps a reference, so the AssetSource must outlive this object; the makers below hold it on
    // their stack for one read.
    explicit PackageSources(const AssetSource& source) : source_(source) {}

    std::shared_ptr<const Source> source(std::string_view name) override {
        // The package is asked first, so its own template hides a built-in one of the same name.
        auto* entry = source_.package.source("template", name);
        if (!entry) entry = resources().source("template", name);
        if (!entry) return nullptr;
        std::string_view text(reinterpret_cast<const char*>(entry->bytes.data()), entry->bytes.size());
        // The entry's line goes along so that problems can be placed in the source file rather
        // than in the entry.
        auto nodes = parseOutline(text, entry->file, source_.problems, int(entry->line));
        return std::make_shared<Source>(Source{std::move(nodes.at(0)), std::string(entry->file)});
    }
    Ref<Object> find(std::string_view kind, std::string_view name) override {
        return source_.find(kind, name);
    }

private:
    const AssetSource& source_;
};

// The reader calls the lambda as soon as the top object exists, still without children and
// components. What is loaded while the template is being built can then already refer to it.
Ref<Object> makeTemplate(const AssetSource& source) {
    PackageSources sources(source);
    return TemplateReader(sources, source.problems)
        .readTemplate(source.outline().at(0), source.file,
                      [&](const Ref<SceneObject>& made) { source.announce(made); });
}

// The objects go straight into the world, so there is no single asset to hand back and the result
// is null.
Ref<Object> makeScene(const AssetSource& source) {
    PackageSources sources(source);
    auto nodes = source.outline();
    TemplateReader(sources, source.problems).readScene(nodes, source.file);
    return nullptr;
}

Ref<Object> makePicture(const AssetSource& source) {
    // Text is a drawing described by an outline; a file with another ending is handed to Picture
    // as the bytes of an image.
    if (!source.file.ends_with(".txt")) return make<Sprite>(Picture::fromFile(source.bytes));
    return DrawnSprite::read(source.outline().at(0), source.file, source.problems);
}

Ref<Object> makeClip(const AssetSource& source) {
    return MotionClip::read(source.outline().at(0), source.file, source.problems);
}

Ref<Object> makeClipSet(const AssetSource& source) {
    auto set = make<ClipSet>();
    auto nodes = source.outline();
    // In a field such as Walk=Limp, the key is the clip to replace and the value is the one played
    // instead.
    for (auto& line : nodes.at(0).nodes)
        for (auto& [name, other, quoted, bare] : line.fields) {
            // A pair counts when both clips are found. Otherwise the problem names the missing
            // one: Limp if Walk was found, else Walk, even if both are missing.
            auto clip = source.find<MotionClip>(name), instead = source.find<MotionClip>(other);
            if (clip && instead)
                set->instead.push_back({clip, instead});
            else
                source.problems.add(source.file, line.line, "there is no clip " + (clip ? other : name));
        }
    return set;
}

Ref<Object> makeMachine(const AssetSource& source) {
    return StateMachine::read(source.outline().at(0), source.file, source.problems,
                              [&](std::string_view name) { return source.find<MotionClip>(name); });
}

const AssetKind kinds[] = {{"template", makeTemplate}, {"scene", makeScene},     {"picture", makePicture},
                           {"clip", makeClip},         {"clipset", makeClipSet}, {"machine", makeMachine}};

}

}
