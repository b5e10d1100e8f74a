/*
 * Turns a stage's boards, bands and particles into one list of triangles for each draw, uploads it
 * in one go and draws it in ranges. Boards and bands come first, in the stage's order, and
 * batches_ remembers which vertices share a picture; particles follow from far to near, and runs_
 * remembers which neighbours share a look. Widths and sizes are worked out here against the eye,
 * so the corners go to the shaders already placed in the world. The lists are cleared at the start
 * of a draw and mean nothing between draws.
 */
#include "engine/draw/ParticleDrawer.h"
#include "engine/draw/NoisePicture.h"
#include "engine/draw/Picture.h"
#include "engine/draw/PlainShaders.h"
#include "engine/draw/StageShaders.h"
#include "engine/draw/VertexLayout.h"
#include "engine/draw/View.h"
#include <GLES3/gl3.h>

namespace engine {

using glm::vec2, glm::vec3, glm::vec4;
using Kind = Particle::Kind;

// Half of a tracer or a spark, for each metre away: one that passes the eye is no wedge across the view. And
// of what a blast throws about, which must not hide the enemy either.
constexpr float Broadest = .004f, BroadestPiece = .007f;

// A blast beside the eye shows through: what is behind it may be aiming.
static float solidity(const Particle& p, float away) {
    // A puff of size 2 at 5 m gets 5 * .13 / 2 = .325, squared about .11; from some 15.4 m on it
    // is solid. Squaring makes it thin out faster as the eye comes near.
    constexpr float Large = .5f, Widest = .13f;  // metres; half of it, for each metre away
    if ((p.look != Kind::Smoke && p.look != Kind::Fire) || p.size < Large) return 1;
    const float share = std::min(away * Widest / p.size, 1.f);
    return share * share;
}

ParticleDrawer::ParticleDrawer() :
    bands_(shaders::ParticleVertex, shaders::BandFragment, shaders::AirCommon),
    arrays_(GlHandle::make(GlHandle::Kind::VertexArray)), buffer_(GlHandle::make(GlHandle::Kind::Buffer)) {
    glBindVertexArray(arrays_.name());
    glBindBuffer(GL_ARRAY_BUFFER, buffer_.name());
    // This list must follow the fields of Vertex: a field that changes its type or is added there
    // needs its line here.
    describeVertices(sizeof(Vertex), {{3, GL_FLOAT, offsetof(Vertex, at)},
                                      {2, GL_FLOAT, offsetof(Vertex, part)},
                                      {4, GL_UNSIGNED_BYTE, offsetof(Vertex, color)},
                                      {4, GL_FLOAT, offsetof(Vertex, look)}});
    glBindVertexArray(0);
}

void ParticleDrawer::quad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    // There is no index buffer, so a quad costs six vertices: a b c and a c d. The corners must
    // come in order around the edge, or the two halves would not fill it.
    for (auto* v : {&a, &b, &c, &a, &c, &d}) vertices_.push_back(*v);
}

const Program& ParticleDrawer::program(Kind look, bool plain) {
    // Only smoke and fire have a plain version. Other looks get the same key either way, so their
    // program is built once, when first drawn, and serves both.
    bool puff = plain && (look == Kind::Smoke || look == Kind::Fire);
    auto [found, fresh] = particles_.try_emplace({look, puff});
    if (fresh && puff)
        found->second = Program(shaders::PuffVertex, shaders::PuffFragment,
                                std::string(look == Kind::Fire ? "#define FIRE\n" : "") + shaders::AirCommon +
                                    shaders::PlainCommon);
    else if (fresh)
        found->second = Program(shaders::ParticleVertex, shaders::ParticleFragment,
                                "#define KIND " + std::to_string(int(look)) + "\n" + shaders::AirCommon);
    return found->second;
}

