#pragma once
#include "battle/gauges/Widgets.h"
#include "framework/messaging/Links.h"

// What kills in quick succession earn.
namespace game {

enum class MedalType : uint8_t;
struct EnemyStats;

// How often a grade has been earned in this battle, on the screen.
class MedalTally : public Component {
    COMPONENT(MedalTally, Component);
    FIELD(effectObj, Ref<SceneObject>);
    FIELD(img, Ref<Image>);
    FIELD(amountTxt, Ref<Label>);

public:
    void CountOne();

private:
    int amount_ = 0;
};

// Gives at most one medal for the kills of a second, and one for a boss; shows them one after the other.
class AchievementManager : public Component {
    COMPONENT(AchievementManager, Component);
    // Vehicles destroyed, or soldiers blown up...
    FIELD_WITH(perfect_2_Vehicle, 4, int);
    FIELD_WITH(perfect_1_Soldier, 10, int);
    FIELD_WITH(excellent_2_Vehicle, 3, int);
    FIELD_WITH(excellent_1_Soldier, 8, int);
    FIELD_WITH(great_2_Vehicle, 2, int);
    FIELD_WITH(great_1_Soldier, 7, int);
    // ...soldiers killed in any way...
    FIELD_WITH(welldone_1_Soldier, 6, int);
    FIELD_WITH(goodjob_1_Soldier, 4, int);
    // ...or, in the first mission, blown up.
    FIELD_WITH(map1_welldone_1_Soldier, 5, int);
    FIELD_WITH(map1_goodjob_1_Soldier, 3, int);
    FIELD_WITH(allowTime1, 1, float);                // seconds of a window
    OPTIONAL_FIELD(tallies, List<Ref<MedalTally>>);  // from "perfect" down to "good job"

public:
    MESSAGE_FIELD(SocketO_ShowAchievement, TED_VoidMessage<MedalType>);

    void onFirstFrame() override;
    void onDestroyed() override { links_.Undo(); }

private:
    // Some vehicles take their crew with them: that must not count as a combo.
    struct Count {
        int kills = 0;
        bool stopped = false;
        void Add() { kills += !stopped; }
    };
    struct Window {
        Count forGoodjob, forWelldone, blownUp, vehicles;
        int blownUpInFirstMission = 0;
    };

    void OnCheckAchievement2(int botType, int botId, bool deadByExplosion);
    void CountVehicle(int botType);
    void ResetCount(int round);
    Routine ShowAchievementAsync1();
    std::optional<MedalType> Earned() const;
    void OnBossDeath(Ref<EnemyStats> boss);
    void OnShowAchievemt(MedalType medal);
    Routine ShowWaiting();
    void UpdateHUD(MedalType medal);

    Links links_;
    Window window_;
    std::optional<double> windowOpenedAt_;  // real time
    RoutineHandle evaluation_, display_;
    std::vector<MedalType> waiting_;  // the newest shows first
    bool isMap1_ = false;
};

// Slows the battle down when a barrel or a vehicle takes others with it, and after every tenth vehicle.
class SlowmotionManager : public Component {
    COMPONENT(SlowmotionManager, Component);
    FIELD_WITH(slowmotionTime, 5, float);  // real seconds
    FIELD_WITH(timeScale, 0.3f, float);
    FIELD_WITH(explosionSoldierMax, 4, int);  // taken along
    FIELD_WITH(explosionVehicleMax, 1, int);
    FIELD_WITH(fireVehicleMax, 10, int);
    FIELD_WITH(allowSlowmotionTime, 0.5f, float);  // real seconds within which a kill counts as taken along

public:
    void OnShowSlomotion();

    void onActivated() override;
    void onDeactivated() override;

private:
    struct Blast {
        double until = 0;  // real time
        int soldiers = 0, vehicles = 0;
        bool IsOpen() const;
    };

    void OnCheckSlowmotion(int botType, int botId, bool shooterIsPlayer);
    void OnNewRound(int round);
    bool TakeCredit(Blast& blast) const;
    Routine StartSlowmotion();
    void EndSlowmotion();

    Links links_;
    Blast ofStatic_, ofVehicle_;
    int fireVehicleAmount_ = 0;
};

}
