#pragma once
#include "core/Members.h"
#include "core/Outline.h"
#include "engine/Engine.h"
#include <functional>
#include <span>

namespace engine {

class Package;

// Something that content holds and code refers to: a text, a picture, a sound. (Templates are scene objects.)
// A class of assets names its kind, as packages call it: static constexpr const char* assetKind = "sound";
class Asset : public Object {
public:
    static constexpr Kind refKind = Kind::Asset;
    static const char* refName() { return "Asset"; }

    const Text& name() const { return name_; }
    void setName(Text name) { name_ = std::move(name); }

private:
    Text name_;
};

// What an asset is made from: its entry in a package.
struct AssetSource {
    std::string_view name;
    std::string_view file;  // the content file that it came from, and its first line there
    int line;
    std::span<const uint8_t> bytes;
    Package& package;
    Problems& problems;  // what is wrong goes here; the rest still loads

    std::string_view text() const { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }
    // The nodes of a text in the outline format, with the lines of their file.
    std::vector<Outline> outline() const;
    // What it refers to by name: from its own package, else built in, else null.
    Ref<Object> find(std::string_view kind, std::string_view name) const;
    template <class T> Ref<T> find(std::string_view name) const {
        return find(T::assetKind, name).template as<T>();
    }
    // An asset that others may refer to while it is still being made says so.
    std::function<void(Ref<Object>)> announce;
};

// How assets of a kind are made. The parts of the engine register theirs when the program starts. That of the
// kind "scene" builds the scene's objects in the world and gives null.
using AssetMaker = Ref<Object> (*)(const AssetSource& source);
struct AssetKind {
    AssetKind(const char* name, AssetMaker make);
    static AssetMaker find(std::string_view name);  // null for an unknown kind
};

// A file that content holds as it is.
class TextAsset : public Asset {
public:
    static constexpr const char* assetKind = "text";
    static const char* refName() { return "TextAsset"; }

    Text text() const {
        return {std::string_view(reinterpret_cast<const char*>(&bytes.first()), size_t(bytes.size()))};
    }
    Bytes bytes;
};

}
