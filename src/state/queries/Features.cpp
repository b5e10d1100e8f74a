/*
 * Reads switches and small settings out of the loaded configuration on each call, so they follow a
 * reload without any refresh. Most go through one helper for the feature section; a few put a
 * usual value in place of a missing one. The new feed check also consults a value saved on the
 * device.
 */
#include "state/queries/Features.h"
#include "config/model/Connection.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/rules/Find.h"
#include "state/Config.h"
#include "state/queries/Search.h"

namespace game {

Ref<FeatureConfig> ConfigDataHelper::GetFeatureConfig() { return follow(data, &GameConfig::FeatureConfig); }
Ref<PlayerDefaultConfig> ConfigDataHelper::GetPlayerDefaultConfig() {
    return follow(data, &GameConfig::PlayerDefaultConfig);
}

// The result type follows the member, so one helper serves switches, numbers and fractions alike.
template <class T> static T feature(T FeatureConfig::* member) {
    return follow(ConfigDataHelper::GetFeatureConfig(), member);
}
int ConfigDataHelper::GetHintLevel() { return feature(&FeatureConfig::HintLevel); }
bool ConfigDataHelper::GetActiveWorlMap() { return feature(&FeatureConfig::E_LCampaign); }
// The 5 stands in only while no configuration is loaded at all. Once there is one, its own number
// counts, even 0.
int ConfigDataHelper::GetMessageLimit() { return data ? feature(&FeatureConfig::MessageLimit) : 5; }
int ConfigDataHelper::GetTimeFinish() { return feature(&FeatureConfig::TimeFinish); }
bool ConfigDataHelper::UseUIHPDrop() { return feature(&FeatureConfig::UseUIHPDrop); }
bool ConfigDataHelper::UseQuest() { return feature(&FeatureConfig::E_LQuest); }
bool ConfigDataHelper::UseDailyQuest() { return feature(&FeatureConfig::UseDailyQuest); }

// Zero means "not set": 0 gives the usual 6.6 for the plain view, while 4 stays 4. A configuration
// therefore cannot ask for a speed of 0.
static float setOr(float set, float usual) { return set != 0 ? set : usual; }
float ConfigDataHelper::GetSensitive() { return setOr(feature(&FeatureConfig::Sensitivity), 6.6f); }
float ConfigDataHelper::GetSensitiveScope() { return setOr(feature(&FeatureConfig::SensitivityScope), 8.5f); }
List<int> ConfigDataHelper::GetQualitySetting() {
    return follow(data, &GameConfig::QualityConfig, &QualityConfig::Android);
}

List<Ref<NewFeedData>> ConfigDataHelper::GetNewFeedConfig() {
    return follow(data, &GameConfig::NewFeedConfig);
}
bool ConfigDataHelper::IsNewFeedDue() {
    // The saved value is a day of the month in UTC. Its default 0 is no such day, so a player who
    // never closed the feed gets it; a saved 14 hides it on the 14th and lets it return on the
    // 15th.
    return feature(&FeatureConfig::E_LPopupNewFeed) &&
           Config::TryGetInt("new_feed", 0) != DateTime::utcNow().day();  // when it was last closed
}
List<Ref<Tips>> ConfigDataHelper::GetListTips() { return follow(data, &GameConfig::Tips); }
Ref<NotificationConfig> ConfigDataHelper::GetNotificationConfig() {
    return follow(data, &GameConfig::NotificationConfig);
}
List<Ref<RewardItem>> ConfigDataHelper::GetListRewardNtf(int index) {
    auto rewards = follow(GetNotificationConfig(), &NotificationConfig::Rewards);
    // Only a missing list is caught here; the index is handed on as it came.
    return rewards ? rewards.get(index) : nullptr;
}
Ref<BattleMusic> ConfigDataHelper::GetBattleMusic() { return follow(data, &GameConfig::BattleMusic); }
Ref<AvatarItem> ConfigDataHelper::GetAvatarItemById(int id) {
    return find(follow(data, &GameConfig::ConnectionConfig, &ConnectionConfig::AvatarItems), &AvatarItem::Id,
                id);
}
Text ConfigDataHelper::GetAvatartModelById(int id) {
    auto avatar = GetAvatarItemById(id);
    // Callers get a text even for an unknown avatar, so they need no null check for that case.
    return avatar ? avatar->Model : Text("");
}

}
