// From the end of a battle to the next one, to the same again, or to the menus.
#include "battle/results/BattleEndScreen.h"
#include "account/C_DataManager.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/GameClient.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Common.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/scene/World.h"
#include "framework/packages/MapScene.h"
#include "services/StonepikeAnalytics.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/PackageCheck.h"
#include "state/queries/Dunecrest.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/ResultTexts.h"
#include "text/ScreenTexts.h"

namespace game {

constexpr float SecondsBetweenClicks = 2;

void BattleEndScreen::NextMatchClick() { Click(&BattleEndScreen::StartNextMatch, true); }
void BattleEndScreen::RematchClick() { Click(&BattleEndScreen::StartRematch, true); }
void BattleEndScreen::MainMenuClick() { Click(&BattleEndScreen::ReturnToMenu, false); }

// Two guards are needed: isWaiting_ covers the wait for a report, which may take longer than two
// seconds, and timeClick_ the time after a way was taken.
void BattleEndScreen::Click(Way way, bool costsEnergy) {
    if (!isWaiting_ && world().time() - timeClick_ >= SecondsBetweenClicks)
        startRoutine(AfterReport(way, costsEnergy));
}

// Every way changes what the answer to the report is booked by, and that answer tells how much energy is
// left: it comes first. Who leaves without it is asked, and gets his pay later.
Routine BattleEndScreen::AfterReport(Way way, bool costsEnergy) {
    // Held locally, so that the wait and the popup's answer concern the same report even if
    // Config::PlayerStats is replaced meanwhile.
    auto report = Config::PlayerStats;
    if (report && (report->IsSending() || report->sendError)) {
        isWaiting_ = true;
        popups->ShowLoading();
        // A failed report gets one more attempt before the player is asked whether to leave
        // without it.
        if (report->sendError) report->PlayerDead(nullptr, nullptr);
        co_await nextFrame();
        co_await nextFrame();  // by now the dispatcher has sent it
        co_await until([&] { return !report->IsSending(); });
        popups->HideLoading();
        isWaiting_ = false;
    }
    if (!report || !report->sendError) co_return Go(way, costsEnergy);
    popups->ShowPopupConfirmWithAction(ResultContent::LeaveUnpaid(),
                                       [self = Ref(this), way, costsEnergy, report] {
                                           // The popup may be answered after the screen has gone.
                                           // Otherwise the report is handed over first, since the
                                           // way taken next leaves this scene.
                                           if (!self) return;
                                           report->LeaveUnsent();
                                           self->Go(way, costsEnergy);
                                       });
}

void BattleEndScreen::Go(Way way, bool costsEnergy) {
    int needed = 0;
    // CheckEnergy gives the missing amount through needed; a refusal that leaves it at 0 doesn't
    // stop the player. Returning here, before timeClick_ is set, lets him click again at once.
    if (costsEnergy && !player().CheckEnergy(needed) && needed != 0) return OnTooLittleEnergy(needed);
    timeClick_ = world().time();
    StonepikeAnalytics::GameEnd(true);
    // If the way fails, the menus are loaded, so the player isn't left on a screen that he can't
    // get out of.
    if (!guarded("leaving the battle", [&] { (this->*way)(); })) LoadMenu();
}

void BattleEndScreen::LoadMenu() { DestroyAndLoadScene("scene_Feature"); }

// Listens for the time-out of the loading overlay, as set in onActivated, so it is static and uses
// nothing of the screen.
void BattleEndScreen::LeaveForMenu() {
    if (Config::PlayerStats) Config::PlayerStats->LeaveUnsent();
    LoadMenu();
}

// A null scene only resets the player's state. LoadBattle uses this, as it loads its map by
// itself.
void BattleEndScreen::DestroyAndLoadScene(const Text& scene) {
    PlayerManager::myPlayer = nullptr;
    player().CurrentWeaponIndex = 0;
    if (scene) Assets::get().loadScene(scene);
}

void BattleEndScreen::ReturnToMenu() {
    popups->ShowLoading();
    BeforeMenu();
    LoadMenu();
}

// Asks by the mission that GameClient holds at the moment, so the ways that choose a new fight
// call it after SetMyFightConfig.
static void recallStars() {
    player().CurrentDunecrestStar =
        C_DataManager::GetCurrentDunecrestStar(GameClient::Instance()->GetDunecrestId());
}

void BattleEndScreen::StartRematch() {
    popups->ShowLoading();
    BeforeRematch();
    recallStars();
    player().CalculateBzkAmmo();
    DestroyAndLoadScene(world().sceneName());
}

// False only when the current mission is at its end and no mission is configured at the next
// score.
bool BattleEndScreen::HasNextMatch() const {
    return !C_DataManager::CheckEndMap(ConfigDataHelper::GetDunecrestConfigByScore(CurrentDCScore)) ||
           ConfigDataHelper::GetDunecrestConfigByScore(CurrentDCScore + 1);
}

void BattleEndScreen::StartNextMatch() {
    player().CalculateBzkAmmo();
    auto mission = ConfigDataHelper::GetDunecrestConfigByScore(CurrentDCScore);
    // True means that this mission is finished. Otherwise the next level is now set, and loading
    // the same scene again starts it.
    bool isComplete = GameClient::Instance()->SetMyFightConfig(mission, NextLevel(), ModeType::DeathMatchPVE);
    if (isComplete) return StartNextMission();
    recallStars();
    DestroyAndLoadScene(world().sceneName());
}

void BattleEndScreen::StartNextMission() {
    auto next = ConfigDataHelper::GetDunecrestConfigByScore(CurrentDCScore + 1);
    if (!next) return LoadMenu();
    auto& fight = next->FightConfig;
    if (fight && fight->RequiredLevel && fight->Range && player().AccountLevel < fight->Range->Min)
        return popups->ShowPopupConfirmWithAction(
            Format(UITextContent::RequiresLevel(), translate(fight->Name), fight->Range->Min), LoadMenu);

    // Raised only after the level check, so a player who is turned away keeps his mission. Both
    // scores get the new value: from 4, both become 5.
    player().CurrentDunecrestScore = ++CurrentDCScore;
    auto client = GameClient::Instance();
    client->SetMyFightConfig(next, -1, ModeType::DeathMatchPVE);
    recallStars();
    Text map = client->GetMapNameFromFightLevels();
    // The current map needs neither a choice of mode nor a download, only a fresh load of its
    // scene.
    if (map == world().sceneName()) return DestroyAndLoadScene(map);
    player().ChooseModeAndMap(ModeType::Dunecrest, 0, map);
    // The package check, the download and loadMap take the name in lower case, while the
    // comparison with the scene above uses it as it stands.
    if (!NeedsDownload(toLower(map), popups->GetFileInfos())) return LoadBattle(map);
    popups->ShowDownloadAssetBundle(toLower(map), [self = Ref(this), map] {
        if (self) self->LoadBattle(map);
    });
}

// Without the map, the busy overlay's time runs out and leads to the menus.
void BattleEndScreen::LoadBattle(Text map) {
    popups->ShowLoading();
    DestroyAndLoadScene(nullptr);
    if (auto scene = loadMap(toLower(map)))
        scene->allowActivation(true);
    else
        Log::error(("Map error 1 " + map).view());
}

}
