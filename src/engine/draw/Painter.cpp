/*
 * Collects flat shapes, pictures, texts and lines as triangles and draws them in batches. A batch
 * shares one program, one picture and one clip, so changing any of these calls flush() first. All
 * drawing lies between a begin and an end, and start() resets what the batches share. Between
 * beginComparing() and endComparing() nothing waiting is drawn: flush() hands the triangles to
 * compare(), which notes their looks and boxes. The boxes that changed stay in parts_, and after
 * beginChanges() the same things are drawn again within those alone.
 */
#include "engine/draw/Painter.h"
#include "core/Fault.h"
#include "engine/draw/Device.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/PainterShaders.h"
#include "engine/draw/Picture.h"
#include "engine/draw/VertexLayout.h"
#include <GLES3/gl3.h>

namespace engine {

using Form = Style::Form;
using Way = Fill::Way;

namespace {

// Goes to the shaders as a float in Shading::source. The order counts: largeSurface() takes
// whatever is above Plain for a picture.
enum Paint { Plain, Letter, Textured };  // what colours a surface

// This and GlowReach are in units and are scaled to pixels when used; the three limits below are
// in pixels already.
constexpr float StripeWidth = 24;  // of the stripes upon a style
constexpr float GlowReach = 16;
constexpr float LargeSurface = 16000;  // pixels; smaller ones are not worth a call of their own
constexpr float LargeHole = 500;       // and these are not worth more corners
constexpr float LargestLetter = 300;   // pixels; larger ones are stretched

float toRadians(float degrees) { return degrees * 0.017453292f; }

// Letters are drawn once for each size. While something grows or shrinks a little, its letters are stretched
// instead of drawn anew for every frame.
float drawnScale(float scale) {
    if (scale > .8f && scale < 1.3f) return 1;
    // Rounds up to the next half power of two: 1.4 gives 1.414 and .7 gives .707. Outside the
    // range above, letters are therefore shrunk a little rather than enlarged, and a long zoom
    // needs only a few sizes in the atlas.
    return std::exp2(std::ceil(std::log2(std::max(scale, .05f)) * 2) / 2);
}

}

// Where the letters of a text lie: `pixels` for a unit of the text, drawn letters stretched by `stretch`.
struct TextPlace {
    Placement placement;
    float left, top, width;
    float pixels, stretch;
    bool exact;  // on whole pixels
};

static Program surfaceProgram(const std::string& defines) {
    return Program(shaders::FlatVertex, defines + shaders::FlatInputs + shaders::SurfaceFragment);
}

Painter::Painter(const Fonts& fonts) :
    atlas_(fonts), surfaces_(surfaceProgram("")), pictures_(surfaceProgram("#define PICTURE\n")),
    turnedSurfaces_(surfaceProgram("#define PICTURE\n#define TURN\n")),
    plainMiddles_(shaders::FlatVertex, shaders::MiddleFragment),
    pictureMiddles_(shaders::FlatVertex, std::string("#define PICTURE\n") + shaders::MiddleFragment),
    arrays_(GlHandle::make(GlHandle::Kind::VertexArray)),
    vertexBuffer_(GlHandle::make(GlHandle::Kind::Buffer)),
    indexBuffer_(GlHandle::make(GlHandle::Kind::Buffer)), white_(GlHandle::make(GlHandle::Kind::Texture)) {
    glBindTexture(GL_TEXTURE_2D, white_.name());
    // All bits set make one opaque white pixel. start() chooses it, so that a picture is bound
    // even while only plain surfaces are drawn.
    uint32_t white = ~0u;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &white);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);

    glBindVertexArray(arrays_.name());
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_.name());
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_.name());
    describeVertices(sizeof(Vertex), {{2, GL_FLOAT, offsetof(Vertex, at)},
                                      {2, GL_FLOAT, offsetof(Vertex, local)},
                                      {2, GL_FLOAT, offsetof(Vertex, part)},
                                      {4, GL_UNSIGNED_BYTE, offsetof(Vertex, color)},
                                      {4, GL_FLOAT, offsetof(Vertex, outline)},
                                      {4, GL_FLOAT, offsetof(Vertex, look)}});
    glBindVertexArray(0);
}

Painter::~Painter() = default;

void Painter::begin(float unit) {
    target_ = nullptr;
    start(Device::current()->size(), unit);
}

void Painter::begin(const Picture& target, float unit) {
    target_ = &target;
    start({target.width(), target.height()}, unit);
}

