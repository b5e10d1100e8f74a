/*
 * Copies a mesh into two buffers once, to be drawn as often as wanted. The constructor ties
 * buffers and vertex format to a vertex array, so draw() binds just that; a program must be in use
 * by then.
 */
#include "engine/draw/GpuMesh.h"
#include "engine/draw/MeshData.h"
#include "engine/draw/VertexLayout.h"
#include <GLES3/gl3.h>

namespace engine {

using Kind = GlHandle::Kind;

GpuMesh::GpuMesh(const MeshData& mesh) :
    arrays_(GlHandle::make(Kind::VertexArray)), vertices_(GlHandle::make(Kind::Buffer)),
    indices_(GlHandle::make(Kind::Buffer)) {
    glBindVertexArray(arrays_.name());
    glBindBuffer(GL_ARRAY_BUFFER, vertices_.name());
    // The vertex array records this binding, so it must be bound before, and unbound before other
    // code binds an index buffer.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_.name());
    // Behind red, green and blue lies the part.
    describeVertices(sizeof(MeshVertex), {{3, GL_FLOAT, offsetof(MeshVertex, at)},
                                          {4, GL_INT_2_10_10_10_REV, offsetof(MeshVertex, normal)},
                                          {4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, red)},
                                          {4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, material)}});
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(mesh.vertices.size() * sizeof(MeshVertex)), mesh.vertices.data(),
                 GL_STATIC_DRAW);
    // Four bytes for an index, as draw() reads GL_UNSIGNED_INT.
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(mesh.indices.size() * 4), mesh.indices.data(),
                 GL_STATIC_DRAW);
    glBindVertexArray(0);
    indexCount_ = int(mesh.indices.size());
}

void GpuMesh::draw(int copies) const {
    glBindVertexArray(arrays_.name());
    glDrawElementsInstanced(GL_TRIANGLES, indexCount_, GL_UNSIGNED_INT, nullptr, copies);
}

}
