/*
 * Turns lines of content into outlines and paints them into bytes. read() makes a list of corners
 * of every kind of shape, so pixels() needs one way of filling for all. That goes row by row:
 * Coverage measures how much of each pixel an outline covers, and over() lays the colour onto what
 * earlier shapes left. The order of `shapes` is thus the order of painting, with the last on top.
 */
#include "engine/draw/FlatDrawing.h"
#include "engine/draw/FieldReader.h"
#include <algorithm>
#include <cmath>

namespace engine {

// Corners at even turns round the middle, each second one closer to it by `inner`.
static std::vector<glm::vec2> roundShape(glm::vec2 middle, glm::vec2 size, int corners, float inner) {
    std::vector<glm::vec2> points;
    for (int i = 0; i < corners; ++i) {
        // Turn 0 points straight up and the corners go clockwise. Ten of them with each second one
        // drawn in make a star of five points.
        float turn = 6.2831853f * float(i) / float(corners), reach = i % 2 ? inner : 1;
        points.push_back(middle + size * reach * 0.5f * glm::vec2(std::sin(turn), std::cos(turn)));
    }
    return points;
}

bool FlatDrawing::isShape(std::string_view word) {
    return word == "Shape" || word == "Disc" || word == "Star" || word == "Polygon";
}

void FlatDrawing::read(const core::Outline& line, std::string_view file, core::Problems& problems) {
    FieldReader in(line, file, problems);
    Shape shape;
    glm::vec2 at(0), size(1), step(0);
    int repeat = 1;
    in.pair("at", at);
    in.pair("size", size);
    if (line.name == "Disc")
        shape.corners = roundShape(at, size, 48, 1);
    else if (line.name == "Star")
        shape.corners = roundShape(at, size, 10, 0.4f);
    else if (line.name == "Shape")
        shape.corners = {at - size / 2.f, at + size * glm::vec2(-.5f, .5f), at + size / 2.f,
                         at + size * glm::vec2(.5f, -.5f)};
    else if (!in.points("points", shape.corners) || shape.corners.size() < 3)
        in.problem("a polygon needs three points or more");
    // `color` sets both ends and must be read first, so that `top` or `bottom` can then replace
    // one of them.
    if (in.color("color", shape.top)) shape.bottom = shape.top;
    in.color("top", shape.top);
    in.color("bottom", shape.bottom);
    in.whole("repeat", repeat);
    in.pair("step", step);
    in.finish();
    // Each copy is stored before the corners move, so the first stays at `at`: repeat=3 step=.1,0
    // puts them at 0, .1 and .2 from there. A repeat of 0 adds nothing.
    for (int i = 0; i < repeat; ++i) {
        shapes.push_back(shape);
        for (auto& corner : shape.corners) corner += step;
    }
}

namespace {

constexpr int Lines = 4;  // looked at in each row of pixels

// How much of each pixel of a row a shape covers.
class Coverage {
public:
    explicit Coverage(int width) : parts_(size_t(width)) {}
    float operator[](int x) const { return parts_[size_t(x)]; }
    int begin() const { return begin_; }  // outside these nothing is covered
    int end() const { return end_; }

