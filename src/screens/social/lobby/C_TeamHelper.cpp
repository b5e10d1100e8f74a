/*
 * Runs the main menu's panel for playing in twos and starts battles from the menu. On creation it
 * takes the account, shows the panel if the duo settings allow it, hooks up the buttons and
 * listens to the hub's lobby changes until it is destroyed. The hub's manager tells who is in the
 * lobby; a change redraws both entries, the partner's after an asynchronous look-up. Play checks
 * campaign, gear, host role and downloads in that order before StartBattle publishes the messages
 * that lead from the menu to matchmaking.
 */
#include "screens/social/lobby/C_TeamHelper.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Dunecrest.h"
#include "config/model/Leaderboards.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Friends.h"
#include "config/rules/Find.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/packages/AssetBundleName.h"
#include "net/SignalRManager.h"
#include "screens/social/PlayerName.h"
#include "screens/social/lobby/LobbyRules.h"
#include "screens/social/ranking/LeaderBoardScrollView.h"
#include "services/StonepikeAnalytics.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/PackageCheck.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Features.h"
#include "state/queries/Modes.h"
#include "state/queries/Weapons.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(TeamEntry);
REGISTER_COMPONENT(C_TeamHelper, OPERATION(Play), OPERATION(ShowLobby), OPERATION(TeamStart),
                   OPERATION(ShowPopupEnergy), OPERATION(MemberStartHandle), OPERATION(StartAction),
                   OPERATION(TestJoinWeaponDunecrestMode));

// Host role and readiness are read from the hub, so there must be one by now; InitPlayerInLobby
// asks InLobby before it comes here.
void TeamEntry::Show(const Text& accountId, const Text& name, const Text& region) {
    auto& hub = *SignalRManager::Instance();
    bool isHost = hub.IsHost(accountId);
    ShowName(userNameTxt, name);
    ShowPlayer(nullptr, 0, nullptr, 0, regionImg, region);
    hostImg->setActive(isHost);
    // The ready mark is the member's alone: the host's entry stays without it even while roomReady
    // is set.
    ssImg->setActive(!isHost && hub.roomReady);
    userIndexTxt->setText(isHost ? "1" : "2");
    // The negated flag is the index: 0 for the host, 1 for the member. The list therefore needs
    // two colours at least.
    userIndexTxt->setColor(colorIndexs[!isHost]);
}

void C_TeamHelper::OnComponentCreate() {
    // Without an answer MyPlayerData stays null, which hides the panel below and makes
    // PassDunecrestPlay fail.
    if (auto account = SocketI->GetAccount->Call()) MyPlayerData = account->Data;
    auto duo = ConfigDataHelper::GetDuoConfig();
    // The level is compared last, so that neither a null config nor a null account is followed.
    // With a LevelRequire of 5, a player of level 5 sees the panel and one of level 4 does not.
    teamGO->setActive(duo && duo->Enable && MyPlayerData &&
                      MyPlayerData->AccountInfo->Level >= duo->LevelRequire);
    pvpButton->onClick.add({SocketO->ShowSelectMap, &TED_VoidMessage<>::Publish});
    addBtn->onClick.add({SocketO->ShowFriend, &TED_VoidMessage<>::Publish});
    userBtn->onClick.add([this] { SocketO->ShowPopupListButton->Publish(OtherPlayerData, PointerInView()); });
    leaveBtn->onClick.add([this] {
        SocketO->ShowPopupConfirmWithContentAction->Publish(PopupContent::LeaveLobby(),
                                                            {this, &C_TeamHelper::LeaveLobby}, nullptr);
    });
    if (startButton) startButton->onClick.add({this, &C_TeamHelper::StartButtonClicked});
    if (autoMatchingToggle) {
        // The stored choice is put in before the saver is attached, so restoring it does not write
        // it back.
        autoMatchingToggle->setOnSilently(Config::GetToggleAutoMatching());
        autoMatchingToggle->onChange.add(Config::SetToggleAutoMatching);
    }
    // The listener below hears only what changes from now on, so the present state is drawn by
    // hand. With a partner already there the whole handler runs, as the mode has to be set too.
    InLobby() ? OnLobbyInfoChange() : InitPlayerInLobby();
    if (auto* hub = SignalRManager::Instance())
        hub->LobbyInfoChange->AddListener({this, &C_TeamHelper::OnLobbyInfoChange});
}