// Called after endComparing(): begin() would reset parts_ to the whole target, so the changed
// boxes are put aside and brought back. The caller then draws everything again, and only these
// boxes are touched.
void Painter::beginChanges(const Picture& target, float unit) {
    auto parts = std::move(parts_);
    begin(target, unit);
    parts_ = std::move(parts);
}

// Whatever still waits is dropped here, not drawn. One box over the whole target means that
// everything is drawn, unless beginChanges() puts narrower boxes in its place.
void Painter::start(glm::ivec2 pixels, float unit) {
    size_ = pixels;
    unit_ = unit;
    placement_ = {};
    opacity_ = 1;
    drawCalls_ = 0;
    clips_.clear();
    parts_ = {{{0, 0}, pixels}};
    vertices_.clear();
    indices_.clear();
    picture_ = white_.name();
    pictureVersion_ = 0;
    program_ = &surfaces_;
}

// Anything may have been drawn elsewhere since the last time: a picture that a widget shows first now.
void Painter::resume() {
    if (target_)
        target_->beginDrawing();
    else {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glViewport(0, 0, size_.x, size_.y);
    }
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // Colours are blended as already multiplied by their opacity, which is why clear() multiplies
    // its colour too.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // The test stays on for the whole batch; drawWithin() only moves its box.
    glEnable(GL_SCISSOR_TEST);
}

void Painter::clear(Color color) {
    flush();
    resume();
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    // glClear keeps to the scissor box, so after beginChanges() the unchanged rest of the picture
    // survives.
    for (auto& part : parts_) {
        drawWithin(part);
        glClear(GL_COLOR_BUFFER_BIT);
    }
}

void Painter::drawWithin(const PixelBox& box) {
    glScissor(box.low.x, box.low.y, box.high.x - box.low.x, box.high.y - box.low.y);
}

void Painter::end() {
    flush();
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_BLEND);
    if (target_) target_->endDrawing();
    target_ = nullptr;
}

// The comparing pass: the caller draws as usual, but only the looks of the triangles are recorded.
// endComparing() then tells whether anything has to be drawn at all.
void Painter::beginComparing(const Picture& target, float unit) {
    begin(target, unit);
    comparing_ = true;
    // Needs size_, which begin() has just set.
    changes_.begin(size_);
    if (!target.version()) changes_.addAll();  // nobody drew into it yet
}

bool Painter::endComparing() {
    // Must come while comparing_ is still set, or the last batch would be drawn instead of
    // compared.
    flush();
    comparing_ = false;
    parts_ = changes_.end();
    return !parts_.empty();
}

// Of the pixels of the target, how many the boxes in parts_ hold together: one box of 100 by 50 in
// a target of 200 by 100 gives .25. Meaningful after endComparing(), since start() sets parts_
// back to the whole.
float Painter::changedShare() const {
    float pixels = 0;
    for (auto& part : parts_) pixels += float((part.high.x - part.low.x) * (part.high.y - part.low.y));
    return pixels / float(size_.x * size_.y);
}

// Stands in for drawing while comparing. Each triangle becomes a box of whole pixels around it,
// cut by the present clip, and a sum over the program and the bytes of its three corners. Moving,
// recolouring or reshaping something changes those bytes and so its sum.
void Painter::compare() {
    auto sumOf = [](const auto& data) {
        return std::hash<std::string_view>()({reinterpret_cast<const char*>(&data), sizeof data});
    };
    const size_t program = sumOf(program_), picture = sumOf(std::array{uint64_t(picture_), pictureVersion_});
    for (size_t i = 0; i + 2 < indices_.size(); i += 3) {
        auto &a = vertices_[indices_[i]], &b = vertices_[indices_[i + 1]], &c = vertices_[indices_[i + 2]];
        PixelBox box{glm::floor(glm::min(a.at, glm::min(b.at, c.at))),
                     glm::ceil(glm::max(a.at, glm::max(b.at, c.at)))};
        if (!clips_.empty()) box = box.within(clips_.back());
        size_t look = ((program * 31 + sumOf(a)) * 31 + sumOf(b)) * 31 + sumOf(c);
        // A picture drawn anew keeps its texture but gets another version, so both go into the
        // sum. Only textured triangles take it in; otherwise a plain one would seem changed when
        // another picture happens to be in use.
        changes_.add(box, a.look.source == float(Textured) ? look * 31 + picture : look);
    }
    vertices_.clear();
    indices_.clear();
}

