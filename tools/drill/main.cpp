// Plays one battle without a window, beside a server of its own. docs/battle.md tells more.
#include "config/rules/NamedBattle.h"
#include "config/settings/ServiceSettings.h"
#include "engine/files/Files.h"
#include "server/GameServer.h"
#include "state/Config.h"
#include "tools/drill/Drill.h"
#include <charconv>
#include <iostream>

namespace {

namespace fs = std::filesystem;
using core::Fault;

constexpr const char* usage = R"(drill list          the names of all battles
drill NAME          plays one; the last line of its output is the result, as JSON
  --seed N          of chance (1)
  --step SECONDS    of each frame (1/60)
  --idle            the player touches nothing
  --starting-gear   instead of what the mission recommends
  --pictures DIR    takes a picture every ten seconds, and one at the end
  --every SECONDS   or so often
  --size WxH        of the screen (1280x720)
  --until SECONDS   stops early; the result is "stopped"
  --measure         draws frames at the lowest quality, and tells what they cost in floors
It ends with 1 when the battle got stuck or an error was logged.
)";

template <class T> T positive(std::string_view text, T least) {
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size() || !(value >= least))
        throw Fault("\"" + std::string(text) + "\" is no fitting number");
    return value;
}

drill::Options readOptions(std::span<char*> words) {
    drill::Options o;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string word = words[i];
        auto value = [&] {
            return ++i < words.size() ? std::string_view(words[i]) : throw Fault(word + " needs a value");
        };
        if (word == "--seed")
            o.seed = positive<uint64_t>(value(), 0);
        else if (word == "--step")
            o.step = positive(value(), 0.0001);
        else if (word == "--every")
            o.every = positive(value(), 0.01);
        else if (word == "--until")
            o.until = positive(value(), 0.01);
        else if (word == "--pictures")
            o.pictures = value();
        else if (word == "--size") {
            const auto size = value();
            const size_t x = size.find('x');
            o.size = {positive(size.substr(0, x), 16), positive(size.substr(x + 1), 16)};
        } else if (word == "--idle")
            o.idle = true;
        else if (word == "--starting-gear")
            o.startingGear = true;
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

// The player's settings and downloads, for this run only.
struct DataFolder {
    DataFolder() {
        std::string name = fs::temp_directory_path() / "drill-XXXXXX";
        if (!mkdtemp(name.data())) throw Fault("there is no room for " + name);
        path = name;
    }
    ~DataFolder() {
        std::error_code ignored;
        fs::remove_all(path, ignored);
    }
    fs::path path;
};

drill::Booked booked(server::GameServer& server) {
    return server.between([](server::Store& store, auto&) {
        auto player = store.load(store.playersOf(game::Config::DeviceID.str()).at(0));
        return drill::Booked{bool(player->LastResult), player->LastCash, player->LastExp,
                             player->info().Cash};
    });
}

int play(const drill::Options& options, server::GameServer& server, const fs::path& data) {
    server.prepareAccountsFor(options.battle, options.startingGear);
    server.start();
    setenv("STONEPIKE_SERVER", server.address().c_str(), 1);
    app::Program program({.headless = true,
                          .fast = true,
                          .inStep = true,
                          .pictures = options.pictures.empty() ? data : options.pictures,
                          .seed = options.seed,
                          .step = options.step,
                          .scene = app::BattleStart::FirstScene});
    drill::Drill drill(options, program, [&] { return booked(server); });
    program.run([&] { return drill.step(); });
    std::cout << drill.line() << std::endl;
    return !drill.wentWell();
}

}

int main(int count, char** words) {
    drill::Options options;
    try {
        options = readOptions({words + 1, size_t(count - 1)});
    } catch (const Fault& fault) {
        std::cerr << fault.what() << "\n" << usage;
        return 2;
    }
    try {
        const auto built = fs::read_symlink("/proc/self/exe").parent_path().parent_path();
        DataFolder data;
        engine::Folders::set(built / "shipped", data.path);
        engine::Log::setSilent(true);
        game::ServiceSettings::read(built / "shipped/service.txt");
        auto& service = game::ServiceSettings::get();
        server::GameServer server({.content = built / "downloads",
                                   .accounts = ":memory:",
                                   .user = service.user,
                                   .password = service.password,
                                   .seed = options.seed});
        if (options.battle != "list") return play(options, server, data.path);
        server.between([](auto&, auto& config) {
            for (auto& battle : game::NamedBattle::all(config)) std::cout << battle.name << "\n";
        });
        return 0;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        return 2;
    }
}
