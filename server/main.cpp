#include "config/settings/ServiceSettings.h"
#include "server/GameServer.h"
#include <csignal>
#include <iostream>

static const char* const help =
    R"(The game server: keeps accounts and hands out data files. Ends by SIGTERM or Ctrl-C.
  --port N        listen there; 0 takes a free port (default: that of the settings)
  --data FILE     accounts (default: accounts.db)
  --config DIR    data files and packages of the game (default: the folder downloads beside that of this program)
  --settings FILE address, and password of the data files (default: content/service.txt)
  --control       take troubles over HTTP: POST /control?operation=BuyWeapon&trouble=empty
)";

static int portIn(const std::string& address) {
    size_t colon = address.rfind(':');
    return colon == std::string::npos ? 0 : std::atoi(address.c_str() + colon + 1);
}

int main(int count, char** words) {
    auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
    server::GameServer::Options options{.content = folder / "downloads", .accounts = "accounts.db"};
    std::string settings = "content/service.txt", port;
    std::map<std::string_view, std::function<void(const char*)>> takes = {
        {"--port", [&](const char* value) { port = value; }},
        {"--data", [&](const char* value) { options.accounts = value; }},
        {"--config", [&](const char* value) { options.content = value; }},
        {"--settings", [&](const char* value) { settings = value; }}};
    for (int i = 1; i < count; ++i) {
        std::string_view word = words[i];
        auto option = takes.find(word);
        if (word == "--control")
            options.takesTroubles = true;
        else if (option != takes.end() && i + 1 < count)
            option->second(words[++i]);
        else {
            std::cout << help;
            return word == "--help" ? 0 : 2;
        }
    }

    // Blocked here and so in every thread that follows: the main thread waits for them.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGTERM);
    sigaddset(&ends, SIGINT);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    try {
        game::ServiceSettings::read(settings);
        auto& service = game::ServiceSettings::get();
        options.user = service.user;
        options.password = service.password;
        options.port = port.empty() ? portIn(service.address) : std::stoi(port);
        server::GameServer server(options);
        server.start();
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
