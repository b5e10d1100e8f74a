/*
 * Turns the parts of a soft body into one mesh. A `Skin` lays a grid around them, measures at its
 * corners how far the common surface is, puts one point into each cell with corners on both sides
 * of it, and joins neighbouring points to faces. `Field` answers for distance, slope and joint,
 * with the parts of the whole body or only those near one block of cells. The passes must follow
 * one another, as they read across the borders of blocks what the pass before has written. Parts
 * are held by pointer, so the body must stay unchanged meanwhile.
 */
#include "engine/draw/MeltedBody.h"
#include "engine/draw/Noise.h"
#include "engine/draw/ShapeBuilder.h"

namespace engine {

using glm::vec2, glm::vec3, glm::ivec3;
using Part = MeltedBody::Part;

namespace {

constexpr float FoldDepth = .011f, FoldReach = .03f;
constexpr float BendReach = .03f;  // how softly the skin leads over from one joint to the next

// Distance from the surface of a round bone whose ends differ in thickness; below 0 inside.
float distanceToBone(vec3 p, const Part& bone) {
    vec3 along = bone.to - bone.from, way = p - bone.from;
    float length2 = glm::dot(along, along) + 1e-9f, inverse = 1 / length2;
    // Squared length of the slanted flank between the two end balls: for a bone of .3 with radii
    // .1 and .05 it is .09 - .0025 = .0875. Where one ball holds the other it would be negative,
    // and the root below can't take that.
    float thinner = bone.fromRadius - bone.toRadius, flank2 = std::max(length2 - thinner * thinner, 1e-9f);
    float y = glm::dot(way, along), z = y - length2;
    vec3 side = way * length2 - along * y;
    float x2 = glm::dot(side, side), y2 = y * y * length2, z2 = z * z * length2;
    float limit = glm::sign(thinner) * thinner * thinner * x2;
    // Beyond the flank's end the nearest surface is the ball at `to`, or at `from` in the next
    // line. The flank leans, so its limits shift with the distance across the bone and aren't
    // simply y = 0 and z = 0.
    if (glm::sign(z) * flank2 * z2 > limit) return std::sqrt(x2 + z2) * inverse - bone.toRadius;
    if (glm::sign(y) * flank2 * y2 < limit) return std::sqrt(x2 + y2) * inverse - bone.fromRadius;
    return (std::sqrt(x2 * flank2 * inverse) + y * thinner) * inverse - bone.fromRadius;
}

float distanceToPart(vec3 p, const Part& part) {
    if (part.kind == Part::Kind::Bone) return distanceToBone(p, part);
    // A vector times a matrix multiplies by the transpose, which undoes `turn` only as long as it
    // holds no scale.
    vec3 q = (p - part.from) * part.turn;  // turned back
    vec3 half = part.size * .5f;
    if (part.kind == Part::Kind::Ball) {
        // An estimate, exact only for a round ball. For a size of .2 and a point .15 from the
        // middle, near is 1.5 and slope 15, which gives 1.5 * .5 / 15 = .05.
        float near = glm::length(q / half), slope = glm::length(q / (half * half));
        return near * (near - 1) / std::max(slope, 1e-6f);
    }
    float height = glm::clamp(q.y / part.size.y + .5f, 0.f, 1.f);
    half.x *= 1 + (part.taper.x - 1) * height;
    half.z *= 1 + (part.taper.y - 1) * height;
    // The block is shrunk by `round` before the distance is lowered by it, so round edges don't
    // make it larger than `size`.
    vec3 out = glm::abs(q) - half + part.round;
    return glm::length(glm::max(out, vec3(0))) + std::min(std::max({out.x, out.y, out.z}), 0.f) - part.round;
}

// The parts that matter near one place, and the distance from their common skin.
struct Field {
    const MeltedBody& body;
    std::vector<const Part*> near;

    float meltOf(const Part& part) const { return part.melt >= 0 ? part.melt : body.melt; }

