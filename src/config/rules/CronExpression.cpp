/*
 * Parses a schedule text into sets of allowed values and then searches for the next moment that
 * fits them all. Plain fields fill the sets, while day forms such as LW or 6#3 are kept as a rule
 * with its numbers. The search walks day by day, asks isDay about the date and timeFrom about the
 * clock time, and stops after the year 2099. Searching does not change the expression, so one
 * object can answer many calls.
 */
#include "config/rules/CronExpression.h"
#include <charconv>
#include <iterator>

namespace game {

namespace {

constexpr int FirstYear = 1970, LastYear = 2099;
constexpr std::string_view Months = "JANFEBMARAPRMAYJUNJULAUGSEPOCTNOVDEC",
                           Weekdays = "SUNMONTUEWEDTHUFRISAT";

// December is answered directly, because the first of the following month would need a month 13.
int daysOfMonth(int year, int month) {
    return month == 12 ? 31 : (DateTime::of(year, month + 1, 1) - DateTime::of(year, month, 1)).days();
}
// Sunday 1 to Saturday 7, as expressions count.
int weekdayOf(DateTime day) { return day.dayOfWeek() + 1; }
bool isWorkday(DateTime day) { return weekdayOf(day) > 1 && weekdayOf(day) < 7; }

// The working day nearest to a day, within its month.
int nearestWorkday(int year, int month, int day) {
    day = std::min(day, daysOfMonth(year, month));
    // The order decides: Saturday the 15th gives Friday the 14th, and a Sunday gives the Monday
    // after it. At the month's edges two days are needed: Saturday the 1st gives Monday the 3rd,
    // Sunday the 31st gives Friday the 29th.
    for (int way : {0, -1, 1, 2, -2}) {
        int near = day + way;
        if (near >= 1 && near <= daysOfMonth(year, month) && isWorkday(DateTime::of(year, month, near)))
            return near;
    }
    return day;
}

}

// The values that one field may take.
struct CronExpression::Field {
    int first, last;
    std::string_view names = "";  // three letters each, from the first value on

    std::optional<int> number(std::string_view text) const {
        // A match must begin at a multiple of three, or ANF would pass as a month. FRI is found at
        // 15, which gives 1 + 5 = 6.
        if (size_t at = names.find(text); text.size() == 3 && at != names.npos && at % 3 == 0)
            return first + int(at) / 3;
        int value = 0;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
        if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
        return value >= first && value <= last ? std::optional(value) : std::nullopt;
    }

    // Values count from `first` in the set of years, else as they are.
    bool read(std::string_view text, Set& set) const {
        while (true) {
            size_t comma = text.find(',');
            if (!readPart(text.substr(0, comma), set)) return false;
            if (comma == text.npos) return true;
            text.remove_prefix(comma + 1);
        }
    }

private:
    bool readPart(std::string_view part, Set& set) const {
        int step = 1;
        size_t slash = part.find('/');
        if (slash != part.npos) {
            auto digits = part.substr(slash + 1);
            auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), step);
            if (error != std::errc() || end != digits.data() + digits.size() || step < 1 || step > last)
                return false;
            part = part.substr(0, slash);
        }
        // A star, or nothing before a slash, covers the whole field. A single value with a step
        // runs to the end, so 5/20 in the minutes gives 5, 25 and 45.
        std::optional<int> from = first, to = last;
        if (size_t dash = part.find('-'); dash != part.npos) {
            from = number(part.substr(0, dash));
            to = number(part.substr(dash + 1));
        } else if (part != "*" && !(part.empty() && slash != part.npos)) {
            from = number(part);
            if (slash == part.npos) to = from;
        }
        if (!from || !to) return false;
        // For 22-3 in the hours the length is (3 - 22 + 24) % 24 = 5, and the modulo below leads
        // from 23 on to 0.
        int size = last - first + 1,
            length = (*to - *from + size) % size;  // it may run past the end, as 22-3
        // Years are stored from bit 0 on, so that 2099 lands on bit 129 of the 130.
        int offset = first == FirstYear ? FirstYear : 0;
        for (int i = 0; i <= length; i += step) set.set(size_t(first + (*from - first + i) % size - offset));
        return true;
    }
};

