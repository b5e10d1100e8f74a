/*
 * Draws a filled Stage, as a View sees it, to the screen or into a picture. The public draw calls
 * choose the picture to work in and pack everything into a Shot; the private one then chooses
 * lamps, prepares the things and runs the steps: shadows, reflections, overlay, solid things, sea
 * and sky, seen-through things, smoke, finishing. Later steps rely on textures, depths and
 * blending that earlier ones left behind, so their order matters. Programs for things are built
 * when first needed and kept.
 */
#include "engine/draw/StageRenderer.h"
#include "engine/draw/Device.h"
#include "engine/draw/NoisePicture.h"
#include "engine/draw/Picture.h"
#include "engine/draw/PlainShaders.h"
#include "engine/draw/StageShaders.h"
#include <GLES3/gl3.h>
#include <glm/gtc/matrix_transform.hpp>

namespace engine {

using glm::mat4, glm::vec2, glm::vec3, glm::vec4;
using Pass = ThingDrawer::Pass;

namespace {

constexpr size_t MostLamps = 8;
// Finished frames stay here for reuse. Drawing in turn at more sizes than this would make pictures
// anew each time.
constexpr size_t MostFrames = 4;
// With the eye 150 metres from the middle, about 60 metres of far shadows still lie ahead of it
// before the map is drawn again.
constexpr float FarShadowReach = 210,
                FarShadowStay = 150;  // metres; how far the eye may go before they follow

// Texture units of a scene.
enum Unit { Shadows, Noise, Reflections, Things };

// Leaves the unit active, which draw relies on when it sets the noise filter right afterwards. The
// shadow map is an array texture and cannot be bound with this.
void bind(Unit unit, uint32_t texture) {
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    glBindTexture(GL_TEXTURE_2D, texture);
}

std::string thingCommon() { return std::string(shaders::ThingVertexCommon); }

std::string plainCommon() { return std::string(shaders::AirCommon) + shaders::PlainCommon; }

// The choices are compiled in as defines, so each combination is a program of its own. useThings
// passes a softness of 0 if there are no shadows.
Program thingProgram(int shadowSoftness, bool fine, bool plain, bool land, bool mirrored, bool lit) {
    std::string defines = "#define SHADOW_SIDE " + std::to_string(shadowSoftness) + "\n" +
                          (fine ? "#define FINE\n" : "") + (land ? "#define LAND\n" : "") +
                          (mirrored ? "#define MIRRORED\n" : "") + (lit ? "" : "#define UNLIT\n");
    if (plain)
        return Program(thingCommon() + shaders::PlainThingVertex, shaders::PlainThingFragment,
                       defines + plainCommon() + shaders::ShadowCommon);
    return Program(thingCommon() + shaders::ThingVertex, shaders::ThingFragment,
                   defines + shaders::AirCommon + shaders::ShadowCommon);
}

Program seaProgram(bool fine) {
    return Program(thingCommon() + shaders::SeaCorner + shaders::SeaVertex,
                   std::string(fine ? "#define FINE\n" : "") + shaders::SeaFragment, shaders::AirCommon);
}

}

// One picture on its way through the steps.
struct StageRenderer::Shot {
    // Only references: stage, view and quality must outlive the drawing.
    const Stage& stage;
    const View& view;
    const Quality& quality;
    // Where the scene is drawn: one of frames_, or the target itself if nothing has to be
    // finished.
    const Picture* frame;
    float aspect;
    // Set by the private draw, not where a Shot is made.
    mat4 toScreen, toShadow;
    vec3 farScale{0}, farPlace{0};  // from a place in the near shadows to one in the far ones
    vec4 lampAt[MostLamps], lampLight[MostLamps];
    size_t lamps = 0;
};

StageRenderer::StageRenderer() :
    shadow_(thingCommon() + shaders::ShadowVertex, shaders::NothingFragment),
    sky_(shaders::ScreenVertex, shaders::SkyFragment, shaders::AirCommon), sea_(seaProgram(true)),
    blindSea_(seaProgram(false)),
    plainSky_(shaders::PlainSkyVertex, shaders::PlainSkyFragment, plainCommon()),
    plainSea_(thingCommon() + shaders::PlainSeaCorner + shaders::SeaVertex, shaders::PlainSeaFragment,
              plainCommon()),
    noise_(makeNoisePicture()), nothing_(GlHandle::make(GlHandle::Kind::VertexArray)) {}

StageRenderer::~StageRenderer() = default;

void StageRenderer::step(const char* name) {
    // Waiting for the graphics card makes its work count for the step that caused it, but slows
    // the frame, so it happens only when timed. A null name just starts the clock.
    if (!timed_) return;
    glFinish();
    Spent time = Spent::now();
    if (name) cost_.steps.push_back({name, time - lastStep_});
    lastStep_ = time;
}

const Picture& StageRenderer::frame(int width, int height, int samples) {
    auto fits = [&](auto& f) {
        return f->width() == width && f->height() == height && f->samples() == samples;
    };
    // The list is ordered by last use, so the picture dropped from its end is the one unused for
    // longest. The pictures are held by pointer and stay where they are when the list is
    // reordered.
    auto found = std::find_if(frames_.begin(), frames_.end(), fits);
    if (found == frames_.end()) {
        if (frames_.size() >= MostFrames) frames_.pop_back();
        frames_.push_back(std::make_unique<Picture>(Picture::Target{width, height, true, samples}));
        found = frames_.end() - 1;
    }
    // Moves the found one to the front and keeps the order of the rest: A, B, C with C found
    // becomes C, A, B.
    std::rotate(frames_.begin(), found, found + 1);
    return *frames_.front();
}

void StageRenderer::draw(const Stage& stage, const View& view, const Quality& quality) {
    auto size = vec2(Device::current()->size());
    // Resolution .5 on a screen of 1920 by 1080 draws 960 by 540. The aspect comes from the full
    // size, so that cut-off fractions do not distort the picture.
    Shot shot{stage, view, quality,
              &frame(int(size.x * quality.resolution), int(size.y * quality.resolution), quality.samples),
              size.x / size.y};
    draw(shot, nullptr);
}

void StageRenderer::draw(const Stage& stage, const View& view, const Quality& quality,
                         const Picture& target) {
    vec2 size(target.width(), target.height());
    // With nothing to finish, all pixels cost no more than fewer and their stretching.
    if (!PictureFinisher::isNeeded(view, quality) && target.depthTexture()) {
        // Frame and target are the same here, by which draw knows to leave out the finishing.
        Shot shot{stage, view, quality, &target, size.x / size.y};
        return draw(shot, &target);
    }
    Shot shot{stage, view, quality,
              &frame(int(size.x * quality.resolution), int(size.y * quality.resolution), quality.samples),
              size.x / size.y};
    draw(shot, &target);
}

// Programs are built at their first use, which would make a frame in play stutter. This draws a
// bit of everything beforehand. Stage and view come as copies, because both are changed here.
void StageRenderer::warmUp(Stage stage, View view, const Quality& quality) {
    vec3 ahead = view.eye + view.forward() * 3.f, up = view.turn * vec3(0, 1, 0);
    // Relies on Foam being the last kind: one added after it would not be warmed up.
    for (int kind = 0; kind <= int(Particle::Kind::Foam); ++kind)
        stage.add(Particle{.at = ahead, .size = .2f, .along = up, .look = Particle::Kind(kind)});
    Stage::BandPoint band[] = {{ahead, .1f, {}}, {ahead + up, .1f, {}}};
    stage.band(band);
    if (!stage.things_.empty()) {
        // A copy of the last thing, half opaque and right before the eye, gives the seen-through
        // pass something to draw.
        auto seenThrough = stage.things_.back();
        seenThrough.place = glm::translate(mat4(1), ahead);
        seenThrough.surface.tint.a = .5f;
        // The lowest layer the view shows: layers 12, binary 1100, gives 2. The remainder turns
        // the 32 of an empty 32-bit mask into 0.
        seenThrough.layer = uint8_t(std::countr_zero(view.layers) % 32);
        stage.things_.push_back(seenThrough);
    }
    view.rush = view.flash = .1f;
    // Programs with and without lamps differ, so the stage is drawn once with no light and once
    // with a light that reaches everything.
    stage.lights_.clear();
    draw(stage, view, quality);
    constexpr float Everywhere = 1000;
    stage.add(ParticleLight{ahead, vec3(.1f), Everywhere});
    draw(stage, view, quality);
    // Waits, so that the cost falls here and not into the next frame.
    glFinish();
}

void StageRenderer::draw(Shot& shot, const Picture* target) {
    cost_ = {};
    step(nullptr);
    auto& quality = shot.quality;
    shot.toScreen = shot.view.toScreen(shot.aspect);
    auto& air = shot.stage.air;
    vec3 ahead = shot.view.forward();
    // Only the direction over the ground counts. Looking straight up or down leaves none, and the
    // shadows then centre on the eye instead of dividing by almost zero.
    ahead.y = 0;
    float length = glm::length(ahead);
    ahead = length > .01f ? ahead / length : vec3(0);
    // The map lies ahead of the eye, where its pixels are seen: with a reach of 40 and shadowAhead
    // .5 its middle is 20 ahead. With shadowAhead 0 it stays at a fixed place.
    shot.toShadow = shadowPlace(
        air,
        air.shadowAhead == 0 ? air.shadowMiddle : shot.view.eye + ahead * air.shadowReach * air.shadowAhead,
        air.shadowReach, quality.shadowSize);

    bind(Noise, noise_.name());
    // Plain quality reads one mipmap level instead of blending two. This acts on the noise because
    // bind left its unit active.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    quality.plain ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR);
    // Comes before prepare, which is given the chosen lamps.
    chooseLamps(shot);
    things_.prepare(shot.stage, shot.view, shot.frame->height(), shot.aspect, shot.toShadow, quality.detail,
                    std::span(shot.lampAt, shot.lamps));
    step("prepare");
    // All of this is set anew, since the end of a draw leaves depth test, culling and blending
    // off.
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glDepthFunc(GL_LESS);
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    glCullFace(GL_BACK);
    // Shadows and reflections are drawn into pictures of their own, so they must be done before
    // the frame is bound.
    drawShadows(shot);
    drawReflections(shot);
    shot.frame->beginDrawing(quality.samples > 1);
    // Opacity 0 remains wherever nothing is drawn, so without a sky the frame is empty there.
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    drawOverlay(shot);
    drawThings(shot);
    drawSeaAndSky(shot);
    drawSeenThrough(shot);
    bool hasSmoke = shot.stage.hasSmoke();
    shot.frame->endDrawing(hasSmoke || shot.frame != target);
    step("gather");
    if (hasSmoke) drawSmoke(shot);
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    if (shot.frame != target) finisher_.finish(*shot.frame, shot.view, quality, target, shot.stage.air.sky);
    step("finish");
    // Without an overlay, overlaid_ still holds the count of an earlier frame, so it is left out.
    cost_.triangles = things_.triangles() + (shot.view.overlay ? overlaid_.triangles() : 0);
    cost_.drawCalls = things_.drawCalls();
}

// The strongest lights near the eye.
void StageRenderer::chooseLamps(Shot& shot) {
    lamps_.clear();
    for (auto& light : shot.stage.lights_) {
        float away = glm::length(light.at - shot.view.eye);
        // Fades with distance, measured by the light's own reach: at its place a light counts
        // fully, at a distance of one reach half. A strong light far off can so win over a weak
        // one nearby.
        lamps_.push_back({glm::length(light.color) * light.reach / (light.reach + away), &light});
    }
    std::sort(lamps_.begin(), lamps_.end(), [](auto& a, auto& b) { return a.first > b.first; });
    // Lights beyond MostLamps are dropped for this frame; the sorting puts the weakest last.
    shot.lamps = std::min(lamps_.size(), MostLamps);
    for (size_t i = 0; i < shot.lamps; ++i) {
        shot.lampAt[i] = vec4(lamps_[i].second->at, lamps_[i].second->reach);
        shot.lampLight[i] = vec4(lamps_[i].second->color, 1);
    }
}

// Looks from the sun at what lies around `middle`. It moves in whole pixels, or shadows would flicker.
mat4 StageRenderer::shadowPlace(const Air& air, vec3 middle, float reach, int size) const {
    vec3 sun = glm::normalize(air.sun);
    // With the sun almost overhead, y would run along the line of sight and give no upward
    // direction, so z takes its place.
    mat4 toSun = glm::lookAt(sun, vec3(0), std::abs(sun.y) > .99f ? vec3(0, 0, 1) : vec3(0, 1, 0));
    vec3 at(toSun * vec4(middle, 1));
    // The width of one shadow pixel: reach 50 at size 2000 gives .05. A middle at 1.23 then snaps
    // to 1.2, and edges fall on the same pixels while the eye moves.
    float pixel = 2 * reach / float(std::max(size, 1));
    at = glm::vec3(std::floor(at.x / pixel) * pixel, std::floor(at.y / pixel) * pixel, at.z);
    float deep = reach * 2.7f;
    return glm::ortho(at.x - reach, at.x + reach, at.y - reach, at.y + reach, at.z - deep, at.z + deep) *
           toSun;
}

// Layer 0 holds the near shadows, drawn each frame, and layer 1 the far ones, which are kept.
void StageRenderer::makeShadowMap(int size) {
    shadowSize_ = size;
    // Forgets the far shadows, since the new texture does not contain them; drawFarShadows then
    // draws them again.
    far_ = {};
    shadowMap_ = GlHandle::make(GlHandle::Kind::Texture);
    glActiveTexture(GL_TEXTURE0 + Shadows);
    glBindTexture(GL_TEXTURE_2D_ARRAY, shadowMap_.name());
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_DEPTH_COMPONENT24, size, size, 2);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // Reading compares depths instead of returning them, and with linear filtering blends the
    // results of neighbouring pixels, which softens the edges.
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    for (int layer : {0, 1}) {
        shadowFrames_[layer] = GlHandle::make(GlHandle::Kind::Framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, shadowFrames_[layer].name());
        glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, shadowMap_.name(), 0, layer);
        GLenum none = GL_NONE;
        glDrawBuffers(1, &none);
        glReadBuffer(GL_NONE);
        // The far layer may never be drawn if there is no scenery; cleared to the greatest depth,
        // it shadows nothing.
        glClear(GL_DEPTH_BUFFER_BIT);
    }
}

