#pragma once
#include "engine/math/Vector.h"
#include <atomic>
#include <filesystem>
#include <memory>
#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <vector>

struct rcCompactHeightfield;

namespace engine {

struct NavSettings {
    float cell = 0.25f, cellHeight = 0.05f;  // metres
    int tile = 64;                           // cells along the side of a piece
    // The size of those who walk on it, and what they can climb.
    float height = 2, radius = 0.5f, climb = 0.4f, slope = 45;
    // What is not connected with the rest and smaller than this part of the largest piece is dropped: roofs,
    // tops of walls. Nothing could get there.
    float smallestPart = 0.05f;
    Vec3 low{-1e6f}, high{1e6f};  // nothing outside this box is walked on
};

// Something that nobody walks through; it cuts a hole while it is on.
struct NavBlock {
    Vec3 middle{0}, half{0.5f};
    float heading = 0;  // degrees
    bool round = false;
    friend bool operator==(const NavBlock&, const NavBlock&) = default;
};

// The ground that can be walked on, in tiles, so that a hole costs no more than the tiles around it.
class NavMesh {
public:
    NavMesh();
    ~NavMesh();

    // Triangles, three corners each, clockwise from above. Uses all cores, unless the folder `cache` has
    // the outcome of the same triangles and settings.
    void bake(const std::vector<Vec3>& corners, const NavSettings& settings,
              const std::filesystem::path& cache = {});
    void clear();
    bool isBaked() const { return bool(mesh_); }
    const NavSettings& settings() const { return settings_; }

    int addBlock(const NavBlock& block);  // answers its number
    void changeBlock(int number, const NavBlock& block);
    void removeBlock(int number);

    // Brings the holes up to date; refuses nothing. Everything below does it first.
    dtNavMeshQuery& query();
    const dtQueryFilter& filter() const { return filter_; }

    // 0 when there is no mesh within the radius. Whoever stands on the mesh gets the own place back.
    dtPolyRef nearest(Vec3 point, float radius, Vec3& found);
    // Polygons from one point to another, as far as they lead; answers how many.
    int findWay(dtPolyRef from, Vec3 start, dtPolyRef to, Vec3 end, std::span<dtPolyRef> way);
    // The corners of the shortest line through them; the first one is the start. Valid until the next call.
    std::span<const Vec3> corners(Vec3 start, Vec3 end, std::span<const dtPolyRef> way);
    Vec3 onPolygon(dtPolyRef polygon, Vec3 point);  // the nearest point of it
    float heightAt(dtPolyRef polygon, Vec3 point);

private:
    struct Tile;
    struct Built {
        unsigned char* data = nullptr;
        int size = 0;
    };
    void layOutTiles();
    void bakeTiles();
    std::vector<uint8_t> packed() const;
    bool unpack(std::span<const uint8_t> bytes);
    Built build(int number) const;  // one tile with its holes
    void rasterize(int number);
    void cutHoles(rcCompactHeightfield& field) const;
    void replace(int number, Built built);
    void dropSmallParts();
    void touch(const NavBlock& block);
    template <class F> void onAllCores(F&& tile);

    NavSettings settings_;
    float low_[3] = {}, high_[3] = {};
    int across_ = 0, along_ = 0;  // tiles
    std::vector<Vec3> ground_;    // corners; tiles from the cache need them when they get their first hole
    std::vector<Tile> tiles_;
    std::vector<std::unique_ptr<NavBlock>> blocks_;
    bool stale_ = false;

    struct FreeMesh {
        void operator()(dtNavMesh* mesh) const { dtFreeNavMesh(mesh); }
    };
    std::unique_ptr<dtNavMesh, FreeMesh> mesh_;
    dtNavMeshQuery query_;
    dtQueryFilter filter_;
    std::vector<Vec3> corners_;
};

}
