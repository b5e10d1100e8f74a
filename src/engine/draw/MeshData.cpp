/*
 * Packs normals into 32 bits and back, thins out the triangles of a mesh and merges corners that
 * are equal byte for byte.
 */
#include "engine/draw/MeshData.h"

namespace engine {

uint32_t MeshVertex::pack(glm::vec3 n) {
    // Masking keeps the two's complement in 10 bits: -1 becomes -511, stored as 513.
    auto bits = [](float v) { return uint32_t(int32_t(std::lround(std::clamp(v, -1.f, 1.f) * 511))) & 1023; };
    return bits(n.x) | bits(n.y) << 10 | bits(n.z) << 20;
}

glm::vec3 MeshVertex::direction() const {
    // The left shift puts the number's sign bit on top, and the signed shift back spreads it: 513
    // is -511 again.
    auto number = [&](int shift) { return float(int32_t(normal << (22 - shift)) >> 22) / 511; };
    return {number(0), number(10), number(20)};
}

MeshData MeshData::without(const std::function<bool(glm::vec3)>& isHidden) const {
    // The vertices stay complete, so the old indices remain valid.
    MeshData rest{vertices, {}};
    for (auto corner = indices.begin(); corner != indices.end(); corner += 3)
        if (!std::all_of(corner, corner + 3, [&](uint32_t i) { return isHidden(vertices[i].at); }))
            rest.indices.insert(rest.indices.end(), corner, corner + 3);
    return rest;
}

void MeshData::weld() {
    struct Same {
        bool operator()(const MeshVertex& a, const MeshVertex& b) const {
            // Comparing bytes needs a vertex without padding. The hash reads the same 24 bytes as
            // three words, so a larger MeshVertex needs changes in both.
            return !std::memcmp(&a, &b, sizeof a);
        }
    };
    struct Hash {
        size_t operator()(const MeshVertex& v) const {
            uint64_t words[3], sum = 0;
            std::memcpy(words, &v, sizeof words);
            for (uint64_t w : words) sum = (sum ^ w) * 0x9E3779B97F4A7C15ull, sum ^= sum >> 29;
            return sum;
        }
    };
    std::unordered_map<MeshVertex, uint32_t, Hash, Same> known;
    known.reserve(vertices.size() / 2);
    std::vector<uint32_t> place(vertices.size());
    std::vector<MeshVertex> kept;
    for (size_t i = 0; i < vertices.size(); ++i) {
        // The first of equal corners keeps its place in the order; `place` leads from old numbers
        // to new ones.
        auto [found, fresh] = known.try_emplace(vertices[i], uint32_t(kept.size()));
        if (fresh) kept.push_back(vertices[i]);
        place[i] = found->second;
    }
    for (uint32_t& i : indices) i = place[i];
    vertices = std::move(kept);
}

}
