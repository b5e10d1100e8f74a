#include "engine/draw/Device.h"
#include "core/Fault.h"
#include "engine/draw/GlHandle.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Quality.h"
#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <algorithm>
#include <malloc.h>

namespace engine {

namespace {
Device* theDevice = nullptr;

// Answers a size of the same shape, but small enough for the whole window to show, with its title and the
// desktop's own bars.
glm::ivec2 fitted(glm::ivec2 size) {
    constexpr float Share = .92f;
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room)) return size;
    float scale =
        std::min({1.f, float(room.w) * Share / float(size.x), float(room.h) * Share / float(size.y)});
    return glm::ivec2(glm::vec2(size) * scale);
}

// A processor that draws takes many megabytes for each frame and frees them again. Handed back to the system,
// each page would have to be fetched anew in the next frame, which can cost more than the drawing.
void keepFreedMemory() {
    mallopt(M_TRIM_THRESHOLD, 128 << 20);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
}
}

Device* Device::current() { return theDevice; }

Device::Device(const Settings& settings) {
    if (!settings.window) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // nobody would read that somebody pressed Ctrl-C
    }
    // Who comes back from another window means what he clicks.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    auto fail = [](const std::string& what) { throw core::Fault(what + ": " + SDL_GetError()); };
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) fail("no display");
    // Where it finds none it may take one that nobody sees.
    std::string_view driver = SDL_GetCurrentVideoDriver();
    if (settings.window && (driver == "offscreen" || driver == "dummy"))
        throw core::Fault(
            "no display answers where DISPLAY or WAYLAND_DISPLAY says; unset them to do without");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    if (settings.fullScreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    glm::ivec2 size = settings.window ? fitted({settings.width, settings.height})
                                      : glm::ivec2(settings.width, settings.height);
    window_ = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x,
                               size.y, flags);
    if (!window_) fail("no window");
    context_ = SDL_GL_CreateContext(window_);
    if (!context_) fail("no OpenGL ES 3");
    setWaitForScreen(settings.waitForScreen && settings.window);
    graphicsName_ = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    if (Quality::isDrawnByProcessor(graphicsName_)) keepFreedMemory();
    GlHandle::forgetDropped();  // of an earlier device
    theDevice = this;
}

Device::~Device() {
    theDevice = nullptr;
    GlHandle::forgetDropped();
    SDL_GL_DeleteContext(context_);
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

glm::ivec2 Device::size() const {
    glm::ivec2 size;
    SDL_GL_GetDrawableSize(window_, &size.x, &size.y);
    return size;
}

void Device::setSize(glm::ivec2 size) {
    auto* old = std::exchange(window_, SDL_CreateWindow(SDL_GetWindowTitle(window_), SDL_WINDOWPOS_CENTERED,
                                                        SDL_WINDOWPOS_CENTERED, size.x, size.y,
                                                        SDL_GetWindowFlags(window_)));
    if (!window_ || SDL_GL_MakeCurrent(window_, context_))
        throw core::Fault(std::string("no window of another size: ") + SDL_GetError());
    SDL_DestroyWindow(old);
}

void Device::setWaitForScreen(bool wait) { SDL_GL_SetSwapInterval(wait); }

void Device::present() {
    GlHandle::deleteDropped();
    if (std::exchange(givesBack_, false)) malloc_trim(0);
    SDL_GL_SwapWindow(window_);
}

std::vector<uint8_t> Device::pixels() const {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    return readPixels(size().x, size().y);
}

void Device::savePng(const std::string& file) const { writePng(file, size().x, size().y, pixels()); }

}