void StageRenderer::drawShadows(Shot& shot) {
    int size = shot.quality.shadowSize;
    if (size <= 0) return;
    if (size != shadowSize_) makeShadowMap(size);
    glViewport(0, 0, size, size);
    shadow_.use();
    // Comes first because it may bind its own framebuffer and set its own toShadow; both are set
    // for the near map below.
    drawFarShadows(shot);
    // Cleared as a whole: a part would cost as much as drawing over it.
    glBindFramebuffer(GL_FRAMEBUFFER, shadowFrames_[0].name());
    glClear(GL_DEPTH_BUFFER_BIT);
    shadow_.set("toShadow", shot.toShadow);
    things_.draw(Pass::Shadow, shadow_, Things);
    step("shadows");
}

void StageRenderer::drawFarShadows(Shot& shot) {
    Stage scenery;
    size_t all = 0;
    for (auto& thing : shot.stage.things_)
        if (thing.scenery && thing.shadow && shot.view.layers >> thing.layer & 1) {
            // A number for the whole scenery, in its order. Adding or removing a thing changes it,
            // barring chance, and so has the map drawn again.
            all = all * 31 + std::hash<const void*>()(thing.model) + std::hash<float>()(thing.place[3].x);
            scenery.things_.push_back(thing);
        }
    // farScale and farPlace stay 0, so every place falls on the corner of the far map, which is
    // never drawn on.
    if (scenery.things_.empty()) return;
    auto& air = shot.stage.air;
    int size = shot.quality.shadowSize;
    // The far map is kept over many frames and drawn again only if the scenery or the sun changed
    // or the eye went too far from its middle.
    if (far_.scenery != all || far_.sun != air.sun ||
        glm::distance(far_.middle, shot.view.eye) > FarShadowStay) {
        far_ = {all, air.sun, shot.view.eye, shadowPlace(air, shot.view.eye, FarShadowReach, size)};
        View fromSun;  // only tells how many pixels things have
        fromSun.flatHeight = 2 * FarShadowReach;
        scenery_.prepare(scenery, fromSun, size, 1, far_.place, 1);
        glBindFramebuffer(GL_FRAMEBUFFER, shadowFrames_[1].name());
        // Before the scissor is set, so that the border is cleared too.
        glClear(GL_DEPTH_BUFFER_BIT);
        // Nothing reaches the border: whatever lies outside finds light there.
        glEnable(GL_SCISSOR_TEST);
        glScissor(2, 2, size - 4, size - 4);
        glEnable(GL_POLYGON_OFFSET_FILL);
        // Pushes depths back, more so on slopes. One pixel of this map covers much ground, and
        // surfaces would otherwise shade themselves in stripes.
        glPolygonOffset(2, 4);
        shadow_.set("toShadow", far_.place);
        scenery_.draw(Pass::Shadow, shadow_, Things);
        glDisable(GL_POLYGON_OFFSET_FILL);
        glDisable(GL_SCISSOR_TEST);
    }
    // Both look from the same side: one is the other, moved and scaled.
    for (int i = 0; i < 3; ++i) {
        // The length of a row is the scale along that axis: with a near reach of 42 and a far one
        // of 210 it is .2 across the map. This holds only while both maps share one sun, which the
        // check above ensures.
        shot.farScale[i] = glm::length(vec3(far_.place[0][i], far_.place[1][i], far_.place[2][i])) /
                           glm::length(vec3(shot.toShadow[0][i], shot.toShadow[1][i], shot.toShadow[2][i]));
        // The same step for places counted from 0 to 1 instead of -1 to 1. With both maps on one
        // middle and a scale of .2 it gives .4, so the near map covers .4 to .6 of the far one.
        shot.farPlace[i] =
            (far_.place[3][i] - shot.toShadow[3][i] * shot.farScale[i]) * .5f + .5f - .5f * shot.farScale[i];
    }
}

