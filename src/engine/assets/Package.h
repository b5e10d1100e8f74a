#pragma once
#include "engine/assets/Asset.h"
#include "engine/assets/Loading.h"
#include "engine/assets/PackageFile.h"
#include <memory>
#include <unordered_map>

namespace engine {

class AssetLoading;

// An open package of assets. Each asset is made when it is first asked for, and is the same one from then on.
// The built-in assets are a package too; their names are paths: "Sprite/Item/Gold".
class Package : public Object {
public:
    explicit Package(std::unique_ptr<PackageFile> file);

    Text name() const { return file_->name(); }
    uint32_t checksum() const { return file_->checksum(); }
    bool isOpen() const { return open_; }

    // Null when the package has no asset of this kind and name. One that stands without a folder answers to
    // any: "UI/Layers/E_LSplash" finds E_LSplash.
    template <class T> Ref<T> load(std::string_view name) {
        return load(T::assetKind, name).template as<T>();
    }
    Ref<Object> load(std::string_view kind, std::string_view name) { return load(find(kind, name)); }
    // All assets of a kind, in the order of the package; of a built-in folder only: "Sprite/Map/".
    template <class T> List<Ref<T>> loadAll(std::string_view folder = "") {
        auto all = List<Ref<T>>::empty();
        for (int entry : findAll(T::assetKind, folder))
            if (auto asset = load(entry).template as<T>()) all.add(asset);
        return all;
    }
    // The same over frames.
    template <class T> Ref<AssetLoading> loadLater(std::string_view name) {
        return startLoading({find(T::assetKind, name)});
    }
    template <class T> Ref<AssetLoading> loadAllLater(std::string_view folder = "") {
        return startLoading(findAll(T::assetKind, folder));
    }

    // What an asset is made from, null when there is none; for those who make something else of it.
    const PackageEntry* source(std::string_view kind, std::string_view name) const;

    std::vector<Text> names(std::string_view kind) const;  // in the order of the package

    // Closes the package. What was loaded from it stays alive where it is used, or is destroyed too:
    // references to it read null.
    void unload(bool withLoaded);

private:
    friend class Assets;
    friend class AssetLoading;
    friend class SceneLoading;
    int find(std::string_view kind, std::string_view name) const;  // an entry, or -1
    std::vector<int> findAll(std::string_view kind, std::string_view folder) const;
    Ref<Object> load(int entry);
    Ref<Object> build(int entry);
    Ref<AssetLoading> startLoading(std::vector<int> entries);

    std::unique_ptr<PackageFile> file_;
    std::unordered_map<std::string, int> index_;  // by kind and name
    std::vector<Ref<Object>> loaded_;             // by entry
    std::vector<bool> tried_;                     // bad content is reported once
    bool open_ = true;

public:
    // ---- not used by the game
    int loadedCount() const;  // of assets that are made and not yet let go
};

// One or all assets of a package, made over several frames.
class AssetLoading : public Loading {
public:
    AssetLoading(Ref<Package> package, std::vector<int> entries) :
        package_(std::move(package)), entries_(std::move(entries)) {}

    template <class T> Ref<T> asset() const {
        return loaded_.empty() ? nullptr : loaded_[0].template as<T>();
    }
    template <class T> List<Ref<T>> assets() const {
        auto all = List<Ref<T>>::empty();
        for (auto& object : loaded_)
            if (auto asset = object.template as<T>()) all.add(asset);
        return all;
    }

protected:
    size_t step() override;

private:
    Ref<Package> package_;
    std::vector<int> entries_;
    std::vector<Ref<Object>> loaded_;
};

}
