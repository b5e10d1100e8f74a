/*
 * Orders, lays out, draws and hit-tests the running canvases. The constructor hooks two steps into
 * the world: in the Input phase the pointers run and then the play controls, in the Draw phase the
 * layout. Painting waits until draw() or drawChanges() is called. Each job is a CanvasPass run
 * over the list from inOrder(), from the lowest canvas up; under() goes from the top down instead.
 */
#include "engine/ui/Ui.h"
#include "engine/assets/Localisation.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Painter.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasPass.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/PlayControls.h"
#include <algorithm>

namespace engine {

static Ui* current_ = nullptr;

Ui* Ui::current() { return current_; }

void takeRepeats() {
    if (current_) current_->pointers().takeRepeats();
}

Ui::Ui(Fonts& fonts, const StyleSheet& styles, Vec2 screen) :
    fonts_(fonts), styles_(styles), screen_(screen) {
    // Where a constructor throws, its destructor does not run, so current_ goes on naming the
    // first Ui.
    if (current_) throw Fault("there are widgets already");
    current_ = this;
    inputStep_ = [this] {
        pointers_.run(*this);
        stepPlayControls(*this);
    };
    drawStep_ = [this] { layOut(); };
    world().addToPhase(Phase::Input, inputStep_);
    world().addToPhase(Phase::Draw, drawStep_);
}

Ui::~Ui() {
    // The world may be gone first; then there are no phases left to leave.
    if (World::exists()) {
        world().removeFromPhase(Phase::Input, inputStep_);
        world().removeFromPhase(Phase::Draw, drawStep_);
    }
    current_ = nullptr;
}

void Ui::setScreen(Vec2 pixels) {
    if (pixels == screen_) return;
    screen_ = pixels;
    for (auto* canvas : canvases_)
        if (auto* rectangle = Rectangle::of(*canvas->object())) rectangle->parentChanged();
}

// The smaller ratio lets the design fit both ways: a screen 1.5 times as wide and 1.2 times as
// high as the reference gives 1.2. The floor of .01 keeps DrawPass from dividing by 0 on a screen
// without size.
float Ui::scale() const {
    Vec2 fit = screen_ / Canvas::Reference;
    return std::max(std::min(fit.x, fit.y), .01f);
}

// Where a canvas stands in its tree: of two equal orders, the one further down lies on top.
static std::vector<int> pathTo(const SceneObject& object) {
    // Turned round so that paths compare from the root down: {0, 2} sorts before {0, 2, 1}, which
    // puts a parent below its child, and both sort before {1}.
    std::vector<int> path;
    for (auto* o = &object; o; o = o->parent()) path.push_back(o->siblingIndex());
    std::reverse(path.begin(), path.end());
    return path;
}

std::vector<Canvas*> Ui::inOrder() const {
    // The order of the members is the order of comparison: overlays above the rest, then the
    // sorting order, then the place in the tree. Moving a member changes what lies on top.
    struct Entry {
        bool overlay;
        int order;
        std::vector<int> path;
        Canvas* canvas;
        auto operator<=>(const Entry&) const = default;
    };
    std::vector<Entry> entries;
    for (auto* c : canvases_)
        if (c->hasOwnOrder())
            entries.push_back(
                {c->topmost().mode() == CanvasMode::Overlay, c->sortingOrder(), pathTo(*c->object()), c});
    std::sort(entries.begin(), entries.end());
    std::vector<Canvas*> sorted;
    for (auto& entry : entries) sorted.push_back(entry.canvas);
    return sorted;
}

// ---- layout

void Ui::layOut() {
    // Set before the layout, so that a change of language already counts in it.
    if (Localisation::exists()) fonts_.setLanguage(Localisation::get().current().code.view());
    struct Collect : CanvasPass {
        std::vector<LayoutElement*> elements;
        void layout(LayoutElement& element) override { elements.push_back(&element); }
    } collect;
    auto canvases = inOrder();
    for (auto* canvas : canvases) {
        if (canvas->mode() == CanvasMode::Camera) canvas->topmost().fillScreen();  // the camera moves
        collect.run(*canvas);
    }
    layOutElements(collect.elements);
}

// ---- drawing

namespace {

// Finds the first graphic that anything can be seen of.
struct CoverPass : CanvasPass {
    // Both run on over all canvases. If graphics 2 and 4 of six cover everything, `first` ends as
    // 4, and DrawPass skips 0 to 3.
    size_t count = 0, first = 0;