// Makes the program current, so callers can set their own values right after it.
void StageRenderer::setAir(const Program& program, const Shot& shot) const {
    program.use();
    auto& air = shot.stage.air;
    vec3 sun = glm::normalize(air.sun);
    program.set("eye", shot.view.eye);
    program.set("sun", sun);
    program.set("sunLight", air.sunLight);
    program.set("back", glm::normalize(air.back));
    program.set("backLight", air.backLight);
    program.set("shade", air.shade);
    program.set("skyLight", air.skyLight);
    program.set("mist", air.mist);
    program.set("sunMist", air.sunMist);
    program.set("outline", air.outline());
    program.set("glimmer", air.glimmer);
    program.set("horizon", air.horizon);
    program.set("zenith", air.zenith);
    program.set("halo", air.halo);
    program.set("skySun", air.sunInSky());
    program.set("shallows", air.shallows);
    program.set("deeps", air.water);
    program.set("fog", air.fog);
    program.set("brightness", air.brightness);
    program.set("time", shot.stage.time);
    program.set("clouds", air.clouds);
    // 1 only if there is a sky and the finisher has nothing to do.
    program.set("grade", air.sky && !PictureFinisher::isNeeded(shot.view, shot.quality) ? 1.f : 0.f);
    program.set("noise", int(Noise));
    bind(Noise, noise_.name());
    program.set("lamps", int(shot.lamps));
    // Only the chosen lamps are sent; the count above tells how many entries hold for this frame.
    program.set("lampAt", std::span(shot.lampAt, shot.lamps));
    program.set("lampLight", std::span(shot.lampLight, shot.lamps));
}

