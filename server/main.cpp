/*
 * Reads the command line, prepares the process and runs the server until SIGTERM or SIGINT comes.
 * The order counts: open files and memory are settled and the signals blocked before the server
 * starts its threads. After that the main thread only waits for a signal and stops the server. It
 * returns 0 after a normal end or --help, 2 for a wrong command line and 1 when settings or server
 * throw.
 */
#include "config/settings/ServiceSettings.h"
#include "server/GameServer.h"
#include <charconv>
#include <csignal>
#include <iostream>
#include <malloc.h>
#include <sys/resource.h>

static const char* const help =
    R"(The game server: keeps accounts and hands out data files. It listens on this machine only (docs/server.md tells
how friends join). Ends by SIGTERM or Ctrl-C.
  --port N        listen there; 0 takes a free port (default: that of the settings)
  --data FILE     accounts (default: accounts.db)
  --config DIR    data files and packages of the game (default: what the build made)
  --settings FILE port, and password of the data files (default: those of the game)
  --no-tutorial   new players begin behind the tutorial
  --control       misbehave on request: POST /control?operation=BuyWeapon&trouble=empty
                  (server/Troubles.h lists the troubles)
)";

// The whole text must be a number from 0 to 65535: "8460x", "" and "70000" are all refused, the
// first because from_chars stops before the end.
static int portOf(const std::string& text) {
    int port = -1;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    if (error != std::errc() || end != text.data() + text.size() || port < 0 || port > 65535)
        throw std::runtime_error("\"" + text + "\" is no port");
    return port;
}

// http://127.0.0.1:8460/: 8460
static std::string portIn(const std::string& address) {
    // Without a colon rfind gives npos, and adding 1 makes it 0, so a bare "8460" is taken whole.
    // Without a slash the rest of the text is the port.
    size_t start = address.rfind(':') + 1;
    return address.substr(start, address.find('/', start) - start);
}

// Each connection is one. Most shells allow a program a thousand, and many more if it asks.
static void allowManyOpenFiles() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    // A process may raise its soft limit up to the hard one without privileges. If that fails, the
    // old limit stays and the server runs with fewer connections.
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

// Calls take turns, so one heap serves all threads. It keeps what it has: else each call to a large account
// fetches megabytes from the system anew, which takes longer than the call itself.
static void keepMemory() {
    constexpr int Kept = 32 << 20;
    mallopt(M_ARENA_MAX, 1);
    mallopt(M_MMAP_THRESHOLD, Kept);
    mallopt(M_TRIM_THRESHOLD, Kept);
}

int main(int count, char** words) {
    // Two levels above the program: /game/bin/server gives /game, whatever the working directory
    // is. The accounts, in contrast, lie in the working directory by default.
    auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
    server::GameServer::Options options{
        .content = folder / "downloads", .accounts = "accounts.db", .hasRivals = true};
    std::string settings = folder / "shipped/service.txt", port;
    std::map<std::string_view, std::function<void(const char*)>> takes = {
        {"--port", [&](const char* value) { port = value; }},
        {"--data", [&](const char* value) { options.accounts = value; }},
        {"--config", [&](const char* value) { options.content = value; }},
        {"--settings", [&](const char* value) { settings = value; }}};
    // An option takes the next word as its value, whatever it is. The port stays text until the
    // settings are read.
    for (int i = 1; i < count; ++i) {
        std::string_view word = words[i];
        auto option = takes.find(word);
        if (word == "--control")
            options.takesTroubles = true;
        else if (word == "--no-tutorial")
            options.skipsTutorial = true;
        else if (option != takes.end() && i + 1 < count)
            option->second(words[++i]);
        else if (word == "--help") {
            std::cout << help;
            return 0;
        } else {
            std::cerr << word
                      << (option == takes.end() ? ": there is no such option" : ": its value is missing")
                      << " (--help lists them)\n";
            return 2;
        }
    }

    // Before the server is made, because a Hub derives its number of listeners from this limit.
    allowManyOpenFiles();
    keepMemory();
    // Blocked here and so in every thread that follows: the main thread waits for them.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGTERM);
    sigaddset(&ends, SIGINT);
    // A signal that comes while the server is still starting stays pending, and sigwait then takes
    // it at once.
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    try {
        game::ServiceSettings::read(settings);
        auto& service = game::ServiceSettings::get();
        options.user = service.user;
        options.password = service.password;
        options.port = portOf(port.empty() ? portIn(service.address) : port);
        server::GameServer server(options);
        server.start();
        // endl flushes, so a program that reads this through a pipe learns at once that the server
        // is ready.
        std::cout << "ready at " << server.address() << std::endl;
        int signal;
        sigwait(&ends, &signal);
        server.stop();
        std::cout << "ended" << std::endl;
    } catch (const std::exception& e) {
        std::cerr << e.what() << '\n';
        return 1;
    }
}
