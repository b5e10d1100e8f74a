/*
 * Holds a picture's pixels in memory until someone draws with it, and only then makes the texture;
 * a target gets its textures and frames in the same late way. Both go through texture(), which is
 * why the methods that touch graphics are const and work on mutable fields. Drawing into a target
 * goes from beginDrawing to endDrawing, which copies the samples, if there are any, into the plain
 * texture that others read; drawOver then carries on in that one. A counter shared by all pictures
 * gives a new version to each upload and each beginDrawing.
 */
#include "engine/draw/Picture.h"
#include "core/Fault.h"
#include "engine/draw/Device.h"
#include <GLES3/gl3.h>
#include <SDL2/SDL_image.h>

namespace engine {

using Kind = GlHandle::Kind;

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Filtering mixes neighbours rightly only when the colours carry their opacity.
void multiplyOpacity(std::vector<uint8_t>& pixels) {
    // Adding 127 rounds to the nearest: 200 at opacity 128 becomes 25727 / 255 = 100. Full opacity
    // would change nothing and is passed over.
    for (size_t i = 0; i + 3 < pixels.size(); i += 4)
        if (unsigned a = pixels[i + 3]; a < 255)
            for (int k = 0; k < 3; ++k) pixels[i + k] = uint8_t((pixels[i + k] * a + 127) / 255);
}

// Works on the texture bound to the active unit. Clamping keeps filtering at one edge from mixing
// in the opposite one.
void setSampling(bool smooth, GLenum shrinking) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GLint(shrinking));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

}

Picture::Picture(int width, int height, std::vector<uint8_t> pixels) : width_(0), height_(0) {
    setPixels(width, height, std::move(pixels));
}

// Makes nothing on the device yet. A side below 1 becomes 1, and whole() may read the size here
// because width_ and height_ are declared before filled_.
Picture::Picture(const Target& target) :
    width_(std::max(1, target.width)), height_(std::max(1, target.height)), target_(true),
    depth_(target.depth), samples_(target.samples), filled_(whole()) {}

std::shared_ptr<Picture> Picture::fromFile(std::span<const uint8_t> bytes) {
    // The 1 lets SDL close the stream, so the bytes need to last only for this call.
    Surface loaded(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), SDL_FreeSurface);
    if (!loaded) throw core::Fault(std::string("not a picture: ") + SDL_GetError());
    Surface plain(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!plain) throw core::Fault(std::string("not a picture: ") + SDL_GetError());
    std::vector<uint8_t> pixels(size_t(plain->w) * plain->h * 4);
    // Rows are copied one at a time, as a surface may pad them: pitch can be more than width * 4.
    for (int y = 0; y < plain->h; ++y)
        std::memcpy(&pixels[size_t(y) * plain->w * 4],
                    static_cast<uint8_t*>(plain->pixels) + y * plain->pitch, size_t(plain->w) * 4);
    return std::make_shared<Picture>(plain->w, plain->h, std::move(pixels));
}

void Picture::setPixels(int width, int height, std::vector<uint8_t> pixels) {
    // Checked before anything changes, so a bad call leaves the picture as it was.
    if (width < 1 || height < 1 || pixels.size() != size_t(width) * height * 4)
        throw core::Fault("a picture's pixels do not fit its size");
    width_ = width;
    height_ = height;
    changed_ = true;
    // Without a device only the size is kept, and the pixels are let go.
    if (!Device::current()) return;
    multiplyOpacity(pixels);
    pixels_ = std::move(pixels);
}

// A first call or a change makes or fills the texture, which binds it on unit 0 and leaves that
// unit active. Callers should therefore choose their own unit after this call, not before.
uint32_t Picture::texture() const {
    wanted_ = true;
    if (target_) {
        if (!texture_) makeTarget();
    } else if (changed_)
        upload();
    return texture_.name();
}

// Keeps the texture's name when the pixels change. glTexImage2D lets the new size differ from the
// old, and the smaller levels must be made after it, as they come from the full one.
void Picture::upload() const {
    version_ = ++versions_;
    bool first = !texture_;
    if (first) texture_ = GlHandle::make(Kind::Texture);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture_.name());
    if (!pixels_.empty()) {
        glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     pixels_.data());
        glGenerateMipmap(GL_TEXTURE_2D);
        pixels_ = {};
    }
    setSampling(true, GL_LINEAR_MIPMAP_LINEAR);
    changed_ = false;
}

uint32_t Picture::depthTexture() const {
    // Makes the target if need be, so that its depth exists before the name is read. It also
    // counts as wanting the picture.
    texture();
    return depthTexture_.name();
}

