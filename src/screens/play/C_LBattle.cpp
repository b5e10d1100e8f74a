/*
 * Runs the screen from which a battle or the campaign starts, with the choice of mode and, where
 * showProfile is set, the list of weapons. ShowPlayMode fetches the account, and ShowProfile takes
 * the weapons from it and has InitWeapon build the cells. Later changes arrive through
 * OnWeaponChange, which replaces the list and builds the cells again. A start passes
 * CheckAssetBundle first and then hands over to matchmaking by events.
 */
#include "screens/play/C_LBattle.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/rules/Find.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/messaging/Join.h"
#include "net/SignalRManager.h"
#include "services/StonepikeAnalytics.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Loading.h"
#include "state/queries/Weapons.h"
#include "text/Casing.h"
#include "text/PopupTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/items/ArsenalScrollView.h"
#include "widgets/items/ItemCells.h"

namespace game {

REGISTER_COMPONENT(C_LBattle);

// ---- life

void C_LBattle::SocketLink() {
    // Without the profile no weapon list is loaded, so there is nothing to bring up to date.
    if (showProfile) SocketO->OnWeaponChange->Register({this, &C_LBattle::OnWeaponChange});
    SocketO->ShowPlayMode->Register({this, &C_LBattle::ShowPlayMode});
    SocketO->UpdatePlayMode->Register({this, &C_LBattle::ShowPlayMode});
    SocketO->ChooseMode->Register({this, &C_LBattle::ChooseMode});
}

void C_LBattle::SocketUnlink() {
    UnRegisterAll(SocketO->OnWeaponChange, SocketO->ShowPlayMode, SocketO->UpdatePlayMode,
                  SocketO->ChooseMode);
}

void C_LBattle::OnComponentCreate() {
    if (auto assets = AssetsManager::Instance(); assets && showCharacter)
        CharacterImage->setPicture(assets->GetTexture());
    if (startButton) startButton->onClick.add({this, &C_LBattle::HandleStartClick});
    if (campaignButton) campaignButton->onClick.add({this, &C_LBattle::HandleCampaignClick});
    if (showProfile) ShowProfile();
    LinkModes();
}

void C_LBattle::OnComponentDestroy() {
    contextWeapon = nullptr;
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- modes

void C_LBattle::LinkModes() {
    if (pvpModeItem) {
        // Joins the item's sockets to those of this screen, so that its requests and popups take
        // the same way as the screen's own.
        Join(pvpModeItem->SocketI_GetFileInfos, SocketI->GetFileInfos);
        Join(pvpModeItem->SocketO_ShowDownloadAssetBundle, SocketO->ShowDownloadAssetBundle);
        Join(pvpModeItem->SocketO_ShowPopupOk, SocketO->ShowPopupOk);
        Join(pvpModeItem->SocketO_ShowCampaignInfo, SocketO->ShowCampaignInfo);
    }
    auto link = [](const Ref<Toggle>& toggle, ModeType mode, bool isOn) {
        if (!toggle) return;
        // Only switching on sets the mode. The toggle that goes off at the same time must not
        // write, or the order of the two calls would decide.
        toggle->onChange.add([mode](bool on) {
            if (on) player().MenuMode = mode;
        });
        toggle->setOn(isOn);
    };
    link(toggleRank, ModeType::RankDunecrestSolo, player().IsDunecrestRankMode());
    link(toggleDunecrest, ModeType::Dunecrest, !player().IsDunecrestRankMode());
}

void C_LBattle::ChooseMode(ModeType mode) {
    if (mode != ModeType::TeamDeathMatchPVP) return;
    // Everything goes off before the matching toggles go on; the other way round, this loop could
    // clear the one just chosen.
    if (scrollView)
        for (auto& toggle : scrollView->object()->getAllBelow<Toggle>()) toggle->setOn(false);
    for (auto& toggle : orEmpty(pvpModes))
        if (toggle && toggle->object()->get<ModeItem>()) toggle->setOn(true);
}

void C_LBattle::ShowPlayMode() {
    // Without an answer the account from before is kept.
    if (auto answer = SocketI->GetAccount->Call()) AccountInfo = answer->Data;
}

// ---- weapons

void C_LBattle::ShowProfile() {
    SocketO->ShowLoading->Publish();
    // Has to come before the next line, which reads the weapons from the account that it fetches.
    // If there is none, the list is empty.
    ShowPlayMode();
    playerWeapons = orEmpty(AccountInfo ? AccountInfo->WeaponInfos : nullptr);
    InitWeapon(true);
    SocketO->HideLoading->Publish();
}

// Called on whichever thread brings the change.
void C_LBattle::OnWeaponChange(List<Ref<WeaponInfo>> weapons) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), weapons] {
        if (!self || !self->AccountInfo) return;
        // The account gets the new list too, so that it and the screen name the same weapons.
        self->playerWeapons = self->AccountInfo->WeaponInfos = weapons;
        self->InitWeapon(false);
    });
}

