/*
 * Keeps a table from the names of kinds to the functions that make such assets, and resolves what
 * the source of an asset refers to.
 */
#include "engine/assets/Asset.h"
#include "engine/assets/Assets.h"
#include <map>

namespace engine {

static auto& makers() {
    // Created at first use, since static AssetKind objects in other sources may register before
    // the statics here are set up.
    static std::map<std::string, AssetMaker, std::less<>> all;
    return all;
}

AssetKind::AssetKind(const char* name, AssetMaker make) { makers()[name] = make; }

AssetMaker AssetKind::find(std::string_view name) {
    auto found = makers().find(name);
    return found == makers().end() ? nullptr : found->second;
}

std::vector<Outline> AssetSource::outline() const { return parseOutline(text(), file, problems, line); }

Ref<Object> AssetSource::find(std::string_view kind, std::string_view name) const {
    // Its own package comes first, so it can replace a built-in asset of the same name.
    auto own = package.load(kind, name);
    return own ? own : resources().load(kind, name);
}

static const AssetKind textKind("text", [](const AssetSource& source) -> Ref<Object> {
    auto asset = make<TextAsset>();
    asset->bytes = Bytes::from(source.bytes);
    return asset;
});

}
