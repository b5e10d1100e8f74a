/*
 * Draws one region of the campaign at a time and passes the chosen node on to the mission panel.
 * Creation asks for the account and for the stars, and the map is built once the stars' request
 * has been answered. From then on, region changes, account changes and the end of the tutorial go
 * through OnAccountLevelChange to Rebuild, which sets the locks and nodes anew and presses the
 * node that fits the player's mode. A node's message arrives in OnShowInfo, which marks the node
 * and publishes ShowDunecrestInfo. The crate is a separate path: it shows an advert and claims
 * gold for it.
 */
#include "screens/play/C_LDunecrest.h"
#include "account/C_DataManager.h"
#include "assets/AssetsManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Common.h"
#include "config/model/Dunecrest.h"
#include "config/model/Missions.h"
#include "config/model/api/Account.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "engine/motion/Tween.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/util/TMK_Helper.h"
#include "services/AdmobManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Adverts.h"
#include "state/queries/Dunecrest.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ResultTexts.h"
#include "widgets/Clicks.h"
#include "widgets/FreeGold.h"
#include "widgets/MissionTitle.h"
#include "widgets/ServerRequest.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_LDunecrest, OPERATION(OnBeginDrag), OPERATION(HandleCrateBtnClicked));

constexpr int MissionsInRegion = 9;

void C_LDunecrest::SocketLink() {
    SocketO->OnAccountLevelChange->Register({this, &C_LDunecrest::OnAccountLevelChange});
    SocketO->TutEvent->Register({this, &C_LDunecrest::OnTutEvent});
}
void C_LDunecrest::SocketUnlink() {
    SocketO->OnAccountLevelChange->UnRegister();
    SocketO->TutEvent->UnRegister();
}

void C_LDunecrest::OnComponentCreate() {
    OpenWhatIsDue();
    // The two answers may come in either order. If the account is first, Rebuild waits for
    // isBuilt_; if the stars are first, the map is drawn with a progress of 0 and drawn again when
    // the account arrives.
    startFuture([request = SocketI->GetAccount] {
        return ask(request);
    })->onSuccess({this, &C_LDunecrest::OnAccount});
    startFuture([request = SocketI->GetDunecrestProcess] {
        return ask(request);
    })->onSuccess({this, &C_LDunecrest::OnProcess});

    // The arrows only switch on the neighbour's toggle, whose listener calls ChangeMission. The
    // index is not checked here: ChangeMission hides the left arrow at region 0, and Rebuild hides
    // the right one unless the next region is open.
    leftMissionBtn->onClick.add([this] { CampaignMapItems[region_ - 1]->myToggle->setOn(true); });
    rightMissionBtn->onClick.add([this] { CampaignMapItems[region_ + 1]->myToggle->setOn(true); });
    for (auto& node : object()->getAllBelow<NodeItem>(true))
        node->SocketO_ShowDunecrestInfo->AddListener({this, &C_LDunecrest::OnShowInfo});
    hearAdverts(this)
        ->loaded({this, &C_LDunecrest::OnAdvertReady})
        ->failed({this, &C_LDunecrest::OnAdvertReady})
        ->then({this, &C_LDunecrest::OnVideoRewarded});
}

// What the last battle has asked for.
void C_LDunecrest::OpenWhatIsDue() {
    // An id of -1 means that no weapon event is waiting. The popup opens after the offer has been
    // fetched, and only if this component still exists.
    if (player().TryWeaponEventId != -1)
        startFuture([request = SocketI->GetPlayerOffer] {
            return ask(request);
        })->onSuccess(Action<void()>([self = Ref(this)] {
            if (self) self->SocketO->ShowPopupOffer->Publish();
        }));
    // The flag is cleared as it is read, so the shop opens once and not on each return to the map.
    if (std::exchange(player().MoreGold, false)) SocketO->ShowCashShop->Publish(ShopTab::Tabs::Gold, 0);
    if (player().ShowFeatureId == -1) return;
    // Points the player at the first mission of the newest region. InitCampaignMapItems reads the
    // region later, and OnProcess passes false to ChangeMission so that this mission is kept.
    player().CurrentDunecrestProgress = 0;
    player().CurrentDunecrestScore = player().DunecrestScore;
    SocketO->ShowPopupFeature->Publish(0);
}

