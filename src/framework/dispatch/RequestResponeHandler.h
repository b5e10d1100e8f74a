#pragma once
#include "core/Time.h"
#include "game.h"

namespace game {

// The game's view of the server's clock. Each answer of the game server brings its date; in between, the
// engine's clock counts on. Countdowns, event times and upgrade waits read UtcNow.
class RequestResponeHandler {
public:
    static float CurrentTime;    // engine time since start; the dispatcher writes it each frame
    static float OutTime;        // seconds without an answer after which the access token counts as stale
    static float ApiGetTime;     // CurrentTime when the last answer was taken note of
    static DateTime ServerTime;  // of the last answer

    static DateTime UtcNow() { return ServerTime.addSeconds(double(CurrentTime) - double(ApiGetTime)); }
    static bool OutOfTime() { return CurrentTime - ApiGetTime > OutTime; }
    static void OnGetTime();  // an answer has arrived; counts from the next frame on
    static void TakeAnswerTime(std::string_view date);  // the same, with the date that it brought, if any
    // The realtime hub tells the time as a text. One that is no date still restarts the counting.
    static void SetTime(Text date);
};

}
