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
    static DateTime ServerTime;  // by the last date that an answer told

    static DateTime UtcNow() { return ServerTime.addSeconds(double(CurrentTime) - double(ApiGetTime)); }
    static bool OutOfTime() { return CurrentTime - ApiGetTime > OutTime; }
    static void TakeAnswerTime(std::string_view date);  // an answer has arrived, with this date if any
    static void SetTime(Text date);                     // the realtime hub tells the time
};

}