void C_LDunecrest::OnAccount(Response<GetAccountResponseData> answer) {
    auto info = answer && answer->Data ? answer->Data->AccountInfo : nullptr;
    if (!info) return;
    account_ = info;
    OnAccountLevelChange();
}

void C_LDunecrest::OnProcess(Response<GetDunecrestProcessResponseData> answer) {
    // Without its stars the map can still be played.
    if (answer && answer->Data) {
        stars_ = answer->Data->Star;
        starPlaces_ = answer->Data->StarPos;
    }
    isBuilt_ = true;
    InitCampaignMapItems();
    ChangeMission(region_, false);
}

// ---- regions

bool C_LDunecrest::IsOpen(int region) const {
    // With a score of 3, regions 0 to 3 are open and 4 is not. An index off either end of the list
    // is closed, so callers may ask for region_ + 1.
    return region >= 0 && region < CampaignMapItems.size() && region <= player().DunecrestScore;
}

void C_LDunecrest::InitCampaignMapItems() {
    region_ = std::clamp(player().CurrentDunecrestScore, 0, CampaignMapItems.size() - 1);
    // Switched on before the listeners are added below. Otherwise it would call ChangeMission with
    // getProgress true and overwrite the mission the player had chosen.
    CampaignMapItems[region_]->myToggle->setOn(true);
    for (int region = 0; region < CampaignMapItems.size(); ++region) {
        auto& tab = *CampaignMapItems[region];
        tab.SocketO_ShowPopupOk->AddListener({SocketO->ShowPopupOk, &TED_VoidMessage<Text>::Publish});
        tab.myToggle->onChange.add([this, region](bool on) {
            if (on) ChangeMission(region, true);
        });
    }
}

void C_LDunecrest::ChangeMission(int region, bool getProgress) {
    player().ChooseMode(ModeType::Dunecrest, region);
    region_ = player().CurrentDunecrestScore = region;
    if (getProgress) player().CurrentDunecrestProgress = C_DataManager::GetCampaignProcess(region);
    OnAccountLevelChange();
    // The same node widgets serve each region. Unless the old selection is dropped, OnShowInfo
    // could take the same node in the new region for the one already shown and publish nothing.
    OnBeginDrag();
    leftMissionBtn->object()->setActive(region > 0);
    mapImg->setPicture(mapSources[region]);
}

// ---- nodes

void C_LDunecrest::OnAccountLevelChange() {
    // Answers and messages may come from elsewhere, so the widgets are changed through the main
    // thread.
    TimeManager::ExecuteOnMainThread({this, &C_LDunecrest::Rebuild});
}

// The pay of the last battle may come late, and open missions and regions while the map shows.
void C_LDunecrest::Rebuild() {
    if (!isBuilt_) return;
    BaseParent->setActive(true);
    for (int region = 0; region < CampaignMapItems.size(); ++region)
        CampaignMapItems[region]->SetLock(!IsOpen(region), region);
    rightMissionBtn->object()->setActive(IsOpen(region_ + 1));
    // During the tutorial the ranked, boss and weapon nodes are left as they are.
    if (SocketI->GetLayer->Call(ComponentClass::find("E_LTutorial"))) {
        InitNodes(ConfigDataHelper::GetTutDunecrestConfigByScore(region_), ModeType::Tutorial);
    } else {
        InitNodes(ConfigDataHelper::GetDunecrestConfigByScore(region_), ModeType::Dunecrest);
        InitRankMap();
        InitBossMap();
        InitTryWeaponMap();
    }
    missionNameTxt->setText(Format("{0}/{1}", StarTotal(), 3 * MissionsInRegion));
    // The win is read from the star's image, enabled and with some red in its colour, so this has
    // to follow InitNodes, which passes the stars to the nodes.
    bool isRegionWon = lastStar && lastStar->isEnabled() && lastStar->color().r > 0;
    rankIcon->setActive(isRegionWon);
    lockIcon->setActive(!isRegionWon);
}

// In region 2 the missions at index 0 to 8 get the ids 21 to 29 and the boss gets 3000. Both star
// maps use these ids as keys, and a boss ignores the index.
int C_LDunecrest::MissionId(int index, ModeType kind) const {
    return kind == ModeType::BossDunecrest ? (region_ + 1) * 1000 : region_ * 10 + index + 1;
}