void C_TeamHelper::OnComponentDestroy() {
    // Object and method must be the same pair that was added, or the hub would go on calling a
    // panel that is gone.
    if (auto* hub = SignalRManager::Instance())
        hub->LobbyInfoChange->RemoveListener({this, &C_TeamHelper::OnLobbyInfoChange});
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- the lobby

bool C_TeamHelper::InLobby() const {
    // A lobby that holds just one user does not count as one here, and neither does a missing hub.
    auto* hub = SignalRManager::Instance();
    return hub && hub->CountUserInLobby() > 1;
}

// Drawing comes first and for everybody, so that the panel also falls back to its add button when
// the lobby has ended. Only a player who is in the lobby has his mode changed.
void C_TeamHelper::OnLobbyInfoChange() {
    InitPlayerInLobby();
    if (!SignalRManager::Instance()->IsInLobby(player().AccountID)) return;
    player().IsRandomMap = true;
    player().SetPvpMapName(GameClient::GetPVPRandomMap());
    player().SetPVPMode(ModeType::TeamDeathMatchPVP, true);
    player().ChoosePVPMode();
    // Published last, so that whoever hears it finds the player's map and mode already set.
    SocketO->ChooseMode->Publish(ModeType::TeamDeathMatchPVP);
}

void C_TeamHelper::InitPlayerInLobby() {
    // The player's own entry is drawn from the account, so a partner is shown only if that is
    // known as well.
    bool hasPartner = InLobby() && MyPlayerData;
    addBtn->object()->setActive(!hasPartner);
    myUser->object()->setActive(hasPartner);
    user->object()->setActive(hasPartner);
    if (startText) startText->setText(StartCaption());
    if (!hasPartner) return;
    auto& me = *MyPlayerData->AccountInfo;
    myUser->Show(me.AccountID, me.NickName, me.Region);
    auto request = make<FindAnonymousRequestData>();
    request->AnonymousIds = {SignalRManager::Instance()->GetExpectedUsers()[0]};
    // The message and the request are captured instead of the panel, which may be gone before the
    // answer comes; the callback therefore tests self first.
    startFuture([lookUp = SocketI->FindAnonymous, request] {
        return ask(lookUp, request);
    })->onSuccess([self = Ref(this), request](List<Ref<PlayerInfoLeaderboard>> found) {
        // Looked up by the id that was asked for, not by position. An answer without that id
        // leaves the entry as it was.
        auto other = find(found, &PlayerInfoLeaderboard::AccountId, request->AnonymousIds[0]);
        if (!self || !other) return;
        self->OtherPlayerData = other;
        self->user->Show(other->AccountId, other->DisplayName, other->CountryName);
    });
}

void C_TeamHelper::LeaveLobby() {
    SignalRManager::Instance()->LeaveLobby();
    // Called directly, so the panel is redrawn at once whether or not the hub reports the change
    // as well.
    OnLobbyInfoChange();
}

// ---- starting

void C_TeamHelper::StartButtonClicked() {
    // A click 0.4 seconds after the scene has loaded does nothing; from one second on it counts.
    if (world().timeSinceSceneLoad() < 1) return;
    if (!InLobby()) return Play();
    // Leaving comes before Play, which would otherwise take a host still in his lobby for one who
    // wants a match from the hub. The lobby is left even if the panel has closed meanwhile, but
    // Play needs the panel.
    auto leaveAndPlay = [self = Ref(this)] {
        SignalRManager::Instance()->LeaveLobby();
        if (self) self->Play();
    };
    SocketO->ShowPopupConfirmWithContentAction->Publish(PopupContent::LeaveLobby(), leaveAndPlay, nullptr);
}

// Runs a second time when a download has finished, so it has to work from the top again: no step
// may rely on an earlier run.
void C_TeamHelper::Play() {
    // An active world map leads to the campaign and ends here, before gear or packages are looked
    // at.
    if (ConfigDataHelper::GetActiveWorlMap()) return SocketO->ShowCampaign->Publish();
    player().Convert(MyPlayerData);
    if (!PassDunecrestPlay())
        return SocketO->ShowPopupOk->Publish(player().IsDunecrestRankMode()
                                                 ? PopupContent::RankDunecrestLocked2()
                                                 : PopupContent::DunecrestLocked());
    // A host leaves the start to the hub and returns here, so neither the package check nor
    // StartBattle runs for him.
    if (InLobby() && SignalRManager::Instance()->IsHost(player().AccountID))
        return SignalRManager::Instance()->SendFindMatchRequest();
    if (!HasPackages()) return;
    StartBattle();
    StonepikeAnalytics::LogEvent(EventName::MainToPlay);
}

// Asks for an equipped turret and, if the account has a list of weapons, an equipped primary
// weapon in it. A null list of weapons passes, but an empty one fails, since any_of finds nothing
// in it.
bool C_TeamHelper::PassDunecrestPlay() const {
    auto isGun = [](auto& weapon) {
        return weapon->WeaponState == WeaponState::Equipped &&
               ConfigDataHelper::IsDunecrestPrimaryWeapon(weapon->WeaponID);
    };
    return MyPlayerData && find(MyPlayerData->TurretInfos, &TurretInfo::TurretState, TurretState::Equipped) &&
           (!MyPlayerData->WeaponInfos || std::ranges::any_of(MyPlayerData->WeaponInfos.span(), isGun));
}

// False when it must be fetched first: then the download is asked for, with the action.
bool C_TeamHelper::CheckAssetBundle(const Text& assetName, const Action<void()>& finishAction) {
    // On true the action is dropped, and the caller simply goes on. It is handed over only
    // together with a download.
    if (!NeedsDownload(assetName, SocketI->GetFileInfos->Call())) return true;
    SocketO->ShowDownloadAssetBundle->Publish(assetName, finishAction);
    return false;
}

// The first that is missing is fetched, and then it plays again. What is built in is in no list of files.
bool C_TeamHelper::HasPackages() {
    // Weapon 12 is looked for as fp_weapon12, turret 3 as fp_turret3. Asking has a side effect: a
    // missing package is requested on the spot.
    auto isThere = [&](const char* kind, int id) {
        return CheckAssetBundle(Format("fp_{0}{1}", kind, id), {this, &C_TeamHelper::Play});
    };
    // Because isThere may request a download, it comes last in the condition, after the tests for
    // equipped and built in. If two packages are missing, the first run requests one and the
    // repeated Play finds the other.
    for (auto& weapon : orEmpty(MyPlayerData->WeaponInfos))
        if (weapon->WeaponState == WeaponState::Equipped &&
            !AssetBundleName::ComesWithGame(weapon->WeaponID) && !isThere("weapon", weapon->WeaponID))
            return false;
    // Needs no test for null as the weapons do: Play comes here only after PassDunecrestPlay has
    // found an equipped turret in this list.
    for (auto& turret : MyPlayerData->TurretInfos)
        if (turret->TurretState == TurretState::Equipped && !isThere("turret", turret->TurretID))
            return false;
    return true;
}

// The order counts: matchmaking is shown before the menu's parts are hidden, and this panel goes
// last. The loop uses only the local copy, so it does not depend on the panel's own member by
// then.
void C_TeamHelper::StartBattle() {
    auto out = SocketO;  // it closes on the way
    for (auto& step :
         {out->ShowMatchMaking, out->HideTopBar, out->HideLoading, out->HideMainMenu, out->HideThis})
        step->Publish();
}

// ---- not used by the game

void C_TeamHelper::ShowLobby() {
    if (InLobby()) OnLobbyInfoChange();
}

bool C_TeamHelper::CheckEnergy() const {
    int needed;
    return player().CheckEnergy(needed);
}

bool C_TeamHelper::CheckLevelLock(int levelUnlock) const { return player().AccountLevel >= levelUnlock; }
bool C_TeamHelper::MyPlayerNotNull() const { return MyPlayerData && MyPlayerData->AccountInfo; }

// The name is taken by value because it may be replaced. If it is empty, GameClient chooses mode
// and map first, and the map's name in lower case becomes the package's name. If that is empty
// too, there is nothing to fetch and the result is true.
bool C_TeamHelper::CheckAssetBundleMap(Text assetName, const Action<void()>& finishAction) {
    if (assetName.isEmpty()) {
        GameClient::Instance()->ChooseModeAndMap(player().CurrentDunecrestScore);
        assetName = toLower(player().GetMapName());
    }
    return assetName.isEmpty() || CheckAssetBundle(assetName, finishAction);
}

void C_TeamHelper::MemberStartHandle() {
    // Only a refusal has a text, so null opens no popup. Without an account the level counts as 0.
    if (Text refusal = AskForMatch(MyPlayerData ? MyPlayerData->AccountInfo->Level : 0))
        SocketO->ShowPopupOk->Publish(refusal);
}

// Goes to matchmaking without the checks that Play makes on gear, host role and packages.
void C_TeamHelper::StartAction() {
    player().ChooseMode(ModeType::TeamDeathMatchPVP, 0);
    player().Convert(MyPlayerData);
    StartBattle();
    StonepikeAnalytics::LogEvent(EventName::LobbyToPlay);
}

void C_TeamHelper::TestJoinWeaponDunecrestMode() {
    // The map's name is read from this config, so there must be one for score 0.
    auto trial = ConfigDataHelper::GetDunecrestTryWeaponConfigByScore(0);
    player().Convert(MyPlayerData);
    player().ChooseModeAndMap(ModeType::WeaponDunecrest, 0, trial->FightConfig->MapName);
    GameClient::Instance()->SetMyFightConfig(trial, -1, ModeType::DeathMatchPVE);
    StartBattle();
}

}
