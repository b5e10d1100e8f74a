#include "framework/dispatch/RequestResponeHandler.h"
#include <curl/curl.h>

namespace game {

float RequestResponeHandler::CurrentTime = 0;
float RequestResponeHandler::OutTime = 180;
float RequestResponeHandler::ApiGetTime = 0;
DateTime RequestResponeHandler::ServerTime = DateTime::utcNow();

// Without a date the clock runs on.
static void takeTime(const std::string& date) {
    using R = RequestResponeHandler;
    time_t seconds = curl_getdate(date.c_str(), nullptr);
    R::ServerTime = seconds > 0 ? DateTime::fromUnixSeconds(double(seconds)) : R::UtcNow();
    R::ApiGetTime = R::CurrentTime;
}
void RequestResponeHandler::TakeAnswerTime(std::string_view date) { takeTime(std::string(date)); }
void RequestResponeHandler::SetTime(Text date) { takeTime(date.str()); }

}
