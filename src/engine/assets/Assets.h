#pragma once
#include "engine/assets/Package.h"
#include <filesystem>

namespace engine {

class PackageLoading;
class SceneLoading;

// What content gives to the running game: the built-in assets, the open packages, the scenes.
class Assets {
public:
    // From the file of built-in assets; without one there are none.
    explicit Assets(const std::filesystem::path& builtIn = {});
    ~Assets();
    Assets(const Assets&) = delete;
    static Assets& get();

    Package& builtIn() const { return *builtIn_; }

    // Opens a package, at once or over frames. An open one gives the same object again: game code forgets
    // packages without closing them. Null, with a line in the log, when the bytes are none.
    Ref<Package> open(const Bytes& bytes);
    Ref<PackageLoading> openLater(const std::filesystem::path& file);
    const std::vector<Ref<Package>>& openPackages() const { return packages_; }

    // Loads a scene in the background and then changes to it.
    Ref<SceneLoading> loadScene(Text name);

    // Lets go of what was loaded and is no longer used anywhere: in a later frame, or at once.
    Ref<Loading> sweep();
    void sweepNow();
    void eachLoaded(const std::function<void(Object&)>& visit);

private:
    friend class Package;
    friend class PackageLoading;
    Ref<Package> open(std::vector<uint8_t> bytes, std::string_view from);
    std::vector<std::vector<Ref<Object>>*> shelves();  // all places where loaded things are kept
    void closed(Package& package, bool withLoaded);
    void start(const Ref<Loading>& loading) { loader_.start(loading); }

    Ref<Package> builtIn_;
    std::vector<Ref<Package>> packages_;
    std::vector<Ref<Object>> left_;  // loaded from packages that are closed
    Loader loader_;
    Action<void()> step_;
};

class PackageLoading : public Loading {
public:
    explicit PackageLoading(std::filesystem::path file) : file_(std::move(file)) {}
    const Ref<Package>& package() const { return package_; }  // null when it could not be opened

protected:
    size_t step() override;

private:
    std::filesystem::path file_;
    Ref<Package> package_;
};

class SceneLoading : public Loading {
public:
    explicit SceneLoading(Text name) : name_(std::move(name)) {}
    // Until this is allowed, the old scene stays and progress remains below 1.
    void allowActivation(bool allow) { allowed_ = allow; }
    bool isReady() const { return ready_; }  // only activation is missing

protected:
    size_t step() override;

private:
    Text name_;
    bool allowed_ = true, ready_ = false;
};

// Shorthands of game code.
inline Package& resources() { return Assets::get().builtIn(); }

}