const Program& StageRenderer::useThings(Shot& shot, Pass pass) {
    const bool land = pass == Pass::Land, mirrored = pass == Pass::Mirror;
    // The key under which a program is kept. Without lamps the cheaper unlit one is taken, and
    // solid things use it in any case. A new member here must also reach thingProgram, or two keys
    // would give the same program.
    Variant variant{shot.quality.shadowSize > 0 ? shot.quality.shadowSoftness : 0,
                    shot.quality.fineSurfaces,
                    shot.quality.plain,
                    land,
                    mirrored,
                    pass != Pass::Solid && shot.lamps > 0};
    auto found = thingPrograms_.find(variant);
    if (found == thingPrograms_.end())
        found = thingPrograms_
                    .emplace(variant, thingProgram(variant.shadowSoftness, variant.fine, variant.plain, land,
                                                   mirrored, variant.lit))
                    .first;
    auto& program = found->second;
    setAir(program, shot);
    // Reflections turn the scene over at height 0: what stands 3 above the water appears 3 below.
    program.set("toScreenPlace", mirrored ? glm::scale(shot.toScreen, vec3(1, -1, 1)) : shot.toScreen);
    program.set("toShadow", shot.toShadow);
    program.set("shadows", int(Shadows));
    // The size of one shadow pixel in the map, 1/2048 at size 2048. The lower limit avoids
    // dividing by 0 when shadows are off.
    program.set("shadowStep", 1.f / float(std::max(shot.quality.shadowSize, 1)));
    program.set("farScale", shot.farScale);
    program.set("farPlace", shot.farPlace);
    glActiveTexture(GL_TEXTURE0 + Shadows);
    glBindTexture(GL_TEXTURE_2D_ARRAY, shadowMap_.name());
    return program;
}

