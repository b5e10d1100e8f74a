#pragma once
#include "battle/gauges/Widgets.h"
#include "battle/session/BattleActivity.h"

namespace game {

class BattlePopups;
class UIItemLoading;
struct RespawnConfig;

// Takes over when the player dies: tells who did it, offers to go on for an advert or for gold while a
// count-down runs, and else gives the battle up.
class UIDeath : public Component {
    COMPONENT(UIDeath, Component);
    OPTIONAL_FIELD(deathAnim, Ref<SceneObject>);
    OPTIONAL_FIELD(bg_dead, Ref<Image>);
    OPTIONAL_FIELD(killedByTxt, Ref<Label>);
    OPTIONAL_FIELD(skipViewShooterBtn, Ref<Button>);
    FIELD(popups, Ref<BattlePopups>);
    // ---- against the computer
    FIELD(endGameLoading, Ref<UIItemLoading>);
    FIELD(respawnRemainTxt, Ref<Label>);
    OPTIONAL_FIELD(skipToEndGameBtn, Ref<Button>);
    OPTIONAL_FIELD(respawnWithAdPVEBtn, Ref<Button>);
    OPTIONAL_FIELD(adStatusTxt, Ref<Label>);
    OPTIONAL_FIELD(respawnWithGoldPVEBtn, Ref<Button>);
    FIELD(goldRespawnPvETxt, Ref<Label>);
    OPTIONAL_FIELD(respawnByPVE, Ref<Label>);  // stands in for the gold button
    FIELD(currentTimer, int);                  // seconds for the match clock after a free respawn
    // ---- against players; the second ones are for a player without the cash
    FIELD(respawnLoading, Ref<UIItemLoading>);
    OPTIONAL_FIELD(respawnLoading2, Ref<UIItemLoading>);
    OPTIONAL_FIELD(respawnLoading3, Ref<UIItemLoading>);  // without any paid choice
    OPTIONAL_FIELD(respawnWithCashPVPBtn, Ref<Button>);
    OPTIONAL_FIELD(respawnWithGoldPVPBtn, Ref<Button>);
    OPTIONAL_FIELD(respawnWithGoldPVPBtn2, Ref<Button>);
    OPTIONAL_FIELD(goldRespawnPvPTxt2, Ref<Label>);

public:
    MESSAGE_FIELD(SocketO_LocalPlayerDead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_BattleActivity2, TED_CallMessage<BattleActivity>);
    MESSAGE_FIELD(SocketO_Timer, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_MissionResult, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_Respawning, TED_ReturnMessage<bool>);  // whether it shows a death
    // A death opens nothing while one of these holds.
    MESSAGE_FIELD(SocketO_ConditionMoreTime, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_ConditionMatchEnd, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_ConditionEndGame, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_SkipViewShooter, TED_VoidMessage<>);  // the player gives up
    MESSAGE_FIELD(SocketO_ShowEndGameFail, TED_VoidMessage<>);  // five seconds later
    MESSAGE_FIELD(SocketO_NewRound, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_AddMoreTime, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_MatchEnd, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_Respawn, TED_VoidMessage<>);

    void SkipViewShooterClicked();  // gives up
    void AdsButtonClicked();
    void GoldRespawnButtonClicked();
    void CashRespawnButtonClicked();

    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;

private:
    bool IsBattleOver();
    void LocalPlayerDead(bool dead);
    void GenerateBattleActivity2(BattleActivity kill);
    void OnMissionResult(int result);
    Routine Show();
    void OfferRespawn();
    Routine EndGamePVE();
    Routine EndGameAfter(float seconds);  // the count-down shows them
    Routine EndGameFail();
    Routine WaitAndShowEndGame(float second);
    void ShowAdvertState(bool isLoaded);
    void OnVideoLoaded() { ShowAdvertState(true); }
    void OnVideoFailedToLoad() { ShowAdvertState(false); }
    void OnVideoRewarded();
    void Pay(bool gold);
    void OnRespawnPVE(bool isGold);
    void OnRespawnPVP(bool isGold, bool isCash);
    void OnRespawned();
    void HideDeath();
    void HideChoices();
    void CheckCash();

    bool isRespawning_ = false, isShowing_ = false;
    int maxPvERespawn_ = 0;  // offers left in this battle
    Ref<RespawnConfig> respawnConfig_;
    float timeAdsButtonClicked_ = -1;

public:
    // ---- not used by the game
    Routine RespawnPVP();
};

}
