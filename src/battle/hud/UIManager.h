#pragma once
#include "battle/gauges/Widgets.h"
#include "battle/report/ResultUpload.h"
#include "framework/messaging/Links.h"

namespace game {

class BattlePopups;
class E_LPopupSupporter;
class UIBattleActivity;
class UIBossWarning;
class UIBulletDropHit;
class UICashEffect;
class UIControl;
class UIDamageEffect;
class UIDeath;
class UIDunecrest;
class UIDynamicCrosshair;
class UIEndGame;
class UIFireAssist;
class UIHPDrop;
class UILeaderboard;
class UILoading;
class UIManagerWeapon;
class UIMatch;
class UIMission;
class UIMoreBzk;
class UIMoreRepairKit;
class UIMusic;
class UIQuest;
class UIReloaderLine;
class UISetting;
class UITarget;
class UITime;
class UITutorial;
class UIWarning;

// The root of the battle screen. It knows every panel, connects them to each other, and decides what spans
// several of them: what shows in death and after it, the way to the result screen, and popups.
class UIManager : public Component {
    COMPONENT(UIManager, Component);
    // ---- in every battle
    FIELD(UIControl, Ref<game::UIControl>);
    FIELD(UITarget, Ref<game::UITarget>);
    FIELD(UIDynamicCrosshair, Ref<game::UIDynamicCrosshair>);
    FIELD(UIManagerWeapon, Ref<game::UIManagerWeapon>);
    FIELD(UISetting, Ref<game::UISetting>);
    FIELD(UITime, Ref<game::UITime>);
    // ---- where the scene has them
    OPTIONAL_FIELD(UILoading, Ref<game::UILoading>);
    OPTIONAL_FIELD(UIEndGame, Ref<game::UIEndGame>);
    OPTIONAL_FIELD(UIBattleActivity, Ref<game::UIBattleActivity>);
    OPTIONAL_FIELD(UIDeath, Ref<game::UIDeath>);
    OPTIONAL_FIELD(UIDamageEffect, Ref<game::UIDamageEffect>);
    OPTIONAL_FIELD(UIHPDrop, Ref<game::UIHPDrop>);
    OPTIONAL_FIELD(UICashEffect, Ref<game::UICashEffect>);
    OPTIONAL_FIELD(UIWarning, Ref<game::UIWarning>);
    OPTIONAL_FIELD(UILeaderboard, Ref<game::UILeaderboard>);
    OPTIONAL_FIELD(UIMatch, Ref<game::UIMatch>);
    OPTIONAL_FIELD(UIMission, Ref<game::UIMission>);
    OPTIONAL_FIELD(UIQuest, Ref<game::UIQuest>);
    OPTIONAL_FIELD(UIDunecrest, Ref<game::UIDunecrest>);
    OPTIONAL_FIELD(UITutorial, Ref<game::UITutorial>);
    OPTIONAL_FIELD(UIMusic, Ref<game::UIMusic>);
    OPTIONAL_FIELD(UIPopupSupporter, Ref<E_LPopupSupporter>);
    OPTIONAL_FIELD(UIMoreBzk, Ref<game::UIMoreBzk>);
    OPTIONAL_FIELD(UIMoreRepairKit, Ref<game::UIMoreRepairKit>);
    OPTIONAL_FIELD(UIBulletDropHit, Ref<game::UIBulletDropHit>);
    OPTIONAL_FIELD(UIFireAssist, Ref<game::UIFireAssist>);
    OPTIONAL_FIELD(UIReloaderLine, Ref<game::UIReloaderLine>);
    OPTIONAL_FIELD(UIBossWarning, Ref<game::UIBossWarning>);
    OPTIONAL_FIELD(canvasGroup_UIControl, Ref<OpacityGroup>);
    OPTIONAL_FIELD(canvasGroup_Play, Ref<OpacityGroup>);  // markers and banners, which give way to the result
    OPTIONAL_FIELD(canvasGroup_UILeaderboard, Ref<OpacityGroup>);
    OPTIONAL_FIELD(uiEnemyRemaining, Ref<Rectangle>);
    OPTIONAL_FIELD(uiRoundTime, Ref<Rectangle>);
    OPTIONAL_FIELD(uiRankInfo, Ref<Rectangle>);
    FIELD(popups, Ref<BattlePopups>);

public:
    MESSAGE_FIELD(SocketO_LocalPlayerDead, TED_CallMessage<bool>);  // false: back again
    MESSAGE_FIELD(SocketO_LocalPlayerDBNO, TED_CallMessage<bool>);  // down but not out; changes nothing
    MESSAGE_FIELD(SocketO_LocalPlayerSpawn, TED_CallMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_ShowUIGameOver, TED_CallMessage<bool>);  // whether the result screen is to show
    MESSAGE_FIELD(SocketO_ShowPopupMoreSupporter, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_GetPopupMoreSupporter, TED_ReturnMessage<bool>);
    MESSAGE_FIELD(SocketO_EndGame, TED_VoidMessage<>);  // each time the result screen is shown

    // Connects the panels. The player hub calls it once, before it makes its own connections.
    void HandleUITime();
    void OnAddMoreTime(int seconds);

    void onDestroyed() override;

private:
    void ConnectClock();
    void ConnectDeath();
    void ConnectControls();
    void ConnectSupporters();
    void ConnectSession();

    void OnLocalPlayerDead(bool dead);
    void OnLocalPlayerSpawn(Ref<SceneObject> player);
    Routine WaitAndShowUI(bool delay);
    Routine WaitAndHideLeaderboard();
    void ArrangeForMode();
    void InitBotOnPVE();
    void ShowControls(bool shown);
    void OnShowCountDown();

    void ShowUIGameOver(bool show);
    void ShowEndGameFail();
    void AfterEndGameAdvert(Action<void()> action);
    void ShowEndGame();
    void ShowResult(bool show);
    void OnInterstitialOpened();
    void OnInterstitialClosed();

    void ShowPopupMoreSupporter();
    bool GetPopupMoreSupporter();
    bool ConditionRejoinRoom();
    bool ConditionInit();

    Links links_;
    RoutineHandle routineWaitAndHideLeaderboard_;
    ResultUpload upload_;
    bool settingIsOn_ = false;  // the pause panel was open when the player died
    bool initBot_ = false;

public:
    // ---- not used by the game
    void OnHealthKitClick();
};

}
