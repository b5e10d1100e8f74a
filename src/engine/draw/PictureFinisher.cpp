/*
 * Takes a drawn scene through a chain of passes to a target picture or the window. In finish(),
 * now points at the newest result: creases, focus and rush, where they are on, read it, write a
 * scratch picture and move it on, and a last pass adds glow, flash and grading. Scratch pictures
 * are kept between calls, so a steady size costs no new textures. softCopy() uses the same pass()
 * and soften() for a small blurred copy of what is shown. The scene's samples and depth must be
 * gathered by endDrawing first, since the passes read its plain textures.
 */
#include "engine/draw/PictureFinisher.h"
#include "engine/draw/Device.h"
#include "engine/draw/FinishShaders.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Quality.h"
#include "engine/draw/StageShaders.h"
#include "engine/draw/View.h"
#include <GLES3/gl3.h>

namespace engine {

namespace {

constexpr float CreaseReach = .35f;  // metres, at most; less for small things near by
constexpr float CreasesEnd = 45;
constexpr float Glowing = .62f;

void bind(int unit, uint32_t texture) {
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    glBindTexture(GL_TEXTURE_2D, texture);
}

}

PictureFinisher::PictureFinisher() :
    creases_(shaders::ScreenVertex, shaders::CreaseFragment),
    creaseMix_(shaders::ScreenVertex, shaders::CreaseMixFragment),
    focus_(shaders::ScreenVertex, shaders::FocusFragment),
    rush_(shaders::ScreenVertex, shaders::RushFragment),
    bright_(shaders::ScreenVertex, shaders::BrightFragment),
    soften_(shaders::ScreenVertex, shaders::SoftenFragment),
    show_(shaders::ScreenVertex, shaders::ShowFragment),
    stretch_(shaders::ScreenVertex, shaders::StretchFragment),
    showSmooth_(shaders::ScreenVertex, std::string("#define SMOOTH\n") + shaders::ShowFragment),
    arrays_(GlHandle::make(GlHandle::Kind::VertexArray)) {}

PictureFinisher::~PictureFinisher() = default;

// A change of size replaces the picture, and references to the old one die with it. Within one
// finish() each purpose is asked for only once, so the references held there stay good.
const Picture& PictureFinisher::scratch(Scratch which, int width, int height) {
    auto& picture = scratch_[which];
    if (!picture || picture->width() != width || picture->height() != height)
        picture = std::make_unique<Picture>(Picture::Target{width, height});
    return *picture;
}

// The program is in use and has its other values.
void PictureFinisher::pass(const Program& program, uint32_t picture, const Picture* target) {
    // A target begun without samples has nothing to gather, so the passes into scratch pictures
    // need no endDrawing after them.
    if (target)
        target->beginDrawing(false);
    else {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        auto size = Device::current()->size();
        glViewport(0, 0, size.x, size.y);
    }
    // Bound only after beginDrawing, which may have to make the target and then changes unit 0.
    // Higher units stay as the caller set them.
    bind(0, picture);
    program.set("picture", 0);
    glBindVertexArray(arrays_.name());
    // No buffer is attached, so the vertex shader has to place the three corners by their number.
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glBindVertexArray(0);
}

// Blurs sideways into other, then up and down back into picture, as a pass must not read the
// texture it writes. The result ends in picture; other must have the same size and is left with
// the half-done step. The step counts pixels: 2.2 on a width of 320 gives a reach of 2.2 / 320.
void PictureFinisher::soften(const Picture& picture, const Picture& other, float step) {
    soften_.use();
    soften_.set("reach", glm::vec2(step / float(picture.width()), 0));
    pass(soften_, picture.texture(), &other);
    soften_.set("reach", glm::vec2(0, step / float(picture.height())));
    pass(soften_, other.texture(), &picture);
}

// In plain quality only smooth edges, thermal or a flash call for passes. A rush alone does not,
// since finish() leaves it out in plain quality as well.
bool PictureFinisher::isNeeded(const View& view, const Quality& quality) {
    return !quality.plain || quality.smoothEdges || view.thermal || view.flash > 0;
}

void PictureFinisher::finish(const Picture& scene, const View& view, const Quality& quality,
                             const Picture* target, bool graded) {
    // A pass replaces what its target holds, so old depth or blending must not interfere. Both
    // stay off afterwards, and whoever draws next has to turn them on again.
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_BLEND);
    if (!isNeeded(view, quality)) {
        if (!target) return scene.stretchOverWindow();
        stretch_.use();
        pass(stretch_, scene.texture(), target);
        return target->endDrawing();
    }
    const Picture* now = &scene;
    int width = scene.width(), height = scene.height();
    glm::vec2 pixel(1 / float(width), 1 / float(height)), range(view.nearest, view.farthest);
    float aspect = float(width) / float(height);
    uint32_t depth = scene.depthTexture();