    void measure(const std::vector<glm::vec2>& corners, int row) {
        std::fill(parts_.begin(), parts_.end(), 0.f);
        // Begin past end means nothing is covered, and loops from one to the other do not run.
        begin_ = int(parts_.size());
        end_ = 0;
        for (int i = 0; i < Lines; ++i) addLine(corners, float(row) + (float(i) + 0.5f) / Lines);
    }

private:
    // Between its first and second crossing, its third and fourth... a line lies inside.
    void addLine(const std::vector<glm::vec2>& corners, float y) {
        crossings_.clear();
        for (size_t i = 0; i < corners.size(); ++i) {
            glm::vec2 a = corners[i], b = corners[(i + 1) % corners.size()];
            // Counting a corner on the line with one side only keeps the number of crossings even.
            // It also leaves out level edges, which would divide by zero.
            if ((a.y <= y) != (b.y <= y)) crossings_.push_back(a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y));
        }
        std::sort(crossings_.begin(), crossings_.end());
        for (size_t i = 0; i + 1 < crossings_.size(); i += 2) addSpan(crossings_[i], crossings_[i + 1]);
    }
    void addSpan(float from, float to) {
        from = std::max(from, 0.f);
        to = std::min(to, float(parts_.size()));
        if (from >= to) return;
        int first = int(from), last = int(std::ceil(to)) - 1;
        // Every touched pixel gets a full share, then the ends give back what sticks out. From
        // 2.25 to 4.5, pixels 2, 3 and 4 get .1875, .25 and .125; a span inside one pixel gives
        // back both ends there.
        for (int x = first; x <= last; ++x) parts_[size_t(x)] += 1.f / Lines;
        parts_[size_t(first)] -= (from - float(first)) / Lines;
        parts_[size_t(last)] -= (float(last + 1) - to) / Lines;
        begin_ = std::min(begin_, first);
        end_ = std::max(end_, last + 1);
    }

    std::vector<float> parts_;
    std::vector<float> crossings_;
    int begin_ = 0, end_ = 0;
};

Color over(Color above, Color below) {
    // Colours are not multiplied by their opacity, so the upper one's share must be worked out: .5
    // over .5 gives opacity .75 and a share of two thirds.
    float opacity = above.a + below.a * (1 - above.a);
    if (opacity <= 0) return {0, 0, 0, 0};
    Color mixed = mix(below, above, above.a / opacity);
    mixed.a = opacity;
    return mixed;
}

}

std::vector<uint8_t> FlatDrawing::pixels(glm::ivec2 size) const {
    struct Placed {
        Color top, bottom;
        std::vector<glm::vec2> corners;  // in pixels, from the upper left
        float from, to;                  // the rows that it reaches
    };
    std::vector<Placed> all;
    for (auto& shape : shapes) {
        auto& placed = all.emplace_back(shape.top, shape.bottom, shape.corners, float(size.y), 0.f);
        for (auto& c : placed.corners) {
            // From the middle with y up to the upper left with y down: -.5,.5 becomes 0,0.
            c = {(0.5f + c.x) * float(size.x), (0.5f - c.y) * float(size.y)};
            placed.from = std::min(placed.from, c.y);
            placed.to = std::max(placed.to, c.y);
        }
    }
    std::vector<uint8_t> bytes;
    bytes.reserve(size_t(size.x) * size_t(size.y) * 4);
    std::vector<Color> row(size_t(size.x));
    Coverage coverage(size.x);
    for (int y = 0; y < size.y; ++y) {
        std::fill(row.begin(), row.end(), Color{0, 0, 0, 0});
        for (auto& shape : all) {
            if (float(y + 1) <= shape.from || float(y) >= shape.to) continue;
            coverage.measure(shape.corners, y);
            // Taken at the middle of the row. The lower limit of one pixel keeps a shape without
            // height from dividing by zero.
            float part = (float(y) + 0.5f - shape.from) / std::max(shape.to - shape.from, 1.f);
            Color color = mix(shape.top, shape.bottom, std::clamp(part, 0.f, 1.f));
            for (int x = coverage.begin(); x < coverage.end(); ++x) {
                auto& pixel = row[size_t(x)];
                float covered = std::min(coverage[x], 1.f);
                if (covered * color.a >= 1)
                    pixel = color;
                else if (covered > 0)
                    pixel = over(color.faded(covered), pixel);
            }
        }
        // Adding .5 rounds to the nearest byte: .5 becomes 128.
        for (auto& c : row)
            for (float part : {c.r, c.g, c.b, c.a}) bytes.push_back(uint8_t(part * 255 + .5f));
    }
    return bytes;
}

}
