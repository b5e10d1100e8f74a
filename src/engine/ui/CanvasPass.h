#pragma once
#include "engine/draw/Area.h"
#include "engine/draw/Style.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Canvas;
class Graphic;
class LayoutElement;

// A walk over all that a canvas shows, in the order in which it is drawn: an object, then its children. The
// components on the way may change the state; that holds for their object and all below it.
class CanvasPass {
public:
    virtual ~CanvasPass() = default;
    void run(Canvas& canvas);

    struct State {
        Placement place;  // of the object's own coordinates, in pixels of the screen
        float opacity = 1;
        bool interactable = true;
        bool catchesPointer = true;
        // Only for the graphics of this one object:
        WidgetState look;
        float value = -1;  // of a slider or switch; below 0: it has none
    };
    State state;

    // Whether it is to show this canvas; others with an order of their own have passes of their own.
    bool isFor(const Canvas& canvas) const { return !canvas_ || canvas_ == &canvas; }
    void skip() { skip_ = true; }  // the object and all below it
    void show(Graphic& graphic) { graphics_.push_back(&graphic); }
    // Only what lies in this area of the object shows, on it and below it.
    void clip(Area area) {
        clips_ = true;
        area_ = area;
    }
    virtual void layout(LayoutElement& element) {}
    // Seconds that moving parts advance by; 0 where nothing is drawn.
    virtual float advance() const { return 0; }

protected:
    virtual void graphic(Graphic& graphic) {}
    virtual bool beginClip(Area area) { return true; }  // false: nothing in it matters
    virtual void endClip() {}

private:
    void visit(SceneObject& object);
    void askComponents(SceneObject& object);
    void visitInside(SceneObject& object);

    const Canvas* canvas_ = nullptr;
    bool skip_ = false, clips_ = false;
    Area area_;
    std::vector<Graphic*> graphics_;  // of the objects on the way down, innermost last
};

}
