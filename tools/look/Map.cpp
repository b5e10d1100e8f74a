/*
 * Walks the outline of a scene once, depth first, and collects its models, its air and the chosen
 * turret place into a stage, which is then drawn. If the place is not found, the view from high
 * above that is set at the start remains.
 */
#include "engine/draw/FieldReader.h"
#include "tools/look/Look.h"

using namespace engine;

// From the text of the scene alone, so that a map can be seen without packing or playing it.
void drawMap(Look& look, int region, int place, const Quality& quality) {
    constexpr int Maps = 7;
    // Region 9 uses the map of region 2 and prefers the later models and air where the scene names
    // them.
    bool again = region > Maps;  // it shares the map of an earlier one, in an air of its own
    std::string number = std::to_string(again ? region - Maps : region);
    std::string file =
        "content/packages/scene_dunecrest" + number + "/scenes/scene_Dunecrest" + number + ".txt";
    Stage stage;
    View view = View::looking({0, 170, -170}, {0, 0, 30}, 55);
    int places = 0;
    std::string air = "Map";  // whose air is seen from there
    std::function<void(const core::Outline&)> read = [&](const core::Outline& object) {
        for (auto& line : object.nodes) {
            if (line.object) read(line);
            if (line.name == "LaterAir" && !line.object) {
                auto is = [&](const char* field, int wanted) {
                    auto* value = line.find(field);
                    // A field that is left out fits every region or place.
                    return !value || value->value == std::to_string(wanted);
                };
                if (is("region", region - 1) && is("place", place)) air = line.find("air")->value;
            }
            if (line.name == "SceneAir" && object.name == air)
                stage.air = Air::read(line, file, look.problems);
            if (line.name == "ModelRenderer") {
                // The later model stands beside the renderer in the same object and takes its
                // place only in a repeated region.
                auto later = std::ranges::find(object.nodes, "LaterModel", &core::Outline::name);
                auto& shown = again && later != object.nodes.end() ? *later : line;
                stage.add({.model = look.models.find(shown.find("model")->value).get()});
            }
            // The count rises only inside a TurretPlace, because the tests before it end the
            // condition. With three places, 0 to 2 are found and 3 keeps the view from above.
            if (line.name != "Object" || object.base != "TurretPlace" || places++ != place) continue;
            FieldReader in(line, file, look.problems);
            glm::vec3 turn(0);
            in.triple("at", view.eye);
            in.triple("turn", turn);
            view.eye.y += 2;
            view.turn = glm::quat(glm::radians(turn + glm::vec3(3, 0, 0)));
        }
    };
    for (auto& object : readContent(file, look.problems)) read(object);
    // This waits until the walk is over, since reading an air replaces the whole of stage.air.
    if (place >= places) stage.air.fog = 0;
    look.renderer.draw(stage, view, quality);
    std::printf("%zu triangles\n", look.renderer.cost().triangles);
}
