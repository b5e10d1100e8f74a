/*
 * Places the active children of an object in rows, columns or grids, one side at a time, and fits
 * rectangles to what they hold. arrange asks the virtual spans where each child goes and writes
 * only what has changed. neededSize goes the other way, from the children to the space they want,
 * and serves FitContent as well as the spare room in Line. The height of a grid or a text depends
 * on the width its rectangle has by then, so widths have to be settled first.
 */
#include "engine/ui/Arrangement.h"
#include "engine/assets/Localisation.h"
#include "engine/ui/Graphic.h"
#include <algorithm>

namespace engine {

REGISTER_COMPONENT(Arrangement);
REGISTER_COMPONENT(Line);
REGISTER_COMPONENT(Row);
REGISTER_COMPONENT(Column);
REGISTER_COMPONENT(Grid);
REGISTER_COMPONENT(FitContent);

// ---- what all share

Arrangement::Children Arrangement::children() const {
    Children found;
    for (auto& child : object()->children())
        if (child && child->isSelfActive())
            if (auto* rectangle = Rectangle::of(*child)) found.push_back(rectangle);
    return found;
}

// Adds left and right for the width, top and bottom for the height.
float Arrangement::padding(Side side) const { return pad_[side] + pad_[side + 2]; }

static void put(Rectangle& child, int side, float start, float size) {
    Vec2 min = child.anchorMin(), max = child.anchorMax(), delta = child.sizeDelta();
    min[side] = max[side] = side == 0 ? 0 : 1;
    delta[side] = size;
    child.setAnchors(min, max);
    child.setSizeDelta(delta);
    Vec2 at = child.anchoredPosition(), pivot = child.pivot();
    at[side] = side == 0 ? start + pivot.x * size : -start - (1 - pivot.y) * size;
    child.setAnchoredPosition(at);
}

void Arrangement::arrange(Side side) {
    auto* own = Rectangle::of(*object());
    auto all = children();
    if (!own || all.empty()) return;
    auto wanted = spans(side, all, own->size()[side] - padding(side));
    placed_.resize(all.size(), {});
    for (size_t i = 0; i < all.size(); ++i) {
        auto& placed = placed_[i];
        // NAN equals nothing, so a child new to this index is put on both sides, even where its
        // start and size are 0.
        if (placed.child != all[i]) placed = {all[i], {{NAN, NAN}, {NAN, NAN}}};
        Span span{wanted[i].start + pad_[side], wanted[i].size};
        if (placed.spans[side].start == span.start && placed.spans[side].size == span.size) continue;
        placed.spans[side] = span;
        put(*all[i], side, span.start, span.size);
    }
}

// ---- rows and columns

float Line::neededSize(Side side) const {
    float needed = 0;
    auto all = children();
    // Along the line sizes add up, across it the largest counts: 30 and 50 with a gap of 10 need
    // 90 along and 50 across, before padding.
    for (auto* child : all)
        needed = side == along() ? needed + child->size()[side] : std::max(needed, child->size()[side]);
    if (side == along() && !all.empty()) needed += gap(side) * float(all.size() - 1);
    return needed + padding(side);
}

std::vector<Arrangement::Span> Line::spans(Side side, const Children& all, float room) const {
    std::vector<Span> spans(all.size(), {0, room});
    if (side != along()) return spans;
    bool own = own_ || spread_;
    // neededSize includes the padding, so room gets it back before the two are compared. With room
    // 200, two children of 50 and a gap of 10, left is 90: a start_ of .5 begins at 45, while
    // spread_ alone begins at 0 and widens the gap to 100.
    float between = gap(side), left = room + padding(side) - neededSize(side), at = own_ ? start_ * left : 0;
    if (spread_ && all.size() > 1) between += std::max(0.f, left) / float(all.size() - 1);
    for (size_t i = 0; i < all.size(); ++i) {
        float size =
            own ? all[i]->size()[side] : (room - between * float(all.size() - 1)) / float(all.size());
        spans[i] = {at, size};
        at += size + between;
    }
    return spans;
}

std::vector<Arrangement::Span> Row::spans(Side side, const Children& all, float room) const {
    bool fromRight = reads_ && Localisation::exists() && Localisation::get().readsFromRight();
    if (!fromRight) return Line::spans(side, all, room);
    // The children are laid out last to first and the result is turned back, so spans[i] still
    // belongs to child i while the first child stands rightmost.
    auto spans = Line::spans(side, {all.rbegin(), all.rend()}, room);
    std::ranges::reverse(spans);
    return spans;
}

// ---- grids

int Grid::columnsIn(float room) const {
    if (columns_ > 0) return columns_;
    // n columns have n - 1 gaps, so one gap is added to the room: room 320, cells of 100 and a gap
    // of 10 give 330 / 110 = 3. The lower bounds of 1 prevent a division by zero and a grid
    // without columns.
    return std::max(1, int((room + gap(Width)) / std::max(cell_.x + gap(Width), 1.f)));
}

// Rounds up: 7 cells in 3 columns take (7 + 2) / 3 = 3 rows.
static int rowsFor(size_t cells, int columns) { return (int(cells) + columns - 1) / columns; }

float Grid::neededSize(Side side) const {
    auto* own = Rectangle::of(*object());
    int columns = columnsIn(own ? own->size().x - padding(Width) : 0);
    int count = side == Width ? columns : rowsFor(children().size(), columns);
    return float(count) * cell_[side] + float(std::max(0, count - 1)) * gap(side) + padding(side);
}

std::vector<Arrangement::Span> Grid::spans(Side side, const Children& all, float room) const {
    float width = Rectangle::of(*object())->size().x - padding(Width);
    int columns = columnsIn(width), count = side == Width ? columns : rowsFor(all.size(), columns);
    // count is at least 1 here, because arrange returns before asking for spans when there are no
    // children.
    float size = cell_[side] > 0 ? cell_[side] : (room - gap(side) * float(count - 1)) / float(count);
    std::vector<Span> spans;
    for (int i = 0; i < int(all.size()); ++i) {
        int place = side == Width ? i % columns : i / columns;
        spans.push_back({float(place) * (size + gap(side)), size});
    }
    return spans;
}

// ---- fitted sizes

static float neededSize(const SceneObject& object, LayoutElement::Side side) {
    if (auto arrangement = object.get<Arrangement>()) return arrangement->neededSize(side);
    auto* rectangle = Rectangle::of(object);
    if (!rectangle) return 0;
    if (auto graphic = object.get<Graphic>())
        if (float size =
                graphic->preferredSize(side == LayoutElement::Height ? rectangle->size().x : 0)[side])
            return size;
    float most = 0;
    for (auto& child : object.children()) {
        auto* inner = child && child->isSelfActive() ? Rectangle::of(*child) : nullptr;
        // A child whose anchors coincide does not stretch with this object, so it has no say in
        // the size.
        if (!inner || inner->anchorMin()[side] == inner->anchorMax()[side]) continue;
        // A child stretched from edge to edge differs from its parent by sizeDelta: with -20, one
        // that needs 100 asks for 120 here.
        if (float size = neededSize(*child, side)) most = std::max(most, size - inner->sizeDelta()[side]);
    }
    return most;
}

void FitContent::fit(Side side) {
    auto* rectangle = Rectangle::of(*object());
    if (!(side == Width ? width_ : height_) || !rectangle) return;
    Vec2 size = rectangle->size();
    size[side] = neededSize(*object(), side);
    size[side] = std::max(size[side], least_[side]);
    // Applied last, so the upper bound wins where it is below the lower one.
    if (most_[side] > 0) size[side] = std::min(size[side], most_[side]);
    rectangle->setSize(size);
}

}
