#pragma once
#include <cstdint>
#include <utility>

namespace engine {

// A name that the graphics library gave us. Dropping one is allowed on any thread and after the device is
// gone: the device collects what was dropped and deletes it on the drawing thread.
class GlHandle {
public:
    enum class Kind : uint8_t { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer, Program };

    GlHandle() = default;
    static GlHandle make(Kind kind);
    GlHandle(GlHandle&& o) noexcept : kind_(o.kind_), name_(std::exchange(o.name_, 0)) {}
    GlHandle& operator=(GlHandle&& o) noexcept {
        std::swap(kind_, o.kind_);
        std::swap(name_, o.name_);
        return *this;
    }
    ~GlHandle() {
        if (name_) drop();
    }
    uint32_t name() const { return name_; }
    explicit operator bool() const { return name_; }

    // Called by the device: deletes what was dropped, or forgets it when the device goes.
    static void deleteDropped();
    static void forgetDropped();

private:
    void drop();
    Kind kind_ = Kind::Texture;
    uint32_t name_ = 0;
};

}
