// Data of the menus, and a battle, for a start that wants them sooner than the menus do.
#include "screens/startup/C_DownloadData.h"
#include "battle/session/GameClient.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Friends.h"
#include "config/model/api/Rewards.h"
#include "config/model/api/Supplies.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/thread/Future.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "framework/dispatch/Steps.h"
#include "framework/packages/MapScene.h"
#include "state/ExtendedPlayerData.h"
#include "state/FirstBattle.h"
#include "state/queries/Dunecrest.h"
#include "text/LoadingTexts.h"

namespace game {

// False when the question could not be put.
template <class F>
bool C_DownloadData::fetchAhead(F question, bool C_DownloadData::* done, const char* step,
                                const char* failedStep) {
    // Runs for success and failure alike: done means answered, not passed. A null done marks a
    // request that has no flag to set. The names are kept as bare pointers until the answer comes,
    // so callers have to pass string literals.
    auto record = [=, self = Ref<C_DownloadData>(this)](const char* name, bool passed) {
        if (self && done) self.get()->*done = true;
        recordStep(Text("C_DownloadData_") + name, passed, Keep::Always);
    };
    // True says just that the request is under way. If starting it fails, the result is false and
    // neither callback sets the flag, so the caller must not wait for it.
    return guarded(step, [&] {
        startFuture([question, in = SocketI] {
            return question(*in);
        })->onSuccess([=] {
              // Without a failedStep, both outcomes are recorded under the same name and differ in
              // the passed value.
              record(step, true);
          })->onError([=] { record(failedStep ? failedStep : step, false); });
    });
}

using In = SocketI_DownloadData;
using Out = C_DownloadData;

// The requests below differ in the call, the flag and the recorded name. Where the flag is
// nullptr, the outcome can be seen in the records alone.
bool Out::GetLeaderboardWorld() {
    return fetchAhead([](In& in) { return in.GetLeaderboardWorld->Call(0); }, nullptr, "GetLeaderboardWorld");
}
bool Out::GetMailNews() {
    return fetchAhead([](In& in) { return in.GetMailNews->Call(); }, &Out::isGetMailNewsDone, "GetMailNews");
}
bool Out::GetMailRewards() {
    return fetchAhead([](In& in) { return in.GetMailRewards->Call(); }, &Out::isGetMailRewardsDone,
                      "GetMailReward");
}
bool Out::GetMailPurchases() {
    return fetchAhead([](In& in) { return in.GetMailPurchases->Call(); }, nullptr, "GetMailPurchase");
}
bool Out::GetProfile() {
    // Success and failure have separate names here, unlike in the other requests.
    return fetchAhead([](In& in) { return in.GetProfile->Call(); }, &Out::isGetProfileDone,
                      "OnGetProfileSuccess", "OnGetProfileError");
}
bool Out::GetFriend() {
    return fetchAhead([](In& in) { return in.GetFriend->Call(nullptr); }, nullptr, "GetFriend");
}
bool Out::GetDailyQuest() {
    return fetchAhead([](In& in) { return in.GetDailyQuest->Call(); }, nullptr, "GetDailyQuest");
}
bool Out::GetMainQuest() {
    return fetchAhead([](In& in) { return in.GetMainQuest->Call(); }, nullptr, "GetMainQuest");
}
bool Out::GetPlayerOffer() {
    return fetchAhead([](In& in) { return in.GetPlayerOffer->Call(); }, &Out::isGetPlayerOfferDone,
                      "GetPlayerOffer");
}
bool Out::GetEnergy() {
    return fetchAhead([](In& in) { return in.GetEnergy->Call(false); }, &Out::isGetEnergyDone, "GetEnergy");
}
bool Out::GetTicket() {
    return fetchAhead([](In& in) { return in.GetTicket->Call(); }, &Out::isGetTicketDone, "GetTicket");
}
bool Out::GetChest() {
    return fetchAhead([](In& in) { return in.GetChest->Call(); }, &Out::isGetChestDone, "GetChest");
}
bool Out::GetDailyGift() {
    return fetchAhead([](In& in) { return in.GetDailyGift->Call(); }, &Out::isGetDailyGiftDone,
                      "GetDailyGift");
}
bool Out::UpdateRegion() {
    return fetchAhead([](In& in) { return in.UpdateRegion->Call(); }, &Out::isUpdateRegion, "UpdateRegion");
}

void C_DownloadData::HandleInitIAPProducAsync() {
    // Holds SocketO itself and touches no field of the component, so the callbacks need no check
    // whether the screen is still open.
    startFuture([out = SocketO] {
        tell(out->InitIAPProduct);
    })->onSuccess([] {
          recordStep("C_DownloadDatan_InitIAPProductAsync", true);
      })->onError([] { recordStep("C_DownloadData_InitIAPProductAsync", false); });
}

// ---- straight into a battle

Text C_DownloadData::chooseBattle() {
    // Depends on isTutorial and isJoinBattle, so takeAccount must have run before. The result is
    // the map's name, or empty if neither flag is set.
    auto account = SocketI->GetAccount->Call()->Data;
    int place = object()->siblingIndex();
    if (isTutorial) {
        FirstBattle::Choose(ModeType::Tutorial, place, account);
        return player().MapName;
    }
    if (!isJoinBattle) return "";
    auto mission = ConfigDataHelper::GetDunecrestConfigByScore(0);
    Text map;
    // The client's own choice of map comes first. Without a client, or if it names no map, the
    // mission's config decides; if that has none either, the name stays empty and LoadBattle fills
    // it in.
    if (auto client = GameClient::Instance()) {
        client->SetMyFightConfig(mission, -1, ModeType::DeathMatchPVE);
        map = client->GetMapNameFromFightLevels();
    }
    if (map.isEmpty() && mission && mission->FightConfig) map = mission->FightConfig->MapName;
    player().ChooseModeAndMap(ModeType::Dunecrest, place, map);
    player().Convert(account);
    return map;
}

Routine C_DownloadData::LoadBattle() {
    TextProgressMain->setText(LoadingText::loading8());
    Text map = chooseBattle();
    // The assignment inside the call gives the player data and the local map the same name, so the
    // scene loaded below is the one the player data names.
    if (map.isEmpty()) player().SetMapName(map = "scene_Dunecrest1");
    auto scene = loadMap(map);
    // Without a scene the routine ends here, and the present screen stays.
    if (!scene) co_return;
    if (ProgressBarMain) ProgressBarMain->setValue(0);
    // The bar runs on time, not on the scene's progress: 0.02 every 0.05 seconds fills it in about
    // 50 rounds, or 2.5 seconds. The loop ends when the bar is full or the scene is loaded,
    // whichever comes first. The bar is checked in each round because it may disappear during the
    // wait; without one there is no wait at all.
    while (ProgressBarMain && ProgressBarMain->value() < 1 && scene->progress() < 1) {
        ProgressBarMain->setValue(ProgressBarMain->value() + 0.02f);
        co_await seconds(0.05f);
    }
    // Given only after the loop, so the scene does not take over while the bar is still running.
    scene->allowActivation(true);
}

}
