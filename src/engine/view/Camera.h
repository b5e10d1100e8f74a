#pragma once
#include "engine/math/Ray.h"
#include "engine/scene/SceneObject.h"
#include <array>
#include <memory>

namespace engine {

class Picture;
class Sprite;
struct View;

// Sees the scene from where its object stands, along the object's forward direction. While it runs it draws
// into the window, or into a picture that widgets show.
class Camera : public Component {
    COMPONENT(Camera, Component);
    FIELD_WITH(fieldOfView, 60, float);  // degrees, from low to high
    FIELD_WITH(nearest, 0.1f, float);
    FIELD_WITH(farthest, 900, float);
    FIELD_WITH(layers, ~0, int);  // which it shows, a bit each
    FIELD(depth, int);            // lower ones draw first
    FIELD(flatHeight, float);     // above 0: without perspective, this many metres high
    FIELD(focus, float);          // metres at which things are sharp, where softness is above 0
    FIELD(softness, float);       // how soft the others get, up to about 0.02
    FIELD(needsPicture, bool);    // never draws into the window: rests while it has no picture
    // Draws its layers over what the camera below it shows, with fresh depth: for what the player holds.
    FIELD(overlay, bool);
    // As View tells them. Of an overlay they count for the whole picture, too.
    FIELD(thermal, bool);
    FIELD(rush, float);  // radial blur
    FIELD_WITH(rushFrom, 0.5f, Vec2);
    FIELD(flash, float);

public:
    // Running cameras, lower depths first, then in the order in which they started to run.
    static std::vector<Ref<Camera>> all();
    static Ref<Camera> main() { return withTag("MainCamera"); }
    static Ref<Camera> withTag(std::string_view tag);
    static Ref<Camera> named(std::string_view name);

    // In the view x and y run from 0 to 1, from its lower left corner, and z is the distance along the view:
    // below 0 for what lies behind the camera, where x and y are mirrored. On the screen they are pixels.
    Vec3 toView(Vec3 world) const;
    Vec3 toScreen(Vec3 world) const { return toView(world) * Vec3(size(), 1); }
    Vec3 fromView(Vec3 view) const;
    Vec3 fromScreen(Vec3 pixel) const { return fromView(pixel / Vec3(size(), 1)); }
    Ray rayThrough(Vec2 pixel) const;  // of the screen: where a pointer is
    Vec2 size() const;                 // of what it draws into, in pixels

    // Draws into this picture from now on; null: into the window. Widgets show it through `picture()`.
    struct Target {
        int width, height;
        bool depth = true;
        int samples = 1;  // the nearest number that the device knows is taken
    };
    void drawInto(Target target);
    void drawInto(Ref<Sprite> picture) {
        picture_ = std::move(picture);
        rests_ = 0;
    }
    const Ref<Sprite>& picture() const { return picture_; }

    // How far things of a layer are seen; 0: to `farthest`.
    void setLayerReach(int layer, float distance) { layerReach_[size_t(layer) & 31] = distance; }
    float layerReach(int layer) const { return layerReach_[size_t(layer) & 31]; }

    View view() const;

    // For the scenery: whether its picture is to be drawn now, at best in every `interval`th frame.
    bool wantsDrawing(int interval);
    bool rests() const { return rests_ > 0; }  // will not draw in this frame

    void onActivated() override;
    void onDeactivated() override;

private:
    Ref<Sprite> picture_;
    int rests_ = 0;  // frames until its picture is drawn again
    std::array<float, 32> layerReach_{};
};

}
