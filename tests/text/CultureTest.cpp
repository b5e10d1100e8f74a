/*
 * Writes one number, one decimal and one moment in six languages and compares them with a table,
 * setting the shared language anew before the formatting calls of a row.
 */
#include "text/Culture.h"
#include "text/Casing.h"
#include <gtest/gtest.h>

using namespace game;

TEST(CultureTest, NumbersAndDatesFollowTheLanguage) {
    struct {
        const char *language, *thousands, *decimal, *date, *dateAndTime, *clock;
    } cases[]{{"en", "12,500", "2.14", "5/9/2026", "5/9/2026 12:05 AM", "12:05 AM 05/09/2026"},
              {"vi", "12.500", "2,14", "09/05/2026", "09/05/2026 00:05", "12:05 SA 05/09/2026"},
              {"ar", "12,500", "2.14", "09/05/2026", "09/05/2026 00:05", "12:05 ص 05/09/2026"},
              {"de", "12.500", "2,14", "09.05.2026", "09.05.2026 00:05", "12:05 AM 05.09.2026"},
              {"ru", "12\u00a0500", "2,14", "09.05.2026", "09.05.2026 00:05", "12:05 AM 05.09.2026"},
              {"ja", "12,500", "2.14", "2026/05/09", "2026/05/09 00:05", "12:05 午前 05/09/2026"}};
    // Five past midnight tells the clocks apart: hour 0 is 00:05 in one and 12:05 in the other.
    // Day 9 and month 5 differ, so a swapped order is noticed.
    auto moment = DateTime::of(2026, 5, 9, 0, 5, 0, DateTime::Utc);
    for (auto& c : cases) {
        setCasingLanguage(c.language);
        EXPECT_EQ(Grouped(12'500), c.thousands);
        EXPECT_EQ(Decimal("2.14"), c.decimal);
        EXPECT_EQ(DateOf(moment), c.date);
        EXPECT_EQ(DateAndTime(moment), c.dateAndTime);
        // The month stays in front here, also for "de", whose date has the day first; only the
        // separator follows the language.
        EXPECT_EQ(TwelveHourClock(moment) + " " + MonthFirst(moment), c.clock);
    }
    // Otherwise later tests in the same program would start in Japanese, the last row.
    setCasingLanguage("");
}
