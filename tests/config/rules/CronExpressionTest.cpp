/*
 * Parses cron expressions and asks each for its next moment after one fixed start. The result
 * becomes text, so that a moment and the lack of one can be compared in the same way. A second
 * table lists malformed expressions, for which parsing has to give an empty result.
 */
#include "config/rules/CronExpression.h"
#include <gtest/gtest.h>

using namespace game;

// An empty time becomes the word never, which the table uses for expressions that have no moment
// left.
static std::string textOf(std::optional<DateTime> time) {
    if (!time) return "never";
    auto [year, month, day] = time->date();
    char text[32];
    std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d", year, month, day,
                  time->timeOfDay().hours(), time->timeOfDay().minutes(), time->timeOfDay().seconds());
    return text;
}

// From Friday, the 14th of August 2026, 10:20:30.
TEST(CronExpression, FindsTheNextMoment) {
    auto from = DateTime::of(2026, 8, 14, 10, 20, 30);
    // Fields run from seconds to weekdays, with an optional year at the end. Weekdays count from
    // Sunday as 1, so 6 is Friday. The search is strictly later than the start: 30 20 10 matches
    // the start itself and yields the next day. Ranges may wrap, as 22-2 and sat-mon do, and
    // 10-40/15 means 10, 25 and 40.
    for (auto [expression, next] : std::initializer_list<std::pair<const char*, const char*>>{
             {"* * * * * ?", "2026-08-14 10:20:31"},
             {"30 20 10 ? * *", "2026-08-15 10:20:30"},
             {"0 0 0 ? * MON", "2026-08-17 00:00:00"},
             {"0 0/25 * * * ?", "2026-08-14 10:25:00"},
             {"0 10-40/15 10 * * ?", "2026-08-14 10:25:00"},
             {"0 0 22-2 * * ?", "2026-08-14 22:00:00"},
             {"0 0 9 ? * sat-mon", "2026-08-15 09:00:00"},
             {"0 0 9 13,31 * ?", "2026-08-31 09:00:00"},
             {"0 0 9 31 SEP-NOV ?", "2026-10-31 09:00:00"},
             {"0 0 0 L * ?", "2026-08-31 00:00:00"},
             {"0 0 0 LW 10 ?", "2026-10-30 00:00:00"},          // the 31st is a Saturday
             {"0 0 0 15W * ?", "2026-09-15 00:00:00"},          // in August it was the 14th, today
             {"0 0 0 1W AUG ? 2027", "2027-08-02 00:00:00"},    // a Sunday
             {"0 0 0 1W MAY ? 2026/1", "2027-05-03 00:00:00"},  // a Saturday
             {"0 0 0 ? * L", "2026-08-15 00:00:00"},
             {"0 0 0 ? * 6L", "2026-08-28 00:00:00"},
             {"0 0 0 ? * FRI#3", "2026-08-21 00:00:00"},
             {"0 0 0 ? * 6#5", "2026-10-30 00:00:00"},
             {"0 0 0 29 2 ?", "2028-02-29 00:00:00"},
             {"0 0 0 20C * ?", "2026-08-20 00:00:00"},
             {"0 0 0 30 2 ?", "never"},
             {"0 0 0 1 1 ? 2025", "never"}}) {
        auto cron = CronExpression::parse(expression);
        ASSERT_TRUE(cron) << expression;
        EXPECT_EQ(textOf(cron->next(from)), next) << expression;
    }
}

TEST(CronExpression, RefusesWhatIsNone) {
    // Exactly one of the two day fields has to be a question mark, so both the form with none and
    // the form with two are refused. A step of 0 is refused as well, since it would not advance.
    for (const char* text : {"",
                             "0 0 0 * *",
                             "0 0 0 * * *",
                             "0 0 0 ? * ?",
                             "60 0 0 ? * *",
                             "0 0 24 ? * *",
                             "0 0 0 0 * ?",
                             "0 0 0 32 * ?",
                             "0 0 0 ? 13 *",
                             "0 0 0 ? * MOO",
                             "0 0 0 ? * 8",
                             "0 0 0 ? * 6#6",
                             "0 0 0 W * ?",
                             "0 0 0 ? * #2",
                             "0 0/0 * * * ?",
                             "0 0- * * * ?",
                             "0 ,5 * * * ?",
                             "0 0 0 ? * * 2026 1",
                             "x 0 0 ? * *",
                             "0 0 0 C * ?"})
        EXPECT_FALSE(CronExpression::parse(text)) << text;
    EXPECT_FALSE(CronExpression::parse(nullptr));
}
