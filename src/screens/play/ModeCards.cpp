/*
 * Runs the cards by which a mode is picked, the badge that shows the choice, and a drop-down list.
 * The base card holds two locks and turns a click either into the derived card's Choose or into a
 * popup with the reason. An ordinary mode card only publishes its choice, while the special one
 * writes it to player() itself. The badge listens to the player's ModeChanged and MapChanged and
 * so needs no link to the cards.
 */
#include "screens/play/ModeCards.h"
#include "assets/AssetsManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Modes.h"
#include "engine/input/PointerEvent.h"
#include "engine/motion/Animator.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Maps.h"
#include "state/queries/Modes.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(LockedCard);
REGISTER_COMPONENT(ModeItem);
REGISTER_COMPONENT(ModeGroupItem);
REGISTER_COMPONENT(UIDropDown, OPERATION(ShowButtonClick), OPERATION(CloseButtonClick), OPERATION(SetValue));
REGISTER_COMPONENT(PVPMapItem);

using UITextContent::GetI2;

// Null while there is no PVP configuration, so each caller tests the result.
static Ref<ModeConfig> chosenMode() {
    using namespace ConfigDataHelper;
    return GetPVPConfig() ? GetModeConfigWithType(player().PvPModeType) : nullptr;
}
static void write(const Ref<Label>& label, const Text& text) {
    if (label) label->setText(text);
}

Text LevelLine(int level) { return Format("{0}: {1}", GetI2("LevelRequired"), level); }

// ---- any card

void LockedCard::onCreated() {
    // The call is virtual, so a change of the toggle reaches the derived card's own colours.
    MyToggle().onChange.add([this](bool on) { MyToggleChanged(on); });
}

void LockedCard::SetLocks(bool isClosed, int levelRequired) {
    adminLock = isClosed;
    level = levelRequired;
    // The required level itself is enough: at level 5 a card that requires 5 is open.
    levelLock = player().AccountLevel < level;
    lockObj->setActive(!IsOpen());
}

void LockedCard::onPointerClick(const PointerEvent&) {
    if (IsOpen()) return Choose();
    // A closed card says so even if the level is short too, since reaching the level would not
    // open it.
    SocketO_ShowPopupOk->Publish(adminLock ? ClosedText()
                                           : Format(UITextContent::RequiresLevel(), nameTxt->text(), level));
}

// ---- a mode

void ModeItem::onCreated() {
    // The base comes first, as it ties the toggle to MyToggleChanged before the toggle is touched.
    LockedCard::onCreated();
    UpdateSpecialMode();
}

void ModeItem::SetModeInfo(const ModeConfig& mode, bool inLobby) {
    ModeType = mode.ModeType;
    nameTxt->setText(GetI2(mode.Name));
    levelTxt->setText(ToTitle(LevelLine(mode.LevelRequire)));
    SetLocks(!mode.Enable || inLobby, mode.LevelRequire);
    if (mode.ModeType == player().PvPModeType) MyToggle().setOn(true);
    // A lobby is left out here on purpose of the next line: the card is locked there, yet the
    // current mode keeps its highlight.
    MyToggle().setInteractable(mode.Enable && player().AccountLevel >= mode.LevelRequire);
    // Called by hand because the toggle reports changes only, and a card needs its look from the
    // start. A mode that is out of reach is never highlighted, even when its toggle is on.
    MyToggleChanged(MyToggle().isOn() && MyToggle().isInteractable());
    if (colorImg && IsOpen()) colorImg->setColor({});
    ShowCost(mode.Energy);
}

void ModeItem::UpdateSpecialMode() {
    if (!isSpecialMode) return;
    auto mode = chosenMode();
    // With no mode chosen there is nothing to lock, so the card counts as not closed and requires
    // level 0.
    SetLocks(mode && !mode->Enable, mode ? mode->LevelRequire : 0);
    MyToggle().setInteractable(IsOpen());
    if (mode) ShowCost(mode->Energy);
}

void ModeItem::ShowCost(int energy) {
    write(energyTxt, ToText(energy));
    if (energyTxt) energyTxt->object()->parent()->setActive(IsOpen());
}

void ModeItem::MyToggleChanged(bool on) {
    for (auto& label : {nameTxt, levelTxt}) label->setColor(on ? ChosenYellow : Color());
    if (activeObj) activeObj->setActive(on);
    if (deActiveObj) deActiveObj->setActive(!on);
}

Text ModeItem::ClosedText() const { return UITextContent::BetaFeature(); }

