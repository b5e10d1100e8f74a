#pragma once
#include <compare>
#include <cstdint>

namespace core {

// A length of time in steps of 100 ns.
struct TimeSpan {
    static constexpr int64_t Millisecond = 10'000, Second = 1000 * Millisecond, Minute = 60 * Second,
                             Hour = 60 * Minute, Day = 24 * Hour;
    int64_t ticks = 0;

    static TimeSpan ofSeconds(double s);  // to the millisecond
    static TimeSpan of(int days, int hours, int minutes, int seconds) {
        return {days * Day + hours * Hour + minutes * Minute + seconds * Second};
    }
    // Signed components, and the whole span in one unit.
    int days() const { return int(ticks / Day); }
    int hours() const { return int(ticks / Hour % 24); }
    int minutes() const { return int(ticks / Minute % 60); }
    int seconds() const { return int(ticks / Second % 60); }
    int milliseconds() const { return int(ticks / Millisecond % 1000); }
    double totalSeconds() const { return double(ticks) / Second; }

    friend auto operator<=>(TimeSpan, TimeSpan) = default;
    friend TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.ticks + b.ticks}; }
    friend TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.ticks - b.ticks}; }
    friend TimeSpan operator-(TimeSpan a) { return {-a.ticks}; }
};

// A point in time from year 1 to 9999, in steps of 100 ns, with the kind of clock it was read from.
struct DateTime {
    enum Kind { Unspecified, Utc, Local };
    static constexpr int64_t UnixEpoch = 719162 * TimeSpan::Day, Last = 3652059 * TimeSpan::Day - 1;
    uint64_t bits = 0;  // the kind in the two highest

    static DateTime of(int64_t ticks, Kind kind = Unspecified);  // clamped to the years above
    static DateTime of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                       Kind kind = Unspecified);
    static DateTime fromUnixSeconds(double seconds) { return of(UnixEpoch, Utc).addSeconds(seconds); }
    static DateTime utcNow();  // the device's clock
    static DateTime now();     // the same as local time

    int64_t ticks() const { return int64_t(bits & ~(3ULL << 62)); }
    Kind kind() const { return Kind(bits >> 62); }
    struct Date {
        int year, month, day;
    };
    Date date() const;
    int year() const { return date().year; }
    int month() const { return date().month; }
    int day() const { return date().day; }
    int dayOfWeek() const { return int((ticks() / TimeSpan::Day + 1) % 7); }  // 0 is Sunday
    DateTime startOfDay() const { return of(ticks() - ticks() % TimeSpan::Day, kind()); }
    TimeSpan timeOfDay() const { return {ticks() % TimeSpan::Day}; }
    double unixSeconds() const { return double(ticks() - UnixEpoch) / TimeSpan::Second; }
    DateTime toLocal() const;
    DateTime toUtc() const;

    DateTime addSeconds(double s) const { return *this + TimeSpan::ofSeconds(s); }
    DateTime addMinutes(double m) const { return addSeconds(m * 60); }
    DateTime addHours(double h) const { return addSeconds(h * 3600); }
    DateTime addDays(double d) const { return addSeconds(d * 86400); }

    // The kind does not count.
    friend bool operator==(DateTime a, DateTime b) { return a.ticks() == b.ticks(); }
    friend auto operator<=>(DateTime a, DateTime b) { return a.ticks() <=> b.ticks(); }
    friend TimeSpan operator-(DateTime a, DateTime b) { return {a.ticks() - b.ticks()}; }
    friend DateTime operator+(DateTime a, TimeSpan b) { return of(a.ticks() + b.ticks, a.kind()); }
    friend DateTime operator-(DateTime a, TimeSpan b) { return of(a.ticks() - b.ticks, a.kind()); }

    // Tests set the device's clock; null gives it back.
    static void setClock(DateTime (*utcNow)());
};

}