    float at(vec3 p, const Part** nearest = nullptr) const {
        float distance = 1e3f, best = 1e3f;
        const Part* found = nullptr;
        for (auto* part : near) {
            if (part->cutsAway) continue;
            float d = distanceToPart(p, *part);
            if (d < best) best = d, found = part;
            // Where both distances differ by less than `melt`, the skin swells by up to a quarter
            // of it: with a melt of .03 and both at .02, mix is 1 and the result .0125. The 1e-6
            // turns a melt of 0 into a plain minimum instead of a division by zero.
            float melt = std::max(meltOf(*part), 1e-6f),
                  mix = std::max(melt - std::abs(distance - d), 0.f) / melt;
            distance = std::min(distance, d) - mix * mix * melt * .25f;
        }
        // Cuts come after the melting, or a part further down the list would fill the hole again.
        for (auto* part : near)
            if (part->cutsAway) distance = std::max(distance, -distanceToPart(p, *part));
        // Only the part nearest before melting gives the folds. They are laid on close to the skin
        // alone, which saves the noise elsewhere; a fold is highest where `wide` is .5, and there
        // adds FoldDepth at 2 folds, half of it at 1.
        if (found && found->folds > 0 && std::abs(distance) < FoldReach) {
            float wide = softNoise(p * vec3(13, 34, 13) + 7.f), fine = softNoise(p * vec3(30, 22, 30));
            distance -= FoldDepth * (1 - std::abs(2 * wide - 1)) * found->folds * .5f + .003f * fine - .004f;
        }
        if (nearest) *nearest = found;
        return distance;
    }
    int pieceAt(vec3 p) const {
        auto& joints = body.joints;
        float distance[MeltedBody::MostJoints];
        std::fill(std::begin(distance), std::end(distance), 1e3f);
        for (auto* part : near)
            if (part->joint >= 0 && !part->cutsAway)
                distance[part->joint] = std::min(distance[part->joint], distanceToPart(p, *part));
        int own = int(std::min_element(distance, distance + joints.size()) - distance);
        int next = joints[size_t(own)].above;
        // The skin is shared with the joint above or one directly below, whichever is nearer; on a
        // tie the one above stays.
        for (int i = 0; i < int(joints.size()); ++i)
            if (joints[size_t(i)].above == own && (next < 0 || distance[i] < distance[next])) next = i;
        // Equal distances give a share of .5, thus piece 3 of 0 to 6 from either side, so the skin
        // doesn't jump where the nearest joint changes. With the other joint .01 further away the
        // share is .67: piece 4 if the own joint is the lower one, else piece 2. From BendReach
        // on, the own joint has it alone.
        float way = next < 0 ? 1 : (distance[next] - distance[own]) / (2 * BendReach);
        float share = std::clamp(.5f + way, .5f, 1.f);  // of the own joint
        bool isLower = next < 0 || joints[size_t(own)].above == next;
        auto& lower = joints[size_t(isLower ? own : next)];
        return lower.piece + int(std::lround((isLower ? share : 1 - share) * MeltedBody::Bends));
    }
    vec3 slope(vec3 p) const {
        constexpr float Step = .004f;
        vec3 x(Step, 0, 0), y(0, Step, 0), z(0, 0, Step);
        // The small vector keeps `normalize` from dividing by zero where the differences cancel
        // out.
        return glm::normalize(vec3(at(p + x) - at(p - x), at(p + y) - at(p - y), at(p + z) - at(p - z)) +
                              vec3(1e-7f));
    }
    // Leaves out what is too far away to touch the skin within `reach` of the middle.
    Field around(vec3 middle, float reach) const {
        std::vector<float> distances(near.size());
        float least = 1e3f;
        for (size_t i = 0; i < near.size(); ++i) {
            distances[i] = distanceToPart(middle, *near[i]);
            if (!near[i]->cutsAway) least = std::min(least, distances[i]);
        }
        Field out{body, {}};
        // Within `reach` of the middle, the nearest part can come closer by `reach` and another
        // one too, so a part further off than least + 2 * reach + melt can't touch the skin. The
        // third `reach` is the room for balls. The order of the parts is kept, because melting
        // depends on it.
        for (size_t i = 0; i < near.size(); ++i) {
            // Distances to balls are rough away from their skin: leave room.
            float limit = near[i]->cutsAway ? 2 * reach : std::max(least, 0.f) + 3 * reach + meltOf(*near[i]);
            if (distances[i] < limit + .02f) out.near.push_back(near[i]);
        }
        return out;
    }
};

Color spotted(const Part& part, vec3 p) {
    if (part.folds <= 0 || !part.spots) return part.color;
    // Shifting the place by noise first makes the outlines of the spots uneven.
    vec3 q = p + vec3(softNoise(p * 9.f), softNoise(p * 9.f + 5.f), softNoise(p * 9.f + 9.f)) * .05f;
    Color c = part.color;
    if (softNoise(q * vec3(11, 15, 11) + 3.f) > .62f) return {c.r * .62f, c.g * .577f, c.b * .496f, 1};
    if (softNoise(q * vec3(13, 19, 13) + 31.f) > .62f) return {c.r * 1.22f, c.g * 1.22f, c.b * 1.22f, 1};
    return c;
}

// Covers a body with a skin: one point in each cell of a grid that the surface crosses, joined to faces.
class Skin {
public:
    Skin(const MeltedBody& body, float cell) : all_{body, {}}, cell_(cell) {
        low_ = vec3(1e9f);
        vec3 high(-1e9f);
        for (auto& part : body.parts) {
            all_.near.push_back(&part);
            if (part.cutsAway) continue;
            bool bone = part.kind == Part::Kind::Bone;
            // Half the diagonal reaches a block's corners however it is turned.
            vec3 reach(bone ? std::max(part.fromRadius, part.toRadius) : glm::length(part.size) * .5f);
            vec3 end = bone ? part.to : part.from;
            low_ = glm::min(low_, glm::min(part.from, end) - reach);
            high = glm::max(high, glm::max(part.from, end) + reach);
        }
        low_ -= cell * 3 + .012f;
        // The cast rounds down, so 1 more block covers the rest: a span of .3 with cells of .012
        // is 4.17 blocks, thus 5, with 31 corners along it.
        blocks_ = ivec3((high + cell * 3 + .012f - low_) / (cell * Block)) + 1;
        count_ = blocks_ * Block + 1;
        // `measure` doesn't write the last corner along each axis; 1 leaves it outside the body.
        distance_.assign(size_t(count_.x) * count_.y * count_.z, 1.f);
        point_.assign(distance_.size(), -1);
    }