// Things upside down, as the water shows them.
void StageRenderer::drawReflections(Shot& shot) {
    if (!things_.has(Pass::Water) || !shot.quality.reflections) return;
    // Made when water is first reflected, then kept; its size does not follow the frame.
    if (!reflections_) reflections_ = std::make_unique<Picture>(Picture::Target{640, 360, true});
    reflections_->beginDrawing();
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    // Mirroring reverses the way corners run, so the other side counts as the front. It must be
    // put back, since all later passes expect clockwise fronts.
    glFrontFace(GL_CCW);
    things_.draw(Pass::Mirror, useThings(shot, Pass::Mirror), Things);
    glFrontFace(GL_CW);
    reflections_->endDrawing();
    step("reflections");
}

// The overlay is drawn first, since what it hides then costs nothing.
void StageRenderer::drawOverlay(Shot& shot) {
    constexpr float Finest = 4;  // coarser meshes leave out small things, such as sights
    auto* view = shot.view.overlay;
    if (!view) return;
    // drawSeenThrough draws from this preparation as well, so the overlay has to come before it.
    overlaid_.prepare(shot.stage, *view, shot.frame->height(), shot.aspect, shot.toShadow, Finest,
                      std::span(shot.lampAt, shot.lamps));
    // Seen-through parts wait until the scene behind them is drawn.
    for (Pass pass : {Pass::Lit, Pass::Solid})
        if (overlaid_.has(pass)) drawOverlaid(shot, pass);
    step("overlay");
}

