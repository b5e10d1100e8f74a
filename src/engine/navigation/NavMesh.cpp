/*
 * Turns triangles into a tiled Detour mesh, cuts holes into it and answers questions about ways
 * across it. A bake spreads the ground over tiles; Recast makes a field of walkable cells for
 * each, and build() makes polygons from that field and the present blocks. A block that comes,
 * changes or goes only marks the tiles around it as stale, and query() rebuilds those before the
 * next question is answered. Tiles read from the cache have polygons but no field, which is made
 * when they are first rebuilt. A rebuilt tile gets new polygon references, so those held from
 * before no longer count.
 */
#include "engine/navigation/NavMesh.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include <recastnavigation/DetourCommon.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>
#include <thread>

namespace engine {

namespace {

// Lets a unique_ptr give back what Recast allocated with the function that belongs to it. The
// function is part of the type, so the deleter holds no state.
template <auto F> struct Free {
    template <class T> void operator()(T* p) const { F(p); }
};
using Heightfield = std::unique_ptr<rcHeightfield, Free<rcFreeHeightField>>;
using CompactField = std::unique_ptr<rcCompactHeightfield, Free<rcFreeCompactHeightfield>>;
using Contours = std::unique_ptr<rcContourSet, Free<rcFreeContourSet>>;
using PolyMesh = std::unique_ptr<rcPolyMesh, Free<rcFreePolyMesh>>;
using DetailMesh = std::unique_ptr<rcPolyMeshDetail, Free<rcFreePolyMeshDetail>>;

// build() sets this bit on walkable polygons and the filter asks for it; a polygon without it is
// passed over by every search.
constexpr int WalkFlag = 1;
constexpr size_t CacheVersion = 1;  // to be raised when the same ground would be baked differently

std::pair<Vec3, Vec3> boxAround(const Vec3* triangle) {
    return {glm::min(glm::min(triangle[0], triangle[1]), triangle[2]),
            glm::max(glm::max(triangle[0], triangle[1]), triangle[2])};
}

// Hashes the raw bytes, so the type must have no padding: equal values could differ there.
template <class T> size_t hashOf(std::span<T> values) {
    return std::hash<std::string_view>()({reinterpret_cast<const char*>(values.data()), values.size_bytes()});
}

}

// What a tile needs to be built again without touching the others. The field stays null until
// rasterize() has run.
struct NavMesh::Tile {
    CompactField field;  // what can be walked on, without holes; they are cut into a copy
    rcConfig config{};
    std::vector<int> triangles;                   // three corners of the ground each
    std::vector<int> dropped;                     // cells of the field that belong to small parts
    // By polygon index, the region it came from. The cells of the field carry the same number,
    // which leads dropSmallParts() from a polygon back to its cells. Mutable, as build() is const
    // and fills it.
    mutable std::vector<unsigned short> regions;  // of its polygons
    bool stale = false;
};

NavMesh::NavMesh() { filter_.setIncludeFlags(WalkFlag); }
// Stands here because Tile is complete only in this file.
NavMesh::~NavMesh() = default;

// The blocks stay, with their numbers, and are cut into the next mesh that is baked.
void NavMesh::clear() {
    mesh_ = nullptr;
    tiles_.clear();
    ground_.clear();
}

// ---- baking

template <class F> void NavMesh::onAllCores(F&& work) {
    // Each thread takes the next number from the shared counter until none is left, so one costly
    // tile does not hold up the rest. The calling thread works too, hence the loop from 1; should
    // the number of cores be unknown, which reads as 0, it does everything alone.
    std::atomic<int> next = 0;
    auto run = [&] {
        for (int i; (i = next++) < int(tiles_.size());) work(i);
    };
    std::vector<std::thread> others;
    for (unsigned i = 1; i < std::thread::hardware_concurrency(); ++i) others.emplace_back(run);
    run();
    for (auto& t : others) t.join();
}

// Corners beyond the last full triangle are ignored: 7 corners make two triangles. If none of them
// touches the box of the settings, there is no mesh and isBaked() stays false.
void NavMesh::bake(const std::vector<Vec3>& corners, const NavSettings& settings,
                   const std::filesystem::path& cache) {
    clear();
    settings_ = settings;
    for (size_t t = 0; t + 2 < corners.size(); t += 3) {
        auto [low, high] = boxAround(&corners[t]);
        // Touching the box is enough, and the triangle is kept whole. What sticks out is left out
        // later: sideways by the bounds of the tiles, in height by rasterize().
        if (all(lessThanEqual(low, settings.high)) && all(greaterThanEqual(high, settings.low)))
            ground_.insert(ground_.end(), &corners[t], &corners[t] + 3);
    }
    if (ground_.empty()) return;
    layOutTiles();
    auto holes = std::exchange(blocks_, {});  // they are cut afterwards: what is kept has none
    // Any change of the ground, of its order or of a setting leads to another file, so an outdated
    // one is not found rather than found and rejected.
    size_t key = hashOf(std::span(ground_)) * 31 + hashOf(std::span(&settings_, 1)) + CacheVersion;
    auto file = cache / ("navigation-" + std::to_string(key));
    auto kept = cache.empty() ? std::nullopt : readFile(file);
    if (!kept || !unpack(*kept)) {
        bakeTiles();
        try {
            if (!cache.empty()) writeFile(file, packed(), Sync::Later);
        } catch (const FileFault&) {  // then it is baked each time
        }
    }
    // The blocks return to their old places, so the numbers given out by addBlock() still hold.
    // Cutting waits for the next query().
    blocks_ = std::move(holes);
    for (auto& block : blocks_)
        if (block) touch(*block);
}

// Makes an empty mesh, and gives each tile the triangles that reach over its border.
void NavMesh::layOutTiles() {
    rcCalcBounds(&ground_[0].x, int(ground_.size()), low_, high_);
    // Height is not narrowed here; rasterize() checks it cell by cell.
    for (int axis : {0, 2}) {
        low_[axis] = std::max(low_[axis], settings_.low[axis]);
        high_[axis] = std::min(high_[axis], settings_.high[axis]);
    }
    // Level ground would otherwise have a box without any height.
    low_[1] -= 1;
    high_[1] += 1;
    float side = float(settings_.tile) * settings_.cell;
    // With cells of 0.25 m and 64 of them a side is 16 m, so ground 40 m wide needs ceil(2.5) = 3
    // tiles. At least one, even for ground without width.
    across_ = std::max(int(std::ceil((high_[0] - low_[0]) / side)), 1);
    along_ = std::max(int(std::ceil((high_[2] - low_[2]) / side)), 1);
    tiles_.resize(size_t(across_ * along_));

    // Must be as wide as borderSize in rasterize(), or a tile would lack ground that it should see
    // beyond its edge. With a radius of 0.5 and cells of 0.25 it is (2 + 3) * 0.25 = 1.25 m: with
    // the first tile ending at 16, a triangle from 15 to 15.5 reaches 16.75 and goes to the second
    // one too.
    float border = (std::ceil(settings_.radius / settings_.cell) + 3) * settings_.cell;
    // Clamped, as a triangle may reach out of the bounds; it then counts for the outermost tile.
    auto tileAt = [&](float at, float start, int count) {
        return std::clamp(int((at - start) / side), 0, count - 1);
    };
    for (int t = 0; t < int(ground_.size()); t += 3) {
        auto [low, high] = boxAround(&ground_[size_t(t)]);
        low -= border;
        high += border;
        for (int z = tileAt(low.z, low_[2], along_); z <= tileAt(high.z, low_[2], along_); ++z)
            for (int x = tileAt(low.x, low_[0], across_); x <= tileAt(high.x, low_[0], across_); ++x)
                for (int k : {t, t + 1, t + 2}) tiles_[size_t(z * across_ + x)].triangles.push_back(k);
    }

    dtNavMeshParams p{};
    rcVcopy(p.orig, low_);
    p.tileWidth = p.tileHeight = side;
    // Tile and polygon share 22 bits of a 32 bit reference; the other 10 are Detour's salt, which
    // tells a replaced tile from its forerunner. 9 tiles take 4 bits, which leaves room for 2^18
    // polygons in each.
    int bits = int(std::ceil(std::log2(double(tiles_.size()))));
    p.maxTiles = 1 << bits;
    p.maxPolys = 1 << (22 - bits);
    mesh_.reset(dtAllocNavMesh());
    mesh_->init(&p);
    query_.init(mesh_.get(), 4096);
}

void NavMesh::bakeTiles() {
    std::vector<Built> built(tiles_.size());
    // A worker writes only to its own tile and its own slot of `built`, so no lock is needed.
    // Linking changes the one mesh they share and is therefore done afterwards, by one thread.
    onAllCores([&](int i) {
        if (tiles_[size_t(i)].triangles.empty()) return;
        rasterize(i);
        built[size_t(i)] = build(i);
    });
    for (size_t i = 0; i < built.size(); ++i) replace(int(i), built[i]);
    // Only now, with all tiles linked, can a part be followed across their borders.
    dropSmallParts();
    // Ways depend on the order in which tiles were linked: it must be the same as from the cache.
    unpack(packed());
}

// ---- the cache: for each tile its polygons and its dropped cells, each behind its size; then a sum of all

std::vector<uint8_t> NavMesh::packed() const {
    std::vector<uint8_t> bytes;
    auto put = [&](const void* from, size_t size) {
        auto* first = static_cast<const uint8_t*>(from);
        bytes.insert(bytes.end(), first, first + size);
    };
    auto putSized = [&](const void* from, size_t size) {
        put(&size, sizeof size);
        put(from, size);
    };
    // In the order of the tile numbers, which unpack() relies on: nothing else says whose piece it
    // is. A tile without polygons is written with size 0.
    for (int i = 0; i < int(tiles_.size()); ++i) {
        auto* tile = std::as_const(*mesh_).getTileAt(i % across_, i / across_, 0);
        auto& dropped = tiles_[size_t(i)].dropped;
        putSized(tile ? tile->data : nullptr, tile ? size_t(tile->dataSize) : 0);
        putSized(dropped.data(), dropped.size() * sizeof(int));
    }
    size_t sum = hashOf(std::span(bytes));
    put(&sum, sizeof sum);
    return bytes;
}

bool NavMesh::unpack(std::span<const uint8_t> bytes) {
    // Copied byte by byte, as pieces of any length lie before it and it may be unaligned.
    auto numberIn = [](std::span<const uint8_t> at) {
        size_t number;
        std::memcpy(&number, at.data(), sizeof number);
        return number;
    };
    // Both checks come before the mesh is touched. After a false the empty mesh from layOutTiles()
    // is still there for bakeTiles().
    if (bytes.size() < sizeof(size_t)) return false;
    auto rest = bytes.first(bytes.size() - sizeof(size_t));
    if (hashOf(rest) != numberIn(bytes.last(sizeof(size_t)))) return false;
    // Cuts the next piece off the front. With sizes of 8 bytes a list of 3 dropped cells takes 8 +
    // 12 = 20.
    auto next = [&] {
        auto piece = rest.subspan(sizeof(size_t), numberIn(rest));
        rest = rest.subspan(sizeof(size_t) + piece.size());
        return piece;
    };
    // A copy, since the parameters lie inside the mesh that is freed on the next line.
    dtNavMeshParams layout = *mesh_->getParams();
    mesh_.reset(dtAllocNavMesh());
    mesh_->init(&layout);
    query_.init(mesh_.get(), 4096);
    for (size_t i = 0; i < tiles_.size(); ++i) {
        if (auto polygons = next(); !polygons.empty()) {
            // The mesh frees its tiles with dtFree and writes links into them, so each needs a
            // block of its own from dtAlloc.
            auto* copy = static_cast<unsigned char*>(dtAlloc(polygons.size(), DT_ALLOC_PERM));
            std::ranges::copy(polygons, copy);
            replace(int(i), {copy, int(polygons.size())});
        }
        auto dropped = next();
        // Kept even while the tile has no field: rasterize() applies the list when it makes one.
        tiles_[i].dropped.resize(dropped.size() / sizeof(int));
        std::ranges::copy(dropped, reinterpret_cast<uint8_t*>(tiles_[i].dropped.data()));
    }
    return true;
}

// ---- one tile

// Which cells of a tile can be stood on.
void NavMesh::rasterize(int number) {
    auto& tile = tiles_[size_t(number)];
    auto& triangles = tile.triangles;
    const float* corners = &ground_[0].x;
    auto& s = settings_;
    rcConfig& c = tile.config;
    c.cs = s.cell;
    c.ch = s.cellHeight;
    c.walkableSlopeAngle = s.slope;
    // Height and radius are rounded up and climb down, so the grid promises no more than the
    // walker can do. The default settings give 40 cells of height, 8 of climb and 2 of radius.
    c.walkableHeight = int(std::ceil(s.height / s.cellHeight));
    c.walkableClimb = int(std::floor(s.climb / s.cellHeight));
    c.walkableRadius = int(std::ceil(s.radius / s.cell));
    c.maxEdgeLen = int(12 / s.cell);
    c.maxSimplificationError = 1.3f;
    // In cells: with a side of 0.25 m, 64 of them are 4 square metres.
    c.minRegionArea = 8 * 8;
    c.mergeRegionArea = 20 * 20;
    c.maxVertsPerPoly = DT_VERTS_PER_POLYGON;
    // The tile sees this much of its neighbours' ground, so that erosion and regions come out
    // alike on both sides of a seam. 64 cells and a border of 5 make a field 74 wide.
    c.borderSize = c.walkableRadius + 3;
    c.width = c.height = s.tile + c.borderSize * 2;
    c.detailSampleDist = s.cell * 6;  // 0 would eat all memory
    c.detailSampleMaxError = s.cellHeight;
    float side = float(s.tile) * s.cell, border = float(c.borderSize) * s.cell;
    int x = number % across_, z = number / across_;
    float low[] = {low_[0] + float(x) * side - border, low_[1], low_[2] + float(z) * side - border};
    float high[] = {low[0] + side + border * 2, high_[1], low[2] + side + border * 2};
    rcVcopy(c.bmin, low);
    rcVcopy(c.bmax, high);

    rcContext context(false);
    int count = int(triangles.size() / 3), points = int(ground_.size());
    Heightfield solid(rcAllocHeightfield());
    rcCreateHeightfield(&context, *solid, c.width, c.height, c.bmin, c.bmax, c.cs, c.ch);
    // 0 is RC_NULL_AREA. Triangles too steep to walk on keep it but are rasterized all the same,
    // so that they stand in the way.
    std::vector<unsigned char> areas(size_t(count), 0);
    rcMarkWalkableTriangles(&context, c.walkableSlopeAngle, corners, points, triangles.data(), count,
                            areas.data());
    rcRasterizeTriangles(&context, corners, points, triangles.data(), areas.data(), count, *solid,
                         c.walkableClimb);
    // Low steps are made walkable first; then cells beside a drop and those with too little room
    // above are taken out.
    rcFilterLowHangingWalkableObstacles(&context, c.walkableClimb, *solid);
    rcFilterLedgeSpans(&context, c.walkableHeight, c.walkableClimb, *solid);
    rcFilterWalkableLowHeightSpans(&context, c.walkableHeight, *solid);
    tile.field.reset(rcAllocCompactHeightfield());
    rcBuildCompactHeightfield(&context, c.walkableHeight, c.walkableClimb, *solid, *tile.field);
    auto& field = *tile.field;
    // Done before the erosion, which so keeps the radius away from these limits as well.
    for (int i = 0; i < field.spanCount; ++i)
        if (float y = low_[1] + float(field.spans[i].y) * c.ch; y < s.low.y || y > s.high.y)
            field.areas[i] = RC_NULL_AREA;
    // From here on a cell means a place for the middle of a walker, which is why cutHoles() has to
    // widen its holes itself.
    rcErodeWalkableArea(&context, c.walkableRadius, field);
    // After the erosion, as in the bake that found them; earlier, the ground around them would
    // shrink too. The indices fit because the same ground and settings give the same field.
    for (int i : tile.dropped) field.areas[i] = RC_NULL_AREA;
}

void NavMesh::cutHoles(rcCompactHeightfield& field) const {
    rcContext context(false);
    for (auto& b : blocks_) {
        if (!b) continue;
        // Wider by the radius, since the field is eroded already: a block 1 m wide cuts 2 m for
        // walkers of radius 0.5. The height stays, and only ground between low and high is cut.
        Vec3 half = b->half + Vec3(settings_.radius, 0, settings_.radius);
        float low = b->middle.y - half.y, high = b->middle.y + half.y;
        // A round one takes its radius from x alone; z does not count.
        if (b->round) {
            float foot[] = {b->middle.x, low, b->middle.z};
            rcMarkCylinderArea(&context, foot, half.x, high - low, RC_NULL_AREA, field);
            continue;
        }
        float corners[12], *at = corners;
        Quat turn = euler(0, b->heading, 0);
        // The order goes around the box, as the library wants the outline of a convex polygon.
        for (auto [x, z] : {std::pair{-1, -1}, {-1, 1}, {1, 1}, {1, -1}}) {
            Vec3 corner = b->middle + turn * Vec3(float(x) * half.x, 0, float(z) * half.z);
            for (float v : {corner.x, corner.y, corner.z}) *at++ = v;
        }
        rcMarkConvexPolyArea(&context, corners, 4, low, high, RC_NULL_AREA, field);
    }
}

// Needs the field from rasterize(). An empty answer means that nothing can be walked on, and
// replace() then just removes the old tile.
NavMesh::Built NavMesh::build(int number) const {
    auto& tile = tiles_[size_t(number)];
    auto& c = tile.config;
    auto& field = *tile.field;
    // The holes are cut into the field itself, so its areas are saved here and put back once the
    // contours are made. Without that a removed block would leave its hole behind.
    std::vector<unsigned char> areas(field.areas, field.areas + field.spanCount);
    cutHoles(field);
    rcContext context(false);
    rcBuildDistanceField(&context, field);
    rcBuildRegions(&context, field, c.borderSize, c.minRegionArea, c.mergeRegionArea);
    Contours contours(rcAllocContourSet());
    rcBuildContours(&context, field, c.maxSimplificationError, c.maxEdgeLen, *contours);
    std::copy(areas.begin(), areas.end(), field.areas);
    tile.regions.clear();
    if (!contours->nconts) return {};

    PolyMesh flat(rcAllocPolyMesh());
    DetailMesh detail(rcAllocPolyMeshDetail());
    rcBuildPolyMesh(&context, *contours, c.maxVertsPerPoly, *flat);
    rcBuildPolyMeshDetail(&context, *flat, field, c.detailSampleDist, c.detailSampleMaxError, *detail);
    if (!flat->npolys) return {};
    for (int i = 0; i < flat->npolys; ++i) flat->flags[i] = flat->areas[i] != RC_NULL_AREA ? WalkFlag : 0;
    tile.regions.assign(flat->regs, flat->regs + flat->npolys);

    dtNavMeshCreateParams p{};
    p.verts = flat->verts;
    p.vertCount = flat->nverts;
    p.polys = flat->polys;
    p.polyAreas = flat->areas;
    p.polyFlags = flat->flags;
    p.polyCount = flat->npolys;
    p.nvp = flat->nvp;
    p.detailMeshes = detail->meshes;
    p.detailVerts = detail->verts;
    p.detailVertsCount = detail->nverts;
    p.detailTris = detail->tris;
    p.detailTriCount = detail->ntris;
    p.walkableHeight = settings_.height;
    p.walkableRadius = settings_.radius;
    p.walkableClimb = settings_.climb;
    p.tileX = number % across_;
    p.tileY = number / across_;
    // The bounds of the polygons, not of the config: Recast has taken the border off them.
    rcVcopy(p.bmin, flat->bmin);
    rcVcopy(p.bmax, flat->bmax);
    p.cs = c.cs;
    p.ch = c.ch;
    p.buildBvTree = true;
    Built built;
    // Should this fail, data stays null and the tile counts as empty. Else the block belongs to
    // whoever gets it, here replace().
    dtCreateNavMeshData(&p, &built.data, &built.size);
    return built;
}

// Takes over built.data. The old tile goes first because Detour refuses a second one in the same
// place. Once added, the mesh frees the data; if it was refused, it has to be freed here.
void NavMesh::replace(int number, Built built) {
    int x = number % across_, z = number / across_;
    if (auto old = mesh_->getTileRefAt(x, z, 0)) mesh_->removeTile(old, nullptr, nullptr);
    if (built.data && dtStatusFailed(mesh_->addTile(built.data, built.size, DT_TILE_FREE_DATA, 0, nullptr))) {
        dtFree(built.data);
        Log::error("a tile of the navigation mesh was refused");
    }
}

// Walks over the neighbours of each polygon. What is too small is taken out of the tiles for good.
void NavMesh::dropSmallParts() {
    const dtNavMesh& mesh = *mesh_;
    std::unordered_map<dtPolyRef, int> partOf;
    std::vector<float> areas;
    // Fans out from corner 0. Each term is twice a triangle's area seen from above, with a sign: a
    // square of 1 m gives 1 + 1, halved to 1.
    auto areaOf = [](const dtMeshTile& tile, const dtPoly& polygon) {
        float sum = 0;
        for (int k = 2; k < polygon.vertCount; ++k)
            sum +=
                std::abs(dtTriArea2D(&tile.verts[polygon.verts[0] * 3], &tile.verts[polygon.verts[k - 1] * 3],
                                     &tile.verts[polygon.verts[k] * 3]));
        return sum / 2;
    };
    // Slots of the mesh without a header hold no tile.
    auto eachPolygon = [&](auto&& act) {
        for (int t = 0; t < mesh.getMaxTiles(); ++t) {
            const dtMeshTile* tile = mesh.getTile(t);
            for (int i = 0; tile && tile->header && i < tile->header->polyCount; ++i)
                act(*tile, i, mesh.getPolyRefBase(tile) | dtPolyRef(i));
        }
    };
    // Starts a new part at each polygon that has none yet and floods it over the links, which
    // cross tile borders. Polygons get their part when they are put on the stack, so none is put
    // there twice.
    eachPolygon([&](const dtMeshTile&, int, dtPolyRef start) {
        if (partOf.contains(start)) return;
        int part = int(areas.size());
        areas.push_back(0);
        std::vector<dtPolyRef> open{start};
        partOf[start] = part;
        while (!open.empty()) {
            const dtMeshTile* tile;
            const dtPoly* polygon;
            mesh.getTileAndPolyByRefUnsafe(open.back(), &tile, &polygon);
            open.pop_back();
            areas[size_t(part)] += areaOf(*tile, *polygon);
            for (auto link = polygon->firstLink; link != DT_NULL_LINK; link = tile->links[link].next)
                if (auto next = tile->links[link].ref; next && partOf.try_emplace(next, part).second)
                    open.push_back(next);
        }
    });
    if (areas.size() < 2) return;
    // If the largest part has 2000 square metres, 0.05 drops those below 100.
    float smallest = *std::max_element(areas.begin(), areas.end()) * settings_.smallestPart;
    eachPolygon([&](const dtMeshTile& tile, int i, dtPolyRef ref) {
        if (areas[size_t(partOf[ref])] >= smallest) return;
        auto& mine = tiles_[size_t(tile.header->y * across_ + tile.header->x)];
        auto& field = *mine.field;
        // Several polygons can share a region. The second finds its cells cleared already, so none
        // is listed twice.
        for (int s = 0; s < field.spanCount; ++s)
            if (field.spans[s].reg == mine.regions[size_t(i)] && field.areas[s] != RC_NULL_AREA) {
                field.areas[s] = RC_NULL_AREA;
                mine.dropped.push_back(s);
            }
        mine.stale = stale_ = true;
    });
    // Rebuilds the marked tiles at once, so that packed() sees the mesh without the small parts.
    query();
}

// ---- holes

int NavMesh::addBlock(const NavBlock& block) {
    // A number is a place in the list. Freed places are used again and the others do not shift.
    // Before a bake touch() does nothing; bake() then cuts whatever is listed.
    auto place = std::find(blocks_.begin(), blocks_.end(), nullptr);
    if (place == blocks_.end()) place = blocks_.insert(place, nullptr);
    *place = std::make_unique<NavBlock>(block);
    touch(block);
    return int(place - blocks_.begin());
}
void NavMesh::changeBlock(int number, const NavBlock& block) {
    auto& mine = *blocks_[size_t(number)];
    if (mine == block) return;
    // Both the old and the new place have to be rebuilt, the old one to close its hole.
    touch(mine);
    touch(mine = block);
}
void NavMesh::removeBlock(int number) {
    // Comes first, as it needs the block that the next line destroys.
    touch(*blocks_[size_t(number)]);
    blocks_[size_t(number)] = nullptr;
}

void NavMesh::touch(const NavBlock& b) {
    if (!isBaked()) return;
    float side = float(settings_.tile) * settings_.cell;
    // Half the diagonal covers any heading; the rest covers the widened hole and the borders in
    // which neighbours see it. A cube of 1 m with radius 0.5 reaches 0.71 + 1 + 1 = 2.71 m:
    // standing at 14, it also marks the tile that begins at 16.
    float reach = std::hypot(b.half.x, b.half.z) + settings_.radius * 2 + 1;
    for (size_t i = 0; i < tiles_.size(); ++i) {
        float x = low_[0] + float(int(i) % across_) * side, z = low_[2] + float(int(i) / across_) * side;
        if (b.middle.x + reach < x || b.middle.x - reach > x + side || b.middle.z + reach < z ||
            b.middle.z - reach > z + side)
            continue;
        tiles_[i].stale = stale_ = true;
    }
}

// Costs one test while nothing has changed. Otherwise the stale tiles are rebuilt here, on the
// calling thread, however many blocks touched them.
dtNavMeshQuery& NavMesh::query() {
    if (!std::exchange(stale_, false)) return query_;
    for (size_t i = 0; i < tiles_.size(); ++i) {
        if (!std::exchange(tiles_[i].stale, false) || tiles_[i].triangles.empty()) continue;
        if (!tiles_[i].field) rasterize(int(i));
        replace(int(i), build(int(i)));
    }
    return query_;
}

// ---- questions

dtPolyRef NavMesh::nearest(Vec3 point, float radius, Vec3& found) {
    if (!isBaked() || !isFinite(point)) return 0;
    float box[] = {radius, radius, radius};  // the library looks into a box, not into a ball
    dtPolyRef polygon = 0;
    query().findNearestPoly(&point.x, box, &filter_, &polygon, &found.x);
    if (!polygon || distance(found, point) > radius) return 0;
    // Who stands on it within a step's height stands there, not on the polygon's rough surface: places are
    // compared for being equal.
    bool above = std::abs(found.x - point.x) < 0.001f && std::abs(found.z - point.z) < 0.001f;
    // The lower height wins: over ground at 1.0 a point at 1.1 comes back at 1.0, one at 0.9
    // stays. Asking again with the answer gives the same place.
    if (above && std::abs(found.y - point.y) < settings_.climb)
        found = {point.x, std::min(found.y, point.y), point.z};
    return polygon;
}

// If the end cannot be reached, the way leads to the polygon nearest to it; the last one then
// differs from `to`. A way longer than the span is cut off at its size.
int NavMesh::findWay(dtPolyRef from, Vec3 start, dtPolyRef to, Vec3 end, std::span<dtPolyRef> way) {
    int count = 0;
    if (!from || !to) return 0;
    auto status = query().findPath(from, to, &start.x, &end.x, &filter_, way.data(), &count, int(way.size()));
    return dtStatusFailed(status) ? 0 : count;
}

// The answer looks into corners_, which the next call overwrites. It holds at most 512 corners,
// and none for an empty way.
std::span<const Vec3> NavMesh::corners(Vec3 start, Vec3 end, std::span<const dtPolyRef> way) {
    constexpr int Most = 512;
    corners_.resize(Most);
    int count = 0;
    query().findStraightPath(&start.x, &end.x, way.data(), int(way.size()), &corners_[0].x, nullptr, nullptr,
                             &count, Most);
    if (count == 2 && distance(corners_[0], corners_[1]) < 0.001f) count = 1;  // to one's own place
    return {corners_.data(), size_t(count)};
}

Vec3 NavMesh::onPolygon(dtPolyRef polygon, Vec3 point) {
    Vec3 found = point;
    query().closestPointOnPoly(polygon, &point.x, &found.x, nullptr);
    return found;
}

// The exact height exists only within the outline of the polygon, seen from above.
float NavMesh::heightAt(dtPolyRef polygon, Vec3 point) {
    float height;
    if (dtStatusSucceed(query().getPolyHeight(polygon, &point.x, &height))) return height;
    return onPolygon(polygon, point).y;  // on the very edge
}

}