    void build(ShapeBuilder& out) {
        fields_.resize(size_t(blocks_.x) * blocks_.y * blocks_.z);
        inParallel(blocks_.z, [&](int z) { measure(z); });
        std::vector<std::vector<Point>> layers(size_t(blocks_.z));
        inParallel(blocks_.z, [&](int z) { findPoints(z, layers[size_t(z)]); });
        // Points are numbered here, on one thread and layer by layer, so the mesh doesn't depend
        // on which thread was faster.
        for (auto& layer : layers)
            for (auto& p : layer) {
                point_[p.cell] = int(points_.size());
                points_.push_back(p);
            }
        joinPoints(out);
    }

private:
    static constexpr int Block = 6;  // cells measured with the same choice of parts
    struct Point {
        size_t cell;
        vec3 at, normal;
        Color color;
        uint8_t piece;
    };
    size_t index(int x, int y, int z) const { return (size_t(z) * count_.y + y) * count_.x + x; }
    size_t block(int x, int y, int z) const { return (size_t(z) * blocks_.y + y) * blocks_.x + x; }
    vec3 corner(int x, int y, int z) const { return low_ + vec3(x, y, z) * cell_; }

    template <class Work> static void inParallel(int count, Work&& work) {
        // `helpers` must be declared last: its threads are joined when it goes out of scope, while
        // `next` and `run`, which they use, still exist.
        std::atomic<int> next{0};
        auto run = [&] {
            for (int i; (i = next++) < count;) work(i);
        };
        std::vector<std::jthread> helpers;
        // hardware_concurrency may return 0; then the calling thread does all the work by itself.
        for (unsigned i = 1; i < std::min(8u, std::thread::hardware_concurrency()); ++i)
            helpers.emplace_back(run);
        run();
    }

    void measure(int bz) {
        // Half the diagonal of a block, which is .866 of its side, so the ball around the middle
        // holds every corner.
        float reach = cell_ * Block * .87f;
        for (int by = 0; by < blocks_.y; ++by)
            for (int bx = 0; bx < blocks_.x; ++bx) {
                vec3 middle = corner(bx * Block, by * Block, bz * Block) + cell_ * Block * .5f;
                Field field = all_.around(middle, reach);
                float d = field.at(middle);
                // With a cell of .012, reach is .063 and a block counts as far beyond .092. Its
                // corners then share the middle's distance, as only the sign matters there.
                bool far = std::abs(d) > reach * 1.3f + FoldDepth;
                for (int z = bz * Block; z < (bz + 1) * Block; ++z)
                    for (int y = by * Block; y < (by + 1) * Block; ++y)
                        for (int x = bx * Block; x < (bx + 1) * Block; ++x)
                            distance_[index(x, y, z)] = far ? d : field.at(corner(x, y, z));
                fields_[block(bx, by, bz)] = far ? nullptr : std::make_unique<Field>(std::move(field));
            }
    }

