/*
 * Brings up the map of a battle while the player looks at tickets or tips. OnComponentCreate
 * starts LoadBattle and, beside it, Show or LoadTip; they run as separate routines and do not wait
 * for each other. LoadBattle counts its way in step, which TutorialPlay reports. If the map cannot
 * be loaded, the player is sent back to the main menu with a message.
 */
#include "screens/startup/C_LLoadingMap.h"
#include "account/C_DataManager.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Boosters.h"
#include "config/model/Features.h"
#include "config/model/api/Account.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "core/Random.h"
#include "engine/assets/Assets.h"
#include "engine/math/Chance.h"
#include "engine/thread/Future.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/dispatch/Steps.h"
#include "framework/packages/MapScene.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Features.h"
#include "text/Phrase.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(C_LLoadingMap, OPERATION(TutorialPlay));

void C_LLoadingMap::SocketLink() { recordStep("C_LLoadingMap_SocketLink", true); }
void C_LLoadingMap::SocketUnlink() { recordStep("C_LLoadingMap_SocketUnlink", true); }

void C_LLoadingMap::OnComponentAwake() {
    auto assets = AssetsManager::Instance();
    // The picture goes by the player's score. If none is found, the image keeps what it already
    // shows.
    auto picture = assets ? at(assets->LoadingSources, player().CurrentDunecrestScore) : nullptr;
    if (picture) centerImage->setPicture(picture);
}

void C_LLoadingMap::OnComponentCreate() {
    startRoutine(LoadBattle());
    if (player().IsPVEMode())
        Show();
    else
        startRoutine(LoadTip());
}

// ---- the battle

Routine C_LLoadingMap::LoadBattle() {
    step = 1;
    // The default is written into the player model and not just used here, so others who read the
    // name see the same map.
    if (player().MapName.isEmpty()) player().SetMapName("scene_Dunecrest1");
    step = 4;
    auto scene = loadMap(player().MapName);
    // On this way step stays at 4, and the scene is never touched.
    if (!scene) {
        SocketO->ShowMainMenu->Publish();
        SocketO->ShowPopupOk->Publish(PopupContent::NotLoaded());
        SocketO->HideThis->Publish();
        recordStep("C_LLoadingMap_LoadBattle", false, Keep::Always);
        co_return;
    }
    step = 5;
    if (loading) loading->setFill(0);
    // Ends as soon as the bar is full or the scene reports full progress, whichever comes first.
    // The bar keeps its own pace: 0.02 every 0.05 seconds fills it in about 50 turns, or 2.5
    // seconds. Without a bar there is no wait.
    while (loading && loading->fill() != 1 && scene->progress() < 1) {
        loading->setFill(loading->fill() + fakeIncreament);
        co_await seconds(fakeTiming);
    }
    // Only now may the scene take over.
    scene->allowActivation(true);
    recordStep("C_LLoadingMap_LoadBattle", true);
    step = 6;
}

void C_LLoadingMap::TutorialPlay() {
    // The number is worked out at the moment of the press, before the future runs: at step 5 it is
    // 3005, even if the loading moves on meanwhile.
    startFuture([report = step + 3000] { C_DataManager::PlayTutorial(report); });
}

// ---- what the player sees meanwhile

static bool helpsInDefence(const Ref<TicketInfo>& owned) {
    // A ticket counts only while it is equipped and at least one is left.
    if (!owned || owned->State != TicketState::Equipped || owned->Amount <= 0) return false;
    auto ticket = ConfigDataHelper::GetTicketById(owned->Id);
    auto ids = ConfigDataHelper::GetTicketDunecrest();
    // It must also be known to the configuration, have an attribute, and be listed for Dunecrest.
    return ticket && ticket->TicketAttribute && ids && ids.contains(owned->Id);
}

void C_LLoadingMap::Show() {
    tipObj->setActive(false);
    ticketObj->setActive(true);
    auto answer = C_DataManager::GetTicketResponseData;
    // Without an answer the list is empty, which leads to the tips below.
    auto tickets =
        answer && answer->Data ? orEmpty(answer->Data->TicketInfos) : List<Ref<TicketInfo>>::empty();
    auto assets = AssetsManager::Instance();
    // Counts the places taken, not the tickets looked at, so tickets that do not help leave no
    // gaps. At most five are shown, or fewer if there are fewer places: 3 places give 3.
    int shown = 0;
    for (auto& owned : tickets)
        if (assets && shown < std::min(5, ticketTransforms.size()) && helpsInDefence(owned))
            assets->GetGameObjectTicketBy(ConfigDataHelper::GetTicketById(owned->Id),
                                          ticketTransforms[shown++].get());
    // LoadTip swaps the two panels back by itself.
    if (!shown) startRoutine(LoadTip());
}

Routine C_LLoadingMap::LoadTip() {
    ticketObj->setActive(false);
    tipObj->setActive(true);
    auto tips = ConfigDataHelper::GetListTips();
    // Goes on with a new tip every showTime seconds for as long as the component runs. Without
    // tips it ends at once.
    while (count(tips) && isRunning()) {
        auto tip = tips[lookRandom().range(0, tips.size())];
        auto assets = AssetsManager::Instance();
        iconImg->setPicture(assets ? assets->GetSpriteTipById(tip->Id) : nullptr);
        // A tip without a picture hides the icon, so that the one before it does not stay or leave
        // an empty frame.
        iconImg->object()->setActive(bool(iconImg->picture()));
        contentTxt->setText(translate(tip->Content));
        titleTxt->setText(translate(tip->Title));
        co_await seconds(showTime);
    }
}

}
