#include "widgets/StarGoals.h"
#include "config/model/Missions.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

static Text timeGoal(int seconds) {
    auto time = TimeSpan::ofSeconds(seconds);
    return time.seconds() ? Format(UITextContent::ui_quest_star_2_2(), time.minutes(), time.seconds())
                          : Format(UITextContent::ui_quest_star_2_1(), time.minutes());
}

static Text thirdGoal(const FightLevelConfig& level) {
    if (level.BotKilled && !level.BotKilled.isEmpty()) {
        auto& [enemy, count] = level.BotKilled.entry(0);
        return level.BotKilled.size() == 1 ? Format(UITextContent::GetBotNameByType(enemy), count) : nullptr;
    }
    if (level.TimeStar2 >= 1) return timeGoal(level.TimeStar2);
    if (!level.AchievementType || !level.AchievementAmount) return UITextContent::ui_quest_star_3_1();
    return Format(UITextContent::ui_quest_star_3_2(), level.AchievementAmount,
                  UITextContent::GetAchievementNameByType(level.AchievementType));
}

std::array<Text, 3> StarGoals(const FightLevelConfig& level) {
    return {UITextContent::ui_quest_star_1(), timeGoal(level.TimeStar), thirdGoal(level)};
}

}