int C_LDunecrest::Progress() const {
    return account_ && account_->Progress ? account_->Progress.get(region_) : 0;
}

int C_LDunecrest::StarTotal() const {
    int total = 0;
    for (int i = 0; i < MissionsInRegion; ++i) total += StarsOf(MissionId(i, ModeType::Dunecrest));
    return total;
}

// A required level without a range counts as too early, so such a mission stays locked. With a Min
// of 8, level 7 is too early and level 8 is not.
static bool isTooEarly(const FightConfig& fight, const Ref<RangeConfig>& levels) {
    return fight.RequiredLevel && (!levels || player().AccountLevel < levels->Min);
}

// The tutorial shows only the nodes that it has come to.
void C_LDunecrest::InitNodes(const Ref<ModeDunecrestConfig>& region, ModeType kind) {
    if (!region) return;
    auto& fight = *region->FightConfig;
    bool isTutorial = kind == ModeType::Tutorial;
    // Neither list may be overrun: 9 widgets and 7 levels give 7 nodes, and the second loop hides
    // the other two.
    int nodes = std::min(NodeItems.size(), count(fight.FightLevels));
    for (int i = 0; i < nodes; ++i) {
        // With a progress of 3 and MustKillBoss set, nodes 0 to 3 are open and 4 is locked.
        // Without MustKillBoss only the level can lock a node.
        bool isLocked =
            (i > Progress() && fight.MustKillBoss) || isTooEarly(fight, fight.FightLevels[i]->Range);
        NodeItems[i]->Init(region, i, !isLocked, kind);
        NodeItems[i]->ShowWarning(i % 3 == 2, StarsOf(MissionId(i, kind)));
    }
    for (int i = 0; i < NodeItems.size(); ++i)
        NodeItems[i]->SetActive(i < nodes && (!isTutorial || i <= Progress()));

    bool isChosen = !isTutorial && GameClient::Instance()->IsOnCampaign();
    // A mission chosen on the campaign is opened again, otherwise the furthest one reached. The
    // index is capped below, as a finished region can have a progress of 9 while its last node is
    // 8.
    int first = isChosen ? player().CurrentDunecrestProgress : Progress();
    if (first < 0) first = Progress();
    if (nodes > 0 && (isTutorial || player().IsDunecrestMode()))
        NodeItems[std::min(first, nodes - 1)]->MyButtonClicked();
}

void C_LDunecrest::InitRankMap() {
    auto mission = ConfigDataHelper::GetDunecrestRankConfigByScore(region_);
    if (!mission) return;
    auto& fight = *mission->FightConfig;
    NodeItem_Rank->SetActive(true);
    NodeItem_Rank->Init(mission, region_,
                        player().DunecrestScore > region_ && !isTooEarly(fight, fight.Range),
                        ModeType::RankDunecrestSolo);
    if (player().IsDunecrestRankMode()) NodeItem_Rank->MyButtonClicked();
}

void C_LDunecrest::InitBossMap() {
    auto mission = ConfigDataHelper::GetDunecrestBossConfigByScore(region_);
    // Progress decides whether the boss is shown, and the region's stars decide whether it is
    // open, so it can be visible and still locked.
    bool isShown = mission && Progress() >= mission->MainMenuIndex;
    NodeItem_Boss->SetActive(isShown);
    if (!isShown) return;
    if (auto level = at(mission->FightConfig->FightLevels, 0))
        NodeItem_Boss->iconImg->setPicture(AssetsManager::Instance()->GetSpriteIconBotById(level->IconId));
    NodeItem_Boss->Init(mission, region_, StarTotal() >= mission->MinStar, ModeType::BossDunecrest);
    NodeItem_Boss->ShowWarning(false, StarsOf(MissionId(0, ModeType::BossDunecrest)));
    if (player().IsDunecrestBossMode()) NodeItem_Boss->MyButtonClicked();
}

void C_LDunecrest::InitTryWeaponMap() {
    auto mission = ConfigDataHelper::GetDunecrestTryWeaponConfigByScore(region_);
    NodeItem_TryWeapon->SetActive(bool(mission));
    if (!mission) return;
    NodeItem_TryWeapon->Init(mission, region_, player().DunecrestScore >= region_, ModeType::WeaponDunecrest);
    auto done = account_ ? account_->WeaponDCScores : nullptr;
    NodeItem_TryWeapon->SetDone(done && done.contains(region_));
    if (player().IsDunecrestTryWeaponMode()) NodeItem_TryWeapon->MyButtonClicked();
}