void ParticleDrawer::draw(const Stage& stage, const View& view, const glm::mat4& toScreen, bool plain,
                          const std::function<void(const Program&)>& prepare) {
    vertices_.clear();
    batches_.clear();
    runs_.clear();
    addBoards(stage);
    addBands(stage, view);
    size_t bandsEnd = vertices_.size();

    vec3 forward = view.forward(), right = view.turn * vec3(1, 0, 0), up = view.turn * vec3(0, 1, 0);
    auto& order = order_;
    order.clear();
    for (auto& p : stage.particles_) {
        float away = glm::dot(p.at + p.along * .5f - view.eye, forward);
        // What lies behind the eye or within 5 cm of its plane is dropped. A streak stays, as its
        // middle may be behind while one end is in view. Foam gets a million added, so it is drawn
        // before the rest; a float steps by 1/16 there, so foam is sorted among itself only that
        // finely.
        if (away > .05f || p.look == Kind::Streak)
            order.push_back({p.look == Kind::Foam ? away + 1e6f : away, &p});
    }
    std::sort(order.begin(), order.end(), [](auto& a, auto& b) { return a.first > b.first; });
    for (auto& [away, p] : order) {
        // Only neighbours in the order can share a run, or the order from far to near would break:
        // smoke, smoke, fire, smoke makes three runs. A streak seen end on adds no vertices, so a
        // run can be empty.
        if (runs_.empty() || runs_.back().look != p->look) runs_.push_back({p->look, vertices_.size()});
        addParticle(*p, view, right, up);
        runs_.back().end = vertices_.size();
    }
    if (vertices_.empty()) return;

    glBindVertexArray(arrays_.name());
    glBindBuffer(GL_ARRAY_BUFFER, buffer_.name());
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices_.size() * sizeof(Vertex)), vertices_.data(),
                 GL_STREAM_DRAW);
    // The caller's prepare may bind another vertex array, so ours is bound again after it.
    auto use = [&](const Program& program) {
        prepare(program);
        program.set("toScreenPlace", toScreen);
        glBindVertexArray(arrays_.name());
    };
    if (bandsEnd) {
        use(bands_);
        bands_.set("picture", 4);
        for (auto& batch : batches_) {
            if (batch.picture) {
                // Asked for before unit 4 is chosen: a first upload switches to unit 0 and would
                // otherwise leave the picture bound there.
                uint32_t texture = batch.picture->texture();
                glActiveTexture(GL_TEXTURE4);
                glBindTexture(GL_TEXTURE_2D, texture);
            }
            glDrawArrays(GL_TRIANGLES, GLint(batch.begin), GLsizei(batch.end - batch.begin));
        }
    }
    if (plain) {
        if (!puffs_) puffs_ = makePuffPicture();
        glActiveTexture(GL_TEXTURE4);
        glBindTexture(GL_TEXTURE_2D, puffs_.name());
    }
    for (uint32_t prepared = 0; auto& run : runs_) {
        auto& chosen = program(run.look, plain);
        // Uniforms stay with their program, so a look that comes again in this draw only needs its
        // program back in use. The look alone tells the programs apart because plain does not
        // change within a draw; its number must stay below 32 to fit the bits.
        if (uint32_t bit = 1u << int(run.look); prepared & bit)
            chosen.use();
        else {
            prepared |= bit;
            use(chosen);
            chosen.set("right", right);
            chosen.set("up", up);
            chosen.set("forward", forward);
            chosen.set("puffs", 4);
        }
        glDrawArrays(GL_TRIANGLES, GLint(run.begin), GLsizei(run.end - run.begin));
    }
    glBindVertexArray(0);
}

