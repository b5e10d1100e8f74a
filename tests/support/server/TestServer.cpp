/*
 * Builds what a test needs to run a real game server: a configuration, a folder of encoded data
 * files, and the server on top of them. The constructor makes the folder, fills it and leaves the
 * start to restart, which also serves later restarts over the same files.
 */
#include "tests/support/server/TestServer.h"
#include "config/content/DataFiles.h"
#include "config/model/Battle.h"
#include "config/model/Features.h"
#include "config/model/Versions.h"
#include <arpa/inet.h>
#include <fstream>
#include <sstream>
#include <unistd.h>

using namespace game;

static void write(const std::filesystem::path& file, const std::string& bytes) {
    std::ofstream(file, std::ios::binary) << bytes;
}

Ref<GameConfig> testConfig() {
    core::Problems problems;
    if (ShippedConfiguration::used) {
        auto config = readConfigFolder("content/config", problems);
        config->FeatureConfig->NotUseTutorial = true;
        return config;
    }
    std::stringstream text;
    text << std::ifstream("tests/support/server/config.json").rdbuf();
    return codec::fromJson<GameConfig>(text.str());
}

void writeTestContent(const std::filesystem::path& folder) {
    auto config = testConfig();
    auto battle = make<GameConfig>();
    // The swap puts the real BattleConfig into battle_data and leaves shared_data with that of a
    // fresh GameConfig.
    std::swap(battle->BattleConfig, config->BattleConfig);
    write(folder / "shared_data.bytes", codec::encode(config));
    write(folder / "battle_data.bytes", codec::encode(battle));
    auto manifest = make<MetaFileCollection>();
    manifest->Version = "7";
    manifest->MetaFiles = List<Ref<MetaFile>>::empty();
    write(folder / "meta_collection.bytes", codec::encode(manifest));
}

int lineTo(int port) {
    int line = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in server{AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}};
    if (connect(line, reinterpret_cast<sockaddr*>(&server), sizeof server))
        throw std::runtime_error("no connection");
    return line;
}

TestServer::TestServer(bool hasRivals) : hasRivals_(hasRivals) {
    // mkdtemp writes the unique ending over the X's, so it needs a string that can be changed.
    std::string name = std::filesystem::temp_directory_path() / "stonepike-XXXXXX";
    folder_ = mkdtemp(name.data());
    writeTestContent(folder_);
    restart();
}

void TestServer::restart() {
    // The port is read while the old server still exists; at the first start it is 0.
    int port = server_ ? server_->port() : 0;
    // The old server must be gone before the next one is built, as both use accounts.db and the
    // same port.
    server_.reset();
    server_.reset(new server::GameServer({.content = folder_,
                                          .accounts = folder_ / "accounts.db",
                                          .port = port,
                                          .user = user,
                                          .password = password,
                                          .hasRivals = hasRivals_,
                                          .seed = 1}));
    server_->start();
}

TestServer::~TestServer() {
    server_.reset();
    std::filesystem::remove_all(folder_);
}