// ---- choosing

Ref<NodeItem> C_LDunecrest::NodeOf(int index, ModeType kind) const {
    switch (kind) {
    case ModeType::RankDunecrestSolo:
        return NodeItem_Rank;
    case ModeType::WeaponDunecrest:
        return NodeItem_TryWeapon;
    case ModeType::BossDunecrest:
        return NodeItem_Boss;
    default:
        // Here the index is that of a level. The kinds above pass their region as the index, so it
        // must not be used to look up their nodes.
        return NodeItems[index];
    }
}

void C_LDunecrest::OnShowInfo(Ref<ModeDunecrestConfig> config, int index, bool isUnlock, ModeType kind) {
    if (!config) return;
    if (kind != ModeType::RankDunecrestSolo && kind != ModeType::WeaponDunecrest) {
        // Done before the early return below, so the goals are refreshed even when the same node
        // is pressed again.
        auto earned = starPlaces_ ? starPlaces_.get(MissionId(index, kind)) : nullptr;
        for (int i = 0; i < ticks.size(); ++i) ticks[i]->setEnabled(earned && earned.contains(i));
    }
    auto node = NodeOf(index, kind);
    // Rebuild presses the current node each time. An unchanged one stops here, but a node whose
    // lock has changed goes on, so the panel learns of it.
    if (node == selected_ && kind == selectedKind_ && isUnlock == wasUnlocked_) return;
    selected_ = node;
    selectedKind_ = kind;
    wasUnlocked_ = isUnlock;
    if (marker) {
        marker->object()->setActive(true);
        marker->SetCircleColor(node->GetNodeColor(), node->selectParent.get());
    }
    for (auto& other : object()->getAllBelow<NodeItem>(true)) other->SelectItem(other == node);
    SocketO->ShowDunecrestInfo->Publish(config, index, isUnlock, kind);
}

void C_LDunecrest::OnBeginDrag() {
    // Clearing selected_ also lets the same node be chosen again afterwards, as OnShowInfo no
    // longer finds it equal.
    if (selected_) std::exchange(selected_, nullptr)->SelectItem(false);
    if (marker) marker->object()->setActive(false);
    rightPanel->setActive(false);
}

void C_LDunecrest::OnTutEvent(int step) {
    auto lift = [&](const Ref<SceneObject>& node, float delay) {
        Tween::wait(*object(), delay).whenDone([this, node] { node->setParent(PanelTUT.get()); });
    };
    if (step == GuideRaises::Note2) lift(Note2, 0.7f);
    if (step == GuideRaises::Note3) lift(Note3, 0.5f);
    if (step == GuideRaises::Note4) lift(Note4, 0.5f);
    if (step != GuideRaises::NoLesson) return;
    // Puts the lifted nodes back under the map before it is rebuilt.
    for (auto& node : {Note2, Note3, Note4}) node->setParent(BaseParent.get());
    OnAccountLevelChange();
}

// ---- gold for an advert

bool C_LDunecrest::HasFreeGold() const {
    auto account = SocketI->GetAccount->Call();
    auto info = account && account->Data ? account->Data->AccountInfo : nullptr;
    // An account that is not there yet counts as having gold left, so the crate is not refused for
    // want of an answer.
    return !info || ConfigDataHelper::GetFreeGoldLeft(*info) > 0;
}

void C_LDunecrest::HandleCrateBtnClicked() {
    auto adverts = AdmobManager::Instance();
    if (IsSceneNew() || !adverts) return;
    if (!HasFreeGold()) return SocketO->ShowPopupOk->Publish(ButtonContent::ComeBack());
    if (adverts->RewardVideoIsLoaded()) return adverts->ShowFor(this);
    SocketO->ShowPopupOk->Publish(PopupContent::NoAds());
    // Stays on until the advert has loaded or failed; both outcomes call OnAdvertReady. The player
    // has to press the crate again to watch it.
    CrateLoading->setActive(true);
    adverts->RequestRewardedVideo("");
}

void C_LDunecrest::OnAdvertReady() { CrateLoading->setActive(false); }
void C_LDunecrest::OnVideoRewarded() { claimFreeGold(this); }

}
