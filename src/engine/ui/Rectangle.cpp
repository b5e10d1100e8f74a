/*
 * Works out where a widget lies and how large it is from its anchors, pivot and size delta.
 * Changes to these lead to resolve, which derives anchor_ and size_ from the parent; where the
 * size changes, the children resolve too, so one call settles the whole branch. The position is
 * kept only in the object's local position, and the anchored position is its distance from
 * anchor_. The rest converts to other objects and to the screen, and reads the words of content.
 */
#include "engine/ui/Rectangle.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutElement.h"

namespace engine {

REGISTER_COMPONENT(Rectangle);

Rectangle* Rectangle::parent() const { return object()->parent() ? of(*object()->parent()) : nullptr; }

Vec2 Rectangle::anchoredPosition() const { return Vec2(object()->localPosition()) - anchor_; }
void Rectangle::setAnchoredPosition(Vec2 position) {
    object()->setLocalPosition({anchor_ + position, object()->localPosition().z});
}

void Rectangle::setAnchors(Vec2 min, Vec2 max) {
    if (min == anchorMin_ && max == anchorMax_) return;
    // Taken while anchor_ still fits the local position. resolve moves anchor_ and then puts the
    // object back at this distance from it.
    Vec2 at = anchoredPosition();
    anchorMin_ = min;
    anchorMax_ = max;
    resolve(at);
}

void Rectangle::setPivot(Vec2 pivot) {
    if (pivot == pivot_) return;
    Vec2 at = anchoredPosition();
    pivot_ = pivot;
    resolve(at);
    // Children measure their anchors from this pivot, so they must move even when the size stays
    // the same and resolve tells nobody.
    tellChildren();
}

void Rectangle::setSizeDelta(Vec2 delta) {
    if (delta == sizeDelta_) return;
    sizeDelta_ = delta;
    resolve(anchoredPosition());
}

// Offsets of 10 and -30 in a parent 200 wide, with anchors 0 and 1 and the pivot at .5: the size
// delta is -40, the width 160 and the anchored position 10 - 20 = -10.
void Rectangle::setOffsets(Vec2 min, Vec2 max) {
    setSizeDelta(max - min);
    setAnchoredPosition(min + (max - min) * pivot_);
}

void Rectangle::fillParent() {
    setAnchors({0, 0}, {1, 1});
    setOffsets({0, 0}, {0, 0});
}

void Rectangle::parentChanged() { resolve(anchoredPosition()); }

void Rectangle::tellChildren() {
    for (auto& child : object()->children())
        if (child && child->placer()) child->placer()->parentChanged();
}

// With a parent, only an object that a canvas runs on may fill the screen, and only if that canvas
// is the topmost. A nested canvas is laid out by its anchors like any other widget.
Canvas* Rectangle::screenCanvas() const {
    if (parent() && !mayFillScreen_) return nullptr;
    auto canvas = object()->get<Canvas>();
    return canvas && &canvas->topmost() == canvas.get() ? canvas.get() : nullptr;
}

void Rectangle::resolve(Vec2 anchored) {
    Vec2 size = sizeDelta_;
    if (auto* canvas = screenCanvas())
        size = canvas->fillScreen();
    else if (auto* above = parent()) {
        // In a parent 400 wide with its pivot at .5, anchors 0 and 1 lie at -200 and 200. With
        // this pivot at .5 too, anchor_ is 0, and a size delta of -20 makes the width 380.
        Vec2 low = (anchorMin_ - above->pivot_) * above->size_,
             high = (anchorMax_ - above->pivot_) * above->size_;
        anchor_ = low + (high - low) * pivot_;
        size += high - low;
        setAnchoredPosition(anchored);
    }
    // Ends the way down the tree: children depend on this size, not on the position. It is stored
    // before they are told, because they read it.
    if (size == size_) return;
    size_ = size;
    tellChildren();
}

Area Rectangle::areaIn(const SceneObject& other) const {
    Area a = area();
    Vec2 low(INFINITY), high(-INFINITY);
    // All four corners are needed, since after a turn any of them can be the outermost: a square
    // of 100 turned by 45 degrees is about 141 wide here.
    for (Vec2 corner :
         {Vec2(a.x, a.y), Vec2(a.x + a.w, a.y), Vec2(a.x, a.y + a.h), Vec2(a.x + a.w, a.y + a.h)}) {
        Vec2 there = other.toLocal(object()->toWorld({corner, 0}));
        low = glm::min(low, there);
        high = glm::max(high, there);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Goes from the pixel to the topmost canvas, from there to the world and then into this object.
// Without a canvas, pixels count as world coordinates. toScreen goes the same way back.
Vec2 Rectangle::fromScreen(Vec2 pixel) const {
    auto canvas = object()->getAbove<Canvas>();
    if (!canvas) return Vec2(object()->toLocal({pixel, 0}));
    canvas = Ref(&canvas->topmost());
    return Vec2(object()->toLocal(canvas->object()->toWorld({canvas->placeOnScreen().inverse()(pixel), 0})));
}

Vec2 Rectangle::toScreen(Vec2 point) const {
    Vec3 inWorld = object()->toWorld({point, 0});
    auto canvas = object()->getAbove<Canvas>();
    if (!canvas) return Vec2(inWorld);
    auto& top = canvas->topmost();
    return top.placeOnScreen()(Vec2(top.object()->toLocal(inWorld)));
}

void Rectangle::layOut() { layOutBelow(*object()); }

// ---- content

static Vec2 readPair(std::string_view value) {
    Vec2 pair;
    if (!readNumbers(value, &pair.x, 2)) throw Fault("is not two numbers");
    return pair;
}

// "top-left", "left", "wide-top", "fill"...
static void readPlace(std::string_view words, Vec2& min, Vec2& max, Vec2& pivot) {
    // Starts in the middle, and each word moves only its own axis: "left" alone stays centred in
    // height.
    min = max = {.5f, .5f};
    bool wide = false, tall = false;
    while (!words.empty()) {
        auto word = words.substr(0, words.find('-'));
        words.remove_prefix(std::min(words.size(), word.size() + 1));
        if (word == "left")
            min.x = max.x = 0;
        else if (word == "right")
            min.x = max.x = 1;
        else if (word == "bottom")
            min.y = max.y = 0;
        else if (word == "top")
            min.y = max.y = 1;
        else if (word == "wide")
            wide = true;
        else if (word == "tall")
            tall = true;
        else if (word == "fill")
            wide = tall = true;
        else if (word != "center")
            throw Fault("is no place: say fill, center, left, top-left, wide-top, tall-left...");
    }
    // Copied before stretching, so the pivot sits at the named edge; a stretched axis then gets
    // the middle. "wide-top" gives anchors 0,1 and 1,1 with the pivot at .5,1.
    pivot = min;
    if (wide) min.x = 0, max.x = 1, pivot.x = .5f;
    if (tall) min.y = 0, max.y = 1, pivot.y = .5f;
}

bool Rectangle::setFromContent(std::string_view word, std::string_view value) {
    if (word == "place") {
        Vec2 min, max, pivot;
        readPlace(value, min, max, pivot);
        // A size delta from before would now come on top of the parent's size. A widget of 100 by
        // 40 that becomes "wide-top" gets 0 by 40, exactly as wide as its parent. One that was
        // stretched already keeps its delta.
        bool stretched = (min != max), was = (anchorMin_ != anchorMax_);
        setPivot(pivot);
        setAnchors(min, max);
        if (stretched && !was)
            setSizeDelta({min.x == max.x ? sizeDelta_.x : 0, min.y == max.y ? sizeDelta_.y : 0});
    } else if (word == "anchors") {
        Vec4 v;
        if (!readNumbers(value, &v.x, 4)) throw Fault("is not four numbers: left,bottom,right,top");
        setAnchors({v.x, v.y}, {v.z, v.w});
    } else if (word == "at")
        setAnchoredPosition(readPair(value));
    else if (word == "size")
        setSizeDelta(readPair(value));
    else if (word == "pivot")
        setPivot(readPair(value));
    else
        return false;
    return true;
}

}
