/*
 * Fills in references between the managers of a map and writes the outcome of its searches to the
 * log. The commands look up their managers by type through Needed and skip the step of one that is
 * missing, so the other steps still run.
 */
#include "battle/hud/MapSetup.h"
#include "battle/effects/BattleSounds.h"
#include "battle/hud/UIDunecrest.h"
#include "battle/hud/UIManager.h"
#include "battle/hud/UITutorial.h"
#include "battle/map/MapParts.h"
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/session/PlayerManager.h"
#include "engine/Log.h"
#include "engine/scene/World.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(MapSetup, OPERATION(SetupMapSniper), OPERATION(SetupMapDunecrest),
                   OPERATION(SerializeBotKilled));

// "Got NAME", or "NAME not found"
static void ReportSearch(const std::string& name, bool found) {
    found ? Log::info("Get" + name + " done!") : Log::error("Không tìm thấy " + name + " để setup!");
}

// A null result has already been logged when it is returned, so callers just skip their step.
template <class T> static Ref<T> Needed(const char* name) {
    auto found = world().find<T>();
    if (!found) ReportSearch(name, false);
    return found;
}

void MapSetup::SetupMapSniper() {
    if (auto map = Needed<MapManager>("MapManager")) {
        map->GetHouseLightning();
        ReportSearch("HouseLightning", true);
    }
    // The search is the call itself: what GetTutorialManager returns is read as found or not
    // found.
    if (auto player = Needed<PlayerManager>("PlayerManager"))
        ReportSearch("TutorialManager", player->GetTutorialManager());
}

void MapSetup::SetupMapDunecrest() {
    if (auto mode = Needed<ModeDunecrestManager>("ModeDunecrestManager")) mode->Setup();
    if (auto bar = Needed<UIDunecrest>("UIDunecrest")) ReportSearch("NapalmStrike", bar->GetNapalmStrike());
    if (auto hud = Needed<UIManager>("UIManager")) {
        // The HUD's reference is replaced even when no tutorial is found, and is null then; that
        // case is not logged.
        hud->UITutorial = world().find<UITutorial>(true);
        if (hud->UITutorial) hud->UITutorial->EditorFindProperties();
    }
    if (auto music = Needed<UIMusic>("UIMusic")) music->SetupAudioSources();
}

void MapSetup::SerializeBotKilled() {
    if (auto mode = Needed<ModeDunecrestManager>("ModeDunecrestManager")) mode->SerializeBotKilled();
}

}
