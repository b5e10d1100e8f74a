#pragma once
#include "engine/draw/MeshData.h"
#include <glm/mat3x3.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <span>

namespace engine {

// Adds simple shapes to a mesh, with the place, colour and material that are set.
// Far away nobody sees bevels, and round things need fewer sides: `coarse` counts the steps from the finest.
class ShapeBuilder {
public:
    explicit ShapeBuilder(MeshData& mesh, int coarse = 0) : mesh_(mesh), coarse_(coarse) {}

    void setPlace(const glm::mat4& place);
    const glm::mat4& place() const { return place_; }
    Color color;
    Material material;
    uint8_t part = 0;

    // The corners may come in any order: the normals say which side is outside.
    void triangle(const glm::vec3 (&at)[3], const glm::vec3 (&normals)[3]);
    void triangle(const glm::vec3 (&at)[3], const glm::vec3 (&normals)[3], const Color (&colors)[3],
                  const uint8_t* parts = nullptr);  // of each corner; else `part`
    void triangle(glm::vec3 a, glm::vec3 b, glm::vec3 c, glm::vec3 normal);

    // Taper: width and depth at the top, as a part of those at the foot.
    void box(glm::vec3 size, float bevel, glm::vec2 taper);
    // Around the y axis.
    void tube(float radius, float length, float bevel);
    // Points are a distance from the axis and a height. Faces look away from the axis, unless it is `hollow`:
    // then to the right of the outline's way, so that a wall which goes up and comes down again has an
    // inside.
    void turned(std::span<const glm::vec2> outline, int around, bool hollow = false);
    void ball(glm::vec3 radius);
    void ring(float radius, float thickness);  // stands upright, seen along z
    void rock(glm::vec3 radius, int seed);
    void spire(glm::vec3 size, int seed);  // a needle of rock; size: radius, height, radius
    // An outline in x and y, cut from a thick sheet.
    void plate(std::span<const glm::vec2> outline, float thickness, float bevel);
    void star(float radius, float inner, float height, float thickness);  // seen along z
    void leaf(float length, float width, float droop);                    // grows along z
    // A chain around its wheels, along z. Every few links look alike, and the shader lets the pattern run.
    void track(float width, float radius, float length);
    static constexpr int LinkPattern = 4;

    void sandbags(int count, int rows);  // a wall along x

    // How many sides something round of this radius needs here; `finest` if it is large and near.
    int sides(float radius, int finest) const;

private:
    void flatFace(std::span<const glm::vec3> corners);
    void turnedSmooth(std::span<const glm::vec2> outline, int sides);

    MeshData& mesh_;
    int coarse_;
    glm::mat4 place_{1};
    glm::mat3 normals_{1};
};

}
