/*
 * Notes when the server last answered and what time it told, for UtcNow and OutOfTime to count
 * from.
 */
#include "framework/dispatch/RequestResponeHandler.h"
#include <curl/curl.h>

namespace game {

float RequestResponeHandler::CurrentTime = 0;
float RequestResponeHandler::OutTime = 180;
float RequestResponeHandler::ApiGetTime = 0;
// Until a first date arrives, the device's own clock stands in.
DateTime RequestResponeHandler::ServerTime = DateTime::utcNow();

static void takeTime(const std::string& date) {
    using R = RequestResponeHandler;
    R::ApiGetTime = R::CurrentTime;
    time_t seconds = curl_getdate(date.c_str(), nullptr);
    // curl_getdate gives -1 for text that is no date; ServerTime then keeps its value.
    if (seconds > 0) R::ServerTime = DateTime::fromUnixSeconds(double(seconds));
}
void RequestResponeHandler::TakeAnswerTime(std::string_view date) { takeTime(std::string(date)); }
void RequestResponeHandler::SetTime(Text date) { takeTime(date.str()); }

}
