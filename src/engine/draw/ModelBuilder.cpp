/*
 * Walks the outline of a model and writes its shapes into meshes. `object` settles place, part and
 * tint, takes in the base and then hands its lines one by one to `line`, which passes shapes on to
 * `shape` and `oneShape`. Lines are taken in the order of the outline, so a Land must come before
 * whatever stands on it. With a model given, parts, points, lamps and copies are recorded as well;
 * without one only meshes result, but parts are still counted, so that the part numbers in the
 * vertices agree between levels.
 */
#include "engine/draw/ModelBuilder.h"
#include "core/Outline.h"
#include "engine/draw/FieldReader.h"
#include "engine/draw/Land.h"
#include "engine/draw/MeltedBody.h"
#include "engine/draw/Noise.h"
#include "engine/draw/ShapeReader.h"
#include "engine/math/Vector.h"
#include "engine/motion/Reach.h"
#include <glm/gtc/matrix_transform.hpp>

namespace engine {

using glm::vec2, glm::vec3, glm::vec4, glm::mat4;

namespace {

// A vertex keeps its part in one byte, hence 256.
constexpr int MostParts = 256, MostDepth = 24;
constexpr float SunkBelow = .5f;  // no wave is so low that it shows this ground

struct NamedMaterial {
    std::string_view name;
    Material material;
};
// The numbers are metal, gloss, glow and camo, in the order of Material's fields.
constexpr NamedMaterial Materials[] = {
    {"steel", {255, 165, 0, 0}}, {"dark", {200, 150, 0, 0}}, {"brass", {255, 190, 0, 0}},
    {"gold", {255, 200, 0, 0}},  {"poly", {0, 95, 0, 0}},    {"rubber", {0, 40, 0, 0}},
    {"wood", {0, 110, 0, 0}},    {"paint", {0, 120, 0, 0}},  {"glass", {60, 245, 0, 0}},
    {"cloth", {0, 10, 0, 0}},    {"paper", {0, 70, 0, 0}},   {"stone", {0, 25, 0, 0}},
    {"camo", {0, 95, 0, 255}},   {"glow", {0, 0, 255, 0}},   {"unlit", {0, 0, 105, 0}},
};

mat4 placed(vec3 at, vec3 turn, vec3 scale) {
    // Read from the right: a shape is scaled first, then turned, then moved.
    mat4 m = glm::translate(mat4(1), at) * glm::mat4_cast(euler(turn));
    return glm::scale(m, scale);
}

}

// Without a model, problems go to `unheard_`: they were reported when the finest level was built.
ModelBuilder::ModelBuilder(const ModelShelf& shelf, MeshData (&meshes)[3], int coarse, float smallest,
                           Model* model) :
    shelf_(shelf), meshes_(meshes), shapes_(meshes[Model::Things], coarse),
    problems_(model ? *shelf.problems_ : unheard_), coarse_(coarse), smallest_(smallest), model_(model) {}

void ModelBuilder::build(const ModelShelf::Entry& entry) {
    entry_ = &entry;
    object(*entry.outline, {-1, mat4(1)}, true);
    // Equal corners can be merged only once no more shapes are added.
    for (auto& mesh : meshes_) mesh.weld();
    if (model_) model_->land_ = std::move(land_);
}

int ModelBuilder::addPart(const std::string& name, int parent, const mat4& rest, const mat4& unposed) {
    if (parts_.size() >= MostParts) {
        problems_.add(entry_->file, 0, "a model has at most 256 parts");
        // The last part takes whatever is too much, so the number still fits a vertex and names a
        // part that exists.
        return MostParts - 1;
    }
    if (model_) model_->parts_.push_back({name, parent, rest});
    // `inModel` leaves Pose lines aside, unlike the `rest` handed to the model. Skins are fixed to
    // this unposed stand in `addSkin`, and therefore bend when a pose moves the parts.
    parts_.push_back({name, parent, parent < 0 ? unposed : parts_[size_t(parent)].inModel * unposed});
    return int(parts_.size()) - 1;
}

// Where an object stands: its line `Place`.
mat4 ModelBuilder::placeOf(const core::Outline& node) {
    for (auto& line : node.nodes) {
        if (line.object || line.name != "Place") continue;
        FieldReader in(line, entry_->file, problems_);
        vec3 at(0), turn(0);
        float scale = 1;
        Color tint;
        in.triple("at", at);
        in.triple("turn", turn);
        in.number("scale", scale);
        // This changes the tint for everything inside the object; `object` puts the old one back.
        if (in.color("tint", tint)) tint_ = tint_ * tint;
        in.finish();
        return placed(at, turn, vec3(scale));
    }
    return mat4(1);
}

// An object around may have given this part another place or turn; the outermost has the last word.
mat4 ModelBuilder::posed(const std::string& part, mat4 place) {
    // Outer objects add their Pose lines first, so the first one that names the part is the
    // outermost, and the search ends there.
    for (auto* pose : poses_) {
        FieldReader in(*pose, entry_->file, problems_);
        vec3 at(place[3]), turn(0);
        bool turned = in.triple(part, turn), moved = in.triple(part + ".at", at);
        // The new matrix drops the old place along with turn and scale, so `at` was taken from it
        // before and is put back below. A pose that only moves the part keeps its turn.
        if (turned) place = glm::mat4_cast(euler(turn));
        if (turned || moved) place[3] = vec4(at, 1);
        if (turned || moved) break;
    }
    return place;
}

void ModelBuilder::object(const core::Outline& node, Spot spot, bool ownPart) {
    // A model that has itself as its base would go on forever; the depth stops it.
    if (++depth_ > MostDepth)
        problems_.add(entry_->file, node.line, node.name + " contains itself");
    else {
        // Must be saved before `placeOf`, which may change the tint.
        Color around = tint_;
        mat4 unposed = placeOf(node), place = spot.place * posed(node.name, unposed);
        // Inside a part of its own, an object's shapes start from the identity, because the part
        // carries the place. Without one, as for a base or a melted copy, they go into the part
        // around, and the place stays with the shapes.
        if (int known = ownPart && !melting_ ? partToContinue(node, spot.part) : -1; known >= 0)
            spot = {known, mat4(1)};
        else if (ownPart && !melting_)
            spot = {addPart(node.name, spot.part, place, spot.place * unposed), mat4(1)};
        else
            spot.place = place;
        size_t poses = poses_.size();
        // Poses hold for the parts of the base only: they are added after this object's own place
        // is settled and removed before its contents are read. The Tint likewise colours just the
        // base.
        for (auto& line : node.nodes)
            if (!line.object && line.name == "Pose") poses_.push_back(&line);
        if (!node.base.empty()) {
            Color own = tint_;
            tint_ = own * tintOfBase(node);
            base(node, spot);
            tint_ = own;
        }
        poses_.resize(poses);
        contents(node, spot);
        tint_ = around;
    }
    --depth_;
}

// A part that the base has already, named again without a place of its own, gets more shapes.
int ModelBuilder::partToContinue(const core::Outline& node, int parent) const {
    for (auto& line : node.nodes)
        if (!line.object && line.name == "Place") return -1;
    // Unnamed objects don't match, or they would continue each other or a piece of skin, which has
    // no name either.
    for (size_t i = 0; i < parts_.size() && !node.name.empty(); ++i)
        if (parts_[i].parent == parent && parts_[i].name == node.name) return int(i);
    return -1;
}

Color ModelBuilder::tintOfBase(const core::Outline& node) {
    Color tint;
    for (auto& line : node.nodes)
        if (!line.object && line.name == "Tint") {
            FieldReader in(line, entry_->file, problems_);
            in.color("color", tint);
            in.finish();
        }
    return tint;
}

void ModelBuilder::base(const core::Outline& node, Spot spot) {
    auto* other = shelf_.entry(node.base);
    if (!other) return problems_.add(entry_->file, node.line, "there is no model " + node.base);
    // While the base is read, problems must name its file and not this one.
    auto* own = std::exchange(entry_, other);
    // Without a part of its own, the base puts its outermost shapes into the part of the object
    // that builds on it.
    object(*other->outline, spot, false);
    entry_ = own;
}

void ModelBuilder::contents(const core::Outline& node, Spot spot) {
    for (auto& inner : node.nodes)
        if (inner.object)
            object(inner, spot, true);
        else if (inner.name != "Place" && inner.name != "Pose" && inner.name != "Tint")
            line(inner, spot);
}

void ModelBuilder::line(const core::Outline& node, const Spot& spot) {
    if (node.name == "Land") {
        // With `like`, the Land of another model is made just for this constructor and let go at
        // the end of the block.
        auto* like = node.find("like");
        auto other = like ? landOf(like->value) : nullptr;
        if (like && !other) problems_.add(entry_->file, node.line, "no model " + like->value + " has a Land");
        land_ = std::make_unique<Land>(node, entry_->file, problems_, other.get());
        ShapeBuilder ground(meshes_[Model::Ground], coarse_);
        ground.part = uint8_t(std::max(spot.part, 0));
        ground.setPlace(spot.place);
        return land_->build(ground, coarse_);
    }
    FieldReader in(node, entry_->file, problems_);
    if (node.name == "Point")
        point(in, spot);
    else if (node.name == "Lamp")
        lamp(in, spot);
    else if (node.name == "Sea")
        sea(in, spot);
    else if (node.name == "Over")
        over(node, in);
    else if (node.name == "Apart")
        apart_ = true;
    else if (node.name == "Scatter")
        scatterCopies(in, spot);
    else if (node.name == "Warmth") {
        float warmth = 1;
        in.number("of", warmth);
        // The warmest line wins, also among those of bases and melted copies.
        if (model_) model_->warmth_ = std::max(model_->warmth_, warmth);
    } else
        return shape(node, spot);
    in.finish();
}

std::unique_ptr<Land> ModelBuilder::landOf(const std::string& model) {
    if (auto* other = shelf_.entry(model))
        for (auto& node : other->outline->nodes)
            if (node.name == "Land") return std::make_unique<Land>(node, other->file, unheard_);
    return nullptr;
}

void ModelBuilder::over(const core::Outline& line, FieldReader& in) {
    std::string name;
    // Over gives a ground to measure heights on without building its mesh. If the named Land is
    // missing, one from an earlier line stays in use, and only without that is it a problem.
    if (!in.text("of", name) && !land_) land_ = std::make_unique<Land>(line, entry_->file, unheard_);  // flat
    if (auto land = landOf(name)) land_ = std::move(land);
    if (!land_) in.problem("there is no model " + name + " with a Land");
}

void ModelBuilder::point(FieldReader& in, const Spot& spot) {
    Model::Point p{"", std::max(spot.part, 0), vec3(0)};
    in.text("name", p.name);
    in.triple("at", p.at);
    // Kept within the part, so that the point moves along with it.
    p.at = vec3(spot.place * vec4(p.at, 1));
    if (model_) model_->points_.push_back(p);
}

void ModelBuilder::lamp(FieldReader& in, const Spot& spot) {
    Model::Lamp lamp{vec3(0), {}, 1, 8};
    in.triple("at", lamp.at);
    in.color("color", lamp.color);
    in.number("power", lamp.power);
    in.number("reach", lamp.reach);
    lamp.at = vec3(spot.place * vec4(lamp.at, 1));
    if (model_) model_->lamps_.push_back(lamp);
}

void ModelBuilder::sea(FieldReader& in, const Spot& spot) {
    vec2 from(-300, 0), to(300, 600);
    float level = 0, narrow = .18f;
    in.number("narrow", narrow);
    in.pair("from", from);
    in.pair("to", to);
    in.number("level", level);
    if (!land_) return in.problem("a Sea stands behind the Land it covers");
    ShapeBuilder water(meshes_[Model::Water]);
    water.part = uint8_t(std::max(spot.part, 0));
    water.setPlace(spot.place);
    land_->buildSea(water, from, to, level, narrow, coarse_);
    // Captured by value, since the model keeps this test longer than the builder lives. A later
    // Sea replaces it.
    if (model_)
        model_->isSunk_ = [=](vec3 p) {
            // The sea widens from `narrow` of its width at from.y to all of it at to.y. With the
            // defaults its half width is 54 at z = 0 and 177 at z = 300, where .18 + .82 * .5 =
            // .59 of 300 are left.
            float away = (p.z - from.y) / (to.y - from.y), half = (to.x - from.x) * .5f;
            return p.y < level - SunkBelow && away > 0 && away < 1 &&
                   std::abs(p.x - from.x - half) < half * (narrow + (1 - narrow) * away);
        };
}

void ModelBuilder::readLook(FieldReader& in) {
    Color color{.5f, .5f, .5f, 1};
    in.color("color", color);
    shapes_.color = color * tint_;
    // Shapes share one builder, so the material of the line before must be cleared.
    shapes_.material = {};
    std::string name;
    if (in.text("mat", name)) {
        auto* found =
            std::find_if(std::begin(Materials), std::end(Materials), [&](auto& m) { return m.name == name; });
        if (found == std::end(Materials))
            in.problem("there is no material " + name);
        else
            shapes_.material = found->material;
    }
    float gloss = 0;
    // Read after `mat`, so a gloss given on the line replaces the material's own: .5 becomes 127.
    if (in.number("gloss", gloss)) shapes_.material.gloss = uint8_t(std::clamp(gloss, 0.f, 1.f) * 255);
}

// Places a line once, or several times in a row, or also on the other side.
void ModelBuilder::shape(const core::Outline& node, const Spot& spot) {
    FieldReader in(node, entry_->file, problems_);
    vec3 at(0), turn(0), step(0), stepTurn(0), pivot(0), scale(1);
    float size = 1;
    int repeat = 1;
    char mirror = 0;
    in.triple("at", at);
    in.triple("turn", turn);
    in.triple("step", step);
    in.triple("stepTurn", stepTurn);
    in.triple("pivot", pivot);
    in.whole("repeat", repeat);
    in.choice("mirror", mirror, {{"x", 'x'}, {"z", 'z'}});
    if (in.number("scale", size)) scale = vec3(size);
    float ground = 0;
    if (in.number("ground", ground)) {
        if (!land_) in.problem("ground= needs a Land before it");
        vec3 p(spot.place * vec4(at, 1));
        // Lifts `at` by what is missing: with the land at 3, ground .2 and the shape at 1, by 2.2.
        // Only the first of a row is measured; the others follow `step`.
        if (land_) at.y += land_->height({p.x, p.z}) + ground - p.y;
    }
    readLook(in);
    shapes_.part = uint8_t(std::max(spot.part, 0));

    // Kept because a Copy reads lines of its own into the same builder, which would recolour the
    // rest of the row.
    Color color = shapes_.color;
    Material material = shapes_.material;
    mat4 next = placed({0, 0, 0}, stepTurn, {1, 1, 1});
    next[3] = vec4(step, 1);
    std::vector<vec3> sides{vec3(1)};
    if (mirror) sides.push_back(mirror == 'x' ? vec3(-1, 1, 1) : vec3(1, 1, -1));
    for (vec3 side : sides) {
        // The side is applied last, so it mirrors the whole row, place included, across the middle
        // of the object: at x = 2 the other one stands at -2.
        mat4 place = glm::scale(spot.place, side) * placed(at, turn, scale);
        // Each step starts from the last place, with its turn and scale. A step of 1 with a
        // quarter turn goes around a square, and a scale of 2 doubles the steps as well.
        for (int i = 0; i < repeat; ++i, place = place * next) {
            shapes_.color = color;
            shapes_.material = material;
            // The pivot shifts only what is drawn and not `place`, so it doesn't add up along the
            // row.
            shapes_.setPlace(glm::translate(place, pivot));
            oneShape(node, in, {spot.part, shapes_.place()});
        }
    }
    // Comes last, because each kind of shape reads further fields from the same reader.
    in.finish();
}

void ModelBuilder::oneShape(const core::Outline& node, FieldReader& in, const Spot& spot) {
    if (node.name == "Body")
        body(node, in, spot.part);
    else if (node.name == "Copy")
        copy(in, spot);
    else if (!readShape(node.name, {in, shapes_, spot.place, smallest_}))
        in.problem("there is no shape " + node.name);
}

void ModelBuilder::copy(FieldReader& in, const Spot& spot) {
    std::string name;
    Color tint = tint_, own;
    in.text("of", name);
    if (in.color("tint", own)) tint_ = tint_ * own;
    auto* other = shelf_.entry(name);
    if (!other) return in.problem("there is no model " + name);
    put(name, *other, spot);
    tint_ = tint;
}

void ModelBuilder::put(const std::string& name, const ModelShelf::Entry& other, const Spot& spot) {
    auto needsLand = [](auto& line) { return line.name == "Land" || line.name == "Over"; };
    // Land and Over must be read by this builder to have an effect on what follows, so such models
    // are melted in even behind Apart.
    if (!apart_ || std::ranges::any_of(other.outline->nodes, needsLand)) {
        auto* before = std::exchange(entry_, &other);
        // Objects of a melted copy don't become parts; their shapes all go into the part of
        // `spot`. The old value is put back because copies may lie within copies.
        bool melting = std::exchange(melting_, true);
        object(*other.outline, spot, false);
        melting_ = melting;
        entry_ = before;
    } else if (model_) {
        auto copied = shelf_.find(name);
        model_->copies_.push_back({copied, spot.place, tint_});
        for (auto lamp : copied->lamps()) {
            lamp.at = vec3(spot.place * vec4(lamp.at, 1));
            model_->lamps_.push_back(lamp);
        }
    }
}

void ModelBuilder::scatterCopies(FieldReader& in, const Spot& spot) {
    std::string name;
    int count = 10;
    vec2 at(0), size(50), above(-1e9f, 1e9f), scale(1), rows(0);
    float patches = 0;
    in.text("of", name);
    in.whole("count", count);
    in.pair("at", at);
    in.pair("size", size);
    in.pair("above", above);  // only where the land is between these heights
    in.pair("scale", scale);
    in.number("patches", patches);
    int inRow = 0;
    if (in.pair("rows", rows)) {  // planted, so far from the next one and from the next row
        // A size of 50 with rows 10 apart gives 6 in a row and 6 rows, 36 in all, whatever `count`
        // says.
        inRow = int(size.x / rows.x) + 1;
        count = inRow * (int(size.y / rows.y) + 1);
    }
    auto* other = shelf_.entry(name);
    if (!other) return in.problem("there is no model " + name);
    if (!land_) return in.problem("a Scatter stands behind the Land it covers");
    Color tint = tint_, own;
    if (in.color("tint", own)) tint_ = tint_ * own;
    for (int i = 0; i < count; ++i) {
        // Drawn from the number of the copy, the purpose `of` and the count, so place, turn and
        // size don't depend on each other. Another count changes the input of every draw.
        auto chance = [&](int of) { return scatter(vec3(float(i), float(of), float(count))); };
        vec2 p = at + size * (vec2(chance(1), chance(2)) - .5f);
        if (inRow) p = at - size * .5f + rows * vec2(i % inRow, i / inRow);
        float height = land_->height(p);
        // A place that doesn't fit is dropped and not drawn again, so fewer than `count` may
        // stand.
        if (height < above.x || height > above.y) continue;
        if (patches > 0 && softNoise(p / patches + 17.f) < .5f) continue;
        mat4 place = placed({p.x, height, p.y}, {0, chance(3) * 360, 0},
                            vec3(scale.x + (scale.y - scale.x) * chance(4)));
        put(name, *other, {spot.part, spot.place * place});
    }
    tint_ = tint;
}

void ModelBuilder::body(const core::Outline& node, FieldReader& in, int part) {
    MeltedBody body;
    in.number("melt", body.melt);
    in.number("cell", body.cell);
    // Joints belong to one Body. `bodyPart` collects them, `addSkin` makes pieces of them, and
    // only then can the skin be built, as it asks for the piece of each point.
    joints_.clear();
    for (auto& line : node.nodes) bodyPart(line, body);
    if (!joints_.empty()) addSkin(body, part);
    body.build(shapes_, coarse_);
}

int ModelBuilder::jointOf(std::string_view part, FieldReader& in) {
    // Other people in the same model have parts of the same names: the last one is meant.
    auto found = std::find_if(parts_.rbegin(), parts_.rend(), [&](auto& p) { return p.name == part; });
    if (found == parts_.rend()) return in.problem("there is no part " + std::string(part) + " above"), -1;
    // Counted from the back: with 5 parts and a match at the last, 5 - 1 = 4. What is returned is
    // the place in `joints_`, not this number.
    int index = int(parts_.rend() - found) - 1;
    auto known = std::find(joints_.begin(), joints_.end(), index);
    if (known != joints_.end()) return int(known - joints_.begin());
    // `MeltedBody` has room for the distances of just so many joints. The -1 leaves the part
    // without one, so it has no say in how the skin bends.
    if (joints_.size() == MeltedBody::MostJoints)
        return in.problem("a Body bends along 32 parts at most"), -1;
    joints_.push_back(index);
    return int(joints_.size()) - 1;
}

void ModelBuilder::addSkin(MeltedBody& body, int own) {
    auto placeIn = [&](int part) {
        // Leads from the Body's part into the joint at its unposed stand. Multiplied by the
        // joint's place in a pose, it carries the skin along; with nothing moved, the skin stays
        // where it was built.
        return glm::inverse(parts_[size_t(part)].inModel) * parts_[size_t(own)].inModel;
    };
    for (int joint : joints_) {
        auto above = joints_.end();
        // Climbs past parents that no bone names, to the nearest one that is a joint of this Body.
        for (int p = parts_[size_t(joint)].parent; p >= 0 && above == joints_.end();
             p = parts_[size_t(p)].parent)
            above = std::find(joints_.begin(), joints_.end(), p);
        bool isFirst = above == joints_.end();
        // The number of the first piece, taken before the loop adds them: the 7 pieces of a joint
        // must follow one another. They count towards the 256 parts, 224 of them for 32 joints.
        body.joints.push_back({isFirst ? -1 : int(above - joints_.begin()), int(parts_.size())});
        // The first joint has none above, so both ends of its pieces are the joint itself.
        int from = isFirst ? joint : *above;
        for (int i = 0; i <= MeltedBody::Bends; ++i) {
            int piece = addPart("", own, mat4(1), mat4(1));
            // The parts are added even without a model, or later numbers would differ between
            // levels.
            if (model_)
                model_->skin_.push_back(
                    {piece, from, joint, float(i) / MeltedBody::Bends, placeIn(from), placeIn(joint)});
        }
    }
}

void ModelBuilder::bodyPart(const core::Outline& node, MeltedBody& body) {
    FieldReader in(node, entry_->file, problems_);
    MeltedBody::Part part;
    using Kind = MeltedBody::Part::Kind;
    vec3 turn(0);
    in.color("color", part.color);
    part.color = part.color * tint_;
    in.number("cloth", part.folds);
    part.spots = !in.has("plain");
    in.number("melt", part.melt);
    part.cutsAway = in.has("cut");
    std::string joint, lowerJoint;  // of a limb, one for each bone
    // Objects of a melted copy are no parts, so its bodies have no joints and stay stiff.
    if (in.text("part", joint) && !melting_) {
        // For a Limb, "a,b" gives the upper bone to a and the lower one to b. Without a comma both
        // go with the same joint.
        if (size_t comma = joint.find(','); comma != joint.npos) {
            lowerJoint = joint.substr(comma + 1);
            joint.resize(comma);
        }
        part.joint = jointOf(joint, in);
    }
    if (node.name == "Bone" || node.name == "Limb") {
        vec3 radius(.05f);
        in.triple("from", part.from);
        in.triple("to", part.to);
        if (node.name == "Limb") {  // two bones with a joint between them
            vec2 length(.3f);
            vec3 bend(0, 0, 1);
            in.pair("len", length);
            in.triple("bend", bend);
            in.triple("r", radius);
            // Copied after color, melt, joint and `to` are read: the lower bone keeps the far end,
            // while the upper one gets the middle joint as its end below.
            MeltedBody::Part lower = part;
            part.to = lower.from = middleJoint(part.from, lower.to, length.x, length.y, bend);
            // The three radii are those of the start, the middle and the end, so the two bones are
            // equally thick where they meet.
            lower.fromRadius = radius.y;
            lower.toRadius = radius.z;
            if (!lowerJoint.empty()) lower.joint = jointOf(lowerJoint, in);
            body.parts.push_back(lower);
        } else {
            vec2 ends(.05f);
            in.pair("r", ends);
            radius = {ends, 0};
        }
        part.fromRadius = radius.x;
        part.toRadius = radius.y;
    } else if (node.name == "Ball" || node.name == "Block") {
        part.kind = node.name == "Ball" ? Kind::Ball : Kind::Block;
        in.triple("at", part.from);
        in.triple("size", part.size);
        in.triple("turn", turn);
        in.number("round", part.round);
        in.pair("taper", part.taper);
        part.turn = glm::mat3_cast(euler(turn));
    } else
        return in.problem("a Body has no " + node.name);
    in.finish();
    body.parts.push_back(part);
}

}
