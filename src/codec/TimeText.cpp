/*
 * Writes dates in the manner of ISO 8601 and spans such as 1.12:00:00 as text, and reads them
 * back. The readers take the text apart from the front with a Scanner, which goes on after a
 * misfit and only remembers it. So a result counts only once good has been checked and nothing of
 * the text is left; otherwise the answer is an empty optional.
 */
#include "codec/TimeText.h"
#include <charconv>

namespace codec {
using core::DateTime;
using core::TimeSpan;

namespace {

// Takes a text apart from its front. What does not fit leaves it bad.
struct Scanner {
    std::string_view rest;
    bool good = true;

    bool take(char c) {
        if (!rest.starts_with(c)) return false;
        rest.remove_prefix(1);
        return true;
    }
    void need(char c) { good &= take(c); }
    int64_t number(size_t least, size_t most) {
        int64_t value = 0;
        size_t count = 0;
        for (; count < most && !rest.empty() && std::isdigit(uint8_t(rest[0])); ++count) {
            value = value * 10 + rest[0] - '0';
            rest.remove_prefix(1);
        }
        good &= count >= least;
        return value;
    }
    // Exactly two digits, and the limit itself is excluded: below(13) lets 00 to 12 through, and
    // the calendar check refuses month 00.
    int64_t below(int64_t limit) {
        int64_t value = number(2, 2);
        good &= value < limit;
        return value;
    }
    // hh:mm:ss and up to seven digits of a second
    int64_t clock() {
        int64_t ticks = below(24) * TimeSpan::Hour;
        need(':');
        ticks += below(60) * TimeSpan::Minute;
        need(':');
        ticks += below(60) * TimeSpan::Second;
        if (!take('.')) return ticks;
        size_t before = rest.size();
        int64_t fraction = number(1, 7);
        // The digits count from the left: .25 is read as 25 and becomes 2500000 ticks. An eighth
        // digit stays in rest, which the callers refuse.
        for (size_t digits = before - rest.size(); digits < 7; ++digits) fraction *= 10;
        return ticks + fraction;
    }
};

std::string clock(int64_t ticks) {
    char text[24];
    int64_t seconds = ticks / TimeSpan::Second;
    int size = std::snprintf(text, sizeof text, "%02d:%02d:%02d", int(seconds / 3600), int(seconds / 60 % 60),
                             int(seconds % 60));
    if (int64_t fraction = ticks % TimeSpan::Second)
        size += std::snprintf(text + size, sizeof text - size_t(size), ".%07d", int(fraction));
    return std::string(text, size_t(size));
}

std::string offset(TimeSpan ahead) {
    char text[16];
    int minutes = int(std::abs(ahead.ticks) / TimeSpan::Minute);
    std::snprintf(text, sizeof text, "%c%02d:%02d", ahead.ticks < 0 ? '-' : '+', minutes / 60, minutes % 60);
    return text;
}

}

std::string toText(DateTime time) {
    char day[24];
    auto date = time.date();
    std::snprintf(day, sizeof day, "%04d-%02d-%02dT", date.year, date.month, date.day);
    std::string text = day + clock(time.timeOfDay().ticks);
    // clock() writes a fraction only if it is not 0, so .5000000 ends as .5 and the point does not
    // stay last. Without a point, the zeros of 10:00:00 must remain.
    if (text.find('.') != text.npos) text.erase(text.find_last_not_of('0') + 1);
    if (time.kind() == DateTime::Utc) text += 'Z';
    if (time.kind() == DateTime::Local) text += offset(time - time.toUtc());
    return text;
}

std::optional<DateTime> dateFromText(std::string_view text) {
    Scanner scan{text};
    int year = int(scan.number(4, 4));
    scan.need('-');
    unsigned month = unsigned(scan.below(13));
    scan.need('-');
    unsigned day = unsigned(scan.below(32));
    // Checked before DateTime::of() gets the numbers; the calendar has a year 0, hence the
    // separate test.
    if (!scan.good ||
        !std::chrono::year_month_day(std::chrono::year(year), std::chrono::month(month),
                                     std::chrono::day(day))
             .ok() ||
        year < 1)
        return {};
    int64_t ticks = DateTime::of(year, int(month), int(day)).ticks();
    if (scan.take('T')) ticks += scan.clock();
    DateTime::Kind kind = DateTime::Unspecified;
    if (scan.take('Z'))
        kind = DateTime::Utc;
    else if (bool behind = scan.take('-'); behind || scan.take('+')) {
        int64_t ahead = scan.below(24) * TimeSpan::Hour;
        scan.need(':');
        ahead += scan.below(60) * TimeSpan::Minute;
        // 10:00-05:00 is 15:00 in UTC, so the sign turns round.
        ticks += behind ? ahead : -ahead;
        kind = DateTime::Local;
    }
    if (!scan.good || !scan.rest.empty()) return {};
    return kind == DateTime::Local ? DateTime::of(ticks, DateTime::Utc).toLocal() : DateTime::of(ticks, kind);
}

std::string toText(TimeSpan span) {
    // Negated as an unsigned number, since the size of INT64_MIN does not fit an int64_t.
    uint64_t size = span.ticks < 0 ? 0 - uint64_t(span.ticks) : uint64_t(span.ticks), day = TimeSpan::Day;
    std::string text = span.ticks < 0 ? "-" : "";
    if (size >= day) text += std::to_string(size / day) + ".";
    return text + clock(int64_t(size % day));
}

std::optional<TimeSpan> spanFromText(std::string_view text) {
    constexpr size_t MostDigits = 8;  // of the days that a span can hold
    Scanner scan{text};
    bool negative = scan.take('-');
    int64_t days = 0, ticks;
    // A point before the first colon ends the days, one behind it begins the fraction. Without a
    // point find() gives npos, and the comparison is false.
    if (size_t dot = scan.rest.find('.'); dot < scan.rest.find(':')) {
        days = scan.number(1, MostDigits);
        scan.need('.');
    }
    int64_t clock = scan.clock();
    if (!scan.good || !scan.rest.empty()) return {};
    // Both parts get the sign before they are added, as the lowest span has no positive
    // counterpart.
    if (negative) days = -days, clock = -clock;
    if (__builtin_mul_overflow(days, TimeSpan::Day, &ticks) || __builtin_add_overflow(ticks, clock, &ticks))
        return {};
    return TimeSpan{ticks};
}

}
