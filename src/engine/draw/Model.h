#pragma once
#include "engine/draw/MeshData.h"
#include <functional>
#include <glm/mat4x4.hpp>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

namespace core {
struct Outline;
class Problems;
}

namespace engine {

class GpuMesh;
class Land;

// A thing put together from simple shapes in content, with named parts that can be moved one by one (a
// turret, a wheel, an arm) and named points (a muzzle, a seat). x right, y up, z forward; metres unless its
// file says otherwise. Works without a device.
class Model {
public:
    struct Part {
        std::string name;
        int parent;      // -1 for the first one, which is the model itself
        glm::mat4 rest;  // where it stands in its parent if nobody moves it
    };
    struct Point {
        std::string name;
        int part;
        glm::vec3 at;
    };
    struct Lamp {
        glm::vec3 at;
        Color color;
        float power, reach;
    };
    static constexpr int Levels = 3;  // from the finest to the one for far away

    ~Model();
    const std::string& name() const { return name_; }
    const std::vector<Part>& parts() const { return parts_; }
    int findPart(std::string_view name) const;  // -1 if there is none
    const std::vector<Point>& points() const { return points_; }
    const Point* findPoint(std::string_view name) const;
    const std::vector<Lamp>& lamps() const { return lamps_; }
    float warmth() const { return warmth_; }  // 0 to 1, as thermal views see it

    // All parts at rest, each as it lies in the model. Whoever moves parts hands the renderer such a list.
    const std::vector<glm::mat4>& restPose() const { return restPose_; }
    // The same from places within their parents.
    void pose(const glm::mat4* inParent, glm::mat4* inModel) const;
    // The last step of a pose: bends soft skins as the parts around them stand. Their pieces are parts
    // without a name.
    void bendSkins(glm::mat4* inModel) const;

    struct Box {
        glm::vec3 low{1e9f}, high{-1e9f};
    };
    const std::vector<Box>& partBoxes() const;  // around what each part is made of, within it

    // At rest.
    glm::vec3 low() const { return low_; }
    glm::vec3 high() const { return high_; }
    // Triangles at rest, three corners each, clockwise from outside: for physics and navigation.
    std::vector<glm::vec3> triangles(int level = 0) const;
    // What stands on its land as things of their own, each drawn only when it is seen and as fine as it
    // needs.
    struct Copy {
        std::shared_ptr<const Model> model;
        glm::mat4 place;
        Color tint;
    };
    const std::vector<Copy>& copies() const { return copies_; }
    const Land* land() const { return land_.get(); }  // its ground, if it has any

    // For the renderer.
    enum Kind { Things, Ground, Water };  // drawn each in its own way
    const MeshData& mesh(int level, Kind kind = Things) const;
    const GpuMesh& gpuMesh(int level, Kind kind) const;
    void warmUp() const;  // makes all of these now
    size_t bytes() const;

private:
    friend class ModelBuilder;
    friend class ModelShelf;
    Model() = default;
    void finish();

    std::string name_;
    struct SkinPiece {  // lies where one part has it, or between there and where another has it
        int part, from, to;
        float share;                   // of the way
        glm::mat4 placeFrom, placeTo;  // in these parts
    };

    std::vector<Part> parts_;
    std::vector<SkinPiece> skin_;
    std::vector<Point> points_;
    std::vector<Lamp> lamps_;
    std::vector<Copy> copies_;
    std::vector<glm::mat4> restPose_;
    mutable std::vector<Box> partBoxes_;
    glm::vec3 low_{0}, high_{0};
    float warmth_ = 0;
    std::unique_ptr<Land> land_;
    std::function<bool(glm::vec3)> isSunk_;  // ground that its sea hides; it is there, but not drawn
    const class ModelShelf* shelf_ = nullptr;
    struct Meshes {
        MeshData of[3];  // by kind
        std::unique_ptr<GpuMesh> onDevice[3];
    };
    mutable std::unique_ptr<Meshes> levels_[Levels];
    Meshes& level(int level) const;
};

// All models, by name. Each is built when it is first asked for.
class ModelShelf {
public:
    ModelShelf();
    ~ModelShelf();
    // Takes the objects among the nodes; each is a model.
    void add(std::vector<core::Outline> nodes, std::string_view file);
    // Null if there is none.
    std::shared_ptr<const Model> find(std::string_view name) const;
    // Models that nobody holds may take so many bytes. Beyond, it lets go of them: the larger, and the longer
    // nobody asked for one, the sooner. They are built again when they are needed.
    void makeRoom(size_t most = 48 << 20) const;
    std::vector<std::string> names() const;
    // What was found wrong so far while building.
    const core::Problems& problems() const { return *problems_; }

private:
    friend class Model;
    friend class ModelBuilder;
    struct Entry {
        std::unique_ptr<core::Outline> outline;
        std::string file;
        mutable std::shared_ptr<const Model> model;
        mutable uint64_t asked = 0;  // when it was asked for: all questions are counted
    };
    const Entry* entry(std::string_view name) const;
    mutable uint64_t asked_ = 0;
    mutable bool hasGrown_ = false;

    std::unordered_map<std::string, Entry> entries_;
    std::unique_ptr<core::Problems> problems_;
};

}