void Painter::flush() {
    if (indices_.empty()) return;
    if (comparing_) return compare();
    resume();
    program_->use();
    program_->set("size", glm::vec2(size_));
    program_->set("letters", 0);
    program_->set("picture", 1);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, picture_);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, atlas_.texture());
    glBindVertexArray(arrays_.name());
    // The vertex array remembers the index buffer but not this binding, which glBufferData below
    // needs.
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_.name());
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices_.size() * sizeof(Vertex)), vertices_.data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices_.size() * 4), indices_.data(), GL_STREAM_DRAW);
    // The same triangles are drawn once for each box, with the scissor test keeping them inside,
    // so the cost grows with the number of boxes.
    for (auto& part : parts_) {
        PixelBox box = clips_.empty() ? part : part.within(clips_.back());
        if (box.isEmpty()) continue;
        drawWithin(box);
        glDrawElements(GL_TRIANGLES, GLsizei(indices_.size()), GL_UNSIGNED_INT, nullptr);
        ++drawCalls_;
    }
    glBindVertexArray(0);
    vertices_.clear();
    indices_.clear();
}

void Painter::usePicture(const Picture& picture) {
    uint32_t texture = picture.texture();
    if (texture == picture_) return;
    // Waiting triangles belong to the picture before, so they must go out before picture_ changes.
    flush();
    picture_ = texture;
    pictureVersion_ = picture.version();
}

// Programs are told apart by address, and flush() uses that address later, so a program must stay
// where it is while triangles wait for it.
void Painter::use(const Program& program) {
    if (&program == program_) return;
    flush();
    program_ = &program;
}

// Each form of mark has a program of its own, compiled when first needed, with the number of the
// form built in. The reference goes to use(), which keeps its address.
const Program& Painter::markProgram(Form form) {
    auto found = marks_.find(form);
    if (found != marks_.end()) return found->second;
    std::string define = "#define FORM " + std::to_string(int(form)) + "\n";
    return marks_
        .emplace(form, Program(shaders::FlatVertex, define + shaders::FlatInputs + shaders::MarkFragment))
        .first->second;
}

void Painter::pushClip(Area area) {
    auto frame = frameOf(area);
    // Scissor boxes cannot turn, so a turned area is clipped by the upright box around it: a
    // square with a half side of 10, turned by 45 degrees, reaches 14.1 each way.
    glm::vec2 reach = glm::abs(frame.right) * frame.half.x + glm::abs(frame.up) * frame.half.y;
    glm::vec2 low = glm::round(frame.middle - reach), high = glm::round(frame.middle + reach);
    PixelBox clip{low, high};
    // Each clip is cut by the one below it, so the last one alone is enough for flush() and
    // compare().
    if (!clips_.empty()) clip = clip.within(clips_.back());
    // Before the new clip goes in, as the waiting triangles were made under the old one. popClip()
    // flushes first for the same reason.
    flush();
    clips_.push_back(clip);
}

void Painter::popClip() {
    flush();
    if (!clips_.empty()) clips_.pop_back();
}

// The mean length of both axes, so widths and corners get one scale even where a placement
// stretches unevenly.
float Painter::pixelsPerUnit() const {
    return unit_ * .5f * (glm::length(placement_.right) + glm::length(placement_.up));
}

// Upright things stand on whole pixels, so that their edges stay sharp.
Painter::Frame Painter::frameOf(Area area) const {
    glm::vec2 low = placement_({area.x, area.y}) * unit_;
    if (placement_.upright()) {
        glm::vec2 high = placement_({area.x + area.w, area.y + area.h}) * unit_;
        // Both edges are rounded, not the size, so areas that share an edge meet without a gap:
        // 10.4 to 20.6 becomes 10 to 21, with its middle at 15.5 and a half width of 5.5.
        low = glm::floor(low + .5f);
        high = glm::floor(high + .5f);
        return {(low + high) * .5f, {1, 0}, {0, 1}, (high - low) * .5f};
    }
    glm::vec2 right = placement_.right * area.w * unit_, up = placement_.up * area.h * unit_;
    float width = glm::length(right), height = glm::length(up);
    // Avoids dividing by a length near zero. surface() leaves out a frame whose half size is 0.
    if (width < 1e-4f || height < 1e-4f) return {low, {1, 0}, {0, 1}, {0, 0}};
    return {low + (right + up) * .5f, right / width, up / height, {width * .5f, height * .5f}};
}

void Painter::quad(const Vertex (&corners)[4]) {
    uint32_t first = uint32_t(vertices_.size());
    vertices_.insert(vertices_.end(), corners, corners + 4);
    for (uint32_t i : {0, 1, 2, 0, 2, 3}) indices_.push_back(first + i);
}

