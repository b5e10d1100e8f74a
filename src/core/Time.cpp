/*
 * Reckons spans and dates in ticks of 100 ns, with std::chrono for the calendar and localtime_r
 * for the time zone. Dates are made by of(), which clamps the ticks and packs the kind above them.
 * The current time is the system clock's unless a test has set its own; now() goes through
 * utcNow(), so both follow it.
 */
#include "core/Time.h"
#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <ctime>
#include <vector>

namespace core {

static std::atomic<DateTime (*)()> clockOfTests = nullptr;  // the latest that was set

TimeSpan TimeSpan::ofSeconds(double s) {
    constexpr double Limit = double(INT64_MAX) / Second;
    if (std::isnan(s)) return {};
    // The lower end is INT64_MIN + 1, so that the span can still be negated.
    if (std::abs(s) >= Limit) return {s > 0 ? INT64_MAX : INT64_MIN + 1};
    return {int64_t(std::llround(s * 1000)) * Millisecond};
}

DateTime DateTime::of(int64_t ticks, Kind kind) {
    // Last is below 2^62, so the ticks never touch the bits of the kind.
    return {uint64_t(std::clamp<int64_t>(ticks, 0, Last)) | uint64_t(kind) << 62};
}

DateTime DateTime::of(int year, int month, int day, int hour, int minute, int second, Kind kind) {
    using namespace std::chrono;
    auto days = sys_days(std::chrono::year(year) / month / day).time_since_epoch().count();
    return of(UnixEpoch + days * TimeSpan::Day + TimeSpan::of(0, hour, minute, second).ticks, kind);
}

// By so many seconds a test of whole programs puts the clocks of all of them forward, or back.
static TimeSpan clockAhead() {
    auto* seconds = std::getenv("STONEPIKE_CLOCK_AHEAD");
    return TimeSpan::ofSeconds(seconds ? std::atof(seconds) : 0);
}

DateTime DateTime::utcNow() {
    if (auto* clock = clockOfTests.load()) return clock();
    using namespace std::chrono;
    static const TimeSpan ahead = clockAhead();
    auto ns = duration_cast<nanoseconds>(system_clock::now().time_since_epoch()).count();
    return of(UnixEpoch + ns / 100, Utc) + ahead;
}

DateTime DateTime::now() { return utcNow().toLocal(); }

void DateTime::setClock(DateTime (*utcNow)()) {
    static std::vector<DateTime (*)()> earlier;
    if (utcNow) {
        // Clocks nest: after A and then B, null gives back A, and another null the system clock.
        earlier.push_back(clockOfTests.exchange(utcNow));
    } else if (!earlier.empty()) {
        clockOfTests = earlier.back();
        earlier.pop_back();
    }
}

DateTime::Date DateTime::date() const {
    using namespace std::chrono;
    // Division rounds towards zero, so a negative remainder takes off one more day: one tick
    // before 1970 gives day -1, 31 December 1969.
    year_month_day d{sys_days(std::chrono::days(
        int((ticks() - UnixEpoch) / TimeSpan::Day - ((ticks() - UnixEpoch) % TimeSpan::Day < 0))))};
    return {int(d.year()), int(unsigned(d.month())), int(unsigned(d.day()))};
}

// What the local clock is ahead of UTC at that moment.
static TimeSpan offsetAt(int64_t unixSeconds) {
    std::time_t t = std::time_t(unixSeconds);
    std::tm local{};
    localtime_r(&t, &local);
    return {int64_t(local.tm_gmtoff) * TimeSpan::Second};
}

DateTime DateTime::toLocal() const {
    // An unspecified kind counts as UTC here, but as local time in toUtc().
    if (kind() == Local) return *this;
    int64_t seconds = (ticks() - UnixEpoch) / TimeSpan::Second;
    return of(ticks() + offsetAt(seconds).ticks, Local);
}

DateTime DateTime::toUtc() const {
    if (kind() == Utc) return *this;
    int64_t seconds = (ticks() - UnixEpoch) / TimeSpan::Second;
    // The offset belongs to a UTC moment that is not known yet. Local time taken as UTC gives a
    // guess, and the offset is read again at the moment corrected by it: 12:00 at two hours ahead
    // looks at 10:00 UTC.
    TimeSpan guess = offsetAt(seconds);
    return of(ticks() - offsetAt(seconds - guess.ticks / TimeSpan::Second).ticks, Utc);
}

}
