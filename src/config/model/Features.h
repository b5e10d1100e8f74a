#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct Notification;
struct RewardItem;

// Feature switches, chat limits, advert timing, default sensitivities.
struct FeatureConfig : Record {
    MESSAGE(FeatureConfig);
    MEMBER(1, E_LPopupNewFeed, bool);   // the news popup may open on the main menu
    MEMBER(2, E_LPopupMaintain, bool);  // maintenance: a popup replaces the log-in and quits the game
    MEMBER(3, E_LUpdateNameRegion, List<int32_t>);  // gold price of a change: 0 nickname, 1 region, 4 avatar
    MEMBER(4, UseLocalNotification, bool);
    MEMBER(5, E_LFriend, bool);  // friends feature on
    MEMBER(6, E_LUIChat, bool);
    MEMBER(7, MessageCache, int32_t);       // received chat messages kept per list
    MEMBER(8, MessageLimit, int32_t);       // chat messages before a sender is throttled
    MEMBER(9, TimeShowAdEndGame, int32_t);  // play time from which game over shows an advert
    MEMBER(10, E_LCampaign, bool);          // the campaign world map is on
    MEMBER(11, WeaponRequire, bool);        // defence screens show required and recommended weapons
    MEMBER(12, NotUseTutorial, bool);       // the tutorial is skipped
    MEMBER(13, ReduceTimePercent, float);   // share of the remaining upgrade wait that one advert removes
    MEMBER(14, TimeR, float);               // seconds that one advert removes at least
    MEMBER(15, VideoExchageGold, float);    // gold price that replaces one advert
    MEMBER(16, E_LPopupEnergy, bool);       // the energy feature is on
    MEMBER(17, NtfEnerg, bool);             // notify when the energy is refilled
    MEMBER(18, NotUseMainMenu, bool);
    MEMBER(19, DownloadMainMenu, bool);
    MEMBER(20, AutoBan, bool);
    MEMBER(21, HintLevel, int32_t);
    MEMBER(22, TimeFinish, int32_t);
    MEMBER(23, E_LQuest, bool);               // quests are on
    MEMBER(24, E_LPopupTrialMap, bool);       // locked maps may offer a trial through an advert
    MEMBER(25, TimeShowAdEndRound, int32_t);  // play time from which a defence round ends with an advert
    MEMBER(26, UseUIHPDrop, bool);            // the health-drop display is on
    MEMBER(27, UseDailyQuest, bool);
    MEMBER(28, Sensitivity, float);       // default look sensitivity; 0 means 6.6
    MEMBER(29, SensitivityScope, float);  // default scoped sensitivity; 0 means 8.5
};

// Thresholds of the automatic graphics choice.
struct QualityConfig : Record {
    MESSAGE(QualityConfig);
    MEMBER(1, Android, Array<int32_t>);  // per graphics level, memory in MB below which it is chosen
    MEMBER(2, IOS, Array<int32_t>);      // the same for iOS
};

// Bounds of the frame-rate setting.
struct FPSConfig : Record {
    MESSAGE(FPSConfig);
    MEMBER(1, Min, int32_t);
    MEMBER(2, Max, int32_t);
    MEMBER(3, Current, int32_t);
};

// The local come-back notifications.
struct NotificationConfig : Record {
    MESSAGE(NotificationConfig);
    MEMBER(1, Notifications, List<Ref<Notification>>);
    MEMBER(2, Titles, List<Text>);    // random texts for notifications without their own
    MEMBER(3, Messages, List<Text>);  // random texts for notifications without their own
    MEMBER(4, Rewards, Map<int32_t, List<Ref<RewardItem>>>);  // reward lists by index, for the daily gift
};

// One local notification.
struct Notification : Record {
    MESSAGE(Notification);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Title, Text);       // empty: a random one of the section
    MEMBER(3, Message, Text);     // empty: a random one of the section
    MEMBER(4, Minutes, int32_t);  // delay after the start-up; 0 schedules nothing
};

// One loading-screen tip.
struct Tips : Record {
    MESSAGE(Tips);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Title, Text);    // localisation term
    MEMBER(3, Content, Text);  // localisation term
};

// One entry of the news popup.
struct NewFeedData : Record {
    MESSAGE(NewFeedData);
    MEMBER(1, Version, int32_t);
    MEMBER(2, Url, Text);  // address of the picture
    MEMBER(3, RewardType, game::RewardType);
    MEMBER(4, ItemId, int32_t);  // item that the entry advertises
};

// Energy that battles consume.
struct EnergyConfig : Record {
    MESSAGE(EnergyConfig);
    MEMBER(1, Max, int32_t);
    MEMBER(2, Time, int32_t);  // seconds to regenerate one energy
    MEMBER(3, AdMax, int32_t);
    MEMBER(4, Gold, int32_t);      // price of one purchase
    MEMBER(5, Energy, int32_t);    // energy bought for Gold
    MEMBER(6, AdEnergy, int32_t);  // energy granted by one advert
};

}