// Cuts a frame down to its filled part and to the share between from and to, adds the margin, and
// passes the rest on to largeSurface() or piece(). Places are in pixels from the middle of the
// frame, so the outline keeps its shape when the surface is cut.
void Painter::surface(const Frame& frame, const Surface& s) {
    float part = std::clamp(s.fill.part, 0.f, 1.f);
    if (part <= 0 || frame.half.x <= 0 || frame.half.y <= 0) return;
    glm::vec2 low = -frame.half, high = frame.half;
    Shading look = s.look;
    look.partOfTurn = 1;
    // The straight ways move one edge: with a half width of 50 and a part of .25, Right ends at
    // -50 + 25 = -25. The turning ways keep the whole rectangle and leave the cut to the shader,
    // with the sign telling the direction.
    if (part < 1) switch (s.fill.way) {
        case Way::Right:
            high.x = low.x + 2 * frame.half.x * part;
            break;
        case Way::Left:
            low.x = high.x - 2 * frame.half.x * part;
            break;
        case Way::Up:
            high.y = low.y + 2 * frame.half.y * part;
            break;
        case Way::Down:
            low.y = high.y - 2 * frame.half.y * part;
            break;
        case Way::Clockwise:
            look.partOfTurn = part;
            break;
        case Way::CounterClockwise:
            look.partOfTurn = -part;
            break;
        }
    // Shares of 0 and 1 become exactly -half and half, so the comparisons with == below hold for
    // edges that nobody cut.
    low = glm::max(low, (s.from * 2.f - 1.f) * frame.half);
    high = glm::min(high, (s.to * 2.f - 1.f) * frame.half);
    if (low.x >= high.x || low.y >= high.y) return;
    // Room for soft edges, but not where the surface is cut off by its fill.
    if (low.x == -frame.half.x) low.x -= s.margin;
    if (low.y == -frame.half.y) low.y -= s.margin;
    if (high.x == frame.half.x) high.x += s.margin;
    if (high.y == frame.half.y) high.y += s.margin;

    if (look.partOfTurn != 1 && isOutlined()) use(turnedSurfaces_);
    Surface drawn = s;
    drawn.look = look;
    if (!largeSurface(frame, drawn, low, high)) piece(frame, drawn, low, high);
}

// Only the rim of a surface needs the shader that knows its outline. That counts where the processor draws.
bool Painter::largeSurface(const Frame& frame, const Surface& s, glm::vec2 low, glm::vec2 high) {
    // A surface cut by a turn, or one that is itself turned, is drawn in one piece. Upright frames
    // have exactly 1 here, as frameOf() sets it.
    if (!isOutlined() || s.look.partOfTurn != 1 || frame.right.x != 1) return false;
    // How far corners, softness and line width may reach inwards. A plain box of 200 by 100 pixels
    // with corners of 10 has a rim of 10 and a middle of 180 by 80. These 14400 pixels are too few
    // for a call of their own, but enough to leave out if hollow.
    float rim = std::ceil(std::max(s.outline.z, 1.5f * (s.look.softness + s.outline.w + 1)));
    glm::vec2 from = glm::max(low, rim - frame.half), to = glm::min(high, frame.half - rim), size = to - from;
    if (std::min(size.x, size.y) <= 0 || size.x * size.y < (s.hollow ? LargeHole : LargeSurface))
        return false;
    // Four strips around the middle, drawn with the program already in use. They share edges but
    // do not overlap, so clear colours are not blended twice.
    piece(frame, s, low, {high.x, from.y});
    piece(frame, s, {low.x, from.y}, {from.x, to.y});
    piece(frame, s, {to.x, from.y}, {high.x, to.y});
    piece(frame, s, {low.x, to.y}, high);
    if (s.hollow) return true;
    // Changes the program and leaves it so; those who draw next call use() for themselves.
    use(s.look.source > float(Plain) ? pictureMiddles_ : plainMiddles_);
    piece(frame, s, from, to);
    return true;
}

void Painter::piece(const Frame& frame, const Surface& s, glm::vec2 low, glm::vec2 high) {
    auto corner = [&](float x, float y) {
        // Turns -half to half into 0 to 1. In the margin the share goes beyond that, so the height
        // is clamped for the colours.
        glm::vec2 local(x, y), share = local / frame.half * .5f + .5f;
        float height = std::clamp(share.y, 0.f, 1.f);
        return Vertex{frame.middle + frame.right * x + frame.up * y,
                      local,
                      {s.part.x + s.part.w * share.x, s.part.y + s.part.h * share.y},
                      packed(mix(s.bottom, s.top, height).faded(opacity_)),
                      s.outline,
                      s.look};
    };
    quad({corner(low.x, low.y), corner(high.x, low.y), corner(high.x, high.y), corner(low.x, high.y)});
}

