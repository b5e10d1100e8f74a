#include "widgets/StarGoals.h"
#include "config/model/Missions.h"
#include "config/rules/Stars.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

static Text timeGoal(int seconds) {
    auto time = TimeSpan::ofSeconds(seconds);
    return time.seconds() ? Format(UITextContent::ui_quest_star_2_2(), time.minutes(), time.seconds())
                          : Format(UITextContent::ui_quest_star_2_1(), time.minutes());
}

// As AchievementManager gives them, which asks for less in the first region.
static Text howToEarn(const FightLevelConfig& level) {
    struct Combo {
        MedalType medal;
        int vehicles, blownUp;
    };
    static constexpr Combo combos[]{
        {MedalType::Perfect, 4, 10}, {MedalType::Excellent, 3, 8}, {MedalType::Great, 2, 7}};
    const auto medal = MedalType(level.AchievementType);
    for (auto& combo : combos)
        if (combo.medal == medal)
            return Format(UITextContent::medal_for_vehicles(), combo.vehicles, combo.blownUp);
    const bool isFirstRegion = level.Score == 0, isLowest = medal == MedalType::Goodjob;
    return isFirstRegion ? Format(UITextContent::medal_for_blasts(), isLowest ? 3 : 5)
                         : Format(UITextContent::medal_for_kills(), isLowest ? 4 : 6);
}

static Text thirdGoal(const FightLevelConfig& level) {
    switch (thirdStarOf(level)) {
    case ThirdStar::Kills: {
        auto& [enemy, count] = level.BotKilled.entry(0);
        return level.BotKilled.size() == 1 ? Format(UITextContent::GetBotNameByType(enemy), count) : nullptr;
    }
    case ThirdStar::Time:
        return timeGoal(level.TimeStar2);
    case ThirdStar::Medals:
        return Format("{0}: {1}",
                      Format(UITextContent::ui_quest_star_3_2(), level.AchievementAmount,
                             UITextContent::GetAchievementNameByType(level.AchievementType)),
                      howToEarn(level));
    case ThirdStar::NoRespawn:
        return UITextContent::ui_quest_star_3_1();
    }
}

std::array<Text, 3> StarGoals(const FightLevelConfig& level) {
    return {UITextContent::ui_quest_star_1(), timeGoal(level.TimeStar), thirdGoal(level)};
}

}
