/*
 * Places one house on a map for each mission of the configured regions and turns a click on an
 * open house into the player's choice of mode, map, region and mission. InitMap walks the regions
 * and AddHouse creates each house, gives it its mission and then listens for its choice. The
 * choice travels through the shared player state; the message that follows carries nothing and
 * only opens the right panel. Play then converts the account's data into that state before match
 * making is shown.
 */
#include "screens/play/C_LPVE.h"
#include "config/model/Regions.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/World.h"
#include "framework/util/Extensions.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Connection.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(PVEMapItem);
REGISTER_COMPONENT(C_LPVE, OPERATION(PlayButtonClicked));

// ---- a house

void PVEMapItem::onCreated() { object()->get<Toggle>()->onChange.add({this, &PVEMapItem::MyToggleChanged}); }

// The level limit is inclusive: with LevelUnlock 5 the house opens at level 5, not at 6.
bool PVEMapItem::IsOpen() const {
    return mapConfig->Enable && player().AccountLevel >= mapConfig->LevelUnlock;
}
bool PVEMapItem::IsChosen() const { return mapConfig->ID == player().PvMId && RegionId == player().RegionId; }

void PVEMapItem::SetMapInfo(const Ref<PvMConfig>& mission, int regionId) {
    mapConfig = mission;
    RegionId = regionId;
    auto toggle = object()->get<Toggle>();
    toggle->setInteractable(IsOpen());
    if (IsChosen()) toggle->setOn(true);
    iconImage->setPicture(sources[0]);
    iconImage->setColor(IsOpen() ? Color() : LockedGrey);
    nameTxt->setText(mission->Name);
}

void PVEMapItem::MyToggleChanged(bool on) {
    iconImage->setPicture(sources[on]);
    nameTxt->setColor(on ? ChosenYellow : Color());
}

void PVEMapItem::onPointerClick(const PointerEvent&) {
    // A closed house only explains itself. If the mission is enabled, the level must be what
    // failed in IsOpen, so the level message is the right one.
    if (!IsOpen())
        return SocketO_ShowPopupOk->Publish(
            mapConfig->Enable
                ? Format(UITextContent::RequiresLevel(), nameTxt->text(), mapConfig->LevelUnlock)
                : Format(UITextContent::ComingSoon(), nameTxt->text()));
    // The choice is stored before the message goes out, because the listener opens the panel and
    // fetches the chosen map.
    player().ChooseModeAndMap(mapConfig->ModeType, 0, mapConfig->MapName);
    player().ChooseRegionAndPVM(RegionId, mapConfig->ID);
    SocketO_ChooseMode->Publish();
}

// ---- the map

void C_LPVE::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// Only the first of the locked regions is veiled.
void C_LPVE::InitMap() {
    auto all = orEmpty(ConfigDataHelper::GetRegionConfigs());
    bool isVeiled = false;
    for (int i = 0; i < all.size(); ++i) {
        auto& region = *all[i];
        // The flag flips only when a locked region is met, since && skips the exchange otherwise.
        // With LevelUnlock 1, 5 and 10 and a player of level 3, only regions[1] is veiled. Locked
        // regions still get their houses.
        if (region.LevelUnlock > player().AccountLevel && !std::exchange(isVeiled, true))
            regions[i]->setActive(true);
        for (auto& mission : orEmpty(region.Dunecrests)) AddHouse(mission, region.ID);
        for (auto& mission : orEmpty(region.HuntingConfigs)) AddHouse(mission, region.ID);
    }
}

void C_LPVE::AddHouse(const Ref<PvMConfig>& mission, int regionId) {
    auto house = instantiate(PVEMapItems[mission->HouseType], houseParent.get())->get<PVEMapItem>();
    Rectangle::of(*house->object())->setAnchoredPosition(Vec2(ToVector3(mission->Position)));
    house->SetMapInfo(mission, regionId);
    house->SocketO_ChooseMode->AddListener({this, &C_LPVE::OpenRightPanel});
    // A mission chosen earlier opens the panel at once, without a click.
    if (house->IsChosen()) OpenRightPanel();
}

void C_LPVE::OpenRightPanel() {
    rightPanel->setActive(true);
    FetchesChosenMap(*SocketI->GetFileInfos, *SocketO->ShowDownloadAssetBundle);
}

void C_LPVE::PlayButtonClicked() {
    player().Convert(SocketI->GetAccount->Call()->Data);
    SocketO->ShowMatchMaking->Publish();
}

}