void Painter::shape(const Style& style, Area area, Color tint, Fill fill) {
    Frame frame = frameOf(area);
    // Marks are the forms listed after TwoCuts. They have their own programs and read the outline
    // differently.
    if (style.form > Form::TwoCuts) return mark(style, frame, tint, fill);
    float scale = pixelsPerUnit();
    float corner = std::min(style.corner * scale, std::min(frame.half.x, frame.half.y));
    // Under an opaque, fully filled body the middle of shadow and glow cannot be seen, so `put`
    // makes them hollow and saves those pixels.
    bool covers = std::min(style.top.a, style.bottom.a) * tint.a * opacity_ >= 1 && fill.part >= 1;
    auto put = [&](Color top, Color bottom, float width, float soft, float cornerSize) {
        // Needed for each layer, since largeSurface() or the stripes may have left another program
        // in use.
        use(surfaces_);
        surface(frame, {{frame.half, cornerSize, width},
                        {float(style.form), soft, 1, Plain},
                        top * tint,
                        bottom * tint,
                        1 + soft,
                        fill,
                        {},
                        width > 0 || (soft > 0 && covers)});
    };
    // The order of the layers is from below to above: shadow, glow, body, stripes, edge line.
    if (style.shadow > 0) {
        float reach = style.shadow * scale;
        Frame body = frame;
        // The shadow drops by .35 of its reach, less than the rim of 1.5 that largeSurface()
        // keeps, so its hollow middle stays beneath the body: with a reach of 10, the hole begins
        // 17 - 3.5 = 13.5 pixels above the foot of the body.
        frame.middle -= frame.up * reach * .35f;
        Color dark{0, 0, 0, .59f};
        put(dark, dark, 0, reach, std::max(corner, 2.f));
        frame = body;
    }
    if (style.glow.a > 0) put(style.glow, style.glow, 0, GlowReach * scale, corner);
    if (style.top.a > 0 || style.bottom.a > 0) put(style.top, style.bottom, 0, 0, corner);
    if (style.stripes.a > 0)
        mark({.form = Form::Bands, .corner = StripeWidth, .top = style.stripes}, frame, tint, fill);
    if (style.edge > 0) put(style.line, style.line.faded(.4f), std::max(1.f, style.edge * scale), 0, corner);
}

// The four numbers of an outline, as the shaders of marks read them.
static glm::vec4 bandsOutline(glm::vec2 half, float period) { return {half, period, 0}; }
static glm::vec4 ringOutline(float radius, float width, float arcMiddle, float halfArc) {
    return {radius, width, arcMiddle, halfArc};
}
static glm::vec4 ticksOutline(float from, float to, float width) { return {from, to, width, 0}; }
static glm::vec4 holeOutline(float radius, float softness) { return {radius, softness, 0, 0}; }

void Painter::mark(const Style& style, const Frame& frame, Color tint, Fill fill) {
    use(markProgram(style.form));
    // Ring and Hole keep to the shorter side, so they stay round in an area that is not square.
    float scale = pixelsPerUnit(), radius = std::min(frame.half.x, frame.half.y);
    Surface s{.outline = {frame.half, style.corner, 0},
              .look = {.form = float(style.form), .source = Plain},
              .top = style.top * tint,
              .bottom = style.bottom * tint,
              .margin = 0,
              .fill = fill};
    // Must be called before surface() draws the mark itself, or the line would cover it.
    auto rim = [&](glm::vec4 wider) {  // a line around a ring or ticks, drawn below them
        Surface line = s;
        line.top = line.bottom = style.line * tint;
        line.outline = wider;
        if (style.edge > 0) surface(frame, line);
    };
    float edge = style.edge * scale;
    switch (style.form) {
    case Form::Bands:
        s.outline = bandsOutline(frame.half, style.corner * scale);
        break;
    case Form::Ring: {
        float half = toRadians(style.arc) * .5f, middle = 0;
        // A little more than half a turn, so no seam shows where the two ends meet.
        if (style.arc >= 360) half = 3.2f;
        if (fill.way >= Way::Clockwise) {  // a ring that fills grows from the top
            if (fill.part <= 0) return;
            // A quarter filled clockwise gives half = .785 around a middle of .785, so the arc
            // runs from 0 to 1.57.
            half = 3.14159265f * std::min(fill.part, 1.f);
            middle = fill.way == Way::Clockwise ? half : -half;
            // The arc already shows the fill; left in, surface() would cut the ring a second time.
            s.fill = {};
        }
        float width = std::max(1.f, style.corner * scale);
        s.outline = ringOutline(radius, width, middle, half);
        s.look.softness = style.soft;
        s.margin = 2 + edge;
        // The line goes beyond both ends too: an edge of 2 pixels at a radius of 40 is an angle of
        // .05.
        rim(ringOutline(radius + edge, width + 2 * edge, middle, half + edge / std::max(radius, 1.f)));
        break;
    }
    case Form::Ticks: {
        float width = std::max(1.f, style.corner * scale);
        float from = style.from * scale, to = style.to * scale;
        s.outline = ticksOutline(from, to, width);
        s.margin = 2 + edge;
        rim(ticksOutline(from - edge, to + edge, width + 2 * edge));
        break;
    }
    case Form::Hole:
        s.outline =
            holeOutline(style.from > 0 ? style.from * scale : radius, std::max(1.f, style.soft * scale));
        break;
    default:
        break;
    }
    surface(frame, s);
}

