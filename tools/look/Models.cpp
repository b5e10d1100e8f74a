/*
 * Makes the portraits of all named models first, printing parts, triangles and time for each, and
 * then paints them as a grid of cards. Both loops go by the same index, so names and pictures have
 * to stay equally long.
 */
#include "engine/draw/Model.h"
#include "engine/draw/Portraits.h"
#include "tools/look/Look.h"

using namespace engine;

// Models side by side, each on its card: all of a file, or those named.
void drawModels(Look& look, const std::vector<std::string>& names, Portraits::Pose pose) {
    // Six names give the root of 9, so 3 columns and 2 rows. Without names there is still one
    // column, and the row count is raised to 1 where the cell is divided.
    int columns = std::max(1, int(std::ceil(std::sqrt(float(names.size()) * 1.5f))));
    int rows = (int(names.size()) + columns - 1) / columns;
    glm::vec2 cell{(look.space.x - 30) / float(columns), (look.space.y - 30) / float(std::max(rows, 1))};
    std::vector<std::shared_ptr<Picture>> pictures;
    for (auto& name : names) {
        auto model = look.models.find(name);
        // The same margins of 26 and 56 are taken off where the picture is painted, so it needs no
        // scaling.
        glm::ivec2 pixels((cell - glm::vec2(26, 56)) * look.unit);
        auto started = std::chrono::steady_clock::now();
        // An unknown model leaves a null, which keeps the index right; its card shows just the
        // name.
        pictures.push_back(model ? look.portraits.of(*model, pixels, pose) : nullptr);
        if (model)
            std::printf("%-16s %3zu parts, triangles %6zu %6zu %6zu, %.0f ms\n", name.c_str(),
                        model->parts().size(), model->mesh(0).indices.size() / 3,
                        model->mesh(1).indices.size() / 3, model->mesh(2).indices.size() / 3,
                        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - started)
                            .count());
    }
    look.painter.begin(look.unit);
    look.surface("board", {0, 0, look.space.x, look.space.y});
    for (size_t i = 0; i < names.size(); ++i) {
        float x = 15 + float(int(i) % columns) * cell.x,
              y = look.space.y - 15 - float(int(i) / columns + 1) * cell.y;
        look.surface("card", {x + 5, y + 5, cell.x - 10, cell.y - 10});
        look.surface("light-cool", {x + 10, y + 30, cell.x - 20, cell.y - 40});
        if (pictures[i]) look.painter.picture(*pictures[i], {x + 13, y + 43, cell.x - 26, cell.y - 56});
        look.write(names[i], {x, y + 10, cell.x, 28}, "bold", 20, "#cfc7ac");
    }
    look.painter.end();
}
