/*
 * Lets the player pick a ranked mode and one of its maps, or a random one, and starts match
 * making. Choosing a mode rebuilds the map cards in InitMap; choosing a map writes to the shared
 * player state, and OnMapChanged answers by marking the card and, for a lobby's host, telling the
 * room. A locked map may offer a trial, either on its card or through the popup at the end. Screen
 * and popup both start through Prepare and hand it their own start method, so those methods must
 * bear being run more than once.
 */
#include "screens/play/C_LSelectMap.h"
#include "assets/AssetsManager.h"
#include "config/model/Features.h"
#include "config/model/Modes.h"
#include "config/rules/Find.h"
#include "framework/messaging/Join.h"
#include "net/SignalRManager.h"
#include "screens/play/GearCheck.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Features.h"
#include "state/queries/Maps.h"
#include "state/queries/Modes.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(MapItem, OPERATION(OnClick));
REGISTER_COMPONENT(C_LSelectMap, OPERATION(StartButtonClicked));
REGISTER_COMPONENT(C_LPopupTrialMap, OPERATION(CancelButtonClicked));

using UITextContent::GetI2;

static Text playersLine(int players) { return Format(GetI2("ui_player_per_room"), players); }

static Text lockReason(const MapConfig& map) {
    // Meant for a locked map: the last line names the stars without testing them. The first
    // obstacle wins, so a map that needs level 10 and more stars shows a player of level 8 only
    // the level.
    if (!map.Enable) return Format(UITextContent::ComingSoon(), GetI2(map.Name));
    if (player().AccountLevel < map.LevelRequire)
        return Format(UITextContent::RequiresLevel(), GetI2(map.Name), map.LevelRequire);
    return Format(UITextContent::RequiresStart(), GetI2(map.Name), map.StartRequire);
}

static bool isOpenToPlayer(const ModeConfig& mode) {
    return mode.Enable && player().AccountLevel >= mode.LevelRequire;
}

// ---- cards

void MapItem::SetMapInfo(const Ref<MapConfig>& map, const ModeConfig& mode, bool offersTrial) {
    mapConfig = map;
    bool isOpen = ConfigDataHelper::IsOpenToPlayer(*map);
    nameTxt->setText(GetI2(map->Name));
    iconImage->setPicture(AssetsManager::Instance()->GetMapByName(map->Name));
    lockObj->setActive(!isOpen);
    // The random card stands for no particular map, so it shows no friends and, below, no number
    // of players.
    friendImage->object()->setActive(isOpen && map->Name != RandomMap);
    if (map->Name == RandomMap) {
        levelTxt->setText("");
    } else if (isOpen) {
        // The mode's own number replaces the map's: if the map says 8 and the mode has an entry of
        // 4, the card shows 4.
        bool hasOwnNumber = mode.MaxPlayer && mode.MaxPlayer.has(map->Name);
        levelTxt->setText(playersLine(hasOwnNumber ? mode.MaxPlayer.get(map->Name) : map->Player));
    } else {
        // The level is looked at before anything else, so a disabled map still shows its level
        // line while the player is below it.
        levelTxt->setText(player().AccountLevel < map->LevelRequire ? LevelLine(map->LevelRequire)
                                                                    : lockReason(*map));
    }
    // A map the mode does not mention may be tried like one marked true; only an explicit false
    // rules it out. The map must also be locked yet enabled, as an open one needs no trial.
    bool* isOnTrial = mode.TrialMap ? mode.TrialMap.find(map->Name) : nullptr;
    trial->object()->setActive(!isOpen && map->Enable && offersTrial && (!isOnTrial || *isOnTrial));
}

bool MapItem::ShowChoice() {
    // A random choice is held as a flag, so it is compared by the random card's name. A card that
    // never received a map is not chosen.
    bool isChosen = mapConfig && mapConfig->Name == (player().IsRandomMap ? RandomMap : player().PvpMapName);
    chosenObj->setActive(isChosen);
    return isChosen;
}

void MapItem::OnClick() {
    if (ConfigDataHelper::IsOpenToPlayer(*mapConfig)) {
        ChooseRankedMap(mapConfig->Name);
        FetchesChosenMap(*SocketI_GetFileInfos, *SocketO_ShowDownloadAssetBundle);
        return;
    }
    // SetMapInfo has already decided whether a trial is offered, and the visible button carries
    // that decision here. Without it the player is told why the map is locked.
    if (trial->object()->isSelfActive())
        return SocketO_ShowPopupTrialMap->Publish(mapConfig, player().PvPModeType);
    SocketO_ShowPopupOk->Publish(lockReason(*mapConfig));
}

