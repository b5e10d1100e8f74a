/*
 * Turns the command line into Options by way of one table, whose rows hold an option's name, its
 * argument, its help and the function that stores the value. `read` looks each argument up there
 * and lets the row set its field, while `usage` prints the same rows, so a new option needs only a
 * new row. Whatever does not fit ends in a Fault.
 */
#include "app/Options.h"
#include "core/Fault.h"
#include <charconv>

namespace app {

using core::Fault;

namespace {

// The whole text must be the number: "12x" stops after 12, short of the end, and throws. An empty
// text, a leading space or a value too large for T throws as well.
template <class T> T number(const std::string& option, std::string_view text) {
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size())
        throw Fault(option + " needs a number, not \"" + std::string(text) + "\"");
    return value;
}

struct Row {
    const char* name;
    const char* argument;  // null for a switch
    const char* help;
    // Gets the option's name too, for the message when the value is no good.
    void (*set)(Options&, const std::string& name, const std::string& argument);
};

constexpr Row rows[] = {
    {"--headless", nullptr, "run without a window; only the pictures that a script takes are drawn",
     [](Options& o, auto&, auto&) { o.headless = true; }},
    {"--script", "FILE", "play by this script; the game ends with it",
     [](Options& o, auto&, auto& value) { o.script = value; }},
    {"--from", "N", "go on with the command N of the script; 0 is the first",
     [](Options& o, auto& name, auto& value) { o.firstCommand = number<size_t>(name, value); }},
    {"--pictures", "DIR", "where the pictures of a script go (out)",
     [](Options& o, auto&, auto& value) { o.pictures = value; }},
    {"--sound", "FILE", "write what would be heard into this WAV file",
     [](Options& o, auto&, auto& value) { o.sound = value; }},
    {"--seed", "N", "start the random numbers here, so that a run can be repeated",
     [](Options& o, auto& name, auto& value) { o.seed = number<uint64_t>(name, value); }},
    {"--step", "SECONDS", "each frame takes exactly so long",
     [](Options& o, auto& name, auto& value) {
         o.step = number<double>(name, value);
         // Asked this way round, the test also turns away "nan", which from_chars accepts and
         // which fails every comparison.
         if (!(o.step > 0 && o.step <= 1)) throw Fault(name + " needs more than 0 and at most 1 second");
     }},
    {"--fast", nullptr, "do not wait for the clock between frames",
     [](Options& o, auto&, auto&) { o.fast = true; }},
    {"--scene", "NAME", "start with this scene", [](Options& o, auto&, auto& value) { o.scene = value; }},
    {"--help", nullptr, "show this", [](Options& o, auto&, auto&) { o.help = true; }},
};

}

Options Options::read(std::span<const char* const> arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        std::string name = arguments[i];
        // Only the exact name matches, so "--seed=5" is unknown; the value has to be the next
        // argument.
        auto row = std::find_if(std::begin(rows), std::end(rows), [&](auto& r) { return name == r.name; });
        if (row == std::end(rows)) throw Fault("there is no option " + name);
        // The step to the value happens only for a row with an argument, and the loop then goes on
        // behind it. The value may look like an option itself: after "--scene", "--fast" is a
        // scene name.
        if (row->argument && ++i == arguments.size()) throw Fault(name + " needs " + row->argument);
        row->set(options, name, row->argument ? arguments[i] : "");
    }
    // Frames without a clock need a length of their own.
    if (options.fast && options.step == 0) options.step = 1 / 60.;
    return options;
}

std::string Options::usage() {
    std::string text = "Usage: ./play [options]\n";
    for (auto& row : rows) {
        std::string left =
            std::string("  ") + row.name + (row.argument ? std::string(" ") + row.argument : "");
        // The help starts in column 20: "  --seed N" has 10 characters and gets 10 spaces. A
        // longer left side still keeps one space.
        left.resize(std::max<size_t>(left.size() + 1, 20), ' ');
        text += left + row.help + "\n";
    }
    return text;
}

}