void Painter::picture(const Picture& picture, Area area, Color tint, Fill fill, Area part,
                      const Style* outline) {
    use(pictures_);
    usePicture(picture);
    Frame frame = frameOf(area);
    // Files begin at the top; what cameras draw begins at the bottom.
    if (!picture.isTarget()) {
        // With a negative height the part is read from the other end: y=.25 and h=.5 become .75
        // and -.5, so the foot of the area shows .75 and its head .25.
        part.y = 1 - part.y;
        part.h = -part.h;
    }
    // Around what a camera drew there may be much clear ground.
    glm::vec2 from(0), to(1), size(picture.width(), picture.height());
    if (auto filled = picture.filled(); picture.isTarget() && filled != PixelBox{{0, 0}, size}) {
        // Shares of the area, which surface() cuts to: in a picture 200 wide, filled from 50 to
        // 150 and shown whole, from is .25 and to is .75.
        from = (glm::vec2(filled.low) / size - glm::vec2(part.x, part.y)) / glm::vec2(part.w, part.h);
        to = (glm::vec2(filled.high) / size - glm::vec2(part.x, part.y)) / glm::vec2(part.w, part.h);
    }
    bool shaped = outline && outline->form <= Form::TwoCuts;
    float corner = shaped ? outline->corner * pixelsPerUnit() : 0;
    surface(frame, {{frame.half, corner, 0},
                    {shaped ? float(outline->form) : 0.f, 0, 1, Textured},
                    tint,
                    tint,
                    placement_.upright() ? 0.f : 1.f,
                    fill,
                    part,
                    false,
                    from,
                    to});
}

void Painter::text(const TextLayout& text, Area area, const Ink& ink) {
    if (text.glyphs.empty()) return;
    use(surfaces_);
    TextPlace at;
    at.placement = placement_;
    // An align.y of 1 puts the text at the top and 0 at the foot: in an area from 0 to 40, a text
    // 20 high with .5 begins at 30.
    at.top = area.y + area.h - (area.h - text.height) * (1 - ink.align.y);
    at.left = area.x;
    at.width = area.w;
    at.exact = placement_.upright();
    float scale = .5f * (glm::length(placement_.right) + glm::length(placement_.up));
    at.pixels = unit_ * drawnScale(scale);
    // What drawnScale() rounded away: the drawn size times this gives the wanted size again.
    at.stretch = scale * unit_ / at.pixels;
    // The shadow is a pass of its own before the letters, so no shadow falls upon a letter beside
    // it.
    if (ink.shadow > 0) letters(text, at, ink, true);
    letters(text, at, ink, false);
}

// Colours all vertices since this one, from the lowest to the highest.
void Painter::colorByHeight(size_t first, glm::vec2 up, Color low, Color high) {
    float foot = 1e9f, head = -1e9f;
    for (size_t i = first; i < vertices_.size(); ++i) {
        // Measured along the up of the text, so the colours turn with it.
        float height = glm::dot(vertices_[i].at, up);
        foot = std::min(foot, height);
        head = std::max(head, height);
    }
    for (size_t i = first; i < vertices_.size(); ++i) {
        float part = head > foot ? (glm::dot(vertices_[i].at, up) - foot) / (head - foot) : 0;
        vertices_[i].color = packed(mix(low, high, part).faded(opacity_));
    }
}

