/*
 * Takes the mission picked on the map through ShowDunecrestInfo, keeps it in mission_, index_,
 * isUnlock_ and kind_, and fills the panel from it. An open mission is also recorded with the
 * player, while a locked one just shows its reason. Pressing play then runs a row of gates over
 * that same state: energy, lock, region, gear and package. The first gate that fails publishes its
 * message and ends the press; past the last one, matchmaking is shown and the menu layers are
 * hidden.
 */
#include "screens/play/C_LCampaign_RightPanel.h"
#include "account/C_DataManager.h"
#include "assets/C_UserInfo.h"
#include "battle/session/GameClient.h"
#include "config/model/Account.h"
#include "config/model/Common.h"
#include "config/model/Dunecrest.h"
#include "config/model/Features.h"
#include "config/model/Missions.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "framework/messaging/Join.h"
#include "state/ExtendedPlayerData.h"
#include "state/PackageCheck.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Features.h"
#include "state/queries/Weapons.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/MissionTitle.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_LCampaign_RightPanel);

using Panel = C_LCampaign_RightPanel;

void Panel::OnComponentAwake() {
    if (hideGroupObj) hideGroupObj->setActive(!player().IsTutorialMode());
    if (!rightPanel) return;
    for (auto& button : {rightPanel->playButton, rightPanel->play2Button})
        if (button) button->onClick.add({this, &Panel::PlayButtonClicked});
    rightPanel->hideInfoButton->onClick.add([this] { rightPanel->object()->setActive(false); });
}

void Panel::SocketLink() {
    SocketO->ShowDunecrestInfo->Register({this, &Panel::OnShowDunecrestInfo});
    SocketO->CheckDunecrestRecommended->Register({this, &Panel::CheckDunecrestRecommended});
    SocketO->CheckRankDunecrestRecommended->Register({this, &Panel::CheckRankDunecrestRecommended});
    SocketO->GetScoreRequire->Register({this, &Panel::GetScoreRequire});
    SocketO->TutEvent->Register({this, &Panel::OnTutEvent});
}

void Panel::SocketUnlink() {
    // Has to name the same messages as SocketLink; one added there must be added here too, or its
    // handler stays registered.
    UnRegisterAll(SocketO->ShowDunecrestInfo, SocketO->CheckDunecrestRecommended,
                  SocketO->CheckRankDunecrestRecommended, SocketO->GetScoreRequire, SocketO->TutEvent);
}

void Panel::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- showing a mission

void Panel::OnShowDunecrestInfo(Ref<ModeDunecrestConfig> config, int index, bool isUnlock, ModeType kind) {
    mission_ = config;
    index_ = index;
    isUnlock_ = isUnlock;
    kind_ = kind;
    // The fields are stored before this test, so an empty config also clears the mission and the
    // later checks find mission_ null.
    if (!config) return;
    // Has to run before RecordChoice, which reads the level back from myFightConfig.
    GameClient::Instance()->SetMyFightConfig(config, index, kind);
    GameClient::Instance()->isLocked = !isUnlock;
    if (isUnlock) RecordChoice();
    if (!rightPanel) return;
    if (kind == ModeType::Dunecrest || kind == ModeType::Tutorial)
        ShowTutorialBackdrops(kind == ModeType::Tutorial);
    rightPanel->ShowHead(*config, index, kind);
    if (!isUnlock) return rightPanel->ShowLocked(LockReason());
    rightPanel->ShowOpen(*config, kind);
    if (kind != ModeType::WeaponDunecrest) AnnounceMission();
}

// A level that names its own map wins over the map of the whole mission. The score is taken from
// the same place as the map, so the two stay a pair.
void Panel::RecordChoice() {
    auto level = GameClient::Instance()->myFightConfig;
    if (level && !level->MapName.isEmpty())
        return player().ChooseModeAndMap(kind_, level->Score, level->MapName);
    player().ChooseModeAndMap(kind_, mission_->FightConfig->Score, mission_->FightConfig->MapName);
}

// Tells whoever shows the recommended gear.
void Panel::AnnounceMission() {
    // Without a feature config the mission is still announced; it takes a config with
    // WeaponRequire off to keep this quiet.
    auto features = ConfigDataHelper::GetFeatureConfig();
    if (!mission_ || (features && !features->WeaponRequire)) return;
    SocketO->UpdateDunecrestInfo->Publish(mission_, index_, false);
    SocketO->UpdateDunecrestInfo2->Publish(mission_, index_, false);
}

// This and Refusal call each other without looping: a boss mission is answered in the first
// branch, and Refusal comes back here for boss missions alone.
Text Panel::LockReason() {
    if (kind_ == ModeType::BossDunecrest) {
        Text region = ConfigDataHelper::GetDunecrestNameByScore(player().CurrentDunecrestScore);
        return Format(PopupContent::ui_mission_star_locked(),
                      Format("{0} {1}", region, mission_->MainMenuIndex), mission_->MinStar);
    }
    if (kind_ == ModeType::RankDunecrestSolo || LevelRequired()) return Refusal();
    return PopupContent::CampaignLock2();
}

