/*
 * Works out the houses for the maps of the configuration from their own scenes. Models are
 * gathered first, because a scene names its solid models and Scene::read looks them up while it
 * walks the object tree. That walk yields the terrain and a list of turret places, from which
 * layOutField fills in the map. A Fault in one map is added to the problems, and the next map goes
 * on.
 */
#include "survey/Survey.h"
#include "config/model/Battle.h"
#include "config/model/GameConfig.h"
#include "config/model/Maps.h"
#include "engine/draw/Model.h"
#include "engine/files/Files.h"
#include "survey/Field.h"

namespace survey {

namespace fs = std::filesystem;
using core::Outline;

static std::vector<Outline> outlineOf(const fs::path& file, core::Problems& problems) {
    auto bytes = engine::readFile(file).value_or(std::vector<uint8_t>());
    return core::parseOutline({reinterpret_cast<char*>(bytes.data()), bytes.size()}, file.string(), problems);
}

static const Outline::Field* fieldOf(const Outline& object, std::string_view component,
                                     std::string_view key) {
    auto found = std::ranges::find(object.nodes, component, &Outline::name);
    return found == object.nodes.end() ? nullptr : found->find(key);
}

static Vec3 vectorOf(const Outline::Field* field) {
    Vec3 v(0);
    // Numbers that are missing stay 0: "5,2" gives (5, 2, 0).
    if (field) std::sscanf(field->value.c_str(), "%f,%f,%f", &v.x, &v.y, &v.z);
    return v;
}

namespace {

// The places keep the order of the walk, parents before children, and TurretIndex counts in it, so
// moving objects in the scene can renumber them.
struct Scene {
    Terrain terrain;
    std::vector<TurretPlace> places;

    // Solid models and the places' parents stand at the origin. What stands there in a later region is
    // counted, too: the houses suit both.
    void read(const std::vector<Outline>& objects, const engine::ModelShelf& models) {
        for (auto& object : objects) {
            if (object.base == "TurretPlace")
                places.push_back({vectorOf(fieldOf(object, "Object", "at")),
                                  vectorOf(fieldOf(object, "Object", "turn")).y});
            else if (fieldOf(object, "MeshCollider", "model"))
                for (auto* component : {"MeshCollider", "LaterModel"})
                    if (auto* solid = fieldOf(object, component, "model"))
                        if (auto model = models.find(solid->value)) terrain.add(*model);
            read(object.nodes, models);
        }
    }
};

}

void surveyMaps(const fs::path& content, game::GameConfig& config, core::Problems& problems) {
    engine::ModelShelf models;
    std::map<std::string, fs::path> sceneFiles;
    for (auto& file : fs::recursive_directory_iterator(content / "models"))
        if (file.is_regular_file()) models.add(outlineOf(file, problems), file.path().string());
    // Scenes are keyed by file name without extension, so of two with the same name the one found
    // later replaces the other.
    for (auto& file : fs::recursive_directory_iterator(content / "packages"))
        if (file.path().parent_path().filename() == "scenes") sceneFiles[file.path().stem()] = file;

    // Maps with the same name share one Scene, which is read once.
    std::map<std::string, Scene> scenes;
    for (auto& map : config.BattleConfig->MapConfigs) {
        auto file = sceneFiles.find(map->Name.str());
        if (file == sceneFiles.end()) continue;
        auto [scene, isNew] = scenes.try_emplace(file->first);
        if (isNew) scene->second.read(outlineOf(file->second, problems), models);
        try {
            // The cast turns -1 into a huge number, so negative indices are caught too.
            if (size_t(map->TurretIndex) >= scene->second.places.size())
                throw core::Fault("it is not in the scene");
            layOutField(scene->second.terrain, scene->second.places[size_t(map->TurretIndex)], *map);
        } catch (const core::Fault& lack) {
            // Kinds laid out before the Fault keep their new houses; the rest of the map stays as
            // it was.
            problems.add(file->second.string(), 1,
                         "turret place " + std::to_string(map->TurretIndex) + ": " + lack.what());
        }
    }
}

}
