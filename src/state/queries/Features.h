#pragma once
#include "state/ConfigDataHelper.h"

namespace game {

struct AvatarItem;
struct BattleMusic;
struct FeatureConfig;
struct NewFeedData;
struct NotificationConfig;
struct PlayerDefaultConfig;
struct RewardItem;
struct Tips;

// Switches and small settings of screens. What is missing is null, 0 or false.
namespace ConfigDataHelper {

Ref<FeatureConfig> GetFeatureConfig();

bool GetActiveWorlMap();
int GetMessageLimit();  // chat messages before a sender must wait
bool UseUIHPDrop();
bool UseQuest();
bool UseDailyQuest();

// How fast the view turns where the player has set nothing, plainly and through a scope.
float GetSensitive();
float GetSensitiveScope();
// For each quality level, the memory in megabytes below which it is chosen; null without a configuration.
List<int> GetQualitySetting();

List<Ref<NewFeedData>> GetNewFeedConfig();
bool IsNewFeedDue();  // there is a feed, and the player has not closed it for today
List<Ref<Tips>> GetListTips();
Ref<NotificationConfig> GetNotificationConfig();
List<Ref<RewardItem>> GetListRewardNtf(int index);
Ref<BattleMusic> GetBattleMusic();
Ref<AvatarItem> GetAvatarItemById(int id);
Text GetAvatartModelById(int id);  // empty for unknown avatars

// ---- not used by the game
int GetHintLevel();
Ref<PlayerDefaultConfig> GetPlayerDefaultConfig();  // the start of a new account
int GetTimeFinish();

}

}
