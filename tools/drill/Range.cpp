/*
 * Runs one server and, one after another, games that talk to it, all in this process. The
 * constructor builds the server and a temporary data folder; the first startGame prepares the
 * account and starts the server, and each call replaces the running game by a fresh one. account
 * and booked then read what the server holds for this device.
 */
#include "tools/drill/Range.h"
#include "account/C_DataManager.h"
#include "app/script/BattleStart.h"
#include "battle/session/InfoExtensions.h"
#include "config/settings/ServiceSettings.h"
#include "engine/files/Files.h"
#include "net/api/C_ApiManager.h"
#include "server/GameServer.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"

namespace drill {

using namespace game;
namespace fs = std::filesystem;

// What an earlier game of this process has left.
static void forgetThePlayer() {
    // These statics outlive a Program, so they are reset after the old game has closed and before
    // the next one is made, which would otherwise begin with the last player's data.
    C_DataManager::ClearStaticData();
    C_ApiManager::accessToken = C_ApiManager::sharedToken = nullptr;
    Config::IsPlayed = Config::IsBattle = false;
    Config::AccountID = "";
    Config::PlayerData = make<ExtendedPlayerData>();
    InfoExtensions::CustomProperties().clear();
    InfoExtensions::protectedTime = 0;
}

Range::Range(uint64_t seed) : seed_(seed) {
    // The link leads to the binary, and its folder's parent is the base: /a/out/bin/drill gives
    // /a/out, where shipped and downloads must lie.
    const auto built = fs::read_symlink("/proc/self/exe").parent_path().parent_path();
    ServiceSettings::read(built / "shipped/service.txt");
    auto& service = ServiceSettings::get();
    server_ = std::make_unique<server::GameServer>(server::GameServer::Options{.content = built / "downloads",
                                                                               .accounts = ":memory:",
                                                                               .user = service.user,
                                                                               .password = service.password,
                                                                               .skipsTutorial = true,
                                                                               .seed = seed});
    std::string name = fs::temp_directory_path() / "drill-XXXXXX";
    // mkdtemp writes the real name over the six X in place, so name is the finished folder from
    // here on.
    if (!mkdtemp(name.data())) throw Fault("there is no room for " + name);
    Folders::set(built / "shipped", folder_ = name);
}

Range::~Range() {
    // The game goes first, while its server still exists, and the folder last, when neither uses
    // it. The error code keeps a failed removal from throwing out of the destructor.
    program_.reset();
    server_.reset();
    std::error_code ignored;
    fs::remove_all(folder_, ignored);
}

app::Program& Range::startGame(const std::string& battle, server::Gear gear, double step,
                               const fs::path& pictures, const fs::path& sound) {
    // No program exists only before the first game, so this happens once; later games find the
    // account as the earlier ones left it.
    if (!program_) {
        server_->prepareAccountsFor(battle, gear);
        server_->start();
    }
    // Assigning alone would build the new game while the old one still ran, and the statics would
    // be cleared under it.
    program_.reset();
    setenv("STONEPIKE_SERVER", server_->address().c_str(), 1);
    forgetThePlayer();
    program_ = std::make_unique<app::Program>(app::Options{.headless = true,
                                                           .fast = true,
                                                           .inStep = inStep,
                                                           .pictures = pictures.empty() ? folder_ : pictures,
                                                           .sound = sound,
                                                           .seed = seed_,
                                                           .step = step,
                                                           .scene = app::BattleStart::FirstScene});
    program_->begin();
    return *program_;
}

Ref<server::Player> Range::account() {
    return server_->between([](server::Store& store, auto&) {
        return store.load(store.playersOf(Config::DeviceID.str()).at(0));
    });
}

Range::Booked Range::booked() {
    auto player = account();
    return {bool(player->LastResult), player->LastCash, player->LastExp, player->info().Cash};
}

}
