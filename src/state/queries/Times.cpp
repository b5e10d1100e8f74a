/*
 * Runs the countdowns that screens show and writes spans and amounts as text. Each countdown is a
 * coroutine that reads the server's clock anew at every step, so a late step does not add up to a
 * wrong time. It writes its labels first, then checks for the end, then waits a second. Two
 * globals reach into the loops: a listener for the energy text and a switch that holds back the
 * advert text.
 */
#include "state/queries/Times.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game::ConfigDataHelper {

Action<void(Text)> OnCountDownChange;
bool IsCaculateTime = true;

// One millisecond before the next midnight, so 23:59:59.999 of the same day.
DateTime EndOfDay(DateTime day) { return day.startOfDay() + TimeSpan{TimeSpan::Day - TimeSpan::Millisecond}; }

// ---- countdowns

static TimeSpan left(DateTime target) { return target - RequestResponeHandler::UtcNow(); }
static void show(const Ref<Label>& label, const Text& text) {
    if (label) label->setText(text);
}

// Says whether the countdown has ended, after it has told so.
static bool endsWith(TimeSpan span, const Action<void()>& action) {
    // With steps at 0.4, -0.6 and -1.6 seconds, the text is emptied at -0.6 and the action runs at
    // -1.6.
    if (span.totalSeconds() >= -1) return false;
    action();
    return true;
}

// The parameters are taken by value because the coroutine still uses them after the call has
// returned.
Routine CountDown(DateTime target, Ref<Label> text, Action<void()> action) {
    for (;;) {
        TimeSpan span = left(target);
        show(text, span.ticks < 0 ? "" : GetDateTimeFormat(span));
        if (endsWith(span, action)) co_return;
        co_await WaitForOneSeConds;
    }
}

Routine CountDown(std::optional<DateTime> target, Ref<Label> dayText, Ref<Label> timeText,
                  Action<void()> action) {
    if (!target) throw Fault("a countdown needs its target");
    // Converted once before the loop, since left compares with a UTC clock.
    for (DateTime moment = target->toUtc();;) {
        TimeSpan span = left(moment);
        // Only the time label is emptied after the target; the day label is still written from the
        // span.
        show(dayText, GetDateFormat(span));
        show(timeText, span.ticks < 0 ? "" : GetTimesFormat(span));
        if (endsWith(span, action)) co_return;
        co_await WaitForOneSeConds;
    }
}

Routine CountDownEnergy(DateTime target, Ref<Label> text, Action<void()> action) {
    // Without a label this routine ends before its first step, so neither the listener nor the
    // action is called.
    while (text) {
        TimeSpan span = left(target);
        text->setText(span.ticks < 0 ? "" : GetDateTimeFormat(span));
        OnCountDownChange(text->text());
        if (endsWith(span, action)) co_return;
        co_await WaitForOneSeConds;
    }
}

// Days are counted into the hours: 1 day and 2 hours give 26:00:00.
static Text crateTime(TimeSpan span) {
    return Digits(span.days() * 24 + span.hours(), 2) + ":" + Digits(span.minutes(), 2) + ":" +
           Digits(span.seconds(), 2);
}

Routine CountDownCrate(DateTime target, Ref<Label> text, Ref<Image> image, Action<void()> action,
                       float totalTime, bool useMessage) {
    for (;;) {
        TimeSpan span = left(target);
        bool over = span.ticks < 0;
        Text message = !useMessage ? "" : over ? UITextContent::TapToOpen() : UITextContent::ToOpen();
        show(text, over ? message : crateTime(span) + " " + message);
        // The fill is the share of the wait that is left. With totalTime in seconds, 1800 of 7200
        // give 0.25.
        if (image) image->setFill(over ? 0 : float(span.totalSeconds()) / totalTime);
        if (endsWith(span, action)) co_return;
        co_await WaitForOneSeConds;
    }
}

// Has no end of its own once it has found its configuration; whoever starts it has to stop it.
Routine CaculateTime(DateTime target, Ref<Label> text) {
    if (!data || !data->FeatureConfig) co_return;
    float percent = data->FeatureConfig->ReduceTimePercent, least = data->FeatureConfig->TimeR;
    for (;;) {
        // With a percent of 0.1 and a least of 600, an hour gives max(360, 600) = 600 seconds,
        // shown as -10m.
        float saved = std::max(float(left(target).totalSeconds()) * percent, least);
        // The switch stops only the writing. The loop goes on, so setting it again would bring the
        // text back.
        if (IsCaculateTime) show(text, GetTimeFormatNoSecond(TimeSpan::ofSeconds(double(saved))));
        co_await WaitForOneSeConds;
    }
}

// ---- forms of a span

static Text clock(TimeSpan span) {
    return Digits(span.hours(), 2) + ":" + Digits(span.minutes(), 2) + ":" + Digits(span.seconds(), 2);
}

Text GetTimesFormat(TimeSpan span) { return clock(span); }
Text GetDateFormat(TimeSpan span) {
    // 0 and 1 take the singular.
    return ToText(span.days()) + " " + (span.days() < 2 ? UITextContent::DAY() : UITextContent::DAYS());
}
Text GetDateTimeFormat(TimeSpan span) {
    if (span.days() > 0) return ToText(span.days()) + "d-" + clock(span);
    if (span.hours() > 0) return clock(span);
    return Digits(span.minutes(), 2) + ":" + Digits(span.seconds(), 2);
}
Text GetTimeFormat(TimeSpan span) {
    // The seconds keep a trailing space, and days are left out.
    Text text = ToText(span.seconds()) + "s ";
    if (span.hours() > 0) return Format("{0}h {1}m ", span.hours(), span.minutes()) + text;
    return span.minutes() > 0 ? ToText(span.minutes()) + "m " + text : text;
}
Text GetTimeFormatNoSecond(TimeSpan span) {
    // Shows the two largest units and drops the rest, so a span of 45 seconds reads -0m.
    if (span.days() > 0) return Format("-{0}d {1}h", span.days(), span.hours());
    if (span.hours() > 0) return Format("-{0}h {1}m", span.hours(), span.minutes());
    return Format("-{0}m", span.minutes());
}

// ---- forms of amounts

Text GetCurrencyFormat(int64_t amount) { return amount == 0 ? "0" : Grouped(amount, 2); }

Text StrikeThrough(const Text& text) {
    std::string struck;
    auto all = text.view();
    for (size_t i = 0; i < all.size();) {
        // Steps over whole UTF-8 characters, because the combining stroke must follow a complete
        // one. The three bytes of a euro sign get one stroke, not three.
        size_t next = i + 1;
        while (next < all.size() && (all[next] & 0xC0) == 0x80) ++next;  // the rest of the letter
        struck += all.substr(i, next - i);
        struck += "\u0336";
        i = next;
    }
    return struck;
}

}
