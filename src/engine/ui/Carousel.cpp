/*
 * Shows a long list of records with a small ring of cells. setRecords keeps the list and sets up
 * the scroller, whose onMove feeds setPosition. showCells then finds the rows in view, gives each
 * the cell at its remainder, and hands over a record only where the row changed or a refresh asks
 * for it.
 */
#include "engine/ui/Carousel.h"
#include "engine/scene/World.h"
#include <cmath>

namespace engine {

REGISTER_COMPONENT(CarouselCell);
REGISTER_COMPONENT(Carousel);

void CarouselCell::onPlace(float place) {
    if (!carousel_) return;
    // The way is longer than the view by one distance, so 0 and 1 lie beyond its ends: with a view
    // of 500 and a distance of 100, place 0 is at -300, while the view begins at -250.
    float way = carousel_->viewLength() + carousel_->distance(), at = (place - .5f) * way;
    Vec2 position = rectangle().anchoredPosition();
    position[carousel_->isVertical()] = carousel_->isVertical() ? -at : at;
    rectangle().setAnchoredPosition(position);
}

// ---- measures

Vec2 Carousel::viewSize() const {
    auto* own = Rectangle::of(*object());
    return own ? own->size() : Vec2(0);
}
float Carousel::cellLength() const {
    auto* cell = cell_ ? Rectangle::of(*cell_) : nullptr;
    return cell ? cell->size()[vertical_] : 0;
}
float Carousel::distance() const { return cellLength() + gap_; }

// From where a cell is just out of sight at one end to where it is at the other.
float Carousel::spacing() const {
    if (spacing_ > 0) return spacing_;
    float way = viewLength() + distance();
    // A view of 375 and a distance of 125 give 125 / 500 = .25. The lower bound keeps tiny cells
    // from asking for a huge number of copies.
    return way > 0 ? std::max(distance() / way, .01f) : 1;
}

// ---- records

void Carousel::setRecords(const List<Ref<Object>>& records) {
    records_ = records;
    int count = records_ ? records_.size() : 0;
    if (auto scroller = this->scroller()) {
        // Listens once, though setRecords runs again whenever the view changes size.
        if (!std::exchange(hearsScroller_, true)) scroller->onMove.add({this, &Carousel::setPosition});
        if (distance() > 0) scroller->setRowSize(distance());
        // The last row needs no gap after it: a view of 490 with cells of 90 and gaps of 10 holds
        // (490 + 10) / 100 = 5 rows.
        if (list_) scroller->setRowsInView((viewLength() + gap_) / distance());
        scroller->setCount(count);
    }
    refresh();
}

void Carousel::setContext(Ref<Object> context) {
    context_ = std::move(context);
    for (auto& cell : cells_)
        if (cell) cell->onContext(context_);
}

// The cell that the others are copied from, where it is a child and no template.
void Carousel::hideOriginal() {
    if (cell_ && !cell_->isTemplate()) cell_->setActive(false);
}

void Carousel::makeCells() {
    if (!cell_) return;
    hideOriginal();
    // One more than the steps that fit, for both ends: a spacing of .25 needs 5 cells. Cells are
    // only ever added; spare ones stay inactive.
    size_t needed = size_t(std::ceil(1 / spacing())) + 1;
    while (cells_.size() < needed) {
        auto object = instantiate(cell_, this->object());
        auto cell = object->get<CarouselCell>();
        if (!cell) cell = object->add<CarouselCell>();
        cell->carousel_ = this;
        cell->onContext(context_);
        cells_.push_back(cell);
    }
}

void Carousel::refresh() {
    makeCells();
    showCells(true);
}

// A view of another size has room for more or fewer cells.
void Carousel::onLateFrame() {
    if (records_ && viewSize() != std::exchange(shownSize_, viewSize())) setRecords(records_);
}

void Carousel::setPosition(float position) {
    position_ = position;
    showCells(false);
}

void Carousel::showCells(bool again) {
    float spacing = this->spacing(), origin = .5f;
    if (list_) origin -= .5f * (viewLength() - cellLength()) / (viewLength() + distance());
    // The first row whose place is not below 0. With origin .5, spacing .25 and position 3 it is
    // row 1, and rows 1 to 5 stand at 0 to 1.
    int first = int(std::ceil(position_ - origin / spacing)), count = records_ ? records_.size() : 0;
    for (int i = 0; i < int(cells_.size()); ++i) {
        int row = first + i;
        // A row keeps its cell while it scrolls. The second remainder is for rows before the
        // start: of 5 cells, row -1 takes cell 4.
        auto cell = cells_[size_t(row % int(cells_.size()) + int(cells_.size())) % cells_.size()];
        float place = origin + (float(row) - position_) * spacing;
        if (!cell) continue;
        bool visible = row >= 0 && row < count && place <= 1;
        bool other = cell->row_ != (visible ? row : -1);
        cell->row_ = visible ? row : -1;
        cell->object()->setActive(visible);
        if (!visible) continue;
        if (other || again) cell->onRecord(records_[row]);
        cell->onPlace(place);
    }
}

}