std::optional<CronExpression> CronExpression::parse(const Text& expression) {
    std::string all = expression.str();
    // Upper case lets names and letters such as L match however they are typed.
    for (char& c : all) c = char(std::toupper(static_cast<unsigned char>(c)));
    std::istringstream words(all);
    std::vector<std::string> fields{std::istream_iterator<std::string>(words), {}};
    if (fields.size() < 6 || fields.size() > 7) return std::nullopt;
    CronExpression cron;
    bool isGood = Field{0, 59}.read(fields[0], cron.seconds_) &&
                  Field{0, 59}.read(fields[1], cron.minutes_) && Field{0, 23}.read(fields[2], cron.hours_) &&
                  cron.readDays(fields[3], fields[5]) && Field{1, 12, Months}.read(fields[4], cron.months_) &&
                  Field{FirstYear, LastYear}.read(fields.size() == 7 ? fields[6] : "*", cron.years_);
    return isGood ? std::optional(cron) : std::nullopt;
}

bool CronExpression::readDays(std::string_view month, std::string_view week) {
    byWeekday_ = month == "?";
    // Exactly one of the two day fields must be a question mark; both or neither is refused.
    if (byWeekday_ == (week == "?")) return false;
    auto text = byWeekday_ ? week : month;
    Field field = byWeekday_ ? Field{1, 7, Weekdays} : Field{1, 31};
    auto rule = [&](Rule rule, std::string_view day, int which = 0) {
        auto number = day.empty() ? std::optional(0) : field.number(day);
        rule_ = rule;
        day_ = number.value_or(0);
        which_ = which;
        return number.has_value();
    };
    if (text.ends_with('C')) text.remove_suffix(1);
    // A lone L among the weekdays is Saturday, the ordinary value 7, whereas 6L below becomes a
    // rule.
    if (text == "L" && byWeekday_) text = "7";
    if (text == "L") return rule(Rule::Last, "");
    if (text == "LW" && !byWeekday_) return rule(Rule::LastWorkday, "");
    auto before = text.substr(0, text.size() - !text.empty());
    if (text.ends_with('W') && !byWeekday_ && !before.empty()) return rule(Rule::NearestWorkday, before);
    if (text.ends_with('L') && byWeekday_) return rule(Rule::LastOfWeek, before);
    if (size_t mark = text.find('#'); mark != text.npos && mark > 0 && byWeekday_) {
        auto which = text.substr(mark + 1);
        return which.size() == 1 && which[0] >= '1' && which[0] <= '5' &&
               rule(Rule::NthOfWeek, text.substr(0, mark), which[0] - '0');
    }
    return field.read(text, byWeekday_ ? weekdays_ : days_);
}

bool CronExpression::isDay(DateTime day) const {
    auto [year, month, date] = day.date();
    if (!years_[size_t(year - FirstYear)] || !months_[size_t(month)]) return false;
    int last = daysOfMonth(year, month);
    switch (rule_) {
    case Rule::AnyOf:
        return byWeekday_ ? weekdays_[size_t(weekdayOf(day))] : days_[size_t(date)];
    case Rule::Last:
        return date == last;
    case Rule::LastWorkday:
        return date == nearestWorkday(year, month, last);
    case Rule::NearestWorkday:
        // With 31W, shorter months are skipped rather than served on their last working day.
        return day_ <= last && date == nearestWorkday(year, month, day_);
    case Rule::LastOfWeek:
        // The last seven dates hold each weekday once: in a month of 31 days they are 25 to 31.
        return weekdayOf(day) == day_ && date + 7 > last;
    case Rule::NthOfWeek:
        // The third of a weekday falls on 15 to 21, as (15 - 1) / 7 + 1 and (21 - 1) / 7 + 1 are
        // both 3.
        return weekdayOf(day) == day_ && (date - 1) / 7 + 1 == which_;
    }
    return false;
}

std::optional<TimeSpan> CronExpression::timeFrom(TimeSpan earliest) const {
    for (int h = earliest.hours(); h < 24; ++h)
        for (int m = 0; hours_[size_t(h)] && m < 60; ++m)
            for (int s = 0; minutes_[size_t(m)] && s < 60; ++s)
                if (auto time = TimeSpan::of(0, h, m, s); seconds_[size_t(s)] && time >= earliest)
                    return time;
    return std::nullopt;
}

std::optional<DateTime> CronExpression::next(DateTime after) const {
    // Moves on to the next whole second even from an exact one, so the result is later than the
    // start and repeated calls advance.
    auto from = after + TimeSpan{TimeSpan::Second - after.ticks() % TimeSpan::Second};
    if (from.year() < FirstYear) from = DateTime::of(FirstYear, 1, 1, 0, 0, 0, after.kind());
    auto earliest = from.timeOfDay();
    for (auto day = from.startOfDay(); day.year() <= LastYear; day = day + TimeSpan{TimeSpan::Day}) {
        if (auto time = isDay(day) ? timeFrom(earliest) : std::nullopt) return day + *time;
        // The starting time limits only the first day; later days are searched from midnight.
        earliest = {};
    }
    return std::nullopt;
}

}