void Painter::letters(const TextLayout& text, const TextPlace& at, const Ink& ink, bool shadow) {
    glm::vec2 right = glm::normalize(at.placement.right) * at.stretch,
              up = glm::normalize(at.placement.up) * at.stretch;
    float top = at.top;
    size_t first = vertices_.size();
    auto finish = [&] {
        if (!shadow && ink.low.a > 0) colorByHeight(first, up, ink.low, ink.color);
    };
    // To the right and down on the screen, however the text is turned.
    glm::vec2 fall = shadow ? glm::vec2(ink.shadow, -ink.shadow) * unit_ : glm::vec2(0);
    for (auto& line : text.lines) {
        // A single line stays where the layout wants it, beside its icon: layouts are not mirrored.
        float align = line.rightToLeft && text.lines.size() > 1 ? 1 - ink.align.x : ink.align.x;
        glm::vec2 start =
            at.placement({at.left + (at.width - line.width) * align, top - line.ascent}) * unit_ + fall;
        if (at.exact) start = glm::floor(start + .5f);
        top -= line.height;
        for (uint32_t r = line.begin; r < line.end; ++r) {
            auto& run = text.runs[r];
            // Beyond the limit a letter is drawn at 300 pixels and stretched: one of 600 gets a
            // stretch of 2.
            float drawn = std::min(run.size * at.pixels, LargestLetter),
                  stretch = run.size * at.pixels / drawn;
            Color color = shadow        ? Color{0, 0, 0, .67f * ink.color.a}
                          : run.colored ? run.color.faded(ink.color.a)
                                        : ink.color;
            uint32_t tint = packed(color.faded(opacity_));
            for (uint32_t g = run.begin; g < run.end; ++g) {
                auto& glyph = text.glyphs[g];
                // Splits the place into a whole pixel and a phase, a drawing of the letter shifted
                // by part of a pixel. With four phases, 10.3 becomes 41 steps: pixel 10, phase 1.
                // The mask needs a power of two, and also works for negative places.
                float quarters = std::floor(glyph.x * at.pixels * GlyphAtlas::Phases + .5f);
                int phase = int(quarters) & (GlyphAtlas::Phases - 1);
                float x = (quarters - float(phase)) / GlyphAtlas::Phases,
                      y = std::floor(glyph.y * at.pixels + .5f);
                auto* entry = atlas_.find(run.face, glyph.id, drawn, phase);
                if (!entry) {  // no room: draw what waits, then start the atlas anew
                    // The order matters: finish() colours vertices that flush() empties, and
                    // flush() needs the atlas as it was when they were made. `first` is then taken
                    // anew, as the old index no longer holds.
                    finish();
                    flush();
                    first = vertices_.size();
                    atlas_.clear();
                    entry = atlas_.find(run.face, glyph.id, drawn, phase);
                }
                // Left out are glyphs without anything to draw, and those that find no place even
                // in the emptied atlas.
                if (!entry || !entry->width) continue;
                auto corner = [&](int dx, int dy) {
                    // Rows of the atlas go down while y goes up, so dy is subtracted here but
                    // added in the atlas.
                    glm::vec2 p(x + float(entry->left + dx) * stretch, y + float(entry->top - dy) * stretch);
                    return Vertex{start + right * p.x + up * p.y,
                                  {0, 0},
                                  glm::vec2(entry->x + dx, entry->y + dy) / float(GlyphAtlas::Size),
                                  tint,
                                  glm::vec4(0),
                                  {0, 0, 1, Letter}};
                };
                int w = entry->width, h = entry->height;
                quad({corner(0, h), corner(w, h), corner(w, 0), corner(0, 0)});
            }
        }
    }
    finish();
}