    void findPoints(int bz, std::vector<Point>& out) const {
        for (int z = bz * Block; z < std::min((bz + 1) * Block, count_.z - 1); ++z)
            for (int y = 0; y + 1 < count_.y; ++y)
                for (int x = 0; x + 1 < count_.x; ++x) {
                    float d[8];
                    bool inside = false, outside = false;
                    for (int i = 0; i < 8; ++i) {
                        // Bits 0, 1 and 2 of `i` step along x, y and z; `pointIn` relies on the
                        // same order.
                        d[i] = distance_[index(x + (i & 1), y + (i >> 1 & 1), z + (i >> 2))];
                        (d[i] < 0 ? inside : outside) = true;
                    }
                    if (inside && outside) out.push_back(pointIn(x, y, z, d));
                }
    }

    // The mean of the places where the surface cuts the cell's edges, then drawn onto the surface.
    Point pointIn(int x, int y, int z, const float (&d)[8]) const {
        vec3 sum(0);
        float cuts = 0;
        for (int i = 0; i < 8; ++i)
            for (int axis : {1, 2, 4})
                if (!(i & axis) && (d[i] < 0) != (d[i | axis] < 0)) {
                    // Where the distance passes 0 between two corners: .003 and -.001 give t =
                    // .75. The signs differ, so the divisor can't be 0.
                    float t = d[i] / (d[i] - d[i | axis]);
                    sum += vec3(i & 1, i >> 1 & 1, i >> 2) + vec3(axis == 1, axis == 2, axis == 4) * t;
                    ++cuts;
                }
        vec3 p = corner(x, y, z) + sum / cuts * cell_;
        auto& own = fields_[block(x / Block, y / Block, z / Block)];
        const Field& field = own ? *own : all_;
        // One step along the slope brings the mean, which cuts off bulges, closer to the skin.
        // Normal, colour and piece are taken only after it, at the final place.
        p -= field.slope(p) * field.at(p) * .8f;
        const Part* part = nullptr;
        field.at(p, &part);
        int piece = field.body.joints.empty() ? 0 : field.pieceAt(p);
        return {index(x, y, z), p, field.slope(p), part ? spotted(*part, p) : Color{}, uint8_t(piece)};
    }

    void joinPoints(ShapeBuilder& out) const {
        auto face = [&](size_t a, size_t b, size_t c, size_t d) {
            int corners[] = {point_[a], point_[b], point_[c], point_[d]};
            if (std::min({corners[0], corners[1], corners[2], corners[3]}) < 0) return;
            for (auto [i, j, k] : {std::array{0, 1, 2}, std::array{0, 2, 3}}) {
                auto &p = points_[size_t(corners[i])], &q = points_[size_t(corners[j])],
                     &r = points_[size_t(corners[k])];
                uint8_t pieces[]{p.piece, q.piece, r.piece};
                out.triangle({p.at, q.at, r.at}, {p.normal, q.normal, r.normal}, {p.color, q.color, r.color},
                             all_.body.joints.empty() ? nullptr : pieces);
            }
        };
        for (int z = 1; z + 1 < count_.z; ++z)
            for (int y = 1; y + 1 < count_.y; ++y)
                for (int x = 1; x + 1 < count_.x; ++x) {
                    bool inside = distance_[index(x, y, z)] < 0;
                    size_t here = index(x, y, z);
                    size_t left = index(x - 1, y, z), below = index(x, y - 1, z), before = index(x, y, z - 1);
                    // Four cells share the edge from this corner to the next along x. They are
                    // named in a ring, so that the two triangles of the face don't overlap. They
                    // lie one step back in y and z, which is why the loops begin at 1.
                    if (inside != (distance_[index(x + 1, y, z)] < 0))
                        face(index(x, y - 1, z - 1), before, here, below);
                    if (inside != (distance_[index(x, y + 1, z)] < 0))
                        face(index(x - 1, y, z - 1), before, here, left);
                    if (inside != (distance_[index(x, y, z + 1)] < 0))
                        face(index(x - 1, y - 1, z), below, here, left);
                }
    }

    Field all_;
    float cell_;
    vec3 low_;
    ivec3 blocks_, count_;
    std::vector<float> distance_;
    std::vector<int> point_;  // of each cell
    // By block; null where the skin is far.
    std::vector<std::unique_ptr<Field>> fields_;
    std::vector<Point> points_;
};

}

void MeltedBody::build(ShapeBuilder& out, int coarse) const {
    // Coarser levels only widen the cells: .012 becomes .031, then .054. Without parts the bounds
    // in `Skin` would stay inside out, so nothing is built.
    if (!parts.empty()) Skin(*this, cell * (coarse == 0 ? 1 : coarse == 1 ? 2.6f : 4.5f)).build(out);
}

}
