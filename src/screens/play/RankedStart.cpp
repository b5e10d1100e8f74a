/*
 * Carries a chosen map to its ranked battle. The choice is written to player(), its level is
 * handed to the game client, and Prepare then tells the caller whether to load the battle now.
 * Prepare does not look at the energy, so CheckEnergy has to be asked separately. TrialAdvert puts
 * an advert before the same start: a click shows it, and its reward runs the action given to
 * Offer.
 */
#include "screens/play/RankedStart.h"
#include "account/C_DataManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Features.h"
#include "config/model/Modes.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "engine/thread/Future.h"
#include "framework/messaging/Holder.h"
#include "net/SignalRManager.h"
#include "services/AdmobManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/PackageCheck.h"
#include "state/queries/Adverts.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Features.h"
#include "state/queries/Modes.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(TrialAdvert);

void ChooseRankedMap(const Text& map) {
    player().IsRandomMap = map == RandomMap;
    // A random choice is drawn at once, so PvpMapName holds a real map and never RandomMap. The
    // flag is set first because this line reads it.
    player().SetPvpMapName(player().IsRandomMap ? GameClient::GetPVPRandomMap() : map);
}

void SelectRankedMission(const Text& map) {
    GameClient::Instance()->SetMyFightConfig(ConfigDataHelper::GetDunecrestRankConfigByMap(map), -1,
                                             ModeType::DeathMatchPVE);
}

bool InLobby() {
    auto* hub = SignalRManager::Instance();
    // The player is in the list too, so one user is nobody else and two make a lobby.
    return hub && count(hub->GetUserInLobby()) > 1;
}
bool HostsLobby() { return InLobby() && SignalRManager::Instance()->IsHost(player().AccountID); }

bool FetchesChosenMap(GetFileInfosMessage& files, DownloadMessage& download) {
    Text package = toLower(player().MapName);
    if (!MapNeedsDownload(package, files.Call())) return false;
    // Nothing is to follow this download, unlike the one in Prepare, which passes on what to do
    // next.
    download.Publish(package, nullptr);
    return true;
}

Ref<GetAccountResponseData> RankedStart::Account() const {
    auto answer = GetAccount->Call();
    return answer ? answer->Data : nullptr;
}

int RankedStart::TrialsLeft() const {
    auto account = Account();
    // An unknown account counts as one trial left, so only a known 0 turns the player away.
    return account && account->AccountInfo ? account->AccountInfo->NewMapAdRemain : 1;
}

bool RankedStart::CheckEnergy(ModeType mode) const {
    auto features = ConfigDataHelper::GetFeatureConfig();
    if (player().IsUnlimitEnery || !features || !features->E_LPopupEnergy) return true;
    auto& energy = C_DataManager::GetEnergyResponseData;  // unknown, it holds nobody up
    auto rules = ConfigDataHelper::GetModeConfigWithType(mode);
    // Exactly enough will do: a cost of 5 passes with 5 in hand. Missing data passes as well.
    if (!energy || !energy->Data || !rules || energy->Data->Amount >= rules->Energy) return true;
    // The popup is only opened here. The answer is false at once, and the player has to start
    // again after buying.
    ShowPopupConfirm->Publish(PopupContent::BuyEnergy(), {ShowPopupEnergy, &TED_VoidMessage<>::Publish},
                              nullptr);
    return false;
}

bool RankedStart::Prepare(int modeIndex, Action<void()> again) const {
    Text map = player().PvpMapName;
    SelectRankedMission(map);
    player().ChooseModeAndMap(ModeType::RankDunecrestSolo, modeIndex, map);
    auto account = Account();
    // Comes after ChooseModeAndMap, since it looks at MapName as the choice has left it.
    if (Text missing = PackageMissingForBattle(player().MapName, account, GetFileInfos->Call())) {
        ShowDownload->Publish(missing, true, std::move(again));
        return false;
    }
    if (account) player().Convert(account);
    // Everyone else loads the battle directly. For a host the request goes to the hub, and false
    // keeps the caller from loading a second time.
    if (!HostsLobby()) return true;
    SignalRManager::Instance()->SendFindMatchRequest();
    return false;
}

// ---- a trial

void TrialAdvert::onCreated() {
    button->onClick.add({this, &TrialAdvert::Clicked});
    hearAdverts(this)
        ->loaded({this, &TrialAdvert::OnLoaded})
        ->failed({this, &TrialAdvert::OnFailed})
        ->then({this, &TrialAdvert::OnRewarded});
}

void TrialAdvert::Offer(const RankedStart& start, ModeType mode, Action<void()> play) {
    start_ = start;
    mode_ = mode;
    play_ = std::move(play);
    ShowCaption(start_.TrialsLeft());
}

void TrialAdvert::ShowCaption(int trialsLeft) {
    caption->setText(trialsLeft < 1 ? ButtonContent::ComeBack() : ButtonContent::PlayOnce());
}

void TrialAdvert::Clicked() {
    // Asked before the advert, so that nobody watches one and then lacks the energy to play.
    if (!start_.CheckEnergy(mode_)) return;
    if (start_.TrialsLeft() < 1) return start_.ShowPopupOk->Publish(PopupContent::OutOfReroll());
    auto adverts = AdmobManager::Instance();
    if (adverts->RewardVideoIsLoaded()) return adverts->ShowFor(this);
    // The popup answers this click, and the request is for the next one. The caption says that it
    // loads until OnLoaded or OnFailed replaces it.
    start_.ShowPopupOk->Publish(PopupContent::NoAds());
    caption->setText(ButtonContent::Loading());
    adverts->RequestRewardedVideo();
}

void TrialAdvert::OnLoaded() {
    // An advert may be ready before Offer was called, and start_ has no messages to ask until
    // then.
    if (play_) ShowCaption(start_.TrialsLeft());
}

void TrialAdvert::OnFailed() { caption->setText(ButtonContent::Reload()); }

void TrialAdvert::OnRewarded() {
    // One is taken off by hand: with 1 left the caption already tells the player to come back.
    ShowCaption(start_.TrialsLeft() - 1);  // the account counts it when the server has
    // The claim is copied, so the request does not need this button any more. The battle starts
    // without waiting for the answer.
    startFuture([claim = start_.AdRewardNewMap] { ask(claim, ConfigDataHelper::GetAdUnitFreeCrate()); });
    play_();
}

}
