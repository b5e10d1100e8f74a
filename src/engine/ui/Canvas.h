#pragma once
#include "engine/draw/Area.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Camera;
class Graphic;

ENUM(CanvasMode, uint8_t, Overlay, Camera);

// Makes what lies below its object visible and lets it hear the pointer. Disabled, it draws nothing and
// catches no pointer, but its components run on.
//
// A topmost canvas is as large as the screen: 1920 x 1080 units, and more along one side where the screen has
// another shape. A canvas on another one is an ordinary widget, with an order of its own if it is given one.
//
// On an overlay, a pixel is a unit of the world: a widget's position is where it is seen on the screen. A
// canvas of a camera hangs in front of that camera, so things of the scene can be put before and behind its
// widgets; these are still drawn over the scene, and below all overlays.
class Canvas : public Component {
    COMPONENT(Canvas, Component);

public:
    static constexpr Vec2 Reference{1920, 1080};

    // Higher ones lie on top; among equals, the order of the objects counts.
    int sortingOrder() const { return sortingOrder_; }
    void setSortingOrder(int order);
    bool hasOwnOrder() { return hasOwnOrder_ || &topmost() == this; }
    void setHasOwnOrder(bool own) { hasOwnOrder_ = own; }
    CanvasMode mode() const { return mode_; }
    void setMode(CanvasMode mode) { mode_ = mode; }
    Ref<Camera> camera() const;  // null for an overlay

    Canvas& topmost();  // the one that all canvases above it lie on; itself if there is none
    Vec2 size() const;  // in units

    // The topmost graphic on it that the pointer would meet at this pixel of the screen; null for none.
    Ref<Graphic> under(Vec2 pixel);

    // ---- for the engine
    Vec2 fillScreen();                // puts a topmost canvas where the screen is, and tells its size
    Placement placeOnScreen() const;  // of a topmost canvas

    void onActivated() override;
    void onDeactivated() override;
    void onCanvasPass(CanvasPass& pass) override;

private:
    PRIVATE_FIELD(sortingOrder_, int);
    PRIVATE_FIELD(hasOwnOrder_, bool);
    PRIVATE_FIELD(mode_, CanvasMode);
    PRIVATE_FIELD(camera_, Ref<Camera>);
    PRIVATE_FIELD_WITH(distance_, 10, float);  // from the camera, in metres

public:
    // ---- not used by the game
    void setCamera(Ref<Camera> camera) { camera_ = std::move(camera); }  // without one, the main camera
};

}
