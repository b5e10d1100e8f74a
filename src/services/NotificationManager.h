#pragma once
#include "core/Time.h"
#include "engine/scene/Component.h"
#include "game.h"
#include <optional>

namespace game {

struct EventData;
struct GetEnergyResponseData;
struct TopRewardConfig;

// Calls players back: when their energy is full, before a starter pack ends, and when rank points start anew.
// The first two are scheduled when the player leaves the game, and taken back on the return.
class NotificationManager : public Component {
    COMPONENT(NotificationManager, Component);

public:
    static Ref<NotificationManager> Instance();  // null when no scene has one

    static constexpr int Ntf_Energy_Id = 1501, Ntf_Leaderboard_Id = 2312;
    // 69 hours, one day and 3 hours before the pack's end.
    static constexpr int Ntf_StarterPack_3HS = 23123, Ntf_StarterPack_1D = 15019, Ntf_StarterPack_3HE = 23129;

    // ---- news that change what is scheduled
    void ShowEnergyCountDown(const Ref<GetEnergyResponseData>& energy);
    void ShowStarterPackCountDown(const List<Ref<EventData>>& packs);
    void ShowLeaderboardCountDown();  // once, at the start

    void SetIsPaused(bool paused);  // the player has left, or come back
    void PushEnergyFull();
    void PushStaterPack();
    void PushLeaderboardReset();
    void LeaderboardReset(const Ref<TopRewardConfig>& config);
    // On the clock of UTC, as the server counts. None when the expression names no moment, or is none.
    static std::optional<DateTime> CronNextSchedule(const Text& expression, DateTime now);

    double timeEnergyFull = 0, timeLeaderboardReset = 0;  // seconds from when they were computed; 0: none
    DateTime endTime;                                     // of the starter pack; year 1 before there was one

    void onCreated() override;
    void onFocus(bool focused) override { SetIsPaused(!focused); }
    void onPause(bool paused) override { SetIsPaused(paused); }

private:
    bool isPaused_ = false;

public:
    // ---- not used by the game
    bool IsPaused() const { return isPaused_; }
};

}
