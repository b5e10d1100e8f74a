/*
 * Turns one line of a model's text into geometry. readShape finds the reader for the kind in a
 * table; the reader takes its fields from line.in over defaults, skips shapes that would be too
 * small where that is checked, and calls the builder in line.out. The builder must already stand
 * at line.place, since only a changed axis or a turned shape sets its place here.
 */
#include "engine/draw/ShapeReader.h"
#include "engine/draw/FieldReader.h"
#include "engine/draw/ShapeBuilder.h"
#include <glm/gtc/matrix_transform.hpp>

namespace engine {

using glm::vec2, glm::vec3;

namespace {

bool tooSmall(const ShapeLine& line, vec3 size) {
    // The first column alone gives the scale, so the place is taken to stretch evenly. A largest
    // side of .2 under a scale of 2 counts as .4.
    return std::max({size.x, size.y, size.z}) * glm::length(vec3(line.place[0])) < line.smallest;
}

vec3 sizeOf(const ShapeLine& line) {
    vec3 size(1);
    line.in.triple("size", size);
    return size;
}

// Tubes and turned shapes stand along y unless told otherwise.
void chooseAxis(const ShapeLine& line) {
    // Both turns start from line.place and replace the builder's place: y goes to +x or to +z. For
    // y itself nothing is set.
    constexpr float Quarter = 1.5707963f;
    char axis = 'y';
    line.in.choice("axis", axis, {{"x", 'x'}, {"y", 'y'}, {"z", 'z'}});
    if (axis == 'x') line.out.setPlace(glm::rotate(line.place, -Quarter, vec3(0, 0, 1)));
    if (axis == 'z') line.out.setPlace(glm::rotate(line.place, Quarter, vec3(1, 0, 0)));
}

void box(const ShapeLine& line) {
    vec3 size = sizeOf(line);
    float bevel = 0;
    vec2 taper(1);
    line.in.number("bevel", bevel);
    line.in.pair("taper", taper);
    if (!tooSmall(line, size)) line.out.box(size, bevel, taper);
}

void tube(const ShapeLine& line) {
    vec3 size = sizeOf(line);  // radius, length
    // A thin tube gets less: radius .05 gives .015, and from .1 on it stays at .03.
    float bevel = std::min(.03f, size.x * .3f);
    line.in.number("bevel", bevel);
    chooseAxis(line);
    if (!tooSmall(line, {size.x * 2, size.y, 0})) line.out.tube(size.x, size.y, bevel);
}

void turned(const ShapeLine& line) {
    std::vector<vec2> outline;
    vec3 size = sizeOf(line);  // stretches the outline
    bool hollow = false;
    line.in.points("points", outline);
    line.in.flag("hollow", hollow);
    chooseAxis(line);
    if (outline.size() < 2) return line.in.problem("Turned needs points");
    // Must follow chooseAxis, which would overwrite the stretching. Scaling last also keeps it
    // along the outline's own axes, whichever way the shape lies.
    line.out.setPlace(glm::scale(line.out.place(), size));
    float widest = 0;
    for (vec2 p : outline) widest = std::max(widest, p.x);
    line.out.turned(outline, line.out.sides(widest, 24), hollow);
}

void plate(const ShapeLine& line) {
    std::vector<vec2> outline;
    float thick = .1f, bevel = 0;
    line.in.points("points", outline);
    line.in.number("thick", thick);
    line.in.number("bevel", bevel);
    if (outline.size() < 3) return line.in.problem("Plate needs points");
    vec2 low = outline[0], high = low;
    for (vec2 p : outline) low = glm::min(low, p), high = glm::max(high, p);
    if (!tooSmall(line, {high - low, thick})) line.out.plate(outline, thick, bevel);
}

void ball(const ShapeLine& line) {
    vec3 radius = sizeOf(line);
    if (!tooSmall(line, radius * 2.f)) line.out.ball(radius);
}

void ring(const ShapeLine& line) {
    vec3 size = sizeOf(line);  // radius, thickness
    if (!tooSmall(line, vec3(size.x * 2))) line.out.ring(size.x, size.y);
}

void star(const ShapeLine& line) {
    float inner = .45f, height = .2f, thick = .1f;
    line.in.number("inner", inner);
    line.in.number("height", height);
    line.in.number("thick", thick);
    line.out.star(sizeOf(line).x, inner, height, thick);
}

// Rocks differ by where they stand.
int seedOf(const ShapeLine& line) { return int(line.place[3].x * 7 + line.place[3].z * 13); }
// Only x and z make the seed: at x 1 and z 2 it is 7 + 26 = 33, so a model read again gets the
// same rock.
void rock(const ShapeLine& line) { line.out.rock(sizeOf(line), seedOf(line)); }
void spire(const ShapeLine& line) { line.out.spire(sizeOf(line), seedOf(line)); }

void leaf(const ShapeLine& line) {
    vec3 size = sizeOf(line);  // width, droop, length
    line.out.leaf(size.z, size.x, size.y);
}

void track(const ShapeLine& line) {
    vec3 size = sizeOf(line);  // width, radius, length
    line.out.track(size.x, size.y, size.z);
}

void bags(const ShapeLine& line) {
    vec3 size = sizeOf(line);  // bags in the lowest row, rows
    // Fractions are cut off: 3.9 bags become 3.
    line.out.sandbags(int(size.x), int(size.y));
}

constexpr std::pair<std::string_view, void (*)(const ShapeLine&)> Shapes[] = {
    {"Box", box},   {"Tube", tube}, {"Turned", turned}, {"Plate", plate}, {"Ball", ball},   {"Ring", ring},
    {"Star", star}, {"Rock", rock}, {"Spire", spire},   {"Leaf", leaf},   {"Track", track}, {"Bags", bags}};

}

// True means only that the kind is known, even if its reader left the shape out or reported a
// problem. Names must match exactly, capitals included.
bool readShape(std::string_view kind, const ShapeLine& line) {
    for (auto& [name, read] : Shapes)
        if (name == kind) return read(line), true;
    return false;
}

}
