#pragma once
#include <cstddef>
#include <cstdint>
#include <initializer_list>

namespace engine {

// What one corner of a mesh consists of, in the order of the shader's locations. Bytes and packed numbers
// reach it as fractions.
struct VertexPart {
    int count;
    uint32_t type;  // GL_FLOAT, GL_UNSIGNED_BYTE...
    size_t offset;
};
// For the vertex array and buffer that are bound.
void describeVertices(size_t stride, std::initializer_list<VertexPart> parts);

}
