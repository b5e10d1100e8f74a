#pragma once
#include "engine/draw/GpuMesh.h"
#include "engine/draw/Stage.h"

namespace engine {

class Program;
struct View;
struct Quality;

// Draws the models of a stage. All copies of a mesh go out in one call: the places of their parts, colours
// and so on lie in a picture of numbers that the shaders read.
class ThingDrawer {
public:
    ThingDrawer();

    // Chooses what each view sees and how fine, and hands the numbers to the device. `lamps` are balls of
    // light.
    void prepare(const Stage& stage, const View& view, int pictureHeight, float aspect,
                 const glm::mat4& toShadow, float detail, std::span<const glm::vec4> lamps = {});

    enum class Pass { Solid, Lit, Land, SeenThrough, Shadow, Mirror, Water };  // a lamp reaches what is lit
    // The program must be in use; the numbers are on texture unit `unit`.
    void draw(Pass pass, const Program& program, int unit);
    bool has(Pass pass) const { return !groups_[int(pass)].empty(); }
    size_t triangles() const { return triangles_; }  // drawn since `prepare`
    int drawCalls() const { return drawCalls_; }

private:
    static constexpr int Passes = 7;
    struct Item {  // one copy of a mesh
        const GpuMesh* mesh;
        int block;  // where its numbers begin
        float distance;
    };
    struct Group {
        const GpuMesh* mesh;
        int first, count;
        float distance;  // of the nearest copy
    };
    void addThing(const Stage& stage, const Stage::Placed& thing, const View& view, const glm::mat4& toScreen,
                  const glm::mat4& toShadow, float pixelsAtOne, float detail);
    int addBlock(const glm::mat4& place, const glm::mat4* parts, size_t count, const Surface& surface,
                 float grain);
    void group(Pass pass);
    void upload();

    std::span<const glm::vec4> lamps_;  // while preparing
    std::vector<glm::vec4> numbers_;
    std::vector<Item> items_[Passes];
    std::vector<Group> groups_[Passes];
    GlHandle texture_;
    int rows_ = 0;
    size_t triangles_ = 0;
    int drawCalls_ = 0;
};

}
