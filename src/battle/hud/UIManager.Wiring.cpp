/*
 * Joins the panels' messages to each other and to UIManager's own handlers. In each links_.Add the
 * first message is the one sent or asked, the second the panel message or method that receives or
 * answers it. HandleUITime finds the panels that lie elsewhere, then goes group by group through
 * the Connect methods, leaving out the death and supporter groups when their panel is absent. The
 * links stay in links_ until onDestroyed undoes them together.
 */
#include "battle/hud/UIManager.h"
#include "battle/hud/Panels.h"
#include "battle/results/C_LPopupSupporter.h"
#include "battle/session/GameClient.h"
#include "config/model/Maps.h"
#include "services/AdmobManager.h"

namespace game {

void UIManager::HandleUITime() {
    // These lie outside the HUD's own template.
    if (!UIEndGame) UIEndGame = object()->root()->getBelow<game::UIEndGame>(true);
    if (!UIMusic) UIMusic = object()->root()->getBelow<game::UIMusic>(true);
    links_.Add(SocketO_LocalPlayerDead, {this, &UIManager::OnLocalPlayerDead});
    links_.Add(SocketO_LocalPlayerSpawn, {this, &UIManager::OnLocalPlayerSpawn});
    links_.Add(SocketO_ShowUIGameOver, {this, &UIManager::ShowUIGameOver});
    links_.Add(SocketO_ShowPopupMoreSupporter, {this, &UIManager::ShowPopupMoreSupporter});
    links_.Add(SocketO_GetPopupMoreSupporter, {this, &UIManager::GetPopupMoreSupporter});
    ConnectClock();
    // ConnectDeath uses UIDeath in each line without testing it, so the optional field has to be
    // tested here.
    if (UIDeath) ConnectDeath();
    ConnectControls();
    if (UIDunecrest) ConnectSupporters();
    ConnectSession();
    hearAdverts(this)
        ->on(&AdmobManager::OnInterstitialOpened, {this, &UIManager::OnInterstitialOpened})
        ->on(&AdmobManager::OnInterstitialClosed, {this, &UIManager::OnInterstitialClosed});
}

// Many links hold a bare pointer to this object, among them those given to the GameClient, so they
// must not outlast it.
void UIManager::onDestroyed() { links_.Undo(); }

void UIManager::ConnectClock() {
    links_.Add(UITime->SocketO_ShowUIGameOver, {this, &UIManager::ShowUIGameOver});
    // Here UISetting asks and UITime answers, so the value travels against the direction in which
    // the link is written.
    links_.Add(UISetting->SocketI_GetLifeTime, UITime->SocketO_GetLifeTime);
    links_.Add(UISetting->SocketO_AddMoreTime, UITime->SocketO_AddMoreTime);
    if (UILeaderboard) links_.Add(UITime->SocketO_ShowWarning, UILeaderboard->SocketO_ShowWarning);
    links_.Add(UITime->SocketO_ShowSupportItem, UIControl->SocketO_ShowSupportItem);
    links_.Add(UITime->SocketO_RequestShowCountDown, {this, &UIManager::OnShowCountDown});
}

void UIManager::ConnectDeath() {
    links_.Add(UITime->SocketO_Timer, UIDeath->SocketO_Timer);
    links_.Add(UIDeath->SocketO_AddMoreTime, UITime->SocketO_AddMoreTime);
    links_.Add(UIDeath->SocketO_ConditionMatchEnd, UITime->SocketO_ConditionMatchEnd);
    links_.Add(UIDeath->SocketO_NewRound, UIControl->SocketO_NewRound);
    links_.Add(UIDeath->SocketO_ConditionEndGame, UISetting->SocketO_ConditionEndGame);
    links_.Add(UIDeath->SocketO_MatchEnd, UITime->SocketO_MatchEnd);
    // A failure goes through ShowEndGameFail, which sends the upload before it shows the result;
    // the clock's SocketO_ShowUIGameOver leads to ShowUIGameOver directly, which sends none.
    links_.Add(UIDeath->SocketO_ShowEndGameFail, {this, &UIManager::ShowEndGameFail});
    links_.Add(UIDeath->SocketO_ConditionMoreTime, [] { return false; });  // nobody offers any
}

void UIManager::ConnectControls() {
    links_.Add(UIControl->SocketO_Radar, UITarget->SocketO_Radar);
    links_.Add(UIControl->SocketO_ShowManagerWeapon, UIManagerWeapon->SocketO_ShowManagerWeapon);
    links_.Add(UIControl->SocketO_Aim, UIDynamicCrosshair->SocketO_Aim);
    if (UITutorial) {
        links_.Add(UIControl->SocketO_Aim, UITutorial->SocketO_Aim);
        links_.Add(UITutorial->SocketO_EnableAim, UIControl->SocketO_EnableAim);
        links_.Add(UITutorial->SocketO_HideTarget, UITarget->SocketO_HideTarget);
    }
    links_.Add(UIManagerWeapon->SocketO_ChangeWeaponClicked, UIDynamicCrosshair->SocketO_ChangeWeaponClicked);
    links_.Add(UIManagerWeapon->SocketO_ChangeWeapon, UIControl->SocketO_ChangeWeapon);
    links_.Add(UIManagerWeapon->SocketO_ChangeWeaponClicked, UIControl->SocketO_ChangeWeaponClicked);
    links_.Add(UIManagerWeapon->SocketO_SetAimClicked, UIControl->SocketO_SetAimClicked);
    links_.Add(UIManagerWeapon->SocketO_ThermalClicked, UIControl->SocketO_ThermalClicked);
}

void UIManager::ConnectSupporters() {
    links_.Add(UIDunecrest->SocketO_ConditionUseRepairKit, UIControl->SocketO_ConditionUseRepairKit);
    links_.Add(UIDunecrest->SocketO_ShowWarning, UIQuest->SocketO_ShowWarning);
    links_.Add(UIControl->SocketO_HealthVal, UIDunecrest->SocketO_HealthVal);
    links_.Add(UIControl->SocketO_HealthVal, UIDamageEffect->SocketO_HealthVal);
    if (UITutorial) {
        links_.Add(UIDunecrest->SocketO_UseRepairKit, UITutorial->SocketO_UseRepairKit);
        links_.Add(UITutorial->SocketO_UnlockRepairKit, UIDunecrest->SocketO_UnlockRepairKit);
    }
    // The popup that sends this message is a second component on the object of UIPopupSupporter.
    // Either may be absent, and then the link is left out.
    if (auto popup = UIPopupSupporter ? UIPopupSupporter->object()->get<C_LPopupSupporter>() : nullptr)
        links_.Add(popup->SocketO_MoreSuppoter, UIDunecrest->SocketO_MoreSuppoter);
    // The tutorial and this panel can both unlock the repair kit; both links end in the same
    // UIDunecrest message, which lifts the cover.
    if (UIMoreRepairKit)
        links_.Add(UIMoreRepairKit->SocketO_UnlockRepairKit, UIDunecrest->SocketO_UnlockRepairKit);
}

void UIManager::ConnectSession() {
    auto client = GameClient::Instance();
    // HandleUITime runs once, so a client that appears only later gets none of these links.
    if (!client) return;
    // The client's two questions are answered from what is on screen: whether the loading cover is
    // still up, and whether the result screen is shown.
    links_.Add(client->ConditionRejoinRoom, {this, &UIManager::ConditionRejoinRoom});
    links_.Add(client->ConditionInit, {this, &UIManager::ConditionInit});
    links_.Add(client->ShowPopupOk, {popups, &BattlePopups::ShowPopupOk});
    links_.Add(client->ShowPopupOkWithAction, {popups, &BattlePopups::ShowPopupOkWithAction});
    links_.Add(client->ShowPopupConfirmWithAction, {popups, &BattlePopups::ShowPopupConfirmWithAction});
    links_.Add(client->ShowPopupConfirmWithAction2, {popups, &BattlePopups::ShowPopupConfirmWithAction2});
}

}
