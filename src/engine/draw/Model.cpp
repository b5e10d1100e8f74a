/*
 * Holds finished models and builds them on demand. `ModelShelf::find` has a ModelBuilder fill the
 * finest level together with parts and points, then `finish` works out the rest pose and the
 * bounds. Coarser levels and device meshes are made from the shelf's outline when first asked for,
 * so the shelf must outlive its models. `makeRoom` drops models that only the shelf still holds.
 */
#include "engine/draw/Model.h"
#include "core/Outline.h"
#include "engine/draw/GpuMesh.h"
#include "engine/draw/Land.h"
#include "engine/draw/ModelBuilder.h"

namespace engine {

using glm::vec3, glm::vec4, glm::mat4;

namespace {
// Shapes smaller than this part of the whole model are left out, level by level.
constexpr float LeftOut[Model::Levels] = {0, .035f, .1f};
}

Model::~Model() = default;

int Model::findPart(std::string_view name) const {
    for (size_t i = 0; i < parts_.size(); ++i)
        if (parts_[i].name == name) return int(i);
    return -1;
}

const Model::Point* Model::findPoint(std::string_view name) const {
    for (auto& p : points_)
        if (p.name == name) return &p;
    return nullptr;
}

void Model::pose(const mat4* inParent, mat4* inModel) const {
    // A parent behind its child would be read before it is written. Both arrays need an entry for
    // every part, pieces of skin included.
    for (size_t i = 0; i < parts_.size(); ++i)  // parents come first
        inModel[i] = parts_[i].parent < 0 ? inParent[i] : inModel[parts_[i].parent] * inParent[i];
    bendSkins(inModel);
}

void Model::bendSkins(mat4* inModel) const {
    // Reads the finished places of `from` and `to`, so it must run after these are set. At share 0
    // a piece goes wholly with `from`, at 1 with `to`.
    for (auto& piece : skin_)
        inModel[piece.part] = inModel[piece.from] * piece.placeFrom * (1 - piece.share) +
                              inModel[piece.to] * piece.placeTo * piece.share;
}

void Model::finish() {
    std::vector<mat4> rest;
    // The rest pose must be known before corners can be placed in the model, and the bounds before
    // `level` can tell which shapes are too small. Water doesn't count towards the bounds.
    for (auto& part : parts_) rest.push_back(part.rest);
    restPose_.resize(parts_.size());
    pose(rest.data(), restPose_.data());
    low_ = vec3(1e9f);
    high_ = vec3(-1e9f);
    for (Kind kind : {Things, Ground})
        for (auto& v : mesh(0, kind).vertices) {
            vec3 at(restPose_[v.part] * vec4(v.at, 1));
            low_ = glm::min(low_, at);
            high_ = glm::max(high_, at);
        }
    if (low_.x > high_.x) low_ = high_ = vec3(0);
}

std::vector<vec3> Model::triangles(int level) const {
    std::vector<vec3> out;
    for (Kind kind : {Things, Ground}) {
        auto& m = mesh(level, kind);
        for (uint32_t i : m.indices) {
            auto& v = m.vertices[i];
            out.push_back(vec3(restPose_[v.part] * vec4(v.at, 1)));
        }
    }
    return out;
}

const std::vector<Model::Box>& Model::partBoxes() const {
    if (partBoxes_.empty()) {
        partBoxes_.resize(parts_.size());
        // Only Things count. A part without any keeps its box inside out, with `low` above `high`.
        for (auto& vertex : mesh(0).vertices) {
            auto& box = partBoxes_[vertex.part];
            box.low = glm::min(box.low, vertex.at);
            box.high = glm::max(box.high, vertex.at);
        }
    }
    return partBoxes_;
}

Model::Meshes& Model::level(int level) const {
    auto& made = levels_[level];
    if (!made) {
        made = std::make_unique<Meshes>();
        // A model 10 metres across loses shapes below .35 at level 1 and below 1 at level 2. The
        // null model makes the builder produce meshes only, as parts and points are known from
        // level 0.
        float size = glm::length(high_ - low_);
        ModelBuilder(*shelf_, made->of, level, size * LeftOut[level], nullptr).build(*shelf_->entry(name_));
    }
    return *made;
}

const MeshData& Model::mesh(int level, Kind kind) const { return this->level(level).of[kind]; }

const GpuMesh& Model::gpuMesh(int level, Kind kind) const {
    auto& meshes = this->level(level);
    auto& made = meshes.onDevice[kind];
    // Sunk ground is left out for drawing alone; `mesh` and `triangles` still have it.
    if (!made)
        made = std::make_unique<GpuMesh>(kind == Ground && isSunk_ ? meshes.of[kind].without(isSunk_)
                                                                   : meshes.of[kind]);
    return *made;
}

void Model::warmUp() const {
    for (int level = 0; level < Levels; ++level) gpuMesh(level, Things);
    for (auto& copy : copies_) copy.model->warmUp();
}

size_t Model::bytes() const {
    size_t sum = 0;
    for (auto& level : levels_)
        if (level)
            for (auto& mesh : level->of)
                sum += mesh.vertices.size() * sizeof(MeshVertex) + mesh.indices.size() * sizeof(uint32_t);
    return sum;
}

ModelShelf::ModelShelf() : problems_(std::make_unique<core::Problems>()) {}
ModelShelf::~ModelShelf() = default;

void ModelShelf::add(std::vector<core::Outline> nodes, std::string_view file) {
    for (auto& node : nodes)
        if (node.object) {
            // Copied before the node is moved away below. A second model of the same name is
            // reported, yet takes the place of the first.
            std::string name = node.name;
            if (auto* other = entry(name))
                problems_->add(file, node.line, "there is a model " + name + " already, in " + other->file);
            entries_[name] = {std::make_unique<core::Outline>(std::move(node)), std::string(file), nullptr};
        }
}

const ModelShelf::Entry* ModelShelf::entry(std::string_view name) const {
    auto found = entries_.find(std::string(name));
    return found == entries_.end() ? nullptr : &found->second;
}

std::shared_ptr<const Model> ModelShelf::find(std::string_view name) const {
    auto* entry = this->entry(name);
    if (!entry) return nullptr;
    entry->asked = ++asked_;
    if (!entry->model) {
        hasGrown_ = true;
        std::shared_ptr<Model> model(new Model);
        model->name_ = name;
        model->shelf_ = this;
        model->levels_[0] = std::make_unique<Model::Meshes>();
        ModelBuilder(*this, model->levels_[0]->of, 0, 0, model.get()).build(*entry);
        model->finish();
        // Stored only when finished, so the shelf doesn't hand out a model without its bounds.
        entry->model = model;
    }
    return entry->model;
}

void ModelShelf::makeRoom(size_t most) const {
    // Without a new model since the last call there is nothing to do, even if holders have let go
    // of some meanwhile.
    if (!std::exchange(hasGrown_, false)) return;
    struct Unheld {
        const Entry* entry;
        size_t bytes;
        double weight;
    };
    std::vector<Unheld> all;
    size_t sum = 0;
    for (auto& [name, entry] : entries_) {
        // A count of 1 is the shelf's own hold; models not built have 0. A model that stands as a
        // copy in another is held by it.
        if (entry.model.use_count() != 1) continue;
        size_t bytes = entry.model->bytes();
        // Size times the questions asked since: 2 MB left alone for 600 questions (1200) goes
        // before 10 MB left for 100 (1000).
        all.push_back({&entry, bytes, double(bytes) * double(asked_ - entry.asked)});
        sum += bytes;
    }
    if (sum <= most) return;
    std::sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.weight > b.weight; });
    for (auto& unheld : all) {
        if (sum <= most) break;
        sum -= unheld.bytes;
        unheld.entry->model = nullptr;
    }
}

std::vector<std::string> ModelShelf::names() const {
    std::vector<std::string> names;
    for (auto& [name, entry] : entries_) names.push_back(name);
    std::sort(names.begin(), names.end());
    return names;
}

}