// At first the equipped weapon moves to the front, also in the account.
void C_LBattle::InitWeapon(bool isFirstLoad) {
    if (!scrollView_Weapon) return;
    auto equipped = find(playerWeapons, &WeaponInfo::WeaponState, WeaponState::Equipped);
    int selected = equipped ? playerWeapons.indexOf(equipped) : 0;
    // Equipped at index 3, the weapon trades places with the one at 0, and selected becomes 0 in
    // the same step. Later calls keep the order and just select the row where the equipped weapon
    // is.
    if (isFirstLoad && equipped) std::swap(playerWeapons[0], playerWeapons[std::exchange(selected, 0)]);
    auto cells = List<Ref<Object>>::empty();
    for (auto& weapon : playerWeapons) cells.add(WeaponCellDto::Of(weapon->WeaponID, weapon));

    // Made once and used for each update after that, until OnComponentDestroy lets it go.
    if (!contextWeapon) contextWeapon = make<ArsenalScrollViewContext>();
    contextWeapon->OnView = {this, &C_LBattle::HandleViewWeapon};
    contextWeapon->OnEquipment = {this, &C_LBattle::HandleEquipWeapon};
    contextWeapon->SetSelectedIndex(selected);
    scrollView_Weapon->UpdateData(cells, contextWeapon);
    // Only the first load moves the selection in the view itself; later updates pass it through
    // the context.
    if (isFirstLoad) scrollView_Weapon->UpdateSelection(selected, false);
}

void C_LBattle::HandleViewWeapon(int row) {
    // The row is an index into playerWeapons, which holds because the cells are built from that
    // list in the same order. Sorting one without the other would open the wrong weapon.
    if (auto weapon = ConfigDataHelper::GetWeaponById(playerWeapons[row]->WeaponID))
        SocketO->ShowArsenalAccessory->Publish(weapon);
}

// The list follows the account's change, not the answer.
void C_LBattle::HandleEquipWeapon(int id) { askServer(this, SocketI->EquipWeapon, id); }

// ---- to the battle

// A package that the manifest does not know is not trusted.
bool C_LBattle::CheckAssetBundle() {
    // The tests stop at the first that fails: without a chosen map, no files are asked about. The
    // manifest is searched by the name in lower case.
    return !player().MapName.isEmpty() &&
           !FetchesChosenMap(*SocketI->GetFileInfos, *SocketO->ShowDownloadAssetBundle) &&
           ConfigDataHelper::GetMetaFile(toLower(player().MapName));
}

void C_LBattle::HandleStartClick() {
    if (!CheckAssetBundle()) return;
    // Brings the player's state up to the current account before matchmaking is told to show.
    player().Convert(SocketI->GetAccount->Call()->Data);
    for (auto& step : {SocketO->ShowMatchMaking, SocketO->HideTopBar, SocketO->HideLoading}) step->Publish();
    SocketO->HideAndLeaveLobby->Publish(false);
    // This screen hides itself after the other events are out, so they are sent while it is still
    // up.
    SocketO->HideThis->Publish();
    StonepikeAnalytics::LogEvent(EventName::MainToPlay);
}

// Others who wait in the player's lobby would lose their host.
void C_LBattle::HandleCampaignClick() {
    if (!InLobby()) return SocketO->ShowCampaign->Publish();
    // Confirming calls LeaveLobby, which does not open the campaign itself.
    SocketO->ShowPopupConfirmWithContentAction->Publish(PopupContent::LeaveLobby(),
                                                        {this, &C_LBattle::LeaveLobby}, nullptr);
}

void C_LBattle::LeaveLobby() {
    auto* hub = SignalRManager::Instance();
    if (!hub) return;
    hub->LeaveLobby();
    // Published here, so that listeners learn of the leaving without waiting for word from the
    // server.
    hub->LobbyInfoChange->Publish();
}

}
