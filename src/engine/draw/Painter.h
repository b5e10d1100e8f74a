#pragma once
#include "engine/draw/Area.h"
#include "engine/draw/Changes.h"
#include "engine/draw/Color.h"
#include "engine/draw/Fill.h"
#include "engine/draw/GlyphAtlas.h"
#include "engine/draw/Program.h"
#include "engine/draw/Style.h"
#include <glm/vec4.hpp>
#include <map>
#include <span>
#include <vector>

namespace engine {

class Fonts;
class Picture;
struct TextLayout;

struct Ink {
    Color color;
    Color low{0, 0, 0, 0};      // the colour that the text reaches at its foot, if its opacity is above 0
    float shadow = 2;           // how far the shadow falls
    glm::vec2 align{.5f, .5f};  // 0, 0: left and bottom. Paragraphs written from the right mirror it
};

// Draws everything flat: widget surfaces, pictures, texts, lines and polygons, in the order of the calls and
// with as few calls to the device as their pictures allow.
// Lengths are units of the design, y points up; `place` says where they lie.
class Painter {
public:
    explicit Painter(const Fonts& fonts);
    ~Painter();

    // Starts drawing over what the window, or a picture, shows. `unit`: pixels for a unit of the design.
    void begin(float unit);
    void begin(const Picture& target, float unit);
    void clear(Color color);
    void end();
    // Between these two nothing is drawn. False if the picture shows all of it already.
    void beginComparing(const Picture& target, float unit);
    bool endComparing();
    bool isComparing() const { return comparing_; }
    void changeAll() { changes_.addAll(); }  // while comparing: what comes next can only be drawn over all
    float changedShare() const;              // of the picture, as the last comparison found
    // Draws only where the comparison before found that the picture shows something else.
    void beginChanges(const Picture& target, float unit);
    const Picture* target() const { return target_; }  // null: the window
    // Draws what is still waiting, for those who look at the window in between.
    void flush();

    // Hold until they are changed.
    void place(const Placement& placement) { placement_ = placement; }
    void fade(float opacity) { opacity_ = opacity; }
    // Only what lies in this rectangle of the present place, and in those pushed before, shows.
    void pushClip(Area area);
    void popClip();

    void shape(const Style& style, Area area, Color tint = {}, Fill fill = {});
    // `part` of the picture, in fractions from its lower left corner; with the outline of a style if wanted.
    void picture(const Picture& picture, Area area, Color tint = {}, Fill fill = {}, Area part = {0, 0, 1, 1},
                 const Style* outline = nullptr);
    void text(const TextLayout& text, Area area, const Ink& ink);
    void line(std::span<const glm::vec2> points, float width, Color color);
    // Convex; coloured from top to bottom.
    void polygon(std::span<const glm::vec2> points, Color top, Color bottom);
    // Triangles of any kind.
    struct Corner {
        glm::vec2 at, part;
        Color color;
    };
    void triangles(std::span<const Corner> corners, const Picture* picture);

    int drawCalls() const { return drawCalls_; }  // since `begin`

private:
    struct Shading {  // one vector for the shaders
        float form = 0, softness = 0;
        float partOfTurn = 1;  // how far round it is filled
        float source = 0;      // of its colour
    };
    struct Vertex {
        glm::vec2 at, local, part;
        uint32_t color;
        glm::vec4 outline;  // half width, half height, corner, width of the edge
        Shading look;
    };
    struct Frame {  // a rectangle on the screen, in pixels
        glm::vec2 middle, right, up, half;
    };
    struct Surface {
        glm::vec4 outline;  // as in a Vertex; rings, ticks and holes have other measures there
        Shading look;
        Color top, bottom;
        float margin = 1;
        Fill fill;
        Area part{0, 0, 0, 0};
        bool hollow = false;       // nobody sees its middle
        glm::vec2 from{0}, to{1};  // where its colour is to be seen, in parts of it
    };
    void start(glm::ivec2 pixels, float unit);
    Frame frameOf(Area area) const;
    float pixelsPerUnit() const;
    void surface(const Frame& frame, const Surface& s);
    bool largeSurface(const Frame& frame, const Surface& s, glm::vec2 low, glm::vec2 high);
    void piece(const Frame& frame, const Surface& s, glm::vec2 low, glm::vec2 high);
    void mark(const Style& style, const Frame& frame, Color tint, Fill fill);
    void quad(const Vertex (&corners)[4]);
    void letters(const TextLayout& text, const struct TextPlace& at, const Ink& ink, bool shadow);
    void colorByHeight(size_t first, glm::vec2 up, Color low, Color high);
    void usePicture(const Picture& picture);
    void use(const Program& program);
    bool isOutlined() const { return program_ == &surfaces_ || program_ == &pictures_; }
    const Program& markProgram(Style::Form form);
    void resume();
    void compare();
    void drawWithin(const PixelBox& box);

    GlyphAtlas atlas_;
    Program surfaces_, pictures_, turnedSurfaces_, plainMiddles_, pictureMiddles_;
    std::map<Style::Form, Program> marks_;  // made when they are first drawn
    GlHandle arrays_, vertexBuffer_, indexBuffer_, white_;
    std::vector<Vertex> vertices_;
    std::vector<uint32_t> indices_;
    std::vector<glm::vec2> onScreen_;  // corners of the line or polygon being drawn
    std::vector<PixelBox> clips_;
    std::vector<PixelBox> parts_;  // of the target, which alone are drawn
    const Picture* target_ = nullptr;
    Placement placement_;
    glm::ivec2 size_{0};
    float unit_ = 1, opacity_ = 1;
    uint32_t picture_ = 0;
    uint64_t pictureVersion_ = 0;
    const Program* program_ = nullptr;
    bool comparing_ = false;
    Changes changes_;
    int drawCalls_ = 0;
};

}
