// Packs content/ for the game and for its downloads. The build runs it.
// Usage: pack content build/shipped build/downloads
#include "engine/assets/ContentPacker.h"
#include <cstdio>

int main(int count, char** arguments) {
    if (count != 4) {
        std::fputs("usage: pack CONTENT SHIPPED DOWNLOADS\n", stderr);
        return 2;
    }
    core::Problems problems;
    try {
        engine::ContentPacker(arguments[1], problems).pack(arguments[2], arguments[3]);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return 1;
    }
    for (auto& line : problems.lines()) std::fprintf(stderr, "%s\n", line.c_str());
    return 0;
}