void ParticleDrawer::addParticle(const Particle& p, const View& view, vec3 right, vec3 up) {
    vec3 at = p.at, across, along;
    float away = glm::length(p.at - view.eye);
    if (p.look == Kind::Streak) {
        vec3 side = glm::cross(p.along, p.at + p.along * .5f - view.eye);
        // A line that points at the eye, or has no length, gives no sideways direction. Leaving
        // here also keeps the division by its squared length from being one by zero.
        if (glm::dot(side, side) < 1e-10f) return;
        // Finds the point of the line closest to the eye, 0 being its start and 1 its end. One
        // that passes at 1 m is held to 4 mm on each side, but the lower limit is applied last and
        // wins: if it starts 10 m off, it gets 11 mm.
        float part = glm::dot(view.eye - p.at, p.along) / glm::dot(p.along, p.along);
        float nearest = glm::length(p.at + p.along * std::clamp(part, 0.f, 1.f) - view.eye);
        float half = std::min(p.size, nearest * Broadest);
        across = glm::normalize(side) * std::max(half, away * .0011f);  // never thinner than a pixel or so
        // Corners run from -1 to 1, so the quad needs half the length and the middle of the line
        // to span it from end to end.
        along = p.along * .5f;
        at += along;
    } else if (p.look == Kind::Foam) {
        // Foam lies flat in the world's x and z and does not turn to the eye.
        across = vec3(p.size, 0, 0);
        along = vec3(0, 0, p.size);
    } else {
        const bool isPiece = p.look == Kind::Clod || p.look == Kind::Drop;
        const float size = isPiece ? std::min(p.size, away * BroadestPiece) : p.size;
        float c = std::cos(p.turn) * size, s = std::sin(p.turn) * size;
        across = right * c + up * s;
        along = up * c - right * s;
        if (p.look == Kind::Clod) along *= .4f + .6f * std::abs(std::cos(p.turn * 1.7f));  // it turns over
        // A glow stands before what shines, or that would hide half of it, and a flame before the ground,
        // which would cut it off along a line. A near glow must not blind.
        if ((p.look == Kind::Glow || p.look == Kind::Fire) && away > .01f) {
            constexpr float Widest = .3f;  // half of it, for each metre away
            // The shift stops halfway to the eye. A glow of size 1 at 4 m moves 1.3 nearer and is
            // scaled by 2.7 * .3 = .81; a fire of size 1 moves 1 nearer and is scaled by 3 / 4,
            // which fills the same part of the view.
            const float nearer = std::min(p.look == Kind::Glow ? p.size * 1.3f : p.size, away * .5f);
            at += (view.eye - at) / away * nearer;
            const float share = p.look == Kind::Glow ? std::min((away - nearer) * Widest / p.size, 1.f)
                                                     : 1 - nearer / away;  // as large as before
            across *= share;
            along *= share;
        }
    }
    uint32_t color = packed(p.color.faded(solidity(p, away)));
    vec4 look(float(p.look), p.age, p.seed, p.heat);
    auto corner = [&](float x, float y) { return Vertex{at + across * x + along * y, {x, y}, color, look}; };
    quad(corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1));
}

// Makes a ribbon that faces the eye: two edge points for each point of the band, joined to the two
// before. Neighbouring quads share an edge, so bends show no gaps, and a single point draws
// nothing.
void ParticleDrawer::addBands(const Stage& stage, const View& view) {
    for (auto& band : stage.bands_) {
        size_t begin = vertices_.size(), count = band.end - band.begin;
        auto* points = &stage.bandPoints_[band.begin];
        vec4 look(0, band.light, band.picture != nullptr, 0);
        Vertex before[2];
        for (size_t i = 0; i < count; ++i) {
            auto& p = points[i];
            // The direction comes from both neighbours: of four points, the second uses the third
            // minus the first. An end uses itself and its one neighbour.
            vec3 way = points[std::min(i + 1, count - 1)].at - points[i ? i - 1 : 0].at;
            vec3 side = glm::cross(way, p.at - view.eye);
            float length = glm::length(side);
            // Where the band runs straight at the eye it has no side, and shrinks to no width
            // rather than divide by zero.
            side = length > 1e-6f ? side / length : vec3(0);
            float away = glm::length(p.at - view.eye);
            // At 10 m half the width is at least 8 mm; without a picture it is also at most 40 mm.
            float half = std::max(p.width * .5f, away * .0008f);
            if (!band.picture) half = std::min(half, away * Broadest);
            float t = float(i) / float(count - 1);
            uint32_t color = packed(p.color);
            // Across the band, a picture is read from 0 to 1, while a plain line runs from -1 to 1
            // with its middle at 0.
            Vertex now[2] = {{p.at - side * half, {band.picture ? 0.f : -1.f, t}, color, look},
                             {p.at + side * half, {1, t}, color, look}};
            if (i) quad(before[0], before[1], now[1], now[0]);
            before[0] = now[0];
            before[1] = now[1];
        }
        // Vertices are only appended, so a band with the picture of the last batch just moves that
        // batch's end. This can join a band to a board before it, too.
        if (!batches_.empty() && batches_.back().picture == band.picture)
            batches_.back().end = vertices_.size();
        else
            batches_.push_back({band.picture, begin, vertices_.size()});
    }
}

void ParticleDrawer::addBoards(const Stage& stage) {
    for (auto& board : stage.boards_) {
        size_t begin = vertices_.size();
        bool fromFile = !board.picture->isTarget();  // files begin at the top
        auto corner = [&](float x, float y) {
            // A board is a unit square around the middle of its place. Its look is that of a band
            // with a picture and no light, since one program draws both.
            return Vertex{vec3(board.place * vec4(x - .5f, y - .5f, 0, 1)),
                          {x, fromFile ? 1 - y : y},
                          packed(board.tint),
                          {0, 0, 1, 0}};
        };
        quad(corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1));
        batches_.push_back({board.picture, begin, vertices_.size()});
    }
}

}
