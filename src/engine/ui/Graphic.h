#pragma once
#include "engine/draw/Color.h"
#include "engine/draw/Style.h"
#include "engine/motion/Look.h"
#include "engine/ui/Rectangle.h"

namespace engine {

class Painter;

// Something that is drawn on a canvas: the base of pictures, surfaces and texts.
class Graphic : public Component, public HasOpacity, public HasColor {
    COMPONENT(Graphic, Component);

public:
    Rectangle& rectangle() const;

    Color color() const override { return color_; }
    void setColor(Color color) override { color_ = color; }
    // Multiplies with that of the colour and of all opacity groups above.
    float opacity() const override { return opacity_; }
    void setOpacity(float opacity) override { opacity_ = opacity; }

    // Whether the pointer stops here, for this widget or the next one above it that cares; otherwise it goes
    // through to what lies behind.
    bool catchesPointer() const { return catchesPointer_; }
    void setCatchesPointer(bool catches) { catchesPointer_ = catches; }
    // How far around its rectangle a finger still meets it, in units: thin things can be touched, too.
    float reach() const { return reach_; }
    // A finer test than the rectangle, which holds the point already; in the object's own coordinates.
    virtual bool isHit(Vec2 point) const { return true; }

    // Whether it hides all that lies below it on the screen, which then need not be drawn.
    virtual bool hidesAllBelow() const { return false; }

    // How large it would like to be; 0 if it has no wish. A width given as well, where the height depends on
    // it.
    virtual Vec2 preferredSize(float width = 0) { return {0, 0}; }

    struct Showing {
        WidgetState state;  // of the control on its object
        float value = -1;   // where that stands, 0 to 1; below 0: it has no value
        float pixels = 1;   // for a unit of the widget
    };
    virtual void draw(Painter& painter, const Showing& look) = 0;

    void onCanvasPass(CanvasPass& pass) override;

private:
    PRIVATE_FIELD(color_, Color);
    PRIVATE_FIELD_WITH(opacity_, 1, float);
    PRIVATE_FIELD_WITH(catchesPointer_, true, bool);
    PRIVATE_FIELD(reach_, float);
};

}
