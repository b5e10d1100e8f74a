/*
 * Makes names of graphics objects and collects those that are let go. drop() only adds kind and
 * name to one list behind a lock, so it needs no context; deleteDropped() later makes the GL
 * calls, on a thread where the context is current.
 */
#include "engine/draw/GlHandle.h"
#include <GLES3/gl3.h>
#include <mutex>
#include <vector>

namespace engine {

namespace {
struct Dropped {
    // Each kind has its own delete call, and a texture and a buffer may bear the same number.
    GlHandle::Kind kind;
    uint32_t name;
};
std::mutex droppedLock;
std::vector<Dropped> dropped;
}

GlHandle GlHandle::make(Kind kind) {
    GlHandle h;
    h.kind_ = kind;
    switch (kind) {
    case Kind::Texture:
        glGenTextures(1, &h.name_);
        break;
    case Kind::Buffer:
        glGenBuffers(1, &h.name_);
        break;
    case Kind::VertexArray:
        glGenVertexArrays(1, &h.name_);
        break;
    case Kind::Framebuffer:
        glGenFramebuffers(1, &h.name_);
        break;
    case Kind::Renderbuffer:
        glGenRenderbuffers(1, &h.name_);
        break;
    case Kind::Program:
        h.name_ = glCreateProgram();
        break;
    }
    return h;
}

void GlHandle::drop() {
    std::lock_guard guard(droppedLock);
    dropped.push_back({kind_, name_});
}

void GlHandle::deleteDropped() {
    std::lock_guard guard(droppedLock);
    for (auto [kind, name] : dropped) switch (kind) {
        case Kind::Texture:
            glDeleteTextures(1, &name);
            break;
        case Kind::Buffer:
            glDeleteBuffers(1, &name);
            break;
        case Kind::VertexArray:
            glDeleteVertexArrays(1, &name);
            break;
        case Kind::Framebuffer:
            glDeleteFramebuffers(1, &name);
            break;
        case Kind::Renderbuffer:
            glDeleteRenderbuffers(1, &name);
            break;
        case Kind::Program:
            glDeleteProgram(name);
            break;
        }
    dropped.clear();
}

// The objects went with their context. A new context may give out the same numbers, and deleting
// old ones there would hit its objects.
void GlHandle::forgetDropped() {
    std::lock_guard guard(droppedLock);
    dropped.clear();
}

}
