#include "app/script/BattleStart.h"
#include "account/C_DataManager.h"
#include "battle/player/PlayerManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Bots.h"
#include "config/model/Dunecrest.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/rules/NamedBattle.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/packages/AssetBundleName.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "switchboard/C_UIManager.h"

namespace app {

using namespace game;
namespace fs = std::filesystem;

// As if the player had downloaded every package of this build.
static void linkPackages() {
    std::error_code there;
    for (auto& file : fs::directory_iterator(Folders::shipped().parent_path() / "downloads"))
        if (!file.path().has_extension())
            fs::create_symlink(fs::absolute(file.path()), Folders::writable() / file.path().filename(),
                               there);
}

static bool hasMap(const Text& map) {
    return fs::exists(Folders::writable() / AssetBundleName::Key(map).str());
}

std::string BattleStart::step() {
    if (chosen_) return PlayerManager::myPlayer ? "" : "the battle to load";
    if (!world().findObject("E_LMainMenu")) return "the main menu";
    // The menu fetches what battles read of the account: stars, quests, tickets.
    calmFrames_ = FutureBase::isBusy() ? 0 : calmFrames_ + 1;
    if (calmFrames_ < 5) return "the server's answers";
    linkPackages();
    choose();
    world().find<C_UIManager>()->ShowMatchMaking();
    chosen_ = true;
    return "the battle to load";
}

void BattleStart::choose() {
    auto& config = *ConfigDataHelper::data;
    const auto battle = NamedBattle::called(name_, config);
    auto& player = *Config::PlayerData;
    auto client = GameClient::Instance();
    player.CurrentDunecrestScore = battle.region();
    client->SetMyFightConfig(battle.mission, battle.place, battle.mode);
    auto level = client->myFightConfig = battle.level(config);
    if (battle.entry && !hasMap(level->MapName)) {  // a unit may be ready before the map where it first comes
        level->MapName = NamedBattle::called("mission-1", config).level(config)->MapName;
        level->FightRounds[0]->BotStatConfig[0]->HouseIndex = 0;
    }
    if (change_) change_(*level);
    if (!hasMap(level->MapName))
        throw Fault(name_ + " needs the map " + level->MapName.str() + ", which this build lacks");
    player.ChooseModeAndMap(battle.mode, battle.region(), level->MapName);
    player.Convert(C_DataManager::GetAccountData());
}

}
