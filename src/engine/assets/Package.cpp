/*
 * Finds the assets of a package and makes them on demand. index_ leads from kind and name to the
 * number of an entry, and loaded_ and tried_ run parallel to the entries. Loading at once and over
 * frames both end in load(int), which calls build at most once until the asset is let go.
 */
#include "engine/assets/Package.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"

namespace engine {

static std::string keyOf(std::string_view kind, std::string_view name) {
    return std::string(kind).append(":").append(name);
}

Package::Package(std::unique_ptr<PackageFile> file) :
    file_(std::move(file)), loaded_(file_->entries().size()), tried_(file_->entries().size()) {
    int i = 0;
    // When a key comes twice the first entry keeps it, and the count still moves on with the
    // entries.
    for (auto& entry : file_->entries()) index_.emplace(keyOf(entry.kind, entry.name), i++);
}

int Package::find(std::string_view kind, std::string_view name) const {
    auto found = index_.find(keyOf(kind, name));
    if (found != index_.end()) return found->second;
    size_t folder = name.rfind('/');
    // All folders are dropped at once, so after "A/B/C" only "C" is tried, not "B/C".
    return folder == name.npos ? -1 : find(kind, name.substr(folder + 1));
}

std::vector<int> Package::findAll(std::string_view kind, std::string_view folder) const {
    std::vector<int> all;
    auto& entries = file_->entries();
    for (size_t i = 0; i < entries.size(); ++i)
        if (entries[i].kind == kind && entries[i].name.starts_with(folder)) all.push_back(int(i));
    return all;
}

const PackageEntry* Package::source(std::string_view kind, std::string_view name) const {
    int entry = open_ ? find(kind, name) : -1;
    return entry < 0 ? nullptr : &file_->entries()[size_t(entry)];
}

Ref<Object> Package::load(int entry) {
    if (entry < 0 || !open_) return nullptr;
    auto i = size_t(entry);
    if (!loaded_[i] && !tried_[i]) {
        tried_[i] = true;  // while it is made, too: an asset that needs itself finds nothing
        loaded_[i] = build(entry);
        // Stays true only after a failure, so an asset that was let go can be made again, while a
        // bad one is not.
        tried_[i] = loaded_[i] == nullptr;
    }
    return loaded_[i];
}

Ref<Object> Package::build(int entry) {
    auto& e = file_->entries()[size_t(entry)];
    AssetMaker make = AssetKind::find(e.kind);
    if (!make) {
        Log::error(std::string(e.file) + ": nothing here reads assets of the kind " + std::string(e.kind));
        return nullptr;
    }
    Problems problems;
    // Lets the maker show its object before it is finished, so that content which refers back to
    // it finds it through load.
    auto announce = [&](Ref<Object> object) { loaded_[size_t(entry)] = std::move(object); };
    AssetSource source{e.name, e.file, int(e.line), e.bytes, *this, problems, announce};
    Ref<Object> object;
    guarded(std::string(e.file) + ":" + std::to_string(e.line), [&] { object = make(source); });
    for (auto& line : problems.lines()) Log::error(line);
    // "Sprite/Item/Gold" is named "Gold"; without a slash, npos + 1 is 0 and the whole name stays.
    if (auto asset = object.as<Asset>()) asset->setName(e.name.substr(e.name.rfind('/') + 1));
    return object;
}

std::vector<Text> Package::names(std::string_view kind) const {
    std::vector<Text> names;
    for (auto& entry : file_->entries())
        if (entry.kind == kind) names.push_back(entry.name);
    return names;
}

int Package::loadedCount() const {
    return int(std::count_if(loaded_.begin(), loaded_.end(), [](auto& object) { return bool(object); }));
}

void Package::unload(bool withLoaded) {
    if (!open_) return;
    open_ = false;
    // Comes before the clearing, while the loaded objects can still be reached through the
    // package.
    Assets::get().closed(*this, withLoaded);
    loaded_.clear();
}

Ref<AssetLoading> Package::startLoading(std::vector<int> entries) {
    auto loading = core::make<AssetLoading>(Ref<Package>(this), std::move(entries));
    Assets::get().start(loading);
    return loading;
}

size_t AssetLoading::step() {
    // Starts at 1 because Loader stops stepping for this frame at 0: a missing or empty entry must
    // not hold up the rest.
    size_t read = 1;
    if (loaded_.size() < entries_.size()) {
        int entry = entries_[loaded_.size()];
        if (entry >= 0) read += package_->file_->entries()[size_t(entry)].bytes.size();
        loaded_.push_back(package_->load(entry));
        // The + 1 keeps progress below 1 until it is done: the last of three entries gives 0.75.
        setProgress(float(loaded_.size()) / float(entries_.size() + 1));
    }
    if (loaded_.size() == entries_.size()) finish();
    return read;
}

}
