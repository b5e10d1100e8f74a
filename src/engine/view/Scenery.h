#pragma once
#include "engine/draw/Quality.h"
#include "engine/draw/Stage.h"
#include "engine/math/Vector.h"
#include "engine/scene/Running.h"

namespace engine {

class Camera;
class EffectShelf;
class ModelShelf;
class Renderer;
class SceneAir;
class SceneCover;
class StageRenderer;

// All that can be seen in the scene, and the cameras that see it. It costs next to nothing while nobody asks
// for a picture: the program calls `draw` in frames that are shown, before the widgets are drawn.
class Scenery {
public:
    explicit Scenery(World& world);
    static Scenery& get();

    // What content offers, set by the program; null: nothing is found.
    const ModelShelf* models = nullptr;
    const EffectShelf* effects = nullptr;

    Vec2 screen{1920, 1080};  // in pixels
    Quality quality;
    bool isSlow = false;    // a processor draws, and no graphics card
    float windowShare = 1;  // of the quality's resolution, for the window alone
    bool warmsUp = false;   // the next picture in the window first builds all its shaders
    bool fog = true;

    // Cameras that draw into pictures rest while nobody looks at those, unless all are asked for.
    void draw(StageRenderer& renderer, bool all = false);
    bool showsInWindow();  // some camera draws into it, and no widget hides that

    // ---- for the components
    Running<Renderer> renderers;
    Running<Camera> cameras;
    Running<SceneAir> airs;
    Running<SceneCover> covers;

private:
    void drawWindow(StageRenderer& renderer, const Camera& camera, const Camera* overlay);
    void tellSeen();  // those who wait until something comes into view

    World& world_;
    Stage stage_;
};

}
