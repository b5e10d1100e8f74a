/*
 * Describes interleaved vertex data to OpenGL, giving the parts locations from 0 upwards in the
 * order listed.
 */
#include "engine/draw/VertexLayout.h"
#include <GLES3/gl3.h>

namespace engine {

void describeVertices(size_t stride, std::initializer_list<VertexPart> parts) {
    GLuint location = 0;
    for (auto& part : parts) {
        glEnableVertexAttribArray(location);
        // All types but floats are normalised: an unsigned byte of 255 arrives as 1.
        glVertexAttribPointer(location++, part.count, part.type, part.type != GL_FLOAT, GLsizei(stride),
                              reinterpret_cast<const void*>(part.offset));
    }
}

}