// It is drawn into the nearest sliver of the depths, which the scene uses only within a hair of its near
// plane.
void StageRenderer::drawOverlaid(Shot& shot, Pass pass) {
    constexpr float Sliver = .02f;
    auto& program = useThings(shot, pass);
    // Has to follow useThings, which set the scene's own view.
    program.set("toScreenPlace", shot.view.overlay->toScreen(shot.aspect));
    // Depths of the overlay are squeezed into 0 to .02, so it covers the scene even where it would
    // reach into a wall, while its own parts still hide each other correctly.
    glDepthRangef(0, Sliver);
    overlaid_.draw(pass, program, Things);
    glDepthRangef(0, 1);
}

void StageRenderer::drawThings(Shot& shot) {
    for (Pass pass : {Pass::Lit, Pass::Solid})
        if (things_.has(pass)) things_.draw(pass, useThings(shot, pass), Things);
    step("things");
    // Land comes after the things standing on it: where they hide it, the depth test saves its
    // shading.
    if (things_.has(Pass::Land)) things_.draw(Pass::Land, useThings(shot, Pass::Land), Things);
    step("land");
}

void StageRenderer::drawSeaAndSky(Shot& shot) {
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // Colours come already multiplied by their opacity, hence GL_ONE. This also holds for the
    // seen-through things and, without a sky, for the smoke.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (things_.has(Pass::Water)) {
        auto& sea = shot.quality.plain ? plainSea_ : shot.quality.reflections ? sea_ : blindSea_;
        setAir(sea, shot);
        sea.set("toScreenPlace", shot.toScreen);
        if (shot.quality.reflections) {
            sea.set("size", vec2(shot.frame->width(), shot.frame->height()));
            sea.set("reflections", int(Reflections));
            // Exists by now, since drawReflections ran under the same conditions: water in view
            // and reflections wanted.
            bind(Reflections, reflections_->texture());
        }
        things_.draw(Pass::Water, sea, Things);
        step("sea");
    }
    if (auto& air = shot.stage.air; air.sky) {
        glDisable(GL_BLEND);
        // The sky lies at the far end, where its depth equals the cleared one; GL_LESS would
        // reject it. Drawn after the things, it costs only the pixels they left free.
        glDepthFunc(GL_LEQUAL);
        auto& sky = shot.quality.plain ? plainSky_ : sky_;
        setAir(sky, shot);
        sky.set("sunDisc", air.sunDisc * glm::length(air.halo));
        sky.set("fromScreen", glm::inverse(shot.toScreen));
        // No corners are stored: the vertex program works them out from their numbers, but a
        // vertex array must still be bound.
        glBindVertexArray(nothing_.name());
        if (auto [across, up] = shaders::SkyCells; shot.quality.plain) {
            sky.set("cells", vec2(across, up));
            // Each row of cells is one strip, repeated `up` times: 16 cells across take 34
            // corners.
            glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 2 * across + 2, up);
        } else
            glDrawArrays(GL_TRIANGLES, 0, 3);
        glBindVertexArray(0);
        glDepthFunc(GL_LESS);
        step("sky");
    }
}