void Picture::makeTarget() const {
    // Depth is read without smoothing, for OpenGL ES cannot filter its plain values linearly.
    // There is one level only, so the filters here must not ask for smaller ones.
    auto texture = [&](GLenum format, bool smooth) {
        auto made = GlHandle::make(Kind::Texture);
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, made.name());
        glTexStorage2D(GL_TEXTURE_2D, 1, format, width_, height_);
        setSampling(smooth, smooth ? GL_LINEAR : GL_NEAREST);
        return made;
    };
    frame_ = GlHandle::make(Kind::Framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_.name());
    texture_ = texture(GL_RGBA8, true);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_.name(), 0);
    if (depth_) {
        depthTexture_ = texture(GL_DEPTH_COMPONENT24, false);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depthTexture_.name(), 0);
    }
    GLint most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    // More than one sample needs a second frame with its own buffers. A wish for 8 on a device
    // that can do 4 gives 4; a wish for 1 leaves sampledFrame_ empty, and beginDrawing then takes
    // the plain frame.
    if (int samples = std::min(samples_, most); samples > 1) {
        auto buffer = [&](GLenum format, GLenum attachment) {
            auto made = GlHandle::make(Kind::Renderbuffer);
            glBindRenderbuffer(GL_RENDERBUFFER, made.name());
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width_, height_);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, made.name());
            return made;
        };
        sampledFrame_ = GlHandle::make(Kind::Framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, sampledFrame_.name());
        sampledColor_ = buffer(GL_RGBA8, GL_COLOR_ATTACHMENT0);
        if (depth_) sampledDepth_ = buffer(GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
    }
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw core::Fault("the device cannot draw into a picture of " + std::to_string(width_) + " x " +
                          std::to_string(height_));
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

void Picture::beginDrawing(bool withSamples) const {
    if (!target_) throw core::Fault("this picture cannot be drawn into");
    version_ = ++versions_;
    // Must come before the next two lines: sampledFrame_ exists only once the target is made, and
    // making it leaves the window's frame bound.
    texture();
    drawsSamples_ = withSamples && sampledFrame_;
    glBindFramebuffer(GL_FRAMEBUFFER, (drawsSamples_ ? sampledFrame_ : frame_).name());
    glViewport(0, 0, width_, height_);
}

void Picture::endDrawing(bool withDepth) const {
    if (drawsSamples_) {
        // Only the filled box is gathered, so what is drawn outside it with samples does not reach
        // the texture. OpenGL ES wants both rectangles the same when it gathers samples, and
        // copies depth only with the nearest filter.
        auto [low, high] = filled_;
        glBindFramebuffer(GL_READ_FRAMEBUFFER, sampledFrame_.name());
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame_.name());
        GLbitfield what = GL_COLOR_BUFFER_BIT | (depth_ && withDepth ? GL_DEPTH_BUFFER_BIT : 0);
        glBlitFramebuffer(low.x, low.y, high.x, high.y, low.x, low.y, high.x, high.y, what, GL_NEAREST);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

// Makes nothing itself, so texture() or beginDrawing must have made the target before.
void Picture::drawOver() const {
    glBindFramebuffer(GL_FRAMEBUFFER, frame_.name());
    glViewport(0, 0, width_, height_);
}

void Picture::stretchOverWindow() const {
    auto size = Device::current()->size();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame_.name());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    // Equal sizes are copied pixel for pixel; others, such as 1280 x 720 to 1920 x 1080, are mixed
    // smoothly.
    bool fits = size == glm::ivec2(width_, height_);
    glBlitFramebuffer(0, 0, width_, height_, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT,
                      fits ? GL_NEAREST : GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, size.x, size.y);
}

// Reads the plain frame, so samples show up only after endDrawing has gathered them.
std::vector<uint8_t> Picture::pixels() const {
    if (!Device::current() || !target_) return {};
    texture();
    glBindFramebuffer(GL_FRAMEBUFFER, frame_.name());
    auto pixels = readPixels(width_, height_);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    return pixels;
}

void Picture::savePng(const std::string& file) const { writePng(file, width_, height_, pixels()); }

std::vector<uint8_t> readPixels(int width, int height) {
    std::vector<uint8_t> upsideDown(size_t(width) * height * 4), pixels(upsideDown.size());
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
    size_t row = size_t(width) * 4;
    // OpenGL gives the bottom row first: of 3 rows, row 0 is taken from row 2.
    for (int y = 0; y < height; ++y) std::memcpy(&pixels[y * row], &upsideDown[(height - 1 - y) * row], row);
    return pixels;
}

void writePng(const std::string& file, int width, int height, std::vector<uint8_t> pixels) {
    // The file is to be fully opaque. The pixels came by value, so the caller's own keep their
    // opacity.
    for (size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
    // The surface borrows the pixels and does not copy them, so the vector must outlive it; as a
    // parameter it does.
    Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32, width * 4,
                                                       SDL_PIXELFORMAT_RGBA32),
                    SDL_FreeSurface);
    std::error_code ignored;  // a folder that cannot be made shows when the file is written
    std::filesystem::create_directories(std::filesystem::path(file).parent_path(), ignored);
    if (!surface || IMG_SavePNG(surface.get(), file.c_str()))
        throw core::Fault("cannot write " + file + ": " + SDL_GetError());
}

}
