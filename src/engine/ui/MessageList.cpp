#include "engine/ui/MessageList.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include <numeric>

namespace engine {

REGISTER_COMPONENT(MessageCell);
REGISTER_COMPONENT(MessageList);

// ---- measures

float MessageList::viewHeight() const {
    auto* own = Rectangle::of(*object());
    return own ? own->size().y : 0;
}

float MessageList::heightOf(int row) const {
    if (heights_[size_t(row)] > 0) return heights_[size_t(row)];
    float sum = 0;
    int known = 0;
    for (float height : heights_)
        if (height > 0) sum += height, ++known;
    if (known) return sum / float(known);
    auto* cell = cell_ ? Rectangle::of(*cell_) : nullptr;
    return cell ? std::max(cell->size().y, 1.f) : 1;
}

float MessageList::topOf(int row) const {
    float top = 0;
    for (int i = 0; i < row; ++i) top += heightOf(i) + gap_;
    return top;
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
    heights_.assign(heights_.size(), 0);
    cell_ = std::move(cell);
}

void MessageList::release(MessageCell& cell) {
    cell.row_ = -1;
    cell.object()->setActive(false);
}

Ref<MessageCell> MessageList::cellFor(int row, bool again) {
    Ref<MessageCell> found;
    for (auto& cell : cells_) {
        if (!cell) continue;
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
        rectangle.setAnchors({0, 1}, {1, 1});
        rectangle.setSizeDelta({0, rectangle.sizeDelta().y});
    }
    if (found->row_ != row || again) {
        found->row_ = row;
        found->object()->setActive(true);
        found->onEntry(entries_[row], row);
        auto& rectangle = *Rectangle::of(*found->object());
        rectangle.layOut();
        heights_[size_t(row)] = std::max(rectangle.size().y, 1.f);
    }
    return found;
}

void MessageList::measure(int row) {
    if (heights_[size_t(row)] == 0) release(*cellFor(row, false));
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
    heights_.resize(size_t(count()), 0);
}

void MessageList::show(bool again) {
    if (bar_ && !std::exchange(hearsBar_, true)) bar_->onChange.add({this, &MessageList::followBar});
    if (!cell_) return;
    if (!cell_->isTemplate()) cell_->setActive(false);
    heights_.resize(size_t(count()), 0);
    int first = 0;
    float top = 0, view = viewHeight();
    while (first < count() && top + heightOf(first) < glide_.position) top += heightOf(first++) + gap_;
    int last = first;
    for (float y = top; last < count() && y < glide_.position + view; ++last) {
        float guess = heightOf(last);
        cellFor(last, again);
        // One that comes in at the top grows upwards: what is below it stays.
        if (last == first && first > 0) glide_.position += heightOf(last) - guess;
        y += heightOf(last) + gap_;
    }
    for (auto& cell : cells_)
        if (cell && cell->row_ >= 0 && (cell->row_ < first || cell->row_ >= last)) release(*cell);
    setBounds();
    for (auto& cell : visibleCells())
        Rectangle::of(*cell->object())->setAnchoredPosition({0, glide_.position - topOf(cell->row_)});
    float whole = topOf(count()) - gap_;
    if (bar_) bar_->show(glide_.high > 0 ? glide_.position / glide_.high : 1, whole > 0 ? view / whole : 1);
}

void MessageList::fillFromStart(int first) {
    for (auto& cell : visibleCells()) release(*cell);
    heights_.assign(size_t(count()), 0);
    setBounds();
    glide_.jump(topOf(std::clamp(first, 0, count())));
    show();
    glide_.jump(glide_.position);  // the bounds are known better now
    show();
}

void MessageList::fillFromEnd() {
    for (auto& cell : visibleCells()) release(*cell);
    heights_.assign(size_t(count()), 0);
    float height = 0;
    for (int row = count(); cell_ && row-- > 0 && height < viewHeight(); height += heightOf(row) + gap_)
        measure(row);
    setBounds();
    glide_.jump(glide_.high);
    show();
}

void MessageList::refresh() { show(true); }

void MessageList::scrollTo(int row, float unitsPerSecond) {
    if (count() == 0 || !cell_) return;
    row = std::clamp(row, 0, count() - 1);
    for (auto& cell : visibleCells())
        for (int between = std::min(cell->row_, row); between <= std::max(cell->row_, row); ++between)
            measure(between);
    measure(row);
    setBounds();
    glide_.moveAt(topOf(row), unitsPerSecond);
    show();
}

// ---- the hand

void MessageList::followBar(float value) {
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
    glide_.pull(event.change.y / Ui::current()->scale());
    show();
}

void MessageList::onFrame() {
    if (!glide_.isMoving()) return;
    glide_.advance(world().realFrameTime());
    show();
}

}
