/*
 * Opens packages, loads scenes from them and lets go of loaded objects that nobody uses any more.
 * Work for later is queued as a Loading, and the loader runs in the world's Results phase. Loaded
 * objects stay on the list of their package, or on `left_` once it is closed without them, until
 * they are destroyed or a sweep finds them unused. One Assets may exist at a time, and it needs
 * the World from its making to its end.
 */
#include "engine/assets/Assets.h"
#include "core/References.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"

namespace engine {

static Assets* current = nullptr;

Assets& Assets::get() {
    if (!current) throw Fault("there are no assets");
    return *current;
}

static std::unique_ptr<PackageFile> readPackage(const std::filesystem::path& file) {
    // Without a path there is an empty package, so builtIn_ is set in either case.
    if (file.empty()) return std::make_unique<PackageFile>(PackageFile::write("built-in", {}));
    auto bytes = readFile(file);
    if (!bytes) throw BadPackage(file.string() + " cannot be read");
    return std::make_unique<PackageFile>(std::move(*bytes));
}

Assets::Assets(const std::filesystem::path& builtIn) :
    builtIn_(make<Package>(readPackage(builtIn))), step_([this] { loader_.run(); }) {
    if (current) throw Fault("there are assets already");
    current = this;
    World::get().addToPhase(Phase::Results, step_);
}

static void destroyLoaded(const Ref<Object>& object) {
    if (auto thing = object.as<SceneObject>())
        World::get().destroyNow(thing);
    else if (object)
        object->setGone();
}

Assets::~Assets() {
    // closed() takes packages out of packages_, so the loop walks a copy.
    for (auto packages = packages_; auto& package : packages) package->unload(true);
    builtIn_->unload(true);
    World::get().removeFromPhase(Phase::Results, step_);
    for (auto& object : left_) destroyLoaded(object);
    current = nullptr;
}

Ref<Package> Assets::open(const Bytes& bytes) {
    return open({bytes.span().begin(), bytes.span().end()}, "package");
}

Ref<Package> Assets::open(std::vector<uint8_t> bytes, std::string_view from) {
    std::unique_ptr<PackageFile> file;
    if (!guarded(from, [&] { file = std::make_unique<PackageFile>(std::move(bytes)); })) return nullptr;
    // The same name and checksum give the package that is already open; the same name with another
    // checksum opens beside it.
    for (auto& package : packages_)
        if (package->name() == Text(file->name()) && package->checksum() == file->checksum()) return package;
    packages_.push_back(make<Package>(std::move(file)));
    return packages_.back();
}

Ref<PackageLoading> Assets::openLater(const std::filesystem::path& file) {
    auto loading = make<PackageLoading>(file);
    start(loading);
    return loading;
}

size_t PackageLoading::step() {
    finish();
    auto bytes = readFile(file_);
    if (!bytes) {
        Log::error(file_.string() + " cannot be read");
        return 1;
    }
    size_t size = bytes->size();
    package_ = Assets::get().open(std::move(*bytes), file_.string());
    return size + 1;
}

// ---- letting go

void Assets::closed(Package& package, bool withLoaded) {
    for (auto& object : package.loaded_) {
        if (withLoaded)
            destroyLoaded(object);
        else if (object)
            left_.push_back(object);
    }
    // This comes last, as packages_ may hold the last reference to the package whose list is read
    // above.
    std::erase_if(packages_, [&](auto& p) { return p.identity() == &package; });
}

// Whether nobody but its package refers to a template. References inside the tree do not count.
static bool isUnused(SceneObject& top) {
    std::vector<SceneObject*> objects{&top};
    std::unordered_set<Object*> tree;
    // The list grows while it is walked, hence the index.
    for (size_t i = 0; i < objects.size(); ++i) {
        tree.insert(objects[i]);
        for (auto& component : objects[i]->components()) tree.insert(component.evenIfGone());
        for (auto& child : objects[i]->children()) objects.push_back(child.evenIfGone());
    }
    size_t owners = 0, known = tree.size();  // each is held once by its parent, its object or the package
    for (auto* thing : tree) owners += thing->header().owners;
    for (auto* object : objects)
        for (auto& component : object->components())
            for (auto* type = &component->type(); type; type = type->base)
                visitReferences(type->members, component.get(),
                                [&](Object& o) { known += tree.contains(&o); });
    // A top with one child and one component has 3 owners, and `known` is 3. If the component
    // refers to the child, both are 4. A reference from outside makes 5 owners against 4, and the
    // template stays. A reference in a field that the member tables do not list counts as one from
    // outside.
    return owners <= known;
}

static bool drop(Ref<Object>& object) {
    if (!object) return false;
    auto* top = dynamic_cast<SceneObject*>(object.get());
    // An asset is held once by its list; more owners mean that something still uses it.
    if (top ? !isUnused(*top) : object->header().owners > 1) return false;
    if (top) destroyLoaded(object);  // its parts may refer to each other
    // The slot stays in its list, empty, so that the loops over the list remain valid.
    object = nullptr;
    return true;
}

std::vector<std::vector<Ref<Object>>*> Assets::shelves() {
    std::vector<std::vector<Ref<Object>>*> all{&left_, &builtIn_->loaded_};
    for (auto& package : packages_) all.push_back(&package->loaded_);
    return all;
}

void Assets::eachLoaded(const std::function<void(Object&)>& visit) {
    for (auto* objects : shelves())
        for (auto& object : *objects)
            if (object) visit(*object);
}

void Assets::sweepNow() {
    auto all = shelves();
    // What is dropped may have been the last user of something else.
    for (bool again = true; again;) {
        // Another round follows only if this one dropped something, so the loop ends. A picture
        // that comes before its last user in the lists goes in the second round.
        again = false;
        for (auto* objects : all)
            for (auto& object : *objects) again |= drop(object);
    }
    // The lists of packages keep their empty slots, so whoever walks them must check for null.
    std::erase_if(left_, [](auto& object) { return !object; });
}

namespace {
class Sweep : public Loading {
    size_t step() override {
        finish();
        Assets::get().sweepNow();
        return 1;
    }
};
}

Ref<Loading> Assets::sweep() {
    auto sweep = make<Sweep>();
    start(sweep);
    return sweep;
}

// ---- scenes

static Package* packageWithScene(std::string_view name) {
    auto& assets = Assets::get();
    // A built-in scene wins over one of the same name in a package; packages follow in the order
    // they were opened.
    if (assets.builtIn().source("scene", name)) return &assets.builtIn();
    for (auto& package : assets.openPackages())
        if (package->source("scene", name)) return package.get();
    return nullptr;
}

Ref<SceneLoading> Assets::loadScene(Text name) {
    auto loading = make<SceneLoading>(std::move(name));
    start(loading);
    return loading;
}

size_t SceneLoading::step() {
    // The package is looked up anew in each step, so if it closes while the scene waits, the
    // loading ends with this error.
    Package* package = packageWithScene(name_.view());
    if (!package) {
        Log::error("there is no scene " + name_.str());
        finish();
        return 1;
    }
    setProgress(0.9f);
    ready_ = true;
    // The loading waits at 0.9, giving 0 for each step, until it is allowed to go on; the scene
    // changes after that.
    if (!allowed_) return 0;
    finish();
    World::get().changeScene(name_, [&] { package->build(package->find("scene", name_.view())); });
    return package->source("scene", name_.view())->bytes.size() + 1;
}

}