// ---- the screen

void C_LSelectMap::OnComponentCreate() {
    // The listener is added before the first choice at the end of this method, so that choice can
    // already mark its card.
    player().MapChanged->AddListener({this, &C_LSelectMap::OnMapChanged});
    if (!ConfigDataHelper::GetPVPConfig()) return;
    // A mode this screen does not list is replaced by its first one before any card is built.
    if (!modes.contains(player().PvPModeType)) player().SetPVPMode(modes.first(), false);
    for (int i = 0; i < listModeItem.size(); ++i) {
        auto& card = *listModeItem[i];
        // Cards beyond the number of modes get no mode and are hidden.
        auto mode = i < modes.size() ? ConfigDataHelper::GetModeConfigWithType(modes[i]) : nullptr;
        card.object()->setActive(bool(mode));
        if (mode) card.SetModeInfo(*mode, InLobby());
        Join(card.SocketO_ShowPopupOk, SocketO->ShowPopupOk);
        card.SocketO_ChooseModeAndMap->AddListener({this, &C_LSelectMap::ChooseModeAndMap});
    }
    for (auto& card : MapItems) {
        // The cards are joined once here. InitMap runs again for each chosen mode and reuses them,
        // so joining there would pile up connections.
        Join(card->SocketO_ShowPopupOk, SocketO->ShowPopupOk);
        Join(card->SocketI_GetFileInfos, SocketI->GetFileInfos);
        Join(card->SocketO_ShowDownloadAssetBundle, SocketO->ShowDownloadAssetBundle);
        Join(card->SocketO_ShowPopupTrialMap, SocketO->ShowPopupTrialMap);
    }
    ChooseModeAndMap(player().PvPModeType, 0);
}

