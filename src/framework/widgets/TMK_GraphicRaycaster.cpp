/*
 * Answers a pointer position with at most one hit, the graphic that the canvas finds there. The
 * hit is appended to the caller's list and numbered by the length the list had before, so earlier
 * results stay.
 */
#include "framework/widgets/TMK_GraphicRaycaster.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Ui.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(TMK_GraphicRaycaster);

Ref<Camera> TMK_GraphicRaycaster::EventCamera() {
    // Looked up once and then kept, so a later change of the canvas's camera is not noticed.
    if (!TargetCamera) TargetCamera = object()->get<Canvas>()->topmost().camera();
    return TargetCamera;
}

static bool isOnScreen(Vec2 pixel) {
    Vec2 screen = Ui::current()->screen();
    return pixel.x >= 0 && pixel.y >= 0 && pixel.x <= screen.x && pixel.y <= screen.y;
}

void TMK_GraphicRaycaster::Raycast(const PointerEvent& event, std::vector<RaycastResult>& results) {
    auto canvas = object()->get<Canvas>();
    if (!canvas || !canvas->isRunning() || !isOnScreen(event.position)) return;
    auto graphic = canvas->under(event.position);
    if (!graphic) return;
    float distance = 0;
    if (auto camera = EventCamera(); camera && canvas->topmost().mode() == CanvasMode::Camera) {
        Vec3 facing = graphic->object()->rotation() * Vec3(0, 0, 1);
        Ray ray = camera->rayThrough(event.position);
        // Where the ray meets the graphic's plane: 10 ahead at a slant of 0.8 gives 12.5. A plane
        // behind gives a negative number and a parallel one no finite number; both are dropped.
        distance = dot(facing, graphic->object()->position() - ray.from) / dot(facing, ray.direction);
        if (!(distance >= 0 && std::isfinite(distance))) return;
    }
    results.push_back({Ref(graphic->object()), Ref(this), distance, event.position, int(results.size()),
                       canvas->sortingOrder()});
}

}