// Builds a band of four vertices across each point: clear, full, full, clear. Neighbouring points
// are joined by three strips, of which the outer two fade.
void Painter::line(std::span<const glm::vec2> points, float width, Color color) {
    if (points.size() < 2) return;
    // May flush and empty vertices_, so it has to come before any index is taken from their count.
    use(surfaces_);
    float half = std::max(.5f, width * pixelsPerUnit() * .5f);
    uint32_t full = packed(color.faded(opacity_)), none = packed(color.faded(0));
    uint32_t before = 0;
    size_t count = points.size();
    auto& at = onScreen_;
    at.resize(count);
    for (size_t i = 0; i < count; ++i) at[i] = placement_(points[i]) * unit_;
    auto side = [&](size_t i) {  // to the left of the piece that begins here
        glm::vec2 d = at[i + 1] - at[i];
        float length = glm::length(d);
        // Two equal points have no direction; any unit vector avoids dividing by zero.
        return length > 1e-4f ? glm::vec2(-d.y, d.x) / length : glm::vec2(0, 1);
    };
    for (size_t i = 0; i < count; ++i) {
        glm::vec2 in = side(i ? i - 1 : 0), out = side(i + 1 < count ? i : i - 1);
        // Lengthens the joint so that the line keeps its width in a bend: 1 when straight, 1.41 at
        // a right angle. The .4 holds sharp bends to about 2.24 half widths instead of a long
        // spike.
        glm::vec2 joint = (in + out) / std::max(.4f, 1 + glm::dot(in, out));
        uint32_t first = uint32_t(vertices_.size());
        // Half a pixel fades on each side.
        for (auto [reach, shade] :
             {std::pair{half + .5f, none}, {half - .5f, full}, {-half + .5f, full}, {-half - .5f, none}})
            vertices_.push_back(
                {at[i] + joint * reach, {0, 0}, {0, 0}, shade, {9, 9, 0, 0}, {0, 0, 1, Plain}});
        if (i)
            for (uint32_t k = 0; k < 3; ++k)
                for (uint32_t v :
                     {before + k, before + k + 1, first + k + 1, before + k, first + k + 1, first + k})
                    indices_.push_back(v);
        before = first;
    }
}

// The inside is a fan from the first point, so the points must go around a convex shape, in either
// direction. Around it comes a rim that fades over one pixel.
void Painter::polygon(std::span<const glm::vec2> points, Color top, Color bottom) {
    if (points.size() < 3) return;
    use(surfaces_);
    size_t count = points.size();
    float low = points[0].y, high = low, area = 0;
    // onScreen_ is shared with line() and filled anew in each call; it only spares an allocation.
    auto& at = onScreen_;
    at.resize(count);
    for (size_t i = 0; i < count; ++i) {
        low = std::min(low, points[i].y);
        high = std::max(high, points[i].y);
        at[i] = placement_(points[i]) * unit_;
    }
    // Twice the area, with its sign telling which way the points go round. That decides which side
    // of an edge is outside.
    for (size_t i = 0; i < count; ++i)
        area += at[i].x * at[(i + 1) % count].y - at[i].y * at[(i + 1) % count].x;
    float outward = area > 0 ? 1.f : -1.f;
    auto corner = [&](size_t i, glm::vec2 out, float cover) {
        Color color = mix(bottom, top, high > low ? (points[i].y - low) / (high - low) : 1);
        vertices_.push_back({at[i] + out,
                             {0, 0},
                             {0, 0},
                             packed(color.faded(opacity_ * cover)),
                             {9, 9, 0, 0},
                             {0, 0, 1, Plain}});
        return uint32_t(vertices_.size()) - 1;
    };
    uint32_t first = uint32_t(vertices_.size());
    for (size_t i = 0; i < count; ++i) corner(i, {0, 0}, 1);
    for (uint32_t i = 2; i < count; ++i)
        for (uint32_t v : {0u, i - 1, i}) indices_.push_back(first + v);
    for (size_t i = 0; i < count; ++i) {  // a pixel that fades around it
        size_t j = (i + 1) % count;
        glm::vec2 d = at[j] - at[i];
        float length = glm::length(d);
        // Repeated points give an edge without a direction, so it gets no rim.
        if (length < 1e-3f) continue;
        glm::vec2 out = glm::vec2(d.y, -d.x) / length * outward;
        // Each edge has two outer corners of its own, so at the points the rim leaves small wedges
        // open.
        uint32_t a = corner(i, out, 0), b = corner(j, out, 0);
        for (uint32_t v : {first + uint32_t(i), a, b, first + uint32_t(i), b, first + uint32_t(j)})
            indices_.push_back(v);
    }
}

// The corners come in threes and share no vertices. A count that is not a multiple of three would
// shift all triangles that follow in the same batch.
void Painter::triangles(std::span<const Corner> corners, const Picture* picture) {
    use(picture ? pictures_ : surfaces_);
    if (picture) usePicture(*picture);
    for (auto& c : corners) {
        // Pictures from files are turned over, as in picture().
        glm::vec2 part = picture && !picture->isTarget() ? glm::vec2(c.part.x, 1 - c.part.y) : c.part;
        indices_.push_back(uint32_t(vertices_.size()));
        vertices_.push_back({placement_(c.at) * unit_,
                             {0, 0},
                             part,
                             packed(c.color.faded(opacity_)),
                             {9, 9, 0, 0},
                             {0, 0, 1, picture ? float(Textured) : float(Plain)}});
    }
}

}