void C_LSelectMap::OnComponentDestroy() {
    // The player's state is shared beyond this screen, so the listener has to be taken off by
    // hand.
    player().MapChanged->RemoveListener({this, &C_LSelectMap::OnMapChanged});
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_LSelectMap::ChooseModeAndMap(ModeType mode, int index) {
    // InitMap reads modeType, so it is stored first. For a mode without configuration the cards
    // stay as they are and nothing is published.
    modeType = mode;
    index_ = index;
    if (!ConfigDataHelper::GetModeConfigWithType(mode)) return;
    InitMap();
    SocketO->ChooseModeAndMap->Publish(mode, index);
}

// Each map of the mode once: the configuration has one record for each place of the turret.
static List<Ref<MapConfig>> mapsOf(const ModeConfig& mode) {
    auto maps = List<Ref<MapConfig>>::empty();
    for (auto& map : orEmpty(ConfigDataHelper::GetAllMapConfig())) {
        int* lastLevel = mode.MaxLevel ? mode.MaxLevel.find(map->Name) : nullptr;
        // A map needs an entry in LifeTime and a ranked configuration, and must not be in the list
        // yet: records A, A, B give A, B. The last level is inclusive, so with 10 a player of
        // level 10 still sees the map and one of level 11 does not.
        if (mode.LifeTime && mode.LifeTime.has(map->Name) && !find(maps, &MapConfig::Name, map->Name) &&
            (!lastLevel || player().AccountLevel <= *lastLevel) &&
            ConfigDataHelper::GetDunecrestRankConfigByMap(map->Name))
            maps.add(map);
    }
    return maps;
}

void C_LSelectMap::InitMap() {
    auto mode = ConfigDataHelper::GetModeConfigWithType(modeType);
    auto features = ConfigDataHelper::GetFeatureConfig();
    // Trials need the feature, at least one trial left and a mode that is open to the player.
    bool offersTrials =
        features && features->E_LPopupTrialMap && Start().TrialsLeft() > 0 && isOpenToPlayer(*mode);
    auto maps = mapsOf(*mode);
    // A mode without maps leaves the former cards and choice in place.
    if (maps.isEmpty()) return;
    // The random entry is built like a map so that it can use an ordinary card. It is inserted
    // first and thus takes the first card.
    auto chance = make<MapConfig>();
    chance->Name = RandomMap;
    chance->Description = "scene_Random_Description";
    chance->Enable = true;
    maps.insert(0, chance);
    for (int i = 0; i < MapItems.size(); ++i) {
        // Past the end of the list there is no map and the card is hidden. Maps beyond the last
        // card are not shown: with 4 cards, the random entry leaves room for 3.
        auto map = at(maps, i);
        MapItems[i]->object()->setActive(bool(map));
        if (!map) continue;
        MapItems[i]->SetMapInfo(map, *mode, offersTrials);
        // A granted trial chooses the map directly, without the test in OnClick that would stop at
        // a locked one.
        MapItems[i]->trial->Offer(Start(), modeType, [this, map] {
            ChooseRankedMap(map->Name);
            StartButtonClicked();
        });
    }
    // Each rebuild returns the choice to random. It comes last because the cards compare the
    // choice with the maps they have just been given.
    ChooseRankedMap(RandomMap);
}

void C_LSelectMap::OnMapChanged() {
    for (auto& card : MapItems)
        if (card->ShowChoice()) descriptionTxt->setText(ToTitle(GetI2(card->mapConfig->Description)));
    if (HostsLobby()) SignalRManager::Instance()->SetMapInRoom(player().PvpMapName);
}

void C_LSelectMap::StartButtonClicked() {
    // Energy is checked before the mode's level, and Prepare comes after both. Each failure ends
    // the attempt before any screen is hidden.
    if (!Start().CheckEnergy(player().PvPModeType)) return;
    if (auto mode = ConfigDataHelper::GetModeConfigWithType(modeType); mode && !isOpenToPlayer(*mode))
        return SocketO->ShowPopupOk->Publish(
            Format(UITextContent::RequiresLevel(), GetI2(mode->Name), mode->LevelRequire));
    // Prepare receives this method as its callback, so a later call passes through all the checks
    // again.
    if (!Start().Prepare(index_, {this, &C_LSelectMap::StartButtonClicked})) return;
    for (auto& step : {SocketO->ShowMatchMaking, SocketO->HideTopBar, SocketO->HideLoading,
                       SocketO->HideMainMenu, SocketO->HideThis})
        step->Publish();
}

// ---- the popup

void C_LPopupTrialMap::SocketLink() {
    // Map and mode arrive as separate values, so each handler updates only its own widgets and
    // does not count on the other having run.
    SocketO->MapConfig->Register(nullptr, {this, &C_LPopupTrialMap::SetMapInfo});
    SocketO->ModeType->Register(nullptr, {this, &C_LPopupTrialMap::SetModeType});
}

void C_LPopupTrialMap::SocketUnlink() { UnRegisterAll(SocketO->MapConfig, SocketO->ModeType); }

void C_LPopupTrialMap::SetMapInfo(Ref<MapConfig> map) {
    mapConfig = map;
    // A null map is remembered, but the texts and picture of the previous one stay.
    if (!map) return;
    txt_Title->setText(GetI2(map->Name));
    txt_Content->setText(ToTitle(GetI2(map->Description)));
    txt_PlayerCount->setText(playersLine(map->Player));
    txt_LevelRequire->setText(lockReason(*map));
    if (auto assets = AssetsManager::Instance()) iconImage->setPicture(assets->GetMapByName(map->Name));
}

void C_LPopupTrialMap::SetModeType(ModeType mode) {
    modeType = mode;
    // The button is set up here and not with the map, because its offer depends on the mode.
    btn_WatchAds->Offer(RankedStart::Of(*SocketI, *SocketO), mode,
                        {this, &C_LPopupTrialMap::StartButtonClicked});
}

void C_LPopupTrialMap::StartButtonClicked() {
    // Opening the popup has not chosen anything yet, so mode and map go into the player's state
    // before Prepare. The map must have been set by then, as its name is read here.
    player().SetPVPMode(modeType, false);
    ChooseRankedMap(mapConfig->Name);
    if (!RankedStart::Of(*SocketI, *SocketO).Prepare(0, {this, &C_LPopupTrialMap::StartButtonClicked}))
        return;
    // The popup lies over the map selection, so that screen is hidden as well as the popup itself.
    for (auto& step : {SocketO->ShowMatchMaking, SocketO->HideTopBar, SocketO->HideLoading,
                       SocketO->HideMainMenu, SocketO->HideSelectMap, SocketO->HideThis})
        step->Publish();
}

}
