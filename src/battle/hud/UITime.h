#pragma once
#include "battle/gauges/Widgets.h"
#include "battle/report/ResultUpload.h"

namespace game {

struct PackageDropConfig;

// Ends the match: sends the result, retires the player and asks for the result screen. It can also count a
// match down and start what is due on the way; no mode asks for that, and its object stays hidden.
class UITime : public Component {
    COMPONENT(UITime, Component);
    FIELD(timeTxt, Ref<Label>);
    OPTIONAL_FIELD(playerTxt, Ref<Label>);
    FIELD(others, List<Ref<SceneObject>>);  // see Slot
    OPTIONAL_FIELD(skip5sButton, Ref<Button>);
    OPTIONAL_FIELD(soundWarning, Ref<SoundClip>);  // ten seconds before the end

public:
    MESSAGE_FIELD(SocketO_NewRound, TED_CallMessage<int>);     // starts the count-down
    MESSAGE_FIELD(SocketO_AddMoreTime, TED_CallMessage<int>);  // anew from so many seconds; 0 ends the game
    // Ends the match: no round is left.
    MESSAGE_FIELD(SocketO_MatchEnd, TED_CallMessage<>);
    // These would end the match, too, the last one four seconds later, but nothing publishes them.
    MESSAGE_FIELD(SocketO_ShowEndGameFail, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_OutOfMoreTime, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_MissionResult, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_ShowCountDown, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_ConditionMatchEnd, TED_ReturnMessage<bool>);
    MESSAGE_FIELD(SocketO_ConditionTimeEnd, TED_ReturnMessage<bool>);  // never
    MESSAGE_FIELD(SocketO_GetLifeTime, TED_ReturnMessage<int>);        // seconds left

    MESSAGE_FIELD(SocketO_Timer, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_ShowWarning, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_ShowSupportItem, TED_VoidMessage<Ref<PackageDropConfig>>);
    MESSAGE_FIELD(SocketO_RequestShowCountDown, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_GameEnd, TED_VoidMessage<>);  // its listeners still see the match as open
    MESSAGE_FIELD(SocketO_ShowUIGameOver, TED_VoidMessage<bool>);

    void Skip5sButtonClick();
    void UpdateLevelTimer(float totalSeconds);

    void onCreated() override;
    void onFirstFrame() override;
    void onDeactivated() override;
    void onDestroyed() override;
    void onPause(bool paused) override { CaculateTimeInactive(paused); }
    void onFocus(bool focused) override { CaculateTimeInactive(!focused); }

private:
    enum Slot { FinalLook, FinalLook2, NormalLook, UntilTheEnd, CountDownPanel };
    void ShowSlot(Slot slot, bool shown);
    void SetTime(bool isEnd);

    void OnNewRound(int round);
    void OnAddMoreTime(int time);
    void Restart(DateTime start);
    void StopClock();
    Routine StartShowWarning();  // the count-down itself
    void Tick();
    void HandleCallSupportItem(int elapsed);
    void PlanDrops();
    void PlanWarnings();
    void GetToken();
    void CaculateTimeInactive(bool paused);

    // One after the other, once no round is left (docs/battle.md, "The end").
    void OnMatchEnd();
    Routine SrartShowCountDown();
    void SendBattleResult();
    void OnLocalDead();  // fells the player, and asks for the result screen

    DateTime start_;
    int lifeTime_ = 400, timer_ = 0;  // seconds
    bool isPlayedOut_ = false;        // no round is left; defeat or giving up does not set it
    RoutineHandle clock_, ending_;
    ResultUpload upload_;
    std::vector<int> timeDrop_, timeSupport_;   // seconds from the start
    std::vector<int> timeWarning_;              // seconds before the end
    int totalTimeUpdate_ = 0, timeUpdate_ = 0;  // when the access token is renewed, and how often it is tried
    std::optional<double> timeStartInactive_;
};

}
