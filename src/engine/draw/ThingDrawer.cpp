/*
 * Turns the things of a stage into few draw calls. `prepare` drops what is hidden, out of reach or
 * too small, picks mesh levels and files copies under passes; it then groups them by mesh and
 * uploads one texture of numbers. That texture holds a block per thing, followed by lists that
 * lead from a copy to its block. `draw` sends the groups of one pass, so it needs a `prepare`
 * before it and may run for several passes afterwards.
 */
#include "engine/draw/ThingDrawer.h"
#include "engine/draw/Model.h"
#include "engine/draw/Program.h"
#include "engine/draw/ShapeBuilder.h"
#include "engine/draw/View.h"
#include <GLES3/gl3.h>

namespace engine {

using glm::mat4, glm::vec3, glm::vec4;

namespace {

// Texels in a row of the texture. Number n lies in row n / 1024, column n % 1024: number 2500 is
// in row 2, column 452. Shaders must divide in the same way.
constexpr int RowLength = 1024;
// Radius in pixels below which the next coarser mesh is taken, and below which nothing is drawn.
constexpr float CoarseLandBelow = .8f, CoarseSeaBelow = .6f;  // of the quality's detail
constexpr float FineAbove = 70, MiddleAbove = 22, SeenAbove = .8f;

struct Ball {
    vec3 middle;
    float radius;
};

// Is it outside one side of what the matrix maps to the screen?
bool outside(const mat4& m, const Ball& ball) {
    // glm stores columns first, so a row has to be gathered across all four.
    auto row = [&](int i) { return vec4(m[0][i], m[1][i], m[2][i], m[3][i]); };
    vec4 w = row(3);
    for (int axis = 0; axis < 3; ++axis)
        for (float side : {-1.f, 1.f}) {
            // A point is inside while -w <= x <= w, and likewise for y and z. Each side is thus
            // the row of w plus or minus the row of the axis, as a plane in world space.
            vec4 plane = w + row(axis) * side;
            float length = glm::length(vec3(plane));
            // The plane is not of unit length, so the radius is stretched to match instead of
            // dividing the plane.
            if (glm::dot(vec3(plane), ball.middle) + plane.w < -ball.radius * length) return true;
        }
    // A ball near a corner may pass though it is outside: that costs a needless draw, but nothing
    // visible is lost.
    return false;
}

// Surfaces of small things are uneven on a smaller scale.
float grainFor(float size) { return 1 / std::clamp(size * .16f, .12f, 1.f); }

}

ThingDrawer::ThingDrawer() : texture_(GlHandle::make(GlHandle::Kind::Texture)) {}

// The order matters: all blocks are added first, then the groups append their lists, and `upload`
// comes last because it pads the numbers to whole rows. `lamps` is only viewed, so the caller's
// array must last until this returns.
void ThingDrawer::prepare(const Stage& stage, const View& view, int pictureHeight, float aspect,
                          const mat4& toShadow, float detail, std::span<const vec4> lamps) {
    lamps_ = lamps;
    numbers_.clear();
    for (auto& items : items_) items.clear();
    triangles_ = 0;
    drawCalls_ = 0;
    mat4 toScreen = view.toScreen(aspect);
    // Pixels that one metre covers at distance 1, scaled by detail. With 60 degrees, 1080 pixels
    // and detail 1 it is 1.732 * 540, about 935. In a flat view it is pixels per metre at any
    // distance.
    float pixelsAtOne = view.projection(aspect)[1][1] * float(pictureHeight) * .5f * detail;
    for (auto& thing : stage.things_) addThing(stage, thing, view, toScreen, toShadow, pixelsAtOne, detail);
    for (int pass = 0; pass < Passes; ++pass) group(Pass(pass));
    upload();
}

void ThingDrawer::addThing(const Stage& stage, const Stage::Placed& thing, const View& view,
                           const mat4& toScreen, const mat4& toShadow, float pixelsAtOne, float detail) {
    if (!(view.layers >> thing.layer & 1)) return;
    auto& model = *thing.model;
    // The longest axis counts, so that the ball still covers a thing stretched unevenly.
    float scale = std::max({glm::length(vec3(thing.place[0])), glm::length(vec3(thing.place[1])),
                            glm::length(vec3(thing.place[2]))});
    float size = glm::length(model.high() - model.low());
    // Moved parts may reach further than the model at rest.
    Ball ball{vec3(thing.place * vec4((model.low() + model.high()) * .5f, 1)),
              size * .5f * scale * (thing.parts ? 1.3f : 1)};
    float distance = glm::length(ball.middle - view.eye);
    float end = view.layerReach ? view.layerReach[thing.layer] : 0;
    // The near edge of the ball decides, so a large thing does not vanish while part of it is
    // within reach.
    if (end > 0 && distance - ball.radius > end) return;

    // Measures to halfway between the middle and the near edge. The lower limit keeps the divisor
    // above 0 when the eye is inside the ball. At 935 pixels, a radius of 1 at 100 metres gives
    // about 9.4, hence level 2.
    float pixels = view.flatHeight > 0
                       ? ball.radius * pixelsAtOne
                       : ball.radius * pixelsAtOne / std::max(distance - ball.radius * .5f, .01f);
    // This comes before the shadow test, so a thing too small to see casts no shadow either.
    if (pixels < SeenAbove) return;
    // A thing beside the picture may still throw its shadow into it, so either test keeps it.
    bool seen = !outside(toScreen, ball), casts = thing.shadow && !outside(toShadow, ball);
    if (!seen && !casts) return;

    // A pose must hold as many matrices from this index on as the model has parts, for `addBlock`
    // reads that many.
    auto* parts = thing.parts ? &stage.poses_[thing.pose] : model.restPose().data();
    float grain = thing.surface.grain > 0 ? thing.surface.grain : grainFor(size);
    Surface surface = thing.surface;
    // Opacity carries the warmth to the last step; a clear ground needs it for itself.
    surface.warmth = stage.air.sky ? std::max(surface.warmth, model.warmth()) : 0;
    // One block serves all passes and levels of this thing; the items below only carry its index.
    int block = addBlock(thing.place, parts, model.parts().size(), surface, grain);
    // The finest meshes cost most by far: weak machines take them only for what is close.
    int level = pixels > FineAbove / std::min(detail, 1.f) ? 0
                : pixels > MiddleAbove                     ? 1
                                                           : 2,
        coarser = std::min(level + 1, Model::Levels - 1);
    bool whole = surface.tint.a >= 1;
    auto add = [&](Pass pass, int meshLevel, Model::Kind kind = Model::Things) {
        auto& mesh = model.gpuMesh(meshLevel, kind);
        // Models without this kind of mesh add nothing. The address is kept for `group` and
        // `draw`, so the mesh must stay in place until then.
        if (mesh.indexCount()) items_[int(pass)].push_back({&mesh, block, distance});
    };
    // Shadows make do with the coarser mesh, except at full detail for things of 300 pixels or
    // more. See-through things cast none.
    if (casts && whole) add(Pass::Shadow, pixels < 300 || detail < 1 ? coarser : level);
    if (!seen) return;
    // A lamp is a middle with its reach in w; it counts as soon as its ball overlaps that of the
    // thing.
    const bool lit = std::ranges::any_of(
        lamps_, [&](vec4 lamp) { return glm::distance(vec3(lamp), ball.middle) < lamp.w + ball.radius; });
    add(!whole ? Pass::SeenThrough : lit ? Pass::Lit : Pass::Solid, level);
    if (whole) add(Pass::Mirror, coarser);
    if (!model.land()) return;
    // The comparison itself is the mesh level: false gives 0, the finest, and true gives 1.
    add(Pass::Land, detail < CoarseLandBelow, Model::Ground);  // near by, however large it is
    add(Pass::Water, detail < CoarseSeaBelow, Model::Water);
}

// Where the patterns of both tracks stand, in one number: a thousandth is the left one's, the rest the right
// one's.
static float packedRuns(const Surface& surface) {
    auto pattern = [](float links) {
        float at = -links / ShapeBuilder::LinkPattern;
        return at - std::floor(at);
    };
    // With the left pattern at .25 and the right at .6 this gives 250.6. The limit of .999 keeps
    // the right one from spilling into the whole number.
    return std::floor(pattern(surface.run + surface.turn) * 1000) +
           std::min(pattern(surface.run - surface.turn), .999f);
}

// Two entries for the surface, then three for each part: part p begins at block + 2 + 3 * p, and
// four parts take 14 entries. The shaders rely on this layout.
int ThingDrawer::addBlock(const mat4& place, const mat4* parts, size_t count, const Surface& surface,
                          float grain) {
    int block = int(numbers_.size());
    auto& tint = surface.tint;
    // Colours are squared, as for a gamma of 2, while opacity stays: .5 becomes .25.
    numbers_.push_back({tint.r * tint.r, tint.g * tint.g, tint.b * tint.b, tint.a});
    // The last number holds two facts: a flying thing with warmth .4 gives 2.4. They can be told
    // apart only while warmth stays below 2.
    numbers_.push_back(
        {surface.glow, grain, packedRuns(surface), surface.warmth + (surface.flies ? 2.f : 0.f)});
    for (size_t i = 0; i < count; ++i) {
        mat4 m = place * parts[i];
        // The fourth row is left out; it is 0, 0, 0, 1 for matrices that just move, turn and
        // scale.
        for (int row = 0; row < 3; ++row) numbers_.push_back({m[0][row], m[1][row], m[2][row], m[3][row]});
    }
    return block;
}

// Writes one entry per copy and merges neighbours of the same mesh. Copies of A at 5 and 9 metres
// and of B at 2 become A with count 2 and B with count 1; B is then drawn first. Moving groups
// about is harmless, as `first` points into the numbers, which stay put.
void ThingDrawer::group(Pass pass) {
    auto& items = items_[int(pass)];
    auto& groups = groups_[int(pass)];
    groups.clear();
    if (pass == Pass::SeenThrough)  // the farthest first, each for itself
        std::sort(items.begin(), items.end(), [](auto& a, auto& b) { return a.distance > b.distance; });
    else
        std::sort(items.begin(), items.end(), [](auto& a, auto& b) {
            // Equal meshes must end up side by side to be merged, and the nearest copy first,
            // since its distance becomes the group's.
            return a.mesh != b.mesh ? a.mesh < b.mesh : a.distance < b.distance;
        });
    for (auto& item : items) {
        int at = int(numbers_.size());
        numbers_.push_back({float(item.block), 0, 0, 0});
        if (pass != Pass::SeenThrough && !groups.empty() && groups.back().mesh == item.mesh)
            ++groups.back().count;
        else
            groups.push_back({item.mesh, at, 1, item.distance});
    }
    // Blending needs far before near, which the sort below would reverse.
    if (pass == Pass::SeenThrough) return;
    // What is near hides what lies behind it, which then costs nothing.
    std::sort(groups.begin(), groups.end(), [](auto& a, auto& b) { return a.distance < b.distance; });
}

void ThingDrawer::upload() {
    int rows = int(numbers_.size() + RowLength - 1) / RowLength;
    // The upload reads whole rows, so the end is padded: 2500 numbers become 3 rows, 3072 entries.
    // Even an empty stage sends one row.
    numbers_.resize(size_t(std::max(rows, 1)) * RowLength);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture_.name());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    // Takes twice the rows needed, and at least 16, so that a slowly growing stage does not
    // allocate anew each frame. It does not shrink.
    if (rows > rows_ || !rows_) {
        rows_ = std::max(rows, 8) * 2;
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, RowLength, rows_, 0, GL_RGBA, GL_FLOAT, nullptr);
        // OpenGL ES cannot blend between 32-bit float texels, and the default filter expects
        // mipmaps; without these two lines the texture would be incomplete.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, RowLength, std::max(rows, 1), GL_RGBA, GL_FLOAT, numbers_.data());
}

void ThingDrawer::draw(Pass pass, const Program& program, int unit) {
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    glBindTexture(GL_TEXTURE_2D, texture_.name());
    program.set("things", unit);
    for (auto& group : groups_[int(pass)]) {
        program.set("firstThing", group.first);
        group.mesh->draw(group.count);
        triangles_ += size_t(group.mesh->indexCount()) / 3 * size_t(group.count);
        ++drawCalls_;
    }
    // An element buffer bound later would otherwise be recorded in whichever vertex array was
    // still bound.
    glBindVertexArray(0);
}

}