void ModeItem::Choose() {
    // The place among the siblings is the mode's index for the receivers, so the order of the
    // cards in the scene matters.
    const int place = object()->siblingIndex();
    if (!isSpecialMode) {
        SocketO_ChooseModeAndMap->Publish(ModeType, place);
        return SocketO_ShowCampaignInfo->Publish(nullptr, place, false);
    }
    // An empty name means that no map was ever chosen, and one is drawn as for a random choice.
    bool draws = player().IsRandomMap || player().PvpMapName.isEmpty();
    const Text map = draws ? GameClient::GetPVPRandomMap() : player().PvpMapName;
    SelectRankedMission(map);
    player().ChooseModeAndMap(player().PvPModeType, place, map);
    SocketO_ShowCampaignInfo->Publish(nullptr, 0, false);
    // Stands after the choice because it reads the player's MapName and not the local map. The
    // result is not needed: nothing here waits for the package.
    FetchesChosenMap(*SocketI_GetFileInfos, *SocketO_ShowDownloadAssetBundle);
}

// ---- the badge

void PVPMapItem::onCreated() {
    if (!GameClient::PassMap()) ChooseRankedMap(RandomMap);
}

void PVPMapItem::onFirstFrame() {
    // Changes made before this frame were not heard, so both handlers are run once by hand below.
    player().ModeChanged->AddListener({this, &PVPMapItem::OnModeChanged});
    player().MapChanged->AddListener({this, &PVPMapItem::OnMapChanged});
    OnModeChanged();
    OnMapChanged();
}

void PVPMapItem::onDestroyed() {
    // The same pair of object and method as in onFirstFrame, or the player would go on calling a
    // badge that is gone.
    player().ModeChanged->RemoveListener({this, &PVPMapItem::OnModeChanged});
    player().MapChanged->RemoveListener({this, &PVPMapItem::OnMapChanged});
}

void PVPMapItem::OnModeChanged() {
    if (auto mode = chosenMode()) {
        modeTxt->setText(GetI2(mode->Name));
        write(levelRequireTxt, ToTitle(LevelLine(mode->LevelRequire)));
        write(energyTxt, ToText(mode->Energy));
    }
    // The number of players depends on the mode and on the map, so both handlers end with it.
    GetMaxPlayerInMapWithMode();
}

void PVPMapItem::OnMapChanged() {
    Text map = player().IsRandomMap ? RandomMap : player().PvpMapName;
    // The random choice is not a real map and is let through without a configuration. Any other
    // unknown name leaves the badge unchanged.
    if (map == RandomMap || ConfigDataHelper::GetMapConfig(map)) {
        write(mapTxt, GetI2(map));
        if (auto assets = AssetsManager::Instance(); assets && modeIcon) {
            modeIcon->setPicture(assets->GetMapInMenuByName(map));
            modeIcon->setEnabled(bool(modeIcon->picture()));
        }
    }
    GetMaxPlayerInMapWithMode();
}

void PVPMapItem::GetMaxPlayerInMapWithMode() {
    // This test must come first: for a random choice PvpMapName already holds the map that was
    // drawn, and its number would be shown.
    if (player().IsRandomMap) return write(playerTxt, "?");
    auto mode = chosenMode();
    if (int* players = mode && mode->MaxPlayer ? mode->MaxPlayer.find(player().PvpMapName) : nullptr)
        write(playerTxt, ToText(*players));
}

// ---- not used by the game

void ModeGroupItem::SetModeGroupInfo(const Ref<ModeGroupConfig>& group) {
    // Kept whole, as Choose publishes the group itself and not its name.
    modeGroupConfig = group;
    nameTxt->setText(GetI2(group->Name));
    levelTxt->setText(LevelLine(group->LevelRequire));
    SetLocks(!group->Enable, group->LevelRequire);
    MyToggle().setInteractable(IsOpen());
}

void ModeGroupItem::MyToggleChanged(bool on) { backgroundImg->setColor(on ? Color() : LockedGrey); }
Text ModeGroupItem::ClosedText() const { return Format(UITextContent::ComingSoon(), nameTxt->text()); }
void ModeGroupItem::Choose() { SocketO_ChooseModeGroup->Publish(modeGroupConfig); }

void UIDropDown::ShowButtonClick() {
    if (templateObject->isSelfActive()) return;
    // Marks the current entry before the list comes into view.
    SetState();
    effectAnimator->setTrigger("Open");
    effectObject->setActive(false);
}

void UIDropDown::CloseButtonClick() {
    if (!templateObject->isSelfActive()) return;
    effectAnimator->setTrigger("Close");
    effectObject->setActive(true);
}

void UIDropDown::SetValue(int chosen) {
    constexpr const char* Names[] = {"SNIPER", "DUNECREST", "HUNTING"};
    // Anything but 1 and 2 becomes 0, so value always fits Names: 7 gives "SNIPER".
    value = chosen == 1 || chosen == 2 ? chosen : 0;
    modeText->setText(Names[value]);
    onValueChanged->Publish(value);
    SetState();
    // Does nothing when the list is closed, so a value can also be set from elsewhere.
    CloseButtonClick();
}

void UIDropDown::SetState() {
    // Both lists go by value and are walked together, so defaultObjs needs an entry for each one
    // in selectObjs.
    for (int i = 0; i < selectObjs.size(); ++i) {
        selectObjs[i]->setActive(i == value);
        defaultObjs[i]->setActive(i != value);
    }
}

}
