#pragma once
#include "core/Time.h"
#include "game.h"
#include <bitset>
#include <optional>

namespace game {

// Moments that come back, as "0 30 9 ? * MON-FRI": seconds, minutes, hours, day of the month, month, day of
// the week (1 or SUN to 7 or SAT) and perhaps a year. One of the two days is "?". Each field knows
//
//     *   2,5   8-17   22-3   0/15   8-17/2
//     L, LW, 15W   of the month: the last day, the last working day, the working day nearest to the 15th
//     6L, 6#3      of the week: the last Friday, the third Friday of the month
//
// A C behind a day would ask a calendar of holidays; there is none, so it changes nothing.
class CronExpression {
public:
    static std::optional<CronExpression> parse(const Text& expression);  // none when it is no such text

    // The first moment after this one, on the same clock; none up to the year 2099 when there is no more.
    std::optional<DateTime> next(DateTime after) const;

private:
    using Set = std::bitset<130>;
    enum class Rule : uint8_t { AnyOf, Last, LastWorkday, NearestWorkday, LastOfWeek, NthOfWeek };
    struct Field;
    bool readDays(std::string_view month, std::string_view week);
    bool isDay(DateTime day) const;
    std::optional<TimeSpan> timeFrom(TimeSpan earliest) const;

    Set seconds_, minutes_, hours_, days_, months_, weekdays_, years_;  // years from 1970 on
    bool byWeekday_ = false;
    Rule rule_ = Rule::AnyOf;
    int day_ = 0, which_ = 0;  // of the rule
};

}
