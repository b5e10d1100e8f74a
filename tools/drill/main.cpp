// Plays one battle without a window, beside a server of its own. docs/battle.md tells more.
#include "config/rules/NamedBattle.h"
#include "server/GameServer.h"
#include "tools/drill/Career.h"
#include <charconv>
#include <iostream>

namespace {

using core::Fault;

constexpr const char* usage = R"(drill list          the names of all battles
drill career        one account plays all missions and guardians, and buys its gear from what it wins
drill NAME          plays one; the last line of its output is the result, as JSON
  --seed N          of chance (1)
  --seeds N         plays it so many times in this process, with rising seeds; a line for each
  --step SECONDS    of each frame (1/60)
  --idle            the player touches nothing
  --starting-gear   instead of what the mission recommends
  --upgrades N      its gear has so many percent of its upgrades (0)
  --pictures DIR    takes a picture every ten seconds, and one at the end
  --every SECONDS   or so often
  --from SECONDS    from then on
  --sound FILE      writes what would be heard into a WAV file
  --size WxH        of the screen (1280x720)
  --until SECONDS   stops early; the result is "stopped"
  --measure         draws frames at the lowest quality, and tells what they cost in floors
It ends with 1 when the battle got stuck or an error was logged.
)";

// The type of the result follows least: 1 reads an int, 0.0001 a double. Where the two differ, as
// for the seed, it is named in the call.
template <class T> T positive(std::string_view text, T least) {
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text has to be a number, so "12x" is refused. The comparison is negated so that
    // "nan", which is not at least anything, is refused as well.
    if (error != std::errc() || end != text.data() + text.size() || !(value >= least))
        throw Fault("\"" + std::string(text) + "\" is no fitting number");
    return value;
}

// A word that is no option becomes the battle, and a second such word is an error. "list" and
// "career" come in this way too; main tells them apart.
drill::Options readOptions(std::span<char*> words) {
    drill::Options o;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string word = words[i];
        // Moves i on to the value, so the loop does not take it for an option afterwards. word is
        // a copy made before, so the message still names the option.
        auto value = [&] {
            return ++i < words.size() ? std::string_view(words[i]) : throw Fault(word + " needs a value");
        };
        if (word == "--seed")
            o.seed = positive<uint64_t>(value(), 0);
        else if (word == "--seeds")
            o.seeds = positive(value(), 1);
        else if (word == "--step")
            o.step = positive(value(), 0.0001);
        else if (word == "--every")
            o.every = positive(value(), 0.01);
        else if (word == "--from")
            o.from = positive(value(), 0.01);
        else if (word == "--until")
            o.until = positive(value(), 0.01);
        else if (word == "--pictures")
            o.pictures = value();
        else if (word == "--sound")
            o.sound = value();
        else if (word == "--size") {
            const auto size = value();
            const size_t x = size.find('x');
            // "800x600" has its x at 3 and gives 800 and 600; neither side may be below 16.
            o.size = {positive(size.substr(0, x), 16), positive(size.substr(x + 1), 16)};
        } else if (word == "--idle")
            o.idle = true;
        else if (word == "--starting-gear")
            o.gear.recommended = false;
        else if (word == "--upgrades")
            o.gear.upgrades = std::min(positive(value(), 0), 100);
        else if (word == "--measure")
            o.measure = true;
        else if (word.starts_with("-") || !o.battle.empty())
            throw Fault(word + ": there is no such option");
        else
            o.battle = word;
    }
    if (o.battle.empty()) throw Fault("which battle?");
    return o;
}

// Models are built only for the first, which takes longer than a battle.
bool playSeeds(drill::Options options) {
    // A failure stays in here through the &= below, but the remaining seeds are still played.
    bool wentWell = true;
    // Seed 5 with three seeds plays 5, 6 and 7. The options are a copy, so the caller's seed
    // stays.
    for (int played = 0; played < options.seeds; ++played, ++options.seed) {
        // Each seed gets a server, an account and a folder of its own, so nothing carries over
        // from one battle to the next. The range is declared before the drill, which keeps a
        // reference to it, and so is destroyed after it.
        drill::Range range(options.seed);
        drill::Drill drill(options, range);
        drill.run();
        // endl flushes, so each result can be read while the next battle is still running.
        std::cout << drill.line() << std::endl;
        wentWell &= drill.wentWell();
    }
    return wentWell;
}

}

// Ends with 0 when all went well, 1 when a battle or the career did not, and 2 when the command
// line was wrong or an exception ended the run.
int main(int count, char** words) {
    drill::Options options;
    try {
        options = readOptions({words + 1, size_t(count - 1)});
    } catch (const Fault& fault) {
        // Only a bad command line brings the usage; failures further down print just their
        // message.
        std::cerr << fault.what() << "\n" << usage;
        return 2;
    }
    try {
        engine::Log::setSilent(true);
        if (options.battle != "list" && options.battle != "career") return !playSeeds(options);
        drill::Range range(options.seed);
        // The names come from the configuration of the server, so a range is needed even here, but
        // startGame is not called and no game begins.
        if (options.battle == "list") {
            range.server().between([](auto&, auto& config) {
                for (auto& battle : game::NamedBattle::all(config)) std::cout << battle.name << "\n";
            });
            return 0;
        }
        drill::Career career(options, range);
        const bool wentWell = career.run();
        std::cout << career.line() << std::endl;
        return !wentWell;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        return 2;
    }
}
