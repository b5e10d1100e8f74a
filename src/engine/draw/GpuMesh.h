/*
 * Holds the vertex array, both buffers and the index count that drawing an uploaded mesh needs.
 */
#pragma once
#include "engine/draw/GlHandle.h"

namespace engine {

struct MeshData;

// A mesh in the graphics memory.
class GpuMesh {
public:
    explicit GpuMesh(const MeshData& mesh);

    int indexCount() const { return indexCount_; }
    void draw(int copies) const;

private:
    GlHandle arrays_, vertices_, indices_;
    int indexCount_ = 0;
};

}
