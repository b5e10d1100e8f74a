/*
 * Scrolls through many entries with few cells, copied from one and used again for other rows. Each
 * row has a height, which is a guess until a cell has shown its entry; tops, bounds and the rows
 * in view follow from these. The hand, the wheel, the bar and the fill and scroll methods move the
 * glide, and show() then hands out cells and places them. setEntries() alone shows nothing, so a
 * fill or refresh() has to follow.
 */
#include "engine/ui/MessageList.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include <algorithm>

namespace engine {

REGISTER_COMPONENT(MessageCell);
REGISTER_COMPONENT(MessageList);

// ---- measures

float MessageList::viewHeight() const {
    auto* own = Rectangle::of(*object());
    return own ? own->size().y : 0;
}

// The row may be count(), which gives the end of the list with one gap too many: three rows of 50
// with gaps of 10 give 180, so callers take a gap off for the whole length of 170.
float MessageList::topOf(int row) const {
    float top = 0;
    for (int i = 0; i < row; ++i) top += heights_[size_t(i)].units + gap_;
    return top;
}

// What is in view stays there when an entry above it turns out to be higher or lower than was thought.
void MessageList::setHeight(int row, float units) {
    auto& height = heights_[size_t(row)];
    float change = units - height.units;
    // A row cut by the upper edge counts as above, too. If it was thought to be 50 and is 80, the
    // position grows by 30, and a running glide's start and goal move along.
    bool above = topOf(row) < glide_.position;
    height = {units, true};
    if (above && change != 0) glide_.shift(change);
}

void MessageList::forgetHeights() {
    auto* cell = cell_ ? Rectangle::of(*cell_) : nullptr;
    // The original cell's height is the guess for all rows. It is at least 1, or else rows without
    // height might all fit into the view at once.
    heights_.assign(size_t(count()), {cell ? std::max(cell->size().y, 1.f) : 1, false});
}

void MessageList::setBounds() {
    glide_.high = std::max(0.f, topOf(count()) - gap_ - viewHeight());
    glide_.reach = viewHeight() * .3f;
}

// ---- cells

void MessageList::setCell(Ref<SceneObject> cell) {
    for (auto& old : cells_)
        if (old) destroy(Ref(old->object()));
    cells_.clear();
    cell_ = std::move(cell);
    forgetHeights();
}

// The cell that the others are copied from, where it is a child and no template.
void MessageList::hideOriginal() {
    if (cell_ && !cell_->isTemplate()) cell_->setActive(false);
}

void MessageList::release(MessageCell& cell) {
    // Marks the cell as free for cellFor(); its row's measured height stays known.
    cell.row_ = -1;
    cell.object()->setActive(false);
}

Ref<MessageCell> MessageList::cellFor(int row, bool again) {
    Ref<MessageCell> found;
    for (auto& cell : cells_) {
        if (!cell) continue;
        // The cell that shows this row already wins over a free one, wherever it stands in the
        // list; otherwise two cells could show one row.
        if (cell->row_ == row) found = cell;
        if (!found && cell->row_ < 0) found = cell;
    }
    if (!found) {
        auto object = instantiate(cell_, this->object());
        found = object->get<MessageCell>();
        if (!found) found = object->add<MessageCell>();
        cells_.push_back(found);
        auto& rectangle = *object->getOrAdd<Rectangle>();
        rectangle.setPivot({.5f, 1});
        // Hung from the upper edge and as wide as the list, so that show() need only set how far
        // below that edge the cell's top lies.
        rectangle.setAnchors({0, 1}, {1, 1});
        rectangle.setSizeDelta({0, rectangle.sizeDelta().y});
    }
    if (found->row_ != row || again) {
        found->row_ = row;
        found->object()->setActive(true);
        found->onEntry(entries_[row], row);
        auto& rectangle = *Rectangle::of(*found->object());
        // The entry may have changed the cell's height, so it is laid out before that is read.
        rectangle.layOut();
        setHeight(row, std::max(rectangle.size().y, 1.f));
    }
    return found;
}

void MessageList::measure(int from, int to) {
    // The cell is borrowed only to learn the height, and is free again for the next row.
    for (int row = from; row <= to && cell_; ++row)
        if (!heights_[size_t(row)].known) release(*cellFor(row, false));
}

std::vector<Ref<MessageCell>> MessageList::visibleCells() const {
    std::vector<Ref<MessageCell>> visible;
    for (auto& cell : cells_)
        if (cell && cell->row_ >= 0) visible.push_back(cell);
    return visible;
}

// ---- what is in view

void MessageList::setEntries(const List<Ref<Object>>& entries) {
    entries_ = entries;
    auto old = std::exchange(heights_, {});
    forgetHeights();
    // Measured heights are kept by row number, so entries added at the end cost no new measuring.
    // This fits only if the earlier rows are still the same.
    std::copy_n(old.begin(), std::min(old.size(), heights_.size()), heights_.begin());
}

void MessageList::show(bool again) {
    if (bar_ && !std::exchange(hearsBar_, true)) bar_->onChange.add({this, &MessageList::followBar});
    auto* own = Rectangle::of(*object());
    if (!cell_ || !own) return;
    shownSize_ = own->size();
    hideOriginal();
    auto spaceOf = [&](int row) { return heights_[size_t(row)].units + gap_; };
    float view = viewHeight(), top = 0;
    // With rows of 50, gaps of 10, a position of 120 and a view of 100, rows 0 and 1 are passed
    // over and rows 2 and 3 get cells.
    int first = 0;
    while (first < count() && top + spaceOf(first) <= glide_.position) top += spaceOf(first++);
    int last = first;
    // cellFor() can correct the height and shift the position, so both are read anew at each turn.
    for (; last < count() && top < glide_.position + view; top += spaceOf(last++)) cellFor(last, again);
    for (auto& cell : visibleCells())
        if (cell->row_ < first || cell->row_ >= last) release(*cell);
    // Only now, since the loop above may have measured rows and so changed the whole length.
    setBounds();
    for (auto& cell : visibleCells())
        Rectangle::of(*cell->object())->setAnchoredPosition({0, glide_.position - topOf(cell->row_)});
    float whole = topOf(count()) - gap_;
    if (bar_) bar_->show(glide_.high > 0 ? glide_.position / glide_.high : 1, whole > 0 ? view / whole : 1);
}

void MessageList::fillFromStart(int first) {
    for (auto& cell : visibleCells()) release(*cell);
    movedByHand_ = false;
    forgetHeights();
    setBounds();
    glide_.jump(topOf(std::clamp(first, 0, count())));
    show();
    glide_.jump(glide_.position);  // the bounds are known better now
    show();
}

void MessageList::fillFromEnd() {
    for (auto& cell : visibleCells()) release(*cell);
    movedByHand_ = false;
    forgetHeights();
    int first = count();
    // Measures from the last row upwards until the view is full. The height added is that of the
    // row just measured, as `first` has gone down by then: rows of 40 with gaps of 10 fill a view
    // of 100 after two.
    for (float height = 0; first > 0 && height < viewHeight(); height += heights_[size_t(first)].units + gap_)
        measure(first - 1, first - 1), --first;
    setBounds();
    glide_.jump(glide_.high);
    show();
}

void MessageList::refresh() { show(true); }

void MessageList::scrollTo(int row, float unitsPerSecond) {
    if (count() == 0) return;
    movedByHand_ = false;
    row = std::clamp(row, 0, count() - 1);
    int low = row, high = row;  // what comes by on the way
    for (auto& cell : visibleCells()) low = std::min(low, cell->row_), high = std::max(high, cell->row_);
    // The way and the goal are reckoned from real heights, and the bounds must be set before the
    // goal is clamped to them. A row near the end therefore may not get to the top.
    measure(low, high);
    setBounds();
    glide_.moveAt(topOf(row), unitsPerSecond);
    show();
}

// ---- the hand

bool MessageList::isScrolledAway() const {
    // A tenth of the view is allowed for: in a view of 400, up to 40 units from the end still
    // count as being there.
    return movedByHand_ && glide_.position < glide_.high - viewHeight() * .1f;
}

void MessageList::followBar(float value) {
    movedByHand_ = true;
    glide_.jump(value * glide_.high);
    show();
}
void MessageList::onPointerPress(const PointerEvent&) { glide_.grab(); }
void MessageList::onPointerRelease(const PointerEvent&) { glide_.letGo(); }
void MessageList::onPointerDragStart(const PointerEvent&) {
    glide_.grab();
    onDragStart.run();
}
void MessageList::onPointerDragEnd(const PointerEvent&) { glide_.letGo(); }
void MessageList::onPointerDrag(const PointerEvent& event) {
    movedByHand_ = true;
    // The glide counts in units of the canvas: at a scale of 2, a change of 30 pulls by 15.
    glide_.pull(event.change.y / Ui::current()->scale());
    show();
}

void MessageList::onFrame() {
    if (Rectangle::of(*object())->size() != shownSize_ && !visibleCells().empty()) {
        // The old heights stay as guesses. refresh() measures the rows in view, and the jump then
        // brings the position within the new bounds, which also ends a glide.
        for (auto& height : heights_) height.known = false;  // texts break elsewhere now
        refresh();
        glide_.jump(glide_.position);
        show();
    }
    if (float notches = Ui::current()->pointers().wheelOver(*this)) {
        movedByHand_ = true;
        glide_.roll(-notches * Glide::Notch);
    }
    // A held list counts as moving, so that advance() can take the finger's speed for when it lets
    // go.
    if (!glide_.isMoving()) return;
    glide_.advance(world().realFrameTime());
    show();
}

}