void StageRenderer::drawSeenThrough(Shot& shot) {
    // Blending was switched off for the sky. The blend function is still the one set by
    // drawSeaAndSky, which must run before this.
    glEnable(GL_BLEND);
    glEnable(GL_CULL_FACE);
    if (things_.has(Pass::SeenThrough))
        things_.draw(Pass::SeenThrough, useThings(shot, Pass::SeenThrough), Things);
    // The overlay is nearest to the eye, so it blends over everything else.
    if (shot.view.overlay && overlaid_.has(Pass::SeenThrough)) drawOverlaid(shot, Pass::SeenThrough);
    glDisable(GL_CULL_FACE);
}

// Smoke has no edges to be smoothed: it goes onto the gathered samples, which costs a quarter.
void StageRenderer::drawSmoke(Shot& shot) {
    shot.frame->drawOver();
    // Smoke is still tested against the scene's depths but writes none, or one puff would cut
    // holes into those behind it.
    glDepthMask(GL_FALSE);
    // Before a sky the opacity carries how warm things are, and thermal views look through smoke.
    if (shot.stage.air.sky) glBlendFuncSeparate(GL_ONE, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
    // The particle drawer chooses its programs itself and calls back to have the air set in them.
    particles_.draw(shot.stage, shot.view, shot.toScreen, shot.quality.plain,
                    [&](const Program& program) { setAir(program, shot); });
    // Clearing a depth buffer obeys this mask too, so it must not stay off.
    glDepthMask(GL_TRUE);
    step("smoke");
}

}
