/*
 * Puts a mission's three star goals into words. The first is a fixed text, the second a time
 * limit, and the third depends on what thirdStarOf finds in the level.
 */
#include "widgets/StarGoals.h"
#include "config/model/Missions.h"
#include "config/rules/Stars.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

static Text timeGoal(int seconds) {
    auto time = TimeSpan::ofSeconds(seconds);
    // 150 seconds fill the text with 2 minutes and 30 seconds; 120 leave no seconds over and use
    // the text with minutes alone.
    return time.seconds() ? Format(UITextContent::ui_quest_star_2_2(), time.minutes(), time.seconds())
                          : Format(UITextContent::ui_quest_star_2_1(), time.minutes());
}

static Text thirdGoal(const FightLevelConfig& level) {
    switch (thirdStarOf(level)) {
    case ThirdStar::Kills: {
        auto& [enemy, count] = level.BotKilled.entry(0);
        // The text found for the enemy type is itself the pattern that takes the count.
        return level.BotKilled.size() == 1 ? Format(UITextContent::GetBotNameByType(enemy), count) : nullptr;
    }
    case ThirdStar::Time:
        // A time limit of its own, separate from the TimeStar of the second goal.
        return timeGoal(level.TimeStar2);
    case ThirdStar::Medals:
        return Format(UITextContent::ui_quest_star_3_2(), level.AchievementAmount,
                      UITextContent::GetAchievementNameByType(level.AchievementType));
    case ThirdStar::NoRespawn:
        return UITextContent::ui_quest_star_3_1();
    }
}

std::array<Text, 3> StarGoals(const FightLevelConfig& level) {
    return {UITextContent::ui_quest_star_1(), timeGoal(level.TimeStar), thirdGoal(level)};
}

}
