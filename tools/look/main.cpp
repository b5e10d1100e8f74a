/*
 * Turns a command line into one picture file. The words after the page and file names are sorted
 * into options and the rest, then the page name picks which drawing function runs on a single
 * Look. The picture is saved after that, and the problems gathered on the way decide the exit
 * code: 0 for none, 1 for problems or a fault, 2 for wrong usage.
 */
#include "core/Fault.h"
#include "tools/look/Look.h"

using namespace engine;

namespace {

constexpr char Help[] =
    "look PAGE FILE.png [--size 1280x720] [--turn heading,above,tilt] [--quality 0-4]\n"
    "                    [--resolution 0.5] [--measure ROUNDS] [--window] [--popup] [MODEL ...]\n"
    "  styles          every widget style with its states\n"
    "  models          all models of a file in content/models, or those named\n"
    "  place REGION N  a region's battle map from its turret place N; 3: from above\n"
    "  NAME            a scene of tools/look/scenes: battle, crowd, menu, armoury, map\n"
    "  E_LShopCash     a template or a picture of content, after tools/build content\n";

// A word that names a file stands for all models in it; any other word is taken as the name of one
// model.
std::vector<std::string> modelsOf(const std::string& word, core::Problems& problems) {
    std::string file = "content/models/" + word + ".txt";
    if (!std::filesystem::exists(file)) return {word};
    std::vector<std::string> names;
    for (auto& node : readContent(file, problems)) names.push_back(node.name);
    return names;
}

}

// Draws what the game shows without the game.
int main(int count, char** words) try {
    if (count < 3) return std::fputs(Help, stderr), 2;
    glm::ivec2 size{1280, 720};
    Portraits::Pose pose;
    std::vector<std::string> rest;
    int quality = 3, rounds = 0;
    float resolution = 0;
    bool popup = false, window = false;
    // Words 1 and 2 are the page and the picture. An option that lacks its value fails the i + 1
    // test and lands in rest, like any unknown word.
    for (int i = 3; i < count; ++i) {
        std::string word = words[i];
        if (word == "--size" && i + 1 < count)
            std::sscanf(words[++i], "%dx%d", &size.x, &size.y);
        else if (word == "--turn" && i + 1 < count)
            std::sscanf(words[++i], "%f,%f,%f", &pose.turn.x, &pose.turn.y, &pose.turn.z);
        else if (word == "--quality" && i + 1 < count)
            quality = std::atoi(words[++i]);
        else if (word == "--measure" && i + 1 < count)
            rounds = std::atoi(words[++i]);
        else if (word == "--resolution" && i + 1 < count)
            resolution = std::strtof(words[++i], nullptr);
        else if (word == "--window")
            window = true;
        else if (word == "--popup")
            popup = true;
        else
            rest.push_back(word);
    }
    std::string page = words[1];
    Quality chosen = Quality::level(quality);
    // 0 means that no resolution was asked for, so the one of the quality level stays.
    if (resolution > 0) chosen.resolution = resolution;
    Look look(size, window);
    // Fixed names are tried first, then scene files, then content. "place" without exactly two
    // more words falls through to the later tests.
    if (page == "styles")
        drawStyles(look);
    else if (page == "place" && rest.size() == 2)
        drawMap(look, std::stoi(rest[0]), std::stoi(rest[1]), chosen);
    else if (page == "models") {
        std::vector<std::string> names;
        for (auto& word : rest)
            for (auto& name : modelsOf(word, look.problems)) names.push_back(name);
        drawModels(look, names, pose);
    } else if (std::filesystem::exists("tools/look/scenes/" + page + ".txt"))
        drawScene(look, page, chosen, rounds);
    else if (!drawTemplate(look, page))
        return std::fputs(Help, stderr), 2;
    // Must come before savePng, or the popup would be missing from the picture.
    if (popup) drawPopup(look);
    look.device.savePng(words[2]);
    // Problems do not stop the picture from being saved; they are printed and make the exit code
    // 1. The cast gives both entries the one type that the list needs.
    bool good = true;
    for (const core::Problems* problems :
         {static_cast<const core::Problems*>(&look.problems), &look.models.problems()})
        for (auto& line : problems->lines()) good = false, std::puts(line.c_str());
    return good ? 0 : 1;
} catch (const core::Fault& fault) {
    std::fprintf(stderr, "%s\n", fault.what());
    return 1;
}