    if (quality.creases) {
        auto& found = scratch(FoundCreases, width, height);
        auto& mixed = scratch(WithCreases, width, height);
        creases_.use();
        bind(1, depth);
        creases_.set("depth", 1);
        creases_.set("pixel", pixel);
        creases_.set("fromEye", glm::inverse(view.projection(aspect)));
        creases_.set("reach", view.creaseReach > 0 ? view.creaseReach : CreaseReach);
        // In a usual perspective this is the part of the picture's height that 1 m covers at a
        // distance of 1 m: with 90 degrees of view, 1 * .5 is half of it.
        creases_.set("zoom", view.projection(aspect)[1][1] * .5f);
        pass(creases_, scene.texture(), &found);
        creaseMix_.use();
        bind(1, depth);
        bind(2, found.texture());
        creaseMix_.set("depth", 1);
        creaseMix_.set("creases", 2);
        creaseMix_.set("pixel", pixel);
        creaseMix_.set("range", range);
        creaseMix_.set("edges", graded ? .25f : 1.f);
        creaseMix_.set("fade", graded ? CreasesEnd : 1e6f);
        pass(creaseMix_, scene.texture(), &mixed);
        now = &mixed;
    }
    if (quality.focus && view.softness > 0) {
        auto& focused = scratch(Focused, width, height);
        focus_.use();
        bind(1, depth);
        focus_.set("depth", 1);
        focus_.set("pixel", pixel);
        focus_.set("range", range);
        focus_.set("focus", view.focus);
        focus_.set("softness", view.softness);
        pass(focus_, now->texture(), &focused);
        now = &focused;
    }
    if (view.rush > 0 && !quality.plain) {  // a dozen reads for each pixel
        auto& rushed = scratch(Rushed, width, height);
        rush_.use();
        rush_.set("from", view.rushFrom);
        rush_.set("rush", view.rush);
        pass(rush_, now->texture(), &rushed);
        now = &rushed;
    }
    const Picture* glow = nullptr;
    if (quality.glow && graded) {
        // The height is fixed, so the glow spreads over the same part of the picture at any
        // resolution. A 16:9 scene gives about 320 x 180, a square one 180 x 180.
        auto& small = scratch(Glow, std::max(1, int(320 * aspect * .5625f)), 180);
        auto& other = scratch(HalfSoftGlow, small.width(), small.height());
        bright_.use();
        pass(bright_, now->texture(), &small);
        soften(small, other, 1);
        // The second round starts from the soft result and takes wider steps, which spreads the
        // glow further for only two more passes.
        soften(small, other, 2.2f);
        glow = &small;
    }
    // Smoothing in the shader is for scenes without samples and not drawn larger than shown; with
    // 4 samples, for instance, the edges are smooth already and show_ is taken.
    auto& show = quality.smoothEdges && quality.samples < 2 && quality.resolution <= 1 ? showSmooth_ : show_;
    show.use();
    // Unit 1 may still hold the depth from an earlier pass, so it is set even when there is no
    // glow.
    bind(1, glow ? glow->texture() : 0);
    show.set("glow", 1);
    show.set("glowing", glow ? Glowing : 0.f);
    show.set("graded", graded ? 1.f : 0.f);
    show.set("flash", view.flash);
    show.set("thermal", view.thermal ? 1.f : 0.f);
    show.set("pixel", pixel);
    if (quality.resolution < 1) {
        // Fewer pixels to finish; they are stretched afterwards.
        auto& small = scratch(Unstretched, width, height);
        pass(show, now->texture(), &small);
        stretch_.use();
        pass(stretch_, small.texture(), target);
    } else
        pass(show, now->texture(), target);
    if (target) target->endDrawing();
}

std::shared_ptr<Picture> PictureFinisher::softCopy(const Picture* shown, float softness) {
    glm::ivec2 size = shown ? glm::ivec2(shown->width(), shown->height()) : Device::current()->size();
    // The zeros only give the texture its storage, which glCopyTexSubImage2D needs to find there.
    // A side of 0 makes the constructor throw.
    Picture whole(size.x, size.y, std::vector<uint8_t>(size_t(size.x) * size.y * 4));
    uint32_t texture = whole.texture();
    if (shown)
        shown->drawOver();
    else
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
    bind(0, texture);
    // Copies from the bound frame into the texture bound on unit 0, so both had to be bound first.
    // The smaller levels are made again after it, as those from the upload hold only zeros.
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, size.x, size.y);
    glGenerateMipmap(GL_TEXTURE_2D);
    // A quarter of each side: 1920 x 1080 becomes 480 x 270, and a side under 4 becomes 1.
    auto copy = std::make_shared<Picture>(Picture::Target{std::max(1, size.x / 4), std::max(1, size.y / 4)});
    Picture other({copy->width(), copy->height()});
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    // A scissor box left on would cut the passes off at its edges.
    glDisable(GL_SCISSOR_TEST);
    show_.use();
    show_.set("glowing", 0.f);
    show_.set("graded", 0.f);
    show_.set("flash", 0.f);
    pass(show_, texture, copy.get());
    // The blur ends in copy, so other and whole can go when this returns.
    soften(*copy, other, softness);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    return copy;
}

}