// The mission's range applies unless a numbered level has been reached and has an entry of its
// own. With a progress of 4, index 4 uses its own range and index 5 still uses the mission's.
int Panel::LevelRequired() const {
    auto fight = mission_ ? mission_->FightConfig : nullptr;
    auto levels = fight ? fight->Range : nullptr;
    // A mission whose turn has come may need more than its region.
    if (fight && IsNumbered(kind_) && index_ <= C_DataManager::GetCampaignProcess(fight->Score))
        if (auto own = at(fight->FightLevels, index_)) levels = own->Range;
    // Gives the level to reach, not the gap: with a Min of 12, a player at level 10 gets 12 and
    // one at 12 gets 0. Having no range also gives 0.
    return levels && player().AccountLevel < levels->Min ? levels->Min : 0;
}

Text Panel::Refusal() {
    if (int level = LevelRequired())
        return Format(UITextContent::RequiresLevel(), MissionTitle(*mission_, index_, kind_), level);
    if (IsRegionMissing(ModeType::RankDunecrestSolo) || IsRegionMissing(ModeType::BossDunecrest))
        return RegionRequired();
    // All missions before a guardian may be finished: then stars are missing.
    return kind_ == ModeType::BossDunecrest ? LockReason() : PopupContent::MissionLocked();
}

// ---- the gates

void Panel::PlayButtonClicked() {
    if (!CheckEnergy()) return SocketO->ShowPopupEnergy->Publish();
    if (!isUnlock_) return SocketO->ShowPopupOk->Publish(Refusal());
    player().Convert(Account());
    if (CheckRankDunecrestRecommended()) return SocketO->ShowPopupOk->Publish(RegionRequired());
    if (CheckDunecrestRecommended())
        return SocketO->ShowPopupOk->Publish(player().IsDunecrestRankMode()
                                                 ? PopupContent::RankDunecrestLocked2()
                                                 : PopupContent::DunecrestLocked());
    if (FetchesPackage()) return;
    for (auto& step : {SocketO->ShowMatchMaking, SocketO->HideTopBar, SocketO->HideLoading,
                       SocketO->HideMainMenu, SocketO->HideThis})
        step->Publish();
}

// Asks about the mission that was chosen last. A locked one is never chosen, only looked at.
bool Panel::CheckEnergy() const {
    int needed;
    return player().CheckEnergy(needed);
}

bool Panel::IsRegionMissing(ModeType kind) const {
    // The score must be past the required one: with a RequiredScore of 2, a player at 2 still
    // lacks the region and one at 3 has it.
    return kind_ == kind && mission_ && mission_->FightConfig &&
           player().DunecrestScore <= mission_->FightConfig->RequiredScore;
}
bool Panel::CheckRankDunecrestRecommended() { return IsRegionMissing(ModeType::RankDunecrestSolo); }
int Panel::GetScoreRequire() {
    return mission_ && mission_->FightConfig ? mission_->FightConfig->RequiredScore : 0;
}

Text Panel::RegionRequired() {
    return Format(PopupContent::RankDunecrestLocked3(),
                  ConfigDataHelper::GetDunecrestNameByScore(GetScoreRequire()));
}

Ref<GetAccountResponseData> Panel::Account() const {
    auto answer = SocketI->GetAccount->Call();
    return answer ? answer->Data : nullptr;
}

// A mission that asks for certain weapons leaves the answer to GetRecommendedEnable. Otherwise an
// equipped turret and an equipped primary weapon are needed. A missing account counts as missing
// gear, but a missing weapon list does not.
bool Panel::CheckDunecrestRecommended() {
    auto fight = mission_ ? mission_->FightConfig : nullptr;
    if (!fight) return false;
    if (fight->RequiredWeapon || fight->RequiredLowWeapon) return SocketI->GetRecommendedEnable->Call();
    auto account = Account();
    if (!account || !find(account->TurretInfos, &TurretInfo::TurretState, TurretState::Equipped)) return true;
    return account->WeaponInfos && std::ranges::none_of(account->WeaponInfos.span(), [](auto& weapon) {
               return weapon->WeaponState == WeaponState::Equipped &&
                      ConfigDataHelper::IsDunecrestPrimaryWeapon(weapon->WeaponID);
           });
}

// The map and what the player has equipped. A download ends by pressing the button again.
bool Panel::FetchesPackage() {
    // The download gets PlayButtonClicked as its callback, so the gates run again from the top,
    // this one included.
    Text missing = PackageMissingForBattle(player().MapName, Account(), SocketI->GetFileInfos->Call());
    if (missing)
        SocketO->ShowDownloadAssetBundleStatus->Publish(missing, true, {this, &Panel::PlayButtonClicked});
    return bool(missing);
}

void Panel::OnCovered(bool isCovered) {
    if (contentObj) contentObj->setActive(!isCovered);
    // Coming back into view announces the mission again, provided the panel is open; a closed one
    // stays quiet.
    if (!isCovered && rightPanel && rightPanel->object()->isSelfActive()) AnnounceMission();
}

void Panel::OnTutEvent(int step) {
    // The end of the lessons brings back the group that OnComponentAwake hid and clears the
    // backdrops; other steps change nothing here.
    if (step != GuideRaises::NoLesson) return;
    ShowTutorialBackdrops(false);
    if (hideGroupObj) hideGroupObj->setActive(true);
}

void Panel::ShowTutorialBackdrops(bool shown) {
    for (auto& backdrop : orEmpty(tutorialBackdrops)) backdrop->setActive(shown);
}

}
