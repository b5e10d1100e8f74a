#include "app/script/BattleStart.h"
#include "account/C_DataManager.h"
#include "battle/session/GameClient.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Bots.h"
#include "config/model/Dunecrest.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Versions.h"
#include "config/rules/Find.h"
#include "config/rules/NamedBattle.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/packages/AssetBundleName.h"
#include "framework/packages/MetaFileInfo.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "state/PackageCheck.h"
#include "state/queries/Loading.h"
#include "switchboard/C_UIManager.h"

namespace app {

using namespace game;
namespace fs = std::filesystem;

static void link(const fs::path& package) {
    std::error_code there;
    fs::create_symlink(fs::absolute(package), Folders::writable() / package.filename(), there);
}

// Links every package of this build but those of guns and turrets, as if the player had downloaded them.
static void linkPackages() {
    for (auto& file : fs::directory_iterator(Folders::shipped().parent_path() / "downloads"))
        if (!file.path().has_extension() && !file.path().filename().string().starts_with("fp_"))
            link(file.path());
}

// Of the packages of guns and turrets the player has those that the mission panel would fetch before this
// battle. So what the panel forgets is missing here, too.
static void linkGear(const Text& map) {
    auto downloaded = List<Ref<MetaFileInfo>>::empty();
    while (Text missing = PackageMissingForBattle(map, C_DataManager::GetAccountData(), downloaded)) {
        link(Folders::shipped().parent_path() / "downloads" / AssetBundleName::Key(missing).str());
        if (find(downloaded, &MetaFileInfo::Name, missing)) throw Fault("this build lacks " + missing.str());
        auto info = make<MetaFileInfo>();
        info->Name = missing;
        info->Version = ConfigDataHelper::GetMetaFile(missing)->Version;
        downloaded.add(info);
    }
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
    auto client = GameClient::Instance();
    player().CurrentDunecrestScore = battle.region();
    client->SetMyFightConfig(battle.mission, battle.place, battle.mode);
    auto level = client->myFightConfig = battle.level(config);
    if (battle.entry && !hasMap(level->MapName)) {  // a unit may be ready before the map where it first comes
        level->MapName = NamedBattle::called("mission-1", config).level(config)->MapName;
        level->FightRounds[0]->BotStatConfig[0]->HouseIndex = 0;
    }
    if (change_) change_(*level);
    if (!hasMap(level->MapName))
        throw Fault(name_ + " needs the map " + level->MapName.str() + ", which this build lacks");
    player().ChooseModeAndMap(battle.mode, battle.region(), level->MapName);
    linkGear(level->MapName);
    player().Convert(C_DataManager::GetAccountData());
}

}
