#include "core/Fault.h"
#include "tools/look/Look.h"

// Draws what the game shows without the game: look PAGE FILE.png [WIDTHxHEIGHT]
int main(int count, char** words) try {
    if (count < 3) {
        std::puts("look styles FILE.png [1280x720]");
        return 2;
    }
    glm::ivec2 size{1280, 720};
    if (count > 3) std::sscanf(words[3], "%dx%d", &size.x, &size.y);
    std::string page = words[1];
    Look look(size);
    if (page == "styles") drawStyles(look);
    look.device.savePng(words[2]);
    for (auto& line : look.problems.lines()) std::puts(line.c_str());
    return !look.problems.empty();
} catch (const core::Fault& fault) {
    std::fprintf(stderr, "%s\n", fault.what());
    return 1;
}
