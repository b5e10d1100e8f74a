#pragma once
#include "core/Time.h"
#include "engine/scene/Routine.h"
#include "state/ConfigDataHelper.h"

namespace engine {
class Image;
class Label;
}

// Countdowns and the forms of times and amounts that screens share. "Now" is the server's clock, and targets
// are UTC. (TMK_Helper has operations of the same names that give other texts.)
namespace game::ConfigDataHelper {

inline const SecondsWait WaitForOneSeConds{1}, WaitForOneMinutes{60};

DateTime EndOfDay(DateTime day);

// ---- countdowns: routines that rewrite a text each second. At the target the text becomes empty, and at the
// first step at least a second after it the action runs. Labels may be missing.
Routine CountDown(DateTime target, Ref<Label> text, Action<void()> action = nullptr);
Routine CountDown(std::optional<DateTime> target, Ref<Label> dayText, Ref<Label> timeText,
                  Action<void()> action);
Routine CountDownEnergy(DateTime target, Ref<Label> text, Action<void()> action);
Routine CountDownCrate(DateTime target, Ref<Label> text, Ref<Image> image, Action<void()> action,
                       float totalTime, bool useMessage);
// How much of an upgrade's wait one advert takes off.
Routine CaculateTime(DateTime target, Ref<Label> text);

extern Action<void(Text)> OnCountDownChange;  // hears each text of CountDownEnergy
// Cleared when an advert is asked for, so that the screens' own texts about it stay; nothing sets it again.
extern bool IsCaculateTime;

// ---- forms of a span, by its components
Text GetTimesFormat(TimeSpan span);         // 02:03:04, without days
Text GetDateFormat(TimeSpan span);          // 3 DAYS
Text GetDateTimeFormat(TimeSpan span);      // 1d-02:03:04, 05:07
Text GetTimeFormat(TimeSpan span);          // 2h 5m 7s
Text GetTimeFormatNoSecond(TimeSpan span);  // -2h 5m

// ---- forms of amounts
Text GetCurrencyFormat(int64_t amount);  // 1,234,567 and 07
Text StrikeThrough(const Text& text);

}
