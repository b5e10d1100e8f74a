// Makes the sounds of content into WAV files, to be heard or measured.
// Usage: listen content/sounds/interface.txt out/sounds
#include "engine/sound/Synthesizer.h"
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sndfile.h>
#include <sstream>

// Each node of the outline becomes a file with its name: a node "click" gives click.wav in the
// folder. It ends with 2 on wrong arguments and with 1 when any problem was noted.
int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "usage: listen FILE FOLDER\n";
        return 2;
    }
    std::ifstream in(arguments[1]);
    std::stringstream text;
    text << in.rdbuf();
    core::Problems problems;
    std::filesystem::create_directories(arguments[2]);
    for (auto& node : core::parseOutline(text.str(), arguments[1], problems)) {
        auto samples = engine::synthesize(node, arguments[1], problems);
        SF_INFO info{.samplerate = samples.rate,
                     .channels = samples.channels,
                     .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
        std::string file = (std::filesystem::path(arguments[2]) / (node.name + ".wav")).string();
        SNDFILE* out = sf_open(file.c_str(), SFM_WRITE, &info);
        // This call counts single samples over all channels, not frames: one second of stereo at
        // 44100 is 88200.
        sf_write_short(out, samples.data.data(), sf_count_t(samples.data.size()));
        sf_close(out);
    }
    // Problems of parsing and of all sounds are gathered and told together at the end.
    for (auto& line : problems.lines()) std::cerr << line << '\n';
    return !problems.empty();
}
