#include "framework/dispatch/RequestResponeHandler.h"
#include "engine/scene/World.h"
#include <curl/curl.h>

namespace game {

float RequestResponeHandler::CurrentTime = 0;
float RequestResponeHandler::OutTime = 180;
float RequestResponeHandler::ApiGetTime = 0;
DateTime RequestResponeHandler::ServerTime = DateTime::utcNow();

void RequestResponeHandler::OnGetTime() {
    engine::World::get().post([] { ApiGetTime = CurrentTime; });
}

static void setServerTime(const std::string& date) {
    time_t seconds = curl_getdate(date.c_str(), nullptr);
    if (seconds > 0) RequestResponeHandler::ServerTime = DateTime::fromUnixSeconds(double(seconds));
}

void RequestResponeHandler::TakeAnswerTime(std::string_view date) {
    OnGetTime();
    setServerTime(std::string(date));
}

void RequestResponeHandler::SetTime(Text date) {
    ApiGetTime = CurrentTime;
    setServerTime(date.str());
}

}
