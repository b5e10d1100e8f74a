#pragma once
#include "server/GameServer.h"

// The game server in this process, with a small configuration of its own (config.json) and fresh accounts.
class TestServer {
public:
    explicit TestServer(bool hasRivals = false);
    ~TestServer();
    server::GameServer* operator->() { return server_.get(); }
    const std::filesystem::path& folder() const { return folder_; }  // for files of the test, too
    // Stops it and opens the same accounts again, at the same port.
    void restart();

    static constexpr const char *user = "Stonepike", *password = "open sesame";

private:
    bool hasRivals_;
    std::filesystem::path folder_;
    std::unique_ptr<server::GameServer> server_;
};

// A bare connection to a server of this machine.
int lineTo(int port);

// While one lives, tests take the configuration that the game ships with, but for the tutorial.
struct ShippedConfiguration {
    ShippedConfiguration() { used = true; }
    ~ShippedConfiguration() { used = false; }
    static inline bool used = false;
};
game::Ref<game::GameConfig> testConfig();
// A folder of data files as the game downloads them.
void writeTestContent(const std::filesystem::path& folder);