    void graphic(Graphic& g) override {
        if (g.hidesAllBelow() && state.opacity * g.opacity() >= 1) first = count;
        ++count;
    }
};

struct DrawPass : CanvasPass {
    Painter& painter;
    float unit;  // pixels
    float seconds;
    size_t hidden;  // so many graphics, the lowest, need not be drawn

    DrawPass(Painter& p, float unit, float seconds, size_t hidden) :
        painter(p), unit(unit), seconds(seconds), hidden(hidden) {}
    // The place of the state leads to pixels, as HitPass also relies on; at a unit of 2, pixel 300
    // becomes 150 for the painter.
    void place() { painter.place(Placement::scaled(Vec2(1 / unit)) * state.place); }
    float advance() const override { return seconds; }
    void graphic(Graphic& g) override {
        float opacity = state.opacity * g.opacity();
        // Counted before the opacity is looked at, since CoverPass counts unseen graphics, too.
        if (hidden > 0 && hidden--) return;
        if (opacity <= 0) return;
        place();
        painter.fade(opacity);
        g.draw(painter, {state.look, state.value, glm::length(state.place.right)});
    }
    bool beginClip(Area area) override {
        place();
        painter.pushClip(area);
        return true;
    }
    void endClip() override { painter.popClip(); }
};

// Each later hit replaces `found`, so the graphic that is drawn last, on top, remains.
struct HitPass : CanvasPass {
    Vec2 pixel;
    Graphic* found = nullptr;

    Vec2 point() const { return state.place.inverse()(pixel); }
    void graphic(Graphic& g) override {
        if (!state.catchesPointer || !g.catchesPointer()) return;
        Vec2 p = point();
        if (g.rectangle().area().grown(g.reach()).holds(p) && g.isHit(p)) found = &g;
    }
    bool beginClip(Area area) override { return area.holds(point()); }
};

}

void Ui::show(Painter& painter, float seconds) {
    auto canvases = inOrder();
    // Must visit the same canvases in the same order as the drawing, as its result is a mere
    // count.
    CoverPass cover;
    for (auto* canvas : canvases) cover.run(*canvas);
    DrawPass pass(painter, scale(), seconds, cover.first);
    for (auto* canvas : canvases) pass.run(*canvas);
}

// Also restarts the measuring, so one drawing may call it just once: a second call would give
// about 0.
float Ui::secondsSinceDrawn() {
    double now = world().realTime();
    return float(now - std::exchange(drawnAt_, now));
}

void Ui::draw(Painter& painter) {
    painter.begin(scale());
    show(painter, secondsSinceDrawn());
    painter.end();
}

bool Ui::drawChanges(Painter& painter, const Picture& picture) {
    // To see whether anything has changed takes a small part of the time that drawing it takes.
    painter.beginComparing(picture, scale());
    show(painter, secondsSinceDrawn());
    if (!painter.endComparing()) return false;
    painter.beginChanges(picture, scale());
    painter.clear({0, 0, 0, 1});
    // No seconds this time: the comparing run has already moved everything on.
    show(painter, 0);
    painter.end();
    return true;
}

Ref<SceneObject> Ui::under(Vec2 pixel) const {
    if (!takesInput) return nullptr;
    auto canvases = inOrder();
    // `i` is tested before it is lowered, so the body sees the last index down to 0.
    for (size_t i = canvases.size(); i-- > 0;)
        if (auto graphic = canvases[i]->under(pixel)) return Ref(graphic->object());
    return nullptr;
}

Ref<Graphic> Canvas::under(Vec2 pixel) {
    HitPass pass;
    pass.pixel = pixel;
    pass.run(*this);
    return Ref(pass.found);
}

}
